// Short names for what models and screens call all the time, beside `models()` and `gameServer()`.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "utils/Lang.h"
#include "utils/Notification.h"

class ResourceManager;
class SoundManager;

// --- texts ---

/// The localised text of a key, with its placeholders filled: `tr("BuyTimes", times)`.
template <class Key, class... Args>
std::string tr(const Key& key, const Args&... args) {
    return Lang::getLocalString(key, args...);
}

/// Above `limit`, an amount in whole ten thousands with the word for them.
std::string shortAmount(int64_t amount, int64_t limit = 99'999);

/// Shows a short message over everything else.
void tipText(std::string_view text);
/// The same for a localised one: `tip("LevelNotEnough", level)`.
template <class Key, class... Args>
void tip(const Key& key, const Args&... args) {
    tipText(tr(key, args...));
}

// --- pictures and sound ---

ResourceManager* resources();
SoundManager* soundManager();
/// Posts "play sfx" with the name of an effect.
void playSfx(std::string_view name);

// --- what concerns the whole game ---

inline NotificationCenter* gameCenter() {
    return NotificationCenter::sharedNotificationCenter();
}
inline void postToGame(std::string_view name, eng::Object* object = nullptr) {
    gameCenter()->postNotification(name, object);
}

/// Whether the player has fewer points than that; if so, the prompt to recharge opens.
bool lacksPoints(uint64_t price);

// --- the server's clock, in seconds since 1970 ---

uint32_t serverTime();
/// When the server's day reaches, or has reached, that time.
uint32_t todayAt(int hour, int minute = 0, int second = 0);
/// 0 once the time has come.
uint32_t secondsUntil(uint32_t time);

// --- settings ---

/// The key under which a setting is kept for the present account on the present server.
std::string accountKey(std::string_view name);
