#pragma once
#include "base/singleton.h"
#include "platform/uploads/data_collect_mgr.h"

// Uploads players' pictures and sounds, and reports the results.
class UploadMgr : public TSingleton<UploadMgr>, public Object {
public:
    // Called at the end of an upload, with the file's key in the storage.
    using Answer = std::function<void(const std::string& key, CollectTaskState state)>;

    void Init() override;
    // Encodes the picture again, without the camera's metadata, such as the location. False if it is already
    // being uploaded, doesn't exist, or can't be read.
    bool UploadFile(const std::string& localPath, const std::string& uid, const Answer& callback = {});
    bool UploadSound(const std::string& localPath, const std::string& uid, const Answer& callback = {});
    void Delete(const std::string& path);

private:
    bool Upload(const Ref<CollectTask>& task, const Answer& callback);
    void OnUploadProgress(CollectTask& task, CollectTaskState state);
    std::map<std::string, Answer> tasks_;   // in progress, by key
};
