/*
 * Hands out what a death brings: gold, experience, statistics, rune effects, gifts and the news
 * for the audience. ForHero() settles the death of a hero and goes on to CountKill() only if some
 * hero gets the kill; ForUnit() settles the other deaths. Both look for enemy heroes nearby, pay
 * them through battle_.Earn() and let runes_ react for the killer. The fallen unit is read until
 * the end, so it has to outlive the call. Between two deaths only hadFirstBlood_ is remembered
 * here; the counts live in the heroes.
 */
#include "battleserver/battle.h"
#include <algorithm>

namespace Combat {
namespace {
constexpr int multiKillFrames = 10 * second;

// The heroes near a fallen enemy, who learn from its death.
std::vector<Unit*> HeroesAround(std::map<Id, Unit>& units, const Unit& fallen, int range) {
    // The pointers lead into the units map, so they hold only until their unit is erased.
    std::vector<Unit*> around;
    ForEachNear(units, fallen.mover.at, range, Kinds::heroes, [&](Unit& unit) {
        if (unit.IsHero() && AreFoes(unit, fallen)) around.push_back(&unit);
    });
    return around;
}

// Who is said to have killed it. If it died on its own, that is the enemy's base.
Id CreditedKiller(const std::map<Id, Unit>& units, const Unit& fallen, const Unit* attacker) {
    if (attacker) return attacker->id;
    for (const auto& [id, unit] : units)
        if (unit.kind == EROLE_HOME && AreFoes(unit, fallen)) return id;
    return 0;
}
}   // namespace

void Rewards::ForHero(Unit& fallen, Unit* attacker) {
    const Rules::Rewards& rewards = battle_.GetContent().rules.rewards;
    HeroStatistics& statistics = fallen.own->statistics;
    ++statistics.deaths;
    const int endedStreak = std::exchange(statistics.streak, 0);
    // If no hero dealt the last blow, the last hero to hurt the fallen one gets the kill.
    const bool byHero = attacker && attacker->IsHero() && AreFoes(*attacker, fallen);
    Unit* killer = byHero ? attacker : nullptr;
    std::vector<Id> helpers;
    // Wounds by units that are gone, by non-heroes or from before the last assistSeconds are
    // passed over. One exactly at the limit still counts: with 10 seconds, that is a wound 10 *
    // second frames old.
    for (const Wound& wound : fallen.own->wounds) {
        const auto found = units_.find(wound.by);
        if (found == units_.end()) continue;
        Unit& other = found->second;
        if (!other.IsHero() || wound.frame < battle_.Frame() - rewards.assistSeconds * second ||
            !AreFoes(other, fallen))
            continue;
        // Each later match overwrites the one before, so the last matching wound in the list
        // decides.
        if (!byHero) killer = &other;
        if (!std::ranges::count(helpers, wound.by)) helpers.push_back(wound.by);
    }
    // The killer is paid as killer below and must not get the assist gold as well.
    if (killer) std::erase(helpers, killer->id);
    for (const Id id : helpers) {
        Unit& helper = units_.at(id);
        ++helper.own->statistics.assists;
        battle_.Earn(helper, rewards.assistGold, 0, &fallen);
    }
    const std::vector<Unit*> around = HeroesAround(units_, fallen, rewards.nearMm);
    // Grows with the level and is split evenly: 100 plus 20 per level gives 200 at level 5, and
    // three heroes nearby get 200 / 3 = 66 each. With nobody nearby the loop doesn't run, so
    // nothing is divided by zero.
    const int experience = rewards.killExperience.at(0) + rewards.killExperience.at(1) * fallen.level;
    for (Unit* const unit : around) battle_.Earn(*unit, 0, experience / int(around.size()));
    if (!killer)
        return audience_.OnKill(
            {.killer = CreditedKiller(units_, fallen, attacker), .victim = fallen.id, .helpers = helpers});
    battle_.Earn(*killer, rewards.killGold, 0, &fallen);
    runes_.OnKill(*killer, fallen);
    CountKill(*killer, fallen, endedStreak, helpers);
}

void Rewards::CountKill(Unit& killer, const Unit& fallen, int endedStreak, const std::vector<Id>& helpers) {
    HeroStatistics& statistics = killer.own->statistics;
    ++statistics.kills;
    statistics.longestStreak = std::max(statistics.longestStreak, ++statistics.streak);
    // The window starts anew with each kill: kills at 0, 8 and 16 seconds count 1, 2 and 3,
    // although the last is more than 10 seconds after the first. After a longer pause the count is
    // 1 again.
    statistics.multiKill =
        battle_.Frame() - statistics.lastKillFrame <= multiKillFrames ? statistics.multiKill + 1 : 1;
    statistics.largestMultiKill = std::max(statistics.largestMultiKill, statistics.multiKill);
    statistics.lastKillFrame = battle_.Frame();
    const auto announce = [&](Audience::KillKind kind, int count = 0) {
        audience_.OnKill({kind, count, killer.id, fallen.id, helpers});
    };
    // The first case that fits is announced, and only that one. exchange() sets the flag and
    // returns its old value, so the first kill of the battle is first blood whatever else it might
    // be.
    if (!std::exchange(hadFirstBlood_, true))
        announce(Audience::FirstBlood);
    else if (statistics.multiKill >= 2)
        announce(Audience::MultiKill, statistics.multiKill);
    else if (statistics.streak >= 3)
        announce(Audience::Streak, statistics.streak);
    else
        announce(endedStreak >= 3 ? Audience::ShutDown : Audience::Plain);
    int members = 0, alive = 0;
    for (const auto& [id, unit] : units_)
        if (unit.IsHero() && unit.camp == fallen.camp) {
            ++members;
            alive += unit.IsAlive();
        }
    // A side of one hero is left out, or each kill in a duel would be announced like this.
    if (members > 1 && !alive)
        audience_.OnKill({.kind = Audience::Ace, .killer = killer.id, .victim = fallen.id});
}

void Rewards::AddGift(Unit& hero, EffectKind gift, const Unit& from) {
    const Rules::Gifts& gifts = battle_.GetContent().rules.gifts;
    if (gift == EffectKind::redlegs)
        battle_.AddState(hero, gift, gifts.redlegsSpeedPercent, gifts.redlegsSeconds * 1000, from);
    else
        battle_.AddState(hero, gift, gifts.barnacleDamagePercent, gifts.barnacleSeconds * 1000, from);
}

void Rewards::ForUnit(const Unit& fallen, Unit* attacker) {
    const Rules::Rewards& rewards = battle_.GetContent().rules.rewards;
    const UnitRow& row = *fallen.row;
    const std::vector<Unit*> around = HeroesAround(units_, fallen, rewards.nearMm);
    // Null if a soldier, a building or nobody struck last. Then the statistics, the kill runes and
    // the gifts are skipped, but the heroes nearby are still paid.
    Unit* const hero = attacker && attacker->IsHero() && AreFoes(*attacker, fallen) ? attacker : nullptr;
    if (hero) {
        HeroStatistics& statistics = hero->own->statistics;
        statistics.towers += fallen.Is(Kinds::towers);
        statistics.buildings += fallen.Is(Kinds::buildings);
        statistics.soldiers += fallen.Is(EROLE_SOLIDER);
        statistics.wild += fallen.Is(Kinds::wild);
        statistics.smallBosses += fallen.kind == EROLE_SMALL_BOSS;
        statistics.bosses += fallen.kind == EROLE_BOSS;
    }
    if (fallen.Is(Kinds::towers)) {   // rewards the whole side
        for (auto& [id, unit] : units_)
            if (unit.IsHero() && AreFoes(unit, fallen)) battle_.Earn(unit, row.gold, row.experience, &fallen);
        audience_.OnKill({.kind = Audience::Building,
                          .killer = CreditedKiller(units_, fallen, attacker),
                          .victim = fallen.id});
    } else
        for (Unit* const unit : around)
            battle_.Earn(*unit, unit == hero ? row.gold : row.gold * rewards.nearGoldPercent / 100,
                         around.size() == 1 ? row.experience
                                            : row.experience * rewards.sharedExperiencePercent / 100,
                         unit == hero ? &fallen : nullptr);
    // Trigger() starts the cooldown, so a hero nearby gets this extra gold for one soldier and
    // then has to wait, whoever killed it.
    if (fallen.Is(EROLE_SOLIDER))
        for (Unit* const unit : around)
            if (const RunePower* const flotsam = runes_.Trigger(*unit, RuneSkillId::flotsam))
                battle_.Earn(*unit, flotsam->base, 0);
    if (!hero) return;
    runes_.OnKill(*hero, fallen);
    switch (fallen.kind) {
    case EROLE_MONSTER_LEADER: AddGift(*hero, EffectKind::redlegs, *hero); break;
    case EROLE_SMALL_BOSS:
        battle_.AddBarrows(hero->camp);
        audience_.OnKill({.kind = Audience::SmallBoss, .killer = hero->id, .victim = fallen.id});
        break;
    case EROLE_BOSS:
        // The gift goes to the living heroes of the killer's side, wherever they are.
        for (auto& [id, unit] : units_)
            if (unit.IsHero() && unit.camp == hero->camp && unit.IsAlive())
                AddGift(unit, EffectKind::barnacle, *hero);
        audience_.OnKill({.kind = Audience::Boss, .killer = hero->id, .victim = fallen.id});
        break;
    default: break;
    }
}
}   // namespace Combat
