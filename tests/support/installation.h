#pragma once

#include "database/data_source.h"
#include "settings/ini_file.h"
#include "settings/installation.h"

#include <gtest/gtest.h>

#include <filesystem>

// A fresh installation in the test's own folder for each test, with sqlca connected to it. It holds the users ADMIN
// and CLERK with the passwords "admin" and "clerk", and disks whose clock stands at 2026-07-15 10:00:00.
class InstallationTest : public testing::Test {
protected:
    void SetUp() override
    {
        sqlca.disconnect();
        const std::filesystem::path folder = installation::folder().toStdString();
        std::filesystem::remove_all(folder);
        std::filesystem::copy(MADE_INSTALLATION, folder, std::filesystem::copy_options::recursive);
        ASSERT_TRUE(data_source::prepare());
        // Whatever meets a lock waits for long; a test needn't.
        IniFile(installation::path("ini/odbc.ini"))
            .write(data_source::defaultName, "Timeout", "20");
        sqlca.settings = data_source::settings();
        ASSERT_TRUE(sqlca.connect()) << sqlca.errorText().toStdString();
    }

    void TearDown() override { sqlca.disconnect(); }
};
