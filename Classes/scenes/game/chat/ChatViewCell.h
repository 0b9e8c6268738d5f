#pragma once

#include "model/chat/ChatInfo.h"
#include "scenes/game/common/Screen.h"

/// One message: who wrote it and when, above a bubble as large as its text.
class ChatViewCell : public TableCell, public LayoutOwner {
public:
    static ChatViewCell* create() { return eng::create<ChatViewCell>(); }
    bool init() override;

    void setChatInfo(const chat::ChatInfo& message);
    /// What the message takes in the list.
    float getHeight() const { return m_height; }

private:
    enum Sender { kSelf, kOther, kSystem, kSenders };

    void showBubble(Sender sender, Size textSize);

    Ref<Node> m_root;
    /// The player's own bubble as the layout has it. All bubbles hang from its upper left corner.
    eng::Rect m_reference;
    float m_height = 0;

    // Only the system's words are markup.
    Member<RichLabelTTF> m_pName{this, "m_pName"};
    Member<RichLabelTTF> m_pText{this, "m_pText"};
    Member<Node> m_pTitleSystemBg{this, "m_pTitleSystemBg"};
    Member<Label> m_pNameNormal{this, "m_pNameNormal"};
    Member<Label> m_pTextNormal{this, "m_pTextNormal"};
    Member<Node> m_pTitleNormalBg{this, "m_pTitleNormalBg"};
    Member<BitmapLabel> m_pVipTxt{this, "m_pVipTxt?"};
    Members<Node, kSenders> m_pBubbles{this, {"m_pSelfBj", "m_pOtherBj", "m_pSystemBg"}};
    Members<Node, kSenders> m_pArrows{this, {"m_pArrowSelf", "m_pArrow", "m_pArrowSystem"}};
};
