/*
 * Decides from an actor's role which controllers it gets, and attaches them. A table lists
 * controller names for each group of roles, some with a condition that looks at the actor or the
 * player. The names are collected first and then turned into objects through a class factory, so
 * the table doesn't depend on the modules that define the controllers. Those modules must register
 * their classes before actors are created, because an actor isn't given the missing ones later.
 */
#include "battle/actors/creators.h"
#include "base/singleton.h"
#include "lobby/players/summoner_mgr.h"

namespace {
using Condition = bool (*)(const DynamicCharacter&);

// The roles are a template parameter so that each combination is a plain function, which fits the
// Condition pointer; a lambda with captures wouldn't.
template <int roles> bool Is(const DynamicCharacter& actor) { return actor.Is(roles); }
template <int roles> bool IsNot(const DynamicCharacter& actor) { return !actor.Is(roles); }
// A home has sounds on both sides, other buildings only on the player's side.
bool HasSounds(const DynamicCharacter& actor) { return actor.Is(EROLE_HOME) || actor.IsAlly(); }
// Doesn't look at the actor: for a referee, heroes lack the five controllers with this condition,
// so an ordinary hero has 13 instead of 18.
bool IsPlaying(const DynamicCharacter&) { return !SummonerMgr::Instance().IsReferee(); }

// A controller's name, and which actors of the kind have it: all, unless there is a condition.
struct Part {
    // Not explicit, so that a bare string in the table becomes a Part without a condition.
    constexpr Part(const char* controller, Condition condition = nullptr)
        : controller(controller), condition(condition) {}

    const char* controller;
    Condition condition;
};

struct Creator {
    int roles;
    // An initializer_list doesn't own its elements. They last here because the table is a constant
    // at namespace scope; a Creator that is copied elsewhere still points to them.
    std::initializer_list<Part> parts;   // added in this order
};

// A name must match the one its class is registered under, since a misspelled one is skipped when
// the actor is created. Conditions narrow a row down: a shop gets only TowerEffectController and
// BuildingAudioController from the building row, plus BuildingSoundController if it is an ally.
constexpr Creator creators[] = {
    {EROLE_HERO | EROLE_TRAIN_HERO | EROLE_RIDER | EROLE_WOOD_HERO,
     {{"HeroMountController", IsNot<EROLE_RIDER>},
      "HeroDataController",
      "HeroRTSMoveController",
      "HeroRendererController",
      "HeroUIControllerNew",
      "HeroSkillBehaviourController",
      "HeroSoundController",
      "CharacterMotionController",
      "HeroEffectController",
      "HeroStatisticsController",
      "HeroAmbientController",
      "CharacterFSMController",
      {"HeroRecommendSkillController", IsPlaying},
      {"HeroSkillButtonController", IsPlaying},
      {"JoystickMoveController", IsPlaying},
      {"HeroTargetSelectController", IsPlaying},
      {"HeroGestureIndicatorDistributionController", IsPlaying},
      {"RiderUnMountController", Is<EROLE_RIDER>},
      "HeroAudioController",
      {"HeroHurtStatisticsController", Is<EROLE_WOOD_HERO>},
      {"HeroBeHitAnimatorController", Is<EROLE_WOOD_HERO>}}},
    {EROLE_SIMULATE_HERO,
     {"HeroDataController", "HeroRTSMoveController", "HeroRendererController", "SimulateHeroUIControllerNew",
      "HeroSkillBehaviourController", "HeroGestureIndicatorDistributionController", "HeroAudioController",
      "CharacterMotionController", "HeroEffectController", "HeroStatisticsController",
      "HeroAmbientController", "CharacterFSMController"}},
    {EROLE_VEHICLE, {"HeroRendererController", "CharacterMotionController", "HeroAudioController"}},
    {EROLE_SOLIDER,
     {"SoldierEffectController", "SoldierDataController", "RTSMoveController", "SoldierRendererController",
      "SoldierUIController", "HeroSkillBehaviourController", "CharacterMotionController",
      "CharacterLastHitController", "SoldierAudioController"}},
    {EROLE_BUILDING,
     {"TowerEffectController",
      {"SoldierDataController", IsNot<EROLE_SHOP>},
      {"BuildingUIControllerNew", IsNot<EROLE_SHOP | EROLE_BASE | EROLE_FXWALL>},
      {"CharacterHomeRendererController", Is<EROLE_HOME>},
      {"CharacterTowerRendererController", IsNot<EROLE_SHOP | EROLE_BASE | EROLE_HOME>},
      {"HeroSkillBehaviourController", Is<EROLE_TOWER | EROLE_CAMP | EROLE_BASE | EROLE_HOME>},
      {"TowerEarlyWarningController", Is<EROLE_TOWER | EROLE_HOME | EROLE_BASE>},
      {"CharacterTowerController", Is<EROLE_TOWER | EROLE_HOME>},
      {"CharacterMotionController", Is<EROLE_TOWER | EROLE_HOME>},
      {"CharacterBuildingLinkController", Is<EROLE_BASE>},
      {"BuildingSoundController", HasSounds},
      "BuildingAudioController"}},
    {EROLE_BEAST | EROLE_SUMMON_MONSTER,
     {"SoldierDataController",
      "CharacterRendererController",
      {"BigBossUIControllerNew", Is<EROLE_SMALL_BOSS | EROLE_BOSS>},
      {"SummonMonsterUIControllerNew", Is<EROLE_SUMMON_MONSTER>},
      {"MonsterUIControllerNew", Is<EROLE_MONSTER | EROLE_MONSTER_LEADER>},
      "HeroSkillBehaviourController",
      "CharacterMotionController",
      "RTSMoveController",
      "CharacterEffectController",
      "CharacterFSMController",
      {"BigBossSoundController", Is<EROLE_BOSS>},
      {"SummonedAudioController", Is<EROLE_SUMMON_MONSTER>},
      {"CommonlyAudioController", IsNot<EROLE_SUMMON_MONSTER>}}},
    {EROLE_PETS,
     {"PetDataController",
      "HeroSkillBehaviourController",
      "CharacterMotionController",
      "PetUIControllerNew",
      "CharacterRendererController",
      "RTSMoveController",
      {"RiderUnMountController", Is<EROLE_PET_RIDER>},
      {"HeroMountController", IsNot<EROLE_PET_RIDER>},
      "CommonlyAudioController"}},
    {EROLE_SKILL | EROLE_FRUIT,
     {"CharacterDataController", "RTSMoveController", "HeroSkillBehaviourController",
      "CharacterMotionController", "CharacterRendererController", "SummonedAudioController"}},
    {EROLE_EYE | EROLE_EYE_TRUE,
     {"EyeEffectController", "HeroDataController", "HeroSkillBehaviourController", "EyeUIControllerNew",
      "CharacterRendererController", "CharacterMotionController", "CommonlyAudioController"}},
    {EROLE_SUMMON_BOOM,
     {"HeroDataController", "CharacterRendererController", "BoomUIControllerNew",
      "HeroSkillBehaviourController", "SummonedAudioController"}},
    {EROLE_CHEST,
     {"CharacterRendererController", "CharacterDataController", "HeroSkillBehaviourController",
      "CommonlyAudioController"}},
};
}   // namespace

// Created on first use, so classes can be registered during static initialization, whatever the
// order of the source files. After the reset function has run, the factory is empty and classes
// have to be registered again.
ClassFactory<ActorController<DynamicCharacter>>& ActorCreators::Classes() {
    static ClassFactory<ActorController<DynamicCharacter>> classes;
    static const AtReset reset([] { classes = {}; });
    return classes;
}

// Doesn't stop at the first matching row: an actor whose roles fit several rows gets the names of
// all of them, in table order and with repeats. It doesn't check whether a class exists, so it
// also works with nothing registered.
std::vector<std::string> ActorCreators::Controllers(const DynamicCharacter& actor) {
    std::vector<std::string> names;
    for (const Creator& creator : creators)
        if (actor.Is(creator.roles))
            for (const Part& part : creator.parts)
                if (!part.condition || part.condition(actor)) names.emplace_back(part.controller);
    return names;
}

// Success means that the actor's kind is in the table, not that a controller was added: with no
// classes registered the result is still true. On false, the director gives up creating the actor.
bool ActorCreators::AddControllers(DynamicCharacter& actor) {
    const std::vector<std::string> names = Controllers(actor);
    if (names.empty())
        GameLogging::Error("Role {0} has no controllers: unsupported role type", actor.StaticData().RoleID);
    for (const std::string& name : names)
        if (Classes().Has(name)) actor.AddController(Classes().Create(name));
    return !names.empty();
}

// Ignores the conditions, so it also covers controllers that no current actor needs. A name used
// in several rows, such as HeroSkillBehaviourController, is reported once; an empty set means that
// every name in the table has a class.
std::set<std::string> ActorCreators::MissingControllers() {
    std::set<std::string> missing;
    for (const Creator& creator : creators)
        for (const Part& part : creator.parts)
            if (!Classes().Has(part.controller)) missing.insert(part.controller);
    return missing;
}
