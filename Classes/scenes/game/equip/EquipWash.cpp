/*
 * Runs the page that draws a piece's extra bonuses anew. A wash goes to the server, and its answer
 * is kept in m_result with m_isPending set, which turns the outer buttons into keep and replace.
 * m_isRevealed decides whether updateWashInfo draws that result over the current bonuses. Keeping
 * or replacing is a second request, and its answer clears the result and redraws the page from the
 * piece.
 */
#include "scenes/game/equip/EquipWash.h"

#include "managers/DataManager.h"
#include "managers/TipsManager.h"
#include "model/avatar/AvatarPropertyInfo.h"
#include "model/item/ItemModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"

using namespace equip;

namespace {

// WashKind is the index, so the order must match the enum. The names also go out with the request
// and are compared when its answer arrives.
constexpr const char* kKindNames[] = {"common", "advanced", "property"};
/// The buttons carry the number of washes as their tags.
constexpr int kOnce = 1, kFiveTimes = 5, kTenTimes = 10;
// Bonus types count from 1 and the property constants from 0, hence the added 1. Types up to this
// one are shown as whole numbers, the others as percentages.
constexpr uint32_t kLastWholeNumber = kEquipPropSpeed + 1;
constexpr float kFlashSeconds = 0.8f, kPopupDelay = 0.1f;
enum ActionTag { kReveal = 1, kPopup };

const char* unitOf(uint32_t type) {
    return type <= kLastWholeNumber ? "" : "%";
}

std::string valueText(uint32_t type, float value) {
    // A value of 120 becomes "+120" for a whole-number type, and 3.5 becomes "+3.50%" for the
    // others.
    return eng::format(type <= kLastWholeNumber ? "+%.0f%s" : "+%.2f%s", value, unitOf(type));
}

/// How many bonuses a piece of that grade can have.
uint32_t linesOf(EquipGrade grade) {
    return grade > kEquipGradePurple ? 4 : grade == kEquipGradePurple ? 3 : 2;
}

/// What one wash takes. New properties cost more for each bonus that the piece has.
uint64_t jadeFor(uint32_t washKind) {
    uint64_t jade = 0;
    if (auto cost = equips()->getEquipWashCostMap()->get<EquipWashCost>(int32_t(washKind)))
        for (const auto& line : cost->getLines())
            if (line.type == EquipWashCost::kPoints) jade += line.cost;
    // Only cost lines of the kPoints type are summed; without an entry for the kind the sum is 0.
    return jade;
}

/// How often the most frequent type occurs.
template <class Lines>
ptrdiff_t mostOfOneType(const Lines& lines) {
    // Types 4, 4 and 7 give 2; an empty list gives 0.
    ptrdiff_t most = 0;
    for (const auto& line : lines)
        most = std::max(most, std::ranges::count(lines, line.type, [](auto& other) { return other.type; }));
    return most;
}

}  // namespace

bool EquipWashPopup::init() {
    if (!DPopup::init(kAnimated) ||
        !addLayout(this, "SN_ui/ccb/sn_zhuangbeixilian/SN_zhuangbeixilian_tanchuang"))
        return false;
    closes(m_pButton, this);
    return true;
}

// --- the page ---

bool EquipWash::init() {
    if (!DLayer::init() ||
        !addLayout(this, "SN_ui/ccb/sn_zhuangbeixilian/SN_zhuangbeixilian", {equipTypeMarkLoader()}))
        return false;
    whenTapped(m_pCloseButton, this, &EquipWash::closeCallBack);
    whenTapped(m_pLeftButton, this, &EquipWash::clickCallBack, kOnce);
    whenTapped(m_pMiddleButton, this, &EquipWash::clickCallBack, kFiveTimes);
    whenTapped(m_pRightButton, this, &EquipWash::clickCallBack, kTenTimes);
    for (int tag = 0; DButton * button : m_pSelectButtons)
        whenTapped(button, this, &EquipWash::selectCallBack, ++tag);
    return true;
}

void EquipWash::onEnter() {
    EquipPage::onEnter();
    models()->getItemModel()->listenOnScene(this, &EquipWash::showItems, "update itemNum");
    checkPopup();
}

void EquipWash::onExit() {
    forgetResult();
    stopActionByTag(kPopup);
    EquipPage::onExit();
}

void EquipWash::checkPopup() {
    if (!m_equip || !m_equip->getBaseInfo()) return;
    uint32_t open = 0;
    for (uint32_t slot = 0; slot < kRows; ++slot) open += equips()->getWashLockState(m_equip, slot);
    // The grade caps the open slots. With 4 open on a purple piece the limit is 3, so a piece with
    // 2 bonuses brings the popup.
    if (currentLines().size() < std::min(open, linesOf(m_equip->getEquipGrade())))
        callAfter(this, kPopupDelay, &EquipWash::openPopup, kPopup);
}

void EquipWash::openPopup() {
    game()->openPopup(eng::create<EquipWashPopup>());
}

// --- what is shown ---

void EquipWash::updateEquipInfo() {
    const EquipBaseInfo* kind = m_equip->getBaseInfo();
    if (m_pEquipType) m_pEquipType->setEquipType(equips()->getEquipPropType(m_equip));
    setLabel(m_pProperty, propertyText());
    // The cast keeps the subtraction signed, and the marks count from 0.
    showOnly(m_pEquipMarks, int64_t(kind->getEquipType()) - 1);
    setLabel(m_pZizhiNum, tr(std::to_string(kind->getQuality())));
    updateWashInfo();
}

void EquipWash::showItems() {
    setLabel(m_pItemCount, itemsHeld(EquipModel::kWashItemId));
}

void EquipWash::updateWashInfo() {
    showItems();
    setLabel(m_pPropertyCost, equips()->getPropertyWashCost(m_equip));
    updateButtons();
    // The rows are cleared first because showLine and showResult write only what they need; arrows
    // and changes of an earlier result would otherwise remain.
    for (uint32_t row = 0; row < kRows; ++row) resetRow(row);
    showIf(m_pQualityLock3, linesOf(m_equip->getEquipGrade()) < 3);
    showIf(m_pQualityLock4, linesOf(m_equip->getEquipGrade()) < 4);
    for (size_t row = 0; const Line& line : currentLines()) showLine(row++, line);
    if (m_isRevealed) showResult();
}

void EquipWash::updateButtons() {
    // Washing for new properties is offered only once at a time. With a result waiting, the right
    // button means replace and must work for any kind.
    enableIf(m_pMiddleButton, !m_isPending && m_kind != kProperty);
    enableIf(m_pRightButton, m_isPending || m_kind != kProperty);
    selectOnly(m_pSelectButtons, m_kind);
    showEither(m_pOperateNode, m_pWashNode, m_isPending);
}

// Returns a row to its state without a bonus. A row beyond the grade shows neither lock nor type;
// the two quality locks stand for the third and fourth.
void EquipWash::resetRow(uint32_t row) {
    const bool isAllowed = row < linesOf(m_equip->getEquipGrade());
    const bool isOpen = equips()->getWashLockState(m_equip, row);
    showIf(m_pLocks[row], isAllowed && !isOpen);
    showIf(m_pTypeNodes[row], isAllowed && isOpen);
    showEither(m_pUnknowns[row], m_pTypes[row], true);
    setLabel(m_pValues[row], "?");
    setLabel(m_pMaxima[row], "?");
    setLabel(m_pChanges[row], "");
    hideAll({m_pArrows[row], m_pDownArrows[row]});
}

void EquipWash::showLine(size_t row, const Line& line) {
    showIf(m_pTypeNodes[row], true);
    showEither(m_pTypes[row], m_pUnknowns[row], true);
    if (m_pTypes[row]) m_pTypes[row]->setEquipType(TreasurePropType(line.type - 1));
    setLabel(m_pValues[row], valueText(line.type, line.value));
    setLabel(m_pMaxima[row], valueText(line.type, equips()->getWashMaxValue(m_equip, line.type)));
}

/// A bonus that stays shows what it has and how that would change.
void EquipWash::showResult() {
    const std::vector<Line> current = currentLines();
    for (size_t row = 0; row < m_result.size(); ++row) {
        const Line& line = m_result[row];
        // A row with a new type, or without a bonus so far, shows the drawn line itself. With the
        // same type, 3 against 4.5 shows a change of 1.50 and the up arrow.
        if (row >= current.size() || current[row].type != line.type) {
            showLine(row, line);
            continue;
        }
        const float change = line.value - current[row].value;
        if (change != 0) setLabel(m_pChanges[row], "%.2f%s", change, unitOf(line.type));
        showIf(m_pArrows[row], change > 0);
        showIf(m_pDownArrows[row], change < 0);
    }
}

std::vector<EquipWash::Line> EquipWash::currentLines() const {
    std::vector<Line> lines;
    if (const eng::Array* washed = m_equip->getWashProperty())
        for (auto* line : washed->each<avatar::AvatarPropertyInfo>())
            if (lines.size() < kRows) lines.push_back({line->getPropertyType(), line->getFloatValue()});
    return lines;
}

// --- washing ---

void EquipWash::selectCallBack(Object* sender) {
    const int tag = tagOf(sender);
    // The range check guards the cast to WashKind, and the kind can't change while a result waits.
    if (m_isPending || !m_equip || tag < 1 || tag > int(m_pSelectButtons.size())) return;
    m_kind = WashKind(tag - 1);
    updateWashInfo();
}

void EquipWash::clickCallBack(Object* sender) {
    if (!m_equip) return;
    const int tag = tagOf(sender);
    // The same buttons serve both modes: with a result, tag 1 keeps the old bonuses and the right
    // button replaces them.
    if (!m_isPending) return wash(uint32_t(tag));
    if (tag == kOnce) return operate("cancel");
    if (!willConfirm()) return operate("replace");
    DMessageBox::showMessageBox(tr("washchange"), {this, &EquipWash::confirm});
}

void EquipWash::wash(uint32_t count) {
    if (!equips()->getWashLockState(m_equip, 0)) return tip("WashUnlockNotEnough");
    if (equips()->getWashLockStateByItems(m_kind, count) != kWashLacksNothing) return;
    // The piece's own cost is added to that of the kind before multiplying: one wash at 50 and 20
    // needs 70.
    if (m_kind == kProperty &&
        lacksPoints(count * (jadeFor(m_kind) + equips()->getPropertyWashCost(m_equip))))
        return;
    gameServer()->equipWash(m_equip->getId(), kKindNames[m_kind], count, {this, &EquipWash::onWashCallBack});
}

/// Several bonuses of one type are hard to come by.
bool EquipWash::willConfirm() const {
    // Types 4, 4, 7 against 4, 5, 7 compare 2 with 1 and ask first; against 5, 5, 7 they compare 2
    // with 2 and don't. A single bonus of a type never asks.
    return mostOfOneType(currentLines()) > std::max<ptrdiff_t>(1, mostOfOneType(m_result));
}

void EquipWash::confirm(MessageType type, DMessageBox*) {
    // The result may be gone by the time the player answers the box.
    if (type != kMessageTypeCancel && m_isPending) operate("replace");
}

void EquipWash::operate(const char* operation) {
    gameServer()->equipWashOperate(m_equip->getId(), operation, {this, &EquipWash::onOperateCallBack});
}

void EquipWash::onWashCallBack(const Json::Value& request, const Json::Value& answer) {
    if (!concerns(request, answer)) return;
    // This must precede the new state, since it clears both flags and the lines and stops a reveal
    // still due.
    forgetResult();
    m_isPending = true;
    for (JsonView line : JsonView(answer)["data"]["ext_attr"]["ext_attr"])
        if (m_result.size() < kRows) m_result.push_back({line["type"], line["value"]});
    if (JsonView(request)["itemType"].value<std::string>() != kKindNames[kProperty]) return revealResult();

    // The result isn't revealed yet, so this switches the buttons while the rows keep the old
    // bonuses until the flash is over.
    updateWashInfo();
    for (size_t row = 0; row < m_result.size(); ++row)
        if (m_pFlashes[row]) m_pFlashes[row]->playAtIndex(0);
    callAfter(this, kFlashSeconds, &EquipWash::revealResult, kReveal);
}

void EquipWash::revealResult() {
    m_isRevealed = true;
    updateWashInfo();
}

void EquipWash::onOperateCallBack(const Json::Value& request, const Json::Value& answer) {
    if (!concerns(request, answer)) return;
    // The result goes first, or the redraw would still lay it over the piece's bonuses.
    forgetResult();
    updateEquipInfo();
}

void EquipWash::forgetResult() {
    // A reveal left running would set m_isRevealed after its result is gone.
    stopActionByTag(kReveal);
    m_isPending = m_isRevealed = false;
    m_result.clear();
}
