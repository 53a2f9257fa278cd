/*
 * Draws the current room on two screens, one for custom rooms and one for a team that looks for
 * opponents, and turns taps into requests. The screens don't change the room themselves: a tap
 * raises a ROOM_UI_REQ event, and when a ROOM_VM event comes back, SetViewModel reads the current
 * room again and redraws it. In a custom room the panel keeps the number of the seat whose menu is
 * open, and the rows compare their own seat with it. There may be no current room at any of these
 * moments, so seat lookups give null then and a redraw stops early.
 */
#include "lobby/gameroom/screens/room_panels.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "lobby/gameroom/events.h"
#include "lobby/gameroom/room_mgr.h"
#include "lobby/ports/battle.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/screens/lobby_arena_base_room_panel.h"
#include "lobby/rooms/screens/seat_actions.h"

using namespace GameUI;
using namespace GameRoom;

namespace Event = GameRoomEventDefine;
static const Ref<Room>& CurRoom() { return RoomMgr::Instance().CurRoom(); }
// Null when there is no room, so a row that gets a seat from here also knows that CurRoom() is
// set.
static SeatInfo* SeatAt(int pos) { return CurRoom() ? CurRoom()->RoomInfo->GetSeatInfo(pos) : nullptr; }

// ---- All rooms

static std::string GetTerrainName() {
    if (!CurRoom()) return "";
    const RoomType type = CurRoom()->RoomInfo->Type;
    const bool single = type == RoomType::CustomSingle || type == RoomType::MatchSingle;
    // Training has a map of its own, the two single types share the one-lane map, and every other
    // type falls through to the 5V5 map.
    const auto map = Ports::MapDataMgr::GetTerrainData(type == RoomType::Training ? SceneType::Root
                                                       : single                   ? SceneType::SingleWayBattle
                                                                : SceneType::BattleScene5V5);
    return map ? map->MapName : "";
}
void LobbyRoomBasePanel::OnStart() {
    ShowRoomParts(*this,
                  {{"LobbyRoomInvitePanel", "FriendPanel"}, {"LobbyMiniRoomChatPanel", "MiniRoomChatPanel"}});
    // No chat is open yet at this point, so this toggle opens it.
    OnCloseSpeedyBtnClick();
}
void LobbyRoomBasePanel::OnShow() {
    // This calls the derived screen's version, so whatever that one reads has to be set before
    // this OnShow runs.
    SetViewModel();
    TextMapName->SetText(LocalText("GameRoom.Title", GetTerrainName()));
}
void LobbyRoomBasePanel::OnStartButtonClick() { Raise(Event::ROOM_UI_REQ_START_GAME); }
void LobbyRoomBasePanel::OnBackBtnClick() { Raise(Event::ROOM_UI_REQ_EXIT); }
void LobbyRoomBasePanel::OnCancelMatchBtnClick() { Raise(Event::ROOM_UI_REQ_CANCEL_MATCH); }
// Toggles the quick chat, in spite of its name. The local reference holds the panel while
// speedyChat_ is emptied and the panel is hidden; with nothing to hide, a new one is shown and
// remembered for the next tap.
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
    // Turns a row of one list into a seat number of the whole room: with first_ = 10, row 1 of the
    // observers is seat 11.
    int Pos() const { return first_ + Index(); }
    // Needs a current room, which it doesn't check. The rows call it only once SeatAt has given
    // them a seat with a player, and that implies a room.
    void ShowMenu(const Summoner& summoner) {
        const Room& room = *CurRoom();
        const bool master = room.RoomInfo->IsPlayerMaster();
        MasterFlag->SetActive(room.RoomInfo->IsMaster(summoner.InstanceID()));
        KickOutBtn->SetInteractable(master);
        AddFriendBtn->SetInteractable(!summoner.IsFriend);
        // Only the master can grant the right to invite, and only to somebody who doesn't have it
        // yet.
        InvitePermissionBtn->SetInteractable(master &&
                                             !room.RoomRelationship.CanInvite(summoner.InstanceID()));
    }
    // Virtual because a tap on a free observer's seat opens a menu for the master instead of
    // moving him there at once.
    virtual void OnSwitch() { Raise(Event::ROOM_UI_REQ_SWITCH_POS, Pos()); }
    // A second tap on the same portrait closes the menu: with tip_ = 3, seat 3 gives -1 and seat 4
    // gives 4.
    void OnHead() { panel_.OpenTip(panel_.tip_ == Pos() ? -1 : Pos()); }
    void OnSwap() { Raise(Event::ROOM_UI_REQ_SWAP_POS, Pos()); }
    void OnKickOut();
    void OnAddFriend();
    void OnInvitePermissions();

    Ctl<UIButton> HeadBtn{this, "HeadBtn", click<&SeatRow::OnHead>},
        SwitchBtn{this, "SwitchBtn", click<&SeatRow::OnSwitch>},
        SwapBtn{this, "SwapBtn", click<&SeatRow::OnSwap>},
        KickOutBtn{this, "KickOutBtn", click<&SeatRow::OnKickOut>},
        AddFriendBtn{this, "AddFriendBtn", click<&SeatRow::OnAddFriend>},
        InvitePermissionBtn{this, "InvitePermissionBtn", click<&SeatRow::OnInvitePermissions>};
    Ctl<UIImage> MasterFlag{this, "MasterFlag"};
    // The open seat is kept in the panel and not in the row, so opening one menu closes the one
    // before.
    LobbyCustomRoomPanel& panel_;

private:
    const int first_;
};
// Asks before it kicks anybody out. If the seat has become empty since it was drawn, nothing
// happens.
void LobbyCustomRoomPanel::SeatRow::OnKickOut() {
    const SeatInfo* const seat = SeatAt(Pos());
    const Ref<Summoner> summoner = seat ? seat->Summoner() : nullptr;
    if (!summoner) return;
    // Holds the player's id and not the seat, because seats can change while the question is open.
    // If he was asked about at seat 3 and has moved to seat 7 since, the request goes out for seat
    // 7.
    const auto kick = [uid = summoner->InstanceID()](bool agreed) {
        // The player may have left.
        const int pos = agreed && CurRoom() ? CurRoom()->RoomInfo->SummonerSeatIndex(uid) : -1;
        // A negative seat stands for a refusal, for a room that is gone and for a player who no
        // longer sits in it.
        if (pos >= 0) Raise(Event::ROOM_UI_REQ_KICK_OUT, pos);
    };
    Window::Confirm(LocalText("Room.CustomRoomTip2", summoner->SummonerInfo->Name), {.okCallback = kick});
}
void LobbyCustomRoomPanel::SeatRow::OnAddFriend() {
    const SeatInfo* const seat = SeatAt(Pos());
    if (const Ref<Summoner> summoner = seat ? seat->Summoner() : nullptr) SeatActions::AddFriend(*summoner);
}
// Only ever grants the right, as the flag is always true here; ShowMenu disables the button for
// those who have it.
void LobbyCustomRoomPanel::SeatRow::OnInvitePermissions() {
    const SeatInfo* const seat = SeatAt(Pos());
    if (!seat || !seat->HasSummoner()) return;
    RoomInvitePermissionsArgs args{seat->SummonerUid, true};
    Raise(Event::ROOM_UI_REQ_INVITE_PERMISSIONS, args);
}

// The first seat is part of the type, so the lists can create their rows from the panel alone:
// blue starts at 0, red right after the blue seats.
template <int first> class LobbyCustomRoomPanel::TeamRow final : public SeatRow {
public:
    explicit TeamRow(LobbyCustomRoomPanel& panel) : SeatRow(panel, first) {}
    void OnRefresh() override {
        const SeatInfo* const seat = SeatAt(Pos());
        const Ref<Summoner> summoner = seat ? seat->Summoner() : nullptr;
        Has->SetActive(bool(summoner));
        Empty->SetActive(!summoner);
        // An empty seat shows no menu, even while tip_ still names it.
        Tip->SetActive(summoner && panel_.tip_ == Pos());
        if (!summoner) return;
        if (panel_.tip_ == Pos()) Item()->UiRect().SiblingAsLast();   // drawn over the rows beside it
        SeatActions::ShowPlayer(*summoner, *HeadIcon, *HeadFrame, *NameBar);
        const SummonerInfo& info = *summoner->SummonerInfo;
        DanGradeText->SetText(
            UserRankNameIconDataMgr::Instance().GetRankName(info.LadderLevel, info.LadderStatusFlag));
        // The player's own portrait and swap button are hidden, so he can't open a menu on himself
        // or ask to swap with himself.
        HeadBtn->SetActive(!summoner->IsPlayer());
        SwapBtn->SetActive(!summoner->IsPlayer());
        ShowMenu(*summoner);
    }

private:
    Ctl<UIComponent> Has{this, "Has"}, Empty{this, "Empty"}, Tip{this, "Tip"};
    Ctl<UIImage> HeadIcon{this, "HeadIcon"}, HeadFrame{this, "HeadFrame"};
    Ctl<UINameBar> NameBar{this, "UINameBar"};
    Ctl<UIText> DanGradeText{this, "DanGradeText"};
};

// Observers sit after both teams, in seats 10 and 11. These numbers must agree with the order of
// the seats in RoomInfo, since Pos() is used to look them up and is sent in requests.
constexpr int firstObserver = 10, observers = 2;
class LobbyCustomRoomPanel::ObserverRow final : public SeatRow {
public:
    explicit ObserverRow(LobbyCustomRoomPanel& panel) : SeatRow(panel, firstObserver) {}
    void OnRefresh() override;

private:
    bool IsMaster() const { return CurRoom() && CurRoom()->RoomInfo->IsPlayerMaster(); }
    void OnSwitch() override { IsMaster() ? OnHead() : SeatRow::OnSwitch(); }   // the master can lock it too
    // The master's way to take the seat himself, from its menu. It names the base version because
    // his own OnSwitch would only open or close the menu again.
    void OnMasterSwitch() {
        panel_.CloseTip();
        SeatRow::OnSwitch();
    }
    // The flag says whether the seat is to be open, so OnLock passes false and OnUnlock passes
    // true. The menu closes at once, without waiting for the answer.
    void Lock(bool open) {
        panel_.CloseTip();
        RoomLockSeatArgs args{Pos(), open};
        Raise(Event::ROOM_UI_REQ_LOCK_OBSERVER, args);
    }
    void OnLock() { Lock(false); }
    // The button shows on a locked seat to everybody, but for others than the master it only
    // explains that the seat is closed.
    void OnUnlock() { IsMaster() ? Lock(true) : Window::Hint("GameRoom.SeatClosed"); }

    Ctl<UIImage> Icon{this, "Icon"};
    Ctl<UIText> SeatText{this, "SeatText"};
    Ctl<UIComponent> Tip1{this, "Tip1"}, Tip2{this, "Tip2"};
    Ctl<UIButton> UnlockBtn{this, "UnlockBtn", click<&ObserverRow::OnUnlock>},
        LockBtn{this, "LockBtn", click<&ObserverRow::OnLock>},
        MasterSwitchBtn{this, "MasterSwitchBtn", click<&ObserverRow::OnMasterSwitch>};
};
void LobbyCustomRoomPanel::ObserverRow::OnRefresh() {
    const SeatInfo* const seat = SeatAt(Pos());
    if (!seat) return;
    const Ref<Summoner> summoner = seat->Summoner();
    // The player's own seat counts as taken but not as another's, so it gets neither a portrait
    // button nor a swap button.
    const bool open = panel_.tip_ == Pos(), other = summoner && !summoner->IsPlayer();
    Icon->SetActive(bool(summoner));
    SeatText->SetActive(!summoner);
    HeadBtn->SetActive(other);
    SwapBtn->SetActive(other);
    // At most one of these two shows: switching for a free open seat, unlocking for a free locked
    // one, and neither once somebody sits there.
    SwitchBtn->SetActive(!summoner && !seat->IsLock);
    UnlockBtn->SetActive(!summoner && seat->IsLock);
    // There are two menus: Tip1 acts on the observer who sits here, Tip2 on the empty seat itself.
    Tip1->SetActive(summoner && open);
    Tip2->SetActive(!summoner && open);
    if (open) Item()->UiRect().SiblingAsLast();
    // ShowMenu, which otherwise sets the master's flag, is skipped for an empty seat, so the flag
    // has to be cleared here.
    if (!summoner) return MasterFlag->SetActive(false);
    if (const UserHeadData* const head =
            UserHeadDataMgr::Instance().GetUserHeadData(summoner->SummonerInfo->LookFace))
        Icon->SetSpriteAsync(head->headPath, LoadType::Http);
    ShowMenu(*summoner);
}

void LobbyCustomRoomPanel::OnInit(UIPanel&) {
    BlueList->CreateBusinessHandler = [this] { return make<TeamRow<0>>(*this); };
    RedList->CreateBusinessHandler = [this] { return make<TeamRow<RoomInfo::campSeats>>(*this); };
    ObserverList->CreateBusinessHandler = [this] { return make<ObserverRow>(*this); };
}
void LobbyCustomRoomPanel::OnShow() {
    // Has to come before the base's OnShow, which draws the rows at once; otherwise a menu left
    // open last time would show again.
    tip_ = -1;
    LobbyRoomBasePanel::OnShow();
    // These events leave everybody who stays in his seat, so a redraw is enough and an open menu
    // may stay open. The ones below empty or exchange seats and go through CloseTipOf.
    Listen<&LobbyCustomRoomPanel::SetViewModel>(
        Event::ROOM_VM_ENTER, Event::ROOM_VM_MASTER_SUBSTITUTION, Event::ROOM_VM_LOCK_SEAT_RESP,
        Event::ROOM_VM_INVITE_PERMISSIONS_RESP, Event::ROOM_VM_INVITE_PERMISSIONS_PUSH);
    Listen<&LobbyCustomRoomPanel::OnExitOthers>(Event::ROOM_VM_EXIT_OTHERS);
    Listen<&LobbyCustomRoomPanel::OnKickOutOthers>(Event::ROOM_VM_KICKOUT_OTHERS);
    Listen<&LobbyCustomRoomPanel::OnSwitchPos>(Event::ROOM_VM_SWITCH_POS);
    Listen<&LobbyCustomRoomPanel::OnSwapPosResp>(Event::ROOM_VM_SWAP_POS_RESP);
}
void LobbyCustomRoomPanel::SetViewModel() {
    // Comes before the check for a room, so the button that closes a menu follows tip_ even when
    // there is no room left to draw.
    CloseTipBtn->SetActive(tip_ >= 0);
    if (!CurRoom()) return;
    // The counts are constant; the calls are made again on each change so that the rows are
    // refreshed, which is also how a menu appears or goes away after OpenTip.
    for (const auto& [list, count] : {std::pair(&BlueList, RoomInfo::campSeats),
                                      {&RedList, RoomInfo::campSeats},
                                      {&ObserverList, observers}})
        (*list)->SetCount(count);
    int watching = 0;
    // Each comparison adds 1 or 0, so a single seated observer gives the text 1 of 2.
    for (const SeatInfo& seat : CurRoom()->RoomInfo->SeatsInfo)
        watching += seat.Camp == Camp::Observer && seat.HasSummoner();
    ObserverSeatText->SetText(LocalText("GameRoom.Observers", watching, observers));
}
void LobbyCustomRoomPanel::OpenTip(int pos) {
    tip_ = pos;
    SetViewModel();
}
// Closes the menu if it belongs to one of these seats, and redraws in either case, so callers need
// no redraw of their own. With tip_ = 3, the seats {3, 7} close it; with tip_ = 8 it stays open.
void LobbyCustomRoomPanel::CloseTipOf(std::initializer_list<int> seats) {
    OpenTip(std::ranges::count(seats, tip_) ? -1 : tip_);
}
// A refused swap changes no seat, so the menu may stay open.
void LobbyCustomRoomPanel::OnSwapPosResp(const RoomSwapRespArgs& args) {
    if (!args.agree || !CurRoom()) return SetViewModel();
    const RoomInfo& room = *CurRoom()->RoomInfo;
    // Looking both players up by id gives the same two seats whether the room has already swapped
    // them or not.
    CloseTipOf({room.SummonerSeatIndex(args.reqRoomerUid), room.SummonerSeatIndex(args.respRoomerUid)});
}

// ---- A team that looks for opponents

class LobbyMatchRoomPanel::MatchRoomHoleListItemBusiness final : public UIListItemBusiness {
public:
    explicit MatchRoomHoleListItemBusiness(LobbyMatchRoomPanel& panel) : panel_(panel) {}
    void OnRefresh() override {
        // Null for a free place; the row reads the panel's places_ by its own index, so that
        // vector has to stay as it was given to the list.
        const auto summoner = Entry(panel_.places_);
        Has->SetActive(bool(summoner));
        Empty->SetActive(!summoner);
        if (!summoner) return;
        constexpr float own = 1.2f;
        const float scale = summoner->IsPlayer() ? own : 1;
        Has->UiRect().SetScale({scale, scale, 1});
        SelfFrame->SetActive(summoner->IsPlayer());
        OtherFrame->SetActive(!summoner->IsPlayer());
        SeatActions::ShowPlayer(*summoner, *HeadIcon, *HeadFrame, *NameBar);
        SeatActions::ShowPunishment(*PunishText, *summoner, false);
        MasterFlag->SetActive(CurRoom() && CurRoom()->RoomInfo->IsMaster(summoner->InstanceID()));
    }

private:
    void OnInvite() { Raise(Event::ROOM_UI_REQ_SWITCH_POS, Index()); }
    Ctl<UIComponent> Has{this, "Has"}, Empty{this, "Empty"};
    Ctl<UIImage> SelfFrame{this, "SelfFrame"}, OtherFrame{this, "OtherFrame"}, HeadIcon{this, "HeadIcon"},
        HeadFrame{this, "HeadFrame"}, MasterFlag{this, "MasterFlag"};
    Ctl<UINameBar> NameBar{this, "UINameBar"};
    Ctl<UIText> PunishText{this, "PunishText"};
    Ctl<UIButton> InviteBtn{this, "InviteBtn", click<&MatchRoomHoleListItemBusiness::OnInvite>};
    LobbyMatchRoomPanel& panel_;
};
void LobbyMatchRoomPanel::OnInit(UIPanel&) {
    HoleList->CreateBusinessHandler = [this] { return make<MatchRoomHoleListItemBusiness>(*this); };
}
void LobbyMatchRoomPanel::OnShow() {
    LobbyRoomBasePanel::OnShow();
    Listen<&LobbyMatchRoomPanel::SetViewModel>(Event::ROOM_VM_ENTER, Event::ROOM_VM_EXIT_OTHERS,
                                               Event::ROOM_VM_MASTER_SUBSTITUTION, Event::ROOM_VM_SWITCH_POS);
}
// Puts the player in the middle and the others around him in their order. With A, the player and
// B, the others are [A, B], padded to [A, B, null, null], and the player goes in at index 2: [A,
// B, player, null, null].
void LobbyMatchRoomPanel::SetViewModel() {
    constexpr std::size_t places = 5, middle = 2;
    if (!CurRoom()) return;
    places_.clear();
    Ref<Summoner> own;
    for (const Ref<Summoner>& summoner : CurRoom()->RoomInfo->LsPlayerCampSummoners())
        if (summoner->IsPlayer())
            own = summoner;
        else
            places_.push_back(summoner);
    // Always leaves four entries: free places are filled with null, and more than four others
    // would be cut off. This also makes the insertion at index 2 valid for a team of one.
    places_.resize(places - 1);
    places_.insert(places_.begin() + middle, own);
    HoleList->Show(places_);
}
