/*
 * Runs an update screen frame by frame. A subclass does its work in Begin and Step and describes
 * what the player should see in `view`; OnUpdate compares that with the last state shown and
 * touches the controls only if it differs. The adverts rotate independently of this.
 */
#include "platform/update/update_panel.h"
#include "core/app/game_app.h"
#include "core/app/scene_universe_mgr.h"
#include "core/events/frame.h"
#include "core/sound/wwise_controller.h"
#include "platform/update/advert_sprite_mgr.h"

void UpdatePanel::RunWithScene(SceneType next) { SceneUniverseMgr::Instance().RunWithScene(next); }
void UpdatePanel::ReloadFiles() {
    GameApp::Instance().ReLoadGameData();
    WwiseController::Instance().Reload();
}

void UpdatePanel::OnShow() {
    Listen<&UpdatePanel::OnResetAdverts>(UILogicEventDefine::UILogicEvent_Reset_AdviceImage);
}
void UpdatePanel::OnResetAdverts(const EventArg&) { AdvertSpriteMgr::Instance().Reload(); }

void UpdatePanel::OnUpdate() {
    const float seconds = float(GameApp::ClientTime().Elapse()) / 1000;
    seconds_ += seconds;
    // std::exchange returns the old value, so the first frame calls Begin and later ones call
    // Step.
    std::exchange(begun_, true) ? Step(seconds) : Begin();
    if (Proxy() && !(view == shown_)) Show();
    constexpr float interval = 5;
    const AdvertSpriteMgr& adverts = AdvertSpriteMgr::Instance();
    // With three adverts, second 17 gives int(3.4) = 3 and 3 % 3 = 0, the first one again. Testing
    // the count avoids a division by zero.
    if (Proxy() && adverts.Count())
        advert->SetSprite(adverts.GetAdviceSprite(int(seconds_ / interval) % adverts.Count()));
}
void UpdatePanel::Show() {
    shown_ = view;
    progressPanel->SetActive(view.progressShown);
    progressBar->rectTransform().SetAnchors({0, 0}, {view.progress, 1});
    progressText->SetText(view.progressText);
    updatePanel->SetActive(view.updatePanel);
    updateNotice->SetText(view.updateNotice);
    checkPanel->SetActive(view.checkPanel);
    checkText->SetText(view.checkText);
}
