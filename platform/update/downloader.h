#pragma once
#include "engine/web/web.h"
#include "platform/update/update_info.h"
#include <deque>

// Results of a download, besides the transfer's own codes (CURLcode). Only those with a comment occur.
enum zDownloadError {
    CURLE_ALREADY_DOWNLOADING = 150,
    CURLE_WAIT_TASKSTOSTOP,
    CURLE_QUERY_URISIZE,
    CURLE_SIZE,
    CURLE_ALREADY_DOWNLOADED,
    CURLE_MD5_ERROR,   // the file differs from the listed one
};

// Downloads files of an update list into the download folder, one after another, and checks their digests.
// Interrupted downloads are resumed, after some failed attempts from the next URL.
class IFSDownloader : public Object {
public:
    explicit IFSDownloader(float timeOut) : timeOut_(timeOut) {}
    ~IFSDownloader() override;

    void AddDownloadUrl(const AssetItemInfo& file);
    void StartDownload();   // StartDownload and TryAgainFailed do nothing while it is running
    void TryAgainFailed();

    std::int64_t GetTotalSize() const { return totalSize_; }   // in this run
    std::int64_t GetFinishedSize() const;
    int GetDownloadSpeed() const;   // bytes per second
    bool IsDone() const { return state_ == DownloadState::Fail || state_ == DownloadState::Success; }
    bool IsAllSuccess() const { return state_ == DownloadState::Success; }
    // The code of the last failure: the transfer's, or CURLE_MD5_ERROR.
    int ErrorCode() const { return errorCode_; }
    Callback<void()> Ended;   // all files have been downloaded, or have failed

private:
    enum class DownloadState { None, Downloading, Fail, Success };

    struct DownloadEntity {
        AssetItemInfo file;
        std::size_t url = 0;
        std::int64_t preErrorSize = 0;   // size downloaded before the last failure
        int errorTime = 0;               // failures without any progress
        int retries = 0;
    };

    void Add(DownloadEntity entity);
    void CheckDownloadEntity();   // starts the next one
    void Transfer();
    void OnTransferred(WebTask& task);
    void CheckDigest();
    void OnDigest(const std::string& md5);
    void OnDownloadFail(int errorCode, const std::string& info);
    void TrySwitchUrl(std::int64_t size);
    std::string Path() const;
    std::int64_t PartSize() const;   // left over from an earlier attempt

    const float timeOut_;
    DownloadState state_ = DownloadState::None;
    int errorCode_ = 0;
    std::deque<DownloadEntity> allTask_;
    std::vector<DownloadEntity> failTask_;
    DownloadEntity current_;
    Ref<WebTask> task_;
    std::uint64_t digestCheckId_ = 0;   // of the check in progress
    std::int64_t totalSize_ = 0, doneSize_ = 0, resumeOffset_ = 0;

    struct Sample {
        std::int64_t time = 0, size = 0;
    };

    mutable Sample sample_;
    mutable int speed_ = 0;
};
