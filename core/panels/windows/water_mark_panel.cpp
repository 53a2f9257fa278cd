/*
 * Keeps the developer texts up to date. The PM and version texts start hidden and then follow
 * their events, which are listened to from OnShow on; the time and memory texts are refreshed on
 * each update.
 */
#include "core/panels/windows/water_mark_panel.h"
#include "base/game_time.h"
#include "core/app/ports.h"
#include "core/panels/events.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/lobby_timer_format.h"

using namespace GameUI;

void WaterMarkPanel::OnInit(UIPanel&) {
    pmInformationText->SetActive(false);
    versionInformationText->SetActive(false);
}

void WaterMarkPanel::OnShow() {
    Listen<&WaterMarkPanel::OnPMWaterMark>(LobbyEvent::LOBBY_WATER_MARK_PM);
    Listen<&WaterMarkPanel::OnVersionNotMatchWaterMark>(LobbyEvent::LOBBY_WATER_MARK_VERSION_NOT_MATCH);
}

void WaterMarkPanel::OnUpdate() {
    serverTimeText->SetActive(DefineConfigMgr::SupportPM);
    // The clock counts milliseconds: below 1000 there is no whole second yet and the text stays as
    // it was, while 1500 gives second 1.
    if (const std::int64_t now = Clocks::Lobby().Now(); DefineConfigMgr::SupportPM && now > 999) {
        const DateTime time = LobbyTimerFormat::StampToDateTime(now / 1000);
        serverTimeText->SetText(time.ToString("yyyy-MM-dd HH:mm:ss"));
    }
    const int free = Ports::Device::GetRamAvailMemSize(), all = Ports::Device::GetRamTotalMemSize();
    memoryInfoText->SetActive(free < all);   // otherwise it isn't known
    memoryInfoText->SetText(Format("{0} of {1} MB free", free, all));
}
