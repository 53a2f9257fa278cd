#pragma once
#include "battle/actors/charactor.h"
#include "core/app/universe_parts.h"
#include "lobby/records/battle_end_data.h"

class NoviceBehaviorPlayer;
namespace GameMsg {
struct BattleEndRewardResponse;
}

// Shows that the battle is over: by a tree for each kind of battle.
class BattleEndManager final : public BaseSceneBusiness {
    void OnStart() override;
    void OnReciveBattleInsEnd(const BattleInsEndArgs& end);
    Ref<NoviceBehaviorPlayer> player_;
};

// Keeps what the lobby gives for the battle, for the scene of results.
class BattleEndBusiness final : public BaseGameBusiness, public IActivePlayerEvent {
    void OnStart() override;
    void _OnActivePlayer(ActorRef current, ActorRef last) override;
    void _OnClientBattleEnd();
    void _OnLobbyEnd(const BattleEndReward& reward);
    void _OnLobbyEndMastery(const BattleEndMastery& mastery);
    void _OnLobbyEndHonor(const BattleEndHonorArgss& honors);
    void _OnLobbyEndScoreChest(const GameMsg::BattleEndRewardResponse& answer);
    void _OnLobbyEndLegionActive(const GameMsg::BattleEndRewardResponse& answer);
    bool setPath_ = false;   // it is known in which skin the player fights
};

// The scene of results.
class BattleResultBusiness final : public BaseGameBusiness {
    void OnStart() override;
    void OnEnd() override;
    void ShowBox();
};
