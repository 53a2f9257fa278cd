#pragma once
#include "battle/actors/character_director.h"

// Creates the actors that the server announces. The player's own hero comes first, as everything depends on
// its team; others wait until then.
class SceneDynamicCharacter : public BaseSceneBusiness {
protected:
    void OnStart() override;
    void OnEnd() override;

private:
    void OnActorCreated(const ActorCreateArgs& args);
    void CreateOwnHero(ActorCreateArgs args);
    void Create(ActorCreateArgs args);
    void InitActivePlayer(DynamicCharacter& hero);
    void OnRider(const ActorCreateArgs& args, DynamicCharacter& rider);
    void RaiseActorAliveState(int actorID, int parentID);

    DynamicCharacterDirector* director_ = nullptr;
    bool ownHeroCreated_ = false;
    std::vector<ActorCreateArgs> cacheLst_;
    Subscriptions listening_;
};
