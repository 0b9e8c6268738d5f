#include "scenes/game/common/DetailHolder.h"

#include "components/DCCBReader.h"
#include "components/NodeHelpers.h"

void DetailHolder::show(eng::Node* view) {
    fill(this, lacksLayout(view) ? nullptr : view);
}

bool DetailHolder::close() {
    const bool wasOpen = isOpen();
    fill(this, nullptr);
    return wasOpen;
}

eng::Node* DetailHolder::getShown() const {
    return getChildren().last();
}

void DetailHolder::forget() {
    close();
    m_views.clear();
}

DetailHolder* addDetails(eng::Node* owner, int zOrder) {
    auto holder = eng::create<DetailHolder>();
    if (owner) owner->addChild(holder, zOrder);
    return holder;
}
