/*
 * Combines three sources while the hero is dead: the HERO_ALIVE_CD value of the active hero for
 * the countdown, the watched actor and camera mode for the text, and a count of deaths that
 * decides whether details must be requested. The active player is followed from OnStart to OnEnd,
 * and the subscription to its countdown is replaced whenever that player changes. Opening the
 * details rearranges the controls, and ShowDefaultView puts them back.
 */
#include "battle/panels/hero/battle_death_panel.h"
#include "battle/panels/events.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/settings/events.h"
#include "lobby/players/summoner_mgr.h"

using namespace GameUI;

void BattleDeathPanel::OnStart() {
    // In practice battles there are buttons at the top.
    const bool isPractice = Core()->SceneType() == SceneType::BattleHeroPractice;
    // Stored at the start, before OnOpenPlayBack can move the control.
    defaultPos_ = isPractice ? Vector2(0, -60) : cutTime->UiRect().PositionUi();
    BattleDataManager::Instance().ActivePlayer.AddListener(running_.listener(this));
    ListenTo<&This::OnBattleEnd>(running_, this, LevelEventDefine::BATTLE_INS_END);
    ListenTo<&This::ShowDefaultView>(running_, this, UILogicEventDefine::UILogicEvent_BattleDeath_Details);
}

void BattleDeathPanel::OnEnd() {
    running_.Clear();
    heroListening_.Clear();
}

void BattleDeathPanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // Without this the countdown of the former hero would keep writing to the same text.
    heroListening_.Clear();
    if (hero) hero->DynamicData.AddDataChangeListener(HERO_ALIVE_CD, heroListening_.listener(this));
}

void BattleDeathPanel::OnDataChange(int, int milliseconds, int) {
    // Whole seconds, rounded down: 4999 shows 4, and 999 shows 0.
    cdText->SetText(std::to_string(milliseconds / 1000));
}

void BattleDeathPanel::OnShow() {
    ShowDefaultView();
    // Makes the count differ from preDeathCount_, so that the next opening of the details requests
    // them again.
    ++curDeathCount_;
    Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::MoveCameraMode);
    BattleDataManager::Instance().ViewPlayer.AddListener(whileShown.bind<&This::OnViewPlayer>(this));
    if (const auto& camera = BattleCameraDataMgr::Instance().battleCameraModel)
        camera->cameraMode.AddListener(whileShown.bind<&This::OnCameraMode>(this));
}

void BattleDeathPanel::OnHide() {
    cutTime->UiRect().SetPositionUi(defaultPos_);
    Core()->UI().Hide("BattleDeathDetailsPanel");
}

void BattleDeathPanel::ShowDefaultView() {
    cutTime->UiRect().SetPositionUi(defaultPos_);
    openPlayBackButton->SetActive(true);
    viewInfoText->SetActive(true);
}

void BattleDeathPanel::OnViewPlayer(const ActorRef& actor) {
    // Cleared first, so that no name remains if there is no actor or it has no owner.
    viewInfoText->SetText("");
    if (!actor) return;
    if (!actor->Owner)
        return GameLogging::Error("No player found for the watched actor {0}", actor->InstanceID());
    viewInfoText->SetText(LocalText("Battle.curView", actor->Owner->SummonerInfo->Name,
                                    LocalText(Format("ActorName.{0}", actor->StaticData().RoleID))));
}

// The player controls the camera.
void BattleDeathPanel::OnCameraMode(eCameraMode mode) {
    if (mode != eCameraMode::FixedMode) viewInfoText->SetText("");
}

void BattleDeathPanel::OnOpenPlayBack() {
    // The exchange returns the old value. At the first death this compares 0 with 1 and sends a
    // request; opening the details again compares 1 with 1 and sends none.
    if (std::exchange(preDeathCount_, curDeathCount_) != curDeathCount_)
        Raise(LevelEventDefine::REQUEST_HERO_DEATH_DATA);
    if (!Core()->UI().IsShow("BattleDeathDetailsPanel")) Core()->UI().Show("BattleDeathDetailsPanel");
    cutTime->UiRect().SetPositionUi({0, 220});
    openPlayBackButton->SetActive(false);
    viewInfoText->SetActive(false);
}
