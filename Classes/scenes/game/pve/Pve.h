#pragma once

#include <json/forwards.h>

#include "graphics/ColorLayer.h"
#include "model/pve/PveModel.h"
#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/Features.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/pve/PveDelegate.h"
#include "scenes/game/pve/PveReward.h"

class MapInfoView;
class RecoverPower;
class RushSettle;

/// The campaign's root: a frame for the top bar, one view and one popup. Each time it enters the scene, also
/// after a battle, it shows the view that the model's show state names.
class Pve : public DLayer,
            public PveDelegate,
            public PveRewardDelegate,
            public DPopupDelegate,
            public BackKeyInterface,
            public BattleResultView {
public:
    static Pve* create(pve::PveFightType type);
    Pve();
    ~Pve() override;

    // --- views and popups: Pve.cpp ---
    using DLayer::init;
    bool init(pve::PveFightType type);
    void onEnter() override;
    void onExit() override;
    void onBackKey() override;
    /// Encounters wait there, too.
    bool showsBattleResult() const override { return m_popupLayer->getParent(); }

    void showChapterView() override;
    void showChapterView(uint32_t cid, bool fromMapList) override;
    void showTianqiChapterView() override;
    void showTianqiChapterView(uint32_t cid, bool fromActivityMapList) override;
    void showMapView(uint32_t cid, bool fromChapter, bool fromMapInfo) override;
    void showMapInfoView(uint32_t mid) override;
    void hideMapInfoView() override;
    void showEliteView() override;

    void closePopup() override;
    void showTouchItem(uint32_t cid) override;
    void onTouchPveRewardOk(uint32_t cid, uint8_t vipLevel) override;
    void onTouchPveRewardCancel(uint32_t) override { closePopup(); }
    void showPowerNotEnough() override;
    void showDropItemInfo(Node* view, bool adjust) override;
    void getGradeAward(uint32_t cid) override;
    void onPopupOpen(DPopup* popup) override;
    void onPopupClose(DPopup* popup) override;

    // --- exploring and sweeping: PveExplore.cpp ---
    void startExploreRequest(uint32_t mid) override;
    /// Shows the encounter of that index of the latest answer. Past the last one the chain ends, after a
    /// sweep with its result.
    void displayWonders(uint32_t index);
    void rushMap(uint32_t mid) override;
    void clearRushCD() override;
    void playOnceMore(uint32_t mid) override;

    // --- a chapter's story: PveStory.cpp ---
    void replayDialog(pve::ChapterInfo* chapter) override;
    void playNextDialog() override;
    bool isLastDialog() override;
    void endDialog() override;

private:
    static constexpr uint8_t kDimming = 180;

    void fetchMaps();
    void showPlayersChapter();
    void updateView();
    /// The map's details, unless there is nothing more to do there for now.
    void resumeMap(pve::PveFightType type);
    void RemoveChild();
    void showPopup(Node* popup, uint8_t dimming = kDimming);
    void onGradeAward(const Json::Value& request, const Json::Value& answer);

    void startExploreHandler(const Json::Value& request, const Json::Value& answer);
    void offerPowerFor(uint32_t mid);
    void displayExploreBattle(const pve::MapInfo* map);
    void exploreBattleEnd();
    void displayExploreResult();
    void showResultEnd(Object*);
    void rushMapEnd(const Json::Value& request, const Json::Value& answer);
    /// Once for each sweep, behind its encounters or when the player leaves them.
    void showRushResult();
    void confirmDoRush(MessageType answer, DMessageBox*);
    void confirmDoBuy(MessageType answer, DMessageBox*);
    void onceMore(const Json::Value& request, const Json::Value& answer);

    void showDialogs();

    Ref<PveModel> m_model;
    Ref<Node> m_contentNode;
    /// Among the children only while it holds a popup.
    Ref<eng::ColorLayer> m_popupLayer;
    Ref<RecoverPower> m_recoverPower;
    Ref<RushSettle> m_rushSettle;
    /// Set while the details are the view.
    MapInfoView* m_mapInfoView = nullptr;

    bool m_isBackFromBattle = false;
    /// A sweep's result waits behind its encounters.
    bool m_isRushResultPending = false;
    uint32_t m_onceMoreMapId = 0;

    /// The chapter whose story is told next.
    uint32_t m_savedChapterId = 0;
    Ref<eng::Array> m_dialogs;
    uint32_t m_dialogIndex = 0;
    bool m_isReplayDialog = false, m_notifyAfterDialog = false;
};
