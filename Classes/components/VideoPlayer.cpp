#include "components/VideoPlayer.h"

#include "core/Log.h"
#include "core/MainThread.h"
#include "files/Files.h"
#include "utils/Notification.h"
#include "utils/ZelkHelper.h"

namespace {

constexpr const char* kVideoEnd = "android video play end";

/// Hands the videos to the phone's application, which plays one at a time: its end concerns every player.
class VideoPlayerImplAndroid : public VideoPlayerImpl {
public:
    VideoPlayerImplAndroid() {
        NotificationCenter::sharedNotificationCenter()->addObserver(this, &VideoPlayerImplAndroid::playEnd,
                                                                    kVideoEnd);
    }
    ~VideoPlayerImplAndroid() override {
        NotificationCenter::sharedNotificationCenter()->removeAllObservers(this);
        ZelkHelper::finishVideoEnforce();
    }

    void playVideo(std::string_view fullPath) override { ZelkHelper::playVideo(fullPath); }

private:
    void playEnd() {
        eng::log(eng::LogLevel::Debug, "VideoPlayerImplAndroid", "%s", "video play end");
        if (VideoPlayerDelegate* delegate = getDelegate()) delegate->playEnd();
    }
};

}  // namespace

eng::Ref<VideoPlayerImpl> __createSystemVideoPlayer(VideoPlayer*) {
    return eng::Ref<VideoPlayerImpl>::adopt(new VideoPlayerImplAndroid);
}

bool VideoPlayer::init() {
    m_impl = __createSystemVideoPlayer(this);
    return true;
}

VideoPlayer::~VideoPlayer() {
    // While it tells of an end, the notification centre still holds the platform's player.
    setDelegate(nullptr);
}

void VideoPlayer::playVideo(std::string_view fileName) {
    if (m_impl) m_impl->playVideo(eng::Files::shared().fullPath(fileName));
}

void VideoPlayer::setDelegate(VideoPlayerDelegate* delegate) {
    m_delegate = delegate;
    if (m_impl) m_impl->setDelegate(delegate);
}

extern "C" JNIEXPORT void JNICALL Java_zelk_lib_ZelkHelper_nativeOnVideoPlayedFinished(JNIEnv*, jclass) {
    // The video has taken the surface, on which the next screen is built. A frame has one.
    eng::runOnMainThread([] { NotificationCenter::sharedNotificationCenter()->postNotification(kVideoEnd); });
}
