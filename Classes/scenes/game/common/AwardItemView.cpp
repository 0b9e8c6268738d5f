/*
 * Builds the popup for a single reward and makes the coloured glows for warriors, souls, equipment
 * and items. RewardLook turns the reward into a kind of picture, an id, texts and a grade; init
 * maps these to an icon and labels, with a few exceptions that it reads from the reward itself.
 * The glow functions are static and need no popup.
 */
#include "scenes/game/common/AwardItemView.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/common/gui/RewardLook.h"

using Picture = RewardLook::Picture;

namespace {

constexpr const char* kLayout = "SN_ui/ccb/sn_beibao/SN_beibao_tankuang_danchou";
/// Figures stand on their feet, where icons have their middle.
constexpr float kFigureDrop = 70;
constexpr float kFigureScale = 0.5f, kPieceScale = 0.6f;

// Lets a missing icon through as null, which init then does not add.
Sprite* scaled(Sprite* icon, float scale) {
    if (icon) icon->setScale(scale);
    return icon;
}

// The kind of picture decides what the id refers to. Fragment and Equip share an icon source but
// not a size: equipment is reduced to 0.6, a fragment keeps its full size.
Sprite* makePicture(const RewardLook& look) {
    const int id = look.pictureId;
    switch (look.picture) {
        case Picture::Item:
            return resources()->getItemIcon(id);
        case Picture::Fragment:
            return resources()->getEquipIcon(id);
        case Picture::Equip:
            return scaled(resources()->getEquipIcon(id), kPieceScale);
        case Picture::Jiwu:
            return scaled(resources()->getJiwuEquipIcon(id, look.level), kPieceScale);
        case Picture::Soul:
        case Picture::Warrior:
            return resources()->getWarriorIcon(id, kFigureScale);
        case Picture::Pet:
            return resources()->getPetIcon(id, kFigureScale);
        case Picture::Dress:
            return resources()->getWarriorIcon50PForDetail(id);
        case Picture::Pill:
            return resources()->getAlchemyIcon(id);
    }
    return nullptr;
}

bool isFigure(Picture picture) {
    return picture == Picture::Soul || picture == Picture::Warrior || picture == Picture::Pet;
}

// Equipment, warriors, pets and the other kinds listed here are shown without an amount; whatever
// remains gets one, such as "x5" for a count of 5.
bool isCounted(const drop::Drop& reward) {
    return !reward.getEquip() && !reward.getJiwuInfo() && !reward.getWarrior() && !reward.getPetInfo() &&
           !reward.getAvatarInfo() && !reward.getVip();
}

/// Of all amounts, only chi has the grade of its item here.
int gradeOf(const drop::Drop& reward, const RewardLook& look) {
    // The item table is asked only for chi; if it has no such record, the grade of the look is
    // used.
    auto chi = reward.getChiNum() ? models()->getItemModel()->getItemBaseByID(look.pictureId) : nullptr;
    return chi ? chi->getItemGrade() : look.grade;
}

// A check of the data that only logs; the popup opens regardless. A treasure needs at least one of
// speed, dodge, critical or block rate, while other equipment is judged by its type alone.
void checkProperty(const equip::EquipBaseInfo& equip) {
    if (!equip.isTreasure() && !equip::hasOneProperty(equip.getEquipType())) return eng::log("error type");
    if (equip.isTreasure() &&
        !(equip.getSpeed() || equip.getDodgeRate() || equip.getCriticalRate() || equip.getBlockRate()))
        eng::log("error prop");
}

// One animation serves for all grades, and the tint makes the difference.
sp::Armature* glow(eng::Color3 color) {
    sp::Armature* armature = resources()->getUIAnimate("grade");
    tint(armature, color);
    return armature;
}

}  // namespace

AwardItemView* AwardItemView::create(drop::Drop* reward) {
    // init is overloaded, so the lambda selects the version that takes a reward.
    return eng::create<AwardItemView>([&](AwardItemView* view) { return view->init(reward); });
}

bool AwardItemView::init(drop::Drop* reward) {
    auto look = RewardLook::of(reward);
    // The look is tested first, so the reward is read only once a look was found for it.
    if (!look || reward->getLingNum() || !DPopup::init(kAnimated) || !addLayout(this, kLayout)) return false;
    if (auto piece = reward->getEquip()) checkProperty(*piece->getBaseInfo());

    // Chi skips this, so its picture joins whatever the layout has in the container.
    if (!reward->getChiNum()) fill(m_pContainer, nullptr);
    if (Sprite* picture = makePicture(*look)) m_pContainer->addChild(picture);
    // Relative to the place in the layout: a container at y 200 goes to 130.
    if (isFigure(look->picture)) m_pContainer->setPositionY(m_pContainer->getPositionY() - kFigureDrop);
    // Souls and warriors use the same icon, and this mark tells them apart.
    if (reward->getSoul()) showIf(m_pHunpo, true);
    if (isCounted(*reward)) setLabel(m_pItemNum, "x%d", reward->getCount());
    setLabel(m_pName, look->name);
    setLabel(m_pDesc, look->description);
    showGrade(m_pGradeBg, gradeOf(*reward, *look));
    closeWith({m_pButton, m_pCloseButton});
    return true;
}

sp::Armature* AwardItemView::getAnimation(const warrior::WarriorCurInfo* warrior) {
    return warrior ? glow(warriors()->getWarriorColorByWid(warrior->getWid())) : nullptr;
}

sp::Armature* AwardItemView::getAnimation(const warrior::SoulInfo* soul) {
    return soul ? glow(warriors()->getWarriorColorByWid(soul->getWid())) : nullptr;
}

sp::Armature* AwardItemView::getAnimation(const equip::EquipCurInfo* piece) {
    // White equipment is ruled out here, whereas for items isNeedShowGradeColor decides.
    if (!piece || piece->getEquipGrade() == equip::kEquipGradeWhite) return nullptr;
    return glow(equips()->getEquipColorByGrade(piece->getEquipGrade()));
}

sp::Armature* AwardItemView::getAnimation(const item::ItemInfo* stack) {
    // A stack glows like its base item, and the overload for items handles a missing record.
    return stack ? getAnimation(stack->getBaseInfo()) : nullptr;
}

sp::Armature* AwardItemView::getAnimation(const item::ItemBase* item) {
    if (!item || !item->isNeedShowGradeColor()) return nullptr;
    return glow(models()->getItemModel()->getItemColorByGrade(item->getItemGrade()));
}
