/*
 * Runs the refining screens from choosing to burning, while subclasses supply the picker, the
 * selection and the request. Tapping an empty slot opens the picker, and tapping a filled one
 * takes its unit out of slot and model. The burn button checks the selection, asks first if
 * something precious is in it, plays the furnace and calls refine() when the animation ends.
 * Events of the refining model drive the redrawing, the automatic list and the reset.
 */
#include "scenes/game/burn/BurnScreen.h"

#include "scenes/game/common/Armatures.h"
#include "scenes/game/common/UserInfoView.h"

namespace {

// The values are positions in the animation, so their order must match that of its movements.
enum FurnaceMovement { kWaiting, kBurning };
constexpr int kBarOrder = 1, kPickerOrder = 2;

}  // namespace

bool BurnScreen::init() {
    if (!DLayer::init() || !addLayout(this, m_form.layout)) return false;
    m_details = addDetails(this, kPickerOrder);
    // The slot number goes to the touch node, where onIconClick reads it; the tag of the box
    // itself holds the unit's id.
    for (int slot = 0; auto& box : m_pIcons)
        whenTapped(box->getTouchEvent(), this, &BurnScreen::onIconClick, slot++);
    whenTapped(m_pBtnBurn, this, &BurnScreen::onBurnClick);
    whenTapped(m_pBtnAutoBurn, this, &BurnScreen::selectAutomatically);
    for (Node* button : NodeList{m_pBook, m_pConfirmButton})
        whenTapped(button, this, &BurnScreen::onBookClick);
    resetAfterBurn();
    return true;
}

void BurnScreen::setFurnace(sp::Armature* furnace) {
    m_furnace = furnace;
    if (furnace) m_pAnimation->addChild(furnace);
}

void BurnScreen::onEnter() {
    DLayer::onEnter();
    UserInfoView::showIn(this, user_zelk::kUserInfoFull, kBarOrder);
    refinery()->listenOnScene(this, &BurnScreen::updateView, "burn_update");
    refinery()->listenOnScene(this, &BurnScreen::onAutoList, "burn_autolist");
    refinery()->listenOnScene(this, &BurnScreen::resetAfterBurn, "burn_icon_update");
}

void BurnScreen::onBackKey() {
    if (m_details->isOpen())
        closePicker();
    else
        leave();
}

// --- the slots ---

void BurnScreen::emptySlots() {
    for (auto& box : m_pIcons) box->updateBurnItem(nullptr);
}

void BurnScreen::fillSlot(size_t slot, drop::Drop* reward, uint32_t id, uint8_t heroType) {
    m_pIcons[slot]->updateBurnItem(reward);
    m_pIcons[slot]->setHeroType(heroType);
    // Ids above the int range survive, because takeOut casts back: 3000000000 is kept as
    // -1294967296 and read as 3000000000 again.
    m_pIcons[slot]->setTag(int(id));
}

void BurnScreen::takeOut(size_t slot) {
    auto& box = m_pIcons[slot];
    // The kind is read before the box is emptied, but the tag after it, so updateBurnItem(nullptr)
    // must leave the tag alone.
    const uint8_t heroType = box->getHeroType();
    box->updateBurnItem(nullptr);
    refinery()->removeFromList(uint32_t(box->getTag()), m_form.kind, heroType);
}

void BurnScreen::resetAfterBurn() {
    emptySlots();
    showIf(m_pAwardNode, false);
    refinery()->reset();
}

void BurnScreen::onIconClick(Object* sender) {
    m_slot = size_t(tagOf(sender));
    // Stands before the burning check, so units can be taken out while the furnace burns, and
    // refine() may meet an empty selection.
    if (m_pIcons[m_slot]->getBurnData()) return takeOut(m_slot);
    // What is added now would be refined without a question.
    if (m_isBurning) return;
    if (!m_picker) m_picker = createPicker();
    m_details->show(m_picker);
}

// --- refining ---

void BurnScreen::onBurnClick() {
    if (isSelectionEmpty()) return tip(m_form.nothingSelected);
    if (!refinery()->willShowConfirm(m_form.kind)) return startBurning();
    DMessageBox::showMessageBox(tr(m_form.somethingPrecious), {this, &BurnScreen::confirmBurn});
}

void BurnScreen::confirmBurn(MessageType answer, DMessageBox*) {
    // The answer may come after the player has left the screen, and then nothing must start.
    if (answer == kMessageTypeOk && isRunning()) startBurning();
}

void BurnScreen::startBurning() {
    m_isBurning = true;
    setMenuTouchEnable(false);
    for (size_t slot = 0; slot < m_pIcons.size(); ++slot)
        if (m_pIcons[slot]->getBurnData() && m_pShines[slot]) m_pShines[slot]->playAtIndex(0);
    playOnce(this, m_furnace, kBurning, [this] { animateEnd(); });
}

void BurnScreen::animateEnd() {
    m_isBurning = false;
    setMenuTouchEnable(true);
    playMovement(m_furnace, kWaiting);
    refine();
}

void BurnScreen::setMenuTouchEnable(bool enabled) {
    // The confirm button is left out, so rules that are open can still be closed while the furnace
    // burns.
    for (Node* button : NodeList{m_pBook, m_pBtnBurn, m_pBtnAutoBurn}) enableIf(button, enabled);
}

void BurnScreen::onBookClick() {
    showIf(m_pHideNode, !m_pHideNode->isVisible());
}
