#include "records/cell_editor.h"

#include <QApplication>
#include <QClipboard>
#include <QKeyEvent>
#include <QLineEdit>
#include <QMenu>
#include <QPlainTextEdit>
#include <QRegularExpression>

namespace {

// The few things that the toolkit's two text controls do under different names.
class LineControl : public QLineEdit {
public:
    using QLineEdit::QLineEdit;

    void prepare()
    {
        setFrame(false);
        setTextMargins(0, 0, 0, 0);
    }
    void apply(const EntryRule &rule, const CellEditorLook &look)
    {
        setInputMask({});
        setInputMask(rule.inputMask());
        setEchoMode(look.secret ? QLineEdit::Password : QLineEdit::Normal);
        setAlignment(look.align | Qt::AlignVCenter);
        setReadOnly(look.readOnly);
    }
    // An empty date is still "--" to the toolkit.
    QString wholeText() const { return isMasked() && text() == emptyText() ? QString() : text(); }
    void replaceText(const QString &text) { setText(text); }
    int position() const { return cursorPosition(); }
    void setPosition(int position) { setCursorPosition(position); }
    int selectedFrom() const { return hasSelectedText() ? selectionStart() : cursorPosition(); }
    int selectedTo() const { return hasSelectedText() ? selectionEnd() : cursorPosition(); }
    void insertPiece(const QString &piece) { insert(piece); }
    bool canUndo() const { return isUndoAvailable(); }
    bool canRedo() const { return isRedoAvailable(); }
    bool isMasked() const { return !inputMask().isEmpty(); }

private:
    QString emptyText() const { return inputMask().section(u';', 0, 0).remove(u'9'); }
};

class LinesControl : public QPlainTextEdit {
public:
    using QPlainTextEdit::QPlainTextEdit;

    void prepare()
    {
        setFrameShape(QFrame::NoFrame);
        setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        setWordWrapMode(QTextOption::WrapAnywhere);
        document()->setDocumentMargin(0);
    }
    void apply(const EntryRule &, const CellEditorLook &look) { setReadOnly(look.readOnly); }
    QString wholeText() const { return toPlainText(); }
    void replaceText(const QString &text) { setPlainText(text); }
    int position() const { return textCursor().position(); }
    void setPosition(int position)
    {
        QTextCursor cursor = textCursor();
        cursor.setPosition(position);
        setTextCursor(cursor);
    }
    int selectedFrom() const { return textCursor().selectionStart(); }
    int selectedTo() const { return textCursor().selectionEnd(); }
    void insertPiece(const QString &piece) { insertPlainText(piece); }
    bool canUndo() const { return document()->isUndoAvailable(); }
    bool canRedo() const { return document()->isRedoAvailable(); }
    bool isMasked() const { return false; }
};

template <class Control> class EditorOf final : public Control, public CellEditor {
public:
    EditorOf(CellEditorHost *host, QWidget *parent) : Control(parent), m_host(host)
    {
        this->prepare();
        this->setAcceptDrops(false);
        this->setMouseTracking(true);
        QObject::connect(this, &Control::textChanged, this, [this] { noticeChange(); });
    }

    QWidget *widget() override { return this; }

    void setUp(const EntryRule &rule, const CellEditorLook &look) override
    {
        m_rule = rule;
        this->setFont(look.font);
        QPalette palette = this->palette();
        palette.setColor(QPalette::Base, look.background);
        palette.setColor(QPalette::Text, look.color);
        this->setPalette(palette);
        m_quiet = true;
        this->apply(rule, look);
        m_quiet = false;
        m_known = text();
        this->setAttribute(Qt::WA_InputMethodEnabled,
                           !rule.isNumber() && !this->isMasked() && !look.secret && !look.readOnly);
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
        m_composing = false;
        m_quiet = true;
        this->replaceText(text);
        this->setPosition(qBound(0, caret, int(this->wholeText().size())));
        m_quiet = false;
        m_known = this->text();
    }

    int caret() const override { return this->position(); }
    void selectAll() override { Control::selectAll(); }
    bool isComposing() const override { return m_composing; }

protected:
    // Tab would leave the view before any key handler sees it.
    bool event(QEvent *event) override
    {
        if (event->type() == QEvent::KeyPress) {
            auto *press = static_cast<QKeyEvent *>(event);
            const bool tab = press->key() == Qt::Key_Tab || press->key() == Qt::Key_Backtab;
            if (tab && m_host->keyPressed(press))
                return true;
            const bool result = Control::event(event);
            if (!event->isAccepted())
                m_host->keyUnused(event);
            return result;
        }
        return Control::event(event);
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
        if (event->matches(QKeySequence::Paste)) {
            pasteFrom(QClipboard::Clipboard);
            return;
        }
        const QString typed = event->text();
        const bool shortcut = event->modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier);
        const bool graphic = event->modifiers() == (Qt::ControlModifier | Qt::AltModifier);
        if (!typed.isEmpty() && typed.at(0).isPrint()) {
            if (!shortcut || graphic) {
                insertTyped(typed);
                return;
            }
            // The toolkit would type the letter of an unused Alt key.
            if (!(event->modifiers() & Qt::ControlModifier)) {
                event->ignore();
                return;
            }
        }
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
        Control::keyPressEvent(event);
    }

    void inputMethodEvent(QInputMethodEvent *event) override
    {
        QInputMethodEvent allowed(event->preeditString(), event->attributes());
        const QString whole = text();
        const int from = qMax(0, this->selectedFrom() + event->replacementStart());
        const int to = qMax(this->selectedTo(), from + event->replacementLength());
        allowed.setCommitString(m_rule.fitting(whole.left(from), event->commitString(), whole.mid(to)),
                                event->replacementStart(), event->replacementLength());
        m_composing = !event->preeditString().isEmpty();
        m_quiet = true;
        Control::inputMethodEvent(&allowed);
        m_quiet = false;
        event->accept();
        noticeChange();
    }

    void focusInEvent(QFocusEvent *event) override
    {
        Control::focusInEvent(event);
        m_host->focusGained(event->reason());
    }

    void focusOutEvent(QFocusEvent *event) override
    {
        // The caret stays in sight beside an open list, where typing goes on.
        if (event->reason() != Qt::PopupFocusReason)
            Control::focusOutEvent(event);
        m_host->focusLost(event->reason());
    }

    void mousePressEvent(QMouseEvent *event) override
    {
        Control::mousePressEvent(event);
        m_host->mouseUsed(event);
    }

    void mouseReleaseEvent(QMouseEvent *event) override
    {
        if (event->button() == Qt::MiddleButton && !this->isReadOnly())
            pasteFrom(QClipboard::Selection);
        else
            Control::mouseReleaseEvent(event);
        m_host->mouseUsed(event);
    }

    void mouseDoubleClickEvent(QMouseEvent *event) override
    {
        Control::mouseDoubleClickEvent(event);
        m_host->mouseUsed(event);
    }

    void mouseMoveEvent(QMouseEvent *event) override
    {
        Control::mouseMoveEvent(event);
        m_host->mouseUsed(event);
    }

    void wheelEvent(QWheelEvent *event) override { event->ignore(); }

    // The toolkit's own menu would paste past the rule.
    void contextMenuEvent(QContextMenuEvent *event) override
    {
        const bool selected = this->selectedFrom() != this->selectedTo();
        const bool writable = !this->isReadOnly();
        QMenu menu;
        const auto add = [&menu](const QString &text, QKeySequence::StandardKey key, bool enabled, auto action) {
            QAction *entry = menu.addAction(text, action);
            entry->setShortcut(key);
            entry->setEnabled(enabled);
        };
        add("撤销", QKeySequence::Undo, writable && this->canUndo(), [this] { this->undo(); });
        add("重做", QKeySequence::Redo, writable && this->canRedo(), [this] { this->redo(); });
        menu.addSeparator();
        add("剪切", QKeySequence::Cut, writable && selected, [this] { this->cut(); });
        add("复制", QKeySequence::Copy, selected, [this] { this->copy(); });
        add("粘贴", QKeySequence::Paste, writable && !QApplication::clipboard()->text().isEmpty(),
            [this] { pasteFrom(QClipboard::Clipboard); });
        menu.addSeparator();
        add("全选", QKeySequence::SelectAll, !text().isEmpty(), [this] { selectAll(); });
        menu.exec(event->globalPos());
        event->accept();
    }

private:
    // Blanks that were copied along are nobody's wish at the ends of a cell, but between two words they are.
    void pasteFrom(QClipboard::Mode mode)
    {
        static const QRegularExpression leading("^\\s+", QRegularExpression::UseUnicodePropertiesOption);
        static const QRegularExpression trailing("\\s+$", QRegularExpression::UseUnicodePropertiesOption);
        QString copied = QApplication::clipboard()->text(mode);
        if (this->selectedFrom() == 0)
            copied.remove(leading);
        if (this->selectedTo() == text().size())
            copied.remove(trailing);
        insertTyped(copied);
    }

    void insertTyped(const QString &typed)
    {
        if (this->isMasked()) {
            this->insertPiece(typed);
            return;
        }
        const QString whole = text();
        const QString piece = m_rule.fitting(whole.left(this->selectedFrom()), typed, whole.mid(this->selectedTo()));
        if (!piece.isEmpty())
            this->insertPiece(piece);
    }

    void noticeChange()
    {
        if (m_quiet || m_composing || text() == m_known)
            return;
        m_known = text();
        m_host->textTyped();
    }

    CellEditorHost *m_host;
    EntryRule m_rule;
    QString m_known;
    bool m_composing = false;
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
