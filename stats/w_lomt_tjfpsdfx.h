#pragma once

#include "stats/chart.h"
#include "windows/window.h"

#include <QComboBox>

#include <array>

// When invoices were issued: how many, and for how much, by month, weekday and hour.
class w_lomt_tjfpsdfx : public Window {
public:
    w_lomt_tjfpsdfx();

    void open() override;

private:
    static constexpr int ii_fpbz = 3; // kinds of invoices: positive, voided, negative
    static constexpr int graphCount = 6;

    struct Graph {
        Chart *chart;
        QRect home;
        std::array<QList<Decimal>, ii_fpbz> figures; // of each kind, by month, weekday or hour
    };

    // Graphs 1 to 3 show counts by month, weekday and hour, 4 to 6 amounts.
    Graph &graphOf(int number) { return m_graphs.at(number - 1); }

    template <class Control> Control *keep(Control *control)
    {
        m_normalView.append(control);
        return control;
    }

    void addCriteria();
    void addGraphs();
    void run();
    // Counts the invoices issued from one day to the other and draws the graphs. False if the database failed:
    // then they are empty.
    bool wf_lomttj_sdfx(const QDate &adt_qsrq, const QDate &adt_zzrq, const QString &as_dkbz);
    void clearFigures();
    void draw(int number);
    // Writes the line with a graph's totals.
    void wf_count_result(int ai_no);

    void enlarge(int number);
    void restore();
    // Either the criteria and all graphs, or the graph enlarged last, alone with its totals.
    void wf_set_state(bool ab_visible);
    void print();

    std::array<Graph, graphCount> m_graphs{};
    bool ib_moveresize = false; // a graph is enlarged
    int ii_graph_type = 0;      // the one enlarged last
    QList<QWidget *> m_normalView;

    QLineEdit *em_qsrq;
    QLineEdit *em_zzrq;
    QComboBox *ddlb_way;
    QRadioButton *rb_dkbz1;
    QRadioButton *rb_dkbz2;
    QLabel *st_result;
    QPushButton *cb_tj;
    QPushButton *cb_print;
    QPushButton *cb_back;
    QPushButton *cb_exit;
};
