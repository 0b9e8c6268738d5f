/*
 * Decodes the present list into rows by path, replaces the rows that are out of date, and writes
 * those of `files` in the set's sorted order before enciphering them again.
 */
#include "FileList.h"

#include <map>

#include "Resources.h"
#include "core/Format.h"
#include "core/Text.h"
#include "utils/Cipher.h"

std::string makeFileList(const std::filesystem::path& folder, const std::set<std::string>& files,
                         const std::set<std::string>& changed) {
    std::map<std::string, std::string> known;
    for (auto& row : eng::split(DecodeAES(tableKey(), readWholeFile(folder / kFileList)), "\r\n"))
        known[row.substr(0, row.find('\t'))] = row;

    std::string list = "file\tmd5\tsize\r\n";
    for (auto& file : files) {
        // A path without a row gets an empty one here, which counts as missing below. Rows of
        // paths outside `files` are left behind.
        std::string& row = known[file];
        if (row.empty() || changed.contains(file)) {
            const std::string content = readWholeFile(folder / file);
            row = eng::format("%s\t%s\t%d", file, md5(content), content.size());
        }
        list += row + "\r\n";
    }
    return EncodeAES(tableKey(), list);
}
