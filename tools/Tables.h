#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The rows that one feature gives to a table which many share.
struct TablePiece {
    std::string fileName, text;
};

/// Puts the pieces' rows under the header, in their order. A piece may begin with a header row of its own,
/// which is known by the first column's name. A row's key is its first cell, or its cells in the columns
/// whose names end in "*". A row that is given twice is taken once; two different rows of one key give
/// nothing and a line in the log.
std::optional<std::string> joinTable(std::string_view header, const std::vector<TablePiece>& pieces);
