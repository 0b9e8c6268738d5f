#pragma once

#include <jni.h>

#include <string>

/// The game as the phone's application drives it: through the Java renderer, all on the thread that draws.
class Game {
public:
    static constexpr int kBackKey = 4;
    static constexpr int kMenuKey = 82;

    /// Loads the game's library.
    explicit Game(JNIEnv* env);

    /// The folders of the shipped resources and of the files that the game writes.
    void setPaths(const std::string& resources, const std::string& writable);
    /// The surface to draw on exists.
    void init(int width, int height) { call("nativeInit", "(II)V", width, height); }
    /// False once the game has ended itself.
    bool drawFrame();

    // In pixels from the surface's upper left corner.
    void touchBegan(float x, float y) { touch("nativeTouchesBegin", x, y); }
    void touchMoved(float x, float y) { touch("nativeTouchesMoved", x, y); }
    void touchEnded(float x, float y) { touch("nativeTouchesEnd", x, y); }
    void keyDown(int key) { call("nativeKeyDown", "(I)V", key); }
    void pause() { call("nativeOnPause", "()V"); }
    void resume() { call("nativeOnResume", "()V"); }

    /// The answer of the open text dialog.
    void finishEditText(const std::string& text);
    /// The answer of all text dialogs while there is no window to type in.
    void setTypedText(const std::string& text);

private:
    template <class... Args>
    void call(const char* method, const char* signature, Args... args) {
        m_env->CallStaticVoidMethod(m_renderer, m_env->GetStaticMethodID(m_renderer, method, signature),
                                    args...);
        reportException();
    }
    void touch(const char* method, float x, float y) { call(method, "(IFF)V", 0, x, y); }
    jclass findClass(const char* name);
    jstring toJava(const std::string& text);
    void reportException();

    JNIEnv* m_env;
    jclass m_renderer;
};
