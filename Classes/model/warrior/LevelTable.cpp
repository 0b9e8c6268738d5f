/*
 * Keeps a table of experience by level and grade, and turns a total of experience into a level.
 */
#include "model/warrior/LevelTable.h"

#include <utility>

#include "core/Log.h"
#include "utils/CSVDecoder.h"

namespace warrior {

void LevelTable::load(std::string_view table, int grades) {
    m_levels.clear();
    for (auto& row : CSVDecoder::create(table)->getData()) {
        auto& steps = m_levels.emplace_back();
        // Grade 3 has columns 5 and 6. A short row yields fewer steps, which `step` answers with
        // zeros.
        for (size_t column = 1; column < row.size() && std::ssize(steps) < grades; column += 2)
            steps.push_back({row[column], row[column + 1]});
    }
}

int LevelTable::upExp(int level, int grade, std::source_location caller) const {
    return step(level, grade, caller).upExp;
}

int LevelTable::startExp(int level, int grade, std::source_location caller) const {
    return step(level, grade, caller).startExp;
}

int LevelTable::levelByExp(int64_t exp, int grade, int level) const {
    if (level < 0 || grade < 1) return level;
    for (; level < std::ssize(m_levels); ++level) {
        // As levels count from 1, this index is the row of the following level. With starts of 0,
        // 100 and 300, a total of 250 climbs from level 1 to 2 and stops at 300. The last row ends
        // the climb.
        auto& next = m_levels[size_t(level)];
        if (grade > std::ssize(next) || exp < next[size_t(grade - 1)].startExp) break;
    }
    return level;
}

LevelTable::Step LevelTable::step(int level, int grade, std::source_location caller) const {
    if (!eng::check(level >= 1 && level <= std::ssize(m_levels), "弟子等级下标越界", caller)) return {};
    auto& steps = m_levels[size_t(level - 1)];
    return grade >= 1 && grade <= std::ssize(steps) ? steps[size_t(grade - 1)] : Step();
}

}  // namespace warrior
