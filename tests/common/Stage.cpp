/*
 * Runs a scene for tests without a window and plays the user's part in it. Touches go to the
 * Director's dispatcher, each followed by a frame in which the scene can react. To find something,
 * inSight() lists the visible nodes from front to back, look() picks the first that fits, and
 * tap() touches the middle of its visible part. Rasterising is off except while pixels are read.
 * The surface is shared by all stages of the program and opened anew when the size changes.
 */
#include "common/Stage.h"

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
#include "layout/LayoutReader.h"
#include "ui/MenuItem.h"
#include "ui/ScrollView.h"
#include "ui/TableView.h"

using namespace eng;

namespace {

std::unique_ptr<Surface> surface;

void openSurface(int width, int height) {
    if (surface && surface->width() == width && surface->height() == height) return;
    // A new surface comes with a new graphics context, so whatever the renderer had in the old one
    // must be restored. The first surface has nothing to restore.
    bool again = surface != nullptr;
    surface = nullptr;
    surface = Surface::headless(width, height);
    if (again) Renderer::shared().restoreContext();
}

Rect worldBox(Node* node, Size size) {
    return node->nodeToWorldTransform().apply(Rect({}, size));
}

/// Has a negative width or height when they do not meet.
Rect overlap(const Rect& a, const Rect& b) {
    // Spans from 0 to 10 and from 15 to 20 give a width of 10 - 15 = -5.
    float left = std::max(a.minX(), b.minX()), bottom = std::max(a.minY(), b.minY());
    return {left, bottom, std::min(a.maxX(), b.maxX()) - left, std::min(a.maxY(), b.maxY()) - bottom};
}

// For a node with text its text alone decides. Pictures are compared by their texture in the
// cache, with a menu item judged by its normal image. Without a texture nothing matches, so two
// nulls never count as equal.
bool shows(Node* node, std::string_view textOrPicture) {
    if (auto text = as<HasText>(node)) return text->getString() == textOrPicture;
    auto item = as<ImageMenuItem>(node);
    auto sprite = as<Sprite>(item ? item->getNormalImage() : node);
    return sprite && sprite->getTexture() &&
           sprite->getTexture() == TextureCache::shared().get(textOrPicture);
}

// A node counts as within itself.
bool isWithin(const Node* node, const Node* ancestor) {
    while (node && node != ancestor) node = node->getParent();
    return node;
}

Point toWindow(float x, float y) {
    return Director::shared().getView().worldToWindow({x, y});
}

}  // namespace

Stage::Stage(int width, int height) {
    openSurface(width, height);
    Renderer::shared().setRasterising(false);
    Director& director = Director::shared();
    director.getView().setFrameSize({float(width), float(height)});
    // The design has the size of the frame, so one point is one pixel.
    director.getView().setDesignResolution({float(width), float(height)}, ResolutionPolicy::FixedWidth);
    director.replaceScene(Scene::create());
    watchLayoutNames([this](std::string_view name, Node* node) { m_named.emplace(name, node); });
}

Stage::~Stage() {
    // The callback holds this stage and must go before it does.
    watchLayoutNames(nullptr);
    Renderer::shared().setRasterising(true);
    // Shows the scene as the test has left it, so it has to come before the reset.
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
    // Ones keep the division below valid should the size stay unset.
    int width = 1, height = 1;
    SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &width, &height);
    // The mouse is reported in units of the window, which may be larger than pixels. With a window
    // 640 wide and a surface 1280 wide, x = 100 becomes 200.
    auto at = [&](int x, int y) {
        return Point{float(x * surface->width()) / float(width),
                     float(y * surface->height()) / float(height)};
    };
    for (SDL_Event event{}; event.type != SDL_QUIT;) {
        Director::shared().drawFrame();
        surface->swap();
        // Stops at the quit event, because another poll could overwrite it and the outer loop
        // would miss it.
        while (event.type != SDL_QUIT && SDL_PollEvent(&event)) {
            if (event.type == SDL_MOUSEBUTTONDOWN) touches.touchBegan(0, at(event.button.x, event.button.y));
            if (event.type == SDL_MOUSEMOTION) touches.touchMoved(0, at(event.motion.x, event.motion.y));
            if (event.type == SDL_MOUSEBUTTONUP) touches.touchEnded(0, at(event.button.x, event.button.y));
        }
    }
}

int Stage::framesIn(float seconds) const {
    // Even a time that rounds to zero frames makes one.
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

// Goes through the children from last to first and adds the node after them, so what lies in front
// comes first. `window` is the part of the stage still visible at this depth. The node's own box
// is cut by what clips it from above; its own clipping narrows the window for its children alone.
void Stage::collect(Node* node, Rect window, std::vector<Seen>& seen) const {
    // Whatever lies below a hidden or flattened node is skipped with it.
    if (!node->isVisible() || node->getScaleX() == 0 || node->getScaleY() == 0) return;
    const Rect box = overlap(window, worldBox(node, node->getContentSize()));
    if (auto view = as<ScrollView>(node); view && view->isClippingToBounds())
        window = overlap(window, worldBox(view, view->getViewSize()));
    if (auto clip = m_clipping ? m_clipping(node) : std::nullopt) window = overlap(window, *clip);
    for (size_t i = node->getChildrenCount(); i-- > 0;) collect(node->getChildren().at(i), window, seen);
    // The faces of a button that is put together from several pictures.
    if (as<SpriteMenuItem>(node) && !as<ImageMenuItem>(node))
        for (Node* face : node->parts()) collect(face, window, seen);

    // A node without a size, as holders often are, is in sight by its place.
    const Size size = node->getContentSize();
    // On a stage 640 wide, a holder of no width at x = 100 overlaps by 0 and is in; at x = 700 it
    // has 640 - 700 = -60 and is out.
    const bool isInside = (size.width > 0 ? box.size.width > 0 : box.size.width >= 0) &&
                          (size.height > 0 ? box.size.height > 0 : box.size.height >= 0);
    auto coloured = as<ColorNode>(node);
    // A fully transparent node is left out, but its children have been listed already.
    if (isInside && (!coloured || coloured->getDisplayedOpacity() > 0)) seen.push_back({node, box});
}

std::vector<Stage::Seen> Stage::inSight() const {
    std::vector<Seen> seen;
    if (scene()) collect(scene(), Rect({}, Director::shared().getWinSize()), seen);
    return seen;
}

std::optional<Stage::Seen> Stage::look(std::string_view target, const Node* within) const {
    // Several nodes may bear the same name from a layout, for example in the rows of a list.
    const auto named = m_named.equal_range(target);
    for (const Seen& seen : inSight()) {
        if (within && !isWithin(seen.node, within)) continue;
        auto isThis = [&](const auto& entry) { return entry.second.get() == seen.node; };
        if (shows(seen.node, target) || std::any_of(named.first, named.second, isThis)) return seen;
    }
    return {};
}

Node* Stage::find(std::string_view target) const {
    auto seen = look(target);
    return seen ? seen->node : nullptr;
}

void Stage::tap(const std::optional<Seen>& seen, std::string_view target) {
    // The box is already cut to the visible part, so a node half out of sight is touched where it
    // can be seen.
    if (seen) return tap(seen->box.center().x, seen->box.center().y);
    ADD_FAILURE() << "no \"" << target << "\" among " << testing::PrintToString(texts());
}

void Stage::tap(std::string_view target) {
    tap(look(target), target);
}

void Stage::tapInRow(std::string_view row, std::string_view target) {
    // Finds the row by something it shows, climbs to the enclosing cell and then searches that
    // cell alone. If there is no such cell, the failure names the row and not the target.
    Node* cell = find(row);
    while (cell && !as<TableCell>(cell)) cell = cell->getParent();
    if (!cell) return tap(std::nullopt, row);
    tap(look(target, cell), target);
}

std::vector<std::string> Stage::texts() const {
    std::vector<std::string> texts;
    for (const Seen& seen : inSight())
        if (auto text = as<HasText>(seen.node); text && !text->getString().empty())
            texts.push_back(text->getString());
    return texts;
}

void Stage::drag(Point from, Point to, float seconds) {
    press(from.x, from.y);
    int frames = framesIn(seconds);
    for (int i = 1; i <= frames; ++i) {
        // Four frames from x = 0 to x = 100 move to 25, 50, 75 and 100, so the release happens
        // where the last move ended.
        Point at = from + (to - from) * (float(i) / float(frames));
        move(at.x, at.y);
    }
    release(to.x, to.y);
}

std::vector<uint8_t> Stage::drawPixels() {
    Renderer::shared().setRasterising(true);
    // Passes zero as the time, so that taking a picture does not move the scene on.
    frame(0);
    Renderer::shared().setRasterising(false);
    return surface->readPixels();
}

Color4 Stage::pixel(float x, float y) {
    auto pixels = drawPixels();
    Point at = toWindow(x, y);
    int column = std::clamp(int(at.x), 0, surface->width() - 1);
    // A row includes its edge with the larger y: 10.5 and 11 both fall into row 10. At 0 the
    // result would be -1, which the clamp corrects.
    int row = std::clamp(int(std::ceil(at.y)) - 1, 0, surface->height() - 1);
    // The rows lie one after another with four bytes to a pixel.
    const uint8_t* p = &pixels[size_t(row * surface->width() + column) * 4];
    return {p[0], p[1], p[2], p[3]};
}

void Stage::savePicture(const std::string& path) {
    auto image = Ref<Image>::adopt(new Image);
    image->initWithPixels(surface->width(), surface->height(), drawPixels(), true);
    image->saveToFile(path);
}
