/*
 * Turns the given place of a match into one of its two sides, and lets that side decide the
 * player, the server and the mark of the own server. A replay of the match runs the same drawing
 * again, because it can uncover a name that was hidden.
 */
#include "scenes/game/match/MatchUserHead.h"

void MatchUserHead::setVSInfo(match::VSInfo* match, match::VS place) {
    // The old match must let go of this head first, or its replay would still redraw it.
    if (m_match) m_match->removeAllObservers(this);
    m_match = match;
    m_place = place;
    if (match) match->listenOnScene(this, &MatchUserHead::updateView, "match replay");
    updateView();
}

void MatchUserHead::updateView() {
    const int32_t side = m_match ? m_match->drawn(m_place) : match::kVSNone;
    const match::VSPlayer* player = m_match ? m_match->getPlayer(side) : nullptr;
    const bool isKnown = player && player->isShown;
    showIf(m_pPlayerImg, isKnown);
    // A hidden player is drawn from a fresh record, which replaces what the head showed before.
    showPlayer(isKnown ? *player : *eng::create<match::VSPlayer>());
    // Only the cup of all servers names them.
    const std::string server = isKnown ? m_match->getServer(side) : "";
    showIf(m_pServerNode, !server.empty());
    setLabel(m_pServerNodeTTF, server);
    showIf(m_pOwn, isKnown && m_match->isFromHere(side));
}

void MatchUserHead::showPlayer(const match::VSPlayer& player) {
    const uint32_t picture = player.desp->getAvatarId();
    fill(m_pContainer, picture ? resources()->getWarriorIconForChangeFormation(int(picture)) : nullptr);
    setLabel(m_pTfName, player.desp->name);
    setLabel(m_pTfLevel, player.isShown ? std::to_string(player.desp->lv) : "");
    showIf({m_pImgWin, m_pBgWin}, player.isWin);
    showIf({m_pImgLose, m_pBgLose}, player.isLose);
}
