#pragma once

#include "layout/LayoutOwner.h"
#include "layout/NodeLoader.h"
#include "ui/MenuItem.h"

/// A button designed as a layout of its own. The screen that places it reaches its menu item.
class DButton : public eng::Node, public eng::LayoutOwner {
public:
    static DButton* create() { return eng::create<DButton>(); }
    virtual eng::ImageMenuItem* getButton() const { return m_pButton; }

protected:
    eng::LayoutMembers layoutMembers() const override { return {{"m_pButton", &DButton::m_pButton}}; }

private:
    eng::Ref<eng::ImageMenuItem> m_pButton;
};

/// A button with a mark that shows whether it is selected.
class DButtonSelect : public eng::Node, public eng::LayoutOwner {
public:
    static DButtonSelect* create() { return eng::create<DButtonSelect>(); }
    virtual eng::ImageMenuItem* getButton() const { return m_pButton; }
    void setSelected(bool selected) {
        if (m_pMark) m_pMark->setSelected(selected);
    }

protected:
    eng::LayoutMembers layoutMembers() const override {
        return {{"m_pButton", &DButtonSelect::m_pButton}, {"m_pMark", &DButtonSelect::m_pMark}};
    }

private:
    eng::Ref<eng::ImageMenuItem> m_pButton, m_pMark;
};

using DButtonLoader = eng::LoaderOf<DButton>;
using DButtonSelectLoader = eng::LoaderOf<DButtonSelect>;
