#pragma once

#include "model/matrix/MatrixInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/matrix/MatrixDelegate.h"

/// Somebody who can be robbed, with the button that does it.
class MatrixRobCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setInfo(const matrix::MatrixUserInfo* holder);

private:
    void fightCallBack(Object* sender);

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    /// Its tag is the holder's rank.
    Member<ImageMenuItem> m_pFight{this, "m_pFight"};
};

/// The holders whose battle arrays can be robbed of stones, a few times a day.
class MatrixRob : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void setDelegate(MatrixDelegate* delegate) { m_delegate = delegate; }

private:
    void fetchHolders();
    void updateView();
    void showTimes();
    void showStones();
    void startCountDown();
    void closeCallBack();
    void backCallBack();
    void refreshCallBack();

    WeakRef<MatrixDelegate> m_delegate;
    Ref<DList> m_list;

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pLeftButton{this, "m_pLeftButton"};
    Member<DButton> m_pRightButton{this, "m_pRightButton"};
    Member<Node> m_pTableContainer{this, "m_pTableContainer"};
    Member<BitmapLabel> m_pTimes{this, "m_pTimes"};
    Members<BitmapLabel, 3> m_pCounts{this, "m_pCount", 1};
    Member<Label> m_pTime{this, "m_pTime"};
};
