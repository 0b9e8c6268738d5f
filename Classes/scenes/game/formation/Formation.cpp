/*
 * Runs the line-up screen, which shows one of two pages, the line-up itself or the board, with at
 * most one detail view over it. Requests from the pages and detail views arrive through the
 * delegate methods, which build or reuse a view, hand it its data and put it into m_details.
 * Closing a view leads back to the one below it in a few cases and otherwise to
 * showFormationView(). The selected position, the last page and the user object carry the context
 * between these steps, so the order in which they are read and reset matters.
 */
#include "scenes/game/formation/Formation.h"

#include "core/Log.h"
#include "graphics/ColorLayer.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/equip/EquipModel.h"
#include "model/formation/FormationModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/alchemy/AlchemyEnhance.h"
#include "scenes/game/alchemy/AlchemyInfoView.h"
#include "scenes/game/alchemy/AlchemySelectView.h"
#include "scenes/game/equip/EnhancePage.h"
#include "scenes/game/equip/EquipInfoView.h"
#include "scenes/game/equip/EquipRefine.h"
#include "scenes/game/equip/EquipSelectView.h"
#include "scenes/game/formation/DressChange.h"
#include "scenes/game/formation/FormationSelectView.h"
#include "scenes/game/gemstone/GemStoreView.h"
#include "scenes/game/warrior/PetUpgradeView.h"
#include "scenes/game/warrior/WarriorPages.h"

using formation::PositionInfo;
using warrior::PetCurInfo, warrior::WarriorCurInfo;

bool Formation::init() {
    if (!DLayer::init()) return false;
    addChild(m_pages);
    m_details = addDetails(this);
    // Views that set a negative offset of their own below do so against this lift.
    m_details->setPositionY(heightShortfall() / 2);
    return true;
}

void Formation::onEnter() {
    DLayer::onEnter();
    // It also enters again after a battle.
    if (!m_showsPage) showFormationView();
}

void Formation::goOnFrom(const Formation& former) {
    // Only leaves the id in the user object; showFormationView() picks it up later. Without a
    // line-up in the former screen nothing is left, and the page chooses for itself.
    if (former.m_lineUp) setUserObject(eng::Integer::create(int(former.m_lineUp->getShownWarriorId())));
}

void Formation::onBackKey() {
    // From the innermost outwards: a shown view that handles the key itself comes first, then a
    // view known by its type, then anything else that is open. Only a bare page leaves the key to
    // the base class.
    if (auto page = eng::as<BackKeyInterface>(m_details->getShown())) return page->onBackKey();
    if (m_viewType) return closeInfoView(m_viewType);
    if (m_details->isOpen()) return showFormationView();
    BackKeyInterface::onBackKey();
}

// --- the two pages ---

void Formation::showPage(Node* page) {
    m_showsPage = true;
    m_details->close();
    m_pages->setVisible(true);
    // It draws itself when it enters the scene, and what lay over it may have changed everything.
    page->removeFromParent();
    fill(m_pages, page);
    game()->setNavigatorVisable(true);
    forgetChoice();
    // Back to the default, so a purpose set for an earlier choice does not leak into the next one.
    // Callers that need the old value must read it before they call showPage().
    setLastPage(kLastPageChangeFormation);
}

void Formation::showFormationView() {
    if (!m_lineUp) {
        m_lineUp = FormationView::create(m_showEqu);
        m_lineUp->setDelegate(this);
    }
    // Read before showPage(), which resets it; otherwise the partner view would never come back
    // after a partner was chosen.
    const LastPage lastPage = getLastPage();
    showPage(m_lineUp);
    if (lastPage == kLastPagePartner) m_lineUp->showPartnerView(true);
    // Used once and then cleared, so that later returns to the page do not jump to this warrior
    // again. It comes after showPage(), when the page has entered the scene.
    if (auto warriorId = eng::as<eng::Integer>(getUserObject())) {
        m_lineUp->showWarrior(uint32_t(warriorId->get()));
        setUserObject(nullptr);
    }
}

void Formation::showChangeFormationView() {
    // The board has no selected position, so one left from the line-up must not be used by a later
    // null request.
    m_selected = nullptr;
    createOnce(m_board)->setDelegate(this);
    showPage(m_board);
}

void Formation::forgetChoice() {
    // Calls the base version on purpose: the override in this class would also navigate, and
    // showPage() itself calls this method.
    WarriorDelegate::closeInfoView(kWarriorNone);
}

// --- views over them ---

bool Formation::dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed) {
    // Set anew at the start of each touch, before it is passed on, so no place that opens or
    // closes a view has to switch the page's touches.
    m_pages->setDTouchEnabled(!m_details->isOpen());
    return DLayer::dTouchBegan(touch, event, claimed);
}

void Formation::showPicker(Node* view) {
    m_details->show(view);
    m_pages->setVisible(false);
}

PositionInfo* Formation::select(PositionInfo* position) {
    // Null means the position selected before, which lets a picker be shown again without naming
    // it, as closeInfoView() does.
    if (position) m_selected = position;
    eng::check(m_selected, "no position of the line-up is selected");
    return m_selected;
}

template <class Picker>
Picker* Formation::picker(Object* position) {
    auto picker = m_details->kept<Picker>();
    picker->setDelegate(this);
    picker->setPosInfo(select(eng::as<PositionInfo>(position)));
    return picker;
}

Node* Formation::pageFor(WarriorViewType type, WarriorCurInfo* warrior, Object* object) {
    switch (type) {
        case kFormationSelectView:
            return picker<FormationSelectView>(object);
        case kDressView:
            return unitPage<DressChange>(m_details, this, warrior);
        case kGemStoreView:
            return gemPage(warrior);
        default:
            return warriorPage(m_details, this, type, warrior, object);
    }
}

/// Gems belong to positions.
Node* Formation::gemPage(WarriorCurInfo* warrior) {
    // The warrior must stand in the line-up; for anyone else there is no page, and showInfoView()
    // then changes nothing.
    const PositionInfo* position = warrior ? lineUp()->getPositionInfoByWid(warrior->getWid()) : nullptr;
    if (!position) return nullptr;
    auto gems = m_details->kept<GemStoreView>();
    gems->setDelegate(this);
    gems->updateCurWarriorInfo(warrior, position->iId);
    return gems;
}

Node* Formation::pageFor(WarriorViewType type, PetCurInfo* pet, Object* object) {
    switch (type) {
        case kUpgradeView:
        case kPetUpgradeView:
            return unitPage<PetUpgradeView>(m_details, this, pet);
        case kPetSelectView:
            return picker<FormationPetSelectView>(object);
        default:
            return nullptr;
    }
}

void Formation::showInfoView(WarriorViewType type, WarriorCurInfo* warrior, Object* object) {
    // The page is made first, so that a type without one leaves the current view and the
    // remembered types untouched.
    Node* page = pageFor(type, warrior, object);
    if (!page) return;
    WarriorDelegate::showInfoView(type, warrior, object);
    game()->setNavigatorVisable(type != kWarriorInfo);
    m_details->show(page);
}

void Formation::showPetInfoView(WarriorViewType type, PetCurInfo* pet, Object* object) {
    Node* page = pageFor(type, pet, object);
    if (!page) return;
    WarriorDelegate::showPetInfoView(type, pet, object);
    game()->setNavigatorVisable(true);
    m_details->show(page);
}

/// Three of them lead back to the view from which they were opened, all others to the line-up.
void Formation::closeInfoView(WarriorViewType type) {
    // Taken before anything is closed or shown, and held by Ref so that both records outlive the
    // change of view. For example, the skills opened from a warrior's details lead back to those
    // details with the same warrior.
    const Ref<WarriorCurInfo> warrior = m_shownWarrior;
    const Ref<PetCurInfo> pet = m_shownPet;
    const WarriorViewType below = m_previousViewType;
    if (type == kSkillInfoView && below == kWarriorInfo) return showInfoView(below, warrior, nullptr);
    if (type == kWarriorInfo && below == kFormationSelectView) return showInfoView(below, warrior, nullptr);
    if (type == kPetUpgradeView && below == kPetSelectView) return showPetInfoView(below, pet, nullptr);
    WarriorDelegate::closeInfoView(type);
    showFormationView();
}

// --- who takes a place ---

void Formation::joinFormation(uint32_t warriorId, uint32_t slotId) {
    forgetChoice();
    switch (getLastPage()) {
        case kLastPageChangeFormation:
            // The board may not exist yet, so it is made here. It must get the warrior before it
            // is shown.
            createOnce(m_board)->join(warriorId, slotId);
            return showChangeFormationView();
        case kLastPageFormation:
            gameServer()->joinFormation(warriorId, slotId);
            break;
        case kLastPagePartner:
            // This request takes the slot first and the warrior second, the reverse of the other
            // two.
            gameServer()->joinRiravu(slotId, warriorId);
            break;
        case kLastPagePetRiravu:
            gameServer()->joinPetGundom(warriorId, slotId);
            break;
    }
    showFormationView();
}

void Formation::joinPetFormation(uint32_t petId, uint32_t positionId) {
    forgetChoice();
    if (getLastPage() != kLastPageFormation) return;
    gameServer()->joinPetFormation(petId, positionId);
    showFormationView();
}

// --- equipment ---

void Formation::returnToSelected() {
    // showFormationView() reads this id, so it has to be set before that call.
    if (m_selected) setUserObject(eng::Integer::create(int(m_selected->iWarriorId)));
}

void Formation::showEquipSelectView(eng::Array* equips, PositionInfo* position, uint32_t lastProperty,
                                    equip::EquipToType wearer) {
    // Later steps, here and in selectedEquip(), rely on m_selected, so the position is settled
    // before the picker is filled.
    if (!select(position)) return;
    auto picker = m_details->kept<EquipSelectView>();
    picker->setEquipSelecteDelegate(this);
    picker->setEquipLastProperty(lastProperty);
    picker->setEquipTargetType(wearer);
    picker->setEquipList(equips, m_selected->iWarriorId);
    showPicker(picker);
}

void Formation::showEquipInfoView(uint32_t equipId, PositionInfo* position) {
    select(position);
    auto view = EquipInfoView::create(EquipInfoView::kTypeEnhanceAndChange);
    view->setFormationInfo(this);
    view->setEquip(equips()->getEquipCurInfoByID(equipId));
    m_details->show(view);
    // Set already now, so that the line-up opens at this warrior however the view is left.
    returnToSelected();
}

void Formation::showEquipEnhanceView(uint32_t equipId) {
    equip::EquipCurInfo* piece = equips()->getEquipCurInfoByID(equipId);
    auto view = EnhancePage::createFor(piece);
    // Cancels the holder's lift: with a shortfall of 100 the holder stands at +50 and the view at
    // -50. The shade, a child of the view, is raised by 50 again, and its order of -1 draws it
    // behind the content.
    view->setPositionY(-heightShortfall() / 2);
    view->setFormationInfo(this);
    view->setEquip(piece);
    Node* shade = eng::ColorLayer::create({0, 0, 0, 100});
    shade->setPositionY(heightShortfall() / 2);
    view->addChild(shade, -1);
    m_details->show(view);
}

void Formation::showEquipRefineView(uint32_t equipId) {
    auto view = m_details->kept<EquipRefine>();
    view->setPositionY(-heightShortfall() / 2);
    view->setFormationInfo(this);
    view->setEquip(equips()->getEquipCurInfoByID(equipId));
    m_details->show(view);
}

void Formation::selectedEquip(equip::EquipCurInfo* piece, equip::EquipToType wearer) {
    // The piece may be gone by the time it is picked, so it is looked up once more. Without a
    // valid choice nothing is sent, but the line-up still opens.
    if (piece && m_selected && equips()->isEquipExist(piece->getId()))
        gameServer()->equipWarrior(m_selected->iId, piece->getId(), wearer);
    returnToSelected();
    showFormationView();
}

// --- pills ---

void Formation::showAlchemySelectView(PositionInfo* position) {
    select(position);
    auto picker = m_details->kept<AlchemySelectView>();
    picker->setAlchemySelecteDelegate(this);
    showPicker(picker);
}

void Formation::showAlchemyInfoView(uint32_t pillId, PositionInfo* position) {
    auto view = AlchemyInfoView::create(AlchemyInfoView::kTypeEnhanceAndChange);
    // Lowers the view a little less than the holder lifts it: a shortfall of 100 gives +50 and
    // -40, which leaves it 10 up.
    view->setPositionY(-heightShortfall() * 2 / 5);
    view->setFormationInfo(this, select(position));
    view->setAlchemy(pills()->getAlchemyCurInfoByID(pillId));
    m_details->show(view);
}

void Formation::showAlchemyEnhanceView(uint32_t pillId) {
    auto view = m_details->kept<AlchemyEnhance>();
    view->setPositionY(-heightShortfall() / 2);
    view->setAlchemy(pills()->getAlchemyCurInfoByID(pillId));
    m_details->show(view);
}

void Formation::selectedAlchemy(alchemy::AlchemyCurInfo* pill) {
    if (pill && m_selected && pills()->isAlchemyExist(pill->getId())) {
        eng::log("pAlchemy->getId()=%d,m_pSelectPos->iId = %d,m_pSelectPos->iEquipPos = %d", pill->getId(),
                 m_selected->iId, m_selected->iEquipPos);
        // A pill needs both the position and the place within it, and m_selected supplies the two.
        // Whatever was selected last therefore decides where the pill goes.
        gameServer()->alchemyEquipAlchemyPill(pill->getId(), m_selected->iId, m_selected->iEquipPos);
    }
    showFormationView();
}
