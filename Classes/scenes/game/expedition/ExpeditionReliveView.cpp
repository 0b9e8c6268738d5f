/*
 * Offers to revive one fallen warrior and closes itself when the server has done so. The warrior
 * is remembered by id, and his looks and revive count are looked up in the models. The model's
 * total of revives decides whether the free or the gold button shows. Both end in the same
 * request; the gold one merely asks for confirmation first.
 */
#include "scenes/game/expedition/ExpeditionReliveView.h"

#include "core/EventCenter.h"
#include "model/expedition/ExpeditionModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"

using namespace expedition;

bool ExpeditionReliveView::initWithWarrior(ExMyWarriorInfo* warrior) {
    if (!warrior || !DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_yuanzheng/sn_yuanzheng_fuhuo"))
        return false;
    m_warriorId = warrior->getWid();
    closes(m_pCloseButton, this);
    whenTapped(m_pConfirmFree, this, &ExpeditionReliveView::reliveFreeCallBack);
    whenTapped(m_pConfirmGold, this, &ExpeditionReliveView::reliveGoldCallBack);
    showWarrior();
    showRevives();
    eng::EventCenter::shared().add(this, &ExpeditionReliveView::showRevives, "update expedition info");
    return true;
}

void ExpeditionReliveView::showWarrior() {
    auto warrior = warriors()->getWarriorCurInfoByWID(m_warriorId);
    // Without an entry the popup stays usable but leaves these fields as the layout has them.
    if (!warrior) return;
    showGrade(m_pWarriorGradeBg, warrior->getColorGrade());
    setLabel(m_pBMFLevel, warrior->getWarriorLv());
    setLabel(m_pTTFName, warrior->getBaseInfo()->getWarriorName());
    fill(m_pNodeHead, resources()->getWarriorIcon(int(warrior->getAvatarId()), 0.8f));
}

void ExpeditionReliveView::showRevives(Object*) {
    constexpr int kRevivesPerWarrior = 1;
    /// Everybody's free revives are those that this level allows.
    constexpr uint32_t kFreeVipLevel = 1;
    const uint32_t used = expeditionModel()->getRevivesOf(m_warriorId);
    // Converted to int so that the subtraction is signed. After one revive the labels read 0 and
    // "1/1".
    setLabel(m_pBMFReliveCount, kRevivesPerWarrior - int(used));
    setLabel(m_pBMFRelive, "%d/%d", used, kRevivesPerWarrior);
    showEither(
        m_pConfirmFreeNode, m_pConfirmGoldNode,
        expeditionModel()->getReliveNum() < expeditionModel()->getExpeditionVipReliveCount(kFreeVipLevel));
}

void ExpeditionReliveView::reliveFreeCallBack() {
    gameServer()->getExpeditonRelive(m_warriorId, {this, &ExpeditionReliveView::doReliveCallBack});
}

void ExpeditionReliveView::reliveGoldCallBack() {
    DMessageBox::showMessageBox(tr("SHIJIEFUHUO"), {this, &ExpeditionReliveView::reliveCallBack});
}

void ExpeditionReliveView::reliveCallBack(MessageType answer, DMessageBox*) {
    // Any other answer leaves the popup open with nothing sent.
    if (answer == kMessageTypeOk) reliveFreeCallBack();
}

void ExpeditionReliveView::doReliveCallBack(const Json::Value&, const Json::Value& answer) {
    // After a refusal the popup stays, so the player can try again.
    if (!succeeded(answer)) return;
    expeditionModel()->setWarriorRelive(m_warriorId);
    // Comes last, since leaving the parent may destroy this object.
    removeFromParent();
}
