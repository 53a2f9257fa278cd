#pragma once
#include "battle/hud/arranged_panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/ui_button.h"
#include "net/ping/ping_service.h"

namespace GameUI {
// Shows the battle server's ping and the frame rate, with a button for the settings.
class SignalPanel final : public ArrangedPanel {
    Ctl<UISpriteText> fpsLabel{this, "FpsLabel"}, ping2Label{this, "PingLabel2"};   // milliseconds
    CtlRow<UIImage> pingImages{this, "Ping{0}", 6, 1};
    Ctl<UIButton> settingButton{this, "SettingBtn", click<&SignalPanel::OnSetting>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnUpdate() override;
    void OnSetting();
    void OnPing(const PingArgs& answer);
    void OnPingStop();
    void OnBattleOver();
    void ShowDelay(int milliseconds);
    void ShowImage(std::size_t index);

    int delay_ = 0, shown_ = 0;   // milliseconds
    bool isServerSilent_ = false;
    bool isBattleOver_ = false;   // then no answers are expected
    float showInterval_ = 0;      // seconds until the display checks how overdue the latest answer is
};
}   // namespace GameUI
