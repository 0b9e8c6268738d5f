#pragma once

#include <array>
#include <memory>

#include "network/Downloader.h"
#include "scenes/game/common/Screen.h"

class LoginDelegate;
class VersionModel;

/// The first page of the login: brings the resources up to date, starts the game's scripts and models anew
/// with them, and asks for the next page.
///
/// A file is checked, moved to its place, unpacked, and only then marked as done. Wherever the process ends,
/// the next start finds whole files and fetches what is still marked.
class UpdateGame : public DLayer, public LayoutOwner, public DownloaderDelegate {
public:
    static UpdateGame* create();
    bool init() override;
    ~UpdateGame() override;

    LoginDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(LoginDelegate* delegate) { m_delegate = delegate; }

    void update(float) override;
    void onComplete(version::FileInfo* file) override;
    void onErrorCountLimit(version::FileInfo* file) override;
    void onError(version::FileInfo* file, Downloader::ErrorCode code, unsigned status) override;

private:
    void checkUpdate();
    void needForceUpdate();
    void onCheckFailed();
    void retryLater(const std::string& reason);

    void startUpdate();
    void stopDownloaders();
    void checkDownloadFiles();
    void countFile(const version::FileInfo* file);
    void setProgress(float progress);

    void finishUpdate();
    void updated();

    LoginDelegate* m_delegate = nullptr;
    Ref<VersionModel> m_versions;
    /// Null unless files are being downloaded.
    std::array<std::unique_ptr<Downloader>, 4> m_downloaders;
    size_t m_filesDone = 0, m_fileCount = 0;
    /// The listed sizes of the files that have arrived or were given up.
    double m_bytesDone = 0;
    float m_progress = 0;

    Member<DProgressBar> m_pPercent{this, "m_pPercent"};
    Member<BitmapLabel> m_pPercentLabel{this, "m_pPercentLabel"};
    Member<Label> m_pTip{this, "m_pTip"};
    Member<Node> m_pProgressNode{this, "m_pProgressNode"};
};
