/*
 * Posts events by name through the shared EventCenter and counts which listeners are called, also
 * when they come and go in the middle of a post. Listeners sign off in their destructor and keep a
 * count of those alive, which shows when the center lets go of them.
 */
#include "core/EventCenter.h"

#include <gtest/gtest.h>

#include <functional>

#include "core/Values.h"

using eng::EventCenter;
using eng::Object;
using eng::Ref;

namespace {

class Listener : public Object {
public:
    explicit Listener(int& alive) : m_alive(alive) { ++m_alive; }
    ~Listener() override {
        // The center outlives the tests, so an observer that stayed registered would be called
        // after its end.
        EventCenter::shared().removeAll(this);
        --m_alive;
    }
    void onEvent(Object* object) {
        ++calls;
        last = object;
        // Lets a test change observers from inside a post.
        if (action) action();
    }
    int calls = 0;
    Object* last = nullptr;
    std::function<void()> action;

private:
    int& m_alive;
};

class EventCenterTest : public testing::Test {
protected:
    Ref<Listener> listen(const char* name) {
        auto listener = Ref<Listener>::adopt(new Listener(alive));
        center.add(listener.get(), &Listener::onEvent, name);
        return listener;
    }
    EventCenter& center = EventCenter::shared();
    int alive = 0;
};

TEST_F(EventCenterTest, CallsWhoObservesTheName) {
    auto a = listen("open"), b = listen("open"), other = listen("close");
    // Registering the same observer for the same name again must not lead to a second call.
    center.add(a.get(), &Listener::onEvent, "open");
    center.add(a.get(), &Listener::onEvent, "close");
    eng::String text("payload");

    center.post("open", &text);
    EXPECT_EQ(a->calls, 1);
    EXPECT_EQ(b->last, &text);
    EXPECT_EQ(other->calls, 0);

    // Takes away one name only: "close" still reaches this listener below and brings its calls to
    // 2.
    center.remove(a.get(), "open");
    center.post("open");
    EXPECT_EQ(a->calls, 1);
    EXPECT_EQ(b->last, nullptr);

    center.removeAll(b.get());
    center.post("open");
    center.post("close");
    EXPECT_EQ(a->calls, 2);
    EXPECT_EQ(b->calls, 2);
}

TEST_F(EventCenterTest, ObserversComeAndGoDuringAPost) {
    Ref<Listener> first = listen("open"), second = listen("open"), late;
    // Points into the listener itself, because the Ref to it is emptied during the post.
    int* secondCalls = &second->calls;
    first->action = [&] {
        second = nullptr;
        // Gives up the listener whose own action is running; it must not be destroyed before that
        // returns.
        first = nullptr;
        EXPECT_EQ(alive, 3) << "held until the post ends";
        late = listen("open");
    };
    auto third = listen("open");
    // The second one was let go before its turn, yet is still called in this post.
    third->action = [&] { EXPECT_EQ(*secondCalls, 1); };

    center.post("open");
    // The third and the late one remain; the other two went when the post ended.
    EXPECT_EQ(alive, 2);
    EXPECT_EQ(third->calls, 1);
    EXPECT_EQ(late->calls, 0);
    // The action reads the count of the second listener, which no longer exists.
    third->action = nullptr;
    center.post("open");
    EXPECT_EQ(late->calls, 1);
}

}  // namespace
