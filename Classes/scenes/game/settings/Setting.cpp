/*
 * Switches between the pages of the settings popup and hands some entries over to the publisher.
 * The layout's items carry SettingNav values as tags; a tap arrives in one of the two callbacks,
 * which turn the tag into an entry for NavTo or viewNav. Pages are made when first shown and kept
 * in a map, so a page keeps its state while the popup lives.
 */
#include "scenes/game/settings/Setting.h"

#include "core/Log.h"
#include "managers/PlatformManager.h"
#include "model/settings/SettingModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/announce/GonggaolanView.h"
#include "scenes/game/settings/CustomerService.h"
#include "scenes/game/settings/Guide.h"
#include "scenes/game/settings/SwitchPages.h"
#include "scenes/game/settings/UserFeedback.h"

namespace {

Node* createPage(Setting::SettingNav nav) {
    switch (nav) {
        case Setting::kSettingNavGuide:
            return eng::create<Guide>();
        case Setting::kSettingNavSound:
            return eng::create<SoundSetting>();
        case Setting::kSettingNavFeedback:
            return eng::create<UserFeedback>();
        case Setting::kSettingNavGiftCode:
            return eng::create<CustomerService>();
        case Setting::kSettingNavSpendTip:
            return eng::create<SpendTipSetting>();
        // Entries without a page give null, and NavTo then leaves the current page standing.
        default:
            return nullptr;
    }
}

}  // namespace

bool Setting::initWithDelegate(NavigationDelegate* delegate) {
    if (!DPopup::init(kAnimated)) return false;
    m_navigation = delegate;
    if (!addLayout(this, "SN_ui/ccb/sn_shezhi/sn_shezhi")) {
        eng::log("ccb  read failed in Setting init.");
        return false;
    }
    // NavTo looks its items up in the menu, so the popup cannot do without it.
    if (!m_pMenu) {
        eng::log("menu = null in Setting init.");
        return false;
    }
    showIf({m_pCdkeyButton, m_pCdKeyText}, options()->getEnableCDKey());
    hideAll({m_pAccountButton, m_pAccountText});
    hideAll(m_pTitles);
    closes(m_pCloseButton, this);
    gameCenter()->addObserver(this, &Setting::doClosePopup, "close setting");
    // Comes last, as it needs the layout, the menu and the titles already hidden.
    NavTo(kSettingNavSound);
    return true;
}

void Setting::NavTo(SettingNav nav) {
    if (nav == kSettingNavBulletin) {
        game()->openPopup(eng::create<GonggaolanView>());
        return closePopup();
    }
    if (nav == kSettingNavAccount) return publisher()->showUserCenter();
    Node* item = m_pMenu->getChildByTag(nav);
    Node* page = item ? getView(nav) : nullptr;
    // Without an item or a page nothing has been touched yet, and the old choice stays whole.
    if (!page) return;
    fill(m_pContainer, page);
    showOnly(m_pTitles, nav);
    // The old item is freed before the new one is locked. The other way round, choosing the same
    // entry twice would leave it enabled.
    enableIf(m_currentItem, true);
    enableIf(item, false);
    selectIf(item, true);
    m_currentItem = item;
}

Node* Setting::getView(SettingNav nav) {
    // A reference into the map, so the new page is stored by the assignment. An entry without a
    // page stays null and is tried again next time.
    Ref<Node>& page = m_pages[nav];
    if (!page) page = createPage(nav);
    return page;
}

void Setting::viewNav(SettingNav nav) {
    if (nav == kSettingNavForum) return publisher()->showFourm();
    if (nav != kSettingNavAccount) return;
    // NavTo opens the user center in either case; this way asks first.
    if (publisher()->isGuess())
        publisher()->showBindAccount();
    else
        publisher()->showUserCenter();
}

void Setting::navCallBack(Object* sender) {
    if (tagOf(sender) == kNoTag) return eng::log("error nav");
    NavTo(SettingNav(tagOf(sender)));
}

void Setting::viewCallBack(Object* sender) {
    if (tagOf(sender) == kNoTag) return eng::log("error nav");
    viewNav(SettingNav(tagOf(sender)));
}
