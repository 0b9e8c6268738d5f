#pragma once

#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/Ref.h"
#include "utils/Field.h"

/// One cell of a table, see Field. An empty one counts as missing. As a switch it is on unless it is empty,
/// "0" or "false"; columns that only know 1 are compared: `row[4] == "1"`.
class Cell : public std::string_view, public Field<Cell> {
public:
    Cell(std::string_view text) : std::string_view(text) {}

    std::optional<int64_t> findInteger() const;
    std::optional<double> findDecimal() const;
    std::optional<bool> findBool() const;
    std::optional<std::string> findText() const;
};

/// One row, valid as long as its table. A column that it lacks reads as an empty cell.
class TableRow {
public:
    TableRow() = default;
    TableRow(const std::string_view* cells, size_t count) : m_cells(cells), m_count(count) {}
    size_t size() const { return m_count; }
    Cell operator[](size_t column) const {
        return column < m_count ? m_cells[column] : std::string_view("", 0);
    }

private:
    const std::string_view* m_cells = nullptr;
    size_t m_count = 0;
};

/// Reads a configuration table: enciphered text with tabs between the cells and a header line. Cells that
/// name a localised text ("$key") hold that text.
///
///     for (auto& row : CSVDecoder::create("data/pvp/shop_lv")->getData()) add(row);
class CSVDecoder : public eng::Object {
public:
    /// Never null: a missing table has no rows.
    static CSVDecoder* create(std::string_view table);

    /// The name goes without ".txt" and ".brova". True for a missing table too.
    virtual bool initWithFile(std::string_view table);
    virtual bool initWithBuffer(std::string_view enciphered);

    const std::vector<TableRow>& getData() const { return m_rows; }
    /// The rows by their cell in the column of that name (the first one if there is none); of equal cells the
    /// later row stays. They are copies, which outlive the table.
    void getDataMapByKey(std::string_view column,
                         std::map<std::string, std::vector<std::string>>& rows) const;

private:
    void getLines(std::string_view text);
    size_t parseLine(std::string_view line, size_t limit);
    std::string_view parseCell(const char*& at, const char* end, bool isFirst);

    std::string m_text;
    std::vector<std::string_view> m_cells;
    /// Cells that do not stand in the text as they are.
    std::deque<std::string> m_composed;
    std::vector<std::string_view> m_header;
    std::vector<TableRow> m_rows;
};
