#pragma once

#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/warrior/FeedingPage.h"

/// A warrior gains levels from items.
class WarriorUpgradeView : public FeedingPage<warrior::WarriorCurInfo> {
public:
    bool init() override;
    void onEnter() override;

private:
    void updateWarriorInfo() override;
    void showPictures();
    const warrior::UpgradeItemInfo* findItem(uint32_t itemId) const override;
    void request(warrior::WarriorCurInfo* warrior, uint32_t itemId, uint32_t count,
                 const AnswerCallback& answer) override;
    void sortAnew(warrior::WarriorCurInfo* warrior) override;
    void onFed(JsonView data) override;
    void closeCallBack() { closeAs(kUpgradeView); }

    /// The number of the pictures shown.
    uint32_t m_avatarId = 0;

    Member<ImageMenuItem> m_pReturnButton{this, "m_pReturnButton"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pWarriorSprite{this, "m_pWarriorSprite"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<Label> m_pName{this, "m_pName"};
    Member<Label> m_pDesc{this, "m_pDesc"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    Member<BitmapLabel> m_pRebornUpLevel{this, "m_pRebornUpLevel"};
    GradeBars m_bars = gradeBars(this);
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Member<BitmapLabel> m_pAttackLabel{this, "m_pAttackLabel"};
    Member<BitmapLabel> m_pDefenceLabel{this, "m_pDefenceLabel"};
    Member<BitmapLabel> m_pHpLabel{this, "m_pHpLabel"};
    Member<BitmapLabel> m_pSpeedLabel{this, "m_pSpeedLabel"};
    // What a level adds.
    Member<BitmapLabel> m_pAddAttackLabel{this, "m_pAddAttackLabel"};
    Member<BitmapLabel> m_pAddDefenceLabel{this, "m_pAddDefenceLabel"};
    Member<BitmapLabel> m_pAddHpLabel{this, "m_pAddHpLabel"};
    Member<BitmapLabel> m_pAddSpeedLabel{this, "m_pAddSpeedLabel"};
    Members<SkillBox, 2> m_pSkillBoxes{this, "m_pSkillBox", 1};
    Member<Node> m_pTableNode{this, "m_pTableNode"};
    Member<Node> m_pAnimationNode{this, "m_pAnimationNode"};
};
