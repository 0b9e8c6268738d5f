#pragma once

#include "model/drop/Drop.h"
#include "scenes/game/common/gui/GradeFrames.h"

struct RewardLook;

/// The icon of a reward of any kind, with its name and count. A layout has those members that it wants.
class AwardItemSmall : public Node, public LayoutOwner {
public:
    /// Null hides it. The reward is not kept.
    void updateView(drop::Drop* reward);
    /// An item without a count; an unknown one hides it.
    void showItem(uint32_t itemId);
    // The highlights stand still after each update.
    void setRotateAnimationPlay(bool play) { animate(m_pAnimateRotate, play); }
    void setScaleAnimatePlay(bool play) { animate(m_pAnimateScale, play); }

    Node* getGrade() const { return m_pGrade; }
    WarriorHeadGradeBg* getGradeNode() const { return m_pGradeNode; }
    WarriorGradeBg* getGradeBg() const { return m_pGradeBg; }
    Node* getIconSprite() const { return m_pIconSprite; }
    RichLabelTTF* getItemRichName() const { return m_pItemRichName; }
    Label* getItemName() const { return m_pItemName; }
    BitmapLabel* getItemNum() const { return m_pItemNum; }
    Label* getItemNumTTF() const { return m_pItemNumTTF; }
    MenuItem* getIconMenu() const { return m_pIconMenu; }

private:
    static void animate(UIAnimate* highlight, bool play);
    void clear();
    void showCount(uint32_t count);
    void showFrame(const RewardLook& look);
    void showIcon(Sprite* icon, float scale);
    Sprite* makeIcon(const RewardLook& look, drop::DropType type) const;

    /// Carries the icon within the scaling highlight.
    Ref<Sprite> m_iconHolder = Sprite::create();

    Member<Node> m_pGrade{this, "m_pGrade?"};
    Member<WarriorHeadGradeBg> m_pGradeNode{this, "m_pGradeNode?"};
    Member<WarriorGradeBg> m_pGradeBg{this, "m_pGradeBg?"};
    Member<Node> m_pIconSprite{this, "m_pIconSprite"};
    Member<MenuItem> m_pIconMenu{this, "m_pIconMenu"};
    Member<RichLabelTTF> m_pItemRichName{this, "m_pItemRichName?"};
    Member<Label> m_pItemName{this, "m_pItemName"};
    Member<BitmapLabel> m_pItemNum{this, "m_pItemNum"};
    Member<Label> m_pItemNumTTF{this, "m_pItemNumTTF?"};
    Member<Node> m_pSoulMark{this, "m_pSoulMark"};
    Member<Node> m_pPieceIcon{this, "m_pPieceIcon"};
    Member<Node> m_pDressMark{this, "m_pDressMark"};
    Member<UIAnimate> m_pAnimateRotate{this, "m_pAnimateRotate"};
    Member<UIAnimate> m_pAnimateScale{this, "m_pAnimateScale"};
    // Both from grade 1 on.
    Members<Node, 5> m_pGrounds{
        this, {"m_pGreenNode", "m_pBlueNode", "m_pPurpleNode", "m_pOrangeNode", "m_pRedNode"}};
    Members<Node, 4> m_pSoulCircles{
        this, {"m_pGreenCircle?", "m_pBlueCircle?", "m_pPurpleCircle?", "m_pOrangeCircle?"}};
};

using AwardItemSmallLoader = eng::LoaderOf<AwardItemSmall>;
