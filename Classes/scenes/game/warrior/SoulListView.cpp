/*
 * Lists the player's souls and lets him recruit from a row. The table refills its own array from
 * the model when warriors or souls change, then reloads, and the list's callbacks read that array
 * to build rows through the subclass's rowFor. A tap on a row's button only sends the request; the
 * "finish recruit" event later redraws the list and opens the page for the new warrior.
 */
#include "scenes/game/warrior/SoulListView.h"

#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"

using namespace warrior;

namespace {

constexpr Size kRowSize{640, 130};

}  // namespace

// The first test matters when the needed number is 0: without it, a record with no souls would
// pass.
bool canRecruit(const SoulInfo* souls) {
    return souls->getNum() > 0 && souls->getNum() >= warriors()->getSoulsToRecruit(souls->getWid());
}

// --- a row ---

bool SoulCell::initWithLayout(const char* layout) {
    if (!TableCell::init() || !addLayout(this, layout)) return false;
    whenTapped(m_pRecruitButton, this, &SoulCell::onRecruitClick);
    return true;
}

void SoulCell::setSoul(SoulInfo* soul) {
    // The row already follows this record, so a redraw is enough.
    if (soul == m_soul) return updateView();
    showRecord(m_soul, soul, this, &SoulCell::updateView, "update soulInfo");
}

void SoulCell::updateView() {
    WarriorBaseInfo* base = m_soul ? m_soul->getBaseInfo() : nullptr;
    // Without base data the row keeps what it showed before.
    if (!base) return;
    setLabel(m_pName, base->getWarriorName());
    fill(m_pAvatorContainer, resources()->getWarriorIcon50PForList(int(m_soul->getWid())));
    // Grades count from 1 and the nodes from 0, so grade 3 shows gradePurple.
    showOnly(m_grades, base->getColorGrade() - 1);
    m_pWarriorTypeMark->setWarriorInfo(base);

    const bool isOwned = warriors()->isWarriorExist(m_soul->getWid());
    const bool isEnough = canRecruit(m_soul);
    setLabel(m_pAmount, "%u/%u", m_soul->getNum(), warriors()->getSoulsToRecruit(m_soul->getWid()));
    // Exactly one of the three is visible. Owning the warrior comes first, so 60/50 souls of an
    // owned one show him as recruited, not the button.
    showIf(m_pRecruited, isOwned);
    showIf(m_pRecruitContainer, !isOwned && isEnough);
    showIf(m_pNotEnough, !isOwned && !isEnough);
}

void SoulCell::onRecruitClick() {
    if (canRecruit(m_soul)) gameServer()->recruitSoul(m_soul->getWid());
}

void SoulCell::viewCallBack() {
    if (m_delegate)
        m_delegate->showInfoView(kSoulInfo, WarriorCurInfo::create(m_soul->getBaseInfo()), nullptr);
}

// --- the list ---

bool SoulListTable::initWithSize(Size size) {
    if (!DLayer::init()) return false;
    ListHost host(this);
    host.size = size;
    m_table = addMixedList(
        host, kRowSize, [this] { return m_souls->count(); },
        [this](TableView* table, unsigned i) { return rowFor(table, m_souls->at<SoulInfo>(i)); },
        eng::FlyInStyle::OnEnter);
    return true;
}

void SoulListTable::onEnter() {
    DLayer::onEnter();
    warriors()->observeOnScene(this, &SoulListTable::updateView, "update warriorList", "update soulList");
}

void SoulListTable::updateView() {
    if (!warriors()->isSynced) return;
    // The array is refilled before the reload, because the list takes its count and rows from it.
    m_souls->refill<SoulInfo>(warriors()->getSouls(), [this](SoulInfo* soul) { return isListed(soul); });
    m_table->reloadData();
}

// --- the page ---

bool SoulListView::initWithDelegate(WarriorDelegate* delegate, Size size) {
    m_delegate = delegate;
    return initWithSize(size);
}

void SoulListView::onEnter() {
    SoulListTable::onEnter();
    warriors()->listenOnScene(this, &SoulListView::onWarriorRecruit, "finish recruit");
}

SoulCell* SoulListView::rowFor(TableView* table, SoulInfo* soul) {
    auto row = table->reuseOrCreate<SoulCell>();
    if (!row) return nullptr;
    // Rows are reused, so delegate and soul are set every time, not just on creation.
    row->setDelegate(m_delegate);
    row->setSoul(soul);
    return row;
}

void SoulListView::onWarriorRecruit(Object* recruit) {
    // The redraw does not depend on the event's object; only the page that follows needs a warrior
    // and a delegate.
    updateView();
    auto warrior = eng::as<WarriorCurInfo>(recruit);
    if (warrior && m_delegate) m_delegate->showInfoView(kRecruitSettleView, warrior, nullptr);
}
