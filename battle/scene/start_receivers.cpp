/*
 * Turns the server's messages about entering a battle into stored state and events, for a new
 * battle and a running one alike. The player list goes into UserInfoManager and the lobby's
 * players, the start message sets the battle's clock, and after a reconnect the base info and the
 * end of the object list become the ELE_RECONNECT events that BattleReconnectBusiness handles.
 * BSRateToServer reports progress in the other direction. The player list has to come before
 * progress of other players, as it brings the ids by which they are found.
 */
#include "base/fatal_define.h"
#include "battle/control/events.h"
#include "battle/events/actor_args.h"
#include "battle/events/events.h"
#include "battle/events/reconnect_args.h"
#include "battle/scene/loading_data.h"
#include "battle/scene/receivers.h"
#include "battle/view/events.h"
#include "battle/watching/events.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/battle_time_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room.h"
#include "lobby/rooms/room_mgr.h"
#include "net/battle/events.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_instance.h"
#include "protocol/messages/battle_login.h"

// Handles the start of a battle, and rejoining a running one. The connection handles the first steps, see
// net/battle/battle_login.h.
using namespace GameMsg;

void LoadingHelper::BSRateToServer(MsgLoginBSRate::ACTIONTYPE action, int rate) {
    MsgLoginBSRate progress;
    progress.Action = action;
    // Without an own player the message is still sent, with the default id.
    if (const Ref<Summoner> player = SummonerMgr::Instance().Player())
        progress.Iduser = player->UserInfo.Iduser;
    // A rate of 130 is sent as 100. The rate must not be negative, as the conversion to unsigned
    // would turn -1 into 4294967295.
    progress.Rate = std::uint32_t(std::min(rate, 100));
    TellBattle(progress);
}

namespace {
namespace Event = UILogicEventDefine;

void UpdatePlayer(const MsgLoginBSRate::USERINFO& user) {
    SummonerMgr& players = SummonerMgr::Instance();
    // The lobby must know the player already; this function completes an entry but doesn't create
    // one.
    const Ref<Summoner> player = players.GetSummoner(*user.PsId);
    if (!player)
        return GameLogging::Fatal(
            FatalDefine::LoginBS,
            "Player {0} (hero {1}, id {2}) is in the battle, but not in the lobby's player list", user.PsId,
            user.Hero, user.Iduser);
    // Hero 0 means that none was chosen. The check comes before the assignment below, so the
    // player's former data stay as they were.
    if (user.Hero == 0)
        return GameLogging::Fatal(FatalDefine::LoginBS, "Player {0} entered the battle without a hero",
                                  player->SummonerInfo->Name);
    // Replaces the whole struct, so a field that isn't named here falls back to its default.
    // HeroMastery is at least 1: 0 becomes 1, and 3 stays 3.
    player->UserInfo = {.Iduser = user.Iduser,
                        .PsId = *user.PsId,
                        .Hero = int(user.Hero),
                        .Skin = int(user.Skin),
                        .TalentSkill = int(user.TalentSkill),
                        .PetType = int(user.PetType),
                        .HeroMastery = int(std::max(user.HeroMastery, 1u)),
                        .EyeSkin = int(user.EyeSkin)};
    // The hero object may belong to an earlier choice, so it is cleared once UserInfo holds the
    // new one.
    player->hero.SetValue(nullptr);
    if (const Ref<Summoner> ownPlayer = players.Player();
        ownPlayer && ownPlayer->SummonerWatchInfo.WatchUid == *user.PsId) {
        // The player only watches, and follows this user.
        ownPlayer->SummonerWatchInfo.WatchIdUser = user.Iduser;
        // Skips the seat's rate for the followed user only; the other users continue below.
        return;
    }
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    // The player's own seat is left out here and in OnRate, so the server's figure doesn't
    // overwrite it.
    if (!room || player->IsPlayer()) return;
    // For a referee everybody starts at 100, whatever the message says.
    room->RoomInfo->SetSeatInfoRate(player->InstanceID(), players.IsReferee() ? 100 : int(user.Rate));
}

void OnAllUser(MsgLoginBSRate& start) {
    UserInfoManager& user = UserInfoManager::Instance();
    // The lists below are only appended to. Without this, a repeated message would turn five
    // players in a camp into ten.
    user.AllUser = {};
    // Forgets the ids of players in earlier battles.
    for (const auto& [uid, player] : SummonerMgr::Instance().All())
        if (!player->IsPlayer()) player->UserInfo.Iduser = 0;
    // Updates the lobby's players and fills the battle's list in one pass, keeping the order of
    // the message.
    const auto take = [](const auto& camp, auto& users) {
        for (const auto& info : camp) {
            UpdatePlayer(info);
            users.push_back({info.Iduser, int(info.Hero), int(info.Skin), int(info.PetType),
                             int(info.TalentSkill), int(info.EyeSkin)});
        }
    };
    take(start.CampA, user.AllUser.CampA);
    take(start.CampB, user.AllUser.CampB);
    user.AllUser.player = start.Iduser;
    // Set once both lists are complete, because RTSModule::OnStart takes this flag as proof that
    // the players are known.
    user.IsAllUser = true;
    GameLogging::Info("Battle login: player list received");
    // The event makes RTSModule load the map, among other things. If the client is already in
    // combat, the event is left out and the server is told at once that the map is ready.
    if (!user.IsInCombat) return Raise(Event::UILogicEvent_LoadingAllUser, &start);
    GameLogging::Info("Battle login: the battle is already running");
    LoadingHelper::BSRateToServer(MsgLoginBSRate::ACTION_RATE_MAP_OK, 100);
}

void OnRate(const MsgLoginBSRate& progress) {
    const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(progress.Iduser);
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    // A rate for an unknown id is dropped, and so is any rate while there is no room.
    if (player && room && !player->IsPlayer())
        room->RoomInfo->SetSeatInfoRate(player->InstanceID(), int(progress.Rate));
}

void OnLoginStep(MsgLoginBSRate& step, const Received& received) {
    // One message type carries all steps, and Action decides which fields count: BattleTime is
    // read for ACTION_INS_START, Rate for ACTION_RATE. Actions that aren't listed are ignored.
    switch (step.Action) {
    case MsgLoginBSRate::ACTION_LOGIN: return GameLogging::Info("Battle login: accepted by the server");
    case MsgLoginBSRate::ACTION_ALL_USER: return OnAllUser(step);
    case MsgLoginBSRate::ACTION_INS_START:
        // The clock is set before the event is raised, so that listeners already read the right
        // time. Passing the time of receipt lets the manager allow for the delay until the message
        // is handled.
        BattleTimeMgr::Instance().Calibrate(step.BattleTime, received.time);
        // If the battle counts as started already, this is a return to it, and listeners get the
        // reconnect event instead of the one for a fresh start.
        return Raise(BattleDataManager::Instance().bIsInsStart() ? Event::UILogicEvent_Reconnect_Ins_Start
                                                                 : Event::UILogicEvent_Ins_Start);
    case MsgLoginBSRate::ACTION_RATE: return OnRate(step);
    case MsgLoginBSRate::ACTION_RATE_DONE:
        return GameLogging::Info("Battle login: a player finished loading");
    default: return;
    }
}

// After a reconnect: contains the current statistics, and means that all actors have been created again.
void OnBaseInfo(const MsgUserReconnectBaseInfo& info) {
    // Set before the events below, so that their listeners can already rely on it.
    BattleDataManager::Instance().IsRecvBaseInfo = true;
    // BattleReconnectBusiness drops events of other remote types, so remoteType must be filled in
    // for the totals to reach ApplyStatistics.
    ReConnectArgs args{.type = ReConnectArgs::ReConnectBaseInfo,
                       .remoteType = RemoteType::COMBAT,
                       .KillTotalNumCampa = int(info.KillTotalNumCampa),
                       .KillTotalNumCampb = int(info.KillTotalNumCampb)};
    for (const auto& camp : info.CampInfo)
        args.CampInfos.push_back({int(camp.Camp), int(camp.CapitulateRemainCd), int(camp.LittleDragon),
                                  int(camp.BigDragon), int(camp.TeamDestroyTower),
                                  int(camp.TeamDestroyBarracks)});
    Raise(LevelEventDefine::ELE_RECONNECT, args);
    for (const auto& user : info.UserData) {
        UserReconnectBaseInfoArgs player;
        player.UserId = int(user.UserId);
        player.HeroLevel = int(user.HeroLevel);
        player.KillNum = int(user.KillNum);
        player.DieNum = int(user.DieNum);
        player.AssistNum = int(user.AssistNum);
        player.KillMonsterNum = int(user.KillMonsterNum);
        player.DestroyBuild = int(user.DestroyBuild);
        player.DestroyTower = int(user.DestroyTower);
        player.DestroyBarracks = int(user.DestroyBarracks);
        player.KillSerialNum = int(user.KillSerialNum);
        // The user id selects the channel, so an actor's listener gets its own figures and needn't
        // search a list.
        ActorMsgChannelEventManager::Instance().RaiseEvent(LevelEventDefine::ELE_ACTOR_RECONNECT_BASE_INFO,
                                                           player.UserId, player);
    }
}

void OnObjectsDone(const MsgClientReconnect& done) {
    GameLogging::Info("Battle login: all actors received");
    if (done.Action != MsgClientReconnect::ACTION_MAP_OBJ_DONE) return;
    ReConnectArgs args{.type = ReConnectArgs::ReConnectEnd, .remoteType = RemoteType::COMBAT};
    // Makes BattleReconnectBusiness remove the actors that weren't created again, so it must
    // follow the last creation. It also precedes the next event, whose listeners then find the
    // leftovers gone. Without a running reconnect, BattleReconnectBusiness ignores it.
    Raise(LevelEventDefine::ELE_RECONNECT, args);
    Raise(Event::UILogicEvent_MAP_OBJ_DONE);
}

void OnBattleTime(const MsgSyncBattleInfo& info, const Received& received) {
    if (info.Action != MsgSyncBattleInfo::ACTION_SYNC_BATTLE_TIME) return;
    // Zero means that ACTION_INS_START hasn't set the clock yet. Calibrating now would start it
    // too early.
    if (!BattleTimeMgr::Instance().ServerBusinessTime())
        return GameLogging::Error("Received the battle time before the battle started");
    // Data1 is taken as the battle time for this action only, hence the check at the top.
    BattleTimeMgr::Instance().Calibrate(info.Data1, received.time);
}

// A handler is called only if it is listed here. Those that need the time of receipt take Received
// as a second parameter, the others leave it out.
constexpr Receiver receivers[] = {
    Receive<MsgLoginBSRate>().Call<OnLoginStep>(),
    Receive<MsgUserReconnectBaseInfo>().Call<OnBaseInfo>(),
    Receive<MsgClientReconnect>().Call<OnObjectsDone>(),
    Receive<MsgSyncBattleInfo>().Call<OnBattleTime>(),
};
}   // namespace

std::span<const Receiver> BattleStartReceivers() { return receivers; }
