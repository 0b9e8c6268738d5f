/*
 * Offers actions that order other actions, call functions, change a node's position, scale,
 * rotation or opacity, or bend the progress of such a change. An ActionManager or an enclosing
 * action drives them through start, advance and stop. Kinds derived from IntervalAction leave the
 * counting of time to it and supply the start values and the step. An action object carries the
 * state of one run, so it must not stand in two places that run at the same time.
 */
#pragma once

#include <functional>
#include <initializer_list>

#include "action/Action.h"
#include "core/Array.h"

namespace eng {

// --- order ---

/// One after another. The given actions themselves run, not copies.
class Sequence : public Action {
public:
    static Sequence* create(std::initializer_list<Action*> actions);
    static Sequence* create(const Array* actions);
    void start(Node* target) override;
    void stop() override;
    float advance(float seconds) override;

private:
    std::vector<Ref<Action>> m_actions;
    // Index of the running action; equal to the size of the list once all have ended.
    size_t m_at = 0;
};

/// All at once; ends with the longest.
class Parallel : public Action {
public:
    static Parallel* create(std::initializer_list<Action*> actions);
    static Parallel* create(const Array* actions);
    void start(Node* target) override;
    void stop() override;
    float advance(float seconds) override;

private:
    // Whether one of them still runs is told by its target, which is null after its end.
    std::vector<Ref<Action>> m_actions;
};

// Does not end by itself: advance gives kGoesOn in every case. In a Sequence, whatever stands
// after it is not reached.
class RepeatForever : public Action {
public:
    // Gives null for a null action, so m_action is set in every object made here.
    static RepeatForever* create(Action* action);
    void start(Node* target) override;
    void stop() override;
    float advance(float seconds) override;

private:
    /// Goes on and starts the action again at its end. Gives what is left of the time then, else `kGoesOn`.
    float goRound(float seconds);
    Ref<Action> m_action;
};

// Its step is empty because the time counted by the base is all it is for.
class Delay : public IntervalAction {
public:
    static Delay* create(float seconds);
    void step(float) override {}
};

/// Does one thing at once.
class Call : public Action {
public:
    // An empty function is allowed; the action then ends without doing anything.
    static Call* create(std::function<void(Node*)> function);
    template <class T, class Base>
    static Call* create(T* target, void (Base::*function)()) {
        return create([call = Callback<void()>(target, function)](Node*) { call(); });
    }
    template <class T, class Base>
    static Call* create(T* target, void (Base::*function)(Node*)) {
        return create([call = Callback<void(Node*)>(target, function)](Node* node) { call(node); });
    }
    /// The object is held by the action.
    template <class T, class Base>
    static Call* create(T* target, void (Base::*function)(Node*, Object*), Object* object) {
        return create([call = NodeCallback(target, function), held = Ref<Object>(object)](Node* node) {
            call(node, held.get());
        });
    }
    template <class T, class Base>
    static Call* create(T* target, void (Base::*function)(bool), bool value) {
        return create([call = Callback<void(bool)>(target, function), value](Node*) { call(value); });
    }
    float advance(float seconds) override;

private:
    std::function<void(Node*)> m_function;
};

// These three make a new Call each time, which changes the node it runs on, not one named here.
Call* show();
Call* hide();
Call* place(Point position);
/// Takes the node out of its parent.
Call* removeSelf(bool cleanup = true);

// --- motion ---

class MoveBy : public IntervalAction {
public:
    static MoveBy* create(float seconds, Point way);
    void start(Node* target) override;
    void step(float progress) override;
    // Leads back from where the node stands when the reverse starts, which need not be the end of
    // this action.
    IntervalAction* reverse() const override { return create(getDuration(), -m_way); }

protected:
    // m_from is read at each start. m_way is given at creation here, but MoveTo works it out at
    // each start.
    Point m_from, m_way;
};

class MoveTo : public MoveBy {
public:
    static MoveTo* create(float seconds, Point end);
    void start(Node* target) override;
    void step(float progress) override;
    // The way of this kind is known only after a start, so the base's reverse would have nothing
    // to turn round before that.
    IntervalAction* reverse() const override { return nullptr; }

private:
    Point m_end;
};

class ScaleTo : public IntervalAction {
public:
    static ScaleTo* create(float seconds, float scale) { return create(seconds, scale, scale); }
    static ScaleTo* create(float seconds, float scaleX, float scaleY);
    void start(Node* target) override;
    void step(float progress) override;

protected:
    // x and y are the two scale factors. ScaleTo gets m_end at creation, ScaleBy sets it at each
    // start.
    Point m_from, m_end;
};

/// Multiplies the scale.
class ScaleBy : public ScaleTo {
public:
    static ScaleBy* create(float seconds, float factor) { return create(seconds, factor, factor); }
    static ScaleBy* create(float seconds, float factorX, float factorY);
    void start(Node* target) override;
    // A factor of 4 is undone by 0.25. The factors must not be 0 here.
    IntervalAction* reverse() const override { return create(getDuration(), 1 / m_factor.x, 1 / m_factor.y); }

private:
    Point m_factor;
};

/// Turns to an angle in degrees, the shorter way round.
class RotateTo : public IntervalAction {
public:
    static RotateTo* create(float seconds, float degrees);
    void start(Node* target) override;
    void step(float progress) override;

private:
    // m_way is the signed turn from m_from; m_end is kept as given for the last step.
    float m_from = 0, m_way = 0, m_end = 0;
};

// Turns by the full amount without looking for a shorter way, so 720 degrees make two turns.
class RotateBy : public IntervalAction {
public:
    static RotateBy* create(float seconds, float degrees);
    void start(Node* target) override;
    void step(float progress) override;
    IntervalAction* reverse() const override { return create(getDuration(), -m_way); }

private:
    float m_from = 0, m_way = 0;
};

/// Changes the opacity of nodes that have one.
class FadeTo : public IntervalAction {
public:
    static FadeTo* create(float seconds, uint8_t opacity);
    void start(Node* target) override;
    void step(float progress) override;

protected:
    // Opacities from 0 to 255. FadeOut relies on m_end being 0 from the beginning.
    int m_from = 0, m_end = 0;
};

// Begins at 0 regardless of the node's opacity, whereas FadeOut begins at the opacity it finds.
class FadeIn : public FadeTo {
public:
    static FadeIn* create(float seconds);
    void start(Node* target) override;
    IntervalAction* reverse() const override;
};

class FadeOut : public FadeTo {
public:
    static FadeOut* create(float seconds);
    IntervalAction* reverse() const override { return FadeIn::create(getDuration()); }
};

// --- easing ---

/// Runs another action with its progress bent by a curve.
class Ease : public IntervalAction {
public:
    using Curve = float (*)(float progress, float rate);
    // The curve is a plain function pointer and cannot capture anything, so the rate is handed to
    // it with each step. It may give values outside 0 to 1, as that of backOut does. A null action
    // gives null.
    static Ease* create(IntervalAction* action, Curve curve, float rate = 1);
    /// Starts slowly.
    static Ease* in(IntervalAction* action, float rate = 2);
    /// Ends slowly.
    static Ease* out(IntervalAction* action, float rate = 2);
    /// Shoots over the end and comes back to it.
    static Ease* backOut(IntervalAction* action);

    void start(Node* target) override;
    void stop() override;
    void step(float progress) override;

private:
    // Runs only through this object, which passes on start, step and stop; its own count of time
    // is not used.
    Ref<IntervalAction> m_action;
    Curve m_curve = nullptr;
    float m_rate = 1;
};

}  // namespace eng
