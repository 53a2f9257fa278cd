/*
 * Waits for Aux_SetUserToken and then passes the stored account to AnySDK.
 */
#include "platform/sdk/lobby_aux_business.h"
#include "core/assets/prefs_data_manager.h"
#include "core/settings/setting_mgr.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/events.h"

void LobbyAuxBusiness::OnStart() {
    Listen<&LobbyAuxBusiness::OnAuxSetUserToken>(AuxEventDefine::Aux_SetUserToken);
}

void LobbyAuxBusiness::OnAuxSetUserToken() {
    // Checked when the event arrives, not when the scene starts, so a change of the setting in
    // between counts. While it is off, the account isn't even read.
    if (SettingMgr::Instance().CurrentSetting().Acceleration.Value())
        AnySDK::Instance().SetAccelerationUserToken(PrefsDataManager::ReadString("AccelerationUser"),
                                                    PrefsDataManager::ReadString("AccelerationToken"));
}
