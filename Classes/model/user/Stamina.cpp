/*
 * Computes how an amount refills with time, from the server's last count, an interval and the
 * current second passed in by the caller. Nothing runs by itself: addIfDue has to be called in the
 * second in which a point falls due.
 */
#include "model/user/Stamina.h"
#include "utils/Saturate.h"

#include <algorithm>

namespace user_zelk {

int32_t Stamina::capWith(uint32_t capOfLevel) const {
    return saturate<int32_t>(int64_t(capOfLevel) + extraLimit);
}

void Stamina::change(int64_t by) {
    amount = int32_t(std::clamp<int64_t>(amount + by, 0, INT32_MAX));
}

bool Stamina::isRecovering(const Recovery& recovery) const {
    // The check on now keeps the unsigned subtraction in secondsToNext from wrapping, the one on
    // interval its modulo from dividing by zero.
    return updateTs != 0 && amount < recovery.cap && recovery.now >= updateTs && recovery.interval != 0;
}

uint32_t Stamina::secondsToNext(const Recovery& recovery) const {
    if (!isRecovering(recovery)) return 0;
    uint32_t elapsed = recovery.now - updateTs;
    if (elapsed == 0) return recovery.interval;
    // With an interval of 300, elapsed 1 gives 299, 299 gives 1, 300 gives 0 and 301 gives 299
    // again.
    return recovery.interval - 1 - (elapsed - 1) % recovery.interval;
}

uint32_t Stamina::secondsToFull(const Recovery& recovery) const {
    if (amount >= recovery.cap) return 0;
    // One point is covered by secondsToNext, the others take a full interval: cap 100, amount 97,
    // 20 seconds to the next and an interval of 300 give 20 + 2 * 300 = 620.
    uint64_t laterPoints = int64_t(recovery.cap) - amount - 1;
    return uint32_t(
        std::min<uint64_t>(secondsToNext(recovery) + laterPoints * recovery.interval, UINT32_MAX));
}

bool Stamina::addIfDue(const Recovery& recovery) {
    // updateTs does not move when a point is added, so m_addedTs is what stops a second call in
    // the same second from adding again.
    if (!isRecovering(recovery) || secondsToNext(recovery) != 0 || m_addedTs == recovery.now) return false;
    m_addedTs = recovery.now;
    change(1);
    return true;
}

}  // namespace user_zelk
