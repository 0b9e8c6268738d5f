#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "scene/Director.h"

/// A running scene on a surface without display, with a clock that goes on only when told. Places are design
/// points from the lower-left corner.
///
/// With STAGE_WINDOW=1 in the environment, a test ends with its scene in a window, where a person can go on
/// with it; the mouse is the finger.
class Stage {
public:
    explicit Stage(int width = 640, int height = 1136);
    ~Stage();

    eng::Scene* scene() const { return eng::Director::shared().getRunningScene(); }
    void add(eng::Node* node, int zOrder = 0) { scene()->addChild(node, zOrder); }

    /// How long a frame takes, at first 1/60 s.
    void setFrameTime(float seconds) { m_frameTime = seconds; }
    /// Runs frames until the time has passed.
    void step(float seconds);
    void frame() { frame(m_frameTime); }
    /// Runs one frame that takes the given time.
    void frame(float seconds) { eng::Director::shared().stepFrame(seconds); }

    // One finger; each call is followed by a frame.
    void press(float x, float y);
    void move(float x, float y);
    void release(float x, float y);
    void tap(float x, float y);
    void drag(eng::Point from, eng::Point to, float seconds);
    /// Taps on what shows this text, or the picture of this name: the uppermost one. A failure when there is
    /// none.
    void tap(std::string_view textOrPicture);

    /// All texts that can be seen, the uppermost first.
    std::vector<std::string> texts() const;
    /// The colour drawn there in a fresh frame.
    eng::Color4 pixel(float x, float y);
    void savePicture(const std::string& path);

private:
    void runInWindow();
    /// Only the frames that somebody looks at are rasterised.
    std::vector<uint8_t> drawPixels();
    int framesIn(float seconds) const;
    float m_frameTime = 1 / 60.f;
};
