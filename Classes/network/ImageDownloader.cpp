/*
 * Downloads pictures through one web client and tracks them in a queue that runs parallel to the
 * client's own order. download appends a request and sends it; the completion takes the front one,
 * stores the picture if it arrived, and notifies the observers. The queue must therefore match the
 * order of sending exactly.
 */
#include "network/ImageDownloader.h"

#include <algorithm>
#include <cstdlib>

#include "core/Log.h"
#include "files/Files.h"
#include "graphics/Image.h"
#include "graphics/TextureCache.h"
#include "utils/FileUtil.h"

using eng::Ref;

namespace {

constexpr int kConnectSeconds = 30;
constexpr int kTransferSeconds = 60;

eng::StaticRef<ImageDownloader> instance;

void save(const std::string& localFile, const std::vector<uint8_t>& bytes) {
    auto image = Ref<eng::Image>::adopt(new eng::Image);
    if (image->initWithData(bytes, localFile)) eng::TextureCache::shared().add(image, localFile);
    FileUtil::builddir(localFile);
    eng::Files::shared().writeFile(localFile, bytes);
}

}  // namespace

ImageDownloader* ImageDownloader::getInstance() {
    if (!instance) instance = Ref<ImageDownloader>::adopt(new ImageDownloader);
    // The worker must rest before the libraries it uses are taken down.
    static const int atExit = std::atexit([] {
        // The instance may have been destroyed by hand before the process ends, and
        // destroyInstance expects one.
        if (instance) destroyInstance();
    });
    (void)atExit;
    return instance;
}

void ImageDownloader::destroyInstance() {
    if (!eng::check(instance, "there is no image downloader")) return;
    // The requests hold the downloader.
    instance->m_requests.clear();
    instance->m_client = nullptr;
    instance = nullptr;
}

ImageDownloader::ImageDownloader() : m_client(Ref<eng::WebClient>::adopt(new eng::WebClient)) {
    m_client->setConnectTimeout(kConnectSeconds);
    m_client->setTimeout(kTransferSeconds);
    m_client->setCookieFile(m_cookieFile);
}

ImageRequest* ImageDownloader::download(const std::string& url, const std::string& localFile) {
    // Only the local file is compared: a second call with another address but the same file gets
    // the request already under way, and its own address is not used.
    auto known = std::find_if(m_requests.begin(), m_requests.end(),
                              [&](auto& request) { return request->getLocalFile() == localFile; });
    if (known != m_requests.end()) return *known;

    auto request = Ref<ImageRequest>::adopt(new ImageRequest);
    request->Notification::init();
    request->setUrl(url);
    request->setRequestType(eng::WebRequest::kHttpGet);
    request->setLocalFile(localFile);
    request->setCompletion(this, &ImageDownloader::dispatchResponseCallbacks);
    // Queued before it is sent, so that the completion finds it at the front.
    m_requests.push_back(request);
    m_client->send(request);
    return request;
}

void ImageDownloader::dispatchResponseCallbacks(eng::WebClient*, eng::WebResponse* response) {
    // Answers come in the order of the requests.
    Ref<ImageRequest> request = std::move(m_requests.front());
    // Removed before the observers hear of it, so one that asks for the same file again starts a
    // new download. The local reference keeps the request alive through the notification.
    m_requests.pop_front();
    if (response->isSuccess()) save(request->getLocalFile(), response->getBody());
    // Posted after a failure too, when nothing has been cached or written.
    request->postNotification(ImageRequest::DOWNLOAD_COMPLETE);
}
