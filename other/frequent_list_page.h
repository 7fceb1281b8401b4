#pragma once

#include "other/frequent_page.h"

// In what the lists differ.
struct FrequentList {
    QString name;        // in the names of its controls
    QString subject;     // in its texts
    const RecordLayout &layout;
    QString kind;        // the rows that the page begins with
    QString kindColumn;
    QString keyColumn;   // what no two rows may share ...
    QString repeated;    // ... and what is said if they do; "%1" stands for it
    QString firstColumn; // where a new row begins to be typed
    QString nameColumn;  // the last one that is typed
};

// A page with rows of the tax-control disk in use. Changes wait in the grid until they are saved all at once.
class FrequentListPage : public FrequentPage {
public:
    FrequentListPage(w_lomt_cyxxgl &window, const FrequentList &list);

    void choose() override { showKind(m_list.kind); }
    QList<QWidget *> tabSequence() const override;

protected:
    // Reads the rows of one kind, and puts the focus where the work begins.
    void showKind(const QString &kind);
    QString shownKind() const { return m_kind; }
    virtual QString kindOfNewRow() const { return m_kind; }

    // Whether a row can be saved; a fault is told.
    virtual bool checkRow(int row) = 0;
    virtual bool checkAgainstStored() { return true; }
    // The rows are now those of the database.
    virtual void rowsStored() {}

    const FrequentList &m_list;

private:
    bool wf_checkdata();
    int repeatedRow() const;
    void wf_commandbutton_select();
    void wf_commandbutton_add();
    void wf_commandbutton_del();
    void wf_commandbutton_save();
    void wf_datawindow_clicked(int al_row);
    void wf_datawindow_doubleclicked(int al_row);
    bool wf_datawindow_enterkey();

    bool reachDisk();
    bool write();
    QList<int> selectedRows() const;
    void labelSelect();
    void enableForRows();

    QString m_kind;
    bool m_isRead = false;
    QPushButton *cb_select;
    QPushButton *cb_add;
    QPushButton *cb_del;
};
