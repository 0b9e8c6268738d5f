#pragma once

#include "scenes/game/common/Screen.h"

/// How a hunt has ended. It closes with its button.
class SoulHunterResult : public DLayer, public LayoutOwner {
protected:
    bool initWithLayout(const char* layout);
    /// The rewards of the hunt, in rows of three.
    void addDrops(Node* host);
    /// Once more on the same rival, who may be gone meanwhile.
    void offerAnother(DButton* button);
    void closeCallBack();

private:
    void againCallBack();

    Member<DButton> m_pBackButton{this, "m_pBackButton"};
};

/// A soul was taken.
class SoulHunterSuccess : public SoulHunterResult {
public:
    bool init() override;

private:
    Member<Node> m_pContainer{this, "m_pContainer"};
};

/// The fight was won, but there was no soul.
class SoulHunterFail : public SoulHunterResult {
public:
    bool init() override;

private:
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pAgainButton{this, "m_pAgainButton"};
};

class SoulHunterDefeate : public SoulHunterResult {
public:
    bool init() override;

private:
    Member<DButton> m_pAgainButton{this, "m_pAgainButton"};
};
