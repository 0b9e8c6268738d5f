#pragma once

#include <map>

#include "scenes/game/NavigationDelegate.h"
#include "scenes/game/common/Screen.h"

/// The settings: a row of entries over the page of the chosen one. "close setting" closes it.
class Setting : public DPopup, public LayoutOwner {
public:
    /// The tags of the layout's items.
    enum SettingNav : int {
        kSettingNavGuide,
        kSettingNavAccount,
        kSettingNavForum,
        kSettingNavSound,
        kSettingNavFeedback,
        kSettingNavGiftCode,
        kSettingNavSpendTip,
        kSettingNavBulletin,
    };

    static Setting* create(NavigationDelegate* delegate) {
        return eng::create<Setting>(&Setting::initWithDelegate, delegate);
    }
    bool initWithDelegate(NavigationDelegate* delegate);

    /// Shows the page of an entry; the bulletin board takes the place of the popup.
    void NavTo(SettingNav nav);
    /// Hands an entry over to the publisher.
    void viewNav(SettingNav nav);

private:
    /// Made on its first use and kept; null for an entry without a page.
    Node* getView(SettingNav nav);
    void navCallBack(Object* sender);
    void viewCallBack(Object* sender);

    WeakRef<NavigationDelegate> m_navigation;
    std::map<SettingNav, Ref<Node>> m_pages;
    WeakRef<Node> m_currentItem;

    Member<Menu> m_pMenu{this, "m_pMenu"};
    Members<Node, 8> m_pTitles{this, "m_pTitle?", 0};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<MenuItem> m_pCdkeyButton{this, "m_pCdkeyButton"};
    Member<Node> m_pCdKeyText{this, "m_pCdKeyText"};
    Member<MenuItem> m_pAccountButton{this, "m_pAccountButton"};
    Member<Node> m_pAccountText{this, "m_pAccountText"};
    Callbacks m_callbacks{this,
                          {{"closeCallBack", &Setting::doClosePopup},
                           {"navCallBack", &Setting::navCallBack},
                           {"viewCallBack", &Setting::viewCallBack}}};
};
