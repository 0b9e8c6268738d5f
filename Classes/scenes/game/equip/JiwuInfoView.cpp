/*
 * Draws one jiwu piece and raises its level through the server. While the view is on the scene it
 * observes the piece, and updateEquipInfo redraws picture, stage, bonuses, properties and cost
 * from it. A tap on the enhance button passes through a confirmation to the request; the answer
 * makes the model raise the level, then tells the delegate, then may start the flash. Answers can
 * come late, so the flash starts only if the view still runs and holds the same piece.
 */
#include "scenes/game/equip/JiwuInfoView.h"

#include "managers/TipsManager.h"
#include "model/equip/EquipModel.h"
#include "network/HttpClient.h"
#include "scenes/game/common/Armatures.h"
#include "scenes/game/equip/LevelBonuses.h"

using namespace equip;

namespace {

constexpr uint32_t kLevelsPerStage = 10;
constexpr Point kFlashPlace{320, 568};
constexpr float kFlashSeconds = 2;
constexpr int kFlashTag = 1, kFlashZOrder = 10;
/// Of the types of jiwu, the one that raises attack, defence and health.
constexpr uint32_t kThreeProperties = 4;

}  // namespace

JiwuInfoView* JiwuInfoView::create(EquipInfoType type) {
    return eng::create<JiwuInfoView>(&JiwuInfoView::initWithType, type);
}

bool JiwuInfoView::initWithType(EquipInfoType type) {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_jiwu/sn_jiwu_mingke", {equipTypeMarkLoader()}))
        return false;
    whenTapped(m_pCloseButton, this, &JiwuInfoView::closeCallBack);
    whenTapped(m_pEnhanceButton, this, &JiwuInfoView::enhanceCallBack);
    hideAll(m_pEquipMarks);
    // On a warrior the node stays as the layout has it; in the bag it is shown, and for mere
    // information hidden.
    if (type != kOnWarrior) showIf(m_pEnhanceNode, type == kInBag);
    m_flash = resources()->getUIAnimateOnly("upgradesuccess", sp::ZORDER);
    if (m_flash) m_flash->setPosition(kFlashPlace);
    return true;
}

void JiwuInfoView::setEquip(JiwuCurInfo* piece) {
    if (m_piece == piece) return;
    if (m_piece) m_piece->removeAllObservers(this);
    m_piece = piece;
    stopFlash();
    // Off the scene nothing is bound yet, because onEnter does it for whatever piece is held by
    // then.
    if (isRunning()) binding();
}

void JiwuInfoView::onEnter() {
    DLayer::onEnter();
    binding();
}

void JiwuInfoView::onExit() {
    stopFlash();
    DLayer::onExit();
}

// --- what is shown ---

void JiwuInfoView::binding() {
    if (m_piece)
        m_piece->observeOnScene(this, &JiwuInfoView::updateEquipInfo, "update equipInfo");
    else
        updateEquipInfo();
}

void JiwuInfoView::updateEquipInfo() {
    const JiwuBaseInfo* kind = m_piece ? m_piece->getBaseInfo() : nullptr;
    if (!kind) return BaseTips::error(tr("EquipInfoError"));
    fill(m_pContainer, resources()->getJiwuEquipIcon(int(kind->getEquipId()), int(kind->getLevel())));
    setLabel(m_pName, kind->getEquipName());
    showGrade(m_pGrade, int(kind->getEquipGrade()));
    // At level 23 three marks show. At the last level all ten do, where a level such as 30 would
    // leave a remainder of 0 and show none.
    showFirst(m_pBreaches, m_piece->isCanEnhance() ? m_piece->getLevel() % kLevelsPerStage : kLevelsPerStage);
    showLevelBonuses(*kind, m_piece->getLevel() / kLevelsPerStage, m_pDescs, m_pActives);
    const bool hasThree = kind->getEquipType() == kThreeProperties;
    showEither(m_pInfo2, m_pInfo1, hasThree);
    hasThree ? updateThreeProperties() : updateProperty();
    updateCost();
}

void JiwuInfoView::updateProperty() {
    EquipPropType property = m_piece->getBaseInfo()->getPropertyType();
    // A piece of the total kind is shown by its attack, mark and value alike.
    if (property == kEquipPropTotal) property = kEquipPropAttack;
    if (m_pTypeLeft) m_pTypeLeft->setEquipType(property);
    setLabel(m_pProperty, "+%d", valueOf(property));
    showIf(m_pTypeRightBox, m_piece->isCanEnhance());
    if (!m_piece->isCanEnhance()) return;
    if (m_pTypeRight) m_pTypeRight->setEquipType(property);
    setLabel(m_pPropertyResult, "+%d", valueOf(property, m_piece->getLevel() + 1u));
}

void JiwuInfoView::updateThreeProperties() {
    for (size_t i = 0; EquipPropType property : {kEquipPropAttack, kEquipPropDefence, kEquipPropHp}) {
        const uint32_t now = valueOf(property);
        const uint32_t next = m_piece->isCanEnhance() ? valueOf(property, m_piece->getLevel() + 1u) : 0;
        setLabel(m_pValues[i], "+%d", now);
        // With now 50 and next 56 the gain is 6. Without a next level, next is 0, and the minimum
        // keeps the unsigned difference at 0 instead of wrapping.
        setLabel(m_pGains[i++], "+%d", next - std::min(now, next));
    }
}

uint32_t JiwuInfoView::valueOf(EquipPropType property, uint32_t level) const {
    return eng::toUnsigned(equips()->computeJiwuEquipInfo(m_piece, property, level));
}

void JiwuInfoView::updateCost() {
    const JiwuUpInfo* next = m_piece->isCanEnhance()
                                 ? equips()->getJiwuUpInfo(m_piece->getEquipType(), m_piece->getLevel())
                                 : nullptr;
    showIf(m_pCostBox, next);
    if (!next) return;
    setLabel(m_pCost, "+%d", next->getPrice());
    m_pItemBox->updateDropItem(
        drop::Drop::create(drop::DropType(next->getItemType()), next->getItemId(), next->getItemNum()));
}

// --- the next level ---

void JiwuInfoView::enhanceCallBack() {
    if (!m_piece) return;
    if (!m_piece->isCanEnhance()) return tip("EquipMaxLevel");
    DMessageBox::showMessageForMoney(tr("EquipRefineTip13"), {this, &JiwuInfoView::onenHanceCall});
}

void JiwuInfoView::onenHanceCall(MessageType type, DMessageBox*) {
    if (type != kMessageTypeCancel && isRunning())
        gameServer()->jiwuUp(m_piece->getId(), {this, &JiwuInfoView::onJiwuUpBack});
}

/// The server does not send the piece.
void JiwuInfoView::onJiwuUpBack(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    // The id comes from the request, since another piece may have been set while the answer was on
    // its way.
    const uint32_t id = JsonView(request)["id"];
    // This goes first, so that the delegate and playFont find the new level.
    equips()->jiwuEquipLevelUp(id);
    if (m_delegate) m_delegate->enhanceJiwuBack();
    if (isRunning() && m_piece && m_piece->getId() == id) playFont();
}

void JiwuInfoView::playFont() {
    // Reaching level 20 plays the flash, 21 does not.
    if (m_piece->getLevel() % kLevelsPerStage != 0 || !playMovement(m_flash, 0)) return;
    // An earlier flash may still be on the view, and a node must not be added twice.
    if (!m_flash->getParent()) addChild(m_flash, kFlashZOrder);
    callAfter(this, kFlashSeconds, &JiwuInfoView::stopFlash, kFlashTag);
}

void JiwuInfoView::stopFlash() {
    // Drops the pending removal too, so that it cannot cut short a later flash.
    stopActionByTag(kFlashTag);
    if (m_flash) m_flash->removeFromParent();
}
