/*
 * Builds the report that a player gets about a hero's death. OnDeath has to see deaths as they
 * happen, because Of relies on the recorded frames and ruins. Of goes through the hero's wounds
 * twice: backwards to choose and order the attackers, then forwards to add up the damage by type
 * and by source.
 */
#include "battleserver/death_details.h"
#include "protocol/messages/battle_damage.h"
#include <algorithm>
#include <ranges>

using namespace GameMsg;

namespace Combat {

void DeathDetails::OnDeath(const Unit& unit, int frame) {
    // A later death of the same hero replaces the frame of the earlier one.
    if (unit.IsHero()) diedAt_[unit.id] = frame;
    if (unit.Is(Kinds::buildings)) ruins_.insert(unit.id);
}

Ref<MsgKillPlayBack> DeathDetails::Of(const Unit& hero, const Battle& battle) const {
    const auto report = make<MsgKillPlayBack>();
    MsgKillPlayBack& answer = *report;
    answer.Action = MsgKillPlayBack::ACTION_RETURN;
    const auto died = diedAt_.find(hero.id);
    answer.DeathTime = std::uint32_t(died == diedAt_.end() ? 0 : died->second / second);
    // The attacker with the last hit comes first, then the others by damage: the player sees only three.
    // Clients have forgotten soldiers that have fallen, but keep the ruins of buildings.
    std::vector<std::pair<Id, int>> attackers;
    for (const Wound& wound : hero.own->wounds | std::views::reverse) {
        const Unit* const unit = battle.Find(wound.by);
        // Ruins and heroes, dead or alive, stay in the list; others must still exist and be alive.
        if (!ruins_.contains(wound.by) && (!unit || (!unit->IsHero() && !unit->IsAlive()))) continue;
        const auto known = std::ranges::find(attackers, wound.by, &std::pair<Id, int>::first);
        auto& attacker = known == attackers.end() ? attackers.emplace_back(wound.by, 0) : *known;
        attacker.second += wound.amount;
    }
    // Wounds by A 50, B 300, C 100 and A 20, in this order, give A 70, C 100, B 300 at first and
    // A, B, C after sorting. The killer is left out of the sorting, and equal damage keeps the
    // later attacker in front.
    if (attackers.size() > 1)
        std::ranges::stable_sort(attackers.begin() + 1, attackers.end(), std::greater(),
                                 &std::pair<Id, int>::second);
    for (const auto& [id, amount] : attackers) {
        auto& attacker = answer.AttackerList.emplace_back();
        attacker.AttackerId = id;
        attacker.Supply =
            answer.AttackerList.size() == 1 ? MsgKillPlayBack::SUPPLY_KILL : MsgKillPlayBack::SUPPLY_ASSIST;
        if (const Unit* const unit = battle.Find(id); unit && unit->IsHero())
            for (const BagItem& place : unit->own->bag)
                if (place.item) attacker.ItemIds.push_back(std::uint32_t(place.item->id));
    }
    // The totals include wounds by attackers left out above, so they can exceed the sum of the
    // listed damage.
    for (const Wound& wound : hero.own->wounds) {
        const SkillDamageType type =
            wound.type == SkillDamageType::None ? SkillDamageType::Magic : wound.type;
        std::uint32_t& total = type == SkillDamageType::Physic  ? answer.PhyDamage
                               : type == SkillDamageType::Magic ? answer.MagicDamage
                                                                : answer.RealDamage;
        total += std::uint32_t(wound.amount);
        for (auto& attacker : answer.AttackerList) {
            if (attacker.AttackerId != wound.by) continue;
            const bool isFromItem = IsItemSkill(wound.skill);
            const auto source = std::uint32_t(isFromItem ? ItemOfSkill(wound.skill) : wound.skill);
            const auto known =
                std::ranges::find(attacker.DamageList, source, &MsgKillPlayBack::DamageInfo::DamageSourceId);
            auto& damage = known == attacker.DamageList.end() ? attacker.DamageList.emplace_back() : *known;
            damage.DamageSourceId = source;
            damage.DamageSource =
                isFromItem ? MsgKillPlayBack::damageSource_item : MsgKillPlayBack::damageSource_skill;
            // Wounds from one source share an entry: their values add up, while the type is that
            // of the latest.
            damage.DamageType = std::uint32_t(type);
            damage.DamageValue += std::uint32_t(wound.amount);
        }
    }
    return report;
}
}   // namespace Combat
