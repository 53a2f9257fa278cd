#pragma once
#include "base/subscriptions.h"
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/effects/ui_clock_text.h"
#include "lobby/profile/name_bar.h"

namespace GameUI {
// Argument of ShowWaitInviteeArea: a caught mate was invited, or nobody was caught.
enum class ShowWaitType { InviterSucc, GoBack };

// Used by the screens of rooms: a master who is alone lets the lobby catch mates. One of them is invited and
// has ten seconds to answer; after fifteen seconds others can be caught.
class MateCatching final : public Object, public ControlOwner {
    using This = MateCatching;

public:
    enum Place { MatchRoom, SocialRoom };   // a team's room; a room for two
    MateCatching(const UIPanelBusinessBase& screen, Place place);

    void Init(UIPanel& panel);
    void OnShow();
    void OnHide();
    void RefreshTimerState();
    void SetMatching(bool matching);

    static void Catch();   // a player who can't be caught is first asked to allow it

private:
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
    Ctl<UIText> waitTimeText;
    Ctl<UIImage> waitHead{this, "WaitHead"};
    Ctl<UIButton> waitHeadButton{this, "WaitHeadBtn", click<&MateCatching::OnWaitHeadBtnClick>},
        refloatButton{this, "RefloatBtn", click<&MateCatching::OnRefloatBtnClick>};
    Ctl<UIText> refloatText{this, "RefloatClock"};
    Ref<UIImage> refloatImage_;
};
}   // namespace GameUI
