/*
 * Loads the destinies from their table and keeps them twice: by id for look-ups, and in a list for
 * each require type for screens that go by index. Both hold the same objects, so progress from the
 * server, applied by id, shows up in the lists as well.
 */
#include "model/destiny/DestinyModel.h"

using namespace destiny;

bool DestinyModel::init() {
    loadData();
    return Model::init();
}

void DestinyModel::loadData() {
    eng::ReleasePool pool;
    for (auto& row : CSVDecoder::create("data/destiny/destiny")->getData()) {
        auto* info = getDestinyInfoByID(row[0]);
        // The table has a row for each level. The first row with an id creates the destiny and
        // enters it in both places; later ones just add a level, so their order in the table is
        // the order of the levels.
        if (!info) {
            info = createRecord<DestinyInfo>(row);
            m_destinies.set(info->getID(), info);
            getDestinyListByRequireType(info->getRequireType())->add(info);
        }
        info->loadLevel(row);
    }
    loadRecords<DestinyColorConfig>("data/destiny/destiny_color", m_colors);
}

eng::Array* DestinyModel::getDestinyListByRequireType(DestinyRequireType type) {
    auto* list = m_listsByType.get<eng::Array>(type);
    if (!list) m_listsByType.set(type, list = eng::Array::create());
    return list;
}

unsigned DestinyModel::getDestinyCount(DestinyRequireType type) {
    return unsigned(getDestinyListByRequireType(type)->count());
}

DestinyInfo* DestinyModel::getDestinyInfoByIndex(DestinyRequireType type, unsigned index) {
    return getDestinyListByRequireType(type)->at<DestinyInfo>(index);
}

DestinyInfo* DestinyModel::getDestinyInfoByID(uint32_t id) const {
    return m_destinies.get<DestinyInfo>(id);
}

unsigned DestinyModel::getDestinyIndexByDid(uint32_t id) {
    auto* info = getDestinyInfoByID(id);
    return info ? std::max(getDestinyListByRequireType(info->getRequireType())->indexOf(info), 0) : 0;
}

DestinyColorConfig* DestinyModel::getDestinyColorConfig(uint32_t grade) const {
    return m_colors.get<DestinyColorConfig>(grade);
}

eng::Color3 DestinyModel::getDestinyColorByGrade(uint32_t grade) const {
    auto* config = getDestinyColorConfig(grade);
    return config ? config->color : eng::Color3{0, 0, 0};
}

uint32_t DestinyModel::destinyAddProps(int property) const {
    // The destinies of attack, defence and hp.
    constexpr uint32_t kDestinyIds[] = {3, 2, 1};
    // Property 0 reads destiny 3, and 2 reads destiny 1. A negative property turns into a huge
    // size_t and fails the same test as one that is too large.
    auto* info =
        size_t(property) < std::size(kDestinyIds) ? getDestinyInfoByID(kDestinyIds[property]) : nullptr;
    auto* level = info ? info->getCurrentDestinyUpgradeInfo() : nullptr;
    return level ? level->getWholeRewardItemNum() : 0;
}

void DestinyModel::updateDestinys(JsonView destinies) {
    for (JsonView progress : destinies) updateDestiny(progress);
}

void DestinyModel::updateDestiny(JsonView progress) {
    // Progress for an id that is not in the table is dropped.
    if (auto* info = getDestinyInfoByID(progress["destinyId"])) info->update(progress);
}

void DestinyModel::rewardDestiny(uint32_t id, uint32_t time) {
    auto* info = getDestinyInfoByID(id);
    if (!info) return;
    info->setRewardTime(time);
    // setRewardTime posts nothing itself, so the views are told here.
    info->postNotification("destiny updated");
}
