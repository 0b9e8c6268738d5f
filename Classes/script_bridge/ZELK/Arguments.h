#pragma once

#include "script/Binding.h"
#include "utils/CSVDecoder.h"
#include "utils/Json.h"

// The forms in which scripts hand answers and tables to functions of the game.

namespace eng::binding {

/// JSON comes as text, as scripts get it from the server.
template <>
struct Argument<JsonView> {
    struct Parsed {
        Json::Value value;
        operator JsonView() const { return value; }
        operator const Json::Value&() const { return value; }
    };
    static constexpr Fits fits = fitsText;
    static Parsed get(lua_State* state, int index) { return {parseJson(toText(state, index))}; }
};
template <>
struct Argument<Json::Value> : Argument<JsonView> {};

/// A row comes as a list of texts, as scripts get it from CSVDecoder.
template <>
struct Argument<TableRow> {
    struct Cells {
        std::vector<std::string_view> texts;
        operator TableRow() const { return {texts.data(), texts.size()}; }
    };
    static bool fits(lua_State* state, int index, tolua_Error* error) {
        return tolua_istable(state, index, 0, error);
    }
    static Cells get(lua_State* state, int index) {
        Cells row{std::vector<std::string_view>(lua_objlen(state, index))};
        for (std::string_view& text : row.texts) {
            lua_rawgeti(state, index, int(&text - row.texts.data()) + 1);
            // Texts stay where they are as long as the table holds them; numbers would not.
            if (lua_type(state, -1) == LUA_TSTRING) text = toText(state, -1);
            lua_pop(state, 1);
        }
        return row;
    }
};

/// A table comes as a list of such rows.
template <>
struct Argument<std::vector<TableRow>> {
    struct Rows {
        std::vector<Argument<TableRow>::Cells> cells;
        operator std::vector<TableRow>() const { return {cells.begin(), cells.end()}; }
    };
    static constexpr Fits fits = Argument<TableRow>::fits;
    static Rows get(lua_State* state, int index) {
        Rows table;
        for (size_t i = 1, count = lua_objlen(state, index); i <= count; ++i) {
            lua_rawgeti(state, index, int(i));
            if (lua_istable(state, -1))
                table.cells.push_back(Argument<TableRow>::get(state, lua_gettop(state)));
            lua_pop(state, 1);
        }
        return table;
    }
};

/// Small ids come as a list of numbers.
template <>
struct Argument<std::vector<uint8_t>> {
    static constexpr Fits fits = Argument<TableRow>::fits;
    static std::vector<uint8_t> get(lua_State* state, int index) {
        std::vector<uint8_t> ids;
        for (size_t i = 1, count = lua_objlen(state, index); i <= count; ++i) {
            lua_rawgeti(state, index, int(i));
            if (lua_isnumber(state, -1)) ids.push_back(Argument<uint8_t>::get(state, lua_gettop(state)));
            lua_pop(state, 1);
        }
        return ids;
    }
};

}  // namespace eng::binding
