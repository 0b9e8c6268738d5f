#pragma once

#include "layout/LayoutOwner.h"
#include "layout/NodeLoader.h"
#include "ui/MenuItem.h"

/// A button designed as a layout of its own. The screen that places it reaches its menu item.
class DButton : public eng::Node, public eng::LayoutOwner {
public:
    /// Null when the layout has none.
    virtual eng::ImageMenuItem* getButton() const { return m_pButton; }

private:
    eng::Member<eng::ImageMenuItem> m_pButton{this, "m_pButton"};
};

/// A button with a mark that shows whether it is selected.
class DButtonSelect : public DButton {
public:
    void setSelected(bool selected) {
        if (m_pMark) m_pMark->setSelected(selected);
    }

private:
    eng::Member<eng::ImageMenuItem> m_pMark{this, "m_pMark"};
};

using DButtonLoader = eng::LoaderOf<DButton>;
using DButtonSelectLoader = eng::LoaderOf<DButtonSelect>;
