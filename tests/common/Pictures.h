#pragma once

#include <string>
#include <vector>

#include "core/Geometry.h"
#include "graphics/Image.h"
#include "graphics/TextureCache.h"

/// Makes a picture of one colour that every node finds under this name, as if there were such a file.
inline void addPicture(const std::string& name, int width, int height, eng::Color4 color = {}) {
    std::vector<uint8_t> pixels;
    for (int i = 0; i < width * height; ++i)
        pixels.insert(pixels.end(), {color.r, color.g, color.b, color.a});
    auto image = eng::make<eng::Image>();
    image->initWithPixels(width, height, std::move(pixels), true);
    eng::TextureCache::shared().remove(name);
    eng::TextureCache::shared().add(image, name);
}
