#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/warrior/UnitPage.h"
#include "scenes/game/warrior/WarriorCard.h"
#include "scenes/game/warrior/WarriorDelegate.h"
#include "scenes/game/warrior/WarriorSelectDelegate.h"

/// Lets all through who have something to pass on, but for one warrior.
class TransForceWarriorFilter : public WarriorFilterDelegate {
public:
    explicit TransForceWarriorFilter(uint32_t heirId) : m_heirId(heirId) {}
    bool operator()(warrior::WarriorCurInfo* warrior) override {
        return warrior->getWarriorLv() >= 2 && warrior->getWid() != m_heirId;
    }

private:
    uint32_t m_heirId;
};

/// Who gives or who receives. Null is nobody.
class TransForceHead : public Node, public LayoutOwner {
public:
    void setWarriorInfo(const warrior::WarriorCurInfo* warrior);

private:
    WarriorCard m_card{this};
};

/// Passes on the growth of one warrior, who starts anew, to the one for whom the page is shown. There are two
/// ways, which differ in what they take and how much arrives.
class TransForceView : public WarriorPage, public WarriorSelectDelegate, public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    /// Closes the list first, if it is open, and then the page.
    void onBackKey() override;

    void setSelectedWarrior(warrior::WarriorCurInfo* warrior) override;
    void setSelectedWarriorMore(eng::Array*, uint8_t) override {}
    /// The giver; nobody for an id that the player does not own.
    void setFromWarriorID(uint32_t warriorId);

private:
    static constexpr int kModes = 2;

    void updateWarriorInfo() override;
    void updateTransForceFrom();
    void updateTransForceExp();
    void updateItems();

    void closeCallBack() { closeAs(kTransForceView); }
    void selectCallBack();
    void submitCallBack(Object* sender);
    void onTransferred(const Json::Value& request, const Json::Value& answer);

    Ref<warrior::WarriorCurInfo> m_fromWarrior;
    /// Holds the list of those who may give.
    Ref<DetailHolder> m_picker = addDetails(this);

    Member<Node> m_pSelectFrom{this, "m_pSelectFrom"};
    Member<TransForceHead> m_pFrom{this, "m_pFrom"};
    Member<TransForceHead> m_pTo{this, "m_pTo"};
    Members<DButton, kModes> m_pSubmitButtons{this, "m_pSubmitButton", 0};
    Members<BitmapLabel, kModes> m_pItemCounts{this, "m_pItemCount", 0};
    Members<ItemBox, kModes> m_pItemBoxes{this, "m_pItemBox", 0};
    Members<BitmapLabel, kModes> m_experience{this, {"m_pLabelExpNormal", "m_pLabelExpGreat"}};
    Members<BitmapLabel, kModes> m_levels{this, {"m_pLabelLvNormal", "m_pLabelLvGreat"}};
    Members<BitmapLabel, kModes> m_skillLevels{this, {"m_pLabelSkillNormal", "m_pLabelSkillGreat"}};
    Members<BitmapLabel, kModes> m_pills{this, {"m_pLabelNumNormal", "m_pLabelNumGreat"}};
    Callbacks m_callbacks{this,
                          {{"closeCallBack", &TransForceView::closeCallBack},
                           {"selectCallBack", &TransForceView::selectCallBack}}};
};
