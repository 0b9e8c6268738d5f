#pragma once

#include "input/KeyDispatcher.h"
#include "input/Touch.h"
#include "scene/ColorNode.h"

namespace eng {

/// A node that takes touches and keys, as large as the window, standing by its lower-left corner. Its touch
/// calls are public: a parent may hand it touches although its own touch is off.
class Layer : public Node, public TouchDelegate, public KeyDelegate {
public:
    static Layer* create() { return eng::create<Layer>(); }
    bool init() override;

    bool isTouchEnabled() const { return m_touchEnabled; }
    /// While the layer is on the scene this registers it or takes it out; elsewhere it is remembered.
    virtual void setTouchEnabled(bool enabled);
    int getTouchPriority() const { return m_touchPriority; }
    void setTouchPriority(int priority);
    /// Called when the layer enters with its touch on, or when the touch goes on while it is on the scene.
    virtual void registerWithTouchDispatcher();

    bool isKeypadEnabled() const { return m_keypadEnabled; }
    virtual void setKeypadEnabled(bool enabled);

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    /// A script function that gets ("began", "moved", "ended" or "cancelled", x, y). It refuses a touch by
    /// answering "began" with false.
    void setScriptTouchHandler(ScriptFunction function) { m_scriptTouchHandler = std::move(function); }

private:
    void tellScript(const char* what, Touch* touch);

    ScriptFunction m_scriptTouchHandler;
    int m_touchPriority = 0;
    bool m_touchEnabled = false;
    bool m_keypadEnabled = false;
};

}  // namespace eng
