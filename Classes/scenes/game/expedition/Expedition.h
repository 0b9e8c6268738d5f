#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/NavigationDelegate.h"
#include "scenes/game/expedition/ExpeditionMap.h"

/// What the bottom bar's book says.
class ExpeditionRule : public DPopup, public LayoutOwner {
public:
    bool init() override;

private:
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};

/// The expedition: a tall map with nine stages, of which the player sees those that he has reached. It has a
/// bottom bar of its own.
class Expedition : public DLayer,
                   public LayoutOwner,
                   public ExpeditionDelegate,
                   public BackKeyInterface,
                   public eng::TableViewDataSource,
                   public eng::TableViewDelegate {
public:
    static Expedition* create(NavigationDelegate* delegate) {
        return eng::create<Expedition>(&Expedition::initWithDelegate, delegate);
    }
    void onEnter() override;
    void showTargetView(ExpeditionTargetView* view) override;
    /// Closes the shop first.
    void onBackKey() override;

    // The map is the only cell of its table.
    unsigned numberOfCellsInTableView(TableView*) override { return 1; }
    Size tableCellSizeForIndex(TableView*, unsigned) override { return {640, 3000}; }
    TableCell* tableCellAtIndex(TableView* table, unsigned) override;
    void tableCellTouched(TableView*, TableCell* cell) override;
    void scrollViewDidScroll(eng::ScrollView* view) override;

private:
    bool initWithDelegate(NavigationDelegate* delegate);
    void fetch();
    void createView(Object* = nullptr);
    void showResets();

    void goHome();
    void showShop();
    void showBook();
    void resetExpetidion();
    void resetExpetidionCallBack(const Json::Value& request, const Json::Value& answer);

    WeakRef<NavigationDelegate> m_delegate;
    WeakRef<DPopup> m_shop;
    Ref<DTableView> m_table;
    /// Hides what the player has not reached.
    Ref<Sprite> m_cloud;
    /// Where the map stands on entering: nobody can scroll past it.
    Point m_stageOffset;

    Member<Node> m_pNodeBg{this, "m_pNodeBg"};
    Member<Node> m_pCloudNode{this, "m_pCloudNode"};
    Member<BitmapLabel> m_pJifen{this, "m_pJifen"};
    Member<BitmapLabel> m_pChongZhiCount{this, "m_pChongZhiCount"};
    Member<MenuItem> m_pHomeBtn{this, "m_pHomeBtn"};
    Member<MenuItem> m_pShopBtn{this, "m_pShopBtn"};
    Member<MenuItem> m_pBookBtn{this, "m_pBookBtn"};
    Member<DButton> m_pChongZhiBtn{this, "m_pChongZhiBtn"};
};
