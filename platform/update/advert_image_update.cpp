#include "platform/update/advert_image_update.h"
#include "base/game_logging.h"
#include "core/assets/asset_bundle_manifest.h"
#include "core/events/ui_event_manager.h"
#include "native/packages/file_manager.h"
#include "platform/update/download_mgr.h"
#include "platform/update/events.h"

void AdvertImageUpdate::DownloadUpdateFile() {
    if (!info_.HasTask()) return;
    state_ = UpdateState::Downloading;
    curDownloader_ = make<IFSDownloader>(10.f);
    curDownloader_->AddDownloadUrl(info_);
    DownloadMgr::Instance().StartDownloader(curDownloader_);
}

void AdvertImageUpdate::OnUpdate() {
    if (state_ != UpdateState::Downloading || !curDownloader_->IsAllSuccess()) return;
    state_ = UpdateState::Decode;
    const FileManager& files = FileManager::Instance();
    const auto unpackage = make<UnPackageThread>();
    unpackage->AddUnPackage(files.GetDownloadPath(info_.fileName), files.GetIFSUpdatePath(), 1);
    unpackage->UnpackageProgress.Add(bind<&AdvertImageUpdate::OnUnpackageProgress>(this));
    unpackage->Start();
}

void AdvertImageUpdate::OnUnpackageProgress(float progress) {
    if (progress < 1) return;
    state_ = UpdateState::Finished;
    FileManager::Instance().DeleteFile(FileManager::Instance().GetDownloadPath(info_.fileName));
    AssetBundleManifest::Instance().LoadManifest();   // there are new files
    GameLogging::Info("Updated the title screen's pictures");
    Raise(UILogicEventDefine::UILogicEvent_Reset_AdviceImage);
}
