#pragma once
#include "base/date_time.h"
#include "core/app/universe_parts.h"
#include "platform/uploads/data_collect_mgr.h"

// Uploads the log files of earlier days to the cloud storage while the player is in the lobby, and deletes
// them once they have arrived. The current run's file is kept.
class LogFileManager final : public BaseSceneBusiness {
public:
    static std::string Folder();
    void CheckLogFiles(const DateTime& date);   // files from before that day

private:
    void OnStart() override;
    void OnEnd() override;
    bool UploadLogFile(const std::string& fileName);
    void OnUploadProgress(CollectTask& task, CollectTaskState state);

    std::map<std::string, std::string> records_;   // paths by the keys that they were uploaded with
};
