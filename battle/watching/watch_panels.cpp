/*
 * Drives what a spectator sees and presses during a watched battle: camera, fog and pause options,
 * the followed hero's attributes, team totals, trend lines and the way back to the lobby. The
 * option and attribute panels follow BattleDataManager's ActivePlayer, and the totals panel
 * follows its team statistics; they subscribe in OnStart and let go in OnEnd, so the two must stay
 * paired. The clock is read from Timeline, while a pause goes out as an event. Handlers share
 * helpers such as SetHeight and Mount, which keep the recorded state and the screen in step.
 */
#include "battle/watching/watch_panels.h"
#include "battle/events/battle_ui_panel_helper.h"
#include "battle/panels/events.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/fow_module.h"
#include "battle/watching/events.h"
#include "battle/watching/timeline.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/scene_universe_mgr.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_competition.h"

using namespace GameUI;

static void ReturnToLobby() { SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby); }

// ---- Options

void BattleWatchOptionsPanel::OnStart() {
    // curState_ is low on a fresh start, so this raises the camera by 5.
    if (curState_ != mid) SetHeight(mid);
    pauseOnButton->SetActive(true);   // resets the state of the last battle
    pauseOffButton->SetActive(false);
    model->Set(true, false);
    boxFog->Set(false, false);
    boxCamera->SetIsOn(false);
    // Calling the handler directly hides the height buttons and sets the image from curState_,
    // without relying on the box to report a change.
    OnCameraModel(*boxCamera, false);
    // Held in whileStarted_, not by the panel's visibility, so the fog keeps following the active
    // hero until OnEnd.
    BattleDataManager::Instance().ActivePlayer.AddListener(whileStarted_.listener(this));
    ListenTo<&This::OnCameraMoveSpeed>(whileStarted_, this, WatchEventDefine::Watch_CameraMoveSpeed);
}

void BattleWatchOptionsPanel::OnShow() {
    Listen<&This::OnRefereeExit>(BattleEvent::BATTLE_REFEREE_EXIT_ROOM);
}

void BattleWatchOptionsPanel::OnEnd() {
    whileStarted_.Clear();
    curState_ = low;   // matches the next battle's camera
}

void BattleWatchOptionsPanel::OnRefereeExit() { ReturnToLobby(); }

// Shows the fog as the followed hero's team sees it. With no hero, the camp set last stays in
// force.
void BattleWatchOptionsPanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    if (hero) FOWModuleDataMgr::Instance().SetActiveCamp(hero->Team);
}

void BattleWatchOptionsPanel::OnCameraMoveSpeed(float speed) {
    // Rounds rather than truncates, so that a factor such as 0.3, which a float holds inexactly,
    // reads "30%".
    cameraMoveSpeedText->SetText(Format("{0}%", std::lround(speed * 100)));
    // The text may have no animation attached, hence the null check.
    if (auto* const action = cameraMoveSpeedText->GetTool<UAComponent>()) action->Play();
}

// The camera is moved by a difference, not to an absolute height: low to hig passes 10, hig to mid
// passes -5. curState_ must therefore be updated after the move, and must match the camera's real
// offset, or later moves start from the wrong place.
void BattleWatchOptionsPanel::SetHeight(CameraOffsetState height) {
    if (height != curState_)
        BattleCameraHelper::OnMoveUpCamera(float(height - curState_), 1, height == low, true);
    curState_ = height;
}

void BattleWatchOptionsPanel::OnHeight(UIButton& button) {
    // One handler serves three buttons, told apart by address; whichever is neither low nor mid
    // counts as hig.
    SetHeight(&button == cameraLowButton.get() ? low : &button == cameraMidButton.get() ? mid : hig);
    // Choosing a height also folds the selection away; the image is refreshed after SetHeight so
    // that it shows the new state.
    boxCamera->SetIsOn(false);
    OnCameraModel(*boxCamera, false);
}

// Offers just the heights that differ from the current one: when on at mid, the low and hig
// buttons appear and the image is "mid". When off, the three are hidden but the image is still
// updated.
void BattleWatchOptionsPanel::OnCameraModel(UICheckBox&, bool on) {
    cameraLowButton->SetActive(on && curState_ != low);
    cameraMidButton->SetActive(on && curState_ != mid);
    cameraHigButton->SetActive(on && curState_ != hig);
    uiswitchimage->SetImage(curState_ == low ? "low" : curState_ == mid ? "mid" : "hig");
}

void BattleWatchOptionsPanel::OnFog(UICheckBox&, bool on) { FOWModuleDataMgr::Instance().OpenAllVisible(on); }

void BattleWatchOptionsPanel::OnUIModel(UICheckBox&, bool on) {
    if (on)
        Core()->UI().Show("BattleWatchMainPanel");
    else
        Core()->UI().Hide("BattleWatchMainPanel");
}

void BattleWatchOptionsPanel::OnStatistics() {
    BattleUIPanelHelper::BattleUIPanel("BattleRecordPanel", true);
}

// Pausing asks for confirmation first and continues in OnPauseConfirmed; resuming goes straight to
// Pause(false).
void BattleWatchOptionsPanel::OnPauseOn() {
    Window::ConfirmHint("WatchPauseHint", {.okCallback = bind<&This::OnPauseConfirmed>(this)});
}

void BattleWatchOptionsPanel::OnPauseConfirmed(bool isConfirmed) {
    if (isConfirmed) Pause(true);
}

// Timeline business hears the event; the buttons swap so that exactly one of them is active.
void BattleWatchOptionsPanel::Pause(bool pause) {
    Raise(WatchEventDefine::Watch_Pause, pause);
    pauseOnButton->SetActive(!pause);
    pauseOffButton->SetActive(pause);
}

void BattleWatchOptionsPanel::OnExitButton() { MobaRoom::AskToLeaveWatchedBattle(); }

// ---- The followed hero

void BattleWatchProgressPanel::Mount() {
    // Both OnStart and unchecking the box lead here, so parts that are already mounted must not be
    // shown twice.
    if (!parts_.empty()) return;
    // The first pair names its type so that the braced ones can take it over. The second string is
    // the place in this panel where the part goes.
    for (const auto& [panel, place] : {std::pair("UIWatchPlayerParticularPanel", "PlayerParticularView"),
                                       {"UIBattleSkillListPanel", "PlayerSkillListView"},
                                       {"UIBattleWatchPlayerAttributePanel", "RightViewPort"}})
        parts_.push_back(ShowSub(panel, place));
}

void BattleWatchProgressPanel::OnEnd() {
    // Emptying parts_ before the loop means that nothing reached from DestroySub can find the old
    // list. The parts are weak references, and one may have gone already.
    for (const Weak<UIUniverse>& part : std::exchange(parts_, {}))
        if (part) DestroySub(part.get());
}

// A checked box means hidden. Unchecking activates the view port before mounting the parts in it;
// checking hides the parts and empties parts_, which lets the next Mount show them again.
void BattleWatchProgressPanel::OnCheckBox(UICheckBox&, bool hides) {
    viewPort->SetActive(!hides);
    if (!hides) return Mount();
    for (const Weak<UIUniverse>& part : std::exchange(parts_, {}))
        if (part) HideSub(part.get());
}

void UIBattleWatchPlayerAttributePanel::OnStart() {
    BattleDataManager::Instance().ActivePlayer.AddListener(whileStarted_.listener(this));
}

void UIBattleWatchPlayerAttributePanel::OnEnd() {
    whileStarted_.Clear();
    // Reuses the change handler to drop the hero's listeners and empty the bag, as if nobody were
    // followed.
    OnActivePlayerChange(nullptr, nullptr);
}

void UIBattleWatchPlayerAttributePanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // Must come first: otherwise the previous hero's changes would go on overwriting the new
    // hero's numbers.
    heroListening_.Clear();
    playerBag->SetBattlePlayerBag(hero ? BattlePlayerBagManager::Instance().GetBattleBag(hero->InstanceID())
                                       : nullptr);
    if (!hero) return;
    for (const EACTORDATA type :
         {HERO_CURR_MIN_ATTACK, HERO_CURR_MAGIC_ATTACK, HERO_CURR_ARMOR, HERO_CURR_MAGIC_ARMOR})
        hero->DynamicData.AddDataChangeListener(type, heroListening_.listener(this));
}

void UIBattleWatchPlayerAttributePanel::OnDataChange(int type, int value, int) {
    // The last case needs no test, because OnActivePlayerChange subscribes to just these four
    // types.
    const auto& text = type == HERO_CURR_MIN_ATTACK     ? attackPowerText
                       : type == HERO_CURR_MAGIC_ATTACK ? spellPowerText
                       : type == HERO_CURR_ARMOR        ? armorPowerText
                                                        : magicResistanceText;
    text->SetText(std::to_string(value));
}

// ---- Both teams

void BattleWatchStatisticsPanel::OnStart() {
    constexpr int second = 1000;
    for (const TeamType team : {blueTeam, redTeam}) {
        TeamStatistics& statistics = BattleDataManager::Instance().GetTeamStatistics(team);
        // Ten values, five for each team, share one handler; Refresh rereads both teams, so it
        // needn't know which value changed.
        for (auto* const value : {&statistics.m_KillRoles, &statistics.m_DestroyTower, &statistics.m_KillBoss,
                                  &statistics.m_KillSmallBoss, &statistics.m_TotalGold})
            value->AddListener(whileStarted_.bind<&BattleWatchStatisticsPanel::Refresh>(this));
    }
    // The clock has its own repeating timer, as the team values may stay unchanged for a long
    // time.
    battleTimer_ = Core()->Timer().AddTimer(second, bind<&BattleWatchStatisticsPanel::OnTime>(this), true);
}

void BattleWatchStatisticsPanel::OnEnd() {
    whileStarted_.Clear();
    // Clears the handle as it is removed, so that no stale timer is kept for the next battle.
    Core()->Timer().RemoveTimer(std::exchange(battleTimer_, nullptr));
}

void BattleWatchStatisticsPanel::Refresh() {
    for (const auto& [team, side] : {std::pair(blueTeam, &blue_), {redTeam, &red_}}) {
        const TeamStatistics& statistics = BattleDataManager::Instance().GetTeamStatistics(team);
        side->killText->SetText(std::to_string(statistics.m_KillRoles.Value()));
        side->towerText->SetText(std::to_string(statistics.m_DestroyTower.Value()));
        side->bossText->SetText(std::to_string(statistics.m_KillBoss.Value()));
        side->smallBossText->SetText(std::to_string(statistics.m_KillSmallBoss.Value()));
        // The division is done in floating point to keep the decimals: 12340 gold becomes
        // "12.34K".
        side->goldText->SetText(Format("{0:F2}K", float(statistics.m_TotalGold.Value()) / 1000));
    }
}

void BattleWatchStatisticsPanel::OnTime() {
    // Uses battle time, which stands still during a pause, and turns its milliseconds into
    // seconds.
    battleTimeText->SetText(UIToolsOld::GetTime(Timeline::Instance().Time() / 1000));
}

void BattleWatchAnalyticalPanel::OnShow() {
    Listen<&BattleWatchAnalyticalPanel::OnExp>(BattleEvent::WATCH_ShowAnalyticalPanel_EXP);
    Listen<&BattleWatchAnalyticalPanel::OnMoney>(BattleEvent::WATCH_ShowAnalyticalPanel_MONEY);
    // The kind is chosen before the first drawing, so the page doesn't start with the wrong line.
    if (GetIntentValue(showsExperience)) kind_ = AnalysesType::EXP_TREND;
    Show(kind_);
}

void BattleWatchAnalyticalPanel::Show(AnalysesType type) {
    // These are the same two keys under which BattleDataManager records its samples; types other
    // than EXP_TREND draw the gold line.
    const EACTORDATA number =
        type == AnalysesType::EXP_TREND ? HERO_STATICS_TOTAL_EXP : HERO_STATICS_TOTAL_MONEY;
    trend_->Refresh(type, BattleDataManager::Instance().GetSituationAnalyticalData(number));
}

void BattleWatchDetailsPanel::BackUI() { ReturnToLobby(); }
