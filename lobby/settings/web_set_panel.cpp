/*
 * Runs the network test and shows its two measurements with a summary. Starting clears the page
 * and raises an event; the results come back as events, in either order, and each fills its own
 * view. The worst level is gathered on the way, and only when both results are there do the
 * summary and the start button appear. Hiding the page stops the measurement.
 */
#include "lobby/settings/web_set_panel.h"
#include "core/panels/windows/window.h"
#include "net/battle/aux_heart_beat.h"
#include "net/net_manager.h"
#include "net/ping/events.h"

namespace GameUI {
FIELDS_ON(NetDelayInfoView, UIContainer, FIELD_AS("speed", speed_))

void NetDelayInfoView::OnInit() {
    UIContainer::OnInit();
    BindControls(*this);
}

void NetDelayInfoView::OnView(const std::string& title, std::int64_t milliseconds,
                              const std::string& suggestion, const Colors& colors) {
    ringImage->SetColor(colors.ring);
    ringImage->SetFillAmount(0);
    // The default colour stands for no measurement: the ring stays empty, and the two images are
    // hidden. Reset relies on this by passing no colours.
    playing_ = colors.ring != Color();
    titleText->SetText(title);
    timeText->SetText(Format("{0}ms", milliseconds));
    suggestText->SetText(suggestion);
    netImage->SetActive(playing_);
    packetImage->SetActive(playing_);
    netImage->SetColor(colors.net);
    packetImage->SetColor(colors.packet);
}

void NetDelayInfoView::OnUpdate(float elapse) {
    UIContainer::OnUpdate(elapse);
    if (!playing_) return;
    // Looks at the ring before adding to it, so the animation ends with the update that finds it
    // full. At speed 1 that takes about a second.
    playing_ = ringImage->fillAmount() < 1;
    ringImage->SetFillAmount(ringImage->fillAmount() + elapse * speed_);
}

// Level 0 gives the default colour, 1 and 2 green, 3 yellow, and 4 or more red.
static Color ColorOf(int level) {
    constexpr Color green(0.31f, 0.68f, 0.42f), yellow(0.9f, 0.65f, 0.24f), red(0.85f, 0.34f, 0.29f);
    return level <= 0 ? Color() : level <= 2 ? green : level == 3 ? yellow : red;
}

void WebSetPanel::OnShow() {
    Reset();
    Listen<&WebSetPanel::OnResult>(NetDetectEventDefine::NetDetect_Result);
}

void WebSetPanel::OnHide() { Raise(NetDetectEventDefine::NetDetect_Stop); }

void WebSetPanel::ShowMeasuring(bool running) {
    startButton->SetActive(!running);
    detectingText->SetActive(running);
}

void WebSetPanel::Reset() {
    const NetState state = NetManager::Instance().NetState.Value();
    // Indexed by the number of the state, so the order must follow NetState.
    constexpr const char* names[] = {"NET_NO", "NET_2G", "NET_3G", "NET_4G", "NET_WIFI", "NET_UNKNOWN"};
    const std::string waitText = LocalText("Net.SummaryProposal.Wait");
    icmpTitle_ =
        LocalText(NetTools::GetNetState() == NetState::NET_WIFI ? "Net.RouteDelay" : "Net.BaseStationDelay");
    icmp->OnView(icmpTitle_, 0, waitText);
    game->OnView(LocalText("Net.GameDelay"), 0, waitText);
    netStateText->SetText(LocalText(names[int(state)]));
    suggestText->SetText(waitText);
    hasIcmpResult_ = hasGameResult_ = false;
    worstLevel_ = 0;
    ShowMeasuring(false);
}

void WebSetPanel::OnStartClick() {
    // Old results disappear even without a network. In that case no measurement starts, and the
    // button remains available.
    Reset();
    if (NetManager::Instance().NetState.Value() == NetState::NET_NO)
        return Window::Alert("NET_NO", {.priority = UIEnum::WindowsPriority::Disconnect});
    ShowMeasuring(true);
    Raise(NetDetectEventDefine::NetDetect_Start);
}

void WebSetPanel::OnResult(const NetDetectArgs& result) {
    // The ring takes the worse of the two levels: ping 3 and packets 1 make it yellow, with a
    // yellow and a green image.
    int level = std::max({result.suggestPingLevel, result.suggestPacketLevel, 0});
    NetDelayInfoView::Colors colors{ColorOf(level), ColorOf(result.suggestPingLevel),
                                    ColorOf(result.suggestPacketLevel)};
    std::string advice;
    if (result.action == NetDetectArgs::Error || result.action == NetDetectArgs::TimeOut) {
        advice = LocalText("Net.Proposal.Fail");
        // A failure weighs as much as the worst level in the summary, while its own view shows
        // advice and no ring.
        level = 4;
        colors.ring = Color();
    }
    // Longer times are shown as 500, so 900 reads "500ms".
    const std::int64_t time = std::min<std::int64_t>(result.maxPing, 500);
    if (result.type == NetDetectArgs::Game) {
        hasGameResult_ = true;
        game->OnView(LocalText("Net.GameDelay"), time, advice, colors);
    } else if (result.type == NetDetectArgs::ICMP) {
        hasIcmpResult_ = true;
        icmp->OnView(icmpTitle_, time, advice, colors);
    }
    worstLevel_ = std::max(worstLevel_, level);
    if (!hasIcmpResult_ || !hasGameResult_) return;
    ShowMeasuring(false);
    // Two lookups: the inner one builds a key from the level, such as Net.SummaryProposal.4, and
    // the outer one finds the text for that key.
    suggestText->SetText(LocalText(LocalText("Msg_NetSummaryProposalFormat", worstLevel_)));
}
}   // namespace GameUI
