#pragma once

#include "records/entry_rule.h"
#include "records/text_controls.h"

// A text control that lets in only what its rule allows, whether it is typed, pasted or composed by an input method.
// What it leaves out, it answers with a beep. Cells and the edits of windows are made of it.
template <class Control> class RuledEdit : public Control {
public:
    explicit RuledEdit(QWidget *parent = nullptr);

    void setRule(const EntryRule &rule);
    // By code. A text that is longer than what can be typed can still be corrected.
    void showText(const QString &text);
    // By code, so that typing begins anew, also after a digit that was refused.
    void selectAnew();
    void showMenu(const QPoint &screenPosition);
    // Takes over what an input method has shown so far.
    void finishWord();

    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;

protected:
    void focusInEvent(QFocusEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void inputMethodEvent(QInputMethodEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void contextMenuEvent(QContextMenuEvent *event) override;

    bool takesInputMethod() const;

    bool m_composing = false;

private:
    QString beforeSelection() const { return this->wholeText().left(this->selectedFrom()); }
    QString afterSelection() const { return this->wholeText().mid(this->selectedTo()); }
    QString admit(const QString &before, const QString &piece, const QString &after);
    void type(const QKeyEvent &press);
    QString codeTypedAnew(const QKeyEvent &press, bool hadRoom);
    void forgetTyped();
    void pasteCopied(const QString &copied);

    EntryRule m_rule;
    EntryRule m_roomyRule; // holds as long as something of the text that code has set is left
    // A digit was refused. Were the next ones taken, 12345678.90 would become 1234567.90.
    bool m_standsStill = false;
    // The user has clicked behind a date, or has come back there: no digit has room.
    bool m_beginsAnew = false;
    // Since a click, a key or the focus has set the caret: of a date the digits with their "-", else what was refused.
    // A key that is held down counts as a blank.
    QString m_typedDigits;
    // The same since the last pause; of an id also what had room, and only a pause behind a whole one counts.
    QString m_typedLately;
    quint64 m_lastTypedAt = 0;
    std::optional<QPointF> m_clickedAt; // until the next key, or until the pointer has selected something
};

extern template class RuledEdit<LineControl>;
extern template class RuledEdit<LinesControl>;
