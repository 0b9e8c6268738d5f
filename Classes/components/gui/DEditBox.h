#pragma once

#include "ui/EditBox.h"
#include "ui/EditBoxImplAndroid.h"

// The game's text field has the engine's listeners and editors, under names of its own.
using DEditBoxDelegate = eng::EditBoxDelegate;
using DEditBoxImpl = eng::EditBoxImpl;
using DEditBoxImplAndroid = eng::EditBoxImplAndroid;

/// The game's text field: the engine's, which also keeps a node for its owner.
class DEditBox : public eng::EditBox {
public:
    static DEditBox* create(eng::Size size, eng::NineSliceSprite* normal,
                            eng::NineSliceSprite* pressed = nullptr,
                            eng::NineSliceSprite* disabled = nullptr) {
        return eng::create<DEditBox>(&DEditBox::initWithBackgrounds, size, normal, pressed, disabled);
    }

    virtual eng::Node* getDEditBoxContainer() const { return m_container; }
    virtual void setDEditBoxContainer(eng::Node* container) { m_container = container; }

private:
    eng::Ref<eng::Node> m_container;
};
