/*
 * Shows an edit box's text in two labels, one for the text and one for the placeholder, and leaves
 * the typing to a Java dialog. openKeyboard announces the start, records this editor as the
 * current one and opens the dialog with the text, colours and screen position. Java answers
 * through the two functions at the end: one hides the labels while the dialog covers them, the
 * other brings the result. The result is stored first, then reported to the delegate and the
 * script, and finally the labels are shown again.
 */
#include "ui/EditBoxImplAndroid.h"

#include "core/MainThread.h"
#include "core/Text.h"
#include "graphics/Label.h"
#include "java/Jni.h"
#include "scene/Director.h"
#include "ui/EditBox.h"

namespace eng {

namespace {

constexpr float kInset = 5;
// The editor that opened the dialog last. It is a plain pointer that owns nothing, so the
// destructor has to clear it.
EditBoxImplAndroid* editing = nullptr;

}  // namespace

std::unique_ptr<EditBoxImpl> __createSystemEditBox(EditBox* box) {
    return std::make_unique<EditBoxImplAndroid>(box);
}

EditBoxImplAndroid::~EditBoxImplAndroid() {
    // Another editor may have opened the dialog since, and its entry must stay.
    if (editing == this) editing = nullptr;
}

bool EditBoxImplAndroid::initWithSize(Size size) {
    constexpr float kLessThanHeight = 12;
    // A box 40 high gets a font size of 28.
    float fontSize = size.height - kLessThanHeight;
    m_label = Label::create("", "", fontSize, {}, TextAlignment::Left);
    m_placeholderLabel = Label::create("", "", fontSize);
    m_placeholderLabel->setVisible(false);
    for (Label* label : {m_label.get(), m_placeholderLabel.get()}) {
        label->setAnchorPoint({0, 1});
        m_box->addChild(label);
    }
    setFontColor({255, 255, 255});
    setPlaceholderFontColor({166, 166, 166});
    setContentSize(size);
    return true;
}

void EditBoxImplAndroid::setContentSize(Size size) {
    constexpr float kLessThanWidth = 30;
    m_contentSize = size;
    // For a box of 200 by 40 the label measures 170 by 40, and both labels hang by their top left
    // corner at (5, 35).
    m_label->setDimensions({size.width - kLessThanWidth, size.height});
    for (Label* label : {m_label.get(), m_placeholderLabel.get()})
        label->setPosition(kInset, size.height - kInset);
    showText();
}

// --- look ---

void EditBoxImplAndroid::setFont(std::string_view name, int size) {
    m_label->setFontName(name);
    m_label->setFontSize(float(size));
    setPlaceholderFont(name, size);
}

void EditBoxImplAndroid::setPlaceholderFont(std::string_view name, int size) {
    m_placeholderLabel->setFontName(name);
    m_placeholderLabel->setFontSize(float(size));
}

void EditBoxImplAndroid::setFontColor(Color3 color) {
    m_color = color;
    m_label->setColor(color);
}

void EditBoxImplAndroid::setPlaceholderFontColor(Color3 color) {
    m_placeholderLabel->setColor(color);
}

void EditBoxImplAndroid::setText(std::string_view text) {
    if (!text.data()) return;
    m_text = text;
    m_placeholderLabel->setVisible(m_text.empty());
    showText();
}

/// Of a text wider than the box only the beginning is seen.
void EditBoxImplAndroid::showText() {
    std::string dots;
    // One dot stands for each character, not each byte. Only the label is masked: m_text stays
    // readable and is what the dialog receives.
    if (m_inputFlag == EditBox::kPassword)
        for (size_t i = characterCount(m_text); i > 0; --i) dots += "\u25CF";
    m_label->setString(m_inputFlag == EditBox::kPassword ? dots : m_text);
    // Read after setString, so that the width is that of the new text. In a box 200 wide the limit
    // is 190, and a rectangle of 260 is cut to 190.
    Rect rect = m_label->getTextureRect();
    float widest = m_contentSize.width - 2 * kInset;
    if (m_text.empty() || rect.size.width <= widest) return;
    rect.size.width = widest;
    m_label->setTextureRect(rect);
}

void EditBoxImplAndroid::setPlaceHolder(std::string_view text) {
    if (!text.data()) return;
    m_placeHolder = text;
    // A placeholder set while there is a text stays hidden until setText or onEndEditing finds the
    // text empty.
    if (!m_placeHolder.empty() && m_text.empty()) m_placeholderLabel->setVisible(true);
    m_placeholderLabel->setString(text);
}

void EditBoxImplAndroid::hideText() {
    m_label->setVisible(false);
    m_placeholderLabel->setVisible(false);
}

void EditBoxImplAndroid::onEndEditing() {
    m_label->setVisible(true);
    m_placeholderLabel->setVisible(m_text.empty());
}

// --- dialog ---

void EditBoxImplAndroid::openKeyboard() {
    // A listener told of the beginning may drop the box, which owns this editor; the reference
    // keeps both until the dialog has been requested.
    Ref<EditBox> hold(m_box);
    if (auto delegate = m_box->getDelegate()) delegate->editBoxEditingDidBegin(m_box);
    m_box->getScriptEditBoxHandler()("began", m_box);
    editing = this;
    showDialog();
}

void EditBoxImplAndroid::showDialog() {
    const View& view = Director::shared().getView();
    Size size = m_box->getContentSize();
    Rect box = m_box->nodeToWorldTransform().apply(Rect(0, 0, size.width, size.height));
    Point viewport = view.getViewportOrigin();
    // The signature has to match the arguments in number and order. Positions are scaled and then
    // moved by the viewport's origin: a left edge at 100 with scale 2 and origin 10 becomes 210.
    Jni::callStatic(
        "zelk/lib/ZelkHelper", "showEditTextDialog", "(Ljava/lang/String;ZIIIIIIIIIIII)V", m_text, true,
        m_inputMode, m_inputFlag, m_returnType, m_maxLength, int(box.minX() * view.getScaleX() + viewport.x),
        int(box.maxY() * view.getScaleY() + viewport.y), int(m_contentSize.width * view.getScaleX()),
        int(m_contentSize.height * view.getScaleY()), int(m_label->getFontSize() * view.getScaleX()),
        int(m_color.r), int(m_color.g), int(m_color.b));
}

void EditBoxImplAndroid::coverByDialog() {
    if (editing) editing->hideText();
}

void EditBoxImplAndroid::finishDialog(std::string_view text) {
    if (editing) editing->takeText(text);
}

void EditBoxImplAndroid::takeText(std::string_view text) {
    // Any of those who hear of it may close the screen or set another text.
    Ref<EditBox> box(m_box);
    Ref<Object> listener(as<Object>(box->getDelegate()));
    setText(text);
    // A copy, because a listener that sets another text changes m_text while the typed one is
    // still being reported.
    std::string typed = m_text;
    // The delegate is asked for anew before each call, since the previous call may have replaced
    // or removed it.
    if (auto delegate = box->getDelegate()) delegate->editBoxTextChanged(box, typed);
    if (auto delegate = box->getDelegate()) delegate->editBoxEditingDidEnd(box);
    if (auto delegate = box->getDelegate()) delegate->editBoxReturn(box);
    for (const char* event : {"changed", "ended", "return"}) box->getScriptEditBoxHandler()(event, box.get());
    // Comes last so that the placeholder follows the final text: if a listener empties the box,
    // the placeholder appears.
    onEndEditing();
}

}  // namespace eng

extern "C" {

// The Java array is valid only during this call, so its bytes are copied before the work is queued
// for the main thread.
JNIEXPORT void JNICALL Java_zelk_lib_ZelkHelper_nativeSetMultiEditTextDialogResult(JNIEnv* env, jclass,
                                                                                   jbyteArray text) {
    // The dialog may have taken the surface, on which the listener builds its screens. A frame has one.
    eng::runOnMainThread([bytes = eng::Jni::toBytes(env, text)] {
        // A std::string never yields a null pointer, so an empty result clears the text instead of
        // being ignored by setText.
        eng::EditBoxImplAndroid::finishDialog(std::string(bytes.begin(), bytes.end()));
    });
}

JNIEXPORT void JNICALL Java_zelk_lib_ZelkHelper_nativeHideEditMultiText(JNIEnv*, jclass) {
    eng::EditBoxImplAndroid::coverByDialog();
}

}  // extern "C"
