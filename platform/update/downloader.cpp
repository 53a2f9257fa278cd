/*
 * Takes files from a queue one by one: each is transferred unless it is already in the download
 * folder, then hashed on a worker thread, and then counted as done or moved to the failed ones.
 * Both ways lead back to CheckDownloadEntity, which takes the next file or, with the queue empty,
 * sets the final state and calls Ended. The worker gets just a path and a number, and its result
 * returns through the main thread.
 */
#include "platform/update/downloader.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "base/thread_pool.h"
#include "engine/engine.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "native/packages/ifs_module.h"
#include <filesystem>

namespace {
// After a failed transfer a file gets three more in the same run, four in all, before it counts as
// failed. The other number counts such failures, not transfers.
constexpr int maxRetries = 3, failuresUntilSwitch = 4;
constexpr std::int64_t maxUnknownSize = std::int64_t(4) << 30, spareSize = 64 << 20;

// Downloaders whose file is being checked by a worker, by the number of the check.
std::map<std::uint64_t, IFSDownloader*> checking;
std::uint64_t lastCheckId = 0;
}   // namespace

IFSDownloader::~IFSDownloader() {
    // A check may still be running on a worker. Without its entry here, the result finds nobody
    // and is dropped.
    checking.erase(digestCheckId_);
    if (task_) Engine::Get().Web().Cancel(*task_);
}

void IFSDownloader::AddDownloadUrl(const AssetItemInfo& file) { Add({file}); }

void IFSDownloader::Add(DownloadEntity entity) {
    const AssetItemInfo& file = entity.file;
    if (file.fileName.empty())
        return GameLogging::Fatal(FatalDefine::DownloadError, "Can't download a file without a name");
    if (file.urls.empty())
        return GameLogging::Fatal(FatalDefine::DownloadError, "Can't download {0}: no URL", file.fileName);
    for (const DownloadEntity& other : allTask_)
        if (other.file.fileName == file.fileName)
            return GameLogging::Fatal(FatalDefine::DownloadError, "{0} is already being downloaded",
                                      file.fileName);
    allTask_.push_back(std::move(entity));
    totalSize_ = 0;
    for (const DownloadEntity& waiting : allTask_) totalSize_ += waiting.file.size;
}

void IFSDownloader::StartDownload() {
    if (state_ == DownloadState::Downloading) return;
    failTask_.clear();
    doneSize_ = 0;
    sample_ = {};
    speed_ = 0;
    CheckDownloadEntity();
}

void IFSDownloader::TryAgainFailed() {
    if (state_ == DownloadState::Downloading) return;
    // The entries keep their URL and failure count, so switching URLs works across runs. They must
    // leave failTask_ first, because StartDownload clears it.
    for (DownloadEntity& failed : std::exchange(failTask_, {})) Add(std::move(failed));
    StartDownload();
}

void IFSDownloader::CheckDownloadEntity() {
    if (allTask_.empty()) {
        // Set before Ended, whose listener may ask IsDone.
        state_ = failTask_.empty() ? DownloadState::Success : DownloadState::Fail;
        if (Ended) Ended();
        return;
    }
    state_ = DownloadState::Downloading;
    current_ = std::move(allTask_.front());
    allTask_.pop_front();
    current_.retries = 0;
    if (FileManager::Instance().IsFileExist(Path())) {   // only complete files have that name
        GameLogging::Info("{0} was already downloaded", current_.file.fileName);
        // Checked as well: a damaged one is deleted and fails now, and the next attempt transfers
        // it.
        CheckDigest();
    } else
        Transfer();
}

std::string IFSDownloader::Path() const {
    return FileManager::Instance().GetDownloadPath(current_.file.fileName);
}

std::int64_t IFSDownloader::PartSize() const {
    std::error_code none;
    const auto size = std::filesystem::file_size(Path() + ".part", none);
    return none ? 0 : std::int64_t(size);
}

void IFSDownloader::Transfer() {
    const std::string& url = current_.file.urls[current_.url];
    GameLogging::Info("Downloading {0}", url);
    resumeOffset_ = PartSize();
    // The digest decides whether it is the right file; the listed size may be wrong.
    const std::int64_t listedSize = std::min(current_.file.size, maxUnknownSize),
                       maxSize = listedSize > 0 ? 2 * listedSize + spareSize : maxUnknownSize;
    // The limit for a listed 100 MiB is 2 * 100 + 64 = 264 MiB; for a size of 0 or less it is 4
    // GiB.
    task_ = Engine::Get().Web().Start({.url = url,
                                       .toFile = Path(),
                                       .resumes = true,
                                       .seconds = timeOut_,
                                       .maxResponseBytes = std::size_t(maxSize)});
    task_->OnDone.Add(bind<&IFSDownloader::OnTransferred>(this));
}

void IFSDownloader::OnTransferred(WebTask& task) {
    // Cleared first, because Transfer sets task_ to a new one; the local reference keeps the old
    // task alive until the end.
    const Ref<WebTask> ended = std::exchange(task_, nullptr);
    if (!task.Failed()) return CheckDigest();
    if (current_.retries++ < maxRetries) return Transfer();
    OnDownloadFail(task.TransferError(), task.Error());
}

void IFSDownloader::CheckDigest() {
    checking[digestCheckId_ = ++lastCheckId] = this;
    // The job doesn't hold `this`, which may be destroyed meanwhile. Unlike an address, a number
    // isn't used again, so a late result can't reach another downloader.
    ThreadPoolMgr::Instance().DoJob([path = Path(), number = digestCheckId_] {
        IFSModule::RunOnMainThread([number, md5 = IFS_MD5_File(path)] {
            if (const auto checked = checking.extract(number)) checked.mapped()->OnDigest(md5);
        });
    });
}

void IFSDownloader::OnDigest(const std::string& md5) {
    // Ended may drop the last other reference; DownloadMgr gives up its own there.
    const Ref<IFSDownloader> alive(this);
    if (md5 != current_.file.md5) {
        const bool deleted = FileManager::Instance().DeleteFile(Path());
        GameLogging::Info("{0} is damaged and {1}", Path(), deleted ? "was deleted" : "can't be deleted");
        return OnDownloadFail(CURLE_MD5_ERROR, Format("file:{0},server:{1}", md5, current_.file.md5));
    }
    doneSize_ += current_.file.size;
    GameLogging::Info("Downloaded {0}", current_.file.urls[current_.url]);
    CheckDownloadEntity();
}

void IFSDownloader::OnDownloadFail(int errorCode, const std::string& info) {
    errorCode_ = errorCode;
    GameLogging::Error("Can't download {0}: {1} {2}", current_.file.urls[current_.url], errorCode, info);
    TrySwitchUrl(PartSize());
    failTask_.push_back(std::move(current_));
    CheckDownloadEntity();
}

void IFSDownloader::TrySwitchUrl(std::int64_t size) {
    // A changed size of the partial file starts the count again. With nothing ever received, the
    // sizes are 0, 0, 0, 0 and the fourth failure switches; a file stuck at 500 bytes needs one
    // more, as the first failure just records the 500.
    if (size != std::exchange(current_.preErrorSize, size))
        current_.errorTime = 0;
    else if (++current_.errorTime == failuresUntilSwitch) {
        const std::string old = current_.file.urls[current_.url];
        current_.url = (current_.url + 1) % current_.file.urls.size();
        current_.errorTime = 0;
        GameLogging::Info("{0} failed too often; switching to {1}", old, current_.file.urls[current_.url]);
    }
}

std::int64_t IFSDownloader::GetFinishedSize() const {
    // Until the server responds, the task doesn't know how much has already been downloaded.
    const auto current =
        task_ ? std::max(resumeOffset_, std::int64_t(double(task_->Progress()) * double(current_.file.size)))
              : 0;
    return std::min(totalSize_, doneSize_ + current);
}

int IFSDownloader::GetDownloadSpeed() const {
    constexpr std::int64_t sampleIntervalMs = 500;
    const Sample now{SystemTime::Steady(), GetFinishedSize()};
    if (sample_.time == 0) sample_ = now;
    if (const std::int64_t passed = now.time - sample_.time; passed >= sampleIntervalMs) {
        // 300,000 more bytes in 600 ms give 500,000 per second. A file whose transfer has ended
        // counts again only after its check, so the size can shrink; that gives 0.
        speed_ = Saturate<int>(std::max<std::int64_t>(0, now.size - sample_.size) * 1000 / passed);
        sample_ = now;
    }
    return speed_;
}
