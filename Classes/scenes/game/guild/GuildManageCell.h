/*
 * Presents one guild member as a table row and reports what the player wants done about him. The
 * table gives the row its delegate, its member and its folded state; a tap then runs one of the
 * methods bound in m_callbacks, and that goes through ask to the delegate. The row itself changes
 * nothing in the guild: it passes on the member's user id, a wanted position, or no argument at
 * all.
 */
#pragma once

#include "model/guild/GuildUser.h"
#include "scenes/game/common/Screen.h"

/// What the buttons under a member's row ask for.
class GuildManageCellDelegate {
public:
    virtual ~GuildManageCellDelegate() = default;
    // The position carries the whole request. This row sends Assistant to promote, Member to take
    // the assistant's post away and Removed to expel.
    virtual void willChangePosition(uint32_t userId, guild::GuildPosition position) = 0;
    virtual void willReplaceBoss() = 0;
    virtual void willQuitGuild() = 0;
    virtual void willDemise() = 0;
    virtual void willDissolve() = 0;
    virtual void willShowDetails(uint32_t userId) = 0;
    virtual void willSendMessage(uint32_t userId) = 0;
};

/// A member of the player's guild. Unfolded, the row offers what the player may do about him.
class GuildManageCell : public TableCell, public LayoutOwner {
public:
    // Unfolding adds 80 to the height (220 - 140) and leaves the width alone. The size the table
    // reports for a row must match the flag it gives to setExpand.
    static constexpr Size kSize{614, 140}, kExpandedSize{614, 220};

    bool init() override;
    void setDelegate(GuildManageCellDelegate* delegate) { m_delegate = delegate; }
    void setData(guild::GuildUserBasics* member);
    void setExpand(bool expanded);
    /// Unfolds the row.
    MenuItem* getSelectButton() const { return m_pSelectButton; }

private:
    void updateUserJoinGuildBoss();

    // The two packs are deduced apart, so an argument may differ in type from the method's
    // parameter as long as it converts. With one shared pack such a call would not compile.
    template <class... Parameters, class... Args>
    void ask(void (GuildManageCellDelegate::*what)(Parameters...), Args... args) {
        if (m_delegate) (m_delegate->*what)(args...);
    }
    // The user id is read before ask looks at the delegate, so the row needs a member from setData
    // even when nobody listens.
    void changePosition(guild::GuildPosition position) {
        ask(&GuildManageCellDelegate::willChangePosition, m_member->getUserId(), position);
    }
    void callBackAddAssistant() { changePosition(guild::GuildPositionAssistant); }
    void callBackRemoveAssistant() { changePosition(guild::GuildPositionMember); }
    void callBackRemove() { changePosition(guild::GuildPositionRemoved); }
    void callBackDemise() { ask(&GuildManageCellDelegate::willDemise); }
    void callBackDissolve() { ask(&GuildManageCellDelegate::willDissolve); }
    void callBackReplaceBoss() { ask(&GuildManageCellDelegate::willReplaceBoss); }
    void callBackExit() { ask(&GuildManageCellDelegate::willQuitGuild); }
    void callBackDetails() { ask(&GuildManageCellDelegate::willShowDetails, m_member->getUserId()); }
    void callBackMessage() { ask(&GuildManageCellDelegate::willSendMessage, m_member->getUserId()); }

    // The row does not own its delegate: the table that fills the rows is the delegate itself.
    WeakRef<GuildManageCellDelegate> m_delegate;
    Ref<guild::GuildUserBasics> m_member;

    Member<Node> m_pRoot{this, "m_pRoot"};
    Member<Node> m_pGuildExpand{this, "m_pGuildExpand"};
    Member<MenuItem> m_pSelectButton{this, "m_pSelectButton"};
    Member<Node> m_pAvatorContainer{this, "m_pAvatorContainer"};
    Member<Label> m_pGuildName{this, "m_pGuildName"};
    Member<BitmapLabel> m_level{this, "guild_contribution"};
    Member<RichLabelTTF> m_lastLogin{this, "guild_lastlogindesc"};
    Member<Node> m_pGuildPresident{this, "m_pGuildPresident"};
    Member<Node> m_pGuildAssistant{this, "m_pGuildAssistant"};
    /// By guild::JoinBossState.
    Members<Node, 3> m_bossMarks{this, {"guild_notopenboos", "guild_notinboos", "guild_inboos"}};
    /// In the order of `Panel`.
    Members<Node, 7> m_panels{this,
                              {"guild_president2self", "guild_president2assistant", "guild_president2member",
                               "guild_assistant2self", "guild_assistant2president", "guild_assistant2member",
                               "guild_assistant2assistant"}};
    // The names on the left are keys and need not equal the method's name: callBackReplace runs
    // callBackReplaceBoss.
    Callbacks m_callbacks{this,
                          {{"callBackAddAssistant", &GuildManageCell::callBackAddAssistant},
                           {"callBackRemoveAssistant", &GuildManageCell::callBackRemoveAssistant},
                           {"callBackRemove", &GuildManageCell::callBackRemove},
                           {"callBackDemise", &GuildManageCell::callBackDemise},
                           {"callBackDissolve", &GuildManageCell::callBackDissolve},
                           {"callBackReplace", &GuildManageCell::callBackReplaceBoss},
                           {"callBackExit", &GuildManageCell::callBackExit},
                           {"callBackDetails", &GuildManageCell::callBackDetails},
                           {"callBackMessage", &GuildManageCell::callBackMessage}}};
};
