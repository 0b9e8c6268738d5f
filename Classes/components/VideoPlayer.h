#pragma once

#include <string_view>

#include "core/Ref.h"

class VideoPlayerDelegate {
public:
    virtual ~VideoPlayerDelegate() = default;
    /// A video has finished or was stopped.
    virtual void playEnd() = 0;
};

/// What shows the videos on a platform.
class VideoPlayerImpl : public eng::Object {
public:
    virtual VideoPlayerDelegate* getDelegate() const { return m_delegate; }
    virtual void setDelegate(VideoPlayerDelegate* delegate) { m_delegate = delegate; }
    virtual void playVideo(std::string_view fullPath) = 0;

private:
    eng::WeakRef<VideoPlayerDelegate> m_delegate;
};

/// Plays videos over the whole screen. Its death ends a video that still plays.
class VideoPlayer : public eng::Object {
public:
    ~VideoPlayer() override;
    bool init();

    /// Finds the file through the search paths.
    void playVideo(std::string_view fileName);
    /// Not held.
    void setDelegate(VideoPlayerDelegate* delegate);
    virtual VideoPlayerDelegate* getDelegate() const { return m_delegate; }

private:
    eng::WeakRef<VideoPlayerDelegate> m_delegate;
    eng::Ref<VideoPlayerImpl> m_impl;
};

/// Gives the player of this platform.
eng::Ref<VideoPlayerImpl> __createSystemVideoPlayer(VideoPlayer* player);
