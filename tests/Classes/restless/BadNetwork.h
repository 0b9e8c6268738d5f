#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>

#include "net/WebConnection.h"
#include "network/HttpRequest.h"
#include "restless/Dice.h"
#include "support/Ledger.h"

/// Carries the game's requests to the servers, in their order. It refuses each action once and loses it once;
/// from then on it now and then delays, loses or refuses one. It works between the frames, so the speed of
/// the machine changes nothing.
class BadNetwork {
public:
    using Diary = std::function<void(const std::string& line)>;
    BadNetwork(unsigned seed, std::string address, Ledger& ledger, Diary diary)
        : m_dice(seed), m_address(std::move(address)), m_ledger(ledger), m_diary(std::move(diary)) {}

    void send(HttpRequest* request) {
        m_waiting.emplace_back(request);
        ++m_sent;
    }
    unsigned countSent() const { return m_sent; }
    /// Before each frame, in which at most one answer then arrives.
    void work();
    bool isIdle() const { return m_waiting.empty(); }
    /// A sound network does none of those things.
    void setSound(bool sound) { m_isSound = sound; }

private:
    enum Fault { kNone, kRefusal, kLoss };
    static constexpr Fault kFirstFaults[] = {kRefusal, kLoss};
    Fault nextFault(const std::string& name, bool isAction);
    eng::WebAnswer answer(const HttpRequest& request);
    eng::WebAnswer askServers(const std::string& path);

    Dice m_dice;
    std::string m_address;
    Ledger& m_ledger;
    Diary m_diary;
    eng::WebConnection m_connection;
    std::deque<eng::Ref<HttpRequest>> m_waiting;
    /// How many of the first faults each action has met.
    std::map<std::string, unsigned> m_faults;
    unsigned m_sent = 0;
    bool m_isSound = false;
};
