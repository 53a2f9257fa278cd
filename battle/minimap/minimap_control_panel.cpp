#include "battle/minimap/minimap_control_panel.h"
#include "battle/actors/events.h"
#include "battle/input/events.h"
#include "battle/minimap/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/battle_scene_input.h"
#include "core/app/events.h"
#include "core/events/ui_event_manager.h"
#include "engine/engine.h"
#include "lobby/players/summoner_mgr.h"

using namespace GameUI;
using Panel = BattleMinimapControlPanel;
using Map = BattleMinimapDataMgr;
using enum LargeMapOperation;

constexpr float cooldown = 4;   // seconds between two signals

void Panel::OnShow() {
    ArrangedPanel::OnShow();
    BattleDataManager::Instance().ActivePlayer.AddListener(listening_.listener(this));
    Map::Instance().MapOp.AddListener(listening_.bind<&Panel::OnOperation>(this));
    Map::Instance().TN_EnlargeScale.AddListener(listening_.bind<&Panel::OnScaled>(this));
    Listen<&Panel::OnShrink>(BattleEvent::Minimap_ShrinkMinimap);
    Listen<&Panel::StartCD>(BattleEvent::Minimap_SendMapPointSignal);
    Listen<&Panel::OnFingerUp>(BattleEvent::Minimap_FingerUp);
    Listen<&Panel::OnTalentCast>(BattleEvent::UI_Event_Battle_Talent_CS_Start);
    Listen<&Panel::OnTalentCastEnd>(BattleEvent::UI_Event_Battle_Talent_CS_End);
    Listen<&Panel::OnTravel>(BattleEvent::Battle_Start_TalentDeliver);
    Listen<&Panel::OnDamaged>(BattleEvent::BATTLE_PLAYER_DAMAGED);
    const SceneType scene = Core()->SceneType();
    const bool practice = scene == SceneType::BattleHeroPractice;
    ofTeams->SetActive(!practice && !SceneHelper::IsBattle1v1(scene));
    notInPractice->SetActive(!practice);
}
void Panel::OnHide() {
    listening_.Clear();
    following_.Clear();
    hero_ = nullptr;
}
void Panel::Refresh() {
    const Map& map = Map::Instance();
    const bool plays = !SummonerMgr::Instance().IsReferee(), large = map.IsEnlargeMinimap(),
               travels = map.usingTalentDeliver(), lives = hero_ && hero_->Alive.Value();
    scaleBtn->SetActive(plays && !large);
    attack->SetActive(plays && !large);
    defence->SetActive(plays && !large);
    massTeam->SetActive(plays && !large);
    talk->SetActive(!large);
    closeBtn->SetActive(large && !travels);
    warning->SetActive(large && !travels);
    pathFind->SetActive(large && !travels && lives);
    hint->SetActive(travels);
    hintTravel->SetActive(!map.QuickMove);
    hintQuick->SetActive(map.QuickMove);
}

// ---- The large minimap

void Panel::OnScale() {
    Raise(BattleEvent::Minimap_OnScaleMap, true);
    Raise(BattleEvent::Minimap_EnlargeMinimap, Map::enlarged);
}
void Panel::OnClose() { Raise(BattleEvent::Minimap_ShrinkMinimap); }
void Panel::OnWarning() { Map::Instance().MapOp.SetValue(OP_WARN); }
void Panel::OnPathFind() {
    if (!casting_ && hero_ && hero_->Alive.Value()) Map::Instance().MapOp.SetValue(OP_PATHFIND);
}
void Panel::OnOperation(LargeMapOperation operation, LargeMapOperation) {
    warnCircle->SetActive(operation == OP_WARN);
    pathFindCircle->SetActive(operation == OP_PATHFIND);
}
void Panel::SetCasting(int actor, bool casting) {
    if (actor != BattleDataManager::Instance().ActivePlayerID()) return;
    casting_ = casting;
    pathFindImg->SetActive(casting);
}

// Hides everything else while the player chooses where to travel.
void Panel::OnTravel(const TalentDeliverArgs& args) {
    Map::Instance().QuickMove = args.IsQuickMove;
    travels_ = true;
    Raise(BattleEvent::Minimap_TalentDeliver, true);
    Raise(BattleEvent::Minimap_EnlargeMinimap, Map::travelling);
}
void Panel::OnShrink() {
    if (std::exchange(travels_, false)) Raise(BattleEvent::Minimap_TalentDeliver, false);
    Refresh();
    if (hero_ && hero_->Alive.Value()) BattleDataManager::Instance().ViewPlayer.SetValue(hero_);
}
void Panel::OnDamaged() {
    if (Map::Instance().usingTalentDeliver()) OnClose();
}
void Panel::OnActivePlayerChange(ActorRef current, ActorRef) {
    following_.Clear();
    hero_ = current;
    if (hero_) hero_->Alive.AddListener(following_.listener(this));
}
void Panel::OnAliveChange(bool alive, bool last) {
    if (!alive && last && Map::Instance().IsEnlargeMinimap()) OnClose();
    Refresh();
}
// Moves the camera back to the hero after the player has looked around with the small minimap.
void Panel::OnFingerUp() {
    if (hero_ && hero_->Alive.Value()) Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::FixedMode);
}

// ---- Signals

void Panel::StartCD() {
    if (cooling_ > 0) return;
    cooling_ = cooldown;
    Raise(BattleEvent::Minimap_MapCDState, true);
}
void Panel::OnUpdate() {
    if (cooling_ <= 0) return;
    cooling_ = std::max(cooling_ - Engine::Get().DeltaTime(), 0.f);
    for (const Image& shade : cooldowns_) shade->SetFillAmount(cooling_ / cooldown);
    if (cooling_ == 0) Raise(BattleEvent::Minimap_MapCDState, false);
}
void Panel::OnAttack() { Raise(BattleEvent::BATTLE_KEY_SIGNAL_ATTACK); }
void Panel::OnDefence() { Raise(BattleEvent::BATTLE_KEY_SIGNAL_DEFENCE); }
void Panel::OnMassTeam() { Raise(BattleEvent::BATTLE_KEY_SIGNAL_MassTeam); }
void Panel::OnOpen() { Core()->UI().Show("BattleTalkPanel"); }
