#pragma once

#include <map>
#include <optional>
#include <set>

#include "restless/Dice.h"
#include "restless/Targets.h"

/// Chooses what to touch next so as to get everywhere: mostly what has been touched least. It soon tires of
/// what changes nothing or only ends on the hub, and comes back to where it has left things untouched.
class Curiosity {
public:
    explicit Curiosity(Dice& dice) : m_dice(dice) {}

    /// `requests` counts those sent so far: a touch that sends one was not in vain.
    std::optional<Target> choose(const std::vector<Target>& targets, unsigned requests);

private:
    struct Memory {
        unsigned touches = 0;
        /// The most untouched buttons that came into sight at once, between its last touch and the hub.
        unsigned promise = 0;
        bool endsOnHub = false;
    };
    void learn(const std::vector<Target>& targets, unsigned requests);
    float wearOf(const Target& target);

    Dice& m_dice;
    std::map<std::string, Memory> m_known;
    /// The touches that have brought something into sight since the hub.
    std::set<Memory*> m_way;
    Memory* m_last = nullptr;
    std::set<std::string> m_lastView;
    bool m_wasOnHub = false;
    unsigned m_requests = 0;
};
