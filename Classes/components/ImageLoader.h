#pragma once

#include <string>

#include "scene/Node.h"

/// Shows a picture of a web server: at once when it was fetched before, else after a loading animation. It
/// then posts "imageLoaderComplete" on the notification centre, as its size has changed.
class ImageLoader : public eng::Node {
public:
    static ImageLoader* create(const std::string& url) {
        return eng::create<ImageLoader>([&](ImageLoader* loader) { return loader->init(url); });
    }
    using Node::init;
    bool init(const std::string& url);
    void onDownLoadComplete();

private:
    bool showPicture();

    std::string m_localPath;
};
