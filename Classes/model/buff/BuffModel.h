#pragma once

#include <vector>

#include "model/Model.h"
#include "model/buff/Buff.h"

/// The table of buffs.
class BuffModel : public Model {
public:
    bool init() override;
    void loadData();
    void parseInfo(const std::vector<TableRow>& rows);
    /// Null for an unknown buff; 0 is the empty one.
    buff::Buff* getBuff(uint32_t buffId) const { return m_buffs.get<buff::Buff>(int32_t(buffId)); }

private:
    eng::Dictionary m_buffs;
};
