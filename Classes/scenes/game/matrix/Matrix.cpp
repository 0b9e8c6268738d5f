/*
 * Switches between the pages of the battle array screen and acts as their delegate. The chosen
 * array lives in m_matrix here and is handed to a page just before it is shown, so pages pass only
 * a target to navigateTo. Where the screen was opened from decides which array is used and where
 * closing leads.
 */
#include "scenes/game/matrix/Matrix.h"

#include "model/matrix/MatrixModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/burn/EquipBurnSelectView.h"
#include "scenes/game/matrix/MatrixEnhance.h"
#include "scenes/game/matrix/MatrixPromotion.h"
#include "scenes/game/matrix/MatrixRob.h"
#include "scenes/game/matrix/MatrixRule.h"
#include "scenes/game/matrix/MatrixView.h"

bool Matrix::init() {
    if (!DLayer::init()) return false;
    m_pages = addDetails(this, 0);
    m_pages->setPositionY(heightShortfall() / 2);
    return true;
}

void Matrix::onEnter() {
    standAt(this, ScreenPlace::Middle);
    DLayer::onEnter();
}

template <class Page>
Page* Matrix::page() {
    // The delegate is set on each fetch, before the page is shown, since its buttons reach this
    // screen through it.
    auto page = m_pages->kept<Page>();
    page->setDelegate(this);
    return page;
}

void Matrix::setMatrixInfo(matrix::MatrixInfo* array) {
    m_matrix = array;
    navigateTo(kMatrixPageInfo);
}

void Matrix::setMatrixBaseInfo(matrix::MatrixBaseInfo* kind) {
    auto view = page<MatrixView>();
    view->setInfo(kind);
    m_pages->show(view);
}

// Opened from the line-up, m_matrix is replaced by the current array on each change of page, so
// even an array given to setMatrixInfo gives way to it.
void Matrix::navigateTo(MatrixPage target) {
    // From the line-up it follows the array in use.
    if (m_createType == kMatrixFromFormation) m_matrix = battleArrays()->getCurrentMatrix();
    auto show = [this](auto* view) {
        view->setInfo(m_matrix);
        m_pages->show(view);
    };
    switch (target) {
        case kMatrixPageInfo:
            return show(page<MatrixView>());
        case kMatrixPageEnhance:
            return show(page<MatrixEnhance>());
        case kMatrixPagePromotion:
            return show(page<MatrixPromotion>());
        case kMatrixPageRob:
            // This page lists other holders and takes no array.
            return m_pages->show(page<MatrixRob>());
        case kMatrixPageSelect:
            return showPicker();
    }
}

/// It covers the whole screen, unlike the pages.
void Matrix::showPicker() {
    if (!m_picker) m_picker = EquipBurnSelectView::create(EquipBurnSelectView::kPageMatrixSelect);
    m_picker->setMatrixDelegate(this);
    // Undoes the shift that init gave m_pages: with a shortfall of 100 the holder stands at 50 and
    // the picker at -50 within it, which adds up to 0.
    m_picker->setPositionY(-heightShortfall() / 2);
    m_pages->show(m_picker);
}

void Matrix::close() {
    if (m_createType == kMatrixFromEquip) return game()->closePopup();
    // Leaving the parent may drop the last reference, yet m_createType is read afterwards, so the
    // screen holds itself until the end of this method.
    const Ref<Matrix> held(this);
    removeFromParent();
    if (m_createType == kMatrixFromHome) game()->NavigateTo(navigation::kNavHome, false, nullptr, true);
    if (m_createType == kMatrixFromFormation)
        game()->NavigateTo(navigation::kNavFormation, false, nullptr, true);
}

bool MatrixRule::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_zhenfa/SN_zhenfa_shuoming")) return false;
    closes(m_pDBtnClose, this);
    return true;
}
