/*
 * Declares the revival popup, which is made for a single warrior and serves him until it closes.
 * Its buttons lead by a free path or a confirmed gold path to one server request, whose success
 * updates the model and removes the popup.
 */
#pragma once

#include <json/forwards.h>

#include "components/DMessageBox.h"
#include "model/expedition/ExpeditionInfo.h"
#include "scenes/game/common/gui/GradeFrames.h"

/// Revives a fallen warrior, for nothing or for the server's price.
class ExpeditionReliveView : public DPopup, public LayoutOwner {
public:
    // A null warrior makes the initialisation fail.
    static ExpeditionReliveView* create(expedition::ExMyWarriorInfo* warrior) {
        return eng::create<ExpeditionReliveView>(&ExpeditionReliveView::initWithWarrior, warrior);
    }

private:
    bool initWithWarrior(expedition::ExMyWarriorInfo* warrior);
    void showWarrior();
    // Also the handler of the model's update event, hence the unused argument.
    void showRevives(Object* = nullptr);

    void reliveFreeCallBack();
    void reliveGoldCallBack();
    void reliveCallBack(MessageType answer, DMessageBox*);
    void doReliveCallBack(const Json::Value& request, const Json::Value& answer);

    // An id, not a pointer, so that nothing depends on the warrior object's lifetime while an
    // answer is awaited.
    uint32_t m_warriorId = 0;

    Member<Node> m_pNodeHead{this, "m_pNodeHead"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Member<BitmapLabel> m_pBMFLevel{this, "m_pBMFLevel"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<BitmapLabel> m_pBMFReliveCount{this, "m_pBMFReliveCount"};
    Member<BitmapLabel> m_pBMFRelive{this, "m_pBMFRelive"};
    // Exactly one of this node and the gold one shows at a time.
    Member<Node> m_pConfirmFreeNode{this, "m_pConfirmFreeNode"};
    Member<Node> m_pConfirmGoldNode{this, "m_pConfirmGoldNode"};
    Member<DButton> m_pConfirmFree{this, "m_pConfirmFree"};
    Member<DButton> m_pConfirmGold{this, "m_pConfirmGold"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Callbacks m_callbacks{this, {{"closeCallBack", &ExpeditionReliveView::closePopup}}};
};
