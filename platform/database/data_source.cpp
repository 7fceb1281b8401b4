#include "database/data_source.h"

#include "settings/ini_file.h"
#include "settings/installation.h"

bool data_source::prepare()
{
    const QString path = installation::path(QStringLiteral("ini/odbc.ini"));
    qputenv("ODBCINI", path.toLocal8Bit());

    IniFile file(path);
    bool written = true;
    if (!file.hasSection(defaultName)) {
        // Without NoCreat a missing database opens as an empty one; the timeout's default hangs for minutes.
        const std::pair<const char16_t *, QString> entries[] = {
            {u"Driver", QStringLiteral("SQLite3")},
            {u"Database", installation::path(QStringLiteral("mosk.db"))},
            {u"NoCreat", QStringLiteral("1")},
            {u"StepAPI", QStringLiteral("1")},
            {u"BigInt", QStringLiteral("1")},
            {u"SyncPragma", QStringLiteral("EXTRA")},
            {u"Timeout", QStringLiteral("2000")},
        };
        for (const auto &[key, value] : entries)
            written = written && file.write(defaultName, QString::fromUtf16(key), value);
    }
    const QString driver = installation::folder() + QStringLiteral("\\odbcdriver.dll");
    if (file.text(defaultName, QStringLiteral("Driver32"), {}) == driver)
        return written;
    return file.write(defaultName, QStringLiteral("Driver32"), driver) && written;
}

Transaction::Settings data_source::settings()
{
    const IniFile file(installation::path(QStringLiteral("ini/mosk.ini")));
    const auto read = [&file](const char16_t *key) {
        return file.text(QStringLiteral("mosk"), QString::fromUtf16(key), QStringLiteral(" "));
    };
    return {.dbms = read(u"DBMS"),
            .database = read(u"DataBase"),
            .logId = read(u"LogID"),
            .logPassword = read(u"LogPassword"),
            .serverName = read(u"ServerName"),
            .userId = read(u"UserID"),
            .databasePassword = read(u"DatabasePassword"),
            .lock = read(u"Lock"),
            .dbParm = read(u"DbParm")};
}
