#pragma once
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "lobby/profile/nameplate_cards.h"
#include "lobby/profile/photos/photo_area.h"

struct FocusVaArgs;
struct InviteGameData;
struct RefloatTeammatesData;

namespace GameUI {
// A player who has caught the local player invites them: shows the inviter's card for ten seconds. A voice
// actor's photos slide out beside it.
class LobbyBeRefloatPanel final : public UIPanelBusinessBase {
    using This = LobbyBeRefloatPanel;
    Ctl<UIPhotoAreaBase> photoArea{this, "PhotoArea"};
    Ctl<UIComponent> npArea{this, "NpArea"};
    Ctl<UIButton> agreeButton{this, "AgreeBtn", click<&This::OnAgreeBtnClick>},
        ignoreButton{this, "IgnoreBtn", click<&This::OnIgnoreBtnClick>};
    Ctl<UIText> ignoreText{this, "IgnoreText"};

    void OnInit(UIPanel& panel) override;
    void OnDeinit() override;
    void OnShow() override;
    void OnHide() override;

    static RefloatTeammatesData* Inviter();   // null until the lobby has said who it is
    void OnInvited(const Ref<InviteGameData>& invite);
    void OnReadable();
    void OnUpdateViewBeRefloat();
    void SetInfo();
    void ShowSeconds(int seconds);
    void OnSecond();
    void StopTimer();
    void OnAgreeBtnClick();
    void OnIgnoreBtnClick();

    void OnPhotoBtnClick();
    void OnRequestRefloaterPhotoWallData();
    void Slide(float direction);   // 1: open, -1: close
    void CloseImmediately();
    void OnUACallBack(UAComponent& action, UAComponent::EPlayStage stage);
    void OnFocusBtnClick();
    void OnRefreshVaFans(const FocusVaArgs& follow);

    Ref<UINamePlateInvite> card_;
    Ref<ITimer> timer_, readingTimer_;
    int secondsLeft_ = 0;
    bool agreed_ = false;
    bool showsPhotos_ = false;
};
}   // namespace GameUI
