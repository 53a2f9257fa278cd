#pragma once
#include "engine/web/web.h"
#include "platform/update/update_info.h"
#include <deque>

// How a download ended, besides the transfer's own codes (CURLcode). Only those with a comment happen.
enum zDownloadError {
    CURLE_ALREADY_DOWNLOADING = 150,
    CURLE_WAIT_TASKSTOSTOP,
    CURLE_QUERY_URISIZE,
    CURLE_SIZE,
    CURLE_ALREADY_DOWNLOADED,
    CURLE_MD5_ERROR,   // the file isn't the listed one
};

// Fetches files of an update list into the download folder, one after the other, and checks their digests.
// What breaks off goes on where it ended, from the next place after some tries in vain.
class IFSDownloader : public Object {
public:
    explicit IFSDownloader(float timeOut) : timeOut_(timeOut) {}
    ~IFSDownloader() override;

    void AddDownloadUrl(const AssetItemInfo& file);
    void StartDownload();   // neither does anything while it runs
    void TryAgainFailed();

    std::int64_t GetTotalSize() const { return totalSize_; }   // of this run
    std::int64_t GetFinishedSize() const;
    int GetDownloadSpeed() const;   // in bytes a second
    bool IsDone() const { return state_ == DownloadState::Fail || state_ == DownloadState::Success; }
    bool IsAllSuccess() const { return state_ == DownloadState::Success; }
    // The code of the last failure: a transfer's, or CURLE_MD5_ERROR.
    int ErrorCode() const { return errorCode_; }
    Callback<void()> Ended;   // all files are there, or have failed

private:
    enum class DownloadState { None, Downloading, Fail, Success };
    struct DownloadEntity {
        AssetItemInfo file;
        std::size_t url = 0;
        std::int64_t preErrorSize = 0;   // how much of it there was at the last failure
        int errorTime = 0;               // failures since there was more
        int retries = 0;
    };

    void Add(DownloadEntity entity);
    void CheckDownloadEntity();   // the next one
    void Transfer();
    void OnTransferred(WebTask& task);
    void CheckDigest();
    void OnDigest(const std::string& md5);
    void OnDownloadFail(int errorCode, const std::string& info);
    void TrySwitchUrl(std::int64_t size);
    std::string Path() const;
    std::int64_t PartSize() const;   // what an earlier try left

    const float timeOut_;
    DownloadState state_ = DownloadState::None;
    int errorCode_ = 0;
    std::deque<DownloadEntity> allTask_;
    std::vector<DownloadEntity> failTask_;
    DownloadEntity current_;
    Ref<WebTask> task_;
    std::uint64_t digest_ = 0;   // names the check under way
    std::int64_t totalSize_ = 0, doneSize_ = 0, resumedAt_ = 0;
    struct Sample {
        std::int64_t time = 0, size = 0;
    };
    mutable Sample sample_;
    mutable int speed_ = 0;
};
