#include "utils/VisibleRect.h"

#include "scene/Director.h"

eng::Rect VisibleRect::getVisibleRect() {
    static eng::Rect rect;
    const eng::View& view = eng::Director::shared().getView();
    if (rect.size == eng::Size()) rect = {view.getVisibleOrigin(), view.getVisibleSize()};
    return rect;
}
