#pragma once
#include "core/panels/panel.h"
#include "lobby/common/top_bar.h"
#include "lobby/rooms/room_mgr.h"

namespace GameUI {
// What all screens of rooms have in common: the bar with the exit, the master's start button and, during the
// search for opponents, the button that stops it. Keeps no data of the room, but always reads the current
// one.
class LobbyArenaBasePanel : public UIPanelBusinessBase {
protected:
    Ctl<UIButton> startButton{this, "StartButton", optional},
        cancelMatchButton{this, "CancelMatchBtn", optional};
    Ref<UINavigation> navigation;

    void OnInit(UIPanel& panel) override;
    void OnShow() override;

    virtual void OnClickExitRoom();
    virtual void OnClickStartGame();
    virtual void OnCancelMatchBtnClick();

    virtual void OnSetDefaultView() {}
    virtual void OnRefreshHeroSlot() {}      // seats have changed
    virtual void OnSubstitutionMaster() {}   // the master has changed
    virtual void OnReconnectRefreshHeroSlot();
    virtual void OnMatchStateChange(bool matching);

    void OnUpdateMatchState(MobaRoom::FSMAction action);
    void ShowStartButton();   // only for the master, and not while the room looks for players
    void ShowStartButton(bool allowed);
    static std::string GetTerrainName();   // of the room's map
    static Ref<MobaRoom::Room> CurRoom() { return MobaRoom::RoomMgr::Instance().CurRoom(); }
    static bool IsMaster();   // whether the local player is
};
}   // namespace GameUI
