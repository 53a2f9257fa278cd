/*
 * Shows and hides GameRepairPanel together with this page, and plays a sound on SDK login results,
 * except for the code that asks for a new login. It listens from start to end, even while the page
 * is hidden.
 */
#include "lobby/login/screens/login_effect_panel.h"
#include "core/app/app_universe.h"
#include "core/sound/wwise_controller.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"

using namespace GameUI;

void LoginEffectPanel::OnStart() {
    ListenTo<&LoginEffectPanel::OnLoginResult>(whileStarted_, this, NormalEvent::SDK_LOGIN_CALLBACK);
}

void LoginEffectPanel::OnLoginResult(const SDKResultArgs& result) {
    if (result.Code != AnySDK::SDK_USER_LOGIN_RESULT_FAIL_WITH_SDK_RELOGIN)
        WwiseHelper::PostUISoundEvent("ui_play_login_video");
}

void LoginEffectPanel::OnShow() { AppUniverse::Instance().Core().UI().Show("GameRepairPanel"); }
void LoginEffectPanel::OnHide() { AppUniverse::Instance().Core().UI().Hide("GameRepairPanel"); }
