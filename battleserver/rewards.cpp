#include "battleserver/battle.h"
#include <algorithm>

// What the other side gets for a death.
namespace Combat {
namespace {
constexpr int near = 12000, lately = 10 * second, atOnce = 10 * second;
}

void Battle::Earn(Unit& hero, int gold, int experience, const Unit* from) {
    HeroPart& own = *hero.own;
    own.gold += gold;
    own.earned += gold;
    if (from && gold) audience_.OnGold(hero, gold, *from);
    own.experience += experience;
    for (int next; (next = NextLevel(hero.level)) && own.experience >= next;) {
        own.experience -= next;
        ++hero.level;
        ++own.points;
        UpdateNumbers(hero);
    }
}

void Battle::Reward(Unit& fallen, Unit* by) {
    const Rules& rules = world_.rules;
    std::vector<Unit*> around;   // enemy heroes nearby
    ForEachNear(units_, fallen.mover.at, near, Kinds::heroes, [&](Unit& unit) {
        if (unit.own && AreFoes(unit, fallen)) around.push_back(&unit);
    });
    Unit* const hero = by && by->own && AreFoes(*by, fallen) ? by : nullptr;
    // A unit that dies on its own counts as killed by the enemy's base.
    const auto slayerOf = [&] {
        if (by) return by->id;
        for (const auto& [id, unit] : units_)
            if (unit.kind == RoleType::EROLE_HOME && AreFoes(unit, fallen)) return id;
        return Id(0);
    };

    if (fallen.own) {
        Record& lost = fallen.own->record;
        ++lost.deaths;
        std::vector<Id> helpers;
        Unit* killer = hero;
        // If no hero dealt the last blow, the last hero to hurt the fallen one gets the kill.
        for (const Wound& wound : fallen.own->wounds) {
            Unit* const other = Get(wound.by);
            if (!other || !other->own || wound.frame < frame_ - lately || !AreFoes(*other, fallen)) continue;
            if (!hero) killer = other;
            if (!std::ranges::count(helpers, wound.by)) helpers.push_back(wound.by);
        }
        const int ended = std::exchange(lost.serial, 0);
        if (killer) std::erase(helpers, killer->id);
        for (const Id id : helpers) {
            Unit& helper = *Get(id);
            ++helper.own->record.assists;
            Earn(helper, rules.assistGold, 0, &fallen);
        }
        const int worth = (rules.killExperience.at(0) + rules.killExperience.at(1) * fallen.level) * 13 / 10;
        for (Unit* const unit : around) Earn(*unit, 0, worth / int(around.size()));
        const Id killed = fallen.id, slayer = killer ? killer->id : slayerOf();
        if (!killer) return audience_.OnKill(Audience::Plain, 0, slayer, killed, helpers);
        Earn(*killer, rules.killGold, 0, &fallen);
        RunesOnFall(*killer, fallen);
        Record& record = killer->own->record;
        ++record.kills;
        record.longestSerial = std::max(record.longestSerial, ++record.serial);
        record.once = frame_ - record.lastKill <= atOnce ? record.once + 1 : 1;
        record.mostOnce = std::max(record.mostOnce, record.once);
        record.lastKill = frame_;
        if (!std::exchange(firstBlood_, true))
            audience_.OnKill(Audience::FirstBlood, 0, slayer, killed, helpers);
        else if (record.once >= 2)
            audience_.OnKill(Audience::AtOnce, record.once, slayer, killed, helpers);
        else if (record.serial >= 3)
            audience_.OnKill(Audience::Serial, record.serial, slayer, killed, helpers);
        else
            audience_.OnKill(ended >= 3 ? Audience::ShutDown : Audience::Plain, 0, slayer, killed, helpers);
        int members = 0, alive = 0;
        for (const auto& [id, unit] : units_)
            if (unit.own && unit.camp == fallen.camp) ++members, alive += unit.IsAlive();
        if (members > 1 && !alive) audience_.OnKill(Audience::Ace, 0, slayer, killed, {});
        return;
    }

    if (hero) {   // before the client is told about the gold
        Record& record = hero->own->record;
        record.towers += fallen.Is(Kinds::towers);
        record.buildings += fallen.Is(Kinds::buildings);
        record.soldiers += fallen.Is(int(RoleType::EROLE_SOLIDER));
        record.wild += fallen.Is(Kinds::wild);
        record.smallBosses += fallen.kind == RoleType::EROLE_SMALL_BOSS;
        record.bosses += fallen.kind == RoleType::EROLE_BOSS;
    }
    const UnitRow& row = *fallen.row;
    if (fallen.Is(Kinds::towers)) {   // rewards the whole side
        for (auto& [id, unit] : units_)
            if (unit.own && AreFoes(unit, fallen)) Earn(unit, row.gold, row.experience, &fallen);
        audience_.OnKill(Audience::Building, 0, slayerOf(), fallen.id, {});
    } else
        for (Unit* const unit : around)
            Earn(*unit, unit == hero ? row.gold : row.gold * rules.lastHitShareNear / 100,
                 around.size() == 1 ? row.experience : row.experience * rules.sharedExperience / 100,
                 unit == hero ? &fallen : nullptr);
    if (fallen.Is(int(RoleType::EROLE_SOLIDER)))
        for (Unit* const unit : around)
            if (TriggerRune(*unit, RuneSkill::flotsam)) Earn(*unit, 2, 0);
    if (!hero) return;
    RunesOnFall(*hero, fallen);
    switch (fallen.kind) {
    case RoleType::EROLE_MONSTER_LEADER: AddState(*hero, EffectKind::redlegs, 10, 70'000, *hero, 0); break;
    case RoleType::EROLE_SMALL_BOSS:
        barrows_[std::size_t(hero->camp)] = 3;
        audience_.OnKill(Audience::SmallBoss, 0, hero->id, fallen.id, {});
        break;
    case RoleType::EROLE_BOSS:
        for (auto& [id, unit] : units_)
            if (unit.own && unit.camp == hero->camp && unit.IsAlive())
                AddState(unit, EffectKind::barnacle, 15, 120'000, *hero, 0);
        audience_.OnKill(Audience::Boss, 0, hero->id, fallen.id, {});
        break;
    default: break;
    }
}
}   // namespace Combat
