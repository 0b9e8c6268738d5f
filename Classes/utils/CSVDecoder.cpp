/*
 * Deciphers a table and cuts it into rows without copying most of the text. Control runs from
 * initWithFile through initWithBuffer and getLines to parseLine and parseCell. A cell is a view
 * into m_text, or into m_composed if its content had to be put together, and a row points into
 * m_cells. These three must therefore stay unchanged as long as rows are in use; reading another
 * table into the same object invalidates the earlier rows.
 */
#include "utils/CSVDecoder.h"

#include <algorithm>
#include <array>

#include "core/Text.h"
#include "files/Files.h"
#include "utils/Cipher.h"
#include "utils/Lang.h"

namespace {

constexpr size_t kLongestCell = 1023;
// For the header line, whose number of cells is not known beforehand.
constexpr size_t kNoLimit = 65535;

/// What a cell that stands in the text as it is does not hold.
constexpr auto kSpecial = [] {
    std::array<bool, 256> special{};
    for (unsigned char c : {'\t', '\n', '"', '$'}) special[c] = true;
    return special;
}();

std::string_view takeLine(std::string_view& text) {
    // A carriage return ends the line, while a line feed alone belongs to a cell. From
    // "a\tb\r\n\nc" this takes "a\tb" and leaves "c".
    size_t end = text.find('\r');
    std::string_view line = text.substr(0, end);
    text.remove_prefix(end == text.npos ? text.size() : end + 1);
    while (text.starts_with('\n')) text.remove_prefix(1);
    return line;
}

}  // namespace

std::optional<int64_t> Cell::findInteger() const {
    return eng::findInteger(*this);
}
std::optional<double> Cell::findDecimal() const {
    return eng::findDecimal(*this);
}
std::optional<bool> Cell::findBool() const {
    // The optional is always filled: an empty cell gives false, where findText gives nothing.
    return !empty() && *this != "0" && *this != "false";
}
std::optional<std::string> Cell::findText() const {
    return empty() ? std::nullopt : std::optional<std::string>(*this);
}

CSVDecoder* CSVDecoder::create(std::string_view table) {
    return eng::create<CSVDecoder>(&CSVDecoder::initWithFile, table);
}

bool CSVDecoder::initWithFile(std::string_view table) {
    std::string name(table);
    if (!name.ends_with(".txt")) name += ".txt";
    std::string enciphered = eng::Files::shared().readText(name.append(kEnciphered));
    // Without content nothing is parsed, and the object keeps the rows it had, none if it is new.
    if (!enciphered.empty()) initWithBuffer(enciphered);
    return true;
}

bool CSVDecoder::initWithBuffer(std::string_view enciphered) {
    m_text = DecodeAES(tableKey(), enciphered);
    getLines(m_text);
    return true;
}

void CSVDecoder::getDataMapByKey(std::string_view column,
                                 std::map<std::string, std::vector<std::string>>& rows) const {
    size_t key = std::find(m_header.begin(), m_header.end(), column) - m_header.begin();
    if (key == m_header.size()) key = 0;
    rows.clear();
    for (auto& row : m_rows) {
        std::vector<std::string> cells;
        for (size_t i = 0; i < row.size(); ++i) cells.emplace_back(std::string_view(row[i]));
        rows.insert_or_assign(row[key].text(), std::move(cells));
    }
}

void CSVDecoder::getLines(std::string_view text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    m_rows.clear();
    m_header.clear();
    m_cells.clear();
    m_composed.clear();
    if (text.empty()) return;
    parseLine(takeLine(text), kNoLimit);
    // The header was parsed into m_cells like any line; the swap keeps it and leaves m_cells empty
    // for the data.
    m_header.swap(m_cells);

    size_t width = m_header.size();
    size_t lines = size_t(std::count(text.begin(), text.end(), '\r')) + 1;
    // Two upper bounds: full rows on all lines, or one cell for each separator plus the last. The
    // smaller one keeps a wide header over a short text from reserving too much.
    m_cells.reserve(std::min(lines * width, text.size() + 1));
    while (!text.empty()) {
        size_t count = parseLine(takeLine(text), width);
        // A line with too few cells is dropped whole, so m_cells stays a multiple of the width.
        // With a width of 4, a line of 3 cells leaves nothing behind.
        if (count < width) m_cells.resize(m_cells.size() - count);
    }
    m_rows.reserve(m_cells.size() / width);
    // Rows are made only now, since a growing m_cells could move the cells they point to. The
    // width is at least 1, as parseLine gives a cell even for an empty line.
    for (size_t i = 0; i < m_cells.size(); i += width) m_rows.emplace_back(&m_cells[i], width);
}

size_t CSVDecoder::parseLine(std::string_view line, size_t limit) {
    const char* end = line.data() + line.size();
    size_t count = 0;
    for (const char* at = line.data();; ++at) {
        m_cells.push_back(parseCell(at, end, count == 0));
        // Cells beyond the limit are ignored. A tab at the end of the line still opens one more,
        // empty cell: "a\t" counts as two.
        if (++count == limit || at == end) return count;
    }
}

/// Reads up to the tab that closes the cell, or to the end of the line.
std::string_view CSVDecoder::parseCell(const char*& at, const char* end, bool isFirst) {
    const char* start = at;
    while (at != end && (!kSpecial[uint8_t(*at)] || (isFirst && *at == '$'))) ++at;
    // A plain cell stays a view into the text. In the first cell of a line "$" is an ordinary
    // character and names no localised text.
    if (at == end || *at == '\t') return eng::cut({start, at}, kLongestCell);

    std::string cell(start, at);
    bool quoted = false;
    for (; at != end && (quoted || *at != '\t'); ++at) {
        // Line feeds vanish, even between quotes, while a quoted tab stays part of the cell.
        if (*at == '\n') continue;
        if (*at == '"') {
            // Between quotes a doubled quote stands for one, so "a""b" with its outer quotes reads
            // as a"b.
            bool doubled = quoted && at + 1 != end && at[1] == '"';
            if (doubled) cell += *at++;
            if (!doubled) quoted = !quoted;
        } else if (*at == '$' && !quoted && !isFirst) {
            // The key runs from "$" to the next tab, so a reference is the last thing in its cell:
            // "Lv $name" gives "Lv " and the text for "$name". The position moves on before the
            // line feeds are erased, because that shortens the key.
            std::string key(at, std::find(at, end, '\t'));
            at += key.size();
            std::erase(key, '\n');
            // A reference that no tab closes is dropped.
            if (at != end) cell += Lang::getLocalStringWithoutNoti(eng::cut(key, kLongestCell));
            break;
        } else {
            cell += *at;
        }
    }
    cell.resize(eng::cut(cell, kLongestCell).size());
    // A deque does not move its elements when it grows at the end, so views of earlier composed
    // cells stay valid; in a vector they could dangle.
    return m_composed.emplace_back(std::move(cell));
}
