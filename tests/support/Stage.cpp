/*
 * Runs a scene for tests without a display and plays the finger on it. One surface serves
 * successive stages and is replaced only when the size changes. Touches go through the dispatcher
 * in window coordinates, each followed by a frame, so the scene reacts as it would to a player.
 * Frames skip rasterising unless their pixels are wanted.
 */
#include "support/Stage.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "Surface.h"
#include "graphics/HasText.h"
#include "graphics/Image.h"
#include "graphics/Renderer.h"
#include "graphics/Sprite.h"
#include "graphics/TextureCache.h"
#include "ui/MenuItem.h"

using namespace eng;

namespace {

std::unique_ptr<Surface> surface;

void openSurface(int width, int height) {
    if (surface && surface->width() == width && surface->height() == height) return;
    // What the renderer had made went with the old surface's context and must be restored in the
    // new one. For the first surface there is nothing to restore.
    bool again = surface != nullptr;
    surface = nullptr;
    surface = Surface::headless(width, height);
    if (again) Renderer::shared().restoreContext();
}

/// Every visible node, the uppermost first.
void collect(Node* node, std::vector<Node*>& nodes) {
    if (!node->isVisible()) return;
    // Children are drawn over their parent and later ones over earlier ones, so the walk runs
    // backwards and adds the parent last. A hidden node hides all below it.
    for (size_t i = node->getChildrenCount(); i-- > 0;) collect(node->getChildren().at(i), nodes);
    nodes.push_back(node);
}

std::vector<Node*> visibleNodes() {
    std::vector<Node*> nodes;
    collect(Director::shared().getRunningScene(), nodes);
    return nodes;
}

bool shows(Node* node, std::string_view textOrPicture) {
    if (auto text = as<HasText>(node)) return text->getString() == textOrPicture;
    auto item = as<ImageMenuItem>(node);
    auto sprite = as<Sprite>(item ? item->getNormalImage() : node);
    // A sprite without a texture must not match merely because the cache has none by that name
    // either.
    return sprite && sprite->getTexture() &&
           sprite->getTexture() == TextureCache::shared().get(textOrPicture);
}

Point toWindow(float x, float y) {
    return Director::shared().getView().worldToWindow({x, y});
}

}  // namespace

Stage::Stage(int width, int height) {
    // The surface comes first, since the renderer and the scene need a context to work in.
    openSurface(width, height);
    Renderer::shared().setRasterising(false);
    Director& director = Director::shared();
    director.getView().setFrameSize({float(width), float(height)});
    director.getView().setDesignResolution({float(width), float(height)}, ResolutionPolicy::FixedWidth);
    director.replaceScene(Scene::create());
}

Stage::~Stage() {
    // The window needs rasterised frames, and the scene must still be there for it, so the reset
    // comes last.
    Renderer::shared().setRasterising(true);
    if (std::getenv("STAGE_WINDOW")) runInWindow();
    Director::shared().reset();
}

void Stage::runInWindow() {
    const Size size = Director::shared().getWinSize();
    surface = nullptr;
    surface = Surface::window(int(size.width), int(size.height), "Stage");
    if (!surface) return;
    Renderer::shared().restoreContext();
    View& view = Director::shared().getView();
    view.setFrameSize({float(surface->width()), float(surface->height())});
    view.setDesignResolution(size, ResolutionPolicy::FixedWidth);
    TouchDispatcher& touches = Director::shared().getTouchDispatcher();
    int width = 1, height = 1;
    SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &width, &height);
    // The mouse is reported in window units, which can be coarser than the surface's pixels: in a
    // window 640 wide with 1280 pixels, 100 becomes 200.
    auto at = [&](int x, int y) {
        return Point{float(x * surface->width()) / float(width),
                     float(y * surface->height()) / float(height)};
    };
    for (SDL_Event event{}; event.type != SDL_QUIT;) {
        Director::shared().drawFrame();
        surface->swap();
        // The type is checked before polling again, or a later event would overwrite the request
        // to quit.
        while (event.type != SDL_QUIT && SDL_PollEvent(&event)) {
            if (event.type == SDL_MOUSEBUTTONDOWN) touches.touchBegan(0, at(event.button.x, event.button.y));
            if (event.type == SDL_MOUSEMOTION) touches.touchMoved(0, at(event.motion.x, event.motion.y));
            if (event.type == SDL_MOUSEBUTTONUP) touches.touchEnded(0, at(event.button.x, event.button.y));
        }
    }
}

int Stage::framesIn(float seconds) const {
    // At 1/60 s a frame, half a second makes 30 frames. Even a time of zero runs one.
    return std::max(1, int(std::lround(seconds / m_frameTime)));
}

void Stage::step(float seconds) {
    for (int frames = framesIn(seconds); frames > 0; --frames) frame();
}

void Stage::press(float x, float y) {
    Director::shared().getTouchDispatcher().touchBegan(0, toWindow(x, y));
    frame();
}

void Stage::move(float x, float y) {
    Director::shared().getTouchDispatcher().touchMoved(0, toWindow(x, y));
    frame();
}

void Stage::release(float x, float y) {
    Director::shared().getTouchDispatcher().touchEnded(0, toWindow(x, y));
    frame();
}

void Stage::tap(float x, float y) {
    press(x, y);
    release(x, y);
}

void Stage::tap(std::string_view textOrPicture) {
    for (Node* node : visibleNodes()) {
        if (!shows(node, textOrPicture)) continue;
        // The tap goes to the middle of the node's area on the screen, whatever its scale or
        // rotation, and there takes the same way as any other touch.
        Point middle = node->nodeToWorldTransform().apply(Rect({}, node->getContentSize())).center();
        return tap(middle.x, middle.y);
    }
    ADD_FAILURE() << "no \"" << textOrPicture << "\" among " << testing::PrintToString(texts());
}

std::vector<std::string> Stage::texts() const {
    std::vector<std::string> texts;
    for (Node* node : visibleNodes())
        if (auto text = as<HasText>(node); text && !text->getString().empty())
            texts.push_back(text->getString());
    return texts;
}

void Stage::drag(Point from, Point to, float seconds) {
    press(from.x, from.y);
    int frames = framesIn(seconds);
    // The count starts at 1 and ends with the full distance, so the last move lands exactly on the
    // target. Pressing and releasing add a frame each to the given time.
    for (int i = 1; i <= frames; ++i) {
        Point at = from + (to - from) * (float(i) / float(frames));
        move(at.x, at.y);
    }
    release(to.x, to.y);
}

std::vector<uint8_t> Stage::drawPixels() {
    Renderer::shared().setRasterising(true);
    // A frame of no length draws the scene without moving its clock.
    frame(0);
    Renderer::shared().setRasterising(false);
    return surface->readPixels();
}

Color4 Stage::pixel(float x, float y) {
    auto pixels = drawPixels();
    Point at = toWindow(x, y);
    int column = std::clamp(int(at.x), 0, surface->width() - 1);
    // Window rows count from the top and design points from the bottom. On a surface 100 high, y =
    // 0 becomes 100 and must give row 99, hence rounding up and taking one off; y = 100 would give
    // -1 and is clamped to 0.
    int row = std::clamp(int(std::ceil(at.y)) - 1, 0, surface->height() - 1);
    const uint8_t* p = &pixels[size_t(row * surface->width() + column) * 4];
    return {p[0], p[1], p[2], p[3]};
}

void Stage::savePicture(const std::string& path) {
    auto image = Ref<Image>::adopt(new Image);
    image->initWithPixels(surface->width(), surface->height(), drawPixels(), true);
    image->saveToFile(path);
}
