#pragma once

#include "model/item/ItemModel.h"
#include "scenes/game/common/CommonEffectNode.h"

/// A box opens over the dimmed screen. The callback finds the box in the effect, and then uses it.
class BoxEffect : public CommonEffectNode {
public:
    /// Null without the animation.
    static BoxEffect* create(item::ItemInfo* box);
    item::ItemInfo* getItemInfo() const { return m_box; }

private:
    bool initWithBox(item::ItemInfo* box);

    eng::Ref<item::ItemInfo> m_box;
};
