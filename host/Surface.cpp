/*
 * Makes an OpenGL ES 2.0 context either on an EGL pbuffer or in an SDL window, behind one
 * interface. The two factory functions construct an empty surface and then run its `init`; when
 * that fails, the destructor frees whatever had been made by then. Reading pixels is shared, and
 * relies on the context being current and on the size that the surface reports.
 */
#include "Surface.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES2/gl2.h>
#include <SDL.h>

#include <algorithm>
#include <cstdio>

namespace {

class HeadlessSurface : public Surface {
public:
    ~HeadlessSurface() override {
        if (m_display == EGL_NO_DISPLAY) return;
        // What is current would only be marked for deletion, so it is let go first. This unbinds
        // whatever context is current on the thread, even that of another surface, so an old
        // surface has to be gone before the next one is made.
        eglMakeCurrent(m_display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        if (m_context != EGL_NO_CONTEXT) eglDestroyContext(m_display, m_context);
        if (m_surface != EGL_NO_SURFACE) eglDestroySurface(m_display, m_surface);
        // The display itself stays open: the next surface is made at once, and the driver stays loaded.
    }

    bool init(int width, int height) {
        m_width = width;
        m_height = height;
        m_display = openDisplay();
        if (!eglInitialize(m_display, nullptr, nullptr) || !eglBindAPI(EGL_OPENGL_ES_API)) return false;

        // Pairs of name and value, closed by EGL_NONE. The sizes are lower bounds: a configuration
        // with a 24-bit depth buffer fits too.
        const EGLint wanted[] = {EGL_SURFACE_TYPE,
                                 EGL_PBUFFER_BIT,
                                 EGL_RENDERABLE_TYPE,
                                 EGL_OPENGL_ES2_BIT,
                                 EGL_RED_SIZE,
                                 8,
                                 EGL_GREEN_SIZE,
                                 8,
                                 EGL_BLUE_SIZE,
                                 8,
                                 EGL_ALPHA_SIZE,
                                 8,
                                 EGL_DEPTH_SIZE,
                                 16,
                                 EGL_STENCIL_SIZE,
                                 8,
                                 EGL_NONE};
        EGLConfig config;
        EGLint found = 0;
        // EGL counts a search without a match as a success, so the number found has to be looked
        // at as well.
        if (!eglChooseConfig(m_display, wanted, &config, 1, &found) || found == 0) return false;

        const EGLint size[] = {EGL_WIDTH, width, EGL_HEIGHT, height, EGL_NONE};
        const EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 2, EGL_NONE};
        m_surface = eglCreatePbufferSurface(m_display, config, size);
        m_context = eglCreateContext(m_display, config, EGL_NO_CONTEXT, version);
        // Both handles are already in their fields, so when only one could be made the destructor
        // still frees it.
        return m_surface != EGL_NO_SURFACE && m_context != EGL_NO_CONTEXT &&
               eglMakeCurrent(m_display, m_surface, m_surface, m_context);
    }

    int width() const override { return m_width; }
    int height() const override { return m_height; }
    // A pbuffer has nothing to show; this waits until the drawing is done.
    void swap() override { glFinish(); }

private:
    static EGLDisplay openDisplay() {
        // The pointer is null where EGL does not offer the function. Then, or when the surfaceless
        // platform gives no display, the default display is taken.
        auto open =
            reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
        EGLDisplay display =
            open ? open(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr) : EGL_NO_DISPLAY;
        return display != EGL_NO_DISPLAY ? display : eglGetDisplay(EGL_DEFAULT_DISPLAY);
    }

    EGLDisplay m_display = EGL_NO_DISPLAY;
    EGLSurface m_surface = EGL_NO_SURFACE;
    EGLContext m_context = EGL_NO_CONTEXT;
    int m_width = 0, m_height = 0;
};

class WindowSurface : public Surface {
public:
    ~WindowSurface() override {
        // The context goes before its window, and the video system last. SDL counts the starts of
        // a subsystem, so this takes back just the one made in `init`.
        if (m_context) SDL_GL_DeleteContext(m_context);
        if (m_window) SDL_DestroyWindow(m_window);
        if (m_started) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    bool init(int width, int height, const std::string& title) {
        m_started = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
        if (!m_started) return false;
        fitToScreen(width, height);
        // SDL reads these attributes when it makes the window and the context, so they must be set
        // before both.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 16);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
        m_window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
                                    height, SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI);
        if (!m_window) return false;
        m_context = SDL_GL_CreateContext(m_window);
        if (!m_context) return false;
        // Swaps wait for the display's refresh where the driver allows it; a refusal is not
        // treated as a failure.
        SDL_GL_SetSwapInterval(1);
        return true;
    }

    // Asked anew each time and in pixels, which on a high-density screen are more than the units
    // the window was made with.
    int width() const override { return drawableSize().first; }
    int height() const override { return drawableSize().second; }
    void swap() override { SDL_GL_SwapWindow(m_window); }

private:
    /// Makes the window smaller, in proportion, when the screen has no room for it and its frame.
    static void fitToScreen(int& width, int& height) {
        SDL_Rect screen;
        if (SDL_GetDisplayUsableBounds(0, &screen) != 0) return;
        // The 1.0 keeps a window that fits from growing. For 1080 by 1920 on a usable 1920 by 1080
        // the height decides: 0.95 * 1080 / 1920 is about 0.53, which gives some 577 by 1026.
        const double scale = std::min({1.0, 0.95 * screen.w / width, 0.95 * screen.h / height});
        width = int(width * scale);
        height = int(height * scale);
    }

    std::pair<int, int> drawableSize() const {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(m_window, &width, &height);
        return {width, height};
    }

    SDL_Window* m_window = nullptr;
    SDL_GLContext m_context = nullptr;
    bool m_started = false;
};

}  // namespace

std::unique_ptr<Surface> Surface::headless(int width, int height) {
    auto surface = std::make_unique<HeadlessSurface>();
    if (surface->init(width, height)) return surface;
    // The error is fetched before the surface is destroyed, whose own EGL calls would replace it.
    // When no configuration matched, no call has failed and the code is 0x3000, EGL's success.
    std::fprintf(stderr, "no surface to draw on: EGL error 0x%04X\n", unsigned(eglGetError()));
    return nullptr;
}

std::unique_ptr<Surface> Surface::window(int width, int height, const std::string& title) {
    auto surface = std::make_unique<WindowSurface>();
    if (surface->init(width, height, title)) return surface;
    std::fprintf(stderr, "no window to draw in: %s\n", SDL_GetError());
    return nullptr;
}

std::vector<uint8_t> Surface::readPixels() const {
    const int columns = width(), rows = height();
    const size_t stride = size_t(columns) * 4;
    std::vector<uint8_t> pixels(stride * size_t(rows));
    // Rows of four-byte pixels are multiples of four, so this alignment adds no padding and
    // `stride` is exact.
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    // OpenGL gives the lowest row first, so rows are swapped in pairs from the outside in. Of five
    // rows, 0 changes with 4 and 1 with 3, and 2 stays.
    for (int top = 0, bottom = rows - 1; top < bottom; ++top, --bottom) {
        auto upper = pixels.begin() + ptrdiff_t(stride) * top;
        std::swap_ranges(upper, upper + ptrdiff_t(stride), pixels.begin() + ptrdiff_t(stride) * bottom);
    }
    return pixels;
}
