#pragma once

#include "model/destiny/DestinyInfo.h"
#include "scenes/game/common/Screen.h"

/// What the icon of a destiny and its page show alike.
class DestinyLook {
public:
    explicit DestinyLook(LayoutOwner* owner)
        : m_pHighLight(owner, "m_pHighLight"),
          m_pGrade(owner, "m_pGrade"),
          m_pContainer(owner, "m_pContainer"),
          m_pName(owner, "m_pName"),
          m_pLevel(owner, "m_pLevel"),
          m_pProperty(owner, "m_pProperty?") {}

    void show(const destiny::DestinyInfo* destiny) const;
    /// Only the numbers, such as those of a preview.
    void showLevel(const destiny::DestinyInfo* destiny) const;

private:
    Member<Node> m_pHighLight;
    Member<Sprite> m_pGrade;
    Member<Node> m_pContainer;
    Member<Label> m_pName;
    Member<BitmapLabel> m_pLevel, m_pProperty;
};

/// Shows the holder with nothing but the animation in it, which goes on if it plays already, or hides the
/// emptied holder.
void showEffect(Node* holder, bool shown, const std::string& animation, float scale = 1);
