#pragma once
#include "platform/update/advert_image_update.h"
#include "platform/update/update_manager.h"
#include "platform/update/update_panel.h"

// Asks for an update, offers it, fetches it and waits until it is in place. The two scenes below say what
// for.
class CheckcUpdatePanel : public UpdatePanel {
    GameUI::Ctl<GameUI::UIButton> updateOK{this, "UpdateOK",
                                           GameUI::click<&CheckcUpdatePanel::OnClickUpdateOK>};
    GameUI::Ctl<GameUI::UIButton> updateCancel{this, "UpdateCancel",
                                               GameUI::click<&CheckcUpdatePanel::Cancel>};
    GameUI::Ctl<GameUI::UIButton> checkTry{this, "CheckTry", GameUI::click<&CheckcUpdatePanel::CheckUpdate>};
    GameUI::Ctl<GameUI::UIButton> checkCancel{this, "CheckCancel", GameUI::click<&CheckcUpdatePanel::Cancel>};

public:
    // The player's answers to what the view shows.
    void CheckUpdate();
    virtual void OnClickUpdateOK();
    void Cancel();

protected:
    void Step(float seconds) override;
    CheckcUpdatePanel(Ref<BaseUpdateManager> manager, std::string updateTip, SceneType nextScene)
        : updateManager_(std::move(manager)), updateTip_(std::move(updateTip)), nextScene_(nextScene) {}

    virtual void OnNeedUpdate() = 0;
    virtual void OnDownloadFinished() = 0;
    virtual void CalcUnPackageProcesse(float seconds) = 0;
    virtual void OnUnpackFinished() = 0;

    void OnOk();   // on to the next scene
    void DownloadUpdateFile();
    void StartDownloadUpdate();
    void ShowUnPackageProgress();

    const Ref<BaseUpdateManager> updateManager_;
    float unPackageProgress_ = 0;

private:
    enum class CheckUpdateResult { Unknow, Success, Fail };
    void OnChecked(bool success, int code);
    void CheckStep(float seconds);
    void OnCheckSuccess();
    void OnCheckFail();
    void DownloadStep();
    void OnDownloadEnd();
    void ShowDownload();

    const std::string updateTip_;
    const SceneType nextScene_;
    CheckUpdateResult checkResult_ = CheckUpdateResult::Unknow;
    bool checking_ = false, downloading_ = false, unPackage_ = false;
    float checkingTime_ = 0, checkProgress_ = 0;
    int errorCode_ = 0, curCheckErrorCount_ = 0, curDownloadErrorCount_ = 0;
};

// A newer application package. After handing it to the system's installer the client stays here.
class CheckApkUpdatePanel final : public CheckcUpdatePanel {
public:
    CheckApkUpdatePanel();

private:
    void Begin() override;
    void Step(float seconds) override;
    APKUpdateManager& Manager() const { return static_cast<APKUpdateManager&>(*updateManager_); }
    void OnNeedUpdate() override;
    void OnDownloadFinished() override;
    void CalcUnPackageProcesse(float seconds) override;
    void OnUnpackFinished() override;

    bool started_ = false;
    float unPackagePassedTime_ = 0;
    Ref<AdvertImageUpdate> advertImageUpdate_;
};

// Newer assets, which are unpacked over those of the package.
class CheckAssetUpdatePanel final : public CheckcUpdatePanel {
public:
    CheckAssetUpdatePanel();
    void OnClickUpdateOK() override { DownloadUpdateFile(); }

private:
    void Begin() override { CheckUpdate(); }
    void OnNeedUpdate() override;
    void OnDownloadFinished() override;
    void CalcUnPackageProcesse(float seconds) override;
    void OnUnpackFinished() override;
    bool MoveSoDirectory();
};
