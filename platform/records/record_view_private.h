#pragma once

#include "records/cell_editor.h"
#include "records/record_painter.h"
#include "records/record_view.h"

#include <QHash>
#include <QScrollBar>

#include <memory>
#include <optional>

class EntryList;

// The inside of a record view: record_view.cpp has what is painted and done by name, the others what they are named
// after; "input" is the caret and its editor.
class RecordView::Private : public CellEditorHost {
public:
    Private(RecordView *view, const RecordLayout &layout);
    ~Private() override;

    void setLayoutObject(const RecordLayout &layout);
    void followStore();
    const ColumnLayout *columnLayout(int column) const;
    bool canType(int column) const;
    bool hasTypedColumns() const;
    bool isProtected() const;
    bool onlyShows() const;

    // Places, in the view's pixels.
    QRect inside() const;
    QRect detailRoom() const;
    int heightBelowRows() const;
    QPoint summaryCorner() const;
    int wholeRows(int pixels) const;
    QRect rowArea(int row) const;
    QRect cellArea(int row, const RecordPainter::Part &part) const;
    int headerHeight() const { return int(painter->height(Band::Header)); }
    int rowHeight() const { return qMax(1, int(painter->height(Band::Detail))); }
    int contentHeight() const;

    // Scrolling.
    void arrange();
    void scrollTo(int left, int top);
    void showCell(int row, int column);
    void wheel(QWheelEvent *event);
    bool scrollKey(int key);
    bool scrollAcrossKey(int key);
    bool rowKey(int key);

    // Painting.
    void paint(QPainter &painter, const QRect &dirty);
    RowSituation situation(int row) const;
    void updateRow(int row);
    void changeLook();

    // The caret.
    bool hasCaret() const;
    void openEditor();
    void closeEditor();
    void placeEditor();
    void selectText();
    void useEditor(CellEditor *next);
    void valueSet(int setRow, int setColumn);
    void showValue();
    bool acceptText();
    void acceptValue(const Value &value, const QString &text);
    void storeTyped(const Value &value);
    // Accepts before the caret leaves the cell; false if it has to stay or a handler has moved it.
    bool leaveCell();
    void moveTo(int row, int column, bool selects = true);
    void step(bool forward);
    bool findNext(int &row, int &column, bool forward) const;
    QList<int> tabColumns() const;

    // The opened list.
    RecordStore *list(const QString &column);
    QStringList listTexts() const;
    bool openList();
    void pick(int entry);
    bool listKey(QKeyEvent *event);
    void typeInChoice(const QString &text);

    // Of the editor.
    bool keyPressed(QKeyEvent *event) override;
    void keyUnused(const QEvent *event) override { unusedKey = event; }
    void textTyped() override;
    void focusGained(Qt::FocusReason reason) override;
    void focusLost(Qt::FocusReason reason) override;
    void mouseUsed(QMouseEvent *event) override;

    void press(QMouseEvent *event);
    void pressInCell(QMouseEvent *event);
    void forwardMouse(QMouseEvent *event);

    RecordView *view;
    const RecordLayout *layout = nullptr;
    RecordLayout look;                  // with the changes made by name
    RecordStore *store = nullptr;
    std::unique_ptr<RecordPainter> painter;
    QHash<QString, RecordStore *> lists;
    PrintSettings printSettings;

    QScrollBar *across;
    QScrollBar *down;
    int left = 0;
    int top = 0;
    std::vector<bool> selected;         // by row, as far as needed

    int row = 0;
    int column = 0;
    int moves = 0;                      // counts where the caret went, so that a handler's move is noticed
    CellEditor *line;
    CellEditor *lines;
    CellEditor *editor;
    EntryRule rule;
    bool open = false;
    // How the current cell's editor was left, to open it the same way. Nothing: its text is to be selected.
    struct EditorState {
        QString text = {};
        int anchor = 0;
        int caret = 0;
    };
    std::optional<EditorState> kept;
    bool storing = false;
    bool inItemChanged = false;
    bool setByCode = false;
    bool switching = false;
    bool forwarding = false;
    bool dragging = false;
    const QEvent *unusedKey = nullptr;

    EntryList *entries;
    QString choiceText;
};
