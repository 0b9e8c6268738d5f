/*
 * Declares the help page and the cell its list is made of; the page keeps no list of its own,
 * since it fills it just once.
 */
#pragma once

#include "scenes/game/common/Screen.h"

namespace settings {
// Naming the class is enough here, because the cell takes only a pointer to it.
class GuideInfo;
}

/// The page of the settings that lists the help.
class Guide : public DLayer, public LayoutOwner {
public:
    bool init() override;

private:
    Member<Node> m_pContainer{this, "m_pContainer"};
};

class GuideCell : public TableCell, public LayoutOwner {
public:
    bool init() override { return TableCell::init() && addLayout(this, "ui/ccb/settings/guideCell"); }
    void setGuideInfo(const settings::GuideInfo* entry);

private:
    Member<Label> m_pTitleTTF{this, "m_pTitleTTF"};
    Member<Label> m_pInfoTTF{this, "m_pInfoTTF"};
};
