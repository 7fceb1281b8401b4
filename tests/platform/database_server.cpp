/*
 * Puts the connection sqlca through restarts and outages of a real PostgreSQL. One Server lives
 * for the whole suite: it creates its data, is started, gets the schema, and its socket folder
 * goes into odbc.ini before the data source is prepared. SetUp starts it again where a test left
 * it down, reconnects and empties QTYHXX. The rule under test is that a lost connection may be
 * replaced unnoticed only while nothing depends on it: no begun work, no open select, no statement
 * already sent.
 */
#include "database/data_source.h"
#include "settings/ini_file.h"
#include "settings/installation.h"

#include "support/print.h"

#include <QDir>
#include <QProcess>
#include <QTemporaryDir>
#include <QTest>

#include <clocale>
#include <csignal>
#include <pwd.h>
#include <sys/prctl.h>
#include <unistd.h>

namespace {

// A real PostgreSQL that is reached through a socket in its own folder, and doesn't outlive the test.
class Server {
public:
    // Only creates the data; start() is a separate step. The folder must belong to the server's
    // user before initdb writes into it.
    Server()
    {
        // It refuses to run as root.
        const passwd *user = getuid() == 0 ? getpwnam("nobody") : getpwuid(getuid());
        EXPECT_EQ(chown(folder().toLocal8Bit(), user->pw_uid, gid_t(-1)), 0);
        m_process.setWorkingDirectory(folder());
        // Runs in the child before the program starts, and stays set for postgres later. setuid
        // comes first, because Linux forgets the death signal when the user changes. The id is
        // copied, as the passwd entry lies in a buffer that is reused.
        m_process.setChildProcessModifier([id = user->pw_uid] {
            if (setuid(id) != 0 || prctl(PR_SET_PDEATHSIG, SIGQUIT) != 0)
                _exit(1);
        });
        m_process.start(program("initdb"), {"--no-sync", "--no-locale", "-EUTF8", "-Atrust", "-Umosk", "data"});
        EXPECT_TRUE(m_process.waitForFinished(-1) && m_process.exitCode() == 0)
            << m_process.errorString().toStdString() << m_process.readAllStandardError().toStdString();
    }
    ~Server() { stop(); }

    QString folder() const { return m_folder.path(); }

    // Does nothing while the server runs, so SetUp can call it each time.
    void start()
    {
        if (m_process.state() != QProcess::NotRunning)
            return;
        // The empty -h turns off TCP, so no port can clash; -k puts the socket into the folder.
        m_process.start(program("postgres"), {"-F", "-h", "", "-k", folder(), "-D", "data"});
        ASSERT_TRUE(m_process.waitForStarted());
        // A started process doesn't accept connections yet; pg_isready gives 0 once it does.
        ASSERT_TRUE(QTest::qWaitFor([this] { return client("pg_isready", {"-q"}) == 0; }, 60000));
    }

    void stop()
    {
        if (m_process.state() == QProcess::NotRunning)
            return;
        // SIGINT is PostgreSQL's fast shutdown, which breaks off open sessions. SIGTERM would wait
        // for them, and sqlca is usually still connected.
        kill(pid_t(m_process.processId()), SIGINT);
        m_process.waitForFinished(-1);
    }

    void restart()
    {
        stop();
        start();
    }

    int client(const QString &name, const QStringList &arguments) const
    {
        // PostgreSQL's clients take a -h that begins with a slash as the folder of a socket.
        return QProcess::execute(program(name), arguments + QStringList{"-h", folder(), "-Umosk", "-dpostgres"});
    }

private:
    static QString program(const QString &name)
    {
        const QDir versions("/usr/lib/postgresql");
        return versions.filePath(versions.entryList(QDir::Dirs | QDir::NoDotAndDotDot).value(0) + "/bin/" + name);
    }

    // Not below TMPDIR, which may be closed to the server's user, or too long for the name of a socket.
    QTemporaryDir m_folder{"/tmp/mosk-server-XXXXXX"};
    // Serves initdb first and postgres afterwards.
    QProcess m_process;
};

class ServerTest : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        server = std::make_unique<Server>();
        server->start();
        // Without ON_ERROR_STOP psql would go on after a bad statement and still exit with 0.
        ASSERT_EQ(server->client("psql", {"-Xq", "-vON_ERROR_STOP=1", "-f", SCHEMA}), 0);
        ASSERT_TRUE(QDir().mkpath(installation::path("ini")));
        ASSERT_TRUE(IniFile(installation::path("ini/odbc.ini"))
                        .write(data_source::defaultName, {{"Driver", "PostgreSQL Unicode"},
                                                          {"Servername", server->folder()},
                                                          {"Database", "postgres"},
                                                          {"Username", "mosk"}}));
        ASSERT_TRUE(data_source::prepare());
    }
    static void TearDownTestSuite() { server.reset(); }

    void SetUp() override
    {
        server->start();
        ASSERT_TRUE(sqlca.connect()) << sqlca.errorText().toStdString();
        ASSERT_GE(sqlca.execute("delete from QTYHXX"), 0);
    }
    void TearDown() override { sqlca.disconnect(); }

    static int add(const QString &id)
    {
        return sqlca.execute("insert into QTYHXX (YH_ID, YH_MC) values (?, ?)", {id, u"四川"});
    }

    // Joins the IDs in ascending order: "12" stands for the users 1 and 2. The name in the
    // condition also checks that Chinese text arrives unharmed.
    static QString users()
    {
        QString found;
        EXPECT_GE(sqlca.select("select YH_ID from QTYHXX where YH_MC = ? order by 1", {u"四川"}, {{}}, [&](Values &row) {
            found += row.at(0).text();
            return true;
        }), 0) << sqlca.errorText().toStdString();
        return found;
    }

    static inline std::unique_ptr<Server> server;
};

TEST_F(ServerTest, TheFirstStatementOrWorkAfterARestartSucceeds)
{
    // Cuts the connection without sqlca being told; the next statement has to find out and still
    // succeed.
    server->restart();
    EXPECT_EQ(add("1"), 1);
    server->restart();
    EXPECT_EQ(users(), "1");

    for (const bool isKept : {false, true}) {
        server->restart();
        UnitOfWork work(sqlca);
        EXPECT_EQ(add(isKept ? "2" : "3"), 1);
        // commit() is called just for the row to be kept. Row 3 is undone when the work is left,
        // so "12" remains.
        EXPECT_TRUE(!isKept || work.commit());
    }
    EXPECT_EQ(users(), "12");
}

TEST_F(ServerTest, WorkThatLosesItsServerFailsAsAWhole)
{
    // Row 1 died with the server, so the work must not go on over a new connection. Without
    // further statements it is the commit that has to notice; otherwise each insert must fail, the
    // second one too, or half of the work would be kept.
    for (const bool hasMoreToDo : {false, true}) {
        UnitOfWork work(sqlca);
        ASSERT_EQ(add("1"), 1);
        server->restart();
        for (int time = 0; hasMoreToDo && time < 2; ++time)
            EXPECT_EQ(add("2"), -1);
        EXPECT_FALSE(work.commit());
        EXPECT_NE(sqlca.errorText(), "");
    }
    EXPECT_EQ(add("3"), 1);
    sqlca.disconnect();
    ASSERT_TRUE(sqlca.connect());
    EXPECT_EQ(users(), "3");
}

TEST_F(ServerTest, WhileItIsDownEverythingFailsWithAReason)
{
    server->stop();
    EXPECT_EQ(add("1"), -1);
    EXPECT_NE(sqlca.errorText(), "");
    {
        UnitOfWork work(sqlca);
        // The work began while nobody could answer. That the server is back now doesn't mend it;
        // row 3, after the work, succeeds again.
        server->start();
        EXPECT_EQ(add("2"), -1);
        EXPECT_NE(sqlca.errorText(), "");
        EXPECT_FALSE(work.commit());
        EXPECT_NE(sqlca.errorText(), "");
    }
    EXPECT_EQ(add("3"), 1);
    EXPECT_EQ(users(), "3");
}

TEST_F(ServerTest, AnAmountIsReadRightWhereTheLocaleHasADecimalComma)
{
    // Builds a locale with a decimal comma, so that none need be installed. LOCPATH must be set
    // before setlocale looks for it.
    const QTemporaryDir locales;
    QFile source(locales.filePath("source"));
    ASSERT_TRUE(source.open(QIODevice::WriteOnly));
    source.write("LC_NUMERIC\ndecimal_point \",\"\nthousands_sep \".\"\ngrouping 3;3\nEND LC_NUMERIC\n");
    source.close();
    QProcess::execute("localedef", {"-c", "--quiet", "-i", source.fileName(), locales.filePath("comma")});
    qputenv("LOCPATH", locales.path().toLocal8Bit());
    ASSERT_TRUE(std::setlocale(LC_NUMERIC, "comma"));

    ASSERT_TRUE(sqlca.connect());
    ASSERT_EQ(sqlca.execute("insert into BDQMRLXVDCNZK (JDDM, JDHM, HJ) values ('1', '1', 3115.26)"), 1);
    Values row;
    ASSERT_EQ(sqlca.selectRow("select HJ from BDQMRLXVDCNZK", {}, {{ValueType::Number, 2}}, row), 1);
    // Read by the locale's rules, the number would end at the point and give 3115.
    EXPECT_EQ(row.at(0).text(), "3115.26");
    std::setlocale(LC_NUMERIC, "C");
}

// A sequence keeps its count although the statement is undone.
TEST_F(ServerTest, AStatementWithoutAnAnswerIsNotSentAgain)
{
    ASSERT_GE(sqlca.execute("create sequence SENT"), 0);
    // The first time nextval gives 1, so the statement ends its own connection. Sent again it
    // would get 2, insert the row and report success, and the sequence would stand at 2.
    EXPECT_EQ(sqlca.execute("insert into QTYHXX (YH_ID) select '1'"
                            " where nextval('SENT') > 1 or pg_terminate_backend(pg_backend_pid())"), -1);
    Values row;
    ASSERT_EQ(sqlca.selectRow("select last_value from SENT", {}, {{}}, row), 1);
    EXPECT_EQ(row.at(0).text(), "1");
}

// Timers run while a long list is read, and the list's statement would go with the connection.
TEST_F(ServerTest, TheConnectionIsNotReplacedUnderASelect)
{
    ASSERT_EQ(add("1") + add("2"), 2);
    sqlca.select("select YH_ID from QTYHXX", {}, {{}}, [](Values &) {
        server->restart();
        // A new connection would make this insert succeed but take the select's rows away, so it
        // has to fail; row 3 is missing below.
        EXPECT_EQ(add("3"), -1);
        return true;
    });
    EXPECT_EQ(users(), "12");
}

}
