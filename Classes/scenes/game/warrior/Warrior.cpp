/*
 * Builds the screen with three tabs and lays the pages about one warrior over them. Requests come
 * in through showInfoView, which records them in WarriorDelegate, has pageFor choose the page and
 * gives it to showPage. Closing runs the other way, and refreshes the rows of the list as it comes
 * back. showPage keeps tabs, sort button and top bar in step with whether a page is open, so page
 * changes should go through it.
 */
#include "scenes/game/warrior/Warrior.h"

#include "scenes/game/Game.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/warrior/PictureCollect.h"
#include "scenes/game/warrior/PictureExchangeView.h"
#include "scenes/game/warrior/SoulListView.h"
#include "scenes/game/warrior/TransForce.h"
#include "scenes/game/warrior/WarriorInfoView.h"
#include "scenes/game/warrior/WarriorPages.h"

bool Warrior::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_hero/SN_hero_lb")) return false;
    whenTapped(m_pSortButton, this, &Warrior::onSortClick);
    addTabs();
    // Pages stand on the screen's lower edge, the player's bar keeps to the upper one.
    const float lift = heightShortfall() / 2;
    m_pContainer->setPositionY(m_pContainer->getPositionY() + lift);
    m_pContainer->removeAllChildren();
    m_pContainer->addChild(m_topBar);
    // Undoes the container's lift for the bar alone: with a shortfall of 100 the container goes up
    // 50 and the bar down 50 within it.
    m_topBar->setPositionY(-lift);
    m_details = addDetails(m_pContainer);
    addChild(m_popups, 1);
    return true;
}

void Warrior::addTabs() {
    const float shortfall = heightShortfall();
    const Size pageSize = shortened(m_pPageContainer).size;
    m_tabs = DTabView::create({0, shortfall / 2, 640, 780 - shortfall}, 20);
    m_tabs->setDelegate(this);
    auto add = [this](Node* page, const char* title) {
        m_tabs->addTab(page, "", "SN_ui/all/all_btn_fenye_lan_up.png", "SN_ui/all/all_btn_fenye_lv.png", "",
                       title);
    };
    // The tabs must be added in the order of TabIndex, because SelectTabAtIndex compares the index
    // with kHeroes.
    m_heroes = WarriorListView::create(this, nullptr, pageSize);
    add(m_heroes, "SN_ui/liebiao/hero_lb_wenzi_yingxiong.png");
    add(SoulListView::create(this, pageSize), "SN_ui/liebiao/hero_lb_wenzi_hunpo.png");
    add(PictureCollect::create(this), "SN_ui/tujian/tujian_btn_txt_tujiani.png");
    m_pTabContainer->addChild(m_tabs);
}

void Warrior::onEnter() {
    DLayer::onEnter();
    if (!m_details->isOpen()) showPage(nullptr);
    if (auto tab = eng::as<eng::Integer>(getUserObject())) m_tabs->selectedTab(tab->get());
}

void Warrior::SelectTabAtIndex(DTabView*, unsigned index) {
    showIf(m_pSortButton, index == kHeroes);
}

void Warrior::onBackKey() {
    // The topmost layer answers first: a popup, then a page that handles the key itself, then the
    // open page as such, and last the screen.
    if (DPopup* popup = m_popups->getPopingUp()) return popup->onBackKey();
    if (auto page = eng::as<BackKeyInterface>(m_details->getShown())) return page->onBackKey();
    if (m_details->isOpen()) return closeInfoView(m_viewType);
    BackKeyInterface::onBackKey();
}

// --- sorting ---

void Warrior::onSortClick() {
    game()->openPopup(createOnce(m_sortView, this));
}

void Warrior::setSortList(warrior::WarriorSortType type) {
    // A type of zero leaves the present order as it is.
    if (type) m_heroes->setSortList(type);
}

// --- pages over the list ---

void Warrior::showPage(Node* page) {
    m_details->show(page);
    m_tabs->setDTouchEnabled(!page);
    enableIf(m_pSortButton, !page);
    showIf(m_topBar, !page);
    if (!page) UserInfoView::showIn(m_topBar);
}

void Warrior::showInfoView(WarriorViewType type, warrior::WarriorCurInfo* warrior, Object* object) {
    // The base records the request first, so that closeInfoView finds the right previous view,
    // also when no page comes of it.
    WarriorDelegate::showInfoView(type, warrior, object);
    Node* page = pageFor(type, warrior, object);
    if (!page) return closeInfoView(type);
    game()->setNavigatorVisable(type != kWarriorInfo);
    showPage(page);
}

void Warrior::closeInfoView(WarriorViewType type) {
    // The details of a skill lead back to those of its warrior.
    if (type == kSkillInfoView && m_previousViewType == kWarriorInfo) {
        // The call below writes m_shownWarrior again, so a reference of its own holds the warrior
        // meanwhile. Afterwards the previous view is the skill's, and closing the warrior's
        // details leads to the list.
        const Ref<warrior::WarriorCurInfo> warrior = m_shownWarrior;
        return showInfoView(kWarriorInfo, warrior, nullptr);
    }
    WarriorDelegate::closeInfoView(type);
    showPage(nullptr);
    m_heroes->updateRows();
    game()->setNavigatorVisable(true);
}

Node* Warrior::pageFor(WarriorViewType type, warrior::WarriorCurInfo* warrior, Object* object) {
    switch (type) {
        case kSoulInfo:
            // The type comes before the warrior, since WarriorInfoView chooses its parts by it
            // when it fills them.
            m_details->kept<WarriorInfoView>()->setWarriorInfoType(WarriorInfoView::kTypeCloseOnly);
            return unitPage<WarriorInfoView>(m_details, this, warrior);
        case kTransForceView:
            return unitPage<TransForceView>(m_details, this, warrior);
        default:
            return warriorPage(m_details, this, type, warrior, object);
    }
}

void Warrior::showPictureExchangeView(warrior::WarriorCurInfo* warrior) {
    if (!warrior) return;
    auto popup = eng::create<PictureExchangeView>();
    popup->setWarrior(warrior);
    m_popups->openPopup(popup);
}
