#pragma once
#include "base/class_name.h"
#include "core/events/analytics_log_define.h"
#include "platform/update/downloader.h"
#include "platform/update/merge_package.h"
#include "platform/update/unpackage_thread.h"
#include "platform/update/update_ports.h"

// Asks an update server whether there is something newer, and fetches it. The two kinds below know what.
class BaseUpdateManager : public Object {
public:
    // Whether an answer came, and the HTTP status or the transfer's error.
    using CheckVersionCallback = Callback<void(bool success, int code)>;

    std::string Type() const { return ClassName(typeid(*this)); }   // as the log names it
    // Without a server there are no updates.
    bool HasServer() const { return Ports::ServerInfoManager::GetUpdateServer(serverInfo_).has_value(); }
    virtual void CheckVersion(CheckVersionCallback callback);
    // What the server told; none until an answer could be read.
    std::optional<AssetUpdateInfo>& CurUpdateInfo() { return curUpdateInfo_; }
    IFSDownloader* CurDownloader() const { return curDownloader_.get(); }

    virtual bool HasEnoughStorage() const = 0;
    virtual void DownloadUpdateFile() = 0;
    virtual void OnDownloadFinished() = 0;             // goes on to merging or unpacking
    virtual float DecodeDownloadProcess() const = 0;   // of that; 1 and above: it is done

protected:
    // The server's name in the list of servers, and the step to report when its answer can't be read.
    BaseUpdateManager(std::string serverInfo, AnalyticsLogDefine::Key unreadableStep)
        : serverInfo_(std::move(serverInfo)), unreadableStep_(unreadableStep) {}
    virtual void ParseJsonData(const UpdateAnswer& answer) = 0;
    void Download(std::vector<AssetItemInfo> files);

    std::optional<AssetUpdateInfo> curUpdateInfo_;
    std::vector<AssetItemInfo> curDownList_;

private:
    std::string UpdateURL() const;
    void OnWebAnswer(WebTask& task);
    void OnAnswer(bool success, int code, const std::string& body);

    std::optional<UpdateAnswer> Read(const std::string& body) const;

    const std::string serverInfo_;
    const AnalyticsLogDefine::Key unreadableStep_;
    Ref<IFSDownloader> curDownloader_;
    CheckVersionCallback checkVersionCallback_;
    int requestCount_ = 0;
};

// A new application package, whole or by patches for the installed one.
class APKUpdateManager final : public BaseUpdateManager {
public:
    APKUpdateManager() : BaseUpdateManager("APK", AnalyticsLogDefine::event_login_update_response_error) {}
    void CheckVersion(CheckVersionCallback callback) override;
    bool HasEnoughStorage() const override;
    void DownloadUpdateFile() override;
    void OnDownloadFinished() override;
    float DecodeDownloadProcess() const override { return curMerger_ && *curMerger_ ? 1 : 0; }

    std::int64_t NeedSize() const;   // in MB
    bool CheckDownloadPackage() const;
    void InstallPackage() const;   // hands it to the system; it takes over from there

private:
    void ParseJsonData(const UpdateAnswer& answer) override;
    bool PatchesServe() const;
    std::string GetInstallPackageName() const;
    MergeDone curMerger_;
};

// Archives of assets, for the update folder.
class AssetUpdateManager final : public BaseUpdateManager {
public:
    AssetUpdateManager()
        : BaseUpdateManager("Assets", AnalyticsLogDefine::event_login_check_asset_response_error) {}
    void CheckVersion(CheckVersionCallback callback) override;
    bool HasEnoughStorage() const override;
    void DownloadUpdateFile() override;
    void OnDownloadFinished() override;
    float DecodeDownloadProcess() const override { return unPackageProgress_; }

private:
    void ParseJsonData(const UpdateAnswer& answer) override;
    void OnUnpackageProgress(float progress) { unPackageProgress_ = progress; }
    float unPackageProgress_ = 0;
};
