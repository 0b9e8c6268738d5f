/*
 * Stands between the member table, the view for choosing a new leader and the outer screen: it is
 * the delegate of the first two and reports to a delegate of its own. m_demise is set while the
 * leader is being chosen and null otherwise.
 */
#pragma once

#include "scenes/game/guild/GuildDelegates.h"
#include "scenes/game/guild/GuildDemiseView.h"
#include "scenes/game/guild/GuildManageTable.h"

/// The members of the player's guild, and who wants to join them.
class GuildManageView : public DLayer,
                        public LayoutOwner,
                        public GuildManageTableDelegate,
                        public GuildDemiseViewDelegate {
public:
    bool init() override;
    void onEnter() override;
    void setDelegate(GuildManageViewDelegate* delegate) { m_delegate = delegate; }

    void willShowDemiseView() override;
    void willShowFormation(DLayer* formation) override;
    void demiseToUser(uint32_t userId) override;
    // Dropping the reference also tells a late onDemise that there is nothing left to close.
    void closeGuildDemiseView() override { m_demise = nullptr; }

private:
    void callBackCancel();
    void onDemise(const Json::Value& request, const Json::Value& answer);

    WeakRef<GuildManageViewDelegate> m_delegate;
    Ref<GuildDemiseView> m_demise;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pEmpty{this, "m_pEmpty?"};
    Member<MenuItem> m_cancel{this, "guild_cancel"};
};
