/*
 * Lists the other members of the player's legion so that they can be invited to the room. The
 * panel keeps the matching state and redraws the rows when it, the member data or the invite right
 * changes; each row reads that state from the panel to decide how its button looks. The order lock
 * on the shared legion data is held from showing to hiding.
 */
#include "lobby/rooms/screens/lobby_invite_legion_member_panel.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_requests.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"

namespace GameUI {
namespace Event = LobbyEvent;
static LegionUIDataMgr& Legion() { return LegionUIDataMgr::Instance(); }

static std::string StateText(const LegionMemberListItemData& member) {
    return SummonerHelper::GetSummonStateString(member.OnlineState, *member.summonerInfo);
}

void LobbyInviteLegionMemberPanel::LobbyLegionMemberSlotIndex::OnRefresh() {
    member_ = Entry(Legion().ShownOthers()).get();
    if (!member_) return;
    PlayerLook look = member_->Look();
    look.headFrame = LegionFace::HeadBox(look.headFrame);
    Show({.uid = member_->PlayerUID,
          .look = look,
          .ladderLevel = member_->DonRank,
          .ladderStatusFlag = member_->LadderStatusFlag,
          .state = member_->OnlineState,
          .stateText = StateText(*member_)});
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    const bool mayInvite = player && player->MayInvite();
    // Without the right to invite, the button is hidden. With it, the button is grey while the
    // member isn't free or the team is already matching.
    inviteButton->SetActive(mayInvite);
    UITools::SetButtonGray(inviteButton.get(),
                           member_->OnlineState != SummonerState::Free || panel.isMatching_);
}

void LobbyInviteLegionMemberPanel::LobbyLegionMemberSlotIndex::OnUpdate(float elapse) {
    // Limits how often the state text is rebuilt. With steps of 0.4 the sum reaches 1.2 on the
    // third call, which updates the text and starts again from 0.
    if ((elapsed_ += elapse) <= 1) return;
    elapsed_ = 0;
    if (member_) ShowState(StateText(*member_));
}

void LobbyInviteLegionMemberPanel::OnShow() {
    scroll->SetContentAnchoredPosition({});   // it may have been scrolled in another room
    // Must be known before ShowMembers below, since the rows read it for their buttons.
    if (const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom())
        isMatching_ = room->RoomInfo->States == MobaRoom::RoomStates::Matching;
    Listen<&This::ShowMembers>(Event::ROOM_SUBSTITUTION_MASTER_VIEW, Event::LEGION_MEMBER_STATE_UPDATE,
                               Event::LEGION_LIST_MEMBERS_REFRESH_LIST);
    Listen<&This::OnPermission>(Event::OPEN_INVITE_PERMISSION);
    Listen<&This::OnMatching>(Event::ROOM_BEGIN_MATCHING_GRAY_STUFF);
    // A single entry may be just the player, so fewer than two means that no other members are
    // known yet.
    if (Legion().IsInLegion && Legion().lstLegionMemberListItemData.size() < 2)
        LegionRequests::QueryMembers();
    ShowMembers();
    // Set after the list has been filled, and released in OnHide; without that the lock would
    // outlast the panel.
    Legion().isLockOrder = true;
    SummonerArenaManager::Instance().Clear();
}

void LobbyInviteLegionMemberPanel::OnHide() { Legion().isLockOrder = false; }

void LobbyInviteLegionMemberPanel::ShowMembers() {
    const auto& others = Legion().GetMemberListNotIncludeMine();
    noLegion->SetActive(!Legion().IsInLegion);
    list->Show(others);
    // Leaves out the player: 5 online count as 4, shown as (4/20) with 20 others. The lower bound
    // turns a count of 0 into 0 instead of -1.
    const int onlineCount = Legion().IsInLegion ? std::max(0, Legion().QueryMemOnlineNum - 1) : 0;
    titleText->SetText(LocalText("Title.LegionMemberList", Format("({0}/{1})", onlineCount, others.size())));
}

void LobbyInviteLegionMemberPanel::OnPermission() {
    Window::Hint("Room.GetInvitePremission");
    list->RefreshAll();
}

void LobbyInviteLegionMemberPanel::OnMatching(bool matching) {
    isMatching_ = matching;
    // The rows read isMatching_ only when they refresh, so the new value has to be stored first.
    list->RefreshAll();
}
}   // namespace GameUI
