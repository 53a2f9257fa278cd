#include "lobby/login/notice_land_panel.h"
#include "core/settings/setting_mgr.h"
#include "lobby/login/events.h"
#include "platform/sdk/any_sdk.h"

void LobbyNoticeLandPanel::OnShow() {
    const auto& notice = SettingMgr::Instance().ServerSetting().ServerNotice;
    title->SetText(notice.Title);
    content->SetText(notice.Content);
}
void LobbyNoticeLandPanel::OnBack() {
    AnySDK::Instance().SetValue("1", "1023");
    CloseUI();
    UIEventManager::Instance().RaiseUIEvent(UILogicEventDefine::UILogicEvent_PlayLoginEffect);
}
