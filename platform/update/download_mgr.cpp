/*
 * Keeps a queue of downloaders and one current one, whose Ended callback starts the next. Entering
 * the login scene drops the current one but leaves the queue.
 */
#include "platform/update/download_mgr.h"
#include "core/events/ui_event_manager.h"
#include "core/start/events.h"

void DownloadMgr::Init() {
    UIEventManager::Instance().AddEventListener(LobbyEvent::ENTER_LOGIN_SCENE,
                                                bind<&DownloadMgr::Clear>(this));
}

void DownloadMgr::StartDownloader(const Ref<IFSDownloader>& downloader) {
    allTask_.push_back(downloader);
    CheckStartDownload();
}

void DownloadMgr::Clear() { curDownloader_ = nullptr; }

void DownloadMgr::CheckStartDownload() {
    while (!curDownloader_ || curDownloader_->IsDone()) {
        curDownloader_ = nullptr;
        if (allTask_.empty()) return;
        curDownloader_ = allTask_.front();
        allTask_.pop_front();
        // Set before the start, because a downloader without files ends within StartDownload.
        curDownloader_->Ended = bind<&DownloadMgr::CheckStartDownload>(this);
        curDownloader_->StartDownload();
    }
}
