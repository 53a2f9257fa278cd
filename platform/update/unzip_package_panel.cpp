/*
 * Runs the first scene: collects the archives that aren't unpacked yet, checks the disk space,
 * unpacks them and goes on to the update check. The unpacking only stores its progress in
 * progressVal_; OnUpdate reads it each frame, so the bar and the change of scene are handled there
 * and not within the callback. Without archives, Begin goes to the next scene directly.
 */
#include "platform/update/unzip_package_panel.h"
#include "core/app/scene_universe_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"
#include "engine/engine.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "platform/device/device.h"
#include "platform/update/apk_asset_version.h"
#include "platform/update/update_ports.h"

using namespace GameUI;

namespace {
constexpr int DEFAULTSIZE = 750;   // approximate total size after unpacking, in MB
// The archives are queued in this order. The weights need not sum to 1 in the end, since
// UnPackageThread scales them.
constexpr std::pair<AssetsType, float> weights[] = {
    {AssetsType::Sources, 0.9f}, {AssetsType::Version, 0.05f}, {AssetsType::Channel, 0.05f}};
}   // namespace

void UnZipPackagePanel::OnInit(UIPanel& proxy) {
    progressView_ = UIUpdateProgressView::AddTo(proxy, "TipPanel");
    popupPanel->SetActive(false);
    unpackage_->UnpackageProgress.Add(bind<&UnZipPackagePanel::OnUnpackageProgress>(this));
}

void UnZipPackagePanel::OnUpdate() {
    // The flag is set before the call, so Begin runs once, in the first frame.
    if (!std::exchange(begun_, true)) return Begin();   // not earlier: the scene is still being opened
    if (unpacking_) ShowProgress();
}

void UnZipPackagePanel::Begin() {
    // The update servers may use our own certificates.
    if (const auto authorities = IFS_LoadFileContent(FileManager::GetIFSWorkPath("XML/IFS.crt")))
        Engine::Get().Web().TrustAuthority(*authorities);
    if (!AddArchives()) {
        ReportStep(AnalyticsLogDefine::event_login_no_decompression);
        return SceneUniverseMgr::Instance().RunWithScene(SceneType::CheckApkUpdate);
    }
    if (Device::Instance().DeviceType() == DeviceDefine::DeviceType::IOS)
        popupPanel->SetActive(true);
    else
        Unpack();
}

bool UnZipPackagePanel::AddArchives() {
    bool hasArchives = false;
    for (const auto& [type, weight] : weights) {
        if (APKAssetVersion::Instance().IsDecompressAsset(type)) continue;
        const auto add = [&, weight = weight](const std::string& name) {
            const std::string path = FileManager::GetIFSWorkPath(name);
            if (IFS_Exist(path) != ZFE_OK) return false;   // desktops have none
            unpackage_->AddUnPackage(path, FileManager::Instance().GetIFSUpdatePath(), weight);
            return hasArchives = true;
        };
        const std::string name = FileManager::Get7zAssetsName(type);
        add(name);
        // An archive may also come in parts, numbered from 0 in front of the name; the first
        // missing number ends the search. Each part has the full weight of its type: three parts
        // of Sources with one Version and one Channel make 2.7 of 2.8, or about 96% of the bar.
        for (int part = 0; add(std::to_string(part) + name);) ++part;
    }
    return hasArchives;
}

void UnZipPackagePanel::OnPopUpOK() {
    popupPanel->SetActive(false);
    Unpack();
}

void UnZipPackagePanel::OnPopUpCancel() { Ports::GameApp::Quit(); }

void UnZipPackagePanel::Unpack() {
    // Asks for twice the unpacked size: with 1500 MB free it refuses, with 1501 it goes on.
    if (2 * DEFAULTSIZE >= FileManager::Instance().GetDownloadDirectoryFreeSize()) {
        ReportStep(AnalyticsLogDefine::event_login_decompression_no_space);
        return Alert("Update.NotStorage", "", [] { Ports::GameApp::Quit(); });
    }
    ReportStep(AnalyticsLogDefine::event_login_decompression);
    unpacking_ = true;
    APKAssetVersion::Instance().ForgetXMLResVersion();
    unpackage_->Start();
}

void UnZipPackagePanel::ShowProgress() {
    const float progress = std::clamp(progressVal_, 0.f, 1.f);
    progressView_->SetProgress(progress);
    progressView_->SetProgressText(LocalText("Update.DecompressAPKAssets", Format("{0:F1}", progress * 100)));
    // Only the final 1.1 gets past this line, as earlier reports stay below 1.
    if (progressVal_ < 1) return;
    // Cleared first, so that later frames don't run the ending again. The version is recorded only
    // now, so an interrupted unpacking leaves no record of success.
    unpacking_ = false;
    APKAssetVersion::Instance().Record7ZAssetsVersion();
    GameApp::Instance().ReLoadGameData();
    WwiseController::Instance().Reload();
    SceneUniverseMgr::Instance().RunWithScene(SceneType::CheckApkUpdate);
}
