/*
 * Runs the stop between two battles: it shows the warriors with their health, lets the player mark
 * them for items, and starts the next battle. A choice is kept as marks on the warriors in the
 * shared dungeon model, and the counts on the item buttons are derived from these marks, not
 * stored. Dungeon events redraw everything through updateView, a change in the items held needs
 * just updateItem, and both end in updateSelect, which lights the places where the selected item
 * helps. A tap on a lit place sets the mark and goes through the same steps again.
 */
#include "scenes/game/team/TeamFormation.h"

#include "managers/DataManager.h"
#include "model/formation/FormationModel.h"
#include "model/friends/FriendsModel.h"
#include "model/item/ItemModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "utils/Saturate.h"

using namespace friends;

namespace {

// The order ties the buttons to the items: button i shows kItems[i], and i is also the tag that
// callBackItem turns back into an item.
constexpr uint32_t kItems[] = {kTeamRevival, kTeamRecovery, kTeamEnhancement};

/// What the next battle uses up: the choice stands on the warriors until the server has sent them anew.
FriendsModel::ItemCounts usedItems() {
    FriendsModel::ItemCounts used;
    // Each mark counts as one item: two warriors marked for recovery and one for revival give 2
    // and 1.
    for (const auto* warrior : friendsDungeon()->getDungeon()->getWarriors()->each<DungeonWarrior>()) {
        used[kTeamRevival] += warrior->getRevival();
        used[kTeamRecovery] += warrior->getRecover();
        used[kTeamEnhancement] += warrior->getEnhance();
    }
    return used;
}

// Held items minus those already marked: with 5 held and 2 marked, 3 can still be given out. The
// held number itself does not change when a mark is set.
uint32_t itemsLeft(uint32_t itemId) {
    return excess(itemsHeld(itemId), usedItems()[itemId]);
}

}  // namespace

bool TeamFormation::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/team/teamFormation", {teamFormationItemLoader()}))
        return false;
    whenTapped(m_pDBtnBattle, this, &TeamFormation::callBackBattle);
    for (int i = 0; i < int(m_pWarriors.size()); ++i) {
        m_pWarriors[i]->setDelegate(this);
        // The tag is the index in the line-up, by which showWarrior recognises the friend's place.
        m_pWarriors[i]->setTag(i);
    }
    setLabel(m_pTTFTips, tr("TeamItemUnselected"));
    return true;
}

void TeamFormation::onEnter() {
    DLayer::onEnter();
    friendsDungeon()->observeOnScene(this, &TeamFormation::updateView, "friends_dungeon");
    // Whoever lacks an item may buy it.
    models()->getItemModel()->listenOnScene(this, &TeamFormation::updateItem, "update itemNum");
    // Must be paired with the call in onExit, or the back key would stay off after this popup has
    // gone.
    game()->setBackKeyEnabled(false);
}

void TeamFormation::onExit() {
    game()->setBackKeyEnabled(true);
    DLayer::onExit();
}

// --- what is shown ---

void TeamFormation::updateView() {
    const Dungeon* dungeon = friendsDungeon()->getDungeon();
    if (const ChapterInfo* chapter = friendsDungeon()->getSelectedChapter()) {
        setLabel(m_pTTFName, chapter->getName());
        setLabel(m_pBMFNum, "%u/%u", dungeon->getOngoingProgress(), chapter->getTurns());
    }
    for (uint8_t i = 0; i < m_pWarriors.size(); ++i) {
        // May be null for an index that the line-up does not know; the place then falls back to 0.
        const auto* position = lineUp()->getPositionInfoByIndex(i);
        const int place = position ? position->getPosId() : 0;
        // The friend also takes a place that is still closed.
        auto* warrior = dungeon->getWarriors()->get<DungeonWarrior>(place);
        if (warrior || (position && position->isOpened()))
            showWarrior(*m_pWarriors[i], warrior);
        else
            m_pWarriors[i]->updateViewUnlock(place);
    }
    updateItem();
}

void TeamFormation::showWarrior(TeamFormationItem& slot, DungeonWarrior* warrior) {
    const bool isFriend = uint32_t(slot.getTag()) == friendsDungeon()->getFriendIndex();
    slot.updateViewWithHealth(warrior, isFriend);
}

void TeamFormation::updateItem() {
    for (int i = 0; i < int(m_pItems.size()); ++i) {
        m_pItems[i]->updateView(drop::Drop::create(item::ItemInfo::create(kItems[i], itemsLeft(kItems[i]))));
        whenTapped(m_pItems[i]->getIconMenu(), this, &TeamFormation::callBackItem, i);
    }
    updateSelect();
}

/// Shows the selected item, and on whom it can be used.
void TeamFormation::updateSelect() {
    // An item that has run out counts as no item here, so the places and its button go dark while
    // m_selectedItem keeps the choice.
    const uint32_t usable = itemsLeft(m_selectedItem) ? m_selectedItem : 0;
    for (auto& slot : m_pWarriors) slot->selectedIfAvailable(usable);
    for (size_t i = 0; i < m_pItems.size(); ++i) {
        m_pItems[i]->setRotateAnimationPlay(kItems[i] == usable);
        m_pItems[i]->setScaleAnimatePlay(kItems[i] == usable);
    }
}

// --- taps ---

void TeamFormation::callBackItem(Object* sender) {
    m_selectedItem = kItems[tagOf(sender)];
    setLabel(m_pTTFTips, tr(eng::format("TeamItem%u", m_selectedItem)));
    // The selection stays even with none left. If the player then buys some, the item event
    // reaches updateItem and the places light up without another tap.
    if (itemsLeft(m_selectedItem) == 0)
        postToGame("not enough items", eng::Integer::create(int(m_selectedItem)));
    updateSelect();
}

void TeamFormation::callBackDeselect() {
    m_selectedItem = 0;
    setLabel(m_pTTFTips, tr("TeamItemUnselected"));
    updateSelect();
}

void TeamFormation::TeamFormationItemSelected(TeamFormationItem* slot) {
    DungeonWarrior* warrior = slot->getDungeonWarrior();
    // Only a lit place accepts the item. The light was set by updateSelect from the same rules and
    // the remaining count, so a second tap cannot mark a warrior twice.
    if (!warrior || !slot->getAnimating()) return;
    if (m_selectedItem == kTeamRevival) warrior->setRevival(true);
    if (m_selectedItem == kTeamRecovery) warrior->setRecover(true);
    if (m_selectedItem == kTeamEnhancement) warrior->setEnhance(true);
    // This redraw also hides the place's selection light, so updateItem has to follow; it lowers
    // the count and lights the places that still qualify.
    showWarrior(*slot, warrior);
    updateItem();
}

void TeamFormation::callBackBattle() {
    // The lent warrior is missing after a refusal; the server still knows who he was. Since midnight it knows
    // of no run, and this would begin one.
    if (!friendsDungeon()->getDungeon()->getFriendWarrior() || !friendsDungeon()->isDungeonOfToday())
        return gameServer()->FriendDungeon();
    // The counts go to the model before the battle is started, while the marks they are summed
    // from are still on the warriors.
    friendsDungeon()->setBuffItemNum(usedItems());
    friendsDungeon()->friendGo();
}
