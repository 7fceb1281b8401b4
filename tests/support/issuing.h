/*
 * Sets up a clerk at work with new disks and a main area for windows, and drives the issuing
 * windows by keys and clicks. A test calls beginWork() after SetUp, opens a window through
 * IssuingControls and then uses press(), type(), click() and doubleClick(). The key helpers send
 * to whatever has the focus, so the right window must be active first, and caret() tells where the
 * focus has gone.
 */
#pragma once

#include "base/globals.h"
#include "device/device.h"
#include "records/record_view.h"
#include "support/disks.h"
#include "support/installation.h"
#include "windows/message_box.h"
#include "windows/window.h"
#include "windows/window_book.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QLibrary>
#include <QMdiArea>
#include <QTest>

// What tests of the issuing windows share: a clerk who is logged in, and hands.

// New disks, made by the tax office from the given words, and a clerk at work with them.
class IssuingTest : public InstallationTest {
protected:
    // SetUp doesn't call this, because each test chooses its own disks. The installation must
    // exist already, as the disks go into its folder.
    void beginWork(const QStringList &newDisks)
    {
        qputenv("MOSK_DISKS", (installation::folder() + "/disks of the test").toLocal8Bit());
        taxoffice(QStringList{"new"} + newDisks);
        // Cleared before the disk is opened, so that nothing from an earlier test's disk remains
        // in them.
        gs_skpbh.clear();
        f_disk_public_opendisk(0, false);
        gs_yh_id = "CLERK";
        gs_yh_mc = "开票员甲";
        gs_yh_lx = "2";
        gs_isenter = "1";
        gl_fpsyzs = 10;
        gb_exit = true;
        gs_prnset = {96, 96, 110, 110, 1.2, 12};
        // Static, so the library is loaded once and serves all further tests of the program.
        static QLibrary feature(QCoreApplication::applicationDirPath() + "/../lib/libmosklomtfpkj.so");
        ASSERT_TRUE(feature.load()) << feature.errorString().toStdString();
        room.resize(1600, 1000);
        room.show();
        windows::setFrame(&room, &room);
    }

    // The sheets close while their frame and the database still exist; only then are these taken
    // away.
    void TearDown() override
    {
        gb_exit = false;
        for (Window *sheet : windows::sheets())
            sheet->close();
        windows::setFrame(nullptr, nullptr);
        InstallationTest::TearDown();
    }

    QMdiArea room;
    MessageBoxRecorder boxes;
};

inline void press(const QList<int> &keys)
{
    // The focus is looked up anew for each key, since the key before may have moved it.
    for (const int key : keys)
        QTest::keyClick(QApplication::focusWidget(), Qt::Key(key));
}

// Chinese characters arrive as an input method delivers them, all others as keys.
inline void type(const QString &text)
{
    for (const QChar character : text) {
        QWidget *receiver = QApplication::focusWidget();
        if (character.unicode() < 128) {
            // Qt's key codes for letters are those of the capitals: "a" is sent as Key_A with the
            // text "a".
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

// Into the middle of a line of a grid.
inline void doubleClick(RecordView *grid, int row)
{
    // Feels its way down the middle of the grid in steps of 4 pixels until a point belongs to the
    // wanted row, then goes 8 further to be clear of its upper edge.
    for (QPoint position(grid->width() / 2, 0); position.y() < grid->height(); position.ry() += 4) {
        if (grid->partAt(position).row != row)
            continue;
        position.ry() += 8;
        // A mouse event must go to the child widget at that point, if there is one, in that
        // widget's own coordinates.
        QWidget *receiver = grid->childAt(position) ? grid->childAt(position) : grid;
        QTest::mouseClick(receiver, Qt::LeftButton, {}, receiver->mapFrom(grid, position));
        // Looked up again, because the first click may have put another widget there.
        receiver = grid->childAt(position) ? grid->childAt(position) : grid;
        QTest::mouseDClick(receiver, Qt::LeftButton, {}, receiver->mapFrom(grid, position));
        return;
    }
    ADD_FAILURE() << "no row " << row;
}

// An open issuing window, its controls found as a clerk finds them.
struct IssuingControls {
    // Leaves all pointers null, for a test that opens its window later.
    IssuingControls() = default;
    explicit IssuingControls(const QString &windowName) : window(windows::open(windowName))
    {
        for (RecordView *view : window->findChildren<RecordView *>()) {
            // The end of the layout's name tells the grids apart; one with none of the three
            // endings is taken as the image.
            const QString name = view->store().layout().name;
            (name.endsWith("_main") ? main : name.endsWith("_ysxm") ? transport : name.endsWith("_qtxm") ? fees : image)
                = view;
        }
        for (QPushButton *button : window->findChildren<QPushButton *>()) {
            const QString text = button->text();
            (text.startsWith("打印") ? print : text.startsWith("退出") ? exit : text.startsWith("查询") ? query : next)
                = button;
        }
        const auto recipients = window->findChildren<QRadioButton *>();
        const auto deductions = window->findChildren<QCheckBox *>();
        // The pairs are told apart by their height in the window, not by the order in which they
        // were created. Both lists need two entries.
        consigneeReceives = upper(recipients);
        consignorReceives = lower(recipients);
        consigneeDeducts = upper(deductions);
        consignorDeducts = lower(deductions);
        QApplication::setActiveWindow(window->window());
    }

    // "d_lomt_fpkj_main 1 shrsbh", or the text of a focused button.
    QString caret() const
    {
        // The focus may be on an editor inside a grid, so the search climbs through the parents to
        // the first button or grid. It gives an empty text if there is neither.
        for (QWidget *widget = QApplication::focusWidget(); widget; widget = widget->parentWidget()) {
            if (const auto *button = qobject_cast<QAbstractButton *>(widget))
                return button->text();
            if (const auto *view = qobject_cast<RecordView *>(widget))
                return QString("%1 %2 %3").arg(view->store().layout().name).arg(view->currentRow())
                    .arg(view->currentColumnName());
        }
        return {};
    }

    Window *window = nullptr;
    RecordView *main = nullptr;
    RecordView *transport = nullptr;
    RecordView *fees = nullptr;
    RecordView *image = nullptr;
    QPushButton *print = nullptr;
    QPushButton *next = nullptr;
    QPushButton *exit = nullptr;
    QPushButton *query = nullptr; // only where the clerk names an invoice
    QRadioButton *consigneeReceives = nullptr;
    QRadioButton *consignorReceives = nullptr;
    QCheckBox *consigneeDeducts = nullptr;
    QCheckBox *consignorDeducts = nullptr;

private:
    template <class Button> static Button *upper(const QList<Button *> &pair)
    {
        // At equal heights this gives the second and lower() the first, so the two never name the
        // same button.
        return pair[0]->y() < pair[1]->y() ? pair[0] : pair[1];
    }
    template <class Button> static Button *lower(const QList<Button *> &pair)
    {
        return pair[0]->y() < pair[1]->y() ? pair[1] : pair[0];
    }
};
