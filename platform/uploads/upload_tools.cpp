/*
 * Gets tasks signed and sends them to the storage one at a time. A signing tool asks for a
 * signature, stores it in the task when the answer comes, and passes the task to its
 * StorageUploadTool. There Next starts a transfer, and OnSent reports its result and calls Next
 * again. The map sending_ ties each running transfer to its task, while awaited_ marks the one
 * transfer that holds up the queue.
 */
#include "platform/uploads/upload_tools.h"
#include "base/files.h"
#include "base/game_logging.h"
#include "base/text.h"
#include "core/app/ports.h"
#include "core/assets/events.h"
#include "core/events/game_event_manager.h"
#include "engine/engine.h"
#include "native/base64.h"
#include "native/packages/file_manager.h"
#include "platform/uploads/storage_helper.h"

std::string CollectTask::Name() const { return std::string(FileManager::GetFullName(key)); }

std::optional<std::string> CollectTask::Content() const {
    // The file comes first; if it can't be read, the data in memory takes its place, if there is
    // some.
    if (!file.empty())
        if (auto content = ReadFile(file)) return content;
    return data;
}

std::string CollectTask::FileMD5() const {
    const auto content = Content();
    if (!content) return "";
    // Content-MD5 is the Base64 of the 16 raw bytes, not of their hex text, so each pair of digits
    // becomes one byte first: "5d" becomes 0x5D.
    const std::string hex = FileManager::Instance().GetStringMd5(*content);
    std::string digest;
    for (std::size_t i = 0; i + 1 < hex.size(); i += 2)
        digest += char(std::stoi(hex.substr(i, 2), nullptr, 16));
    return ToBase64(digest);
}

// ---- The queue

void StorageUploadTool::Upload(const Ref<CollectTask>& task) {
    if (!task) return;
    task->key = Replaced(task->key, "\\", "/");
    if (task->data || FileManager::Instance().IsFileExist(task->file))
        queue_.push_back(task);
    else
        GameLogging::Error("Can't upload {0}: it has no content", task->key);
    Next();
}

void StorageUploadTool::PauseUpload(bool cancelCurrentTask) {
    paused_ = true;
    // The transfer itself runs on and stays in sending_, so OnSent still reports it under its own
    // key.
    if (cancelCurrentTask) awaited_ = nullptr;
}

void StorageUploadTool::ResumeUpload() {
    paused_ = false;
    Next();
}

// Servers sign either a complete URL, or only the request to the key's own URL.
static WebRequest Put(const CollectTask& task, std::string content) {
    WebRequest request{.url = task.sign,
                       .method = "PUT",
                       .headers = {"Content-Type: application/octet-stream"},
                       .body = std::move(content)};
    if (task.sign.starts_with("http")) return request;
    request.url = "https://" + StorageHelper::Address(task.key);
    // The digest comes from the same method as the one in the request for the signature, so the
    // two match as long as the content hasn't changed.
    for (const auto& [name, value] :
         {std::pair("Authorization: ", task.sign), {"Date: ", task.date}, {"Content-MD5: ", task.FileMD5()}})
        request.headers.push_back(name + value);
    return request;
}

void StorageUploadTool::Next() {
    // Tasks that can't be sent start no transfer, hence the loop. The conditions are checked anew
    // each time, because a listener may have paused the queue or started another upload meanwhile.
    while (!paused_ && !awaited_ && !queue_.empty()) {
        const Ref<CollectTask> task = queue_.front();
        queue_.pop_front();
        auto content = task->Content();
        if (!content) {
            GameLogging::Error("Can't upload {0}: can't read it", task->key);
        } else if (task->sign.empty()) {
            heard_(*task, CollectTaskState::Fail, int(queue_.size()));
        } else {
            GameLogging::Info("Uploading {0}", task->key);
            const Ref<WebTask> transfer = Engine::Get().Web().Start(Put(*task, std::move(*content)));
            transfer->OnDone.Add(bind<&StorageUploadTool::OnSent>(this));
            // Keyed by transfer, as several can run at once after PauseUpload(true).
            sending_[awaited_ = transfer.get()] = task;
        }
    }
}

void StorageUploadTool::OnSent(WebTask& transfer) {
    const auto task = sending_.extract(&transfer);
    // An abandoned transfer that ends late must not release the queue while its successor is
    // running. The release comes before the listeners, so an upload they add can start at once.
    if (awaited_ == &transfer) awaited_ = nullptr;
    if (transfer.Failed())
        GameLogging::Info("Upload failed: {0}", transfer.Error());
    else
        GameLogging::Info("Upload finished");
    heard_(*task.mapped(), transfer.Failed() ? CollectTaskState::Fail : CollectTaskState::Success,
           int(queue_.size()));
    Next();
}

void StorageUploadTool::Delete(const std::string& path) {
    GameLogging::Debug("{0} isn't needed anymore, but stays in the storage", path);
}

// ---- Signing

void ClientSignUploadTool::Upload(const Ref<CollectTask>& task) {
    if (!task) return;
    // The answer may come later, so it holds the task and the queue themselves instead of this
    // tool.
    StorageHelper::SignURL(StorageSignArgs::MethodPut, task->key,
                           [task, queue = tool](const std::string& address) {
                               task->sign = address;
                               queue->Upload(task);
                           });
}

void ClientSignUploadTool::Delete(const std::string&) {
    throw std::logic_error("client-signed uploads can't be deleted");
}

ServerSignUploadTool::ServerSignUploadTool() {
    GameEventManager::Instance().AddEventListener(SocialityEventDefine::StorageSignUrl,
                                                  bind<&ServerSignUploadTool::OnSigned>(this));
}

ServerSignUploadTool::~ServerSignUploadTool() = default;

void ServerSignUploadTool::Upload(const Ref<CollectTask>& task) {
    if (!task) return;
    task->key = Replaced(task->key, "\\", "/");
    // Stored before the request, because the answer may arrive within that call.
    waiting_[task->key] = task;
    Ports::StorageHelper::RequestSign(StorageSignArgs::MethodPut, task->key, task->FileMD5());
}

void ServerSignUploadTool::Delete(const std::string& path) {
    deleting_.insert(path);
    Ports::StorageHelper::RequestSign(StorageSignArgs::MethodDelete, path, "");
}

void ServerSignUploadTool::OnSigned(const StorageSignArgs& signs) {
    const auto signed_ = signs;   // listeners may request more
    // An empty list names no key, so it counts as the answer to all waiting uploads. The map is
    // emptied first, as listeners may add new tasks to it.
    if (signed_.method == StorageSignArgs::MethodPut && signed_.lsSign.empty())
        // Fails, as there is no URL.
        for (const auto& [key, task] : std::exchange(waiting_, {})) tool->Upload(task);
    for (const auto& [key, sign, date] : signed_.lsSign) {
        if (signed_.method == StorageSignArgs::MethodPut) {
            const auto task = waiting_.extract(key);
            if (!task) continue;
            task.mapped()->sign = sign;
            task.mapped()->date = date;
            tool->Upload(task.mapped());
        } else if (signed_.method == StorageSignArgs::MethodDelete && deleting_.contains(key)) {
            // Erases one entry by its position; erasing by key would also forget other pending
            // requests for the same path.
            deleting_.erase(deleting_.find(key));
            tool->Delete(key);
        }
    }
}
