/*
 * Declares the hub's view, which owns the warriors and the feature menus and binds the nodes and
 * callbacks of its layout by name. The create function hands the delegate to init, which builds
 * all the parts. After that, the update methods answer notifications and the callbacks answer
 * taps.
 */
#pragma once

#include <vector>

#include "scenes/game/NavigationDelegate.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/home/HeroShowView.h"
#include "scenes/game/home/HomeMenu.h"

/// The hub: where the player arrives, and from where every feature is reached.
class HomeView : public DLayer, public LayoutOwner {
public:
    // The delegate is an argument and has no setter, because init passes it on to the children it
    // makes.
    static HomeView* create(NavigationDelegate* delegate) {
        return eng::create<HomeView>([&](HomeView* view) { return view->init(delegate); });
    }
    void onEnter() override;

private:
    /// The tags of the buttons that call `callBackHome`.
    enum Button {
        // The values follow from the order, from 0 here to 7 for kActiveness. The layout's tags
        // have to match them, so a new button belongs at the end.
        kActivities,
        kRecharge,
        kSignin,
        kMail,
        kCards,
        kOnlineAward,
        kSpecialActivity,
        kActiveness
    };

    using DLayer::init;
    bool init(NavigationDelegate* delegate);
    void addBackground();
    void addHeroShow();
    void addMenus();

    void changeSpecialVisible();
    void updateHomeMenus();
    void onUpdateUserInfo();
    void onUpdateNewMailCount();
    void onUpdateNewSign();
    void onUpdateOnlineAward();
    void showLotteryDing();

    void menuCallback(Object* sender);
    void getAwardCallBack();
    void reChargeCallBack();
    void callBackHome(Object* sender);
    void menuToggleCallBack();

    // Does not keep the delegate alive, so it is checked before each call.
    WeakRef<NavigationDelegate> m_delegate;
    Ref<HeroShowView> m_heroShow;
    // Holds only the menus that could be made, so an index here can differ from the menu's tag,
    // which is its index in the list of groups.
    std::vector<Ref<HomeMenu>> m_menus;

    Member<Node> m_pHeroContainer{this, "m_pHeroContainer"};
    // Numbered from 1 in the layout, while the index here starts at 0. There must be as many as
    // there are groups in HomeView.cpp.
    Members<Node, 5> m_pMenuContainers{this, "m_pMenuContainer", 1};
    Member<Node> m_pWeeklyMenu{this, "m_pWeeklyMenu"};
    Member<Node> m_pNewMailBg{this, "m_pNewMailBg"};
    Member<BitmapLabel> m_pNewMailLabel{this, "m_pNewMailLabel"};
    Member<Node> m_pFreeCardBg{this, "m_pFreeCardBg"};
    Member<BitmapLabel> m_pFreeCardLabel{this, "m_pFreeCardLabel"};
    Member<Node> m_pNewSignBg{this, "m_pNewSignBg"};
    Member<Node> m_pSignFlash{this, "m_pSignFlash"};
    Member<Node> m_pSignImageNode{this, "m_pSignImageNode"};
    Member<Node> m_pOnlineNode{this, "m_pOnlineNode"};
    Member<MenuItem> m_pOnlineMenu{this, "m_pOnlineMenu"};
    Member<ImageMenuItem> m_pOnlineImage{this, "m_pOnlineImage?"};
    // Shown when the gift can be taken now; m_pOnlineImageNode has its place while there is still
    // a wait.
    Member<Node> m_pOnlineFlash{this, "m_pOnlineFlash"};
    Member<Node> m_pOnlineImageNode{this, "m_pOnlineImageNode"};
    Member<BitmapLabel> m_pCountdown{this, "m_pCountdown"};
    Member<ImageMenuItem> m_pSepcialActivityMenuItem{this, "m_pSepcialActivityMenuItem"};
    Member<Node> m_pSpecialText{this, "m_pSpecialText"};
    Member<Node> m_pNodeFirst{this, "m_pNodeFirst"};
    Member<Node> m_pNodeCharged{this, "m_pNodeCharged"};
    // The layout finds the methods by these strings, so renaming a method must leave its string
    // alone.
    Callbacks m_callbacks{this,
                          {{"menuCallback", &HomeView::menuCallback},
                           {"getAwardCallBack", &HomeView::getAwardCallBack},
                           {"reChargeCallBack", &HomeView::reChargeCallBack},
                           {"callBackHome", &HomeView::callBackHome}}};
};
