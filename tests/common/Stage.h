#pragma once

#include <functional>
#include <map>
#include <optional>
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
    int framesIn(float seconds) const;
    /// Runs one frame that takes the given time.
    void frame(float seconds) { eng::Director::shared().stepFrame(seconds); }

    // One finger; each call is followed by a frame.
    void press(float x, float y);
    void move(float x, float y);
    void release(float x, float y);
    void tap(float x, float y);
    void drag(eng::Point from, eng::Point to, float seconds);
    /// Taps on the uppermost node in sight that shows this text or picture, or has this name in its layout. A
    /// failure when there is none.
    void tap(std::string_view target);
    /// The same in that row of a list which shows the other: `tapInRow("Ash Ronin", "Train")`.
    void tapInRow(std::string_view row, std::string_view target);
    /// That node, or null.
    eng::Node* find(std::string_view target) const;

    /// All texts that can be seen, the uppermost first.
    std::vector<std::string> texts() const;
    /// Tells to which part of the world a node of a kind unknown to the engine cuts its children.
    using Clipping = std::function<std::optional<eng::Rect>(eng::Node*)>;
    void setClipping(Clipping clipping) { m_clipping = std::move(clipping); }
    /// The colour drawn there in a fresh frame.
    eng::Color4 pixel(float x, float y);
    void savePicture(const std::string& path);

private:
    struct Seen {
        eng::Node* node;
        /// The part of it that is in sight.
        eng::Rect box;
    };
    /// Neither hidden, transparent, scrolled away nor off the screen; the uppermost first.
    std::vector<Seen> inSight() const;
    void collect(eng::Node* node, eng::Rect window, std::vector<Seen>& seen) const;
    std::optional<Seen> look(std::string_view target, const eng::Node* within = nullptr) const;
    void tap(const std::optional<Seen>& seen, std::string_view target);
    void runInWindow();
    /// Only the frames that somebody looks at are rasterised.
    std::vector<uint8_t> drawPixels();
    float m_frameTime = 1 / 60.f;
    Clipping m_clipping;
    std::multimap<std::string, eng::WeakRef<eng::Node>, std::less<>> m_named;
};
