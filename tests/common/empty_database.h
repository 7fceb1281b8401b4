/*
 * Truncates the database file before each test and connects sqlca to it, so nothing that an
 * earlier test stored is found by the next.
 */
#pragma once

#include "database/data_source.h"
#include "settings/installation.h"

#include "support/print.h"

#include <QDir>
#include <QFile>

// A connection to a new database without tables, for each test.
class EmptyDatabaseTest : public testing::Test {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(QDir().mkpath(installation::path(QStringLiteral("ini"))));
        QFile database(installation::path(QStringLiteral("mosk.db")));
        // SQLite takes a file of zero bytes for an empty database.
        ASSERT_TRUE(database.open(QIODevice::WriteOnly | QIODevice::Truncate));
        database.close();
        ASSERT_TRUE(data_source::prepare());
        ASSERT_TRUE(sqlca.connect()) << sqlca.errorText().toStdString();
    }

    void TearDown() override { sqlca.disconnect(); }
};
