#include "platform/update/unzip_package_panel.h"
#include "base/game_logging.h"
#include "core/app/ports.h"
#include "engine/engine.h"
#include "engine/text/localization.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "platform/device/device.h"
#include "platform/update/apk_asset_version.h"
#include "platform/update/update_ports.h"

namespace {
constexpr int unpackedSize = 750;   // in MB, about
constexpr std::pair<AssetsType, float> weights[] = {
    {AssetsType::Sources, 0.9f}, {AssetsType::Version, 0.05f}, {AssetsType::Channel, 0.05f}};
}   // namespace

void UnZipPackagePanel::Begin() {
    // The update servers may have certificates of our own.
    if (const auto authorities = IFS_LoadFileContent(FileManager::GetIFSWorkPath("XML/IFS.crt")))
        Engine::Get().Web().TrustAuthority(*authorities);
    if (Device::RepairState() != Device::GameRepairState::Repairing || Ports::Device::IsNewVersion())
        return Unpack();
    view = {.progressShown = true, .progressText = LocalText("Game.Repair")};
    Device::GameRepair([self = Ref(this)] {
        Device::SetRepairState(Device::GameRepairState::None);
        if (!self->Proxy()) return;
        ReloadFiles();
        self->Unpack();
    });
}

void UnZipPackagePanel::Unpack() {
    if (!AddArchives()) {
        ReportStep(2000);
        return RunWithScene(SceneType::CheckApkUpdate);
    }
    if (2 * unpackedSize >= FileManager::Instance().GetDownloadDirectoryFreeSize()) {
        ReportStep(2001);
        return Alert("Update.NotStorage", "", [] { UpdatePorts::Quit(); });
    }
    ReportStep(1012);
    unpackage_->UnpackageProgress.Add(bind<&UnZipPackagePanel::OnUnpackageProgress>(this));
    unpacking_ = view.progressShown = true;
    APKAssetVersion::Instance().ForgetXMLResVersion();
    unpackage_->Start();
}

bool UnZipPackagePanel::AddArchives() {
    bool any = false;
    for (const auto& [type, weight] : weights) {
        if (APKAssetVersion::Instance().IsDecompressAsset(type)) continue;
        const auto add = [&, weight = weight](const std::string& name) {
            const std::string path = FileManager::GetIFSWorkPath(name);
            if (IFS_Exist(path) != ZFE_OK) {
                GameLogging::Info("Not Exist 7z File,path is:{0}", name);
                return false;
            }
            unpackage_->AddUnPackage(path, FileManager::Instance().GetIFSUpdatePath(), weight);
            return any = true;
        };
        const std::string name = FileManager::Get7zAssetsName(type);
        add(name);
        for (int part = 0; add(std::to_string(part) + name);) ++part;
    }
    return any;
}

void UnZipPackagePanel::Step(float) {
    if (!unpacking_) return;
    view.progress = std::clamp(progressVal_, 0.f, 1.f);
    view.progressText =
        Format(LocalText("Update.DecompressAPKAssets"), Format("{0:F1}", view.progress * 100));
    if (progressVal_ < 1) return;
    unpacking_ = false;
    APKAssetVersion::Instance().Record7ZAssetsVersion();
    ReloadFiles();
    RunWithScene(SceneType::CheckApkUpdate);
}
