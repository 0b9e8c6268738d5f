/*
 * Declares the paged list of guilds open to a declaration, and its row. The popup is the list's
 * loading delegate too: sync() makes the plain request, and startLoading() makes a further one
 * when the list calls for it.
 */
#pragma once

#include "components/DLoadingTableView.h"
#include "scenes/game/guildboss/GuildBossPopup.h"

/// A guild with the button that declares war on it.
class GuildBossTargetCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(GuildBossViewDelegate* delegate) { m_delegate = delegate; }
    void setData(guildboss::GuildBossBasic* guild);
    // Kept apart from setData() because the place comes from the row's position and not from the
    // guild.
    void setRank(unsigned rank) { setLabel(m_pBMFRank, rank); }

private:
    void callBackCheck();

    WeakRef<GuildBossViewDelegate> m_delegate;
    // Held for the tap, which hands the whole guild to the delegate.
    Ref<guildboss::GuildBossBasic> m_guild;

    Member<ImageMenuItem> m_pMenuWar{this, "m_pMenuWar"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<BitmapLabel> m_pBMFFight{this, "m_pBMFFight"};
    Member<BitmapLabel> m_pBMFStar{this, "m_pBMFStar"};
    Member<BitmapLabel> m_pBMFRank{this, "m_pBMFRank"};
    Member<Node> m_pNodeTarget{this, "m_pNodeTarget?"};
    Member<Node> m_pNodeLastWeek{this, "m_pNodeLastWeek"};
    Member<Node> m_pNodeThisWeek{this, "m_pNodeThisWeek"};
};

/// The guilds that the player's can declare war on.
class GuildBossTarget : public GuildBossPopup, public DLoadingTableViewDelegate {
public:
    bool init() override;
    void onEnter() override;
    void startLoading() override;

private:
    void sync() override { guildBoss()->syncTargets(); }
    void updateView();
    // Doesn't redraw; new rows appear through updateView() on the model's event.
    void onPage() { m_list->endLoading(); }
    void callBackClose() { closeFor(kGuildBossHall); }

    Ref<DLoadingTableView> m_list;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
