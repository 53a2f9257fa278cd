/*
 * Answers panels that ask for watchable battles and starts the one that is picked. Requests and
 * replies travel as lobby events, with WitnessBattleManager holding the list and the chosen
 * battle. Playing stores the battle in WatchData before the scene changes, since the business
 * doesn't outlive the switch but the manager's data must.
 */
#include "battle/watching/witness_battles.h"
#include "battle/watching/events.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/rooms/events.h"
#include "net/net_manager.h"

void WitnessBattleManager::Clear() {
    AllWitnessBattle.clear();
    // The battle is cleared before the reference is dropped, as others may still hold it.
    if (const Ref<PlayBattleData> battle = WatchData.Value()) battle->Clear();
    WatchData.SetValue(nullptr);
}

void WitnessBattleBusiness::OnStart() {
    Listen<&WitnessBattleBusiness::OnShowRequest>(LobbyEvent::WITNESS_BATTLE_SHOW_REQ);
    Listen<&WitnessBattleBusiness::OnPlay>(LobbyEvent::WITNESS_BATTLE_PLAY);
}

void WitnessBattleBusiness::OnShowRequest(const WitnessBattleShowReqArgs& request) {
    // The reply carries the request's filter along with the list, and is sent even when nothing
    // matches, so that panels can show an empty list.
    WitnessBattleShowRespArgs answer{request, {}};
    for (const auto& [id, battle] : WitnessBattleManager::Instance().AllWitnessBattle)
        if (battle.isLiveRadio == request.isLiveRadio && (battle.flag & request.showFlag))
            answer.witnessBattleList.push_back(battle);
    Raise(LobbyEvent::WITNESS_BATTLE_SHOW_RESP, answer);
}

void WitnessBattleBusiness::OnPlay(const Ports::PlayBattleData& request) {
    const auto battle = make<PlayBattleData>(request);
    // Set before the comparison below.
    battle->OnServerInfo(NetManager::Instance().FixAddress(UserInfoManager::Instance().WatcherServerUrl));
    auto& watched = WitnessBattleManager::Instance().WatchData;
    // Choosing the same battle again keeps the object already held.
    if (!watched.Value() || !(*watched.Value() == *battle)) watched.SetValue(battle);
    SceneUniverseMgr::Instance().RunWithScene(SceneType::WatchLoadingScene);   // destroys this business
}
