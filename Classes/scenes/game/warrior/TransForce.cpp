/*
 * Shows what an heir would gain from a chosen giver in each of two modes, and sends the transfer
 * to the server. Heir and giver are set separately, and a change of either recomputes the same
 * preview. The mode is an index shared by the table of items and shares, the buttons and the label
 * groups, so their orders must agree. Nothing is transferred here: the page computes only the
 * preview, and a successful answer leads to the settle view.
 */
#include "scenes/game/warrior/TransForce.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/skill/SkillModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/warrior/WarriorSelectPopup.h"

using namespace warrior;

namespace {

/// What a way of passing growth on takes, and the shares that arrive.
struct Mode {
    const char* item;
    // Parts of the giver's total, where 1 is all of it. The experience part is used for skill
    // experience as well.
    double experience, pills;

    uint32_t itemId() const { return configUnsigned(item); }
};
constexpr Mode kModeTable[] = {{"ITEM_CHUANGONGDAN1", 0.8, 0.4}, {"ITEM_CHUANGONGDAN2", 1, 0.5}};

uint32_t share(uint32_t whole, double part) {
    // The fraction is cut off, not rounded: 0.8 of 101 gives 80, and half of 5 gives 2.
    return uint32_t(whole * part);
}

/// The level that he would reach.
uint32_t levelWith(const WarriorCurInfo& heir, uint32_t experience) {
    // The experience goes to a scratch warrior with the same id, so the level is worked out by the
    // usual rules while the heir himself stays unchanged.
    auto grown = WarriorCurInfo::create(heir.getWid());
    grown->addExp(int32_t(heir.getWarriorExp() + experience));
    return grown->getWarriorLv();
}

}  // namespace

void TransForceHead::setWarriorInfo(const WarriorCurInfo* warrior) {
    if (!warrior) return m_card.reset();
    m_card.show(warrior, resources()->getWarriorIcon50PForDetail(int(warrior->getAvatarId())));
}

// --- the page ---

bool TransForceView::init() {
    if (!WarriorPage::init() ||
        !addLayout(this, "ui/ccb/warrior/transForce", {loaderOf<TransForceHead>("TransForceHead")}))
        return false;
    // The number given with each button comes back as the sender's tag in submitCallBack, where it
    // picks the row of kModeTable.
    for (int mode = 0; DButton * button : m_pSubmitButtons)
        whenTapped(button, this, &TransForceView::submitCallBack, mode++);
    // The page stands on the screen's lower edge, the list in its middle.
    m_picker->setPositionY(-heightShortfall() / 2);
    m_pTo->setWarriorInfo(nullptr);
    // This is harmless before a warrior is set, since updateTransForceExp returns early without
    // one.
    updateTransForceFrom();
    return true;
}

void TransForceView::onEnter() {
    WarriorPage::onEnter();
    models()->getItemModel()->observeOnScene(this, &TransForceView::updateItems, "update itemNum");
}

void TransForceView::onExit() {
    m_picker->close();
    // The page is kept and shown again, so the giver is dropped here; otherwise the next heir
    // would start with the last one's choice.
    setFromWarriorID(0);
    WarriorPage::onExit();
}

void TransForceView::updateWarriorInfo() {
    m_pTo->setWarriorInfo(m_warrior);
    updateTransForceExp();
}

void TransForceView::updateItems() {
    for (int mode = 0; mode < kModes; ++mode) {
        const uint32_t item = kModeTable[mode].itemId();
        auto& box = m_pItemBoxes[mode];
        fill(box->getContainer(), resources()->getItemIcon40P(int(item)));
        setLabel(box->getName(), models()->getItemModel()->getItemName(item));
        // The box shows the price, one item per transfer, while m_pItemCounts shows how many the
        // player holds.
        setLabel(box->getCount(), "X%d", 1);
        setLabel(m_pItemCounts[mode], itemsHeld(item));
    }
}

void TransForceView::updateTransForceFrom() {
    showIf(m_pSelectFrom, !m_fromWarrior);
    lodge(m_pSelectFrom, m_fromWarrior ? nullptr : resources()->getUIAnimate("trans_add_button"));
    m_pFrom->setWarriorInfo(m_fromWarrior);
    updateTransForceExp();
}

void TransForceView::updateTransForceExp() {
    if (!m_warrior || !m_warrior->getBaseInfo()) return;
    // With no giver all three totals are 0, so the labels show no gain and the heir's own levels.
    // A giver with 1000 experience, 300 skill experience and 9 pills yields 800, 240 and 3 in the
    // first mode, and 1000, 300 and 4 in the second.
    const uint32_t experience = m_fromWarrior ? m_fromWarrior->getWarriorExp() : 0;
    const uint32_t skill = m_fromWarrior ? m_fromWarrior->getSexp() : 0;
    const uint32_t pills = m_fromWarrior ? m_fromWarrior->getDevelopItemNum() : 0;
    for (int i = 0; i < kModes; ++i) {
        const Mode& mode = kModeTable[i];
        const uint32_t gained = share(experience, mode.experience);
        setLabel(m_experience[i], gained);
        setLabel(m_levels[i], levelWith(*m_warrior, gained));
        setLabel(m_skillLevels[i], models()->getSkillModel()->getSkillLevelByExp(
                                       m_warrior->getBaseInfo()->getSkillId(),
                                       m_warrior->getSexp() + share(skill, mode.experience)));
        setLabel(m_pills[i], share(pills, mode.pills));
    }
}

void TransForceView::onBackKey() {
    if (!m_picker->close()) closeCallBack();
}

// --- who gives ---

void TransForceView::selectCallBack() {
    if (!m_warrior) return;
    // The filter leaves out the heir, who cannot give to himself.
    auto picker = WarriorSelectPopup::create(eng::make<TransForceWarriorFilter>(m_warrior->getWid()));
    picker->m_delegate = this;
    picker->setSelectedWarrior(m_fromWarrior);
    m_picker->show(picker);
}

void TransForceView::setSelectedWarrior(WarriorCurInfo* warrior) {
    // A null choice keeps the present giver.
    if (warrior) setFromWarriorID(warrior->getWid());
}

void TransForceView::setFromWarriorID(uint32_t warriorId) {
    // The giver is followed too, so his head and the preview are redrawn when his record changes.
    showRecord(m_fromWarrior, warriors()->getWarriorCurInfoByWID(warriorId), this,
               &TransForceView::updateTransForceFrom, "update warriorInfo");
}

// --- the transfer ---

void TransForceView::submitCallBack(Object* sender) {
    if (!m_warrior) return;
    const int mode = tagOf(sender);
    const uint32_t item = kModeTable[mode].itemId();
    // The checks run from heir to item to giver, and the first that fails decides which message
    // appears.
    if (m_warrior->checkLevelLimit()) return tip("WarriorIsMaxLevel");
    if (itemsHeld(item) == 0) return postToGame("not enough items", eng::Integer::create(int32_t(item)));
    // The picker's filter already demands level 2, but setFromWarriorID can set a giver without
    // it, and the record may have changed since the choice.
    if (!m_fromWarrior || m_fromWarrior->getWarriorLv() <= 1) return tip("selectWarrior");
    // The request counts modes from 1, so the first button, tagged 0, sends 1.
    gameServer()->inheritWarrior(m_fromWarrior->getWid(), m_warrior->getWid(), unsigned(mode + 1),
                                 {this, &TransForceView::onTransferred});
}

void TransForceView::onTransferred(const Json::Value&, const Json::Value& answer) {
    // The answer may arrive after the page has left the scene, and then no settle view is opened.
    if (succeeded(answer) && isRunning() && m_delegate)
        m_delegate->showInfoView(kTransSettleView, m_warrior, nullptr);
}
