#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/gui/EquipBox.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/equip/EquipSelectDelegates.h"
#include "scenes/game/equip/JiwuEnhanceDelegate.h"
#include "scenes/game/pve/PveDelegate.h"
#include "scenes/game/warrior/UnitPage.h"
#include "scenes/game/warrior/WarriorLook.h"
#include "scenes/game/warrior/WarriorVoice.h"

/// All about one warrior. For the player's own, it leads to what makes him stronger; any other may be shown
/// too:
///
///     auto view = WarriorInfoView::create(WarriorInfoView::kTypeCloseOnly);
///     view->setDelegate(this);
///     view->setWarrior(soul->getBaseInfo());
///
/// It stands on the screen's lower edge, takes itself off when it is closed, and may be kept.
class WarriorInfoView : public WarriorPage,
                        public JiwuSelecteDelegate,
                        public JiwuEnhanceDelegate,
                        public BackKeyInterface {
public:
    enum WarriorInfoType : uint8_t {
        kTypeOperate,
        kTypeCloseOnly,
        /// Offers to exchange tokens for his souls.
        kTypeSoulExchange
    };

    static WarriorInfoView* create() { return create(kTypeCloseOnly); }
    static WarriorInfoView* create(WarriorInfoType type);
    bool init() override { return init(kTypeCloseOnly); }
    virtual bool init(WarriorInfoType type);
    void onEnter() override;
    void onExit() override;
    /// Closes the runes first, if they are open, and then the page.
    void onBackKey() override;

    using WarriorPage::setWarrior;
    /// One whom the player need not own.
    void setWarrior(warrior::WarriorBaseInfo* kind) { setWarrior(warrior::WarriorCurInfo::create(kind)); }
    /// For the campaign, which shows the view as its popup.
    void setPveDelegate(PveDelegate* delegate) { m_pveDelegate = delegate; }
    uint8_t getWarriorInfoType() const { return m_type; }
    /// Counts from the next warrior or entering on.
    void setWarriorInfoType(uint8_t type) { m_type = type; }

    void selectedEquip(equip::JiwuCurInfo* jiwu) override;
    void enhanceJiwuBack() override { updateWarriorInfo(); }

private:
    void updateWarriorInfo() override;
    void updateFateContent();
    void updateTalents();
    void updateExchangeInfo();
    /// Elsewhere his places for them are shown empty.
    bool leadsToRunes() const;
    void updateJiwus();
    void layOutBody();
    void makeRoomFor(Node* lastPart);

    void closeCallBack();
    void menuCallBack(Object* sender);
    void touchSkillCallBack(Object* sender);
    void touchEquipCallBack(Object* sender);
    void tabCallBack(Object* sender) { showTalentPage(tagOf(sender)); }
    void showTalentPage(int page);
    void playVoiceCallback() { m_voice->play(); }
    void showJiwuInfoView(uint32_t jiwuId);
    void showJiwuSelectView(eng::Array* jiwus);
    void onJiwuEquipBack(const Json::Value& request, const Json::Value& answer);
    void exchangeCallBack(const Json::Value&, const Json::Value&) { updateExchangeInfo(); }

    uint8_t m_type = kTypeCloseOnly;
    /// Of the body, as the layout has it.
    float m_bodyHeight = 0;
    /// Whom the player has begun to read about.
    Ref<warrior::WarriorCurInfo> m_read;
    WeakRef<PveDelegate> m_pveDelegate;
    Ref<WarriorVoice> m_voice;
    /// Holds the list or the details of the runes.
    Ref<DetailHolder> m_jiwuContainer = addDetails(this);

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<eng::ScrollView> m_pScrollView{this, "m_pScrollView"};

    Member<Node> m_pWarriorSprite{this, "m_pWarriorSprite"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<Label> m_pName{this, "m_pName"};
    Member<Label> m_pDesc{this, "m_pDesc"};
    Member<Node> m_pHorn{this, "m_pHorn"};
    Member<Node> m_pHornAni{this, "m_pHornAni"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    Member<BitmapLabel> m_pRebornUpLevel{this, "m_pRebornUpLevel"};
    Member<BitmapLabel> m_pZizhiNum{this, "m_pZizhiNum"};
    GradeBars m_bars = gradeBars(this);
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Member<BitmapLabel> m_pAttack{this, "m_pAttack"};
    Member<BitmapLabel> m_pDefence{this, "m_pDefence"};
    Member<BitmapLabel> m_pHp{this, "m_pHp"};
    Member<BitmapLabel> m_pSpeed{this, "m_pSpeed"};
    Members<SkillBox, 2> m_pSkillBoxes{this, "m_pSkillBox", 1};
    Members<EquipBox, 4> m_pEquips{this, "m_pEquip", 0};

    Member<NineSliceSprite> m_pFateListBg{this, "m_pFateListBg"};
    Member<RichLabelTTF> m_pFateLabel{this, "m_pFateLabel"};
    /// Lies under the fates.
    Member<Node> m_pTalentNode{this, "m_pTalentNode"};
    /// What only those have who can be promoted.
    Member<Node> m_pBottom{this, "m_pBottom"};
    Member<Node> m_pTalentBg{this, "m_pTalentBg"};
    Members<RichLabelTTF, 2> m_pTalentLabels{this, {"m_pTalentLabel", "m_pTalentLabel2"}};
    Members<ImageMenuItem, 2> m_pTabs{this, "m_pTab", 1};

    Member<Node> m_pOperate{this, "m_pOperate"};
    Member<DButton> m_pStrengthen{this, "m_pStrengthen"};
    Member<DButton> m_pPromotionButton{this, "m_pPromotionButton"};
    Member<Node> m_pFontUp{this, "m_pFontUp"};
    Member<Node> m_pFontReborn{this, "m_pFontReborn"};
    Member<DButton> m_pDevelopButton{this, "m_pDevelopButton"};

    Member<Node> m_pExchangeNode{this, "m_pExchangeNode"};
    Member<BitmapLabel> m_pSoulAmount{this, "m_pSoulAmount"};
    Member<BitmapLabel> m_pExchageItemAmount{this, "m_pExchageItemAmount"};
    Member<DButton> m_pExchangeButton{this, "m_pExchangeButton"};

    Callbacks m_callbacks{this,
                          {{"closeCallBack", &WarriorInfoView::closeCallBack},
                           {"playVoiceCallback", &WarriorInfoView::playVoiceCallback},
                           {"tabCallBack", &WarriorInfoView::tabCallBack}}};
};
