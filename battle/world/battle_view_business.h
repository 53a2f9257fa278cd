#pragma once
#include "battle/world/battle_record.h"

// A player whose hero is dead looks at one teammate after the other.
class BattleViewBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnAllyHero(const std::vector<Ref<BattleRecordData>>& heroes);
    void OnChangeView();
    bool ChangeViewFixedTarget();   // false: none of them lives

    std::vector<int> allyHero_;   // their ids
    Ref<DynamicCharacterDirector> director_;
    std::size_t curViewIndex_ = 0;   // who is next
};
