/*
 * Draws a reward by wiping the marks, frames and icon of the last one, then letting a RewardLook
 * decide what appears in their place. A null reward, or one without a look, stops after the wipe.
 * Layouts differ in their members, so the frame and the icon each choose between two places
 * according to what the layout has.
 */
#include "scenes/game/common/gui/AwardItemSmall.h"

#include "model/item/ItemInfo.h"
#include "scenes/game/common/gui/RewardLook.h"

using Picture = RewardLook::Picture;

namespace {
/// Higher grades have only a coloured ground.
constexpr int kHighestFramedGrade = 4;
}  // namespace

void AwardItemSmall::updateView(drop::Drop* reward) {
    clear();
    setVisible(reward);
    auto look = RewardLook::of(reward);
    if (!look) return;

    const bool isSoul = look->picture == Picture::Soul;
    showIf(m_pSoulMark, isSoul);
    // The circles start at grade 1, so a soul of grade 3 shows the one at index 2.
    if (isSoul && m_pSoulMark) showOnly(m_pSoulCircles, look->grade - 1);
    showIf(m_pPieceIcon, look->picture == Picture::Fragment);
    showIf(m_pDressMark, look->picture == Picture::Dress);
    if (reward->getType() != drop::kDropTypeVip) showCount(reward->getCount());
    setLabel(m_pItemName, look->name);
    setLabel(m_pItemRichName, look->name);
    showFrame(*look);
    showIcon(makeIcon(*look, reward->getType()), isSoul ? 1 : 0.7f);
}

void AwardItemSmall::showItem(uint32_t itemId) {
    item::ItemInfo* stack = item::ItemInfo::create(itemId, 0);
    // An unknown id yields a stack without base info, and the null passed on then hides the whole
    // node.
    updateView(stack->getBaseInfo() ? drop::Drop::create(stack) : nullptr);
    // Comes last because updateView() has just shown the count.
    hideAll({m_pItemNum, m_pItemNumTTF});
}

void AwardItemSmall::animate(UIAnimate* highlight, bool play) {
    if (highlight) play ? highlight->playAtIndex(0) : highlight->playStill();
}

void AwardItemSmall::clear() {
    hideAll({m_pSoulMark, m_pDressMark, m_pPieceIcon});
    hideAll(m_pGrounds);
    hideAll(m_pSoulCircles);
    showGrade(m_pGradeBg, 0);
    showGrade(m_pGradeNode, 0);
    fill(m_pIconSprite, nullptr);
    fill(m_iconHolder, nullptr);
}

void AwardItemSmall::showCount(uint32_t count) {
    // The bitmap label wins if the layout has both. A Node pointer can hold either of the two
    // types.
    Node* label = m_pItemNum;
    if (!label) label = m_pItemNumTTF;
    showIf(label, true);
    setLabel(label, "x%d", count);
}

// Grade 3 takes the frame if the layout has a grade node, and otherwise the ground at index 2.
// Grade 5 is above the framed ones, so it takes the ground at index 4 in either case.
void AwardItemSmall::showFrame(const RewardLook& look) {
    const bool isFramed = look.grade <= kHighestFramedGrade;
    if (isFramed) showGrade(m_pGradeBg, look.grade);
    if (isFramed && m_pGradeNode)
        showGrade(m_pGradeNode, look.grade);
    else
        showOnly(m_pGrounds, look.grade - 1);
    if (look.color) tint(m_pAnimateRotate, *look.color);
    setRotateAnimationPlay(false);
}

void AwardItemSmall::showIcon(Sprite* icon, float scale) {
    if (!icon) return;
    if (m_pIconSprite) m_pIconSprite->setScale(scale);
    if (!m_pAnimateScale) return fill(m_pIconSprite, icon);
    fill(m_iconHolder, icon);
    // The holder enters the bone once and stays there; later rewards only change what it contains.
    if (!m_iconHolder->getParent()) m_pAnimateScale->replaceNodeInBone(m_iconHolder, "itemIcon", 0);
    setScaleAnimatePlay(false);
}

Sprite* AwardItemSmall::makeIcon(const RewardLook& look, drop::DropType type) const {
    const int id = look.pictureId;
    switch (look.picture) {
        case Picture::Item:
            if (type == drop::kDropTypeChi || type == drop::kDropTypeLing)
                return resources()->getItemIcon50P(id);
            return resources()->getItemIcon40P(id);
        case Picture::Fragment:
            return resources()->getEquipIcon50PForList(id);
        case Picture::Equip:
            return resources()->getEquipIcon40P(id);
        case Picture::Jiwu:
            return resources()->getJiwuEquipIcon40P(id, look.level);
        case Picture::Soul:
            // A layout without a soul mark gets a head picture instead; with the mark, a soul
            // shares the warrior's icon.
            if (!m_pSoulMark) return resources()->getWarriorHeadIcon(id, {70, 70});
            [[fallthrough]];
        case Picture::Warrior:
            return resources()->getWarriorIcon40PForDestiny(id);
        case Picture::Pet:
            return resources()->getPetIcon40PForDestiny(id);
        case Picture::Dress:
            return resources()->getWarriorIconForAward(id);
        case Picture::Pill:
            return resources()->getAlchemyIcon50P(id);
    }
    return nullptr;
}
