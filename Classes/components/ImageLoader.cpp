#include "components/ImageLoader.h"

#include <algorithm>

#include "SPArmature.h"
#include "core/Log.h"
#include "files/Files.h"
#include "graphics/Sprite.h"
#include "graphics/TextureCache.h"
#include "managers/ResourceManager.h"
#include "network/ImageDownloader.h"
#include "utils/Cipher.h"

using namespace eng;

namespace {

/// Of the last part of the address's path.
std::string_view extensionOf(std::string_view url) {
    size_t host = url.find("://");
    if (host != url.npos) url.remove_prefix(std::min(url.find('/', host + 3), url.size()));
    url.remove_prefix(url.rfind('/') + 1);
    size_t dot = url.rfind('.');
    return dot == url.npos ? "" : url.substr(dot);
}

}  // namespace

bool ImageLoader::init(const std::string& url) {
    if (!Node::init()) return false;
    m_localPath = Files::shared().writablePath() + "dimages/" + md5(url);
    m_localPath += extensionOf(url);
    if (showPicture()) return true;

    if (Node* loading = ResourceManager::sharedResourceManager()->getUIAnimate("loading")) addChild(loading);
    ImageDownloader::getInstance()
        ->download(url, m_localPath)
        ->addObserver(this, &ImageLoader::onDownLoadComplete, ImageRequest::DOWNLOAD_COMPLETE);
    return true;
}

bool ImageLoader::showPicture() {
    if (!TextureCache::shared().get(m_localPath) && !Files::shared().exists(m_localPath)) return false;
    Sprite* sprite = Sprite::create(m_localPath);
    if (!sprite) return false;
    sprite->setAnchorPoint(getAnchorPoint());
    setContentSize(sprite->getContentSize());
    addChild(sprite);
    return true;
}

void ImageLoader::onDownLoadComplete() {
    removeAllChildren();
    log("image onload %s", m_localPath.c_str());
    if (showPicture())
        NotificationCenter::sharedNotificationCenter()->postNotification("imageLoaderComplete");
}
