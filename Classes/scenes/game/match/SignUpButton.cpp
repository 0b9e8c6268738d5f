/*
 * Sets the images, the touch and the shader from the sign-up flag in both directions, so a grey
 * button becomes usable again once the flag is unset.
 */
#include "scenes/game/match/SignUpButton.h"

#include "graphics/ShaderCache.h"
#include "utils/UIUtil.h"

void SignUpButton::show(const MatchModel& cup) const {
    const bool isSigned = cup.getIsSigned();
    showEither(m_pCompeted, m_pCompete, isSigned);
    enableIf(m_pCompeteMenu, !isSigned);
    UIUtil::setShaderWithChildren(
        m_pCompeteMenu, isSigned ? eng::ShaderCache::sharedShaderCache()->programForKey("shader_gray")
                                 : eng::ShaderCache::defaultProgram());
}
