/*
 * Draws another player's line-up on the page layout shared with LineUpPage, with what could change
 * it hidden or switched off. The base class runs the page and calls back here for positions, cards
 * and details, which are read from one FormationInfo. showOtherAndRobotFormation must hand over
 * that record first; it gives the same one to the bar and the fate list. Drawing then goes through
 * updateFormation, which waits until the record is fresh. For the chosen position updateInfo
 * branches to the warrior, the pet or an empty page.
 */
#include "scenes/game/friend/FriendFormationView.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/avatar/AvatarModel.h"
#include "model/skill/SkillModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/matrix/Matrix.h"

using namespace equip;
using formation::PositionInfo;
using otherFormation::PetPropInfo;
using otherFormation::WarriorPropInfo;
using warrior::WarriorCurInfo;

namespace {

// The result is null when the model has no dress for the warrior's dress id, so callers test it.
const avatar::AvatarBaseInfo* dressOf(const WarriorPropInfo* warrior) {
    return models()->getAvatarModel()->getAvatarBaseInfoById(warrior->getDressId());
}

}  // namespace

FriendFormationView* FriendFormationView::create(bool showsEquipment) {
    return eng::create<FriendFormationView>(&FriendFormationView::initWithSlots, showsEquipment);
}

// The bar must exist before initWithBar, which takes it over, and the layout's members are used
// after that call has succeeded.
bool FriendFormationView::initWithSlots(bool showsEquipment) {
    m_positions = eng::create<FriendFormationListView>();
    if (!initWithBar(m_positions, showsEquipment)) return false;
    m_fates = FriendRiravuFateListView::create(fateListSize());
    m_pRiravuFateListContainer->addChild(m_fates);
    whenTapped(m_pCloseButton, this, &FriendFormationView::onClose);
    showIf(m_pJiwuBox, true);
    // There is nothing to be done with what others wear.
    hideAll({m_pButtonsNode, m_pDuanZao, m_pPetButtonsNode, m_pPetQuickEquip, m_pChangePet});
    for (size_t i = 0; i < kEquipSlots; ++i) {
        m_pJiwuBoxes[i]->setTypeNum(int(i));
        // Their menus are switched off as well, since these boxes stay visible and would otherwise
        // take taps.
        enableIf(m_pJiwuBoxes[i]->getTouchMenu(), false);
    }
    // The sign that a piece can be enhanced is meant for an owner, so it is turned off for each
    // kind of box, pets and pills included.
    for (const auto* boxes : {&m_pEquipBoxes, &m_pJiwuBoxes, &m_pPetEquipBoxes})
        for (auto& box : *boxes) box->setShowCanEnhance(false);
    for (auto& box : m_pSkillBoxes) box->setShowCanEnhance(false);
    for (auto& box : m_pAlchemyBoxes) box->setShowCanEnhance(false);
    return true;
}

void FriendFormationView::onEnter() {
    LineUpPage::onEnter();
    // The page opens on the positions, even if the partners were shown when it was last left.
    showPartnerView(false);
    updateFormation();
}

void FriendFormationView::onClose() {
    if (m_delegate) m_delegate->close();
}

// Hands the record to the page, the bar and the fate list together, so that they cannot show
// different players. It does not draw: a caller whose page is already on the scene calls
// updateFormation next. The navigator hidden here is brought back by FriendFormation::close,
// unless that view has a delegate.
void FriendFormationView::showOtherAndRobotFormation(otherFormation::FormationInfo* formation) {
    game()->setNavigatorVisable(false);
    showIf(m_pCloseButton, true);
    showIf(m_pChangeFormationMenu, false);
    m_formation = formation;
    m_positions->setFormationInfo(formation);
    m_fates->setFormationInfo(formation);
}

void FriendFormationView::updateFormation() {
    // A stale or missing record leaves the page as it is; the owner calls again when the data has
    // come.
    if (m_formation && m_formation->isFresh()) LineUpPage::updateFormation();
}

// --- positions ---

unsigned FriendFormationView::positionCount() const {
    return m_formation ? unsigned(m_formation->getPositions().count()) : 0;
}

PositionInfo* FriendFormationView::positionAt(unsigned index) const {
    return m_formation ? m_formation->getPositionInfoByIndex(uint8_t(index)) : nullptr;
}

// The cards expect records of the viewer's own kind, so stand-alone ones are created from the ids
// of the other player's warrior and pet. They carry what a card shows, not the levels or the
// strength.
void FriendFormationView::showCards(unsigned index, PositionInfo* position) {
    Ref<WarriorCurInfo> figure = WarriorCurInfo::create(position->iWarriorId);
    const WarriorPropInfo* warrior = m_formation->getWarriorPropInfoByWid(position->iWarriorId);
    // The dress is copied because it can change the figure's looks. An empty position has no
    // warrior record and skips this.
    if (figure && warrior) figure->setDressId(warrior->getDressId());
    m_warriorCards[index]->setWarriorInfo(figure);

    const PetPropInfo* pet = m_formation->getPetPropInfoByNid(position->iPetId);
    // A position names its pet by the nid, while the figure is created from the wid, so the pet's
    // record is needed in between.
    m_petCards[index]->setWarriorInfo(pet ? warrior::PetCurInfo::create(pet->getWid()) : nullptr);
}

void FriendFormationView::setCurrentPage(uint8_t page) {
    showPartnerView(false);
    // The partner view is closed even when the page is the current one, since it may be lying over
    // it.
    if (page != getCurrentPage()) turnTo(page);
}

// --- the chosen position ---

void FriendFormationView::updateInfo() {
    PositionInfo* position = currentPosition();
    if (!position) return;
    WarriorPropInfo* warrior = m_formation->getWarriorPropInfoByWid(position->iWarriorId);
    setLabel(m_pTotalPrice, m_formation->getFormationTotalForce());
    showGems(m_formation->getGemStoreFormationInfoByFormationId(position->iId));
    // Zero takes the last warrior's voice away when the position is empty.
    m_voice->setWarrior(warrior ? warrior->getWid() : 0);
    if (showsPets())
        updatePetInfo(position);
    else if (warrior)
        updateWarriorInfo(position, warrior);
    else
        showNoWarrior();
    // Set after the branches, so the pet page shows the warrior's fight value too. An empty
    // position sets no value here.
    if (warrior) setLabel(m_pPrice, warrior->getFight());
}

// Needs a warrior with a base record. Levels and totals come from the record as the server sent
// it, while the names, grades and experience tables come from the viewer's own models.
void FriendFormationView::updateWarriorInfo(PositionInfo* position, WarriorPropInfo* warrior) {
    const int level = warrior->getWarriorLv(), grade = warrior->getBaseInfo()->getRealGrade();
    showWarriorKind(warrior->getBaseInfo(), unsigned(level),
                    [this](const warrior::FateInfo* fate) { return m_formation->checkFateActivated(fate); });
    const bool isReborn = warrior->getIsReincarnation() != 0;
    // A reborn warrior's upgrade level is counted on from kRebornUpLevel, so a stored level of
    // kRebornUpLevel + 2 is shown as 2, with the label for reborn ones.
    showUpLevel(m_pUpLevel, m_pRebornUpLevel,
                warrior->getWarriorUpLv() - (isReborn ? int(WarriorCurInfo::kRebornUpLevel) : 0), isReborn);
    const auto* dress = dressOf(warrior);
    const uint32_t dressGrade = dress ? dress->getDressGrade() : 0;
    // A dress with a grade of its own replaces the warrior's quality: grade 14 over quality 12
    // shows 14. No dress, or one of grade 0, leaves 12.
    setLabel(m_pZizhiNum, tr(std::to_string(dressGrade ? dressGrade : warrior->getBaseInfo()->getQuality())));
    // The bar compares the experience gained within this level with what the next one needs. At
    // level 40 the table is asked for 41, but for 40 again if checkLevelLimit holds, so that it is
    // not asked for a level beyond the limit.
    showLevelProgress(m_bars, warrior->getBaseInfo()->getColorGrade(),
                      warriors()->getWarriorCurExpByGetExp(int(warrior->getWarriorExp()), level, grade),
                      warriors()->getWarriorUpExp(warrior->checkLevelLimit() ? level : level + 1, grade));
    setLabel(m_pAttack, warrior->getAttack());
    setLabel(m_pDefence, warrior->getDefence());
    setLabel(m_pHp, warrior->getHp());
    setLabel(m_pSpeed, warrior->getSpeed());
    showSkills(warrior);
    for (size_t i = 0; i < kEquipSlots; ++i) {
        // The slots follow the order of EquipType from the weapon on, so slot 0 is
        // kEquipTypeWeapon and slot 1 the type after it. Both rows of boxes use this type.
        const auto type = EquipType(kEquipTypeWeapon + i);
        showWorn(*m_pEquipBoxes[i],
                 m_formation->getEquipInfoByPidAndType(position->iId, type, kEquipToTypeHero));
        auto& jiwuBox = m_pJiwuBoxes[i];
        equip::JiwuCurInfo* jiwu = m_formation->getJiwuEquipedByWidAndType(warrior->getWid(), type);
        // The boxes are reused from one position to the next, so an empty slot must be reset or it
        // would keep the last warrior's piece.
        jiwu ? jiwuBox->setJwEquipInfo(jiwu, warrior->getWid(), type) : jiwuBox->reset();
    }
    for (size_t i = 0; i < kPillSlots; ++i) {
        // The places of the pills count from 1, the boxes from 0: box 0 asks for place 1.
        m_pAlchemyBoxes[i]->setAlchemyInfo(
            m_formation->getAlchemyInfoByPidAndPos(position->iId, uint32_t(i + 1)), 0);
        m_pAlchemyBoxes[i]->checkOtherFormation();
    }
}

/// The viewer's own dress may have changed the skill in the warrior's row.
void FriendFormationView::showSkills(const WarriorPropInfo* warrior) {
    const SkillModel* skills = models()->getSkillModel();
    const auto* dress = dressOf(warrior);
    const uint32_t dressSkill = dress ? dress->getDressSkillId() : 0;
    // A dress with a skill of its own replaces the default skill; 0 means that it has none. The
    // level shown is the warrior's in both cases.
    m_pSkillBoxes[0]->updateView(
        skills->getSkill(dressSkill ? dressSkill : warrior->getBaseInfo()->getDefaultSkillId()),
        int8_t(warrior->getSlv()));
    skill::Skill* joint = skills->getSkill(warrior->getBaseInfo()->getSpSkillId());
    // The level of the joint skill depends on the whole line-up, so it is asked of the formation
    // and not of the warrior.
    m_pSkillBoxes[1]->updateView(joint, int8_t(m_formation->getSpecialSkillLv(joint)));
}

/// Filled with nothing, a box would tell what the viewer's own bag has for it.
void FriendFormationView::showWorn(EquipBox& box, EquipCurInfo* piece) {
    piece ? box.setEquipInfo(piece, 0, kEquipTypeALL) : box.reset();
}

void FriendFormationView::updatePetInfo(PositionInfo* position) {
    const PetPropInfo* pet = m_formation->getPetPropInfoByNid(position->iPetId);
    const warrior::PetBaseInfo* kind = pet ? pet->getBaseInfo() : nullptr;
    // Covers both an empty pet place and a pet whose kind is unknown here. The steps below need
    // the kind.
    if (!kind) return showNoPet();
    const int level = pet->getWarriorLv(), grade = kind->getColorGrade();
    const auto* upgrade = warriors()->getPetBurnUpInfo(grade);
    // Ready once the gathered experience reaches the need: 300 of 300 counts, 299 does not. A
    // grade without an upgrade entry is not ready.
    showPetKind(kind, unsigned(level), upgrade && pet->getPetUpExp() >= upgrade->requiredExp);
    showLevelProgress(m_bars, grade,
                      warriors()->getPetCurExpByGetExp(int(pet->getWarriorExp()), level, grade),
                      warriors()->getPetUpExp(pet->checkLevelLimit() ? level : level + 1, grade));
    setLabel(m_pPetAttack, pet->getAttack());
    setLabel(m_pPetDefence, pet->getDefence());
    setLabel(m_pPetHp, pet->getHp());
    showPetSlots(kind, [&](size_t i) {
        // Equipment types and helper places both count from 1, so slot 0 asks for type 1 and place
        // 1. The equipment is looked up as a pet's, since a warrior at the same position has
        // pieces of his own.
        showWorn(*m_pPetEquipBoxes[i],
                 m_formation->getEquipInfoByPidAndType(position->iId, EquipType(i + 1), kEquipToTypePet));
        const auto* place = m_formation->getPetGundomPosInfoByPosType(position->iId, uint32_t(i + 1));
        Ref<WarriorCurInfo> helper =
            place
                ? WarriorCurInfo::create(warriors()->getWarriorBaseByWID(place->iWarriorId), place->iUpLevel)
                : nullptr;
        // A null helper empties the box. The property type is cast from the slot's index, so the
        // order of the boxes must follow that enum.
        m_pPetHeroBoxes[i]->setWarriorInfo(helper, warrior::WarriorPropType(i));
        // Hidden after each filling, for empty boxes too, because nobody can be added to another
        // player's pet.
        showIf(m_pPetHeroBoxes[i]->getCanAdd(), false);
    });
}

// --- the other parts of the page ---

void FriendFormationView::updateFates() {
    m_fates->updateView();
}

void FriendFormationView::partnerViewUpdate() {
    if (!m_formation) return;
    for (size_t i = 0; i < kPartners; ++i) {
        auto place = m_formation->getRiravuPositions().at<otherFormation::FormationInfo::PartnerPosition>(i);
        // A place may exist without a warrior, so its id is tested as well. The partner is built
        // from the base record and the upgrade level, the two things known of him here.
        Ref<WarriorCurInfo> partner =
            place && place->iWarriorId
                ? WarriorCurInfo::create(warriors()->getWarriorBaseByWID(place->iWarriorId), place->iUpLevel)
                : nullptr;
        // An empty place is read-only, so that it does not invite the viewer to put somebody
        // there.
        showPartner(i, partner, partner ? kWarriorBoxOccupied : kWarriorBoxReadOnly);
    }
    uint32_t attack = 0, defence = 0, hp = 0;
    // The three sums are handed back through the arguments and begin at zero, so a line-up without
    // partners shows no bonus.
    m_formation->calcRiravuPropertyAdd(attack, defence, hp);
    showPartnerBonus(attack, defence, hp);
    updateFates();
}

void FriendFormationView::showSwordView(bool show) {
    eng::log("FriendFormationView::showSwordView");
    if (!show) return showSword(nullptr);
    // A player without a sword gets a tip, and the page stays as it was.
    if (!m_formation || !m_formation->getSwordInfo()) return tip("OthersSuperWeaponLevelLimit");
    showSword(m_formation->getSwordInfo());
}

void FriendFormationView::showMatrixView() {
    if (!m_formation) return;
    auto screen = eng::create<Matrix>();
    screen->setCreateType(kMatrixOfOther);
    // The kind and the record are set before addChild, so that the screen has both when it enters
    // the scene.
    screen->setMatrixInfo(m_formation->getMatrixInfo());
    addChild(screen);
}
