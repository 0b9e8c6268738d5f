#pragma once

#include "model/matrix/MatrixInfo.h"
#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/burn/EquipBurnSelectView.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/matrix/MatrixDelegate.h"

/// The screen of battle arrays, which shows one of its pages. It is a feature's root view, or lies over the
/// screen that opens it:
///
///     auto screen = eng::create<Matrix>();
///     screen->setCreateType(kMatrixOfOther);
///     screen->setMatrixInfo(formation->getMatrixInfo());
class Matrix : public DLayer, public MatrixDelegate, public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;

    void setCreateType(MatrixCreateType type) { m_createType = type; }
    MatrixCreateType getCreateType() const override { return m_createType; }
    /// Null shows that there is none.
    void setMatrixInfo(matrix::MatrixInfo* array);
    /// A kind that the player need not own.
    void setMatrixBaseInfo(matrix::MatrixBaseInfo* kind);

    void navigateTo(MatrixPage page) override;
    void close() override;

private:
    template <class Page>
    Page* page();
    void showPicker();

    Ref<DetailHolder> m_pages;
    Ref<EquipBurnSelectView> m_picker;
    Ref<matrix::MatrixInfo> m_matrix;
    MatrixCreateType m_createType = kMatrixFromHome;
};
