#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/rooms/room.h"

namespace GameUI {
// The rooms that other players have opened for everybody. The server sends them in pages; the next page is
// requested as soon as a row of the last one comes into view.
class LobbyArenaRoomListPanel final : public UIPanelBusinessBase {
    using This = LobbyArenaRoomListPanel;

public:
    class LobbyRoomInfoListItemBusiness final : public PanelRow<LobbyArenaRoomListPanel> {
        using This = LobbyRoomInfoListItemBusiness;
        Ctl<UIComponent> type1{this, "Type1"}, type2{this, "Type2"};   // a room; an empty row
        Ctl<UIButton> joinButton{this, "JoinButton", click<&This::OnClickJoinRoom>},
            createButton{this, "CreateButton", click<&This::OnClickCreateRoom>};
        Ctl<UIText> roomNameText{this, "TextRoomName"}, roomIdText{this, "TextRoomID"}, text3{this, "Text3"},
            playerNumberText{this, "TextPlayerNumber"};
        Ctl<UIImage> lockImage{this, "LockImage"}, map{this, "map"};
        Ctl<UIComponent> actionObject{this, "ActionObject", optional};   // for rows with an animation

    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void PlayEntry() const;

    private:
        void OnClickJoinRoom();
        void OnClickCreateRoom() { panel.OnClickCreateRoom(); }
        Ref<MobaRoom::Room> room_;
    };

private:
    Ctl<UIList> roomList{this, "lstContent", rows<LobbyRoomInfoListItemBusiness>};
    Ctl<UIButton> createButton{this, "CreateButton", click<&This::OnClickCreateRoom>},
        quickEnterButton{this, "QuickEnterButton", click<&This::OnClickQuickEnterRoom>},
        refreshButton{this, "RefreshButton", click<&This::OnClickRefreshButton>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;

    void InitRoomList();
    void RequestNextPageRoom();
    void OnGetRoomList();
    void PlayListViewAnimation();
    void OpenCreateRoomTip();
    void OnClickCreateRoom();
    void OnClickQuickEnterRoom();
    void OnClickRefreshButton();

    int responsePage_ = 0, totalPage_ = 1;   // pages received; pages on the server
    bool isWaitResp_ = false;
};
}   // namespace GameUI
