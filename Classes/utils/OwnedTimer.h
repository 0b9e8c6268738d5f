#pragma once

#include <cstdint>
#include <span>

#include "core/Callback.h"

class TimerUtil;

/// A timer on the server's clock as a member of the object that it calls. Unlike a function given to
/// `timers()` it does not keep that object alive, and it ends with it.
///
///     m_refreshTimer.every(600, {this, &MailModel::refresh});
class OwnedTimer {
public:
    OwnedTimer();
    ~OwnedTimer();

    // Starting replaces what was waiting.
    void once(float delay, const eng::TimerCallback& function);
    /// When the server's clock reaches that time. One that is over already only ends what was waiting.
    void at(uint32_t time, const eng::TimerCallback& function);
    /// When the server's clock reaches the next of these times.
    void atNext(std::span<const uint32_t> times, const eng::TimerCallback& function);
    /// An interval of 0 starts nothing.
    void every(float interval, const eng::TimerCallback& function);
    void cancel();
    bool isWaiting() const;

private:
    struct Relay;
    void start(const eng::TimerCallback& function, float interval, unsigned repeat, float delay);

    eng::Ref<Relay> m_relay;
    eng::WeakRef<TimerUtil> m_scheduler;
};
