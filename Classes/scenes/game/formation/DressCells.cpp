/*
 * Fills the table cells for a single dress and for a line of dress bonuses. A cell loads its
 * layout once in init() and is filled again for each record handed to it, so its parts are
 * switched both on and off. Both kinds of cell pass a bonus code and an amount to showAmount(),
 * which decides on the percent sign.
 */
#include "scenes/game/formation/DressCells.h"

#include "model/avatar/AvatarModel.h"
#include "model/mall/MallModel.h"
#include "model/warrior/WarriorModel.h"

using namespace avatar;

namespace {

/// "+60" or "+5%", by the bonus code.
void showAmount(const Member<BitmapLabel>& label, uint32_t code, uint32_t amount) {
    constexpr uint32_t kFirstRate = 5, kLastRate = 14;
    showIf(label, code != 0 && code != kPropertyDressSkill);
    setLabel(label, "+%u%s", amount, code >= kFirstRate && code <= kLastRate ? "%" : "");
}

// The warrior that the dress names must exist and must also have this very dress on.
bool isWorn(const AvatarBaseInfo& dress) {
    auto wearer = warriors()->getWarriorCurInfoByWID(dress.getWarriorId());
    return wearer && wearer->getDressId() == dress.getId();
}

}  // namespace

bool DressViewCell::init() {
    return TableCell::init() &&
           addLayout(this, "SN_ui/ccb/sn_shizhuang/SN_shizhuang_cell", {equipTypeMarkLoader()});
}

void DressViewCell::setAvatarInfo(AvatarBaseInfo* dress) {
    constexpr float kScale = 0.5f;
    fill(m_pContainer, resources()->getWarriorIcon(int(dress->getResId()), kScale));
    setLabel(m_pName, dress->getName());
    // Marks count from 1, nodes from 0; the signed cast lets a mark of 0 give -1 instead of
    // wrapping round.
    showOnly(m_pMarkTypes, int64_t(dress->getDressMark()) - 1);
    const bool isShown = isWorn(*dress);
    showIf({m_pBoard, m_pShining, m_pShow}, isShown);
    showIf(m_pHave, dress->getIsOwn() && !isShown);
    showPrice(*dress);
    showBonus(*dress);
}

void DressViewCell::showPrice(const AvatarBaseInfo& dress) {
    showIf({m_pWillBuy, m_pPriceNode}, !dress.getIsOwn());
    const mall::ProductInfo* product = shop()->getProductByItemId(dress.getId());
    setLabel(m_pPrice, product ? product->getPrice() : 0);
}

void DressViewCell::showBonus(const AvatarBaseInfo& dress) {
    uint32_t code = dress.getDressType(), amount = dress.getDressValue();
    if (dress.getDressSkillId()) code = kPropertyDressSkill;
    // Checked last, so a raise of quality wins over a skill, and both win over the plain type.
    if (dress.getIsChangeBasicData()) {
        code = kPropertyQualityRaise;
        amount = qualityRaise(&dress);
    }
    const bool isDressLine = code == kPropertyQualityRaise || code == kPropertyDressSkill;
    m_pMark->setEquipType(equip::TreasurePropType(isDressLine ? code : code - 1));
    showAmount(m_pValue, code, amount);
}

// --- what the owned ones give ---

bool DressPropertyCell::init() {
    return TableCell::init() &&
           addLayout(this, "SN_ui/ccb/sn_shizhuang/PropertyCell", {equipTypeMarkLoader()});
}

void DressPropertyCell::setPropertyInfo(AvatarPropertyInfo* bonus) {
    const uint32_t code = bonus->getPropertyType();
    const bool isShare = code >= 11 && code <= 13;
    // Codes 11 to 13 share the icons of 1 to 3: 12 gives index 1, as 2 does, but its amount still
    // gets a percent sign.
    showOnly(m_pEquipTypes, int64_t(isShare ? code % 10 : code) - 1);
    showAmount(m_pValue, code, bonus->getPropertyValue());
}
