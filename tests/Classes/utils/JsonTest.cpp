/*
 * Pins down how JSON values turn into C++ fields when a type does not fit, a value is missing or
 * the text is damaged. One value is read into fields of many types and the whole record is
 * compared, then lookups, loops and defaults are tried on nested data. Nothing here may throw: the
 * worst outcome is a zero, an empty string or null.
 */
#include "utils/Json.h"

#include <gtest/gtest.h>

namespace {

enum class Kind : uint8_t { None, Item = 3 };

// The fields start with values other than zero, so a test can tell a field that was set to zero
// from one left alone.
struct Record {
    int8_t small = 1;
    uint16_t level = 1;
    int32_t number = 1;
    uint32_t id = 1;
    uint64_t experience = 1;
    float rate = 1;
    bool flag = true;
    Kind kind = Kind::Item;
    std::string name = "old";

    // Reads the same value into each field, so that the field's type alone picks the conversion.
    void parse(JsonView data) {
        small = data["v"];
        level = data["v"];
        number = data["v"];
        id = data["v"];
        experience = data["v"];
        rate = data["v"];
        flag = data["v"];
        kind = data["v"];
        name = data["v"];
    }
    bool operator==(const Record&) const = default;
};

}  // namespace

TEST(Json, FieldsTakeWhateverComes) {
    struct {
        const char* json;
        Record expected;
    } cases[] = {
        {R"({"v":3})", {3, 3, 3, 3, 3, 3, true, Kind::Item, "3"}},
        {R"({"v":-2})", {-2, 0, -2, 0, 0, -2, true, Kind(0), "-2"}},
        {R"({"v":2.5})", {2, 2, 2, 2, 2, 2.5f, true, Kind(2), "2.5"}},
        {R"({"v":65537})", {1, 1, 65537, 65537, 65537, 65537, true, Kind(1), "65537"}},
        {R"({"v":4294967295})", {0, 65535, 0, ~0u, ~0u, 4294967295.f, true, Kind(255), "4294967295"}},
        {R"({"v":1e300})", {0, 0, 0, 0, 0, 0, true, Kind(0), "1.0000000000000001e+300"}},
        {R"({"v":true})", {1, 1, 1, 1, 1, 1, true, Kind(1), "true"}},
        {R"({"v":"12"})", {12, 12, 12, 12, 12, 12, true, Kind(12), "12"}},
        {R"({"v":"-2.5"})", {-2, 0, -2, 0, 0, -2.5f, true, Kind(0), "-2.5"}},
        {R"({"v":"0"})", {0, 0, 0, 0, 0, 0, false, Kind(0), "0"}},
        {R"({"v":"Ann"})", {0, 0, 0, 0, 0, 0, false, Kind(0), "Ann"}},
        {R"({"v":null})", {0, 0, 0, 0, 0, 0, false, Kind(0), ""}},
        {R"({"v":[1]})", {0, 0, 0, 0, 0, 0, false, Kind(0), ""}},
        {R"({})", {0, 0, 0, 0, 0, 0, false, Kind(0), ""}},
        {R"([1,2])", {0, 0, 0, 0, 0, 0, false, Kind(0), ""}},
        {R"("v")", {0, 0, 0, 0, 0, 0, false, Kind(0), ""}},
    };
    // Narrow fields keep the low bits: 65537 is 0x10001 and gives 1 in 8 and in 16 bits. Negative
    // numbers become 0 in unsigned fields, and 4294967295 becomes 0 in signed ones. 1e300 fits no
    // integer, yet is true as a flag.
    for (auto& [json, expected] : cases) {
        Json::Value value = parseJson(json);
        Record record;
        record.parse(value);
        EXPECT_TRUE(record == expected) << json << " " << record.name;
    }
}

TEST(Json, MissingValuesHaveDefaultsAtAnyDepth) {
    Json::Value value = parseJson(R"({"data":{"list":[{"id":7},5,{"id":8}],"lv":3},"code":"0000"})");
    JsonView answer = value;
    EXPECT_TRUE(answer["code"] == "0000");
    // Each step through something missing gives another empty view, so a chain needs no checks and
    // ends in the given default.
    EXPECT_EQ(answer["data"]["no"]["such"][3]["thing"].value(9), 9);
    uint8_t level = 1, stars = 4;
    EXPECT_TRUE(answer["data"]["lv"].to(level));
    // Unlike an assignment, `to` leaves the variable alone when the value is missing, so stars
    // stays 4.
    EXPECT_FALSE(answer["data"]["stars"].to(stars));
    EXPECT_EQ(level, 3);
    EXPECT_EQ(stars, 4);

    std::vector<int> ids;
    for (JsonView item : answer["data"]["list"]) ids.push_back(item["id"]);
    // The 5 in the list is no object, so its "id" reads as 0 and the entry still counts.
    EXPECT_EQ(ids, (std::vector{7, 0, 8}));
    // Looping over a text runs no rounds.
    for (JsonView nothing : answer["code"]) ADD_FAILURE() << nothing.text();
    EXPECT_EQ(answer["data"].names(), (std::vector<std::string>{"list", "lv"}));
}

TEST(Json, DamagedTextsReadAsNull) {
    for (std::string text : {"{\"a\":", "<html>", ""}) EXPECT_TRUE(parseJson(text).isNull()) << text;
    // Nesting this deep must end as null too, and not exhaust the stack.
    EXPECT_TRUE(parseJson(std::string(100'000, '[')).isNull());
}
