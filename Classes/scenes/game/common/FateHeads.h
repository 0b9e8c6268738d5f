#pragma once

#include <vector>

#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"

/// One of the warriors whose fates name something.
class FateHead : public TableCell {
public:
    static constexpr eng::Size kSize{105, 165};

    bool init() override;
    void setWarriorId(uint32_t warriorId);

private:
    Ref<WarriorHeadSmall> m_head;
};

/// Shows them side by side. The list keeps to the ids' owner; reload it when they have changed.
DList* addFateHeads(const ListHost& host, const std::vector<uint32_t>& warriorIds);
