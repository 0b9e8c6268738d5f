#pragma once

#include <SDL.h>

#include <memory>
#include <optional>
#include <string>

#include "Game.h"
#include "Surface.h"
#include "TypedText.h"

/// Runs the game in a window. The mouse is the finger, Escape the back key. A text that the game asks for
/// stands in its field while it is typed; Return takes it, Escape leaves it as it was.
class Window {
public:
    static constexpr const char* kTitle = "Game";

    Window(JNIEnv* env, Game& game, Surface& surface);
    void run();

    // Called by the Java side.
    void editText(const std::string& text, const TextField& field);
    SDL_Window* handle() const { return m_window; }

private:
    void handle(const SDL_Event& event);
    void pressKey(SDL_Keycode key);
    void typeText(const char* text);
    void typeKey(SDL_Keycode key);
    void finishEditText(const std::string& text);
    void touch(void (Game::*call)(float, float), int x, int y);
    void setPaused(bool paused);

    Game& m_game;
    Surface& m_surface;
    SDL_Window* m_window;
    std::optional<std::string> m_text;
    std::string m_oldText, m_lastTyped;
    /// What the game suggests is chosen as a whole at first: the next key replaces it.
    bool m_isChosen = false;
    TextField m_field;
    TypedText m_typed;
    bool m_open = true;
    bool m_paused = false;
};
