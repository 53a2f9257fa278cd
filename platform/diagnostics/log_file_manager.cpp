/*
 * Uploads the logs of earlier days and deletes a file when its upload is reported as successful.
 * CheckLogFiles selects the names, UploadLogFile starts a task and records its key with the path,
 * and OnUploadProgress finds the file through that record. The listener is set before the first
 * check, so it is in place when the first upload starts.
 */
#include "platform/diagnostics/log_file_manager.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/app/user_info_manager.h"
#include "native/packages/file_manager.h"
#include "platform/diagnostics/events.h"
#include <filesystem>

// "Date2026-12-23.log5": the day, and how often the program was started before.
static std::optional<DateTime> DayOf(std::string_view name) {
    constexpr std::string_view prefix = "Date";
    if (!name.starts_with(prefix)) return std::nullopt;
    // "Date2026-12-23" leaves three parts, while a name such as "DateX" leaves one and is refused.
    const std::vector<std::string> day = Split(name.substr(prefix.size()), "-");
    if (day.size() != 3) return std::nullopt;
    const auto year = ParseNumber<int>(day[0]), month = ParseNumber<int>(day[1]),
               date = ParseNumber<int>(day[2]);
    // Three numbers needn't be a day: DateTime throws for February 31, and the name then counts as
    // undated.
    try {
        return year && month && date ? std::optional(DateTime(*year, *month, *date)) : std::nullopt;
    } catch (const std::out_of_range&) {
        return std::nullopt;
    }
}

std::string LogFileManager::Folder() { return FileManager::Instance().GetCachePath("Logs"); }

void LogFileManager::OnStart() {
    Listen<&LogFileManager::CheckLogFiles>(LobbyEvent::LOBBY_LOG_UPLOAD);
    DataCollectMgr::Instance().SetUploadListener(UploadToolType::ClientSignCommon,
                                                 bind<&LogFileManager::OnUploadProgress>(this));
    CheckLogFiles(DateTime::Now().Date());
}

void LogFileManager::OnEnd() {
    DataCollectMgr::Instance().RemoveUploadListener(UploadToolType::ClientSignCommon,
                                                    bind<&LogFileManager::OnUploadProgress>(this));
}

void LogFileManager::CheckLogFiles(const DateTime& date) {
    // With an error code, a folder that can't be opened gives an empty list instead of an
    // exception.
    std::error_code missing;
    // The names are gathered before an upload starts, so deleting an uploaded file can't disturb
    // the walk through the folder.
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(Folder(), missing))
        names.push_back(file.path().filename().string());
    const std::string current = Format(".log{0}", GameLogging::LogTimes());
    std::erase_if(names, [&](const std::string& name) {
        const auto day = DayOf(FileManager::GetNameNoExtension(name));
        // Skips undated names, logs of the given day or later, and the log of this run, which may
        // have begun on an earlier day. The test for a missing day comes first because the next
        // one dereferences it.
        return !day || *day >= date || FileManager::GetExtension(name) == current;
    });
    for (const std::string& name : names) UploadLogFile(name);
}

bool LogFileManager::UploadLogFile(const std::string& fileName) {
    const std::string path = FileManager::CombinePath(Folder(), fileName),
                      role = UserInfoManager::Instance().RoleId;
    if (role.empty() || !FileManager::Instance().IsFileExist(path)) {
        GameLogging::Warn("Can't upload log {0}: it doesn't exist, or the player has no role yet", path);
        return false;
    }
    const Ref<CollectTask> task = make<CollectTask>();
    task->key = Format("{0}/{1}/{2}", "Logs", role, fileName);
    task->file = path;
    try {
        DataCollectMgr::Instance().Upload(UploadToolType::ClientSignCommon, task);
    } catch (const std::exception& error) {
        GameLogging::Warn("Can't upload the log: {0}", error.what());
        return false;
    }
    // Reached only if Upload didn't throw, so an upload that couldn't be started leaves no record.
    records_[task->key] = path;
    return true;
}

void LogFileManager::OnUploadProgress(CollectTask& task, CollectTaskState state) {
    const auto record = records_.find(task.key);
    // Other states leave the file in place, so a later check can try it again; a key without a
    // record has no file to delete here.
    if (state != CollectTaskState::Success || record == records_.end()) return;
    if (FileManager::Instance().IsFileExist(record->second))
        FileManager::Instance().DeleteFile(record->second);
}
