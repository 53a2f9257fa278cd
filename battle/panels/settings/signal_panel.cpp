/*
 * Shows the quality of the connection from ping events and from the time that passes between them.
 * OnPing keeps the measured delay, OnUpdate lets PingMgr adjust it about twice a second, and both
 * draw through ShowDelay. Once the pings stop or the battle ends, the flags keep OnUpdate from
 * changing the display.
 */
#include "battle/panels/settings/signal_panel.h"
#include "battle/events/battle_ui_panel_helper.h"
#include "core/settings/events.h"
#include "core/start/game_app.h"
#include "engine/engine.h"
#include "net/battle/events.h"
#include "net/net_manager.h"

using namespace GameUI;

static constexpr int maxShowPing = 500;

void SignalPanel::OnInit(UIPanel&) { ShowImage(2); }

void SignalPanel::OnShow() {
    ArrangedPanel::OnShow();
    Listen<&SignalPanel::OnPing>(UILogicEventDefine::UILogicEvent_Ping);
    Listen<&SignalPanel::OnPingStop>(UILogicEventDefine::UILogicEvent_PingStop);
    isBattleOver_ = false;
    Listen<&SignalPanel::OnBattleOver>(LevelEventDefine::BATTLE_INS_END);
}

void SignalPanel::OnSetting() { BattleUIPanelHelper::BattleUIPanel("BattleSettingPanelTab", true); }

void SignalPanel::OnPing(const PingArgs& answer) {
    if (isBattleOver_) return;
    isServerSilent_ = false;
    ShowDelay(delay_ = std::max(int(answer.deltaTime), 1));   // 0 means no answer yet
}

void SignalPanel::OnPingStop() {
    if (isBattleOver_) return;
    isServerSilent_ = true;
    // delay_ isn't touched, so that OnBattleOver can bring back the value from before the silence.
    ShowDelay(maxShowPing);
}

// The pings may have stopped just before, for the same reason.
void SignalPanel::OnBattleOver() {
    isBattleOver_ = true;
    if (delay_ > 0) ShowDelay(delay_);
}

void SignalPanel::OnUpdate() {
    if (isServerSilent_ || isBattleOver_ || (showInterval_ -= Engine::Get().DeltaTime()) > 0) return;
    showInterval_ = 0.5f;
    if (delay_ > 0) ShowDelay(delay_ = PingMgr::Instance().GetMaxDelay(delay_));
}

void SignalPanel::ShowImage(std::size_t index) {
    for (std::size_t i = 0; i < pingImages.size(); ++i) pingImages[i]->SetActive(i == index);
}

void SignalPanel::ShowDelay(int milliseconds) {
    // Comes before the comparison below, so the frame rate is renewed even if the delay is the
    // same.
    if (const GameApp* const app = GameApp::Reference()) fpsLabel->SetText(std::to_string(int(app->FPS())));
    // shown_ starts at 0 and a delay is at least 1, so the first call gets past this.
    if (milliseconds == std::exchange(shown_, milliseconds)) return;
    // The icons for mobile networks come after the others; each group starts with the worst.
    static const struct {
        int below;
        Color color;
        std::size_t icon;
    } levels[] = {{100, {86 / 255.f, 202 / 255.f, 125 / 255.f, 1}, 2},
                  {300, {241 / 255.f, 189 / 255.f, 16 / 255.f, 1}, 1},
                  {std::numeric_limits<int>::max(), {212 / 255.f, 57 / 255.f, 58 / 255.f, 1}, 0}};
    // The last row takes what the others don't. A delay of 100 isn't below 100 and so gets the
    // second level with icon 1, or icon 4 on a mobile network.
    const auto& level =
        *std::ranges::find_if(levels, [&](const auto& row) { return milliseconds < row.below; });
    const NetState net = NetManager::Instance().NetState.Value();
    const bool isMobile = net == NetState::NET_2G || net == NetState::NET_3G || net == NetState::NET_4G;
    ShowImage(level.icon + (isMobile ? 3 : 0));
    ping2Label->SetColor(level.color);
    ping2Label->SetText(std::to_string(std::min(milliseconds, maxShowPing)));
}
