/*
 * Sends the folders of earlier runs when the lobby is reached, and removes what has arrived. Files
 * are searched and compressed on a worker thread, while uploads are requested on the main thread.
 * Each success deletes one file, so files that failed are tried again by a later run, which also
 * deletes emptied folders. The current run meanwhile stores the key for its own later upload.
 */
#include "battle/records/record_upload.h"
#include "base/date_time.h"
#include "base/game_logging.h"
#include "base/thread_pool.h"
#include "battle/records/record_info.h"
#include "core/settings/setting_mgr.h"
#include "core/start/game_app.h"
#include "lobby/login/events.h"
#include "lobby/players/summoner_mgr.h"
#include "native/packages/file_manager.h"

namespace {
// Contains the name under which the folder is uploaded.
constexpr const char* SummonerNameFile = "SaveKey.rec";

void Upload(const std::string& key, const std::string& file) {
    GameLogging::Info("Uploading the recording as {0} ({1} bytes)", key,
                      FileManager::Instance().GetFileLength(file));
    const Ref<CollectTask> task = make<CollectTask>();
    task->key = key;
    task->file = file;
    DataCollectMgr::Instance().Upload(UploadToolType::ClientSignCommon, task);
}

// Runs on a worker thread. If only the key file is left, everything was sent, and the folder is deleted.
void UploadFolder(const std::string& folder) {
    const std::vector<std::string> parts = RecordFileTools::FindPaths(folder, "Part_*.rec");
    std::vector<std::string> files = parts;
    for (const std::string& contents : RecordFileTools::FindPaths(folder, RecordDefine::cacheContentsName))
        files.push_back(contents);
    if (files.empty()) return void(FileManager::Instance().DeleteDirectory(folder, false));
    // RecSaveKey wrote this in the run that made the folder; a run that never reached the lobby
    // has no key.
    std::string key = FileManager::Instance().ReadFile(FileManager::CombinePath(folder, SummonerNameFile));
    if (key.empty()) {
        GameLogging::Error("A recording has no upload key; using the default: {0}", folder);
        key = "Rec/NullSaveKey";
    }
    // The writer compresses a part when it moves on to the next, so the last part of a run may
    // still be plain.
    for (const std::string& part : parts) RecordFileTools::TryCompressFile(part);
    // Under the default key, Part_0.rec becomes Rec/NullSaveKey/Part_0.rec.
    for (const std::string& file : files)
        GameApp::RunOnMainThread(
            [name = Format("{0}/{1}", key, FileManager::GetFullName(file)), file] { Upload(name, file); });
}
}   // namespace

void RecordUploadFileBusiness::OnStart() {
    Listen<&RecordUploadFileBusiness::OnAllMsg>(LobbyEvent::Lobby_AllMsg_Done);
    DataCollectMgr::Instance().SetUploadListener(UploadToolType::ClientSignCommon,
                                                 bind<&RecordUploadFileBusiness::OnUploadCallBack>(this));
}

void RecordUploadFileBusiness::OnEnd() {
    DataCollectMgr::Instance().RemoveUploadListener(UploadToolType::ClientSignCommon,
                                                    bind<&RecordUploadFileBusiness::OnUploadCallBack>(this));
}

void RecordUploadFileBusiness::OnAllMsg() {
    // The replay test comes first, so reaching the lobby during a replay doesn't use up this run's
    // one upload.
    if (RecordInfoManager::IsPlay() || std::exchange(hasUploaded_, true)) return;
    std::vector<std::string> folders = RecordDefine::FindAssets();
    // This run's folder is still in use and must be neither uploaded nor deleted.
    std::erase_if(folders, [](const std::string& folder) {
        return FileManager::GetFullName(folder) == RecordInfoManager::Instance().CacheDirectory();
    });
    ThreadPoolMgr::Instance().DoJob([folders = std::move(folders)] {
        for (const std::string& folder : folders) UploadFolder(folder);
    });
    RecSaveKey();
}

void RecordUploadFileBusiness::RecSaveKey() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    // A slash in the player's name would add a level to the key, so a/b becomes a_b.
    const std::string key =
        Format("Rec/{0}/{1}/{2}_SVN{3}_{4}_UID_{5}", DateTime::Now().ToString("M_d_yyyy"),
               Replaced(player ? player->SummonerInfo->Name : "Null", "/", "_"),
               RecordInfoManager::Instance().CacheDirectory(), SettingMgr::VersionConfig().SvnVersion,
               RecordFileTools::GetResolution(), player ? player->InstanceID() : "");
    FileManager::Instance().WriteFile(RecordDefine::GetCacheRecPath(SummonerNameFile), key);
}

void RecordUploadFileBusiness::OnUploadCallBack(CollectTask& task, CollectTaskState state) {
    // The path test keeps files outside the record directory from being deleted if the listener
    // gets tasks of other senders.
    if (state != CollectTaskState::Success || !task.file.starts_with(FileManager::Instance().GetRecPath()))
        return;
    GameLogging::Info("Recording uploaded; deleting {0}", task.file);
    FileManager::Instance().DeleteFile(task.file);
}
