#pragma once
#include "battle/actors/charactor_director.h"

// Makes actors of what the server announces. The player's own hero comes first, as everything depends on his
// side; whoever is announced before him waits.
class SceneDynamicCharactor : public BaseSceneBusiness {
protected:
    void OnStart() override;
    void OnEnd() override;

private:
    void OnActorCreated(const ActorCreateArgs& args);
    void CreateOwnHero(ActorCreateArgs args);
    void Create(ActorCreateArgs args);
    void InitActivePlayer(DynamicCharactor& hero);
    void OnRider(const ActorCreateArgs& args, DynamicCharactor& rider);
    void RaiseActorAliveState(int actorID, int parentID);

    DynamicCharactorDirector* director_ = nullptr;
    bool bActiveCreated_ = false;
    std::vector<ActorCreateArgs> cacheLst_;
    Subscriptions listening_;
};
