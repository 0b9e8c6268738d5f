#pragma once

#include <json/forwards.h>

#include "model/settlement/SettlementInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/AwardItemSmall.h"

class Pve;

/// An encounter on the road. Unless the player chooses within three seconds it is put away, and a chest
/// opens for free. When it closes, the campaign shows the next one.
class WonderDrop : public DLayer, public LayoutOwner {
public:
    // Defined in the .cpp, which includes Pve's header; here the class is only declared, while
    // m_delegate refers to it.
    WonderDrop();
    ~WonderDrop() override;
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;

    void setData(settlement::WonderInfo* wonder);
    Pve* getDelegate() const;
    void setDelegate(Pve* delegate);
    /// Its place among the encounters of the answer.
    uint32_t getIndex() const { return m_index; }
    // To be set before the view closes, because closeSelf asks the campaign for this index plus
    // one: 2 leads to 3.
    void setIndex(uint32_t index) { m_index = index; }
    /// The server has settled it.
    bool getIsDone() const { return m_isDone; }
    // Setting it from outside makes the next update close the view without a request or a flight.
    void setIsDone(bool done) { m_isDone = done; }

private:
    // The values run opposite to the node order in m_pBoxStates, so showChestState compares with
    // kChestOpened and does not use the value as an index.
    enum ChestState { kChestOpened, kChestClosed };
    // The meaning depends on the kind: right buys from a warrior, a trader or a chest, while left
    // accepts a fight or a boss.
    enum class Side { Left, Right };

    void showWarrior();
    void showTrader();
    void showBoss();
    void showChest();
    void showChestState(ChestState state);
    void showTimeLeft();
    void showPoints();

    void leftCallBack() { choose(Side::Left); }
    void rightCallBack() { choose(Side::Right); }
    void choose(Side side);
    void onMessageBoxComfirm(MessageType answer, DMessageBox*);
    void deal(bool buy);
    void wonderCallBack(const Json::Value& request, const Json::Value& answer);

    // Sends no choice to the server.
    void closeCallBack() { animateBeforeClose(); }
    void animateBeforeClose();
    void closeSelf();

    // Weak, so the view does not keep the campaign alive; closeSelf tests it before use.
    WeakRef<Pve> m_delegate;
    Ref<settlement::WonderInfo> m_wonder;
    uint32_t m_index = 0;
    // Seconds left for choosing. They pass only while nothing lies over the view.
    float m_countdown = 0;
    // m_collecting is set once the closing flight starts and is not reset.
    bool m_isDone = false, m_collecting = false;
    // Counted from 0, with -1 for a chest whose item is unknown.
    int m_chestColor = -1;
    Ref<Node> m_root;

    // The layout numbers these from 1, while the index starts at 0.
    Members<Node, settlement::kWonderBox> m_pNodeTypes{this, "m_pNodeType", 1};
    Member<RichLabelTTF> m_pRichDescription{this, "m_pRichDescription"};
    Member<BitmapLabel> m_pBMFTime{this, "m_pBMFTime"};
    Member<Node> m_pUserPointsNode{this, "m_pUserPointsNode"};
    Member<BitmapLabel> m_pPoint{this, "m_pPoint"};

    Member<BitmapLabel> m_pBMFExp{this, "m_pBMFExp"};
    // Shared by the trader's goods and the reward of a fight.
    Member<AwardItemSmall> m_pNodeItem{this, "m_pNodeItem"};
    Member<Node> m_pNodeHead{this, "m_pNodeHead"};
    Member<WarriorGradeBg> m_pGradeWarrior{this, "m_pGradeWarrior"};
    Member<Label> m_pWarriorName{this, "m_pWarriorName"};
    Member<Node> m_pBossContainer{this, "m_pBossContainer"};
    Member<WarriorGradeBg> m_pBossGrade{this, "m_pBossGrade"};
    Member<Label> m_pBossName{this, "m_pBossName"};
    Member<BitmapLabel> m_pBossLevel{this, "m_pBossLevel"};
    Members<Node, 3> m_pBoxColors{this, "m_pBoxColor", 0};
    /// For each colour: closed, opened.
    Members<Node, 6> m_pBoxStates{this, "m_pBoxState", 0};

    Member<Node> m_pNode1Btn{this, "m_pNode1Btn"};
    Member<Node> m_pNode2Btns{this, "m_pNode2Btns"};
    Member<DButton> m_pNode2LeftBtn{this, "m_pNode2LeftBtn"};
    Member<DButton> m_pNode2RightBtn{this, "m_pNode2RightBtn"};
    Member<Node> m_pNode3Btns{this, "m_pNode3Btns"};
    Member<MenuItem> m_pBtnLeft{this, "m_pBtnLeft"};
    Member<MenuItem> m_pBtnRight{this, "m_pBtnRight"};
    Member<Node> m_pNode3LaterLabel{this, "m_pNode3LaterLabel"};
    // Connects the callback name used in the layout with the method.
    Callbacks m_callbacks{this, {{"callBackClose", &WonderDrop::closeCallBack}}};
};
