/*
 * Declares the panels through which players invite each other with codes: showing the own code,
 * listing inviters and invited players, collecting rewards, and scanning or displaying a code as a
 * picture. A last panel shows equipment from a chat message. The Ctl members tie controls to their
 * names in the layout, and buttons and lists get their handler or row class as a template
 * argument. What the invitation panels show lives in FriendInviteMgr, which FriendInviteBusiness
 * fills from lobby messages before it raises refresh events.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/chat/chat_data.h"
#include "lobby/friends/screens/partner_rows.h"
#include "lobby/items/lobby_simple_equip_item_business.h"
#include "lobby/share/friend_invites.h"
#include "lobby/share/ui_qr_camera_scanner.h"

// FriendInviteBusiness::OpenScanner passes this when it opens the panel: true to scan for an
// invitation, false to scan for a friend.
inline constexpr PanelValue<bool> isInvitation{"isInviteFriend"};     // of LobbySaoIniviteCodePanel
inline constexpr PanelValue<ChatData> sharedMessage{"CurChatData"};   // of LobbyShowShareHeroEquipPanel

namespace GameUI {
// The player's own code, to copy or to share.
class LobbyFriendToInvitePanel final : public UIPanelBusinessBase {
    using This = LobbyFriendToInvitePanel;
    // searchTipPanel: the player's level is too low.
    Ctl<UIComponent> searchTipPanel{this, "PanelSearchTip"}, sharePanel{this, "SharePanel"};
    Ctl<UIText> inviteCodeText{this, "TxtInviteCode"};
    Ctl<UIRawImage> inviteCodeImage{this, "ImgInviteCode"};
    Ctl<UIButton> copyInviteCodeButton{this, "BtCopyInvitCode", click<&This::OnBtCopyInviteCodeClick>},
        shareButton{this, "BtShare", click<&This::OnBtShareClick>};

    void OnStart() override;
    void OnShow() override;
    void SetData();
    void OnBtCopyInviteCodeClick();
    void OnBtShareClick();
};

// Who invited the player, whom the player has invited, and a field for a code.
class LobbyFriendHasInvitePanel final : public UIPanelBusinessBase {
    using This = LobbyFriendHasInvitePanel;

    // What both lists of players have in common. A subclass says through Shown which players its
    // list contains, so a new list needs only its own Shown.
    class Row : public CompanionRow {
        void OnRefresh() override;
        virtual std::vector<Ref<FriendInviteData>> Shown() const = 0;
    };

    class InviterRow final : public Row {
        std::vector<Ref<FriendInviteData>> Shown() const override;
    };

    // Also replaces OnChat, while InviterRow keeps the one it inherits from CompanionRow.
    class InvitedRow final : public Row {
        std::vector<Ref<FriendInviteData>> Shown() const override;
        void OnChat() override;
    };

    Ctl<UIText> toInviteText{this, "TxtToinvit"};
    // The names are easy to mix up, and follow FriendInviteType: "HasInvite" is who invited the
    // player, "ToInvite" is whom the player invited.
    Ctl<UIList> gridHasInviteList{this, "GridHasInvitScrollView", rows<InviterRow>},
        gridToInviteList{this, "GridToInvitScrollView", rows<InvitedRow>};
    Ctl<UIComponent> scanPanel{this, "PanelScan"}, searchTipPanel{this, "PanelSearchTip"};
    Ctl<UIInputField> messageInput{this, "InputMessage"};
    Ctl<UIButton> okButton{this, "BtnOK", click<&This::OnOK>},
        scanCodeButton{this, "BtnScanCode", click<&This::OnScan>};

    void OnInit(UIPanel&) override;
    void OnStart() override;
    void OnShow() override;
    void OnRefreshHasInvite();
    void OnRefreshToInvite();
    void OnInput(const std::string& text);
    void OnOK();
    void OnScan();
};

// The rewards for inviting players.
class LobbyFriendInviteRwardPanel final : public UIPanelBusinessBase {
    using This = LobbyFriendInviteRwardPanel;

    class GameFriendListUIListItemBusiness final : public PanelRow<This> {

    public:
        using PanelRow::PanelRow;

    private:
        Ctl<UIImage> headIcon{this, "HeadIcon"}, rewardImage{this, "ImgReward"};
        Ctl<UIText> nameText{this, "TxtName"}, numberText{this, "TxtNumber"}, stateText{this, "TxtState"},
            rewardText{this, "TxtReward"};
        Ctl<UIButton> getButton{this, "BtnGet", click<&GameFriendListUIListItemBusiness::OnGet>};
        Ctl<UITipItem> tip{this, "UITip"};
        void OnRefresh() override;
        void OnGet();
        // A reference, not a copy: progress that TakeTasks writes into this task is visible here
        // without fetching it again. AddFriendInviteTaskItem makes new objects, however, so a
        // reference from before that call no longer changes.
        Ref<FriendInviteTaskItem> data_;
    };

    Ctl<UIList> gameFriendList{this, "GameFriendList", rows<GameFriendListUIListItemBusiness>};

    void OnStart() override;
    void OnShow() override;
    void OnRefreshView();
    void OnShowRewardData();
    std::vector<Ref<FriendInviteTaskItem>> panelData_;
    // Has to be kept from the request on, because LOBBY_SHOW_INVITE_REWARD_DATA is raised without
    // saying which reward it is about.
    int id_ = 0;   // id of the requested reward
};

// Contains the three panels above as its pages.
class LobbyFriendInviteTabPanel final : public UIPanelBusinessBase {};

// Scans another player's code with the camera, to accept their invitation or to send them a friend request.
class LobbySaoIniviteCodePanel final : public UIPanelBusinessBase {
    Ctl<UIQRCameraScanner> qrScanner{this, "UIQRScanner"};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&LobbySaoIniviteCodePanel::CloseUI>};
    void OnInit(UIPanel&) override;
    // The scanner is switched on and off with the panel, so that it doesn't stay active once the
    // panel is hidden.
    void OnShow() override { qrScanner->SetActive(true); }
    void OnHide() override { qrScanner->SetActive(false); }
    void InviteCallback(int result, const std::string& text);
};

// The player's own code, for other players' cameras.
class LobbyIniviteCodePanel final : public UIPanelBusinessBase {
    Ctl<UIRawImage> photo{this, "Photo"};
    Ctl<UIButton> closeButton{this, "BtClose", click<&LobbyIniviteCodePanel::CloseUI>};
    // Fetches the picture on each show, so a code that arrived since the last time appears. Until
    // the lobby has sent one, the texture is null.
    void OnShow() override { photo->SetTexture(FriendInviteHelp::Picture()); }
};

// Equipment that was shared in a chat, beside the message. The player can adopt it.
class LobbyShowShareHeroEquipPanel final : public UIPanelBusinessBase {
    using This = LobbyShowShareHeroEquipPanel;
    Ctl<UIButton> closeCreditButton{this, "CloseCreditButton", click<&This::CloseUI>},
        useButton{this, "btnUse", click<&This::OnUse>};
    Ctl<UIImage> operateList{this, "OperateList"}, headImage{this, "ImageHead"};
    Ctl<UIText> heroText{this, "txtHero"};
    Ctl<UIList> list{this, "uiList"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnUse();
    void OnChanged();
    std::vector<int> equips_;
    int heroId_ = 0, battleType_ = 0;
};
}   // namespace GameUI
