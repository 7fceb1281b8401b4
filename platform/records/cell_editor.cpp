/*
 * Puts one editor for table cells over two kinds of control, a single line and several wrapped
 * ones. Keys go to the host first and to the control only if the host leaves them; mouse events go
 * the other way round. Changes of the text reach the host through noticeChange(), which compares
 * with the text last known, so that what the program sets itself isn't reported as typed.
 */
#include "records/cell_editor.h"

#include "records/ruled_edit.h"

#include <QGuiApplication>
#include <QKeyEvent>

#include <utility>

namespace {

void prepare(LineControl &line)
{
    line.setFrame(false);
    line.setTextMargins(0, 0, 0, 0);
}

// Without frame, margin and scroll bars the whole cell is left to the text. Wrapping anywhere
// keeps long words from running out of sight.
void prepare(LinesControl &lines)
{
    lines.setFrameShape(QFrame::NoFrame);
    lines.setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    lines.setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    lines.setWordWrapMode(QTextOption::WrapAnywhere);
    lines.document()->setDocumentMargin(0);
}

template <class Control> class EditorOf final : public RuledEdit<Control>, public CellEditor {
    using Edit = RuledEdit<Control>;

public:
    EditorOf(CellEditorHost *host, QWidget *parent) : Edit(parent), m_host(host)
    {
        // The type of the control picks the overload.
        prepare(*this);
        // Otherwise movements would reach mouseUsed() only while a button is held down.
        this->setMouseTracking(true);
        QObject::connect(this, &Control::textChanged, this, [this] { noticeChange(); });
    }

    QWidget *widget() override { return this; }

    void setUp(const EntryRule &rule, const CellEditorLook &look) override
    {
        this->setFont(look.font);
        QPalette palette = this->palette();
        palette.setColor(QPalette::Base, look.background);
        palette.setColor(QPalette::Text, look.color);
        this->setPalette(palette);
        if constexpr (std::is_same_v<Control, LineControl>)
            this->setAlignment(look.align | Qt::AlignVCenter);
        // A new rule may change the text that is still there from the last cell. That isn't
        // typing, so it is kept quiet and then taken as known.
        m_quiet = true;
        this->setReadOnly(look.readOnly);
        this->setRule(rule);
        m_quiet = false;
        m_known = text();
        // Where nothing is typed, a click is meant for the cell.
        this->setAttribute(Qt::WA_TransparentForMouseEvents, look.readOnly);
    }

    void setBackground(const QColor &color) override
    {
        QPalette palette = this->palette();
        palette.setColor(QPalette::Base, color);
        this->setPalette(palette);
    }

    QString text() const override { return this->wholeText(); }

    void setText(const QString &text, int caret) override
    {
        m_quiet = true;
        // An unfinished word would stay in sight, and end up in the next cell.
        if (std::exchange(this->m_composing, false)) {
            // An empty event takes the unfinished word out of the control. It goes straight to
            // Control, past the handlers above it; the reset then makes the input method forget
            // the word too.
            QInputMethodEvent nothing;
            Control::inputMethodEvent(&nothing);
            QGuiApplication::inputMethod()->reset();
        }
        this->showText(text);
        // Bounded by what is shown now, which may differ in length from the text passed in.
        caret = qBound(0, caret, int(this->wholeText().size()));
        select(caret, caret);
        m_quiet = false;
        m_known = this->text();
    }

    int caret() const override { return this->position(); }
    // The caret sits at one end of the selection, so the anchor is the other: with 2 to 5 selected
    // and the caret at 2 it is 5.
    int anchor() const override { return caret() == this->selectedFrom() ? this->selectedTo() : this->selectedFrom(); }
    void select(int anchor, int caret) override { this->selectBetween(anchor, caret); }
    void selectAll() override { this->selectAnew(); }
    void finishWord() override { Edit::finishWord(); }
    void showMenu(const QPoint &screenPosition) override { Edit::showMenu(screenPosition); }

protected:
    // Tab would leave the view before any key handler sees it.
    bool event(QEvent *event) override
    {
        if (event->type() == QEvent::KeyPress) {
            auto *press = static_cast<QKeyEvent *>(event);
            const bool tab = press->key() == Qt::Key_Tab || press->key() == Qt::Key_Backtab;
            if (tab && m_host->keyPressed(press))
                return true;
            // Leads to keyPressEvent() below. What that ignores is still unaccepted afterwards,
            // and so is passed to the host as unused.
            const bool result = Edit::event(event);
            if (!event->isAccepted())
                m_host->keyUnused(event);
            return result;
        }
        return Edit::event(event);
    }

    void keyPressEvent(QKeyEvent *event) override
    {
        if (m_host->keyPressed(event)) {
            event->accept();
            return;
        }
        if (this->isReadOnly()) {
            event->ignore();
            return;
        }
        // These keys move or close the cell and are the view's, so Edit doesn't get to see them.
        // In the editor of several lines, Return therefore starts no new one.
        switch (event->key()) {
        case Qt::Key_Return:
        case Qt::Key_Enter:
        case Qt::Key_Escape:
        case Qt::Key_Up:
        case Qt::Key_Down:
        case Qt::Key_PageUp:
        case Qt::Key_PageDown:
            event->ignore();
            return;
        }
        Edit::keyPressEvent(event);
    }

    void inputMethodEvent(QInputMethodEvent *event) override
    {
        // The control may signal a change in the midst of the event, before it is settled whether
        // a word is still being composed. Keeping quiet and looking once at the end gives at most
        // one report for each event.
        m_quiet = true;
        Edit::inputMethodEvent(event);
        m_quiet = false;
        event->accept();
        noticeChange();
    }

    // For most reasons the toolkit would select or deselect; that is the view's business.
    void focusInEvent(QFocusEvent *event) override
    {
        // The control gets a reason at which it leaves the selection alone; the host gets the real
        // one.
        QFocusEvent plain(event->type(), Qt::ActiveWindowFocusReason);
        Edit::focusInEvent(&plain);
        m_host->focusGained(event->reason());
    }

    void focusOutEvent(QFocusEvent *event) override
    {
        QFocusEvent plain(event->type(), Qt::ActiveWindowFocusReason);
        // The caret stays in sight beside an open list, where typing goes on.
        if (event->reason() != Qt::PopupFocusReason)
            Edit::focusOutEvent(&plain);
        m_host->focusLost(event->reason());
    }

    void mousePressEvent(QMouseEvent *event) override
    {
        Edit::mousePressEvent(event);
        used(event);
    }

    void mouseReleaseEvent(QMouseEvent *event) override
    {
        Edit::mouseReleaseEvent(event);
        used(event);
    }

    void mouseDoubleClickEvent(QMouseEvent *event) override
    {
        Edit::mouseDoubleClickEvent(event);
        used(event);
    }

    void mouseMoveEvent(QMouseEvent *event) override
    {
        Edit::mouseMoveEvent(event);
        used(event);
    }

    // In a cell lower than its font the toolkit leaves out the last lines of pixels when a date's block caret blinks:
    // its foot would stay, and read as a place that is still empty.
    void paintEvent(QPaintEvent *event) override
    {
        Edit::paintEvent(event);
        // The extra strip starts below what was just painted. Its own paint event thus doesn't
        // begin at 0 and asks for no further one; after a full repaint the strip is empty.
        if (this->isMasked() && event->rect().top() == 0)
            this->update(this->rect().adjusted(0, event->rect().height(), 0, 0));
    }

    // Ignored, it goes on to the parent, so the wheel scrolls the list even over the open editor.
    void wheelEvent(QWheelEvent *event) override { event->ignore(); }

private:
    // Left unaccepted it would go on to the view, which hands it back.
    void used(QMouseEvent *event)
    {
        event->accept();
        m_host->mouseUsed(event);
    }

    void noticeChange()
    {
        // The comparison is needed because a control can signal a change though its text is the
        // same, as Qt's text edit does for mere formatting.
        if (m_quiet || this->m_composing || text() == m_known)
            return;
        // Set before the host is told, because the host may set another text in reply, and that
        // one must remain as the known one.
        m_known = text();
        m_host->textTyped();
    }

    CellEditorHost *m_host;
    // The text that was last set or reported; setUp(), setText() and noticeChange() keep it up to
    // date.
    QString m_known;
    // True while the program, or an input method's event, changes the text; it holds back
    // noticeChange().
    bool m_quiet = false;
};

}

CellEditor *CellEditor::makeLine(CellEditorHost *host, QWidget *parent)
{
    return new EditorOf<LineControl>(host, parent);
}

CellEditor *CellEditor::makeLines(CellEditorHost *host, QWidget *parent)
{
    return new EditorOf<LinesControl>(host, parent);
}
