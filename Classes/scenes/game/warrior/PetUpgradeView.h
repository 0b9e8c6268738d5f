#pragma once

#include "components/DMessageBox.h"
#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/burn/BurnPetSelectDelegate.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/warrior/FeedingPage.h"

/// A pet gains levels from items. Other pets that are fed to it wake its second talent.
class PetUpgradeView : public FeedingPage<warrior::PetCurInfo>,
                       public BurnPetSelectDelegate,
                       public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    /// Closes the list of pets first, if it is open, and then the page.
    void onBackKey() override;

    void setSelectedWarrior(warrior::PetCurInfo* pet) override;
    void setSelectedWarriorMore(eng::Array* pets) override;

private:
    static constexpr size_t kSlots = 4;

    void updateWarriorInfo() override;
    void updateUpgrade();
    void showTalents(bool isUpgraded);
    const warrior::UpgradeItemInfo* findItem(uint32_t itemId) const override;
    void request(warrior::PetCurInfo* pet, uint32_t itemId, uint32_t count,
                 const AnswerCallback& answer) override;
    void sortAnew(warrior::PetCurInfo* pet) override;

    void onIconClick(Object* sender);
    void showWarriorSelectList();
    void emptySlots();
    void resetAfterBurn();
    void onAutoClick();
    void onAutoList();
    void onUpClick();
    void confirmBurn(MessageType answer, DMessageBox*);
    void closeCallBack() { closeAs(kPetUpgradeView); }

    /// The one that is being filled.
    size_t m_slot = 0;
    /// What the upgrade bar shows, to flash when that has grown.
    Ref<warrior::PetCurInfo> m_shownPet;
    uint32_t m_shownUpExp = 0;
    /// Holds the list of those who may be fed to it.
    Ref<DetailHolder> m_picker = addDetails(this);

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<eng::ScrollView> m_pScrollView{this, "m_pScrollView"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<Node> m_pUpLevelNode{this, "m_pUpLevelNode"};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    GradeBars m_bars = gradeBars(this);
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Member<Label> m_pAttackLabel{this, "m_pAttackLabel"};
    Member<Label> m_pDefenceLabel{this, "m_pDefenceLabel"};
    Member<Label> m_pHpLabel{this, "m_pHpLabel"};
    // What a level adds.
    Member<Label> m_pAddAttackLabel{this, "m_pAddAttackLabel"};
    Member<Label> m_pAddDefenceLabel{this, "m_pAddDefenceLabel"};
    Member<Label> m_pAddHpLabel{this, "m_pAddHpLabel"};
    Member<Node> m_pTableNode{this, "m_pTableNode"};

    Members<ItemBox, kSlots> m_pIcons{this, "m_pIcon", 1};
    Member<DButton> m_pBtnAuto{this, "m_pBtnAuto"};
    Member<DButton> m_pBtnUp{this, "m_pBtnUp"};
    Member<DProgressBar> m_pProgress{this, "m_pProgress"};
    Member<Label> m_pProTxt{this, "m_pProTxt"};
    Members<Node, 2> m_pActive{this, "m_pActive", 1};
    Members<Label, 2> m_pDes{this, "m_pDes", 1};
};
