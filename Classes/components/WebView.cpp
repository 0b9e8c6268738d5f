/*
 * Passes its calls on to ZelkHelper; the variant that takes a node first turns the node's place
 * and content size into screen pixels.
 */
#include "components/WebView.h"

#include "scene/Director.h"
#include "utils/ZelkHelper.h"

void WebView::showWebView(std::string_view url, float x, float y, float width, float height) {
    ZelkHelper::displayWebView(int(x), int(y), int(width), int(height));
    updateURL(url);
}

void WebView::showWebView(std::string_view url, eng::Node* node) {
    if (!node) return;
    const eng::View& view = eng::Director::shared().getView();
    eng::Point place = node->convertToWorldSpaceAR({0, 0}), origin = view.getViewportOrigin();
    eng::Size size = node->getContentSize();
    // With a scale of 2 and an origin of 40, a node at x = 100 lands at 100 * 2 + 40 = 240. The
    // size is scaled too but takes no origin.
    showWebView(url, place.x * view.getScaleX() + origin.x, place.y * view.getScaleY() + origin.y,
                size.width * view.getScaleX(), size.height * view.getScaleY());
}

void WebView::updateURL(std::string_view url) {
    ZelkHelper::updateURL(url);
}

void WebView::removeWebView() {
    ZelkHelper::removeWebView();
}
