#pragma once

#include <QPixmap>
#include <QTimer>
#include <QWidget>

class QMdiArea;
class RecordView;

// What lies behind the sheets: a picture, and below them the status bar.
class w_lomt_back : public QWidget {
public:
    explicit w_lomt_back(QMdiArea *room);
    ~w_lomt_back() override;

protected:
    void resizeEvent(QResizeEvent *event) override;
    void timerEvent(QTimerEvent *event) override;

private:
    void showPicture(Qt::TransformationMode mode);
    void refresh();
    QString wf_page() const;
    void showStatus(const QString &page);
    void shareWidth();

    QMdiArea *m_room;
    RecordView *dw_status_bar;
    QPixmap p_back;
    QTimer m_resting;
    QList<int> m_widths; // of the status bar's cells, in layout units
};
