#pragma once
#include "base/multicast.h"
#include "core/assets/storage_sign_args.h"
#include "engine/web/web.h"
#include <deque>
#include <map>

enum class CollectTaskState : int { Start, Running, Success, Fail, Cancel };

// Something that goes to cloud storage: a file, or what is in memory.
struct CollectTask : Object {
    std::string key;                   // where it will lie
    std::string sign, date;            // the address that may be written to, or see StorageSignArgs
    std::string file;                  // its path
    std::optional<std::string> data;   // where there is no such file

    std::string Name() const;      // the key's last part
    std::string FileMD5() const;   // as Base64; empty without content
    std::optional<std::string> Content() const;
};

// Whoever uploads has one of these, see DataCollectMgr.
class IUploadTool : public Object {
public:
    // Hears how each task ended, and how many wait still.
    using Heard = Multicast<CollectTask&, CollectTaskState, int>;
    virtual void Upload(const Ref<CollectTask>& task) = 0;
    virtual void AbortUpload() = 0;                         // those that wait
    virtual void PauseUpload(bool cancelCurrentTask) = 0;   // ...: the next one needn't wait for this one
    virtual void ResumeUpload() = 0;
    virtual void SetUploadListener(const Heard::Listener& listener) = 0;
    virtual void RemoveUploadListener(const Heard::Listener& listener) = 0;
    virtual void Delete(const std::string& path) = 0;
};

// The queue below all of them: it writes one task after the other to its signed address.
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
    void OnSent(WebTask& sent);

    std::deque<Ref<CollectTask>> queue_;
    std::map<const WebTask*, Ref<CollectTask>> sending_;
    const WebTask* awaited_ = nullptr;   // the one that the queue waits for
    bool paused_ = false;
    Heard heard_;
};

// Passes everything on to its queue; those below see to it that the tasks come with an address.
class SigningUploadTool : public IUploadTool {
public:
    void AbortUpload() override { tool->AbortUpload(); }
    void PauseUpload(bool cancelCurrentTask) override { tool->PauseUpload(cancelCurrentTask); }
    void ResumeUpload() override { tool->ResumeUpload(); }
    void SetUploadListener(const Heard::Listener& heard) override { tool->SetUploadListener(heard); }
    void RemoveUploadListener(const Heard::Listener& heard) override { tool->RemoveUploadListener(heard); }

protected:
    const Ref<StorageUploadTool> tool = make<StorageUploadTool>();
};

// What the program tells of itself; the game's signing service signs it.
class ClientSignUploadTool final : public SigningUploadTool {
public:
    void Upload(const Ref<CollectTask>& task) override;
    void Delete(const std::string& path) override;   // can't be done
};

// What players upload. The lobby signs it.
class ServerSignUploadTool final : public SigningUploadTool {
public:
    ServerSignUploadTool();
    ~ServerSignUploadTool() override;
    void Upload(
        const Ref<CollectTask>& task) override;   // in place of one with the same key that isn't signed yet
    void Delete(const std::string& path) override;

private:
    void OnSigned(const EventArg&, const EventArg& args);
    std::map<std::string, Ref<CollectTask>> dicPutTask_;   // that wait for their address, by key
    std::multiset<std::string> deleting_;
};
