/*
 * Declares the rescue popup and its row. Both show the model's wounded list and hand the player's
 * choice to a GuildBossViewDelegate; sync() asks for the data and updateView() draws it.
 */
#pragma once

#include "scenes/game/guildboss/GuildBossPopup.h"

/// A wounded member.
class GuildBossRescueCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(GuildBossViewDelegate* delegate) { m_delegate = delegate; }
    void setData(guildboss::GuildWoundedUser* wounded);

private:
    void callBackRescue();

    WeakRef<GuildBossViewDelegate> m_delegate;
    // Held for the tap, which needs the user id after setData() has returned.
    Ref<guildboss::GuildWoundedUser> m_wounded;

    Member<MenuItem> m_pBtnRescue{this, "m_pBtnRescue"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<BitmapLabel> m_pBMFFight{this, "m_pBMFFight"};
    Member<BitmapLabel> m_pBMFGold{this, "m_pBMFGold"};
};

/// Nurses other members of the guild back to health, one or all.
class GuildBossRescue : public GuildBossPopup {
public:
    bool init() override;
    void onEnter() override;

private:
    void sync() override { guildBoss()->syncWounded(); }
    void updateView();
    void callBackAll();
    // Names no page to go to, since the rescue is a popup of its own and not a page that took the
    // hall's place.
    void callBackClose() { closeFor(kGuildBossNoPopup); }

    Ref<DTableView> m_list;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pEmpty{this, "m_pEmpty?"};
    Member<DButton> m_pDBtnBack{this, "m_pDBtnBack"};
    Member<DButton> m_pDBtnAll{this, "m_pDBtnAll"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<BitmapLabel> m_pBMFGoldAll{this, "m_pBMFGoldAll"};
};
