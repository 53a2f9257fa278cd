#pragma once
#include "battle/actors/character.h"
#include "battle/world/team_statistics.h"
#include "lobby/records/trend.h"

// Team colors as spectators see them: the room's first side is blue, and fights as team B.
constexpr TeamType blueTeam = TeamB, redTeam = TeamA;

// Central data about the current battle: the player's role in it, the watched hero, and how the teams
// compare.
class BattleDataManager : public TDataSingleton<BattleDataManager> {
public:
    bool bIsInsStart() const { return T_InsStart.Value(); }   // the battle has started
    void SetbIsInsStart(bool start) { T_InsStart.SetValue(start); }
    TSimpleNotifier<bool> T_InsStart;

    int PlayerHeroID = 0, PlayerPetID = 0;   // the local player's own hero and pet
    TSimpleNotifierEnum<TeamType> PlayerTeam{TeamNone};
    TeamType EnemyTeam() const { return PlayerTeam.Value() == TeamA ? TeamB : TeamA; }
    // Team A sees the map turned by 180 degrees. These turn a direction on the screen into one on the map.
    bool IsMapTurned() const { return PlayerTeam.Value() == TeamA; }
    Vector2 ScreenToMap(const Vector2& way) const { return IsMapTurned() ? -way : way; }
    float ScreenToMapAngle(float degrees) const { return IsMapTurned() ? degrees + 180 : degrees; }
    bool IsReferee = false;       // the player only watches
    bool GrantsFavours = false;   // the battle server accepts cheats, because the player is alone on it
    bool MayLiftFog() const { return GrantsFavours || IsReferee; }
    bool SeesAll() const;   // the player may lift the fog, and has done so in the console

    ActivePlayerNotifier ActivePlayer;   // the hero that the player steers or watches
    ActivePetNotifier ActivePlayerPet;
    TSimpleNotifier<ActorRef> ViewPlayer;   // the actor that the camera follows
    ActorRef AllyShop, EnemyShop, AllyHome, EnemyHome;

    int ActivePlayerID() const;
    int ActivePlayerTrueViewID() const;   // the rider's id if the hero is one of a rider's forms
    // True for ids of a rider's forms, which the server doesn't know.
    static bool IsForgeryInstanceID(int instanceID);

    int surrenderCDTotalTime = 0;
    bool IsRecvBaseInfo = false;   // the state of the battle has arrived after a reconnect
    enum EGestureDistributionMode { FirstIn_TimeOut, Custom } GestureDistributionMode = FirstIn_TimeOut;

    TeamStatistics& GetTeamStatistics(TeamType team);
    // Difference between the teams over time, by HERO_STATICS_TOTAL_MONEY or HERO_STATICS_TOTAL_EXP.
    SituationAnalyticalData& GetSituationAnalyticalData(EACTORDATA kind) { return analyticalData_[kind]; }
    void UpdateSituationAnalyticalData(int bossEvent);   // appends the current difference

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    std::map<TeamType, std::unique_ptr<TeamStatistics>> teamStatistics_;
    std::map<EACTORDATA, SituationAnalyticalData> analyticalData_;
};
