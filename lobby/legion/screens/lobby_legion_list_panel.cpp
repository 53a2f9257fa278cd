/*
 * Lists legions that accept members and legions still being founded, with a detail view of the
 * selected one. Both panels clear their list, begin a paged query and redraw when the answer's
 * event arrives; drawing the last row raises the event that fetches the next page. The selection
 * is kept as a legion id, not a row, so it survives a reloaded list. The founding panel has a
 * second mode: for a player who belongs to an unformed legion it lists that legion's supporters
 * instead.
 */
#include "lobby/legion/screens/lobby_legion_list_panel.h"
#include "base/game_time.h"
#include "core/app/user_info_manager.h"
#include "core/panels/events.h"
#include "core/panels/windows/window.h"
#include "lobby/friends/events.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_requests.h"
#include "protocol/limits.h"
#include "protocol/messages/legions.h"

namespace GameUI {
namespace Event = LobbyEvent;
using Pages = LegionPages;
constexpr const char* blocker = "QuickTouchPanel";   // blocks input while a page loads

namespace {
// Returns a pointer into the list, or null if the id is empty or not listed. The pointer holds
// only until the list changes, so callers look the legion up again each time.
template <class List> auto FindLegion(List& list, const std::string& id) {
    const auto found = std::ranges::find(list, id, &LegionRowData::LegionId);
    return id.empty() || found == list.end() ? nullptr : &*found;
}

// The remaining hours, rounded up; empty if the time is over.
std::string TimeLeft(int endTime) {
    constexpr int minute = 60, hour = 60 * minute;
    int seconds = int(endTime - Clocks::Lobby().NowSeconds());
    // Suppose exactly two hours remain and the client is 10 seconds behind: it counts 7210
    // seconds, which would round up to 3 hours. Less a minute it is 7150, which gives 2. Within
    // the last hour nothing is taken off, so 1 to 3600 seconds all show 1.
    if (seconds > hour) seconds -= minute;   // the client's clock may be slightly behind
    return seconds < 1 ? "" : LocalText("LobbyLegionPrep.RemainTime", (seconds + hour - 1) / hour);
}

// The row of the legion that was selected last, or the first row.
template <class List> int RowOf(const List& list, const std::string& id) {
    // Gives 0 for an empty list too, so a caller must check for that before using the row as an
    // index.
    const auto* const found = FindLegion(list, id);
    return found ? int(found - list.data()) : 0;
}

std::string Supporters(int count) { return Format("{0}/{1}", count, membersToFound); }
}   // namespace

// ---- Legions that accept members

void LobbyLegionListPanel::LegionListBusiness::OnRefresh() {
    const auto& legions = Legion().lstLegionListItemData;
    bgmark->SetActive(Index() % 2 == 0);
    // There may be no entry for this row; it then keeps its old contents.
    const auto legion = Entry(legions);
    if (!legion) return;
    regionIconImage->SetSpriteAsync(legion->LegionIconPath());
    levelText->SetText(LocalText("Chat.Level", legion->LegionLevel));
    redTipImage->SetActive(legion->isApply);
    nameText->SetText(legion->LegionName);
    leaderBar->SetPlayer(legion->LeaderRoleId, legion->Leader());
    locationText->SetText(legion->Location);
    weekActiveText->SetText(std::to_string(legion->WeekActive));
    countText->SetText(Format("{0}/{1}", legion->CountNow, legion->CountMax()));
    rankRequireText->SetText(legion->DonRankName());
    // Drawing the last loaded row asks for more: with 20 legions, row 19 triggers the next page.
    if (Index() + 1 == int(legions.size())) Raise(Event::LEGION_LIST_REFRESH_ADD_ITEM);
}

void LobbyLegionListPanel::LegionListBusiness::OnSelected(bool selected) {
    checkmark->SetActive(selected);
    const auto legion = Entry(Legion().lstLegionListItemData);
    if (!selected || !legion) return;
    // Must precede the event, because ShowInfo finds the legion through selected_.
    panel.selected_ = legion->LegionId;
    Raise(Event::LEGION_LIST_REFRESH_INFO);
}

void LobbyLegionListPanel::OnInit(UIPanel& panel) {
    search_ = make<LegionSearchPart>(*this, "BtnNameText", bind<&This::OnSearch>(this));
    search_->Init(panel);
    detail.info->SetActive(false);
}

void LobbyLegionListPanel::OnShow() {
    Listen<&This::ShowInfo>(Event::LEGION_LIST_REFRESH_INFO);
    Listen<&This::OnList>(Event::LEGION_LIST_REFRESH_LIST);
    Listen<&This::OnFound>(Event::LEGION_LIST_REFRESH_LIST_SEARCH);
    // After a change to the player's applications, the list is queried again from the start.
    Listen<&This::QueryApplications>(Event::LEGION_LIST_REFRESH_LIST_APPLY_CALLBACK);
    Listen<&This::OnNextPage>(Event::LEGION_LIST_REFRESH_ADD_ITEM);
    Listen<&This::ShowMarks>(Event::LEGION_LIST_REFRESH_JoinCallBack);
    Listen<&This::HideBlocker>(Event::QuickTouchEvent);
    noMore->SetActive(false);
    noMoreSearch->SetActive(false);
    oneKeyJoinButton->SetActive(!Legion().IsInLegion);
    QueryApplications();
}

// Empties list, search and selection, so the next show starts afresh. The blocker has to go as
// well: if a page is still loading, it would otherwise keep blocking input after the panel is
// gone.
void LobbyLegionListPanel::OnHide() {
    list->SetCount(0);
    detail.info->SetActive(false);
    search_->Clear();
    selected_.clear();
    HideBlocker();
}

void LobbyLegionListPanel::HideBlocker() { Core()->UI().Hide(blocker); }

// The response leads to the first page.
void LobbyLegionListPanel::QueryApplications() {
    LegionRequests::Tell(GameMsg::LegionQueryApplyLegionListInfoRequest());
}

// Clears the old results first, so nothing outdated can be selected while the query runs. An empty
// name returns to the normal list, which begins with the applications.
void LobbyLegionListPanel::OnSearch(const std::string& name) {
    list->SetCount(0);
    listScrollView->ScrollToTop();
    list->rectTransform().SetAnchoredPosition({});   // without scrolling, as there may be few results
    detail.info->SetActive(false);
    selected_.clear();
    if (name.empty()) return QueryApplications();
    Legion().BeginPages(Pages::Formed, name);
    Legion().QueryPage(Pages::Formed);
}

void LobbyLegionListPanel::OnNextPage() {
    // The blocker appears only if QueryPage returns true, and ShowList takes it down when the page
    // arrives.
    if (Legion().QueryPage(Pages::Formed)) Core()->UI().Show(blocker);
}

// An empty result has two messages, one for a search and one for the plain list. The selected
// legion stays selected if it is still listed; otherwise the first row takes over.
void LobbyLegionListPanel::ShowList(bool found) {
    const bool none = Legion().lstLegionListItemData.empty();
    HideBlocker();
    content->SetActive(!none);
    noMore->SetActive(none && !found);
    noMoreSearch->SetActive(none && found);
    Select(RowOf(Legion().lstLegionListItemData, selected_));
}

// The row must exist unless the list is empty. The id is stored here as well as in the row's
// OnSelected.
void LobbyLegionListPanel::Select(int row) {
    const auto& legions = Legion().lstLegionListItemData;
    list->Show(legions);
    list->SelectAtIndex(row);
    selected_ = legions.empty() ? "" : legions[row].LegionId;   // its row may be out of view
    ShowInfo();
}

const LegionListItemData* LobbyLegionListPanel::Selected() const {
    return FindLegion(Legion().lstLegionListItemData, selected_);
}

void LobbyLegionListPanel::ShowInfo() {
    const LegionListItemData* const legion = Selected();
    detail.info->SetActive(legion);
    if (!legion) return;
    detail.Show(*legion);
    // After an application, only "cancel" is offered. A legion without one offers "join", or
    // neither button if the player already has a legion.
    joinButton->SetActive(!legion->isApply && !Legion().IsInLegion);
    cancelJoinButton->SetActive(legion->isApply);
}

void LobbyLegionListPanel::OnJoin() {
    if (const LegionListItemData* const legion = Selected()) LegionRequests::Apply(legion->LegionId);
}

void LobbyLegionListPanel::OnCancelJoin() {
    const LegionListItemData* const legion = Selected();
    if (!legion) return;
    LegionRequests::AskInTurn<&GameMsg::LegionClearMyApplyRequest::LegionId>(legion->LegionId);
}

// Takes the first loaded legion without an application whose required rank the player meets. For a
// player of rank 5, legions requiring 8, 3 and 2 lead to the second. Once that one is marked as
// applied for, another press moves on to the third. Pages not loaded yet aren't considered.
void LobbyLegionListPanel::OnOneKeyJoin() {
    const int rank = UserInfoManager::Instance().RankLevel.Value();
    for (const LegionListItemData& legion : Legion().lstLegionListItemData) {
        if (legion.isApply || legion.DonRank > rank) continue;
        // Selecting first makes the list show where the application goes, and sets the selected_
        // that is sent below.
        Select(RowOf(Legion().lstLegionListItemData, legion.LegionId));
        return LegionRequests::Apply(selected_, UserInfoManager::Instance().RoleId);
    }
    Window::Hint("LobbyLegionMember.NoLegionToApply");
}

void LobbyLegionListPanel::OnHead() {
    if (const LegionListItemData* const legion = Selected()) PlayerRow::ShowNameplate(legion->LeaderRoleId);
}

// ---- Legions that are being founded

void LobbyLegionPrepareListPanel::PrepareListBusiness::OnRefresh() {
    const bool isSupporting = panel.IsSupporting();
    bgmark->SetActive(Index() % 2 == 0);
    legion->SetActive(!isSupporting);
    member->SetActive(isSupporting);
    if (isSupporting)
        ShowMember();
    else
        ShowLegion();
}

void LobbyLegionPrepareListPanel::PrepareListBusiness::ShowMember() {
    // The row may have been marked while it displayed a legion; supporters can't be selected.
    checkmark->SetActive(false);
    const auto shown = Entry(Legion().lstLegionMemberListItemData);
    if (!shown) return;
    levelText->SetText(std::to_string(shown->Level));
    donRankText->SetText(shown->DonRankName());
    memberBar->SetPlayer(shown->PlayerUID, shown->Look());
    ShowFace(*userHeadImage, *headBoxImage1, shown->PlayerIconPath, shown->PlayerHeadBoxPath);
}

void LobbyLegionPrepareListPanel::PrepareListBusiness::ShowLegion() {
    const auto& legions = Legion().lstLegionPrepareListItemData;
    const auto shown = Entry(legions);
    if (!shown) return;
    regionIconImage->SetSpriteAsync(shown->LegionIconPath());
    legionLevelText->SetText(LocalText("Chat.Level", shown->LegionLevel));
    nameText->SetText(shown->LegionName);
    leaderBar->SetPlayer(shown->LeaderRoleId, shown->Leader());
    locationText->SetText(shown->Location);
    countText->SetText(Supporters(shown->CountNow));
    // Despite its name, RemainTime is used as an end time: TimeLeft subtracts the current lobby
    // time from it.
    timeText->SetText(TimeLeft(shown->RemainTime));
    if (Index() + 1 == int(legions.size())) Raise(Event::LEGION_LIST_REFRESH_ADD_ITEM);
}

void LobbyLegionPrepareListPanel::PrepareListBusiness::OnSelected(bool selected) {
    // In supporter mode the row numbers refer to members, so they must not choose a legion.
    if (panel.IsSupporting()) return;
    checkmark->SetActive(selected);
    const auto shown = Entry(Legion().lstLegionPrepareListItemData);
    if (!selected || !shown) return;
    panel.selected_ = shown->LegionId;
    panel.ShowInfo();
}

// Opens the nameplate of a supporter, but not the player's own.
void LobbyLegionPrepareListPanel::PrepareListBusiness::OnHead() {
    const auto shown = Entry(Legion().lstLegionMemberListItemData);
    if (panel.IsSupporting() && shown && shown->PlayerUID != UserInfoManager::Instance().RoleId)
        PlayerRow::ShowNameplate(shown->PlayerUID);
}

void LobbyLegionPrepareListPanel::OnInit(UIPanel& panel) {
    search_ = make<LegionSearchPart>(*this, "TextBtnName", bind<&This::OnSearch>(this));
    search_->Init(panel);
    friends_ = make<LegionFriendsPart>(LegionPanelState::LobbyLegionPrepareListPanel);
    friends_->Init(panel);
    detail.info->SetActive(false);
}

// The supporters' list event has two listeners, one for the list and one for the friends who can
// be invited. A supporter starts with the members of the own legion, anyone else with an
// unfiltered search.
void LobbyLegionPrepareListPanel::OnShow() {
    Listen<&This::ShowInfo>(Event::LEGION_LIST_PREPARE_REFRESH_INFO);
    Listen<&This::ShowFounding>(Event::LEGION_INFOPANEL_REFRESH_INFO_ANNOU);
    Listen<&This::OnList>(Event::LEGION_LIST_PREPARE_REFRESH_LIST);
    Listen<&This::OnList>(Event::LEGION_LIST_MEMBERS_REFRESH_LIST);
    Listen<&This::OnFound>(Event::LEGION_LIST_PREPARE_REFRESH_LIST_SEARCH);
    Listen<&This::AskSupporters>(Event::LEGION_REBUILD_LEGION_PANEL_VIEW_PREPARE);
    Listen<&This::QueryPage>(Event::LEGION_LIST_REFRESH_ADD_ITEM);
    Listen<&This::ShowOwnLegion>(Event::LEGION_INFOPANEL_REFRESH_INFO);
    Listen<&This::ShowOwnLegion>(Event::LEGION_INFOPANEL_REFRESH_INFO_MANIFESTO);
    Listen<&This::HideBlocker>(Event::QuickTouchEvent);
    Listen<&This::ShowFriends>(Event::FRIEND_REFRESH);
    Listen<&This::ShowFriends>(Event::LEGION_LIST_MEMBERS_REFRESH_LIST);   // updates who can be invited
    noMore->SetActive(false);
    noMoreSearch->SetActive(false);
    if (IsSupporting())
        AskSupporters();
    else
        OnSearch("");
    ShowFriends();
}

void LobbyLegionPrepareListPanel::OnHide() {
    list->SetCount(0);
    detail.info->SetActive(false);
    search_->Clear();
    selected_.clear();
    HideBlocker();
    friends_->SlideOut();
}

void LobbyLegionPrepareListPanel::HideBlocker() { Core()->UI().Hide(blocker); }
// True for the founder as well, who is also in a legion that isn't formed yet. It is computed on
// each call, so every method follows the current state.
bool LobbyLegionPrepareListPanel::IsSupporting() const { return Legion().IsInLegion && !Legion().IsFormed(); }

// Does nothing once the legion is formed, as there are no supporters left to wait for. Otherwise
// the members fill the list, and the legion's own data fills the detail view.
void LobbyLegionPrepareListPanel::AskSupporters() {
    if (Legion().myLegionInfoData.Type == LegionType::Formed) return;
    list->SetCount(0);
    LegionRequests::QueryMembers();
    LegionRequests::QueryMyLegion();
}

void LobbyLegionPrepareListPanel::OnSearch(const std::string& name) {
    list->SetCount(0);
    listScrollView->ScrollToTop();
    list->rectTransform().SetAnchoredPosition({});   // without scrolling, as there may be few results
    detail.info->SetActive(false);
    selected_.clear();
    Legion().BeginPages(Pages::Founding, name);
    QueryPage();
}

void LobbyLegionPrepareListPanel::QueryPage() {
    // Supporters aren't paged, so the mode is checked before a page is requested.
    if (!IsSupporting() && Legion().QueryPage(Pages::Founding)) Core()->UI().Show(blocker);
}

// Serves both modes: search bar, titles and row count switch together. The messages for an empty
// list apply to legions only.
void LobbyLegionPrepareListPanel::ShowList(bool found) {
    HideBlocker();
    const bool isSupporting = IsSupporting();
    const auto& legions = Legion().lstLegionPrepareListItemData;
    const bool none = !isSupporting && legions.empty();
    titles->SetActive(!isSupporting);
    searchBg->SetActive(!isSupporting);
    titlesMember->SetActive(isSupporting);
    noMore->SetActive(none && !found);
    noMoreSearch->SetActive(none && found);
    contentPanel->SetActive(!none);
    // Found before the count changes, because a row that gets selected on the way would overwrite
    // selected_.
    const int row = RowOf(legions, selected_);
    list->SetCount(int(isSupporting ? Legion().lstLegionMemberListItemData.size() : legions.size()));
    if (isSupporting) return ShowOwnLegion();
    list->SelectAtIndex(row);
    // With no legions, row is 0 and must not be used as an index.
    selected_ = none ? "" : legions[row].LegionId;   // its row may be out of view
    ShowInfo();
}

const LegionPrepareListItemData* LobbyLegionPrepareListPanel::Selected() const {
    return FindLegion(Legion().lstLegionPrepareListItemData, selected_);
}

void LobbyLegionPrepareListPanel::ShowInfo() {
    if (IsSupporting()) return;
    const LegionPrepareListItemData* const legion = Selected();
    detail.info->SetActive(legion);
    if (legion) detail.Show(*legion);
    ShowFounding();
}

// Sets the buttons for both modes. "Respond" is for players outside a founding or formed legion;
// supporters get "cancel" and "invite", and the main leader can also edit the announcement.
void LobbyLegionPrepareListPanel::ShowFounding() {
    const bool isSupporting = IsSupporting();
    const LegionInfoData& legion = Legion().myLegionInfoData;
    responseButton->SetActive(!isSupporting && !Legion().IsFormed());
    cancelResponseButton->SetActive(isSupporting);
    inviteButton->SetActive(isSupporting);
    responsingInfo->SetActive(isSupporting);
    announcementButton->SetActive(isSupporting && !legion.LegionId.empty() &&
                                  Legion().myMemberInfoData.LegionJob == LegionJobType::MainLeader);
    if (!isSupporting) return;
    // Both texts belong to the same button: the founder gives up the founding, while others
    // withdraw their support.
    cancelResponseButtonText->SetText(LocalText(legion.LeaderUID == UserInfoManager::Instance().RoleId
                                                    ? "Legion.CancelCreate"
                                                    : "Legion.CancelResponse"));
    // Once the time is over, the last text stays instead of turning blank.
    if (const std::string left = TimeLeft(legion.EndPrepareTime); !left.empty()) timeText->SetText(left);
    numText->SetText(Supporters(int(Legion().lstLegionMemberListItemData.size())));
}

// Fills the detail view from the player's own legion, because in this mode selected_ names no
// listed legion.
void LobbyLegionPrepareListPanel::ShowOwnLegion() {
    if (!IsSupporting()) return;
    const LegionInfoData& legion = Legion().myLegionInfoData;
    detail.info->SetActive(true);
    ShowFounding();
    detail.declarationText->SetText(legion.Declaration.empty() ? LocalText("LobbyLegionInfo.EmptyString")
                                                               : legion.Declaration);
    detail.name->SetPlayer(legion.LeaderUID, legion.Leader());
    ShowFace(*detail.head, *detail.headBox, LegionFace::HeadPath(legion.LeaderLookFace),
             LegionFace::HeadBoxPath(legion.LeaderLookFaceFrame));
    // The leader's level comes from the member list. Until that has arrived the text is left
    // alone; ShowList calls this method again afterwards.
    if (const auto leader = Legion().GetMyLegionMember(legion.LeaderUID))
        detail.levelText->SetText(std::to_string(leader->Level));
}

void LobbyLegionPrepareListPanel::OnSupport() {
    const LegionPrepareListItemData* const legion = Selected();
    if (!legion) return;
    LegionRequests::AskInTurn<&GameMsg::LegionResponseLegionPrepareRequest::LegionId>(legion->LegionId);
}

// The founder gets another question, but the request is the same. It is sent only after a "yes",
// and the callback uses nothing of this panel, which may be closed by then.
void LobbyLegionPrepareListPanel::OnLeave() {
    const bool isFounder = Legion().myLegionInfoData.LeaderUID == UserInfoManager::Instance().RoleId;
    Window::Confirm(isFounder ? "Legion.GiveUpFounding" : "Legion.ExitPrepare", {.okCallback = [](bool yes) {
                        if (yes) LegionRequests::AskInTurn(GameMsg::LegionQuitLegionPrepareRequest());
                    }});
}

void LobbyLegionPrepareListPanel::OnEdit() { Core()->UI().Show("LobbyLegionDeclarationEidtPanel"); }

// The leader is that of the own legion in supporter mode, otherwise that of the selected one. With
// nothing selected, or if the leader is the player, no nameplate opens.
void LobbyLegionPrepareListPanel::OnHead() {
    const LegionPrepareListItemData* const legion = Selected();
    const std::string leader = IsSupporting() ? Legion().myLegionInfoData.LeaderUID
                               : legion       ? legion->LeaderRoleId
                                              : "";
    if (!leader.empty() && leader != UserInfoManager::Instance().RoleId) PlayerRow::ShowNameplate(leader);
}
}   // namespace GameUI
