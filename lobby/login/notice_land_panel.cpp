#include "lobby/login/notice_land_panel.h"
#include "core/events/analytics_log_define.h"
#include "core/settings/setting_mgr.h"
#include "lobby/login/events.h"
#include "platform/sdk/any_sdk.h"

using namespace GameUI;

void LobbyNoticeLandPanel::OnShow() {
    const auto& notice = SettingMgr::Instance().ServerSetting().ServerNotice;
    titleText->SetText(notice.Title);
    contentText->SetText(notice.Content);
}

void LobbyNoticeLandPanel::OnBack() {
    AnySDK::Instance().SetValue(AnalyticsLogDefine::category_login, AnalyticsLogDefine::event_notice_close);
    CloseUI();
    Raise(UILogicEventDefine::UILogicEvent_PlayLoginEffect);
}
