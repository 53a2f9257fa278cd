/*
 * Translates battle events of an actor into effects, floating numbers, sounds and camera or
 * minimap events. CharacterEffectController handles what all actors share; heroes, soldiers and
 * towers extend its handlers and call the base version where they still need it. Effects come from
 * the FXActorDirector of the actor's context, while numbers go through NumberEffectHelper. Effects
 * that must be ended later are held in a SingleEffect, which Play and Stop manage.
 */
#include "battle/effects/effect_controllers.h"
#include "base/game_time.h"
#include "battle/actors/models/role_model.h"
#include "battle/control/events.h"
#include "battle/effects/events.h"
#include "battle/effects/number_effects.h"
#include "battle/input/events.h"
#include "battle/minimap/events.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/panels/events.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/universe.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
#include "lobby/players/summoner_mgr.h"
#include "net/message_args.h"
#include "platform/device/device.h"
#include <random>

namespace Event = LevelEventDefine;
using Fx = FXDataDefine;
using GameUtil::NumberEffectHelper;
using GameUtil::NumberEffectType;

static BattleDataManager& Battle() { return BattleDataManager::Instance(); }

// The context must have an FXActorDirector among its tools.
FXActorDirector& CharacterEffectController::Effects() const {
    return *Actor().Core->Context()->FindTool<FXActorDirector>();
}

// Subclasses that override this must call it, or they get no damage, kill, selection or target
// events.
void CharacterEffectController::OnEnable() {
    Listen<&CharacterEffectController::OnActorDamage>(Event::ELE_ACTOR_DAMAGE);
    Listen<&CharacterEffectController::OnActorKill>(Event::ELE_ACTOR_HAS_KILLED);
    Actor().Selected.AddListener(listening_.listener(this));
    Actor().DynamicData.AddDataChangeListener(HERO_CURR_TARGET, listening_.listener(this));
}

// Ends the effects that are held in a member. Others, such as the marks of a hit, aren't stopped
// here.
void CharacterEffectController::OnDisabled() {
    for (SingleEffect* const effect : {&selected_, &selectedDisc_, &damageDown_, &mark_}) Stop(*effect);
}

// ---- Hits and healing

void CharacterEffectController::OnActorDamage(const ActorDamageArgs& args) {
    if (!Actor().Visiable.Value()) return;
    const ActorRef& player = Battle().ActivePlayer.Value();
    // To avoid a flood of numbers, hits are shown only if the player's hero is the victim or the
    // attacker, or if the attacker is one of its children.
    if (Actor().IsActivePlayerHero() || args.attacker == Battle().ActivePlayerID() ||
        (player && player->HasChild(args.attacker)))
        ShowHit(args);
    // Healing is damage with negative power. It is shown for heroes whoever the healer is.
    if (Actor().Is(EROLE_HEROS) && args.power < 0) ShowHealing(args);
}

void CharacterEffectController::ShowHit(const ActorDamageArgs& args) {
    static constexpr int immune = DamageEffect_ImmuneDamage | DamageEffect_ImmuneRealDamage |
                                  DamageEffect_ImmuneMagicDamage | DamageEffect_ImmuneMagicEffect;
    static constexpr std::pair<int, int> marks[] = {
        {immune, Fx::MOMIAN}, {DamageEffect_Miss, Fx::MISS}, {DamageEffect_Jouk, Fx::JOUK}};
    // Tested one by one, so a hit with several flags shows several marks, even if it did no
    // damage.
    for (const auto& [effect, mark] : marks)
        if (args.effect & effect) Effects().PlayCommonEffect(mark, &Actor());
    if (args.power <= 0) return;

    // Critical hits are told apart first, whatever their damage type. Types without a number of
    // their own give None, and nothing is shown for them.
    const auto type = [&] {
        using enum NumberEffectType;
        if (args.effect & DamageEffect_Crit) return CritDamage;
        if (args.effect & DamageEffect_MagicCrit) return MagicCritDamage;
        if (Actor().State.Is(STATE_DAMAGEDOWN) && args.type != DamageType_RealDamage &&
            args.type != DamageType_Mana)
            Play(damageDown_, Fx::DamageDown);
        return args.type == DamageType_Normal       ? PhysicsDamage
               : args.type == DamageType_Magic      ? MagicDamage
               : args.type == DamageType_RealDamage ? RealDamage
               : args.type == DamageType_Mana       ? ManaDamage
                                                    : None;
    }();
    if (type != NumberEffectType::None)
        NumberEffectHelper::PlayNumberEffectMix(args.attacker, Actor().InstanceID(), args.power, &Actor(),
                                                Dummy_middle_0, type);
}

// Takes its parameters by value because the coroutine outlives the call. The actor is checked
// after the wait, as it may be gone by then.
static Routine ShowLater(Ref<DynamicCharacter> actor, int power, float seconds) {
    co_await Seconds{seconds};
    if (actor) NumberEffectHelper::PlayNumberEffect(power, actor, NumberEffectType::Heal);
}

void CharacterEffectController::ShowHealing(const ActorDamageArgs& args) {
    // With the setting on, each healing gets a number, delayed by a random part of a second so
    // that simultaneous ones spread out. With it off, only health from skills and potions gets
    // one, at once.
    const bool all = SettingMgr::Instance().PMSetting().NumberEffect.Value();
    const bool isLife =
        args.type == DamageType_SkillRestoreHealth || args.type == DamageType_PotionRestoreHealth;
    static std::minstd_rand random;
    if (all)
        Actor().Core->Coroutine().Start(
            ShowLater(&Actor(), args.power, std::uniform_real_distribution<float>()(random)));
    else if (isLife)
        NumberEffectHelper::PlayNumberEffect(args.power, &Actor(), NumberEffectType::Heal);
    // Wider than the condition for numbers: with the setting off, life steal and one kind of mana
    // potion still show the effect, but no number.
    if (all || isLife || args.type == DamageType_VampareRestoreHealth ||
        (args.type == DamageType_PotionRestoreMana && args.id == SkillDamageArgs::DamageId_FanHunShui_Mp))
        Effects().PlayCommonEffect(Fx::HEAL, &Actor());
}

// ---- Other events

void CharacterEffectController::OnActorKill(const ActorKillInfoArgs& args) {
    static constexpr struct {
        KillType kill;
        int effect;
        const char* sound;
    } lights[] = {{KT_Triple_Kill, Fx::Hero_TripleKill, "triple_kill_light"},
                  {KT_Ultra_Kill, Fx::Hero_QuadraKill, "quadra_kill_light"},
                  {KT_Rampage, Fx::Hero_PentaKill, "penta_kill_light"}};
    // Kill types that aren't in the table show nothing. The light appears on whichever actor made
    // the kill, the sound is for the player's hero alone.
    for (const auto& light : lights) {
        if (light.kill != args.killType) continue;
        Effects().Play(light.effect, &Actor(), Actor().InstanceID(), Actor().Position());
        if (Actor().IsActivePlayerHero()) WwiseHelper::PostUISoundEvent(light.sound);
    }
}

void CharacterEffectController::OnSelectChange(bool isSelected, bool) {
    if (!isSelected) {
        Stop(selected_);
        return Stop(selectedDisc_);
    }
    // Stop empties the handle at once, so a ring that is still fading doesn't prevent a new one.
    if (selected_.effect) return;
    selected_.effect = Effects().PlayCommonEffect(Fx::SELECTED, &Actor());
    const bool isTower = Actor().Is(EROLE_TOWER), isCamp = Actor().Is(EROLE_ALLCAMP);
    // Heroes have 103, towers 101, camps 102 and others 100. An allied soldier therefore gets ring
    // 110 and disc 10, an enemy one 100 and 0.
    int ring = Actor().Is(EROLE_HEROS) ? 103 : 100;
    if (isTower || isCamp) ring = isTower ? 101 : 102;
    const int allyOffset = Actor().IsAlly() ? 10 : 0;   // each model also exists in the allies' color
    if (selected_.effect) selected_.effect->ChangeFXModel(ring + allyOffset);
    // Towers and camps have a ring but no disc.
    if (isTower || isCamp) return;
    selectedDisc_.effect = Effects().PlayCommonEffect(Fx::SELECTED_Di, &Actor());
    if (selectedDisc_.effect) selectedDisc_.effect->ChangeFXModel(allyOffset);
}

void CharacterEffectController::OnTarget(int id) {
    constexpr int markingRoleId = 1033;
    if (Actor().StaticData().RoleID != markingRoleId) return;
    // The mark sits on the target and not on this actor, so the old target's mark has to end
    // before the new target gets one.
    Stop(mark_);
    mark_.effect = Effects().Play(Fx::LockOn, Director().GetDynamicCharacter(id));
}

// ---- Heroes

void HeroEffectController::OnEnable() {
    // Registers the shared events first; the lines below add those that only heroes react to.
    CharacterEffectController::OnEnable();
    Listen<&HeroEffectController::OnActorMoney>(Event::ELE_ACTOR_MONEY);
    Listen<&HeroEffectController::OnActorSkillInput>(Event::ELE_ACTOR_SKILL_INPUT);
    Listen<&HeroEffectController::OnLevChange>(Event::ELE_ACTOR_LEVEL_UP);
    Listen<&HeroEffectController::OnNoTarget>(Event::ELE_ACTOR_NOTARGET);
    Listen<&HeroEffectController::OnPassiveCannotUse>(Event::ELE_ACTOR_PASSIVE_CANNOTUSE);
    if (!SummonerMgr::Instance().IsReferee())
        Listen<&HeroEffectController::OnReborn>(Event::ELE_ACTOR_REBORN);
    Battle().ActivePlayer.AddListener(listening_.listener(this));
}

void HeroEffectController::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // Every hero hears of the change, so both the old and the new player hero get the right mode.
    // Without a new hero, the mode stays as it was.
    if (hero) SetOptimize(Actor().IsActivePlayerHero() ? OptimizeType::None : OptimizeType::Screen);
}

void HeroEffectController::OnActorDamage(const ActorDamageArgs& args) {
    CharacterEffectController::OnActorDamage(args);
    // Healing ends here, but a hit with power 0 still counts as an attack.
    if (!Actor().IsActivePlayerHero() || args.power < 0) return;
    GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_CAMERA_EFFECT, &Actor(), args);
    // During an automatic run, a hit also resets the camera, returns it to the fixed mode and
    // shrinks the minimap.
    if (!Actor().AutoRun) return;
    Raise(BattleEvent::BATTLE_CAMERA_RESET_BUFFERPOS);
    Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::FixedMode);
    Raise(BattleEvent::Minimap_ShrinkMinimap);
}

void HeroEffectController::OnActorMoney(const MoneyEventArgs& args) {
    using Money = GameMsg::MsgMoneyEvent;
    const bool isAward = args.type == Money::AWARDMONEYTYPE_OWNER || args.type == Money::AWARDMONEYTYPE_ALL;
    if (!Actor().IsActivePlayerHero() || args.action != Money::ACTION_AWARDMONEY || !isAward) return;
    DynamicCharacter* const target = Director().GetDynamicCharacter(args.targetID);
    if (!target) return;
    // Gold for bigger targets is added up within the frame and shown as one number; soldiers and
    // beasts get a number for each award.
    if (!target->Is(EROLE_SOLIDER | EROLE_BEAST))
        return NumberEffectHelper::PlayNumberEffectMix(args.userID, args.targetID, args.money, target,
                                                       Dummy_middle_0, NumberEffectType::BigGold);
    NumberEffectHelper::PlayNumberEffect(args.money, target, NumberEffectType::Gold);
    if (args.type == Money::AWARDMONEYTYPE_OWNER) Effects().PlayCommonEffect(Fx::GOLD, target);
}

void HeroEffectController::OnLevChange(const ActorLevelArgs& args) {
    if (args.curLevel > lastLevel_) Effects().Play(Fx::UPGRADE, &Actor(), Actor().InstanceID());
    // Holds the highest level so far, and level 1 resets it. After 3, a drop to 2 keeps 3, so
    // reaching 3 again shows nothing; after 1, level 2 shows the effect again.
    lastLevel_ = args.curLevel == 1 ? 1 : std::max(lastLevel_, args.curLevel);
}

void HeroEffectController::OnActorSkillInput(const ActorSkillInputArgs& args) {
    const bool isAiming = args.type == ActorSkillInputArgs::SET_Input_Begin;
    // Meanwhile, another skill may be cast.
    if (isAiming || args.type == ActorSkillInputArgs::SET_Input_End) Actor().SetWriteStencil(isAiming);
}

void HeroEffectController::OnReborn() {
    if (Actor().IsActivePlayerHero())
        Device::Instance().Vibrate(SettingMgr::Instance().CurrentSetting().AliveVibrate.Value());
}

// ---- Other actors

void SoldierEffectController::OnEnable() {
    CharacterEffectController::OnEnable();
    Listen<&SoldierEffectController::OnDeath>(Event::ELE_ACTOR_DEATH);
}

void SoldierEffectController::OnDisabled() {
    CharacterEffectController::OnDisabled();
    // hatred_ is unknown to the base class, so it has to be ended here.
    Stop(hatred_);
}

void SoldierEffectController::OnTarget(int id) {
    // The test for 0 matters when there is no player hero: both ids would be 0, and a soldier
    // without a target would be marked.
    if (id && id == Battle().PlayerHeroID)
        Play(hatred_, Fx::MonsterHatred);
    else
        Stop(hatred_);
}

void TowerEffectController::OnActorDamage(const ActorDamageArgs& args) {
    CharacterEffectController::OnActorDamage(args);
    if (!args.attacker) return;   // it decays by itself
    constexpr int signalIntervalMs = 60'000, alarmIntervalMs = 40'000;
    constexpr float seconds = 5;
    const auto now = Clocks::Battle().Now();
    const RoleModelBase* const body = Actor().RoleModel();
    // At most one signal a minute for each tower, as the time is kept in the actor. It is updated
    // even if the model has no position to show.
    if (Actor().IsAlly() && now - Actor().LastAttackTime > signalIntervalMs) {
        if (const ::Dummys* const dummys = body ? body->Dummys() : nullptr)
            MinimapHelper::AddSignal(Actor().InstanceID(), MinimapMessageType::Message_Tower_Attack,
                                     dummys->GetDummyPosition(Dummy_head_0), seconds);
        Actor().LastAttackTime = now;
    }
    // Has its own interval, independent of the signal above. Exactly 40 seconds after the last
    // alarm is still too early.
    if (Actor().Is(EROLE_TOWER_HEIGHT) && args.power > 0 && now - lastAlarmAt_ > alarmIntervalMs) {
        lastAlarmAt_ = now;
        WwiseHelper::PostUISoundEvent("height_tower_attacked");
    }
}
