#pragma once

#include <array>

#include "scenes/game/common/Screen.h"

namespace battle {
class BattleDialogInfo;
}

/// The box in which the story's persons talk, a line at a time. Its owner makes the button go on.
class StoryTalk : public Node, public LayoutOwner {
public:
    /// Its root is a `StoryTalk`.
    static constexpr const char* kLayout = "SN_ui/ccb/sn_common/storyTalk";

    /// Null only takes the speaker away.
    void showInfo(const battle::BattleDialogInfo* line);

    Node* getDialogLeft() const { return m_pBubbles[kLeft]; }
    Node* getDialogRight() const { return m_pBubbles[kRight]; }
    Node* getDialogNoHead() const { return m_pBubbles[kNoHead]; }
    Node* getContainerLeft() const { return m_pContainerLeft; }
    Node* getContainerRight() const { return m_pContainerRight; }
    Label* getDialogLabelLeft() const { return m_pLabels[kLeft]; }
    Label* getDialogLabelRight() const { return m_pLabels[kRight]; }
    Label* getDialogLabelNoHead() const { return m_pLabels[kNoHead]; }
    MenuItem* getNextDialogButton() const { return m_pNextDialogButton; }

private:
    enum Direction { kNoHead, kLeft, kRight, kDirections };

    static Sprite* makeSpeaker(const battle::BattleDialogInfo& line);

    /// They take the places of the layout's labels with the first line.
    std::array<Ref<RichLabelTTF>, kDirections> m_texts;

    Members<Node, kDirections> m_pBubbles{this, {"m_pDialogNoHead", "m_pDialogLeft", "m_pDialogRight"}};
    Members<Label, kDirections> m_pLabels{
        this, {"m_pDialogLabelNoHead", "m_pDialogLabelLeft", "m_pDialogLabelRight"}};
    Member<Node> m_pContainerLeft{this, "m_pContainerLeft"};
    Member<Node> m_pContainerRight{this, "m_pContainerRight"};
    Member<MenuItem> m_pNextDialogButton{this, "m_pNextDialogButton"};
};

using StoryTalkLoader = eng::LoaderOf<StoryTalk>;
