/*
 * Shows one guild member in the management list, with the panel of actions that the viewer has for
 * him. setData fills the row and lets panelFor choose the panel from both positions; setExpand
 * unfolds the row separately.
 */
#include "scenes/game/guild/GuildManageCell.h"

#include "model/guild/GuildModel.h"
#include "model/partner/FriendModel.h"

using namespace guild;

namespace {

/// What the leader may do about each; then what everybody may, of which one panel is for assistants alone.
enum Panel {
    // The value picks the panel out of m_panels, so the order here must match the order there.
    kLeaderToSelf,
    kLeaderToAssistant,
    kLeaderToMember,
    kToSelf,
    kToLeader,
    kAssistantToMember,
    kToEqual,
};

Panel panelFor(const GuildUser* viewer, const GuildUserBasics* member) {
    const GuildPosition position = member->getPosition();
    if (viewer->getPosition() == GuildPositionPresident) {
        if (position == GuildPositionPresident) return kLeaderToSelf;
        return position == GuildPositionAssistant ? kLeaderToAssistant : kLeaderToMember;
    }
    if (position == GuildPositionPresident) return kToLeader;
    // Tested before the ranks, so that an assistant gets his own panel on his own row.
    if (member->getUserId() == viewer->getUserId()) return kToSelf;
    const bool isBelow =
        viewer->getPosition() == GuildPositionAssistant && position != GuildPositionAssistant;
    // The last case also takes in a plain member looking at an assistant, not only two of the same
    // rank.
    return isBelow ? kAssistantToMember : kToEqual;
}

}  // namespace

bool GuildManageCell::init() {
    return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_guanli_cell");
}

void GuildManageCell::setData(GuildUserBasics* member) {
    m_member = member;
    const int avatar = int(member->getAvatarId());
    // An avatar id of 0 means no picture.
    fill(m_pAvatorContainer, avatar ? resources()->getWarriorIcon50PForList(avatar) : nullptr);
    showIf(m_pGuildPresident, member->getPosition() == GuildPositionPresident);
    showIf(m_pGuildAssistant, member->getPosition() == GuildPositionAssistant);
    setLabel(m_pGuildName, member->getName());
    setLabel(m_level, member->getLevel());
    setLabel(m_lastLogin, FriendModel::getStateString(member->getOfflineSeconds()));
    showIf(m_lastLogin, true);
    // Reads m_member, so it must come after the assignment above.
    updateUserJoinGuildBoss();
    showOnly(m_panels, panelFor(guilds()->getSelfInfo(), member));
}

void GuildManageCell::updateUserJoinGuildBoss() {
    // The state serves as the index of the one mark to show.
    showOnly(m_bossMarks, m_member->getGuildJoinBossState());
}

// setData does not touch this state, so a reused row needs its own call.
void GuildManageCell::setExpand(bool expanded) {
    constexpr float kLowerEdge = -5;
    showIf(m_pGuildExpand, expanded);
    // Positions count from the lower edge, so the content moves up by the added height and stays
    // at the top of the row. If the sizes were 100 and 220, it would go from -5 to 115.
    m_pRoot->setPositionY(kLowerEdge + (expanded ? kExpandedSize.height - kSize.height : 0));
}
