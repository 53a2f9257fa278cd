/*
 * Shows floating numbers with a pool of UI entities. Number events only fill pending_, where mixed
 * ones are added up; OnLateUpdate then plays what the frame has collected. GetEntity takes an
 * entity from idle_ or clones a template, running_ holds it while it plays, and OnUpdate returns
 * it to idle_ afterwards.
 */
#include "battle/effects/battle_number_effect_panel.h"
#include "battle/actors/character_helper.h"
#include "battle/effects/events.h"

using namespace GameUI;
using namespace GameUtil;

void BattleNumberEffectPanel::OnInit(UIPanel&) {
    const auto* const set = set_ ? set_->Owner().Get<UINumberEffectSet>() : nullptr;
    for (int i = 0; set && i < set->Count(); ++i) {
        const Entity entity = set->Get(i);
        // Templates stay hidden and are only cloned. One clone of each type is made here, so that
        // the first number needn't wait for it.
        entity->SetActive(false);
        templates_[entity->EffectType()] = entity;
        if (const Entity first = GetEntity(entity->EffectType()))
            idle_[entity->EffectType()].push_back(first);
    }
}

void BattleNumberEffectPanel::OnShow() {
    Listen<&BattleNumberEffectPanel::OnNumberEffect>(LevelEventDefine::MSG_NUMBER_EFFECT);
}

void BattleNumberEffectPanel::OnNumberEffect(const NumberEffectArgs& args) {
    if (args.action == NumberEffectMode::Mix)
        for (NumberEffectInfo& info : pending_)
            if (info.from == args.from && info.to == args.to && info.type == args.type) {
                // Hits of 50 and 60 by the same attacker become one entry of 110. Another
                // attacker, victim or type gets its own entry.
                info.power += args.power;
                return;
            }
    pending_.push_back(args);
}

void BattleNumberEffectPanel::OnLateUpdate() {
    for (const NumberEffectInfo& info : pending_) PlayNumber(info);
    pending_.clear();
}

void BattleNumberEffectPanel::PlayNumber(const NumberEffectInfo& info) {
    const Entity entity = GetEntity(info.type);
    if (!entity) return;
    const bool isGold = info.type == Type::Gold || info.type == Type::BigGold;
    const char* const pattern = isGold ? "+{0}$" : info.type == Type::Heal ? "+{0}" : "{0}";
    if (isGold && info.actor) Post3DSoundEvent(*info.actor, "pvpAwardMoney", false, false, 2);
    for (const Entity& older : running_) older->GiveWay(info.actor);   // so that quick hits can be read
    // Damage is positive and healing negative, so the sign is turned: 110 shows as "-110", healing
    // of -35 as "+35". Gold keeps its sign.
    entity->Play(info.actor, info.dummy, Format(pattern, isGold ? info.power : -info.power));
    running_.push_back(entity);
}

// Null if the type has no template or the clone has no NumberEffectEntity; PlayNumber then shows
// nothing.
Ref<NumberEffectEntity> BattleNumberEffectPanel::GetEntity(Type type) {
    if (auto& idle = idle_[type]; !idle.empty()) {
        const Entity entity = idle.back();
        idle.pop_back();
        return entity;
    }
    const auto pattern = templates_.find(type);
    if (pattern == templates_.end()) {
        GameLogging::Error("Battle numbers of type {0} have no template; not shown",
                           PrintField(shapeOf<Type>, &type));
        return nullptr;
    }
    const Ref<UIComponent> control = UIComponent::CloneUiComponent(&pattern->second->Owner());
    if (control && root) root->AddChild(control.get(), "");
    return dynamic_cast<NumberEffectEntity*>(control.get());
}

void BattleNumberEffectPanel::OnUpdate() {
    std::erase_if(running_, [this](const Entity& entity) {
        if (entity->IsPlaying()) return false;
        // Stopped before it goes back to the list of its own type, as GetEntity may hand it out
        // again at once.
        entity->Stop();
        idle_[entity->EffectType()].push_back(entity);
        return true;
    });
}
