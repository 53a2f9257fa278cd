#include "battle/actors/creators.h"
#include "base/singleton.h"
#include "lobby/players/summoner_mgr.h"

namespace {
// Controllers are added in this order. A suffix limits a name to some actors: "…?BOSS" only for bosses, with
// ! for all others.
struct Creator {
    int roles;
    std::string_view controllers;
};

#define HERO_BODY                                                                                            \
    " HeroDataController HeroRTSMoveController HeroRendererController HeroUIControllerNew "                  \
    "HeroSkillBehaviourController HeroSoundController CharacterMotionController "                            \
    "HeroEffectController HeroStatisticsController HeroAmbientController CharacterFSMController "
#define PLAYER                                                                                               \
    " HeroRecommendSkillController HeroSkillButtonController JoystickMoveController "                        \
    "HeroTargetSelectController HeroGestureIndicatorDistributionController "
#define HERO "HeroMountController" HERO_BODY PLAYER "HeroAudioController"
#define MONSTER                                                                                              \
    "SoldierDataController CharacterRendererController BigBossUIControllerNew?ANYBOSS "                      \
    "SummonMonsterUIControllerNew?SUMMONED MonsterUIControllerNew?COMMON HeroSkillBehaviourController "      \
    "CharacterMotionController RTSMoveController CharacterEffectController CharacterFSMController "          \
    "BigBossSoundController?BOSS SummonedAudioController?SUMMONED CommonlyAudioController?!SUMMONED"

constexpr Creator creators[] = {
    {EROLE_HERO, HERO},
    {EROLE_TRAIN_HERO, HERO},
    {EROLE_SOLIDER,
     "SoldierEffectController SoldierDataController RTSMoveController SoldierRendererController "
     "SoldierUIController HeroSkillBehaviourController CharacterMotionController CharacterLastHitController "
     "SoldierAudioController"},
    {EROLE_BUILDING,
     "TowerEffectController SoldierDataController?!SHOP BuildingUIControllerNew?BAR "
     "CharacterHomeRendererController?HOME CharacterTowerRendererController?RENDERED "
     "HeroSkillBehaviourController?FIGHTS TowerEarlyWarningController?TURNS CharacterTowerController?TURNS "
     "CharacterMotionController?TURNS TowerEarlyWarningController?BASE CharacterBuildingLinkController?BASE "
     "BuildingSoundController?HEARD BuildingAudioController"},
    {EROLE_BEAST, MONSTER},
    {EROLE_SUMMON_MONSTER, MONSTER},
    {EROLE_CHEST, "CharacterRendererController CharacterDataController HeroSkillBehaviourController "
                  "CommonlyAudioController"},
    {EROLE_SKILL,
     "CharacterDataController RTSMoveController HeroSkillBehaviourController CharacterMotionController "
     "CharacterRendererController SummonedAudioController"},
    {EROLE_PETS,
     "PetDataController HeroSkillBehaviourController CharacterMotionController PetUIControllerNew "
     "CharacterRendererController RTSMoveController RiderUnMountController?PETRIDER "
     "HeroMountController?!PETRIDER CommonlyAudioController"},
    {EROLE_EYE | EROLE_EYE_TRUE,
     "EyeEffectController HeroDataController HeroSkillBehaviourController EyeUIControllerNew "
     "CharacterRendererController CharacterMotionController CommonlyAudioController"},
    {EROLE_SUMMON_BOOM,
     "HeroDataController CharacterRendererController BoomUIControllerNew HeroSkillBehaviourController "
     "SummonedAudioController"},
    {EROLE_RIDER, HERO_BODY PLAYER "RiderUnMountController HeroAudioController"},
    {EROLE_VEHICLE, "HeroRendererController CharacterMotionController HeroAudioController"},
    {EROLE_SIMULATE_HERO,
     "HeroDataController HeroRTSMoveController HeroRendererController SimulateHeroUIControllerNew "
     "HeroSkillBehaviourController HeroGestureIndicatorDistributionController HeroAudioController "
     "CharacterMotionController HeroEffectController HeroStatisticsController HeroAmbientController "
     "CharacterFSMController"},
    {EROLE_WOOD_HERO, HERO " HeroHurtStatisticsController HeroBeHitAnimatorController"},
    {EROLE_FRUIT,
     "CharacterDataController RTSMoveController HeroSkillBehaviourController CharacterMotionController "
     "CharacterRendererController SummonedAudioController"},
};
// For spectators; checked before the other table.
constexpr Creator watching[] = {
    {EROLE_HERO, "HeroMountController" HERO_BODY "HeroAudioController"},
    {EROLE_RIDER, HERO_BODY "RiderUnMountController HeroAudioController"},
};

bool Holds(std::string_view condition, const DynamicCharacter& actor) {
    if (condition.starts_with('!')) return !Holds(condition.substr(1), actor);
    const int role = actor.StaticData().RoleType;
    const std::pair<std::string_view, bool> conditions[] = {
        {"ANYBOSS", role == EROLE_SMALL_BOSS || role == EROLE_BOSS},
        {"SUMMONED", role == EROLE_SUMMON_MONSTER},
        {"COMMON", role != EROLE_SMALL_BOSS && role != EROLE_BOSS && role != EROLE_SUMMON_MONSTER},
        {"BOSS", actor.Is(EROLE_BOSS)},
        {"PETRIDER", actor.Is(EROLE_PET_RIDER)},
        {"SHOP", actor.Is(EROLE_SHOP)},
        {"HOME", actor.Is(EROLE_HOME)},
        {"BASE", actor.Is(EROLE_BASE)},
        {"BAR", !actor.Is(EROLE_SHOP | EROLE_BASE | EROLE_FXWALL)},
        {"RENDERED", !actor.Is(EROLE_SHOP | EROLE_BASE | EROLE_HOME)},
        {"FIGHTS", actor.Is(EROLE_TOWER | EROLE_CAMP | EROLE_BASE | EROLE_HOME)},
        {"TURNS", actor.Is(EROLE_TOWER | EROLE_HOME)},
        {"HEARD", actor.Is(EROLE_HOME) || actor.IsAlly()},
    };
    for (const auto& [name, holds] : conditions)
        if (name == condition) return holds;
    throw std::logic_error("unknown condition " + std::string(condition));
}

template <class Use> void ForEachName(std::string_view list, const Use& use) {
    for (const std::string& entry : SplitNonEmpty(list, " ")) {
        const std::size_t mark = entry.find('?');
        use(entry.substr(0, mark),
            mark == entry.npos ? std::string_view() : std::string_view(entry).substr(mark + 1));
    }
}

const Creator* FindCreator(std::span<const Creator> list, int role) {
    for (const Creator& creator : list)
        if (creator.roles & role) return &creator;
    return nullptr;
}
}   // namespace

ClassFactory<ActorController<DynamicCharacter>>& ActorCreators::Classes() {
    static ClassFactory<ActorController<DynamicCharacter>> classes;
    static const AtReset reset([] { classes = {}; });
    return classes;
}

std::vector<std::string> ActorCreators::Controllers(const DynamicCharacter& actor) {
    const int role = actor.StaticData().RoleType;
    const Creator* creator = SummonerMgr::Instance().IsReferee() ? FindCreator(watching, role) : nullptr;
    if (!creator) creator = FindCreator(creators, role);
    std::vector<std::string> names;
    if (creator)
        ForEachName(creator->controllers, [&](const std::string& name, std::string_view condition) {
            if (condition.empty() || Holds(condition, actor)) names.push_back(name);
        });
    return names;
}

bool ActorCreators::AddControllers(DynamicCharacter& actor) {
    const std::vector<std::string> names = Controllers(actor);
    if (names.empty())
        GameLogging::Error("Role {0} has no controllers: unsupported role type", actor.StaticData().RoleID);
    for (const std::string& name : names)
        if (Classes().Has(name)) actor.AddController(Classes().Create(name));
    return !names.empty();
}

std::set<std::string> ActorCreators::MissingControllers() {
    std::set<std::string> missing;
    for (const auto list : {std::span<const Creator>(creators), std::span<const Creator>(watching)})
        for (const Creator& creator : list)
            ForEachName(creator.controllers, [&](const std::string& name, std::string_view) {
                if (!Classes().Has(name)) missing.insert(name);
            });
    return missing;
}
