#include "support/ServerClock.h"

#include <algorithm>
#include <atomic>
#include <cmath>

#include "common/Stage.h"
#include "core/Clock.h"
#include "managers/GameManager.h"

using namespace std::chrono;

namespace {

/// By which the device's clock is ahead of the server's, as a player's may be.
constexpr microseconds kLead = 700ms;

std::atomic<unsigned> currentSecond;

void holdAt(microseconds time) {
    eng::holdDeviceTime(time + kLead);
    currentSecond = unsigned(floor<seconds>(time).count());
}

}  // namespace

void ServerClock::hold(unsigned time) {
    holdAt(seconds(time));
}

void ServerClock::set(unsigned time) {
    hold(time);
    Json::Value answer;
    answer["code"] = "0000";
    answer["ts"] = time;
    GameManager::sharedGameManager()->onSyncTime({}, answer);
}

unsigned ServerClock::now() {
    return currentSecond;
}

void ServerClock::advance(double time) {
    holdAt(eng::deviceTime() - kLead + microseconds(std::llround(time * 1e6)));
}

void ServerClock::pass(Stage& stage, double time, const std::function<void()>& afterFrame) {
    const microseconds start = eng::deviceTime() - kLead, length(std::llround(time * 1e6));
    const int frames = int(std::clamp(std::ceil(time * 10), 1.0, 100.0));
    // What has just begun counts its time from the next frame on.
    stage.frame(0);
    for (int frame = 1; frame <= frames; ++frame) {
        holdAt(start + length * frame / frames);
        // A little more, or the sum of the parts may stay below a timer's whole.
        stage.frame(float(time / frames * 1.00001));
        if (afterFrame) afterFrame();
    }
}

void ServerClock::release() {
    eng::holdDeviceTime({});
}

std::string ServerClock::answer(const std::string& code, const std::string& data) {
    return R"({"code":")" + code + R"(","data":)" + data + R"(,"ts":)" + std::to_string(now()) + "}";
}
