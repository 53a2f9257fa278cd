#pragma once
#include "base/singleton.h"
#include "core/app/upload_tool_type.h"
#include "platform/uploads/upload_tools.h"

// All uploads of the client to the cloud storage: a tool for each kind, see UploadToolType.
//
//     auto task = make<CollectTask>();
//     task->key = "Ping/2026_1_9/Ann/12_0_0_fps.txt";
//     task->data = samples;
//     DataCollectMgr::Instance().Upload(UploadToolType::ClientSignCommon, task);
class DataCollectMgr : public TSingleton<DataCollectMgr> {
public:
    void Init() override;
    bool Upload(UploadToolType kind, const Ref<CollectTask>& task);   // resumes a paused tool
    void AbortUpload(UploadToolType kind);
    void PauseUpload(UploadToolType kind, bool cancelCurrentTask);
    void ResumeUpload(UploadToolType kind);
    void SetUploadListener(UploadToolType kind, const IUploadTool::Heard::Listener& listener);
    void RemoveUploadListener(UploadToolType kind, const IUploadTool::Heard::Listener& listener);
    void Delete(UploadToolType kind, const std::string& path);

private:
    // Calls `action` with the tool of that kind. If there is none, logs an error and returns false.
    template <class Do> bool With(UploadToolType kind, const char* operation, const Do& action);
    std::map<UploadToolType, Ref<IUploadTool>> uploadTools_;
};
