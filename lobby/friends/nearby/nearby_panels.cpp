/*
 * Shows nearby players on two screens that share one list and one way of filling it. When a panel
 * appears, it checks the permission, waits for the device's location and asks the lobby for
 * players. An event then makes it draw the list held by NearbyFriendDataMgr. Rows don't keep their
 * data but look up their entry whenever they need it. Friendship, matching and fans change between
 * responses, and then the existing rows are drawn again without a new request.
 */
#include "lobby/friends/nearby/nearby_panels.h"
#include "core/assets/ui_asset_set.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_enum.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/jumps.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_model.h"
#include "lobby/friends/friend_tips.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/society.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/rooms/screens/invitee_row.h"
#include "net/ask_lobby.h"
#include "platform/device/device.h"
#include "platform/device/events.h"
#include "platform/device/location_info_service.h"
#include "protocol/messages/players.h"

namespace GameUI {
using Permission = DeviceDefine::DevicePermissionType;
using PermissionCode = DeviceDefine::DevicePermissionCode;
// Both panels and their rows work on this one list, so pointers into it are valid only until the
// next response replaces it.
static std::vector<NearbyFriendData>& All() { return NearbyFriendDataMgr::Instance().NearByFriendList; }

static bool IsFriend(const NearbyFriendData& near) {
    return SummonerMgr::Instance().ContainsFriend(near.roleId);
}

void NearbyPanel::OnStart() {
    // The answer can arrive while the panel is hidden, so this subscription lasts from start to
    // end. Otherwise isAskingPermission_ could stay true, and OnShow would not ask again.
    ListenTo<&NearbyPanel::OnPermissionUpdate>(whileStarted_, this, NormalEvent::PERMISSION_UPDATED);
}

void NearbyPanel::OnShow() {
    Listen<&NearbyPanel::ShowAll>(LobbyEvent::LOBBY_REFRESH_NEARBY_FRIEND);
    Listen<&NearbyPanel::Redraw>(LobbyEvent::FRIEND_REFRESH_LISTVIEW);
    // While an answer is pending, showing the panel again doesn't send a second request. After a
    // refusal, the next OnShow asks again.
    if (Device::Instance().CheckPermission(Permission::Nearby)) {
        OnAllowed(true);   // maybe in the phone's settings, after a refusal
        RequestPlayers();
    } else if (!std::exchange(isAskingPermission_, true))
        Device::Instance().RequestPermission(Permission::Nearby, PermissionCode::Nearby);
}

void NearbyPanel::OnPermissionUpdate(int code) {
    // The event also reports other permissions, which must not end the wait for this one.
    if (code != int(PermissionCode::Nearby)) return;
    isAskingPermission_ = false;
    if (!Proxy()->Visiable()) return;   // OnShow looks at the permission again
    const bool allowed = Device::Instance().CheckPermission(Permission::Nearby);
    OnAllowed(allowed);
    if (allowed)
        RequestPlayers();
    else
        Window::Hint("VaApprove_PermissionConfirm");
}

// Calls itself through a timer until the location service has finished. If that takes 2.5 seconds,
// the checks after 1 and 2 seconds set a new timer, and the one after 3 seconds sends the request.
void NearbyPanel::RequestPlayers() {
    LocationInfoService& service = LocationInfoService::Instance();
    service.StartService();
    const DeviceDefine::DeviceLocation location = service.GetLocationInfo();
    // A click on refresh can come while a timer is running. Removing that timer keeps a single
    // chain of checks, and so a single request.
    TimerManager::Instance().RemoveTimer(std::exchange(locationTimer_, nullptr));
    if (service.IsLooking()) {
        locationTimer_ =
            TimerManager::Instance().AddTimer(1000, whileShown.bind<&NearbyPanel::RequestPlayers>(this));
        return;
    }
    GameMsg::GetNearbyPeopleRequest request;
    request.Longitude = location.Longitude;
    request.Latitude = location.Latitude;
    request.RoleId = SummonerMgr::Instance().PlayerUid;
    TellLobby(request);
}

// Ends what RequestPlayers started, even if the location hasn't been found yet.
void NearbyPanel::OnHide() { LocationInfoService::Instance().StopService(); }

// ---- A row

const NearbyFriendData* NearbyRow::Near() const { return Entry(All()).get(); }

void NearbyRow::OnRefresh() {
    // The list may have changed since this row was made, so its entry can be gone.
    if (!Near()) return;
    Show(*Near());
    OnUpdate(0);
}

void NearbyRow::OnUpdate(float) {
    // The text is derived from the time at which the state began, so it is set again on updates,
    // not only when the data changes.
    if (const NearbyFriendData* const near = Near())
        stateText->SetText(SummonerHelper::GetSummonStateString(near->state, near->time));
}

// Call this only from Show: OnRefresh has checked there that the entry exists, and it isn't
// checked again here.
void NearbyRow::ShowHead(UIImage& head, UIImage& frame, UINameBar& name, UIText& level) {
    const NearbyFriendData& near = *Near();
    const bool isOffline = near.state == SummonerState::OutLine;
    PlayerRow::ShowHead(head, frame, near);
    name.SetPlayer(near);
    level.SetText(std::to_string(near.level));
    UITools::SetGray(head, isOffline);
    name.SetGray(isOffline);
}

void NearbyRow::OnHead() {
    if (Near()) PlayerRow::ShowNameplate(Near()->roleId);
}

void NearbyRow::OfferFriendRequest() {
    if (Near()) AskToBeFriend(Near()->roleId, Near()->name);
}

// ---- Beside the chats

void LobbyNearbyPlayerPanel::OnShow() {
    // The event below reports only changes, so the current state is read from the room first.
    // These fields must be set before NearbyPanel::OnShow, which may draw rows that use them.
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    isMatching_ = room && room->RoomInfo->States == MobaRoom::RoomStates::Matching;
    isRoomInvite_ = GetIntentValue(inviteType) == UIEnum::InviteType::Near;
    // A click from an earlier visit must not cause a hint now.
    refreshRequested_ = false;
    Listen<&This::OnMatching>(LobbyEvent::ROOM_BEGIN_MATCHING_GRAY_STUFF);
    NearbyPanel::OnShow();
    ShowAll();
}

void LobbyNearbyPlayerPanel::ShowAll() {
    const int count = int(All().size());
    // The exchange lets one click lead to one hint. Redrawing for other reasons stays silent.
    if (std::exchange(refreshRequested_, false))
        Window::Hint(count ? "LobbyNearbyHintTwo" : "LobbyNearbyHint");
    nearbyList->Show(All());
    // The limit appears only in the text; the list isn't cut to it.
    constexpr int maxPlayers = 20;
    nearbyText->SetText(LocalText("Msg_NearbyPeopleFormat", count, maxPlayers));
    noOpenPosTip->SetActive(refused_);
    // An empty list has two explanations. After a refusal, the tip about the permission is shown
    // instead of this one.
    noPlayerTip->SetActive(!count && !refused_);
    playerContent->SetActive(count);
}

void LobbyNearbyPlayerPanel::OnAllowed(bool allowed) {
    // ShowAll reads this field to choose the tip, so it must be set first.
    refused_ = !allowed;
    refreshButton->SetActive(allowed);
    ShowAll();
}

void LobbyNearbyPlayerPanel::OnMatching(bool matching) {
    // The rows read this field through panel_, so redrawing them is enough to gray the invite
    // buttons or restore them.
    isMatching_ = matching;
    Redraw();
}

void LobbyNearbyPlayerPanel::OnClickRefreshBtn() {
    // The players arrive later, so this remembers the click until the next ShowAll.
    refreshRequested_ = true;
    RequestPlayers();
}

void LobbyNearbyPlayerPanel::OnOpenPosClick() { Device::Instance().GotoPermissionSetting(); }

void LobbyNearbyPlayerPanel::Row::Show(const NearbyFriendData& near) {
    ShowHead(*userHeadImage, *headBoxImage, *nameBar, *levelText);
    onlineBg->SetActive(near.state != SummonerState::OutLine);
    // Without the device's own location, a distance would mean nothing to the player.
    distanceText->SetActive(LocationInfoService::Instance().HasLocation());
    distanceText->SetText(NearbyFriendDataMgr::GetDistDes(near.dist));
    UserRankNameIconDataMgr& ranks = UserRankNameIconDataMgr::Instance();
    // A ladder level without rank data gets a text in place of the icon.
    const bool ranked = ranks.GetData(near.ladderLevel);
    if (ranked) rankImage->SetSpriteAsync(ranks.GetRankIconPath(near.ladderLevel, near.ladderStatusFlag));
    rankImage->SetActive(ranked);
    haveHintText->SetActive(!ranked);
    // The two buttons exclude each other: adding is offered outside of invitations, and inviting
    // only for them. A friend has no add button.
    addButton->SetActive(!IsFriend(near) && !panel_.isRoomInvite_);
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    const bool mayInvite = player && player->MayInvite();
    inviteButton->SetActive(panel_.isRoomInvite_ && mayInvite);
    // The button stays visible but gray if the other player isn't free or the room is already
    // matching.
    UITools::SetButtonGray(inviteButton.get(),
                           near.state != SummonerState::Free || !mayInvite || panel_.isMatching_);
}

void LobbyNearbyPlayerPanel::Row::InviteGame() {
    if (Near()) InviteeRow::SendInvite(Near()->roleId, *inviteButton, *this);
}

// ---- In the player's circle

void LobbyNearbyPersonPanel::OnShow() {
    Listen<&This::Redraw>(LobbyEvent::LOBBY_REFRESH_NEARBY_PERSON_VIEW);
    Listen<&This::OnFans>(SocialityEventDefine::RefreshFocusCountView);
    permissionBar->SetActive(false);
    NearbyPanel::OnShow();
    ShowAll();
}

void LobbyNearbyPersonPanel::ShowAll() {
    // The refresh panel takes the place of an empty list.
    refreshButtonPanel->SetActive(All().empty());
    nearbyPersonList->Show(All());
}

void LobbyNearbyPersonPanel::OnAllowed(bool allowed) {
    // A refusal empties the view but not the shared list, which the other panel uses too. If
    // access is allowed, ShowAll fills the view.
    if (!allowed) {
        refreshButtonPanel->SetActive(false);
        nearbyPersonList->SetCount(0);
    }
    permissionBar->SetActive(!allowed);
}

// Fan counts otherwise come with the lobby's list of players. Changing the stored entry keeps the
// new count when rows are drawn again before the next response.
void LobbyNearbyPersonPanel::OnFans(const FocusVaArgs& changed) {
    for (NearbyFriendData& near : All())
        if (near.roleId == changed.uid) near.vaFansNum = changed.vaFansNum;
    Redraw();
}

void LobbyNearbyPersonPanel::OnPermissions() { Device::Instance().GotoPermissionSetting(); }

void LobbyNearbyPersonPanel::Row::Show(const NearbyFriendData& near) {
    ShowHead(*headIcon, *headFrame, *nameBar, *levelText);
    // A refreshed row may have shown somebody else before, so these parts are switched both on and
    // off.
    const bool isVoiceActor = near.IsVoiceActor();
    for (UIComponent* const part :
         std::initializer_list<UIComponent*>{fansCountText.get(), playVoice.get(), focusVaButton.get()})
        part->SetActive(isVoiceActor);
    fansCountText->SetText(LocalText("VoiceActorFocusNumDes", near.vaFansNum));
    playVoice->SetVoiceInfo(near.voice.Length, near.voice.Path, UIPlayVoice::voiceType);
    selected->SetActive(SocietyMgr::Instance().IsFocus(near.roleId));
    // Exactly one of the two is visible: the text for level 0, the icon from level 1.
    currentNoOpenRankText->SetActive(near.ladderLevel < 1);
    currentGradeImage->SetActive(near.ladderLevel > 0);
    if (near.ladderLevel > 0)
        currentGradeImage->SetSpriteAsync(
            UserRankNameIconDataMgr::Instance().GetRankIconPathForDesc(near.ladderLevel));
    highestText->SetActive(LocationInfoService::Instance().HasLocation());
    highestText->SetText(LocalText("Chat.Line", LocalText("LobbyNearbyDistanceTextDesc"),
                                   NearbyFriendDataMgr::GetDistDes(near.dist)));
    // The picture tells what OnChat will do: 0 stands for a friend, who can be chatted with, and 1
    // for somebody who would get a friend request.
    if (const auto* const signs = addImage->Owner().Get<UISpriteSet>())
        addImage->SetUISpriteSetIndex(*signs, IsFriend(near) ? 0 : 1);
}

void LobbyNearbyPersonPanel::Row::OnFocusVa() {
    // Nothing changes in the row yet. RefreshFocusCountView later brings the count and redraws the
    // mark.
    if (Near()) Raise(PartnerEventDefine::FOCUS_VA_UI_REQ, Near()->roleId);
}

void LobbyNearbyPersonPanel::Row::OnChat() {
    if (!Near()) return;
    const NearbyFriendData chosen = *Near();   // this row may disappear with its page
    // Chats need a friend, so for others the same button offers a friend request.
    if (!IsFriend(chosen)) return OfferFriendRequest();
    UIHelper::UISkip(friendChatJump);
    Raise(LobbyEvent::LOBBY_Friend_OnSelected, chosen.roleId);
}
}   // namespace GameUI
