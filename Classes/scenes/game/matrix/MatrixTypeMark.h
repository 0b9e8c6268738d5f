#pragma once

#include "core/Log.h"
#include "model/matrix/MatrixInfo.h"
#include "scenes/game/common/Screen.h"

/// What a slot of a battle array raises: attack, defence or health.
class MatrixTypeMark : public Node, public LayoutOwner {
public:
    static MatrixTypeMark* create() { return eng::create<MatrixTypeMark>(); }

    void setType(matrix::MatrixType type) { showOnly(m_pTypes, type); }
    /// By the last digit of a slot's code, from 1; the marks stay for any other number.
    void setType(int code) {
        if (code >= 1 && code <= 3) return setType(matrix::MatrixType(code - 1));
        eng::log("error! MatrixTypeMark::setType %d", code);
    }

private:
    Members<Node, 3> m_pTypes{this, "m_pType", 1};
};

using MatrixTypeMarkLoader = eng::LoaderOf<MatrixTypeMark>;

/// It is not among the shared loaders: `addLayout(this, name, {matrixTypeMarkLoader()})`.
inline OwnLoader matrixTypeMarkLoader() {
    return loaderOf<MatrixTypeMark>("MatrixTypeMark");
}
