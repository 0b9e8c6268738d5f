#pragma once

#include "script_bridge/ZELK/Arguments.h"

/// Reads itself from what the server and the tables say, as the game's records do.
struct Record {
    int load(JsonView answer) { return answer["lv"]; }
    int parse(const Json::Value& answer) { return answer["lv"].asInt(); }
    std::string loadLine(const TableRow& row) { return row[1].text("none"); }
};
