#pragma once

#include "scene/Node.h"

namespace eng {

/// Something that happens to a node over time. It runs while its node is on the scene and waits otherwise.
class Action : public Object {
public:
    static constexpr int kNoTag = -1;

    int getTag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }
    /// The node it runs on; null before the start and after the end.
    Node* getTarget() const { return m_target; }

    virtual void start(Node* target) {
        m_target = target;
        ++m_run;
    }
    virtual void stop() {
        m_target = nullptr;
        ++m_run;
    }
    /// Goes on by some seconds. Gives what is left of them once the action has ended, else `kGoesOn`.
    virtual float advance(float seconds) = 0;
    static constexpr float kGoesOn = -1;

protected:
    /// Another number after each start and stop. Actions made of others look at it when they have called one,
    /// which may have stopped them or started them anew.
    unsigned getRun() const { return m_run; }

private:
    friend class ActionManager;
    Node* m_target = nullptr;
    int m_tag = kNoTag;
    unsigned m_run = 0;
    // For the manager: the node it was given to, the hold on it while on the scene, and how far it is.
    Node* m_owner = nullptr;
    Ref<Node> m_hold;
    bool m_fresh = true;
};

/// An action with a duration, to be derived from: `step` gets the progress from 0 to 1, the last one
/// exactly 1.
class IntervalAction : public Action {
public:
    bool initWithDuration(float seconds);
    float getDuration() const { return m_duration; }
    float getElapsed() const { return m_elapsed; }

    void start(Node* target) override;
    float advance(float seconds) final;
    virtual void step(float progress) = 0;
    /// The action that undoes this one; null for kinds that cannot be reversed.
    virtual IntervalAction* reverse() const { return nullptr; }

private:
    float m_duration = 0;
    float m_elapsed = 0;
};

/// Runs the actions of all nodes, in the order in which they were started.
class ActionManager : public Object {
public:
    ~ActionManager() override;
    void run(Action* action, Node* node);
    void stop(Action* action);
    void stopAll(Node* node);
    /// The node entered the scene: its actions go on and hold it.
    void resume(Node* node);
    /// The node left the scene: its actions wait without holding it.
    void suspend(Node* node);
    void update(float seconds) override;

private:
    void end(Ref<Action>& entry);
    std::vector<Ref<Action>> m_actions;
};

}  // namespace eng
