#pragma once
#include "base/singleton.h"
#include "platform/update/downloader.h"

// Runs downloaders one after another, in order: adverts come before the package that they advertise. One that
// has failed makes room for the next, and may be tried again at any time.
class DownloadMgr : public Object, public TSingleton<DownloadMgr> {
public:
    void Init() override;
    void StartDownloader(const Ref<IFSDownloader>& downloader);
    void Clear();   // forgets the running one; called by the login, after the last update

private:
    void CheckStartDownload();

    std::deque<Ref<IFSDownloader>> allTask_;
    Ref<IFSDownloader> curDownloader_;
};
