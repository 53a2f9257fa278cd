/*
 * Carries out the commands that players give their heroes. ExecuteCommand finds the hero and
 * either acts at once, on skills, items, cheats or computer control, or hands the order to
 * executor_. Learn and Enhance spend the hero's points on its skill slots and report each changed
 * slot to audience_. Several entries of own->skills can share one slot number, and the functions
 * here treat those as a group.
 */
#include "battleserver/battle.h"
#include <algorithm>

// Players' commands. OrderExecutor carries out those that take a while, such as to walk or to strike.
namespace Combat {
// True for a skill whose slot number also belongs to another entry that is enhanced and learned.
// The comparison of addresses keeps a learned enhanced form from counting as its own replacement.
bool Battle::IsReplaced(const Unit& hero, const SkillSlot& slot) {
    return std::ranges::any_of(hero.own->skills, [&](const SkillSlot& other) {
        return &other != &slot && other.skill->slot == slot.skill->slot && other.level &&
               other.skill->form == SkillForm::enhanced;
    });
}

// The meaning of `amount` depends on the cheat: a total of gold, a number of levels, a percentage,
// a switch (0 is off) or a group of creatures.
void Battle::ApplyCheat(Unit& hero, const Command& command) {
    HeroPart& own = *hero.own;
    int amount = command.amount;
    const EffectKind gift = amount == 1 ? EffectKind::redlegs : EffectKind::barnacle;
    // A percentage of `all`, at least 1: of 3000, amount 50 gives 1500, 0 gives 1 and 200 gives
    // 3000. The product has 64 bits so that it can't overflow. std::clamp needs `all` to be at
    // least 1, hence the check of maxMana below.
    const auto share = [&](int all) {
        return std::clamp(all * std::int64_t(amount) / 100, std::int64_t(1), std::int64_t(all));
    };
    switch (command.cheat) {
    // The amount is the wished total: with 500 gold and amount 2000, the difference passed on is
    // 1500.
    case Cheat::Money: return Earn(hero, amount - own.gold, 0);
    case Cheat::UpLevel:
        // Level and experience are read anew in each round. At the highest level
        // ExperienceForNextLevel gives 0, which ends the loop however many levels are left to add.
        for (int next; amount-- > 0 && (next = ExperienceForNextLevel(hero.level));)
            Earn(hero, 0, next - own.experience);
        return;
    case Cheat::Life:
        if (hero.IsAlive())
            hero.life = int(share(hero.now.maxLife));
        else
            hero.reviveFrame = frame_;
        return;
    case Cheat::Mana:
        if (hero.IsAlive() && hero.now.maxMana) hero.mana = int(share(hero.now.maxMana));
        return;
    case Cheat::God: own.isInvulnerable = amount; return;
    // Goes on to the next case, so cooldowns that are already running end at once too.
    case Cheat::NoCooldown: own.hasNoCooldowns = amount; [[fallthrough]];
    case Cheat::ClearCooldown:
        for (SkillSlot& slot : own.skills) {
            if (slot.level && slot.charges < slot.skill->charges) SetCharges(hero, slot, slot.skill->charges);
            if (slot.readyFrame <= frame_) continue;
            slot.readyFrame = frame_;
            audience_.OnCooldown(hero, slot.CurrentId(), 0);
        }
        return;
    case Cheat::Win: return GiveUp(1 - hero.camp);
    case Cheat::Lose: return GiveUp(hero.camp);
    // Skills with slot 0 keep their level, because Learn refuses them and they couldn't be learned
    // again.
    case Cheat::ResetLevel:
        for (SkillSlot& slot : own.skills)
            if (slot.skill->slot && slot.level) {
                // Told before the level is cleared, so that listeners still see the slot as it was
                // learned.
                audience_.OnSkillRemoved(hero, slot);
                slot.level = 0;
                slot.readyFrame = frame_;   // clients take it for a new one
            }
        hero.level = own.points = 1;
        own.experience = 0;
        return UpdateAttributes(hero);
    case Cheat::AddBuff: return rewards_.AddGift(hero, gift, hero);
    case Cheat::RemoveBuff: return EndStates(hero, gift);
    case Cheat::HoldWaves: wavesHeld_ = amount; return;
    case Cheat::ClearWaves:
        for (auto& [id, unit] : units_)
            if (unit.Is(EROLE_SOLIDER)) unit.expireFrame = frame_ + 1;
        return;
    case Cheat::RespawnWild:
        for (Den& den : dens_) {
            const bool isSmallBoss = den.row->type == EROLE_SMALL_BOSS,
                       isBigBoss = den.row->type == EROLE_BOSS;
            // Dens whose `next` is 0 are left alone.
            if (den.next && (amount == 3   ? isSmallBoss
                             : amount == 4 ? isBigBoss
                                           : !isSmallBoss && !isBigBoss))
                den.next = frame_;
        }
        return;
    case Cheat::Teleport:
        if (hero.IsAlive()) Teleport(hero, command.place);
        return;
    }
}

void Battle::ExecuteCommand(const Command& command) {
    Unit* const unit = Get(command.unit);
    // Only heroes may pass, as `own` is dereferenced right below.
    if (!unit || !unit->IsHero()) return;
    HeroPart& own = *unit->own;
    switch (command.kind) {
    case Command::Learn: return Learn(*unit, command.skill);
    case Command::Enhance: return Enhance(*unit, command.skill);
    case Command::Buy: return Buy(*unit, command.itemType);
    case Command::Sell: return shop_.Sell(*unit, command.item);
    case Command::Undo: return shop_.Undo(*unit);
    case Command::Cheat: return ApplyCheat(*unit, command);
    case Command::Use:
        if (unit->IsAlive() && !own.orders.AreLate(frame_)) UseItem(*unit, command.item, command.place);
        return;
    case Command::SetComputerControl:
        own.playedByComputer = command.playedByComputer;
        // After the first second, spending waits for 10 more: with 20 frames per second, frame 400
        // gives 600.
        own.spendsFromFrame = frame_ > second ? frame_ + 10 * second : 0;   // maybe just a bad connection
        own.isRetreating = false;
        own.orders = {};
        return Stop(*unit);
    case Command::SetLineBroken: return own.orders.SetLineBroken(command.isLineBroken, frame_);
    default: return executor_.TakeOrder(*unit, command);
    }
}

// ---- Skills

void Battle::Learn(Unit& hero, int id) {
    const SkillSlot* const requested = hero.own->FindSkill(id);
    if (!requested || !requested->skill->slot || hero.own->points < 1) return;
    const Skill& skill = *requested->skill;
    const std::size_t next = requested->level;
    // Learn can't give an enhanced form its first level; that takes Enhance. Afterwards it rises
    // together with the rest of its slot.
    const auto mustBeEnhanced = [](const SkillSlot& slot) {
        return slot.skill->form == SkillForm::enhanced && !slot.level;
    };
    // `next` counts from 0: with needsHeroLevel {1, 3, 5}, a skill at level 1 needs a hero of
    // level 3. A list that is too short blocks learning.
    if (requested->level >= skill.levels || mustBeEnhanced(*requested) ||
        next >= skill.needsHeroLevel.size() || hero.level < skill.needsHeroLevel[next])
        return;
    // One point pays for the whole slot, so this stays outside the loop.
    --hero.own->points;
    for (SkillSlot& slot : hero.own->skills) {   // all skills of the slot
        if (slot.skill->slot != skill.slot || mustBeEnhanced(slot)) continue;
        // Must be read before the level rises; 0 marks a skill that is new to the hero.
        const int previousId = slot.level ? slot.CurrentId() : 0;
        ++slot.level;
        audience_.OnSkillLearned(hero, slot, previousId);
        if (!previousId && slot.skill->charges) SetCharges(hero, slot, slot.skill->charges);
    }
}

// Costs a skill point; the enhanced form then replaces the normal one.
void Battle::Enhance(Unit& hero, int id) {
    const SkillSlot* const requested = hero.own->FindSkill(id);
    if (!requested || !requested->level || hero.own->points < 1 ||
        hero.level < content_.rules.heroes.enhanceLevel)
        return;
    for (SkillSlot& slot : hero.own->skills) {
        // If no unlearned enhanced form is found, the loop ends without taking a point.
        if (slot.skill->slot != requested->skill->slot || slot.skill->form != SkillForm::enhanced ||
            slot.level)
            continue;
        --hero.own->points;
        slot.level = requested->level;
        audience_.OnSkillEnhanced(hero, slot, *requested);
        return;
    }
}

int Battle::ExperienceForNextLevel(int level) const {
    const Rules::Heroes& rules = content_.rules.heroes;
    // With nextLevel {100, 50}, level 3 needs 100 + 50 * 2 = 200. A list with fewer than two
    // numbers makes at() throw.
    return level >= rules.maxLevel ? 0 : rules.nextLevel.at(0) + rules.nextLevel.at(1) * (level - 1);
}
}   // namespace Combat
