#pragma once
#include "platform/uploads/data_collect_mgr.h"

// Uploads players' pictures, and tells how that ended.
class UploadMgr : public TSingleton<UploadMgr>, public Object {
public:
    // Is told the picture's key in the storage, with the end of its upload.
    using Answer = std::function<void(const std::string& key, CollectTaskState state)>;

    void Init() override;
    // A picture is made anew, without what a camera notes in it, such as the place. False: it goes already,
    // isn't there, or can't be read.
    bool UploadFile(const std::string& localPath, const std::string& uid, const Answer& callback = {});
    bool UploadSound(const std::string& localPath, const std::string& uid, const Answer& callback = {});
    void Delete(const std::string& path);

private:
    bool Upload(const Ref<CollectTask>& task, const Answer& callback);
    void OnUploadProgress(CollectTask& task, CollectTaskState state, int remaining);
    std::map<std::string, Answer> dicUploadTask_;   // under way, by their keys
};
