/*
 * Passes requests for device data and phone functions on to the Java side, nearly all through
 * ZelkHelper; only the device id is fetched by a direct JNI call. Nothing is kept between calls
 * except the version name.
 */
#include "utils/SystemUtil.h"

#include "core/Log.h"
#include "utils/ZelkHelper.h"

std::string SystemUtil::getUDID() {
    return eng::Jni::callStatic<std::string>("zelk/plugin/AccountWrapper", "getDeviceId",
                                             "()Ljava/lang/String;");
}

std::string SystemUtil::getDeviceInfo() {
    return ZelkHelper::getDeviceInfo();
}

std::string SystemUtil::getVersion() {
    // Kept for the life of the process once it is filled. An empty answer is not kept, so the next
    // call asks again.
    static std::string version;
    eng::log("in jstring2string--m_sVersionName: %s", version.c_str());
    if (version.empty()) {
        version = ZelkHelper::getVerSionName();
        eng::log("out jstring2string:%s", version.c_str());
    }
    return version;
}

int SystemUtil::getNetworkStatus() {
    return ZelkHelper::getNetworkType();
}
double SystemUtil::availableMemory() {
    return ZelkHelper::getAvailMemory();
}
double SystemUtil::usedMemory() {
    return ZelkHelper::getUseMemory();
}
double SystemUtil::getTotalMemory() {
    return ZelkHelper::getTotalMemory();
}

bool SystemUtil::isNBDevice() {
    double total = getTotalMemory();
    // Exactly 1024 does not count as strong yet.
    bool isStrong = total > 1024;
    eng::log("isNBDevice--totalMem: %.2f, isNb:%d", total, isStrong);
    return isStrong;
}

void SystemUtil::setIdleTimerDisabled(bool disabled) {
    ZelkHelper::setScreenLock(disabled);
}

void SystemUtil::fullScreen(bool on) {
    eng::log("enter fullScreen--%d", on);
    ZelkHelper::fullScreen(on);
}

void SystemUtil::sendLocalNotification(std::string_view text, double seconds) {
    // Only a view without data is dropped, such as a default-constructed one; an empty string
    // literal has data and is passed on.
    if (text.data()) ZelkHelper::customizeNotification(text, seconds);
}

void SystemUtil::cancelNotification() {
    ZelkHelper::cancelNotificationTask();
}

void SystemUtil::openURL(std::string_view url) {
    if (url.data()) ZelkHelper::openUrl(url);
}

// Opens the address like any other; the second argument is ignored.
void SystemUtil::updateGame(std::string_view url, std::string_view) {
    openURL(url);
}

bool SystemUtil::copyStringToPasteboard(const std::string& text) {
    eng::log("enter copyStringToPasteboard--%s", text.c_str());
    ZelkHelper::copyStringToClipBoard(text);
    return true;
}

void SystemUtil::quitGame() {
    ZelkHelper::quitGame();
}
