/*
 * Checks an update server for newer files, decides whether and how they can be used, and starts
 * downloading and processing them. CheckVersion sends the request; both HTTP clients lead to
 * OnAnswer, which parses the body, lets the subclass fill curUpdateInfo_ and then calls the
 * caller's callback. DownloadUpdateFile and OnDownloadFinished follow in that order, and the
 * former dereferences curUpdateInfo_, so it needs a usable response first. Merging or unpacking
 * then runs on, and DecodeDownloadProcess is polled for its progress.
 */
#include "platform/update/update_manager.h"
#include "base/game_logging.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "engine/engine.h"
#include "native/packages/file_manager.h"
#include "net/recovery/server_info_manager.h"
#include "platform/device/device.h"
#include "platform/sdk/any_sdk.h"
#include "platform/update/apk_asset_version.h"
#include "platform/update/device_query.h"
#include "platform/update/download_mgr.h"
#include "platform/update/server_settings.h"
#include "platform/update/update_ports.h"
#include <fstream>

namespace {
void SortByVersion(std::vector<AssetItemInfo>& files) {
    // Stable, so files of the same version keep the order in which the server listed them.
    std::stable_sort(files.begin(), files.end(),
                     [](const AssetItemInfo& a, const AssetItemInfo& b) { return a.version < b.version; });
}
}   // namespace

bool BaseUpdateManager::HasServer() const {
    return bool(ServerInfoManager::Instance().GetUpdateServer(serverInfo_));
}

std::string BaseUpdateManager::UpdateURL() const {
    // Call this only if HasServer() is true, as the server is dereferenced without a test.
    const Ref<ServerInfo> server = ServerInfoManager::Instance().GetUpdateServer(serverInfo_);
    const std::string uid = PrefsDataManager::ReadString(PrefsDefine::SettingDebugUserUID);
    return Format("https://{0}:{1}/classes/action/dynamicUpdate.act.php?{2}", server->Domain(),
                  server->Port(), DeviceQuery(&uid));
}

// Alternates between the platform's client and our own: one may get through where the other doesn't.
void BaseUpdateManager::CheckVersion(CheckVersionCallback callback) {
    // Forgets the previous result first, so that a check that fails leaves no old update behind.
    curUpdateInfo_.reset();
    checkVersionCallback_ = std::move(callback);
    const std::string url = UpdateURL();
    // Without the device's ids.
    GameLogging::Info("{0}: checking {1} for updates", Type(), url.substr(0, url.find('?')));
    // The first request (count 0) uses the platform's client, the second (count 1) our own, and so
    // on. The count stands on the left of || so that it advances even when the platform isn't
    // connected and our own client is used regardless.
    if (requestCount_++ % 2 == 1 || !JavaSide::Connected()) {
        const auto task = Engine::Get().Web().Start({.url = url});
        task->OnDone.Add(bind<&BaseUpdateManager::OnWebAnswer>(this));
    } else {
        // The callback holds only a weak reference, since the manager may be gone when the
        // response arrives; it is then dropped. Here nothing but status 200 counts as success.
        AnySDK::Instance().HttpGet(url, [self = Weak<BaseUpdateManager>(this)](
                                            int code, const std::string& body, const std::string&) {
            if (const Ref<BaseUpdateManager> alive = self.get()) alive->OnAnswer(code == 200, code, body);
        });
    }
}

void BaseUpdateManager::OnWebAnswer(WebTask& task) {
    // A transfer error takes precedence over the HTTP status; 0 means that there was none.
    const int code = task.TransferError() ? task.TransferError() : task.Status();
    OnAnswer(!task.Failed(), code, task.Body());
}

std::optional<UpdateAnswer> BaseUpdateManager::Read(const std::string& body) const {
    try {
        return UpdateAnswer(body);
    } catch (const std::invalid_argument& error) {
        GameLogging::Error("{0}: can't read the update response: {1}", Type(), error.what());
        // The base class doesn't know which step this is; the subclass chose it in its
        // constructor.
        ReportStep(unreadableStep_);
        return std::nullopt;
    }
}

void BaseUpdateManager::OnAnswer(bool success, int code, const std::string& body) {
    if (body.empty())
        GameLogging::Error("{0}: empty update response", Type());
    else
        GameLogging::Info("{0}: update response: {1}", Type(), body);
    // The body of a failed request is logged but not parsed, so curUpdateInfo_ stays empty as
    // CheckVersion left it.
    if (const auto answer = success ? Read(body) : std::nullopt) {
        try {
            ParseJsonData(*answer);
        } catch (const std::invalid_argument& error) {
            // The subclass may have stored its result before it threw, as APKUpdateManager does
            // with an update that has no package. Such a half-checked update must not be offered.
            curUpdateInfo_.reset();
            GameLogging::Error("{0}: can't use the update response: {1}", Type(), error.what());
        }
    }
    // `success` describes the transfer alone. For a response that arrived but couldn't be read or
    // used it is still true while CurUpdateInfo() is empty, so callers have to look at both.
    if (checkVersionCallback_) checkVersionCallback_(success, code);
}

void BaseUpdateManager::Download(std::vector<AssetItemInfo> files) {
    // Kept as a member because AssetUpdateManager unpacks the files of this list when they have
    // arrived.
    curDownList_ = std::move(files);
    curDownloader_ = make<IFSDownloader>(10.f);
    for (const AssetItemInfo& file : curDownList_) curDownloader_->AddDownloadUrl(file);
    DownloadMgr::Instance().StartDownloader(curDownloader_);
}

// ---- The application package

void APKUpdateManager::CheckVersion(CheckVersionCallback callback) {
    ReportStep(AnalyticsLogDefine::event_login_check_update);
    BaseUpdateManager::CheckVersion(std::move(callback));
}

void APKUpdateManager::ParseJsonData(const UpdateAnswer& answer) {
    ReportStep(AnalyticsLogDefine::event_login_update_response_correct);
    // Comes before the decision about an update, so the settings are read from responses without
    // one as well.
    ReadServerSettings(answer);
    AssetUpdateInfo info;
    // The response's code doubles as the answer to whether an update is needed. A value other than
    // 0 and 1 survives the cast: the details are then read, but the tests for NEED_UPDATE below
    // don't apply.
    info.needType = EAssetUpdateNeedType(answer.Code());
    if (info.needType != NOT_NEED_UPDATE) {
        ReportStep(AnalyticsLogDefine::event_login_check_update_need_update);
        info.packageType = EAssetUpdatePackageType(answer.Int("sutype"));
        // Archives of assets are AssetUpdateManager's task; for the application package they mean
        // no update.
        if (info.packageType == SUTYPE_HOTFIX) info.needType = NOT_NEED_UPDATE;
    }
    if (info.needType != NOT_NEED_UPDATE) {
        // The server sends a percentage: 150 becomes the factor 1.5.
        info.percent = float(answer.Int("percent")) / 100;
        info.baseVersion = answer.Int("version");
        info.jumpURL = answer.Text("jumpURL");
        info.marketPackageName = answer.Text("marketPackageName");
        info.appName = answer.Text("app");
        info.message = answer.Text("msg");
        info.notice = answer.Text("notice");
        info.full = answer.Item("lastest");
        info.patches = answer.Items("patch");
        for (const AssetItemInfo& patch : info.patches) info.patchSize += patch.size;
        info.advert = answer.Item("advert");
    }
    // Stored before the last decisions, because CanUsePatches() and the storage check behind it
    // read curUpdateInfo_. From here on, changes must go to `current`, since `info` has been moved
    // from.
    curUpdateInfo_ = std::move(info);
    AssetUpdateInfo& current = *curUpdateInfo_;
    const bool isPatchPackage = current.packageType == SUTYPE_PATCH || current.packageType == SUTYPE_PENDAR;
    // The storage check inside CanUsePatches() depends on packageType, so the type must still be
    // the patch type during the call and is changed only afterwards.
    if (isPatchPackage && !CanUsePatches()) current.packageType = SUTYPE_FULL;
    // A device that can't install packages can only send the player to a page. If the server named
    // none, there is nothing to offer and the update is dropped.
    if (current.needType == NEED_UPDATE && current.packageType != SUTYPE_JUMP_URL &&
        !Ports::Device::InstallsPackages()) {
        GameLogging::Info("This device can't install packages; the new one's page is '{0}'", current.jumpURL);
        current.packageType = SUTYPE_JUMP_URL;
        if (current.jumpURL.empty()) current.needType = NOT_NEED_UPDATE;
    }
    // Has to follow the steps above: the fallback from patches may just have made this a full
    // update, and a jump to a page needs no package.
    if (current.needType == NEED_UPDATE && current.packageType == SUTYPE_FULL && !current.full.HasTask())
        throw std::invalid_argument("The update has no package");
    // The notice names the size of what will really be downloaded, so this waits until the type is
    // final. A jump to a page downloads nothing and counts as 0.
    current.SetNoticeSize(current.packageType == SUTYPE_FULL       ? current.full.size
                          : current.packageType == SUTYPE_JUMP_URL ? 0
                                                                   : current.patchSize);
}

bool APKUpdateManager::CanUsePatches() const {
    const AssetUpdateInfo& info = *curUpdateInfo_;
    // Patches must fit the installed version and be clearly smaller than the package. With a
    // factor of 1.5 and a package of 60 MB, patches of 40 MB are refused (60 >= 60), while 39 MB
    // pass (58.5). If the response gives no package size, that is 0 and patches are refused.
    if (Ports::Device::GetVersionCode() < info.baseVersion ||
        info.percent * float(info.patchSize) >= float(info.full.size))
        return false;
    // Merging reads the installed package, so it must be possible to open it.
    if (!std::ifstream(Ports::Device::GetPackagePath())) {
        GameLogging::Info("Can't use patches: the installed package can't be read");
        return false;
    }
    return HasEnoughStorage();
}

std::int64_t APKUpdateManager::NeedSize() const {
    const AssetUpdateInfo& info = *curUpdateInfo_;
    // Patches need room for themselves and twice the complete package: 30 MB of patches for one of
    // 100 MB make 230. The sum is formed in bytes and divided last, which drops the fraction.
    const std::int64_t bytes = info.packageType == SUTYPE_FULL    ? info.full.size
                               : info.packageType == SUTYPE_PATCH ? info.patchSize + 2 * info.full.size
                                                                  : 0;
    return bytes / 1048576;
}

bool APKUpdateManager::HasEnoughStorage() const {
    // Without a response there is nothing to store, so the answer is true. Both sides are in MB.
    return !curUpdateInfo_ || NeedSize() <= FileManager::Instance().GetDownloadDirectoryFreeSize();
}

void APKUpdateManager::DownloadUpdateFile() {
    ReportStep(AnalyticsLogDefine::event_login_update_download);
    std::vector<AssetItemInfo> files = curUpdateInfo_->patches;
    SortByVersion(files);
    // A full update replaces the whole list, even if the response also contains patches.
    if (curUpdateInfo_->packageType == SUTYPE_FULL) files = {curUpdateInfo_->full};
    Download(std::move(files));
}

// The same path serves a full download and the result of a merge, so checking and installing work
// alike for both.
std::string APKUpdateManager::GetInstallPackageName() const {
    return FileManager::Instance().GetDownloadPath(curUpdateInfo_->full.fileName);
}

void APKUpdateManager::OnDownloadFinished() {
    ReportStep(AnalyticsLogDefine::event_login_update_download_finish);
    // A whole package has nothing to merge and goes straight to the system; curMerger_ isn't set
    // in this case.
    if (curUpdateInfo_->packageType == SUTYPE_FULL) return InstallPackage();
    ReportStep(AnalyticsLogDefine::event_login_update_merge);
    const FileManager& files = FileManager::Instance();
    MergePackage merge{
        Ports::Device::GetPackagePath(), GetInstallPackageName(), curUpdateInfo_->full.md5, {}};
    for (const AssetItemInfo& patch : curUpdateInfo_->patches)
        merge.patches.push_back(files.GetDownloadPath(patch.fileName));
    // The merge goes on after this call. Its result is kept in curMerger_, from which
    // DecodeDownloadProcess() makes 0 until it is done and 1 from then on.
    if (curUpdateInfo_->packageType == SUTYPE_PATCH)
        curMerger_ = StartMergePackage(std::move(merge));
    else
        curMerger_ = StartMergePackagePendar(
            std::move(merge), {files.GetCachePath("tmp.apk"),
                               [](const std::string& package) {
                                   // The channel must be read before it is deleted. It is returned
                                   // so that the second function can put it into a package again.
                                   const std::string channel = Device::Instance().GetPackageChannel(package);
                                   Device::Instance().DelPackageChannel(package);
                                   return channel;
                               },
                               [](const std::string& package, const std::string& channel) {
                                   return Device::Instance().PutPackageChannel(package, channel);
                               }});
}

bool APKUpdateManager::CheckDownloadPackage() const {
    FileManager& files = FileManager::Instance();
    const std::string package = GetInstallPackageName();
    if (!files.IsFileExist(package)) {
        GameLogging::Info("The downloaded package {0} is missing", package);
        return false;
    }
    // Inserting its channel changes the digest.
    if (curUpdateInfo_->packageType == SUTYPE_PENDAR) return true;
    const std::string md5 = files.GetFileMd5(package);
    const bool isIntact = md5 == curUpdateInfo_->full.md5;
    GameLogging::Info("The downloaded package is {0}: {1}", isIntact ? "whole" : "damaged", md5);
    // A damaged file is removed, so a repeated check reports it as missing.
    if (!isIntact) files.DeleteFile(package);
    return isIntact;
}

void APKUpdateManager::InstallPackage() const {
    ReportStep(AnalyticsLogDefine::event_login_update_install);
    GameLogging::Info("Installing {0}", GetInstallPackageName());
    Ports::Device::InstallPackage(GetInstallPackageName());
}

// ---- Assets

void AssetUpdateManager::CheckVersion(CheckVersionCallback callback) {
    ReportStep(AnalyticsLogDefine::event_login_check_asset);
    BaseUpdateManager::CheckVersion(std::move(callback));
}

void AssetUpdateManager::ParseJsonData(const UpdateAnswer& answer) {
    ReportStep(AnalyticsLogDefine::event_login_check_asset_response_correct);
    AssetUpdateInfo info;
    info.needType = EAssetUpdateNeedType(answer.Code());
    info.packageType = EAssetUpdatePackageType(answer.Int("sutype"));
    // The counterpart of the test in APKUpdateManager: here only archives of assets are an update.
    if (info.packageType != SUTYPE_HOTFIX) info.needType = NOT_NEED_UPDATE;
    if (info.needType != NOT_NEED_UPDATE) {
        info.restartApp = answer.RestartsApp();
        info.notice = answer.Text("notice");
        info.patches = answer.Items("patch");
        for (const AssetItemInfo& archive : info.patches) info.patchSize += archive.size;
        // The server knows this client's version. But if it gives everybody the same answer, that must not
        // cause endless restarts.
        if (info.patches.empty() || APKAssetVersion::Instance().HasLast(info.Digests()))
            info.needType = NOT_NEED_UPDATE;
        info.SetNoticeSize(info.patchSize);
    }
    curUpdateInfo_ = std::move(info);
}

bool AssetUpdateManager::HasEnoughStorage() const {
    constexpr int librariesSize = 20;
    const FileManager& files = FileManager::Instance();
    // Requires more than three times the archives' size: archives of 100 MB need over 300 MB free.
    // The folder for libraries may be on another volume and is tested separately.
    return !curUpdateInfo_ ||
           (3 * curUpdateInfo_->patchSize / 1048576 < files.GetDownloadDirectoryFreeSize() &&
            files.GetDirectoryFreeSize(files.GetSOPath()) > librariesSize);
}

void AssetUpdateManager::DownloadUpdateFile() {
    ReportStep(AnalyticsLogDefine::event_login_asset_download);
    std::vector<AssetItemInfo> files = curUpdateInfo_->patches;
    SortByVersion(files);
    Download(std::move(files));
}

void AssetUpdateManager::OnDownloadFinished() {
    ReportStep(AnalyticsLogDefine::event_login_asset_download_finish);
    const auto unpackage = make<UnPackageThread>();
    // Connected before Start(), so that no progress is missed.
    unpackage->UnpackageProgress.Add(bind<&AssetUpdateManager::OnUnpackageProgress>(this));
    const FileManager& files = FileManager::Instance();
    // Uses the list that was downloaded, which is sorted by version, so the archives are added
    // from the oldest to the newest.
    for (const AssetItemInfo& archive : curDownList_)
        unpackage->AddUnPackage(files.GetDownloadPath(archive.fileName), files.GetIFSUpdatePath(), 1);
    ReportStep(AnalyticsLogDefine::event_login_asset_decompression);
    unpackage->Start();
}
