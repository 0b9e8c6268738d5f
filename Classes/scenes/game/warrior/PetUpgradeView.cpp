/*
 * Runs the page on which a pet gains levels from items and other pets are fed to it. The chosen
 * pets are kept twice, as pictures in the four boxes and as ids in the selection of `refinery()`,
 * and the two have to change together. Slots are filled by hand through the picker or by
 * `onAutoClick`, whose answer comes as the event that `onAutoList` hears. `onUpClick` burns the
 * selection, after a question if one is needed, and `resetAfterBurn` clears boxes and selection on
 * "burn_icon_update".
 */
#include "scenes/game/warrior/PetUpgradeView.h"

#include "model/burn/BurnModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/burn/BurnPetSelectView.h"

using namespace warrior;

bool PetUpgradeView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_chongwu/SN_chongwu_new")) return false;
    whenTapped(m_pCloseButton, this, &PetUpgradeView::closeCallBack);
    whenTapped(m_pBtnAuto, this, &PetUpgradeView::onAutoClick);
    whenTapped(m_pBtnUp, this, &PetUpgradeView::onUpClick);
    warriors()->getPetUpgradeItemsInfo(m_items);
    addItems<PetUpgradeItemCell>(m_pTableNode);
    // The slot number, 0 to 3, goes with the touch target for `onIconClick` to read back. The
    // box's own tag is something else: the id of the pet in it.
    for (int slot = 0; auto& box : m_pIcons)
        whenTapped(box->getTouchEvent(), this, &PetUpgradeView::onIconClick, slot++);
    showIf(m_pUpLevelNode, false);
    // The page stands on the screen's lower edge, the list in its middle.
    m_picker->setPositionY(-heightShortfall() / 2);
    return true;
}

void PetUpgradeView::onEnter() {
    // With no shown pet, the first `updateUpgrade` sets the bar directly instead of flashing it.
    m_shownPet = nullptr;
    FeedingPage::onEnter();
    game()->setNavigatorVisable(false);
    fitScrollView(m_pScrollView);
    refinery()->observeOnScene(this, &PetUpgradeView::resetAfterBurn, "burn_icon_update");
    refinery()->listenOnScene(this, &PetUpgradeView::onAutoList, "burn_autolist");
}

void PetUpgradeView::onExit() {
    m_picker->close();
    game()->setNavigatorVisable(true);
    FeedingPage::onExit();
}

void PetUpgradeView::onBackKey() {
    if (!m_picker->close()) closeCallBack();
}

// --- the pet ---

void PetUpgradeView::updateWarriorInfo() {
    const PetBaseInfo* base = m_warrior->getBaseInfo();
    fill(m_pContainer, resources()->getPetIcon(int(m_warrior->getWid()), 0.8f, false));
    m_pWarriorGradeBg->setWarriorGrade(base->getColorGrade());
    setLabel(m_pName, base->getWarriorName());
    setLabel(m_pLevel, m_warrior->getWarriorLv());
    setLabel(m_pUpLevel, 0);
    showProgress(m_bars);

    // Called for its effect, as the result is dropped, so it stays ahead of the figures read
    // below.
    m_warrior->computeWarriorProps();
    setLabel(m_pFight, m_warrior->computeWarriorForce());
    setLabel(m_pAttackLabel, m_warrior->getAttack());
    setLabel(m_pDefenceLabel, m_warrior->getDefence());
    setLabel(m_pHpLabel, m_warrior->getHp());
    setLabel(m_pAddAttackLabel, "+%d", int(base->getBasicAttackAdd()));
    setLabel(m_pAddDefenceLabel, "+%d", int(base->getBasicDefenceAdd()));
    setLabel(m_pAddHpLabel, "+%d", int(base->getBasicHpAdd()));
    updateUpgrade();
}

void PetUpgradeView::updateUpgrade() {
    const PetBurnUpInfo* upgrade = warriors()->getPetBurnUpInfo(m_warrior->getColorGrade());
    // Without an upgrade row `needed` is 0: the bar stays empty, both buttons are off, and the
    // second talent counts as awake.
    const uint32_t exp = m_warrior->getPetUpExp(), needed = upgrade ? upgrade->requiredExp : 0;
    // The test for 0 avoids a division by zero, and the cap holds surplus experience at a full
    // bar: 30 of 120 gives 0.25, 150 of 120 gives 1.
    const float share = needed ? std::min(1.f, float(exp) / float(needed)) : 0;
    // Flashes only when the same pet's experience has changed. Another pet sets the bar at once,
    // and an unchanged one leaves it alone, so that a mere redraw doesn't flash.
    if (m_shownPet == m_warrior && exp != m_shownUpExp)
        m_pProgress->setPercentWithFlash(share, 0.5f, 0, true);
    else if (m_shownPet != m_warrior)
        m_pProgress->setPercent(share, 0);
    m_shownPet = m_warrior;
    m_shownUpExp = exp;
    setLabel(m_pProTxt, "%d/%d", exp, needed);
    enableIf(m_pBtnUp, exp < needed);
    enableIf(m_pBtnAuto, exp < needed);
    showTalents(exp >= needed);
}

void PetUpgradeView::showTalents(bool isUpgraded) {
    const PetBaseInfo* base = m_warrior->getBaseInfo();
    for (size_t i = 0; uint32_t id : {base->getTalentId(), base->getTalentId1()}) {
        const TalentInfo* talent = warriors()->getTalentInfoById(id);
        setLabel(m_pDes[i], talent ? eng::format("%s:%s", talent->talentName, talent->talentDesc) : "");
        // The first talent is active whenever it exists, the second only once the experience is
        // full.
        showIf(m_pActive[i], talent && (i == 0 || isUpgraded));
        ++i;
    }
}

const UpgradeItemInfo* PetUpgradeView::findItem(uint32_t itemId) const {
    return warriors()->getPetUpgradeItemInfoById(itemId);
}

void PetUpgradeView::request(PetCurInfo* pet, uint32_t itemId, uint32_t count, const AnswerCallback& answer) {
    gameServer()->upgradePet(pet->getNid(), itemId, count, answer);
}

void PetUpgradeView::sortAnew(PetCurInfo* pet) {
    warriors()->checkPetOrder(pet);
}

// --- the slots ---

void PetUpgradeView::onIconClick(Object* sender) {
    // Kept beyond this call, as `setSelectedWarrior` fills this slot when the picker answers.
    m_slot = size_t(tagOf(sender));
    auto& box = m_pIcons[m_slot];
    if (!box->getBurnData()) return showWarriorSelectList();
    refinery()->removeFromList(uint32_t(box->getTag()), BurnModel::kBurnTypePet);
    box->updateBurnItem(nullptr);
}

void PetUpgradeView::showWarriorSelectList() {
    if (!m_warrior) return;
    auto picker = m_picker->kept<BurnPetSelectView>();
    picker->setDelegate(this);
    picker->setSelectLimit(kSlots);
    picker->setFedPet(m_warrior->getNid());
    picker->leaveBarHidden();
    m_picker->show(picker);
}

void PetUpgradeView::setSelectedWarrior(PetCurInfo* pet) {
    // A pet can't be its own food, and a slot past the last means that there is no room left.
    if (!pet || pet == m_warrior || m_slot >= kSlots) return;
    auto& box = m_pIcons[m_slot];
    box->updateBurnItem(drop::Drop::create(pet));
    box->setTag(int(pet->getNid()));
    refinery()->addToList(pet->getNid(), BurnModel::kBurnTypePet);
}

void PetUpgradeView::setSelectedWarriorMore(eng::Array* pets) {
    if (!pets) return;
    // The slot that was tapped comes first.
    for (size_t next = 0, i = 0; i < pets->count(); ++i) {
        while (m_slot < kSlots && m_pIcons[m_slot]->getBurnData()) m_slot = next++;
        // With slot 2 tapped and all slots empty, the first pet goes to 2 and the next ones to 0,
        // 1 and 3. A fifth finds `m_slot` at 4 and is turned away.
        setSelectedWarrior(pets->at<PetCurInfo>(i));
    }
}

void PetUpgradeView::emptySlots() {
    // Clears the pictures only; the selection in `refinery()` stays.
    for (auto& box : m_pIcons) box->updateBurnItem(nullptr);
}

void PetUpgradeView::resetAfterBurn() {
    emptySlots();
    refinery()->reset();
}

void PetUpgradeView::onAutoClick() {
    refinery()->getAutoPetList(kSlots, m_warrior ? m_warrior->getNid() : 0);
}

void PetUpgradeView::onAutoList() {
    emptySlots();
    // Filling a slot writes to the selection.
    const Ref<eng::Dictionary> chosen = refinery()->getPetDict()->copy();
    m_slot = 0;
    for (auto* pet : chosen->each<PetCurInfo>()) {
        setSelectedWarrior(pet);
        // Moves on even if the pet was turned away, which leaves that slot empty.
        ++m_slot;
    }
}

// --- feeding them to it ---

void PetUpgradeView::onUpClick() {
    if (!m_warrior) return;
    endGrowth();
    if (refinery()->getPetDict()->empty()) return tip("$LianhuaNoneHero");
    if (refinery()->willShowConfirm(BurnModel::kBurnTypePet))
        DMessageBox::showMessageBox(tr("$GoldHeroLianhua"), {this, &PetUpgradeView::confirmBurn});
    else
        refinery()->doPetUpBurn(m_warrior->getNid());
}

void PetUpgradeView::confirmBurn(MessageType answer, DMessageBox*) {
    // The page may have closed while the question was open, so its state is checked anew.
    if (answer == kMessageTypeOk && isRunning() && m_warrior) refinery()->doPetUpBurn(m_warrior->getNid());
}
