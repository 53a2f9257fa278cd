/*
 * Applies battle events to the data of one actor: attributes, damage, death, revival, kills,
 * movement and look. Attributes pass an order check, are stored by way of a table, and for some of
 * them further work follows. Death schedules two steps, fading on the timer of the actor's core
 * and removal on the battle's clock, and revival cancels both; fadeTimer_ and alarm_ are the state
 * that these share. Kills change the statistics of heroes and teams. Outline and shadow follow the
 * settings, and the fog effect follows the actor's visibility.
 */
#include "battle/control/character_data_controller.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/control/events.h"
#include "battle/effects/events.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/world/battle_data_manager.h"
#include "core/settings/setting_mgr.h"
#include "lobby/heroes/hero_tables.h"

namespace Event = LevelEventDefine;
using GameMsg::MsgUserAttrib;

void CharacterDataController::OnEnable() {
    Listen<&CharacterDataController::OnSetAttrib>(Event::ELE_ACTOR_ATTRIB);
    Listen<&CharacterDataController::OnActorDied>(Event::ELE_ACTOR_DEATH);
    Listen<&CharacterDataController::OnActorRevived>(Event::ELE_ACTOR_ALIVE);
    Listen<&CharacterDataController::OnKillInfo>(Event::ELE_ACTOR_KILL_INFO);
    Listen<&CharacterDataController::OnActorDamage>(Event::ELE_ACTOR_DAMAGE);
    Listen<&CharacterDataController::OnAlpha>(Event::ELE_ACTOR_ALPHA);
    Listen<&CharacterDataController::OnFlowLight>(Event::ELE_ACTOR_FLOWLIGHT);
    Listen<&CharacterDataController::OnHaste>(Event::ELE_ACTOR_HASTE);
    Listen<&CharacterDataController::OnActorMove>(Event::ELE_ACTOR_MOVE);
    Listen<&CharacterDataController::OnActorStop>(Event::ELE_ACTOR_GOAL);
    Listen<&CharacterDataController::OnActorStop>(Event::ELE_ACTOR_PAUSE);
    SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
    settings.Outline.AddListener(listening_.listener(this));
    settings.RealShadow.AddListener(listening_.listener(this));
    Actor().Visiable.AddListener(listening_.listener(this));
}

// ---- Attributes

// Messages may arrive out of order: only the newest value of each attribute counts. The order counter
// restarts after two billion.
bool CharacterDataController::IsOutdated(const UserAttribArgs::Attrib& attrib) {
    const auto known = attribSort_.find(attrib.AttributeType);
    if (known == attribSort_.end()) return false;
    // Computed in 64 bits so that the subtraction can't overflow.
    const std::int64_t difference = std::abs(std::int64_t(attrib.IdOrder) - known->second);
    // A jump of more than ten million in either direction is rejected, with one exception: from
    // 1'999'999'999 back to 1 is a difference of exactly 1'999'999'998, which is the restart of
    // the counter.
    if (difference != 1'999'999'998 && difference > 10'000'000) return true;
    // After a last order of 500, both 501 and a repeated 500 are accepted, and 499 is outdated.
    // The first test lets the restart through although its number is smaller.
    if (difference > 1'000'000'000 || attrib.IdOrder >= known->second) return false;
    if (attrib.AttributeType == MsgUserAttrib::_USERATTRIB_PET_ASSIST_STATE)
        GameLogging::Error("The pet assist state ({0}) arrived out of order; ignored",
                           int(attrib.AttributeType));
    return true;
}

void CharacterDataController::OnSetAttrib(const UserAttribArgs& args) {
    const Ref<DynamicCharacter> actor = Context();
    for (const UserAttribArgs::Attrib& attrib : args.AttribInfos) {
        // A hero passes this state on to its pet and doesn't apply it itself. That happens before
        // the order check, so the hero's attribSort_ gets no entry for it. Without a pet it is
        // dropped.
        if (actor->Is(EROLE_HEROS) && attrib.AttributeType == MsgUserAttrib::_USERATTRIB_PET_ASSIST_STATE) {
            UserAttribArgs pets = args;
            if (DynamicCharacter* const pet = GetPet(*actor)) pet->RaiseEvent(Event::ELE_ACTOR_ATTRIB, pets);
            continue;
        }
        if (attrib.IdOrder == 0) {
            GameLogging::Error("Attribute {0} of actor {1} arrived without an order number; ignored",
                               int(attrib.AttributeType), args.ActorID);
            continue;
        }
        // -1 marks a value without an order: it is applied at once and leaves the last known order
        // as it was.
        if (attrib.IdOrder != -1) {
            if (IsOutdated(attrib)) continue;
            attribSort_[attrib.AttributeType] = attrib.IdOrder;
        }
        OnAttrib(attrib.AttributeType, int(attrib.AttributeData));
    }
}

// Tells under which number of the actor's data an attribute is stored. One that isn't listed is
// not stored, and OnAttrib then acts on it only if its switch has a case. If a further attribute
// just has to be stored, a row here is enough.
static constexpr struct {
    MsgUserAttrib::USERATTR attribute;
    EACTORDATA number;
} numbers[] = {
    {MsgUserAttrib::_USERATTRIB_USERLEV, HERO_CURR_LEVEL},
    {MsgUserAttrib::_USERATTRIB_USEREXP, HERO_CURR_EXP},
    {MsgUserAttrib::_USERATTRIB_MONEY, HERO_CURR_BATTLE_MONEY},
    {MsgUserAttrib::_USERATTRIB_MAXLIFE, HERO_CURR_HP_LIMIT},
    {MsgUserAttrib::_USERATTRIB_MAXMANA, HERO_CURR_MP_LIMIT},
    {MsgUserAttrib::_USERATTRIB_LIFE, HERO_CURR_HP},
    {MsgUserAttrib::_USERATTRIB_MANA, HERO_CURR_MP},
    {MsgUserAttrib::_USERATTRIB_SPEED, HERO_CURR_MOVE_SPEED},
    {MsgUserAttrib::_USERATTRIB_USERIBS, HERO_CURR_ATK_SPEED_IBS},
    {MsgUserAttrib::_USERATTRIB_RESTORELIFE, HERO_CURR_HP_RAT},
    {MsgUserAttrib::_USERATTRIB_RESTOREMANA, HERO_CURR_MP_RAT},
    {MsgUserAttrib::_USERATTRIB_POWER, HERO_CURR_STR},
    {MsgUserAttrib::_USERATTRIB_BRAINS, HERO_CURR_INTELLIGENCE},
    {MsgUserAttrib::_USERATTRIB_AGILITY, HERO_CURR_DEXTERITY},
    {MsgUserAttrib::_USERATTRIB_MINATTACK, HERO_CURR_MIN_ATTACK},
    {MsgUserAttrib::_USERATTRIB_MAXATTACK, HERO_CURR_MAX_ATTACK},
    {MsgUserAttrib::_USERATTRIB_MAGIC_ATTACK, HERO_CURR_MAGIC_ATTACK},
    {MsgUserAttrib::_USERATTRIB_MAGIC_ARMOR, HERO_CURR_MAGIC_ARMOR},
    {MsgUserAttrib::_USERATTRIB_ARMOR, HERO_CURR_ARMOR},
    {MsgUserAttrib::_USERATTRIB_UPLEVEL_EXP, HERO_CURR_EXP_LIMIT},
    {MsgUserAttrib::_USERATTRIB_SKILL_POINT, HERO_CURR_SKILL_POINT},
    {MsgUserAttrib::_USERATTRIB_TARGET, HERO_CURR_TARGET},
    {MsgUserAttrib::_USERATTRIB_ARMOR_THROUGH, HERO_CURR_ARMOR_PENETRATION},
    {MsgUserAttrib::_USERATTRIB_MAGIC_ARMOR_THROUGH, HERO_CURR_MAGIC_PENETRATION},
    {MsgUserAttrib::_USERATTRIB_VAMPIRE, HERO_CURR_PHYSICAL_VAMPIRE},
    {MsgUserAttrib::_USERATTRIB_MAGIC_VAMPIRE, HERO_CURR_MAGIC_VAMPIRE},
    {MsgUserAttrib::_USERATTRIB_CRI_RATE, HERO_CURR_CRITICAL_STRIKE},
    {MsgUserAttrib::_USERATTRIB_CRI_MODULUS, HERO_CURR_CRITICAL},
    {MsgUserAttrib::_USERATTRIB_DEC_CD_MODULUS, HERO_CURR_COOLING_DOWN},
    {MsgUserAttrib::_USERATTRIB_ATTACK_DIST, HERO_CURR_ATTACK_RANGE},
    {MsgUserAttrib::_USERATTRIB_PROTECT_VALUE, HERO_CURR_SHIELD},
    {MsgUserAttrib::_USERATTRIB_TOTAL_MONEY, HERO_STATICS_TOTAL_MONEY},
    {MsgUserAttrib::_USERATTRIB_TALTEN_DEC_CD_MODULUS, HERO_CURR_TALENT_COOLING_DOWN},
    {MsgUserAttrib::_USERATTRIB_BACKOUT_STATE, HERO_SHOP_BACKOUT_STATE},
    {MsgUserAttrib::_USERATTRIB_IS_IN_FOUNTAIN, HERO_IN_FOUNTAIN},
    {MsgUserAttrib::_USERATTRIB_LAST_HERO_SKILL, HERO_USERATTRIB_LAST_HERO_SKILL},
    {MsgUserAttrib::_USERATTRIB_PROTECT_MAGIC_VALUE, HERO_CURR_MAGIC_SHIELD},
    {MsgUserAttrib::_USERATTRIB_PROTECT_NORMAL_VALUE, HERO_CURR_NORMAL_SHIELD},
    {MsgUserAttrib::_USERATTRIB_IS_IN_SHOP_RANGE, HERO_IN_SHOP_RANGE},
    {MsgUserAttrib::_USERATTRIB_CONVERT_ATTACK, HERO_CONVERT_ATTACK},
};

// Looks up the table's experience for the level that the actor has now. A missing table is
// reported and counts as 0, so the caller can add the result in either case.
static int GetLevelEXP(const DynamicCharacter& actor) {
    const HeroEXPData* const table = HeroEXPDataMgr::Instance().GetHeroEXPData();
    if (!table) GameLogging::Error("The hero experience table is missing");
    return table ? table->GetLevelEXP(actor.Value(HERO_CURR_LEVEL)) : 0;
}

// Stores the value first and reacts afterwards, because reactions read the stored data:
// GetLevelEXP takes the level from there, and a listener of the level-up event should find the new
// level.
void CharacterDataController::OnAttrib(UserAttribArgs::USERATTR attribType, int value) {
    DynamicCharacter& actor = Actor();
    for (const auto& [attribute, number] : numbers)
        if (attribute == attribType) actor.DynamicData.ModifyCurrentValue(number, value);
    TeamStatistics& team = BattleDataManager::Instance().GetTeamStatistics(actor.Team);
    ActorLevelArgs level{value};
    switch (attribType) {
    case MsgUserAttrib::_USERATTRIB_USERLEV: return actor.RaiseEvent(Event::ELE_ACTOR_LEVEL_UP, level);
    case MsgUserAttrib::_USERATTRIB_USEREXP:
        // The team gets the sum: 120 points with a table entry of 800 are reported as 920.
        return team.UpdateEXP(actor.InstanceID(), value + GetLevelEXP(actor));
    case MsgUserAttrib::_USERATTRIB_TOTAL_MONEY: return team.UpdateGold(actor.InstanceID(), value);
    case MsgUserAttrib::_USERATTRIB_ATTACK_DIST:
        // The distance comes in hundredths: 550 becomes a range of 5.5. An actor without an
        // SK_ATTACK skill keeps just the stored number.
        if (const auto attack = ActorSkillHelper::GetSkill(actor, SK_ATTACK, false))
            attack->RangeLength = float(value) / 100;
        return;
    default: return;
    }
}

// ---- Hits, death and revival

static void Warn(const DynamicCharacter& tower, MinimapMessageType type, const Vector3& place) {
    constexpr float seconds = 5;
    MinimapHelper::AddSignal(tower.InstanceID(), type, place, seconds);
}

static const Dummys* DummysOf(const DynamicCharacter& actor) {
    return actor.RoleModel() ? actor.RoleModel()->Dummys() : nullptr;
}

// On screen, a hit by the player on an army unit resets HitFrame and nothing more happens; off
// screen, a hit on an allied tower may cause a minimap warning. The sound event is raised in both
// cases, before either.
void CharacterDataController::OnActorDamage(const ActorDamageArgs& args) {
    Raise(BattleEvent::BATTLE_SPECIAL_SOUND, args);
    DynamicCharacter& actor = Actor();
    if (actor.ScreenVisible.Value()) {
        const int player = BattleDataManager::Instance().PlayerHeroID;
        if (args.attacker == player && args.defender != player && actor.Is(EROLE_ARMY)) actor.HitFrame = 0;
        return;
    }
    const std::int64_t now = Clocks::Battle().Now();
    // Without an attacker, the tower decays by itself.
    if (!args.attacker || !actor.Is(EROLE_TOWER) || !actor.IsAlly()) return;
    // At most one warning a minute: after one at 100'000 ms, a hit at 150'000 is silent and one at
    // 160'001 warns again. Silent hits don't move LastAttackTime, so a tower under constant fire
    // keeps warning.
    if (now - actor.LastAttackTime <= 60'000) return;
    if (const Dummys* const body = DummysOf(actor))
        Warn(actor, MinimapMessageType::Message_Tower_Attack, body->GetDummyPosition(Dummy_head_0));
    actor.LastAttackTime = now;
}

void CharacterDataController::OnActorRevived(const DeadEventArgs&) {
    DynamicCharacter& actor = Actor();
    if (actor.IsActivePlayerHero()) WwiseController::Instance().SetBusState(BusState::HighcutOff);
    // A pending alarm would remove the actor after its revival, so both steps are cancelled before
    // it counts as alive.
    CancelRemoval();
    actor.Alive.SetValue(true);
    // The flag is read and cleared in one step, so a revival without a death before it raises no
    // reborn event.
    if (std::exchange(isDead_, false)) actor.RaiseEvent(Event::ELE_ACTOR_REBORN);
}

void CharacterDataController::CancelRemoval() {
    // The references are reset along with the timers, since OnActorDied and Remove start nothing
    // while theirs is set; otherwise the next death would neither fade nor remove the actor.
    Clocks::Battle().RemoveAlarm(std::exchange(alarm_, nullptr));
    if (const Ref<DynamicCharacter> actor = Context(); actor && fadeTimer_)
        actor->Core->Timer().RemoveTimer(std::exchange(fadeTimer_, nullptr));
}

void CharacterDataController::OnActorDied(const DeadEventArgs& args) {
    const Ref<DynamicCharacter> actor = Context();
    Raise(BattleEvent::BATTLE_ACTOR_DEATH, actor->InstanceID());
    isDead_ = true;
    actor->Alive.SetValue(false);
    actor->Selected.SetValue(false);
    actor->SetDesaturate(false);
    if (actor->Is(EROLE_HEROS)) {
        actor->DynamicData.ModifyCurrentValue(HERO_ALIVE_CD_LIMIT, args.fAliveTime);
        actor->DynamicData.ModifyCurrentValue(HERO_ALIVE_CD, args.fAliveTime);
        if (!actor->Is(EROLE_SIMULATE_HERO)) actor->DynamicData.ModifyCurrentValue(HERO_CURR_HP, 0);
        if (actor->IsActivePlayerHero()) WwiseController::Instance().SetBusState(BusState::HighcutOn);
    }
    actor->DeathMoment = Clocks::Battle().Now();
    const bool onScreen = actor->ScreenVisible.Value();
    // Unlike the warning of an attack, this one has no limit of one a minute, and without a model
    // it falls back to the actor's position.
    if (actor->Is(EROLE_TOWER) && !onScreen && actor->IsAlly()) {
        const Dummys* const body = DummysOf(*actor);
        Warn(*actor, MinimapMessageType::Message_Tower_Destroy,
             body ? body->GetDummyPosition(Dummy_head_0) : actor->Position());
    }

    const float hideSeconds = actor->StaticData().DeathDelay,
                removeSeconds = actor->StaticData().DestroyDelay;
    const auto fade = [&] {
        if (!fadeTimer_)
            fadeTimer_ = actor->Core->Timer().AddTimer(int(hideSeconds * 1000),
                                                       bind<&CharacterDataController::delayFade>(this));
    };
    if (!actor->Is(EROLE_SOLIDERS)) {   // negative: never
        if (hideSeconds >= 0) fade();
        // The extra second keeps the removal behind the fade when the two delays are equal: with 3
        // seconds each, the fade starts after 3000 ms and the alarm is set to 4000.
        if (removeSeconds >= 0) Remove(removeSeconds + 1);
    } else if (onScreen && hideSeconds > 0) {
        fade();
        Remove(removeSeconds);
    } else {   // off screen, or without a delay
        // Both steps happen at once here, the fade first, while the actor still belongs to the
        // director.
        delayFade();
        Director().RemoveDynamicCharacter(*actor);
    }
}

void CharacterDataController::Remove(float seconds) {
    if (!alarm_)
        alarm_ = Clocks::Battle().AddAlarm(std::int64_t(seconds * 1000),
                                           bind<&CharacterDataController::OnAlarmRemove>(this));
}

static void IncrementData(DynamicCharacter& actor, EACTORDATA number) {
    actor.DynamicData.IncCurrentValue(number);
}

static int IncrementData(TSimpleNotifier<int>& number) {   // returns the previous value
    number.SetValue(number.Value() + 1);
    return number.Value() - 1;
}

// Called on the killer.
void CharacterDataController::OnKillInfo(const KillInfoArgs& args) {
    BattleDataManager& battle = BattleDataManager::Instance();
    DynamicCharacter* const victim = Director().GetDynamicCharacter(args.IdBeKill);
    if (!victim) return;
    if (victim->Is(EROLE_HEROS)) {
        IncrementData(*victim, HERO_STATICS_DEAD_NUM);
        for (const int id : args.ListAssistUser)
            if (DynamicCharacter* const helper = Director().GetDynamicCharacter(id))
                IncrementData(*helper, HERO_STATICS_ASSIST_NUM);
        // The kill is credited to this controller's own actor, and not if the hero is its own
        // victim.
        if (DynamicCharacter& actor = Actor(); actor.Is(EROLE_HEROS) && actor.InstanceID() != args.IdBeKill) {
            IncrementData(actor, HERO_STATICS_KILL_HERO_NUM);
            IncrementData(battle.GetTeamStatistics(actor.Team).m_KillRoles);
        }
    }
    // Team results below are credited by the killer's ID in the message. An unknown killer ends
    // the method here, after the hero statistics are done.
    const DynamicCharacter* const killer = Director().GetDynamicCharacter(args.IdKiller);
    if (!killer) return;
    TeamStatistics& team = battle.GetTeamStatistics(killer->Team);
    if (victim->Is(EROLE_TOWER)) IncrementData(team.m_DestroyTower);
    int bossScore = 0;
    if (victim->Is(EROLE_BOSS)) {
        IncrementData(team.m_KillBoss);
        bossScore = 2;
    } else if (victim->Is(EROLE_SMALL_BOSS)) {
        IncrementData(team.m_KillSmallBoss);
        bossScore = 1;
    }
    // Positive numbers favor the blue team: a boss killed by it counts 2, and a small boss killed
    // by the other side counts -1. At 0 the victim was neither kind.
    if (bossScore) battle.UpdateSituationAnalyticalData(killer->Team == blueTeam ? bossScore : -bossScore);
}

// ---- Look and removal

void CharacterDataController::OnFlowLight(const ActorFlowLightArgs& args) {
    // A message with an unchanged flag is ignored along with its details. Otherwise the details
    // are stored first, so that they are in place when the light changes.
    if (args.flowLight == Actor().FlowLight()) return;
    Actor().FlowLightInfo = args;
    Actor().SetFlowLight(args.flowLight);
}

void CharacterDataController::OnHaste(const ActorHasteArgs& args) {
    if (args.haste == Actor().bHaste) return;
    Actor().HasteInfo = args;
    Actor().bHaste = args.haste;
}

static bool IsWalking(const RTSMoveArgs& args) {
    return args.type == GOALTYPE_FOLLOW || args.type == GOALTYPE_SEEK;
}

void CharacterDataController::OnActorMove(const RTSMoveArgs& args) {
    Actor().Moving.SetValue(IsWalking(args));
}

void CharacterDataController::OnActorStop(const RTSMoveArgs& args) {
    // The end of another kind of goal says nothing about walking, so Moving stays as it is.
    if (IsWalking(args)) Actor().Moving.SetValue(false);
}

void CharacterDataController::OnVisibleChange(bool isVisible, bool) {
    // The effect is meant for buildings that aren't allied while they are out of sight; becoming
    // visible switches it off.
    Actor().SetFogEffect(!isVisible && !Actor().IsAlly() && Actor().Is(EROLE_BUILDING));
}

void CharacterDataController::OnOutlineChange(bool hasOutline, bool) { Actor().SetOutline(hasOutline); }

void CharacterDataController::OnRealShadowChange(bool hasShadow, bool) {
    Actor().SetRealShadow(hasShadow && Actor().Is(EROLE_CAN_USE_REALSHADOW));
}
