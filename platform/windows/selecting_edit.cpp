/*
 * Decides when an edit selects its whole text, by passing notes from one event to the next. The
 * loss of focus records whether it is a mere interruption, with the text and selection of that
 * moment, and the next gain of focus reads them. A press that is to select marks m_isClickedInto,
 * and the release acts on the mark, unless dragging has selected something.
 */
#include "windows/selecting_edit.h"

#include "windows/window.h"

#include <QApplication>
#include <QFocusEvent>

// By the places: of a password another text is shown.
bool SelectingEdit::isAllSelected() const
{
    return hasSelectedText() && selectedFrom() == 0 && selectedTo() == text().size();
}

void SelectingEdit::focusInEvent(QFocusEvent *event)
{
    RuledEdit::focusInEvent(event);
    const Qt::FocusReason reason = event->reason();
    // The toolkit gives the focus before it delivers the press, so a mark set here outlasts the
    // press and is used at the release.
    m_isClickedInto = reason == Qt::MouseFocusReason;
    m_isSelectedByUser = false;
    if (!m_isInterrupted || reason == Qt::TabFocusReason || reason == Qt::BacktabFocusReason)
        selectAll();
    else if (!hasSelectedText() && text() == m_textLeft)
        selectBetween(m_leftFrom, m_leftTo);
    m_isInterrupted = false;
}

void SelectingEdit::focusOutEvent(QFocusEvent *event)
{
    m_isInterrupted = event->reason() == Qt::ActiveWindowFocusReason || event->reason() == Qt::PopupFocusReason
                      || windowOf(QApplication::focusWidget()) != windowOf(this);
    // A menu may do something with the selection.
    m_textLeft = event->reason() == Qt::PopupFocusReason ? QString() : text();
    m_leftFrom = selectedFrom();
    m_leftTo = selectedTo();
    // For this reason the toolkit leaves the selection alone.
    QFocusEvent interruption(event->type(), Qt::ActiveWindowFocusReason);
    RuledEdit::focusOutEvent(m_isInterrupted ? &interruption : event);
}

void SelectingEdit::keyPressEvent(QKeyEvent *event)
{
    RuledEdit::keyPressEvent(event);
    m_isSelectedByUser = isAllSelected() && (m_isSelectedByUser || event->matches(QKeySequence::SelectAll));
}

void SelectingEdit::mousePressEvent(QMouseEvent *event)
{
    // Asked before the base class gets the press, which can drop the selection.
    m_isClickedInto = m_isClickedInto || (isAllSelected() && !m_isSelectedByUser && !isMasked());
    RuledEdit::mousePressEvent(event);
}

void SelectingEdit::mouseReleaseEvent(QMouseEvent *event)
{
    RuledEdit::mouseReleaseEvent(event);
    if (m_isClickedInto && event->button() == Qt::LeftButton && !hasSelectedText())
        selectAll();
    m_isClickedInto = false;
    m_isSelectedByUser = isAllSelected();
}
