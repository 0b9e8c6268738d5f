/*
 * Checks the lifetime rules of counted objects through one shared number, Counted::alive, which
 * constructors raise and destructors lower. Pools, owning references, weak references and
 * callbacks are judged by when that number falls. The tests compare it with absolute values, so
 * each has to leave it at zero.
 */
#include <gtest/gtest.h>

#include <memory>

#include "common/LogCatcher.h"
#include "core/Callback.h"
#include "core/Ref.h"

namespace {

using namespace eng;

struct Counted : Object {
    static inline int alive = 0;
    Counted() { ++alive; }
    ~Counted() override { --alive; }
    bool init() { return accepted; }
    // Lets init() refuse, and create() with it. It is shared by all tests, so a test that clears
    // it must set it again.
    static inline bool accepted = true;
};

struct Interface {
    virtual ~Interface() = default;
};
struct Widget : Counted, Interface {
    int taps = 0;
    Ref<Widget> self;
    void tap(Object*) {
        ++taps;
        self = nullptr;
        ++taps;  // still alive: the call holds its target
    }
    void other(Object*) {}
};

TEST(Object, TwoStepCreationReleasesAutomaticallyAndDestroysRefusedObjects) {
    {
        ReleasePool pool;
        EXPECT_NE(create<Counted>(), nullptr);
        EXPECT_EQ(Counted::alive, 1);
        Counted::accepted = false;
        EXPECT_EQ(create<Counted>(), nullptr);
        Counted::accepted = true;
        EXPECT_EQ(Counted::alive, 1);
    }
    EXPECT_EQ(Counted::alive, 0);
}

TEST(Object, PoolsNestAndTheFramePoolOutlivesThem) {
    {
        ReleasePool pool;
        // Two objects: this one waits in the frame pool, the other dies with the local pool.
        ReleasePool::releaseAfterFrame(new Counted);
        make<Counted>();
    }
    EXPECT_EQ(Counted::alive, 1);
    ReleasePool::emptyFramePool();
    EXPECT_EQ(Counted::alive, 0);
}

TEST(Object, PlainMembersThatAreSharedAreReported) {
    LogCatcher log;
    auto owner = std::make_unique<Counted>();
    owner->retain();
    // The extra reference is still counted when the unique_ptr deletes the object, which must log
    // one line.
    owner = nullptr;
    EXPECT_EQ(log.take().size(), 1u);
}

TEST(Object, WeakReferencesReadNullOnceTheObjectIsGone) {
    auto widget = Ref<Widget>::adopt(new Widget);
    WeakRef<Interface> weak(widget.get());
    EXPECT_EQ(weak.get(), widget.get());
    EXPECT_EQ(as<Widget>(weak.get()), widget.get());
    widget = nullptr;
    EXPECT_EQ(weak.get(), nullptr);
}

TEST(Object, CallbacksHoldTheirTargetOnlyWhileTheyRun) {
    auto widget = new Widget;
    widget->self = Ref<Widget>::adopt(widget);
    SenderCallback callback(widget, &Widget::tap);
    EXPECT_EQ(callback, SenderCallback(widget, &Widget::tap));
    EXPECT_FALSE(callback == SenderCallback(widget, &Widget::other));
    // The widget's reference to itself is its sole owner and tap() clears it midway, so the widget
    // dies as the call ends.
    callback(nullptr);
    EXPECT_EQ(Counted::alive, 0);
    EXPECT_FALSE(callback);
    callback(nullptr);  // a dead target is passed over
}

}  // namespace
