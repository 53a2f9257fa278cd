#pragma once
#include "core/panels/windows/window_structs.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"
#include "core/ui/ui_panel.h"
#include "lobby/mail/user_report.h"
#include "lobby/main/lobby_more_patterns.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/profile/photos/photo_area.h"

namespace GameUI {
// Not used yet: requests are in LobbyFriendRequestsListPanel.
// Has no contents of its own.
class LobbyFriendRequestPanel final : public UIPanelBusinessBase {};

// Not used yet: friends are in LobbyMainFriendPanel.
// Friends from outside of the game. The list is always empty so far.
class LobbyContactFriendPanel final : public UIPanelBusinessBase {
    struct ContactFriendListUIListItemBusiness final : UIListItemBusiness {};
    Ctl<UIComponent> hasBar{this, "HasBar"}, emptyBar{this, "EmptyBar"}, permissionBar{this, "PermissionBar"};
    Ctl<UIList> contactFriendList{this, "ContactFriendList", rows<ContactFriendListUIListItemBusiness>};
    Ctl<UIButton> permissionsButton{this, "PermissionsBtn"};
};

// Not used yet: LobbyTaskPanel has its own red points.
class LobbyTaskRedPointPanel : public UIPanelBusinessBase {
protected:
    void OnInit(UIPanel&) override;
};

struct MessageLookPlayerInfoCallBackParam {
    Ref<UserBaseInfoData> info;
    Ref<Sprite> rankSprite;   // icon of the player's rank; null: not shown
    Answer<int> lookCallBack;
};

inline constexpr PanelValue<MessageLookPlayerInfoCallBackParam> viewedPlayer{"Parameter"};

// Not used yet: the players' cards show this.
// A short profile of another player.
class MessageLookPlayerInfoPanel final : public UIPanelBusinessBase {
    using This = MessageLookPlayerInfoPanel;
    Ctl<UIHyperText> nameText{this, "Text_Name"};
    Ctl<UIText> levelText{this, "Text_Level"}, vipText{this, "Text_VIP"}, teamText{this, "Text_Team"},
        rankStateText{this, "RankStateText"};
    Ctl<UIImage> rankStateIcon{this, "RankStateIcon"};
    Ctl<UIButton> infoButton{this, "ButtonInfo", click<&This::OnInfo>},
        addFriendButton{this, "ButtonAddFriend", click<&This::OnAddFriend>},
        closeButton{this, "ButtonClose", click<&This::CloseUI>};

    void OnShow() override;
    void SetAddFriendButtonState();
    void OnRequestSent();
    void OnInfo();
    void OnAddFriend();
    Ref<UserBaseInfoData> friendInfo_;
};

// Not used yet: players report others in UserReportPanel.
// The form for a row of a scoreboard, filled by BATTLE_END_COMPLAIN. The lobby's response isn't shown.
class BattleEndComplainPanel final : public ReportForm {
public:
    BattleEndComplainPanel() : ReportForm("Complain_{0}") {}

private:
    void OnShow() override;
    void OnPlayer(const EventArg& player);
};

// Not used yet: the modes are in LobbyMorePatterns.
// LobbyMorePatterns by the name that some layouts give it.
class LobbyMorePatterns_New final : public LobbyMorePatterns {};

// Not used yet: players change their looks in LobbyCustomPanel.
class LobbyChangePlayerLookPanel final : public UIPanelBusinessBase {
    Ctl<UIButton> closeButton{this, "btnClose", click<&LobbyChangePlayerLookPanel::CloseUI>};
};

// Not used yet: the profile's first page has the photos.
class LobbyNpPictureWallPanel final : public UIPanelBusinessBase {   // the player's own
    Ctl<UIButton> backButton{this, "BackBtn", click<&LobbyNpPictureWallPanel::CloseUI>};
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnDeinit() override;
    Ref<UIPhotoArea_1x3> wall_;
};
}   // namespace GameUI
