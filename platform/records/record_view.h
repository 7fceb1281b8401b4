#pragma once

#include "printing/print_job.h"
#include "records/record_store.h"

#include <QWidget>

#include <functional>
#include <memory>

class QPainter;

// Margins are tenths of a millimetre from the paper's edge.
struct PrintSettings {
    int top = 0;
    int bottom = 0;
    int left = 0;
    int right = 0;
    int paperSize = 0;
    QString documentName = {};
};

// What lies under the pointer: a cell of a row, or a text above or beside the rows.
struct RecordPart {
    int row = 0;
    QString name = {};
    QRect area = {}; // in the view's pixels
};

// What the painter drew, so that a page can be checked without reading a picture.
struct DrawnText {
    QString name;
    QString text;
    QRectF place; // in layout units from the page's or view's origin
    FontLook font;
    QRectF written = {}; // on paper: what its characters really take, in the same units
};

// The control that shows and edits a record store: forms, grids, reports and print images.
// One painter draws to the screen, a printer or a file; one open editor lies over the current cell.
class RecordView : public QWidget {
    Q_OBJECT

public:
    explicit RecordView(const RecordLayout &layout, QWidget *parent = nullptr);
    ~RecordView() override;

    RecordStore &store();
    const RecordStore &store() const;
    // Shows other columns over the same control; forgets all rows.
    void setLayoutObject(const RecordLayout &layout);

    // Puts an empty row before the given one (0: at the end), shows it and gives its number.
    int insertRow(int before = 0);
    // Drops an open editor in it.
    void deleteRow(int row);

    int currentRow() const;
    int currentColumn() const;
    QString currentColumnName() const;
    // Accepts the open editor first, and selects the cell's text; false if accepting failed or there is no such cell.
    bool setCurrent(int row, const QString &column = {});
    // Of the current cell, so that typing replaces it.
    void selectText();
    void scrollToRow(int row);
    void setHorizontalScroll(int units);

    // Takes the typed text over into the cell. False: the text can't become a value; it stays, with the caret in it.
    bool acceptText();
    // The text in the open editor, without grouping commas; null if none is open.
    QString editedText() const;

    // The rows that a list column offers. They are read when they are first needed, unless that takes arguments.
    RecordStore *list(const QString &column);

    // Rows are highlighted only by code; -1 for all.
    void selectRow(int row, bool selected);
    bool isSelected(int row) const;

    // Changes to texts, pictures, lines and columns by name, for this view only.
    void setText(const QString &name, const QString &text);
    QString textOf(const QString &name) const;
    void setPartVisible(const QString &name, bool visible);
    void setPartPlace(const QString &name, const QRect &place);
    QRect partPlace(const QString &name) const;
    void setPartPoints(const QString &name, double points);
    void setPartBorder(const QString &name, Border border);
    // Marks the heading by which the rows are sorted, until others replace them; an empty name marks none.
    void showSorting(const QString &heading, Qt::SortOrder order = Qt::AscendingOrder);

    RecordPart partAt(const QPoint &position) const;
    // The whole text of a cell that has room only for a part of it; else empty.
    QString cutText(const RecordPart &cell) const;

    // Called with the whole text after each change of it, without grouping commas.
    std::function<void(int row, const QString &column, const QString &text)> editChanged;
    // Called once when a typed value differs from the cell's, before it is stored.
    std::function<void(int row, const QString &column, const QString &text)> itemChanged;
    // The caret was to leave a cell within the view, but the text can't become a value: both stay where they are.
    std::function<void(int row, const QString &column, const QString &text)> itemError;
    // Enter inside the view; true if it is dealt with, else it moves on as Tab does.
    std::function<bool()> enterKey;
    // Where nothing can be typed in, setting it lets the arrow and page keys move from row to row; else they scroll.
    std::function<void(int row)> rowFocusChanged;
    std::function<void(const RecordPart &part)> clicked;
    std::function<void(const RecordPart &part)> doubleClicked;

    // The settings that print() uses; changed through f_printer_setup.
    PrintSettings &printSettings();
    // Prints all rows, page by page. Grids shrink to the room between the margins and the printer's edges; forms keep
    // their size.
    PrintOutcome print(const PrintProgress &goesOn = {});
    // Of a form: whether the printer in force would print every text whole.
    bool fitsPrinter() const;
    // Draws one page onto any painter, with its origin at the corner inside the margins; gives what it drew.
    QList<DrawnText> drawPage(QPainter &painter, int page = 1) const;
    int pageCount() const;

    QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void changeEvent(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void inputMethodEvent(QInputMethodEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;
    void contextMenuEvent(QContextMenuEvent *event) override;

private:
    class Private;
    std::unique_ptr<Private> d;
};
