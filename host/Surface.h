#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

/// A place to draw with OpenGL ES 2.0, with depth and stencil buffers. Its context is current on the thread
/// that made it.
class Surface {
public:
    /// Off screen, without any display. Null, with a line on the error output, when it cannot be made.
    static std::unique_ptr<Surface> headless(int width, int height);
    /// In a window. SDL's video system is started when needed; its events are the caller's.
    static std::unique_ptr<Surface> window(int width, int height, const std::string& title);
    virtual ~Surface() = default;

    /// In pixels; a window may change it at any time.
    virtual int width() const = 0;
    virtual int height() const = 0;
    /// Shows what was drawn.
    virtual void swap() = 0;
    /// What was drawn since the last swap: RGBA, rows from the top.
    std::vector<uint8_t> readPixels() const;
};
