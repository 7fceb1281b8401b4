/*
 * Lets the program look for its libraries where there are none, except for the cipher, whose path
 * is written into the settings. The cipher must then work once a key exists, while disks,
 * conversions and checksum answer with failure, empty text or zero.
 */
#include "device/checksum.h"
#include "device/cipher.h"
#include "device/conversions.h"
#include "device/device.h"
#include "support/print.h"
#include "windows/message_box.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QProcess>

namespace {

void write(const QString &path, const QByteArray &content)
{
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(content);
}

// Only the cipher is found, because the settings name its file.
TEST(OutsideLibraryTest, settingsNameALibraryAndAMissingOneAnswersAsAFailure)
{
    const QString home = qEnvironmentVariable("MOSK_HOME");
    const QString cipher = qEnvironmentVariable("MOSK_LIBRARIES") + "/libTripleDes.so";
    // The cipher's path has to be taken from this variable before it is overwritten.
    qputenv("MOSK_LIBRARIES", home.toLocal8Bit());
    QDir(home).mkpath("ini");
    write(home + "/ini/mosk.ini", "[device]\nTripleDes=" + cipher.toLocal8Bit() + "\n");

    QString password = "secret";
    // Without a key encryption fails and leaves the password as it was; moskkey creates the key
    // that the next call uses.
    EXPECT_FALSE(f_cipher_enc(password));
    EXPECT_EQ(password, "secret");
    EXPECT_EQ(QProcess::execute(QCoreApplication::applicationDirPath() + "/../bin/moskkey", {"new"}), 0);
    EXPECT_TRUE(f_cipher_enc(password));
    EXPECT_NE(password, "secret");
    EXPECT_LE(password.size(), 20);
    EXPECT_TRUE(f_cipher_des(password));
    EXPECT_EQ(password, "secret");

    MessageBoxRecorder boxes;
    QString clock;
    EXPECT_FALSE(f_disk_public_getclock(0, true, clock, true));
    EXPECT_FALSE(f_disk_public_selecttaxapp(0, true, 2, true));
    EXPECT_EQ(boxes.texts(), (QStringList{"无法连接税控盘！", "通讯错误！"}));
    EXPECT_EQ(f_conversion_asc2hex("A", 4), "");
    EXPECT_EQ(f_conversion_hex2double("0A", 0), 0);
    EXPECT_FALSE(fileChecksum(home + "/ini/mosk.ini"));
}

}
