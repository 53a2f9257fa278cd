/*
 * Blurs the picture of the player's skin through the UI camera and gives the camera's texture back
 * on hiding. Derived panels that override these methods have to call both.
 */
#include "battle/results/blurred_back.h"
#include "core/ui/ui_camera.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/records/battle_end_data.h"

using namespace GameUI;

void BlurredBack::OnShow() {
    const int skin = BattleEndDataMgr::Instance().skinID;
    const std::string path = BattleEndHelper::GetSkinPicturePathBy(skin);
    if (path.empty())
        return GameLogging::Error("No background for the result screen: skin {0} has no picture", skin);
    GameLogic::UICamera* const camera = GameLogic::UICamera::Instance();
    const Ref<Texture> picture = Core()->Resource().GetRes<Texture>(path);
    // Without the picture or the camera, the background is left as it was.
    if (!picture || !camera) return;
    constexpr float timeStep = 0.05f, blurAmount = 1.2f, darken = 0.5f;
    constexpr int iterations = 25;   // same number as for the camera
    heroBlured->SetTexture(camera->GetBlurredTexture(picture, timeStep, iterations, blurAmount, darken));
}

void BlurredBack::OnHide() {
    // No texture means that OnShow stopped early, so there is nothing to give back to the camera.
    if (!heroBlured->texture()) return;
    heroBlured->RecycleTexture();
    if (GameLogic::UICamera* const camera = GameLogic::UICamera::Instance()) camera->ReleaseTexture();
}
