/*
 * Draws one seat of a room and keeps it current between refreshes. Refresh reads the seat with the
 * item's Index from the current room, picks the frame for a player, a free seat or a free
 * referee's seat, and fills in the player's details. Between refreshes, OnUpdate counts down a
 * swap and a timer renews the text of a punishment. Both work on what Refresh left in summoner_
 * and isSwapping_, so Refresh has to set these before the drawing methods run.
 */
#include "lobby/rooms/screens/lobby_tenant_custom_room_slot_index.h"
#include "base/game_time.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/profile/heads.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/rooms/screens/seat_actions.h"
#include "protocol/limits.h"

// What a seat shows; slot_clicks.cpp has what it does.
namespace GameUI {
using namespace MobaRoom;

namespace {
// The width is also the unit in which OnCloseStateText measures how far a menu reaches.
constexpr float seatWidth = 165, refereeWidth = 105;
constexpr Vector3 refereeScale{0.65f, 0.65f, 1};
}   // namespace

void LobbyTenantCustomRoomSlotIndex::OnInit() {
    UIContentItem::OnInit();
    nullReferee_.Bind(*this, "NullRefereeFrame");
    nullHero_.Bind(*this, "NullHeroFrame");
    hero_.Bind(*this, "HeroFrame");
    referee_.Bind(*this, "RefereeArea");
    menu_ = make<SeatMenu>(*this, false);
    menu_->onToggled = bind<&This::OnMenuToggled>(this);
    stateText_ = UITools::FindChild<UIText>("StateText", *this);
    // The original size is kept because Refresh derives the button's size from it each time;
    // starting from the current size would enlarge it with every refresh.
    initSwapSize_ = hero_.swapButton->UiRect().Size();

    const auto click = [](const Ctl<UIButton>& button, const auto& action) { button->onClick.Add(action); };
    click(nullReferee_.seatButton, bind<&This::OnClickRefereeSlot>(this));
    click(nullHero_.seatButton, bind<&This::OnClickSlot>(this));
    click(hero_.iconButton, bind<&This::OnClickOpenOperateAreaPanel>(this));
    click(hero_.swapButton, bind<&This::OnClickSwapButton>(this));
    click(referee_.closeButton, bind<&This::OnCloseRefereeArea>(this));
    click(referee_.seatButton, bind<&This::OnClickSeatReferee>(this));
    click(referee_.lockButton, bind<&This::OnClickLockReferee>(this));

    // These last from OnInit to OnDispose, so a hidden seat hears the events too.
    ListenTo<&This::OnReceiveClickFriendHeadBox>(listening_, this,
                                                 LobbyEvent::LOBBY_TEAM_CLOSE_OPERATIONAREA);
    ListenTo<&This::OnCloseRefereeArea>(listening_, this, LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA);
    ListenTo<&This::OnCloseStateText>(listening_, this, LobbyEvent::LOBBY_TEAM_CLOSE_STATETEXT);
}

void LobbyTenantCustomRoomSlotIndex::OnDispose() {
    listening_.Clear();
    menu_ = nullptr;
    // The timer calls back into this item, so it must be stopped before the item goes.
    if (updateStateTime_) updateStateTime_->Clear();
    updateStateTime_ = nullptr;
    UIContentItem::OnDispose();
}

void LobbyTenantCustomRoomSlotIndex::OnUpdate(float elapse) {
    UIContentItem::OnUpdate(elapse);
    menu_->OnUpdate();
    RefreshSwapInterval();
}

Ref<Room> LobbyTenantCustomRoomSlotIndex::CurRoom() { return RoomMgr::Instance().CurRoom(); }

// The pointer leads into the room's own data, so callers fetch it anew for each use instead of
// storing it.
SeatInfo* LobbyTenantCustomRoomSlotIndex::Seat() const {
    const Ref<Room> room = CurRoom();
    return room ? room->RoomInfo->SeatAt(Index) : nullptr;
}

int LobbyTenantCustomRoomSlotIndex::PlayerSeatIndex() const {
    const Ref<Room> room = CurRoom();
    return room ? room->RoomInfo->PlayerSeatIndex() : -1;
}

void LobbyTenantCustomRoomSlotIndex::RefreshPosition() {
    // Referees are counted from the first seat after the players': seat 11 lies at (11 - 10) * 105
    // = 105. The position of a player's seat starts again from 0 in each camp.
    const float x = Index >= playerSeats ? float(Index - playerSeats) * refereeWidth
                                         : float(Index % seatsPerCamp) * seatWidth;
    UiRect().SetPositionLocal({x, 0, 0});
}

// The second camp has its own color, and referees belong to neither.
void LobbyTenantCustomRoomSlotIndex::ShowCampPictures() {
    // The pictures are set once per item, and the first camp keeps those it has. The flag is set
    // only after these checks, so an item first used in another kind of room can still get its
    // pictures later.
    if (hasCampPictures_ || Index < seatsPerCamp || !RoomHelper::IsCustomRoom()) return;
    hasCampPictures_ = true;
    if (Index >= playerSeats) return UITools::SetGray(*hero_.iconButtonBgImage, true);
    hero_.iconButtonBgImage->SetSpriteAsync("Assets/EditorResources/StaticImage/Room/newroom1.png");
    nullHero_.seatImage->SetSpriteAsync("Assets/EditorResources/StaticImage/Room/newroom2.png");
}

void LobbyTenantCustomRoomSlotIndex::Refresh() {
    RefreshPosition();
    const SeatInfo* const seat = Seat();
    if (!seat) return ClearHero();
    ShowCampPictures();
    summoner_ = seat->Summoner();
    menu_->SetPlayer(summoner_);
    // The actions on a free referee's seat may no longer fit once the seat has changed, so a
    // refresh closes them.
    OnCloseRefereeArea();
    const bool isReferee = seat->Camp == Camp::Referee;
    nullReferee_.frame->SetActive(!summoner_ && isReferee);
    nullHero_.frame->SetActive(!summoner_ && !isReferee);
    hero_.frame->SetActive(bool(summoner_));
    nullReferee_.lockImage->SetActive(seat->IsLock);
    if (!summoner_) return ClearHero();
    const Vector3 scale = isReferee ? refereeScale : Vector3(1, 1, 1);
    hero_.frame->UiRect().SetScale(scale);
    // The button lies in the scaled frame, so its size is divided by the scale to look the same on
    // each seat. At 0.65 a width of 100 becomes about 154, which is drawn as 100 again.
    hero_.swapButton->UiRect().SetSize({initSwapSize_.x / scale.x, initSwapSize_.y / scale.y});
    ShowSummoner();
    ShowPunishment();
    RefreshSeatSwap();
}

// Clearing isSwapping_ also stops the countdown in OnUpdate. On a free seat summoner_ is null, so
// UpdateStateTime hides the text.
void LobbyTenantCustomRoomSlotIndex::ClearHero() {
    isSwapping_ = false;
    hero_.headImage->SetSprite(nullptr);
    hero_.masterSign->SetActive(false);
    hero_.nameBar->SetPlayer({});
    hero_.swap->SetActive(false);
    UpdateStateTime();
}

void LobbyTenantCustomRoomSlotIndex::ShowSummoner() {
    const SummonerInfo& info = *summoner_->SummonerInfo;
    const UserHeadData* const head =   // some computer players have none
        info.LookFace ? UserHeadDataMgr::Instance().GetUserHeadData(info.LookFace) : nullptr;
    if (head) hero_.headImage->SetSpriteAsync(head->headPath, LoadType::Http);
    const UserHeadBoxData* const box = UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(info.HeadBox);
    hero_.headBoxImage->SetActive(box && box->type != 0);
    if (box && box->type != 0) hero_.headBoxImage->SetSpriteAsync(box->headBoxPath);
    hero_.masterSign->SetActive(summoner_->IsMaster());
    hero_.nameBar->SetPlayer(info.Look());
    hero_.nameBar->SetSeatColor(IsOwnSeat());
}

// Needs an existing seat and is therefore called only after Refresh has checked for one.
void LobbyTenantCustomRoomSlotIndex::RefreshSeatSwap() {
    const SeatInfo& seat = *Seat();
    const SwapStates state = seat.Swap.SwapState;
    const SeatInfo* const ownSeat = RoomMgr::Instance().MySeatInfo();
    const bool isOwn = IsOwnSeat(), isSwapping = state != SwapStates::Normal;
    isSwapping_ = isSwapping;
    hero_.swap->SetActive(RoomHelper::IsCustomRoom());
    // A swap is offered on other players' seats, and only while neither that seat nor the player's
    // own is part of one. A player without a seat has nothing to swap.
    hero_.swapButton->SetActive(!isOwn && !isSwapping && ownSeat &&
                                ownSeat->Swap.SwapState == SwapStates::Normal);
    // Only the player who asked sees the seconds; the other swapping seats show a text alone.
    hero_.swapTimeText->SetActive(isOwn && state == SwapStates::Request);
    hero_.swapStateText->SetActive(isSwapping);
    hero_.swapStateText->SetText(
        LocalText(isOwn && state == SwapStates::Request ? "Room.SwapWait" : "Room.Swaping"));
    hero_.headImage->SetColor(isSwapping ? Color{0.52f, 0.54f, 0.55f, 1} : Color{});
}

void LobbyTenantCustomRoomSlotIndex::RefreshSwapInterval() {
    if (!isSwapping_) return;
    const Ref<Room> room = CurRoom();
    if (!room) {
        isSwapping_ = false;
        return GameLogging::Error("Can't swap seats: the room no longer exists");
    }
    const SeatInfo* const seat = Seat();
    if (!seat || seat->Swap.SwapState == SwapStates::Normal) return;
    // Times are in milliseconds and each is cut to whole seconds. With an interval of 15000 and
    // 4200 passed, 15 - 4 leaves 11. A start ahead of the clock counts as 0 passed.
    const int elapsed = std::max(0, Clocks::Lobby().Pass(seat->Swap.SwapTime) / 1000),
              left = seat->Swap.SwapInterval / 1000 - elapsed;
    if (left > 0) return hero_.swapTimeText->SetText(std::to_string(left));
    // The seat is not changed here: the room is told which seat ran out of time and in which
    // state.
    room->RaiseEvent(
        RoomEventDefine::ROOM_SWAP_POSITION_TIMEOUT,
        RoomSwapTimeOutArgs{.roomId = room->InstanceID(), .pos = Index, .state = seat->Swap.SwapState});
}

void LobbyTenantCustomRoomSlotIndex::ShowPunishment() {
    // One timer serves the item across refreshes. It can stay when another player sits down,
    // because each tick reads summoner_ anew.
    if (SeatActions::PunishmentEnd(*summoner_) > 0 && !updateStateTime_)
        updateStateTime_ = Timer().AddTimer(1000, bind<&This::UpdateStateTime>(this), true);
    UpdateStateTime();
}

void LobbyTenantCustomRoomSlotIndex::UpdateStateTime() {
    if (!stateText_) return;
    if (summoner_) return SeatActions::ShowPunishment(*stateText_, *summoner_, hasMask_);
    stateText_->SetActive(false);
}

void LobbyTenantCustomRoomSlotIndex::OnCloseStateText(const ParamInfo& param) {
    // Counts the seats between the menu and this one. A seat at 500 with the menu at 170 is (500 -
    // 170) / 165 = 2 seats to the right and is covered. The menu's own seat gives 0, seats to its
    // left a negative number, and from 3 on the text is clear. Closing the menu uncovers all of
    // them.
    const float seats = (UiRect().PositionUi().x - param.PosX) / seatWidth;
    hasMask_ = param.IsOpen && seats > 0 && seats < 3;
    UpdateStateTime();
}
}   // namespace GameUI
