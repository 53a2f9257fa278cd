/*
 * Shows the friends in SummonerMgr's list and keeps each visible row up to date. A row finds its
 * friend by its index and then listens to that friend's changes until it is refreshed, cleared or
 * disposed of. Selection takes a detour: a tap raises an event, the model's CurSelectUid changes,
 * and OnSelected shows the whole list again so that the highlight moves. The same path serves
 * selections made elsewhere, which may also need scrolling.
 */
#include "lobby/friends/screens/lobby_friend_list_panel.h"
#include "base/fatal_define.h"
#include "core/events/ui_event_manager.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/private_chat.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_model.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/runes/rune_share.h"

namespace GameUI {
namespace {
const std::vector<Ref<Summoner>>& Friends() { return SummonerMgr::Instance().FriendList; }
}   // namespace

void LobbyFriendListPanel::OnShow() {
    // The listeners are added before the events are raised, so that changes which these events
    // cause aren't missed.
    LobbyFriendModel().Refresh.AddListener(whileShown.bind<&LobbyFriendListPanel::OnRefresh>(this));
    LobbyFriendModel().CurSelectUid.AddListener(whileShown.bind<&LobbyFriendListPanel::OnSelected>(this));
    Raise(LobbyEvent::FRIEND_REQUEST_ALLSTATE, true);
    Raise(LobbyEvent::FRIEND_REFRESH_LISTDATA);
}

void LobbyFriendListPanel::OnRefresh() {
    contentList->Show(Friends());
    friendText->SetText(SummonerHelper::GetFriendListInfoCountString());
}

void LobbyFriendListPanel::OnSelected(const std::string& uid) {
    const int count = int(Friends().size());
    // Drawing the rows again moves the highlight, as each row compares its friend with
    // CurSelectUid.
    contentList->Show(Friends());
    // An unknown uid gives place == count, so nothing is scrolled. With no friends both are 0, and
    // the check also prevents a division by zero.
    const int place = int(std::ranges::find(Friends(), uid, &Summoner::InstanceID) - Friends().begin());
    // The position is a share of the list: place 5 of 20 friends scrolls to 0.25. A row that
    // already has an item stays where it is.
    if (place < count && !contentList->GetListItemAtIndex(place))   // selected elsewhere, and out of view
        scroll->SetToValue({0, float(place) / float(count)});
}

void LobbyFriendListPanel::OnAdd() {
    RuneShareMgr::Instance().IsRuneShareOpenPanel.SetValue(false);
    Core()->UI().Show("LobbyFriendRequestsListPanel");
}

// ---- A friend

void LobbyFriendUIListItemBusiness::OnInit() {
    messageSumText->SetText("0");
    newMessageSum->SetActive(false);
    focusOnButton->SetActive(false);
}

void LobbyFriendUIListItemBusiness::OnRefresh() {
    // Rows are reused, so the listener for the former friend has to go first, or that friend's
    // changes would still be drawn here.
    OnClear();
    friend_ = Entry(Friends()).get();
    if (!friend_)
        return GameLogging::Fatal(FatalDefine::RefreshMessageSumNullError, "There is no friend at index {0}",
                                  Index());
    // friend_ must be set by now: adding the listener draws the row at once, and ShowState leaves
    // the state text alone while friend_ is null.
    friend_->SummonerViewNotifier.AddListener(watching_.listener(this));   // also shows the friend
    ShowMessages();
}

void LobbyFriendUIListItemBusiness::OnClear() {
    // This runs on disposal too, so a friend who outlives the row no longer calls it.
    watching_.Clear();
    friend_ = nullptr;
    second_ = 0;
}

void LobbyFriendUIListItemBusiness::OnRefreshSummonerView(Summoner* player) {
    const SummonerInfo& info = *player->SummonerInfo;
    const bool isSelected = player->InstanceID() == LobbyFriendModel().CurSelectUid.Value();
    onlineImage->SetActive(isSelected);
    const PlayerLook look = info.Look();
    nameBar->SetPlayer(look);
    PlayerRow::ShowHead(*userHeadImage, *headBoxImage, look);
    UserRankNameIconDataMgr& ranks = UserRankNameIconDataMgr::Instance();
    const bool ranked = ranks.GetData(info.LadderLevel);
    if (ranked) rankImage->SetSpriteAsync(ranks.GetRankIconPath(info.LadderLevel, info.LadderStatusFlag));
    rankImage->SetActive(ranked);
    haveHintText->SetActive(!ranked);
    levelText->SetText(std::to_string(info.Level));
    const bool isOffline = player->SummonerState == SummonerState::OutLine;
    UITools::SetGray(*userHeadImage, isOffline);
    nameBar->SetGray(isOffline && !isSelected);   // gray is hard to read on the selected row
    PlayerRow::SetGray(*stateText, isOffline && !isSelected);
    ShowState();
}

void LobbyFriendUIListItemBusiness::ShowState() {
    if (friend_)
        stateText->SetText(
            SummonerHelper::GetSummonStateString(friend_->SummonerState, *friend_->SummonerInfo));
}

void LobbyFriendUIListItemBusiness::OnUpdate(float elapse) {
    if ((second_ += elapse) < 1) return;
    // Subtracting keeps the remainder for the next second: 0.7 + 0.4 gives 1.1, and 0.1 is carried
    // over.
    second_ -= 1;
    ShowState();
}

void LobbyFriendUIListItemBusiness::ShowMessages() {
    const std::string& uid = friend_->InstanceID();
    messageSumText->SetText(std::to_string(PrivateChatDataMgr::Instance().GetCurrentFriendUnreadNum(uid)));
    RedPointMgr& redPoints = RedPointMgr::Instance();
    // The state is read by type alone, without a uid, so it has to be set for this friend right
    // before the row reads it.
    redPoints.SetListItemRedPoint(RedPointType::FriendIndexRedPont, uid);
    newMessageSum->SetActive(redPoints.GetRedTypeState(RedPointType::FriendIndexRedPont));
}

void LobbyFriendUIListItemBusiness::OnClick() {
    // A tap on the selected friend does nothing, which spares the list another redraw.
    if (!friend_ || friend_->InstanceID() == LobbyFriendModel().CurSelectUid.Value()) return;
    newMessageSum->SetActive(false);
    Raise(LobbyEvent::LOBBY_Friend_OnSelected, friend_->InstanceID());
    RuneShareMgr::Instance().IsRuneShareOpenPanel.SetValue(false);
}

void LobbyFriendUIListItemBusiness::OnHead() {
    if (friend_) PlayerRow::ShowNameplate(friend_->InstanceID());
    RuneShareMgr::Instance().IsRuneShareOpenPanel.SetValue(false);
}

void LobbyFriendUIListItemBusiness::DeleteFriend() {
    if (friend_) PlayerRow::ConfirmDelete(friend_);
    RuneShareMgr::Instance().IsRuneShareOpenPanel.SetValue(false);
}
}   // namespace GameUI
