#pragma once
#include "core/app/universe_parts.h"

struct ActorItemArgs;
struct BattleBag;
class DynamicCharacter;

// Updates the bags of heroes and their pets from the server's messages.
class SceneItemBusiness final : public BaseSceneBusiness {
    using This = SceneItemBusiness;
    void OnStart() override;
    void OnActorItem(const ActorItemArgs& args);
    void OnPetItem(const ActorItemArgs& args);
    void OnSyncItem(const ActorItemArgs& args);   // an actor's complete bag, after a reconnect
    void OnUse(const ActorItemArgs& args, const BattleBag& bag);
    static void OnBuyCD(const ActorItemArgs& args);
    DynamicCharacter* Owner(const ActorItemArgs& args) const;
};
