#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

/// A folder of the test's own that an environment variable names, removed with all it holds at the end.
class TemporaryFolder {
public:
    explicit TemporaryFolder(const char *variable)
    {
        std::string name = std::filesystem::temp_directory_path() / "softdisk.XXXXXX";
        path = mkdtemp(name.data());
        setenv(variable, path.c_str(), 1);
    }
    ~TemporaryFolder() { std::filesystem::remove_all(path); }
    TemporaryFolder(const TemporaryFolder &) = delete;
    TemporaryFolder &operator=(const TemporaryFolder &) = delete;

    std::filesystem::path path;
};
