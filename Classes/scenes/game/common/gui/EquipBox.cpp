/*
 * Shows a slot in three uses: a bare kind of piece, what a warrior wears, or a material. All of
 * them draw through showKind(), which falls back to reset() when there is no kind. For worn
 * pieces, compareWithBag() runs first and sets the flags that the marks and the getters rely on.
 * Since reset() also drops the held piece, callers check it again before they add a level or
 * marks.
 */
#include "scenes/game/common/gui/EquipBox.h"

#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"
#include "model/warrior/WarriorModel.h"

using namespace equip;

namespace {

// An empty slot counts as 0, so that a bag piece of any higher value beats it.
uint32_t valueOf(const EquipCurInfo* piece) {
    return piece ? uint32_t(equips()->computeEquipInfo(piece)) : 0;
}

uint32_t valueOf(const JiwuCurInfo* piece) {
    return piece ? uint32_t(equips()->computeJiwuEquipInfo(piece)) : 0;
}

// Looks for a fate that asks for a different piece than the worn one, of which the bag has an
// unworn copy with the same type and at least the same grade.
bool bagCompletesFate(const EquipCurInfo& worn, unsigned warriorId) {
    auto canReplace = [&](const EquipCurInfo* piece) {
        return !piece->isEquiped() && piece->getEquipType() == worn.getEquipType() &&
               piece->getEquipGrade() >= worn.getEquipGrade();
    };
    eng::Array fates;
    warriors()->getWarriorFatesByWID(warriorId, &fates);
    return fates.find<warrior::FateInfo>([&](const warrior::FateInfo* fate) {
        return fate->equipId && fate->equipId != worn.getEquipId() &&
               equips()->getEquipCurInfosByEquipID(fate->equipId)->find<EquipCurInfo>(canReplace);
    });
}

}  // namespace

void EquipBox::reset() {
    m_equip = nullptr;
    m_jiwu = nullptr;
    hideContent();
    hideAll({m_pCanAdd, m_pEquipGrade, m_pEquipUpLevel, m_pFateNode});
    showGrade(m_pEquipGradeBg, 0);
    showOnly(m_pPlaceholders, m_typeNum);
    // The cast turns -1 into a huge number, so it takes the general picture just as 4 does, while
    // 0 to 3 have their own placeholder.
    showIf(m_pNoEquip, size_t(m_typeNum) >= m_pPlaceholders.size());
}

void EquipBox::setLock(bool isLocked) {
    // Set this before filling: m_addAble is worked out there and takes the lock into account.
    m_isLock = isLocked;
    showIf(m_pNoOpen, isLocked);
}

// --- a kind of piece ---

void EquipBox::setEquipInfo(EquipBaseInfo* kind) {
    showKind(kind, kind ? resources()->getEquipIcon30P(int(kind->getEquipId())) : nullptr);
}

void EquipBox::setJwEquipInfo(JiwuBaseInfo* kind) {
    showKind(kind, kind ? resources()->getJiwuEquipIcon30P(int(kind->getEquipId()), int(kind->getLevel()))
                        : nullptr);
}

void EquipBox::showKind(const PieceBase* kind, Sprite* icon) {
    fill(m_pContainer, nullptr);
    if (!kind) return reset();
    showContent(icon, kind->getEquipName());
    showIf({m_pNameBg, m_pGrade, m_pEquipGrade, m_pLevelContainer}, true);
    hideAll({m_pNoEquip, m_pNoOpen, m_pFateNode});
    hideAll(m_pPlaceholders);
    // The comparison serves as the index: 0 picks the first text, and 1, for a treasure, the
    // second.
    showOnly({m_pTxtQianghua, m_pTxtJinjie}, kind->getEquipType() == kEquipTypeTreasure);
    showIf(m_pCanAdd, m_addAble);

    const eng::Color3 color = equips()->getEquipColorByGrade(kind->getEquipGrade());
    tint(m_pGrade, color);
    tint(m_pEquipGrade, color);
    showGrade(m_pEquipGradeBg, int(kind->getEquipGrade()));
}

// --- what a warrior wears ---

template <class Piece>
void EquipBox::compareWithBag(const Piece* worn, EquipType type) {
    eng::Array unworn;
    if constexpr (std::is_same_v<Piece, JiwuCurInfo>)
        equips()->getJiwuNotEquipedListByType(type, &unworn);
    else
        equips()->getEquipNotEquipedListByType(type, &unworn);
    const uint32_t value = valueOf(worn);
    m_type = type;
    // Only a strictly higher value counts. With 500 worn, an unworn 500 changes nothing, but 501
    // does.
    m_changeAble = unworn.find<Piece>([&](const Piece* piece) { return valueOf(piece) > value; });
    m_addAble = unworn.count() > 0 && !worn && !m_isLock;
    // Cleared on each filling; only the equipment version works it out again, so a jiwu piece has
    // no fate mark.
    m_fateAble = false;
}

void EquipBox::setEquipInfo(EquipCurInfo* piece, unsigned warriorId, EquipType type) {
    m_equip = piece;
    compareWithBag(piece, type);
    if (!piece) return showEmptySlot();
    m_fateAble = m_showCanEnhance && bagCompletesFate(*piece, warriorId);
    setEquipInfo(piece->getBaseInfo());
    // A piece without base info has made showKind() reset the slot, which leaves m_equip null and
    // nothing to mark.
    if (m_equip) showMarks(*piece);
}

void EquipBox::setJwEquipInfo(JiwuCurInfo* piece, unsigned, EquipType type) {
    m_jiwu = piece;
    compareWithBag(piece, type);
    if (!piece) return showEmptySlot();
    setJwEquipInfo(piece->getBaseInfo());
    if (m_jiwu) showMarks(*piece);
}

void EquipBox::showEmptySlot() {
    reset();
    showIf(m_pCanAdd, m_addAble);
}

void EquipBox::showMarks(const equip::Piece& worn) {
    showLevel(worn.getLevel());
    showIf(m_pCanAdd, m_showCanEnhance && m_addAble);
    // Adding takes precedence over the fate and enhance marks.
    showIf(m_pFateNode, m_fateAble && !m_addAble);
    showIf(m_pCanEnhance, m_showCanEnhance && !m_addAble && worn.isCanEnhance());
}

// --- materials ---

void EquipBox::setTreasureInfo(EquipCurInfo* piece) {
    showMaterial(piece, piece ? refinery()->getTreasureExpAdd(piece) : 0, true);
}

void EquipBox::setEquipUpStarInfo(EquipCurInfo* piece, bool hidesEmpty) {
    // Without base info there is no quality to look up, so the experience is 0.
    const EquipBaseInfo* kind = piece ? piece->getBaseInfo() : nullptr;
    showMaterial(piece, kind ? equips()->getEquipUpStarExp(kind->getQuality()) : 0, !hidesEmpty);
}

void EquipBox::showMaterial(EquipCurInfo* piece, uint32_t exp, bool invites) {
    m_equip = piece;
    setEquipInfo(piece ? piece->getBaseInfo() : nullptr);
    if (m_equip) {
        showLevel(m_equip->getLevel());
        setLabel(m_pProperty, exp);
    }
    // Decided after the filling, since reset() has hidden the add mark. An empty slot gets it back
    // only if it invites a choice.
    showIf({m_pEmpty, m_pCanAdd}, !m_equip && invites);
    showIf(m_pBottom, m_equip);
}
