#include "database/data_source.h"

#include "settings/ini_file.h"
#include "settings/installation.h"

#include <QFileInfo>

bool data_source::prepare()
{
    const QString path = installation::path("ini/odbc.ini");
    qputenv("ODBCINI", path.toLocal8Bit());

    IniFile file(path);
    const QString driverKey = "Driver32";
    const QString databaseKey = "Database";
    const QString driverFile = "\\odbcdriver.dll";
    const QString databaseFile = "/mosk.db";
    const QString folder = installation::folder();
    const std::pair<QString, QString> driver(driverKey, folder + driverFile);
    const std::pair<QString, QString> database(databaseKey, folder + databaseFile);

    // Without NoCreat a missing database opens as an empty one; the timeout's default hangs for minutes.
    if (!file.hasSection(defaultName))
        return file.write(defaultName, {{"Driver", "SQLite3"},
                                        database,
                                        {"NoCreat", "1"},
                                        {"StepAPI", "1"},
                                        {"BigInt", "1"},
                                        {"SyncPragma", "EXTRA"},
                                        {"Timeout", "2000"},
                                        driver});

    const QString driverBefore = file.text(defaultName, driverKey, {});
    // The driver passes over a file that it may not write, and opens an empty database.
    if (driverBefore == driver.second)
        return QFileInfo(path).isWritable();
    // The driver file tells where the installation lay before it was moved or copied. Its own database came with it;
    // any other was chosen by somebody.
    const bool ownDatabase = driverBefore.endsWith(driverFile)
        && file.text(defaultName, databaseKey, {}) == driverBefore.chopped(driverFile.size()) + databaseFile;
    return ownDatabase ? file.write(defaultName, {database, driver})
                       : file.write(defaultName, driver.first, driver.second);
}

Transaction::Settings data_source::settings()
{
    const IniFile file(installation::settingsFile());
    const auto read = [&file](const char16_t *key) {
        return file.text("mosk", QString::fromUtf16(key), " ");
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
