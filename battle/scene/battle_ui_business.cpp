/*
 * Opens, orders and closes the battle's panels as it is entered, played and ended. The base class
 * handles what every battle needs and remembers panels opened by event, so that it can close them
 * at the end. For players, ShowUI builds the whole set; the large minimap and the placing of a
 * skill hide parts of it, and ShowUI brings them back. Since showing a panel also brings it to the
 * front, the order of the Show calls decides what lies on top.
 */
#include "battle/scene/battle_ui_business.h"
#include "battle/events/events.h"
#include "battle/minimap/events.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/panels/events.h"
#include "core/app/core_util.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/events.h"
#include "core/panels/panel_sections.h"
#include "core/panels/windows/window.h"
#include "core/settings/events.h"

using namespace GameUI;

void BattleUIBusiness::OnStart() {
    Listen<&BattleUIBusiness::OnEnterBattle>(UILogicEventDefine::UILogicEvent_Ins_Start);
    Listen<&BattleUIBusiness::OnPanelBusiness>(BattleEvent::BATTLE_UIPANELBUSINESS);
    Listen<&BattleUIBusiness::OnBattleEnd>(LevelEventDefine::BATTLE_INS_END);
}

void BattleUIBusiness::Show(Names panels) {
    for (const char* const panel : panels) Core().UI().Show(panel);
}

void BattleUIBusiness::Hide(Names panels) {
    for (const char* const panel : panels) Core().UI().Hide(panel);
}

void BattleUIBusiness::OnEnterBattle() {
    hasEnteredBattle_ = true;
    OnBattleEntered();
}

void BattleUIBusiness::OnBattleEnd() {
    // If the battle was never entered, its panels were not opened here and there is nothing to
    // close.
    if (hasEnteredBattle_) OnEndBattle();
}

void BattleUIBusiness::OnBattleEntered() { Show({"AutoHideableRaycastPanel", "BattleNumberEffectPanel"}); }

void BattleUIBusiness::OnEndBattle() {
    // The notice stays for two more seconds, while the other panels close at once.
    Core().Timer().AddTimer(2000, whileRunning.bind<&BattleUIBusiness::HideNotice>(this));
    Window::CloseAlert();
    Hide({"ChangeViewPanel", "BattleRebornPanel", "BattleShopPanel", "BattleTalkPanel"});
    // The exchange empties panels_ before the first Hide, so the loop runs over its own list even
    // if hiding a panel leads to another request.
    for (const std::string& panel : std::exchange(panels_, {})) Core().UI().Hide(panel);
}

void BattleUIBusiness::HideNotice() { Hide({"BattleNoticePanel"}); }

void BattleUIBusiness::OnPanelBusiness(const BattleUIArgs& args) {
    // The name stays in panels_, so the panel is hidden once more at the end of the battle.
    if (!args.show) return Core().UI().Hide(args.panelName);
    // A panel shown twice is listed once, but Show still runs each time to pass on the new intent.
    if (std::ranges::find(panels_, args.panelName) == panels_.end()) panels_.push_back(args.panelName);
    Core().UI().Show(args.panelName, args.intent);
}

// ---- For players

void NormalBattleUIBusiness::OnStart() {
    BattleUIBusiness::OnStart();
    Listen<&NormalBattleUIBusiness::OnMinimapScaleMap>(BattleEvent::Minimap_OnScaleMap);
    Listen<&NormalBattleUIBusiness::OnChangeShoppingOptions>(BattleEvent::Battle_ShoppingOptions_Change);
    Listen<&NormalBattleUIBusiness::OnShrinkMinimap>(BattleEvent::Minimap_ShrinkMinimap);
    Listen<&NormalBattleUIBusiness::OnTalentDeliver>(BattleEvent::Minimap_TalentDeliver);
}

void NormalBattleUIBusiness::OnBattleEntered() {
    BattleUIBusiness::OnBattleEntered();
    ShowUI();
}

void NormalBattleUIBusiness::OnEndBattle() {
    // Otherwise OnUpdate could bring the panels back after the battle has ended.
    restorePending_ = false;
    BattleUIBusiness::OnEndBattle();
}

void NormalBattleUIBusiness::ShowUI() {
    Show({"BattleMinimapControlPanel", "SignalPanel", "BattleTeamPanel", "BattleHeadPanel", "HeroBuffPanel",
          "BattleMoveCameraPanel", "BattleLockedHeroPanel", "JoystickPanel", "MoveJoystickPanel",
          "MinimapPanel", "BattleInfosPanel"});
    ReSortPanel();
    SceneTypePanel(true);
    if (Core().UI().IsShow("BattleTalkPanel")) Show({"BattleTalkPanel"});   // brings it to the front
}

// The panel shown last lies on top: the shop button in the right model, the pet panel otherwise.
// The panel for cancelling a skill follows in both cases, above the two.
void NormalBattleUIBusiness::ReSortPanel() {
    if (BaseMultipleModel::IsRightModel(Core().SceneType()))
        Show({"BattlePetPanel", "BattleShopButtonPanel"});
    else
        Show({"BattleShopButtonPanel", "BattlePetPanel"});
    Show({"BattleCancelSkillPanel"});
}

void NormalBattleUIBusiness::SceneTypePanel(bool show) {
    if (Core().SceneType() != SceneType::BattleHeroPractice) return;
    // Hiding covers one panel more than showing, as BattleHeroBeHurtPanel is not opened from here.
    if (show)
        Show({"BattleTrainingPanel"});
    else
        Hide({"BattleTrainingPanel", "BattleHeroBeHurtPanel"});
}

// Hides everything else while the target of a skill is selected on the large minimap.
void NormalBattleUIBusiness::OnTalentDeliver(bool placing) {
    // When placing ends, the full set returns at once, without the wait that OnUpdate applies
    // after the minimap shrinks.
    if (!placing) return ShowUI();
    Hide({"BattleHeadPanel", "BattleTalkMsgPanel", "HeroBuffPanel", "BattleMoveCameraPanel", "JoystickPanel",
          "BattleLockedHeroPanel", "SignalPanel", "BattleTeamPanel", "BattleShopButtonPanel",
          "BattleCancelSkillPanel", "BattleInfosPanel", "BattlePetPanel"});
    SceneTypePanel(false);
}

void NormalBattleUIBusiness::OnMinimapScaleMap(bool isLarge) {
    if (!isLarge) return;   // they return with Minimap_ShrinkMinimap
    // The minimap may grow again while a restore is still waiting; OnUpdate would then put the
    // panels back over the large map.
    restorePending_ = false;
    if (BaseMultipleModel::IsRightModel(Core().SceneType())) {
        Hide({"SignalPanel", "BattleTeamPanel"});
        Raise(BattleEvent::Battle_SurrenderPanelModelB_MainPanel, false);
    } else {
        Hide({"BattleInfosPanel", "BattleShopButtonPanel", "BattleTalkMsgPanel", "BattlePetPanel",
              "BattleTeamPanel"});
    }
    SceneTypePanel(false);
}

void NormalBattleUIBusiness::OnShrinkMinimap() {
    restorePending_ = true;
    // Tries at once, so that the panels return without a frame's delay when nothing covers them.
    OnUpdate(0);
}

// If the minimap shrinks while the shop is open, restorePending_ stays true and each update
// returns early. The first update after the shop has closed clears it and calls ShowUI once.
void NormalBattleUIBusiness::OnUpdate(float) {
    if (!restorePending_) return;
    for (const char* const covering : {"BattleSettingPanelTab", "BattleShopPanel", "BattleRecordPanel"})
        if (Core().UI().IsShow(covering)) return;
    restorePending_ = false;
    ShowUI();
}

void NormalBattleUIBusiness::OnChangeShoppingOptions() {
    if (BattleMinimapDataMgr::Instance().IsEnlargeMinimap() &&
        BaseMultipleModel::IsRightModel(Core().SceneType()))
        Hide({"SignalPanel"});
    // Shows just the panels whose order or presence may differ, not the whole set of ShowUI.
    ReSortPanel();
    SceneTypePanel(true);
}
