#pragma once

#include <string_view>

#include "core/Ref.h"

namespace eng {
class Node;
}

/// The application's web view, which lies over the game. It stays until it is removed, whatever becomes of
/// this object.
class WebView : public eng::Object {
public:
    bool init() { return true; }

    /// In pixels of the screen, upwards from its lower-left corner.
    void showWebView(std::string_view url, float x, float y, float width, float height);
    /// Placed by the node's anchor point and as large as its content.
    void showWebView(std::string_view url, eng::Node* node);
    void updateURL(std::string_view url);
    void removeWebView();
};
