#pragma once

#include <string>

/// Makes the files that the game reads of a folder with their readable sources, in the same places of another
/// folder; Sources.h says what becomes of each. The folder "kit" holds what XML sources share, a folder with
/// a "header.txt" the pieces of one table, and ".md" files are for people. Beside a "platform/version.json"
/// comes the list of all files, see FileList.h.
///
/// Only what has changed since the last time is made, and what has lost its source is removed. Another
/// `maker` than last time makes everything anew. False, after a line in the log, when a source has a mistake.
bool makeResources(const std::string& source, const std::string& target, const std::string& maker = "");

/// Empty when there is no such file.
std::string readWholeFile(const std::string& path);
