#pragma once
#include "battle/actors/character.h"
#include "battle/world/team_statistics.h"
#include "lobby/records/trend.h"

// What the sides are called by those who only watch. The first one of the room is blue, and fights as team B.
constexpr TeamType blueTeam = TeamB, redTeam = TeamA;

// What everybody in a battle wants to know: who the player is in it, whom he watches, and how the sides are
// doing.
class BattleDataManager : public TDataSingleton<BattleDataManager> {
public:
    bool bIsInsStart() const { return T_InsStart.Value(); }   // the battle has begun
    void SetbIsInsStart(bool start) { T_InsStart.SetValue(start); }
    TSimpleNotifier<bool> T_InsStart;

    int PlayerHeroID = 0, PlayerPetID = 0;   // the local player's own
    TSimpleNotifierEnum<TeamType> PlayerTeam{TeamNone};
    TeamType EnemyTeam() const { return PlayerTeam.Value() == TeamA ? TeamB : TeamA; }
    bool IsReferee = false;       // he only watches
    bool GrantsFavours = false;   // the battle server does, as the player is its only one
    bool MayLiftFog() const { return GrantsFavours || IsReferee; }
    bool SeesAll() const;   // who may, and has chosen to at the console

    ActivePlayerNotifier ActivePlayer;   // whom he steers or watches
    ActivePetNotifier ActivePlayerPet;
    TSimpleNotifier<ActorRef> ViewPlayer;   // whom the camera follows
    ActorRef AllyShop, EnemyShop, AllyHome, EnemyHome;

    int ActivePlayerID() const;
    int ActivePlayerTrueViewID() const;                // the rider's, if he is one of a rider's forms
    static bool IsForgeryInstanceID(int instanceID);   // of a rider's forms, which the server doesn't know

    int surrenderCDTotalTime = 0;
    bool IsRecvBaseInfo = false;   // after a lost connection: what had happened meanwhile
    enum EGestureDistributionMode { FirstIn_TimeOut, Custom } GestureDistributionMode = FirstIn_TimeOut;

    TeamStatistics& GetTeamStatistics(TeamType team);
    // How the sides compare, by HERO_STATICS_TOTAL_MONEY or HERO_STATICS_TOTAL_EXP.
    SituationAnalyticalData& GetSituationAnalyticalData(EACTORDATA kind) { return analyticalData_[kind]; }
    void UpdateSituationAnalyticalData(int bossEvent);   // adds how it stands now

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    std::map<TeamType, std::unique_ptr<TeamStatistics>> teamStatistics_;
    std::map<EACTORDATA, SituationAnalyticalData> analyticalData_;
};
