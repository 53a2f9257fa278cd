#pragma once
#include "platform/update/downloader.h"
#include "platform/update/unpackage_thread.h"

// Downloads newer advert pictures, which are shown during an update.
class AdvertImageUpdate : public Object {
public:
    explicit AdvertImageUpdate(AssetItemInfo info) : info_(std::move(info)) {}
    void DownloadUpdateFile();
    void OnUpdate();   // called every frame

private:
    enum class UpdateState { None, Downloading, Decode, Finished };
    void OnUnpackageProgress(float progress);

    const AssetItemInfo info_;
    Ref<IFSDownloader> curDownloader_;
    UpdateState state_ = UpdateState::None;
};
