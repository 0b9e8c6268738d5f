#pragma once

#include <string>
#include <string_view>

#include "graphics/Label.h"

namespace eng {

/// Something in a menu that can be pressed. It reacts where its content size lies, whether or not it shows
/// anything there. All of it may be changed at any time.
class MenuItem : public ColorNode {
public:
    static MenuItem* create(SenderCallback target = nullptr);
    bool init() override;

    /// Gets the item itself.
    void setTarget(SenderCallback target) { m_target = std::move(target); }
    template <class T, class Base>
    void setTarget(T* target, void (Base::*function)(Object*)) {
        setTarget(SenderCallback(target, function));
    }
    const SenderCallback& getTarget() const { return m_target; }
    /// A script function that gets the item's tag and the item.
    void registerScriptTapHandler(ScriptFunction function) { m_scriptTapHandler = std::move(function); }
    void unregisterScriptTapHandler() { m_scriptTapHandler = {}; }

    bool isEnabled() const { return m_enabled; }
    /// Also ends a forced selected look.
    virtual void setEnabled(bool enabled);
    /// The pressed look, also on items that are disabled.
    bool isSelected() const { return m_selected; }
    virtual void setSelected(bool selected);

    bool isHit(Point world) const;
    /// What a press does: the click sound, then the target, then the script function.
    virtual void activate();
    /// Also for the pictures that the item shows.
    void setShaderProgram(ShaderProgram* program) override;

protected:
    void onColorChanged() override { colorParts(); }
    virtual void playSound();
    void callTargets();

private:
    SenderCallback m_target;
    ScriptFunction m_scriptTapHandler;
    bool m_enabled = true;
    bool m_selected = false;
};

/// Shows one of three nodes of any kind: normal, selected or disabled. A missing one gives way to the normal
/// one. The item is as large as its normal node. The look follows the last call: a disabled item that is
/// unselected looks normal.
class SpriteMenuItem : public MenuItem {
public:
    static SpriteMenuItem* create(Node* normal, Node* selected, Node* disabled = nullptr,
                                  SenderCallback target = nullptr);

    Node* getNormalImage() const { return m_normalImage; }
    void setNormalImage(Node* image);
    Node* getSelectedImage() const { return m_selectedImage; }
    void setSelectedImage(Node* image) { exchange(m_selectedImage, image); }
    Node* getDisabledImage() const { return m_disabledImage; }
    void setDisabledImage(Node* image) { exchange(m_disabledImage, image); }

    void setEnabled(bool enabled) override;
    void setSelected(bool selected) override;

private:
    void exchange(Ref<Node>& image, Node* other);
    void updateLook();
    Ref<Node> m_normalImage, m_selectedImage, m_disabledImage;
    bool m_looksDisabled = false;
};

/// The same with pictures from files; an empty name is no picture.
class ImageMenuItem : public SpriteMenuItem {
public:
    static ImageMenuItem* create(std::string_view normal = {}, std::string_view selected = {},
                                 std::string_view disabled = {}, SenderCallback target = nullptr) {
        return eng::create<ImageMenuItem>(&ImageMenuItem::initWithImages, normal, selected, disabled, target);
    }
    virtual bool initWithImages(std::string_view normal, std::string_view selected, std::string_view disabled,
                                SenderCallback target);
};

/// A line of text that grows while it is pressed.
class TextMenuItem : public MenuItem, public HasText {
public:
    static TextMenuItem* create(std::string_view text, SenderCallback target = nullptr);
    bool initWithText(std::string_view text, SenderCallback target);

    void setString(std::string_view text) override;
    const std::string& getString() const override { return m_label->getString(); }
    Label* getLabel() const { return m_label; }
    void setSelected(bool selected) override;

private:
    Ref<Label> m_label;
};

}  // namespace eng
