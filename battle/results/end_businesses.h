#pragma once
#include "battle/actors/character.h"
#include "core/app/universe_parts.h"
#include "lobby/records/battle_end_data.h"

class NoviceBehaviorPlayer;
namespace GameMsg {
struct BattleEndRewardResponse;
}

// Shows that the battle is over: by a tree for each kind of battle.
class BattleEndManager final : public BaseSceneBusiness {
    void OnStart() override;
    void OnReceiveBattleInsEnd(const BattleInsEndArgs& end);
    Ref<NoviceBehaviorPlayer> player_;
};

// Keeps what the lobby gives for the battle, for the scene of results.
class BattleEndBusiness final : public BaseGameBusiness, public IActivePlayerEvent {
    void OnStart() override;
    void OnActivePlayerChange(ActorRef current, ActorRef last) override;
    void OnClientBattleOver();
    void OnLobbyEnd(const BattleEndReward& reward);
    void OnLobbyEndMastery(const BattleEndMastery& mastery);
    void OnLobbyEndHonor(const BattleEndHonorArgss& honors);
    void OnLobbyEndScoreChest(const GameMsg::BattleEndRewardResponse& answer);
    void OnLobbyEndLegionActive(const GameMsg::BattleEndRewardResponse& answer);
    bool setPath_ = false;   // it is known in which skin the player fights
};

// The scene of results.
class BattleResultBusiness final : public BaseGameBusiness {
    void OnStart() override;
    void OnEnd() override;
    void ShowBox();
};
