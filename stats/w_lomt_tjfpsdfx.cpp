/*
 * Shows in six graphs when invoices were issued, with counts in the upper row and amounts in the
 * lower. A run has the database add up the invoices by kind and hour, puts each of these sums into
 * the figures of all six graphs and then draws them. The figures are kept after drawing, because
 * the totals below an enlarged graph are added up from them. A double click switches between the
 * normal view, whose controls are registered through keep, and a single enlarged graph.
 */
#include "stats/w_lomt_tjfpsdfx.h"

#include "base/codes.h"
#include "common/day_after.h"
#include "common/f_printer_setup.h"
#include "common/period.h"
#include "common/print_list.h"
#include "common/query_outcome.h"
#include "datawindows/stats/statistics_grid.h"
#include "records/fonts.h"
#include "windows/busy_notice.h"
#include "windows/look.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <numeric>

PROGRAM_WINDOW(w_lomt_tjfpsdfx, WindowKind::Sheet)

namespace {

// Covers the criteria and all graphs: its right end is 96 + 3145 = 3241, like that of the last
// column at 2235 + 1006, and its bottom is 44 + 1460 = 1504, like that of the lower row at 848 +
// 656.
constexpr QRect enlargedPlace(96, 44, 3145, 1460);

// The order must be that of the kinds in wf_lomttj_sdfx, since the same index picks the name and
// the figures.
const QStringList kindNames = {"正数发票", "作废发票", "负数发票"};

// How a graph divides the time; each way has a graph of counts and one of amounts.
struct Division {
    QString name;
    QString axis;
    QStringList categories;
};

// Both ends are included, and width pads with zeros: 0 to 23 with width 2 gives "00" to "23".
QStringList numbers(int first, int last, int width)
{
    QStringList texts;
    for (int number = first; number <= last; ++number)
        texts.append(QString("%1").arg(number, width, 10, QChar('0')));
    return texts;
}

// The order of the rows must match the places worked out in wf_lomttj_sdfx: month, weekday, hour.
// The week begins with Sunday there too.
const std::array<Division, 3> divisions = {{
    {"按月", "（月份）", numbers(1, 12, 1)},
    {"按天", "（星期）", {"星期天", "星期一", "星期二", "星期三", "星期四", "星期五", "星期六"}},
    {"按时", "（小时）", numbers(0, 23, 2)},
}};

const Division &divisionOf(int graph)
{
    // Graphs are numbered from 1, so 1 and 4 get the months, 2 and 5 the weekdays, 3 and 6 the
    // hours.
    return divisions.at((graph - 1) % divisions.size());
}

bool showsAmounts(int graph)
{
    return graph > int(divisions.size());
}

}

w_lomt_tjfpsdfx::w_lomt_tjfpsdfx() : Window("实点分析统计", 3351, 1800)
{
    addCriteria();
    addGraphs();

    keep(addLabel("双击图表可以放大查看！", QRect(96, 1540, 878, 84)))->setFont(look::font(9, true));
    keep(addGroupBox({}, QRect(1074, 1522, 1303, 120)));
    rb_dkbz1 = keep(addRadioButton("抵扣发票", QRect(1138, 1556, 347, 60), "统计抵扣发票！"));
    rb_dkbz2 = keep(addRadioButton("不抵扣发票", QRect(1518, 1556, 416, 60), "统计不抵扣发票！"));
    keep(addRadioButton("全部发票", QRect(1966, 1556, 347, 60), "统计全部发票！"))->setChecked(true);
    groupRadioButtons();
    // Not registered through keep, like the print and back buttons below. These three lie in the
    // same places as controls of the normal view, so only one of the two sets may be visible.
    st_result = addLabel({}, QRect(96, 1540, 2440, 84));

    cb_tj = keep(addButton("统计[&T]", QRect(2555, 1532, 302, 100), "实点分析统计！"));
    cb_exit = keep(addButton("退出[&X]", QRect(2939, 1532, 302, 100), "退出实点分析统计！"));
    cb_print = addButton("打印[&P]", QRect(2555, 1532, 302, 100), "打印统计结果！");
    cb_back = addButton("返回[&B]", QRect(2939, 1532, 302, 100), "返回！");
    connect(cb_tj, &QPushButton::clicked, this, &w_lomt_tjfpsdfx::run);
    connect(cb_exit, &QPushButton::clicked, this, [this] { close(); });
    connect(cb_print, &QPushButton::clicked, this, &w_lomt_tjfpsdfx::print);
    connect(cb_back, &QPushButton::clicked, this, &w_lomt_tjfpsdfx::restore);

    for (QWidget *control : QList<QWidget *>{st_result, cb_print, cb_back})
        control->hide();
    setTabSequence({em_qsrq, em_zzrq, ddlb_way, cb_tj, cb_print, cb_back, cb_exit});
}

void w_lomt_tjfpsdfx::addCriteria()
{
    keep(addCaption("开票起始日期：", QRect(178, 44, 448, 84)));
    em_qsrq = keep(addDateEdit(QRect(631, 44, 411, 84), "请输入发票开具的起始日期！"));
    keep(addCaption("开票终止日期：", QRect(1202, 44, 448, 84)));
    em_zzrq = keep(addDateEdit(QRect(1655, 44, 411, 84), "请输入发票开具的终止日期！"));
    keep(addCaption("显示风格：", QRect(2199, 44, 320, 84)));
    ddlb_way = keep(add(new QComboBox, QRect(2523, 44, 645, 84), "请选择图标显示风格！"));
    for (const ChartStyle &style : chartStyles)
        ddlb_way->addItem(style.name);
    ddlb_way->setMaxVisibleItems(int(chartStyles.size()));
    // Connected only after the items are in: the first item added becomes the current one and
    // would send this signal while the charts don't exist yet.
    connect(ddlb_way, &QComboBox::currentTextChanged, this, [this](const QString &style) {
        for (Graph &graph : m_graphs)
            graph.chart->setStyle(style);
    });
}

void w_lomt_tjfpsdfx::addGraphs()
{
    for (int number = 1; number <= graphCount; ++number) {
        const int column = (number - 1) % int(divisions.size());
        const QString title = divisions[column].name + (showsAmounts(number) ? "统计发票金额" : "统计发票数量");
        const QString valueAxis = showsAmounts(number) ? "发票金额（单位：元）" : "发票数量（单位：张）";
        Graph &graph = graphOf(number);
        // Graph 5, for example, is in column 1 of the lower row, at 1166, 848.
        graph.home = QRect(QList{96, 1166, 2235}[column], showsAmounts(number) ? 848 : 160, 1006, 656);
        graph.chart = keep(add(new Chart({title, divisions[column].axis, valueAxis, {}, {}}), graph.home, title + "！"));
        // The same gesture enlarges a graph and, while one is enlarged, brings back the normal
        // view.
        graph.chart->doubleClicked = [this, number] { ib_moveresize ? restore() : enlarge(number); };
    }
    // The rectangle around the first and the last graph encloses all six.
    giveRoomTo(graphOf(1).home | graphOf(graphCount).home);
}

void w_lomt_tjfpsdfx::open()
{
    setUsualPeriod(em_qsrq, em_zzrq);
    // When the window is first opened, the current item is still the first of the list, so this is
    // a change and its signal gives all charts their style.
    ddlb_way->setCurrentText("LineGraph!");
    clearFigures();
    em_qsrq->setFocus();
}

void w_lomt_tjfpsdfx::run()
{
    if (!checkPeriod(em_qsrq, em_zzrq, {}))
        return;
    // "9" switches the deduction condition of the query off.
    const QString dkbz = rb_dkbz1->isChecked() ? deduction::byRecipient : rb_dkbz2->isChecked() ? deduction::none : "9";
    if (!wf_lomttj_sdfx(dateIn(em_qsrq), dateIn(em_zzrq), dkbz))
        tellReadFailure(sqlca.errorText());
}

void w_lomt_tjfpsdfx::clearFigures()
{
    // Each list gets one zero for each category, which makes the places computed from a time valid
    // indexes.
    for (int number = 1; number <= graphCount; ++number)
        graphOf(number).figures.fill(QList<Decimal>(divisionOf(number).categories.size(), Decimal(0)));
}

bool w_lomt_tjfpsdfx::wf_lomttj_sdfx(const QDate &adt_qsrq, const QDate &adt_zzrq, const QString &as_dkbz)
{
    // The database adds up the invoices of each hour that some were issued in; the first 13 characters of a time
    // end with its hour.
    static const QString dayAndHour = "substr(cast(KPSJ as char(19)), 1, 13)";
    // The columns are read by position below: kind, hour, count, amount. A DKBZ other than '1',
    // null included, counts as '0'. The choice is bound twice, once for the test for '9' and once
    // for the comparison. The period is tested on KPRQ, while the place in a graph comes from
    // KPSJ.
    static const QString select = selectOf(
        {{.name = "fpbz"}, {.name = "hour", .databaseName = dayAndHour}, invoiceCount("count"),
         invoiceSum("total", "HJ")},
        "BDQMRLXVDCNZK where KPRQ >= ? and KPRQ < ? and (? = '9' or case when DKBZ = '1' then '1' else '0' end = ?)"
        " group by FPBZ, " + dayAndHour);
    const BusyNotice notice;
    clearFigures();
    const int hours = sqlca.select(select, {adt_qsrq, dayAfter(adt_zzrq), as_dkbz, as_dkbz},
                                   {{}, {}, {ValueType::Number}, {ValueType::Number, 2}}, [this](Values &row) {
        static const QStringList kinds = {invoice_kind::positive, invoice_kind::voided, invoice_kind::negative};
        const int kind = kinds.indexOf(row[0].text());
        // The text has the form "yyyy-MM-dd HH": ten characters of date, a separator, then the
        // hour.
        const QDate day = QDate::fromString(row[1].text().left(10), Qt::ISODate);
        const QTime hour = QTime::fromString(row[1].text().mid(11), "HH");
        // An invoice of another kind or without a time has no place in the graphs.
        if (kind < 0 || !day.isValid() || !hour.isValid())
            return true;
        // Qt numbers Monday to Sunday from 1 to 7, and the remainder turns Sunday into 0. A Sunday
        // in March at 14 hours gives the places 2, 0 and 14.
        const std::array places = {day.month() - 1, day.dayOfWeek() % 7, hour.hour()};
        for (int number = 1; number <= graphCount; ++number) {
            Decimal &figure = graphOf(number).figures[kind][places[(number - 1) % places.size()]];
            figure += showsAmounts(number) ? row[3].number() : row[2].number();
        }
        return true;
    });
    // Rows may have been added up before the failure, so the figures are cleared once more and the
    // charts emptied, lest a partial result be shown.
    if (hours < 0) {
        clearFigures();
        for (Graph &graph : m_graphs)
            graph.chart->showSeries({}, {});
        return false;
    }
    for (int number = 1; number <= graphCount; ++number)
        draw(number);
    return true;
}

void w_lomt_tjfpsdfx::draw(int number)
{
    QList<ChartSeries> series;
    for (int kind = 0; kind < ii_fpbz; ++kind) {
        series.append({kindNames[kind], {}});
        // Only the drawing uses doubles; the totals are added up from the decimals themselves.
        for (const Decimal &figure : graphOf(number).figures[kind])
            series.last().values.append(figure.toDouble());
    }
    graphOf(number).chart->showSeries(divisionOf(number).categories, series);
}

void w_lomt_tjfpsdfx::wf_count_result(int ai_no)
{
    const int places = showsAmounts(ai_no) ? 2 : 0;
    const QString gap(4, ' ');
    QString line = showsAmounts(ai_no) ? "（单位：元）" : "（单位：张）";
    Decimal all(0);
    for (int kind = 0; kind < ii_fpbz; ++kind) {
        const QList<Decimal> &figures = graphOf(ai_no).figures[kind];
        const Decimal total = std::accumulate(figures.begin(), figures.end(), Decimal(0));
        line += gap + kindNames[kind] + "：" + total.toGroupedString(places);
        all += total;
    }
    line += gap + "总计：" + all.toGroupedString(places);

    // Large amounts need a smaller font: no figure may be cut off.
    QFont font = fonts::font({.family = "Arial"}, fonts::Medium::Screen, this->font().pixelSize());
    // The font starts from the window's size at each call, so a short line after a long one is
    // large again. At 1 pixel the loop ends even if the line is still too wide, as a pixel size
    // must be above 0.
    while (QFontMetrics(font).horizontalAdvance(line) > st_result->width() && font.pixelSize() > 1)
        font.setPixelSize(font.pixelSize() - 1);
    st_result->setFont(font);
    st_result->setText(line);
}

void w_lomt_tjfpsdfx::enlarge(int number)
{
    // Must be set before wf_set_state, which finds the graph by it.
    ii_graph_type = number;
    wf_count_result(number);
    ib_moveresize = true;
    wf_set_state(false);
}

void w_lomt_tjfpsdfx::restore()
{
    ib_moveresize = false;
    wf_set_state(true);
}

void w_lomt_tjfpsdfx::wf_set_state(bool ab_visible)
{
    // The number is 0 until a graph has been enlarged, which would be out of range here. Restoring
    // is possible only from the enlarged view, so enlarge has always run before.
    Graph &graph = graphOf(ii_graph_type);
    setPlace(graph.chart, ab_visible ? graph.home : enlargedPlace);
    // The enlarged chart belongs to the normal view as well and has to be spared from hiding.
    for (QWidget *control : m_normalView)
        control->setVisible(ab_visible || control == graph.chart);
    for (QWidget *control : QList<QWidget *>{st_result, cb_print, cb_back})
        control->setVisible(!ab_visible);
    (ab_visible ? cb_exit : cb_back)->setFocus();
}

void w_lomt_tjfpsdfx::print()
{
    // A printer is looked for only after the user has agreed.
    if (!ask("提示信息", "是否打印？") || !hasPrinter(true))
        return;
    // The print button is visible only in the enlarged view, so the graph enlarged last is the one
    // on the screen.
    tellDataPrinted(graphOf(ii_graph_type).chart->print());
}
