#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "lobby/profile/nameplate_cards.h"
#include "lobby/profile/photos/photo_area.h"
#include "lobby/rooms/mates/mate_catching.h"
#include "lobby/rooms/screens/lobby_arena_base_panel.h"

struct FocusVaArgs;

namespace GameUI {
// The room for two: the player, and a mate who stayed after a battle or was caught. Their cards stand side by
// side, with the chat beside them.
class LobbyDetachedRoomPanel final : public LobbyArenaBasePanel {
    using This = LobbyDetachedRoomPanel;
    Ctl<UIButton> readyButton{this, "ReadyBtn", click<&This::OnReadyBtnClick>},
        battleDetailButton{this, "BattleDetailBtn", click<&This::OnBattleDetailBtnClick>},
        refloatButton{this, "RefloatBtn", click<&This::OnCatching>};
    Ctl<UIText> readyButtonText{this, "ReadyBtnText"};
    Ctl<UIPhotoAreaBase> photoArea{this, "PhotoArea"};
    Ctl<UIFxImage> matchingLeftEffect{this, "FxMatchingLeft"}, matchingRightEffect{this, "FxMatchingRight"},
        matchLeftEffect{this, "FxMatchLeft"}, matchRightEffect{this, "FxMatchRight"};
    Ctl<UIImage> remindReadyImage{this, "RemindReadyImg"};
    const Ref<MateCatching> catching_ = make<MateCatching>(*this, MateCatching::SocialRoom);

    void OnInit(UIPanel& panel) override;
    void OnDeinit() override;
    void OnShow() override;
    void OnHide() override;
    void OnSetDefaultView() override { OnRefreshDetachRoomView(); }
    void OnRefreshHeroSlot() override { OnRefreshDetachRoomView(); }
    void OnSubstitutionMaster() override;
    void OnReconnectRefreshHeroSlot() override;
    void OnMatchStateChange(bool matching) override;
    void OnCancelMatchBtnClick() override;

    void OnRefreshDetachRoomView();
    void RefreshPlayer();
    void RefreshOther();
    void RefreshDownAreaBtns();
    void OnReadyBtnClick();
    void OnUpdateReadyState(bool wasReady);
    void OnPlayerReadyState() { OnUpdateReadyState(false); }
    void RefreshRemindReady();
    void OnShowRemindReady();
    void ShowMatchFx(bool show);
    void OnShowMatchingFx();

    void RefreshAppraiseBtn();
    void OnCatching() { hidesAppraiseButton_ = true; }
    void OnAppraiseBtnClick();
    void OnBattleDetailBtnClick();
    void OnShowOtherBubble(const EventArg& seat);
    void OnRefreshVaFans(const FocusVaArgs& follow) { RefreshVaFans(&follow); }
    void RefreshVaFans(const FocusVaArgs* follow);   // null: as far as they are known
    void OnFocusBtnClick();
    void OnClickOtherPhotoBtn();
    void OnOpenPhotoWall();

    Ref<UINamePlateRefloat> player_, other_;
    bool hidesAppraiseButton_ = false;   // the player has rated the other one, or looks for others
};
}   // namespace GameUI
