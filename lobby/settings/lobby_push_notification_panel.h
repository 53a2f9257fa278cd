#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"

namespace GameUI {
// The notifications that the player wants on a phone. The lobby stores the choice.
class LobbyPushNotificationPanel final : public UIPanelBusinessBase {
    using This = LobbyPushNotificationPanel;
    Ctl<UICheckBox> activity{this, "ActivyToggle"}, rune{this, "RuneToggle"},
        firstWin{this, "FirstWinToggle"}, update{this, "UpdateToggle"},
        maintenance{this, "MaintenanceToggle"}, friends{this, "FriendsToggle"};
    Ctl<UIButton> okButton{this, "OkBtn", click<&This::OnOkBtnClick>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};

    void OnShow() override;
    void InitCheckBoxState();
    void OnOkBtnClick();
    std::array<std::pair<UICheckBox*, int>, 6> Boxes() const;   // with their bits in the setting
};
}   // namespace GameUI
