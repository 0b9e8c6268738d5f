/*
 * Merges tab-separated rows from several pieces under one header. A map from key to first row
 * decides whether a row is added, passed over as a repeat or logged as a conflict. Conflicts don't
 * stop the loop, so one run reports them all before the result is withheld.
 */
#include "Tables.h"

#include <map>

#include "core/Log.h"
#include "core/Text.h"

namespace {

std::vector<std::string> linesOf(std::string_view text) {
    auto lines = eng::split(text, "\n");
    // Without this, the same row with CRLF and LF endings would count as two different rows.
    for (auto& line : lines)
        if (line.ends_with('\r')) line.pop_back();
    return lines;
}

// With columns 0 and 1, the cells "hi", "en", "Hello" give "hi en"; columns beyond a short row are
// skipped.
std::string keyOf(const std::vector<std::string>& cells, const std::vector<size_t>& columns) {
    std::string key;
    for (size_t column : columns)
        if (column < cells.size()) key += (key.empty() ? "" : " ") + cells[column];
    return key;
}

}  // namespace

std::optional<std::string> joinTable(std::string_view header, const std::vector<TablePiece>& pieces) {
    auto names = eng::split(eng::trim(header), "\t");
    std::vector<size_t> keyColumns;
    std::string table;
    for (size_t column = 0; column < names.size(); ++column) {
        if (names[column].ends_with('*')) {
            names[column].pop_back();
            keyColumns.push_back(column);
        }
        table += names[column] + (column + 1 < names.size() ? '\t' : '\n');
    }
    if (keyColumns.empty()) keyColumns.push_back(0);

    struct Given {
        std::string row, fileName;
    };
    std::map<std::string, Given> given;
    bool sound = !names.empty();
    for (auto& [fileName, text] : pieces) {
        int line = 0;
        for (auto& row : linesOf(text)) {
            // Counted before any skip, so that logged numbers match the piece's own lines.
            ++line;
            auto cells = eng::split(row, "\t");
            if (row.empty() || (line == 1 && !names.empty() && cells[0] == names[0])) continue;
            // An existing entry stays, so later rows are compared with the first one.
            auto [first, isNew] = given.try_emplace(keyOf(cells, keyColumns), row, fileName);
            if (isNew) table += row + '\n';
            if (first->second.row == row) continue;
            eng::logError("%s:%d: \"%s\" is something else in %s", fileName.c_str(), line,
                          first->first.c_str(), first->second.fileName.c_str());
            sound = false;
        }
    }
    return sound ? std::optional(table) : std::nullopt;
}
