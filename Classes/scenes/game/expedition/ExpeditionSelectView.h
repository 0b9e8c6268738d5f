#pragma once

#include <json/forwards.h>

#include "scenes/game/expedition/ExpeditionListView.h"

class ExpeditionModel;

/// The choice of up to nine warriors for a battle, which ends with this popup. Whoever has fallen is revived
/// from here.
class ExpeditionSelectView : public DPopup, public LayoutOwner, public ExpeditionReliveDelegate {
public:
    ExpeditionSelectView();
    ~ExpeditionSelectView() override;
    bool init() override;
    void onEnter() override;
    /// Closes the revival first.
    void onBackKey() override;
    void showExpeditionReliveView(expedition::ExMyWarriorInfo* warrior) override;

private:
    static constexpr size_t kFighters = 9;

    void showLocks();
    void updateView(Object* = nullptr);
    void showRevives();
    void showList(warrior::WarriorLocationType role);
    void selectMenuCallBack(Object* sender);
    void warriorBattleCallBack(Object* warrior);
    void cancleSelectBattleWarriorCallBack(Object* sender);
    void callBackChallenge();
    void callBackChallengeResponse(const Json::Value& request, const Json::Value& answer);

    /// A logout may have dropped the models before this popup goes.
    Ref<ExpeditionModel> m_model;
    warrior::WarriorLocationType m_role = warrior::kLocationTypeAny;
    WeakRef<DPopup> m_revival;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pDBtnClose{this, "m_pDBtnClose"};
    Members<MenuItem, 4> m_pSelectMenus{this, "m_pSelectMenu", 1};
    Member<MenuItem> m_pStartBtn{this, "m_pStartBtn"};
    Member<BitmapLabel> m_pReliveCount{this, "m_pReliveCount"};
    Members<WarriorExpeditionHead, kFighters> m_pWarriors{this, "m_pWarrior", 0};
};
