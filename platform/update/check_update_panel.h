#pragma once
#include "core/app/scene_type.h"
#include "core/panels/panel.h"
#include "platform/update/advert_image_update.h"
#include "platform/update/progress_view.h"
#include "platform/update/update_manager.h"

namespace GameUI {
// Checks for an update, offers it, downloads it and waits until it is installed. The two scenes below define
// what kind of update.
class CheckUpdatePanel : public UIPanelBusinessBase {
protected:
    Ctl<UIComponent> updatePanel{this, "UpdatePanel"};   // shows what is offered
    Ctl<UIText> updateNoticeText{this, "UpdateNoticeTxt"};

private:
    Ctl<UIComponent> checkPanel{this, "CheckPanel"};   // shown when something failed
    Ctl<UIText> checkText{this, "CheckTxt"};
    Ctl<UIButton> updateOkButton{this, "UpdateOK", click<&CheckUpdatePanel::OnClickUpdateOK>};
    Ctl<UIButton> updateCancelButton{this, "UpdateCancel", click<&CheckUpdatePanel::Cancel>};
    Ctl<UIButton> checkTryButton{this, "CheckTry", click<&CheckUpdatePanel::CheckUpdate>};
    Ctl<UIButton> checkCancelButton{this, "CheckCancel", click<&CheckUpdatePanel::Cancel>};
    Ctl<UIButton> checkSkipButton{this, "CheckSkip", click<&CheckUpdatePanel::Skip>};

public:
    const UIUpdateProgressView& ProgressView() const { return *progressView_; }

protected:
    // `kind` names the update in the log, `updateTip` is the text shown while checking.
    CheckUpdatePanel(Ref<BaseUpdateManager> manager, const char* kind, const char* updateTip,
                     SceneType nextScene)
        : updateManager_(std::move(manager)), kind_(kind), updateTip_(updateTip), nextScene_(nextScene) {}

    virtual void Begin() = 0;   // in the screen's first frame
    virtual void Step(float seconds);
    virtual void OnClickUpdateOK();
    virtual void OnNeedUpdate() = 0;
    virtual void OnDownloadFinished() = 0;
    virtual void CalcUnPackageProgress(float seconds) = 0;
    virtual void OnUnpackFinished() = 0;

    void CheckUpdate();
    void Offer();   // shows the server's information about the update
    void OnOk();    // continues with the next scene
    void DownloadUpdateFile();
    void StartDownloadUpdate();
    void ShowUnPackageProgress();

    const Ref<BaseUpdateManager> updateManager_;
    Ref<UIUpdateProgressView> progressView_;
    float unPackageProgress_ = 0;

private:
    void OnInit(UIPanel& proxy) override;
    void OnUpdate() override;
    void Cancel();
    void Skip();   // continues with what is installed
    enum class CheckUpdateResult { Unknown, Success, Fail };
    void OnChecked(bool success, int code);
    void CheckStep(float seconds);
    void OnCheckSuccess();
    void OnCheckFail();
    void Fail(const std::string& reason);   // lets the player try again, or play with what is installed
    void DownloadStep();
    void OnDownloadEnd();
    void ShowDownload();

    const char *const kind_, *const updateTip_;
    const SceneType nextScene_;
    bool begun_ = false;
    CheckUpdateResult checkResult_ = CheckUpdateResult::Unknown;
    bool checking_ = false, downloading_ = false, unPackage_ = false;
    float checkingTime_ = 0, checkProgress_ = 0;
    int errorCode_ = 0, curCheckErrorCount_ = 0, curDownloadErrorCount_ = 0;
};

// A new application package. After passing it to the system's installer, the client stays here.
class CheckApkUpdatePanel final : public CheckUpdatePanel {
public:
    CheckApkUpdatePanel();

private:
    void Begin() override;
    void Step(float seconds) override;
    APKUpdateManager& Manager() const { return static_cast<APKUpdateManager&>(*updateManager_); }
    void OnNeedUpdate() override;
    void OnDownloadFinished() override;
    void CalcUnPackageProgress(float seconds) override;
    void OnUnpackFinished() override;

    bool started_ = false;
    float unPackagePassedTime_ = 0;
    Ref<AdvertImageUpdate> advertImageUpdate_;
};

// New assets, which are unpacked over those in the package.
class CheckAssetUpdatePanel final : public CheckUpdatePanel {
public:
    CheckAssetUpdatePanel();

private:
    void OnClickUpdateOK() override { DownloadUpdateFile(); }
    void Begin() override { CheckUpdate(); }
    void OnNeedUpdate() override;
    void OnDownloadFinished() override;
    void CalcUnPackageProgress(float seconds) override;
    void OnUnpackFinished() override;
    bool MoveSoDirectory();
};
}   // namespace GameUI
