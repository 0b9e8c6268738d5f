/*
 * Swaps two groups of slots that share one place. add() notes where each slot belongs, settle()
 * stops all movement and restores those places, and slideTo() settles the former group before it
 * starts, so a switch can interrupt another.
 */
#include "scenes/game/formation/SlotSwitch.h"

#include "action/Actions.h"

using namespace eng;

void SlotSwitch::add(Group group, Node* slot, float way) {
    if (slot) m_slots.push_back({slot, slot->getPosition(), slot->getScale(), way, group});
}

void SlotSwitch::settle(Group shown) {
    for (Slot& slot : m_slots) {
        slot.node->stopAllActions();
        slot.node->setPosition(slot.home);
        slot.node->setScale(slot.scale);
        slot.node->setVisible(slot.group == shown);
    }
}

void SlotSwitch::slideTo(Group shown) {
    constexpr float kMoveSeconds = 0.3f, kStagger = 0.05f;
    const Group former = shown == kPills ? kEquipment : kPills;
    settle(former);
    float delay = 0;
    for (Group group : {former, shown}) {
        for (Slot& slot : m_slots) {
            if (slot.group != group) continue;
            // The delay runs on through both groups: with four slots in each, the former leave
            // after 0.05 to 0.2 seconds, the others grow from 0.25 on and the last is done at 0.7.
            delay += kStagger;
            slot.node->setZOrder(group == former ? 1 : 0);
            if (group == former) {
                // The slot is hidden before it returns home, so nobody sees it jump back.
                slot.node->runAction(Sequence::create(
                    {Delay::create(delay), MoveTo::create(kMoveSeconds, slot.home + Point{slot.way, 0}),
                     hide(), place(slot.home)}));
            } else {
                slot.node->setVisible(true);
                slot.node->setScale(0);
                slot.node->runAction(
                    Sequence::create({Delay::create(delay), ScaleTo::create(kMoveSeconds, slot.scale)}));
            }
        }
    }
}
