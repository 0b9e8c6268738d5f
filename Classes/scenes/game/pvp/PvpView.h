#pragma once

#include <vector>

#include "scenes/game/pvp/PvpViewCell.h"

/// The ranks of the arena: the best ones, and below a gap those around the player, with him among them. The
/// list scrolls to him.
class PvpView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

    void setDelegate(PvpDelegate* delegate) { m_delegate = delegate; }
    /// The first way to the player is seen; otherwise the list begins there.
    void setFirstScroll(bool isFirst) { m_isFirstScroll = isFirst; }

private:
    void updateView();
    void fillList();
    bool isListed(uint32_t rank) const;
    /// Whoever looks at others is not disturbed as long as the player stays where he was.
    void followPlayer();
    void scrollToPlayer();
    void countDownToPayout();

    size_t countRows();
    Size sizeOfRow(unsigned index) const;
    void showRow(PvpViewCell* row, unsigned index);
    pvp::ChTargetInfo* holderAt(size_t place) const {
        return place < m_holders.size() ? m_holders[place] : nullptr;
    }

    WeakRef<PvpDelegate> m_delegate;
    /// In the order of the list, with null in the gap.
    std::vector<Ref<pvp::ChTargetInfo>> m_holders;
    Ref<DList> m_list;
    /// Lies over the lower end of the gap.
    Ref<Sprite> m_cloud;
    bool m_isFirstScroll = true;
    /// To which the list has scrolled.
    uint32_t m_followedRank = 0;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<BitmapLabel> m_pBMFRank{this, "m_pBMFRank"};
    Member<BitmapLabel> m_pBMFPvpPoints{this, "m_pBMFPvpPoints"};
    Member<BitmapLabel> m_pTTFCountDown{this, "m_pTTFCountDown"};
};
