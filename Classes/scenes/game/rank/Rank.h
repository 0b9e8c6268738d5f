#pragma once

#include "model/rank/RankModel.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/rank/RankDelegate.h"

/// The leaderboards: by power, by level, and over all servers. There is one screen for a login, which keeps
/// the chosen tab.
class Rank : public DLayer, public LayoutOwner, public DTabViewDelegate, public RankDelegate {
public:
    static Rank* shareRank();

    bool init() override;
    void onEnter() override;
    void onExit() override;
    void SelectTabAtIndex(DTabView* view, unsigned index) override;
    void showOtherFormation(uint32_t id, bool byRank) override;

private:
    enum Tab { kFight, kLevel, kGlobal };

    void fetch();
    void updateView();
    void closeView();

    unsigned m_tab = kFight;
    Ref<RankModel> m_model;
    Ref<DetailHolder> m_details = addDetails(this);

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pTabContainer{this, "m_pTabContainer"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    // The player's own entry.
    Member<BitmapLabel> m_pMyRankVal{this, "m_pMyRankVal"};
    Member<BitmapLabel> m_pMyLevel{this, "m_pMyLevel"};
    Members<Node, 2> m_pLabels{this, "m_pLabel", 0};
};
