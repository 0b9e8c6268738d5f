/*
 * Ties a page to one piece and draws what such pages share before handing over to the page's own
 * part. Both setEquip and onEnter lead to follow, which has redraw called for the piece's changes,
 * and redraw ends in updateEquipInfo. Without a piece or its table row redraw only reports an
 * error, so updateEquipInfo may use both unchecked. The text and bonus helpers have no such check
 * and need a piece to be set.
 */
#include "scenes/game/equip/EquipPage.h"

#include "managers/TipsManager.h"
#include "model/equip/EquipModel.h"
#include "network/HttpRequest.h"

using namespace equip;

void EquipPage::onEnter() {
    DLayer::onEnter();
    follow();
}

void EquipPage::setEquip(EquipCurInfo* piece) {
    if (m_equip == piece) return;
    // The old piece must be let go before the reference changes, or its updates would go on
    // redrawing this page.
    if (m_equip) m_equip->removeAllObservers(this);
    m_equip = piece;
    loadLayer();
    // Off the scene nothing is observed yet; onEnter does it later.
    if (isRunning()) follow();
}

void EquipPage::follow() {
    if (m_equip)
        m_equip->observeOnScene(this, &EquipPage::redraw, "update equipInfo");
    else
        redraw();
}

void EquipPage::redraw() {
    const EquipBaseInfo* kind = m_equip ? m_equip->getBaseInfo() : nullptr;
    if (!kind) return BaseTips::error(tr(errorText()));
    fill(m_pContainer, resources()->getEquipIcon(int(m_equip->getEquipId())));
    showGrade(m_pGrade, int(kind->getEquipGrade()));
    setLabel(m_pName, kind->getEquipName());
    setLabel(m_pLevel, m_equip->getLevel());
    updateEquipInfo();
}

bool EquipPage::concerns(const Json::Value& request, const Json::Value& answer) const {
    // The page may have been given another piece while the request was under way, so the id that
    // was sent is compared with the present one.
    return succeeded(answer) && isRunning() && m_equip &&
           JsonView(request)["equipId"].value<uint32_t>() == m_equip->getId();
}

void EquipPage::close(EquipViewType view) {
    // The parent may hold the last reference, and the delegates are still read after the removal.
    Ref<EquipPage> held(this);
    // It may be kept for later, with what it was playing.
    removeFromParentAndCleanup(false);
    if (m_pFormationDelegate)
        m_pFormationDelegate->showFormationView();
    else if (m_pEquipDelegate)
        m_pEquipDelegate->closeInfoView(view);
}

std::string EquipPage::propertyText(uint32_t level) const {
    std::string unit = "%";
    const EquipPropType property = equips()->getEquipPropType(m_equip, unit);
    const float value = equips()->computeEquipInfo(m_equip, property, false, level);
    return eng::format("+%d%s", eng::toUnsigned(value), unit);
}

uint32_t EquipPage::starBonus(uint32_t star) const {
    const EquipBaseInfo* kind = m_equip->getBaseInfo();
    return eng::toUnsigned(equips()->computeEquipUpStarPro(kind->getEquipType(), star, kind->getQuality()));
}

EquipPage::BreachKind EquipPage::breachKind() const {
    // The enum has a fixed underlying type, so a number other than 8, 14 or 15 is still a valid
    // value; it just matches none of the names.
    return BreachKind(equips()->getEquipUpStarPro(m_equip->getEquipType(), m_equip->getStar(), true));
}

uint32_t EquipPage::breachBonus() const {
    const EquipBaseInfo* kind = m_equip->getBaseInfo();
    return eng::toUnsigned(equips()->computeEquipUpStarPro(kind->getEquipType(), m_equip->getStar(),
                                                           kind->getQuality(), true, m_equip->getBreach()));
}
