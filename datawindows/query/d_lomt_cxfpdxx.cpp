#include "datawindows/query/information_form.h"
#include "datawindows/query/query.h"

namespace {

struct SegmentColumn {
    QString name;
    QString heading;
    int width;
    Qt::Alignment align = Qt::AlignHCenter;
    int limit = 100;
};

void addSummary(RecordLayout &layout, const QString &name, const QString &label, const QPoint &corner)
{
    layout.texts += {
        {.name = name + "_1", .text = label, .place = QRect(corner, QSize(780, 80)), .band = Band::Header,
         .font = informationLabel(), .align = Qt::AlignRight | Qt::AlignVCenter},
        {.name = name, .text = "", .place = QRect(corner + QPoint(800, 0), QSize(680, 80)), .band = Band::Header,
         .font = informationValue(), .align = Qt::AlignLeft | Qt::AlignVCenter},
    };
}

// The next blank form and what is left stand above the list of segments.
RecordLayout segmentList()
{
    RecordLayout layout = {
        .name = "d_lomt_cxfpdxx", .style = RecordStyle::Grid, .headerHeight = 396, .detailHeight = 100};
    addSummary(layout, "t_wkfpdm", "当前未开发票代码：", QPoint(40, 50));
    addSummary(layout, "t_syfpzs", "当前剩余的发票总数：", QPoint(1620, 50));
    addSummary(layout, "t_wkfphm", "当前未开发票号码：", QPoint(40, 160));
    addSummary(layout, "t_fpds", "发票段数：", QPoint(1620, 160));

    int x = 0;
    for (const SegmentColumn &column : std::initializer_list<SegmentColumn>{
             {"xh", "序号", 220},
             {"lgrq", "领购日期", 480},
             {"lgry", "领购人员", 600, Qt::AlignLeft, 200},
             {"fpdm", "发票代码", 580},
             {"fphm", "发票起始号码", 520},
             {"fpfs", "发票份数", 370, Qt::AlignRight},
             {"fpsys", "剩余发票数", 400, Qt::AlignRight}}) {
        layout.columns.append({.name = column.name, .limit = column.limit, .place = QRect(x, 0, column.width, 100),
                               .font = informationValue(), .align = column.align | Qt::AlignVCenter});
        layout.texts.append({.name = column.name + "_t", .text = column.heading,
                             .place = QRect(x, 296, column.width, 100), .band = Band::Header,
                             .font = informationValue(), .align = Qt::AlignHCenter | Qt::AlignVCenter});
        x += column.width;
    }
    return layout;
}

}

const RecordLayout d_lomt_cxfpdxx = segmentList();
