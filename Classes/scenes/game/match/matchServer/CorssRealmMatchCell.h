// The rows of the matches in the cup of all servers.
#pragma once

#include "model/match/VSInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/match/MatchDelegate.h"

/// A match. The player of this server stands at the left. Until it is fought the player can cheer, and then
/// watch.
class CorssRealmMatchCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(MatchDelegate* delegate) { m_delegate = delegate; }
    void setMatchInfo(match::VSInfo* match);

private:
    enum Place { kLeft, kRight };

    void updateCellView();
    void showPlayer(Place place, const match::VSPlayer& player, const std::string& server, bool isOwn);
    void menuItemCallBack();

    WeakRef<MatchDelegate> m_delegate;
    Ref<match::VSInfo> m_match;

    // At the left and at the right.
    Members<Node, 2> m_pHeadContainers{this, {"m_pHeadContainerLeft", "m_pHeadContainerRight"}};
    Members<Label, 2> m_pNames{this, {"m_pNameLeft", "m_pNameRight"}};
    Members<BitmapLabel, 2> m_pTfLevels{this, {"m_pTfLevelLeft", "m_pTfLevelRight"}};
    Members<BitmapLabel, 2> m_pServers{this, {"m_pTTFLeft", "m_pTTFRight"}};
    Members<Node, 2> m_pOwns{this, {"m_pOwnLeft", "m_pOwnRight"}};
    Members<Node, 2> m_pWins{this, {"m_pWinLeft", "m_pWinRight"}};
    Members<Node, 2> m_pFails{this, {"m_pFailLeft", "m_pFailRight"}};
    // What the button says.
    Member<Node> m_pzhuwei{this, "m_pzhuwei"};
    Member<Node> m_pLive{this, "match_sprite_live"};
    Member<Node> m_pReplay{this, "m_pReplay"};
    Member<DButton> m_pBtn{this, "m_pBtn"};
};

/// The heading of a round: its number and its hour.
class ServerMatchWheelCell : public TableCell, public LayoutOwner {
public:
    bool init() override {
        return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_beisai/SN_kfbeisai_vs_lun");
    }
    /// The code of the round less 1.
    void setFinalNum(uint32_t finalNum);

private:
    Member<BitmapLabel> m_pWheelTTF{this, "m_pWheelTTF"};
    Member<BitmapLabel> m_pTimeTTF{this, "m_pTimeTTF"};
};
