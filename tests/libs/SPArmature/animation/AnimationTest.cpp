/*
 * Plays two small movements on an armature with one bone and checks which frame is shown, which
 * events are heard and in what order. The fixture builds the armature from XML text, a Listener
 * records the events, and go() moves time on in small fixed steps. The bone's x grows by one per
 * frame, so its position tells the frame. A test plays, goes on, then compares x and the list
 * taken from the listener; taking empties that list, so the next check covers only what came
 * since.
 */
#include "animation/SPAnimation.h"

#include <gmock/gmock.h>

#include <lua.hpp>

#include "../ArmatureFolder.h"
#include "common/LogCatcher.h"
#include "common/Scripts.h"
#include "core/EventCenter.h"
#include "core/Values.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

/// Hears all events of an animation and does something at one of them.
class Listener : public eng::Object {
public:
    explicit Listener(sp::Animation* animation) {
        for (auto event : {"start", "loopComplete", "complete"})
            animation->addObserver(this, &Listener::onEvent, event);
    }
    void onEvent(sp::Armature* armature, std::string_view event, std::string_view movement) {
        heard.push_back(std::string(event) + " " + std::string(movement));
        // atEnd is emptied before it is called, so it runs at one "complete" only, even when it
        // starts a movement that ends as well. The old function lives on as a temporary until the
        // call is over.
        if (event == "complete" && atEnd) std::exchange(atEnd, nullptr)(armature);
        // Written after atEnd has returned, so events raised inside it stand before this mark and
        // the nesting can be seen in the list.
        heard.push_back("");
    }
    /// What was heard since the last call; an empty text ends each call.
    std::vector<std::string> take() {
        std::erase(heard, "");
        return std::exchange(heard, {});
    }

    std::vector<std::string> heard;
    std::function<void(sp::Armature*)> atEnd;
};

constexpr auto kBone = "<b name='b'><d name='red'/></b>";
/// Its x tells the frame that is shown.
constexpr auto kWalk = "<mov name='walk' dr='5' lp='0'><b name='b'><f dr='5'/><f dr='0' x='5'/></b></mov>";
// The same frames as in walk, but with a loop set in the file. x runs from 0 to 5 over five
// frames, which show 0, 1, 2, 3 and 4.
constexpr auto kTurn = "<mov name='turn' dr='5' lp='1'><b name='b'><f dr='5'/><f dr='0' x='5'/></b></mov>";

struct Animation : testing::Test {
    ArmatureFolder files;
    // The members are built in this order, each from one above it. The animation is a plain
    // pointer, so it must not be used once the armature is gone.
    eng::Ref<sp::Armature> armature = files.show(kBone, std::string(kWalk) + kTurn);
    sp::Animation* animation = armature->getAnimation();
    eng::Ref<Listener> listener = eng::make<Listener>(animation);

    float shownFrame() { return armature->getBone("b")->getCombinedData()->x; }
    /// Goes on by frames of the file, in steps of a quarter.
    void go(float frames) {
        // Four steps of 0.025 make one frame of 0.1 seconds. The count is cut to a whole number:
        // go(10.25) makes 41 steps.
        for (int i = 0; i < int(frames * 4); ++i) files.stage().frame(0.025f);
    }
};

}  // namespace

TEST_F(Animation, ShowsEachFrameForItsTime) {
    animation->play("walk");
    std::vector<float> shown;
    for (int i = 0; i < 5; ++i) {
        go(0.5);
        shown.push_back(shownFrame());
        go(0.5);
        EXPECT_EQ(shownFrame(), shown.back());
    }
    EXPECT_THAT(shown, ElementsAre(0, 1, 2, 3, 4));
    EXPECT_THAT(listener->take(), ElementsAre("start walk", "complete walk"));
    go(3);
    EXPECT_EQ(shownFrame(), 4) << "the last frame stays";
    EXPECT_THAT(listener->take(), IsEmpty());
}

TEST_F(Animation, EndsByLengthAndLoop) {
    struct {
        int duration, loop;
        std::vector<std::string> heard;
    } cases[] = {
        {-1, -1, {"start turn", "loopComplete turn", "loopComplete turn"}},
        {-1, 0, {"start turn", "complete turn"}},
        {1, 1, {"start turn", "complete turn"}},
        {0, 0, {"start turn", "complete turn"}},
        {20, 0, {"start turn"}},
    };
    for (auto& [duration, loop, heard] : cases) {
        // -1 takes the length or the loop from the file. Force is needed because turn still runs
        // after the first case.
        animation->play("turn", duration, loop, true);
        // Two rounds of five frames fit in, with a quarter to spare for the second end. A length
        // of 20 is not over by then, so that case hears only the start. It has to stay last,
        // because the check after the loop looks at its frame.
        go(10.25);
        EXPECT_EQ(listener->take(), heard) << duration << " " << loop;
    }
    EXPECT_EQ(shownFrame(), 4) << "a movement that lasts longer than its frames stays at the last one";
}

TEST_F(Animation, StartsAgainOnlyByForce) {
    class Speaker : public eng::Object {
    public:
        void onSound(eng::Object* name) { heard.push_back(eng::as<eng::String>(name)->get()); }
        std::vector<std::string> heard;
    };
    eng::Ref<Speaker> speaker = eng::make<Speaker>();
    eng::EventCenter::shared().add(speaker.get(), &Speaker::onSound, "play_animation");

    animation->play("walk");
    go(2);
    // Without force the running movement just goes on: 2 + 1 frames lead to the third frame, whose
    // x is 2.
    animation->play("walk");
    go(1);
    EXPECT_EQ(shownFrame(), 2);
    animation->playByIndex(0, -1, -1, true);
    go(1);
    EXPECT_EQ(shownFrame(), 0);
    EXPECT_THAT(listener->take(), ElementsAre("start walk", "start walk"));
    EXPECT_THAT(speaker->heard, ElementsAre("s1_walk", "s1_walk"));

    // Without a parent the armature announces no sound. The one for turn comes only after it is
    // back on the stage.
    armature->removeFromParent();
    animation->play("turn");
    go(2);
    EXPECT_THAT(speaker->heard, SizeIs(2)) << "nobody sees it";
    files.stage().add(armature);
    go(2);
    EXPECT_THAT(speaker->heard, ElementsAre("s1_walk", "s1_walk", "s1_turn"));
}

TEST_F(Animation, LeavesEverythingForAMovementThatIsUnknown) {
    LogCatcher log;
    animation->play("walk");
    animation->play("fly");
    animation->playByIndex(2);
    animation->playByIndex(-1);
    go(2);
    EXPECT_EQ(shownFrame(), 1);
    EXPECT_THAT(log.take(), Contains(HasSubstr("m_pMovementData can not be null")).Times(3));
}

TEST_F(Animation, StretchesTime) {
    animation->setAnimationScale(2);
    animation->play("walk");
    // At scale 2, four frames of time cover two of the movement, so x is 1. At 0.5 the next single
    // frame covers two more, which makes four and an x of 3.
    go(4);
    EXPECT_EQ(shownFrame(), 1);
    animation->setAnimationScale(0.5);
    go(1);
    EXPECT_EQ(shownFrame(), 3);
    for (float end : {0.00001f, 0.f}) {
        animation->play("walk", -1, -1, true);
        // Drops the "start walk" that play() sends at once, so that only the end is left to
        // compare.
        listener->take();
        animation->setAnimationScale(end);
        files.stage().frame();
        EXPECT_THAT(listener->take(), ElementsAre("complete walk"));
        EXPECT_EQ(shownFrame(), 4);
    }
}

TEST_F(Animation, PausesAndStops) {
    animation->play("turn");
    go(2);
    animation->pause();
    go(2);
    EXPECT_EQ(shownFrame(), 1);
    animation->resume();
    go(1);
    EXPECT_EQ(shownFrame(), 2);
    animation->stop();
    go(9);
    EXPECT_EQ(shownFrame(), 2);
    EXPECT_THAT(listener->take(), ElementsAre("start turn"));
}

TEST_F(Animation, ChainsMovementsInsideAnEvent) {
    listener->atEnd = [&](sp::Armature* sender) {
        EXPECT_EQ(sender, armature);
        sender->getAnimation()->play("turn");
    };
    eng::Ref<Listener> second = eng::make<Listener>(animation);
    animation->play("walk");
    go(5.25);
    EXPECT_THAT(listener->heard, ElementsAre("start walk", "", "complete walk", "start turn", "", ""));
    // The first listener is called first, and its play() sends "start turn" to both before the
    // second one hears of the end.
    EXPECT_THAT(second->take(), ElementsAre("start walk", "start turn", "complete walk"))
        << "the movement that ended is still named";
}

TEST_F(Animation, SurvivesAnArmatureThatGoesInItsLastEvent) {
    listener->atEnd = [&](sp::Armature* sender) {
        sender->removeFromParent();
        armature = nullptr;
        // Lets go of what the pool still holds, so the armature can vanish while its animation is
        // in the middle of calling observers. After this the fixture's animation pointer must not
        // be touched.
        eng::ReleasePool::emptyFramePool();
    };
    animation->play("walk");
    go(9);
    EXPECT_EQ(armature, nullptr);
    EXPECT_THAT(listener->take(), ElementsAre("start walk", "complete walk"));
}

TEST_F(Animation, KeepsOneObserverForTargetAndEvent) {
    animation->addObserver(listener.get(), &Listener::onEvent, "start");
    EXPECT_TRUE(animation->ObserverExisted(listener, "start"));
    animation->play("walk");
    EXPECT_EQ(listener->take().size(), 1u);
    animation->removeObserver(listener, "start");
    animation->play("turn");
    EXPECT_THAT(listener->take(), IsEmpty());
    animation->removeAllObservers(listener);
    EXPECT_FALSE(animation->ObserverExisted(listener, "complete"));
}

TEST_F(Animation, TellsScriptsTheEvent) {
    // Static, because lua_register takes a plain function: the lambda may not capture, so it could
    // not reach a local variable.
    static int function = 0;
    Scripts scripts;
    lua_register(scripts.state(), "keep", [](lua_State* state) {
        function = eng::ScriptEngine::keepFunction(state, 1);
        return 0;
    });
    scripts.run("keep(function(...) print(...) end)");
    auto target = eng::Ref<eng::Object>::adopt(new eng::Object);
    animation->registerScriptObserver(target, eng::ScriptFunction(function), "complete");
    animation->play("walk");
    go(9);
    EXPECT_THAT(scripts.printed(), ElementsAre("complete"));
    animation->unregisterScriptObserver(target);
    animation->play("walk", -1, -1, true);
    go(9);
    EXPECT_THAT(scripts.printed(), IsEmpty());
}
