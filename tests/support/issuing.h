#pragma once

#include "common/globals.h"
#include "records/record_view.h"
#include "windows/message_box.h"
#include "windows/window.h"
#include "windows/window_book.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QLibrary>
#include <QProcess>
#include <QTest>

// What tests of the issuing windows share: the office that makes the disks, a clerk who is logged in, and hands.

inline void office(const QString &arguments)
{
    QProcess command;
    command.start(QCoreApplication::applicationDirPath() + "/../bin/taxoffice", QProcess::splitCommand(arguments));
    ASSERT_TRUE(command.waitForFinished() && command.exitCode() == 0) << command.readAllStandardError().toStdString();
}

inline void press(const QList<int> &keys)
{
    for (const int key : keys)
        QTest::keyClick(QApplication::focusWidget(), Qt::Key(key));
}

// Chinese characters arrive as an input method delivers them, all others as keys.
inline void type(const QString &text)
{
    for (const QChar character : text) {
        QWidget *receiver = QApplication::focusWidget();
        if (character.unicode() < 128) {
            QTest::sendKeyEvent(QTest::Click, receiver, Qt::Key(character.toUpper().unicode()), QString(character),
                                Qt::NoModifier);
            continue;
        }
        QInputMethodEvent event;
        event.setCommitString(character);
        QApplication::sendEvent(receiver, &event);
    }
}

inline void click(QAbstractButton *button)
{
    QTest::mouseClick(button, Qt::LeftButton);
}

// An open issuing window, its controls found as a clerk finds them.
struct IssuingControls {
    explicit IssuingControls(const QString &windowName) : window(windows::open(windowName))
    {
        for (RecordView *view : window->findChildren<RecordView *>()) {
            const QString name = view->store().layout().name;
            (name.endsWith("_main") ? main : name.endsWith("_ysxm") ? transport : name.endsWith("_qtxm") ? fees : image)
                = view;
        }
        for (QPushButton *button : window->findChildren<QPushButton *>())
            (button->text().startsWith("打印") ? print : button->text().startsWith("退出") ? exit : next) = button;
        const auto recipients = window->findChildren<QRadioButton *>();
        const auto deductions = window->findChildren<QCheckBox *>();
        consigneeReceives = upper(recipients);
        consignorReceives = lower(recipients);
        consigneeDeducts = upper(deductions);
        consignorDeducts = lower(deductions);
        QApplication::setActiveWindow(window->window());
    }

    // "d_lomt_fpkj_main 1 shrsbh", or the text of a focused button.
    QString caret() const
    {
        for (QWidget *widget = QApplication::focusWidget(); widget; widget = widget->parentWidget()) {
            if (const auto *button = qobject_cast<QAbstractButton *>(widget))
                return button->text();
            if (const auto *view = qobject_cast<RecordView *>(widget))
                return QString("%1 %2 %3").arg(view->store().layout().name).arg(view->currentRow())
                    .arg(view->currentColumnName());
        }
        return {};
    }

    Window *window;
    RecordView *main = nullptr;
    RecordView *transport = nullptr;
    RecordView *fees = nullptr;
    RecordView *image = nullptr;
    QPushButton *print = nullptr;
    QPushButton *next = nullptr;
    QPushButton *exit = nullptr;
    QRadioButton *consigneeReceives = nullptr;
    QRadioButton *consignorReceives = nullptr;
    QCheckBox *consigneeDeducts = nullptr;
    QCheckBox *consignorDeducts = nullptr;

private:
    template <class Button> static Button *upper(const QList<Button *> &pair)
    {
        return pair[0]->y() < pair[1]->y() ? pair[0] : pair[1];
    }
    template <class Button> static Button *lower(const QList<Button *> &pair)
    {
        return pair[0]->y() < pair[1]->y() ? pair[1] : pair[0];
    }
};
