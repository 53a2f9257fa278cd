#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_tab.h"

namespace GameUI {
// The player's circle, from the lobby's main screen: tabs with friends, contacts, those whom he follows, who
// is near, and who entered his invite code.
class LobbyMainFriendPanel final : public UIPanelBusinessBase {
    Ctl<UIImage> redPoint{this, "RedPoint"},   // messages that he hasn't read
        requestsRedPoint{this, "RequestsRedPoint"};
    Ctl<UIText> redNumText{this, "RedNumText"};
    Ctl<UIButton> btnHelp{this, "BtnHelp", click<&LobbyMainFriendPanel::OnHelp>};   // on invite codes
    Ctl<UITab> uiTab{this, "UITab", click<&LobbyMainFriendPanel::OnTab>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnUnread(int count, int last);
    void ShowRequests();
    void OnHelp();
    void OnTab(UIRadio& tab);
};
}   // namespace GameUI
