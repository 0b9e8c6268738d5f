/*
 * Checks that the allocations of a post depend on the observers it reaches, not on all that are
 * registered. Two centers with 10 matching observers each, one among 1,000, must cost the same.
 */
#include <string>

#include "Comparison.h"
#include "core/Array.h"
#include "utils/Notification.h"

namespace {

struct Listener : eng::Object {
    void onPost() { ++count; }
    size_t count = 0;
};

/// Posts to 10 of so many observers.
std::function<void()> post(int observers) {
    auto center = eng::make<NotificationCenter>();
    center->init();
    auto listeners = eng::Array::create();
    for (int i = 0; i < observers; ++i) {
        auto listener = eng::make<Listener>();
        listeners->add(listener);
        center->addObserver(listener, &Listener::onPost, i < 10 ? "wanted" : "other");
    }
    // The closure holds references to the center and the listeners, so both last as long as the
    // measured side.
    return
        [center = eng::Ref(center), listeners = eng::Ref(listeners)] { center->postNotification("wanted"); };
}

const Comparison allocations(
    "allocations of a post to 10 of 1,000 observers / to 10 of 10", 1,
    [] {
        return Sides{post(1000), post(10)};
    },
    Comparison::Cost::Allocations);

}  // namespace
