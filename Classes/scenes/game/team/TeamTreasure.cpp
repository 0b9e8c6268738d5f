/*
 * Gathers the drops of the selected chapter into a list of rewards and hands it to the base, which
 * lists them in a popup. The confirm button closes the popup through the delegate.
 */
#include "scenes/game/team/TeamTreasure.h"

#include "model/friends/FriendsModel.h"

using friends::DropInfo;

namespace {

bool isShown(uint32_t dropType) {
    // The first test takes a whole range, so it depends on the order of the drop types in their
    // enum.
    return (dropType >= drop::kDropTypeItem && dropType <= drop::kDropTypeWarrior) ||
           dropType == drop::kDropTypeAvatar || dropType == drop::kDropTypePet;
}

}  // namespace

bool TeamTreasure::init() {
    auto rewards = eng::Array::create();
    if (auto* chapter = friendsDungeon()->getSelectedChapter())
        for (auto* info : chapter->getDropList()->each<DropInfo>())
            if (isShown(info->getDropType()))
                if (auto* reward = drop::Drop::create(info->getDropType(), info->getDropID(), 1))
                    rewards->add(reward);
    // With no chapter selected the list is empty, but the popup is still built.
    return init(rewards);
}

void TeamTreasure::addChildrenBeforeList() {
    // The popup around it dims the screen and stands on its lower edge.
    setOpacity(0);
    standWithParent();
    addLayout(this, "ui/ccb/team/teamTreasure");
    whenTapped(m_pDBtnConfirm, this, &TeamTreasure::callBackConfirm);
}

void TeamTreasure::callBackConfirm() {
    if (m_delegate) m_delegate->TeamNavigateTo(kTeamNavNone);
}
