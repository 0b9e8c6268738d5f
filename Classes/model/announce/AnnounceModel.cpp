/*
 * Keeps the table's announcements apart from those shown. Each server answer rebuilds the shown
 * list: server entries first, then the table entries whose day range fits the player, so the day
 * is judged anew every time.
 */
#include "model/announce/AnnounceModel.h"

#include "managers/Shortcuts.h"
#include "model/user/UserModel.h"
#include "utils/TimeUtil.h"

using announce::AnnounceInfo;

namespace {

bool isForPlayerToday(const AnnounceInfo* entry) {
    if (entry->getMinDays() <= 1 && entry->getMaxDays() == 0) return true;
    uint32_t registered = player()->getRegTs();
    // Without a registration time no day can be counted, so the range is ignored.
    if (registered == 0) return true;
    // Both times are midnights, so whole days are counted: someone who registered late yesterday
    // is on day 2 today.
    uint32_t day = (todayAt(0) - TimeUtil::getStartTimeOfToday(registered)) / TimeUtil::kDay + 1;
    return entry->getMinDays() <= day && day <= entry->getMaxDays();
}

}  // namespace

bool AnnounceModel::init() {
    parseAnnounceData("data/notice/announce");
    return Model::init();
}

void AnnounceModel::parseAnnounceData(std::string_view table) {
    m_local->clear();
    loadRecords<AnnounceInfo>(table, *m_local);
}

void AnnounceModel::parseAnnounces(JsonView entries) {
    m_announcements->clear();
    m_bulletins->clear();
    for (JsonView data : entries) {
        auto* entry = AnnounceInfo::create();
        entry->parse(data);
        (entry->getAnnounceType() != 0 ? m_announcements : m_bulletins)->add(entry);
    }
    isSynced = true;
    addLocalAnnounceList();
    postNotification("update announces");
}

void AnnounceModel::addLocalAnnounceList() {
    for (auto* entry : m_local->each<AnnounceInfo>())
        if (isForPlayerToday(entry)) m_announcements->add(entry);
}
