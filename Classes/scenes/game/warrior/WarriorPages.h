// The pages about a warrior that the band's screen and the line-up show alike.
#pragma once

#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/warrior/WarriorDelegate.h"

/// Kept by the holder, and given its warrior or pet anew each time.
template <class Page, class Unit>
Page* unitPage(DetailHolder* holder, WarriorDelegate* host, Unit* unit) {
    auto page = holder->kept<Page>();
    page->setDelegate(host);
    page->setWarrior(unit);
    return page;
}

/// Null for a view that only one of the screens has. The object is that of `showInfoView`.
eng::Node* warriorPage(DetailHolder* holder, WarriorDelegate* host, WarriorViewType type,
                       warrior::WarriorCurInfo* warrior, eng::Object* object);
