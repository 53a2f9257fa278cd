/*
 * Runs the member list of the player's legion, the menu for one member and the dialog that asks
 * why a member is removed. The list panel first registers its listeners and then queries the
 * members; the refresh event leads to ShowMembers, and the rows read their data from Legion(). A
 * click on a row passes the member to the menu, which checks rights by the jobs of both players.
 * Removal takes two events: one makes the list panel open the dialog, the next tells the dialog
 * whom it is about. Sort field and direction live in Legion(), not in the panel.
 */
#include "lobby/legion/screens/lobby_legion_member_panel.h"
#include "base/game_time.h"
#include "core/app/global_define.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/time_helper.h"
#include "core/ui/lists/row_place.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/chat_data.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/friends/events.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_requests.h"
#include "lobby/legion/screens/legion_tip_panels.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/runes/events.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legions.h"

namespace GameUI {
namespace Event = LobbyEvent;
using Field = EMemberListSortField;
namespace {
// Decides two things: the player's own row is yellow, and the menu offers no buttons for the
// player's own entry.
bool IsMe(const LegionMemberListItemData& member) {
    return member.PlayerUID == UserInfoManager::Instance().RoleId;
}

// Only OutLine leaves the switch by break and reaches the code below; states without a case give
// an empty text.
std::string StateOf(const LegionMemberListItemData& member) {
    switch (member.OnlineState) {
    case SummonerState::Free: return LocalText("FriendState.Free");
    case SummonerState::Teaming: return LocalText("FriendState.Team");
    case SummonerState::Matching: return LocalText("FriendState.Match");
    case SummonerState::Battle: return LocalText("FriendState.Battle", "");
    case SummonerState::SoonPlay: return LocalText("Friend.Fighting");
    case SummonerState::OutLine: break;
    default: return "";
    }
    // Needs summonerInfo to be set for offline members. A LastLogout of 0 counts as no known time,
    // and then the label stands alone. Otherwise the difference in seconds is formatted: with a
    // logout at 1000 and the clock at 1600, the formatter gets 600.
    const int left = member.summonerInfo->LastLogout;
    return LocalText("FriendState.OutLine") +
           (left ? LobbyTimerFormat::SetElapsedTimeFormat(int(Clocks::Lobby().NowSeconds()) - left) : "");
}
}   // namespace

// The row keeps no member of its own but looks it up by its place on each refresh. It has to cope
// with finding none, and then hides itself.
void LobbyLegionMemberPanel::MemberListBusiness::OnRefresh() {
    const auto& members = Legion().GetMemberList();
    const auto member = Entry(members);
    Item()->SetActive(bool(member));
    if (!member) return;
    // Rows 0, 2, 4 and so on get the mark, which gives alternating stripes.
    bgmark->SetActive(Index() % 2 == 0);
    activePointText->SetText(std::to_string(member->totalActiveness));
    weekActiveText->SetText(std::to_string(member->thisWeekActiveness));
    donRankText->SetText(member->DonRankName());
    jobText->SetText(member->Job());
    onlineText->SetText(StateOf(*member));
    levelText->SetText(std::to_string(member->Level));
    nameBar->SetPlayer(member->PlayerUID, member->Look());
    ShowFace(*userHeadImage, *headBoxImage1, member->PlayerIconPath, member->PlayerHeadBoxPath);
    UITools::SetGray(*userHeadImage, member->IsOffline());
    UITools::SetGray(*headBoxImage1, member->IsOffline());
    // The test for the player's own entry comes first, so that row stays yellow even when its
    // state is offline.
    const Color color = IsMe(*member)         ? GlobalDefine::ColorYellow
                        : member->IsOffline() ? Color{0.5f, 0.5f, 0.5f, 1}
                                              : Color{1, 1, 1, 1};
    for (const auto* const text : {&activePointText, &weekActiveText, &donRankText, &jobText, &onlineText})
        (*text)->SetColor(color);
}

// Takes a Ref because the menu keeps the member in a field after this call has returned. The row's
// height on screen and the side to open on go along with it, since the menu doesn't know the row.
void LobbyLegionMemberPanel::MemberListBusiness::OnOperate() {
    const auto& members = Legion().GetMemberList();
    const Ref<LegionMemberListItemData> member = Entry(members).get();
    if (!member) return;
    Core()->UI().Show("LobbyLegionMemberListOperationPanel",
                      {chosenMember = member, opensUpward = OpensUpward(*Item()),
                       rowY = Item()->UiRect().PositionWorld().y});
}

// friends_ must exist before the panel is shown or hidden, as ShowFriends and OnHide use it
// without a check.
void LobbyLegionMemberPanel::OnInit(UIPanel& panel) {
    friends_ = make<LegionFriendsPart>(LegionPanelState::LobbyLegionMemberPanel);
    friends_->Init(panel);
}

void LobbyLegionMemberPanel::OnShow() {
    // If legions are closed to the player, only the hint appears: no listener is registered and no
    // query is sent.
    if (!GameCtrMgr::Instance().IsModelOpen(CtrModel::Legion)) return Window::Hint("9221");
    titles->SelectRadio("Online");
    Legion().MemberListSortType.AddListener(whileShown.bind<&This::OnSortType>(this));
    Listen<&This::ShowMembers>(Event::LEGION_LIST_MEMBERS_REFRESH_LIST);
    Listen<&This::QueryActivity>(Event::LEGION_UPDATE_VIEW);
    Listen<&This::ShowButtons>(Event::LEGION_LIST_MEMBERS_REFRESH_LIST_SHOWBTN);
    Listen<&This::ShowEviction>(Event::LEGION_LIST_SHOW_OUT);
    Listen<&This::ShowFriends>(Event::FRIEND_REFRESH_LISTVIEW);
    Listen<&This::ShowFriends>(Event::LEGION_LIST_MEMBERS_REFRESH_LIST);   // updates who can be invited
    // Friends and buttons are drawn at once from the data already at hand. The query comes last,
    // when the listeners are in place, so the refresh that follows can't be missed.
    ShowFriends();
    ShowButtons();
    LegionRequests::QueryMembers();
}

void LobbyLegionMemberPanel::OnHide() {
    list->SetCount(0);
    friends_->SlideOut();
}

void LobbyLegionMemberPanel::QueryActivity() { LegionRequests::QueryMemberActivity(); }

// The buttons are updated too, because the exit button depends on how many members are listed.
void LobbyLegionMemberPanel::ShowMembers() {
    memberCountText->SetText(LocalText("LobbyLegionMember.MemberCount.Online.Total",
                                       Legion().QueryMemOnlineNum, Legion().QueryMemTotalNum));
    list->Show(Legion().lstLegionMemberListItemData);
    ShowButtons();
}

// Only a main leader can lose the exit button. With one member listed, 1 < 2 holds and it is
// shown; with two it is hidden. An empty list passes as well, so the result is only final once the
// members have arrived.
void LobbyLegionMemberPanel::ShowButtons() {
    const LegionJobType job = Legion().myMemberInfoData.LegionJob;
    const bool hasLeaderRights = LegionRights::May(job, LegionRight::Lead);
    emailButton->SetActive(hasLeaderRights);
    recruitButton->SetActive(hasLeaderRights);
    // Leaders must hand the legion over first, unless they are alone.
    exitLegionButton->SetActive(job != LegionJobType::MainLeader ||
                                Legion().lstLegionMemberListItemData.size() < 2);
}

void LobbyLegionMemberPanel::ShowEviction() { Core()->UI().Show("LobbyLegionOutMemberPanel"); }

// ---- Sorting

void LobbyLegionMemberPanel::OnColumn(UIRadio& title) {
    // The keys must equal those given to the titles control. "Job" stands for the default field,
    // def.
    static constexpr std::pair<std::string_view, Field> columns[] = {{"Job", Field::def},
                                                                     {"DonRank", Field::DonRank},
                                                                     {"WeekActive", Field::WeekActive},
                                                                     {"ActivePoint", Field::TotalActive},
                                                                     {"Online", Field::OnLineState}};
    Raise(Event::LEGION_MEMBER_RESET_SORTTYPE);
    // The field has to be set before OnSortType runs, because OnSortType picks the arrow by the
    // current field. A key that is not in the table leaves the field as it was.
    for (const auto& [key, field] : columns)
        if (title.Key == key) Legion().MemberListSortField.SetValue(field);
    OnSortType(Legion().MemberListSortType.Value());   // the column's arrow may still point the other way
    ShowMembers();
}

// The check box itself is ignored: there is one direction for all columns, not one for each.
// Setting it also reaches OnSortType, which listens to this value while the panel is shown.
void LobbyLegionMemberPanel::OnDirection(UICheckBox&, bool down) {
    Legion().MemberListSortType.SetValue(down ? EMemberListSortType::Down : EMemberListSortType::Up);
    ShowMembers();
}

void LobbyLegionMemberPanel::OnSortType(EMemberListSortType type) {
    // The field's number is the index into checks: field 2 sets checks[2], the arrow for weekly
    // activity. The cast turns a negative number into a huge one, so the single comparison below
    // rejects values on both sides of the range.
    const auto column = std::size_t(Legion().MemberListSortField.Value());
    if (column < std::size(checks)) checks[column]->Set(type == EMemberListSortType::Down, false);
}

// ---- The buttons

void LobbyLegionMemberPanel::OnEmail() { Core()->UI().Show("LobbyLegionSendEmailPanel"); }
void LobbyLegionMemberPanel::OnLook() { Core()->UI().Show("LobbyLegionPanel_LookLegion"); }

// The last member gets a different question, since the legion ends when they leave. Nothing is
// sent unless the player answers yes.
void LobbyLegionMemberPanel::OnExit() {
    const bool last = Legion().lstLegionMemberListItemData.size() == 1;
    Window::Confirm(last ? "Legion.EndsWithLast" : "LobbyLegionMember.ExitTip",
                    {.title = "Message.Title", .okCallback = [](bool yes) {
                         if (yes) LegionRequests::AskInTurn(GameMsg::LegionQuitLegionRequest());
                     }});
}

void LobbyLegionMemberPanel::OnDismiss() {
    Window::Confirm("LobbyLegionMember.DismissTip", {.title = "Message.Title"});
}

void LobbyLegionMemberPanel::OnRecruit() {
    // SwitchFlag holds switches as bits. While applications are closed, an invitation in the chat
    // would lead nowhere, so only a hint is shown.
    if (Legion().myLegionInfoData.SwitchFlag & LegionSwitchFlagTag::CloseApply)
        return Window::Hint("Legion.CloseApplyCantShare");
    Raise(Event::LOBBY_SetTypeAhead, Legion().GetRecordShareString());
    ChatTools::Open(*Core(), EChatTabType::Public, eChatOpenFromType::Legion);
}

// ---- One member

void LobbyLegionMemberListOperationPanel::OnShow() {
    // The member may be null. The menu is then hidden, and the return keeps ShowButtons from
    // dereferencing it.
    member_ = GetIntentValue(chosenMember);
    operateList->SetActive(bool(member_));
    if (!member_) return;
    constexpr float offsetAbove = 140, offsetBelow = -20;
    // Placement takes two steps in two coordinate systems. First the menu gets the row's world
    // height and keeps its own x and z; then it is shifted in UI units. From a UI height of 50 it
    // ends at 190 if it opens upward, otherwise at 30.
    UIRect area = operateList->UiRect();
    const Vector3 place = area.PositionWorld();
    area.SetPositionWorld({place.x, GetIntentValue(rowY), place.z});
    area.SetPositionUi(area.PositionUi() +
                       Vector2{0, GetIntentValue(opensUpward) ? offsetAbove : offsetBelow});
    joinInfoText->SetText(LocalText("LobbyLegionMember.Joined", member_->PlayerName,
                                    TimeHelper::GetTimeString(member_->JoinTime, "JoinLegionTime")));
    ShowButtons();
}

// Expects member_ to be set. Each button must pass through show exactly once, because the count
// sets the width of the menu.
void LobbyLegionMemberListOperationPanel::ShowButtons() {
    const LegionJobType ownJob = Legion().myMemberInfoData.LegionJob, memberJob = member_->JobType;
    const std::string& uid = member_->PlayerUID;
    const bool isOther = !IsMe(*member_);
    int shown = 0;
    const auto show = [&](const Ctl<UIButton>& button, bool isAllowed) {
        button->SetActive(isOther && isAllowed);
        shown += isOther && isAllowed;
    };
    show(transferButton, LegionRights::May(ownJob, LegionRight::Transfer, memberJob));
    show(appointButton, LegionRights::May(ownJob, LegionRight::Appoint, memberJob));
    show(disAppointButton, LegionRights::May(ownJob, LegionRight::Dismiss, memberJob));
    show(outButton, LegionRights::May(ownJob, LegionRight::Evict, memberJob));
    show(chatButton, false);
    show(playerInfoButton, true);
    show(friendButton, !SummonerMgr::Instance().ContainsFriend(uid));
    // May be null if there is no request to this player. The button is gray only while a request
    // still has time left.
    const Ref<SummonerArena> friendRequest = SummonerArenaManager::Instance().GetSummonerArena(uid);
    UITools::SetButtonGray(friendButton.get(), friendRequest && friendRequest->SecondsLeft() > 0);
    UIRect area = operateList->UiRect();
    // 124 is the width without buttons, and each visible one adds 100. Another player who is not a
    // friend, seen by someone without special rights, gets info and friend: 124 + 200 = 324.
    area.SetSize({124 + 100 * float(shown), area.Size().y});
}

// Fills the request's ToMember with the member's id. The menu closes only if Ask returns true;
// otherwise it stays open for another try.
template <class Request> void LobbyLegionMemberListOperationPanel::Ask() {
    if (LegionRequests::Ask<&Request::ToMember>(member_->PlayerUID)) CloseUI();
}

void LobbyLegionMemberListOperationPanel::OnAppoint() { Ask<GameMsg::LegionAssignViceCommanderRequest>(); }

void LobbyLegionMemberListOperationPanel::OnDisAppoint() {
    Ask<GameMsg::LegionRelinguishViceCommanderRequest>();
}

// Sends nothing itself; the panel opened here receives the member as the next leader.
void LobbyLegionMemberListOperationPanel::OnTransfer() {
    UIHelper::ShowPanel("LobbyLegionLeaderCheckPanel", {nextLeader = member_});
    CloseUI();
}

// The order matters. The first event makes LobbyLegionMemberPanel open the dialog, and the dialog
// starts listening for the second in its OnShow. Raised the other way round, the id would reach
// nobody. The list panel must be shown, as it handles the first event.
void LobbyLegionMemberListOperationPanel::OnEvict() {
    Raise(Event::LEGION_LIST_SHOW_OUT);
    Raise(Event::LEGION_OUTMEMBER_SEND_REASON, member_->PlayerUID);
    CloseUI();
}

void LobbyLegionMemberListOperationPanel::OnPlayerInfo() {
    PlayerRow::ShowNameplate(member_->PlayerUID);
    CloseUI();
}

void LobbyLegionMemberListOperationPanel::OnFriend() {
    AskToBeFriend(member_->PlayerUID, member_->PlayerName);
    CloseUI();
}

void LobbyLegionOutMemberPanel::OnShow() {
    Listen<&This::OnMember>(Event::LEGION_OUTMEMBER_SEND_REASON);
    Listen<&This::OnDone>(Event::LEGION_OUTMEMBER_SEND_REASON_CALLBACK);
}

// The id is stored before the lookup, so a member who isn't found only leaves the name in the
// heading empty.
void LobbyLegionOutMemberPanel::OnMember(const std::string& uid) {
    roleId_ = uid;
    const auto member = Legion().GetMyLegionMember(uid);
    headingText->SetText(LocalText("Legion.EvictWhom", member ? member->PlayerName : ""));
}

// Clears the input for the next member. roleId_ stays until OnMember replaces it.
void LobbyLegionOutMemberPanel::OnHide() {
    reasonInput->SetText("");
    radioGroup->SelectRadio(0);
}

// Empty text leaves the selection alone, so clearing the field doesn't undo a chosen reason. With
// four labels the index is 4, the fifth toggle.
void LobbyLegionOutMemberPanel::OnTyped(const std::string& reason) {
    if (!reason.empty()) radioGroup->SelectRadio(*toggles[labels.size()]);   // selects "another reason"
}

// Starts from the typed text and lets a selected toggle with a label replace it. The fifth toggle
// has no label, so the typed text stands; if that is empty, a standard text is sent. The dialog
// stays open until OnDone.
void LobbyLegionOutMemberPanel::OnCommit() {
    GameMsg::LegionEvictMemberRequest request;
    request.ToMember = roleId_;
    std::string reason = reasonInput->Text();
    for (std::size_t i = 0; i < labels.size(); ++i)
        if (toggles[i]->Selected()) reason = labels[i]->text();
    request.Reason = reason.empty() ? LocalText("LobbyLegionMember.OutMember.NoReason") : reason;
    LegionRequests::AskInTurn(request);
}

// The event makes the list panel redraw both its members and the friends who can be invited.
void LobbyLegionOutMemberPanel::OnDone() {
    Raise(Event::LEGION_LIST_MEMBERS_REFRESH_LIST);
    CloseUI();
}
}   // namespace GameUI
