/*
 * Lists the custom rooms page by page. InitRoomList resets the paging and asks for the first page;
 * its answer fixes the number of rows, and rows that are refreshed near the end of the received
 * pages ask for the next one. The rows look rooms up in RoomMgr by index, so the paging counters
 * and its room list must be reset together. Joining, quick entry and creation start from the
 * buttons.
 */
#include "lobby/rooms/screens/lobby_arena_room_list_panel.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/actions/ua_component.h"
#include "lobby/common/top_bar.h"
#include "lobby/ports/battle.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/rooms/screens/lobby_arena_base_panel.h"
#include "net/ask_lobby.h"
#include "net/recovery/events.h"
#include "protocol/limits.h"
#include "protocol/messages/room_requests.h"

namespace GameUI {
using namespace MobaRoom;
namespace ELobbyMsgProto = GameMsg::ELobbyMsgProto;

namespace {
void Enter(const RoomInfo& room, const std::string& password) {
    RoomHelper::EnterRoomInTurn(room.Id, password, room.RoomsId, room.Type, room.MaxNumber);
}
}   // namespace

void LobbyArenaRoomListPanel::OnInit(UIPanel& panel) { UINavigation::AddTo(panel, "Title.RoomList"); }

void LobbyArenaRoomListPanel::OnShow() {
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby_RoomList);
    Listen<&This::OpenCreateRoomTip>(LobbyEvent::QUICKLY_ENTER_ROOM_FAIL);
    Listen<&This::OnGetRoomList>(LobbyEvent::GET_ROOM_LIST);
    Listen<&This::InitRoomList>(LobbyEvent::LOBBY_LOGIN_Reconnect);   // without a connection, nothing came
    // Requested only after the listeners are in place, so the answer finds OnGetRoomList ready.
    InitRoomList();
}

void LobbyArenaRoomListPanel::OnHide() {
    // With no rows left, the next visit starts empty until its first page arrives.
    roomList->SetCount(0);
    UserInfoManager::Instance().LeaveState(UIEnum::UserState::Lobby_RoomList);
}

// The listed rooms replace all others that the client knows. So there is no list for players who are in a
// room: this page may appear for a moment while they go from their team's room to the match's.
void LobbyArenaRoomListPanel::InitRoomList() {
    if (RoomMgr::Instance().MySeatInfo()) return;
    RoomMgr::Instance().Clear();
    responsePage_ = 0;
    // A total of 1 with no page received lets just the first request through; the real total is
    // known once that is answered.
    totalPage_ = 1;
    // An answer lost with the connection would leave this set, and the guard in
    // RequestNextPageRoom would then block every further request.
    isWaitResp_ = false;
    RequestNextPageRoom();
}

void LobbyArenaRoomListPanel::RequestNextPageRoom() {
    // Several rows may ask during one refresh. The flag lets one request out at a time, and the
    // page count stops them after the last page.
    if (isWaitResp_ || responsePage_ >= totalPage_) return;
    isWaitResp_ = true;
    GameMsg::GetRoomListRequset request;
    request.Type = GameMsg::GameType::Custom_5V5;
    request.Section = 1;
    request.State = GameMsg::GetRoomListRequset::RoomState::Matching;
    request.PageNum = responsePage_ + 1;
    TellLobby(ELobbyMsgProto::RoomGetList, request);
}

void LobbyArenaRoomListPanel::OnGetRoomList() {
    isWaitResp_ = false;
    // The first page has already sized the list for all rooms, so later pages just fill rows that
    // exist. The counter is raised before the refresh because the rows compare their page with it.
    if (++responsePage_ > 1) return roomList->RefreshAll();
    const int rooms = RoomMgr::Instance().roomListCount;
    // Rounds up: with 10 rooms a page, 23 rooms give (23 + 9) / 10 = 3 pages. No rooms still count
    // as one page. This must precede SetCount, since refreshed rows may request the next page and
    // are checked against the total.
    totalPage_ = std::max(1, (rooms + pageRoomCount - 1) / pageRoomCount);
    roomList->SetCount(std::max(rooms, pageRoomCount));   // empty rows invite the player to create a room
    PlayListViewAnimation();
}

// The first page's rows appear one after the other.
void LobbyArenaRoomListPanel::PlayListViewAnimation() {
    // There may be no item at an index; such rows are skipped.
    for (int i = 0; i < pageRoomCount; ++i)
        if (const UIListItem* const item = roomList->GetListItemAtIndex(i))
            if (const auto* const row = dynamic_cast<LobbyRoomInfoListItemBusiness*>(item->Business()))
                row->PlayEntry();
}

void LobbyArenaRoomListPanel::OpenCreateRoomTip() {
    Window::Confirm("Match.NoQuickRoom", {.okCallback = [](bool create) {
                        if (create) UIHelper::ShowPanel("LobbyArenaCreatePanel");
                    }});
}

void LobbyArenaRoomListPanel::OnClickCreateRoom() { Core()->UI().Show("LobbyArenaCreatePanel"); }

void LobbyArenaRoomListPanel::OnClickQuickEnterRoom() {
    GameMsg::EnterRoomQuicklyRequset request;
    request.Roomsid = "";
    AskLobbyInTurn(ELobbyMsgProto::RoomEnterQuickly, request);
}

void LobbyArenaRoomListPanel::OnClickRefreshButton() {
    DelayedBtn(*refreshButton, 1000);
    InitRoomList();
}

void LobbyArenaRoomListPanel::LobbyRoomInfoListItemBusiness::OnRefresh() {
    // Null both for the filler rows and for rooms whose page hasn't arrived yet. Both look like an
    // empty row until a later refresh finds a room.
    room_ = Entry(RoomMgr::Instance().AllRoom()).get();
    type1->SetActive(bool(room_));
    type2->SetActive(!room_);
    if (!room_) return;
    const RoomInfo& info = *room_->RoomInfo;
    if (const auto terrain = Ports::MapDataMgr::GetTerrainData(MapOf(info.Type))) {
        map->SetSpriteAsync(terrain->LobbyMapPath);
        text3->SetText(terrain->MapName + (HasDraft(info.Type) ? LocalText("BP_CustomRoomMapDes") : ""));
    }
    roomNameText->SetText(LocalText("Msg_WhoseRoom", info.MasterName));
    roomIdText->SetText(LocalText("Msg_RoomNum", info.Id));
    playerNumberText->SetText(Format("{0}/{1}", info.Number, info.MaxNumber));
    lockImage->SetActive(info.IsLocked);
    // With 10 rooms a page and one page received, row 0 already gives 0 / 10 + 1 = 1 and asks for
    // page 2. Once that is here, rows 0 to 9 no longer ask and row 10, on page 2, does.
    if (Index() / pageRoomCount + 1 >= panel.responsePage_) panel.RequestNextPageRoom();
}

void LobbyArenaRoomListPanel::LobbyRoomInfoListItemBusiness::PlayEntry() const {
    constexpr int firstAction = 1120;
    // Each row has its own action, numbered by its index: row 3 plays 1123. Rows without the
    // object or component do nothing.
    if (UAComponent* const action = actionObject ? actionObject->GetTool<UAComponent>() : nullptr)
        action->Play(firstAction + Index(), 1);
}

void LobbyArenaRoomListPanel::LobbyRoomInfoListItemBusiness::OnClickJoinRoom() {
    if (!room_) return Window::Hint("Room.NotFind");
    const Ref<RoomInfo> info = room_->RoomInfo;   // the row may show another room when the player has typed
    if (!info->IsLocked) return Enter(*info, info->Password);
    Window::Prompt(
        {.placeHold = "Room.InputPassword", .title = "Room.JoinTitle", .callback = [=](auto& text) {
             // Accepts one to six digits, so 0421 passes while 12a and a seven-digit entry get the
             // hint. The text is passed on as typed, which keeps leading zeros.
             const bool right =
                 !text.empty() && text.size() <= 6 && text.find_first_not_of("0123456789") == text.npos;
             if (right)
                 Enter(*info, text);
             else
                 Window::Hint("Login.PswParamError0");
         }});
}
}   // namespace GameUI
