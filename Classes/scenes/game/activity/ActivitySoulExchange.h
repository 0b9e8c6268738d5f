#pragma once

#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"

/// While the soul exchange runs: what the player can spend there, what each card draw adds to it, and the way
/// there. It takes the place of the player's bar above the draws.
class ActivitySoulExchange : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    /// False when no recommended warrior's page was open.
    bool closeDetails() { return m_details->close(); }

private:
    void updateVisible();
    void updateView();
    void showRecommended(const std::vector<uint32_t>& warriorIds);
    void heroCallBack(Object* sender);
    void enterCallBack();

    Ref<DetailHolder> m_details;

    Member<BitmapLabel> m_pMyPoint{this, "m_pMyPoint"};
    Member<BitmapLabel> m_pBMFPoint{this, "m_pBMFPoint"};
    /// By the kinds of draws.
    Members<BitmapLabel, 4> m_pBMFSouls{this, "m_pBMFSoul", 0};
    // For one recommended warrior, and for two.
    Members<Node, 2> m_pNodes{this, "m_pNode", 0};
    Member<WarriorHeadSmall> m_pNode0Container0{this, "m_pNode0Container0"};
    Members<WarriorHeadSmall, 2> m_pNode1Containers{this, "m_pNode1Container", 0};
    Member<MenuItem> m_pBtnEnter{this, "m_pBtnEnter"};
};
