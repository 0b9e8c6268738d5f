/*
 * Shows one match of the guild war with a cell for each of its fights. setInfo stores the match
 * and fills the cells, whose buttons carry the id of their fight as a tag. When matches arrive
 * from the model, the shown one is looked up again and redrawn. Viewing a fight remembers its id,
 * because its line-ups may come later through an event that opens the popup then.
 */
#include "scenes/game/guildwar/GuildWarDetail.h"

#include "model/guildwar/GuildWarModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/guildwar/GuildWarFormation.h"

bool GuildWarDetail::init() {
    if (!DLayer::init() ||
        !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghuijingyingzhan/sn_banghuijingyingzhan1",
                   {fightCellLoader()}))
        return false;
    whenTapped(m_pMenuBack, this, &GuildWarDetail::callBackReturn);
    return true;
}

void GuildWarDetail::onEnter() {
    DLayer::onEnter();
    guildWar()->listenOnScene(this, &GuildWarDetail::onLineUps, "GUILDWAR_GET_FORMATION");
    guildWar()->listenOnScene(this, &GuildWarDetail::onMatches, "GUILDWAR_GET_MATCH");
}

/// The match may have been fought by now.
void GuildWarDetail::onMatches() {
    if (!m_match) return;
    // The match is recognised by its round and first guild rather than by pointer, since the fresh
    // list may hold new objects. Without a hit the old data stays on screen.
    auto* match = guildWar()->getMatchArray()->find<guildwar::MatchInfo>([&](auto* it) {
        return it->getRound() == m_match->getRound() && it->getGuildId1() == m_match->getGuildId1();
    });
    if (match) setInfo(match);
}

void GuildWarDetail::setInfo(guildwar::MatchInfo* match) {
    m_match = match;
    m_pName1->setString(match->getGuildName1());
    m_pName2->setString(match->getGuildName2());
    // Any winner, on either side, counts as decided and switches the cells from viewing to
    // replaying.
    const bool isDecided = match->getUserWin() != guildwar::Winner::None;
    for (size_t i = 0; i < m_pfightCells.size(); ++i) {
        KingTombfightCell* cell = m_pfightCells[i];
        if (!cell) continue;
        const auto& fight = match->fights[i];
        cell->setFight(fight);
        whenTapped(cell->getBtnView(), this, &GuildWarDetail::callBackView, int(fight.id));
        whenTapped(cell->getBtnReplay(), this, &GuildWarDetail::callBackReplay, int(fight.id));
        showEither(cell->getBtnReplay()->getParent(), cell->getBtnView()->getParent(), isDecided);
    }
}

// --- line-ups ---

void GuildWarDetail::callBackView(Object* button) {
    // Kept in a member, since onLineUps gets no argument and must know which fight was asked for.
    m_fightId = uint32_t(tagOf(button));
    showFormation();
}

void GuildWarDetail::onLineUps() {
    // Line-ups that arrive while this page is hidden must not open a popup over another page.
    if (isVisible()) showFormation();
}

/// Without the line-ups the model has asked for them and tells when they come.
void GuildWarDetail::showFormation() {
    const auto* fight = guildWar()->getMatchDetail(m_fightId);
    if (!fight) return;
    auto popup = eng::create<GuildWarFormation>();
    popup->setInfo(fight);
    game()->openPopup(popup);
}

// --- the rest ---

void GuildWarDetail::callBackReplay(Object* button) {
    gameServer()->guildwarReplay(unsigned(tagOf(button)));
}

void GuildWarDetail::callBackReturn() {
    // The delegate is a weak reference and may be gone; the main page needs no match, hence null.
    if (m_delegate) m_delegate->nav(kGuildWarMain, nullptr);
}
