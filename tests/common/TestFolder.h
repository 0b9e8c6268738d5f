#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

/// A fresh folder that goes with its test.
class TestFolder {
public:
    TestFolder() {
        char name[] = "/tmp/test-XXXXXX";
        if (!mkdtemp(name)) std::abort();
        m_path = std::string(name) + "/";
    }
    ~TestFolder() {
        // A worker may still be writing its last file into it.
        std::error_code error;
        for (int tries = 0; tries < 100 && std::filesystem::exists(m_path, error); ++tries)
            std::filesystem::remove_all(m_path, error);
    }
    TestFolder(const TestFolder&) = delete;
    TestFolder& operator=(const TestFolder&) = delete;

    /// Ends in "/".
    const std::string& path() const { return m_path; }
    std::string operator/(const std::string& name) const { return m_path + name; }

private:
    std::string m_path;
};
