#pragma once
#include "base/class_name.h"
#include "core/events/analytics_log_define.h"
#include "platform/update/downloader.h"
#include "platform/update/merge_package.h"
#include "platform/update/unpackage_thread.h"

// Asks an update server for newer files, and downloads them. The two classes below define what kind.
class BaseUpdateManager : public Object {
public:
    // Whether the request succeeded, and the HTTP status or the transfer's error.
    using CheckVersionCallback = Callback<void(bool success, int code)>;

    std::string Type() const { return ClassName(typeid(*this)); }   // its name in the log
    // Without a server there are no updates.
    bool HasServer() const;
    virtual void CheckVersion(CheckVersionCallback callback);
    // What the server sent; nothing until a response could be read.
    std::optional<AssetUpdateInfo>& CurUpdateInfo() { return curUpdateInfo_; }
    IFSDownloader* CurDownloader() const { return curDownloader_.get(); }

    virtual bool HasEnoughStorage() const = 0;
    virtual void DownloadUpdateFile() = 0;
    virtual void OnDownloadFinished() = 0;             // starts merging or unpacking
    virtual float DecodeDownloadProcess() const = 0;   // progress of that; 1 and above: finished

protected:
    // The server's name in the server list, and the step to report if its response can't be read.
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

// Updates the application package: a complete one, or patches for the installed one.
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
    void InstallPackage() const;   // passes it to the system, which takes over

private:
    void ParseJsonData(const UpdateAnswer& answer) override;
    bool CanUsePatches() const;
    std::string GetInstallPackageName() const;
    MergeDone curMerger_;
};

// Updates assets: archives for the update folder.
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
