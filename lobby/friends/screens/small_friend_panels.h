#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/runeshop/lobby_rune_shop_panel.h"

namespace GameUI {
// Explains what friends are for, page by page.
struct FunctionGuideFriendPanel final : FunctionGuideRunePanel {};

// Not used yet: friends are in LobbyMainFriendPanel.
// Friends from outside of the game. The list is always empty so far.
class LobbyContactFriendPanel final : public UIPanelBusinessBase {
    struct ContactFriendListUIListItemBusiness final : UIListItemBusiness {};
    Ctl<UIComponent> hasBar{this, "HasBar"}, emptyBar{this, "EmptyBar"}, permissionBar{this, "PermissionBar"};
    Ctl<UIList> contactFriendList{this, "ContactFriendList", rows<ContactFriendListUIListItemBusiness>};
    Ctl<UIButton> permissionsButton{this, "PermissionsBtn"};
};
}   // namespace GameUI
