#pragma once
#include "core/panels/panel.h"
#include "platform/update/progress_view.h"
#include "platform/update/unpackage_thread.h"

// The first scene's screen: after the installation, unpacks the archives that are in the application package.
// On an iPhone it asks the player first.
class UnZipPackagePanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIComponent> popupPanel{this, "PopUpPanel"};
    GameUI::Ctl<GameUI::UIButton> popupOKButton{this, "PopUpPanelOKButton",
                                                GameUI::click<&UnZipPackagePanel::OnPopUpOK>};
    GameUI::Ctl<GameUI::UIButton> popupCancelButton{this, "PopUpPanelCancelButton",
                                                    GameUI::click<&UnZipPackagePanel::OnPopUpCancel>};

public:
    const GameUI::UIUpdateProgressView& ProgressView() const { return *progressView_; }

private:
    void OnInit(GameUI::UIPanel& proxy) override;
    void OnUpdate() override;

    void Begin();
    bool AddArchives();   // false if there is nothing to unpack
    void OnPopUpOK();
    void OnPopUpCancel();
    void Unpack();
    void OnUnpackageProgress(float progress) { progressVal_ = progress; }
    void ShowProgress();

    const Ref<UnPackageThread> unpackage_ = make<UnPackageThread>();
    Ref<GameUI::UIUpdateProgressView> progressView_;
    bool begun_ = false, unpacking_ = false;
    float progressVal_ = 0;
};
