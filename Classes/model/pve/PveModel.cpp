/*
 * Turns the server's answers about the campaign into unlocked chapters and maps, and decides where
 * the screens open. The answers only change records that are found, so the tables must be loaded
 * first. updateMaps() and updateMap() store the progress and then call unlockNewMap(), which opens
 * the following map and, at a chapter's end, the following chapter through unlockNewChapter().
 * Normal chapters and those of the current activity have separate lists and a separate ShowState;
 * isActivityChapter() picks between them.
 */
#include "model/pve/PveModel.h"

#include <algorithm>
#include <utility>

#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"

using namespace pve;

namespace {

auto isIn(uint32_t cid) {
    return [cid](const MapInfo* map) { return map->cid == cid; };
}

auto isOpenIn(uint32_t cid) {
    return [cid](const MapInfo* map) { return map->cid == cid && map->isUnlocked; };
}

// std::exchange() hands back the old value while it stores the new one: with mapId 12 and mid 13,
// mapIdBeforeUnlock becomes 12 and mapId 13.
void showUnlockedMap(ShowState& shown, uint32_t mid) {
    shown.showMap = true;
    shown.mapIdBeforeUnlock = std::exchange(shown.mapId, int32_t(mid));
}

}  // namespace

void PveModel::reset() {
    for (const eng::Array* chapters : {&m_chapters, &m_activityChapters})
        for (ChapterInfo* chapter : chapters->each<ChapterInfo>()) chapter->reset();
}

// --- chapters and maps ---

ChapterInfo* PveModel::getChapterInfo(uint32_t cid) const {
    auto hasId = [cid](const ChapterInfo* chapter) { return chapter->cid == cid; };
    ChapterInfo* chapter = m_chapters.find<ChapterInfo>(hasId);
    return chapter ? chapter : m_activityChapters.find<ChapterInfo>(hasId);
}

bool PveModel::isChapterCleared(uint32_t cid) const {
    ChapterInfo* chapter = getChapterInfo(cid);
    return chapter && chapter->getProgress() != kChapterUnfinished;
}

ChapterExtraInfo* PveModel::getChapterExtraInfo(uint32_t cid) const {
    return m_chapterExtraInfos.get<ChapterExtraInfo>(int32_t(cid));
}

MapInfo* PveModel::getMapInfo(uint32_t mid) const {
    auto* map = m_mapsById.get<MapInfo>(int32_t(mid));
    return map ? map : getEliteInfo(mid);
}

void PveModel::getMapsByChapterId(uint32_t cid, eng::Array* maps) const {
    maps->refill<MapInfo>(&m_maps, isIn(cid));
}

uint32_t PveModel::getMapsCount(uint32_t cid) const {
    return uint32_t(m_maps.countIf<MapInfo>(isIn(cid)));
}

void PveModel::getUnlockedMapsByChapterId(uint32_t cid, eng::Array* maps) const {
    maps->refill<MapInfo>(&m_maps, isOpenIn(cid));
}

uint32_t PveModel::getUnlockMapsCountByChapterId(uint32_t cid) const {
    return uint32_t(m_maps.countIf<MapInfo>(isOpenIn(cid)));
}

void PveModel::getUnlockedElite(eng::Array* maps) const {
    maps->clear();
    for (uint32_t i = 0, count = getUnlockEliteCount(); i < count; ++i) maps->add(m_elites.at(i));
}

// The elites open one after another in the order of the list, so the count ends with the first
// that is not loaded or not won, and includes it. With five elites of which the first two are won
// it is 3, with all won 5, and with an empty list 0.
uint32_t PveModel::getUnlockEliteCount() const {
    uint32_t count = 0;
    for (MapInfo* map : m_elites.each<MapInfo>()) {
        ++count;
        if (!map->isEliteLoaded || !map->isWon()) break;
    }
    return count;
}

// --- what the screens show ---

bool PveModel::isPlayable(const ChapterInfo* chapter) const {
    return chapter->activityId == 0 || isActivityChapter(chapter);
}

ShowState& PveModel::showStateOf(const ChapterInfo* chapter) {
    return isActivityChapter(chapter) ? m_activityShown : m_shown;
}

void PveModel::freshChapterByMid(uint32_t mid, PveFightType type) {
    if (type == kPveNormal) mid = std::max(mid, configUnsigned("PVE_DEFAULT_MAP_ID"));
    if (type == kPveActivity) mid = std::max(mid, configUnsigned("PVE_DEFAULT_ACTIVITY_MAP_ID"));
    MapInfo* map = getMapInfo(mid);
    if (!map) return tipText("pve::init pMapInfo");
    if (!map->chapter) return tipText("pve::init chapterInfo");

    map->isUnlocked = true;
    uint32_t cid = map->cid;
    // The chapter's last map leads on to the first map of the next chapter, if there is one;
    // otherwise the screens stay at the last map. Either way the maps of the chosen chapter are
    // requested directly, without the isSynced test in getMaps().
    if (mid == map->chapter->lastMapId) {
        if (ChapterInfo* next = getChapterInfo(cid + 1)) {
            cid = next->cid;
            mid = next->firstMapId;
        }
        gameServer()->getMaps(cid);
    }
    ShowState& shown = showStateOf(map->chapter.get());
    shown.chapterId = int32_t(cid);
    shown.mapId = int32_t(mid);
    shown.showMap = true;
}

// --- requests ---

void PveModel::getChapters() {
    if (isSynced) return;
    gameServer()->getChapters();
    freshChapterByMid(player()->getMid(), kPveNormal);
    if (m_activityId > 0) freshChapterByMid(m_activityMid, kPveActivity);
}

void PveModel::getMaps(uint32_t cid) {
    if (ChapterInfo* chapter = getChapterInfo(cid); chapter && !chapter->isSynced) gameServer()->getMaps(cid);
}

void PveModel::getElites() {
    gameServer()->getElites({this, &PveModel::getElitesHandler}, false);
}

// --- answers ---

void PveModel::updateChapters(JsonView chapters) {
    // Screens that have no chapter yet get the furthest.
    const ShowState formerShown = m_shown, formerActivityShown = m_activityShown;
    for (JsonView entry : chapters) {
        if (ChapterInfo* chapter = getChapterInfo(entry["cid"]); chapter && isPlayable(chapter)) {
            int32_t& shownId = showStateOf(chapter).chapterId;
            // The test uses the copy from before the loop, because the live id stops being -1 with
            // the first entry. For entries 1, 2 and 3 the id climbs to 3; with a test of the live
            // id it would stay at 1.
            if ((isActivityChapter(chapter) ? formerActivityShown : formerShown).chapterId == -1)
                shownId = std::max(shownId, int32_t(chapter->cid));
        }
        updateChapter(entry);
    }
    // updateChapter() only sets the flags, so the lists of open chapters are rebuilt from them
    // once all entries are in.
    resetUnlockChapters();
    isSynced = true;
    postNotification("pve chapters updated");
}

void PveModel::updateChapter(JsonView entry) {
    ChapterInfo* chapter = getChapterInfo(entry["cid"]);
    if (!chapter) return;
    chapter->update(entry);
    chapter->isUnlocked = true;
    chapter->postNotification("pve chapter updated");
}

void PveModel::updateMaps(uint32_t cid, JsonView maps) {
    if (maps.empty()) {
        // Nothing is played there yet: it opens anew, at its first map.
        ChapterInfo* chapter = getChapterInfo(cid);
        if (!chapter) return;
        // unlockNewChapter() does not open a chapter whose flag is set, so the flag is taken back
        // first.
        chapter->isUnlocked = false;
        unlockNewChapter(cid);
        // unlockNewChapter() has just asked for the list of chapters to be shown; this takes that
        // back, so the screens open at the maps.
        if (isPlayable(chapter)) showStateOf(chapter).showChapter = false;
        return;
    }

    MapInfo* furthest = nullptr;
    for (JsonView entry : maps) {
        MapInfo* map = getMapInfo(entry["mid"]);
        if (!map) continue;
        map->update(entry);
        map->isUnlocked = true;
        map->postNotification("pve map updated");
        if (!furthest || map->mid > furthest->mid) furthest = map;
    }
    // With no known map in the answer isSynced is not set, so getMaps() can ask again.
    if (!furthest || !furthest->chapter) return;
    ChapterInfo* chapter = furthest->chapter;
    chapter->isUnlocked = true;
    unlockNewMap(furthest);
    chapter->isSynced = true;
    chapter->postNotification("pve chapter updated");
}

void PveModel::updateMap(JsonView result) {
    constexpr float kVictoryDelay = 4;
    // The map is taken to be the one shown for the current fight type, so neither may change
    // between the request and this call.
    MapInfo* map = getMapInfo(uint32_t(showStateOf(m_fightType).mapId));
    if (!map) return;
    if (ChapterInfo* chapter = map->chapter) {
        if (!chapter->isPrestigeFull()) {
            chapter->pres = result["pres"];
            chapter->postNotification("pve chapter pres add");
        }
        chapter->greatNum = result["great_num"];
    }
    map->times = result["times"];
    map->todayTimes = result["todayTimes"];

    // The limit is applied to the 16-bit value, before it is narrowed: 256 cast straight to
    // uint8_t would be 0 and pass for a defeat.
    auto grade = uint8_t(std::min<uint16_t>(result["grade"].value<uint16_t>(), MapInfo::kFullGrade));
    if (!result["battle"].value<bool>() || grade == 0) return map->postUpdated();
    if (map->getStep() == 0) map->score = std::max(map->score, grade);
    // Needs the times stored above, and runs before the map's notification so that listeners find
    // the unlocking done.
    unlockNewMap(map);
    map->postUpdated(kVictoryDelay);
}

void PveModel::getElitesHandler(const Json::Value&, const Json::Value& answer) {
    JsonView maps = JsonView(answer)["data"]["explores"];
    if (!succeeded(answer) || maps.empty()) return;
    for (JsonView entry : maps) {
        MapInfo* map = getEliteInfo(entry["mid"]);
        if (!map) continue;
        map->update(entry);
        map->isEliteLoaded = true;
    }
    postNotification("pve elites updated");
}

// --- unlocking ---

void PveModel::unlockNewMap(MapInfo* map) {
    if (!map || map->times < map->steps || !map->chapter) return;
    ChapterInfo* chapter = map->chapter;
    if (MapInfo* next = getMapInfo(map->mid + 1)) {
        // Has to be tested before the flag below is set. A next map that is open or already
        // explored does not move the screens, yet is marked as open all the same.
        if (!next->isUnlocked && next->times == 0 && isPlayable(chapter))
            showUnlockedMap(showStateOf(chapter), next->mid);
        next->isUnlocked = true;
    }
    if (map->mid == chapter->lastMapId) unlockNewChapter(chapter->cid + 1);
}

void PveModel::unlockNewChapter(uint32_t cid) {
    ChapterInfo* chapter = getChapterInfo(cid);
    // Past the last chapter, or when the next is open already, there is nothing new to present, so
    // neither list of chapters is brought up.
    if (!chapter || chapter->isUnlocked) {
        m_shown.showChapter = m_activityShown.showChapter = false;
        return;
    }
    MapInfo* first = getMapInfo(chapter->firstMapId);
    if (isPlayable(chapter)) {
        ShowState& shown = showStateOf(chapter);
        shown.showChapter = true;
        shown.chapterId = int32_t(cid);
        if (first) showUnlockedMap(shown, first->mid);
    }
    // Its maps are untouched, so the server need not be asked for them.
    chapter->isUnlocked = chapter->isSynced = true;
    addChapterObject(chapter);
    if (first) {
        first->isUnlocked = true;
        first->postNotification("pve map updated");
    }
    chapter->postNotification("pve chapter updated");
    postNotification("pve chapters updated");
}

void PveModel::addChapterObject(ChapterInfo* chapter) {
    eng::Array& unlocked = isActivityChapter(chapter) ? m_unlockedActivityChapters : m_unlockedChapters;
    // updateMaps() can open a chapter a second time, so one that is already in the list is not
    // added again.
    if (isPlayable(chapter) && !unlocked.contains(chapter)) unlocked.add(chapter);
}

void PveModel::resetUnlockChapters() {
    m_unlockedChapters.clear();
    m_unlockedActivityChapters.clear();
    for (const eng::Array* chapters : {&m_chapters, &m_activityChapters})
        for (ChapterInfo* chapter : chapters->each<ChapterInfo>())
            if (chapter->isUnlocked) addChapterObject(chapter);
}

// --- advice after a defeat ---

bool PveModel::isFailureReason(int32_t type) const {
    auto* advice = m_failures.get<PveFailureInfo>(type);
    return advice && advice->applies();
}

PveFailureType PveModel::getFailureReason() const {
    // The lowest type that applies wins here; the priorities that getFailureInfo() compares play
    // no part.
    for (int32_t type = kFailureFormation; type <= kFailureEquip; ++type)
        if (isFailureReason(type)) return PveFailureType(type);
    return kFailureDefault;
}

// A smaller number is more urgent, and 0 takes an advice out of the choice. Among equals the one
// met last wins: if advices with priorities 3, 1 and 1 all apply, the third is returned. applies()
// is asked last, so only for an advice that would become the best.
PveFailureInfo* PveModel::getFailureInfo() const {
    PveFailureInfo* best = nullptr;
    for (PveFailureInfo* advice : m_failures.each<PveFailureInfo>())
        if (advice->priority != 0 && (!best || advice->priority <= best->priority) && advice->applies())
            best = advice;
    return best ? best : m_failures.get<PveFailureInfo>(int32_t(kFailureDefault));
}

PveFailureInfo* PveModel::getFailureInfoHigher() const {
    eng::Array reached;
    for (int32_t type = kFailureHigherFirst; type <= kFailureHigherLast; ++type)
        if (auto* advice = m_failures.get<PveFailureInfo>(type); advice && advice->isLevelReached())
            reached.add(advice);
    return eng::as<PveFailureInfo>(reached.random());
}
