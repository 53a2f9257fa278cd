#include "lobby/windows/window_get_medal_panel.h"
#include "core/events/lobby.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "lobby/ports/achievements.h"

namespace Medals = Ports::NamePlateMedalDataMgr;

void WindowGetMedalPanel::OnInit(GameUI::UIPanel&) {
    share->SetActive(DefineConfigMgr::SupporSharePermission);
}
void WindowGetMedalPanel::OnShow() {
    WwiseHelper::PostUISoundEvent("ui_honor_get");
    Medals::SetInShow(true);   // more of them wait
    RefreshData();
}
void WindowGetMedalPanel::OnHide() {
    Medals::SetInShow(false);
    Medals::ClearMedals();
}
void WindowGetMedalPanel::RefreshData() {
    const auto medal = Medals::TakeMedal();
    if (!medal) return;
    initData_ = *medal;
    MedalImg->SetSpriteAsync(medal->MedalPath);
    MedalName->SetText(medal->MedalName);
    DesText->SetText(medal->MedalDes);
}
void WindowGetMedalPanel::OnClickOK() { Medals::HasMedals() ? RefreshData() : CloseUI(); }
void WindowGetMedalPanel::OnShareBtnClick() { Raise(LobbyEvent::MEDAL_SHARE, EventArg::Record(initData_)); }
