#pragma once
#include "battle/effects/number_effects.h"
#include "core/panels/panel.h"
#include <map>

namespace GameUI {
// Shows the numbers that float over actors: damage, healing, gold. Use NumberEffectHelper to show one.
// PlayNumberEffectMix adds up numbers of the same kind, attacker and victim within a frame.
class BattleNumberEffectPanel final : public UIPanelBusinessBase {
protected:
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    using Type = GameUtil::NumberEffectType;
    using Entity = Ref<GameUtil::NumberEffectEntity>;
    void OnNumberEffect(const GameUtil::NumberEffectArgs& args);
    void PlayNumber(const GameUtil::NumberEffectInfo& info);
    Entity GetEntity(Type type);

    Ctl<UIComponent> root{this, "Root"}, set_{this, "NumberEffectSet"};
    std::map<Type, Entity> templates_;
    std::map<Type, std::vector<Entity>> idle_;
    std::vector<Entity> running_;
    std::vector<GameUtil::NumberEffectInfo> pending_;   // collected in this frame
};
}   // namespace GameUI
