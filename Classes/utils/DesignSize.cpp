/*
 * Relates the design's size to the current screen, asking the director anew at each call.
 */
#include "utils/DesignSize.h"

#include <algorithm>

#include "scene/Director.h"

float visibleHeight() {
    const eng::View& view = eng::Director::shared().getView();
    return view.getFrameSize().height / view.getScaleY();
}

float heightShortfall() {
    return kDesignSize.height - visibleHeight();
}

eng::Point centeredOrigin() {
    const eng::Size window = eng::Director::shared().getWinSize();
    return {(window.width - kDesignSize.width) / 2, (window.height - kDesignSize.height) / 2};
}

int scaledFontSize(float size) {
    const eng::Size window = eng::Director::shared().getWinSize();
    // The shorter side counts, whichever way the screen is turned. Fractions are cut: at 640
    // points, 15.3 gives 30.
    return int(std::min(window.width, window.height) / 320 * size);
}
