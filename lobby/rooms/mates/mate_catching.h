#pragma once
#include "base/subscriptions.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/effects/ui_clock_text.h"
#include "lobby/profile/name_bar.h"

namespace GameUI {
// What ShowWaitInviteeArea brings: a caught mate was invited, or the player has closed the list of them.
enum class ShowWaitType { InviterSucc, GoBack };

// In the screens of rooms: a master who is alone has the lobby catch mates for him. One is invited and
// answers in ten seconds, and after fifteen others can be caught.
class MateCatching final : public Object, public ControlOwner {
public:
    enum Place { MatchRoom, SocialRoom };   // where a team gathers, or one for two
    MateCatching(const UIPanelBusinessBase& screen, Place place);

    void Init(UIPanel& panel);
    void OnShow();
    void OnHide();
    void RefreshTimerState();
    void SetMatching(bool matching);

    static void Catch();   // who doesn't want to be caught himself is asked first whether he does now

private:
    template <auto Method> void Listen(int event);
    void OnCtrUpdateListener();
    void SetRefloatWaitState();
    void OnWaitOver();
    void OnRefloatBtnClick();
    static void SwitchOn(bool agreed);
    void OnSetCatchSwitch();
    void OnShowWaitInviteeArea(ShowWaitType type);
    void SetInviteeData();
    void OnRefuseRoleInvite(const std::string& uid);
    void OnCatchTeammatesNotify();
    void OnWaitHeadBtnClick();

    const UIPanelBusinessBase& screen_;
    const Place place_;
    Subscriptions whileShown_;
    Ctl<UIComponent> waitInviteeArea{this, "WaitInviteeArea"};   // the invited mate
    Ctl<UINameBar> waitName{this, "WaitName"};
    Ctl<UIText> waitTime;
    Ctl<UIImage> waitHead{this, "WaitHead"};
    Ctl<UIButton> waitHeadBtn{this, "WaitHeadBtn", click<&MateCatching::OnWaitHeadBtnClick>},
        refloatBtn{this, "RefloatBtn", click<&MateCatching::OnRefloatBtnClick>};
    Ctl<UIText> refloatText{this, "RefloatClock"};
    Ref<UIImage> refloatImage_;
};
}   // namespace GameUI
