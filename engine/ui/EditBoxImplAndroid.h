#pragma once

#include "core/Ref.h"
#include "ui/EditBoxImpl.h"

namespace eng {

class Label;

/// Shows the text in labels and has it edited in a dialog of the application, which may cover the box.
class EditBoxImplAndroid : public EditBoxImpl {
public:
    using EditBoxImpl::EditBoxImpl;
    ~EditBoxImplAndroid() override;

    bool initWithSize(Size size) override;
    void setFont(std::string_view name, int size) override;
    void setFontColor(Color3 color) override;
    void setPlaceholderFont(std::string_view name, int size) override;
    void setPlaceholderFontColor(Color3 color) override;
    void setInputMode(int mode) override { m_inputMode = mode; }
    void setInputFlag(int flag) override { m_inputFlag = flag; }
    void setMaxLength(int length) override { m_maxLength = length; }
    int getMaxLength() const override { return m_maxLength; }
    void setReturnType(int type) override { m_returnType = type; }
    bool isEditing() const override { return false; }
    void setText(std::string_view text) override;
    const std::string& getText() const override { return m_text; }
    void setPlaceHolder(std::string_view text) override;
    void doAnimationWhenKeyboardMove(float, float) override {}
    void openKeyboard() override;
    void closeKeyboard() override {}

    void setPosition(Point) override {}
    void setVisible(bool) override {}
    void setContentSize(Size size) override;
    void setAnchorPoint(Point) override {}
    void visit() override {}
    void onEnter() override {}

    virtual void onEndEditing();

    /// The dialog's answers go to the editor that opened it last, if that still lives.
    static void finishDialog(std::string_view text);
    static void coverByDialog();

private:
    void showDialog();
    void showText();
    void takeText(std::string_view text);
    void hideText();

    Size m_contentSize;
    Ref<Label> m_label, m_placeholderLabel;
    std::string m_text, m_placeHolder;
    Color3 m_color;
    int m_inputMode = 6, m_inputFlag = 4, m_returnType = 0;
    int m_maxLength = -1;
};

}  // namespace eng
