#pragma once

#include <vector>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace activity {

/// The soul exchange: while it runs, draws earn points that buy souls.
class SoulPointInfo : public ValueObjcet {
public:
    static SoulPointInfo* create() { return eng::create<SoulPointInfo>(); }
    bool init() override;
    void update(JsonView state);

    bool isOpen() const;
    uint32_t getSoulPoint() const { return m_points; }
    /// What the last update brought. Whoever shows it sets it back to 0.
    int getSoulPointAdded() const { return m_added; }
    void setSoulPointAdded(int points) { m_added = points; }
    /// The recommended warriors.
    const std::vector<uint32_t>& getWarriorID() const { return m_warriorIds; }
    /// What one draw earns, by the row of its kind; 0 beyond the table.
    uint32_t getSoulPointFromCardAtIndex(int index) const {
        return size_t(index) < m_pointsByCard.size() ? m_pointsByCard[index] : 0;
    }

private:
    void loadSoulPointFromCard();

    uint32_t m_endTime = 0, m_points = 0;
    int m_added = 0;
    std::vector<uint32_t> m_warriorIds, m_pointsByCard;
};

}  // namespace activity
