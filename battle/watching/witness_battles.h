#pragma once
#include "base/notifier.h"
#include "battle/watching/watch_data.h"
#include "core/app/universe_parts.h"

// Kinds of battles to watch, by their players.
enum EWitnessBattleFlag { Unknown = 0, God = 1, Friend = 2, Team = 4, Person = 8 };
enum class EWitnessBattleSign { Hot, Seven };

// A battle that can be watched.
struct WitnessBattle {
    EWitnessBattleSign sign{};
    int id = 0;
    std::string url, player;   // player: the most famous one
    int flag = 0;              // EWitnessBattleFlag
    int heroId = 0, skinId = 0, lookCount = 0;
    bool isLiveRadio = true;   // false: a recording
};

struct WitnessBattleShowReqArgs {   // WITNESS_BATTLE_SHOW_REQ
    int showFlag = Unknown;
    bool isLiveRadio = true;
};

struct WitnessBattleShowRespArgs : WitnessBattleShowReqArgs {   // WITNESS_BATTLE_SHOW_RESP
    std::vector<WitnessBattle> witnessBattleList;
};

// The battles that can be watched, and the one being watched.
class WitnessBattleManager : public TDataSingleton<WitnessBattleManager>, public IClear {
public:
    std::map<int, WitnessBattle> AllWitnessBattle;   // by id
    TSimpleNotifier<Ref<PlayBattleData>> WatchData;

    void AddWitnessBattle(const WitnessBattle& battle) { AllWitnessBattle[battle.id] = battle; }
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }
};

// Sends the list to the panels, and takes the player to a battle.
class WitnessBattleBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnShowRequest(const WitnessBattleShowReqArgs& request);
    void OnPlay(const Ports::PlayBattleData& request);
};
