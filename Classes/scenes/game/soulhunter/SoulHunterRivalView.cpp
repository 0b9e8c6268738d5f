/*
 * Lists the rivals who can be hunted for one warrior and starts the battle against the one tapped.
 * The rows read straight from the model's rivals, so "rivals update" only has to reload the table.
 * When a rival turns out to be gone, "not exsit" asks the server for a new list. setData() must
 * come first, since both the request and the battle need the warrior's id.
 */
#include "scenes/game/soulhunter/SoulHunterRivalView.h"

#include "model/soulhunter/SoulHunterModel.h"
#include "model/warrior/AvatarId.h"
#include "network/HttpClient.h"

using soulhunter::SoulHunterRivalInfo;

void SoulHunterRivalCell::setData(SoulHunterRivalInfo* rival) {
    fill(m_pContainer, resources()->getWarriorIcon50PForList(
                           int(warrior::dressedAvatarId(rival->getLid(), rival->getLdId()))));
    setLabel(m_pLevel, rival->getLv());
    setLabel(m_pName, rival->getName());
}

bool SoulHunterRivalView::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/soulHunter/soulHunterList",
                                      {loaderOf<SoulHunterWarriorView>("SoulHunterWarriorView")}))
        return false;
    // The layout only marks its place.
    ListHost host(this);
    // The table takes its size and, further down, its position from the container, but is added to
    // this layer and not to the container.
    host.size = hostSize(m_pRivalListContainer);
    m_list = addList<SoulHunterRivalCell>(
        host, {640, 120}, [] { return soulHunt()->getRivals()->count(); },
        [this](SoulHunterRivalCell* row, unsigned i) {
            row->setData(soulHunt()->getRivals()->at<SoulHunterRivalInfo>(i));
            // Wired at each filling, because the tag must match the index that the row shows now.
            whenTapped(row->getButtonSnatch(), this, &SoulHunterRivalView::onSnatchClick, int(i));
        });
    m_list->setPosition(m_pRivalListContainer->getPosition());
    whenTapped(m_pRefreshRivalMenuItem, this, &SoulHunterRivalView::refreshRivals);
    whenTapped(m_pCloseRivalMenuItem, this, &SoulHunterRivalView::closeCallBack);
    return true;
}

void SoulHunterRivalView::onEnter() {
    DLayer::onEnter();
    soulHunt()->observeOnScene(this, &SoulHunterRivalView::updateRivals, "rivals update");
    soulHunt()->listenOnScene(this, &SoulHunterRivalView::refreshRivals, "not exsit");
}

void SoulHunterRivalView::setData(warrior::WarriorCurInfo* warrior) {
    m_pTargetWarrior->setData(warrior);
    m_warriorId = warrior->getWid();
}

void SoulHunterRivalView::updateRivals() {
    m_list->reloadData();
    // The two nodes exclude each other, and whether there are rivals decides between them.
    showEither(m_pRefreshRivalMenuItem, m_pNoRivalSprite, !soulHunt()->getRivals()->empty());
}

void SoulHunterRivalView::refreshRivals() {
    if (m_warriorId) gameServer()->huntTargets(m_warriorId);
}

void SoulHunterRivalView::onSnatchClick(Object* sender) {
    auto* rival = soulHunt()->getRivals()->at<SoulHunterRivalInfo>(size_t(tagOf(sender)));
    // The rivals may have changed since the row was drawn, so the index is looked up again and may
    // find nobody.
    if (!rival) return;
    // Must precede the request, which takes no arguments and relies on what is stored here. The
    // same record serves another try from a result popup.
    soulHunt()->setLastBattle(rival->getUid(), m_warriorId, rival->getIsNpc());
    soulHunt()->doLastBattleRequest();
}

void SoulHunterRivalView::closeCallBack() {
    if (m_delegate) m_delegate->changeRinalViewClosed();
}
