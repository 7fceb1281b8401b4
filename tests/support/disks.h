#pragma once

#include "base/globals.h"
#include "device/device.h"
#include "support/print.h"
#include "windows/message_box.h"

#include <gtest/gtest.h>

#include <QCoreApplication>
#include <QProcess>
#include <QTemporaryDir>

// Runs the tax office's command, which must succeed, and gives back what it printed.
inline QString taxoffice(const QStringList &arguments)
{
    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    process.start(QCoreApplication::applicationDirPath() + "/../bin/taxoffice", arguments);
    process.waitForFinished();
    EXPECT_EQ(process.exitCode(), 0) << arguments.join(' ').toStdString();
    return QString::fromUtf8(process.readAllStandardOutput());
}

inline QString taxoffice(const char *arguments)
{
    return taxoffice(QString::fromUtf8(arguments).split(' '));
}

// Every test has a new pair of sample disks, whose clocks stand, and has just logged in.
// Link moskgghs, and depend on TaxControl and taxoffice.
class DiskTest : public testing::Test {
protected:
    void SetUp() override
    {
        qputenv("MOSK_DISKS", m_folder.path().toLocal8Bit());
        taxoffice({"new", "--at", "2006-10-20 14:05:09"});
        gs_skpbh.clear();
        gs_cspbh.clear();
        f_disk_public_opendisk(0, false);
    }

    MessageBoxRecorder boxes;

private:
    QTemporaryDir m_folder;
};
