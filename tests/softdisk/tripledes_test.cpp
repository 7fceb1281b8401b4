/*
 * Sends passwords through DesEn and DesDe and through the command that MOSKKEY names, and checks
 * what comes back and what is refused. Each test has a temporary folder of its own in MOSK_HOME,
 * where SetUp lets the command create the key file that both directions need. The helpers turn a
 * non-zero return code into the text "refused", so one string comparison covers success and
 * failure alike.
 */
#include "temporary_folder.h"
#include "tripledes.h"

#include <gtest/gtest.h>

#include <sys/stat.h>

#include <fstream>
#include <iterator>

namespace {

class TripleDesTest : public testing::Test {
protected:
    void SetUp() override { ASSERT_EQ(moskkey("new"), 0); }

    static int moskkey(const std::string &arguments) { return std::system(("'" MOSKKEY "' " + arguments).c_str()); }

    static std::string encipher(const std::string &password)
    {
        char out[1025];
        return DesEn(password.c_str(), out) == 0 ? out : "refused";
    }

    static std::string decipher(const std::string &stored)
    {
        char out[1025];
        return DesDe(stored.c_str(), out) == 0 ? out : "refused";
    }

    std::string keyText() const
    {
        std::ifstream file(keyFile());
        return {std::istreambuf_iterator<char>(file), {}};
    }

    std::filesystem::path keyFile() const { return home.path / "ini/password.key"; }

    // Built before SetUp runs, so MOSK_HOME is already set when the command starts and inherits
    // it.
    TemporaryFolder home{"MOSK_HOME"};
};

TEST_F(TripleDesTest, storedTextFitsItsColumnAndGivesThePasswordBack)
{
    for (const std::string password : {"", "a", " a b ", "12345678", "\xC3\xDC\xC2\xEB\xD2\xBB\xB6\xFE"}) {
        // Many rounds, because the stored text is different each time.
        for (int round = 0; round < 200; ++round) {
            const std::string stored = encipher(password);
            ASSERT_LE(stored.size(), 20u);
            ASSERT_EQ(stored.find(' '), std::string::npos);
            ASSERT_EQ(decipher(stored), password);
        }
    }
    EXPECT_NE(encipher("secret"), encipher("secret"));
    // The longest passwords above have eight bytes; a ninth is one too many.
    EXPECT_EQ(encipher("123456789"), "refused");
}

TEST_F(TripleDesTest, refusesWhatItDidNotEncipher)
{
    std::string stored = encipher("secret");
    // Changes one character at a time and puts it back, so each text tried differs from the
    // genuine one in exactly one place. An 'A' becomes 'B', since writing 'A' over it would change
    // nothing.
    for (char &character : stored) {
        const char original = character;
        character = original == 'A' ? 'B' : 'A';
        EXPECT_EQ(decipher(stored), "refused");
        character = original;
    }
    for (const std::string text : {"", "secret", "********************", "AAAAAAAAAAAAAAAAAAAA"})
        EXPECT_EQ(decipher(text), "refused") << text;
}

TEST_F(TripleDesTest, needsTheInstallationsOwnKey)
{
    const std::string stored = encipher("secret");
    std::filesystem::remove(keyFile());
    EXPECT_EQ(encipher("secret"), "refused");
    EXPECT_EQ(decipher(stored), "refused");
    std::ofstream(keyFile()) << "0011\n";
    EXPECT_EQ(encipher("secret"), "refused");
    std::filesystem::remove(keyFile());
    // Works only because the old file is gone. The new key differs from the first, so what was
    // stored before can no longer be read.
    ASSERT_EQ(moskkey("new"), 0);
    EXPECT_EQ(decipher(stored), "refused");
}

TEST_F(TripleDesTest, keyFileIsPrivateAndNeverReplaced)
{
    struct stat status;
    ASSERT_EQ(stat(keyFile().c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0600u);
    EXPECT_EQ(status.st_nlink, 1u);
    const std::string before = keyText();
    EXPECT_NE(moskkey("new 2>/dev/null"), 0);
    EXPECT_EQ(keyText(), before);
}

TEST_F(TripleDesTest, setUpCanEncipherAPassword)
{
    const std::string output = home.path / "stored";
    ASSERT_EQ(std::system(("printf 'pa ss\\n' | '" MOSKKEY "' encipher >" + output).c_str()), 0);
    std::string stored;
    // The extraction stops at white space, which is enough because stored text holds no blank.
    std::ifstream(output) >> stored;
    EXPECT_EQ(decipher(stored), "pa ss");
}

}
