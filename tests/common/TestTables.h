#pragma once

#include <filesystem>
#include <string>

#include "common/TestFolder.h"
#include "files/Files.h"
#include "utils/Cipher.h"

/// A resource folder with the tables that a test writes: rows end with "\r", cells with "\t". Scripts go
/// there too.
class TestTables {
public:
    TestTables() { eng::Files::shared().setResourceRoot(m_folder.path()); }

    /// The name as the game gives it: "data/item/items".
    void write(const std::string& name, const std::string& text) {
        writePlain(name + ".txt.brova", EncodeAES(tableKey(), text));
    }
    /// The name as in the search paths: "scripts/init.lua".
    void writeScript(const std::string& name, const std::string& code) {
        writePlain(name + ".brova", EncodeAES(scriptKey(), code));
    }
    /// Any other file.
    void writePlain(const std::string& name, std::string_view bytes) {
        std::string path = m_folder / name;
        std::filesystem::create_directories(path.substr(0, path.rfind('/')));
        eng::Files::shared().writeFile(path, bytes);
    }

private:
    TestFolder m_folder;
};
