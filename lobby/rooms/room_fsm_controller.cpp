#include "lobby/rooms/room_fsm_controller.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "lobby/ports/offline.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ask_lobby.h"
#include "net/net_manager.h"

namespace MobaRoom {
namespace {
using enum RoomStates;
namespace Event = RoomEventDefine;

struct StateRow {
    RoomStates state;
    EventWith<RoomFSMArgs, Room> viewEvent = {};   // notifies the screens when the state is entered or left
    std::vector<RoomStates> next = {};             // states that may follow; empty: any
    int faultCode = 0;   // for requests of any other state; 0: only a line in the log
};

const StateRow& RowOf(int state) {
    static const StateRow rows[] = {
        {Idle, Event::ROOM_FSM_VIEW_STATE_IDLE},
        {Teaming, Event::ROOM_FSM_VIEW_STATE_TEAMING, {SelectHeroSelect, Matching}, 5001},
        {SelectHeroSelect, Event::ROOM_FSM_VIEW_STATE_SELECTHERO_SELECT, {Teaming, SelectHeroReady}},
        {SelectHeroReady, Event::ROOM_FSM_VIEW_STATE_SELECTHERO_READY, {Teaming, EnterBS}},
        {Matching, Event::ROOM_FSM_VIEW_STATE_MATCHING, {Teaming, ConfirmMatch}, 5000},
        {ConfirmMatch, Event::ROOM_FSM_VIEW_STATE_CONFIRMMATCH, {Teaming, SelectHeroSelect}, 5002},
        {EnterBS},
        {Invalid},
    };
    return rows[state];
}

class RoomBaseState : public TState<Room> {
public:
    bool CanInterrupt(int target) override {
        const StateRow& row = RowOf(Index());
        const RoomStates next{target};
        if (row.next.empty() || std::find(row.next.begin(), row.next.end(), next) != row.next.end())
            return true;
        const std::string current = NameOf(Context()->RoomInfo->States);
        if (row.faultCode)
            GameLogging::Fatal(row.faultCode, "A room can't change from state {0} to {1}", current,
                               NameOf(next));
        else
            GameLogging::Error("A room can't change from state {0} to {1}", current, NameOf(next));
        return false;
    }

    bool TryChange() override { return true; }

    bool OnEnter() override {
        Context()->RoomInfo->States = RoomStates(Index());
        Tell(FSMAction::Enter);
        return true;
    }

    bool OnExit() override {
        if (Index() != int(Idle)) Tell(FSMAction::Exit);
        return true;
    }

private:
    void Tell(FSMAction action) {
        if (const auto event = RowOf(Index()).viewEvent) Context()->RaiseEvent(event, RoomFSMArgs{action});
    }
};

// For players who were away, and still see the last battle or its results. It may also still be loading.
void LeaveLastBattle() {
    UserInfoManager& user = UserInfoManager::Instance();
    user.UserState.SetValue(UIEnum::UserState::BattleEnd);
    user.IsAllUser = false;
    NetManager::Instance().DisposeRemote(RemoteType::COMBAT);
    SceneUniverseMgr& scenes = SceneUniverseMgr::Instance();
    constexpr SceneType loading = SceneType::MobaLoading;
    if (std::ranges::count(scenes.AllScenes(), loading, &SceneUniverse::sceneType))
        scenes.RemoveWithScene(loading);
    scenes.RunWithScene(loading);
}

// Connects to the battle. The room's recorded state doesn't change: RoomBusiness still counts down its last
// seconds.
class RoomStateEnterBS final : public RoomBaseState {
    // A battle on this device first needs the lobby's data about the players. The response raises
    // ROOM_OPEN_LOCAL_BSSERVER.
    bool TryChange() override {
        const Ref<Room> room = Context();
        if (room->RoomInfo->LocalBs != 1) return true;
        if (Ports::SimulateLobbyMapDataMgr::HasMapData(room->InstanceID())) return true;
        GameLogging::Info("Requesting the local battle's data from the lobby");
        TellLobby(GameMsg::LocalBSInfoRequest());
        return false;
    }

    bool OnEnter() override {
        RoomEnterBsArgs server = Context()->bsArgs;
        if (server.token.empty()) return false;
        UserInfoManager& user = UserInfoManager::Instance();
        // A battle on this device is already loading when its server is known.
        if (user.SeesBattle() && Context()->HasNextBattle() && !Ports::LocalServerMgr::Running())
            LeaveLastBattle();
        server.gateIp = NetManager::Instance().FixAddress(server.gateIp);
        user.BSToken = server.token;
        GameLogging::Info("The battle server is at {0}:{1}", server.gateIp, server.gatePort);
        NetManager::Instance().ConnectServer(server.gateIp, server.gatePort, RemoteType::COMBAT);
        RoomMgr::Instance().CleanRoomFromType();
        return true;
    }
};
}   // namespace

void RoomFSMController::Init(Room* room) {
    TFSMController::Init(room);
    for (const RoomStates state : states_)
        if (state == EnterBS)
            AddState(int(state), make<RoomStateEnterBS>());
        else
            AddState(int(state), make<RoomBaseState>());
}

void RoomFSMController::OnEnable() {
    using This = RoomFSMController;
    Listen<&This::OnStateChange>(Event::ROOM_FSM_STATE_CHANGE);
    Listen<&This::EnterRoomIdleState>(Event::ROOM_FSM_STATE_IDLE);
    Listen<&This::EnterState<Teaming>>(Event::ROOM_FSM_STATE_TEAMING);
    Listen<&This::EnterState<SelectHeroSelect>>(Event::ROOM_FSM_STATE_SELECTHERO_SELECT);
    Listen<&This::EnterState<SelectHeroReady>>(Event::ROOM_FSM_STATE_SELECTHERO_READY);
    Listen<&This::EnterState<Matching>>(Event::ROOM_FSM_STATE_MATCHING);
    Listen<&This::EnterState<ConfirmMatch>>(Event::ROOM_FSM_STATE_CONFIRMMATCH);
    Listen<&This::OnBattleServer>(Event::ROOM_FSM_STATE_ENTERBS);
}

void RoomFSMController::OnBattleServer(const RoomEnterBsArgs& args) {
    This().bsArgs = RoomEnterBsArgs(args);   // a copy, as args may be the room's own
    ChangeStateTo(int(EnterBS));
}
}   // namespace MobaRoom
