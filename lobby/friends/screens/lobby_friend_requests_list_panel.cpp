/*
 * Helps the player find new friends among recommended players, those met in recent battles and the
 * results of a search. The lists live in FriendMgr: requests are sent through FriendRequests,
 * events tell that a list has changed, and the panel then shows it again, with rows fetching their
 * player by index. Suggestions and search results take turns on the screen, switched by ShowView.
 * Results of a search by part of a name come in pages, and drawing the last row asks for the next
 * one.
 */
#include "lobby/friends/screens/lobby_friend_requests_list_panel.h"
#include "base/fatal_define.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/ui_tools.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_mgr.h"
#include "lobby/friends/friend_requests.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/share/events.h"
#include "platform/device/device.h"
#include "platform/device/events.h"

namespace GameUI {
static FriendMgr& Candidates() { return FriendMgr::Instance(); }

void LobbyFriendRequestsListPanel::OnInit(UIPanel&) {
    messageInput->SetValueChangeListener(bind<&This::OnInput>(this));
    // Gives each button its normal caption and enables it. In OnShow this would cut short a
    // countdown that goes on while the panel is hidden.
    for (const auto& pause : {seekCoolDown_, preciseCoolDown_, adfCoolDown_, latelyCoolDown_}) pause->End();
}

void LobbyFriendRequestsListPanel::OnShow() {
    messageInput->SetText("");
    ShowView(false);
    Listen<&This::OnFound>(LobbyEvent::FRIEND_SEARCH_USERS);
    Listen<&This::OnNothingFound>(LobbyEvent::CLEAR_SEARCH_FRIEND_VIEW);
    Listen<&This::OnRecommended>(LobbyEvent::CREATE_FRIEND_LIST);
    Listen<&This::OnRecentlyMet>(LobbyEvent::CREATE_LATELY_ARMS_LIST);
    Listen<&This::OnPermission>(NormalEvent::PERMISSION_UPDATED);
    // Both lists first show what is already known, so the panel isn't empty until the responses
    // come. Recently met players are asked for each time, recommended ones only if there are none
    // yet.
    OnRecentlyMet();
    OnRecommended();
    Candidates().NextPageIdId = 0;   // begins with the latest battle
    FriendRequests::QueryRecentlyMet();
    if (Candidates().friendItemData.empty()) FriendRequests::QueryRecommended();
}

void LobbyFriendRequestsListPanel::ShowView(bool search) {
    // Results are dropped in both directions, so neither a new search nor the return to the
    // suggestions keeps players found earlier.
    Candidates().searchFriendItemData.clear();
    for (UIComponent* const part : std::initializer_list<UIComponent*>{
             adfText.get(), userFriendText.get(), latelyScroll.get(), friendScroll.get()})
        part->SetActive(!search);
    searchText->SetActive(search);
    searchScroll->SetActive(search);
}

void LobbyFriendRequestsListPanel::OnInput(const std::string& text) {
    // Emptying the field is enough to leave the results.
    if (text.empty()) ShowView(false);
}

// ---- Searches

void LobbyFriendRequestsListPanel::Search(SeekState state) {
    const std::string& name = messageInput->Text();
    // Returns before the countdown starts, so an empty field doesn't block the button.
    if (name.empty()) return;
    // Remembered for OnLastRowShown, since only the fuzzy search has further pages.
    seekState_ = state;
    Candidates().StartSearch();
    ShowView(true);
    (state == NormalSeek ? seekCoolDown_ : preciseCoolDown_)->Start();
    if (state == NormalSeek)
        FriendRequests::SearchFuzzily(name, true);
    else
        FriendRequests::SearchPrecisely(name);
}

void LobbyFriendRequestsListPanel::OnFound() {
    // Only the first page of a search moves the list to its top. OnLastRowShown sets the flag to
    // 0, so later pages leave the player's place in the list alone.
    if (Candidates().isSearchFriend == 1 && searchScroll->Content())
        searchScroll->SetContentAnchoredPosition({});
    searchList->Show(Candidates().searchFriendItemData);
}

void LobbyFriendRequestsListPanel::OnLastRowShown() {
    // Asks for the next page, marked as not the first, until the search is done. A precise search
    // stops here with what it has found.
    if (seekState_ == NormalSeek && !Candidates().searchIsDone)
        FriendRequests::SearchFuzzily(messageInput->Text(), false);
    Candidates().isSearchFriend = 0;
}

// ---- Recommended players, and those met in battles

void LobbyFriendRequestsListPanel::OnChangeFriendClick() {
    adfCoolDown_->Start();
    FriendRequests::QueryRecommended();
    if (Candidates().friendItemData.empty()) Window::Hint("AddFriendHint");
}

void LobbyFriendRequestsListPanel::OnChangeLatelyFriendClick() {
    latelyCoolDown_->Start();
    FriendRequests::QueryRecentlyMet();
    if (Candidates().latelyFriendItemData.empty()) Window::Hint("AddFriendHint");
}

void LobbyFriendRequestsListPanel::OnRecommended() { friendList->Show(Candidates().friendItemData); }
void LobbyFriendRequestsListPanel::OnRecentlyMet() { latelyList->Show(Candidates().latelyFriendItemData); }

static bool MayScan() {
    return Device::Instance().CheckPermission(DeviceDefine::DevicePermissionType::Camera);
}

static void OpenScanner() { Raise(LobbyEvent::LOBBY_OPEN_QR_SCANNER, false); }

void LobbyFriendRequestsListPanel::OnScan() {
    if (MayScan()) return OpenScanner();
    // The exchange lets just the first tap ask for the camera. Further taps do nothing until
    // OnPermission resets the flag.
    if (!std::exchange(waitsForCamera_, true))
        Device::Instance().RequestPermission(DeviceDefine::DevicePermissionType::Camera,
                                             DeviceDefine::DevicePermissionCode::ScanQrCode);
}

void LobbyFriendRequestsListPanel::OnPermission(int code) {
    // The event is raised for other permissions too, so the code tells whether the answer belongs
    // to the scanner.
    if (code != int(DeviceDefine::DevicePermissionCode::ScanQrCode)) return;
    if (MayScan())
        OpenScanner();
    else
        Window::Hint("VaApprove_PermissionConfirm");
    // Reset after a refusal as well, so the next tap can ask again.
    waitsForCamera_ = false;
}

// ---- Rows

void LobbyFriendRequestsListPanel::Row::ShowPlayer(const std::string& uid, const PlayerLook& player) {
    uid_ = uid;
    name_ = player.name;
    nameText->SetPlayer(uid, player);
    PlayerRow::ShowHead(*heroImage, *headBoxImage, player);
    addButton->SetActive(!SummonerMgr::Instance().ContainsFriend(uid));
    // The row may have been grayed by OnAsked for another player, and it is reused for this one.
    UITools::SetButtonGray(addButton.get(), false);
}

void LobbyFriendRequestsListPanel::Row::OnHead() {
    if (!uid_.empty()) PlayerRow::ShowNameplate(uid_);
}

void LobbyFriendRequestsListPanel::Row::OnAdd() {
    // uid_ is empty until the row has shown a player.
    if (uid_.empty())
        return GameLogging::Fatal(FatalDefine::LobbyFriendRequestsListPanelNullException,
                                  "Can't send a friend request: no player selected");
    AskToBeFriend(uid_, name_);
}

void LobbyFriendRequestsListPanel::Row::OnInit() {
    // Registered once for the life of the row, not for each player, which is why OnAsked has to
    // compare the uid.
    ListenTo<&Row::OnAsked>(listening_, this, LobbyEvent::LOBBY_FRIEND_REQUESTMAKERESPONSE);
}

void LobbyFriendRequestsListPanel::Row::OnAsked() {
    // Every row hears the event, and it names no player. Only the row whose player was just asked
    // turns its button gray.
    if (SummonerArenaManager::Instance().curAddSummonerUid == uid_)
        UITools::SetButtonGray(addButton.get(), true);
}

void LobbyFriendRequestsListPanel::RankedRow::ShowCandidate(const FriendItemData& player) {
    ShowPlayer(player.id, player);
    // A dan of 0 means no rank: the hint takes the place of both images.
    const bool ranked = player.dan != 0;
    danImage->SetActive(ranked);
    danText->SetActive(ranked);
    haveHintText->SetActive(!ranked);
    if (!ranked) return;
    UserRankNameIconDataMgr& ranks = UserRankNameIconDataMgr::Instance();
    const RankNameIconData* const rank = ranks.GetData(player.dan);
    if (!rank) return;
    danImage->SetSpriteAsync(rank->signPath);
    danText->SetSpriteAsync(ranks.GetRankIconPath(player.dan, player.ladderStatusFlag));
}

void LobbyFriendRequestsListPanel::LobbyFriendListBusiness::OnRefresh() {
    if (const auto player = Entry(Candidates().friendItemData)) ShowCandidate(*player);
}

void LobbyFriendRequestsListPanel::FoundRow::OnRefresh() {
    const auto player = Entry(Candidates().searchFriendItemData);
    if (!player) return;
    ShowCandidate(*player);
    // With 10 players found, the row with index 9 is the last, as 9 + 1 == 10.
    if (Index() + 1 == panel.searchList->Count()) panel.OnLastRowShown();
}

void LobbyFriendRequestsListPanel::LobbyLatelyListBusiness::OnRefresh() {
    const auto player = Entry(Candidates().latelyFriendItemData);
    if (!player) return;
    ShowPlayer(player->uid, *player);
    // ShowPlayer has already drawn the head; a look of 0 is replaced by picture 1 here.
    if (!player->lookFace) PlayerRow::ShowHead(*heroImage, 1);
    timeText->SetText(
        LobbyTimerFormat::SetFriendToDateTime(LobbyTimerFormat::StampToDateTime(player->startTime)));
    stateText->SetText(LocalText(player->relCamp == 1 ? "Teammate" : "Rival"));
    // Has to be set on every refresh, since a reused row would otherwise treat taps by its former
    // player.
    real_ = player->uidType == 0;
    for (UIGraphic* const part : std::initializer_list<UIGraphic*>{heroImage.get(), headBoxImage.get()})
        UITools::SetGray(*part, !real_);
    for (UIButton* const button : {headButton.get(), addButton.get()}) {
        UITools::SetButtonGray(button, !real_);
        // Comes after SetButtonGray, so that a gray button still accepts taps whatever that call
        // did.
        button->SetInteractable(true);   // a tap explains why it isn't possible
    }
    for (UIText* const text : {stateText.get(), timeText.get()}) PlayerRow::SetGray(*text, !real_);
    nameText->SetGray(!real_);
}

void LobbyFriendRequestsListPanel::LobbyLatelyListBusiness::OnHead() {
    if (real_)
        Row::OnHead();
    else
        Window::Hint("8150");
}

void LobbyFriendRequestsListPanel::LobbyLatelyListBusiness::OnAdd() {
    if (real_)
        Row::OnAdd();
    else
        Window::Hint(Index() % 2 ? "8110" : "Friend.CannotAnymore");
}
}   // namespace GameUI
