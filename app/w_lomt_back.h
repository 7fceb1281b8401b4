#pragma once

#include <QPixmap>
#include <QWidget>

class QMdiArea;
class RecordView;

// What lies behind the sheets: a picture, and below them the status bar.
class w_lomt_back : public QWidget {
public:
    explicit w_lomt_back(QMdiArea *room);

protected:
    void resizeEvent(QResizeEvent *event) override;
    void timerEvent(QTimerEvent *event) override;

private:
    QString wf_page() const;
    void showStatus(const QString &page);

    QMdiArea *m_room;
    RecordView *dw_status_bar;
    QPixmap p_back;
};
