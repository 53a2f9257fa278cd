/*
 * Fills two lists of players to invite: the battle team's members and the players connected by an
 * invitation code. Each panel takes the manager's list into its own vector, sorts it there and
 * shows it, and the rows find their entry in that vector by position. An update event repeats the
 * whole path, so the vector has to be complete and sorted before the list is shown.
 */
#include "lobby/rooms/screens/lobby_room_team_member_panel.h"
#include "core/app/user_info_manager.h"
#include "core/ui/ui_tools.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/share/events.h"
#include "lobby/teams/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/invite_codes.h"

namespace GameUI {
static const std::string& PlayerUid() { return UserInfoManager::Instance().UID.Value(); }

void LobbyRoomTeamMemberPanel::OnShow() {
    scroll->SetContentAnchoredPosition({});   // it may have been scrolled in another room
    Listen<&This::OnTeamMemberStates>(BattleTeamEvent::LOBBYBATTLETEAM_MEMBERNUMUPDATE);
    Listen<&This::OnTeamMemberStates>(BattleTeamEvent::LOBBYBATTLETEAM_MEMBERSTATE_UPDATE);
    OnTeamMemberStates();
}

// Free players come first, and among equals the captain.
void LobbyRoomTeamMemberPanel::OnTeamMemberStates() {
    members_ = BattleTeamMemberMgr::Instance().MemberList();
    // The pair compares the state first and the member's status only on a tie, so the order rests
    // on the numeric values of both. Equal members keep the manager's order.
    std::ranges::stable_sort(members_, {}, [](const auto& m) { return std::pair(m.state, m.memberStatus); });
    ShowMembers();
}

void LobbyRoomTeamMemberPanel::ShowMembers() {
    // Whoever is not offline counts, also players in a battle. Of five members with two offline,
    // the title gets 3 and 5.
    const auto online =
        std::ranges::count_if(members_, [](const auto& m) { return m.state != SummonerState::OutLine; });
    titleText->SetText(LocalText("Battleteam_RoomInviteTeamMemberFormat", online, members_.size()));
    contentList->Show(members_);
}

void LobbyRoomTeamMemberPanel::LobbyFriendSlotIndexListItemBusiness::OnRefresh() {
    const auto member = Entry(panel.members_);
    if (!member) return;
    // The state's text is made from a SummonerInfo, which a team member lacks, so a temporary one
    // carries the four times over.
    SummonerInfo times;
    times.PunishTime = member->punishTime;
    times.ForbidTime = member->forbidTime;
    times.LastLogout = member->lastLogout;
    times.Time = member->time;
    Show({.uid = member->roleID,
          .look = *member,
          .ladderLevel = member->rankLevel,
          .ladderStatusFlag = member->ladderStatus,
          .state = member->state,
          .stateText = SummonerHelper::GetSummonStateString(member->state, times)});
    // The player's own row has no button. Other members keep theirs in view, gray unless they are
    // free, whereas the friend list hides it.
    inviteButton->SetActive(member->roleID != PlayerUid());
    UITools::SetButtonGray(inviteButton.get(), member->state != SummonerState::Free);
}

void LobbyFriendInvitePanel::OnStart() { AskLobbyInTurn(GameMsg::UserGetInviteInfoRequest()); }

void LobbyFriendInvitePanel::OnShow() {
    scroll->SetContentAnchoredPosition({});   // it may have been scrolled in another room
    Listen<&LobbyFriendInvitePanel::OnRefreshView>(LobbyEvent::LOBBY_REFRESH_INVITE_TO_VIEW);
    Listen<&LobbyFriendInvitePanel::OnRefreshView>(LobbyEvent::LOBBY_REFRESH_INVITE_HAS_VIEW);
    // Shows what the manager already holds; later changes come through the two events.
    OnRefreshView();
}

void LobbyFriendInvitePanel::OnRefreshView() {
    friends_ = FriendInviteMgr::Instance().invites;
    // Sorts by type first and by state within a type. Only the panel's references move, not the
    // manager's list.
    std::ranges::stable_sort(friends_, {},
                             [](const auto& invitee) { return std::pair(invitee->type, invitee->State); });
    contentList->Show(friends_);
    noPlayerTip->SetActive(friends_.empty());
    constexpr int maxFriends = 50;
    titleText->SetText(LocalText("LobbyFriendInviteViewNum", friends_.size(), maxFriends));
}

void LobbyFriendInvitePanel::ContentUIListItemBusiness::OnRefresh() {
    const auto invitee = Entry(panel.friends_);
    if (!invitee) return;
    Show({.uid = invitee->Uid,
          .look = *invitee,
          .ladderLevel = invitee->LadderLevel,
          .ladderStatusFlag = invitee->LadderStatusFlag,
          .state = invitee->State,
          .stateText = SummonerHelper::GetSummonStateString(invitee->State, *invitee->SummonerInfo)});
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    // The button is shown only when it can be used, so it is never left gray. Without a player it
    // stays hidden.
    inviteButton->SetActive(invitee->State == SummonerState::Free && player && player->MayInvite());
    UITools::SetButtonGray(inviteButton.get(), false);
}
}   // namespace GameUI
