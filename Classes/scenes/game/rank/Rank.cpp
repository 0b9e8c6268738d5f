/*
 * Keeps one leaderboard screen for each rank model, with three tabs and a strip for the player's
 * own entry. A change of tab and the model's "rank list update" both lead to updateView, which
 * fills the strip for the tab in m_tab. Taps on the rows come back through the delegate and open a
 * line-up in the detail holder.
 */
#include "scenes/game/rank/Rank.h"

#include "core/Shared.h"
#include "managers/DataManager.h"
#include "scenes/game/Game.h"
#include "scenes/game/friend/FriendFormation.h"
#include "scenes/game/rank/RankView.h"

using namespace rank;

namespace {
eng::StaticRef<Rank> s_rank;
}

Rank* Rank::shareRank() {
    // Each login has models of its own.
    if (s_rank && s_rank->m_model != models()->getRankModel()) s_rank = nullptr;
    // Makes the screen if there is none, be it at the first call or because the check above
    // dropped the old one.
    return eng::obtain(s_rank, &Rank::init);
}

bool Rank::init() {
    // The tabs' pages leave room for a line of text above their lists.
    constexpr float kHeadroom = 5, kTextLine = 50;
    constexpr TabLook kTabs{kBigTabs.normal, kBigTabs.selected, 5, 0, kHeadroom};
    // shareRank compares this with the current model to notice a new login.
    m_model = models()->getRankModel();
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_paihang/SN_paihang")) return false;
    whenTapped(m_pCloseButton, this, &Rank::closeView);

    const Size area = shortened(m_pContainer).size;
    auto page = [&](RankType type) {
        // A container 600 high gives pages of 600 + 5 - 50 = 555.
        auto view = RankView::create(type, {area.width, area.height + kHeadroom - kTextLine});
        view->setDelegate(this);
        return view;
    };
    // The order must match the Tab enum, because SelectTabAtIndex stores the bare index.
    addTabs(m_pTabContainer, m_pContainer, kTabs,
            {{page(RankTypeFight), "SN_ui/paihangbang/SN_phb_btn_wenzi_zdl.png"},
             {page(RankTypeLevel), "SN_ui/paihangbang/SN_phb_btn_wenzi_dj.png"},
             {page(RankTypeGlobal), "SN_ui/paihangbang/SN_phb_btn_wenzi_zdl.png"}},
            this);
    return true;
}

void Rank::onEnter() {
    // Listening starts before the fetch is set up, so that its answer is not missed.
    m_model->listenOnScene(this, &Rank::updateView, "rank list update");
    DLayer::onEnter();
    gameCenter()->observeOnScene(this, &Rank::fetch, "fetched anew");
}

/// From the first answer of the day on the model keeps them fresh by itself.
void Rank::fetch() {
    if (!m_model->isSynced) m_model->getRankInfo();
}

void Rank::onExit() {
    DLayer::onExit();
    // The screen outlives its exit, and an open line-up would still be there at the next visit.
    m_details->close();
}

void Rank::SelectTabAtIndex(DTabView*, unsigned index) {
    m_tab = index;
    updateView();
}

void Rank::updateView() {
    // The global tab has no own entry and no label, so the whole strip goes.
    showIf(m_pLabels[0]->getParent(), m_tab != kGlobal);
    if (m_tab == kGlobal) return;
    showOnly(m_pLabels, m_tab);
    const UserRankInfo* own = m_tab == kFight ? m_model->getMyFightInfo() : m_model->getMyLevelInfo();
    setLabel(m_pMyRankVal, own->getNum());
    setLabel(m_pMyLevel, own->getRank());
}

void Rank::closeView() {
    // The static reference keeps the screen alive, and with it the chosen tab.
    removeFromParent();
    game()->NavigateTo(navigation::kNavHome, false, nullptr, true);
}

void Rank::showOtherFormation(uint32_t id, bool byRank) {
    auto view = eng::create<FriendFormation>();
    byRank ? view->setRank(id) : view->setInfo(id, false, nullptr);
    m_details->show(view);
}
