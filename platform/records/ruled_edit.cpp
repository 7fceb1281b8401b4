#include "records/ruled_edit.h"

#include "records/unfinished_word.h"

#include <QApplication>
#include <QClipboard>
#include <QKeyEvent>
#include <QLineF>
#include <QMenu>

#include <utility>

static bool isModifier(int key)
{
    return (key >= Qt::Key_Shift && key <= Qt::Key_ScrollLock) || key == Qt::Key_AltGr;
}

static bool canBecomeDate(const QString &typed)
{
    const bool isYear = typed.startsWith(u"19") || typed.startsWith(u"20");
    return isYear && typed.size() - typed.count(u'-') <= 8;
}

template <class Control> RuledEdit<Control>::RuledEdit(QWidget *parent) : Control(parent)
{
    this->setAcceptDrops(false);
}

template <class Control> void RuledEdit<Control>::setRule(const EntryRule &rule)
{
    m_rule = m_roomyRule = rule;
    m_standsStill = false;
    this->setTextMask({});
    this->setTextMask(rule.inputMask());
    this->setSecret(rule.isSecret());
    this->setAttribute(Qt::WA_InputMethodEnabled, takesInputMethod());
    // From cell to cell the focus stays, so nobody else would ask again.
    if (this->hasFocus()) {
        unfinishedWord::letGo();
        QGuiApplication::inputMethod()->update(Qt::ImEnabled | Qt::ImHints);
    }
}

template <class Control> void RuledEdit<Control>::showText(const QString &text)
{
    m_roomyRule = m_rule.withRoomFor(text);
    m_standsStill = false;
    forgetTyped();
    m_clickedAt.reset();
    this->replaceText(text);
}

template <class Control> void RuledEdit<Control>::selectAnew()
{
    m_standsStill = false;
    this->selectAll();
}

template <class Control> bool RuledEdit<Control>::takesInputMethod() const
{
    return m_rule.takesInputMethod() && !this->isSecret() && !this->isReadOnly();
}

// The toolkit's edits ask for an input method whatever their attribute says.
template <class Control> QVariant RuledEdit<Control>::inputMethodQuery(Qt::InputMethodQuery query) const
{
    return query == Qt::ImEnabled ? QVariant(this->isEnabled() && takesInputMethod())
                                  : Control::inputMethodQuery(query);
}

template <class Control> void RuledEdit<Control>::focusInEvent(QFocusEvent *event)
{
    Control::focusInEvent(event);
    m_beginsAnew = true;
    forgetTyped();
}

template <class Control> void RuledEdit<Control>::keyPressEvent(QKeyEvent *event)
{
    const QString typed = event->text();
    const Qt::KeyboardModifiers held = event->modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier);
    const bool isCharacter = !typed.isEmpty() && typed.at(0).category() != QChar::Other_Control;
    const bool isBackspace = event->key() == Qt::Key_Backspace && !held;
    if (isBackspace && m_clickedAt && this->selectedFrom() == this->selectedTo()
        && this->isBehindNextDigit(m_clickedAt->toPoint()))
        this->selectBetween(this->position(), this->position() + 1);
    if (!isModifier(event->key()))
        m_clickedAt.reset();
    if (isCharacter && (!held || held == (Qt::ControlModifier | Qt::AltModifier))) {
        if (!this->isReadOnly())
            type(*event);
        event->setAccepted(!this->isReadOnly());
        return;
    }
    if (!isModifier(event->key())) {
        m_standsStill = m_beginsAnew = false;
        forgetTyped();
    }
    // With Alt and a letter a button may be clicked, and the next code follows without a click into the text.
    if (event->key() == Qt::Key_Alt)
        forgetTyped();
    if (event->matches(QKeySequence::Paste))
        pasteCopied(QApplication::clipboard()->text());
    else if ((isCharacter && held != Qt::ControlModifier) || event->key() == Qt::Key_Tab)
        event->ignore(); // the toolkit would type it
    else
        Control::keyPressEvent(event);
}

// Some input methods hand over an unfinished word only when they are reset. If none does, what stood there before it
// counts all the same.
template <class Control> void RuledEdit<Control>::finishWord()
{
    if (m_composing) {
        unfinishedWord::userGoesOn();
        QGuiApplication::inputMethod()->commit();
    }
    if (m_composing)
        QGuiApplication::inputMethod()->reset();
}

template <class Control> void RuledEdit<Control>::inputMethodEvent(QInputMethodEvent *event)
{
    if (const QString left = unfinishedWord::leftBy(*event); m_composing && !left.isEmpty())
        event->setCommitString(left);
    if (unfinishedWord::comesInVain(*event))
        event->setCommitString({});
    m_composing = takesInputMethod() && !event->preeditString().isEmpty();
    // Some desktops deliver them unasked. What is dropped may have been a digit or the point.
    if (!takesInputMethod()) {
        if (!event->commitString().isEmpty()) {
            m_standsStill = m_rule.isNumber();
            QApplication::beep();
        }
        return;
    }
    const QString whole = this->wholeText();
    const int from = qMax(0, this->selectedFrom() + event->replacementStart());
    const int to = qMax(this->selectedTo(), from + event->replacementLength());
    QInputMethodEvent allowed(event->preeditString(), event->attributes());
    if (!event->commitString().isEmpty() || event->replacementLength() > 0)
        allowed.setCommitString(admit(whole.left(from), event->commitString(), whole.mid(to)),
                                event->replacementStart(), event->replacementLength());
    Control::inputMethodEvent(&allowed);
}

template <class Control> void RuledEdit<Control>::mousePressEvent(QMouseEvent *event)
{
    m_standsStill = false;
    finishWord();
    Control::mousePressEvent(event);
    // The toolkit counts an unfinished word in, also if nothing comes of it, and would fill the gap with blanks.
    if (const int end = this->typedEnd(); this->position() > end)
        this->selectBetween(qMin(this->selectedFrom(), end), end);
    m_beginsAnew = this->isBehindDate();
    forgetTyped();
    // Another button leaves the caret where it is.
    m_clickedAt = event->button() == Qt::LeftButton ? std::optional(event->position()) : std::nullopt;
}

template <class Control> void RuledEdit<Control>::mouseDoubleClickEvent(QMouseEvent *event)
{
    m_clickedAt = event->position();
    Control::mouseDoubleClickEvent(event);
    // Behind a date the toolkit selects the day alone.
    if (m_beginsAnew && this->isMasked())
        this->selectAll();
}

// A hand that clicks moves a little. The toolkit would select a character.
template <class Control> void RuledEdit<Control>::mouseMoveEvent(QMouseEvent *event)
{
    if (m_clickedAt && QLineF(*m_clickedAt, event->position()).length() < 5)
        return;
    if (event->buttons())
        m_clickedAt.reset();
    Control::mouseMoveEvent(event);
}

template <class Control> void RuledEdit<Control>::mouseReleaseEvent(QMouseEvent *event)
{
    if (event->button() == Qt::MiddleButton)
        pasteCopied(QApplication::clipboard()->text(QClipboard::Selection));
    else
        Control::mouseReleaseEvent(event);
}

template <class Control> void RuledEdit<Control>::contextMenuEvent(QContextMenuEvent *event)
{
    event->accept();
    showMenu(event->globalPos());
}

// The toolkit's own menu would paste past the rule.
template <class Control> void RuledEdit<Control>::showMenu(const QPoint &screenPosition)
{
    const bool copyable = this->selectedFrom() != this->selectedTo() && !this->isSecret();
    const bool writable = !this->isReadOnly();
    const QString copied = QApplication::clipboard()->text();
    auto *menu = new QMenu(this);
    menu->setAttribute(Qt::WA_DeleteOnClose);
    const auto add = [this, menu](const QString &text, QKeySequence::StandardKey key, bool enabled, auto action) {
        menu->addAction(text + u'\t' + QKeySequence(key).toString(QKeySequence::NativeText), this, action)
            ->setEnabled(enabled);
    };
    add("撤销", QKeySequence::Undo, writable && this->canUndo(), [this] { this->undo(); });
    add("重做", QKeySequence::Redo, writable && this->canRedo(), [this] { this->redo(); });
    menu->addSeparator();
    add("剪切", QKeySequence::Cut, writable && copyable, [this] { this->cut(); });
    add("复制", QKeySequence::Copy, copyable, [this] { this->copy(); });
    add("粘贴", QKeySequence::Paste, writable && !copied.isEmpty(), [this, copied] { pasteCopied(copied); });
    menu->addSeparator();
    add("全选", QKeySequence::SelectAll, !this->wholeText().isEmpty(), [this] { this->selectAll(); });
    m_standsStill = false;
    menu->popup(screenPosition);
}

template <class Control>
QString RuledEdit<Control>::admit(const QString &before, const QString &piece, const QString &after)
{
    const bool replacesAll = before.isEmpty() && after.isEmpty();
    const QString admitted = (replacesAll ? m_rule : m_roomyRule).fitting(before, piece, after);
    if (replacesAll && !admitted.isEmpty())
        m_roomyRule = m_rule;
    if (admitted.isEmpty() ? !piece.isEmpty() : m_rule.cuts() && admitted.size() < piece.size())
        QApplication::beep();
    return admitted;
}

template <class Control> void RuledEdit<Control>::forgetTyped()
{
    m_typedDigits.clear();
    m_typedLately.clear();
}

template <class Control> void RuledEdit<Control>::type(const QKeyEvent &press)
{
    const QString typed = press.text();
    if (m_standsStill) {
        QApplication::beep();
        return;
    }
    if (this->isMasked()) {
        // The toolkit would erase what is selected, and only then leave out the letter.
        if (!QStringView(u"0123456789-").contains(typed.at(0))) {
            QApplication::beep();
            return;
        }
        if (typed != u"-" && std::exchange(m_beginsAnew, false) && this->isBehindDate())
            this->selectAll();
        m_typedDigits += typed;
        // A digit without room shows that a whole date was meant, though the caret stood in the middle of another one.
        const bool wasWholeMeant = typed != u"-" && this->isBehindDate() && canBecomeDate(m_typedDigits);
        if (wasWholeMeant)
            this->selectAll();
        this->insertPiece(wasWholeMeant ? m_typedDigits : typed);
        return;
    }
    const QString before = beforeSelection();
    const QString after = afterSelection();
    const QString admitted = admit(before, typed, after);
    const QString code = codeTypedAnew(press, !admitted.isEmpty());
    if (!admitted.isEmpty()) {
        this->insertPiece(admitted);
        return;
    }
    m_standsStill = m_rule.isMissed(typed, before + after);
    if (!code.isEmpty()) {
        this->selectAll();
        this->insertPiece(admit({}, code, {}));
    }
}

// A whole code without room was meant to replace the one that stands there.
template <class Control> QString RuledEdit<Control>::codeTypedAnew(const QKeyEvent &press, bool hadRoom)
{
    const QString typed = press.isAutoRepeat() ? QString(" ") : press.text();
    // Who hears a beep looks up, and then types the whole code again. But an id is read from paper in groups, with a
    // look up between them.
    const quint64 pause = press.timestamp() - std::exchange(m_lastTypedAt, press.timestamp());
    if (pause > quint64(QApplication::doubleClickInterval()) && !m_rule.isPartOfId(m_typedLately))
        m_typedLately.clear();
    if (!hadRoom || m_rule.isId())
        m_typedLately += typed;
    if (hadRoom)
        return {};
    m_typedDigits += typed;
    // Behind the beginning of an id, a single key without room is only one too many.
    const bool isWholeLately = m_rule.isWholeCode(m_typedLately) && !(m_rule.isId() && m_typedDigits.size() == 1);
    const bool isFull = m_rule.isFullCode(m_typedDigits);
    const QString code = isWholeLately ? m_typedLately : isFull ? m_typedDigits : QString();
    // The last pause may have been within the code before. Then the present one isn't whole yet, and goes on.
    if (isFull || (isWholeLately && m_rule.isId()))
        m_typedDigits.clear();
    return code;
}

template <class Control> void RuledEdit<Control>::pasteCopied(const QString &copied)
{
    if (this->isReadOnly())
        return;
    const QString before = beforeSelection();
    const QString after = afterSelection();
    const QString piece = m_rule.trimmed(before, copied, after);
    // A date or a whole code replaces what stands there, wherever the caret is.
    const bool isWhole = this->isMasked() || m_rule.isWholeCode(m_rule.fitting({}, piece, {}));
    const QString admitted = isWhole ? admit({}, piece, {}) : admit(before, piece, after);
    if (admitted.isEmpty())
        return;
    if (isWhole)
        this->selectAll();
    this->insertPiece(admitted);
}

template class RuledEdit<LineControl>;
template class RuledEdit<LinesControl>;
