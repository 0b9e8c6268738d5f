#pragma once

#include <deque>
#include <string>

#include "net/WebClient.h"
#include "utils/Notification.h"

/// A picture on its way. Whoever waits for it observes the request.
class ImageRequest : public eng::WebRequest, public Notification {
public:
    /// Posted when the download has ended, well or not.
    static constexpr const char* DOWNLOAD_COMPLETE = "DOWNLOAD_COMPLETE";

    virtual const std::string& getLocalFile() const { return m_localFile; }
    virtual void setLocalFile(std::string path) { m_localFile = std::move(path); }

private:
    std::string m_localFile;
};

/// Fetches pictures from web servers, one after another, into the texture cache and a local file, both under
/// the path of that file.
class ImageDownloader : public eng::Object {
public:
    static ImageDownloader* getInstance();
    /// Nobody hears of the downloads that are still going on.
    static void destroyInstance();

    /// The same request for everybody who waits for the same local file. It lives until it has told its end.
    ImageRequest* download(const std::string& url, const std::string& localFile);

    /// Empty: pictures need no cookies.
    virtual const std::string& getCookieFile() const { return m_cookieFile; }

private:
    ImageDownloader();
    void dispatchResponseCallbacks(eng::WebClient* client, eng::WebResponse* response);

    std::string m_cookieFile;
    eng::Ref<eng::WebClient> m_client;
    std::deque<eng::Ref<ImageRequest>> m_requests;
};
