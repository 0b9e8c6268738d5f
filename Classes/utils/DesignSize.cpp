#include "utils/DesignSize.h"

#include <algorithm>

#include "scene/Director.h"
#include "utils/VisibleRect.h"

float visibleHeight() {
    const eng::View& view = eng::Director::shared().getView();
    return view.getFrameSize().height / view.getScaleY();
}

float heightShortfall() {
    return kDesignSize.height - visibleHeight();
}

eng::Point centeredOrigin() {
    return VisibleRect::center() - eng::Point{kDesignSize.width / 2, kDesignSize.height / 2};
}

int scaledFontSize(float size) {
    const eng::Size window = eng::Director::shared().getWinSize();
    return int(std::min(window.width, window.height) / 320 * size);
}
