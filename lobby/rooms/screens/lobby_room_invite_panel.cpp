/*
 * Runs the panels beside a room's seats: the tabs of players to invite, the friend list, the rules
 * of the mode and the sharing of the room. The panels redraw from the managers when an event
 * arrives, so those that follow events register their listeners in OnShow before anything is drawn
 * or requested. The friend list is filled on a refresh event, and after that each row follows its
 * own friend through a notifier. Sharing looks up the current room at the moment of the tap and
 * ends in a line for the chat or a text on the clipboard.
 */
#include "lobby/rooms/screens/lobby_room_invite_panel.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_enum.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/chat/chat_data.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/friends/cross_server_data.h"
#include "lobby/friends/events.h"
#include "lobby/friends/nearby/nearby_panels.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/main/lobby_main_part.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/runes/events.h"
#include "lobby/windows/rule_data.h"
#include "platform/device/device.h"

namespace GameUI {
using namespace MobaRoom;

// ---- The tabs

void LobbyRoomInvitePanel::OnInit(UIPanel&) {
    // Each tab gets its list's type as a panel value. The key "Legion" is compared again in
    // OnModelCtrListener, so it has to be changed in both places.
    for (const auto& [radio, type] : {std::pair("Friend", UIEnum::InviteType::Friend),
                                      {"Legion", UIEnum::InviteType::Legion},
                                      {"Near", UIEnum::InviteType::Near}})
        inviteTab->AddParameter(radio, {inviteType = type});
}

void LobbyRoomInvitePanel::OnShow() {
    Listen<&LobbyRoomInvitePanel::OnOpenFriendList>(LobbyEvent::OPEN_INVITE_FRIEND_LIST);
    Listen<&LobbyRoomInvitePanel::OnFriendRefresh>(LobbyEvent::FRIEND_REFRESH,
                                                   LobbyEvent::FRIEND_REFRESH_LISTVIEW);
    Listen<&LobbyRoomInvitePanel::OnModelCtrListener>(LobbyEvent::LOBBY_MODEL_CTR);
    // A ranked room starts folded: the background is hidden and the friend list button offers to
    // unfold it. In other rooms the background is visible from the start, so the first tab is
    // selected here; in a ranked room OnOpenFriendList does that on unfolding.
    const bool ranked = RoomMgr::Instance().IsMatch_Rank();
    background->SetActive(!ranked);
    arrowButton->SetActive(ranked);
    friendListButton->SetActive(ranked);
    hideListButton->SetActive(false);
    if (!ranked) inviteTab->SelectRadio(0);
    // The listeners hear only later changes, so both handlers run once by hand to show the present
    // state.
    OnFriendRefresh();
    OnModelCtrListener();
}

void LobbyRoomInvitePanel::OnFriendRefresh() {
    friendListText->SetText(SummonerHelper::GetFriendTitleListInfoString());
}

// Only the legion's tab depends on a switch; the other radios are activated without asking
// GameCtrMgr.
void LobbyRoomInvitePanel::OnModelCtrListener() {
    for (const Ref<UIRadio>& radio : inviteTab->Radios())
        radio->SetActive(radio->Key != "Legion" || GameCtrMgr::Instance().IsModelOpen(CtrModel::Legion));
}

// Reached by the button and by the event, so other code can unfold the panel too. It returns to
// the first tab, whichever was selected before.
void LobbyRoomInvitePanel::OnOpenFriendList() {
    inviteTab->SelectRadio(0);
    friendListButton->SetActive(false);
    background->SetActive(true);
    hideListButton->SetActive(true);
    // The opening animation is optional: without the component the background simply appears.
    if (auto* const opening = background->GetTool<UAComponent>()) opening->Play(1);
}

// Undoes OnOpenFriendList, for the arrow as well as for the hide button. Outside ranked rooms the
// panel does not fold, so the tap has no effect there.
void LobbyRoomInvitePanel::OnClickHideListBtn() {
    if (!RoomMgr::Instance().IsMatch_Rank()) return;
    background->SetActive(false);
    hideListButton->SetActive(false);
    friendListButton->SetActive(true);
}

// ---- Friends

void LobbyInviteFriendPanel::OnShow() {
    Listen<&LobbyInviteFriendPanel::OnRefreshFriendView>(LobbyEvent::ROOM_SUBSTITUTION_MASTER_VIEW,
                                                         LobbyEvent::FRIEND_REFRESH_LISTVIEW,
                                                         LobbyEvent::REFRESH_FRIEND_VIEW);
    Listen<&LobbyInviteFriendPanel::OnGetInvitePermission>(LobbyEvent::OPEN_INVITE_PERMISSION);
    Listen<&LobbyInviteFriendPanel::OnServerData>(LobbyEvent::CrossServer_FriendServerDataOK);
    Listen<&LobbyInviteFriendPanel::OnGrayAllInviteBtn>(LobbyEvent::ROOM_BEGIN_MATCHING_GRAY_STUFF);
    scroll->SetContentAnchoredPosition({});   // it may have been scrolled in another room
    // The title stays empty until a refresh event brings the numbers, so those of an earlier visit
    // are not seen.
    friendTitleText->SetText("");
    // The graying event reports only a change. If the search was already running when this panel
    // opened, the room's state is the one source for the flag.
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom())
        isMatching_ = room->RoomInfo->States == RoomStates::Matching;
    // Raised after the listeners are in place; an answer that came at once would otherwise be
    // missed.
    Raise(LobbyEvent::FRIEND_REQUEST_ALLSTATE, false);
    Raise(LobbyEvent::FRIEND_REFRESH_LISTDATA);
}

// The rows look up their friend by position in the same FriendList, so the list shown here and the
// one read in the row's OnRefresh must stay the same.
void LobbyInviteFriendPanel::OnRefreshFriendView() {
    friendList->Show(SummonerMgr::Instance().FriendList);
    friendTitleText->SetText(SummonerHelper::GetFriendTitleListInfoString());
}

// The state of each invite button depends on MayInvite(), so the rows are drawn again once the
// permission has come.
void LobbyInviteFriendPanel::OnGetInvitePermission() {
    Window::Hint("Room.GetInvitePremission");
    friendList->RefreshAll();
}

void LobbyInviteFriendPanel::OnServerData() { SummonerArenaManager::Instance().Clear(); }

// The flag has to be set before the refresh, because the rows read it from the panel while they
// draw their buttons.
void LobbyInviteFriendPanel::OnGrayAllInviteBtn(bool matching) {
    isMatching_ = matching;
    friendList->RefreshAll();
}

// A row can be given another friend, so the old subscription goes first; otherwise changes of the
// former friend would still be drawn here. Without an entry the row is left with no friend and no
// subscription.
void LobbyInviteFriendPanel::LobbyRoomFriendIndexUIListItemBusiness::OnRefresh() {
    OnClear();
    // Must be set before AddListener: subscribing already calls OnRefreshSummonerView, and
    // RefreshInviteBtnState reads friend_ rather than the argument.
    friend_ = Entry(SummonerMgr::Instance().FriendList).get();
    if (!friend_) return;
    friend_->SummonerViewNotifier.AddListener(watching_.listener(this));   // also shows the friend
}

void LobbyInviteFriendPanel::LobbyRoomFriendIndexUIListItemBusiness::OnClear() {
    watching_.Clear();
    friend_ = nullptr;
    elapsed_ = 0;
}

std::string
LobbyInviteFriendPanel::LobbyRoomFriendIndexUIListItemBusiness::StateText(const Summoner& summoner) const {
    return SummonerHelper::GetSummonStateString(summoner.SummonerState, *summoner.SummonerInfo);
}

// Called on subscribing and again when the friend's data changes, so a single row can be redrawn
// without refreshing the list.
void LobbyInviteFriendPanel::LobbyRoomFriendIndexUIListItemBusiness::OnRefreshSummonerView(
    Summoner* summoner) {
    const SummonerInfo& info = *summoner->SummonerInfo;
    Show({.uid = summoner->InstanceID(),
          .look = info.Look(),
          .ladderLevel = info.LadderLevel,
          .ladderStatusFlag = info.LadderStatusFlag,
          .state = summoner->SummonerState,
          .stateText = StateText(*summoner)});
    RefreshInviteBtnState();
}

// Renews the text about once a second instead of in every frame. With frames of 0.4 seconds the
// sum reaches 0.4, 0.8 and 1.2; the third passes 1, and the count starts again from 0.
void LobbyInviteFriendPanel::LobbyRoomFriendIndexUIListItemBusiness::OnUpdate(float elapse) {
    if ((elapsed_ += elapse) <= 1) return;
    elapsed_ = 0;
    if (friend_) ShowState(StateText(*friend_));   // such as how long the friend has been in a battle
}

// The button is hidden unless the friend is free and the player may invite. During the search for
// opponents it stays visible but gray, so a free friend's row keeps its button while isMatching_
// is set.
void LobbyInviteFriendPanel::LobbyRoomFriendIndexUIListItemBusiness::RefreshInviteBtnState() {
    if (!friend_ || friend_->SummonerState == SummonerState::OutLine) return inviteButton->SetActive(false);
    const Ref<Summoner>& player = SummonerMgr::Instance().Player();
    const bool allowed = player && player->MayInvite() && friend_->SummonerState == SummonerState::Free;
    inviteButton->SetActive(allowed);
    UITools::SetButtonGray(inviteButton.get(), !allowed || panel.isMatching_);
    if (!allowed || CrossServerDataMgr::Instance().ServerDataLegal(friend_->InstanceID())) return;
    // SetInteractable comes after the graying so that its value is the last one applied: the
    // button looks gray and still takes the tap.
    UITools::SetButtonGray(inviteButton.get(), true);
    inviteButton->SetInteractable(true);   // a tap explains why
}

// ---- Rules

void LobbyRoomRuleCommonPanel::OnShow() {
    const ERuleType type = GetIntentValue(ruleIndex);
    // An unknown type and a type without data both give null, and then the texts are emptied
    // rather than left from the previous mode.
    const RuleData* const rule =
        type != ERuleType::Unknown ? RuleDataManager::Instance().GetRuleData(type) : nullptr;
    titleText->SetText(rule ? rule->Title() : "");
    contentText->SetText(rule ? rule->Content() : "");
}

// ---- Sharing the room

// Start of the line in the public chat.
static std::string GetTypeAhead(const Room& room) {
    const RoomInfo& info = *room.RoomInfo;
    const auto ranked = [](const char* key, int level) {
        // Levels below 1 are read as 1, so a player at level 0 gets the name of the first rank. A
        // level without data gives an empty name.
        const auto* const rank = UserRankNameIconDataMgr::Instance().GetData(std::max(level, 1));
        return LocalText(key, rank ? rank->RankName() : "");
    };
    if (!RoomHelper::IsMatch_Rank(room)) return LocalText(ModeOf(info.Type).share);
    // A ranked room for five is described by its master's rank, a ranked room of another size by
    // the player's own.
    return info.MaxPlayerNum == 5
               ? ranked("Room.ShareRoomFiveRank", RoomHelper::MasterLadderLevel(room))
               : ranked("Room.ShareRoomInfoRank", UserInfoManager::Instance().RankLevel.Value());
}

void LobbyShareRoomPanel::OnShow() {
    // OnBtnOut builds its link on this address, so without one the button is not offered.
    outButton->SetActive(!SettingMgr::Instance().ServerSetting().WebServer.empty());
    // The caller passes the button's world position. A button at (10, 5, 0) puts the body at (8,
    // 4, 0).
    body->UiRect().SetPositionWorld(GetIntentValue(shareButtonPosition) + Vector3(-2, -1, 0));
}

void LobbyShareRoomPanel::OnBtnChat() {
    const UserInfoManager& user = UserInfoManager::Instance();
    // The reference is taken before the panel closes and keeps the room alive until the line is
    // built. The panel closes in any case, even if a hint follows.
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    CloseUI();
    if (!room) return;
    if (user.Level.Value() < user.limitSpeak) return Window::Hint("Share.Level.Not.Enough.Room");
    const RoomInfo& info = *room->RoomInfo;
    // The arguments fill the tags by position, so a new tag needs its argument at the same place;
    // the mode is written as a number. The text is set before the chat opens.
    Raise(LobbyEvent::LOBBY_SetTypeAhead,
          GetTypeAhead(*room) +
              Format("<Custom><RoomId>{0}</RoomId><Password>{1}</Password><RoomsId>{2}</RoomsId>"
                     "<RoomType>{3}</RoomType><LadderLevel>{4}</LadderLevel>"
                     "<MaxPlayerNum>{5}</MaxPlayerNum></Custom>",
                     info.Id, info.Password, info.RoomsId, int(info.Type),
                     RoomHelper::MasterLadderLevel(*room), info.MaxPlayerNum));
    ChatTools::Open(*Core(), EChatTabType::Public, eChatOpenFromType::MatchRoom);
}

void LobbyShareRoomPanel::OnBtnOut() {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    CloseUI();
    if (!room) return;
    // The address is joined to "joinRoom.php" with nothing between, so the setting must bring its
    // own slash. Two spaces separate the link from the description after it.
    Device::Instance().CopyTextToClipboard(SettingMgr::Instance().ServerSetting().WebServer +
                                           "joinRoom.php?key=" + RoomHelper::GetRoomInfoByBase64() +
                                           "&type=" + Device::Instance().GetUniqueName() + "  " +
                                           RoomHelper::GetRoomDescByType(room->RoomInfo->Type) +
                                           GetTypeAhead(*room));
    Window::Hint("Room.ShareRoomOutLink");
}
}   // namespace GameUI
