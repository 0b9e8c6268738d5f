/*
 * Shows the boss ranking in a popup. The rows are drawn from an array that is taken from the model
 * once, in init; a request goes to the server, and the model's post has the list read that array
 * again. New entries therefore appear only if they are put into the same array.
 */
#include "scenes/game/pvp/WorldBossRank.h"

#include "network/HttpClient.h"

// --- a row ---

bool WorldBossRankCell::init() {
    return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_shijieboss/sn_shijieboss_zrph_cell");
}

void WorldBossRankCell::setData(worldBoss::WorldBossInfo* entry) {
    // Rank 1 gives index 0, the first medal; rank 4 gives 3, which is past the three medals.
    showOnly(m_medals, entry->getRank() - 1);
    setLabel(m_pName, entry->getName());
    setLabel(m_pRank, entry->getRank());
    setLabel(m_pLevel, entry->getLevel());
    setLabel(m_pFight, entry->getFight());
    setLabel(m_pHurt, entry->getDamages());
}

// --- the ranking ---

bool WorldBossRank::init() {
    constexpr Size kRowSize{575, 100};
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_shijieboss/sn_shijieboss_zrph")) return false;
    closes(m_pBtnCancel, this);
    closes(m_pCloseButton, this);
    m_ranking = worldBossModel()->getMemberRank();
    m_list = addList<WorldBossRankCell>(m_pContainer, kRowSize, m_ranking, &WorldBossRankCell::setData);
    return true;
}

void WorldBossRank::onEnter() {
    DPopup::onEnter();
    worldBossModel()->listenOnScene(this, &WorldBossRank::onRankBack, "eventWorldBossRank");
    gameCenter()->observeOnScene(this, &WorldBossRank::fetch, "fetched anew");
}

void WorldBossRank::fetch() {
    gameServer()->worldBossRank();
}
