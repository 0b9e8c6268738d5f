/*
 * Two layout nodes, one inside the other: the inner shows a warrior by id, the outer adds the
 * progress of a slot. The inner one hands out its button and effect nodes because its owner
 * decides when they are enabled or shown; setWarriorId leaves them alone.
 */
#pragma once

#include "model/destiny/DestinySlot.h"
#include "scenes/game/common/Screen.h"

/// The warrior whom a slot of a destiny asks for.
class DestinyWarriorIcon : public Node, public LayoutOwner {
public:
    void setWarriorId(uint32_t warriorId);
    ImageMenuItem* getMenuItem() const { return m_pMenuItem; }
    Node* getHighLight() const { return m_pHighLight; }
    // DestinyWarriorView plays its effect here once the offer completes the slot; setSlot of the
    // item does not touch it.
    Node* getFullEffect() const { return m_pFullEffect; }

private:
    Member<Sprite> m_pGrade{this, "m_pGrade"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<ImageMenuItem> m_pMenuItem{this, "m_pMenuItem"};
    Member<Node> m_pHighLight{this, "m_pHighLight"};
    Member<Node> m_pFullEffect{this, "m_pFullEffect"};
    Member<Label> m_pName{this, "m_pName"};
};

/// The same with how far the slot is filled.
class DestinyWarriorIconItem : public Node, public LayoutOwner {
public:
    // Reads the slot once and keeps no link to it, so call this again when the slot changes.
    void setSlot(const destiny::DestinySlot* slot);
    DestinyWarriorIcon* getIcon() const { return m_pIcon; }

private:
    Member<BitmapLabel> m_pCount{this, "m_pCount"};
    Member<Node> m_pCanBeCollected{this, "m_pCanBeCollected"};
    Member<DestinyWarriorIcon> m_pIcon{this, "m_pIcon"};
};

using DestinyWarriorIconLoader = eng::LoaderOf<DestinyWarriorIcon>;
using DestinyWarriorIconItemLoader = eng::LoaderOf<DestinyWarriorIconItem>;
inline OwnLoader destinyWarriorIconLoader() {
    return {"DestinyWarriorIcon", eng::make<DestinyWarriorIconLoader>()};
}
inline OwnLoader destinyWarriorIconItemLoader() {
    return {"DestinyWarriorIconItem", eng::make<DestinyWarriorIconItemLoader>()};
}
