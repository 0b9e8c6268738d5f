/*
 * Writes small tables with TestTables and reads them back through CSVDecoder and Lang. The fixture
 * puts a language table in place before each test, because cells with a "$" key take their text
 * from it. The tests cover how text is cut into cells, how cells turn into numbers, what damaged
 * input gives and when Lang reads its file again.
 */
#include <gmock/gmock.h>

#include "common/LogCatcher.h"
#include "common/TestTables.h"
#include "core/EventCenter.h"
#include "core/Values.h"
#include "utils/CSVDecoder.h"
#include "utils/Cipher.h"
#include "utils/Lang.h"

using namespace testing;

namespace {

class Tables : public Test {
protected:
    Tables() {
        // "Two" comes twice so that the later row has to win. The doubled backslashes reach the
        // file as single ones: Lang turns \n and \x20 into a line break and a space but leaves \t
        // as it is.
        write("local", "key\ttext\r$sword\tSword\rTwo\tx\rTwo\tone\\ntwo\\x20\\t\rCount\t%d of %d, 100%%\r");
        Lang::setLangFile("local");
    }
    // Lang keeps its texts beyond a test, so they are dropped here and the next test reads its own
    // table.
    ~Tables() override { Lang::purgeLang(); }

    void write(const std::string& name, const std::string& text) { m_tables.write(name, text); }
    std::vector<std::vector<std::string>> read(const std::string& text) {
        write("table", text);
        std::vector<std::vector<std::string>> rows;
        for (auto& row : CSVDecoder::create("table")->getData()) {
            rows.emplace_back();
            for (size_t i = 0; i < row.size(); ++i) rows.back().push_back(row[i]);
        }
        return rows;
    }

    TestTables m_tables;
    eng::ReleasePool m_pool;
};

}  // namespace

TEST_F(Tables, AreCutIntoCells) {
    using Rows = std::vector<std::vector<std::string>>;
    // The header is dropped and sets the number of columns: shorter rows vanish, longer ones lose
    // their surplus. A carriage return ends a row and a line feed alone does not, so the text with
    // bare line feeds is all header. A blank line is a row where one column is enough. Quotes
    // protect tabs and "$" keys, and an unknown key stays as written. After 1022 letters the
    // two-byte é is left out whole, not cut in half.
    struct {
        std::string text;
        Rows rows;
    } cases[] = {
        {"a\tb\r1\t2\r3\t4", {{"1", "2"}, {"3", "4"}}},
        {"\xEF\xBB\xBF"
         "a\tb\r\n1\t2\r\n\r\n3\t4\r\n",
         {{"1", "2"}, {"3", "4"}}},
        {"a\tb\n1\t2\n", {}},
        {"a\r1\r\r2\r", {{"1"}, {""}, {"2"}}},
        {"a\r\n1\r\n", {{"1"}}},
        {"a\tb\tc\rshort\trow\r1\t\t\r1\t2\t3\t4\r", {{"1", "", ""}, {"1", "2", "3"}}},
        {"a\tb\r1\t\"x\ty\"\r\"say \"\"hi\"\"\"\ta\"b\"c\r1\t\"open\r",
         {{"1", "x\ty"}, {"say \"hi\"", "abc"}, {"1", "open"}}},
        {"a\tb\tc\r7\t$sword\t$none\tx\r", {{"7", "Sword", "$none"}}},
        {"a\tb\tc\r$sword\tthe $sword\t$sword\r", {{"$sword", "the Sword", ""}}},
        {"a\tb\r1\t\"$sword\"\r", {{"1", "$sword"}}},
        {"a\tb\r1\t" + std::string(1022, 'x') + "é\r", {{"1", std::string(1022, 'x')}}},
        {"", {}},
    };
    for (auto& [text, rows] : cases) EXPECT_EQ(read(text), rows) << text;
}

// The second table has two columns and the first has three. Had the old column count stayed, the
// row "4, 5" would be too short and be dropped.
TEST_F(Tables, OneDecoderReadsOneAfterAnother) {
    write("first", "a\tb\tc\r1\t$sword\t3\r");
    write("second", "a\tb\r4\t\"5\"\r");
    auto table = CSVDecoder::create("first");
    table->initWithFile("second");
    ASSERT_THAT(table->getData(), SizeIs(1));
    EXPECT_EQ(table->getData()[0][0], "4");
    EXPECT_EQ(table->getData()[0][1], "5");
}

TEST_F(Tables, CellsReadAsNumbersWithDefaults) {
    write("t",
          "name\ta\tb\tc\td\te\rx\t12 pieces\t-1\t\t1.5\t99999999999\ry\t2\t2\t2\t2\t2\rx\t3\t3\t3\t3\t3\r");
    auto table = CSVDecoder::create("t");
    TableRow row = table->getData()[0];
    // Reading stops at the first character that does not fit, so "12 pieces" gives 12 and "1.5"
    // gives 1. A number too large for an int gives 0.
    int pieces = row[1], negative = row[2], half = row[4], huge = row[5];
    EXPECT_THAT((std::vector{pieces, negative, half, huge}), ElementsAre(12, -1, 1, 0));
    // A negative number gives 0 where an unsigned one is asked for, so it does not wrap around to
    // a huge value.
    uint32_t noDebt = row[2];
    int64_t wide = row[5];
    float decimal = row[4];
    EXPECT_EQ(noDebt, 0u);
    EXPECT_EQ(wide, 99999999999);
    EXPECT_EQ(decimal, 1.5f);
    // The default stands in for an empty cell and also for a column beyond the end of the row.
    EXPECT_EQ(row[3].value(7), 7);
    EXPECT_EQ(row[99].value(8), 8);
    EXPECT_TRUE(row[1].value<bool>());

    std::map<std::string, std::vector<std::string>> rows;
    // Three rows share two names, and the later "x" replaces the earlier one, hence the "3" below.
    table->getDataMapByKey("name", rows);
    eng::ReleasePool::emptyFramePool();
    EXPECT_EQ(rows.size(), 2u) << "they outlive the table";
    EXPECT_EQ(rows["x"][1], "3");
}

TEST_F(Tables, MissingAndDamagedOnesAreEmpty) {
    auto table = CSVDecoder::create("none");
    ASSERT_TRUE(table);
    EXPECT_TRUE(table->getData().empty());

    const std::string whole = EncodeAES(tableKey(), "id\tname\r1\t$sword\r2\t\"x\"\r3\ty\r");
    LogCatcher log;
    // Every cut of the encrypted text has to give no rows and exactly one line in the log.
    for (size_t length = 1; length < whole.size(); ++length) {
        table->initWithBuffer(whole.substr(0, length));
        EXPECT_TRUE(table->getData().empty()) << length;
        EXPECT_EQ(log.take().size(), 1u) << length;
    }
    // A flipped bit may leave rows that can still be read, so the demand is just that decoding
    // ends with at most one line.
    for (size_t bit = 0; bit < whole.size() * 8; ++bit) {
        std::string flipped = whole;
        // Bit 10, for example, is bit 2 of byte 1.
        flipped[bit / 8] ^= char(1 << bit % 8);
        table->initWithBuffer(flipped);
        EXPECT_LE(log.take().size(), 1u) << bit;
    }
}

namespace {
// Notes the keys that Lang announces, in their order.
struct Listener : eng::Object {
    void onText(eng::Object* key) { keys.push_back(eng::as<eng::String>(key)->get()); }
    std::vector<std::string> keys;
};
}  // namespace

TEST_F(Tables, LocalisedTexts) {
    auto listener = eng::make<Listener>();
    eng::EventCenter::shared().add(listener, &Listener::onText, "find_local_string");
    EXPECT_EQ(Lang::getLocalString("Two"), "one\ntwo \\t");
    EXPECT_EQ(Lang::getLocalString("Count", 3, 5), "3 of 5, 100%");
    // Without arguments the text is not formatted, so "%%" stays doubled. The next line shows that
    // a "%d" also takes a string.
    EXPECT_EQ(Lang::getLocalString(std::string("Count")), "%d of %d, 100%%");
    EXPECT_EQ(Lang::getLocalString("Count", "three", 5), "three of 5, 100%");
    EXPECT_EQ(Lang::getLocalString("Unknown"), "Unknown");
    EXPECT_EQ(Lang::getLocalStringWithoutNoti("$sword"), "Sword");
    // "Unknown" is not in the table and "$sword" was asked for without a notification, so neither
    // is announced.
    EXPECT_THAT(listener->keys, ElementsAre("Two", "Count", "Count", "Count"));

    write("local", "key\ttext\rTwo\tnew\r");
    // The new file has no effect until purgeLang() drops the texts already read.
    EXPECT_EQ(Lang::getLocalString("Two"), "one\ntwo \\t");
    Lang::purgeLang();
    EXPECT_EQ(Lang::getLocalString("Two"), "new");
}
