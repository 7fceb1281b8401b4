#include "windows/input_filter.h"

#include "records/unfinished_word.h"
#include "windows/window.h"

#include <QAbstractButton>
#include <QApplication>
#include <QComboBox>
#include <QKeyEvent>

InputFilter *InputFilter::instance()
{
    static QPointer<InputFilter> filter;
    if (!filter) {
        filter = new InputFilter(qApp);
        qApp->installEventFilter(filter);
    }
    return filter;
}

void InputFilter::dropWaitingInput()
{
    // An input method would take the keys now, and answer when nothing is dropped any more.
    m_dropsInput = true;
    QGuiApplication::inputMethod()->update(Qt::ImEnabled);
    QCoreApplication::processEvents();
    m_dropsInput = false;
    QGuiApplication::inputMethod()->update(Qt::ImEnabled);
}

bool InputFilter::isInRecordView(const QObject *object)
{
    for (; object; object = object->parent()) {
        if (qobject_cast<const RecordView *>(object))
            return true;
    }
    return false;
}

static bool isUserInput(QEvent::Type type)
{
    switch (type) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
    case QEvent::Wheel:
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
    case QEvent::InputMethod:
    case QEvent::ShortcutOverride:
    case QEvent::Shortcut:
    case QEvent::ContextMenu:
    case QEvent::TouchBegin:
    case QEvent::TouchUpdate:
    case QEvent::TouchEnd:
        return true;
    default:
        return false;
    }
}

// An Alt key that nothing is bound to. The toolkit's edits would type its letter over the selected text.
static bool isUnusedAltLetter(const QKeyEvent &press)
{
    const Qt::KeyboardModifiers modifiers = press.modifiers() & (Qt::AltModifier | Qt::ControlModifier);
    return modifiers == Qt::AltModifier && !press.text().isEmpty() && press.text().at(0).isPrint();
}

// The toolkit's wheel takes the focus to a closed drop-down box under the pointer, and changes what stands in it.
static bool wheelsOverBox(QObject *receiver, QEvent *event)
{
    if (event->type() != QEvent::Polish && event->type() != QEvent::Wheel)
        return false;
    auto *box = qobject_cast<QComboBox *>(receiver);
    if (!box)
        return false;
    if (event->type() == QEvent::Polish) {
        box->setFocusPolicy(Qt::StrongFocus);
        return false;
    }
    event->ignore();
    return true;
}

// The toolkit waits a tenth of a second before it clicks, and a quick answer to the question that follows would be
// typed into the open cell.
static bool clickAtOnce(QAbstractButton *button, const QShortcutEvent &shortcut)
{
    if (!button || shortcut.isAmbiguous())
        return false;
    // The focus stays, so nobody else asks for an unfinished word.
    QGuiApplication::inputMethod()->commit();
    QGuiApplication::inputMethod()->reset();
    button->click();
    return true;
}

// A drop-down list or a menu closes at the first click of a double click on an entry. The second is stopped where it
// enters the window, because a control gets the focus before any filter sees its click.
bool InputFilter::isMeantForClosedPopup(const QObject *receiver, const QEvent *event)
{
    if (event->type() == QEvent::MouseButtonPress && receiver->isWidgetType()) {
        const QWidget *window = static_cast<const QWidget *>(receiver)->window();
        const QPoint place = static_cast<const QMouseEvent *>(event)->globalPosition().toPoint();
        m_pressedInPopup = window->windowType() == Qt::Popup && window->geometry().contains(place);
    }
    return event->type() == QEvent::MouseButtonDblClick && m_pressedInPopup && !QApplication::activePopupWidget();
}

bool InputFilter::eventFilter(QObject *receiver, QEvent *event)
{
    const QEvent::Type type = event->type();
    // A toolbar's button acts when it is let go, and so does the key that leads to the next window.
    const bool isLetGo = type == QEvent::MouseButtonRelease
                         || (type == QEvent::KeyRelease && static_cast<QKeyEvent *>(event)->key() == Qt::Key_Control);
    if (isLetGo || type == QEvent::MouseButtonPress || type == QEvent::ShortcutOverride
        || type == QEvent::FocusAboutToChange)
        unfinishedWord::userGoesOn();
    if (m_dropsInput && isUserInput(event->type()))
        return true;
    if (m_dropsInput && event->type() == QEvent::InputMethodQuery) {
        static_cast<QInputMethodQueryEvent *>(event)->setValue(Qt::ImEnabled, false);
        return true;
    }
    if (m_dropsInput && event->type() == QEvent::Close && event->spontaneous()) {
        event->ignore();
        return true;
    }
    if (wheelsOverBox(receiver, event) || isMeantForClosedPopup(receiver, event))
        return true;
    if (event->type() == QEvent::Shortcut)
        return clickAtOnce(qobject_cast<QAbstractButton *>(receiver), *static_cast<QShortcutEvent *>(event));
    if (event->type() != QEvent::KeyPress || receiver != QApplication::focusWidget()
        || QApplication::activePopupWidget())
        return false;
    const auto *press = static_cast<QKeyEvent *>(event);
    if (isUnusedAltLetter(*press) && !isInRecordView(receiver))
        return true;
    return handleKey(static_cast<QWidget *>(receiver), press->key(), press->modifiers(), press->isAutoRepeat());
}

bool InputFilter::handleKey(QWidget *control, int key, Qt::KeyboardModifiers modifiers, bool isRepeated)
{
    if (isInRecordView(control))
        return false;
    const bool isEnter = key == Qt::Key_Return || key == Qt::Key_Enter;
    // A held Enter would answer the question that its first press has opened.
    if (isEnter && isRepeated)
        return qobject_cast<QAbstractButton *>(control) || windowOf(control);
    if (modifiers & ~(Qt::ShiftModifier | Qt::KeypadModifier))
        return false;
    Window *window = windowOf(control);
    return window && window->keyDown(key);
}
