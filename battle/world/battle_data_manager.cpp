/*
 * Holds the shared state of a battle: the followed hero, team totals and the samples behind the
 * trend lines. Panels subscribe to its values, and the watching scene asks it for a sample at
 * intervals. OnUnload clears what belongs to one battle, so that the next one starts without old
 * actors or listeners.
 */
#include "battle/world/battle_data_manager.h"
#include "battle/watching/timeline.h"
#include "core/settings/setting_mgr.h"
#include "lobby/players/summoner_mgr.h"

bool BattleDataManager::SeesAll() const {
    return MayLiftFog() && SettingMgr::Instance().PMSetting().MapHack.Value();
}

// Falls back to the player's own hero while nobody is followed.
int BattleDataManager::ActivePlayerID() const {
    const ActorRef& active = ActivePlayer.Value();
    return active ? active->InstanceID() : PlayerHeroID;
}

// For an actor with an id made up by the client, gives its RiderParentID instead.
int BattleDataManager::ActivePlayerTrueViewID() const {
    const int id = ActivePlayerID();
    return IsForgeryInstanceID(id) && ActivePlayer.Value() ? ActivePlayer.Value()->RiderParentID : id;
}

bool BattleDataManager::IsForgeryInstanceID(int instanceID) {
    using Define = CharacterDataDefine;
    // The first bound is excluded and the last included: with bounds 100 and 200, 101 and 200
    // match but 100 doesn't.
    const auto within = [=](int first, int last) { return instanceID > first && instanceID <= last; };
    return within(Define::CLIENT_INSTANCEID_HERO_FIRST, Define::CLIENT_INSTANCEID_HERO_LAST) ||
           within(Define::CLIENT_INSTANCEID_RIDER_FIRST, Define::CLIENT_INSTANCEID_RIDER_LAST);
}

// Created on first use and held by pointer, so the reference stays valid until OnUnload, even as
// other teams are added.
TeamStatistics& BattleDataManager::GetTeamStatistics(TeamType team) {
    std::unique_ptr<TeamStatistics>& statistics = teamStatistics_[team];
    if (!statistics) statistics = std::make_unique<TeamStatistics>(team);
    return *statistics;
}

void BattleDataManager::UpdateSituationAnalyticalData(int bossEvent) {
    const TeamStatistics &blue = GetTeamStatistics(blueTeam), &red = GetTeamStatistics(redTeam);
    const std::int64_t now = Timeline::Instance().Time();
    const auto add = [&](EACTORDATA kind, int blueTotal, int redTotal) {
        SituationAnalyticalData& line = GetSituationAnalyticalData(kind);
        // Positive when blue leads: 5000 against 4200 gold is stored as 800. The maximum below
        // takes the size of the lead, whichever team has it.
        line.listData.push_back({now, blueTotal - redTotal, bossEvent});
        line.RedteamTotalValue = redTotal;
        line.BlueteamTotalValue = blueTotal;
        line.MaxTime = now;
        line.SetMaxDValue(std::abs(blueTotal - redTotal));
    };
    add(HERO_STATICS_TOTAL_MONEY, blue.m_TotalGold.Value(), red.m_TotalGold.Value());
    add(HERO_STATICS_TOTAL_EXP, blue.m_TotalEXP.Value(), red.m_TotalEXP.Value());
}

void BattleDataManager::OnLoad() {
    IsRecvBaseInfo = false;
    IsReferee = SummonerMgr::Instance().IsReferee();
    GestureDistributionMode = FirstIn_TimeOut;
}

void BattleDataManager::OnUnload() {
    SetbIsInsStart(false);
    teamStatistics_.clear();
    analyticalData_.clear();
    PlayerTeam.RemoveAllListener();
    // Set to null while the listeners are still attached, so they can let go of the hero; removed
    // afterwards.
    ActivePlayer.SetValue(nullptr);
    ActivePlayer.RemoveAllListener();
    ActivePlayerPet.SetValue(nullptr);
    ActivePlayerPet.RemoveAllListener();
    ViewPlayer.SetValue(nullptr);
    AllyShop = EnemyShop = AllyHome = EnemyHome = nullptr;   // must not be kept for the next battle
    PlayerHeroID = PlayerPetID = 0;
    IsRecvBaseInfo = GrantsFavours = false;
}
