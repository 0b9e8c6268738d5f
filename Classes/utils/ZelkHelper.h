/*
 * Forwards each call to a static Java method through `call`, which fixes the class and leaves the
 * method name, signature and arguments to the caller. JNI looks methods up by name and signature
 * at run time, so the C++ compiler notices no mismatch: a change on the Java side must be repeated
 * here.
 */
#pragma once

#include <string>
#include <string_view>

#include "core/Text.h"
#include "java/Jni.h"

/// The static methods of the application's Java helper class. Without it they do nothing and give 0 or
/// nothing.
class ZelkHelper {
public:
    // The device; game code asks SystemUtil for these.
    static std::string getDeviceInfo() { return call<std::string>("getDeviceInfo", "()Ljava/lang/String;"); }
    // The odd capital is part of the name that is looked up, so the string must match the Java
    // method letter for letter.
    static std::string getVerSionName() {
        return call<std::string>("getVerSionName", "()Ljava/lang/String;");
    }
    static int getNetworkType() { return call<int>("getNetworkType", "()I"); }
    static double getAvailMemory() { return call<double>("getAvailMemory", "()D"); }
    static double getUseMemory() { return call<double>("getUseMemory", "()D"); }
    static double getTotalMemory() { return call<double>("getTotalMemory", "()D"); }
    static void setScreenLock(bool on) { call("setScreenLock", "(Z)V", on); }
    // In a signature the parameters stand in brackets and the result after them: here a string and
    // a double (`D`), with no result (`V`). `Z` is a boolean and `I` an int.
    static void customizeNotification(std::string_view text, double seconds) {
        call("customizeNotification", "(Ljava/lang/String;D)V", text, seconds);
    }
    static void cancelNotificationTask() { call("cancelNotificationTask", "()V"); }
    static void openUrl(std::string_view url) { call("openUrl", "(Ljava/lang/String;)V", url); }
    static void copyStringToClipBoard(std::string_view text) {
        call("copyStringToClipBoard", "(Ljava/lang/String;)V", text);
    }
    static void fullScreen(bool on) { call("fullScreen", "(Z)V", on); }
    static void quitGame() { call("quitGame", "()V"); }

    /// Above everything, until the player has read it. Of a long message only the start is shown.
    static void showAlert(std::string_view title, std::string_view message) {
        constexpr size_t kMostCharacters = 200;
        call("showAlert", "(Ljava/lang/String;Ljava/lang/String;)V", title,
             eng::cutCharacters(message, kMostCharacters));
    }

    // Videos and web pages.
    static void playVideo(std::string_view path) { call("playVideo", "(Ljava/lang/String;)V", path); }
    static void finishVideoEnforce() { call("finishVideoEnforce", "()V"); }
    static void displayWebView(int x, int y, int width, int height) {
        call("displayWebView", "(IIII)V", x, y, width, height);
    }
    static void updateURL(std::string_view url) { call("updateURL", "(Ljava/lang/String;)V", url); }
    static void removeWebView() { call("removeWebView", "()V"); }

private:
    // `R` must agree with the result type in the signature; left out, it is void. JNI wants the
    // class name with slashes, not dots.
    template <class R = void, class... Args>
    static R call(const char* method, const char* signature, const Args&... args) {
        return eng::Jni::callStatic<R>("zelk/lib/ZelkHelper", method, signature, args...);
    }
};
