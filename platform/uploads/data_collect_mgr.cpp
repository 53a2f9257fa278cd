/*
 * Passes each request to the upload tool that is registered for its kind. Init fills the map, so
 * it has to run first; until then, every request ends in With's error message. The public methods
 * differ only in the action they hand to With, which does the lookup.
 */
#include "platform/uploads/data_collect_mgr.h"
#include "base/fields.h"
#include "base/game_logging.h"

using Listener = IUploadTool::Heard::Listener;

void DataCollectMgr::Init() {
    // The two kinds signed by the client get separate tools, so pausing or aborting one leaves the
    // other alone.
    uploadTools_ = {{UploadToolType::ClientSignCommon, make<ClientSignUploadTool>()},
                    {UploadToolType::ClientSignMeomoryDatasOnly, make<ClientSignUploadTool>()},
                    {UploadToolType::ServerSign, make<ServerSignUploadTool>()}};
}

template <class Do> bool DataCollectMgr::With(UploadToolType kind, const char* operation, const Do& action) {
    const auto tool = uploadTools_.find(kind);
    if (tool == uploadTools_.end()) {
        GameLogging::Error("{0} failed: no upload tool for {1}", operation,
                           PrintField(shapeOf<UploadToolType>, &kind));
        return false;
    }
    action(*tool->second);
    return true;
}

// True means only that a tool was found and given the task, not that the upload has succeeded.
bool DataCollectMgr::Upload(UploadToolType kind, const Ref<CollectTask>& task) {
    return With(kind, "Upload", [&](IUploadTool& tool) {
        // Comes before the upload, so that a tool paused earlier doesn't hold back the new task.
        tool.ResumeUpload();
        tool.Upload(task);
    });
}

void DataCollectMgr::AbortUpload(UploadToolType kind) {
    With(kind, "AbortUpload", [](IUploadTool& tool) { tool.AbortUpload(); });
}

void DataCollectMgr::PauseUpload(UploadToolType kind, bool cancelCurrentTask) {
    With(kind, "PauseUpload", [&](IUploadTool& tool) { tool.PauseUpload(cancelCurrentTask); });
}

void DataCollectMgr::ResumeUpload(UploadToolType kind) {
    With(kind, "ResumeUpload", [](IUploadTool& tool) { tool.ResumeUpload(); });
}

void DataCollectMgr::SetUploadListener(UploadToolType kind, const Listener& listener) {
    With(kind, "SetUploadListener", [&](IUploadTool& tool) { tool.SetUploadListener(listener); });
}

void DataCollectMgr::RemoveUploadListener(UploadToolType kind, const Listener& listener) {
    With(kind, "RemoveUploadListener", [&](IUploadTool& tool) { tool.RemoveUploadListener(listener); });
}

void DataCollectMgr::Delete(UploadToolType kind, const std::string& path) {
    With(kind, "Delete", [&](IUploadTool& tool) { tool.Delete(path); });
}
