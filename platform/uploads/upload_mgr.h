#pragma once
#include "platform/uploads/data_collect_mgr.h"

// Uploads players' pictures, and tells how that ended.
class UploadMgr : public TSingleton<UploadMgr>, public Object {
public:
    // Is told the picture's key in the storage, with the end of its upload.
    using Answer = std::function<void(const std::string& key, CollectTaskState state)>;

    void Init() override;
    // A picture that is loaded goes as it is now. False: it goes already, or isn't there.
    bool UploadFile(const std::string& localPath, const std::string& uid, const Answer& callback = {});
    void Delete(const std::string& path);

private:
    void OnUploadProgress(CollectTask& task, CollectTaskState state, int remaining);
    std::map<std::string, Answer> dicUploadTask_;   // under way, by their keys
};
