#pragma once

#include "components/DPageView.h"
#include "scenes/game/warrior/PictureCollectCell.h"
#include "scenes/game/warrior/PictureFilter.h"

/// The handbook of all warriors, of whom the player's own are lit, in pages and by categories.
class PictureCollect : public DLayer,
                       public LayoutOwner,
                       public DPageViewDataSource,
                       public eng::ScrollViewDelegate,
                       public WarriorListFilterDelegate {
public:
    static PictureCollect* create(WarriorDelegate* delegate) {
        return eng::create<PictureCollect>(&PictureCollect::initWithDelegate, delegate);
    }
    bool initWithDelegate(WarriorDelegate* delegate);
    void onEnter() override;

    void setWarriorListFilter(warrior::WarriorHandBookFilter filter) override;

    Size cellSizeForTable(DPageView*) override { return {kPageWidth, kPageWidth}; }
    Node* cellAtIndex(DPageView*, unsigned index) override;
    unsigned numberOfCellsInTableView(DPageView*) override;
    void scrollViewDidScroll(eng::ScrollView*) override { updatePageNumber(); }

private:
    static constexpr float kPageWidth = 685;

    /// Lists the category, in the present state of the band.
    void updateEntries();
    void updatePageNumber();
    void selectCallBack();

    WeakRef<WarriorDelegate> m_delegate;
    warrior::WarriorHandBookFilter m_filter = warrior::kHandBookFilterAll;
    Ref<eng::Array> m_entries = eng::Array::create();
    /// Each is made when it is first looked at.
    std::vector<Ref<PictureCollectCell_happy>> m_pages;
    Ref<DPageView> m_pager;
    Ref<PictureFilter> m_filterPopup;

    Member<BitmapLabel> m_pHeroNum1{this, "m_pHeroNum1"};
    Member<BitmapLabel> m_pHeroNum2{this, "m_pHeroNum2"};
    Member<BitmapLabel> m_pHeroNum3{this, "m_pHeroNum3"};
    Member<BitmapLabel> m_pFenYe{this, "m_pFenYe"};
    /// The titles of the categories, in their order.
    Members<Node, 5> m_titles{this, {"m_pAllPicture", "m_pAdded", "m_pJapan", "m_pShenjie", "m_pMagic"}};
    Member<DButton> m_pFenleiButton{this, "m_pFenleiButton"};
    Member<Node> m_pTableViewContainer{this, "m_pTableViewContainer"};
    Member<Node> m_pArrowLeft{this, "m_pArrowLeft"};
    Member<Node> m_pArrowRight{this, "m_pArrowRight"};
};
