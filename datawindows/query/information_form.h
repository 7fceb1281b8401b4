#pragma once

#include "records/record_layout.h"

struct InformationLine {
    QString column;
    QString label;
    int limit = 100;
};

// What the disk holds, one line below the other, spread over the window.
RecordLayout informationForm(const QString &name, const QList<InformationLine> &lines);

FontLook informationLabel();
FontLook informationValue();
