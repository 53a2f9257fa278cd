#pragma once
#include "base/date_time.h"
#include "core/app/universe_parts.h"
#include "platform/uploads/data_collect_mgr.h"

// Sends the log files of earlier days to the cloud storage, from the lobby, and deletes what has arrived.
// That of this run stays.
class LogFileManager final : public BaseSceneBusiness {
public:
    static std::string Folder();
    void CheckLogFiles(const DateTime& date);   // those before that day

private:
    void OnStart() override;
    void OnEnd() override;
    bool UploadLogFile(const std::string& fileName);
    void OnUploadProgress(CollectTask& task, CollectTaskState state, int remaining);

    std::map<std::string, std::string> mFileRecords_;   // paths, by the keys under which they were sent
};
