/*
 * Drives the game through static Java methods over JNI. The constructor finds the renderer class,
 * has it load its library and then starts the activity; after that each call looks its method up
 * by name and signature, runs it and reports what Java threw. Texts go through `toJava`, and a
 * class that cannot be found ends the program.
 */
#include "Game.h"

#include <cstdio>
#include <cstdlib>

// `m_env` is declared before `m_renderer`, so `findClass` can already use it here. The class is
// kept as a local reference: it holds only on this thread and within the local frame it was made
// in.
Game::Game(JNIEnv* env) : m_env(env), m_renderer(findClass("zelk/lib/GameRenderer")) {
    // Asking for a method makes the renderer load the library.
    env->GetStaticMethodID(m_renderer, "drawFrame", "()Z");
    jclass activity = findClass("com/vemoras/kesucb/and/KesuTaiwan");
    env->CallStaticVoidMethod(activity, env->GetStaticMethodID(activity, "onCreate", "()V"));
    reportException();
}

jclass Game::findClass(const char* name) {
    jclass found = m_env->FindClass(name);
    if (found) return found;
    // The failed search has left an exception that says why; callers get no null from here.
    m_env->ExceptionDescribe();
    std::exit(1);
}

/// Java reads the bytes itself: JNI's own text calls know no UTF-8 beyond the basic plane.
jstring Game::toJava(const std::string& text) {
    // Lengths count bytes, not characters: U+1F600 is four bytes here and becomes two UTF-16 units
    // in the Java string.
    jbyteArray bytes = m_env->NewByteArray(jsize(text.size()));
    m_env->SetByteArrayRegion(bytes, 0, jsize(text.size()), reinterpret_cast<const jbyte*>(text.data()));
    jclass type = findClass("java/lang/String");
    jmethodID make = m_env->GetMethodID(type, "<init>", "([BLjava/lang/String;)V");
    return static_cast<jstring>(m_env->NewObject(type, make, bytes, m_env->NewStringUTF("UTF-8")));
}

void Game::reportException() {
    // Most JNI calls are not allowed while an exception is pending, so it is printed and cleared,
    // and the game goes on.
    if (!m_env->ExceptionCheck()) return;
    m_env->ExceptionDescribe();
    m_env->ExceptionClear();
}

void Game::setPaths(const std::string& resources, const std::string& writable) {
    call("nativeSetPaths", "(Ljava/lang/String;Ljava/lang/String;)V", toJava(resources), toJava(writable));
}

bool Game::drawFrame() {
    const bool running =
        m_env->CallStaticBooleanMethod(m_renderer, m_env->GetStaticMethodID(m_renderer, "drawFrame", "()Z"));
    reportException();
    return running;
}

void Game::finishEditText(const std::string& text) {
    // The frame takes the five local references made below, one here and four in `toJava`, and
    // frees them together at the pop.
    m_env->PushLocalFrame(8);
    jclass helper = findClass("zelk/lib/ZelkHelper");
    m_env->CallStaticVoidMethod(
        helper, m_env->GetStaticMethodID(helper, "finishEditText", "(Ljava/lang/String;)V"), toJava(text));
    reportException();
    m_env->PopLocalFrame(nullptr);
}

void Game::setTypedText(const std::string& text) {
    jclass helper = findClass("zelk/lib/ZelkHelper");
    m_env->SetStaticObjectField(helper, m_env->GetStaticFieldID(helper, "typedText", "Ljava/lang/String;"),
                                toJava(text));
}
