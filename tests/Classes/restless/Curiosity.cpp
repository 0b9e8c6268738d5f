/*
 * Weighs targets by wear, which touches raise and the promise of untouched buttons lowers, and
 * picks the least worn with some chance. Each call first puts down what has changed since the
 * previous call to the target chosen then, and only afterwards weighs the new ones. Both steps
 * share one memory per name; pointers to it stay valid because a std::map never moves its entries.
 */
#include "restless/Curiosity.h"

#include <algorithm>

namespace {

/// A touch in vain counts as so many more.
constexpr unsigned kInVain = 2;
/// Most surfaces only hold other things.
constexpr float kSurfaceWear = 5;
/// He is sent there often enough.
constexpr float kHubWear = 6;

}  // namespace

std::optional<Target> Curiosity::choose(const std::vector<Target>& targets, unsigned requests) {
    learn(targets, requests);
    const Target* chosen = nullptr;
    float least = 0;
    for (const Target& target : targets) {
        const float wear = wearOf(target) * m_dice.between(1, 2);
        if (chosen && wear >= least) continue;
        chosen = &target;
        least = wear;
    }
    if (!chosen) return {};
    m_last = &m_known[chosen->name];
    ++m_last->touches;
    m_last->promise = 0;
    return *chosen;
}

void Curiosity::learn(const std::vector<Target>& targets, unsigned requests) {
    std::set<std::string> view;
    unsigned untouched = 0;
    for (const Target& target : targets) {
        const bool hasCome = view.insert(target.name).second && !m_lastView.contains(target.name);
        if (hasCome && target.kind == Target::kButton && m_known[target.name].touches == 0) ++untouched;
    }
    const bool isOnHub = std::ranges::any_of(targets, &Target::isOnHub);
    // Cleared before the last touch joins, so one that opens a menu on the hub still earns its
    // promise.
    if (isOnHub) m_way.clear();
    if (m_last) {
        const bool showsMore = !std::ranges::includes(m_lastView, view);
        if (showsMore) m_way.insert(m_last);
        if (view == m_lastView && requests == m_requests) m_last->touches += kInVain;
        // But for the hub's own menus.
        m_last->endsOnHub = isOnHub && !(m_wasOnHub && showsMore);
    }
    for (Memory* step : m_way) step->promise = std::max(step->promise, untouched);
    m_last = nullptr;
    m_lastView = std::move(view);
    m_wasOnHub = isOnHub;
    m_requests = requests;
}

float Curiosity::wearOf(const Target& target) {
    const Memory& memory = m_known[target.name];
    // One touch that revealed three untouched buttons gives 1.5 / 4 = 0.375, less than the 0.5 of
    // something never touched. Without the half, all untouched targets would weigh 0 and the
    // factors below would do nothing.
    float wear = (float(memory.touches) + 0.5f) / float(1 + memory.promise);
    if (memory.endsOnHub) wear *= kHubWear;
    return target.kind == Target::kSurface ? wear * kSurfaceWear : wear;
}
