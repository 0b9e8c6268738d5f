/*
 * Asks the director's view on every call and caches nothing.
 */
#include "utils/VisibleRect.h"

#include "scene/Director.h"

eng::Rect VisibleRect::getVisibleRect() {
    const eng::View& view = eng::Director::shared().getView();
    return {view.getVisibleOrigin(), view.getVisibleSize()};
}
