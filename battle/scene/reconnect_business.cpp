/*
 * Rebuilds the battle's state from what the server resends after a lost connection, and shows a
 * waiting panel while the server is silent. ELE_RECONNECT drives the first part in three steps:
 * the start empties monsters_, the base info overwrites the team statistics, and the end removes
 * actors that weren't created again. Monster creations between start and end are recorded, so the
 * events must keep that order. Independently of this, OnUpdate measures how long nothing has
 * arrived, and TellSilence opens or hides the panel.
 */
#include "battle/scene/reconnect_business.h"
#include "base/system_time.h"
#include "battle/actors/character_director.h"
#include "battle/actors/events.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/events/actor_args.h"
#include "battle/events/events.h"
#include "battle/events/reconnect_args.h"
#include "battle/hud/events.h"
#include "battle/scene/loading_data.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/app_universe.h"
#include "core/app/universe.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/ui_universe_manager.h"
#include "net/net_manager.h"
#include "net/ports.h"
#include "net/recovery/events.h"

namespace Event = LevelEventDefine;

void BattleReconnectBusiness::OnInit() {
    ListenTo<&BattleReconnectBusiness::OnBattleReconnect>(whileThere_, this, Event::ELE_RECONNECT);
    ListenTo<&BattleReconnectBusiness::OnMonsterCreate>(whileThere_, this, Event::ELE_ACTOR_CREATE);
}

void BattleReconnectBusiness::OnBattleReconnect(const ReConnectArgs& args) {
    // Events about any other connection must leave the battle's actors alone.
    if (args.remoteType != RemoteType::COMBAT && args.remoteType != RemoteType::PLAY_COMBAT) return;
    switch (args.type) {
    case ReConnectArgs::ReConnectStart: return PrepareReConnect();
    case ReConnectArgs::ReConnectBaseInfo: return ApplyStatistics(args);
    case ReConnectArgs::ReConnectEnd: return FinishReConnect();
    }
}

void BattleReconnectBusiness::PrepareReConnect() {
    // From here on OnMonsterCreate records ids. Ids left from an earlier reconnect would keep
    // monsters that the server no longer mentions, so the set is emptied first.
    isReconnecting_ = true;
    monsters_.clear();
    GameEventManager::Instance().RaiseEvent(Event::ELE_BS_RECONNECT_BEGIN, this);
    // Heroes aren't removed at the end, so a skill state from before the break would otherwise
    // outlast it.
    if (const auto* const actors = Context()->FindTool<DynamicCharacterDirector>())
        actors->ForEach(EROLE_HEROS, ActorSkillHelper::ResetActorSkillState);
}

void BattleReconnectBusiness::OnMonsterCreate(const ActorCreateArgs& args) {
    // FinishReConnect compares these ids with InstanceID(). Outside a reconnect nothing is
    // recorded, so the set doesn't grow during normal play.
    if (isReconnecting_ && args.type == ActorCreateArgs::Monster) monsters_.insert(args.info.mActorId);
}

void BattleReconnectBusiness::ApplyStatistics(const ReConnectArgs& args) {
    BattleDataManager& battle = BattleDataManager::Instance();
    TeamStatistics &a = battle.GetTeamStatistics(TeamA), &b = battle.GetTeamStatistics(TeamB);
    // One team's kills are the other's deaths, so two totals fill four counters: with 7 for camp A
    // and 4 for camp B, A gets 7 kills and 4 deaths, B gets 4 and 7. Values are set, not added, so
    // applying the same message twice changes nothing.
    a.m_KillRoles.SetValue(args.KillTotalNumCampa);
    b.m_DeadRoles.SetValue(args.KillTotalNumCampa);
    b.m_KillRoles.SetValue(args.KillTotalNumCampb);
    a.m_DeadRoles.SetValue(args.KillTotalNumCampb);
    for (const ReConnectArgs::BattleCampInfo& camp : args.CampInfos) {
        TeamStatistics& team = battle.GetTeamStatistics(TeamType(camp.Camp));
        team.m_KillBoss.SetValue(camp.BigDragon);
        team.m_KillSmallBoss.SetValue(camp.LittleDragon);
        team.m_DestroyTower.SetValue(camp.TeamDestroyTower);
    }
}

void BattleReconnectBusiness::FinishReConnect() {
    // An end without a start is ignored. The ids wouldn't be up to date then, and living monsters
    // would be removed.
    if (!std::exchange(isReconnecting_, false)) return;
    // The server updates these instead of creating them again.
    constexpr int keptRoles = EROLE_HEROS | EROLE_VEHICLE | EROLE_PETS;
    if (auto* const actors = Context()->FindTool<DynamicCharacterDirector>())
        actors->ForEach([&](DynamicCharacter& actor) {
            // A hero stays whether it was mentioned or not; a monster with id 12 stays only if its
            // creation arrived after the start.
            if (!actor.Is(keptRoles) && !monsters_.contains(actor.InstanceID()))
                actors->RemoveDynamicCharacter(actor);
        });
    const auto state = UserInfoManager::Instance().UserState.Value();
    // The battle is still loading.
    if (state != UIEnum::UserState::Battle && state != UIEnum::UserState::BattleEnd) return;
    LoadingHelper::BSRateToServer(GameMsg::MsgLoginBSRate::ACTION_RATE_DONE, 100);
    GameLogging::Info("Battle login: player reconnected");
}

// The player can go on steering, as the line may come back by itself. If it doesn't, the panel stays while
// the client connects again.
void BattleReconnectBusiness::OnUpdate(float) {
    const auto server = NetManager::Instance().GetRemote(RemoteType::COMBAT);
    // Waiting begins only while the connection counts as up. Once isSilent_ is set it goes on
    // without one, so the panel doesn't vanish when the client starts to connect again.
    const bool isWaiting = server && server->Type() == RemoteType::COMBAT &&   // a record may be paused
                           UserInfoManager::Instance().UserState.Value() == UIEnum::UserState::Battle &&
                           (isSilent_ || server->IsConnect(false));
    constexpr int maxSilenceMs = 2500;   // a paused battle answers a ping every 2 s
    // A package from 2000 ms ago isn't silence yet, one from 2600 ms ago is. LastPackageAt is
    // reached only if isWaiting holds, which implies that server isn't null.
    TellSilence(isWaiting && SystemTime::Steady() - server->LastPackageAt() > maxSilenceMs);
}

void BattleReconnectBusiness::TellSilence(bool isSilent) {
    UIUniverseManager& panels = UIUniverseManager::Instance();
    // Only the change from silent to answering hides the panel. Hiding it on every update would
    // also close it when other code has opened it.
    if (std::exchange(isSilent_, isSilent) && !isSilent) panels.HideUI("LoadingTipsPanel");
    // While the client connects again, others close the panel after 5 s. Then it opens once more.
    if (!isSilent || panels.IsShow("LoadingTipsPanel") || Ports::CommonWindows::IsConfirmShown()) return;
    panels.Show("LoadingTipsPanel", &AppUniverse::Instance());
    Raise(LobbyEvent::LOADING_REFRESH_TIMES, 0);
}
