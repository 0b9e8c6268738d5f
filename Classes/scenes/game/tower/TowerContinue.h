/*
 * Declares the page between a lost battle and the next floor. Both the tower and the player's own
 * data can refresh it, because the price, the funds and the number of revivals depend on both.
 */
#pragma once

#include "scenes/game/tower/TowerPage.h"

/// After a lost battle the player pays to go on, or gives up.
class TowerContinue : public TowerFloorPage {
public:
    bool init() override;
    void onEnter() override;

private:
    void UpdateInfo() override;
    void showPrice(const tower::TowerContinueData* revive);

    void giveUp();
    // Sends the request only after the limit and the funds have been checked.
    void revive();
    /// Says why not.
    static void refuseRevive();
    void ContinueResult(const Json::Value& request, const Json::Value& answer);
    void replayCallBack() { towerModel()->replayBattle(); }

    // The icon of the price; m_HaveIcon, beside the player's holdings, gets the same picture.
    Member<Node> m_Icon{this, "m_Icon"};
    Member<Node> m_HaveIcon{this, "m_HaveIcon"};
    Member<BitmapLabel> m_Money{this, "m_Money"};
    Member<BitmapLabel> m_HavePower{this, "m_HavePower"};
    Member<BitmapLabel> m_Buff{this, "m_Buff"};
    // What is left of the limit that m_CanRebirthCounts shows.
    Member<BitmapLabel> m_RebirthCounts{this, "m_RebirthCounts"};
    Member<BitmapLabel> m_CanRebirthCounts{this, "m_CanRebirthCounts"};
    Member<BitmapLabel> m_pVipNow{this, "m_pVipNow"};
    Member<DButton> m_btnContinueCancel{this, "m_btnContinueCancel"};
    Member<DButton> m_btnContinueOk{this, "m_btnContinueOk"};
    Member<DButton> m_btnReplay{this, "m_btnReplay"};
    Member<Node> m_pNodeReplay{this, "m_pNodeReplay"};
};
