/*
 * Turns a picture or sound on the device into a CollectTask for the server-signed tool, and
 * answers its caller when the task has ended. UploadFile puts encoded PNG data into the task,
 * UploadSound just a path; both go on to Upload, which stores the callback under the task's key.
 * OnUploadProgress later finds the callback by that key, so Init has to subscribe it before
 * results can arrive.
 */
#include "platform/uploads/upload_mgr.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "native/packages/file_manager.h"

void UploadMgr::Init() {
    for (const UploadToolType kind : {UploadToolType::ClientSignCommon, UploadToolType::ServerSign,
                                      UploadToolType::ClientSignMeomoryDatasOnly})
        DataCollectMgr::Instance().SetUploadListener(kind, bind<&UploadMgr::OnUploadProgress>(this));
}

bool UploadMgr::UploadFile(const std::string& localPath, const std::string& uid, const Answer& callback) {
    FileManager& files = FileManager::Instance();
    const Ref<CollectTask> task = make<CollectTask>();
    task->key = FileManager::ToUploadAssetPath(uid, localPath);
    ResourcesMgr& resources = ResourcesMgr::Instance();
    if (const Ref<Texture> picture = resources.GetNativeTexture(localPath)) {
        const auto png = EncodePng({picture->Width(), picture->Height(), picture->Pixels()});
        constexpr int ownReferences = 2;   // this function's and the manager's
        // A third owner, such as a screen, keeps the texture cached; otherwise the next upload
        // reads the picture anew.
        if (picture->Owners() == ownReferences) resources.RecycleNativeTexture(picture);
        task->data.emplace(png.begin(), png.end());
        files.WriteFile(files.GetCachePath(task->key), *task->data);
    }
    return Upload(task, callback);
}

bool UploadMgr::UploadSound(const std::string& localPath, const std::string& uid, const Answer& callback) {
    const Ref<CollectTask> task = make<CollectTask>();
    task->key = FileManager::ToUploadAssetPath(uid, localPath);
    if (FileManager::Instance().IsFileExist(localPath)) task->file = localPath;
    return Upload(task, callback);
}

bool UploadMgr::Upload(const Ref<CollectTask>& task, const Answer& callback) {
    // The first upload keeps its callback; the second caller just gets false.
    if (tasks_.contains(task->key)) {
        GameLogging::Warn("{0} is already being uploaded", task->key);
        return false;
    }
    if (!task->data && task->file.empty()) {
        GameLogging::Error("Can't upload {0}: the file is missing or unreadable", task->key);
        if (callback) callback(task->key, CollectTaskState::Fail);
        return false;
    }
    // Stored before the hand-over, because a refused signature can end the task inside that call.
    tasks_[task->key] = callback;
    DataCollectMgr::Instance().Upload(UploadToolType::ServerSign, task);
    return true;
}

void UploadMgr::Delete(const std::string& path) {
    DataCollectMgr::Instance().Delete(UploadToolType::ServerSign, path);
}

void UploadMgr::OnUploadProgress(CollectTask& task, CollectTaskState state) {
    // Taken out before the callback runs, so that the callback may upload the same key again.
    const auto waiting = tasks_.extract(task.key);
    if (!waiting) return;
    if (waiting.mapped()) waiting.mapped()(task.key, state);
    if (state == CollectTaskState::Fail) GameUI::Window::Hint(LocalText("Msg_FileUpLoadFail", task.Name()));
}
