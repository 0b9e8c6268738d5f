#pragma once

#include <cstdint>

namespace match {
class VSInfo;
}

/// The root of both cups, over which their pages open what belongs to one match. `finalNum` and `mid` name
/// a match of the bracket.
class MatchDelegate {
public:
    virtual ~MatchDelegate() = default;
    /// To bet in the cup of one server.
    virtual void showMatchBetView(uint32_t finalNum, uint32_t mid) = 0;
    /// To bet in the cup of all servers.
    virtual void showMatchServerBetView(uint32_t finalNum, uint32_t mid) = 0;
    virtual void showMatchCheer(match::VSInfo* match) = 0;
    /// Asks whether the player wants to take part.
    virtual void signUpCup() = 0;
};
