#pragma once

#include <ctime>
#include <queue>
#include <string>

#include "components/VideoPlayer.h"
#include "scenes/BaseScenes.h"

/// The first scene: plays the start videos and goes on to the login. A touch skips a video; the last one only
/// after a moment, unless they were seen before.
class Splash : public BaseScenes, public VideoPlayerDelegate {
public:
    bool init() override;
    void onEnter() override;

    virtual void playNext();
    void playEnd() override { playNext(); }
    bool dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed) override;

private:
    void finish();

    eng::Ref<VideoPlayer> m_player;
    std::queue<std::string> m_videos;
    time_t m_lastVideoStart = 0;
};
