#include "datawindows/query/information_form.h"

#include "records/colors.h"

FontLook informationLabel()
{
    return {.points = 10.5, .color = colors::caption};
}

FontLook informationValue()
{
    return {.points = 10.5};
}

RecordLayout informationForm(const QString &name, const QList<InformationLine> &lines)
{
    const int height = 1440;
    const int pitch = height / int(lines.size());
    RecordLayout layout = {.name = name, .detailHeight = height};
    int top = 0;
    for (const InformationLine &line : lines) {
        layout.texts.append({.name = line.column + "_t", .text = line.label, .place = QRect(40, top, 1280, pitch),
                             .font = informationLabel(), .align = Qt::AlignRight | Qt::AlignVCenter});
        layout.columns.append({.name = line.column, .limit = line.limit, .place = QRect(1340, top, 1840, pitch),
                               .font = informationValue(), .align = Qt::AlignLeft | Qt::AlignVCenter});
        top += pitch;
    }
    return layout;
}
