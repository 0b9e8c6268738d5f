/*
 * Takes the server's state of a dungeon run into memory and turns the items chosen for a warrior
 * into JSON. Each load replaces the id lists, the warriors and the assistants.
 */
#include "model/friends/Dungeon.h"

#include <algorithm>

#include "core/Values.h"

namespace friends {

namespace {

void loadIds(eng::Array* list, JsonView ids) {
    list->clear();
    for (JsonView id : ids) list->add(eng::Integer::create(id.key()));
}

}  // namespace

void DungeonWarrior::load(JsonView data) {
    m_position = data["pos"];
    m_wid = data["wid"];
    m_dressId = data["did"];
    m_level = data["lv"];
    m_upLevel = data["uplv"];
    m_hp = data["hp"];
    m_maxHp = data["maxHp"];
}

Json::Value DungeonWarrior::getBuffJson() const {
    Json::Value buffs;
    if (m_revival) buffs["r"] = 1;
    if (m_enhance) buffs["e"] = 1;
    if (m_recover) buffs["h"] = 1;
    // The position goes in only beside an item: a revival at position 3 gives "r" 1 and "pos" 3,
    // no item gives null.
    if (!buffs.isNull()) buffs["pos"] = m_position;
    return buffs;
}

void Dungeon::load(JsonView data) {
    data["cd"].to(m_ongoingId);
    data["cr"].to(m_ongoingProgress);
    data["fid"].to(m_friendId);
    m_resetCount = data["rt"].value<uint32_t>(m_resetCount);
    loadIds(m_cleared, data["cList"]);
    loadIds(m_doneToday, data["tc"]);
    // Never falls: with 5 held, a list of 2 and 3 leaves 5.
    for (uint32_t id : data["cList"]) m_maxClear = std::max(m_maxClear, id);

    m_warriors->clear();
    for (JsonView warrior : data["warriors"])
        m_warriors->set(warrior["pos"].key(), createRecord<DungeonWarrior>(warrior));
    m_assistants.clear();
    for (uint32_t id : data["ta"]) m_assistants.insert(id);
    // The friend of the present run counts as used today even if "ta" does not name them.
    if (m_friendId) m_assistants.insert(m_friendId);
}

}  // namespace friends
