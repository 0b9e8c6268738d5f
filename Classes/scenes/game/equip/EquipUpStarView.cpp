/*
 * Runs the page on which a piece gains stars or breaks through. Each update derives the mode from
 * the piece's star and breach, and the boxes, the picker, the automatic choice and the request all
 * follow that one flag. The chosen materials live in a dictionary of the model that the boxes and
 * the picker share, so the request names only the piece and the mode. The answers merely start the
 * effects.
 */
#include "scenes/game/equip/EquipUpStarView.h"

#include "model/equip/EquipModel.h"
#include "scenes/game/equip/EquipUpStarSelectView.h"

using namespace equip;

EquipUpStarView::EquipUpStarView()
    : m_boxes(this, equips()->getEquipUpStarDict(),
              [](EquipBox* box, EquipCurInfo* piece) { box->setEquipUpStarInfo(piece); }) {}

bool EquipUpStarView::init() {
    if (!EquipPage::init() ||
        !addLayout(this, "SN_ui/ccb/sn_zhuangbeishengxing/SN_zhuangbeishengxing", {equipTypeMarkLoader()}))
        return false;
    whenTapped(m_pCloseButton, this, &EquipUpStarView::closeCallBack);
    for (Node* button : NodeList{m_pMenuBook, m_pConfirmButton})
        whenTapped(button, this, &EquipUpStarView::openBookCallBack);
    m_boxes.whenTapped(this, &EquipUpStarView::touchCallBack);
    whenTapped(m_pAutoAddBtn, this, &EquipUpStarView::doOneKeyAdd);
    whenTapped(m_pUpStarBtn, this, &EquipUpStarView::equipUpStarCallBack);
    m_starEffect = resources()->getUIAnimate("EquipUpStarEffect");
    m_breachEffect = resources()->getUIAnimate("EquipUpBreachEffect");
    return true;
}

void EquipUpStarView::onEnter() {
    // The count starts from the star the piece has on entry, so that animateEnd can tell which
    // stars are new.
    if (m_equip) m_shownStar = m_equip->getStar();
    EquipPage::onEnter();
    equips()->listenOnScene(this, &EquipUpStarView::onAutoList, "equip upstar autolist");
}

void EquipUpStarView::onExit() {
    m_boxes.forget();
    stopWaiting(m_pAniContainer);
    // The effects are members and are used again on the next visit. They must lose their parent
    // here, because the answer callbacks take a parent as the sign that an effect is still
    // playing.
    for (sp::Armature* effect : {m_starEffect.get(), m_breachEffect.get()})
        if (effect) effect->removeFromParent();
    m_picker->close();
    showIf(m_pHideNode, false);
    EquipPage::onExit();
}

void EquipUpStarView::onBackKey() {
    // close() tells whether a list was open; only if none was does the key close the page.
    if (!m_picker->close()) closeCallBack();
}

// --- what is shown ---

void EquipUpStarView::updateEquipInfo() {
    const uint32_t star = m_equip->getStar(), breach = m_equip->getBreach();
    // At star 3 with breach 0 the piece must break through; with breach 1 it gains stars again. At
    // star 6 the mode stays on until breach 2.
    m_isBreach = (star == 3 && breach == 0) || (star == 6 && breach < 2);
    showFirst(m_pStars, star);
    showFirst(m_pBreaches, breach);
    setLabel(m_pFight, equips()->computeEquipFight(m_equip));
    // refineRate1Type counts from 1 and TreasurePropType from 0.
    for (auto& mark : m_pTypes)
        mark->setEquipType(TreasurePropType(m_equip->getBaseInfo()->refineRate1Type - 1));
    setLabel(m_pPropertyLeft, "+%d", starBonus(star));
    setLabel(m_pPropertyRight, "+%d", starBonus(star + 1));
    showIf({m_pJianTouNode, m_pTypes[1], m_pPropertyRight}, !isAtTop());
    setLabel(m_pProText, breachText());
    showEither(m_pBrNode, m_pUpStarNode, m_isBreach);
    for (Node* button : NodeList{m_pAutoAddBtn, m_pUpStarBtn}) enableIf(button, !isAtTop());
    updateProgress();
    updateBoxes();
}

std::string EquipUpStarView::breachText() const {
    switch (breachKind()) {
        case kPierce:
            return tr("StarupAtt1%d", breachBonus());
        case kGuard:
            return tr("StarupAtt2%d", breachBonus());
        case kRecovery:
            return tr("StarupAtt3%d", breachBonus());
        default:
            return "";
    }
}

void EquipUpStarView::updateProgress() {
    const uint32_t exp = m_equip->getExp();
    // At the top star there is no next requirement, so the label shows the same number twice and
    // the bar is full. Below it, 30 of 120 gives 0.25. The comparison also keeps a requirement of
    // 0 from being divided by.
    const uint32_t needed = isAtTop() ? exp
                                      : equips()->getEquipUpStarNeedExp(m_equip->getStar() + 1,
                                                                        m_equip->getBaseInfo()->getQuality());
    setLabel(m_pProgressValue, "%d/%d", exp, needed);
    m_pProgress->setPercent(needed > exp ? float(exp) / float(needed) : 1, 0);
}

/// A breach takes one piece.
void EquipUpStarView::updateBoxes() {
    for (size_t i = 0; i < EquipModel::kUpStarMaterials; ++i) {
        const bool isOpen = !isAtTop() && (i == 0 || !m_isBreach);
        m_boxes.box(i)->setEquipUpStarInfo(nullptr, !isOpen);
        enableIf(m_boxes.box(i)->getTouchMenu(), isOpen);
    }
}

void EquipUpStarView::openBookCallBack() {
    showIf(m_pHideNode, !m_pHideNode->isVisible());
}

// --- materials ---

void EquipUpStarView::touchCallBack(Object* box) {
    // A tap on a filled box only takes its piece out; an empty one opens the list.
    if (m_boxes.takeOut(box)) return;
    auto picker = m_picker->kept<EquipUpStarSelectView>();
    picker->setDelegate(this);
    picker->setEquip(m_equip, m_isBreach);
    m_picker->show(picker);
}

void EquipUpStarView::setSelectedEquipList(eng::Array* pieces) {
    if (pieces) m_boxes.add(pieces);
}

void EquipUpStarView::doOneKeyAdd() {
    if (isAtTop()) return tip("TreasureTips3");
    // The choice isn't returned here: the model announces it, and onAutoList then fills the boxes.
    equips()->makeEquipUpStarAutoList(m_equip->getEquipType(), m_equip->getId(), m_equip->getEquipId(),
                                      m_isBreach);
}

// --- the request ---

void EquipUpStarView::equipUpStarCallBack() {
    equips()->doEquipUpStar(
        m_equip->getId(), m_isBreach,
        {this, m_isBreach ? &EquipUpStarView::upBreachCallBack : &EquipUpStarView::upStarCallBack});
}

void EquipUpStarView::upStarCallBack(const Json::Value& request, const Json::Value& answer) {
    if (concerns(request, answer) && m_starEffect && !m_starEffect->getParent()) playStar();
}

void EquipUpStarView::playStar() {
    playAndRemove(m_pAniContainer, m_starEffect, [this] { animateEnd(); });
}

void EquipUpStarView::animateEnd() {
    // With star 2 shown and the piece now at 4, the first end counts to 3 and plays again, the
    // second counts to 4 and stops.
    if (++m_shownStar < m_equip->getStar()) playStar();
}

void EquipUpStarView::upBreachCallBack(const Json::Value& request, const Json::Value& answer) {
    if (concerns(request, answer) && m_breachEffect && !m_breachEffect->getParent())
        playAndRemove(m_pAniContainer, m_breachEffect);
}
