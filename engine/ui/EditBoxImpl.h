#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/Geometry.h"

namespace eng {

class EditBox;
class EditBoxDelegate;

/// The part of an edit box that the platform provides: it shows the text and lets the player change it.
class EditBoxImpl {
public:
    explicit EditBoxImpl(EditBox* box) : m_box(box) {}
    virtual ~EditBoxImpl() = default;
    EditBoxImpl(const EditBoxImpl&) = delete;
    EditBoxImpl& operator=(const EditBoxImpl&) = delete;

    virtual bool initWithSize(Size size) = 0;
    virtual void setFont(std::string_view name, int size) = 0;
    virtual void setFontColor(Color3 color) = 0;
    virtual void setPlaceholderFont(std::string_view name, int size) = 0;
    virtual void setPlaceholderFontColor(Color3 color) = 0;
    virtual void setInputMode(int mode) = 0;
    virtual void setInputFlag(int flag) = 0;
    virtual void setMaxLength(int length) = 0;
    virtual int getMaxLength() const = 0;
    virtual void setReturnType(int type) = 0;
    virtual bool isEditing() const = 0;
    // A null text changes nothing.
    virtual void setText(std::string_view text) = 0;
    virtual const std::string& getText() const = 0;
    virtual void setPlaceHolder(std::string_view text) = 0;
    /// Makes room for the keyboard by moving what is shown up by a distance, or back by a negative one.
    virtual void doAnimationWhenKeyboardMove(float duration, float distance) = 0;
    virtual void openKeyboard() = 0;
    virtual void closeKeyboard() = 0;

    // What happens to the box.
    virtual void setPosition(Point position) = 0;
    virtual void setVisible(bool visible) = 0;
    virtual void setContentSize(Size size) = 0;
    virtual void setAnchorPoint(Point anchor) = 0;
    virtual void visit() = 0;
    virtual void onEnter() = 0;

protected:
    EditBox* m_box;
};

/// The editor of this platform.
std::unique_ptr<EditBoxImpl> __createSystemEditBox(EditBox* box);

}  // namespace eng
