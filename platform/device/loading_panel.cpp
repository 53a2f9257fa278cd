/*
 * Ties the device's loading indicator to this panel's visibility, and announces each change with a
 * UI event.
 */
#include "platform/device/loading_panel.h"
#include "core/app/user_info_manager.h"
#include "core/events/frame.h"
#include "platform/device/device.h"

void LoadingPanel::OnShow() {
    Device::Instance().ShowLoading(true);
    // Off while IsInBattleWithoutEnd() holds, so that fingers still reach what is below.
    strike->SetActive(!UserInfoManager::Instance().IsInBattleWithoutEnd());
    UIEventManager::Instance().RaiseUIEvent(NormalEvent::UI_LoadingPanelShowStateChanged, true);
}
void LoadingPanel::OnHide() {
    Device::Instance().ShowLoading(false);
    UIEventManager::Instance().RaiseUIEvent(NormalEvent::UI_LoadingPanelShowStateChanged, false);
}
