#include "platform/update/check_update_panel.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "core/app/scene_universe_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"
#include "native/packages/file_manager.h"
#include "platform/device/device.h"
#include "platform/sdk/any_sdk.h"
#include "platform/update/apk_asset_version.h"
#include "platform/update/game_repair_panel.h"
#include "platform/update/native_libraries.h"
#include "platform/update/update_ports.h"

using namespace GameUI;

namespace {
constexpr int CUSTOM_TIMEOUT = 1024, CHECKMAXERRORCOUNT = 4, DOWNLOADMAXERRORCOUNT = 3;
constexpr float CHECKMAXTIME = 20, READYPACKAGEMAXTIME = 100;   // seconds until a waiting bar is full

// How much a bar grows if its duration is unknown: fast at first, and to its end when the time is up.
float BarGrowth(float seconds, float passed, float firstSecond, float most) {
    return passed < 1 ? seconds * firstSecond : passed < most ? seconds * 0.8f / most : seconds;
}

std::string Text(const char* key) { return LocalText(key); }
}   // namespace

void CheckUpdatePanel::OnInit(UIPanel& proxy) {
    progressView_ = UIUpdateProgressView::AddTo(proxy, "AdvertPanel");
    updatePanel->SetActive(false);
    checkPanel->SetActive(false);
}

void CheckUpdatePanel::OnUpdate() {
    const Ref<CheckUpdatePanel> alive(this);            // the next scene destroys this one
    if (!std::exchange(begun_, true)) return Begin();   // not earlier: the scene is still being opened
    Step(float(Clocks::Client().Elapse()) / 1000);
}

void CheckUpdatePanel::OnOk() {
    updatePanel->SetActive(false);
    SceneUniverseMgr::Instance().RunWithScene(nextScene_);
}

void CheckUpdatePanel::Cancel() {
    ReportStep(AnalyticsLogDefine::event_login_update_cancel);
    Ports::GameApp::Quit();
}

void CheckUpdatePanel::Skip() { SceneUniverseMgr::Instance().RunWithScene(SceneType::Login); }

// ---- The check

void CheckUpdatePanel::CheckUpdate() {
    if (!updateManager_->HasServer()) {
        GameLogging::Debug("No update server is set");
        return OnOk();
    }
    checkResult_ = CheckUpdateResult::Unknown;
    checkingTime_ = checkProgress_ = 0;
    checking_ = true;
    checkPanel->SetActive(false);
    updatePanel->SetActive(false);
    progressView_->SetProgress(0);
    progressView_->SetProgressText(Text(updateTip_));
    updateManager_->CheckVersion(bind<&CheckUpdatePanel::OnChecked>(this));
}

void CheckUpdatePanel::OnChecked(bool success, int code) {
    GameLogging::Info("{0}: update check {1} ({2})", updateManager_->Type(), success ? "succeeded" : "failed",
                      code);
    errorCode_ = code;
    if (success)
        checkResult_ = CheckUpdateResult::Success;
    else if (checkProgress_ >= 1)
        checkResult_ = CheckUpdateResult::Fail;
    else if (++curCheckErrorCount_ < CHECKMAXERRORCOUNT)
        updateManager_->CheckVersion(bind<&CheckUpdatePanel::OnChecked>(this));
    else {
        checkResult_ = CheckUpdateResult::Fail;
        curCheckErrorCount_ = 0;
    }
}

void CheckUpdatePanel::CheckStep(float seconds) {
    if (checkResult_ != CheckUpdateResult::Unknown) {
        checkProgress_ += 2 * seconds;
    } else {
        checkProgress_ += BarGrowth(seconds, checkingTime_, 0.2f, CHECKMAXTIME);
        checkingTime_ += seconds;
    }
    progressView_->SetProgress(checkProgress_);
    if (checkProgress_ < 1) return;
    checking_ = false;
    if (checkResult_ == CheckUpdateResult::Success) return OnCheckSuccess();
    errorCode_ = CUSTOM_TIMEOUT;
    OnCheckFail();
}

void CheckUpdatePanel::OnCheckSuccess() {
    const auto& info = updateManager_->CurUpdateInfo();
    if (!info) {   // the response couldn't be read
        GameLogging::Error("Can't read the update server's response ({0})", kind_);
        return OnCheckFail();
    }
    if (info->needType != NEED_UPDATE) return OnOk();
    OnNeedUpdate();
}

void CheckUpdatePanel::Offer() {
    updatePanel->SetActive(true);
    updateNoticeText->SetText(updateManager_->CurUpdateInfo()->notice);
    progressView_->SetProgressText("");
}

void CheckUpdatePanel::OnCheckFail() {
    GameLogging::Error("{0}: update check failed ({1})", updateManager_->Type(), errorCode_);
    Fail(Format(Text("Update.CheckUpdateFailed"), errorCode_));
}

void CheckUpdatePanel::Fail(const std::string& reason) {
    checkPanel->SetActive(true);
    updatePanel->SetActive(false);
    progressView_->SetProgressText("");
    checkText->SetText(reason);
}

// ---- The download

void CheckUpdatePanel::OnClickUpdateOK() {
    const AssetUpdateInfo& info = *updateManager_->CurUpdateInfo();
    if (info.packageType != SUTYPE_JUMP_URL) return DownloadUpdateFile();
    if (info.marketPackageName.empty() || !Device::Instance().JumpToAppMarket(info.marketPackageName))
        AnySDK::OpenURL(info.jumpURL);
}

void CheckUpdatePanel::DownloadUpdateFile() {
    if (!updateManager_->HasEnoughStorage()) return Fail(Text("Update.NotStorage"));
    updatePanel->SetActive(false);
    if (!Device::Instance().IsOnMobileNetwork()) return StartDownloadUpdate();
    Confirm("Update.NotWIFI", "Update.ContinuedUpdate", [self = Ref(this)](bool agreed) {
        if (agreed)
            self->StartDownloadUpdate();
        else
            Ports::GameApp::Quit();
    });
}

void CheckUpdatePanel::StartDownloadUpdate() {
    updateManager_->DownloadUpdateFile();
    downloading_ = true;
}

void CheckUpdatePanel::DownloadStep() {
    if (updateManager_->CurDownloader()->IsDone())
        OnDownloadEnd();
    else
        ShowDownload();
}

void CheckUpdatePanel::ShowDownload() {
    constexpr float mega = 1048576;
    const IFSDownloader& downloader = *updateManager_->CurDownloader();
    const float finished = float(downloader.GetFinishedSize()), total = float(downloader.GetTotalSize());
    const int speed = downloader.GetDownloadSpeed() / 1024;
    const bool isSlow = speed < 1000;
    const float progress = total > 0 ? finished / total : 0;
    progressView_->SetProgress(progress);
    progressView_->SetProgressText(Text("Update.DownFile") +
                                   Format("{0:F2}{1}/S   {2:F2}MB/{3:F2}MB({4:F2}%)",
                                          isSlow ? float(speed) : float(speed) / 1024, isSlow ? "KB" : "MB",
                                          finished / mega, total / mega, progress * 100));
}

void CheckUpdatePanel::OnDownloadEnd() {
    downloading_ = false;
    IFSDownloader& downloader = *updateManager_->CurDownloader();
    if (downloader.IsAllSuccess()) {
        progressView_->SetProgress(1);
        progressView_->SetProgressText(Text("Update.ReadMD5"));
        return OnDownloadFinished();
    }
    if (++curDownloadErrorCount_ < DOWNLOADMAXERRORCOUNT) {
        downloader.TryAgainFailed();
        downloading_ = true;
        return;
    }
    curDownloadErrorCount_ = 0;
    Fail(Format(Text("Update.DownFailed"), downloader.ErrorCode()));
}

// ---- Merging or unpacking

void CheckUpdatePanel::ShowUnPackageProgress() {
    unPackage_ = true;
    unPackageProgress_ = 0;
    progressView_->SetProgress(0);
    progressView_->SetProgressText(Text("Update.ReadyPackage"));
}

void CheckUpdatePanel::Step(float seconds) {
    if (checking_) CheckStep(seconds);
    if (downloading_) DownloadStep();
    if (!unPackage_) return;
    CalcUnPackageProgress(seconds);
    progressView_->SetProgress(unPackageProgress_);
    if (updateManager_->DecodeDownloadProcess() < 1 || unPackageProgress_ < 1) return;
    unPackage_ = false;
    OnUnpackFinished();
}

// ---- The application package

CheckApkUpdatePanel::CheckApkUpdatePanel()
    : CheckUpdatePanel(make<APKUpdateManager>(), "apk", "Update.DetectAPK", SceneType::CheckAssetUpdate) {}

// Waits until the device has shown its splash screen.
void CheckApkUpdatePanel::Begin() {
    started_ = GameApp::Instance().SplashOK();
    if (started_) CheckUpdate();
}

void CheckApkUpdatePanel::Step(float seconds) {
    if (!started_) return Begin();
    if (advertImageUpdate_) advertImageUpdate_->OnUpdate();
    CheckUpdatePanel::Step(seconds);
}

void CheckApkUpdatePanel::OnNeedUpdate() {
    Offer();
    if (const AssetItemInfo& advert = Manager().CurUpdateInfo()->advert; advert.HasTask()) {
        advertImageUpdate_ = make<AdvertImageUpdate>(advert);
        advertImageUpdate_->DownloadUpdateFile();
    }
}

void CheckApkUpdatePanel::OnDownloadFinished() {
    Manager().OnDownloadFinished();
    if (Manager().CurUpdateInfo()->packageType == SUTYPE_FULL) return;
    unPackagePassedTime_ = 0;
    ShowUnPackageProgress();
}

void CheckApkUpdatePanel::CalcUnPackageProgress(float seconds) {
    unPackageProgress_ += Manager().DecodeDownloadProcess() >= 1
                              ? 2 * seconds
                              : BarGrowth(seconds, unPackagePassedTime_, 0.1f, READYPACKAGEMAXTIME);
    unPackagePassedTime_ += seconds;
}

void CheckApkUpdatePanel::OnUnpackFinished() {
    if (Manager().CheckDownloadPackage()) return Manager().InstallPackage();
    GameLogging::Info("The new package is damaged; it has to be downloaded again");
    AssetUpdateInfo& info = *Manager().CurUpdateInfo();
    Confirm(Format(Text("Update.MergeFailed"), info.full.size / 1048576), "",
            [self = Ref(this)](bool agreed) {
                if (!agreed) return Ports::GameApp::Quit();
                self->Manager().CurUpdateInfo()->packageType = SUTYPE_FULL;
                self->StartDownloadUpdate();
            });
}

// ---- Assets

CheckAssetUpdatePanel::CheckAssetUpdatePanel()
    : CheckUpdatePanel(make<AssetUpdateManager>(), "asset", "Update.DetectFile", SceneType::Login) {}

void CheckAssetUpdatePanel::OnNeedUpdate() {
    if (updateManager_->CurUpdateInfo()->notice.empty())
        DownloadUpdateFile();
    else
        Offer();
}

void CheckAssetUpdatePanel::OnDownloadFinished() {
    updateManager_->OnDownloadFinished();
    ShowUnPackageProgress();
}

void CheckAssetUpdatePanel::CalcUnPackageProgress(float) {
    unPackageProgress_ = updateManager_->DecodeDownloadProcess();
}

void CheckAssetUpdatePanel::OnUnpackFinished() {
    ReportStep(AnalyticsLogDefine::event_login_asset_decompression_success);
    FileManager& files = FileManager::Instance();
    files.ClearDirectory(files.GetDownloadPath());
    if (!MoveSoDirectory()) {
        GameLogging::Fatal(FatalDefine::MoveFilesException,
                           "Can't move the update's native libraries into place");
        // The whole update is refused.
        return AlertAndRepair("Update.UpdateAssetFailed", [] { Ports::GameApp::Quit(); });
    }
    APKAssetVersion::Instance().RecordXMLResVersion(updateManager_->CurUpdateInfo()->Digests());
    GameApp::Instance().ReLoadGameData();
    WwiseController::Instance().Reload();
    if (!updateManager_->CurUpdateInfo()->restartApp) return OnOk();
    Alert("Update.RestartApp", "", [] { Ports::Device::RestartApp(); }, 8);
}

// Moves native libraries to where the platform may load them from, if they are signed.
bool CheckAssetUpdatePanel::MoveSoDirectory() {
    FileManager& files = FileManager::Instance();
    const std::string folder = files.GetIFSUpdatePath("so");
    if (!files.IsDirectoryExist(folder)) return true;
    if (MayMoveLibraries(folder)) return files.MoveDirectory(folder, files.GetSOPath());
    files.DeleteDirectory(folder, false);
    return false;
}
