/*
 * Shows the warriors of one role in rows of three and lets the player pick them for battle. The
 * list asks the model for the warriors once and hands each row its slice. A tap either puts a
 * warrior into the model's battle list or, for a fallen one, asks the delegate to offer a revival.
 * Taking a warrior back happens elsewhere and arrives as an event with his id, on which the rows
 * drop the frame.
 */
#include "scenes/game/expedition/ExpeditionListView.h"

#include "core/EventCenter.h"
#include "model/expedition/ExpeditionModel.h"
#include "model/formation/FormationModel.h"

using namespace expedition;

// --- a row ---

bool ExpeditionListViewCell::init() {
    if (!TableCell::init() ||
        !addLayout(this, "SN_ui/ccb/sn_yuanzheng/sn_yuanzheng_xzyx_cell", {expeditionHeadLoader()}))
        return false;
    // The tag is the head's place in the row, 0 to 2, by which the tap handler finds it again.
    for (int i = 0; auto& head : m_pWarriorNodes)
        whenTapped(head->getTouchEvent(), this, &ExpeditionListViewCell::touchEventCallBack, i++);
    eng::EventCenter::shared().add(this, &ExpeditionListViewCell::updateCell,
                                   "update expedition cancel battleList");
    return true;
}

void ExpeditionListViewCell::setWarriorsInfo(const eng::Array& warriors, size_t first) {
    for (auto& head : m_pWarriorNodes) {
        auto warrior = warriors.at<ExMyWarriorInfo>(first++);
        showIf(head, warrior);
        // Called for an empty place too, so that a reused row does not keep its former warrior.
        head->updateView(warrior);
        head->setSelect(warrior && expeditionModel()->isWarriorInBattle(warrior->getWid()));
    }
}

void ExpeditionListViewCell::updateCell(Object* id) {
    auto number = eng::as<eng::Integer>(id);
    for (auto& head : m_pWarriorNodes)
        if (number && head->getWarriorId() == number->getUnsigned()) head->setSelect(false);
}

void ExpeditionListViewCell::touchEventCallBack(Object* sender) {
    auto& head = m_pWarriorNodes[size_t(tagOf(sender))];
    ExMyWarriorInfo* warrior = head->getWarriorInfo();
    const size_t chosen = expeditionModel()->getBattleWarriorAry()->count();
    // The number already chosen is also the index of the next slot: with two chosen, slot 2 must
    // be open. This test comes first, so without a free slot even a fallen warrior's tap does
    // nothing.
    if (!warrior || !ExpeditionListView::isSlotOpen(uint8_t(chosen))) return;
    if (warrior->getState()) {
        if (m_delegate) m_delegate->showExpeditionReliveView(warrior);
        return;
    }
    head->setSelect(true);
    expeditionModel()->setBattleWarrior(warrior);
}

// --- the list ---

bool ExpeditionListView::isSlotOpen(uint8_t slot) {
    auto position = lineUp()->getPositionInfoByIndex(slot);
    return position && position->isOpened();
}

bool ExpeditionListView::initWithRole(warrior::WarriorLocationType role, Size size,
                                      ExpeditionReliveDelegate* delegate) {
    constexpr Size kRowSize{320, 120};
    constexpr size_t kHeads = ExpeditionListViewCell::kHeads;
    if (!DLayer::init()) return false;
    setContentSize(size);
    expeditionModel()->getWarriorsByWarriorLocationType(role, m_warriors);
    ListHost place(this);
    addList<ExpeditionListViewCell>(
        place, kRowSize, [this] { return (m_warriors->count() + kHeads - 1) / kHeads; },
        [this, delegate = WeakRef(delegate)](ExpeditionListViewCell* row, unsigned index) {
            row->setDelegate(delegate);
            // Row 2 starts at warrior 6.
            row->setWarriorsInfo(*m_warriors, index * kHeads);
        },
        eng::FlyInStyle::Both);
    return true;
}
