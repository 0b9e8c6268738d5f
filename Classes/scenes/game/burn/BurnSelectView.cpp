#include "scenes/game/burn/BurnSelectView.h"

#include "managers/DataManager.h"
#include "model/burn/BurnModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"

using namespace warrior;

// --- the warriors ---

void BurnListSelectTable::onExit() {
    m_ticked->clear();
    FiltableWarriorList::onExit();
}

WarriorCell* BurnListSelectTable::rowFor(TableView* table, WarriorCurInfo* warrior) {
    auto row = table->reuseOrCreate<WarriorListCellSelect>();
    if (!row) return nullptr;
    row->setDelegate(this);
    row->setWarrior(warrior);
    row->setSelected(m_ticked->contains(warrior));
    return row;
}

void BurnListSelectTable::setSelectedCell(WarriorCell*, WarriorCell* tapped, bool) {
    WarriorCurInfo* warrior = tapped->getWarrior();
    if (m_ticked->contains(warrior))
        m_ticked->remove(warrior);
    else if (models()->getBurnModel()->getBurnNum() + m_ticked->count() < BurnModel::kSlots)
        m_ticked->add(warrior);
    else
        tip("$LianhuaHeroEnough");
    tapped->setSelected(m_ticked->contains(warrior));
}

// --- the picker ---

bool BurnSelectView::initWithFilter(WarriorFilterDelegate* filter) {
    constexpr float kTabsHeight = 90;
    constexpr TabLook kTabs{"SN_ui/all/all_btn_fenye_lan_up.png", "SN_ui/all/all_btn_fenye_lan.png", 12, 0,
                            21};
    if (!PickerScreen::init()) return false;
    const Size whole = hostSize(m_pContainer);
    m_pContainer->setContentSize({whole.width, whole.height - kTabsHeight});
    const Size size = shortened(m_pContainer).size;
    m_warriors = BurnListSelectTable::create(size);
    m_warriors->setFilter(filter);
    m_souls = SoulSelectTable::create(size);
    m_souls->setMultiSelect(true);
    addTabs(m_pTabContainer, m_pContainer, kTabs,
            {{m_warriors, "SN_ui/liebiao/hero_lb_wenzi_yingxiong.png"},
             {m_souls, "SN_ui/liebiao/hero_lb_wenzi_hunpo.png"}},
            this);

    whenTapped(m_pMenuSoul, this, &BurnSelectView::showCallBack);
    whenTapped(m_pCloseButton, this, &BurnSelectView::closeCallBack);
    whenTapped(m_pBtnBurn, this, &BurnSelectView::burnCallBack);
    showIf(m_pBurnTips, true);
    hideAll(m_pFontEquips);
    return true;
}

void BurnSelectView::SelectTabAtIndex(DTabView*, unsigned index) {
    constexpr unsigned kSouls = 1;
    showIf(m_pMenuSoul, index == kSouls);
}

void BurnSelectView::confirm() {
    if (!m_delegate) return;
    if (!m_warriors->getSelecteMore()->empty())
        m_delegate->setSelectedWarriorMore(m_warriors->getSelecteMore(), BurnModel::kHeroWarrior);
    else if (!m_souls->getSelecteMore()->empty())
        m_delegate->setSelectedWarriorMore(m_souls->getSelecteMore(), BurnModel::kHeroSoul);
}

void BurnSelectView::cancel() {
    if (m_delegate) m_delegate->setSelectedWarrior(nullptr);
}

// --- all souls of one colour ---

uint32_t BurnSelectView::chosenColour() const {
    for (uint32_t colour = 1; Node * mark : m_pSelecteds) {
        if (mark && mark->isVisible()) return colour;
        ++colour;
    }
    return 0;
}

void BurnSelectView::burnCallBack() {
    const uint32_t colour = chosenColour();
    if (!colour) return;
    const auto* any = models()->getWarriorModel()->getSouls()->find<SoulInfo>([colour](const SoulInfo* soul) {
        return uint32_t(soul->getColorGrade()) == colour && soul->getNum() >= soulsToRecruit(soul);
    });
    if (!any) return tip("HeroRefineTip2");
    DMessageBox::showMessageBox(tr("HeroRefineTip1"), {this, &BurnSelectView::doConfirm});
}

void BurnSelectView::doConfirm(MessageType answer, DMessageBox*) {
    if (answer == kMessageTypeOk && chosenColour()) gameServer()->burnSoulList(chosenColour());
}
