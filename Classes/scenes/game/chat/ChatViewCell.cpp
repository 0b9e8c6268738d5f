/*
 * Lays out a chat message in a cell that is used again for other messages. setChatInfo picks the
 * system or the normal set of labels, writes the title and the filtered text, and passes the
 * measured text size to showBubble, which sizes the bubble and sets the height that ChatView
 * reads.
 */
#include "scenes/game/chat/ChatViewCell.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/FilterModel.h"
#include "model/user/UserModel.h"

namespace {

constexpr float kWidestText = 590, kNarrowestBubble = 80, kTitleHeight = 38;
constexpr Size kPadding{30, 40};
constexpr eng::Color3 kWhite{255, 255, 255};

std::string titleOf(const chat::ChatInfo& message) {
    // A server id of 0 leaves the prefix out, and the title begins with the name.
    const std::string server = message.getSid() ? tr("Server%d", message.getSid()) + " " : "";
    return server + message.getName() + "  " + TimeUtil::formatTime(message.getTs(), "%H:%M:%S");
}

/// Wraps the text only when it is too wide for one line, and gives its size.
template <class AnyLabel>
Size write(const Member<AnyLabel>& label, std::string_view text) {
    label->setDimensions({});
    label->setString(text);
    if (label->getContentSize().width > kWidestText) label->setDimensions({kWidestText, 0});
    return label->getContentSize();
}

}  // namespace

bool ChatViewCell::init() {
    if (!TableCell::init()) return false;
    m_root = addLayout(this, "SN_ui/ccb/sn_liaotian/sn_liaotian_cell");
    m_pText->setFontFillColor(m_pText->getColor());
    m_pTextNormal->setFontFillColor(m_pTextNormal->getColor());
    // The layout's colour has to be read before the next line turns it white.
    m_pName->setFontFillColor(m_pName->getColor());
    m_pName->setColor(kWhite);
    m_pNameNormal->setFontFillColor(kWhite);
    m_pNameNormal->setColor(kWhite);
    showIf(m_pVipTxt, false);
    // Taken before showBubble first moves and resizes this very bubble.
    m_reference = {m_pBubbles[kSelf]->getPosition(), m_pBubbles[kSelf]->getContentSize()};
    return m_root;
}

void ChatViewCell::setChatInfo(const chat::ChatInfo& message) {
    const bool isSystem = message.getUid() == 0;
    // Filtered before it is measured, so the bubble fits the words that are shown.
    const std::string text = models()->getFilterModel()->filter(message.getMsg());
    showEither({m_pTitleSystemBg, m_pName, m_pText}, {m_pTitleNormalBg, m_pNameNormal, m_pTextNormal},
               isSystem);
    if (isSystem) {
        setLabel(m_pName, titleOf(message));
        showBubble(kSystem, write(m_pText, text));
    } else {
        setLabel(m_pNameNormal, titleOf(message));
        showBubble(message.getUid() == player()->getUserId() ? kSelf : kOther, write(m_pTextNormal, text));
    }
}

// The upper edge stays put and the bubble grows downwards. For a reference at y 10 with height 60,
// a text of 200 by 24 gives a bubble of 230 by 64 with its bottom at 70 - 64 = 6; the root then
// moves down by 6 to bring that edge to the cell's zero, and the cell is 64 + 38 = 102 high.
void ChatViewCell::showBubble(Sender sender, Size textSize) {
    const Size size{std::max(textSize.width + kPadding.width, kNarrowestBubble),
                    textSize.height + kPadding.height};
    const float bottom = m_reference.origin.y + m_reference.size.height - size.height;
    showOnly(m_pBubbles, sender);
    showOnly(m_pArrows, sender);
    m_pBubbles[sender]->setContentSize(size);
    m_pBubbles[sender]->setPosition(m_reference.origin.x, bottom);
    m_root->setPositionY(-bottom);
    m_height = size.height + kTitleHeight;
}
