#pragma once
#include "battle/actors/character_controller.h"
#include "battle/actors/skills/hero_skill_model.h"
#include "battle/events/actor_args.h"

// Chooses the targets of the player's hero. To get one, raise ELE_ACTOR_ENEMY_SEARCH on the hero and read the
// requested slot; it is empty if there is no suitable target.
//
// Targets within the lock range come first, then those slightly farther away; within each range, some kinds
// have priority.
class HeroTargetSelectController final : public DynamicCharacterController,
                                         public IUpdate,
                                         public IAliveEvent {
    using This = HeroTargetSelectController;
    void OnInit() override { SetOptimize(OptimizeType::Myself); }
    void OnEnable() override;
    void OnDisabled() override;
    void OnUpdate(float elapse) override;
    void OnAliveChange(bool isAlive, bool) override;

    // ---- Searching
    enum Group { Heroes = 1, Soldiers = 2, Buildings = 4, Monsters = 8, Chests = 16 };   // bit flags

    struct Candidate {
        ActorRef actor;
        Group group;
        float distance;   // squared
        bool isInLockRange;
    };

    struct Search {
        SearchType type;
        TargetSearchArgs::SearchTargetType slot;
        Vector3 place;
        Ref<HeroSkillModel> skill;
        float lockRange;
    };

    // Targets that a "next target" button has already chosen; reset after five seconds.
    struct ChosenTargets {
        std::vector<ActorRef> actors;
        std::size_t next = 0;
        Ref<ITimer> resetTimer;
    };

    using Groups = std::initializer_list<int>;
    using Candidates = std::vector<Candidate>;

    void OnTargetSearch(const TargetSearchArgs& args);
    bool SearchByMask(Search& search, int roles, bool wantsEnemies);
    ActorRef Find(Search& search, int roles, bool wantsEnemies);
    ActorRef FindSmart(const Search& search, const Candidates& candidates, int roles,
                       bool wantsEnemies) const;
    bool Fits(const Search& search, const DynamicCharacter& actor, int roles, bool wantsEnemies) const;
    Candidates Collect(const Search& search, int roles, bool wantsEnemies) const;
    Candidates CollectBuildings(const Search& search) const;
    static ActorRef Choose(const Candidates& candidates, Groups groups, bool weakest);
    ActorRef ChooseNext(const Search& search, Candidates candidates, Groups groups, ChosenTargets& chosen);
    ActorRef FindAt(const Search& search) const;
    ActorRef SearchBoss() const;
    void SetSelectTarget(const ActorRef& actor, TargetSearchArgs::SearchTargetType slot);
    void ForgetHeroes() { heroes_ = {}; }
    void ForgetSoldiers() { soldiers_ = {}; }

    // ---- The buttons next to the attack button, and keeping the target
    void OnJoystickAttack(const EventArg& sender, const JoystickAttackArgs& attack);
    void SearchTarget(TargetSearchArgs::SearchTargetType slot, SearchType type);
    void AttackLastHit();
    void KeepTarget();
    void OnSteer();
    void ShowKillBoss(bool show);
    Ref<HeroSkillModel> Attack() const;   // null if the hero has none

    ChosenTargets heroes_, soldiers_;
};
