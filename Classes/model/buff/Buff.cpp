/*
 * Reads a buff from its table row, turning milliseconds into seconds, and builds its skeleton name
 * on demand.
 */
#include "model/buff/Buff.h"

#include "core/Format.h"

void buff::Buff::load(const TableRow& row) {
    m_sid = row[0];
    m_duration = float(row[1].value<int32_t>()) / 1000;
}

const std::string& buff::Buff::getSkeletonName() const {
    if (m_skeletonName.empty()) m_skeletonName = eng::format("BUFF_%d", m_sid);
    return m_skeletonName;
}
