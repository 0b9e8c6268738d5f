#pragma once

#include "components/VideoPlayer.h"
#include "scenes/game/tutorials/StepEnForce.h"

/// The opening of the game: a video, a battle that comes with the application, and a story in four
/// animations. A tap skips the video and turns the story's pages.
class StepFirstBattle : public StepEnForce, public VideoPlayerDelegate {
public:
    bool dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed) override;
    void dTouchEnded(eng::Touch* touch, eng::Event* event) override;
    void dTouchCancelled(eng::Touch* touch, eng::Event* event) override;
    void playEnd() override;

private:
    void loadUI() override;
    void playVideo();
    void loadBattle();
    void endBattle(Object* = nullptr);
    /// Shows the next view of the story, or finishes the step after the last.
    void playAnimation();
    void dropAnimation();
    void animationComplete(sp::Armature*, std::string_view, std::string_view) { playAnimation(); }

    /// The game below gets the touches.
    bool m_battleMode = false;
    Ref<VideoPlayer> m_player;
    Ref<sp::Armature> m_animation;
    /// How many animations have begun, and which movement of the latest is shown.
    size_t m_animationIndex = 0;
    int m_movementIndex = 0;
};
