/*
 * Switches the buttons around the minimap between its small and large state, and passes clicks on
 * as events or through the shared MapOp value. Refresh derives the buttons' visibility from the
 * map's data and the hero, so handlers change that state first and Refresh follows, called
 * directly or by the listener on the scale. The panel also times the cooldown of signals: it
 * starts with the event of a sent signal, is drawn on the signal buttons, and is announced when it
 * begins and ends.
 */
#include "battle/minimap/minimap_control_panel.h"
#include "battle/actors/events.h"
#include "battle/input/events.h"
#include "battle/minimap/events.h"
#include "battle/panels/team/battle_talk_panel.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/ui/forms/ui_hotkey.h"
#include "engine/engine.h"
#include "lobby/players/summoner_mgr.h"

using namespace GameUI;
using enum LargeMapOperation;

constexpr float cooldown = 4;   // seconds between two signals

void BattleMinimapControlPanel::OnShow() {
    ArrangedPanel::OnShow();
    BattleDataManager::Instance().ActivePlayer.AddListener(listening_.listener(this));
    BattleMinimapDataMgr::Instance().MapOp.AddListener(listening_.bind<&This::OnOperation>(this));
    BattleMinimapDataMgr::Instance().TN_EnlargeScale.AddListener(listening_.bind<&This::Refresh>(this));
    Listen<&This::OnShrink>(BattleEvent::Minimap_ShrinkMinimap);
    Listen<&This::StartCD>(BattleEvent::Minimap_SendMapPointSignal);
    Listen<&This::OnFingerUp>(BattleEvent::Minimap_FingerUp);
    Listen<&This::OnTalentCast>(BattleEvent::UI_Event_Battle_Talent_CS_Start);
    Listen<&This::OnTalentCastEnd>(BattleEvent::UI_Event_Battle_Talent_CS_End);
    Listen<&This::OnTravel>(BattleEvent::Battle_Start_TalentDeliver);
    Listen<&This::OnDamaged>(BattleEvent::BATTLE_PLAYER_DAMAGED);
    UIKeyboard::Instance().onEnter = bind<&This::OnFreeEnter>(this);
    const SceneType scene = Core()->SceneType();
    const bool isPractice = scene == SceneType::BattleHeroPractice;
    ofTeams->SetActive(!isPractice && !SceneHelper::IsBattle1v1(scene));
    notInPractice->SetActive(!isPractice);
}

void BattleMinimapControlPanel::OnHide() {
    // OnShow subscribes anew each time, so without this the listeners on the shared data would
    // pile up.
    listening_.Clear();
    heroListening_.Clear();
    hero_ = nullptr;
}

void BattleMinimapControlPanel::Refresh() {
    const BattleMinimapDataMgr& map = BattleMinimapDataMgr::Instance();
    // A referee gets neither the signals nor the button that enlarges the map, but keeps the chat.
    // While travelling, the large map shows the hint instead of its buttons, so it has to be
    // closed by an event, as in OnDamaged.
    const bool isPlayer = !SummonerMgr::Instance().IsReferee(), large = map.IsEnlargeMinimap(),
               isTravelling = map.usingTalentDeliver(), isAlive = hero_ && hero_->Alive.Value();
    scaleBtn->SetActive(isPlayer && !large);
    attack->SetActive(isPlayer && !large);
    defence->SetActive(isPlayer && !large);
    massTeam->SetActive(isPlayer && !large);
    talk->SetActive(!large);
    closeBtn->SetActive(large && !isTravelling);
    warning->SetActive(large && !isTravelling);
    pathFind->SetActive(large && !isTravelling && isAlive);
    hint->SetActive(isTravelling);
    hintTravelText->SetActive(!map.QuickMove);
    hintQuickText->SetActive(map.QuickMove);
}

// ---- The large minimap

void BattleMinimapControlPanel::OnScale() {
    Raise(BattleEvent::Minimap_OnScaleMap, true);
    Raise(BattleEvent::Minimap_EnlargeMinimap, BattleMinimapDataMgr::enlarged);
}

void BattleMinimapControlPanel::OnClose() { Raise(BattleEvent::Minimap_ShrinkMinimap); }
void BattleMinimapControlPanel::OnWarning() { BattleMinimapDataMgr::Instance().MapOp.SetValue(OP_WARN); }

void BattleMinimapControlPanel::OnPathFind() {
    // Refresh doesn't hide the button during a cast, so the cast has to be checked here.
    if (!isCasting_ && hero_ && hero_->Alive.Value())
        BattleMinimapDataMgr::Instance().MapOp.SetValue(OP_PATHFIND);
}

void BattleMinimapControlPanel::OnOperation(LargeMapOperation operation) {
    // The circles follow the value and not the clicks, so they stay right whoever changes it, and
    // at most one is shown.
    warnCircle->SetActive(operation == OP_WARN);
    pathFindCircle->SetActive(operation == OP_PATHFIND);
}

void BattleMinimapControlPanel::SetCasting(int actor, bool isCasting) {
    if (actor != BattleDataManager::Instance().ActivePlayerID()) return;
    isCasting_ = isCasting;
    pathFindImg->SetActive(isCasting);
}

// Hides everything else while the player chooses where to travel.
void BattleMinimapControlPanel::OnTravel(const TalentDeliverArgs& args) {
    // Must be set before the map is enlarged, because Refresh picks one of the two hints by it
    // when the scale changes.
    BattleMinimapDataMgr::Instance().QuickMove = args.IsQuickMove;
    isTravelling_ = true;
    Raise(BattleEvent::Minimap_TalentDeliver, true);
    Raise(BattleEvent::Minimap_EnlargeMinimap, BattleMinimapDataMgr::travelling);
}

void BattleMinimapControlPanel::OnShrink() {
    // Clears the flag before raising the event, so the end of a journey is announced once, and
    // shrinking an ordinary large map announces nothing.
    if (std::exchange(isTravelling_, false)) Raise(BattleEvent::Minimap_TalentDeliver, false);
    Refresh();
    // Gives the view back to the player's own hero. If it is dead, the view stays where it is.
    if (hero_ && hero_->Alive.Value()) BattleDataManager::Instance().ViewPlayer.SetValue(hero_);
}

void BattleMinimapControlPanel::OnDamaged() {
    if (BattleMinimapDataMgr::Instance().usingTalentDeliver()) OnClose();
}

void BattleMinimapControlPanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // Drops the previous hero's listener first, or that hero's death would still close the map.
    heroListening_.Clear();
    hero_ = hero;
    if (hero_) hero_->Alive.AddListener(heroListening_.listener(this));
}

void BattleMinimapControlPanel::OnAliveChange(bool isAlive, bool wasAlive) {
    // Only the change from alive to dead closes the map, so the player can enlarge it again while
    // the hero is dead.
    if (!isAlive && wasAlive && BattleMinimapDataMgr::Instance().IsEnlargeMinimap()) OnClose();
    Refresh();
}

// Moves the camera back to the hero after the player has looked around with the small minimap.
void BattleMinimapControlPanel::OnFingerUp() {
    if (hero_ && hero_->Alive.Value()) Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::FixedMode);
}

// ---- Signals

void BattleMinimapControlPanel::StartCD() {
    // A signal sent while the cooldown runs doesn't prolong it.
    if (cooldownLeft_ > 0) return;
    cooldownLeft_ = cooldown;
    Raise(BattleEvent::Minimap_MapCDState, true);
}

void BattleMinimapControlPanel::OnUpdate() {
    if (cooldownLeft_ <= 0) return;
    // The clamp makes the value end at exactly 0, which the comparison below needs to announce the
    // end. The next update then returns at the top, so this happens once. With one second left the
    // fill is 1 / 4 = 0.25.
    cooldownLeft_ = std::max(cooldownLeft_ - Engine::Get().DeltaTime(), 0.f);
    for (const Image& shade : cooldowns_) shade->SetFillAmount(cooldownLeft_ / cooldown);
    if (cooldownLeft_ == 0) Raise(BattleEvent::Minimap_MapCDState, false);
}

// These clicks don't start the cooldown themselves; StartCD waits for the event of a signal that
// was sent.
void BattleMinimapControlPanel::OnAttack() { Raise(BattleEvent::BATTLE_KEY_SIGNAL_ATTACK); }
void BattleMinimapControlPanel::OnDefence() { Raise(BattleEvent::BATTLE_KEY_SIGNAL_DEFENCE); }
void BattleMinimapControlPanel::OnMassTeam() { Raise(BattleEvent::BATTLE_KEY_SIGNAL_MassTeam); }
void BattleMinimapControlPanel::OnOpen() { Core()->UI().Show("BattleTalkPanel"); }

// After a quick phrase the chat's button is hidden for a while. The player can still write, but not send
// another phrase.
void BattleMinimapControlPanel::OnFreeEnter() {
    // Refresh hides `talk` on the large map, so Enter opens nothing there.
    if (talk->Visiable() && !open->Active() && !Core()->UI().IsShow("BattleSettingPanelTab"))
        Core()->UI().Show("BattleTalkPanel", {onlyToWrite = true});
}
