/*
 * Draws the running scene once more into an off-screen canvas of the window's size, truncated to
 * whole pixels, and reads that back as an image.
 */
#include "utils/SceneUtil.h"

#include "graphics/Image.h"
#include "graphics/RenderTexture.h"
#include "scene/Director.h"

using namespace eng;

Image* SceneUtil::printScreen() {
    Size window = Director::shared().getWinSize();
    Scene* scene = Director::shared().getRunningScene();
    auto canvas = RenderTexture::create(int(window.width), int(window.height));
    if (!canvas || !scene) return nullptr;
    canvas->begin();
    scene->visit();
    canvas->end();
    return canvas->readImage();
}
