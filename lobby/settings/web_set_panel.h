#pragma once
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_image.h"

struct NetDetectArgs;

namespace GameUI {
// Shows a response time: a ring that fills, the time, and advice.
class NetDelayInfoView final : public UIContainer, public ControlOwner {
public:
    HAS_FIELDS;
    struct Colors {
        Color ring, net, packet;   // a white ring: nothing was measured
    };
    void OnView(const std::string& title, std::int64_t milliseconds, const std::string& suggest,
                const Colors& colors = {});
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;

private:
    Ctl<UIImage> ring_{this, "Ring"}, net_{this, "NetImage"}, packet_{this, "PacketImage"};
    Ctl<UIText> title_{this, "TitleText"}, time_{this, "TimeText"}, suggest_{this, "SuggestText"};
    float speed_ = 1;   // rings per second
    bool playing_ = false;
};

// The settings page that tests the network: the connections to the router or base station, and to the
// servers.
class WebSetPanel final : public UIPanelBusinessBase {
    Ctl<UIButton> start_{this, "Btn_TestStart", click<&WebSetPanel::OnStartClick>};
    Ctl<UIText> netState_{this, "Txt_NetState"}, suggest_{this, "Txt_Suggest"},
        detecting_{this, "Txt_Detecting"};
    Ctl<NetDelayInfoView> icmp_{this, "DelayInfo_ICMP"}, game_{this, "DelayInfo_Game"};

    void OnShow() override;
    void OnHide() override;
    void Reset();
    void Measure(bool running);
    void OnStartClick();
    void OnResult(const NetDetectArgs& result);
    bool icmpCame_ = false, gameCame_ = false;
    int worst_ = 0;           // level of the worst result so far
    std::string icmpTitle_;   // router or base station
};
}   // namespace GameUI
