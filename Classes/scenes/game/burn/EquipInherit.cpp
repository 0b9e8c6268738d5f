/*
 * Passes on the growth of one piece of equipment to another. The player chooses a source, then a
 * target from a list made for that source, and the two are held in m_pieces, indexed by side like
 * the boxes and labels. Either button leads to inherit(), the paid one after a question. When the
 * server agrees, both sides are read again and three effects play in turn.
 */
#include "scenes/game/burn/EquipInherit.h"

#include "managers/GamePosts.h"
#include "model/avatar/AvatarModel.h"
#include "model/equip/EquipModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/burn/EquipInheritSelectView.h"
#include "scenes/game/common/UserInfoView.h"

using namespace equip;

namespace {

// The picker lies above the user bar.
constexpr int kBarOrder = 1, kPickerOrder = 2;

}  // namespace

/// Bonuses count from 1. The second kind of the first three is a whole number, too.
void EquipInheritTypeMark::setEquipInheritType(TreasurePropType type, float value) {
    constexpr uint32_t kLastWholeNumber = 4, kSecondKind = 10;
    const uint32_t line = type;
    const bool isDressLine = line == kDressQuality || line == kDressSkill;
    showOnly(m_pMarks, int64_t(line) - (isDressLine ? 2 : 1));
    const bool isWhole = line <= kLastWholeNumber || (line > kSecondKind && line <= kSecondKind + 3);
    setLabel(m_pValue, isWhole ? eng::format("+%d", int(value)) : eng::format("+%.2f%%", value));
}

bool EquipInheritView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_zhuangbeichuancheng/sn_zhuangbeichuancheng",
                                      {loaderOf<EquipInheritTypeMark>("EquipInheritTypeMark")}))
        return false;
    m_details = addDetails(this, kPickerOrder);
    // The numbering starts at kSource, so the boxes must stand in the order of the Side values;
    // onIconClick reads the number back.
    for (int side = kSource; auto& box : m_boxes)
        whenTapped(box->getTouchEvent(), this, &EquipInheritView::onIconClick, side++);
    whenTapped(m_pBtnFreeInherit, this, &EquipInheritView::selectfreeInherit);
    whenTapped(m_pBtnInherit, this, &EquipInheritView::selectInherit);
    whenTapped(m_pCloseButton, this, &EquipInheritView::closeCallBack);
    for (Node* button : NodeList{m_pBook, m_pConfirmButton})
        whenTapped(button, this, &EquipInheritView::openBookCallBack);
    constexpr const char* kEffects[] = {"EquipInheritUp", "EquipInheritMiddle", "EquipInheritDown"};
    // The effects are fetched once and kept, then put on the screen again for each inheritance.
    for (size_t stage = 0; stage < m_effects.size(); ++stage)
        m_effects[stage] = resources()->getUIAnimate(kEffects[stage]);
    return true;
}

void EquipInheritView::onEnter() {
    DLayer::onEnter();
    // Entering the screen always starts without chosen pieces.
    setDefault();
    UserInfoView::showIn(this, user_zelk::kUserInfoFull, kBarOrder);
}

void EquipInheritView::onBackKey() {
    // close() tells whether a picker was open; the screen is left only if none was.
    if (!m_details->close()) closeCallBack();
}

void EquipInheritView::closeCallBack() {
    game()->NavigateTo(navigation::kNavEquipBurn);
}

void EquipInheritView::openBookCallBack() {
    showIf(m_pHideNode, !m_pHideNode->isVisible());
}

// --- choosing the two pieces ---

void EquipInheritView::onIconClick(Object* sender) {
    m_side = tagOf(sender) == kTarget ? kTarget : kSource;
    showSelectList();
}

void EquipInheritView::showSelectList() {
    // A target cannot be chosen first, because its list depends on the source.
    if (m_side == kTarget && !m_pieces[kSource]) return;
    // Made anew each time, as the source may have changed since; null asks for the list of
    // sources.
    auto picker = EquipInheritSelectView::create(m_side == kTarget ? m_pieces[kSource].get() : nullptr);
    if (!picker) return;
    picker->setDelegate(this);
    m_details->show(picker);
}

/// Another source needs another target.
void EquipInheritView::onSelectConfirm(EquipCurInfo* piece) {
    // Comes before the null check, so choosing no source also clears the old pair.
    if (m_side == kSource) setDefault();
    if (!piece) return;
    m_pieces[m_side] = piece;
    m_boxes[m_side]->updateInheritItem(drop::Drop::create(piece));
    updateInfo(m_side);
}

void EquipInheritView::setDefault() {
    m_pieces = {};
    for (auto& box : m_boxes) box->updateBurnItem(nullptr);
    for (const auto* labels : {&m_levels, &m_refineLevels})
        for (BitmapLabel* label : *labels) setLabel(label, 0);
    hideAll(m_pCurProperties);
    hideAll(m_pTargetProperties);
}

// The piece of this side must be set, as it is read without a check.
void EquipInheritView::updateInfo(Side side) {
    const EquipCurInfo* piece = m_pieces[side];
    Lines& lines = side == kSource ? m_pCurProperties : m_pTargetProperties;
    setLabel(m_levels[side], piece->getLevel());
    setLabel(m_refineLevels[side], piece->getRefineLevel());
    // Lines left from an earlier piece vanish even if the new one has no washed bonuses.
    hideAll(lines);
    const eng::Array* washed = piece->getWashProperty();
    if (!washed) return;
    for (size_t line = 0; const auto* bonus : washed->each<avatar::AvatarPropertyInfo>()) {
        // Bonuses beyond the number of lines in the layout are not shown.
        if (line == lines.size()) break;
        showIf(lines[line], true);
        lines[line++]->setEquipInheritType(TreasurePropType(bonus->getPropertyType()),
                                           bonus->getFloatValue());
    }
}

// --- passing on ---

void EquipInheritView::selectfreeInherit() {
    // The free way sends the request without asking; inherit() itself checks that both pieces are
    // there.
    inherit(true);
}

void EquipInheritView::selectInherit() {
    if (m_pieces[kSource] && m_pieces[kTarget])
        DMessageBox::showMessageForMoney(tr("EquipInherit"), {this, &EquipInheritView::onEquipInherit});
}

void EquipInheritView::onEquipInherit(MessageType answer, DMessageBox*) {
    // An answer that arrives after the screen was left spends nothing.
    if (answer == kMessageTypeOk && isRunning()) inherit(false);
}

void EquipInheritView::inherit(bool isFree) {
    if (m_pieces[kSource] && m_pieces[kTarget])
        gameServer()->equipInherit(m_pieces[kSource]->getId(), m_pieces[kTarget]->getId(), isFree,
                                   {this, &EquipInheritView::inheritCallBack});
}

void EquipInheritView::inheritCallBack(const Json::Value& request, const Json::Value& answer) {
    // On failure the pieces, labels and effects stay as they were.
    if (!succeeded(answer)) return;
    for (Side side : {kSource, kTarget})
        if (m_pieces[side]) updateInfo(side);
    showDrops(request);
    inheritBeginAni(0);
}

/// One that still plays from the last time is taken off.
void EquipInheritView::inheritBeginAni(size_t stage) {
    // Every place is cleared, not just the current one, so that a sequence still running cannot go
    // on beside the new one.
    for (size_t i = 0; i < m_effects.size(); ++i) {
        stopWaiting(m_effectPlaces[i]);
        if (m_effects[i]) m_effects[i]->removeFromParent();
    }
    // Each effect starts the next when it ends: 0, 1, 2. The call with stage 3 then just clears
    // up, which ends the chain.
    if (stage < m_effects.size())
        playAndRemove(m_effectPlaces[stage], m_effects[stage], [=, this] { inheritBeginAni(stage + 1); });
}
