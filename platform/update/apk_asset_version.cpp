#include "platform/update/apk_asset_version.h"
#include "base/files.h"
#include "base/game_logging.h"
#include "core/settings/version_config.h"
#include "native/packages/ifs.h"

namespace {
constexpr AssetsType types[] = {AssetsType::Sources, AssetsType::Version, AssetsType::Channel};

// False if it can't be moved.
bool MoveInUpdates(std::string_view from, std::string_view to) {
    FileManager& files = FileManager::Instance();
    const std::string path = files.GetIFSUpdatePath(from);
    return !files.IsFileExist(path) || files.MoveFile(path, files.GetIFSUpdatePath(to));
}

// This file is deleted together with the updates, so that the same ones can be installed again.
std::string LastArchives() { return FileManager::Instance().GetIFSUpdatePath("LastArchives.txt"); }
}   // namespace

void APKAssetVersion::OnLoad() {
    for (const AssetsType type : types) {
        const auto mark = IFS_LoadFileContent(FileManager::GetVersionTxtName(type));
        assetVersion_[std::size_t(type)] = mark && !mark->empty();
    }
    resVersion_ = ResVersionConfig::Read().VersionCode;
}

int APKAssetVersion::ResVersion() const {
    if (resVersion_ == 0) GameLogging::Error("The asset version is unknown");
    return resVersion_;
}

bool APKAssetVersion::IsDecompressAsset(AssetsType type) {
    if (!Loaded()) OnLoad();
    return assetVersion_[std::size_t(type)];
}

void APKAssetVersion::Record7ZAssetsVersion() {
    for (const AssetsType type : types)
        MoveInUpdates(FileManager::GetTempVersionTxtName(type), FileManager::GetVersionTxtName(type));
}

void APKAssetVersion::RecordXMLResVersion(const std::string& archives) {
    if (MoveInUpdates(Format("XML/Temp{0}", FileManager::ResVersionConfigName),
                      Format("XML/{0}", FileManager::ResVersionConfigName)))
        WriteFile(LastArchives(), archives);   // otherwise they must be downloaded again
}

bool APKAssetVersion::HasLast(const std::string& archives) const {
    return ReadFile(LastArchives()) == archives;
}

void APKAssetVersion::ForgetXMLResVersion() {
    FileManager& files = FileManager::Instance();
    for (const std::string& path :
         {files.GetIFSUpdatePath(Format("XML/{0}", FileManager::ResVersionConfigName)), LastArchives()})
        if (files.IsFileExist(path)) files.DeleteFile(path);
}
