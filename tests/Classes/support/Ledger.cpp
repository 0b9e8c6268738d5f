/*
 * Compares two snapshots of a player's amounts: one read from the game's models, the other noted
 * by a Lua script that runs on the servers' record. Both become maps from a name to a number, so
 * each record and member must be spelled alike in the script and in inGame(). compare() turns the
 * differences into a test failure, except for the records in m_leftOut. leaveOut() fills that set
 * by taking both snapshots before and after a change and noting the records that moved.
 */
#include "support/Ledger.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <sstream>

#include "core/Format.h"
#include "managers/DataManager.h"
#include "model/alchemy/AlchemyCurInfo.h"
#include "model/alchemy/AlchemyMakeState.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/equip/EquipModel.h"
#include "model/formation/FormationModel.h"
#include "model/item/ItemInfo.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"

namespace {

/// Writes a line for each amount: its name, a tab and the number.
constexpr const char* kNotedByServers = R"(
local lines = {}
local function note(name, amount) table.insert(lines, ("%s\t%d"):format(name, amount)) end
local function noteEach(list, name, id, ...)
    for _, record in ipairs(list) do
        for _, member in ipairs { ... } do note(("%s %d %s"):format(name, record[id], member), record[member]) end
    end
end
local user = player.user
note("level", user.lv) note("experience", user.exp) note("vip", user.vip)
note("silver", user.coin) note("jade", user.point) note("chi", player.chiNum)
note("force", require("profiles").fight(player))
noteEach(player.items, "item", "itemId", "num")
noteEach(player.souls, "soul", "wid", "num")
noteEach(player.warriors, "warrior", "wid", "lv", "exp", "uplv", "slv", "sexp", "hpadd", "attadd", "defadd",
    "potential", "dressId", "isReincarnation")
noteEach(player.pets, "pet", "id", "petId", "petLv", "petExp", "uplv", "petUpExp")
noteEach(player.equips, "equip", "id", "eid", "lv", "exp", "star", "breach", "refining", "refiningExp", "pid")
noteEach(player.jws, "rune", "id", "jwid", "lv", "wid")
noteEach(player.alchemyPills, "pill", "id", "aid", "lv", "pid")
return table.concat(lines, "\n"))";

/// Without its member.
std::string recordOf(const std::string& name) {
    // Cuts at the last space: "warrior 104 lv" becomes "warrior 104". A name without a space, such
    // as "silver", comes back whole, because rfind then gives npos and substr takes everything.
    return name.substr(0, name.rfind(' '));
}

// Calls visit with the name and both amounts wherever these differ, in the order of the names. A
// missing amount counts as 0, so a soul noted with a num of 0 on one side and absent from the
// other is no difference.
template <class Amounts, class Visit>
void forEachDifference(const Amounts& one, const Amounts& other, Visit visit) {
    auto amountIn = [](const Amounts& amounts, const std::string& name) {
        auto entry = amounts.find(name);
        return entry == amounts.end() ? 0 : entry->second;
    };
    // Names are gathered from both sides first, so that a record known to just one of them is
    // still looked at, and one known to both is visited once.
    std::set<std::string> names;
    for (const Amounts* amounts : {&one, &other})
        for (auto& [name, _] : *amounts) names.insert(name);
    for (const std::string& name : names)
        if (auto first = amountIn(one, name), second = amountIn(other, name); first != second)
            visit(name, first, second);
}

}  // namespace

// The keys must match those that the script writes, down to the id chosen for each kind: warriors
// go by wid, pets and equipment by the id of the single piece. Two records with the same key would
// overwrite each other, and the later one would stay.
Ledger::Amounts Ledger::inGame() {
    Amounts amounts;
    using Members = std::initializer_list<std::pair<const char*, int64_t>>;
    auto note = [&](const char* name, uint32_t id, Members members) {
        for (auto [member, amount] : members) amounts[eng::format("%s %u %s", name, id, member)] = amount;
    };
    const user_zelk::UserInfo* user = player();
    // This assignment replaces the whole map, so it has to come before the first call of note().
    amounts = {{"level", user->getUserLv()},
               {"experience", user->getUserExp()},
               {"vip", user->getVipLevel()},
               {"silver", user->getCoins()},
               {"jade", user->getPoints()},
               {"chi", pills()->getAlchemyChiNum()->getChiNum()},
               {"force", lineUp()->getFormationTotalForce()}};
    for (auto item : models()->getItemModel()->getItemInfoVec()->each<item::ItemInfo>())
        note("item", item->getItemId(), {{"num", item->getNum()}});
    for (auto soul : warriors()->getSouls()->each<warrior::SoulInfo>())
        note("soul", soul->getWid(), {{"num", soul->getNum()}});
    for (auto warrior : warriors()->getWarriors()->each<warrior::WarriorCurInfo>())
        note("warrior", warrior->getWid(),
             {{"lv", warrior->getWarriorLv()},
              {"exp", warrior->getWarriorExp()},
              {"uplv", warrior->getWarriorUpLv()},
              {"slv", warrior->getSlv()},
              {"sexp", warrior->getSexp()},
              {"hpadd", warrior->getHpAdd()},
              {"attadd", warrior->getAttackAdd()},
              {"defadd", warrior->getDefenceAdd()},
              {"potential", warrior->getPotential()},
              {"dressId", warrior->getDressId()},
              {"isReincarnation", warrior->getReborn()}});
    // The names cross over here: getNid() answers to the script's "id" and getWid() to its
    // "petId".
    for (auto pet : warriors()->getPets()->each<warrior::PetCurInfo>())
        note("pet", pet->getNid(),
             {{"petId", pet->getWid()},
              {"petLv", pet->getWarriorLv()},
              {"petExp", pet->getWarriorExp()},
              {"uplv", pet->getWarriorUpLv()},
              {"petUpExp", pet->getPetUpExp()}});
    for (auto piece : equips()->getEquipList()->each<equip::EquipCurInfo>())
        note("equip", piece->getId(),
             {{"eid", piece->getEquipId()},
              {"lv", piece->getLevel()},
              {"exp", piece->getExp()},
              {"star", piece->getStar()},
              {"breach", piece->getBreach()},
              {"refining", piece->getRefineLevel()},
              {"refiningExp", piece->getRefineExp()},
              {"pid", piece->getPid()}});
    for (auto rune : equips()->getJiwuList()->each<equip::JiwuCurInfo>())
        note("rune", rune->getId(),
             {{"jwid", rune->getEquipId()}, {"lv", rune->getLevel()}, {"wid", rune->getWid()}});
    for (auto pill : pills()->getAlchemyList()->each<alchemy::AlchemyCurInfo>())
        note("pill", pill->getId(),
             {{"aid", pill->getAlchemyId()}, {"lv", pill->getLevel()}, {"pid", pill->getPid()}});
    return amounts;
}

// Reads the game's present force as well, so this snapshot belongs with an inGame() taken in the
// same state.
Ledger::Amounts Ledger::onServers() const {
    std::istringstream lines(m_askServers(kNotedByServers));
    Amounts amounts;
    int64_t amount = 0;
    // A line "warrior 104 lv", tab, "12" gives that name and the amount 12. The ignore() drops the
    // line feed that the number leaves behind; without it the next name would begin with a line
    // feed and match nothing. The loop ends at the end of the text or at an amount that is no
    // number.
    for (std::string name; std::getline(lines, name, '\t') && lines >> amount; lines.ignore())
        amounts[name] = amount;
    // They round the force of each of the nine warriors by steps of their own.
    constexpr int64_t kMostRounded = 9;
    // Within the tolerance the servers' force is replaced by the game's and so compares as equal:
    // 5007 against 5000 passes, while 5010 stays as it is and gets reported.
    const int64_t force = lineUp()->getFormationTotalForce();
    if (std::abs(amounts["force"] - force) <= kMostRounded) amounts["force"] = force;
    return amounts;
}

void Ledger::compare() const {
    std::string report;
    // Differences are collected into a single failure, so one call shows them together.
    // ADD_FAILURE does not end the test.
    forEachDifference(inGame(), onServers(), [&](const std::string& name, int64_t game, int64_t servers) {
        if (!m_leftOut.contains(recordOf(name)))
            report += eng::format("%s is %lld in the game, %lld on the servers\n", name.c_str(),
                                  (long long)game, (long long)servers);
    });
    if (!report.empty()) ADD_FAILURE() << report;
}

// The change has to take effect before it returns, since the second pair of snapshots is taken
// right after it.
void Ledger::leaveOut(const std::function<void()>& change) {
    const Amounts game = inGame(), servers = onServers();
    change();
    // Each side is compared with its own past, not with the other side. If silver already stood at
    // 100 in the game and 90 on the servers and the change leaves both alone, compare() still
    // reports it.
    leaveOutChanges(game, inGame());
    leaveOutChanges(servers, onServers());
}

// One moved member takes out its whole record: when only "warrior 104 lv" changes, the exp of
// warrior 104 is no longer compared either. The set grows with each change until startAnew()
// empties it.
void Ledger::leaveOutChanges(const Amounts& before, const Amounts& after) {
    forEachDifference(before, after,
                      [&](const std::string& name, int64_t, int64_t) { m_leftOut.insert(recordOf(name)); });
}
