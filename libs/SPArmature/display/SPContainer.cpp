/*
 * Draws its children under the render type's depth settings, which last until Sprite::visit()
 * returns and are then put back by the guard's destructor.
 */
#include "display/SPContainer.h"

#include "display/SPDepthDrawing.h"

namespace sp {

SPContainer* SPContainer::create(RENDER_TYPE type) {
    return eng::create<SPContainer>([=](SPContainer* container) { return container->init(type); });
}

bool SPContainer::init(RENDER_TYPE type) {
    if (!Sprite::init()) return false;
    m_renderType = type;
    setShaderProgram(programFor(type));
    return true;
}

void SPContainer::visit() {
    DepthDrawing depth(m_renderType);
    Sprite::visit();
}

}  // namespace sp
