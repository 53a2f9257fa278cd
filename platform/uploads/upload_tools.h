#pragma once
#include "base/multicast.h"
#include "core/assets/storage_sign_args.h"
#include "engine/web/web.h"
#include <deque>
#include <map>
#include <optional>
#include <set>

enum class CollectTaskState : int { Start, Running, Success, Fail, Cancel };

// An upload to the cloud storage: a file, or data in memory.
struct CollectTask : Object {
    std::string key;                   // its future place in the storage
    std::string sign, date;            // the signed URL to write to, or see StorageSignArgs
    std::string file;                  // path of the file
    std::optional<std::string> data;   // used if there is no such file

    std::string Name() const;      // the last part of the key
    std::string FileMD5() const;   // as Base64; empty without content
    std::optional<std::string> Content() const;
};

// Uploads tasks, see DataCollectMgr.
class IUploadTool : public Object {
public:
    // Called when a task has ended, with the number of tasks still waiting.
    using Heard = Multicast<CollectTask&, CollectTaskState, int>;
    virtual void Upload(const Ref<CollectTask>& task) = 0;
    virtual void AbortUpload() = 0;   // drops the waiting tasks
    // `cancelCurrentTask`: the next task needn't wait for the current one.
    virtual void PauseUpload(bool cancelCurrentTask) = 0;
    virtual void ResumeUpload() = 0;
    virtual void SetUploadListener(const Heard::Listener& listener) = 0;
    virtual void RemoveUploadListener(const Heard::Listener& listener) = 0;
    // Only tells the lobby that the file isn't needed anymore: the client deletes nothing in the storage.
    virtual void Delete(const std::string& path) = 0;
};

// The queue that all tools use: uploads one task after another to its signed URL.
class StorageUploadTool final : public IUploadTool {
public:
    void Upload(const Ref<CollectTask>& task) override;
    void AbortUpload() override { queue_.clear(); }
    void PauseUpload(bool cancelCurrentTask) override;
    void ResumeUpload() override;
    void SetUploadListener(const Heard::Listener& listener) override { heard_.Add(listener); }
    void RemoveUploadListener(const Heard::Listener& listener) override { heard_.Remove(listener); }
    void Delete(const std::string& path) override;

private:
    void Next();
    void OnSent(WebTask& transfer);

    std::deque<Ref<CollectTask>> queue_;
    std::map<const WebTask*, Ref<CollectTask>> sending_;
    const WebTask* awaited_ = nullptr;   // the upload that the queue waits for
    bool paused_ = false;
    Heard heard_;
};

// Passes everything on to its queue; derived classes get the signed URLs for the tasks.
class SigningUploadTool : public IUploadTool {
public:
    void AbortUpload() override { tool->AbortUpload(); }
    void PauseUpload(bool cancelCurrentTask) override { tool->PauseUpload(cancelCurrentTask); }
    void ResumeUpload() override { tool->ResumeUpload(); }
    void SetUploadListener(const Heard::Listener& listener) override { tool->SetUploadListener(listener); }

    void RemoveUploadListener(const Heard::Listener& listener) override {
        tool->RemoveUploadListener(listener);
    }

protected:
    const Ref<StorageUploadTool> tool = make<StorageUploadTool>();
};

// For data about the program itself; the game's signing service signs the URLs.
class ClientSignUploadTool final : public SigningUploadTool {
public:
    void Upload(const Ref<CollectTask>& task) override;
    void Delete(const std::string& path) override;   // not supported
};

// For players' files; the lobby signs the URLs.
class ServerSignUploadTool final : public SigningUploadTool {
public:
    ServerSignUploadTool();
    ~ServerSignUploadTool() override;
    // Replaces a task with the same key that isn't signed yet.
    void Upload(const Ref<CollectTask>& task) override;
    void Delete(const std::string& path) override;

private:
    void OnSigned(const StorageSignArgs& signs);
    std::map<std::string, Ref<CollectTask>> waiting_;   // waiting for their URL, by key
    std::multiset<std::string> deleting_;
};
