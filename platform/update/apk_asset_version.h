#pragma once
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "native/packages/file_manager.h"
#include <array>

// What of the client's files has been unpacked and which version they have, by marks in the update folder.
class APKAssetVersion : public TDataSingleton<APKAssetVersion>, public IReLoad {
public:
    bool NeedLoad() const override { return true; }

    int ResVersion() const;
    bool IsDecompressAsset(AssetsType type);
    // What an archive brought takes effect when all of it is there.
    void Record7ZAssetsVersion();
    // An update's archives are known by their digests, those of the last one.
    void RecordXMLResVersion(const std::string& archives);
    bool HasLast(const std::string& archives) const;
    // The package's files come back over those of updates, which are to be fetched again then.
    void ForgetXMLResVersion();

protected:
    void OnLoad() override;

private:
    std::array<bool, 3> assetVersion_{};
    int resVersion_ = 0;
};
