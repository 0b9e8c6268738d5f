// The lists from which the player picks who takes a place: a warrior of his band, or a pet.
#pragma once

#include "model/formation/PositionInfo.h"
#include "model/warrior/PetCurInfo.h"
#include "model/warrior/WarriorCurInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/formation/FormationDelegate.h"

/// A candidate: his fight in the place, and what the place would gain or lose by him.
template <class Unit>
class CandidateRow : public TableCell, public LayoutOwner {
public:
    using Record = Unit;

    bool init() override;
    void setDelegate(FormationDelegate* delegate) { m_delegate = delegate; }
    /// Counts from the next warrior on.
    void setPosInfo(formation::PositionInfo* position) { m_position = position; }
    void setWarrior(Unit* unit);

protected:
    virtual void showPicture() = 0;
    /// Who stands there now, or null.
    virtual const Unit* holder(const formation::PositionInfo& position) const = 0;
    virtual void join(uint32_t positionId) = 0;
    virtual void showDetails() = 0;

    WeakRef<FormationDelegate> m_delegate;
    Ref<Unit> m_warrior;

    Member<Node> m_pAvatorContainer{this, "m_pAvatorContainer"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};

private:
    void updateCellView();
    void updateFight();
    void joinButtonCallback();
    void viewCallBack();

    Ref<formation::PositionInfo> m_position;

    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pCurrentFight{this, "m_pCurrentFight"};
    Member<BitmapLabel> m_pAddFight{this, "m_pAddFight"};
    Member<BitmapLabel> m_pSubFight{this, "m_pSubFight"};
    Member<Sprite> m_pUpArrow{this, "m_pUpArrow"};
    Member<Sprite> m_pDownArrow{this, "m_pDownArrow"};
    Member<DButton> m_pJoinButton{this, "m_pJoinButton"};
    Members<Node, 5> m_grades{this, {"gradeGreen", "gradeBlue", "gradePurple", "gradeOrange", "gradeRed"}};

    Callbacks m_callbacks{this, {{"viewCallBack", &CandidateRow::viewCallBack}}};
};

class FormationSelectCell : public CandidateRow<warrior::WarriorCurInfo> {
private:
    void showPicture() override;
    const warrior::WarriorCurInfo* holder(const formation::PositionInfo& position) const override;
    void join(uint32_t positionId) override;
    void showDetails() override;
};

class PetSelectCell : public CandidateRow<warrior::PetCurInfo> {
public:
    bool init() override;

private:
    void showPicture() override;
    const warrior::PetCurInfo* holder(const formation::PositionInfo& position) const override;
    void join(uint32_t positionId) override;
    void showDetails() override;

    /// In layouts that place pets otherwise than warriors.
    Member<Node> m_pPetContainer{this, "m_pPetContainer?"};
};

/// All who are placed nowhere yet. What a choice is for, and where the way back leads, is the delegate's
/// last page. The view may be kept.
template <class Row>
class CandidateList : public DLayer, public LayoutOwner {
public:
    void onEnter() override;
    void setDelegate(FormationDelegate* delegate) { m_delegate = delegate; }
    void setPosInfo(formation::PositionInfo* position);

protected:
    bool initWithTitle(int title);
    virtual void refill(eng::Array* units) = 0;
    virtual void updateWarriorList();

    Ref<eng::Array> m_warriors = eng::Array::create();
    Member<Node> m_pZhaomuBox{this, "m_pZhaomuBox"};

private:
    void callbackReturn();

    WeakRef<FormationDelegate> m_delegate;
    Ref<formation::PositionInfo> m_position;
    Ref<DList> m_list;

    Member<Node> m_pChangeHeroLabel{this, "m_pChangeHeroLabel"};
    Member<Node> m_pChangeEquipLabel{this, "m_pChangeEquipLabel"};
    Member<Node> m_pPetSelectTitle{this, "m_pPetSelectTitle"};
    /// Where the list begins and where it ends.
    Member<Node> m_pPageContainer{this, "m_pPageContainer"};
    Member<Node> m_pPageContainerEnd{this, "m_pPageContainerEnd"};

    Callbacks m_callbacks{this, {{"callbackReturn", &CandidateList::callbackReturn}}};
};

class FormationSelectView : public CandidateList<FormationSelectCell> {
public:
    bool init() override;

private:
    void refill(eng::Array* warriors) override;
    void updateWarriorList() override;
    void openMallLottery();

    Member<DButton> m_pZhaomuBtn{this, "m_pZhaomuBtn"};
};

class FormationPetSelectView : public CandidateList<PetSelectCell> {
public:
    bool init() override;

private:
    void refill(eng::Array* pets) override;
};
