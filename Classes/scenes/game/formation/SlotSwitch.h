#pragma once

#include <vector>

#include "scene/Node.h"

/// Two groups of slots in one place: what a warrior wears, and his pills. One slides out while the other
/// grows in.
class SlotSwitch {
public:
    static constexpr float kSeconds = 1;

    enum Group : uint8_t { kEquipment, kPills };
    /// The slot stands in its place now, and leaves it by so much to the right.
    void add(Group group, eng::Node* slot, float way);
    /// Puts everything into its place at once.
    void settle(Group shown);
    void slideTo(Group shown);

private:
    struct Slot {
        eng::Ref<eng::Node> node;
        eng::Point home;
        float scale, way;
        Group group;
    };
    std::vector<Slot> m_slots;
};
