#pragma once
#include "core/panels/panel.h"
#include "platform/update/progress_view.h"
#include "platform/update/unpackage_thread.h"

namespace GameUI {
// The first scene's screen: after the installation, unpacks the archives that are in the application package.
// On an iPhone it asks the player first.
class UnZipPackagePanel final : public UIPanelBusinessBase {
    Ctl<UIComponent> popupPanel{this, "PopUpPanel"};
    Ctl<UIButton> popupOkButton{this, "PopUpPanelOKButton", click<&UnZipPackagePanel::OnPopUpOK>};
    Ctl<UIButton> popupCancelButton{this, "PopUpPanelCancelButton", click<&UnZipPackagePanel::OnPopUpCancel>};

public:
    const UIUpdateProgressView& ProgressView() const { return *progressView_; }

private:
    void OnInit(UIPanel& proxy) override;
    void OnUpdate() override;

    void Begin();
    bool AddArchives();   // false if there is nothing to unpack
    void OnPopUpOK();
    void OnPopUpCancel();
    void Unpack();
    void OnUnpackageProgress(float progress) { progressVal_ = progress; }
    void ShowProgress();

    const Ref<UnPackageThread> unpackage_ = make<UnPackageThread>();
    Ref<UIUpdateProgressView> progressView_;
    bool begun_ = false, unpacking_ = false;
    float progressVal_ = 0;
};
}   // namespace GameUI
