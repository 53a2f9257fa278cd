/*
 * Draws the room screens from the current room of RoomMgr and turns taps into ROOM_UI_REQ events.
 * A tap changes nothing in the room itself: the screens listen for ROOM_VM events and then read
 * the room again in SetViewModel. In a custom room, the rows of all three lists share the panel's
 * tip_, the seat whose menu is open, and change it through OpenTip, which redraws the panel. The
 * match screen instead builds its own list of places, with the player in the middle.
 */
#include "lobby/unused/rooms/screens/room_panels.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "lobby/ports/battle.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/screens/lobby_arena_base_room_panel.h"
#include "lobby/rooms/screens/seat_actions.h"
#include "lobby/unused/rooms/events.h"
#include "lobby/unused/rooms/room_mgr.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

using namespace GameUI;
using namespace GameRoom;

namespace Event = GameRoomEventDefine;
static const Ref<Room>& CurRoom() { return RoomMgr::Instance().CurRoom(); }
// Null without a current room, so callers test the result before they use it.
static SeatInfo* SeatAt(int pos) { return CurRoom() ? CurRoom()->RoomInfo->GetSeatInfo(pos) : nullptr; }

// ---- All rooms

static std::string GetTerrainName() {
    if (!CurRoom()) return "";
    const RoomType type = CurRoom()->RoomInfo->Type;
    const bool isSingleWay = type == RoomType::CustomSingle || type == RoomType::MatchSingle;
    // Training asks for map 0, the two single types for the map with one lane, and all others for
    // the one with three.
    const auto map = Ports::MapDataMgr::GetTerrainData(type == RoomType::Training ? 0
                                                       : isSingleWay              ? MobaRoom::MapId::OneLane
                                                                     : MobaRoom::MapId::ThreeLanes);
    return map ? map->MapName : "";
}

void LobbyRoomBasePanel::OnStart() {
    ShowRoomParts(*this,
                  {{"LobbyRoomInvitePanel", "FriendPanel"}, {"LobbyMiniRoomChatPanel", "MiniRoomChatPanel"}});
    // No chat is open yet, so this first call opens it.
    OnCloseSpeedyBtnClick();
}

void LobbyRoomBasePanel::OnShow() {
    // Runs the derived screen's version, so a derived OnShow must have its own state ready before
    // it calls this one.
    SetViewModel();
    mapNameText->SetText(LocalText("GameRoom.Title", GetTerrainName()));
}

void LobbyRoomBasePanel::OnStartButtonClick() { Raise(Event::ROOM_UI_REQ_START_GAME); }
void LobbyRoomBasePanel::OnBackBtnClick() { Raise(Event::ROOM_UI_REQ_EXIT); }
void LobbyRoomBasePanel::OnCancelMatchBtnClick() { Raise(Event::ROOM_UI_REQ_CANCEL_MATCH); }

// Closes the chat if it is open and opens it otherwise. The pointer is weak: if the chat has been
// destroyed elsewhere, it reads as null and the next tap opens a new one.
void LobbyRoomBasePanel::OnCloseSpeedyBtnClick() {
    const Ref<UIUniverse> shown = speedyChat_.get();
    speedyChat_ = nullptr;
    if (shown)
        HideSub(shown.get());
    else
        speedyChat_ = ShowSub("LobbyRoomSpeedyChatPanel", "SpeedyChatPanel");
}

// ---- Seats in custom rooms

class LobbyCustomRoomPanel::SeatRow : public UIListItemBusiness {
protected:
    SeatRow(LobbyCustomRoomPanel& panel, int first) : panel_(panel), first_(first) {}
    // Rows count from 0 in each list, seats through the whole room: row 2 of the observers' list
    // would be past its end, while row 1 is seat 10 + 1 = 11.
    int Pos() const { return first_ + Index(); }

    // Needs a current room. The rows call it only after they have found a player in one of its
    // seats.
    void ShowMenu(const Summoner& summoner) {
        const Room& room = *CurRoom();
        const bool isMaster = room.RoomInfo->IsPlayerMaster();
        masterFlag->SetActive(room.RoomInfo->IsMaster(summoner.InstanceID()));
        kickOutButton->SetInteractable(isMaster);
        addFriendButton->SetInteractable(!summoner.IsFriend);
        // Only the master can give this permission, and only to a player who can't invite yet.
        invitePermissionButton->SetInteractable(isMaster &&
                                                !room.RoomRelationship.CanInvite(summoner.InstanceID()));
    }

    // Virtual, so the button below, though bound to SeatRow's method, runs the observer row's
    // version where there is one.
    virtual void OnSwitch() { Raise(Event::ROOM_UI_REQ_SWITCH_POS, Pos()); }
    // A second tap on the same seat closes its menu, as -1 stands for no seat.
    void OnHead() { panel_.OpenTip(panel_.tip_ == Pos() ? -1 : Pos()); }
    void OnSwap() { Raise(Event::ROOM_UI_REQ_SWAP_POS, Pos()); }
    void OnKickOut();
    void OnAddFriend();
    void OnInvitePermissions();

    Ctl<UIButton> headButton{this, "HeadBtn", click<&SeatRow::OnHead>},
        switchButton{this, "SwitchBtn", click<&SeatRow::OnSwitch>},
        swapButton{this, "SwapBtn", click<&SeatRow::OnSwap>},
        kickOutButton{this, "KickOutBtn", click<&SeatRow::OnKickOut>},
        addFriendButton{this, "AddFriendBtn", click<&SeatRow::OnAddFriend>},
        invitePermissionButton{this, "InvitePermissionBtn", click<&SeatRow::OnInvitePermissions>};
    Ctl<UIImage> masterFlag{this, "MasterFlag"};
    LobbyCustomRoomPanel& panel_;

private:
    const int first_;
};

void LobbyCustomRoomPanel::SeatRow::OnKickOut() {
    const SeatInfo* const seat = SeatAt(Pos());
    const Ref<Summoner> summoner = seat ? seat->Summoner() : nullptr;
    if (!summoner) return;
    // Keeps the uid instead of the seat, and looks the seat up when the answer comes: a player who
    // has moved from seat 3 to 7 in the meantime is kicked from 7.
    const auto kick = [uid = summoner->InstanceID()](bool agreed) {
        // The player may have left.
        const int pos = agreed && CurRoom() ? CurRoom()->RoomInfo->SummonerSeatIndex(uid) : -1;
        if (pos >= 0) Raise(Event::ROOM_UI_REQ_KICK_OUT, pos);
    };
    Window::Confirm(LocalText("Room.CustomRoomTip2", summoner->SummonerInfo->Name), {.okCallback = kick});
}

void LobbyCustomRoomPanel::SeatRow::OnAddFriend() {
    const SeatInfo* const seat = SeatAt(Pos());
    if (const Ref<Summoner> summoner = seat ? seat->Summoner() : nullptr) SeatActions::AddFriend(*summoner);
}

void LobbyCustomRoomPanel::SeatRow::OnInvitePermissions() {
    const SeatInfo* const seat = SeatAt(Pos());
    if (!seat || !seat->HasSummoner()) return;
    RoomInvitePermissionsArgs args{seat->SummonerUid, true};
    Raise(Event::ROOM_UI_REQ_INVITE_PERMISSIONS, args);
}

// The first seat is part of the type: 0 for the blue team, and the number of seats in a team for
// the red one.
template <int first> class LobbyCustomRoomPanel::TeamRow final : public SeatRow {
public:
    explicit TeamRow(LobbyCustomRoomPanel& panel) : SeatRow(panel, first) {}

    void OnRefresh() override {
        const SeatInfo* const seat = SeatAt(Pos());
        const Ref<Summoner> summoner = seat ? seat->Summoner() : nullptr;
        occupied->SetActive(bool(summoner));
        empty->SetActive(!summoner);
        tip->SetActive(summoner && panel_.tip_ == Pos());
        // A free seat ends here, since everything below reads the player.
        if (!summoner) return;
        if (panel_.tip_ == Pos()) Item()->UiRect().SiblingAsLast();   // drawn over the rows beside it
        SeatActions::ShowPlayer(*summoner, *headIcon, *headFrame, *nameBar);
        const SummonerInfo& info = *summoner->SummonerInfo;
        danGradeText->SetText(
            UserRankNameIconDataMgr::Instance().GetRankName(info.LadderLevel, info.LadderStatusFlag));
        // The player's own row has neither button, so the player can't open a menu on it or ask to
        // swap with themselves.
        headButton->SetActive(!summoner->IsPlayer());
        swapButton->SetActive(!summoner->IsPlayer());
        ShowMenu(*summoner);
    }

private:
    Ctl<UIComponent> occupied{this, "Has"}, empty{this, "Empty"}, tip{this, "Tip"};
    Ctl<UIImage> headIcon{this, "HeadIcon"}, headFrame{this, "HeadFrame"};
    Ctl<UINameBar> nameBar{this, "UINameBar"};
    Ctl<UIText> danGradeText{this, "DanGradeText"};
};

// The observers' seats come after those of both teams, which makes them 10 and 11.
constexpr int firstObserverSeat = 10, observerSeats = 2;

class LobbyCustomRoomPanel::ObserverRow final : public SeatRow {
public:
    explicit ObserverRow(LobbyCustomRoomPanel& panel) : SeatRow(panel, firstObserverSeat) {}
    void OnRefresh() override;

private:
    bool IsMaster() const { return CurRoom() && CurRoom()->RoomInfo->IsPlayerMaster(); }

    // For anyone but the master, a tap on a free seat asks for it at once. The master gets the
    // menu instead, where OnMasterSwitch takes the seat and OnLock locks it.
    void OnSwitch() override {
        if (IsMaster())
            OnHead();   // the master can lock it too
        else
            SeatRow::OnSwitch();
    }

    void OnMasterSwitch() {
        panel_.CloseTip();
        // Calls the base version by name, since this class's own OnSwitch would only open the menu
        // again for the master.
        SeatRow::OnSwitch();
    }

    // True frees the seat and false locks it. The menu closes without waiting for the lobby's
    // answer.
    void Lock(bool open) {
        panel_.CloseTip();
        RoomLockSeatArgs args{Pos(), open};
        Raise(Event::ROOM_UI_REQ_LOCK_OBSERVER, args);
    }

    void OnLock() { Lock(false); }

    void OnUnlock() {
        if (IsMaster())
            Lock(true);
        else
            Window::Hint("GameRoom.SeatClosed");
    }

    Ctl<UIImage> icon{this, "Icon"};
    Ctl<UIText> seatText{this, "SeatText"};
    Ctl<UIComponent> tip1{this, "Tip1"}, tip2{this, "Tip2"};
    Ctl<UIButton> unlockButton{this, "UnlockBtn", click<&ObserverRow::OnUnlock>},
        lockButton{this, "LockBtn", click<&ObserverRow::OnLock>},
        masterSwitchButton{this, "MasterSwitchBtn", click<&ObserverRow::OnMasterSwitch>};
};

// A seat is taken, free or locked, and shows one set of controls for each: the portrait, and the
// swap button unless it is the player's own; the switch button; or the unlock button. The open
// menu is tip1 for a taken seat and tip2 for one without a player.
void LobbyCustomRoomPanel::ObserverRow::OnRefresh() {
    const SeatInfo* const seat = SeatAt(Pos());
    if (!seat) return;
    const Ref<Summoner> summoner = seat->Summoner();
    const bool open = panel_.tip_ == Pos(), isOther = summoner && !summoner->IsPlayer();
    icon->SetActive(bool(summoner));
    seatText->SetActive(!summoner);
    headButton->SetActive(isOther);
    swapButton->SetActive(isOther);
    switchButton->SetActive(!summoner && !seat->IsLock);
    unlockButton->SetActive(!summoner && seat->IsLock);
    tip1->SetActive(summoner && open);
    tip2->SetActive(!summoner && open);
    if (open) Item()->UiRect().SiblingAsLast();
    // ShowMenu, which sets this flag otherwise, isn't reached without a player.
    if (!summoner) return masterFlag->SetActive(false);
    // Without data for this portrait the icon keeps the picture it had.
    if (const UserHeadData* const head =
            UserHeadDataMgr::Instance().GetUserHeadData(summoner->SummonerInfo->LookFace))
        icon->SetSpriteAsync(head->headPath, LoadType::Http);
    ShowMenu(*summoner);
}

void LobbyCustomRoomPanel::OnInit(UIPanel&) {
    blueList->CreateBusinessHandler = [this] { return make<TeamRow<0>>(*this); };
    // The red team's seats follow the blue team's, so its rows start at campSeats.
    redList->CreateBusinessHandler = [this] { return make<TeamRow<RoomInfo::campSeats>>(*this); };
    observerList->CreateBusinessHandler = [this] { return make<ObserverRow>(*this); };
}

void LobbyCustomRoomPanel::OnShow() {
    // Reset before the base's OnShow, which draws the panel and reads tip_.
    tip_ = -1;
    LobbyRoomBasePanel::OnShow();
    // These events leave everybody in their seats, so a redraw is enough. The handlers below are
    // for players who leave or move, and may also have to close the open menu.
    Listen<&LobbyCustomRoomPanel::SetViewModel>(
        Event::ROOM_VM_ENTER, Event::ROOM_VM_MASTER_SUBSTITUTION, Event::ROOM_VM_LOCK_SEAT_RESP,
        Event::ROOM_VM_INVITE_PERMISSIONS_RESP, Event::ROOM_VM_INVITE_PERMISSIONS_PUSH);
    Listen<&LobbyCustomRoomPanel::OnExitOthers>(Event::ROOM_VM_EXIT_OTHERS);
    Listen<&LobbyCustomRoomPanel::OnKickOutOthers>(Event::ROOM_VM_KICKOUT_OTHERS);
    Listen<&LobbyCustomRoomPanel::OnSwitchPos>(Event::ROOM_VM_SWITCH_POS);
    Listen<&LobbyCustomRoomPanel::OnSwapPosResp>(Event::ROOM_VM_SWAP_POS_RESP);
}

void LobbyCustomRoomPanel::SetViewModel() {
    // Comes before the check for a room, so that the button follows tip_ even when there is none.
    closeTipButton->SetActive(tip_ >= 0);
    if (!CurRoom()) return;
    for (const auto& [list, count] : {std::pair(&blueList, RoomInfo::campSeats),
                                      {&redList, RoomInfo::campSeats},
                                      {&observerList, observerSeats}})
        (*list)->SetCount(count);
    int observerCount = 0;
    for (const SeatInfo& seat : CurRoom()->RoomInfo->SeatsInfo)
        observerCount += seat.Camp == Camp::Observer && seat.HasSummoner();
    observerSeatText->SetText(LocalText("GameRoom.Observers", observerCount, observerSeats));
}

// Once the screen is shown, tip_ changes only here. The redraw is what closes the former menu and
// opens the new one, so one menu at most is open.
void LobbyCustomRoomPanel::OpenTip(int pos) {
    tip_ = pos;
    SetViewModel();
}

void LobbyCustomRoomPanel::CloseTipOf(std::initializer_list<int> seats) {
    // With the menu of seat 3 open, a change in seats 3 and 7 closes it, and a change in 5 and 7
    // leaves it open. OpenTip redraws the panel in both cases, which the players' move needs
    // anyway.
    OpenTip(std::ranges::count(seats, tip_) ? -1 : tip_);
}

void LobbyCustomRoomPanel::OnSwapPosResp(const RoomSwapRespArgs& args) {
    if (!args.agree || !CurRoom()) return SetViewModel();
    const RoomInfo& room = *CurRoom()->RoomInfo;
    // The seats are looked up by uid. Both menus are covered whether or not the room has already
    // swapped the two players, as the pair of seats is the same.
    CloseTipOf({room.SummonerSeatIndex(args.reqRoomerUid), room.SummonerSeatIndex(args.respRoomerUid)});
}

// ---- A team that looks for opponents

class LobbyMatchRoomPanel::MatchRoomHoleListItemBusiness final : public UIListItemBusiness {
public:
    explicit MatchRoomHoleListItemBusiness(LobbyMatchRoomPanel& panel) : panel_(panel) {}

    void OnRefresh() override {
        // Null for a free place, as places_ is padded with nulls.
        const auto summoner = Entry(panel_.places_);
        occupied->SetActive(bool(summoner));
        empty->SetActive(!summoner);
        if (!summoner) return;
        constexpr float ownScale = 1.2f;
        const float scale = summoner->IsPlayer() ? ownScale : 1;
        // Set for the others too, because a row may have shown the player, enlarged, before the
        // team changed.
        occupied->UiRect().SetScale({scale, scale, 1});
        selfFrame->SetActive(summoner->IsPlayer());
        otherFrame->SetActive(!summoner->IsPlayer());
        SeatActions::ShowPlayer(*summoner, *headIcon, *headFrame, *nameBar);
        SeatActions::ShowPunishment(*punishText, *summoner, false);
        masterFlag->SetActive(CurRoom() && CurRoom()->RoomInfo->IsMaster(summoner->InstanceID()));
    }

private:
    void OnInvite() { Raise(Event::ROOM_UI_REQ_SWITCH_POS, Index()); }
    Ctl<UIComponent> occupied{this, "Has"}, empty{this, "Empty"};
    Ctl<UIImage> selfFrame{this, "SelfFrame"}, otherFrame{this, "OtherFrame"}, headIcon{this, "HeadIcon"},
        headFrame{this, "HeadFrame"}, masterFlag{this, "MasterFlag"};
    Ctl<UINameBar> nameBar{this, "UINameBar"};
    Ctl<UIText> punishText{this, "PunishText"};
    Ctl<UIButton> inviteButton{this, "InviteBtn", click<&MatchRoomHoleListItemBusiness::OnInvite>};
    LobbyMatchRoomPanel& panel_;
};

void LobbyMatchRoomPanel::OnInit(UIPanel&) {
    // The rows keep a reference to the panel and read their players from its places_.
    holeList->CreateBusinessHandler = [this] { return make<MatchRoomHoleListItemBusiness>(*this); };
}

void LobbyMatchRoomPanel::OnShow() {
    LobbyRoomBasePanel::OnShow();
    // All four events can change who is in the team or who leads it, and places_ is built anew
    // each time.
    Listen<&LobbyMatchRoomPanel::SetViewModel>(Event::ROOM_VM_ENTER, Event::ROOM_VM_EXIT_OTHERS,
                                               Event::ROOM_VM_MASTER_SUBSTITUTION, Event::ROOM_VM_SWITCH_POS);
}

// Collects the others in the room's order, makes that list exactly four long and puts the player
// in at index 2. With two others, A and B, the places become A, B, the player, free, free; with A
// alone they become A, free, the player, free, free.
void LobbyMatchRoomPanel::SetViewModel() {
    constexpr std::size_t placeCount = 5, middle = 2;
    if (!CurRoom()) return;
    places_.clear();
    Ref<Summoner> player;
    for (const Ref<Summoner>& summoner : CurRoom()->RoomInfo->LsPlayerCampSummoners())
        if (summoner->IsPlayer())
            player = summoner;
        else
            places_.push_back(summoner);
    // Pads with nulls or cuts the list to four, so that index 2 exists for the insertion below and
    // the result has five places.
    places_.resize(placeCount - 1);
    places_.insert(places_.begin() + middle, player);
    holeList->Show(places_);
}
