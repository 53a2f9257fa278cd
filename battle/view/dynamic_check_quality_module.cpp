/*
 * Measures the frame rate between the start and end of a battle and decides when to ask about
 * lower quality. OnUpdate feeds Watch, which looks for stuttering, and Sample, which keeps the
 * statistics. Ask stops the watching, so a question isn't repeated unless OnInsEnd closed it
 * unanswered; OnEnd then asks again.
 */
#include "battle/view/dynamic_check_quality_module.h"
#include "battle/view/fow_drawer.h"
#include "battle/view/water_manager.h"
#include "battle/world/battle_data_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/panels/windows/window.h"
#include "core/settings/events.h"
#include "core/settings/setting_mgr.h"
#include "core/start/game_app.h"

namespace {
constexpr int lowFps = 17;
constexpr float maxLowSecondsInARow = 15, maxLowSeconds = 60, sampleInterval = 1;

void WriteCoolDown(int battles) {
    PrefsDataManager::WriteData(PrefsDefine::CheckQualityCoolDown, battles);
    PrefsDataManager::Save();
}
}   // namespace

void DynamicCheckQualityModule::OnStart() {
    const int coolDown = PrefsDataManager::ReadInt(PrefsDefine::CheckQualityCoolDown, 0);
    isWatching_ = coolDown < 1 && !SettingMgr::Instance().IsAlreadyLowestQuality();
    // A refusal stores 1. The next battle reads it, doesn't watch and writes 0, so the one after
    // that watches again.
    if (coolDown >= 1) WriteCoolDown(coolDown - 1);
    Listen<&DynamicCheckQualityModule::OnInsStart>(UILogicEventDefine::UILogicEvent_Ins_Start);
    Listen<&DynamicCheckQualityModule::OnInsEnd>(LevelEventDefine::BATTLE_INS_END);
}

void DynamicCheckQualityModule::OnInsStart() {
    started_ = true;
    nextSample_ = sampleInterval;
}

// A question that is still open closes, so that nothing covers the result; it is asked again on the results
// page.
void DynamicCheckQualityModule::OnInsEnd() {
    ended_ = true;
    SettingMgr::Instance().BeDegraded = false;
    if (!std::exchange(isAsking_, false)) return;
    GameUI::UIHelper::HidePanel("WindowSmallConfirmPanel");
    isWatching_ = true;
}

void DynamicCheckQualityModule::OnEnd() {
    SettingMgr::Instance().BeDegraded = false;
    // Nothing is asked if the player leaves before the result, or if the question was already
    // answered.
    if (ended_ && isWatching_ && isStuttering_) Ask(9);
}

void DynamicCheckQualityModule::OnUpdate(float elapse) {
    if (!started_) return;
    // Rounds down, so 17.9 still counts as low.
    const int fps = int(GameApp::Instance().FPS());
    if (isWatching_) Watch(fps, elapse);
    Sample(fps, elapse);
}

void DynamicCheckQualityModule::Watch(int fps, float elapse) {
    if (fps <= lowFps) {
        low_ += elapse;
        lowInARow_ += elapse;
        // Once set, this stays set. Dips of 10 seconds with a good frame between them never reach
        // the limit in a row, but the seventh takes the total past 60.
        isStuttering_ |= lowInARow_ > maxLowSecondsInARow || low_ > maxLowSeconds;
    } else {
        lowInARow_ = 0;
    }
    // The question covers the whole screen, so it waits until the hero is dead.
    constexpr int minDeathSeconds = 7;   // the question closes before the hero returns
    const ActorRef& hero = BattleDataManager::Instance().ActivePlayer.Value();
    if (isStuttering_ && !ended_ && hero && !hero->Alive.Value()) Ask(minDeathSeconds - 1);
}

void DynamicCheckQualityModule::DegradeAppQuality() {
    SettingMgr::Instance().DegradeAppQuality();
    if (WaterManager* const water = WaterManager::Instance()) water->DisableDynamicReflect();
    if (FOWDrawer* const screen = FOWDrawer::Instance()) screen->DisableRenderTexture();
}

void DynamicCheckQualityModule::Ask(int seconds) {
    isWatching_ = false;
    isAsking_ = true;
    // The answer may come after the battle's module is gone. The quality is lowered even then;
    // only the module's own state is skipped.
    const auto answer = [battle = Weak<DynamicCheckQualityModule>(this)](bool lower) {
        if (battle) battle->isAsking_ = false;
        if (!lower) return WriteCoolDown(1);
        DegradeAppQuality();
        if (battle) battle->ResetAvgFpsParam();
    };
    GameUI::Window::SmallConfirm("Content.DynamicQualityDegrade",
                                 {.okCallback = answer, .timeout = seconds, .defaultConfirm = false});
}

void DynamicCheckQualityModule::Sample(int fps, float elapse) {
    nextSample_ -= elapse;
    if (nextSample_ > 0) return;
    // Adding instead of assigning keeps the remainder: a sample taken 0.1 seconds late is followed
    // by the next after 0.9.
    nextSample_ += sampleInterval;
    samples_.totalFPS += float(fps);
    ++samples_.count;
    if (fps <= 10)
        ++samples_.upTo10;
    else if (fps <= 18)
        ++samples_.from11To18;
}
