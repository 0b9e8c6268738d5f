#pragma once

#include <cstdint>
#include <source_location>
#include <string_view>
#include <vector>

namespace warrior {

/// The experience of each level, for each grade. Both count from 1; what the table lacks reads as 0.
class LevelTable {
public:
    /// A row for each level: a column that is not read, then `upExp` and `startExp` of each grade.
    void load(std::string_view table, int grades);

    /// What it takes to go from the level to the next one.
    int upExp(int level, int grade, std::source_location caller = std::source_location::current()) const;
    /// The total with which the level begins.
    int startExp(int level, int grade, std::source_location caller = std::source_location::current()) const;
    /// The level that a total reaches; never below the given one.
    int levelByExp(int64_t exp, int grade, int level) const;

private:
    struct Step {
        int upExp = 0, startExp = 0;
    };
    Step step(int level, int grade, std::source_location caller) const;

    std::vector<std::vector<Step>> m_levels;
};

}  // namespace warrior
