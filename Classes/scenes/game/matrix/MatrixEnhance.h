/*
 * Declares the page that enhances a battle array; its base class keeps the array and calls
 * updateView, while the buttons either change page or start the request.
 */
#pragma once

#include "scenes/game/matrix/ArrayPage.h"

/// A battle array gains levels from stones, of which each of its slots asks for its own.
class MatrixEnhance : public ArrayPage {
public:
    bool init() override;

private:
    void updateView() override;
    void robCallBack() { navigateTo(kMatrixPageRob); }
    void backCallBack() { navigateTo(kMatrixPageInfo); }
    void confirmCallBack();
    void onMatrixEnhance(const Json::Value& request, const Json::Value& answer);

    // Made in init and reloaded by updateView, so init must have succeeded first.
    Ref<DList> m_costs;

    Member<DButton> m_pBtnRob{this, "m_pBtnRob"};
    Member<DButton> m_pBtnBack{this, "m_pBtnBack"};
    Member<DButton> m_pBtnConfirm{this, "m_pBtnConfirm"};
    Member<Node> m_pTableContainer{this, "m_pTableContainer"};
    // Attack, defence, health: the position is used as the property type, here and in m_gains.
    Members<BitmapLabel, 3> m_values{this, {"m_pAttack", "m_pDefence", "m_pHp"}};
    Members<BitmapLabel, 3> m_gains{this, {"m_pAddAttack", "m_pAddDefence", "m_pAddHp"}};
    Member<BitmapLabel> m_pPotential{this, "m_pPotential"};
};
