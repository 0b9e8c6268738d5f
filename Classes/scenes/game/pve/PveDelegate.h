#pragma once

#include <cstdint>

namespace eng {
class Node;
}
namespace pve {
class ChapterInfo;
}

/// What the campaign's views and popups ask of its root screen.
class PveDelegate {
public:
    // --- changing the view; without arguments, at the chapter that was shown last ---
    virtual void showChapterView() = 0;
    virtual void showChapterView(uint32_t cid, bool fromMapList) = 0;
    virtual void showMapView(uint32_t cid, bool fromChapter, bool fromMapInfo) = 0;
    /// The chapters of the activity.
    virtual void showTianqiChapterView() = 0;
    virtual void showTianqiChapterView(uint32_t cid, bool fromActivityMapList) = 0;
    virtual void showMapInfoView(uint32_t mid) = 0;
    /// Back from a map's details to the list of maps.
    virtual void hideMapInfoView() = 0;

    /// Offers to buy more explorations of the map for today.
    virtual void playOnceMore(uint32_t mid) = 0;
    /// Opens the chapter's prestige rewards.
    virtual void showTouchItem(uint32_t cid) = 0;
    virtual void startExploreRequest(uint32_t mid) = 0;
    /// Sweeps the map once.
    virtual void rushMap(uint32_t mid) = 0;
    virtual void showPowerNotEnough() = 0;
    /// Offers to end the sweep's cool-down for points.
    virtual void clearRushCD() = 0;
    virtual void closePopup() = 0;
    /// Claims the chapter's award for all stars.
    virtual void getGradeAward(uint32_t cid) = 0;

    // --- the story ---
    virtual void playNextDialog() = 0;
    virtual bool isLastDialog() = 0;
    virtual void replayDialog(pve::ChapterInfo* chapter) = 0;
    virtual void endDialog() = 0;

    /// Shows a detail view as the root's popup; `adjust` undoes the offset of the popups' layer.
    virtual void showDropItemInfo(eng::Node* view, bool adjust) = 0;
    virtual void showEliteView() = 0;

protected:
    ~PveDelegate() = default;
};
