#pragma once

#include "core/Array.h"
#include "model/matchserver/CrossInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/ItemBox.h"

/// A level of cheering: how often one has to cheer for it, and what it brings.
class MatchRewardCell : public TableCell, public LayoutOwner {
public:
    bool init() override {
        return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_beisai/SN_kfbeisai_jiangli_cell");
    }
    /// The pieces as marchServer::MatchServerConfig; level 0 is the first.
    void updateCellView(const eng::Array* pieces, unsigned level);

private:
    Member<BitmapLabel> m_pNum{this, "m_pNum"};
    Members<ItemBox, 3> m_pItems{this, "m_pItem", 0};
};

/// The rewards for cheering in one round of the cup of all servers.
class MatchRewardView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    /// As MatchServerModel::getCheerRewardInfoByFand gives them.
    void updateView(eng::Array* levels);

private:
    void closeCallBack() { removeFromParent(); }

    Ref<eng::Array> m_levels = eng::Array::create();
    Ref<DList> m_list;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pCancelButton{this, "m_pCancelButton"};
};
