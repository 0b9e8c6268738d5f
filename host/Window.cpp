/*
 * Turns SDL's events into calls of the game and serves the requests of the Java side, which come
 * in through native functions and reach the window by s_current. In run a frame is drawn, the text
 * being typed is laid over it, and the surface is swapped. Whether m_text holds a value decides
 * where keys go: to the text or to the game. editText sets it; finishEditText clears it and hands
 * the game the answer.
 */
#include "Window.h"

#include <iterator>
#include <utility>

#include "FramePace.h"

namespace {

// The native functions are static and get no window from JNI, so the constructor leaves it here.
// It must live as long as Java may call them.
Window* s_current;

std::string toText(JNIEnv* env, jstring text) {
    // As bytes: JNI's own text calls know no UTF-8 beyond the basic plane.
    jmethodID method = env->GetMethodID(env->GetObjectClass(text), "getBytes", "(Ljava/lang/String;)[B");
    auto bytes = static_cast<jbyteArray>(env->CallObjectMethod(text, method, env->NewStringUTF("UTF-8")));
    std::string result(size_t(env->GetArrayLength(bytes)), '\0');
    // This copies the bytes, so there is no array to release; the local references end when the
    // native method returns to Java.
    env->GetByteArrayRegion(bytes, 0, jsize(result.size()), reinterpret_cast<jbyte*>(result.data()));
    return result;
}

void editText(JNIEnv* env, jclass, jstring text, jint x, jint y, jint width, jint height, jint fontSize,
              jint color, jboolean isSecret) {
    s_current->editText(toText(env, text),
                        {x, y, width, height, fontSize, uint32_t(color), isSecret != JNI_FALSE});
}

void copyText(JNIEnv* env, jclass, jstring text) {
    SDL_SetClipboardText(toText(env, text).c_str());
}

void showFullScreen(JNIEnv*, jclass, jboolean on) {
    SDL_SetWindowFullscreen(s_current->handle(), on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void keepScreenOn(JNIEnv*, jclass, jboolean on) {
    on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void showAlert(JNIEnv* env, jclass, jstring title, jstring message) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, toText(env, title).c_str(),
                             toText(env, message).c_str(), s_current->handle());
}

// Nothing checks the signature against the function, so both must be changed together: "IIIIIIZ"
// stands for editText's six jint and its jboolean.
template <class Function>
JNINativeMethod native(const char* name, const char* signature, Function* function) {
    return {const_cast<char*>(name), const_cast<char*>(signature), reinterpret_cast<void*>(function)};
}

}  // namespace

// Takes the window whose OpenGL context is current, so the surface has to be made before.
Window::Window(JNIEnv* env, Game& game, Surface& surface)
    : m_game(game), m_surface(surface), m_window(SDL_GL_GetCurrentWindow()) {
    s_current = this;
    // The plain name editText would mean the member function in here, hence the `::`.
    const JNINativeMethod natives[] = {
        native("editText", "(Ljava/lang/String;IIIIIIZ)V", ::editText),
        native("copyText", "(Ljava/lang/String;)V", copyText),
        native("showFullScreen", "(Z)V", showFullScreen),
        native("keepScreenOn", "(Z)V", keepScreenOn),
        native("showAlert", "(Ljava/lang/String;Ljava/lang/String;)V", showAlert),
    };
    jclass desktop = env->FindClass("zelk/lib/Desktop");
    env->RegisterNatives(desktop, natives, jint(std::size(natives)));
    env->SetStaticBooleanField(desktop, env->GetStaticFieldID(desktop, "hasWindow", "Z"), JNI_TRUE);
}

void Window::run() {
    // Text input is to be on only between editText and finishEditText.
    SDL_StopTextInput();
    FramePace pace;
    while (m_open) {
        SDL_Event event;
        // Nothing is drawn while the window is hidden, so wait for its return.
        if (m_paused && SDL_WaitEvent(&event)) handle(event);
        while (SDL_PollEvent(&event)) handle(event);
        if (m_paused) continue;
        if (!m_game.drawFrame()) return;
        if (m_text) m_typed.draw(*m_text, m_field, m_isChosen);
        m_surface.swap();
        pace.wait();
    }
    // Reached after SDL_QUIT. If the window was hidden, the game is paused already and is not told
    // twice.
    setPaused(true);
}

void Window::handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            m_open = false;
            break;
        case SDL_MOUSEBUTTONDOWN:
            // The game gets its answer before the touch that ended the typing.
            if (m_text) finishEditText(*m_text);
            if (event.button.button == SDL_BUTTON_LEFT)
                touch(&Game::touchBegan, event.button.x, event.button.y);
            break;
        case SDL_MOUSEMOTION:
            if (event.motion.state & SDL_BUTTON_LMASK)
                touch(&Game::touchMoved, event.motion.x, event.motion.y);
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                touch(&Game::touchEnded, event.button.x, event.button.y);
            break;
        case SDL_TEXTINPUT:
            if (m_text) typeText(event.text.text);
            break;
        case SDL_KEYDOWN:
            // While a text is typed the game hears of no key, so Escape then gives up the text and
            // is not the back key.
            m_text ? typeKey(event.key.keysym.sym) : pressKey(event.key.keysym.sym);
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) setPaused(true);
            if (event.window.event == SDL_WINDOWEVENT_RESTORED) setPaused(false);
            break;
    }
}

void Window::touch(void (Game::*call)(float, float), int x, int y) {
    // The window may count in other units than the pixels of its surface.
    int width = 1, height = 1;
    // In a window 320 wide with a surface of 640, x = 100 becomes 200.
    SDL_GetWindowSize(m_window, &width, &height);
    (m_game.*call)(float(x) * float(m_surface.width()) / float(width),
                   float(y) * float(m_surface.height()) / float(height));
}

void Window::pressKey(SDL_Keycode key) {
    if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) m_game.keyDown(Game::kBackKey);
    if (key == SDLK_MENU) m_game.keyDown(Game::kMenuKey);
}

void Window::editText(const std::string& text, const TextField& field) {
    m_text = m_oldText = text;
    m_field = field;
    // A text that the player typed himself comes back with the cursor behind it, to be continued;
    // another one is chosen, to be replaced.
    m_isChosen = !text.empty() && text != m_lastTyped;
    SDL_StartTextInput();
}

void Window::typeText(const char* text) {
    // The flag falls with the first input, so only that one replaces the text. Backspace uses this
    // with an empty text to clear it all.
    if (std::exchange(m_isChosen, false)) m_text->clear();
    *m_text += text;
}

void Window::typeKey(SDL_Keycode key) {
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) return finishEditText(*m_text);
    if (key == SDLK_ESCAPE) return finishEditText(m_oldText);
    if (key == SDLK_END || key == SDLK_RIGHT) m_isChosen = false;
    if (key != SDLK_BACKSPACE) return;
    if (m_isChosen) return typeText("");
    // A character goes with all its bytes.
    while (!m_text->empty() && (m_text->back() & 0xc0) == 0x80) m_text->pop_back();
    // Takes the first byte, or a plain ASCII character. Of "é", the bytes C3 A9, the loop has
    // taken A9 and this takes C3.
    if (!m_text->empty()) m_text->pop_back();
}

void Window::finishEditText(const std::string& text) {
    // `text` may be the content of m_text, which ends with the reset below, so it is copied first.
    const std::string answer = text;
    // A suggestion that was left unchanged does not count as typed and will be chosen again next
    // time.
    if (answer != m_oldText) m_lastTyped = answer;
    m_text.reset();
    SDL_StopTextInput();
    // Comes last: should the game ask for another text within this call, its new m_text is not
    // cleared.
    m_game.finishEditText(answer);
}

void Window::setPaused(bool paused) {
    if (m_paused == paused) return;
    m_paused = paused;
    paused ? m_game.pause() : m_game.resume();
}
