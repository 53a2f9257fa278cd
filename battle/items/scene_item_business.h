#pragma once
#include "core/app/universe_parts.h"

struct ActorItemArgs;
struct BattleBag;
class DynamicCharacter;

// Fills and empties the bags of heroes and their pets as the server says.
class SceneItemBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnActorItem(const ActorItemArgs& args);
    void OnPetItem(const ActorItemArgs& args);
    void OnSyncItem(const ActorItemArgs& args);   // all that somebody has, after a lost connection
    void OnUse(const ActorItemArgs& args, const BattleBag& bag);
    static void OnBuyCD(const ActorItemArgs& args);
    DynamicCharacter* Owner(const ActorItemArgs& args) const;
};
