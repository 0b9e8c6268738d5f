/*
 * Fills a reward square from a drop. The drop is reduced to a RewardLook, which decides the icon,
 * its scale, the grade frame, the name and the marks for fragments and souls. updateDropItem does
 * this drawing; the sign-in path builds a drop for it, while the tomb and slot paths call it first
 * and then override parts of its result, so their later lines must stay after that call.
 */
#include "scenes/game/common/gui/ItemBox.h"

#include <algorithm>

#include "model/signin/SigninAward.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/common/gui/RewardLook.h"

using Picture = RewardLook::Picture;

namespace {

constexpr int64_t kLongestTombCount = 10'000;

// A fragment can share the equip lookup because its look carries the item's resource id instead of
// its item id. Kinds without a case of their own are drawn as items.
Sprite* makeIcon(const RewardLook& look) {
    const int id = look.pictureId;
    switch (look.picture) {
        case Picture::Fragment:
        case Picture::Equip:
            return resources()->getEquipIcon30P(id);
        case Picture::Jiwu:
            return resources()->getJiwuEquipIcon30P(id, look.level);
        case Picture::Soul:
            return resources()->getWarriorHeadIcon(id, {70, 70});
        case Picture::Warrior:
            return resources()->getWarriorIcon40PForDestiny(id);
        case Picture::Pet:
            return resources()->getPetIcon40PForDestiny(id);
        case Picture::Dress:
            return resources()->getWarriorIconForAward(id);
        default:
            return resources()->getItemIcon40P(id);
    }
}

float scaleOf(Picture picture) {
    return picture == Picture::Soul || picture == Picture::Warrior || picture == Picture::Pet ? 1 : 0.7f;
}

// These three kinds do have a RewardLook, so a look alone is not enough to let a reward into the
// box.
bool fitsInBox(drop::DropType type) {
    return type != drop::kDropTypeAlchemy && type != drop::kDropTypeChi && type != drop::kDropTypeLing;
}

bool isSigninKind(uint32_t type) {
    using namespace drop;
    constexpr uint32_t kinds[] = {kDropTypeItem, kDropTypeEquip, kDropTypeSoul, kDropTypeWarrior,
                                  kDropTypeCoin, kDropTypePoint, kDropTypePet,  kDropTypeJw};
    return std::ranges::find(kinds, type) != std::end(kinds);
}

}  // namespace

// Everything is cleared before the early returns, so no old icon or frame outlives them. Null
// hides the box, while a reward that has no look or does not fit leaves it visible but without a
// picture.
void ItemBox::updateDropItem(drop::Drop* reward) {
    hideAll({m_pPieceIcon, m_pHunpo});
    showGrade(m_pGradeBg, 0);
    fill(m_pContainer, nullptr);
    setVisible(reward);
    if (!reward) return;
    m_itemCount = 0;
    auto look = RewardLook::of(reward);
    if (!look || !fitsInBox(reward->getType())) return;

    // A VIP reward carries a level instead of an amount, so its count label is hidden and
    // m_itemCount stays 0.
    const bool isCounted = reward->getType() != drop::kDropTypeVip;
    showIf(m_pCount, isCounted);
    if (isCounted) {
        m_itemCount = reward->getCount();
        setLabel(m_pCount, "x%d", m_itemCount);
    }
    setLabel(m_pName, look->name);
    showIf(m_pPieceIcon, look->picture == Picture::Fragment);
    showIf(m_pHunpo, look->picture == Picture::Soul);
    showGrade(m_pGradeBg, look->grade);
    fill(m_pContainer, makeIcon(*look));
    if (m_pContainer) m_pContainer->setScale(scaleOf(look->picture));
}

// Index 0 reads the first reward and any other value the second, so 1 and 5 give the same. A null
// award or an unlisted type returns early, and the box keeps what it showed before.
void ItemBox::updateSigninItem(signin::SigninAward* award, unsigned index) {
    if (!award) return;
    const uint32_t type = index ? award->getItem1Type() : award->getItem0Type();
    const uint32_t id = index ? award->getItem1ID() : award->getItem0ID();
    const uint32_t count = index ? award->getItem1Num() : award->getItem0Num();
    if (isSigninKind(type)) updateDropItem(drop::Drop::create(type, id, count));
}

void ItemBox::updateTombItem(drop::Drop* reward, int count) {
    updateDropItem(reward);
    // Only kOwnCount (-1) keeps the drop's own amount; a count of 0 is a real override. The label
    // is then written again, replacing the "x%d" form.
    if (count != kOwnCount) m_itemCount = uint32_t(count);
    setLabel(m_pCount, shortAmount(m_itemCount, kLongestTombCount));
    setVisible(true);
    showEither({m_pAmountNode, m_pName}, {m_pEmpty}, reward);
}

void ItemBox::updateSlot(drop::Drop* reward, bool isNamed) {
    updateDropItem(reward);
    m_burnData = reward;
    const bool isSoul = reward && reward->getSoul();
    // Undoes the hiding that updateDropItem does for null, as an empty slot has to stay on screen.
    setVisible(true);
    showIf(m_pName, reward && isNamed);
    showIf(m_pAddBurn, !reward);
    showIf(m_pAmountNode, isSoul);
    // A soul shows how many are needed to recruit the warrior, while m_itemCount still holds the
    // drop's own count.
    if (isSoul) setLabel(m_pCount, "x%d", warriors()->getSoulsToRecruit(reward->getId()));
    if (reward) return;
    // Only emptying the slot clears the owner's note; filling it leaves the note alone. The empty
    // slot also gets a green frame, since updateDropItem has set the grade to 0.
    m_heroType = 0;
    showGrade(m_pGradeBg, warrior::kWarGradeGreen);
}
