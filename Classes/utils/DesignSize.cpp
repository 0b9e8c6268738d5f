#include "utils/DesignSize.h"

#include "scene/Director.h"

float visibleHeight() {
    const eng::View& view = eng::Director::shared().getView();
    return view.getFrameSize().height / view.getScaleY();
}
