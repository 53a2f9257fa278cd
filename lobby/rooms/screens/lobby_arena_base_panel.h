#pragma once
#include "core/panels/panel.h"
#include "lobby/home/top_bar.h"
#include "lobby/rooms/room_mgr.h"

namespace GameUI {
// What every room's screen has: the bar with the way out, the master's start button and, while opponents are
// looked for, the one that stops it. It keeps nothing of the room; whatever happens, it reads the current
// one.
class LobbyArenaBasePanel : public UIPanelBusinessBase {
protected:
    Ctl<UIButton> startButton{this, "StartButton", optional},
        cancelMatchBtn{this, "CancelMatchBtn", optional};
    Ref<UINavigation> navigation;

    void OnInit(UIPanel& panel) override;
    void OnShow() override;

    virtual void OnClickExitRoom();
    virtual void OnClickStartGame();
    virtual void OnCancelMatchBtnClick();

    virtual void OnSetDefaultView() {}
    virtual void OnRefreshHeroSlot() {}      // seats have changed
    virtual void OnSubstitutionMaster() {}   // there is another master
    virtual void OnReconnectRefreshHeroSlot();
    virtual void OnMatchStateChange(bool matching);

    void OnUpdateMatchState(const EventArg& action);
    void ShowStartButton();   // to the master alone, and not while the room looks for players
    void ShowStartButton(bool allowed);
    static std::string GetTerrainName();   // of the room's map
    static Ref<MobaRoom::Room> CurRoom() { return MobaRoom::RoomMgr::Instance().CurRoom(); }
    static bool IsMaster();   // the local player is
};
}   // namespace GameUI
