/*
 * Wraps longer calls to managers and models in free functions that keep no state of their own. The
 * time helpers build on serverTime, so secondsUntil(todayAt(20)) counts down to eight in the
 * evening of the server's day and is 0 for the rest of it. playSfx only posts an event, which
 * SoundManager listens for.
 */
#include "managers/Shortcuts.h"

#include "core/EventCenter.h"
#include "core/Values.h"
#include "files/Settings.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/PlatformManager.h"
#include "managers/ResourceManager.h"
#include "managers/SoundManager.h"
#include "managers/TipsManager.h"
#include "model/user/UserModel.h"
#include "utils/TimeUtil.h"

std::string shortAmount(int64_t amount, int64_t limit) {
    // With the default limit 99999 stays as it is, while 123456 becomes 12 with the word and
    // -123456 becomes -12, as the division cuts towards zero.
    if (amount >= -limit && amount <= limit) return std::to_string(amount);
    return std::to_string(amount / 10'000) + tr("TenThousand");
}

void tipText(std::string_view text) {
    BaseTips::alert(text);
}

ResourceManager* resources() {
    return ResourceManager::sharedResourceManager();
}

SoundManager* soundManager() {
    return SoundManager::sharedSoundManager();
}

void playSfx(std::string_view name) {
    eng::EventCenter::shared().post("play sfx", eng::String::create(name));
}

bool lacksPoints(uint64_t price) {
    const user_zelk::UserInfo* player = models()->getUserModel()->getUserInfo();
    // An absent player counts as having too few.
    const bool lacks = !player || player->getPoints() < price;
    if (lacks) postToGame("not enough point");
    return lacks;
}

uint32_t serverTime() {
    return GameManager::sharedGameManager()->getServerTime();
}

uint32_t todayAt(int hour, int minute, int second) {
    return TimeUtil::getTimeToday(serverTime(), hour, minute, second);
}

uint32_t secondsUntil(uint32_t time) {
    const uint32_t now = serverTime();
    // Both times are unsigned, so without the check a past one would wrap to a huge number.
    return time > now ? time - now : 0;
}

std::string accountKey(std::string_view name) {
    return eng::format("%s_%s_%d", name, publisher()->getUserId(),
                       eng::Settings::shared().getInt("KEY_SERVERID", -1));
}
