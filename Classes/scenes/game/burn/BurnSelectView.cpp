/*
 * Offers warriors and souls on two tabs, each list keeping its own ticks. Confirming passes one of
 * the two arrays to the delegate, and leaving the picker forgets both. On the soul tab a menu also
 * refines all souls of a colour through the server, without passing through the ticks or the
 * delegate.
 */
#include "scenes/game/burn/BurnSelectView.h"

#include "model/burn/BurnModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"

using namespace warrior;

// --- the warriors ---

WarriorCell* BurnListSelectTable::rowFor(TableView* table, WarriorCurInfo* warrior) {
    auto row = table->reuseOrCreate<WarriorListCellSelect>();
    if (!row) return nullptr;
    row->setDelegate(this);
    row->setWarrior(warrior);
    // The ticks live in the table, so a reused row must be told its state anew.
    row->setSelected(m_ticked->contains(warrior));
    return row;
}

// The first cell and the flag go unused, because several rows may be ticked at once and a tap
// concerns just its own row.
void BurnListSelectTable::setSelectedCell(WarriorCell*, WarriorCell* tapped, bool) {
    WarriorCurInfo* warrior = tapped->getWarrior();
    // Warriors in the refinery count too: with five slots, 3 placed and 2 ticked, a further tap
    // gets the tip, while unticking still works.
    if (m_ticked->contains(warrior))
        m_ticked->remove(warrior);
    else if (refinery()->getBurnNum() + m_ticked->count() < BurnModel::kSlots)
        m_ticked->add(warrior);
    else
        tip("$LianhuaHeroEnough");
    tapped->setSelected(m_ticked->contains(warrior));
}

// --- the picker ---

namespace {

// A soul counts if canRecruit accepts it, the same test by which Burn keeps souls in its slots.
bool hasSoulsOf(uint32_t colour) {
    return warriors()->getSouls()->find<SoulInfo>([colour](const SoulInfo* soul) {
        return uint32_t(soul->getColorGrade()) == colour && canRecruit(soul);
    });
}

}  // namespace

bool BurnSelectView::initWithFilter(WarriorFilterDelegate* filter) {
    constexpr TabLook kTabs{"SN_ui/all/all_btn_fenye_lan_up.png", "SN_ui/all/all_btn_fenye_lan.png", 12, 0,
                            21};
    if (!TabbedPicker::init()) return false;
    m_warriors = BurnListSelectTable::create(pageSize());
    m_warriors->setFilter(filter);
    m_souls = SoulSelectTable::create(pageSize());
    m_souls->setMultiSelect(true);
    addPages(kTabs, {{m_warriors, "SN_ui/liebiao/hero_lb_wenzi_yingxiong.png"}}, this)
        ->addTab(m_souls, "", "SN_ui/all/all_btn_fenye_lv_up.png", "SN_ui/all/all_btn_fenye_lv.png", "",
                 "SN_ui/liebiao/hero_lb_wenzi_hunpo.png");
    offerColours(m_pMenuSoul, {"HeroRefineTip1", "HeroRefineTip2", hasSoulsOf,
                               [](uint32_t colour) { gameServer()->burnSoulList(colour); }});
    showIf(m_pBurnTips, true);
    hideAll(m_pFontEquips);
    return true;
}

void BurnSelectView::onExit() {
    TabbedPicker::onExit();
    m_warriors->forgetTicks();
    m_souls->forgetTicks();
}

void BurnSelectView::SelectTabAtIndex(DTabView*, unsigned index) {
    // Must match the order in which initWithFilter adds the pages: warriors are 0, souls 1.
    constexpr unsigned kSouls = 1;
    showIf(m_pMenuSoul, index == kSouls);
}

void BurnSelectView::confirm() {
    if (!m_delegate) return;
    // With 2 warriors and 1 soul ticked, just the warriors are handed over. With no ticks the
    // delegate is not called.
    if (!m_warriors->getSelecteMore()->empty())
        m_delegate->setSelectedWarriorMore(m_warriors->getSelecteMore(), BurnModel::kHeroWarrior);
    else if (!m_souls->getSelecteMore()->empty())
        m_delegate->setSelectedWarriorMore(m_souls->getSelecteMore(), BurnModel::kHeroSoul);
}

void BurnSelectView::cancel() {
    if (m_delegate) m_delegate->setSelectedWarrior(nullptr);
}
