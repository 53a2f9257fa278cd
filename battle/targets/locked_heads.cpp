/*
 * Decides which enemy heroes get a portrait, which portrait is selected, and what a tap or a
 * dragged skill does to the hero behind it. Every update refills the shared list in
 * BattleLockedHeadDataMgrNew, and the panel shows the result. Taps, drags and sent attacks arrive
 * as events and go through Select(), whose end time is checked in the next updates. A drag lives
 * in two places, DragInSkill and dragTargetIndex_, which are set together when it enters a
 * portrait and cleared together when it ends.
 */
#include "battle/targets/locked_heads.h"
#include "base/game_time.h"
#include "battle/actors/character_helper.h"
#include "battle/buttons/skill_button_manager.h"
#include "battle/control/joystick_move_controller.h"
#include "battle/hud/events.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/targets/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/universe.h"
#include "core/settings/setting_mgr.h"
#include "lobby/players/summoner_mgr.h"

using Heads = BattleLockedHeadDataMgrNew;

static auto& All() { return Heads::Instance().ListData; }
static const ActorRef& PlayerHero() { return BattleDataManager::Instance().ActivePlayer.Value(); }
// A selection lasts half as long while the player is walking.
static int SelectionMs() { return MoveJoystick::Instance().IsMoving ? 500 : 1000; }

void BattleLockedHeadBusinessNew::OnStart() {
    Listen<&This::OnFakerAdd>(BehaviorEvent::EVENT_FAKER_ALIVE_ADD);
    Listen<&This::OnFakerDel>(BehaviorEvent::EVENT_FAKER_ALIVE_DEL);
    Listen<&This::OnTap>(BattleEvent::BATTLE_LOCKEDHEAD_TRIGGER_ATTACK);
    Listen<&This::OnDrag>(BattleEvent::BATTLE_LOCKEDHEAD_DRAG_EVENT);
    Listen<&This::OnTouchUp>(BattleEvent::BATTLE_LOCKEDHEAD_TOUCH_UP);
    Listen<&This::OnAttackSend>(BattleEvent::BATTLE_ATTACK_SEND);
    Listen<&This::Unselect>(BattleEvent::BATTLE_LOCKEDHEAD_OTHERSKILLUSERED);
    Listen<&This::OnAbnormal>(BattleEvent::BATTLE_PLAYER_ABNORMALISON);
}

// ---- Heroes with portraits

void BattleLockedHeadBusinessNew::OnUpdate(float) {
    const Ref<SkillInput> dragged = SkillInputMgr::Instance().DragInSkill.get();
    if (dragged && !dragged->Show()) CancelSkillDrag();   // a stun has ended the aim
    // Runs in every update after the end time, so Unselect() needs no timer of its own: its end
    // time has already been reached.
    if (Clocks::Battle().Now() >= selectedUntil_) Heads::Instance().SelectedData(-1);
    // FindHeroes() comes first because it may reset a whole entry, including the `moved` flag that
    // FindPlaces() sets.
    FindHeroes();
    FindPlaces();
    for (LockedHeadData& head : All()) {
        head.Visiable = head.actor() && IsNear(*head.actor());
        // The double stands in for the hero just while the hero is invisible and not probed.
        // Otherwise the portrait returns to the real hero.
        if (head.faker && head.hero &&
            (!head.hero->State.Is(STATE_INVISIBLE) || head.hero->State.Is(STATE_PROBED)))
            head.faker = nullptr;
    }
}

void BattleLockedHeadBusinessNew::FindHeroes() {
    std::size_t count = 0;
    if (SettingMgr::Instance().CurrentSetting().TargetLockMode.Value() == ETargetLockType::TargetLockHead)
        if (const auto* const director = DynamicCharacterDirector::Current())
            director->ForEach([&](DynamicCharacter& hero) {
                const bool isPlayerHero =
                    hero.Owner && !BattleDataManager::IsForgeryInstanceID(hero.InstanceID());
                // Heroes after the fifth get no portrait. Distance isn't checked here, so a hero
                // who is far away still takes a place and its portrait is merely hidden.
                if (!isPlayerHero || hero.IsAlly() || count == All().size()) return;
                // An unchanged hero keeps its double and its selection; a different hero starts
                // with a fresh entry.
                if (LockedHeadData& head = All()[count++]; head.hero != &hero) head = {.hero = &hero};
            });
    while (count < All().size()) All()[count++] = {};
}

// Portraits share their positions with the item buttons; if a button is visible, the portrait moves above it.
void BattleLockedHeadBusinessNew::FindPlaces() {
    // Button positions 5 to 9 belong to portraits 0 to 4: a button at position 7 moves portrait 2,
    // and one at position 4 gives -1 and is ignored.
    constexpr int firstPlace = 5;
    for (LockedHeadData& head : All()) head.moved = false;
    const auto* const buttons = Context()->FindTool<SkillButtonManager>();
    for (int type = SK_ATTACK; buttons && type <= SK_HITTOWER; ++type)
        if (const SkillButtonActor* const button = buttons->FindActor(type))
            if (const int index = button->uiPosition() - firstPlace; index >= 0 && index < Heads::dataCount)
                All()[index].moved = true;
}

bool BattleLockedHeadBusinessNew::IsNear(const DynamicCharacter& enemy) const {
    if (!PlayerHero() || !PlayerHero()->Alive.Value() || !PlayerHero()->ScreenVisible.Value()) return false;
    if (!enemy.Alive.Value() || !enemy.ScreenVisible.Value() || !enemy.Visiable.Value()) return false;
    const SkillInput* const aimed = SkillInputMgr::Instance().CurrentSkillInput();
    const HeroSkillModel* const skill = aimed ? aimed->Context() : nullptr;
    const bool needsTarget = skill && skill->Model().OperationType == ESOP_TARGET;
    // Aiming a skill that needs a target can widen the range but not narrow it: a skill range of
    // 30 gives 30, a range of 4 still gives 22.
    return CompareDistanceEx(*PlayerHero(), enemy,
                             std::max(searchRange, needsTarget ? skill->RangeLength : 0));
}

// Compares the heroes and not their doubles, so the id of a double isn't found.
int BattleLockedHeadBusinessNew::IndexOf(int actorID) const {
    for (std::size_t i = 0; i < All().size(); ++i)
        if (All()[i].hero && All()[i].hero->InstanceID() == actorID) return int(i);
    return -1;
}

void BattleLockedHeadBusinessNew::OnFaker(int id, bool isThere) {
    DynamicCharacter* const faker = DynamicCharacterDirector::Find(id);
    if (!faker)
        return GameLogging::Error("The double {0} {1}, but its actor wasn't found", id,
                                  isThere ? "appeared" : "disappeared");
    // A double is tied to its hero by ParentID. If that hero has no portrait, nothing changes.
    if (const int index = IndexOf(faker->ParentID); index >= 0)
        All()[index].faker = isThere ? faker : nullptr;
}

// ---- Selection

void BattleLockedHeadBusinessNew::Select(int index, int milliseconds) {
    Heads::Instance().SelectedData(index);
    // The end time has 64 bits, so even the largest int can be added for a selection that
    // shouldn't run out.
    selectedUntil_ = Clocks::Battle().Now() + milliseconds;
}

// The argument is either the attacked character or the skill that was used. Targets that aren't
// heroes leave the selection alone, while a hero without a portrait gives -1 and clears it.
void BattleLockedHeadBusinessNew::OnAttackSend(const EventArg& args) {
    if (const auto* const enemy = args.As<DynamicCharacter>()) {
        if (enemy->Is(EROLE_HEROS)) Select(IndexOf(enemy->InstanceID()), SelectionMs());
    } else if (const auto* const skill = args.As<HeroSkillModel>(); skill && skill->Context()) {
        const ActorRef& target = skill->Context()->CurrentTarget.Value();
        if (target && target->Is(EROLE_HEROS)) Select(IndexOf(target->InstanceID()), 500);
    }
}

void BattleLockedHeadBusinessNew::OnAbnormal(bool on) {
    if (on) Unselect();
}

// ---- Touches

void BattleLockedHeadBusinessNew::OnTap(int index) {
    const Ref<SkillInput> attack = SkillInputMgr::Instance().FindSkillType(SK_ATTACK);
    if (!attack || !PlayerHero()) return;
    Select(index, SelectionMs());
    // The target is set before the attack is triggered. While a double stands in for the hero,
    // actor() returns the double, so that is what gets attacked.
    ChangeCurrentTarget(*PlayerHero(), All()[index].actor());
    attack->TriggerSkill();
}

void BattleLockedHeadBusinessNew::OnDrag(const LockHeadDragEventArgs& args) {
    using enum GameUI::GestureDragInPhase;
    SkillInputMgr& inputs = SkillInputMgr::Instance();
    const SkillInput* const aimed = inputs.CurrentSkillInput();
    // Skills for allies can't be cast here.
    if (aimed && aimed->Context() && !aimed->Context()->Model().EnemyMask) return;
    if (args.Phase == DragIn) {
        if (PlayerHero()) PlayerHero()->PreSelectTarget = All()[args.index].actor();
        inputs.DragInSkill = inputs.CurrentSkillInput();
        dragTargetIndex_ = args.index;
        // Keeps the portrait selected for as long as the finger rests on it. DragEnd or DragOut
        // then replaces this end time.
        Select(args.index, std::numeric_limits<int>::max());
    } else if (args.Phase == DragEnd) {
        // DragInSkill and dragTargetIndex_ are kept here, because OnTouchUp() needs them to cast
        // the skill.
        Select(args.index, SelectionMs());
    } else if (args.Phase == DragOut) {
        CancelSkillDrag();
    }
}

void BattleLockedHeadBusinessNew::CancelSkillDrag() {
    SkillInputMgr::Instance().DragInSkill = {};
    dragTargetIndex_ = -1;
    Unselect();
}

// The finger that dragged a skill here was lifted.
void BattleLockedHeadBusinessNew::OnTouchUp() {
    // Both values are taken and cleared before any check, so an early return leaves no old drag
    // behind and a second event does nothing.
    const int index = std::exchange(dragTargetIndex_, -1);
    const Ref<SkillInput> input = std::exchange(SkillInputMgr::Instance().DragInSkill, {}).get();
    if (index < 0 || !input || !input->Caster()) return;
    Select(index, SelectionMs());
    const LockedHeadData& head = All()[index];
    // The portrait may have been hidden during the drag, for example because the hero died or left
    // the range. The skill isn't cast then, and the target chosen by OnDrag() is dropped.
    if (!head.Visiable) {
        if (PlayerHero()) PlayerHero()->PreSelectTarget = nullptr;
        return;
    }
    ChangeCurrentTarget(*input->Caster(), head.actor());
    input->TriggerSkill();
}
