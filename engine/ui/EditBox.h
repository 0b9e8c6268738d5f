/*
 * Declares a text field that is a button in the scene and hands the editing to a platform editor.
 * The box keeps the listeners and the settings it has to repeat, while the text itself lives in
 * the editor. Setters forward to that editor, so they need a box whose initialisation has
 * succeeded, as create arranges. Results come back from the editor, which asks the box for its
 * delegate and script function and calls them.
 */
#pragma once

#include "input/KeyboardDelegate.h"
#include "script/ScriptFunction.h"
#include "ui/ControlButton.h"
#include "ui/EditBoxImpl.h"

namespace eng {

// With the Android editor the three calls after typing come together once the dialog's result
// arrives, so a change is reported once per result and not per key. Only editBoxReturn must be
// implemented.
class EditBoxDelegate {
public:
    virtual ~EditBoxDelegate() = default;
    virtual void editBoxEditingDidBegin(EditBox*) {}
    virtual void editBoxEditingDidEnd(EditBox*) {}
    virtual void editBoxTextChanged(EditBox*, const std::string& /*text*/) {}
    virtual void editBoxReturn(EditBox* box) = 0;
};

/// A field for a text: a button that opens the platform's text input. After typing, the delegate hears that
/// the text changed, that editing ended and `editBoxReturn`; text set by code is told to nobody.
class EditBox : public ControlButton, public KeyboardDelegate {
public:
    // These numbers pass unchanged to the editor, and on Android on to the dialog, so reordering
    // them changes what it is told. That editor starts with mode 6, kSingleLine, and flag 4,
    // kCapitals.
    enum InputMode : int { kAnyText, kEmail, kNumeric, kPhoneNumber, kUrl, kDecimal, kSingleLine };
    enum InputFlag : int { kPassword, kSensitive, kCapitalWords, kCapitalSentences, kCapitals };
    enum ReturnType : int { kReturnDefault, kReturnDone, kReturnSend, kReturnSearch, kReturnGo };

    static EditBox* create(Size size, NineSliceSprite* normal, NineSliceSprite* pressed = nullptr,
                           NineSliceSprite* disabled = nullptr) {
        return eng::create<EditBox>(&EditBox::initWithBackgrounds, size, normal, pressed, disabled);
    }
    bool initWithSizeAndBackgroundSprite(Size size, NineSliceSprite* background);
    bool initWithBackgrounds(Size size, NineSliceSprite* normal, NineSliceSprite* pressed,
                             NineSliceSprite* disabled);

    /// Opens the text input.
    void touchDownAction(Object* sender, unsigned event);
    bool attachWithIME() override;

    void setDelegate(EditBoxDelegate* delegate) { m_delegate = delegate; }
    EditBoxDelegate* getDelegate() const { return m_delegate; }
    /// A script function that gets "began", "changed", "ended" or "return", and the box.
    void registerScriptEditBoxHandler(ScriptFunction function) { m_scriptHandler = std::move(function); }
    void unregisterScriptEditBoxHandler() { m_scriptHandler = {}; }
    const ScriptFunction& getScriptEditBoxHandler() const { return m_scriptHandler; }

    // A null text changes nothing.
    void setText(std::string_view text);
    const std::string& getText() const;
    void setPlaceHolder(std::string_view text);
    const std::string& getPlaceHolder() const { return m_placeHolder; }

    void setFont(std::string_view name, int size);
    void setFontName(std::string_view name);
    void setFontSize(int size);
    void setFontColor(Color3 color) { m_impl->setFontColor(color); }
    void setPlaceholderFont(std::string_view name, int size);
    void setPlaceholderFontName(std::string_view name);
    void setPlaceholderFontSize(int size);
    void setPlaceholderFontColor(Color3 color) { m_impl->setPlaceholderFontColor(color); }

    void setInputMode(int mode) { m_impl->setInputMode(mode); }
    // On Android this only stores the flag; the label follows when the text or size is next set,
    // so choose kPassword before setting a text.
    void setInputFlag(int flag) { m_impl->setInputFlag(flag); }
    void setReturnType(int type) { m_impl->setReturnType(type); }
    /// In characters; the text input sees to it.
    void setMaxLength(int length);
    int getMaxLength() const { return m_maxLength; }

    void keyboardWillShow(const KeyboardNotice& notice) override;
    void keyboardWillHide(const KeyboardNotice& notice) override;

    using ControlButton::setPosition;
    // This override would hide the base's other overloads, such as the one taking two numbers,
    // without the using declaration above.
    void setPosition(Point position) override;
    void setAnchorPoint(Point anchor) override;
    void setContentSize(Size size) override;
    void setVisible(bool visible) override;
    void visit() override;
    void onEnter() override;
    void onExit() override;

private:
    // Marks a font size not given yet; for the names an empty string does the same.
    static constexpr int kUnset = -1;

    // Owned by the box and pointing back to it, so whoever keeps the box alive keeps its editor
    // alive.
    std::unique_ptr<EditBoxImpl> m_impl;
    WeakRef<EditBoxDelegate> m_delegate;
    ScriptFunction m_scriptHandler;
    std::string m_placeHolder;
    std::string m_fontName, m_placeholderFontName;
    int m_fontSize = kUnset, m_placeholderFontSize = kUnset;
    int m_maxLength = 0;
    // The last upward shift for the keyboard, kept so that hiding it can move the view back
    // equally far.
    float m_adjustHeight = 0;
};

}  // namespace eng
