/*
 * Puts another skill on a button and takes it back later. A skill event stores the new skill
 * through FadeOut, then OnUpdate shows the countdown and calls ChangeSkill, which sets the
 * button's context and, for a limited time, starts two timers; when they end, the ring is cleared
 * and the button's own skill returns. Enhancements skip the countdown and take effect at once. The
 * timer references double as state: a non-null rollbackTimer_ means that a temporary replacement
 * is running, so CancelTimer has to reset them.
 */
#include "battle/buttons/skill_replacement.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/buttons/events.h"
#include "battle/panels/events.h"
#include "core/events/game_event_manager.h"
#include "core/settings/setting_mgr.h"

namespace Event = LevelEventDefine;
using Action = SkillButtonAction;

static constexpr int returningSkillId = 834401;   // returns to the section that it came from

void SkillButtonSkillModelController::OnEnable() {
    // The skill held at this moment is what a rollback returns to, until RefreshNewSkillState
    // replaces it. Section -1 means that none is recorded.
    baseSkill_ = Button().Context();
    oldSkillSection_ = -1;
    ListenTo<&SkillButtonSkillModelController::OnSkillButtonEvent>(listening_, this,
                                                                   Event::ELE_ACTOR_SKILL_EVENT);
    ListenTo<&SkillButtonSkillModelController::OnReborn>(listening_, this, Event::ELE_ACTOR_REBORN_EVENT);
    if (Hero()) Hero()->Alive.AddListener(listening_.listener(this));
}

void SkillButtonSkillModelController::OnDisable() {
    SkillButtonController::OnDisable();
    CancelTimer(timer_);
    CancelTimer(rollbackTimer_);
    isFadingOut_ = false;
    baseSkill_ = newSkill_ = nullptr;
    oldSkillSection_ = -1;
}

void SkillButtonSkillModelController::CancelTimer(Ref<ITimer>& timer) {
    if (timer && Button().Core) Button().Core->Timer().RemoveTimer(timer);
    timer = nullptr;
}

void SkillButtonSkillModelController::OnSkillButtonEvent(const EventArg& sender,
                                                         const ActorSkillButtonArgs& args) {
    if (!ConcernsHero(sender)) return;
    const DynamicCharacter& hero = *Hero();
    const HeroSkillModel& now = *Button().Context();
    const bool sameType = args.type == now.Model().Type;
    switch (args.action) {
    case Action::ChangeSkillByID:
        if (args.oldSkillID == now.SkillID.Value())
            FadeOut(ActorSkillHelper::GetSkill(hero, args.newSkillID), args);
        break;
    case Action::ChangeSkillByRootID:
        if (args.oldSkillID == now.RootID) FadeOut(ActorSkillHelper::GetSkill(hero, args.newSkillID), args);
        break;
    case Action::ChangeSkillByType:
        if (sameType) FadeOut(ActorSkillHelper::GetSkillOfSection(hero, args.type, args.section), args);
        break;
    case Action::ChangeSkillByTypeButNotResetCD:
        if (sameType && now.Level.Value() > 0) ChangeWithoutReset(args);
        break;
    case Action::ChangeSkillByEnhance:
        if (sameType) ChangeByEnhance(args.newSkillID);
        break;
    case Action::RefreshNewSkillState:
        if (!newSkill_) break;
        // Makes the replacement the button's own skill, so a later rollback keeps it. If it is
        // still cooling down, its state has to say so.
        baseSkill_ = newSkill_;
        if (baseSkill_->CD.Value() > 0) baseSkill_->State.SetValue(SkillState::FINISH);
        break;
    default: break;
    }
}

void SkillButtonSkillModelController::ChangeByEnhance(int newSkillID) {
    const Skill now = Button().Context(), next = ActorSkillHelper::GetSkill(*Hero(), newSkillID);
    if (!next) return GameLogging::Error("Can't replace a skill: the hero has no skill {0}", newSkillID);
    // The new skill takes over what is left of the cooldown before the button switches to it. It
    // becomes active only if it has been learned, that is, if its level is above 0.
    now->CopyCooldownTo(*next);
    now->Active.SetValue(false);
    Button().SetContext(next);
    next->Active.SetValue(next->Level.Value() > 0);
}

void SkillButtonSkillModelController::ChangeWithoutReset(const ActorSkillButtonArgs& args) {
    oldSkillSection_ = args.section;
    const Skill next = ActorSkillHelper::GetSkillOfSection(*Hero(), args.type, args.section),
                old = ActorSkillHelper::GetSkill(*Hero(), args.oldSkillID);
    if (!next || !old)
        return GameLogging::Error(
            "Can't replace a skill: the hero has no skill of section {0} or no skill {1}", args.section,
            args.oldSkillID);
    old->CopyCooldownTo(*next);
    FadeOut(next, args);
}

// Only records the request, and OnUpdate carries it out. A second request during the countdown
// overwrites the first and starts the countdown again.
void SkillButtonSkillModelController::FadeOut(const Skill& next, const ActorSkillButtonArgs& args) {
    newSkill_ = next;
    fadeOutTimer_ = maxFadeOutTime_ = args.fadeOutTime;
    effectTime_ = args.time;
    isFadingOut_ = true;
}

void SkillButtonSkillModelController::OnUpdate(float elapse) {
    if (isFadingOut_) {
        HeroSkillModel& now = *Button().Context();
        // With the SkillCD setting switched off, the countdown is skipped and the change follows
        // in this update.
        const bool over = fadeOutTimer_ <= 0 || !SettingMgr::Instance().CurrentSetting().SkillCD.Value();
        now.Hide = !over;
        if (!over) {
            Model().ShowCD(fadeOutTimer_, maxFadeOutTime_);
            fadeOutTimer_ -= elapse;
        } else {
            isFadingOut_ = false;
            Model().HideCD();
            View().OnFillAmount(0, Img_EffectRing);
            View().OnImageShow(newSkill_ && !newSkill_->CanUse(), Img_Dark);
            ChangeSkill(newSkill_, effectTime_);
        }
    }
    // With 1500 ms left of 6 seconds the ring is a quarter full: 1500 / 1000 / 6 = 0.25.
    // effectTime_ can be 0 while a timer still runs, since FadeOut may already have stored a
    // permanent request, so it is tested before the division.
    if (timer_ && effectTime_ != 0) {
        View().OnFillAmount(float(timer_->Left()) / 1000 / effectTime_, Img_EffectRing);
        View().OnImageShow(!Button().Context()->CanUse(), Img_Dark);
    }
}

void SkillButtonSkillModelController::ChangeSkill(const Skill& skill, float seconds) {
    if (!skill) return GameLogging::Error("Can't assign a skill to a button: the hero doesn't have it");
    skill->Active.SetValue(skill->Level.Value() > 0);
    // Ends the timers of an earlier replacement, whose rollback would otherwise undo this one.
    // With 0 seconds no new ones start, and the skill stays until another change.
    CancelTimer(timer_);
    CancelTimer(rollbackTimer_);
    if (seconds != 0) {
        ITimerUtil& timers = Button().Core->Timer();
        const int milliseconds = int(seconds * 1000);
        timer_ =
            timers.AddTimer(milliseconds, bind<&SkillButtonSkillModelController::OnCastTimeCallBack>(this));
        rollbackTimer_ =
            timers.AddTimer(milliseconds, bind<&SkillButtonSkillModelController::OnRollBackSkillModel>(this));
    }
    Button().SetContext(skill);
}

void SkillButtonSkillModelController::OnCastTimeCallBack() {
    View().OnFillAmount(0, Img_EffectRing);
    CancelTimer(timer_);
}

// The replacement is over. Notifies all listeners that the button has its own skill again.
void SkillButtonSkillModelController::OnRollBackSkillModel() {
    // Cleared first, so that EndReplacement can't roll back a second time.
    CancelTimer(rollbackTimer_);
    const Skill base = baseSkill_, replaced = newSkill_;
    DynamicCharacter* const hero = base->Context();
    if (!hero) return;
    ActorSkillButtonArgs args{.action = Action::ChangeSkillByID,
                              .type = base->Type,
                              .actorID = hero->InstanceID(),
                              .oldSkillID = base->SkillID.Value(),
                              .newSkillID = replaced->SkillID.Value()};
    // The button still holds the replacement here, so this controller's own handler, which
    // compares oldSkillID with the current skill, ignores the event as long as the two IDs differ.
    GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_SKILL_EVENT, hero, args);
    // This one skill gives way to the section recorded by ChangeWithoutReset and hands its
    // cooldown over. If no section is recorded, or the hero has no such skill, the button's own
    // skill comes back.
    if (base->RootID != returningSkillId || oldSkillSection_ < 0) return Button().SetContext(base);
    const Skill section = ActorSkillHelper::GetSkillOfSection(*hero, replaced->Type, oldSkillSection_);
    if (!section) return Button().SetContext(base);
    Button().SetContext(section);
    base->CopyCooldownTo(*section);
}

// Does nothing unless a temporary replacement is running. Death and revival both lead here.
void SkillButtonSkillModelController::EndReplacement() {
    if (rollbackTimer_) OnRollBackSkillModel();
    if (timer_) OnCastTimeCallBack();
}

void SkillButtonSkillModelController::OnAliveChange(bool, bool) { EndReplacement(); }

void SkillButtonSkillModelController::OnReborn(const EventArg& sender, const EventArg&) {
    if (ConcernsHero(sender)) EndReplacement();
}
