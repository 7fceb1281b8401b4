#pragma once

#include <QDeadlineTimer>
#include <QFrame>

#include <functional>
#include <optional>

class QListView;
class QStringListModel;

// The opened list of a cell. It keeps the keyboard while it is open and passes every key, and what an input method
// composes, to the cell's editor, whose view moves the mark.
class EntryList : public QFrame {
public:
    explicit EntryList(QWidget *view);

    // Below the cell, or above it where there is no room. The cell's place is the screen's.
    void open(QWidget *editor, const QStringList &texts, const QRect &cell, const QFont &font);

    // Counts from 0; -1 while none is marked.
    int marked() const;
    void mark(int entry);
    // The first one that begins with the text, with those that follow it in sight; none if there is no such one.
    void markFirst(const QString &beginning);
    // Up, Down and the page keys.
    void moveMark(int key);

    std::function<void(int entry)> picked;
    // The list has closed by then.
    std::function<void(QMouseEvent *event)> cellDoubleClicked;
    std::function<void()> closed;

    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void inputMethodEvent(QInputMethodEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;
    void hideEvent(QHideEvent *event) override;

private:
    // All places are the screen's.
    QModelIndex entryAt(const QPoint &pointer) const;
    void clickBeside(const QPoint &pressedAt, const QMouseEvent &release);

    QListView *m_entries;
    QStringListModel *m_texts;
    QWidget *m_editor = nullptr;
    QRect m_cell;
    QPoint m_pointer; // where the list has seen it last
    std::optional<QPoint> m_pressedAt;
    bool m_isWordUnfinished = false;
    bool m_marksNothing = false; // the pointer, since a word was begun, until it presses a button
    QPoint m_wordEndedAt;
    QDeadlineTimer m_secondClick; // until then it may come from the input method's window
};
