// Fates and joint skills in words, in the markup of a `RichLabelTTF`.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace warrior {
class FateInfo;
class WarriorBaseInfo;
}  // namespace warrior

/// A line for each fate of a warrior; the active ones are bright.
struct FateText {
    FateText(const warrior::WarriorBaseInfo* warrior,
             const std::function<bool(warrior::FateInfo*)>& isActive);

    /// The rows that it takes where so many characters fit into one. No line takes more than two.
    int rows(float charactersPerRow) const;

    std::string text;
    /// In characters, without the markup.
    std::vector<int> lineLengths;
};

/// The warrior's joint skill with its partners, bright when each of them is placed. Empty without such a
/// skill.
std::string jointSkillText(const warrior::WarriorBaseInfo* warrior,
                           const std::function<bool(uint32_t warriorId)>& isPlaced);
