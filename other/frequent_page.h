#pragma once

#include "other/w_lomt_cyxxgl.h"

// A page of the window of frequently used information: a framed view, and what can be done with it to its right.
class FrequentPage : public QWidget {
public:
    // Its controls are named after it: "dw_nsrsbh", "cb_nsrsbh_save".
    FrequentPage(w_lomt_cyxxgl &window, const QString &name, const QString &subject, const RecordLayout &layout,
                 const QString &tag);

    // Shows what is stored now, and puts the focus where the work begins.
    virtual void choose() = 0;
    virtual QList<QWidget *> tabSequence() const = 0;
    RecordView *view() const { return dw_win_datawindow; }

protected:
    template <class Control> Control *add(Control *control, const QRect &place, const QString &tag = {})
    {
        m_window.add(control, place, tag)->setParent(this);
        return control;
    }
    QPushButton *addButton(const QString &action, const QString &text, int y, const QString &tag);
    void addSaveHint();

    // Replaces all rows by the stored ones and gives their number; a failure is told and gives -1.
    int read(const Values &arguments);
    void pageEdited();
    void showCount(int rows);
    // Tells what is wrong with a cell and puts the caret into it; always false.
    bool refuse(const QString &text, int row, const QString &column);
    // The same after the user has been told.
    bool returnTo(int row, const QString &column);
    // After the unit of work has ended: logs and tells the result. What wasn't saved keeps waiting.
    void finishSave(bool isSaved);

    w_lomt_cyxxgl &m_window;
    RecordView *dw_win_datawindow;
    QPushButton *cb_save = nullptr;

private:
    void nothingWaits();

    QString m_name;
    QString m_subject;
    QGroupBox *gb_text;
};
