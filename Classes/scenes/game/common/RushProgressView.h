#pragma once

#include <string>
#include <vector>

#include "scenes/game/common/Screen.h"

class RushProgressDelegate {
public:
    virtual ~RushProgressDelegate() = default;
    /// The popup closes, in whatever way.
    virtual void stopRush() = 0;
};

/// The line of one sweep.
class RushProgressViewCell : public TableCell, public LayoutOwner {
public:
    bool init() override {
        return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_map/SN_map_saodang_cell");
    }
    void setInfo(std::string_view line) { setLabel(m_pRushDrop, line); }

private:
    Member<RichLabelTTF> m_pRushDrop{this, "m_pRushDrop"};
};

/// Accompanies a series of sweeps. Its delegate runs them and reports each one.
class RushProgressView : public DPopup, public LayoutOwner {
public:
    using DPopup::init;
    bool init() override;
    void onEnter() override;
    void closePopup() override;
    void onBackKey() override { closePopup(); }

    RushProgressDelegate* getRushProgressDelegate() const { return m_delegate; }
    void setRushProgressDelegate(RushProgressDelegate* delegate) { m_delegate = delegate; }

    /// The line is markup.
    void appendRushInfo(std::string line);
    /// From 0 to 1.
    void setProgress(float fraction) { m_pPercent->setPercent(fraction, 0); }
    /// Leaves the player a moment to read, and closes.
    void rushOver() { callAfter(this, 3, &RushProgressView::closePopup); }

private:
    WeakRef<RushProgressDelegate> m_delegate;
    std::vector<std::string> m_lines;
    Ref<DList> m_list;

    Member<Node> m_pAniContainer{this, "m_pAniContainer"};
    Member<DProgressBar> m_pPercent{this, "m_pPercent"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pCancel{this, "m_pCancel"};
};
