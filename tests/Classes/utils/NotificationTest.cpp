/*
 * Tests who hears a post, in which order and for how long. Listeners write a word into a shared
 * list for each call, and heard() hands that list over and empties it, so each check sees only
 * what came since the last one. The tests cover the three callback forms, changes made during a
 * post, targets that are destroyed, nodes that enter and leave the scene, delayed posts, the
 * shared center and Lua functions.
 */
#include "utils/Notification.h"

#include <gmock/gmock.h>

#include <lua.hpp>

#include "common/LogCatcher.h"
#include "common/Stage.h"
#include "core/Values.h"

using namespace testing;

namespace {

struct Subject : eng::Object, Notification {
    Subject() { init(); }
};

struct Listener : eng::Object {
    explicit Listener(std::vector<std::string>& heard) : heard(heard) {}
    // An observer takes itself off the subject before it goes.
    ~Listener() override { subject->removeAllObservers(this); }

    void onNothing() { heard.push_back("nothing"); }
    // A post without an object passes its sender in that place.
    void onObject(eng::Object* object) { heard.push_back(object == subject ? "sender" : "object"); }
    void onPair(eng::Object* sender, eng::Object* object) {
        heard.push_back(sender == subject && object ? "pair" : "?");
    }
    // Changes the observers in the middle of a post: it removes the other listener, lets go of it
    // and starts to observe "y".
    void onRemoveOther() {
        heard.push_back("remover");
        subject->removeAllObservers(other);
        other = nullptr;
        subject->addObserver(this, &Listener::onNothing, "y");
    }

    std::vector<std::string>& heard;
    // Holds the subject until the destructor above has used it, even if the test has let go of its
    // own reference.
    eng::Ref<Subject> subject;
    eng::Ref<Listener> other;
};

class NotificationTest : public Test {
protected:
    Listener* listener() {
        auto listener = eng::make<Listener>(m_heard);
        listener->subject = m_subject;
        return listener;
    }
    std::vector<std::string> heard() { return std::exchange(m_heard, {}); }

    std::vector<std::string> m_heard;
    eng::ReleasePool m_pool;
    eng::Ref<Subject> m_subject = eng::make<Subject>();
};

}  // namespace

TEST_F(NotificationTest, EachFormHearsItsPosts) {
    auto a = listener(), b = listener(), c = listener();
    EXPECT_TRUE(m_subject->addObserver(a, &Listener::onNothing, "x"));
    EXPECT_TRUE(m_subject->addObserver(b, &Listener::onObject, "x"));
    EXPECT_TRUE(m_subject->addObserver(c, &Listener::onPair, "x"));
    // The second form under the same name is refused, and the first stays in force.
    EXPECT_FALSE(m_subject->addObserver(a, &Listener::onPair, "x")) << "one observer for each name";
    m_subject->postNotification("x", eng::Integer::create(1));
    // The form without parameters hears only posts without an object, and the pair only posts with
    // one. The form with one parameter hears both.
    EXPECT_THAT(heard(), ElementsAre("object", "pair"));
    m_subject->postNotification("x");
    EXPECT_THAT(heard(), ElementsAre("nothing", "sender"));
    // Names are compared with their case.
    m_subject->postNotification("X");
    EXPECT_THAT(heard(), IsEmpty());

    m_subject->addObserver(a, &Listener::onNothing, "y");
    m_subject->removeObserver(a, "x");
    m_subject->removeAllObservers(b);
    m_subject->postNotification("x");
    m_subject->postNotification("y");
    // Only "y" reaches a. The post of "x" finds c alone, whose form needs an object.
    EXPECT_THAT(heard(), ElementsAre("nothing"));
}

TEST_F(NotificationTest, PostsCallWhoObservedAtThatMoment) {
    auto remover = listener();
    {
        // The inner pool lets go of the new listener at the end of the block, so that `other`
        // alone keeps it alive.
        eng::ReleasePool pool;
        remover->other = listener();
    }
    m_subject->addObserver(remover, &Listener::onRemoveOther, "x");
    m_subject->addObserver(remover->other.get(), &Listener::onNothing, "x");
    m_subject->postNotification("x");
    // The post goes to those who observed when it began, and holds them until it is done. Without
    // that, the second call would reach a destroyed listener.
    EXPECT_THAT(heard(), ElementsAre("remover", "nothing")) << "a removed one lives until it was called";
    m_subject->postNotification("x");
    EXPECT_THAT(heard(), ElementsAre("remover"));
    m_subject->postNotification("y");
    // The remover asked for "y" in both posts, but was accepted once and so hears it once.
    EXPECT_THAT(heard(), ElementsAre("nothing"));
}

TEST_F(NotificationTest, ForgetsTargetsThatAreGone) {
    struct Careless : eng::Object {
        void onX() { ADD_FAILURE(); }
    };
    // Sooner or later a new one lies where an old one was.
    for (int i = 0; i < 100; ++i) {
        // The target is destroyed at the end of each round without removing itself. An entry left
        // by an old target at the same address must not make the subject refuse the new one.
        auto target = eng::Ref<Careless>::adopt(new Careless);
        EXPECT_TRUE(m_subject->addObserver(target.get(), &Careless::onX, "x"));
    }
    m_subject->postNotification("x");
}

TEST_F(NotificationTest, NodesHearOnlyWhatHappensWhileTheyAreOnTheScene) {
    struct View : eng::Node {
        void onEnter() override {
            // A view may begin to observe before or after the node has entered the scene, and both
            // orders have to work.
            if (!isEarly) Node::onEnter();
            subject->observeOnScene(this, &View::update, "x", "y");
            if (isEarly) Node::onEnter();
        }
        void update() { ++updates; }
        Subject* subject;
        bool isEarly = false;
        int updates = 0;
    };
    Stage stage;
    for (bool isEarly : {false, true}) {
        // The reference keeps the view alive while it is off the scene between rounds.
        eng::Ref<View> view = eng::make<View>();
        view->subject = m_subject;
        view->isEarly = isEarly;
        for (int i = 1; i < 4; ++i) {
            stage.add(view);
            // Each round adds three updates, one on entering and two from posts: 1 and then 3 in
            // the first round, 4 and then 6 in the second. The post after the removal adds none.
            EXPECT_EQ(view->updates, 3 * i - 2) << "it shows what happened meanwhile";
            m_subject->postNotification("x");
            m_subject->postNotification("y");
            view->removeFromParentAndCleanup(false);
            m_subject->postNotification("x");
            EXPECT_EQ(view->updates, 3 * i) << isEarly;
        }
    }
}

TEST_F(NotificationTest, DelayedPostsWaitForFrameTime) {
    Stage stage;
    auto target = listener();
    m_subject->addObserver(target, &Listener::onObject, "x");
    // A delay of 0 posts at once, without waiting for a frame.
    m_subject->postNotification("x", 0);
    EXPECT_THAT(heard(), ElementsAre("sender"));
    m_subject->postNotification("x", 0.5);
    // A delayed post with an empty name must not reach the observer of "x".
    m_subject->postNotification("", 0.5);
    // 0.4 seconds are short of the 0.5, and the next step brings them to 0.6.
    stage.step(0.4);
    EXPECT_THAT(heard(), IsEmpty());
    stage.step(0.2);
    EXPECT_THAT(heard(), ElementsAre("sender"));
}

TEST_F(NotificationTest, CopiesStartWithoutObservers) {
    LogCatcher log;
    auto target = listener();
    m_subject->addObserver(target, &Listener::onNothing, "x");
    Subject copy(*m_subject);
    copy.postNotification("x");
    EXPECT_THAT(heard(), IsEmpty());
    // The copy has no observers, so its post reaches nobody and is logged.
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("posting before")));
}

TEST_F(NotificationTest, TheCenterStartsAnewAfterAPurge) {
    auto target = listener();
    NotificationCenter::sharedNotificationCenter()->addObserver(target, &Listener::onNothing, "x");
    NotificationCenter::sharedNotificationCenter()->postNotification("x");
    NotificationCenter::purgeNotificationCenter();
    // This goes to a new center without the observer, so the list holds one word, not two.
    NotificationCenter::sharedNotificationCenter()->postNotification("x");
    EXPECT_THAT(heard(), ElementsAre("nothing"));
    // The center is shared by the whole program, so the next test must not find what this one
    // left.
    NotificationCenter::purgeNotificationCenter();
}

TEST_F(NotificationTest, ScriptFunctionsObserve) {
    auto engine = eng::Ref(eng::ScriptEngine::create());
    eng::ScriptEngine::setCurrent(engine);
    lua_State* state = engine->getState();
    // The Lua function notes how many arguments came and what the last one was. With an object
    // that gives "2x", without one "1x", so the name comes last.
    ASSERT_TRUE(
        engine->run("heard = '' function listen(...) heard = heard .. select('#', ...) .. "
                    "tostring(select(select('#', ...), ...)) .. ' ' end"));
    auto function = [&] {
        lua_getglobal(state, "listen");
        // The function has to be kept while it is still on the stack; the pop then leaves the
        // stack as it was.
        eng::ScriptFunction kept(eng::ScriptEngine::keepFunction(state, -1));
        lua_pop(state, 1);
        return kept;
    };
    auto target = listener();
    EXPECT_TRUE(m_subject->registerScriptObserver(target, function(), "x"));
    EXPECT_FALSE(m_subject->registerScriptObserver(target, function(), "x"));
    m_subject->postNotification("x", eng::Integer::create(1));
    m_subject->postNotification("x");
    m_subject->unregisterScriptObserver(target, "x");
    // The target dies at the end of this statement, so its function must not be called by the next
    // post.
    m_subject->registerScriptObserver(eng::Ref<Subject>::adopt(new Subject), function(), "x");
    m_subject->postNotification("x");
    lua_getglobal(state, "heard");
    EXPECT_STREQ(lua_tostring(state, -1), "2x 1x ");
    // The current engine is global too, and this one ends with the test.
    eng::ScriptEngine::setCurrent(nullptr);
}
