#pragma once

#include <string>
#include <string_view>

/// What only the phone's application can do or tell. Without it every answer is empty or 0.
class SystemUtil {
public:
    static std::string getUDID();
    static std::string getDeviceInfo();
    /// The version name of the application; asked for once.
    static std::string getVersion();
    /// 2 is mobile data.
    static int getNetworkStatus();
    static double availableMemory();
    static double usedMemory();
    static double getTotalMemory();
    /// A strong device, which gets textures in full colour.
    static bool isNBDevice();

    /// True keeps the screen on.
    static void setIdleTimerDisabled(bool disabled);
    static void fullScreen(bool on);
    static void sendLocalNotification(std::string_view text, double seconds);
    static void cancelNotification();
    /// Outside the game.
    static void openURL(std::string_view url);
    static void updateGame(std::string_view url, std::string_view = {});
    static bool copyStringToPasteboard(const std::string& text);
    static void quitGame();

    // Nothing to do on this platform.
    static bool addSkipBackupAttributeToItemAtPath(std::string_view) { return true; }
    static bool isFileSkipedBackUp(std::string_view) { return true; }
    static void hideMouseCursor() {}
};
