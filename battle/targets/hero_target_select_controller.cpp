/*
 * Answers target requests by writing an actor into one of the hero's target slots, and drops a
 * current target that no longer holds. Search events and attack buttons meet in OnTargetSearch,
 * which describes the request in a Search taken from the skill. SearchByMask passes it to Find,
 * which gathers candidates and ranks them, and then fills the slot even when nothing was found.
 * Callers therefore read the slot after the call. Apart from requests, each update checks whether
 * the hero may keep its current target.
 */
#include "battle/targets/hero_target_select_controller.h"
#include "base/game_time.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/items/battle_bag.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/control/joystick_move_controller.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/targets/events.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/events.h"

namespace Event = LevelEventDefine;
using Slot = TargetSearchArgs;

static const SettingConfig& Settings() { return SettingMgr::Instance().CurrentSetting(); }
// Every setting other than Nearest counts as a choice by health.
static bool ChoosesByHealth() { return Settings().TargetSearchType.Value() != SearchType::Nearest; }

void HeroTargetSelectController::OnEnable() {
    Listen<&This::OnTargetSearch>(Event::ELE_ACTOR_ENEMY_SEARCH);
    ListenTo<&This::OnJoystickAttack>(listening_, this, Event::ELE_JOYSTICK_ATTACK);
    Actor().Alive.AddListener(listening_.listener(this));
}

void HeroTargetSelectController::OnDisabled() { heroes_ = soldiers_ = {}; }

Ref<HeroSkillModel> HeroTargetSelectController::Attack() const {
    return ActorSkillHelper::GetSkill(Actor(), SK_ATTACK, false);
}

// ---- Candidates

bool HeroTargetSelectController::Fits(const Search& search, const DynamicCharacter& actor, int roles,
                                      bool wantsEnemies) const {
    // The comparison of IsAlly with wantsEnemies passes actors of the wanted side only: an ally
    // passes when wantsEnemies is false, an enemy when it is true.
    return CanSelect(actor) && &actor != &Actor() && actor.Is(roles) && actor.IsAlly() != wantsEnemies &&
           search.skill->SelectTargetStateExist(actor);
}

HeroTargetSelectController::Candidates HeroTargetSelectController::Collect(const Search& search, int roles,
                                                                           bool wantsEnemies) const {
    // The first matching row decides the group, so the order matters for an actor with several
    // role bits. An actor that matches no row is left out.
    static constexpr std::pair<int, Group> groups[] = {
        {EROLE_HEROS, Heroes},       {EROLE_SOLIDERS, Soldiers}, {EROLE_EYE | EROLE_EYE_TRUE, Chests},
        {EROLE_BUILDING, Buildings}, {EROLE_BEAST, Monsters},    {EROLE_SUMMON_BOOM, Chests}};
    Candidates found;
    const float range = search.skill->SearchRange();
    Director().ForEach(roles, [&](DynamicCharacter& actor) {
        if (!actor.ScreenVisible.Value() || !Fits(search, actor, roles, wantsEnemies)) return;
        const float distance = DistanceSquare(Actor(), actor);
        const auto group = std::ranges::find_if(groups, [&](const auto& g) { return actor.Is(g.first); });
        // An actor is kept if it is within either range, but this flag puts it in the first or
        // second tier. With a lock range of 6 and a search range of 8, a squared distance of 49
        // exceeds 36 but not 64: kept, second tier.
        const bool isInLockRange = distance <= search.lockRange * search.lockRange;
        if (group != std::end(groups) && (isInLockRange || distance <= range * range))
            found.push_back({&actor, group->second, distance, isInLockRange});
    });
    return found;
}

HeroTargetSelectController::Candidates
HeroTargetSelectController::CollectBuildings(const Search& search) const {
    Candidates found;
    const float range = search.skill->SearchRange();
    // Unlike Collect, this ignores the skill's role masks and state condition as well as screen
    // visibility, so a tower outside the screen can be found.
    Director().ForEach(EROLE_TOWER | EROLE_HOME | EROLE_CAMP, [&](DynamicCharacter& actor) {
        const float distance = DistanceSquare(Actor(), actor);
        if (CanEnemySelect(actor) && distance <= range * range)
            found.push_back({&actor, Buildings, distance, distance <= search.lockRange * search.lockRange});
    });
    return found;
}

// ---- Selection

ActorRef HeroTargetSelectController::Choose(const Candidates& candidates, Groups groups, bool weakest) {
    // Without weakest, every life counts as 0 and distance alone decides. Take life 300 at squared
    // distance 25 and life 200 at 36: weakest picks the second, otherwise the first wins.
    const auto life = [&](const Candidate& candidate) {
        return weakest ? candidate.actor->Value(HERO_CURR_HP) : 0;
    };
    for (const bool isInLockRange : {true, false})
        for (const int group : groups) {
            const Candidate* best = nullptr;
            // The strict comparison keeps the earlier candidate when both life and distance are
            // equal.
            for (const Candidate& candidate : candidates)
                if (candidate.isInLockRange == isInLockRange && candidate.group & group &&
                    (!best ||
                     std::pair(life(candidate), candidate.distance) < std::pair(life(*best), best->distance)))
                    best = &candidate;
            if (best) return best->actor;
        }
    return nullptr;
}

// Chooses a new target each time; when there is none left, repeats the previous ones in the same order.
ActorRef HeroTargetSelectController::ChooseNext(const Search& search, Candidates candidates, Groups groups,
                                                ChosenTargets& chosen) {
    const auto wasChosen = [&](const Candidate& candidate) {
        return std::ranges::find(chosen.actors, candidate.actor) != chosen.actors.end();
    };
    // Works on this method's own copy of the list, which leaves only actors not chosen since the
    // last reset.
    std::erase_if(candidates, wasChosen);
    if (const ActorRef found = Choose(candidates, groups, ChoosesByHealth())) {
        chosen.actors.push_back(found);
        chosen.next = 0;
        return found;
    }
    // Before repeating, forget actors that can no longer be selected, are out of range or are in
    // an unsuitable state. This shifts the positions, and the remainder below keeps the index
    // valid.
    std::erase_if(chosen.actors, [&](const ActorRef& actor) {
        return !actor || !CanSelect(*actor) || !search.skill->IsInSearchRange(actor.get()) ||
               !search.skill->SelectTargetStateExist(*actor);
    });
    if (chosen.actors.empty()) return nullptr;
    // With heroes A, B and C, three presses choose each once in order of rank; the next ones give
    // index 0, 1, 2 and 0 again. A newcomer is chosen first and sets the index back to 0.
    return chosen.actors[chosen.next++ % chosen.actors.size()];
}

// The team's own tower or ward that is closest to the position.
ActorRef HeroTargetSelectController::FindAt(const Search& search) const {
    ActorRef found;
    // The limit starts at the skill's own radius and shrinks with each closer find. Without a
    // level model it is 0, and since no distance is below 0, nothing is found.
    float bestDistance = search.skill->LevelModel ? search.skill->LevelModel->RangeAngle : 0;
    Director().ForEach(EROLE_TOWER | EROLE_EYE | EROLE_EYE_TRUE, [&](DynamicCharacter& actor) {
        // Only x and z count, so a difference in height doesn't make a tower seem farther away.
        const Vector3 way = actor.Position() - search.place;
        const float distance = Vector2(way.x, way.z).Length();
        if (!actor.IsAlly() || !actor.Alive.Value() || distance >= bestDistance) return;
        bestDistance = distance;
        found = &actor;
    });
    return found;
}

ActorRef HeroTargetSelectController::SearchBoss() const {
    const Ref<HeroSkillModel> attack = Attack();
    ActorRef found;
    // Squared, to match DistanceSquare. A hero without an attack gets 0 and so finds no boss.
    float bestDistance = attack ? attack->SearchRange() * attack->SearchRange() : 0;
    Director().ForEach(EROLE_SMALL_BOSS | EROLE_BOSS, [&](DynamicCharacter& boss) {
        const float distance = DistanceSquare(Actor(), boss);
        if (!boss.ScreenVisible.Value() || !CanSelect(boss) || distance >= bestDistance) return;
        bestDistance = distance;
        found = &boss;
    });
    return found;
}

// The current target, or the best one. Attacks keep their target; skills prefer the selected hero, then a
// hero within reach.
ActorRef HeroTargetSelectController::FindSmart(const Search& search, const Candidates& candidates, int roles,
                                               bool wantsEnemies) const {
    const ActorRef current = Actor().CurrentTarget.Value();
    const bool fits = current && Fits(search, *current, roles, wantsEnemies);
    // A skill keeps a fitting current target if it is a hero, even out of attack range, or if it
    // is anything else within attack range. Only otherwise does it look for a hero in reach.
    if (search.skill->Type != SK_ATTACK &&
        !(fits && (current->Is(EROLE_HEROS) || search.skill->IsInAttackRange(current.get())))) {
        Candidates reached = candidates;
        std::erase_if(reached, [&](const Candidate& candidate) {
            return !search.skill->IsInAttackRange(candidate.actor.get());
        });
        if (const ActorRef hero = Choose(reached, {Heroes}, ChoosesByHealth())) return hero;
    }
    // With no hero in reach, a skill still returns to a fitting current target, even one beyond
    // its attack range.
    return fits ? current
                : Choose(candidates, {Heroes, Soldiers | Buildings, Monsters, Chests}, ChoosesByHealth());
}

ActorRef HeroTargetSelectController::Find(Search& search, int roles, bool wantsEnemies) {
    static constexpr int units = Soldiers | Buildings;
    const auto collect = [&] { return Collect(search, roles, wantsEnemies); };
    switch (search.type) {
    case SearchType::Smart: return FindSmart(search, collect(), roles, wantsEnemies);
    case SearchType::Nearest: return Choose(collect(), {Heroes, units, Monsters, Chests}, false);
    case SearchType::BloodFirst: return Choose(collect(), {Heroes, units, Monsters, Chests}, true);
    case SearchType::LastHitSolider: return Choose(collect(), {Chests, Soldiers, Monsters, Buildings}, true);
    case SearchType::HitTower: {
        const ActorRef tower = Choose(CollectBuildings(search), {Buildings}, ChoosesByHealth());
        // Raised on every tower search, also with false, so that listeners learn when no tower is
        // in range anymore.
        Raise(UILogicEventDefine::UILogicEvent_Battle_CloserTower, bool(tower));
        return tower;
    }
    case SearchType::SwitchHero: return ChooseNext(search, collect(), {Heroes}, heroes_);
    case SearchType::SwitchSolider:
        return ChooseNext(search, collect(), {Chests, units, Monsters}, soldiers_);
    case SearchType::Discipline:
    case SearchType::NearestInAttackRange: {
        // Must be set before collect runs, because Collect marks candidates by this value. The
        // mark then means "within the skill's RangeLength", and those known only from the wider
        // search range are removed.
        search.lockRange = search.skill->RangeLength;
        Candidates within = collect();
        std::erase_if(within, [](const Candidate& candidate) { return !candidate.isInLockRange; });
        return search.type == SearchType::Discipline
                   ? Choose(within, {Heroes, Monsters, Soldiers, Buildings}, false)
                   : Choose(within, {Chests}, false);
    }
    case SearchType::PositionNearest: return FindAt(search);
    default: return nullptr;
    }
}

void HeroTargetSelectController::SetSelectTarget(const ActorRef& actor, Slot::SearchTargetType slot) {
    switch (slot) {
    case Slot::CurrentTarget: return ChangeCurrentTarget(Actor(), actor);
    case Slot::LastTarget: return Actor().LastHitTarget.SetValue(actor);
    case Slot::PreSelect: Actor().PreSelectTarget = actor; return;
    case Slot::None: return;
    }
}

bool HeroTargetSelectController::SearchByMask(Search& search, int roles, bool wantsEnemies) {
    const ActorRef found = Find(search, roles, wantsEnemies);
    // An empty result is written too; otherwise a caller would read the target of an earlier
    // search.
    SetSelectTarget(found, search.slot);
    const bool switchesHero = search.type == SearchType::SwitchHero;
    if (!switchesHero && search.type != SearchType::SwitchSolider) return bool(found);

    constexpr int resetAfterMs = 5000;   // since the last press
    ChosenTargets& chosen = switchesHero ? heroes_ : soldiers_;
    ITimerUtil& timers = Actor().Core->Timer();
    // Each press restarts the wait: after presses at 0 and 4 seconds, the list is forgotten at 9
    // seconds. Without removing the old timer, it would be forgotten at 5.
    if (chosen.resetTimer) timers.RemoveTimer(chosen.resetTimer);
    chosen.resetTimer = switchesHero
                            ? timers.AddTimer(resetAfterMs, listening_.bind<&This::ForgetHeroes>(this))
                            : timers.AddTimer(resetAfterMs, listening_.bind<&This::ForgetSoldiers>(this));
    // Switching also attacks at once. The slot is already filled at this point, so the attack and
    // the current target agree.
    if (const Ref<HeroSkillModel> attack = Attack(); found && attack)
        ActorSkillHelper::SendAttack(Actor(), found.get(), attack->SkillID.Value());
    return bool(found);
}

void HeroTargetSelectController::OnTargetSearch(const TargetSearchArgs& args) {
    DynamicCharacter& hero = Actor();
    // A search by position starts from the given place and not from the hero, so it alone also
    // works while the hero is off screen.
    if (!hero.ScreenVisible.Value() && args.type != SearchType::PositionNearest) return;
    // Handled before the skill lookup, since this search uses the normal attack's range. It writes
    // the preselected target whatever slot was requested, and leaves it alone while the attack
    // isn't ready.
    if (args.skill == SkillDefine::SKILL_KillBoss) {
        const Ref<HeroSkillModel> attack = Attack();
        if (hero.Alive.Value() && attack && attack->Ready()) hero.PreSelectTarget = SearchBoss();
        return;
    }
    const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(hero, args.skill);
    if (!skill) return;
    Search search{args.type, args.target, args.SelectPosition, skill, skill->LockRange()};

    int enemyRoles = skill->Model().EnemyMask;
    const int allyRoles = skill->Model().TeamMask;
    if (skill->SkillID.Value() == SkillDefine::SKILL_Talent_Discipline)
        if (const auto bag = BattlePlayerBagManager::Instance().GetBattleBag(hero.InstanceID()))
            for (const int item : {10412, 10417, 10419})   // with these items it also works on heroes
                if (bag->HasPropType(item)) enemyRoles |= EROLE_HEROS;
    if (allyRoles & EROLE_SUMMON_BOOM && !hero.State.Is(STATE_ATTACK_2)) {   // the hero's own bombs first
        // The type is replaced for this one pass only; it must be restored before the later
        // passes, which are to follow the request.
        search.type = SearchType::NearestInAttackRange;
        const bool found = SearchByMask(search, allyRoles, false);
        search.type = args.type;
        if (found) return;
    }
    // Allies are searched only if no enemy was found. The failed enemy pass has emptied the slot,
    // and the ally pass then fills it.
    if (enemyRoles && SearchByMask(search, enemyRoles, true)) return;
    if (allyRoles) SearchByMask(search, allyRoles, false);
}

// ---- The buttons next to the attack button

void HeroTargetSelectController::SearchTarget(Slot::SearchTargetType slot, SearchType type) {
    // The search runs within this call, so the slot can be read as soon as it returns. Without an
    // attack skill nothing is searched and the slot keeps its value.
    if (const Ref<HeroSkillModel> attack = Attack()) OnTargetSearch({slot, type, attack->SkillID.Value()});
}

// Uses what the preceding search left in the last-hit slot and does nothing if that is empty.
// Attack() is used without a null check here, so the caller must have checked it, as
// OnJoystickAttack does.
void HeroTargetSelectController::AttackLastHit() {
    const ActorRef target = Actor().LastHitTarget.Value();
    if (!target) return;
    ChangeCurrentTarget(Actor(), target);
    ActorSkillHelper::SendAttack(Actor(), target.get(), Attack()->SkillID.Value());
}

void HeroTargetSelectController::OnJoystickAttack(const EventArg& sender, const JoystickAttackArgs& attack) {
    DynamicCharacter& hero = Actor();
    if (sender.As<DynamicCharacter>() != &hero || !hero.ScreenVisible.Value() || !Attack()) return;
    switch (attack.type) {
    case JoystickAttackArgs::LastHitSolider:
        if (!hero.Alive.Value() || !Attack()->Ready()) return;
        SearchTarget(Slot::LastTarget, SearchType::LastHitSolider);
        return AttackLastHit();
    case JoystickAttackArgs::LastHitTower:
        if (!hero.Alive.Value()) return;
        SearchTarget(Slot::LastTarget, SearchType::HitTower);
        return AttackLastHit();
    // No attack is sent from here: for the two switching types, SearchByMask does that itself.
    case JoystickAttackArgs::AssistHero: return SearchTarget(Slot::CurrentTarget, SearchType::SwitchHero);
    case JoystickAttackArgs::AssistSolider:
        return SearchTarget(Slot::CurrentTarget, SearchType::SwitchSolider);
    case JoystickAttackArgs::None: return;
    }
}

void HeroTargetSelectController::ShowKillBoss(bool show) {
    const SkillInput* const input = SkillInputMgr::Instance().FindSkillType(SK_KILLBOSS);
    if (input && input->View) input->View->Show(show);
}

// OnUpdate changes this button only while the hero is alive, so it has to be hidden here at the
// moment of death.
void HeroTargetSelectController::OnAliveChange(bool isAlive, bool) {
    if (!isAlive) ShowKillBoss(false);
}

// ---- Keeping the target

void HeroTargetSelectController::OnUpdate(float) {
    const Ref<DynamicCharacter> hero = Context();
    const bool alive = hero->Alive.Value(),
               lastHit = Settings().AuxiliaryMode.Value() == AuxiliaryMode::LastHit;
    // Repeats the tower search on each update in this mode, which keeps both the last-hit slot and
    // the tower event current.
    if (lastHit && alive) SearchTarget(Slot::LastTarget, SearchType::HitTower);
    // Calling this with false as well hides the button once the boss is out of range or the mode
    // has changed. The boss search is skipped in other modes.
    if (hero->IsPlayerHero() && alive) ShowKillBoss(lastHit && SearchBoss());
    KeepTarget();
}

void HeroTargetSelectController::KeepTarget() {
    DynamicCharacter& hero = Actor();
    const ActorRef target = hero.CurrentTarget.Value();
    // Not the same test as !target below: an empty reference needs no work, while one that isn't
    // empty but tests false counts as lost and is cleared.
    if (target.Empty()) return;
    const MoveJoystick& joystick = MoveJoystick::Instance();
    const bool isSteering = joystick.IsSteering(hero);
    // A dead or invisible target, or a dead hero, loses the target at once. While steering, only
    // an enemy within search range is kept, so an ally is dropped. STATE_NEEDRESEARCHOVERRANGE
    // demands the narrower attack range. Without an attack skill there is no range to test, and
    // the target stays.
    const auto lost = [&] {
        if (!target || !target->Alive.Value() || !target->Visiable.Value() || !hero.Alive.Value())
            return true;
        const Ref<HeroSkillModel> attack = Attack();
        if (!attack) return false;
        const bool isEnemy = CanEnemySelect(*target);
        return (isSteering && !(isEnemy && attack->IsInSearchRange(target.get()))) ||
               (hero.State.Is(STATE_NEEDRESEARCHOVERRANGE) &&
                !(isEnemy && attack->IsInAttackRange(target.get())));
    };
    if (lost()) return ChangeCurrentTarget(hero, nullptr);
    // The hero keeps its target between two attacks while walking.
    constexpr int attackPauseMs = 400;
    // 300 ms after an attack the target is left alone; at 450 ms OnSteer decides. Exactly 400
    // still counts as the pause.
    if (isSteering && Clocks::Battle().Now() - joystick.attackedAt > attackPauseMs) OnSteer();
}

// A hero who keeps walking loses its target, except for heroes nearby.
void HeroTargetSelectController::OnSteer() {
    const ActorRef target = Actor().CurrentTarget.Value();
    if (!target) return;
    const Ref<HeroSkillModel> attack = Attack();
    // With target lock off and ReSearch on, steering drops any target, including a hero close by.
    const bool searchesAnew =
        Settings().TargetLockMode.Value() == ETargetLockType::None && Settings().ReSearch.Value();
    const bool canKeepTarget =
        target->Is(EROLE_HEROS) || Settings().AuxiliaryMode.Value() == AuxiliaryMode::Switch;
    // Otherwise the target must be both of a kind that may be kept and within lock range. A
    // soldier right beside the hero is dropped unless the mode is Switch. Without an attack skill
    // this part never drops it.
    if (searchesAnew || (attack && !(canKeepTarget && attack->IsInLockRange(target.get()))))
        ChangeCurrentTarget(Actor(), nullptr);
}
