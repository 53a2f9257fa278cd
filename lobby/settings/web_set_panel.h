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

    void OnView(const std::string& title, std::int64_t milliseconds, const std::string& suggestion,
                const Colors& colors = {});
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;

private:
    Ctl<UIImage> ringImage{this, "Ring"}, netImage{this, "NetImage"}, packetImage{this, "PacketImage"};
    Ctl<UIText> titleText{this, "TitleText"}, timeText{this, "TimeText"}, suggestText{this, "SuggestText"};
    float speed_ = 1;   // rings per second
    bool playing_ = false;
};

// The settings page that tests the network: the connections to the router or base station, and to the
// servers.
class WebSetPanel final : public UIPanelBusinessBase {
    Ctl<UIButton> startButton{this, "Btn_TestStart", click<&WebSetPanel::OnStartClick>};
    Ctl<UIText> netStateText{this, "Txt_NetState"}, suggestText{this, "Txt_Suggest"},
        detectingText{this, "Txt_Detecting"};
    Ctl<NetDelayInfoView> icmp{this, "DelayInfo_ICMP"}, game{this, "DelayInfo_Game"};

    void OnShow() override;
    void OnHide() override;
    void Reset();
    void ShowMeasuring(bool running);
    void OnStartClick();
    void OnResult(const NetDetectArgs& result);
    bool hasIcmpResult_ = false, hasGameResult_ = false;
    int worstLevel_ = 0;
    std::string icmpTitle_;   // router or base station
};
}   // namespace GameUI
