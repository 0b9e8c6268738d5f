/*
 * Lays out a line-up and draws whichever position is chosen in the bar. A subclass supplies the
 * positions, and its updateInfo is expected to fill the panes through the show functions here. The
 * chosen page, the choice between warriors and pets, and the shown group of slots together decide
 * what is visible. initWithBar has to succeed first, because it sets up the bar, the pager and the
 * voice that the rest relies on. After that, updateFormation rebuilds the cards and redraws, while
 * turnTo just redraws.
 */
#include "scenes/game/formation/LineUpPage.h"

#include "core/Log.h"
#include "model/warrior/WarriorModel.h"

using namespace warrior;

namespace {

// Marks the delayed call of enableTabs, so that onExit can cancel it.
constexpr int kTabTag = 1;
constexpr eng::Color3 kActiveFate{73, 30, 12}, kOtherFate{255, 255, 255};

}  // namespace

bool LineUpPage::initWithBar(PositionBar* bar, bool showsEquipment) {
    if (!bar || !DLayer::init() ||
        !addLayout(this, "SN_ui/ccb/sn_zhenrong/SN_zhujiemian", {petHeroBoxLoader()}))
        return false;
    m_bar = bar;
    m_bar->setDelegate(this);
    m_pWarriorListContainer->addChild(m_bar);
    addPager();
    setUpSlots();
    m_voice = WarriorVoice::addTo(this, m_pHorn);
    whenTapped(m_pEquipMenu, this, &LineUpPage::equipViewShowCallBack);
    whenTapped(m_pAlchemyMenu, this, &LineUpPage::alchemyViewShowCallBack);
    whenTapped(m_pPetBtn, this, &LineUpPage::onPetBtnCall);
    // This must agree with m_showsPets, which starts as false.
    showEither({m_pWarriorBox, m_pPetBtnTxt}, {m_pPetBox, m_pWarBtnTxt}, true);
    // The group has to be set before enableTabs, which reads it to decide which tab can be tapped.
    m_shownSlots = showsEquipment ? SlotSwitch::kEquipment : SlotSwitch::kPills;
    m_slots.settle(m_shownSlots);
    enableTabs();
    return true;
}

/// Only the bar turns its pages.
void LineUpPage::addPager() {
    m_pager = DPageView::create(this, hostSize(m_pWarriorInfoContainer));
    m_pager->setContentOffset({});
    m_pager->setScrollEnabled(false);
    m_pager->setFade(false);
    m_pWarriorInfoContainer->addChild(m_pager);
}

void LineUpPage::setUpSlots() {
    // The sign gives the side: the equipment boxes get 300 and the fates and skills get -300. The
    // pills alternate, with -300 for even indices and 300 for odd ones.
    constexpr float kWay = 300;
    for (size_t i = 0; i < kEquipSlots; ++i) {
        m_pEquipBoxes[i]->setTypeNum(int(i));
        m_pPetEquipBoxes[i]->setTypeNum(int(i));
        m_pPetHeroBoxes[i]->setTypeNum(int(i));
        m_slots.add(SlotSwitch::kEquipment, m_pEquipBoxes[i], kWay);
    }
    for (Node* node : NodeList{m_pYuanFen, m_pSkillBoxes[0], m_pSkillBoxes[1]})
        m_slots.add(SlotSwitch::kEquipment, node, -kWay);
    for (size_t i = 0; i < kPillSlots; ++i) {
        // Pill types count from 1, so box 0 gets type 1 and box 7 gets type 8.
        m_pAlchemyBoxes[i]->setAlchemyType(alchemy::AlchemyType(i + 1));
        m_slots.add(SlotSwitch::kPills, m_pAlchemyBoxes[i], i % 2 ? kWay : -kWay);
    }
}

void LineUpPage::onExit() {
    // The page may be left in the middle of a slide, when both tabs are disabled. As the delayed
    // call is cancelled, the slots are settled and the tabs enabled here; otherwise neither tab
    // could be tapped on return.
    stopActionByTag(kTabTag);
    m_slots.settle(m_shownSlots);
    enableTabs();
    DLayer::onExit();
}

// --- positions ---

void LineUpPage::updateFormation() {
    // The cards come first, because updateView turns the pager to one of them.
    showFormations();
    updateView();
    if (m_pPartnerNode->isVisible()) partnerViewUpdate();
}

void LineUpPage::showFormations() {
    const unsigned count = positionCount();
    // Resizing keeps the cards that are already there, so a new position adds a pair and a lost
    // one drops its pair from the end.
    m_warriorCards.resize(count);
    m_petCards.resize(count);
    for (unsigned i = 0; i < count; ++i) {
        formation::PositionInfo* position = positionAt(i);
        createOnce(m_warriorCards[i])->setPositionInfo(position);
        createOnce(m_petCards[i])->setPositionInfo(position);
        showCards(i, position);
    }
    // The line-up may have shrunk: with 3 positions left, page 5 becomes 2. With none the page is
    // 0, as count - 1 would wrap around.
    m_currentPage = uint8_t(std::min<unsigned>(m_currentPage, count ? count - 1 : 0));
    // The pager reads the cards through cellAtIndex, so it reloads once they are all filled.
    m_pager->reloadData();
}

void LineUpPage::updateView() {
    updateInfo();
    m_pager->setCurrentPage(m_currentPage, false);
    m_bar->updateView();
    updateFates();
}

// The page is stored before the redraw, since currentPosition depends on it. The voice of the
// warrior who was shown before is cut off.
void LineUpPage::turnTo(uint8_t page) {
    m_currentPage = page;
    updateView();
    stopHeroSound();
}

Node* LineUpPage::cellAtIndex(DPageView*, unsigned index) {
    // One bound serves both kinds of card, because showFormations gives the two vectors the same
    // size.
    if (index >= m_warriorCards.size()) return nullptr;
    return m_showsPets ? static_cast<Node*>(m_petCards[index].get()) : m_warriorCards[index].get();
}

void LineUpPage::onPetBtnCall() {
    eng::log("m_pPetBtn click");
    // The flag is flipped before anything else, as showPills and cellAtIndex read it further down.
    m_showsPets = !m_showsPets;
    showEither({m_pWarriorBox, m_pPetBtnTxt}, {m_pPetBox, m_pWarBtnTxt}, !m_showsPets);
    // While the partners or the sword stand in place of the positions, the tap also chooses the
    // first position.
    if (!m_pFormationNode->isVisible()) setCurrentPage(0);
    showPills();
    // cellAtIndex now returns the other kind of card, so the pager has to ask again.
    m_pager->reloadData();
    updateInfo();
}

// --- whoever stands there ---

void LineUpPage::showGems(const GemStore::GemStoreFormationInfo* gems) {
    for (size_t i = 0; i < m_pGemContainers.size(); ++i) {
        // A gem id of 0 marks an empty place, and its container gets no icon.
        const uint32_t gem = gems ? gems->getGemIds()[i] : 0;
        fill(m_pGemContainers[i], gem ? resources()->getItemIcon30P(int(gem)) : nullptr);
    }
}

// The part that warriors and pets share. A null kind hides the labels and the bars and sets the
// grade to 0.
void LineUpPage::showKind(const UnitBaseInfo* kind, unsigned level) {
    showIf({m_pLevel, m_pName, m_pPrice}, kind);
    m_pWarriorGradeBg->setWarriorGrade(kind ? kind->getColorGrade() : 0);
    if (!kind) return hideAll(m_bars);
    // The bar of the level fills up anew.
    for (auto& bar : m_bars) bar->setPercent(0, 0);
    setLabel(m_pName, kind->getWarriorName());
    setLabel(m_pLevel, level);
}

// `isActive` may be empty together with a null kind, as showFates calls it just for a fate that
// exists.
void LineUpPage::showWarriorKind(WarriorBaseInfo* kind, unsigned level,
                                 const std::function<bool(const FateInfo*)>& isActive) {
    showKind(kind, level);
    showFates(kind, isActive);
    m_pWarriorTypeMark->setWarriorInfo(kind);
    showIf({m_pUpLevelNode, m_pZizhiBg}, kind);
    showEither(m_pFateEnable, m_pFateDisable, kind);
    for (Node* button : NodeList{m_pQuickEquip, m_pChangeHero, m_pMenuAvatar, m_pDuanZao, m_pFateMenu})
        enableIf(button, kind);
}

// All positions share these labels and boxes, so an empty position has to clear them or the values
// of the previous warrior would stay.
void LineUpPage::showNoWarrior() {
    showWarriorKind(nullptr, 0, nullptr);
    for (Node* label : NodeList{m_pAttack, m_pDefence, m_pHp, m_pSpeed}) setLabel(label, 0);
    for (auto& box : m_pSkillBoxes) box->reset();
    for (auto& box : m_pEquipBoxes) box->reset();
    for (auto& box : m_pAlchemyBoxes) box->reset(0);
}

void LineUpPage::showFates(const WarriorBaseInfo* kind,
                           const std::function<bool(const FateInfo*)>& isActive) {
    for (size_t i = 0; i < m_pFates.size(); ++i) {
        const FateInfo* fate = kind ? kind->getFateArray()->at<FateInfo>(i) : nullptr;
        // The test for a fate comes first, so `isActive` is not called with null, nor at all when
        // there is no warrior.
        const bool active = fate && isActive(fate);
        showIf(m_pFates[i], fate);
        showIf(m_pFateHighlights[i], active);
        if (!fate) continue;
        setLabel(m_pFates[i], fate->fateName);
        tint(m_pFates[i], active ? kActiveFate : kOtherFate);
    }
}

// Unlike showWarriorKind, this needs a kind that is not null; an empty position goes to showNoPet.
void LineUpPage::showPetKind(const PetBaseInfo* kind, unsigned level, bool hasSecondTalent) {
    showKind(kind, level);
    hideAll({m_pUpLevelNode});
    // Without the second talent its id is 0. A box whose lookup finds no talent is hidden.
    const uint32_t talents[] = {kind->getTalentId(), hasSecondTalent ? kind->getTalentId1() : 0};
    for (size_t i = 0; i < m_pPetTianfuBoxes.size(); ++i) {
        const TalentInfo* talent = warriors()->getTalentInfoById(talents[i]);
        showIf(m_pPetTianfuBoxes[i], talent);
        if (talent) setLabel(m_pPetTianfuTxts[i], "%s:%s", talent->talentName, talent->talentDesc);
    }
}

void LineUpPage::showNoPet() {
    showKind(nullptr, 0);
    hideAll({m_pUpLevelNode});
    hideAll(m_pPetTianfuBoxes);
    for (Node* label : NodeList{m_pPetAttack, m_pPetDefence, m_pPetHp}) setLabel(label, 0);
    // The function can be empty here, because a null pet opens no slot and so nothing calls it.
    showPetSlots(nullptr, nullptr);
}

void LineUpPage::showPetSlots(const PetBaseInfo* pet, const std::function<void(size_t)>& fillSlot) {
    for (size_t i = 0; i < kEquipSlots; ++i) {
        auto type = pet ? pet->getEquipTypeArray()->at<eng::Integer>(i) : nullptr;
        // A slot is open when the pet has a type above 0 for it. Types 1, 2, 0, 3 would lock the
        // third slot alone, both its equipment box and its hero box.
        const bool isOpen = type && type->get() > 0;
        m_pPetEquipBoxes[i]->setLock(!isOpen);
        m_pPetHeroBoxes[i]->setLock(!isOpen);
        if (isOpen) {
            fillSlot(i);
        } else {
            m_pPetEquipBoxes[i]->reset();
            m_pPetHeroBoxes[i]->reset();
        }
    }
}

// --- equipment or pills ---

void LineUpPage::slideTo(SlotSwitch::Group slots) {
    // The new group is stored at once, so showsEquipment already answers for the coming state
    // while the slide runs.
    m_shownSlots = slots;
    m_slots.slideTo(slots);
    // While pets are shown, the pills must stay hidden whatever the slide does with them.
    if (m_showsPets) showPills();
    // Both tabs are disabled until the slide ends, so a second slide cannot be started by a tap in
    // between. enableTabs then frees the other one.
    for (Node* tab : NodeList{m_pEquipMenu, m_pAlchemyMenu}) enableIf(tab, false);
    // The group doubles as an index into this list, so the order of the tabs must match the order
    // of the groups.
    selectOnly({m_pEquipMenu, m_pAlchemyMenu}, slots);
    callAfter(this, SlotSwitch::kSeconds, &LineUpPage::enableTabs, kTabTag);
}

/// The other one can be tapped.
void LineUpPage::enableTabs() {
    enableIf(m_pEquipMenu, !showsEquipment());
    enableIf(m_pAlchemyMenu, showsEquipment());
    selectOnly({m_pEquipMenu, m_pAlchemyMenu}, m_shownSlots);
}

/// They belong to the warrior, but need not stand in his box.
void LineUpPage::showPills() {
    // When one of these conditions changes, this has to be worked out again, as onPetBtnCall and
    // showPart do.
    const bool isShown = !showsEquipment() && !m_showsPets && m_pFormationNode->isVisible();
    for (AlchemyBox* box : m_pAlchemyBoxes) showIf(box, isShown);
}

// --- partners and sword ---

void LineUpPage::showPart(int part) {
    // The part is an index into this list: 0 for the positions, 1 for the partners, 2 for the
    // sword. The tabs belong to the positions alone.
    showOnly({m_pFormationNode, m_pPartnerNode, m_pNewNode}, part);
    showIf({m_pEquipMenu, m_pAlchemyMenu}, part == 0);
    showPills();
}

Size LineUpPage::fateListSize() const {
    constexpr float kWidth = 370;
    const float height =
        m_pRiravuFateListTopContainer->getPositionY() - m_pRiravuFateListContainer->getPositionY();
    // Half of the missing screen height is taken off, cut to a whole number. With markers 500
    // apart and a shortfall of 75, 37.5 becomes 37 and the list is 463 high.
    return {kWidth, height - std::trunc(heightShortfall() / 2)};
}

void LineUpPage::showPartnerView(bool show) {
    showPart(show ? 1 : 0);
    if (show) partnerViewUpdate();
}

void LineUpPage::showSword(sword::UserInfo* sword) {
    showPart(sword ? 2 : 0);
    if (!sword) return;
    // The view is kept in m_swordView and gets the new data each time the sword is shown.
    createOnce(m_swordView)->setInfo(sword);
    lodge(m_pNewNode, m_swordView);
}

void LineUpPage::showPartner(size_t index, WarriorCurInfo* partner, WarriorBoxState state,
                             unsigned unlockLevel) {
    // The cell is made when its place is first filled and then reused, so a later call has to set
    // all of its contents again.
    Ref<FormationListViewCell>& cell = m_partnerCells[index];
    if (!cell) {
        cell = eng::create<FormationListViewCell>();
        setChildrenTouchDisable(cell);
    }
    cell->setWarriorInfo(partner);
    cell->setUnLockInfo(unlockLevel);
    cell->setWarriorBoxState(state);
    cell->showWarriorName(partner);
    fill(m_pPartners[index], cell);
}

void LineUpPage::showPartnerBonus(unsigned attack, unsigned defence, unsigned hp) {
    setLabel(m_pPartnerAddAttack, attack);
    setLabel(m_pPartnerAddDefence, defence);
    setLabel(m_pPartnerAddHp, hp);
}
