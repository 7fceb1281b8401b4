/*
 * Puts up the program's modal boxes. Both tell and ask go through show, which builds a PromptBox,
 * sets it up and blocks in exec until it is answered. While a MessageBoxRecorder exists, they
 * append to its list and return before show, so that no widget is created. The recorder is found
 * through one pointer for the whole program, which its constructor sets and its destructor puts
 * back.
 */
#include "windows/message_box.h"

#include "records/layout_units.h"
#include "windows/busy_notice.h"

#include <QAbstractButton>
#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QMessageBox>

static MessageBoxRecorder *s_recorder = nullptr;

static QMessageBox::Icon iconFor(const QString &title)
{
    const bool isFailure = title == "错误信息" || title == "出错信息";
    return isFailure ? QMessageBox::Critical : QMessageBox::Question;
}

// The toolkit's box takes a tenth of a second to close after a letter, and an Enter typed meanwhile answers No.
class PromptBox : public QMessageBox {
public:
    using QMessageBox::QMessageBox;

protected:
    void keyPressEvent(QKeyEvent *event) override
    {
        const bool plain = !(event->modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier));
        for (QAbstractButton *button : buttons()) {
            // A caption such as "是(&Y)" gives the button the shortcut Alt+Y; key() drops the Alt,
            // so a bare Y clicks it. A caption without a mnemonic has an empty sequence, which
            // must be ruled out before its first key is read.
            if (plain && !button->shortcut().isEmpty() && button->shortcut()[0].key() == event->key()) {
                button->click();
                return;
            }
        }
        QMessageBox::keyPressEvent(event);
    }
};

// The toolkit wraps at 500 pixels, however large the text is: a short sentence would leave its last word behind.
static void widenForText(QMessageBox &box)
{
    if (auto *label = box.findChild<QLabel *>("qt_msgbox_label")) {
        // Line breaks count here, so this is the width of the longest line. At scale 1 a line of
        // 300 pixels asks for 308, and one of 600 gets 420 and is wrapped.
        const int longestLine = label->fontMetrics().size(0, box.text()).width() + units::scaled(8);
        label->setMinimumWidth(qMin(longestLine, units::scaled(420)));
    }
}

static QMessageBox::StandardButton show(const QString &title, const QString &text, const QString &note,
                                        QMessageBox::StandardButtons buttons, QMessageBox::StandardButton preselected)
{
    // Lasts until the function returns, and so for as long as the box is open.
    const BusyNotice::Pause pause;
    PromptBox box(iconFor(title), title, note.isEmpty() ? text : text + "\n\n" + note, buttons,
                  QApplication::activeWindow());
    // Texts of the database may look like markup.
    box.setTextFormat(Qt::PlainText);
    widenForText(box);
    box.setDefaultButton(preselected);
    // Some desktops have their own captions for them, in English.
    for (const auto &[button, caption] :
         {std::pair(QMessageBox::Yes, "是(&Y)"), {QMessageBox::No, "否(&N)"}, {QMessageBox::Ok, "确定"}}) {
        // Null for a button that this box wasn't given, such as Ok in a question.
        if (box.button(button))
            box.button(button)->setText(caption);
    }
    return QMessageBox::StandardButton(box.exec());
}

void tell(const QString &title, const QString &text, const QString &note)
{
    if (s_recorder) {
        s_recorder->shown.append({title, text, false, note});
        return;
    }
    show(title, text, note, QMessageBox::Ok, QMessageBox::Ok);
}

bool ask(const QString &title, const QString &text, const QString &note)
{
    if (s_recorder) {
        s_recorder->shown.append({title, text, true, note});
        return s_recorder->answers.isEmpty() ? false : s_recorder->answers.takeFirst();
    }
    return show(title, text, note, QMessageBox::Yes | QMessageBox::No, QMessageBox::No) == QMessageBox::Yes;
}

MessageBoxRecorder::MessageBoxRecorder(QList<bool> answers) : answers(std::move(answers)), m_before(s_recorder)
{
    s_recorder = this;
}

MessageBoxRecorder::~MessageBoxRecorder()
{
    // Recorders may be nested, but must end in reverse order of their creation: the inner one
    // hands the boxes back to the outer one.
    s_recorder = m_before;
}

QStringList MessageBoxRecorder::texts() const
{
    QStringList texts;
    for (const ShownBox &box : shown)
        texts.append(box.text);
    return texts;
}
