/*
 * Hands out a small set of gesture marks to enemy heroes and takes them back. Two settings decide
 * whether a hero takes part; if so, its visibility drives Refresh, which requests a mark or starts
 * the timer that returns it. GiveBack is the common way out for the timer, the settings and the
 * end of the controller. The controllers share the list of taken marks through the singleton.
 */
#include "battle/input/gesture_marks.h"
#include "battle/world/battle_data_manager.h"
#include "core/settings/setting_mgr.h"

EGestureType HeroGestureIndicatorMgr::GetFirstInGesture() {
    // The order is the preference: a freed EGT_Left is handed out again before EGT_DragIn.
    for (const EGestureType gesture : {EGT_Up, EGT_Left, EGT_Down, EGT_Right, EGT_DragIn})
        if (std::ranges::find(taken_, gesture) == taken_.end()) return taken_.emplace_back(gesture);
    return EGT_None;
}

void HeroGestureIndicatorDistributionController::OnEnable() {
    if (Actor().IsAlly()) return;
    SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
    settings.TargetLockMode.AddListener(
        listening_.bind<&HeroGestureIndicatorDistributionController::OnSettings>(this));
    settings.OperatorMode.AddListener(
        listening_.bind<&HeroGestureIndicatorDistributionController::OnSettings>(this));
}

// Only fingers make gestures.
void HeroGestureIndicatorDistributionController::OnSettings() {
    using enum ESkillInputType;
    // Both settings call this, so without clearing, a change would register Refresh a second time.
    visibilityListening_.Clear();
    const SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
    const ESkillInputType device = settings.OperatorMode.Value();
    if (settings.TargetLockMode.Value() != ETargetLockType::TargetPrecise || device == ESIT_Click ||
        device == ESIT_Gamepad)
        return GiveBack();
    Actor().Visiable.AddListener(visibilityListening_.listener(this));
    Actor().ScreenVisible.AddListener(visibilityListening_.listener(this));
}

void HeroGestureIndicatorDistributionController::Refresh() {
    DynamicCharacter& hero = Actor();
    const bool marked = hero.GestureType.Value() != EGT_None;
    if (!hero.Visiable.Value() || !hero.ScreenVisible.Value()) {
        // A running timer isn't restarted, so the time counts from the moment the hero first went
        // out of view.
        if (marked && !timer_)
            timer_ = hero.Core->Timer().AddTimer(
                recycleAfterMs, listening_.bind<&HeroGestureIndicatorDistributionController::GiveBack>(this));
        return;
    }
    if (timer_) hero.Core->Timer().RemoveTimer(timer_);
    timer_ = nullptr;
    if (!marked && hero.Alive.Value() &&
        BattleDataManager::Instance().GestureDistributionMode == BattleDataManager::FirstIn_TimeOut)
        hero.GestureType.SetValue(HeroGestureIndicatorMgr::Instance().GetFirstInGesture());
}

void HeroGestureIndicatorDistributionController::GiveBack() {
    DynamicCharacter& hero = Actor();
    if (timer_) hero.Core->Timer().RemoveTimer(timer_);
    timer_ = nullptr;
    const EGestureType mark = hero.GestureType.Value();
    if (mark == EGT_None) return;
    // Cleared before the mark is freed, so that nobody else can take it while this hero still
    // shows it.
    hero.GestureType.SetValue(EGT_None);
    HeroGestureIndicatorMgr::Instance().SetGesture(mark);
}
