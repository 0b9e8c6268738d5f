/*
 * Fills a two-sided view with the names, levels and warrior ids of one match, handing each side's
 * data to the helpers it inherits.
 */
#pragma once

#include "model/force/ForceInfo.h"
#include "scenes/game/common/VersusView.h"

/// The line-ups of both sides of the contest.
class ForceFormation : public VersusView {
public:
    bool init() override { return initWithLayout("SN_ui/ccb/sn_shili/SN_shili_form"); }

    void setData(const Force::VSInfo& match) const {
        showPlayer(kLeft, match.lName, match.lLv);
        showPlayer(kRight, match.rName, match.rLv);
        showLineUp(kLeft, match.left->formation, &Force::FormationInfo::wid);
        showLineUp(kRight, match.right->formation, &Force::FormationInfo::wid);
    }
};
