#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_tab.h"

namespace GameUI {
// The player's circle, opened from the lobby's main screen. It has tabs for friends, friend requests, players
// nearby, followed voice actors, and invite codes.
class LobbyMainFriendPanel final : public UIPanelBusinessBase {
    // `redPoint`: unread messages.
    Ctl<UIImage> redPoint{this, "RedPoint"}, requestsRedPoint{this, "RequestsRedPoint"};
    Ctl<UIText> redNumText{this, "RedNumText"};
    Ctl<UIButton> helpButton{this, "BtnHelp",
                             click<&LobbyMainFriendPanel::OnHelp>};   // explains invite codes
    Ctl<UITab> friendTab{this, "UITab", click<&LobbyMainFriendPanel::OnTab>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnUnread(int count);
    void ShowRequests();
    void OnHelp();
    void OnTab(UIRadio& tab);
};
}   // namespace GameUI
