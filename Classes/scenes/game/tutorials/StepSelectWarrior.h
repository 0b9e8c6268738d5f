#pragma once

#include "scenes/game/tutorials/StepEnForce.h"

/// Lets the player choose the first warrior, out of up to three or five as the server says.
class StepSelectWarrior : public StepEnForce {
private:
    static constexpr int kFewChoices = 3, kManyChoices = 5;

    using StepEnForce::init;
    bool init(tutorial::StepInfo* info) override;
    void loadUI() override;
    bool checkWhetherNeedSkipKeyStep() const override { return false; }
    void reportFinished() override;
    int defaultChoice() const;
    void updateInfo(int index);
    void chooseMenuCallBack(Object* item);
    void selectCallBack() { finishStep(); }

    int m_choiceCount = kManyChoices;
    int m_selected = -1;

    /// The marks of the chosen one.
    Members<Sprite, kManyChoices> m_pWarriors{this, "m_pWarrior?", 1};
    /// Behind the first three choices, and behind the others.
    Members<Sprite, 2> m_pBackgrounds{this, {"m_pBg", "m_pBg2?"}};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Callbacks m_callbacks{this, {{"chooseMenuCallBack", &StepSelectWarrior::chooseMenuCallBack}}};
};

/// A choice that a layout may place as a layout of its own.
class TutorialWarrior : public Node, public LayoutOwner {
public:
    Node* getContainer() const { return m_pContainer; }
    MenuItem* getSelectStatus() const { return m_pSelectStatus; }
    Node* getEffectNode() const { return m_pEffectNode; }
    tutorial::WarriorInfo* getWarriorInfo() const { return m_warriorInfo; }
    void setWarriorInfo(tutorial::WarriorInfo* info) { m_warriorInfo = info; }
    Sprite* getWarriorImage() const { return m_warriorImage; }
    void setWarriorImage(Sprite* image);

private:
    Ref<tutorial::WarriorInfo> m_warriorInfo;
    Ref<Sprite> m_warriorImage;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<MenuItem> m_pSelectStatus{this, "m_pSelectStatus"};
    Member<Node> m_pEffectNode{this, "m_pEffectNode"};
};

using TutorialWarriorLoader = eng::LoaderOf<TutorialWarrior>;
