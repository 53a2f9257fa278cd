#pragma once
#include "core/ui/effects/ui_clock_text.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/rooms/screens/lobby_arena_base_room_panel.h"

namespace GameUI {
// With ShowWaitInviteeArea: a caught mate was invited, or the player has closed the list of them.
enum class ShowWaitType { InviterSucc, GoBack };

// Where a team gathers before it looks for opponents. A master who is alone can have the lobby catch mates
// for him: one is invited and answers in ten seconds, and after fifteen others can be caught.
class LobbyArenaMatchRoomPanel final : public LobbyArenaBaseRoomPanel {
public:
    LobbyArenaMatchRoomPanel()
        : LobbyArenaBaseRoomPanel({"Title.MatchRoom", UIEnum::UserState::Lobby_MatchRoom, 5}) {}

private:
    Ctl<UIButton> btnRule{this, "BtnRule", click<&LobbyArenaMatchRoomPanel::OnClickRule>};
    Ctl<UIComponent> waitInviteeArea{this, "WaitInviteeArea"};   // the invited mate
    Ctl<UIText> waitName{this, "WaitName"}, waitTime{this, "WaitTime"};
    Ctl<UIImage> waitFrame{this, "WaitFrame"}, waitHead{this, "WaitHead"};
    Ctl<UIButton> waitHeadBtn{this, "WaitHeadBtn", click<&LobbyArenaMatchRoomPanel::OnWaitHeadBtnClick>};
    Ctl<UIButton> refloatBtn{this, "RefloatBtn", click<&LobbyArenaMatchRoomPanel::OnRefloatBtnClick>};
    Ctl<UIText> refloatText{this, "RefloatClock"};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnRefreshHeroSlot() override;
    void OnSubstitutionMaster() override;
    void OnClickStartGame() override;
    void OnReconectRefreshHeroSlot() override;
    void OnMatchStateChange(bool matching) override;

    void OnClickRule();
    void OnCtrUpdateListener();
    void RefreshTimerState();
    void SetRefloatWaitState();
    void OnWaitOver();
    void OnRefloatBtnClick();
    static void OnCatchSwitchAnswer(bool agreed);
    void OnSetCatchSwitch();
    void OnShowWaitInviteeArea(const EventArg& type);
    void SetInviteeData();
    void OnRefuseRoleInvite();
    void OnCatchTeammatesNotify(const EventArg& type);
    void OnWaitHeadBtnClick();

    Ref<UIImage> refloatImage_;
};
}   // namespace GameUI
