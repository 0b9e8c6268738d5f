// Whoever listens for a misspelt notification, or where nobody posts it, never hears a thing.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <initializer_list>
#include <set>
#include <sstream>
#include <string>
#include <utility>

namespace fs = std::filesystem;

namespace {

/// By the name, and whether it goes over eng::EventCenter.
using Names = std::set<std::pair<std::string, bool>>;

// The scan reads only C++ sources, so names that scripts post have to be listed here.
const std::set<std::string> kPostedByScripts{"buy monthcard", "friends_basic_refresh",
                                             "guildboss_add_damage"};

bool holdsOneOf(const std::string& statement, std::initializer_list<const char*> parts) {
    for (const char* part : parts)
        if (statement.find(part) != statement.npos) return true;
    return false;
}

/// Any text outside the statements that listen may be posted, since some names have constants.
void collect(const std::string& statement, Names& heard, Names& posted) {
    // Both flags hold for the whole statement, so each text in it is filed the same way:
    // `addObserver(this, f, "x")` puts "x", false among the heard.
    const bool isOnEventCenter = holdsOneOf(statement, {"EventCenter::shared()", "events.add("});
    const bool listens = holdsOneOf(statement, {"addObserver(", "observeOnScene(", "listenOnScene(",
                                                "showRecord(", "events.add(", "shared().add("});
    // Steps from one pair of quotes to the next: start moves past the opening quote, and after the
    // text past the closing one. A quote without a partner ends the search.
    for (size_t start = statement.find('"'); start != statement.npos; start = statement.find('"', start)) {
        const size_t end = statement.find('"', ++start);
        if (end == statement.npos) return;
        (listens ? heard : posted).emplace(statement.substr(start, end - start), isOnEventCenter);
        start = end + 1;
    }
}

// Drops lines that begin with //, so that a name in a comment does not pass for a posted one.
// Comments behind code stay.
std::string withoutComments(const fs::path& file) {
    std::ifstream source(file);
    std::string code;
    // On an empty line the search finds nothing, and the limit to the line's size keeps compare
    // from throwing.
    for (std::string line; std::getline(source, line);)
        if (line.compare(std::min(line.find_first_not_of(' '), line.size()), 2, "//") != 0)
            code += line + "\n";
    return code;
}

}  // namespace

TEST(NotificationNamesTest, WhatIsHeardIsAlsoPosted) {
    // The path must contain a folder called tests, where the climb stops; the sources lie beside
    // it.
    fs::path root = __FILE__;
    while (root.filename() != "tests") root = root.parent_path();
    Names heard, posted;
    for (const char* folder : {"Classes", "libs"})
        for (const fs::directory_entry& file :
             fs::recursive_directory_iterator(root.parent_path() / folder)) {
            if (file.path().extension() != ".h" && file.path().extension() != ".cpp") continue;
            std::istringstream code(withoutComments(file));
            // Splitting at semicolons keeps a call together that runs over several lines.
            for (std::string statement; std::getline(code, statement, ';');)
                collect(statement, heard, posted);
        }
    // Guards against a scan that found no sources and would pass without checking anything.
    EXPECT_GT(heard.size(), 100u);
    // Name and channel must both match, so a post on the other channel does not count. For the
    // scripts' names the channel does not matter.
    for (const auto& name : heard)
        if (!posted.contains(name) && !kPostedByScripts.contains(name.first))
            ADD_FAILURE() << "nobody posts \"" << name.first << "\""
                          << (name.second ? " on the EventCenter" : " to such an observer");
}
