#pragma once

#include <cstdint>

/// When the server last told a thing, for as long as that may count. Once the registry drops what the server
/// has sent, nothing that came before is known any more.
///
///     void RankModel::fetch() {
///         if (!m_listTime.isWithin(600)) gameServer()->getRanks();
///     }
class AnswerTime {
public:
    /// The answer has come: just now, unless it names its time.
    void note(uint32_t time = 0);
    void forget() { m_time = 0; }
    /// Makes all that is noted anywhere old.
    static void forgetAll() { ++s_epoch; }

    bool isKnown() const { return m_time && m_epoch == s_epoch; }
    /// In seconds; endless when it is not known.
    uint32_t getAge() const;
    /// It is known and not older than that.
    bool isWithin(uint32_t seconds) const { return getAge() <= seconds; }
    bool isOfToday() const;
    /// It is known and has come since that moment, which is not in the future.
    bool isSince(uint32_t moment) const { return isKnown() && m_time >= moment; }
    /// On the server's clock; 0 when it is not known.
    uint32_t get() const { return isKnown() ? m_time : 0; }

private:
    static inline unsigned s_epoch = 0;
    uint32_t m_time = 0;
    unsigned m_epoch = 0;
};
