#pragma once

#include <functional>

#include "core/Array.h"
#include "scenes/game/friend/FriendFormation.h"
#include "scenes/game/guild/GuildManageCell.h"
#include "scenes/game/guild/GuildMessageView.h"

class GuildManageTableDelegate {
public:
    virtual ~GuildManageTableDelegate() = default;
    /// The leader wants to choose his successor.
    virtual void willShowDemiseView() = 0;
    /// Shows a member's line-up.
    virtual void willShowFormation(DLayer* formation) = 0;
};

/// The members of the player's guild: the leader, the assistants and the others, each by level. One row at a
/// time is unfolded. The table carries out what its buttons ask for.
class GuildManageTable : public DLayer,
                         public GuildManageCellDelegate,
                         public GuildMessageViewDelegate,
                         public FriendFormationDelegate {
public:
    static GuildManageTable* create(Size size) {
        return eng::create<GuildManageTable>(&GuildManageTable::initWithSize, size);
    }
    bool initWithSize(Size size);
    void onEnter() override;
    void setDelegate(GuildManageTableDelegate* delegate) { m_delegate = delegate; }

    void willChangePosition(uint32_t userId, guild::GuildPosition position) override;
    void willReplaceBoss() override;
    void willQuitGuild() override;
    void willDemise() override;
    void willDissolve() override;
    void willShowDetails(uint32_t userId) override;
    void willSendMessage(uint32_t userId) override;
    void willSendMessage(std::string_view text) override;
    void willCloseMessage() override;

private:
    void updateView();
    void guildGet(float);
    void onTouch(Object* sender);

    void guildBossSynchro() { m_list->reloadData(); }
    void askForBossRank();

    void confirm(const char* question, std::function<void()> action);
    void onConfirmed(MessageType answer, DMessageBox* box);
    void onMessageSent(const Json::Value& request, const Json::Value& answer);

    static constexpr int kNone = -1;

    WeakRef<GuildManageTableDelegate> m_delegate;
    Ref<eng::Array> m_members = eng::Array::create();
    Ref<DTableView> m_list;
    Ref<GuildMessageView> m_message;
    /// Whom the message is for.
    uint32_t m_recipient = 0;
    int m_expanded = kNone;
    /// What the open confirm box is about.
    std::function<void()> m_action;
};
