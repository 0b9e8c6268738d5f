#pragma once

#include <string>

#include "model/match/VSInfo.h"

/// What a match shows: "Wu+ Li-" with its result, "Wu ?" with a side that is hidden.
inline std::string shown(const match::VSInfo* info) {
    auto side = [](const match::VSPlayer* player) {
        if (!player->isShown) return std::string("?");
        return player->desp->name + (player->isWin ? "+" : "") + (player->isLose ? "-" : "");
    };
    return info ? side(info->player1) + " " + side(info->player2) : "no match";
}
