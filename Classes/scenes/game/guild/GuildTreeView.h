/*
 * Declares the page with the guild's two trees and the row that shows one level of them. The page
 * keeps just the selected type and a list; the trees themselves stay in the guild model and are
 * looked up when needed.
 */
#pragma once

#include "scenes/game/guild/GuildPage.h"

namespace guild {
// The names suffice for the pointers and references below; the source file includes the model
// itself.
class GuildTree;
struct GuildTreeSkill;
}  // namespace guild

/// A level of a tree with what it gives, and to whom.
class GuildTreeCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    /// Null changes nothing.
    void setData(guild::GuildTreeSkill* skill);
    /// The tree has reached the level.
    void setEnabled(bool enabled);
    // Does not depend on the skill, so unlike setEnabled it may be called before setData.
    void setIsOverlord(bool isOverlord);

private:
    // While this is empty, setEnabled shows the requirement even for a level that has been
    // reached.
    Ref<guild::GuildTreeSkill> m_skill;

    Member<BitmapLabel> m_level{this, "guild_level"};
    Member<Label> m_name{this, "guild_name"};
    Member<Label> m_knighthood{this, "guild_knighthood"};
    Member<Node> m_pActive{this, "m_pActive"};
    Member<Node> m_pNodeActive{this, "m_pNodeActive"};
    Member<Node> m_pNodeRequire{this, "m_pNodeRequire"};
    Member<Node> m_overlordBackground{this, "bg_xiadao"};
    Member<Node> m_chivalryBackground{this, "bg_wangdao"};
};

/// The guild's two trees: the chivalry tree grows by items and the overlord tree by silver.
class GuildTreeView : public GuildPage {
public:
    // The values double as the tags of the two tab buttons. Code that tests the type compares with
    // kOverlord and treats other values as chivalry.
    enum Type : int { kChivalry, kOverlord };

    bool init() override;
    void onEnter() override;

    void setDelegate(GuildTreeViewDelegate* delegate) {
        // The delegate is not stored, as the button is tied straight to it. m_cancel comes from
        // the layout, so call this after init.
        whenTapped(m_cancel, delegate, &GuildTreeViewDelegate::willCloseTreeView);
    }
    void setType(int type);

private:
    void updateView();
    void updateTree();
    void showItems();
    void showLevel();
    // Chosen anew from m_type at each call, so there is no cached tree to refresh after a switch.
    guild::GuildTree* tree() const;
    uint32_t highestLevel() const;
    void callBackType(Object* sender);
    void callBackUpgrade(Object* sender);
    void giveItems(uint32_t count);
    void giveCoins();
    void onUpgrade(const Json::Value& request, const Json::Value& answer);

    Ref<DTableView> m_levels;
    // An int and not a Type, because it is filled from a button's tag.
    int m_type = kChivalry;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<MenuItem> m_cancel{this, "guild_cancel"};
    Member<MenuItem> m_chivalry{this, "guild_chivalry"};
    Member<MenuItem> m_overlord{this, "guild_overlord"};
    Member<Node> m_items{this, "guild_items"};
    Member<Node> m_coins{this, "guild_coins"};
    Member<BitmapLabel> m_rest{this, "guild_rest"};
    Member<BitmapLabel> m_coinsCount{this, "guild_coins_count"};
    Member<BitmapLabel> m_itemsRest{this, "guild_items_rest"};
    Member<BitmapLabel> m_timesRest{this, "guild_times_rest"};
    Member<DButton> m_item1{this, "guild_item1"};
    Member<DButton> m_item10{this, "guild_item10"};
    Member<DButton> m_enter{this, "guild_enter"};
};
