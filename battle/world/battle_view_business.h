#pragma once
#include "battle/world/battle_record.h"

// Lets a player whose hero is dead watch one teammate after another.
class BattleViewBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnAllyHero(const std::vector<Ref<BattleRecordData>>& heroes);
    void OnChangeView();
    bool ChangeViewFixedTarget();   // returns false if no teammate is alive

    std::vector<int> allyHero_;   // hero ids
    Ref<DynamicCharacterDirector> director_;
    std::size_t curViewIndex_ = 0;   // the next teammate to watch
};
