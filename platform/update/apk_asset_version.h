#pragma once
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "native/packages/file_manager.h"
#include <array>

// Knows which of the client's archives have been unpacked, and the version of its assets, from marker files
// in the update folder.
class APKAssetVersion : public TDataSingleton<APKAssetVersion>, public IReLoad {
public:
    bool NeedLoad() const override { return true; }

    int ResVersion() const;
    bool IsDecompressAsset(AssetsType type);
    // Call it after everything in an archive has been unpacked, so that its version takes effect.
    void Record7ZAssetsVersion();
    // Remembers the latest update by the digests of its archives.
    void RecordXMLResVersion(const std::string& archives);
    bool HasLast(const std::string& archives) const;
    // Call it when the package's files replace those of updates, which must then be downloaded again.
    void ForgetXMLResVersion();

protected:
    void OnLoad() override;

private:
    std::array<bool, 3> assetVersion_{};
    int resVersion_ = 0;
};
