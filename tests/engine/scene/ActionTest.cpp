/*
 * Steps the shared director by hand and checks what actions do to a node and when. The fixture
 * puts one node on a stage; its helper starts an action and spends the first, timeless step, so
 * the seconds a test names all count for the action. Callbacks append letters to one string on the
 * listener, so a single comparison shows both which of them ran and in which order. The later
 * tests stop or restart actions from inside their own callbacks, where the runner is still in the
 * middle of a step.
 */
#include "action/Actions.h"
#include "scene/ColorNode.h"

#include "common/Stage.h"

#include <gtest/gtest.h>

namespace {

using namespace eng;

struct Listener : Object {
    std::string heard;
    void a() { heard += 'a'; }
    void b() { heard += 'b'; }
    // Writes 'o' when an object came along with the call and '-' when it was null.
    void value(Node*, Object* object) { heard += object ? 'o' : '-'; }
};

struct ActionTest : testing::Test {
    Stage stage;
    Director& director = Director::shared();
    Ref<ColorNode> node = ColorNode::create();
    Ref<Listener> listener = Ref<Listener>::adopt(new Listener);
    ActionTest() { stage.add(node); }
    /// The first step of an action takes no time, whatever the frame took.
    void run(Action* action, float seconds) {
        node->runAction(action);
        // Five seconds would finish the motions used here if they counted, so a wrongly timed
        // first step shows up at once.
        director.stepFrame(5);
        director.stepFrame(seconds);
    }
};

TEST_F(ActionTest, MotionsEndExactlyOnTheirValues) {
    node->setPosition(10, 0);
    // Halfway from 10 to 0.1 is 10 - 9.9 * 0.5 = 5.05.
    run(MoveTo::create(1, {0.1f, 0.7f}), 0.5f);
    EXPECT_NEAR(node->getPositionX(), 5.05f, 1e-4);
    director.stepFrame(0.7f);
    // Compared without tolerance: the end must be the given value itself, not a sum of steps with
    // rounding errors. The steps add up to 1.2 s for a motion of 1 s, so overshooting time must
    // not carry the node further.
    EXPECT_EQ(node->getPosition(), (Point{0.1f, 0.7f}));
    EXPECT_EQ(node->getRunningActionsCount(), 0u);

    // Easing out with "back" runs past the goal before it returns, so at 0.25 of 0.3 s the scale
    // is above 3.
    run(Ease::backOut(ScaleTo::create(0.3f, 3)), 0.25f);
    EXPECT_GT(node->getScale(), 3);
    director.stepFrame(1);
    EXPECT_EQ(node->getScale(), 3);

    run(FadeOut::create(1), 1);
    EXPECT_EQ(node->getOpacity(), 0);
    node->setRotation(350);
    // From 350 to 10 the short way is 20 degrees forward, so half of it reads 360; the angle is
    // not wrapped to 0 meanwhile.
    run(RotateTo::create(1, 10), 0.5f);
    EXPECT_NEAR(node->getRotation(), 360, 1e-3);
}

TEST_F(ActionTest, SequencesPassTheRestOfAStepOn) {
    // Of the 0.6 s the delay uses 0.1 and the move gets the other 0.5, which is half of its 10
    // points. The next 0.5 s completes the move, and the last call follows within that same step.
    run(Sequence::create({Delay::create(0.1f), Call::create(listener.get(), &Listener::a),
                          MoveBy::create(1, {10, 0}), Call::create(listener.get(), &Listener::b)}),
        0.6f);
    EXPECT_EQ(listener->heard, "a");
    EXPECT_NEAR(node->getPositionX(), 5, 1e-4);
    director.stepFrame(0.5f);
    EXPECT_EQ(listener->heard, "ab");
}

TEST_F(ActionTest, EqualDelaysEndInTheOrderOfTheirStart) {
    auto other = Node::create();
    stage.add(other);
    // Gives the first node a running action before the other node has any. The other node's delay
    // still has to end first, because it was started first; going through the actions node by node
    // would yield "ba".
    node->runAction(RepeatForever::create(MoveBy::create(1, {1, 0})));
    other->runAction(Sequence::create({Delay::create(0.2f), Call::create(listener.get(), &Listener::a)}));
    node->runAction(Sequence::create({Delay::create(0.2f), Call::create(listener.get(), &Listener::b)}));
    director.stepFrame(0);
    director.stepFrame(0.3f);
    EXPECT_EQ(listener->heard, "ab");
}

TEST_F(ActionTest, StoppingFromWithinIsHarmless) {
    // Runs as the first part of the sequence and takes away the sequence itself as well as the
    // endless action behind it, so neither letter may be heard.
    auto stopAll = Call::create([&](Node* target) { target->stopAllActions(); });
    node->runAction(Sequence::create({stopAll, Call::create(listener.get(), &Listener::a)}));
    node->runAction(RepeatForever::create(Call::create(listener.get(), &Listener::b)));
    director.stepFrame(0);
    director.stepFrame(0.1f);
    EXPECT_EQ(listener->heard, "");
    auto move = MoveBy::create(1, {10, 0});
    move->setTag(7);
    run(move, 0.5f);
    node->stopActionByTag(7);
    // No action bears this tag; asking for it must change nothing.
    node->stopActionByTag(8);
    director.stepFrame(0.5f);
    EXPECT_NEAR(node->getPositionX(), 5, 1e-4);
    run(Call::create(listener.get(), &Listener::value, listener), 0);
    EXPECT_EQ(listener->heard, "o");
}

/// Such as an action of a script.
struct GivesUpAtItsStart : Action {
    // Counts starts over the whole life of the action, so a repetition that starts it again
    // reaches the second start.
    int starts, last;
    explicit GivesUpAtItsStart(int last) : starts(0), last(last) {}
    void start(Node* target) override {
        Action::start(target);
        if (++starts == last) target->stopAllActions();
    }
    // Uses the target without a check, so it relies on not being advanced once it has lost that
    // target.
    float advance(float seconds) override {
        getTarget()->setPosition(1, 1);
        return seconds;
    }
};

TEST_F(ActionTest, AnActionMayStopItselfAtItsStart) {
    auto givesUp = [](int start) { return make<GivesUpAtItsStart>(start); };
    Ref<Action> next = Call::create(listener.get(), &Listener::a);
    // The number tells at which start the action stops everything: 2 lets the first round pass and
    // strikes when the repetition comes round, 1 strikes at once. Between them the cases put the
    // stop inside a repetition, a sequence and a parallel, each of which must notice that it has
    // ended.
    Ref<Action> cases[] = {
        RepeatForever::create(givesUp(2)),
        RepeatForever::create(Sequence::create({Delay::create(0), givesUp(2)})),
        // Its second round begins within a frame.
        RepeatForever::create(Sequence::create({givesUp(2), Delay::create(0.05f)})),
        Sequence::create({Delay::create(0), givesUp(1)}),
        Parallel::create({givesUp(1), next}),
    };
    for (auto& action : cases) {
        run(action, 0.1f);
        director.stepFrame(0.1f);
        EXPECT_EQ(node->getRunningActionsCount(), 0u);
        // The call is part of the last case alone, where it stands behind the action that gives
        // up; a target would mean that it was started all the same.
        EXPECT_FALSE(next->getTarget()) << "nothing starts after the end";
        EXPECT_EQ(listener->heard, "");
    }
}

TEST_F(ActionTest, AnActionMayStartItselfAnew) {
    int rounds = 0;
    // Filled in after the callback is made, which therefore captures it by reference. That also
    // keeps the action from owning itself through its own callback.
    Ref<Action> blink;
    auto again = Call::create([&](Node* target) {
        ++rounds;
        target->stopAllActions();
        target->runAction(blink);
    });
    blink = Parallel::create({Sequence::create({Delay::create(0.1f), again})});
    node->runAction(blink);
    // A round takes three frames: one to start without time and two of 0.05 s for the delay. The
    // calls come in frames 3, 6 and 9, and frame 10 starts the fourth round.
    for (int i = 0; i < 10; ++i) director.stepFrame(0.05f);
    EXPECT_EQ(rounds, 3) << "each start waits for the next frame and its delay";
    EXPECT_EQ(node->getRunningActionsCount(), 1u);
    // The callback refers to locals of this test, so the action has to go before they do.
    node->stopAllActions();
}

}  // namespace
