#pragma once

#include "model/equip/EquipModel.h"
#include "scenes/game/equip/EquipPage.h"

/// Tells that a piece can have more bonuses than were washed into it.
class EquipWashPopup : public DPopup, public LayoutOwner {
public:
    bool init() override;

private:
    Member<DButton> m_pButton{this, "m_pButton"};
};

/// Washing draws the extra bonuses of a piece anew. The result waits on the server until the player takes it
/// or keeps what the piece has; the next wash replaces one that was left.
class EquipWash : public EquipPage {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    /// In the order of their buttons.
    enum WashKind : uint32_t { kCommon, kAdvanced, kProperty };
    struct Line {
        uint32_t type;
        float value;
    };
    static constexpr size_t kRows = EquipModel::kWashSlots;

    void loadLayer() override { forgetResult(); }
    void updateEquipInfo() override;
    const char* errorText() const override { return "WarriorInfoError"; }
    void showItems();
    void updateWashInfo();
    void updateButtons();
    void resetRow(uint32_t row);
    void showLine(size_t row, const Line& line);
    void showResult();
    std::vector<Line> currentLines() const;

    void closeCallBack() { close(kEquipWash); }
    void selectCallBack(Object* sender);
    void clickCallBack(Object* sender);
    void wash(uint32_t count);
    bool willConfirm() const;
    void confirm(MessageType type, DMessageBox* box);
    void operate(const char* operation);
    void onWashCallBack(const Json::Value& request, const Json::Value& answer);
    void onOperateCallBack(const Json::Value& request, const Json::Value& answer);
    void revealResult();
    void forgetResult();

    void checkPopup();
    void openPopup();

    WashKind m_kind = kCommon;
    /// A result waits for the player, and shows once the rows have flashed.
    bool m_isPending = false, m_isRevealed = false;
    std::vector<Line> m_result;

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<EquipTypeMark> m_pEquipType{this, "m_pEquipType"};
    Member<BitmapLabel> m_pProperty{this, "m_pProperty"};
    Members<Node, 8> m_pEquipMarks{this, "m_pEquipMark?", 1};
    Member<BitmapLabel> m_pZizhiNum{this, "m_pZizhiNum"};

    // A row for each bonus: closed for the piece's level, for its grade, open, or with a bonus.
    Members<UIAnimate, kRows> m_pFlashes{this, "m_pFlash", 1};
    Members<Node, kRows> m_pLocks{this, "m_pLock", 1};
    Member<Node> m_pQualityLock3{this, "m_pQualityLock3"};
    Member<Node> m_pQualityLock4{this, "m_pQualityLock4"};
    Members<Node, kRows> m_pTypeNodes{this, "m_pTypeNode", 1};
    Members<Node, kRows> m_pUnknowns{this, "m_pUnknown", 1};
    Members<EquipTypeMark, kRows> m_pTypes{this, "m_pType", 1};
    Members<Label, kRows> m_pValues{this, "m_pValue", 1};
    Members<Label, kRows> m_pMaxima{this, "m_pMax", 1};
    Members<Label, kRows> m_pChanges{this, "m_pChange", 1};
    Members<Node, kRows> m_pArrows{this, "m_pArrow", 1};
    Members<Node, kRows> m_pDownArrows{this, "m_pDownArrow", 1};

    Member<BitmapLabel> m_pItemCount{this, "m_pItemCount"};
    Member<Label> m_pPropertyCost{this, "m_pPropertyCost"};
    Members<DButton, 3> m_pSelectButtons{this, "m_pSelectButton", 1};
    // The three buttons wash once, 5 and 10 times; with a result, the outer ones keep and replace.
    Member<Node> m_pWashNode{this, "m_pWashNode"};
    Member<Node> m_pOperateNode{this, "m_pOperateNode"};
    Member<DButton> m_pLeftButton{this, "m_pLeftButton"};
    Member<DButton> m_pMiddleButton{this, "m_pMiddleButton"};
    Member<DButton> m_pRightButton{this, "m_pRightButton"};

    Callbacks m_callbacks{this, {{"selectCallBack", &EquipWash::selectCallBack}}};
};
