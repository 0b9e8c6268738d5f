#pragma once

#include "scenes/game/warrior/UnitPage.h"
#include "scenes/game/warrior/WarriorCard.h"

namespace warrior {
class PotBuff;
}

/// A warrior is trained: pills, and points if the player likes, turn his potential into a random change of
/// his values. The result waits on the server until the player keeps it or gives it up.
class WarriorDevelopView : public WarriorPage {
public:
    bool init() override;
    void onEnter() override;

private:
    /// What the server calls the ways to train. The even ones cost points too.
    enum DevelopType : unsigned { kPills = 1, kPillsAndPoints, kManyPills, kManyPillsAndPoints };
    static uint32_t pillsFor(unsigned type);
    static uint32_t pointsFor(unsigned type);

    void updateWarriorInfo() override { updateWarriorDevelop(); }
    void updateWarriorDevelop();
    void updatePills();
    void showUpLevel();
    void updateSelectButtons();
    /// Shows the result that waits, if there is one, and the buttons that go with it.
    void updateDevelopResult();
    void showResult(const warrior::PotBuff& result);
    void showChange(size_t property, int change);
    void changeDevelopButtonState(bool isNormal);
    void setDevelopResultInfoVisible(bool isVisible);
    const warrior::PotBuff* result() const;

    void closeCallBack(Object* = nullptr) { closeAs(kDevelopView); }
    void selectCallBack(Object* sender);
    void BottomButtonsCallBack(Object* sender);
    void developWarrior();
    bool canDevelop() const;
    void sendDevelop();
    void confirmButtonCallBack();
    void giveUpCallBack();
    void onKeptBeforeNext(const Json::Value& request, const Json::Value& answer);
    void onAnswer(const Json::Value& request, const Json::Value& answer);

    unsigned m_type = kPills;

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    WarriorCard m_card{this};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Members<Node, 5> m_pColorGrades{this, "m_pColorGrade", 1};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    Member<BitmapLabel> m_pRebornUpLevel{this, "m_pRebornUpLevel"};
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Member<Label> m_pPot{this, "m_pPot"};
    Member<Label> m_pPill{this, "m_pPill"};
    Members<Label, 4> m_pValues{this, {"m_pAttack", "m_pDefence", "m_pHp", "m_pSpeed"}};

    // The result.
    Members<Label, 4> m_pAdded{this, {"m_pAddedAttack", "m_pAddedDefence", "m_pAddedHp", "m_pAddedSpeed"}};
    Members<Sprite, 4> m_pUpArrows{
        this, {"m_pAttackUpArrow", "m_pDefenceUpArrow", "m_pHpUpArrow", "m_pSpeedUpArrow"}};
    Members<Sprite, 4> m_pDownArrows{
        this, {"m_pAttackDownArrow", "m_pDefenceDownArrow", "m_pHpDownArrow", "m_pSpeedDownArrow"}};
    Member<Label> m_pExpendPot{this, "m_pExpendPot"};
    Member<Label> m_pExpendPill{this, "m_pExpendPill"};

    Members<DButton, 2> m_pSelectButtons{this, "m_pSelectButton", 1};
    // What the three buttons do is said by their tags; each tag has its caption.
    Members<DButton, 3> m_pButtons{this, {"m_pLeftButton", "m_pMiddleButton", "m_pRightButton"}};
    Members<Node, 6> m_pTexts{
        this, {"TextReturn", "TextTen", "TextOne", "TextDevelop", "TextConfirm", "TextGiveUp"}};

    Callbacks m_callbacks{this,
                          {{"closeCallBack", &WarriorDevelopView::closeCallBack},
                           {"selectCallBack", &WarriorDevelopView::selectCallBack}}};
};
