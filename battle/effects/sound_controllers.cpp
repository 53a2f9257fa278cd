/*
 * Turns battle events into voice lines, footsteps and changes of the music. A hero's handlers
 * decide whether a line is due, then pass a name pattern to Say or Effect, where the skin's key
 * completes it, and Post sends it on as a 3D sound. Cooldowns are kept as the time of the last
 * line. The music controller reacts to the actor's AmbientState and to hits, and a single timer
 * decides when the music changes back. Timers call back into the controllers, so these remove them
 * in OnDeInit.
 */
#include "base/fatal_define.h"
#include "base/game_time.h"
#include "battle/actors/character_controller.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/creators.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/control/events.h"
#include "battle/effects/effects_module.h"
#include "battle/effects/events.h"
#include "battle/events/battle_args.h"
#include "battle/panels/events.h"
#include "battle/view/battle_camera_model.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/battle_time_mgr.h"
#include "core/app/global_define.h"
#include "core/settings/events.h"
#include "core/sound/wwise_controller.h"

namespace Event = LevelEventDefine;

// Voices of actors, and the mood of the music.
namespace {
constexpr float viewportFactor = 2;   // sounds are heard up to this many times the visible range
const ActorRef& PlayerHero() { return BattleDataManager::Instance().ActivePlayer.Value(); }

class HeroSoundController final : public DynamicCharacterController,
                                  public IAliveEvent,
                                  public IMoveEvent,
                                  public IUpdate {
    static constexpr int provocationIntervalMs = 30'000, chatterIntervalMs = 17'000;
    static constexpr int longStandSeconds = 13, initialSilenceSeconds = 10;

    void OnEnable() override {
        Listen<&HeroSoundController::OnSkillDamage>(Event::ELE_SKILL_DAMAGE);
        Listen<&HeroSoundController::OnActorAlive>(Event::ELE_ACTOR_ALIVE);
        Listen<&HeroSoundController::OnActorDeath>(Event::ELE_ACTOR_DEATH);
        Listen<&HeroSoundController::OnKillEvent>(Event::ELE_ACTOR_HAS_KILLED);
        ListenTo<&HeroSoundController::OnBattleStart>(listening_, this,
                                                      UILogicEventDefine::UILogicEvent_BattleStart);
        // The rest concerns the player's own hero alone: other heroes have no idle lines, and they
        // need no Alive listener, since OnActorAlive speaks for revived allies.
        if (!Actor().IsActivePlayerHero()) return;
        ListenTo<&HeroSoundController::OnBattleOver>(listening_, this, Event::BATTLE_INS_END);
        Listen<&HeroSoundController::OnMotionState>(Event::ELE_ACTOR_MOTION_STATE);
        Actor().Alive.AddListener(listening_.listener(this));
        Actor().Moving.AddListener(listening_.listener(this));
    }

    void OnDeInit() override {
        // The timer lives in the actor's core and holds a callback bound to this object, so it
        // must not outlive the controller.
        if (chatterTimer_) Actor().Core->Timer().RemoveTimer(chatterTimer_);
    }

    // ---- Voice lines
    void OnBattleStart() {
        // Counting from the start of the battle holds the first provocation back for at least 30
        // seconds.
        lastProvocationAt_ = Clocks::Battle().Now();
        // A second start event says nothing, because born_ is already true. Other heroes get the
        // flag too, since OnActorAlive needs it.
        if (std::exchange(born_, true) || !Actor().IsActivePlayerHero()) return;
        dead_ = !Actor().Alive.Value();   // the player has rejoined the battle
        if (!dead_) Say("Born_{0}", true);
    }

    void OnSkillDamage(const SkillDamageArgs& args) {
        const auto skill = ActorSkillHelper::GetSkill(Actor(), args.id);
        if (skill && skill->Type >= SK_ITEM && skill->Type <= SK_SUMMOR_2) return;
        const bool hitsHero = std::ranges::any_of(args.targetList, [this](const auto& target) {
            const DynamicCharacter* const actor = Director().GetDynamicCharacter(target.id);
            return actor && actor->Is(EROLE_HEROS);
        });
        if (!hitsHero || Clocks::Battle().Now() - lastProvocationAt_ < provocationIntervalMs) return;
        // The interval starts even if Say then drops the line because the hero is off screen.
        lastProvocationAt_ = Clocks::Battle().Now();
        Say("Provocation_{0}");
    }

    void OnKillEvent(const ActorKillInfoArgs& args) {
        const DynamicCharacter* const killed = Director().GetDynamicCharacter(args.beKillerId);
        if (!killed)
            return GameLogging::Fatal(FatalDefine::HeroSoundControllerNullException,
                                      "Can't play the death sound of actor {0}: actor not found",
                                      args.beKillerId);
        if (killed->Is(EROLE_HEROS)) Say("Kill_{0}");
    }

    void OnActorDeath() {
        Say("Death_{0}");
        dead_ = true;
    }

    void OnActorAlive() {
        if (born_ && Actor().IsActivePlayerAlly() && !Actor().IsActivePlayerHero()) Say("ReBorn_{0}");
    }

    void OnAliveChange(bool isAlive, bool) override {
        // The test also clears dead_, so a death allows one ReBorn line, and a change to alive
        // without a death before it stays silent.
        if (isAlive && born_ && std::exchange(dead_, false)) Say("ReBorn_{0}");
    }

    // ---- Idle lines
    void OnMotionState(const ActorMotionStateArgs& args) {
        using enum MotionState;
        const bool isEntering = args.action == ActorMotionStateArgs::StateEnter,
                   isLeaving = args.action == ActorMotionStateArgs::StateExit;
        const bool isStanding = args.state == MotionStateStandCasualA,
                   isRunning = args.state == MotionStateRunCasualA;
        if (isEntering && (isStanding || isRunning)) Chatter();
        // Only the effects wait for the first 10 seconds to pass; the chatter above doesn't.
        // Without a server time Seconds gives 0, so the effects stay off.
        if (Seconds() <= initialSilenceSeconds) return;
        if (isEntering && isStanding) Effect("{0}_leisurefx_standby_start");
        if (isEntering && isRunning) Effect("{0}_leisurefx_traveling_start");
        const bool isMoving = Actor().Moving.Value();
        // The ending sound needs a real change between standing and moving: a hero who leaves the
        // standing state while Moving is false gets none.
        if (isLeaving && ((isStanding && isMoving) || (isRunning && !isMoving))) Effect("{0}_leisurefx_end");
    }

    void OnMoveChange(bool isMoving, bool) override {
        ITimerUtil& timers = Actor().Core->Timer();
        // Each start or stop sets the timer back to 17 seconds, so it fires only after that long
        // without a change. It is created at the first change, hence a hero who has never moved
        // has no timer.
        if (!chatterTimer_)
            chatterTimer_ =
                timers.AddTimer(chatterIntervalMs, bind<&HeroSoundController::PlayCasualAudio>(this), true);
        else
            timers.ResetTimer(chatterTimer_, chatterIntervalMs);
        // A hero who stops at second 40 and sets off at second 53 has stood for 13 seconds and
        // chatters; at second 52 this branch stays silent.
        if (!isMoving)
            standingSince_ = Seconds();
        else if (Seconds() - standingSince_ >= longStandSeconds)
            Chatter();
    }

    void PlayCasualAudio() {
        if (Context() && Actor().Alive.Value()) Chatter();
    }

    void Chatter() {
        if (!over_) Say("Leisure_{0}");
    }

    void OnBattleOver() { over_ = true; }

    static std::int64_t Seconds() {
        const RealTime* const time = BattleTimeMgr::Instance().ServerBusinessTime();
        return time ? time->NowSeconds() : 0;
    }

    // ---- Footsteps, by distance walked
    void OnUpdate(float) override {
        constexpr float step = 1.6f, teleportDistance = 5;
        const float distance = Distance(Actor().Position(), lastStep_);
        if (distance < step) return;
        // The mark moves before the test below, so a jump of more than 5 units is swallowed once
        // and isn't measured again in the next frame.
        lastStep_ = Actor().Position();
        if (distance > teleportDistance || !Actor().Alive.Value()) return;
        Post3DSoundEvent(Actor(), Actor().InWater.Value()                  ? "step_water"
                                  : Actor().Grass.Value()                  ? "step_grass"
                                  : Actor().StaticData().RiderRelateHeroID ? "step_hooves"   // riding
                                                                           : Name("step_{0}"));
    }

    // ---- Sound names contain the skin's key
    std::string Name(const char* pattern) const {
        const CharacterSkinData* const skin =
            Actor().CurSkin ? Actor().CurSkin->staticData().skinData() : nullptr;
        return skin && !skin->SoundKey.empty() ? Format(pattern, skin->SoundKey) : "";
    }

    void Say(const char* pattern, bool isAlwaysHeard = false) {
        std::string name = Name(pattern);
        // This must come before the prefix is added, or Post would take a bare prefix for a name.
        if (name.empty()) return;
        if (!Actor().IsActivePlayerHero()) {
            if (!BattleCameraHelper::IsInViewport(Actor().Position(), 0.5f)) return;
            name = std::string(GlobalDefine::AudioPrefixOther) + name;
        }
        Post(name, isAlwaysHeard);
    }

    void Effect(const char* pattern) { Post(Name(pattern), false); }

    void Post(const std::string& name, bool isAlwaysHeard) {
        if (name.empty()) return;
        SwitchBankGroup(Actor(), Actor().graphic());
        Post3DSoundEvent(Actor(), name, isAlwaysHeard, false, viewportFactor);
    }

    // Two clocks: the first value is in milliseconds of battle time, the second in seconds of
    // server time, so they can't be compared.
    std::int64_t lastProvocationAt_ = 0, standingSince_ = 0;
    bool born_ = false, dead_ = false, over_ = false;
    Vector3 lastStep_;
    Ref<ITimer> chatterTimer_;
};

class BigBossSoundController final : public DynamicCharacterController {
    void OnEnable() override {
        if (Actor().Alive.Value() && PlayerWithin(50))
            Post3DSoundEvent(Actor(), "TieLian_BigBoss", true, false, viewportFactor);
        Listen<&BigBossSoundController::OnDamage>(Event::ELE_ACTOR_DAMAGE);
    }

    void OnDamage(const ActorDamageArgs& args) {
        const DynamicCharacter* const attacker = Director().GetDynamicCharacter(args.attacker);
        if (!attacker || !attacker->IsAlly()) return;
        if (Clocks::Battle().Now() - lastProvocationAt_ >= 90'000 && PlayerWithin(100)) {
            lastProvocationAt_ = Clocks::Battle().Now();
            Post3DSoundEvent(Actor(), "Provocation_BigBoss", true, false, viewportFactor);
        }
        if (Clocks::Battle().Now() - lastHit_ < 13'800) return;
        lastHit_ = Clocks::Battle().Now();
        Post3DSoundEvent(Actor(), "BeHit_BigBoss", false, false, viewportFactor);
    }

    bool PlayerWithin(float metres) const {
        return PlayerHero() && Distance(PlayerHero()->Position(), Actor().Position()) <= metres;
    }

    // Both start at 0, so the first provocation needs a battle clock of at least 90,000 ms, and
    // the first hit sound one of at least 13,800 ms.
    std::int64_t lastProvocationAt_ = 0, lastHit_ = 0;
};

class BuildingSoundController final : public DynamicCharacterController {};   // silent

// The mood of the music follows what happens to the player's hero. Some moods last for a minimum time.
class HeroAmbientController final : public DynamicCharacterController,
                                    public IAmbientStateEvent,
                                    public IDataEvent {
    void OnInit() override { SetOptimize(OptimizeType::Myself); }

    void OnEnable() override {
        Actor().AmbientState.AddListener(listening_.listener(this));
        Actor().DynamicData.AddDataChangeListener(HERO_CURR_MOVE_SPEED, listening_.listener(this));
        Listen<&HeroAmbientController::OnDamage>(Event::ELE_ACTOR_DAMAGE);
        Listen<&HeroAmbientController::OnSkillDamage>(Event::ELE_SKILL_DAMAGE);
    }

    void OnDataChange(int, int value, int) override {
        WwiseController::Instance().SyncRTPCValue("Hero_Speed_RTPC", float(value));
    }

    void OnAmbientStateChange(Hero_AmbientState now, Hero_AmbientState) override {
        using enum Hero_AmbientState;
        static constexpr struct {
            Hero_AmbientState mood;
            const char* name;
            int minDurationMs;
        } moods[] = {{Usual, "Usual", 0},         {Ambush, "Ambush", 0},        {Fury, "Fury", 13'200},
                     {Passion, "Passion", 4'000}, {BigBoss, "BigBoss", 65'000}, {Ace, "Ace", 5'000},
                     {BeAced, "BeAced", 17'000}};
        // A mood ranked above Fury runs for its full time and drops the changes that arrive
        // meanwhile.
        if (in_ > Fury) return;
        // Fury is prolonged instead of replaced: if it began at 0 s and Ambush arrives at 10 s, it
        // lasts until 23.2 s. Only a higher mood breaks it off.
        if (in_ == Fury && now <= Fury) return Actor().Core->Timer().ResetTimer(timer_, 13'200);
        if (now == Passion && lastPassionAt_ && Clocks::Battle().Now() - lastPassionAt_ < 1'000) return;
        if (now == Passion) lastPassionAt_ = Clocks::Battle().Now();
        for (const auto& mood : moods)
            if (mood.mood == now) {
                WwiseController::Instance().SetState("Ambient", mood.name);
                // Usual and Ambush leave in_ and the timer alone, so a running fight timer still
                // ends later and sets the music anew.
                if (!mood.minDurationMs) return;
                // The pending timer may belong to a fight or to Fury; left running, it would end
                // the new mood too early.
                EndTimer();
                in_ = now;
                timer_ = Actor().Core->Timer().AddTimer(mood.minDurationMs,
                                                        bind<&HeroAmbientController::OnStateFinish>(this));
            }
    }

    // The hero counts as fighting for a while after each hit from or on an enemy hero or tower.
    void OnDamage(const ActorDamageArgs& args) { Fight(args.attacker); }

    void OnSkillDamage(const SkillDamageArgs& args) {
        for (const auto& target : args.targetList) Fight(target.id);
    }

    void Fight(int foe) {
        const DynamicCharacter* const actor = Director().GetDynamicCharacter(foe);
        // During a timed mood a fight changes nothing. in_ stays Usual in a fight, so an ambient
        // change can replace the fight music at once.
        if (in_ != Hero_AmbientState::Usual || !actor || actor->IsAlly()) return;
        if (!actor->Is(EROLE_HEROS | EROLE_TOWER)) return;
        WwiseController::Instance().SetState("Ambient", "Fight");
        // Each hit starts the 8 seconds afresh: hits at 0 s and 5 s keep the fight music until 13
        // s.
        EndTimer();
        timer_ = Actor().Core->Timer().AddTimer(8'000, bind<&HeroAmbientController::OnStateFinish>(this));
    }

    void OnStateFinish() {
        // The timer has fired, so the reference is dropped without RemoveTimer. in_ goes back
        // before SetValue, because OnAmbientStateChange listens to that value and would turn the
        // change away while in_ is above Fury.
        timer_ = nullptr;
        in_ = Hero_AmbientState::Usual;
        if (!Context()) return;
        // A value above Ambush is reset, and the listener then sets the music; Ambush and Usual
        // stay as they are, so the music state is sent directly.
        if (Actor().AmbientState.Value() > Hero_AmbientState::Ambush)
            Actor().AmbientState.SetValue(Hero_AmbientState::Usual);
        else
            WwiseController::Instance().SetState(
                "Ambient", Actor().AmbientState.Value() == Hero_AmbientState::Ambush ? "Ambush" : "Usual");
    }

    void EndTimer() {
        if (const auto timer = std::exchange(timer_, nullptr)) Actor().Core->Timer().RemoveTimer(timer);
    }

    void OnDeInit() override { EndTimer(); }
    Hero_AmbientState in_ = Hero_AmbientState::Usual;   // the mood that lasts at the moment
    Ref<ITimer> timer_;
    std::int64_t lastPassionAt_ = 0;
};
}   // namespace

void RegisterSoundControllers() {
    ActorCreators::Add<HeroSoundController, BigBossSoundController, BuildingSoundController,
                       HeroAmbientController>();
}
