#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_enum.h"
#include "lobby/friends/nearby/nearby_friends.h"
#include "lobby/friends/partner_args.h"
#include "lobby/profile/name_bar.h"
#include "lobby/profile/play_voice.h"

inline constexpr PanelValue<UIEnum::InviteType> inviteType{"TabParameter"};

namespace GameUI {
// Shows players nearby. Requests permission to locate the device, and then the players from the lobby.
class NearbyPanel : public UIPanelBusinessBase {
protected:
    void OnStart() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnShow() override;
    void OnHide() override;
    void RequestPlayers();   // once the device's location is known
    virtual void ShowAll() = 0;
    virtual void Redraw() = 0;   // the same players as before
    virtual void OnAllowed(bool allowed) = 0;

private:
    void OnPermissionUpdate(int code);
    Subscriptions whileStarted_;
    bool isAskingPermission_ = false;
    Ref<ITimer> locationTimer_;   // until the location is checked again
};

// The row of a player nearby, with what both screens show.
class NearbyRow : public UIListItemBusiness {
protected:
    void OnRefresh() override;
    void OnUpdate(float) override;
    virtual void Show(const NearbyFriendData& near) = 0;
    const NearbyFriendData* Near() const;   // null if there is none
    void ShowHead(UIImage& head, UIImage& frame, UINameBar& name, UIText& level);
    void OnHead();
    void OfferFriendRequest();

    Ctl<UIText> stateText{this, "StateText"};
};

// Players nearby, beside the public chats. With the `inviteType` Near, they can be invited to the player's
// room.
class LobbyNearbyPlayerPanel final : public NearbyPanel {
    using This = LobbyNearbyPlayerPanel;

    class Row final : public NearbyRow {
    public:
        explicit Row(const LobbyNearbyPlayerPanel& panel) : panel_(panel) {}

    private:
        void Show(const NearbyFriendData& near) override;
        void InviteGame();
        Ctl<UIImage> onlineBg{this, "onlineBg"}, userHeadImage{this, "ImageUserHead"},
            headBoxImage{this, "HeadBoxImage"}, rankImage{this, "RankImage"};
        Ctl<UIText> haveHintText{this, "HaveHintText"}, distanceText{this, "DistanceText"},
            levelText{this, "TxtLevel"};
        Ctl<UINameBar> nameBar{this, "NameBar"};
        Ctl<UIButton> headButton{this, "HeadButton", click<&Row::OnHead>},
            addButton{this, "AddButton", click<&Row::OfferFriendRequest>},
            inviteButton{this, "InviteButton", click<&Row::InviteGame>};
        const LobbyNearbyPlayerPanel& panel_;
    };

    Ctl<UIText> nearbyText{this, "NearbyText"};
    Ctl<UIButton> refreshButton{this, "RefreshBtn", click<&This::OnClickRefreshBtn>},
        permissionBarButton{this, "PermissionsBtn", click<&This::OnOpenPosClick>};
    Ctl<UIComponent> noOpenPosTip{this, "NoOpenPosTip"}, playerContent{this, "PlayerContent"},
        noPlayerTip{this, "NoPlayerTip"};
    Ctl<UIList> nearbyList{this, "Content", rows<Row>};

    void OnInit(UIPanel&) override { permissionBarButton->SetActive(false); }
    void OnShow() override;
    void ShowAll() override;
    void OnAllowed(bool allowed) override;
    void Redraw() override { nearbyList->RefreshAll(); }
    void OnMatching(bool matching);
    void OnClickRefreshBtn();
    void OnOpenPosClick();

    bool isRoomInvite_ = false, isMatching_ = false, refused_ = false;
    bool refreshRequested_ = false;   // by the player, who gets a hint about the result
};

// A tab of the player's circle, with the voices of voice actors.
class LobbyNearbyPersonPanel final : public NearbyPanel {
    using This = LobbyNearbyPersonPanel;

    class Row final : public NearbyRow {
        void Show(const NearbyFriendData& near) override;
        void OnFocusVa();
        void OnChat();
        Ctl<UIImage> headIcon{this, "HeadIcon"}, headFrame{this, "HeadFrame"},
            currentGradeImage{this, "CurGradeImg"}, addImage{this, "ImgAdd"}, selected{this, "Selected"};
        Ctl<UIText> currentNoOpenRankText{this, "CurNoOpenRank"}, levelText{this, "LevelText"},
            fansCountText{this, "FansCountText"}, highestText{this, "HighestText"};
        Ctl<UINameBar> nameBar{this, "NameBar"};
        Ctl<UIPlayVoice> playVoice{this, "PlayVoice"};
        Ctl<UIButton> headButton{this, "HeadBtn", click<&Row::OnHead>},
            chatButton{this, "ChatBtn", click<&Row::OnChat>},
            focusVaButton{this, "FocusVaBtn", click<&Row::OnFocusVa>};
    };

    Ctl<UIComponent> refreshButtonPanel{this, "RefreshBtnPanel"}, permissionBar{this, "PermissionBar"};
    Ctl<UIButton> permissionsButton{this, "PermissionsBtn", click<&This::OnPermissions>};
    Ctl<UIList> nearbyPersonList{this, "NearbyPersonList", rows<Row>};

    void OnShow() override;
    void ShowAll() override;
    void OnAllowed(bool allowed) override;
    void Redraw() override { nearbyPersonList->RefreshAll(); }
    void OnFans(const FocusVaArgs& changed);
    void OnPermissions();
};
}   // namespace GameUI
