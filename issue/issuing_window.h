#pragma once

#include "common/invoice_places.h"
#include "fpmx/invoice_rows.h"
#include "issue/disk_invoice.h"
#include "issue/disk_reads.h"
#include "issue/header_checks.h"
#include "issue/noted_order.h"
#include "windows/window.h"

// What a positive invoice and the negative one that reverses it do differently.
struct InvoiceKind {
    QString title;
    QString fpbz;             // as stored in the header
    int deviceType = 0;       // as the device counts invoice types
    int sign = 1;             // of every amount; quantities, prices and distances are never negative
    const RecordLayout &main;
    const RecordLayout &ysxm;
    const RecordLayout &qtxm;
    QString lastHeaderColumn; // Enter leaves the header form after it
    bool headerEnterIsChosen = false; // it moves on there only for users whose setting says so, not by default
    InvoicePlaces places;
    QString nextQuestion;
    bool readsSegments = false;     // the clerk can choose an issued invoice from the disk's segments
};

// The window in which a clerk fills in an invoice, issues and prints it. Its members are spread over several files:
// issuing_window.cpp (life, blank invoice, locking), issuing_window_header.cpp and issuing_window_grids.cpp (typing),
// issuing_window_validation.cpp, issuing_window_device.cpp (reads and limits) and issuing_transaction.cpp.
class IssuingWindow : public Window, protected DiskReads {
    Q_OBJECT

public:
    explicit IssuingWindow(const InvoiceKind &kind);

    void open() override;
    void openedAgain() override;
    bool closeQuery() override;

protected:
    // One of the two lists of lines: what the clerk enters in it, and where it counts.
    struct ItemGrid {
        struct Factor {
            QString column;
            QString name;
        };

        RecordView *view;
        QString nameColumn;
        QString nameText;
        QList<Factor> factors; // the amount is their product; without any it is typed
        QString subtotal;
        QString amountError;
        QWidget *next;         // where Enter goes when the grid is full
    };

    const InvoiceKind m_kind;

    RecordView *dw_main;
    RecordView *dw_ysxm;
    RecordView *dw_qtxm;
    RecordView *dw_print;
    QPushButton *cb_print;
    QPushButton *cb_next;
    QPushButton *cb_exit;
    QRadioButton *rb_spr_s;
    QRadioButton *rb_spr_f;
    QCheckBox *cbx_dk_s;
    QCheckBox *cbx_dk_f;

    QString is_skm;             // tax-control code of the invoice just issued
    int il_row_ysxm = 0;        // lines that the invoice really has, as the validation counted them
    int il_row_qtxm = 0;

    const ItemGrid m_transportItems;
    const ItemGrid m_otherFees;

    // The first form, once there is a printer.
    virtual void startForm();
    // Lays out the device's next blank invoice; false if the device has none that may be issued.
    virtual bool wf_lomtkj_add_row();
    // Locks the form; only Exit stays usable.
    virtual void wf_lomtkj_state_stop();
    // Puts the caret into a field that the clerk has to correct; row 0 only gives the view the focus.
    void wf_lomtkj_state_normal(RecordView *dw_win_show, int al_row, const QString &as_field);
    // Entries are locked while an issued invoice is shown or its outcome is unknown. Print and Next stay as they are.
    void setEntriesEnabled(bool enabled);
    void wf_lomtkj_get_child_data();
    // What the program itself knows of the invoice: its number, date, carrier, tax office and drawer.
    void fillOwnColumns(int row);
    void print();

    // issuing_window_header.cpp
    virtual void headerEdited(int row, const QString &column, const QString &text);
    void fillStoredName(int row, const QString &column, const QString &id);
    bool headerEnter();
    void chooseRecipient(bool consignee);
    void deductionClicked(const QCheckBox *box);

    // issuing_window_grids.cpp
    void connectGrid(const ItemGrid &grid);
    int addItemRow(const ItemGrid &grid);
    bool isBlankRow(const ItemGrid &grid, int row) const;
    // Enter after the last line adds a row, also where the clerk had no more to write.
    void dropUnusedRow(const ItemGrid &grid);
    void itemEdited(const ItemGrid &grid, int row, const QString &column, const QString &text);
    Decimal lineAmount(const Decimal &product) const;
    bool gridEnter(const ItemGrid &grid);
    bool checkEnteredRow(const ItemGrid &grid, int row);
    void askToDelete(const ItemGrid &grid, int row);
    // The first row whose name stands in an earlier one already; 0 if none.
    int repeatedName(const ItemGrid &grid) const;
    void numberLines(const ItemGrid &grid, const QString &code, const QString &number);
    void wf_lomtkj_count_money();
    // The same for the subtotals; the total only if it is empty, because the clerk may have typed it.
    void countSubtotals();

    // issuing_window_validation.cpp
    virtual bool wf_lomtkj_check_data();
    bool checkHeader();
    bool checkLines(const ItemGrid &grid, int &lines);
    bool checkTotals();
    bool checkRest();
    bool checkWithDevice();
    bool checkOwnColumns(const HeaderChecks &checks);
    // Show the reason and give false. What the program filled in locks the form, because the clerk can't mend it.
    bool refuse(const QString &text, RecordView *view, int row, const QString &column, const QString &note = {});
    bool refuseAndStop(const QString &text);

    // issuing_window_device.cpp
    // Puts the disk's values into the form, and asks whether it may be issued.
    DiskVerdict wf_lomtkj_get_skp_data(bool ab_jksj, const Decimal &ad_jehj);
    // What the monitoring data allow; a No is explained.
    virtual bool isInTime() { return isBeforeDeadline(); }
    virtual bool isWithinLimit(const Decimal &total);
    // The first of these questions for "1", the second for "2".
    bool wf_lomtkj_compare_jksj(const QString &as_jksj, const Decimal &ad_jehj);

    // issuing_transaction.cpp. Print has asked, written the recipient into the header, validated the form and found
    // a printer; this issues the invoice, saves, logs and prints it and leaves the window locked but for Next.
    void issueInvoice();
    // Print begins with this while the outcome of the last attempt is unknown. True: the number is still blank,
    // the entries are enabled again and an ordinary attempt may begin.
    bool settleUnknownOutcome();
    // Of another invoice to work on, which would drop the one that may have been issued.
    virtual void setChoosingEnabled(bool) {}

private:
    NotedOrder m_order;

    void prepareForm();
    InvoiceRows invoiceRows() const;
    bool wf_skp_write_fpmx();
    void holdUnknownOutcome();
    void keepIssuedInvoice();
    QString saveInvoice();
};
