#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_clock_text.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/profile/nameplate_cards.h"
#include "lobby/rooms/mates/ui_special_billboard.h"

struct FocusVaArgs;

namespace GameUI {
// A ball with players' pictures spins while mates are caught for the room's master. Then their cards appear,
// and the master invites one of them or catches others.
class LobbyRefloatMatePanel final : public UIPanelBusinessBase {
public:
    class MateListUIListItemBusiness final : public PanelRow<LobbyRefloatMatePanel> {
        using This = MateListUIListItemBusiness;
        Ctl<UIButton> inviteButton{this, "InviteBtn", click<&This::OnInviteBtnClick>};
        Ctl<UIText> inviteButtonText{this, "InviteBtnText"};

    public:
        using PanelRow::PanelRow;

    private:
        void OnInit() override;
        void OnRefresh() override;
        void OnDispose() override;
        void OnInviteBtnClick();
        void OnFocusBtnClick();
        NamePlateRefloatInfo& Info() const { return *Entry(panel.mates_); }
        Ref<UINamePlateRefloat> card_;
    };

private:
    using This = LobbyRefloatMatePanel;
    Ctl<UIComponent> refloatingView{this, "RefloatingView"}, resultView{this, "ResultView"};
    Ctl<UIList> mateList{this, "MateList", rows<MateListUIListItemBusiness>};
    Ctl<UIButton> changeButton{this, "ChangeBtn", click<&This::OnChangeBtnClick>},
        backButton{this, "BackBtn", click<&This::OnBackBtnClick>};
    Ctl<UIFxImage> loopEffect{this, "FxImgLoop"}, endEffect{this, "FxImgEnd"}, timeEffect{this, "FxImgTime"};
    Ctl<UIText> changeClockText{this, "ChangeClock"};
    Ctl<UISpecialBillboard> ball{this, "Ball"};

    void OnShow() override;
    void OnHide() override;

    void ShowRefloating();
    void ShowBallPictures();
    static void Play(UIFxImage& effect, int id);
    void OnNearlyCaught();
    void OnCatchTeammatesSuccess();
    void OnRefloatTeammatesReconnectUpdateView();

    void RefreshChangeClock();
    void ShowChange();
    void OnChangeBtnClick();
    void OnBackBtnClick();

    void Invite(const NamePlateRefloatInfo& mate);
    void OnInviteCaughtRoleBack(int code);
    void OnInviteCaughtAIBack(int code);
    void OnInvited(const std::string& id);
    void OnRefreshFocusCountView(const FocusVaArgs& follow);

    std::vector<NamePlateRefloatInfo> mates_;
    std::string lastInvitedId_;    // of a computer player, the NpId
    bool isReconnected_ = false;   // the cards are shown again after a reconnection: nobody was caught now
    bool inviteFailed_ = false;
};
}   // namespace GameUI
