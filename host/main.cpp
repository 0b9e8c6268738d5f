/*
 * Starts the game from the command line, in a window or without a display. The surface, Java and
 * the servers come first, then the game, whose paths lead to the resources that the servers have
 * installed. With a window, Window::run keeps control until the end; without one, runHeadless
 * draws a set number of frames and may write the last as a picture. The exit status is 1 for a
 * failed start or picture and 2 for a wrong command line.
 */
#include <png.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <vector>

#include "FramePace.h"
#include "Java.h"
#include "Window.h"
#include "server/Servers.h"

namespace {

constexpr int kWidth = 640;
constexpr int kHeight = 1136;

// The finger goes down before this frame is drawn and up before the next. Frames count from 1.
struct Tap {
    int x, y, frame;
};

struct Options {
    std::string data;
    std::string moment;
    bool publisher = false;
    bool headless = false;
    int frames = 1;
    std::vector<Tap> taps;
    std::string picture;
    std::string typedText;
    // Tells an empty TEXT, which is an answer too, from a missing --type.
    bool typed = false;
};

[[noreturn]] void explain(bool wasAsked = false) {
    std::fputs(
        "usage: run [--data FOLDER] [--at \"DAY HH:MM\"] [--publisher]\n"
        "           [--headless [--frames N] [--tap X,Y@FRAME]... [--type TEXT] [--picture FILE]]\n"
        "The game and its servers keep what they write in FOLDER.\n"
        "With --at the servers' clock starts at the next such moment, as \"Sat 20:05\"; without a FOLDER\n"
        "the players then start anew each time.\n"
        "With --publisher the publisher's plug-in keeps the accounts; the settings then log out.\n"
        "Without a display the game draws N frames and writes the last one as a PNG. Taps are in pixels\n"
        "of that picture; TEXT answers the game's text dialogs.\n",
        wasAsked ? stdout : stderr);
    std::exit(wasAsked ? 0 : 2);
}

Tap readTap(const char* text) {
    Tap tap;
    int end = 0;
    // `%n` stores how far the reading came and is not counted in the 3. "10,20@3" ends at 7, on
    // the closing zero; in "10,20@3x" an x stands there, and the usage is shown.
    if (std::sscanf(text, "%d,%d@%d%n", &tap.x, &tap.y, &tap.frame, &end) != 3 || text[end]) explain();
    return tap;
}

/// Whoever has been at another time has dates to come in his records, and would wait for them ever after.
std::string defaultData(const Options& options) {
    if (options.moment.empty()) return programFolder() + "data";
    const std::string folder = programFolder() + "data-of-another-time";
    std::filesystem::remove_all(folder);
    return folder;
}

Options readOptions(int count, char** arguments) {
    Options options;
    bool needsHeadless = false;
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        if (name == "--help") explain(true);
        if (name == "--headless" || name == "--publisher") {
            (name == "--headless" ? options.headless : options.publisher) = true;
            continue;
        }
        // The options from here on take a value; one that stands last without it is an error.
        if (++i == count) explain();
        const char* value = arguments[i];
        // Apart from the folder and the moment, these options make sense only without a display.
        // Unknown names set this too, but end in explain below.
        needsHeadless |= name != "--data" && name != "--at";
        if (name == "--data")
            options.data = std::filesystem::absolute(value);
        else if (name == "--at")
            options.moment = value;
        else if (name == "--frames")
            options.frames = std::atoi(value);
        else if (name == "--tap")
            options.taps.push_back(readTap(value));
        else if (name == "--picture")
            options.picture = value;
        else if (name == "--type")
            options.typedText = value, options.typed = true;
        else
            explain();
    }
    // atoi gives 0 for a text that is no number, so that is caught here as well.
    if (options.frames < 1 || (needsHeadless && !options.headless)) explain();
    // Comes after the checks above, because defaultData may delete a folder, which a command line
    // refused there should not cause.
    if (options.data.empty()) options.data = defaultData(options);
    return options;
}

bool writePicture(const Surface& surface, const std::string& file) {
    // libpng wants the structure zeroed, with its version set, before the first call.
    png_image picture{};
    picture.version = PNG_IMAGE_VERSION;
    picture.width = png_uint_32(surface.width());
    picture.height = png_uint_32(surface.height());
    picture.format = PNG_FORMAT_RGBA;
    // A row stride of 0 means rows without gaps: 640 pixels of RGBA take 2560 bytes. The pixels
    // are a temporary that lives until the call is over.
    if (png_image_write_to_file(&picture, file.c_str(), 0, surface.readPixels().data(), 0, nullptr))
        return true;
    std::fprintf(stderr, "%s cannot be written: %s\n", file.c_str(), picture.message);
    return false;
}

/// Draws the frames at the pace of a screen, so that what moves in the game moves as far.
bool runHeadless(Game& game, Surface& surface, const Options& options) {
    FramePace pace;
    for (int frame = 1; frame <= options.frames; ++frame) {
        for (const Tap& tap : options.taps) {
            if (tap.frame == frame) game.touchBegan(float(tap.x), float(tap.y));
            // A tap at frame 5 is let go before frame 6, so the game draws one frame with the
            // finger down. With 5 frames in all it stays down.
            if (tap.frame + 1 == frame) game.touchEnded(float(tap.x), float(tap.y));
        }
        if (!game.drawFrame()) break;
        // The last frame is not swapped away, so that writePicture reads what was just drawn.
        if (frame == options.frames) break;
        surface.swap();
        pace.wait();
    }
    return options.picture.empty() || writePicture(surface, options.picture);
}

}  // namespace

int main(int count, char** arguments) {
    const Options options = readOptions(count, arguments);
    // Whoever looks at a picture does not listen.
    if (options.headless) setenv("SDL_AUDIODRIVER", "dummy", 0);
    auto surface = options.headless ? Surface::headless(kWidth, kHeight)
                                    : Surface::window(kWidth, kHeight, Window::kTitle);
    JNIEnv* env = surface ? startJava(options.publisher) : nullptr;
    if (!env) return 1;

    const std::string resources = options.data + "/installed/";
    auto servers = Servers::start(programFolder() + "resources/", options.data + "/servers/");
    if (!servers || !servers->installResources(resources)) return 1;
    // The form of the moment is checked only here, where the servers read it.
    if (!options.moment.empty() && !servers->startClockAt(options.moment)) explain();

    Game game(env);
    game.setPaths(resources, options.data + "/game/");
    if (options.typed) game.setTypedText(options.typedText);
    if (options.headless) {
        game.init(surface->width(), surface->height());
        return runHeadless(game, *surface, options) ? 0 : 1;
    }
    // Made before init, so that Java finds its native methods and hasWindow set when the game
    // begins. Without a display neither is set.
    Window window(env, game, *surface);
    game.init(surface->width(), surface->height());
    window.run();
    return 0;
}
