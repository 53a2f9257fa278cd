/*
 * Lists the recorded battles in a cache folder and keeps the chosen file name in the
 * BattleServerWatchFile singleton, where it stays available when LOBBY_PLAY_REC is raised.
 */
#include "battle/records/battle_server_watch.h"
#include "battle/records/events.h"
#include "native/packages/file_manager.h"

using namespace GameUI;

std::string BattleServerWatchFile::BattleServerWatchFolderPath() {
    return FileManager::Instance().GetCachePath("BattleServerWatch/");
}

std::vector<std::string> BattleServerWatchFile::FindBattleServerWatchAssets() {
    const std::string folder = BattleServerWatchFolderPath();
    if (!FileManager::Instance().IsDirectoryExist(folder)) FileManager::Instance().CreateDirectory(folder);
    std::vector<std::string> files;
    std::error_code none;
    // With the error code, a folder that can't be opened gives an empty list instead of an
    // exception.
    for (const auto& entry : std::filesystem::directory_iterator(folder, none))
        if (entry.is_regular_file(none)) files.push_back(entry.path().filename().string());
    // Directory iteration has no defined order; sorting keeps the rows stable between refreshes.
    std::ranges::sort(files);
    return files;
}

void BattleServerWatchPlayPanel::BattleServerWatchItemBusiness::OnSelected(bool selected) {
    selectImage->SetActive(selected);
    // Deselecting leaves the stored name alone, so the order in which the old and the new row are
    // told doesn't matter.
    if (selected) BattleServerWatchFile::Instance().SelectedFileInfo = File();
}

void BattleServerWatchPlayPanel::OnShow() {
    Refresh();
    if (!fileInfos_.empty()) fileList->SelectAtIndex(0);
}

void BattleServerWatchPlayPanel::Refresh() {
    fileInfos_ = BattleServerWatchFile::Instance().FindBattleServerWatchAssets();
    fileList->Show(fileInfos_);
}

void BattleServerWatchPlayPanel::OnPlay() { Raise(LobbyEvent::LOBBY_PLAY_REC); }
