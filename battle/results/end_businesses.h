#pragma once
#include "battle/actors/character.h"
#include "core/app/universe_parts.h"
#include "lobby/records/battle_end_data.h"

class NoviceBehaviorPlayer;
namespace GameMsg {
struct BattleEndRewardResponse;
}

// Shows the end of the battle, with a behavior tree for each kind of battle.
class BattleEndManager final : public BaseSceneBusiness {
    void OnStart() override;
    void OnReceiveBattleInsEnd(const BattleInsEndArgs& end);
    Ref<NoviceBehaviorPlayer> player_;
};

// Stores the lobby's rewards for the battle, for the results scene.
class BattleEndBusiness final : public BaseGameBusiness, public IActivePlayerEvent {
    void OnStart() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;
    void OnClientBattleOver();
    void OnLobbyEnd(const BattleEndReward& reward);
    void OnLobbyEndMastery(const BattleEndMastery& mastery);
    void OnLobbyEndHonor(const BattleEndHonorArgss& honors);
    void OnLobbyEndScoreChest(const GameMsg::BattleEndRewardResponse& answer);
    void OnLobbyEndLegionActive(const GameMsg::BattleEndRewardResponse& answer);
    bool isSkinKnown_ = false;   // that of the player's hero
};

// Runs the results scene.
class BattleResultBusiness final : public BaseGameBusiness {
    void OnStart() override;
    void OnEnd() override;
    void ShowBox();
};
