/*
 * Shared ground for the tests of the lists that turn like a wheel. A root takes the place of the
 * campaign's: it answers the list's calls by writing short notes, which a test reads and clears in
 * one step. The fixture opens a list inside such a root, and turns it by whole rows with a drag.
 */
#pragma once

#include "managers/DataManager.h"
#include "model/pve/PveModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/pve/WheelScreen.h"
#include "support/FeatureTest.h"

/// Holds a list as the campaign's root does, and notes what it is asked for and what the game is told.
class NotingRoot : public DLayer, public PveDelegate {
public:
    /// What has been noted since the last call.
    std::vector<std::string> take() { return std::exchange(m_notes, {}); }
    // Each time the game sends this notification, a note is added among those of the list's calls,
    // so their order can be checked too.
    void listenTo(std::string_view name) { gameCenter()->addObserver(this, &NotingRoot::hear, name); }

    void showChapterView() override { note("chapters"); }
    void showChapterView(uint32_t cid, bool fromMaps) override { note("chapters %d %d", cid, fromMaps); }
    void showTianqiChapterView() override { note("activity"); }
    void showTianqiChapterView(uint32_t cid, bool fromMaps) override {
        note("activity %d %d", cid, fromMaps);
    }
    void showMapView(uint32_t cid, bool fromChapters, bool fromMap) override {
        note("maps %d %d %d", cid, fromChapters, fromMap);
    }
    void showMapInfoView(uint32_t mid) override { note("map %d", mid); }
    void showEliteView() override { note("elite"); }
    void startExploreRequest(uint32_t mid) override { note("explore %d", mid); }
    void rushMap(uint32_t mid) override { note("sweep %d", mid); }
    void playOnceMore(uint32_t mid) override { note("once more %d", mid); }
    void clearRushCD() override { note("end the wait"); }
    void getGradeAward(uint32_t cid) override { note("all stars %d", cid); }
    void showTouchItem(uint32_t cid) override { note("prestige %d", cid); }
    // The view is really added, so that a test can read its texts and tap its buttons.
    void showDropItemInfo(Node* view, bool) override { addChild(view); }
    void closePopup() override { note("close"); }
    // The calls with an empty body leave no note, so a test cannot tell whether they came.
    void hideMapInfoView() override {}
    void showPowerNotEnough() override {}
    void playNextDialog() override {}
    bool isLastDialog() override { return true; }
    void replayDialog(pve::ChapterInfo*) override {}
    void endDialog() override {}

private:
    template <class... Args>
    void note(const char* format, const Args&... args) {
        m_notes.push_back(eng::format(format, args...));
    }
    void hear(Object* object) {
        // A notification that carries a text is noted as "told: " and the text, any other as plain
        // "told".
        auto text = eng::as<eng::String>(object);
        note("told%s", text ? ": " + text->get() : "");
    }

    std::vector<std::string> m_notes;
};

struct WheelTest : FeatureTest {
    using FeatureTest::FeatureTest;

    static PveModel* model() { return models()->getPveModel(); }
    // Takes the records alone, separated by commas, and wraps them as the answer to Explore_getC.
    void giveChapters(const std::string& chapters) {
        give(eng::format(R"({"chapters":[%s]})", chapters), "Explore_getC");
    }
    void open(WheelScreen* list) {
        // Each opening brings a new root, and with it an empty set of notes. The delegate is set
        // before the list is shown, as the list may call it from then on.
        root = eng::create<NotingRoot>();
        list->setDelegate(root);
        root->addChild(list);
        UserInfoView::showIn(root);
        show(root);
        settle();
    }
    /// Turns the wheel by some rows, towards the older ones for a positive number, and lets it come to rest.
    void turn(float rows) {
        // A row is 64 high, so two rows are a drag of 128 upwards from the centre. On a lower
        // screen the centre moves down by half of what is missing. The seconds after the drag let
        // the wheel settle on a row.
        const float middle = 490 - heightShortfall() / 2;
        stage.drag({150, middle}, {150, middle + rows * 64}, 0.4f);
        pass(1.5);
    }

    Ref<NotingRoot> root;
};
