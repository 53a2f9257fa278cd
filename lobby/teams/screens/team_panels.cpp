/*
 * Fills the battle team screens from the data managers and turns taps into server requests. When a
 * screen is shown it reads the values it was opened with, subscribes to events and fills its
 * controls. A handler checks the input on the client and sends a request, but does not treat the
 * sending as success: the matching event later closes the screen, refreshes it or opens the next
 * one. Lists are shown from vectors or configuration data, and their rows look up their own entry
 * again at each refresh, so data has to be in place before the list is shown.
 */
#include "lobby/teams/screens/team_panels.h"
#include "base/numbers.h"
#include "base/regex_tools.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/sensitive_word.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/friends/cross_server_data.h"
#include "lobby/friends/events.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/lottery/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/rank_names.h"
#include "lobby/profile/society.h"
#include "lobby/teams/events.h"
#include "lobby/teams/team_requests.h"
#include "protocol/messages/battle_teams.h"

// The screens around a battle team. Its members are in team_info_panels.cpp.
namespace GameUI {
namespace Event = BattleTeamEvent;
using Requests = BattleTeamMsgMgr;
static BattleTeamDataMgr& Teams() { return BattleTeamDataMgr::Instance(); }

// ---- A team's screen

void LobbyBattleTeamMemberPanel::OnInit(UIPanel& panel) {
    // The handler is virtual, so the back button runs the override of LobbyBattleTeamOtherPanel on
    // that screen although the base class is named here.
    navigate = UINavigation::AddTo(panel, "Title_BattleTeam",
                                   bind<&LobbyBattleTeamMemberPanel::OnNavigationOnBack>(this), "navigation");
}

void LobbyBattleTeamMemberPanel::OnNavigationOnBack() { Core()->UI().Show("LobbyMainNewPanel"); }

void LobbyBattleTeamMemberPanel::OnShow() {
    using This = LobbyBattleTeamMemberPanel;
    // Leaving and dissolving end in the same handler, since the player has no team to look at
    // afterwards. Quitting has its own, which adds a hint first.
    Listen<&This::OnBattleTeamDissMissSuccess>(Event::LOBBYBATTLETEAM_LEAVE);
    Listen<&This::OnBattleTeamDissMissSuccess>(Event::LOBBYBATTLETEAM_DISSMISSSUCCESS);
    Listen<&This::OnQuitTeamSuccessEventListener>(Event::LOBBYBATTLETEAM_QUITETEAMSUCCESS);
    Listen<&This::OnRefreshRedPoint>(Event::LOBBYBATTLETEAM_REFRESHREDPOINT);
    SwitchShowTab();
    OnRefreshRedPoint();
}

// Without a wanted tab the method returns early and leaves the open tab as it was. The derived
// screens reach this too, the captain's through the base OnShow and the other team's directly.
void LobbyBattleTeamMemberPanel::SwitchShowTab() {
    const auto wantedTab = GetIntentValue(teamTab);
    if (wantedTab.empty()) return;
    pageSwitchTab->SelectRadio(wantedTab);
    // When the player is led to the tournaments, the current one is shown, whatever was open there last.
    for (UITab* const tabs : pageSwitchTab->Owner().GetAllBelow<UITab>())
        if ((*tabs)["MsgTab"]) tabs->SelectRadio("MsgTab");
}

void LobbyBattleTeamMemberPanel::OnRefreshRedPoint() {
    // The state is read from the manager at each call, so the same method serves the first display
    // and the later event, which need not carry a value.
    const auto lit = [](RedPointType point) { return RedPointMgr::Instance().GetRedTypeState(point); };
    baseInfoRedPoint->SetActive(lit(RedPointType::BattleTeamInfo));
    tournamentRedPoint->SetActive(lit(RedPointType::BattleTeamTournamentRedPoint));
}

void LobbyBattleTeamMemberPanel::OnBattleTeamDissMissSuccess() {
    // Index 0 means the first tab that is active, because LobbyBattleTeamJoinPanel moves on from a
    // hidden one.
    Core()->UI().Show("LobbyBattleTeamJoinPanel", {joinTabIndex = 0});
}

void LobbyBattleTeamMemberPanel::OnQuitTeamSuccessEventListener() {
    Window::Hint("QuiteBattleTeamSuccess");
    OnBattleTeamDissMissSuccess();
}

void LobbyBattleTeamCaptainPanel::OnShow() {
    // The base goes first: it subscribes to the events and selects the tab, so the screen is
    // complete behind the question.
    LobbyBattleTeamMemberPanel::OnShow();
    if (!GetIntentValue(asksToRecruit)) return;
    Window::Confirm("BattleTeam_PostRecruitNowAlertMsg",
                    {.title = "BattleTeam_RecruitTitle", .okCallback = [](bool yes) {
                         if (!yes) return;
                         // Replaces the whole recruitment data, so fields other than IsOn go back
                         // to their defaults. It is written before the recruitment screen is
                         // shown, so that the screen can find it.
                         Teams().PostRecruitData = {.IsOn = true};
                         UIHelper::ShowPanel("LobbyBattleTeamRecruitMgrPanel");
                     }});
}

// Does not call the base OnShow. The events and red points there concern the player's own team, so
// this screen subscribes to none of them and switches both points off.
void LobbyBattleTeamOtherPanel::OnShow() {
    if (navigate) navigate->SetTitle(LocalText("BattleTeam_MsgLook"));
    baseInfoRedPoint->SetActive(false);
    tournamentRedPoint->SetActive(false);
    SwitchShowTab();
}

// ---- A new team

void LobbyBattleTeamJoinPanel::OnInit(UIPanel& panel) {
    UINavigation::AddTo(panel, "Title_BattleTeam", bind<&LobbyBattleTeamJoinPanel::OnBack>(this),
                        "navigation");
}

void LobbyBattleTeamJoinPanel::OnBack() { Core()->UI().Show("LobbyMainNewPanel"); }

void LobbyBattleTeamJoinPanel::OnShow() {
    const int wantedTab = GetIntentValue(joinTabIndex);
    const auto& tabs = tab->Radios();
    // The range is checked before the search because an iterator past the end would be undefined
    // behaviour. With three tabs, 3 and -1 change nothing. A wanted 1 whose tab is hidden selects
    // 2 if that is active; the search never wraps round to 0.
    if (wantedTab < 0 || wantedTab >= int(tabs.size())) return;
    // If the wanted tab is missing, the next one that exists.
    const auto found =
        std::find_if(tabs.begin() + wantedTab, tabs.end(), [](const auto& radio) { return radio->Active(); });
    if (found != tabs.end()) tab->SelectRadio(**found);
}

void LobbyBattleTeamCreatePanel::OnShow() {
    Listen<&This::OnCreateTeamSuccess>(Event::LOBBYBATTLETEAM_CREATESUCCESS);
    lNameInput->SetText("");
    sNameInput->SetText("");
    contentList->Show(Teams().Config().medalData);
    const int cost = BattleTeamDataMgr::CreateTeamCost();
    priceText->SetText(std::to_string(cost));
    // The colour is set both ways, so a price marked on an earlier visit recovers once the player
    // can pay. With a cost of 200, a balance of 199 gets amissColor and 200 the original colour.
    priceText->SetColor(UserInfoManager::Instance().EMoney.Value() < cost ? amissColor : orgPriceColor_);
    // Drops the choice of the last visit, then starts from the first medal. The choice reaches
    // medal_ through Medal::OnSelected.
    contentList->UnSelect();
    contentList->SelectAtIndex(0);
}

void LobbyBattleTeamCreatePanel::Medal::OnRefresh() {
    // The mark comes from the list's selected index instead of a flag in the row, so it fits
    // whichever entry the row now stands for.
    selectBar->SetActive(Item()->Context()->SelectedIndex() == Index());
    if (const auto medal = Entry(Teams().Config().medalData)) icon->SetSpriteAsync(medal->iconPath);
}

void LobbyBattleTeamCreatePanel::Medal::OnSelected(bool selected) {
    selectBar->SetActive(selected);
    const auto medal = Entry(Teams().Config().medalData);
    // A row that loses the selection leaves medal_ alone, so it does not matter whether the old or
    // the new row is told first.
    if (selected && medal) panel.medal_ = medal->id;
}

// Stops at the first failed check and shows its hint, leaving the screen open with the text in
// place. Both empty checks come before the blank ones: a long name of two spaces with an empty
// short name gets the hint for the short name.
void LobbyBattleTeamCreatePanel::OnCreateBtnClick() {
    const std::string &name = lNameInput->Text(), &shortName = sNameInput->Text();
    const auto blank = [](const std::string& text) {   // including the wide spaces of Chinese keyboards
        // The search compares single bytes. In UTF-8 the wide space is E3 80 80, and no other
        // valid character consists of just these bytes, so other text is not mistaken for blank.
        return text.find_first_not_of(" \t\r\n\u3000") == std::string::npos;
    };
    if (name.empty()) return Window::Hint("BattleTeamCreate_LNameNull");
    if (shortName.empty()) return Window::Hint("BattleTeamCreate_SNameNull");
    if (blank(name)) return Window::Hint("BattleTeamCreate_LNameNull");
    if (blank(shortName)) return Window::Hint("BattleTeamCreate_SNameNull");
    if (!RegexTools::CheckEnCharIsUpper(shortName))
        return Window::Hint("BattleTeamShortNameOnlyUpperEnglishChar");
    // Compares exactly, with case: "ABC" and "Abc" count as different names.
    if (name == shortName) return Window::Hint("BattleTeamTowNameCantEqual");
    // A balance equal to the cost is enough. This is tested last, so the player is led to
    // recharging only with names that passed the checks above.
    if (UserInfoManager::Instance().EMoney.Value() < BattleTeamDataMgr::CreateTeamCost())
        return Raise(LobbyEvent::SHOW_RechargePanel_WindowConfirm);
    // The names go out as typed; the blank test trims nothing.
    Requests::SendCreateMsgToServer(medal_, name, shortName);
}

void LobbyBattleTeamCreatePanel::OnCreateTeamSuccess() {
    // LobbyBattleTeamCaptainPanel reads asksToRecruit when shown, which is how a new captain gets
    // the recruitment question.
    Core()->UI().Show("LobbyBattleTeamPanel_Captain", {asksToRecruit = true, teamTab = "BaseInfoTab"});
}

void LobbyBattleTeamEditorDeclarationPanel::OnShow() {
    input->SetText("");
    // The screen closes on success and not on the tap, so the typed text is still there if the
    // request fails.
    Listen<&This::CloseUI>(Event::LOBBY_BATTLETEAM_DECCHANGESUCCESS);
}

void LobbyBattleTeamEditorDeclarationPanel::OnCheck() {
    Requests::SendEditorDeclarationMsgToServer(input->Text());
}

// ---- Positions

void LobbyBattleTeamMemberPosMgrPanel::OnInit(UIPanel&) {
    // Added once here and not in OnShow, where every visit would add another callback and one
    // choice would send several requests.
    positions->SelectCallBack.Add(bind<&This::OnToggleSelectListener>(this));
}

void LobbyBattleTeamMemberPosMgrPanel::OnShow() {
    Listen<&This::OnChanged>(Event::LOBBY_BATTLETEAM_MEMBERCHANGEPOSSUCCESS);
    HideChooser();
    members_.clear();
    // A captain gets everyone, a vice captain everyone but the captain, and others an empty list.
    // Only role IDs are kept, so the rows fetch the current record at each refresh.
    const TeamMemberStatus ownStatus = Teams().Status();
    for (const TeamMemberMsg& member : BattleTeamMemberMgr::Instance().MemberList())
        if (ownStatus == TeamMemberStatus::Captain ||
            (ownStatus == TeamMemberStatus::ViceCaptain && member.memberStatus != TeamMemberStatus::Captain))
            members_.push_back(member.roleID);
    contentList->Show(members_);
}

void LobbyBattleTeamMemberPosMgrPanel::MemberPosMgrItemBusiness::OnRefresh() {
    const auto id = Entry(panel.members_);
    const TeamMemberMsg* const member = id ? BattleTeamMemberMgr::Instance().GetTeamMember(*id) : nullptr;
    if (!member) return;   // the member has just left
    bg1->SetActive(Index() % 2 == 1);
    bg2->SetActive(Index() % 2 == 0);
    PlayerRow::ShowHead(*icon, *box, *member);
    nameBar->SetPlayer(*member);
    mainPosTitleText->SetText(Teams().GetPosDes(member->mainPos));
    secondPosTitleText->SetText(Teams().GetPosDes(member->secondPos));
}

void LobbyBattleTeamMemberPosMgrPanel::ShowChooser(int index, bool isMain, const UIButton& button) {
    // Stored before the toggle is selected below, because OnToggleSelectListener needs both to
    // know whose position is meant and which of the two.
    member_ = members_[index];
    isMain_ = isMain;
    const TeamMemberMsg* const member = BattleTeamMemberMgr::Instance().GetTeamMember(member_);
    if (!member) return;
    const int position = isMain ? member->mainPos : member->secondPos;
    opTitleText->SetText(Teams().GetPosDes(position));
    positions->Select(std::to_string(position));
    RectObject& place = positions->rectTransform();
    place.SetWorldPosition(button.rectTransform().WorldPosition());
    // The world position puts the chooser on the button; this then keeps it inside the panel,
    // taking its anchored position as counted from the middle. In a panel of 1000 by 600, a
    // chooser of 200 by 300 has room for 400 and 150 each way, so x = 450 becomes 400 while y =
    // -100 stays. The chooser must not be larger than the panel, since clamp needs its lower bound
    // not above the upper.
    const Vector2 room = (Proxy()->rectTransform().Size() - place.Size()) / 2,
                  middle = place.AnchoredPosition();
    place.SetAnchoredPosition({std::clamp(middle.x, -room.x, room.x), std::clamp(middle.y, -room.y, room.y)});
    positions->SetActive(true);
    maskButton->SetActive(true);
}

void LobbyBattleTeamMemberPosMgrPanel::HideChooser() {
    positions->SetActive(false);
    maskButton->SetActive(false);
}

void LobbyBattleTeamMemberPosMgrPanel::OnToggleSelectListener(UIToggle& toggle) {
    const TeamMemberMsg* const member = BattleTeamMemberMgr::Instance().GetTeamMember(member_);
    const std::optional<int> position = ParseNumber<int>(toggle.Key);
    if (!member || !position) return;
    // The request carries both positions, so the one not being chosen is repeated from the current
    // record. With main 1 and second 4, choosing 2 as the second sends 1 and 2.
    Requests::SendChangeMemberPosMsgToServer(member_, isMain_ ? *position : member->mainPos,
                                             isMain_ ? member->secondPos : *position);
}

void LobbyBattleTeamMemberPosMgrPanel::OnChanged() {
    HideChooser();
    contentList->RefreshAll();
}

// ---- Inviting friends

void LobbyBattleTeamInviteFriendPanel::OnShow() {
    Listen<&This::OnInvited>(Event::LOBBYBATTLETEAM_INVITEFRIEND_SUCCESS);
    Listen<&This::ShowFriends>(LobbyEvent::FRIEND_REFRESH_LISTVIEW);
    titleText->SetText(LocalText(CanOnlyRecommend() ? "SuggestFriendJoinBattleTeamTitle"
                                                    : "InviteFriendJoinBattleTeamTitle"));
    // Built anew at each show and before ShowFriends, whose cells read it. Without an answer it
    // stays empty, and friends are then judged without their heroes and team.
    states_.clear();
    if (const auto answer = GetIntentValue(friendStates))
        for (const auto& state : answer->List)
            states_[*state.Uid] = {state.TotalUnlockHero, state.IsInBattleTeam == 1};
    ShowFriends();
    suggestList->Show(Teams().Config().inviteSuggestData);
    CloseSuggestions();
}

void LobbyBattleTeamInviteFriendPanel::ShowFriends() {
    // Works on a copy, so sorting leaves the manager's list in its order.
    friends_ = SummonerMgr::Instance().FriendList;
    // Stable, so friends of equal level do not swap places at a refresh: levels 3, 7, 3 become 7
    // and then the two 3s in their old order.
    std::ranges::stable_sort(friends_, std::greater(),
                             [](const auto& summoner) { return summoner->SummonerInfo->LadderLevel; });
    // The selection survives a refresh, except for people who are no longer friends and must not
    // be sent to the server.
    std::erase_if(selectedUids_, [&](const std::string& uid) {
        return std::ranges::none_of(friends_,
                                    [&](const auto& summoner) { return summoner->SummonerInfo->Uid == uid; });
    });
    noFriendHint->SetActive(friends_.empty());
    gridList->Show(friends_);
    UITools::SetButtonGray(suggestButton.get(), selectedUids_.empty());
    // The button looks gray without a selection but still takes taps, so that OnSuggestBtnClick
    // can ask for one. Set after the graying, so it holds whatever that does to the button.
    suggestButton->SetInteractable(true);
}

void LobbyBattleTeamInviteFriendPanel::OnHide() {
    // Cleared here and not in ShowFriends, which also runs when the friend list changes while the
    // player is choosing.
    selectedUids_.clear();
    messageInput->SetText("");
}

void LobbyBattleTeamInviteFriendPanel::FriendCell::OnRefresh() {
    const auto summoner = Entry(panel.friends_);
    if (!summoner) return;
    const SummonerInfo& info = *summoner->SummonerInfo;
    const PlayerLook look = info.Look();
    PlayerRow::ShowHead(*headImage, *iconBg, look);
    nameBar->SetPlayer(look);
    rankLevelText->SetText(info.MaxLadderLevel
                               ? UserRankNameIconDataMgr::Instance().GetRankNameForDesc(info.MaxLadderLevel)
                               : LocalText("Room.NotRank"));
    const auto state = panel.states_.find(info.Uid);
    // Unknown heroes and team do not count against a friend. With limits of level 10 and 5 heroes,
    // a friend of level 12 with 4 heroes is grayed, but the same friend without a state is not.
    // This decides the look; OnChoose makes its own tests.
    const bool mayJoin =
                   CrossServerDataMgr::Instance().IsServerVersionEqual(info.Uid) &&
                   info.Level >= BattleTeamDataMgr::LevelLimit() &&
                   (state == panel.states_.end() ||
                    (state->second.heroes >= BattleTeamDataMgr::HeroNumLimit() && !state->second.isInTeam)),
               isSelected = std::ranges::count(panel.selectedUids_, info.Uid) > 0;
    toggle->SetActive(isSelected);
    UITools::SetGray(*headImage, !mayJoin);
    UITools::SetGray(*iconBg, !mayJoin);
    PlayerRow::SetGray(*rankLevelText, !mayJoin);
    // Neither this nor the next line restores the normal look, so SetPlayer has to run before
    // them.
    if (!mayJoin) nameBar->SetGray(true);
    if (mayJoin && isSelected) nameBar->NameText().SetColor(wellColor);
}

void LobbyBattleTeamInviteFriendPanel::FriendCell::OnChoose() {
    const auto summoner = Entry(panel.friends_);
    if (!summoner) return;
    const SummonerInfo& info = *summoner->SummonerInfo;
    const auto state = panel.states_.find(info.Uid);
    // Tested first, so a friend who has a team and is also below the level gets the hint about the
    // team.
    if (state != panel.states_.end() && state->second.isInTeam)
        return Window::Hint("BattleTeam_InviteFriendHaveTeam");
    if (info.Level < BattleTeamDataMgr::LevelLimit() ||
        (state != panel.states_.end() && state->second.heroes < BattleTeamDataMgr::HeroNumLimit()))
        return Window::Hint("BattleTeam_InviteFriendTeamNotOpen");
    // Switches the choice: erase returns how many it removed, so a second tap takes the friend out
    // and a first one, which removes 0, adds them. No ID can be in the list twice this way.
    if (!std::erase(panel.selectedUids_, info.Uid)) panel.selectedUids_.push_back(info.Uid);
    UITools::SetButtonGray(panel.suggestButton.get(), panel.selectedUids_.empty());
    panel.suggestButton->SetInteractable(true);
    OnRefresh();
}

void LobbyBattleTeamInviteFriendPanel::Suggestion::OnRefresh() {
    if (const auto phrase = Entry(Teams().Config().inviteSuggestData)) speedText->SetText(phrase->Msg());
}

void LobbyBattleTeamInviteFriendPanel::Suggestion::OnSend() {
    // Replaces what was typed and sends nothing, so the player can still edit the phrase.
    panel.messageInput->SetText(speedText->text());
    panel.CloseSuggestions();
}

void LobbyBattleTeamInviteFriendPanel::OnSuggestBtnClick() {
    if (selectedUids_.empty())
        return Window::Hint(CanOnlyRecommend() ? "BattleTeam_PleaseSelectRecFriend"
                                               : "BattleTeam_PleaseSelectInviteFriend");
    const std::string text = SensitiveWord::Instance().FilterString(messageInput->Text());
    // One request carries all chosen friends, for inviting and recommending alike; the player's
    // status changes the hints only. The text is tested after filtering, so the default message
    // also stands in when the filter leaves nothing.
    Requests::SendFriendSuggestMsgToServer(
        selectedUids_, text.empty() ? LocalText("DefaultInviteJoinTeamSuggestMsg") : text);
}

void LobbyBattleTeamInviteFriendPanel::OnInvited() {
    Window::Hint(CanOnlyRecommend() ? "BattleTeam_RecFriendSuccess" : "BattleTeam_InviteFriendSuccess");
    CloseUI();
}
}   // namespace GameUI
