/*
 * Keeps the sorted member list on screen and carries out what its rows ask for. The "guild get"
 * event leads to updateView, which copies the members from the model, sorts the copy and reloads
 * the list; the rows are filled from that copy. Changing a position, replacing the leader,
 * quitting and dissolving go through confirm, which stores the action until the box is answered,
 * and then to the server. Row indexes, m_expanded among them, refer to the order of m_members.
 */
#include "scenes/game/guild/GuildManageTable.h"

#include "model/guild/GuildModel.h"
#include "model/guildboss/GuildBossModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"

using namespace guild;

namespace {

constexpr float kRefreshInterval = 3600;

}  // namespace

bool GuildManageTable::initWithSize(Size size) {
    if (!DLayer::init()) return false;
    // No row has the index kNone, -1, so with nothing unfolded each row gets kSize.
    auto sizeOfRow = [this](unsigned i) {
        return int(i) == m_expanded ? GuildManageCell::kExpandedSize : GuildManageCell::kSize;
    };
    // Each fill sets the delegate, the member, the folded state and the tap's index anew, so a
    // cell that is used for another row keeps none of the old ones.
    auto showRow = [this](GuildManageCell* cell, unsigned i) {
        cell->setDelegate(this);
        cell->setData(m_members->at<GuildUserBasics>(i));
        cell->setExpand(int(i) == m_expanded);
        whenTapped(cell->getSelectButton(), this, &GuildManageTable::onTouch, int(i));
    };
    ListHost host(this);
    host.size = size;
    // The callbacks read m_members and m_expanded when the list calls them. A change to either
    // shows only after the list is reloaded.
    m_list = addList<GuildManageCell>(
        host, sizeOfRow, [this] { return m_members->count(); }, showRow);
    return true;
}

void GuildManageTable::onEnter() {
    DLayer::onEnter();
    guilds()->observeOnScene(this, &GuildManageTable::updateView, "guild get");
    // Members already in the model are shown as they are; the timer below asks for newer ones
    // later.
    if (guilds()->getGuildUser()->empty()) gameServer()->guildGet();
    timers()->scheduleOnScene(this, &GuildManageTable::guildGet, kRefreshInterval);

    // The boss ranking does not affect the order of the members, so its arrival reloads the rows
    // without sorting again.
    guildBoss()->listenOnScene(this, &GuildManageTable::guildBossSynchro, "guildboss_get_rank");
    guildBoss()->observeOnScene(this, &GuildManageTable::askForBossRank, "guildboss_phase");
}

void GuildManageTable::guildGet(float) {
    gameServer()->guildGet();
}

void GuildManageTable::updateView() {
    // Sorting a copy leaves the model's own array in its order, which the ranking of members reads
    // directly.
    m_members->clear();
    m_members->addAll(guilds()->getGuildUser());
    // Pairs compare the position first and the level only between equals. An assistant of level 10
    // therefore stands above a plain member of level 50, and among plain members 50 comes before
    // 10.
    auto standing = [](const GuildUserBasics* member) {
        return std::pair(member->getPosition(), member->getLevel());
    };
    m_members->sort<GuildUserBasics>([&](auto* a, auto* b) { return standing(a) > standing(b); });
    m_list->reloadData();
}

/// The button carries the index of its row.
void GuildManageTable::onTouch(Object* sender) {
    // With row 2 unfolded, a tap on 2 yields kNone and folds it, while a tap on 5 yields 5 and so
    // folds row 2 as well. The field must change before the list is laid out, because the row
    // sizes depend on it.
    const int row = tagOf(sender);
    m_expanded = m_expanded == row ? kNone : row;
    m_list->updateCellPositions(m_list->cellAtIndex(unsigned(row)));
    m_list->reloadData();
}

/// The rows tell who has fought the guild's boss today, and leaders expel by it.
void GuildManageTable::askForBossRank() {
    // The ranking is requested only once the fight is open and its start time has come, and not
    // again while the model's copy is up to date.
    const bool hasBegun = guildBoss()->getIsOpen() && !secondsUntil(guildBoss()->getConfig()->getStartTime());
    if (hasBegun && !guildBoss()->isMemberRankUpToDate())
        gameServer()->guildBossMemberRank(guilds()->getGuildInfo()->getGuildID());
}

// --- positions and leadership ---

void GuildManageTable::confirm(const char* question, std::function<void()> action) {
    // Only one action is kept, so a further call replaces the one before it.
    m_action = std::move(action);
    DMessageBox::showMessageBox(tr(question), {this, &GuildManageTable::onConfirmed});
}

/// The guild may have changed, and its screens gone, while the box was open.
void GuildManageTable::onConfirmed(MessageType answer, DMessageBox*) {
    if (answer == kMessageTypeOk && isRunning()) m_action();
}

void GuildManageTable::willChangePosition(uint32_t userId, GuildPosition position) {
    const GuildInfo* guild = guilds()->getGuildInfo();
    // The three assistant fields are the posts, and zero means a free one. Promotion is refused
    // before the question appears when none of them is zero.
    if (position == GuildPositionAssistant && guild->getAssistant1() && guild->getAssistant2() &&
        guild->getAssistant3())
        return tip("GuildAddAssistantError");
    // The position is the index here, so the order must follow the enum's values: Removed, Member,
    // Assistant. A position past the last question is ignored.
    constexpr const char* kQuestions[] = {"GuildRemoveConfirm", "GuildMemberConfirm",
                                          "GuildAssistantConfirm"};
    // The lambda copies the id and the position, since it runs after this method has returned.
    if (position < std::size(kQuestions))
        confirm(kQuestions[position], [=] { gameServer()->guildPosition(userId, position); });
}

void GuildManageTable::willReplaceBoss() {
    // The time limit is checked first; only then does the player's own standing decide between the
    // question and a tip that names the obstacle.
    if (!guilds()->canReplaceBoss()) return tip("CanReplaceBossByTime");
    switch (guilds()->guildUserCanReplace()) {
        case GuildModel::kMayReplace:
            return confirm("ReplaceguildBoss", [] { gameServer()->guildSubstitute(); });
        case GuildModel::kAssistantComesFirst:
            return tip("CanReplaceBossByPos");
        case GuildModel::kContributionTooLow:
            return tip("CanReplaceBossByGongxian");
    }
}

void GuildManageTable::willQuitGuild() {
    confirm("GuildExitConfirm", [] { gameServer()->guildQuit(); });
}

/// A guild ends when its only member leaves.
void GuildManageTable::willDissolve() {
    // The count includes the player, so 1 means that nobody else is left. The request sent is the
    // same as for quitting.
    if (guilds()->getGuildUser()->count() > 1) return tip("GuildDissolveError");
    confirm("GuildDissolveConfirm", [] { gameServer()->guildQuit(); });
}

void GuildManageTable::willDemise() {
    // Nothing is asked or sent here, because the successor has yet to be chosen in the view that
    // the delegate opens.
    if (m_delegate) m_delegate->willShowDemiseView();
}

// --- a member's line-up, and messages ---

void GuildManageTable::willShowDetails(uint32_t userId) {
    if (!m_delegate) return;
    auto formation = eng::create<FriendFormation>();
    formation->setInfo(userId, false, nullptr);
    formation->setDelegate(this);
    formation->setPositionY(formation->getPositionY() - heightShortfall() / 2);
    m_delegate->willShowFormation(formation);
}

void GuildManageTable::willSendMessage(uint32_t userId) {
    // The message view hands back only the text, so the recipient is remembered here until the
    // other willSendMessage sends it.
    m_recipient = userId;
    createOnce(m_message)->setDelegate(this);
    game()->openPopup(m_message);
}

void GuildManageTable::willSendMessage(std::string_view text) {
    if (m_expanded != kNone)
        gameServer()->guildMsg(m_recipient, text, {this, &GuildManageTable::onMessageSent});
}

void GuildManageTable::onMessageSent(const Json::Value&, const Json::Value& answer) {
    // After a failure the popup stays open with its text, so the player can try again.
    if (succeeded(answer) && isRunning()) willCloseMessage();
}

void GuildManageTable::willCloseMessage() {
    m_message->closePopup();
}
