#pragma once

#include "model/Model.h"
#include "model/pve/MapInfo.h"
#include "model/pve/PveFailureInfo.h"

namespace pve {

enum PveFightType : int32_t { kPveNormal, kPveElite, kPveActivity };

/// Where the campaign's screens open: at the list of chapters, else at the maps of `chapterId`, else in the
/// map `mapId`.
struct ShowState {
    bool showChapter = false, showMap = false;
    int32_t chapterId = -1, mapId = -1;
    /// The `mapId` that a newly unlocked map has replaced.
    int32_t mapIdBeforeUnlock = 0;
};

}  // namespace pve

/// The campaign: chapters, maps and how far the player has come. What is not found is null, and an array to
/// be filled is emptied first.
///
/// Posts "pve chapters updated" and "pve elites updated"; chapters and maps post their own changes.
class PveModel : public Model {
public:
    bool init() override;
    /// The maps of each chapter will be asked for again; the list of chapters stays known.
    void reset() override;

    // --- chapters ---
    pve::ChapterInfo* getChapterInfo(uint32_t cid) const;
    /// The normal chapters in the order of the table, and those of them that are open.
    const eng::Array* getAllChapters() const { return &m_chapters; }
    const eng::Array* getUnlockedChapters() const { return &m_unlockedChapters; }
    int32_t getFirstChapterId() const { return m_firstChapterId; }
    void setFirstChapterId(int32_t cid) { m_firstChapterId = cid; }
    bool isChapterCleared(uint32_t cid) const;
    pve::ChapterExtraInfo* getChapterExtraInfo(uint32_t cid) const;
    /// The pve::MapDialogInfo lines of its story.
    eng::Array* getDialog(uint32_t cid) const { return m_dialogs.get<eng::Array>(int32_t(cid)); }
    /// Its maps that show rewards, the last one first.
    eng::Array* getChapterDrop(uint32_t cid) const { return m_chapterDrops.get<eng::Array>(int32_t(cid)); }
    eng::Array* getEliteDrop(uint32_t cid) const { return m_eliteDrops.get<eng::Array>(int32_t(cid)); }

    // --- maps ---
    /// Finds elite maps too.
    pve::MapInfo* getMapInfo(uint32_t mid) const;
    void getMapsByChapterId(uint32_t cid, eng::Array* maps) const;
    uint32_t getMapsCount(uint32_t cid) const;
    void getUnlockedMapsByChapterId(uint32_t cid, eng::Array* maps) const;
    uint32_t getUnlockMapsCountByChapterId(uint32_t cid) const;
    pve::MapInfo* getEliteInfo(uint32_t mid) const { return m_elitesById.get<pve::MapInfo>(int32_t(mid)); }
    /// Those that are won, and the one after them.
    void getUnlockedElite(eng::Array* maps) const;
    uint32_t getUnlockEliteCount() const;

    // --- the activity, whose chapters are there for a time ---
    /// Above 0 when there is one.
    int32_t getActivityID() const { return m_activityId; }
    void setActivityID(int32_t id) { m_activityId = id; }
    /// 0 until its award is taken.
    int32_t getActivityAwardState() const { return m_activityAwardState; }
    void setActivityAwardState(int32_t state) { m_activityAwardState = state; }
    uint32_t getActivityEndTs() const { return m_activityEndTs; }
    const eng::Array* getActivityChapters() const { return &m_activityChapters; }
    const eng::Array* getUnlockedActivityChapters() const { return &m_unlockedActivityChapters; }
    bool isActivityChapter(const pve::ChapterInfo* chapter) const;
    bool isActivityShow() const;
    /// The seconds that are left of it.
    uint32_t getActivityDownTime() const;
    bool isCanGetActivityAward() const;
    /// Follows the player's record of the activity; a new one brings its chapters.
    void upDateActivity();

    // --- what the screens show ---
    pve::PveFightType getFightType() const { return m_fightType; }
    void setFightType(pve::PveFightType type) { m_fightType = type; }
    /// That of the activity or that of the normal chapters.
    pve::ShowState& showStateOf(const pve::ChapterInfo* chapter);
    pve::ShowState& showStateOf(pve::PveFightType type) {
        return type == pve::kPveActivity ? m_activityShown : m_shown;
    }
    /// Points them at the player's map, or past it when it ends its chapter.
    void freshChapterByMid(uint32_t mid, pve::PveFightType type);
    /// The chapter of the elite map that was played last.
    int32_t getLaseEliteID() const { return m_lastEliteChapterId; }
    void setLaseEliteID(int32_t cid) { m_lastEliteChapterId = cid; }

    bool getShowChapter() const { return m_shown.showChapter; }
    void setShowChapter(bool show) { m_shown.showChapter = show; }
    bool getShowMap() const { return m_shown.showMap; }
    void setShowMap(bool show) { m_shown.showMap = show; }
    int32_t getLastShowChapterID() const { return m_shown.chapterId; }
    void setLastShowChapterID(int32_t cid) { m_shown.chapterId = cid; }
    int32_t getLastShowMapID() const { return m_shown.mapId; }
    void setLastShowMapID(int32_t mid) { m_shown.mapId = mid; }
    int32_t getLastMapIDBeforeUnlock() const { return m_shown.mapIdBeforeUnlock; }
    void setLastMapIDBeforeUnlock(int32_t mid) { m_shown.mapIdBeforeUnlock = mid; }

    bool getShowActivityChapter() const { return m_activityShown.showChapter; }
    void setShowActivityChapter(bool show) { m_activityShown.showChapter = show; }
    bool getShowActivityMap() const { return m_activityShown.showMap; }
    void setShowActivityMap(bool show) { m_activityShown.showMap = show; }
    int32_t getLastShowActivityChapterID() const { return m_activityShown.chapterId; }
    void setLastShowActivityChapterID(int32_t cid) { m_activityShown.chapterId = cid; }
    int32_t getLastShowActivityMapID() const { return m_activityShown.mapId; }
    void setLastShowActivityMapID(int32_t mid) { m_activityShown.mapId = mid; }
    int32_t getLastActivityMapIDBeforeUnlock() const { return m_activityShown.mapIdBeforeUnlock; }
    void setLastActivityMapIDBeforeUnlock(int32_t mid) { m_activityShown.mapIdBeforeUnlock = mid; }

    // --- requests; the first two ask only for what is not known ---
    void getChapters();
    void getMaps(uint32_t cid);
    void getElites();

    // --- answers ---
    void updateChapters(JsonView chapters);
    void updateChapter(JsonView chapter);
    void updateMaps(uint32_t cid, JsonView maps);
    /// One exploration of the map that is shown. A victory is posted when its battle has begun.
    void updateMap(JsonView result);
    void getElitesHandler(const Json::Value& request, const Json::Value& answer);

    // --- unlocking ---
    /// Opens what follows a map that has been passed once.
    void unlockNewMap(pve::MapInfo* map);
    void unlockNewChapter(uint32_t cid);
    /// Enters it in its list of open chapters.
    void addChapterObject(pve::ChapterInfo* chapter);
    void resetUnlockChapters();

    // --- advice after a defeat ---
    bool isFailureReason(int32_t type) const;
    pve::PveFailureType getFailureReason() const;
    /// The most urgent that applies.
    pve::PveFailureInfo* getFailureInfo() const;
    /// Any of those for advanced players.
    pve::PveFailureInfo* getFailureInfoHigher() const;

private:
    // PveModelTables.cpp
    void loadData();
    void copyActivity();
    void parseChapter(bool onlyActivity);
    void parseMap();
    void parseElite();
    void parseMapDialog();
    void addMap(pve::MapInfo* map);
    void updateChapterMap(const eng::Array& chapters);

    bool isCurrentActivity(int32_t activityId) const { return activityId > 0 && activityId == m_activityId; }
    /// False for the chapter of an activity that has ended.
    bool isPlayable(const pve::ChapterInfo* chapter) const;

    eng::Array m_chapters, m_unlockedChapters, m_activityChapters, m_unlockedActivityChapters;
    eng::Array m_maps, m_elites;
    eng::Dictionary m_mapsById, m_elitesById;
    eng::Dictionary m_failures, m_dialogs, m_chapterExtraInfos, m_chapterDrops, m_eliteDrops;
    pve::ShowState m_shown, m_activityShown;
    pve::PveFightType m_fightType = pve::kPveNormal;
    int32_t m_firstChapterId = 0, m_lastEliteChapterId = 0;
    int32_t m_activityId = -1, m_activityAwardState = 0;
    uint32_t m_activityStartTs = 0, m_activityEndTs = 0, m_activityMid = 0;
};
