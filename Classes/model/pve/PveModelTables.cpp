/*
 * Reads the campaign's tables into chapters, maps, elites, story lines and advice, and follows the
 * player's current activity. Chapters are read before maps, since each map looks up its chapter,
 * and the first and last map of a chapter are worked out after both. When a new activity begins,
 * upDateActivity() repeats these steps for its chapters and joins the maps to them.
 */
#include <algorithm>

#include "core/Format.h"
#include "core/Log.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/pve/PveModel.h"
#include "model/user/UserModel.h"

using namespace pve;

bool PveModel::init() {
    // Comes first because parseChapter() needs the activity's id to tell which chapters to keep.
    copyActivity();
    loadData();
    return Model::init();
}

void PveModel::loadData() {
    eng::ReleasePool pool;
    parseChapter(false);
    parseMap();
    loadRecords<PveFailureInfo>("data/errorcode/pve_failure", m_failures);
    parseMapDialog();
    loadRecords<ChapterExtraInfo>("data/explore/chapter_extra_info", m_chapterExtraInfos);
    parseElite();
    updateChapterMap(m_chapters);
    updateChapterMap(m_activityChapters);
}

/// The table has a row for each prestige reward; a chapter's first row also describes it.
void PveModel::parseChapter(bool onlyActivity) {
    m_activityChapters.clear();
    for (auto& row : CSVDecoder::create("data/explore/chapter")->getData()) {
        uint32_t cid = row[0];
        if (cid == 0) continue;
        if (m_firstChapterId == 0) m_firstChapterId = int32_t(cid);
        int32_t activityId = row[ChapterInfo::kActivityColumn];
        bool isOfActivity = isCurrentActivity(activityId);
        // The normal chapters are still there on this second run, and their rows would add each
        // reward a second time.
        if (onlyActivity && !isOfActivity) continue;

        // Three rows with the same cid make one chapter with three rewards.
        ChapterInfo* chapter = getChapterInfo(cid);
        if (!chapter) {
            if (activityId != 0 && !isOfActivity) continue;
            chapter = createRecord<ChapterInfo>(row);
            (isOfActivity ? m_activityChapters : m_chapters).add(chapter);
        }
        chapter->rewards->add(createRecord<PrestigeReward>(row));
    }
}

/// Maps that are known stay as they are.
void PveModel::parseMap() {
    for (auto& row : CSVDecoder::create("data/explore/map")->getData())
        if (uint32_t mid = row[0]; mid && !getMapInfo(mid)) addMap(createRecord<MapInfo>(row));
}

void PveModel::parseElite() {
    for (auto& row : CSVDecoder::create("data/elitemap/elitemap")->getData()) {
        if (uint32_t mid = row[0]; !mid || getEliteInfo(mid)) continue;
        auto* map = createRecord<MapInfo>(row);
        // addMap() chooses its lists by this flag, so it must be set before.
        map->isElite = true;
        map->eliteCoin = row[16];
        map->eliteGold = row[17];
        addMap(map);
    }
}

void PveModel::addMap(MapInfo* map) {
    // Null for a chapter that parseChapter() left out; upDateActivity() looks it up again once
    // another activity brings it.
    map->chapter = getChapterInfo(map->cid);
    (map->isElite ? m_elites : m_maps).add(map);
    (map->isElite ? m_elitesById : m_mapsById).set(int32_t(map->mid), map);
    if (map->hasDrops())
        battle::listUnder(map->isElite ? m_eliteDrops : m_chapterDrops, int32_t(map->cid))->insert(map, 0);
}

void PveModel::parseMapDialog() {
    uint32_t formerId = 0, number = 0;
    for (auto& row : CSVDecoder::create("data/dialog/map_dialogue")->getData()) {
        uint32_t cid = row[0];
        // Counts the lines that follow one another with the same cid, so the second line of
        // chapter 3 plays mapDialog/3-2.mp3. The rows of a chapter must stay together, or the
        // number starts again at 1.
        number = cid == formerId ? number + 1 : 1;
        formerId = cid;
        auto* line = createRecord<MapDialogInfo>(row);
        line->sound = eng::format("mapDialog/%u-%u.mp3", cid, number);
        battle::listUnder(m_dialogs, int32_t(cid))->add(line);
    }
}

void PveModel::updateChapterMap(const eng::Array& chapters) {
    for (MapInfo* map : m_maps.each<MapInfo>()) {
        ChapterInfo* chapter = map->chapter;
        if (!chapter || !chapters.contains(chapter)) continue;
        // The first map is the first in the list, the last is the one with the highest id.
        if (chapter->firstMapId == 0) chapter->firstMapId = map->mid;
        chapter->lastMapId = std::max(chapter->lastMapId, map->mid);
    }
}

// --- the activity ---

void PveModel::copyActivity() {
    auto* activity = models()->getUserModel()->getExploreActivity();
    m_activityId = activity->getExploreActivityId();
    m_activityStartTs = activity->getStartTs();
    m_activityEndTs = activity->getEndTs();
    m_activityAwardState = int32_t(activity->getAwardState());
    m_activityMid = activity->getActivityMid();
}

void PveModel::upDateActivity() {
    int32_t formerId = m_activityId;
    copyActivity();
    // With the same activity just its times, award state and map are refreshed.
    if (m_activityId == formerId || m_activityId < 1) return;

    eng::log("updateActivityChapter--activityID:%d", m_activityId);
    parseChapter(true);
    parseMap();
    // parseChapter() has made new chapter objects, and updateChapterMap() goes by this link, so
    // each map is joined again before it.
    for (const eng::Array* maps : {&m_maps, &m_elites})
        for (MapInfo* map : maps->each<MapInfo>()) map->chapter = getChapterInfo(map->cid);
    // Only the server knows which of the new chapters are open.
    m_unlockedActivityChapters.clear();
    isSynced = false;
    if (!m_activityChapters.empty()) {
        updateChapterMap(m_activityChapters);
        freshChapterByMid(m_activityMid, kPveActivity);
    }
    postNotification("pve chapters updated");
}

bool PveModel::isActivityChapter(const ChapterInfo* chapter) const {
    return chapter && isCurrentActivity(chapter->activityId);
}

bool PveModel::isActivityShow() const {
    uint32_t now = serverTime();
    return m_activityId > 0 && m_activityStartTs <= now && now <= m_activityEndTs;
}

uint32_t PveModel::getActivityDownTime() const {
    return secondsUntil(m_activityEndTs);
}

bool PveModel::isCanGetActivityAward() const {
    auto* last = eng::as<ChapterInfo>(m_activityChapters.last());
    if (!last) return false;
    // A last map that cannot be found does not hold the award back; one that is found must be won.
    MapInfo* map = getMapInfo(last->lastMapId);
    return (!map || map->isWon()) && m_activityAwardState == 0;
}
