/*
 * Shows the line-up of another player for viewing alone: a strip of heads chooses a warrior, whose
 * card, values, skills, equipment and fates are drawn. On entering, it draws what it has and asks
 * the server for the line-up if that is not fresh; the answer leads to updateFormation, which
 * rebuilds the pages. A tapped head goes through setCurrentPage to updateView, and all parts read
 * the same m_formation and m_currentPage. Leaving the page drops the cards and returns to the
 * first warrior.
 */
#include "scenes/game/formation/OtherFormationView.h"

#include "managers/DataManager.h"
#include "model/skill/SkillModel.h"
#include "network/HttpClient.h"

bool OtherFormationView::init() {
    if (!DPopup::init() || !addLayout(this, "ui/ccb/formation/otherFormation")) return false;
    addPager();
    m_heads = OtherFormationListView::create([this](unsigned index) { setCurrentPage(index); });
    m_pWarriorListContainer->addChild(m_heads);
    disableBoxes();
    return true;
}

/// Only the heads turn its pages.
void OtherFormationView::addPager() {
    m_pager = DPageView::create(this, hostSize(m_pWarriorInfoContainer));
    m_pager->setScrollEnabled(false);
    m_pager->setFade(false);
    m_pWarriorInfoContainer->addChild(m_pager);
}

// The boxes are the same kind as on the player's own page, so their touch menus and their hints
// about enhancing have to be turned off here.
void OtherFormationView::disableBoxes() {
    for (size_t i = 0; i < kEquipSlots; ++i) {
        enableIf(m_pEquipBoxes[i]->getTouchMenu(), false);
        m_pEquipBoxes[i]->setTypeNum(int(i));
        m_pEquipBoxes[i]->setShowCanEnhance(false);
    }
    for (auto& box : m_pSkillBoxes) {
        enableIf(box->getTouchMenu(), false);
        box->setShowCanEnhance(false);
    }
}

void OtherFormationView::onEnter() {
    DPopup::onEnter();
    if (m_formation && !isFresh()) {
        // The listener is in place before the request goes out, so the answer cannot be missed.
        m_formation->listenOnScene(this, &OtherFormationView::updateFormation, "update otherformation");
        gameServer()->getOtherFormation(m_formation->getID());
    }
    // Draws at once without waiting for the answer; until fresh data comes there are no cards.
    updateFormation();
}

void OtherFormationView::onExit() {
    m_currentPage = 0;
    // The pager goes back to the first page before the cards are dropped, and then reloads so that
    // it finds none. The cache is cleared last, once the cards and heads have been given up.
    m_pager->setCurrentPage(0, false);
    m_pages.clear();
    m_pager->reloadData();
    m_heads->reset();
    DPopup::onExit();
    resources()->clearCache();
}

// --- pages ---

void OtherFormationView::updateFormation() {
    showFormations();
    updateView();
}

void OtherFormationView::showFormations() {
    m_pages.clear();
    if (!isFresh()) return;
    for (unsigned i = 0; i < m_formation->getPositions().count(); ++i) {
        auto page = OtherFormationWarriorInfoView::create(i);
        if (page) page->setWarriorInfo(m_formation->getWarriorAtIndex(i));
        // A card that could not be made still takes its place as null, so the later indices keep
        // matching the heads.
        m_pages.emplace_back(page);
    }
    m_pager->reloadData();
}

Node* OtherFormationView::cellAtIndex(DPageView*, unsigned index) {
    return index < m_pages.size() ? m_pages[index].get() : nullptr;
}

void OtherFormationView::setCurrentPage(unsigned page) {
    // The exchange stores the new page and returns the old one, so a tap on the head already
    // chosen redraws nothing.
    if (std::exchange(m_currentPage, page) != page) updateView();
}

// --- the chosen warrior ---

void OtherFormationView::updateView() {
    // Null when there is no line-up or nobody at that index; each part below then clears itself.
    const Warrior* warrior = m_formation ? m_formation->getWarriorAtIndex(m_currentPage) : nullptr;
    showProperties(warrior);
    showSkills(warrior);
    showEquipment(warrior);
    showFates(warrior);
    m_pager->setCurrentPage(int(m_currentPage), false);
    m_heads->updateView(m_formation, m_currentPage);
}

void OtherFormationView::showProperties(const Warrior* warrior) {
    // The total is read just when there is a warrior, which also means that m_formation is not
    // null.
    setLabel(m_pTotalPrice, warrior ? m_formation->getFormationTotalForce() : 0);
    setLabel(m_pPrice, warrior ? warrior->getFight() : 0);
    setLabel(m_pAttack, warrior ? warrior->getAttack() : 0);
    setLabel(m_pDefence, warrior ? warrior->getDefence() : 0);
    setLabel(m_pHp, warrior ? warrior->getHp() : 0);
    setLabel(m_pSpeed, warrior ? warrior->getSpeed() : 0);
    fill(m_pUpLevel, resources()->getUpLevel(int8_t(warrior ? warrior->getWarriorUpLv() : 0)));
}

void OtherFormationView::showSkills(const Warrior* warrior) {
    // The boxes are emptied first, so an absent warrior leaves no skills of the previous one
    // behind.
    for (auto& box : m_pSkillBoxes) box->reset();
    if (!warrior) return;
    const SkillModel* skills = models()->getSkillModel();
    skill::Skill* joint = skills->getSkill(warrior->getBaseInfo()->getSpSkillId());
    m_pSkillBoxes[0]->updateView(skills->getSkill(warrior->getBaseInfo()->getSkillId()),
                                 int8_t(warrior->getSlv()));
    // The level of the joint skill comes from the line-up, while that of his own skill comes from
    // the warrior.
    m_pSkillBoxes[1]->updateView(joint, int8_t(m_formation->getSpecialSkillLv(joint)));
}

void OtherFormationView::showEquipment(const Warrior* warrior) {
    auto* position = warrior ? m_formation->getPositionInfoByIndex(uint8_t(m_currentPage)) : nullptr;
    for (size_t i = 0; i < kEquipSlots; ++i) {
        // Slot i holds the type that lies i after the weapon, so slot 0 is the weapon.
        const auto type = equip::EquipType(equip::kEquipTypeWeapon + i);
        auto* piece =
            position ? m_formation->getEquipInfoByPidAndType(position->iId, type, equip::kEquipToTypeHero)
                     : nullptr;
        // Filled with nothing, a box would tell what the viewer's own bag has for it.
        piece ? m_pEquipBoxes[i]->setEquipInfo(piece, 0, equip::kEquipTypeALL) : m_pEquipBoxes[i]->reset();
        // The sign for an empty slot shows exactly where the box was reset.
        showIf(m_pEquipNones[i], !piece);
    }
}

void OtherFormationView::showFates(const Warrior* warrior) {
    for (size_t i = 0; i < kFateSlots; ++i) {
        auto* fate = warrior ? warrior->getBaseInfo()->getFateArray()->at<warrior::FateInfo>(i) : nullptr;
        // The result serves as an index: false shows the plain label, true the highlighted one,
        // and -1 hides both where there is no fate.
        showOnly({m_pFates[i], m_pFateHighlights[i]}, fate ? m_formation->checkFateActivated(fate) : -1);
        if (!fate) continue;
        // Both labels get the name, whichever of them is visible.
        setLabel(m_pFates[i], fate->fateName);
        setLabel(m_pFateHighlights[i], fate->fateName);
    }
}
