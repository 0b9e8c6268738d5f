/*
 * Reads display data from table cells and picks a random line of dialogue.
 */
#include "model/warrior/ShowInfo.h"

#include "core/Log.h"
#include "core/Random.h"
#include "core/Text.h"

namespace warrior {

void IconsInfo::load(const Cell& cell) {
    auto parts = eng::split(cell, ",");
    // A cell that is too short leaves the default origin and scale 1 in place.
    if (parts.size() < 3) {
        eng::logError("error config in warriorIconsInfo.");
        return;
    }
    m_origin = {float(eng::toInteger(parts[0])), float(eng::toInteger(parts[1]))};
    m_scale = eng::toFloat(parts[2]);
}

void WarriorHandBookInfo::load(const TableRow& row) {
    m_warriorId = row[1];
    m_name = row[2].text();
    m_colorGrade = WarriorGrade(row[4].value<int32_t>());
    m_quality = row[5];
    m_location = row[6];
    m_newMark = row[7];
    // Any mark but 0 counts as 1, so a mark of 3 gives 1.
    m_newCount = m_newMark != 0;
    m_area = row[8];
}

const char* WarriorDialogInfo::getDialog() const {
    // The pointer belongs to the stored string and lasts only until `lines` changes.
    return lines.empty() ? nullptr : lines[size_t(eng::random()) % lines.size()].c_str();
}

}  // namespace warrior
