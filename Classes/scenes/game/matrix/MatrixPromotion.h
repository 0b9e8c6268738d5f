#pragma once

#include "scenes/game/common/gui/EquipTypeMark.h"
#include "scenes/game/equip/Celebration.h"
#include "scenes/game/matrix/ArrayPage.h"

/// A battle array advances, which raises its speed or rate and wakes its skills.
class MatrixPromotion : public ArrayPage {
public:
    bool init() override;

private:
    void updateView() override;
    void backCallBack() { navigateTo(kMatrixPageInfo); }
    void confirmCallBack();
    void onMatrixPromotion(const Json::Value& request, const Json::Value& answer);

    Ref<DList> m_costs;
    Ref<Celebration> m_celebration;

    Member<DButton> m_pBtnBack{this, "m_pBtnBack"};
    Member<DButton> m_pBtnConfirm{this, "m_pBtnConfirm"};
    Member<Node> m_pTableContainer{this, "m_pTableContainer"};
    // Before and after the step.
    Members<BitmapLabel, 2> m_pLevels{this, "m_pLevel", 1};
    Members<BitmapLabel, 2> m_pValues{this, "m_pValue", 1};
    Members<EquipTypeMark, 2> m_pTypeMarks{this, "m_pTypeMark", 1};
    Member<Node> m_pNext{this, "m_pNext"};
    Member<Node> m_pMax{this, "m_pMax"};
};
