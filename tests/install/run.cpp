#include <gtest/gtest.h>

#include <QDir>
#include <QProcess>
#include <QTemporaryDir>

namespace {

// The real scripts around a set-up and a program that only tell what they were given.
class Run : public testing::Test {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(QDir(folder.path()).mkpath("install") && QDir(folder.path()).mkpath("build/bin"));
        for (const char *script : {"run", "install/create-desktop-entry"})
            ASSERT_TRUE(QFile::copy(QString(SOURCE "/") + script, folder.filePath(script)));
        addScript("install/build", "");
        addScript("install/create", "echo \"set-up: $MOSK_ADMIN_PASSWORD, $MOSK_CLERK_PASSWORD\"");
        // Searches the environment that the program was started with. Its entries end in null
        // bytes, hence -z, and -a makes grep treat them as text. A password handed on would appear
        // after "program: ".
        addScript("build/bin/mosk", "echo \"program: $(grep -az secret /proc/$$/environ)\"");
    }

    void addScript(const QString &name, const QByteArray &command)
    {
        QFile file(folder.filePath(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly) && file.setPermissions(file.permissions() | QFile::ExeOwner));
        file.write("#!/bin/sh\n" + command + '\n');
    }

    std::string run(const QStringList &variables)
    {
        QProcess process;
        // Takes MOSK_HOME out, so that a test gets the default installation unless it sets the
        // variable itself. XDG_DATA_HOME keeps the desktop entry within the temporary folder.
        process.start("env", QStringList{"-u", "MOSK_HOME", "XDG_DATA_HOME=" + folder.path()} + variables
                                 << "bash" << folder.filePath("run"));
        EXPECT_TRUE(process.waitForFinished(-1));
        EXPECT_EQ(process.exitCode(), 0) << process.readAllStandardError().toStdString();
        return process.readAllStandardOutput().toStdString();
    }

    QTemporaryDir folder;
};

TEST_F(Run, GivesTheFirstPasswordsToTheSetUpAlone)
{
    EXPECT_EQ(run({"MOSK_ADMIN_PASSWORD=secret 1", "MOSK_CLERK_PASSWORD=secret$2"}),
              "set-up: secret 1, secret$2\nprogram: \n");
}

TEST_F(Run, LetsTheProgramTellOfADataSourceThatCantBeWritten)
{
    addScript("install/create", "exit 73");
    EXPECT_EQ(run({}), "program: \n");
}

TEST_F(Run, KeepsTheDesktopIconForTheDefaultInstallation)
{
    QFile entry(folder.filePath("applications/mosk.desktop"));
    const QString trial = "MOSK_HOME=" + folder.filePath("trial");
    // A run with a folder of its own makes no entry. The default run makes one, and the next trial
    // run must not turn it towards the trial folder.
    run({trial});
    EXPECT_FALSE(entry.exists());
    run({});
    run({trial});
    ASSERT_TRUE(entry.open(QIODevice::ReadOnly));
    EXPECT_TRUE(entry.readAll().contains("/mosk/image/icon.png"));
}

}
