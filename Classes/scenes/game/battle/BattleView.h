#pragma once

#include <map>

#include "components/DEffectNode.h"
#include "scenes/game/battle/BattleDelegate.h"
#include "scenes/game/battle/FateLayer.h"
#include "scenes/game/battle/UnitView.h"
#include "scenes/game/common/Screen.h"

namespace battle {
class BattleDialogInfo;
}
namespace pve {
class MapInfo;
}
class StoryTalk;

/// The battlefield: scenery, fighters, the strength of both sides and the buttons for speed and skipping.
/// What is timed takes a delay and gives the time at which it ends, both in seconds from now.
class BattleView : public DLayer, public LayoutOwner {
public:
    static BattleView* create(battle::BattleInfo* record);
    bool initWithRecord(battle::BattleInfo* record);

    BattleDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(BattleDelegate* delegate) { m_delegate = delegate; }
    /// The button stays where a battle cannot be skipped, and the delegate says why not.
    void createSkipButton(bool canSkip);
    /// Null for a unit that is not on the field.
    UnitView* getUnit(uint32_t unitId) const;

    float playSkill(const battle::ActionSkill& action, float delay);
    float playSkillEffect(const battle::ActionSkill& action, float delay);
    float playSkillCover(const battle::ActionSkill& action, float delay);
    /// Banners wait for each other.
    void playEffect(DEffectNode* banner) { m_banners->addNode(banner); }
    /// Ends in the delegate's `beforeStartBattle`.
    void playFateEffect();

    /// False when there is no box that the player could go on from.
    bool playDialog(const battle::BattleDialogInfo* line);
    void hideDialog();
    bool isDialogShown() const { return m_dialog != nullptr; }

    /// Breaks the player's stars but for so many, and all of the foe's when one is kept.
    void removeStar(unsigned kept);
    /// Once the rest of the fight will not be seen.
    void emptyBeatenBar();
    /// Ends the showing of fates.
    void reset();

    void updatePower();
    void updateSpeedUp();
    void toggleSpeed();

private:
    static constexpr size_t kStars = 3;
    using Stars = Members<UIAnimate, kStars>;

    struct Side {
        FateLayer::Side units;
        /// Hit points, each weighted by its unit's factor, when all are unhurt.
        double fullPower = 0;
        float shownPower = 0;
    };

    void initScenery();
    void initNames();
    std::string foeName(const pve::MapInfo* map) const;
    void initEffectAnchor(Node* anchor);
    void initUnits();
    void showPower(Side& side, DProgressBar* bar, Stars& stars, bool canLoseAll);
    void breakForGood(UIAnimate* star);
    uint8_t casterSide(const battle::ActionSkill& action) const;
    void startBattle();
    void onSkip();
    void onNextDialog();

    WeakRef<BattleDelegate> m_delegate;
    Ref<battle::BattleInfo> m_record;
    std::map<uint32_t, Ref<UnitView>> m_units;
    Side m_left, m_right;
    Ref<DEffectLayer> m_banners;
    Ref<FateLayer> m_fates;
    Ref<StoryTalk> m_dialog;

    Member<DProgressBar> m_PowerLeft{this, "m_PowerLeft"};
    Member<DProgressBar> m_PowerRight{this, "m_PowerRight"};
    Member<Label> m_pNameLeft{this, "m_pNameLeft"};
    Member<Label> m_pNameRight{this, "m_pNameRight"};
    Member<BitmapLabel> m_pSceneName{this, "m_pSceneName"};
    Member<Node> m_pSceneNode{this, "m_pSceneNode"};
    Member<MenuItem> m_pSpeedUp{this, "m_pSpeedUp"};
    Member<MenuItem> m_pSkipMenu{this, "m_pSkipMenu"};
    /// Each shows the speed that a tap would choose.
    Member<Node> m_p1x{this, "m_p1x"};
    Member<Node> m_p2x{this, "m_p2x"};
    Member<Node> m_EffectNodeLeft{this, "m_EffectNodeLeft"};
    Member<Node> m_EffectNodeRight{this, "m_EffectNodeRight"};
    Member<Node> m_pGridCenter{this, "m_pGridCenter"};
    Stars m_pBloodStars{this, "m_pBloodStar", 0};
    Stars m_pRightBloodStars{this, "m_pRightBloodStar", 0};
};
