/*
 * Takes the battle connection through its stages: a new connection sends the player's token, and
 * the answer arrives as an event in OnUserToken, which clears the attempt count or ends the
 * battle. After a loss, AfterLoss compares the lobby's view of the battle with the player's own
 * state and picks between another attempt, stopping quietly, and raising that same event with
 * false. ReconnectTimes ties the steps together, as ShowAttempt shows nothing while it is 0.
 */
#include "battle/scene/battle_reconnect_manager.h"
#include "base/game_logging.h"
#include "base/system_time.h"
#include "battle/events/events.h"
#include "battle/events/reconnect_args.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/scene/rts_module.h"
#include "core/app/app_universe.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/ui_universe_manager.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/rooms/lobby_reconnect_manager.h"
#include "lobby/rooms/room_mgr.h"
#include "net/recovery/events.h"
#include "net/recovery/reconnect_manager.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_login.h"

using Info = UserInfoManager;

namespace {
bool IsSelectingHero() { return Info::Instance().UserState.Value() == UIEnum::UserState::Lobby_SelectHero; }
bool InBattle() { return Info::Instance().IsInBattleWithoutEnd(); }

// The lobby has sent the results or, if nobody was left in the battle, only closed it.
bool HasLobbyEndedBattle() {
    if (BattleResultData::Instance().battleEndData.bLobbyEnd) return true;
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    // Without a room, or with the local server running, the room tells nothing about this battle,
    // so it counts as still going on.
    if (!room || LocalServerMgr::Instance().Running()) return false;
    // A room that has left EnterBS does not count as ended while its token still equals the
    // player's. In EnterBS the token is not compared at all.
    const MobaRoom::RoomStates state = room->RoomInfo->States;
    return state == MobaRoom::RoomStates::Invalid ||
           (state != MobaRoom::RoomStates::EnterBS && room->bsArgs.token != Info::Instance().BSToken);
}
}   // namespace

BattleReconnectManager::BattleReconnectManager(Remote& remote) : VirtualReconnect(remote) {
    UIEventManager::Instance().AddEventListener(UILogicEventDefine::UILogicEvent_BattleUserToken,
                                                listening_.bind<&BattleReconnectManager::OnUserToken>(this));
}

void BattleReconnectManager::OnStartConnect() {
    VirtualReconnect::OnStartConnect();
    if (!Info::Instance().IsInBattle()) return;
    ReConnectArgs args{.remoteType = remote_.Type()};
    Raise(LevelEventDefine::ELE_RECONNECT, args);
}

void BattleReconnectManager::ShowAttempt() {
    if (ReconnectTimes == 0 || IsSelectingHero()) return;   // other screens hide the first attempt
    Wait.Begin();
    UIUniverseManager::Instance().Show("LoadingTipsPanel", &AppUniverse::Instance());
    TellAttempt();
}

void BattleReconnectManager::OnConnected() {
    VirtualReconnect::OnConnected();
    const Info& user = Info::Instance();
    GameMsg::MsgUserToken token;
    token.Action = GameMsg::MsgUserToken::ACTION_REQUEST;
    token.PsUser = user.RoleId;
    token.Token = user.BSToken;
    TellBattle(token);
    GameLogging::Info("Battle login: sending the token of role {0}", user.RoleId);
    RTSModule::Rts_Reset();   // frames start from the beginning
}

void BattleReconnectManager::OnReady() {
    // With 3 attempts so far, the count is still 3 after this method, whatever the base class does
    // to it; OnUserToken(true) then sets it to 0.
    const int attempts = ReconnectTimes;   // they count until the server has accepted the player
    VirtualReconnect::OnReady();
    ReconnectTimes = attempts;
}

void BattleReconnectManager::OnUserToken(bool accepted) {
    if (!accepted) return ReconnectHelper::EndBattle("Battle.End", UIEnum::WindowsPriority::Disconnect);
    ReconnectTimes = 0;
}

NextStep BattleReconnectManager::AfterLoss() {
    if (!InBattle() && !IsSelectingHero()) return NextStep::Nothing;   // the connection ends with the battle
    // The battle is over: the server would refuse the player, if it can be reached at all.
    if (!IsNeeded()) {
        // Takes the same way as a token refused by the server, so OnUserToken ends the battle.
        Raise(UILogicEventDefine::UILogicEvent_BattleUserToken, false);
        return NextStep::Nothing;
    }
    GameLogging::Info("Reconnecting to the battle server");
    return NextStep::TryAgain;
}

// In a battle the lobby decides; outside one, as during hero selection, the connection is needed
// as long as the player does not see the battle yet.
bool BattleReconnectManager::IsNeeded() const {
    const Info& user = Info::Instance();
    return InBattle() ? !HasLobbyEndedBattle() : !user.SeesBattle();
}

int BattleReconnectManager::PauseMs() const {   // none if the last attempt was long ago
    const std::int64_t next = lastReconnectTime_ + ReconnectManager::RECONNECT_INTERVAL;
    // With an interval of 3000 and the last attempt 1000 ago, 2000 remain. The clamp is done in 64
    // bits before the cast, so a long gap gives 0 and cannot overflow the int.
    return int(std::max<std::int64_t>(0, next - SystemTime::Steady()));
}
