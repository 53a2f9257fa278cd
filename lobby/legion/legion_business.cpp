/*
 * Applies what the lobby sends about legions to the shared LegionUIDataMgr and raises events so
 * that screens follow. OnStart connects the handlers, and a handler writes the data before it
 * raises the event that concerns it. Where a push doesn't bring enough, as when the player joins a
 * legion or a new leader takes over, LegionRequests::QueryMyLegion loads the legion again.
 * Invitations become messages whose answer callback sends the matching request.
 */
#include "lobby/legion/legion_business.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/friends/events.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_requests.h"
#include "lobby/mail/user_message_business.h"
#include "net/recovery/events.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/role.h"

using namespace GameMsg;
using GameUI::Window;
namespace Event = LobbyEvent;

namespace {
LegionUIDataMgr& Legion() { return LegionUIDataMgr::Instance(); }

// Completes a change to the member list. The manager is told before the events go out, so that
// listeners find it up to date.
void RefreshMembers() {
    Legion().OnMembersChanged();
    Legion().RefreshRedImageTag();
    Raise(Event::LEGION_LIST_MEMBERS_REFRESH_LIST);
    Raise(Event::LEGION_MEMBER_STATE_UPDATE);
    Raise(Event::FRIEND_REFRESH);
}

// They stand above the legion's pages, which are replaced by the list of legions.
void CloseMemberWindows(IUIUtil& panels) {
    // Hide is called without checking which of them are open. A new window that only members may
    // see has to be added here.
    for (const char* const window :
         {"LobbyLegionAnnouEidtPanel", "LobbyLegionChangeBadgePanel", "LobbyLegionDeclarationEidtPanel",
          "LobbyLegionDonatePanel", "LobbyLegionLeaderCheckPanel", "LobbyLegionLevelUpPanel",
          "LobbyLegionManagePanel", "LobbyLegionMemberListOperationPanel", "LobbyLegionMoreLadderLevelPanel",
          "LobbyLegionOutMemberPanel", "LobbyLegionSendEmailPanel"})
        panels.Hide(window);
}

void SetJob(const std::string& uid, LegionJobType title) {
    // A player who isn't in the loaded list is passed over, but the manager is notified all the
    // same.
    if (const auto member = Legion().GetMyLegionMember(uid)) member->JobType = title;
    Legion().OnMembersChanged();
}
}   // namespace

void LegionBusiness::OnStart() {
    Listen<&This::OnLegionUpdateData>(Event::LEGION_UPDATE_DATA);
    // OnType raises this event itself, so leaving a legion closes the member windows by this
    // route.
    Listen<&This::OnMembershipChange>(Event::LEGION_REBUILD_LEGION_PANEL_VIEW);
    Listen<&This::OnLegionMemberUpdate>(Event::LEGION_MEMBER_UPDATE);
    Listen<&This::OnLegionMemberDel>(Event::LEGION_MEMBER_DEL);
    Listen<&This::OnLegionMemberAdd>(Event::LEGION_MEMBER_ADD);
    Listen<&This::OnMyApplyListCallBack>(Event::LEGION_MYAPPLY_CALLBACK);
    Listen<&This::OnResetMemberListSortType>(Event::LEGION_MEMBER_RESET_SORTTYPE);
    Listen<&This::OnLegionMemberPartInfo>(Event::LEGION_MEMBER_PARTINFO);
    Listen<&This::OnLegionPrepareErrorRefreshList>(Event::LEGION_PREPARE_ERROR_REFRESH_LIST);
    Listen<&This::OnInvitation>(Event::LEGION_PUSH_INVITE_ADD);
    Listen<&This::OnInvitationRefused>(Event::LEGION_PUSH_INVITE_REFUSE);
    Listen<&This::OnInviteClick>(Event::LEGION_INVATE_FRIEND_CLICK);
    Listen<&This::OnDisAppointCallBack>(Event::LEGION_DISAPPOINT_CALLBACK);
    Listen<&This::OnLegionUserRoleInfoDetailCallback>(Event::LEGION_GET_ROLE_INFO_DETAIL);
    Listen<&This::OnReconnect>(Event::LOBBY_LOGIN_Reconnect);
    UserInfoManager::Instance().UserState.AddListener(whileRunning.bind<&This::OnUserStateChange>(this));
}

void LegionBusiness::OnUserStateChange(UIEnum::UserState now, UIEnum::UserState last) {
    // Only the direct step from the battle result to the main lobby counts.
    if (now == UIEnum::UserState::Lobby_Main && last == UIEnum::UserState::BattleResult)
        LegionRequests::QueryMyLegion();   // the battle may have changed its values
}

// The members may have changed; they are loaded again with the player's legion.
void LegionBusiness::OnReconnect() {
    // While the list is empty OnLegionMemberAdd ignores pushes, so it can't end up holding just
    // the members who joined since.
    Legion().lstLegionMemberListItemData.clear();
    Legion().OnMembersChanged();
}

// ---- The player's own legion

void LegionBusiness::OnLegionUpdateData(const PushLegionUpdate& push) {
    LegionInfoData& legion = Legion().myLegionInfoData;
    // The Has flags tell which values the push contains. Without them a missing value would
    // overwrite the stored one.
    if (push.HasLemoney) legion.LegionEMoney = push.Lemoney;
    if (push.HasLevel) legion.LegionLevel = push.Level;
    if (push.HasThisWeekActiveness) legion.WeekActive = push.ThisWeekActiveness;
    if (push.HasTotalActiveness) legion.TotalActive = push.TotalActiveness;
    // When the player gets into a formed legion, OnType clears the values stored just above, and
    // the query that it sends loads them again.
    if (push.HasType) OnType(push.Type);
    if (push.HasApplyNew) {
        // Has to be compared before SetValue stores the new number. Going from 2 to 0 empties the
        // list and raises both events, going from 0 to 2 raises only the second, and a repeated 2
        // raises neither.
        const bool changed = push.ApplyNew != Legion().ApplyNew.Value();
        Legion().ApplyNew.SetValue(push.ApplyNew);
        if (push.ApplyNew < 1) {
            Legion().lstLegionRequireListItemData.clear();
            Raise(Event::LEGION_LIST_APPLICANT_REFRESH_LIST);
        }
        if (changed) Raise(Event::LEGION_LIST_APPLICANT_REFRESH_LIST_DATA);
    }
    Legion().RefreshRedImageTag();
    // The id is empty after OnType has reset the legion, and then there is nothing to show until
    // it is loaded.
    if (!legion.LegionId.empty()) Raise(Event::LEGION_UPDATE_VIEW);
}

void LegionBusiness::OnType(LegionType type) {
    LegionInfoData& legion = Legion().myLegionInfoData;
    const bool changed = type != legion.Type;
    if (changed && type == LegionType::None) Legion().Leave();
    if (changed && type == LegionType::Formed) {
        // Has to come before the reset, as it needs the former type: a legion that was Founding is
        // now founded, otherwise the player has been taken into one.
        Window::Hint(legion.Type == LegionType::Founding ? "Legion.IsFounded" : "Legion.IsIn");
        legion = {};   // the rest is loaded again below
        Legion().lstLegionListItemData.clear();
        Legion().lstLegionPrepareListItemData.clear();
        Legion().lstMyApplyLegionListItemData.clear();
        Legion().store = {};
    }
    // Stored after the reset, which would wipe it, and before the events, whose listeners need the
    // new type.
    legion.Type = type;
    legion.IsBeingResponse = type == LegionType::Founding;
    Legion().IsInLegion = type != LegionType::None;
    if (changed && type == LegionType::Formed) LegionRequests::QueryMyLegion();
    // Raised even if the type is unchanged. The argument is 1 while the legion is being founded
    // and 0 otherwise.
    Raise(Event::LEGION_REBUILD_LEGION_PANEL_VIEW, type == LegionType::Founding ? 1 : 0);
    Raise(Event::LEGION_MEMBER_STATE_UPDATE);
}

void LegionBusiness::OnMembershipChange() {
    // Depends on OnType setting IsInLegion before it raises the event.
    if (!Legion().IsInLegion) CloseMemberWindows(Core().UI());
}

void LegionBusiness::OnLegionMemberUpdate(const PushLegionMemberUpdate& push) {
    // The player's own membership is kept separately from the list, so the steps below also work
    // while the list isn't loaded.
    if (const auto member = Legion().GetMyLegionMember(*push.RoleId)) member->CopyFrom(push);
    bool mustQuery = push.HasTitle && push.Title == LegionJobType::MainLeader;
    if (*push.RoleId == UserInfoManager::Instance().RoleId) {
        MemberInfoData& membership = Legion().myMemberInfoData;
        if (push.HasTitle && push.Title != membership.LegionJob) {
            // The new title must be stored before HasLeaderRights is asked, while the hint below
            // still needs the old one.
            const LegionJobType last = std::exchange(membership.LegionJob, push.Title);
            if (!membership.HasLeaderRights())
                CloseMemberWindows(Core().UI());     // most of them are only for leaders
            if (last != LegionJobType::MainLeader)   // former leaders know, as they have handed it over
                Window::Hint(LocalText("Legion.NewTitle", membership.LegionJobName()));
            Legion().ApplyNew.SetValue(0);   // the lobby sends the number of applicants again
            mustQuery = true;
        }
        if (push.HasThisWeekActiveness) membership.ThisWeekActiveness = push.ThisWeekActiveness;
        if (push.HasTotalActiveness) membership.TotalActiveness = push.TotalActiveness;
    }
    if (mustQuery)
        LegionRequests::QueryMyLegion();   // brings the leader's name, and for leaders the applicants
    RefreshMembers();
}

void LegionBusiness::OnLegionMemberDel(const PushLegionMemberDel& push) {
    std::erase_if(Legion().lstLegionMemberListItemData,
                  [&](const auto& member) { return member->PlayerUID == *push.RoleId; });
    RefreshMembers();
}

void LegionBusiness::OnLegionMemberAdd(const PushLegionMemberAdd& push) {
    auto& members = Legion().lstLegionMemberListItemData;
    if (members.empty() || push.RoleId->empty()) return;   // not loaded yet: screens request all of it
    // A push about someone already listed updates that entry instead of adding a second one.
    auto member = Legion().GetMyLegionMember(*push.RoleId);
    // The list and the local variable share the new entry, so CopyFrom below fills in the one in
    // the list.
    if (!member) members.push_back(member = make<LegionMemberListItemData>());
    member->CopyFrom(push);
    RefreshMembers();
}

void LegionBusiness::OnLegionMemberPartInfo(const LegionQueryMemberPartInfoResponse& answer) {
    // Saves a search through the list for each entry of the answer. The keys are views of the
    // members' own PlayerUID strings, so the list and these ids must not change while the map is
    // in use.
    std::unordered_map<std::string_view, LegionMemberListItemData*> members;
    for (const auto& member : Legion().lstLegionMemberListItemData)
        members.emplace(member->PlayerUID, member.get());
    for (const auto& entry : answer.Res) {
        const auto found = members.find(*entry.RoleId);
        // The answer only supplements members who are already listed; it doesn't add any.
        if (found == members.end()) continue;
        LegionMemberListItemData& member = *found->second;
        if (entry.HasTitle) member.JobType = entry.Title;
        if (entry.HasTotalActiveness) member.totalActiveness = entry.TotalActiveness;
        if (entry.HasThisWeekActiveness) member.thisWeekActiveness = entry.ThisWeekActiveness;
        if (entry.HasLastWeekActiveness) member.lastWeekActiveness = entry.LastWeekActiveness;
    }
    Legion().OnMembersChanged();
    Raise(Event::LEGION_MEMBER_PART_INFO_UPDATE);
    Raise(Event::LEGION_LIST_MEMBERS_REFRESH_LIST);
}

void LegionBusiness::OnDisAppointCallBack(const LegionRelinguishViceCommanderResponse& answer) {
    SetJob(*answer.RoleId, answer.Title);
}

void LegionBusiness::OnLegionUserRoleInfoDetailCallback(const UserGetRoleDetailResponse& answer) {
    // Changes the player's entry in the member list, not myMemberInfoData, whose title is set in
    // OnLegionMemberUpdate.
    SetJob(UserInfoManager::Instance().RoleId, answer.LegionTitle);
}

void LegionBusiness::OnResetMemberListSortType() {
    Legion().MemberListSortType.SetValue(EMemberListSortType::Down);
}

// ---- Joining a legion

void LegionBusiness::OnMyApplyListCallBack() {   // the other legions are listed after these
    Legion().BeginPages(LegionPages::Formed);
    Legion().QueryPage(LegionPages::Formed);
}

void LegionBusiness::OnLegionPrepareErrorRefreshList() {
    Legion().BeginPages(LegionPages::Founding);
    Legion().QueryPage(LegionPages::Founding);
}

void LegionBusiness::OnInvitation(const PushLegionInviteAdd& push) {
    const auto invitation = make<CommunityInvitation>();
    // A repeated invitation gets the same id. The space keeps invitor 1 with legion 23 apart from
    // invitor 12 with legion 3.
    invitation->id = *push.Invitor + ' ' + *push.LegionId;
    invitation->name = *push.Name;
    // Captures copies, because the player may answer when push no longer exists.
    invitation->answer = [type = push.Type, legion = *push.LegionId, invitor = *push.Invitor](bool accepts) {
        // A refusal is addressed to the invitor. Accepting needs a legion id: a legion that isn't
        // formed yet gets a response to its founding, a formed one an application that names the
        // invitor. If the id is missing, or the invitor of a formed legion, nothing is sent.
        if (!accepts) {
            LegionRequests::Tell<&LegionRefuseInviteRequest::Type, &LegionRefuseInviteRequest::RoleId>(
                type, invitor);
        } else if (legion.empty()) {
            return;
        } else if (type != LegionType::Formed) {
            LegionRequests::AskInTurn<&LegionResponseLegionPrepareRequest::LegionId>(legion);
        } else if (!invitor.empty()) {
            LegionRequests::Apply(legion, invitor);
        }
    };
    const char* const text = push.Type == LegionType::Formed
                                 ? "LobbyLegionMember.PushLegionInviteAdd"
                                 : "LobbyLegionMember.PushLegionInviteAdd.Prepare";
    invitation->text = LocalText(text, push.Name, push.LegionName);
    UserMessageDataMgr::ShowWhenFree(invitation);
}

void LegionBusiness::OnInvitationRefused(const PushLegionInviteRefuse& push) {
    const char* const text = push.Type == LegionType::Formed
                                 ? "LobbyLegionMember.PushLegionInviteRefuse"
                                 : "LobbyLegionMember.PushLegionInviteRefuse.Prepare";
    Window::Hint(LocalText(text, push.Name));
}

void LegionBusiness::OnInviteClick(const std::string& friendId) {
    LegionRequests::AskInTurn<&LegionInviteFriendRequest::FriendId>(friendId);
}
