/*
 * Decides which state a skill button is in, and what each state does to its images and input. The
 * controller listens to the button, its skill and its hero; a change in any of them leads to a
 * request for one state or to a new evaluation in OnSkillButtonState. Unforced requests are
 * checked against the table of transitions, using the skill's current condition. The state objects
 * then show or hide images on entry and exit, and those with running values redraw them in
 * OnUpdate.
 */
#include "battle/buttons/skill_button_states.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/buttons/events.h"
#include "battle/hud/events.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/effects/ui_effect_define.h"
#include "engine/engine.h"

using namespace GameUI;

namespace Event = LevelEventDefine;
using State = SkillButtonState;

namespace {
// ---- Allowed transitions between states, unless forced

using Skill = HeroSkillModel;
using Test = bool (*)(const Skill&);
bool Always(const Skill&) { return true; }
bool Active(const Skill& s) { return s.Active.Value(); }
bool Ready(const Skill& s) { return s.Ready(); }
bool CoolDone(const Skill& s) { return s.CoolDone(); }
bool IsCoolingDown(const Skill& s) { return !s.CoolDone(); }
bool NoMana(const Skill& s) { return !s.ManaEnough(); }
bool HasMana(const Skill& s) { return s.ManaEnough() && s.Ready(); }
bool Disabled(const Skill& s) { return s.IsDisable(); }
bool DisabledWithMana(const Skill& s) { return s.ManaEnough() && s.IsDisable(); }
bool Enabled(const Skill& s) { return !s.IsDisable(); }
bool Dead(const Skill& s) { return s.IsDeadState(); }
bool IsAlive(const Skill& s) { return !s.IsDeadState(); }
// A sustained skill blocks the button in the same way as death, and shares its state.
bool DeadOrBusy(const Skill& s) { return s.IsDeadState() || s.IsSustained(); }
bool Silenced(const Skill& s) { return s.IsSilence(); }
bool NotSilenced(const Skill& s) { return !s.IsSilence(); }
bool Imprisoned(const Skill& s) { return s.IsImprisonment(); }
bool Free(const Skill& s) { return !s.IsImprisonment(); }
bool UnUseable(const Skill& s) { return s.IsUnUseable(); }
bool Useable(const Skill& s) { return !s.IsUnUseable(); }
// Marks a transition that only a forced change can make.
constexpr Test never = nullptr;

// A change needs both the row's required test and the test for its target. For example, a button
// in CD can go to NoMana only when the cooldown is done and the mana is too low.
struct Transitions {
    Test required;   // for every transition
    Test to[10];     // conditions by target state; columns and rows are in the order of SkillButtonState
};

// The columns for Inactive and Cast contain only never, so the controller has to force these two.
// The diagonal is never as well, which refuses an unforced change to the current state. A new
// state needs a row, a column in every row, and a case in MakeState, all at the index of its enum
// value.
constexpr Transitions leaving[] = {
    // to Inactive, Ready, Disable, CD, NoMana, Dead, Cast, Silence, Imprisonment, UnUseable
    {Active, {never, Always, Disabled, IsCoolingDown, NoMana, never, never, Silenced, Imprisoned, never}},
    {Always, {never, never, Disabled, Always, Always, Always, never, Silenced, Imprisoned, UnUseable}},
    {Enabled, {never, Ready, never, never, NoMana, Dead, never, Silenced, Imprisoned, UnUseable}},
    {CoolDone, {never, Ready, Disabled, never, NoMana, DeadOrBusy, never, Silenced, Imprisoned, UnUseable}},
    {Always, {never, HasMana, DisabledWithMana, never, never, Dead, never, Silenced, Imprisoned, UnUseable}},
    {IsAlive, {never, Ready, never, never, NoMana, never, never, never, never, never}},
    {Always, {never, Ready, never, IsCoolingDown, never, never, never, never, never, never}},
    {NotSilenced, {never, Ready, Disabled, never, NoMana, Dead, never, never, Imprisoned, UnUseable}},
    {Free, {never, Ready, Disabled, never, NoMana, never, never, Silenced, never, never}},
    {Useable, {never, Ready, never, never, NoMana, Dead, never, never, never, never}},
};

// ---- The states

// Draws an image over the button, and disables its input.
class ButtonState : public TState<SkillButtonActor> {
public:
    explicit ButtonState(ESkillButtonImageType picture = Img_None) : picture_(picture) {}

    bool CanInterrupt(int target) override {
        const Transitions& row = leaving[Index()];
        // The target is tested for null before anything is called. required has no such test, so
        // every row must supply one, with Always if there is no condition.
        return row.to[target] && row.required(Skill()) && row.to[target](Skill());
    }

    // Ready is the only state with a condition of its own here: the skill must be active.
    bool TryChange() override { return Index() != int(State::Ready) || Skill().Active.Value(); }

    bool OnEnter() override {
        View().OnImageShow(true, picture_);
        Button().EnableSkillInput(false);
        return true;
    }

    bool OnExit() override {
        View().OnImageShow(false, picture_);
        return true;
    }

protected:
    SkillButtonActor& Button() const { return *Context(); }
    SkillButtonModelBehavior& View() const { return Button().ButtonModel().View(); }
    HeroSkillModel& Skill() const { return *Button().Context(); }

private:
    const ESkillButtonImageType picture_;
};

struct SkillButtonInactiveState final : ButtonState {
    SkillButtonInactiveState() : ButtonState(Img_Dark) {}

    void OnUpdate() override {
        // Input may be enabled by others while the skill is inactive, so it is checked on each
        // update and turned off again.
        if (const SkillInput* const input = Button().SkillInput(); input && input->Enable())
            Button().EnableSkillInput(false);
    }
};

struct SkillButtonReadyState final : ButtonState {
    // Does not call the base method, which would disable the input. HideCD also removes Img_Dark,
    // whichever state or refresh had shown it.
    bool OnEnter() override {
        if (!Button().SkillInput()) return true;
        Button().EnableSkillInput(true);
        Button().ButtonModel().HideCD();
        return true;
    }
};

struct SkillButtonDisableState final : ButtonState {
    SkillButtonDisableState() : ButtonState(Img_Disable) {}

    bool OnEnter() override {
        ButtonState::OnEnter();
        const DynamicCharacter* const hero = Button().RelatedHero();
        // Corrects what the base method has just shown: the image stays only if the hero is in an
        // abnormal state, whereas the input is disabled in either case.
        View().OnImageShow(hero && hero->State.IsAbnormal(), Img_Disable);
        timeout = 0;
        return true;
    }

    void OnUpdate() override {   // reports once if the state lasts too long
        // The old value is compared before time is added, so only the update that crosses the
        // limit raises the event: 9.99 + 0.02 passes 10 and reports, and the next update finds
        // wasTimedOut true. OnEnter starts the count again.
        const bool wasTimedOut = timeout > maxSeconds;
        timeout += Engine::Get().DeltaTime();
        if (!wasTimedOut && timeout > maxSeconds) Button().RaiseEvent(Event::ELE_SKILLBUTTON_DISABLE_TIMEOUT);
    }

    static constexpr float maxSeconds = 10;
    float timeout = 0;
};

struct SkillButtonCDState final : ButtonState {
    bool OnEnter() override {
        // The attack button still accepts touches during its cooldown; other skills do not.
        Button().EnableSkillInput(Skill().Type == SK_ATTACK);
        return true;
    }

    bool OnExit() override {
        Button().ButtonModel().HideCD();
        const SkillLevel* const level = Skill().LevelModel;
        // The effect announces that the skill can be used again. CoolDone() is needed because a
        // forced change, for example to Inactive, can end this state in the middle of a cooldown.
        if (Skill().Type != SK_ATTACK && level && level->CDTime > 0 && Skill().CoolDone() &&
            SettingMgr::Instance().CurrentSetting().SkillCD.Value())
            Button().ButtonModel().Root()->PlayUIEffect(UIEffectDefine::EFFECT_RETRY);
        return true;
    }

    void OnUpdate() override {
        if (!Skill().Hide) Button().ButtonModel().ShowCD(Skill().CD.Value(), Skill().MaxCDTime);
    }
};

struct SkillButtonCastState final : ButtonState {
    bool OnExit() override {
        View().OnFillAmount(0, Img_CastRing);
        return true;
    }

    void OnUpdate() override {
        // A CBSTime of 300 with a CastTime of 1200 fills a quarter of the ring. Skills with a
        // CastTime of 0 are skipped, which also avoids dividing by it.
        if (const SkillLevel* const level = Skill().LevelModel; level && level->CastTime)
            View().OnFillAmount(float(Skill().CBSTime.Value()) / float(level->CastTime), Img_CastRing);
    }
};

struct SkillButtonUnUseableState final : ButtonState {
    SkillButtonUnUseableState() : ButtonState(Img_Mask) {}
    // If Useable is true, this returns false before the image or the input has been touched.
    bool OnEnter() override { return !Skill().Useable.Value() && ButtonState::OnEnter(); }
};

// States that differ only in their image use ButtonState itself. Each call makes a new object, so
// controllers do not share a timeout.
Ref<ButtonState> MakeState(State state) {
    switch (state) {
    case State::Inactive: return make<SkillButtonInactiveState>();
    case State::Ready: return make<SkillButtonReadyState>();
    case State::Disable: return make<SkillButtonDisableState>();
    case State::CD: return make<SkillButtonCDState>();
    case State::NoMana: return make<ButtonState>(Img_Disable);
    case State::Dead: return make<ButtonState>(Img_Mask);
    case State::Cast: return make<SkillButtonCastState>();
    case State::Silence: return make<ButtonState>(Img_Silence);
    case State::Imprisonment: return make<ButtonState>(Img_Imprison);
    case State::UnUseable: return make<SkillButtonUnUseableState>();
    }
    return nullptr;
}
}   // namespace

void TBSkillButtonController::AddStates(std::initializer_list<State> states) {
    // The enum value becomes the state's index, which CanInterrupt uses to find its row in the
    // table.
    for (const State state : states) AddState(int(state), MakeState(state));
}

void TBSkillButtonController::OnEnable() {
    // A button without a skill subscribes to nothing and switches its controller off.
    if (!Context()->Context()) {
        enable_ = false;
        return;
    }
    Context()->ContextNotifier.AddListener(listening_.bind<&TBSkillButtonController::OnContext>(this));
    Context()->AddEventListener(Event::ELE_SKILLBUTTON_DISABLE_TIMEOUT,
                                listening_.bind<&TBSkillButtonController::OnDisableTimeout>(this));
}

void TBSkillButtonController::OnDisable() {
    listening_.Clear();
    contextListening_.Clear();
}

void TBSkillButtonController::OnContext(Ref<HeroSkillModel> skill) {
    // Comes before the null checks, so that the previous skill and hero can no longer change this
    // button, even if there is no new skill.
    contextListening_.Clear();
    DynamicCharacter* const hero = skill ? skill->Context() : nullptr;
    if (!hero) return;
    skill->Active.AddListener(contextListening_.bind<&TBSkillButtonController::OnActiveSkill>(this));
    skill->State.AddListener(contextListening_.bind<&TBSkillButtonController::OnSkillButtonState>(this));
    hero->Alive.AddListener(contextListening_.listener(this));
    for (const int state :
         {STATE_UNUSABLE, STATE_DYING, STATE_SUSTAINEDSkill, STATE_SILENCE, STATE_IMPRISONMENT})
        hero->State.AddListener(state, contextListening_.listener(this));
    for (const int number : {HERO_CURR_MP, HERO_CURR_HP})
        hero->DynamicData.AddDataChangeListener(number, contextListening_.listener(this));
    hero->AddEventListener(Event::ELE_ACTOR_ABNORMAL,
                           contextListening_.bind<&TBSkillButtonController::OnActorAbnormal>(this));
    // Starts from a known state, because the state left by the previous skill would otherwise
    // decide which transitions are allowed. It has to be forced, as no row permits Inactive.
    Change(State::Inactive, true);
    OnSkillButtonState();
}

// Checks the most important state first: a dead hero who is also silenced shows "dead".
void TBSkillButtonController::OnSkillButtonState() {
    const HeroSkillModel& skill = *Context()->Context();
    const DynamicCharacter* const hero = skill.Context();
    if (!skill.Active.Value() || !hero) return;
    // A finished skill goes to CD before anything else is considered, even death. The change is
    // forced because most rows, such as Silence, do not allow CD.
    if (skill.State.Value() == SkillState::FINISH) return Change(State::CD, true);
    // From here on the first match ends the search, even if the table then refuses the change and
    // the button stays as it was.
    if (DeadOrBusy(skill)) return Change(State::Dead);
    if (skill.IsDisable()) return Change(State::Disable);
    if (skill.IsSilence()) return Change(State::Silence);
    if (!skill.ManaEnough()) return Change(State::NoMana);
    if (skill.IsImprisonment()) return Change(State::Imprisonment);
    if (skill.IsUnUseable()) return Change(State::UnUseable);
    if (skill.State.Value() == SkillState::CBS)
        Change(State::Cast, true);
    else
        Change(State::Ready);
}

void TBSkillButtonController::OnActiveSkill(bool active) {
    if (active)
        OnSkillButtonState();
    else
        Change(State::Inactive, true);
}

// The end of one condition does not mean that the button is ready, so everything is evaluated
// again. If silence ends while the hero is still imprisoned and has enough mana, the button goes
// to Imprisonment and not to Ready.
void TBSkillButtonController::ChangeWhile(bool on, State state) {
    if (on)
        Change(state);
    else
        OnSkillButtonState();
}

void TBSkillButtonController::OnAliveChange(bool isAlive, bool) { ChangeWhile(!isAlive, State::Dead); }

void TBSkillButtonController::OnActorAbnormal(const ActorAbnormalArgs& args) {
    ChangeWhile(args.isOn, State::Disable);
}

void TBSkillButtonController::OnStateChange(int state, bool isOn, bool) {
    // The two remaining states that OnContext subscribes to, STATE_DYING and STATE_SUSTAINEDSkill,
    // both lead to Dead.
    ChangeWhile(isOn, state == STATE_SILENCE        ? State::Silence
                      : state == STATE_IMPRISONMENT ? State::Imprisonment
                      : state == STATE_UNUSABLE     ? State::UnUseable
                                                    : State::Dead);
}

// The arguments are ignored: a change of either health or mana reads the current values from the
// skill and hero.
void TBSkillButtonController::OnDataChange(int, int, int) {
    const HeroSkillModel& skill = *Context()->Context();
    const DynamicCharacter* const hero = skill.Context();
    ChangeWhile(!skill.ManaEnough(), hero && hero->Alive.Value() ? State::NoMana : State::Dead);
}

// The cast has started, but never continued.
void TBSkillButtonController::OnDisableTimeout() {
    TSimpleNotifierEnum<SkillState>& state = Context()->Context()->State;
    // Setting FINISH notifies OnSkillButtonState, which forces CD and so takes the button out of
    // Disable. A skill in any other phase than CP is left alone.
    if (state.Value() == SkillState::CP) state.SetValue(SkillState::FINISH);
}
