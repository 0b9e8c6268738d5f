#pragma once

#include "core/Geometry.h"

namespace eng {

/// How the keyboard on the screen moves.
struct KeyboardNotice {
    /// Where it will lie in the end, in world points.
    Rect end;
    float duration = 0;
};

/// Hears of the keyboard and can ask for it.
class KeyboardDelegate {
public:
    virtual ~KeyboardDelegate() = default;
    /// Whether the delegate opened its text input.
    virtual bool attachWithIME() { return false; }
    virtual void keyboardWillShow(const KeyboardNotice&) {}
    virtual void keyboardDidShow(const KeyboardNotice&) {}
    virtual void keyboardWillHide(const KeyboardNotice&) {}
    virtual void keyboardDidHide(const KeyboardNotice&) {}
};

}  // namespace eng
