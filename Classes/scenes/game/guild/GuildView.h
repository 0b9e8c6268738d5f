#pragma once

#include "components/DMarqueeView.h"
#include "scenes/game/guild/GuildCell.h"
#include "scenes/game/guild/GuildPage.h"

/// The guild's hall: its level and news, and the ways to all that its members do.
class GuildView : public GuildPage, public DMarqueeViewDataSouce {
public:
    bool init() override;
    void onEnter() override;

    /// Its buttons call the delegate.
    void setDelegate(GuildViewDelegate* delegate);
    /// Draws everything. The bar of the guild's contribution takes `duration` seconds.
    void updateViewWithDurOfPB(float duration);

    eng::String* getMarqueeText() override;

private:
    enum Tile : unsigned { kSignIn, kTree, kQuiz, kShop, kToCome, kTileCount };

    void updateView();
    void onSecond(float = 0);
    unsigned secondsOf(unsigned tile) const;
    void showTile(GuildCell* cell, unsigned tile);
    void touchTile(unsigned tile);
    void signIn();
    void callBackSign(const Json::Value& request, const Json::Value& answer);
    void pageCallBack(Object* sender);

    WeakRef<GuildViewDelegate> m_delegate;
    Ref<DTableView> m_tiles;
    Ref<DMarqueeView> m_news;

    Member<RichLabelTTF> m_announce{this, "guild_announce"};
    Member<MenuItem> m_editAnnounce{this, "guild_edit_announce"};
    Member<MenuItem> m_manage{this, "guild_manage"};
    Member<MenuItem> m_rank{this, "guild_rank"};
    Member<MenuItem> m_shop{this, "guild_shop"};
    Member<MenuItem> m_war{this, "guild_war"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pCountDown{this, "m_pCountDown"};
    Member<Node> m_pCountDownNode{this, "m_pCountDownNode"};
    Member<Node> m_pGuildWarFlash{this, "m_pGuildWarFlash"};
    Callbacks m_callbacks{this, {{"pageCallBack", &GuildView::pageCallBack}}};
};
