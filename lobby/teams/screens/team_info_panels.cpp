/*
 * Shows a team's page: its name, declaration and medal, and a list of members with either their
 * heroes or their results. The base panel draws the rows from members_, which the panel for
 * another team fills on opening and the one for the player's own team refills on events. A tap on
 * a member goes to OnMember, which opens a nameplate or, in the own team, a menu for
 * selectedMember_. Actions that change the team ask first and then send a request; the page is
 * redrawn when events come.
 */
#include "base/player_text.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/rank_names.h"
#include "lobby/teams/events.h"
#include "lobby/teams/screens/team_panels.h"
#include "lobby/teams/team_requests.h"
#include "protocol/messages/battle_teams.h"

namespace GameUI {
namespace Event = BattleTeamEvent;
using Requests = BattleTeamMsgMgr;
static BattleTeamDataMgr& Teams() { return BattleTeamDataMgr::Instance(); }

// ---- All teams

void LobbyBattleTeamInfoForMemberPanel::OnShow() { dataShowTab->SelectRadio("GoodAtHeroTabItem"); }

void LobbyBattleTeamInfoForMemberPanel::OnDataShowTabSelected(UIRadio& radio) {
    // Every tab but the one for results shows the heroes. All rows are redrawn, as each picks its
    // half by showsResults_.
    showsResults_ = radio.Key == "BattleDataTabItem";
    contentList->RefreshAll();
}

void LobbyBattleTeamInfoForMemberPanel::ShowTeam(const BattleTeamBaseInfo& team) {
    teamNameText->SetText(Format("{0} ({1})", team.TeamLName, team.TeamSName));
    declarationText->SetText(WithoutTextMarks(team.TeamDeclaration));
    if (const BattleTeamMedalData* const medal = Teams().GetMedal(team.TeamMedal))
        medalIcon->SetSpriteAsync(medal->iconPath);
}

void LobbyBattleTeamInfoForMemberPanel::Row::OnRefresh() {
    const auto shown = Entry(panel.members_);
    // A row without a member is the invitation row that RefreshMemberList adds at the end. It
    // needs only its text, so the rest is skipped.
    const bool invites = !shown;
    // Only the first member gets the yellow background. The second condition matters for an empty
    // team, where the invitation row itself has index 0.
    yellowBg->SetActive(Index() == 0 && !invites);
    blueBg->SetActive(Index() != 0 || invites);
    member->SetActive(!invites);
    addFriendButton->SetActive(invites);
    addFriendDescText->SetActive(invites);
    if (invites) return addFriendDescText->SetText(panel.InvitationText());
    PlayerRow::ShowHead(*headImage, *headBox, *shown);
    nameBar->SetPlayer(*shown);
    // A rank level of 0 means that the member is not ranked, so no rank name is looked up.
    rankLevelText->SetText(shown->rankLevel
                               ? UserRankNameIconDataMgr::Instance().GetRankNameForLegion(shown->rankLevel)
                               : LocalText("Room.NotRank"));
    captainTag->SetActive(shown->memberStatus == TeamMemberStatus::Captain);
    viceCaptainTag->SetActive(shown->memberStatus == TeamMemberStatus::ViceCaptain);
    ShowPositions(*shown);
    goodAtHeroRoot->SetActive(!panel.showsResults_);
    battleDataStatistics->SetActive(panel.showsResults_);
    if (panel.showsResults_)
        ShowResults(shown->resultMsg);
    else
        ShowHeroes(shown->goodAtHeroMsg);

    // The gray is set for both values, so that a row redrawn for a member who is online loses it
    // again. The panel decides through MarksOfflineMembers whether being offline shows at all.
    const bool isOffline = panel.MarksOfflineMembers() && !shown->isInLine();
    UITools::SetRootGray(*member, isOffline, true);
    for (UIText* const text :
         {rankLevelText.get(), posShowText.get(), competitionText.get(), windRateText.get()})
        PlayerRow::SetGray(*text, isOffline);
}

void LobbyBattleTeamInfoForMemberPanel::Row::ShowPositions(const TeamMemberMsg& shown) {
    // The second position stands in for a main one that is not set. Main 2 with second 3 shows
    // both names, the second in parentheses and 3 smaller. 2 with 2, or 0 with 3, shows a single
    // name, and 0 with 0 says that nothing is set.
    const int first = shown.mainPos ? shown.mainPos : shown.secondPos;
    if (!first) return posShowText->SetText(LocalText("BattleTeam_NotSetmemberPos"));
    const std::string name = Teams().GetPosDes(first);
    const bool hasTwo = shown.secondPos && shown.secondPos != first;
    posShowText->SetText(hasTwo ? Format("{0} <size={1}>({2})</size>", name, posShowText->fontSize() - 3,
                                         Teams().GetPosDes(shown.secondPos))
                                : name);
}

// Takes a share of 1 and rounds it to whole percent: 0.666 becomes 67%.
static std::string Percent(float part) { return Format("{0}%", int(std::round(part * 100))); }

void LobbyBattleTeamInfoForMemberPanel::Row::ShowHeroes(const std::vector<GoodAtHeroMsg>& heroes) {
    heroDataList->SetActive(!heroes.empty());
    goodAtHeroNoHave->SetActive(heroes.empty());
    // The number of slots is fixed. Slots without a hero are hidden, and heroes beyond the last
    // slot are not shown.
    for (std::size_t i = 0; i < std::size(slots); ++i) {
        slots[i].root->SetActive(i < heroes.size());
        if (i >= heroes.size()) continue;
        const GoodAtHeroMsg& hero = heroes[i];
        if (const HeroItemData* const data = HeroItemDataMgr::Instance().GetHeroItemData(hero.hero))
            slots[i].head->SetSpriteAsync(data->squareHeadPath);
        slots[i].countText->SetText(LocalText("BattleTeamGoodAtHeroGameCountFormat", hero.battleCount));
        slots[i].rateText->SetText(LocalText("BattleTeamGoodAtHeroGameWinRateFormat", Percent(hero.winRate)));
    }
}

void LobbyBattleTeamInfoForMemberPanel::Row::ShowResults(const GoodAtHeroMsg& results) {
    // Without any battles a notice takes the place of the figures.
    battleDataRoot->SetActive(results.battleCount > 0);
    battleDataNoHave->SetActive(results.battleCount <= 0);
    competitionText->SetText(LocalText("BattleTeamGameDataCountFormat", results.battleCount));
    windRateText->SetText(LocalText("BattleTeamGameDataWinRateForamt", Percent(results.winRate)));
}

void LobbyBattleTeamInfoForMemberPanel::Row::OnClick() {
    // The invitation row has no member, so nothing happens here when it is tapped.
    if (const auto shown = Entry(panel.members_)) panel.OnMember(*shown, *this);
}

// ---- Another team

void LobbyBattleTeamInfoForOtherPanel::OnShow() {
    LobbyBattleTeamInfoForMemberPanel::OnShow();
    ShowTeam(Teams().TempTeamInfo.BaseTeamInfo);
    members_ = Teams().TempTeamInfo.Members;
    // Orders by the value of memberStatus, and members of equal status stay in the order in which
    // they came. This has to be done before Show, as rows find their member by index.
    std::ranges::stable_sort(members_, {}, &TeamMemberMsg::memberStatus);
    contentList->Show(members_);
}

void LobbyBattleTeamInfoForOtherPanel::OnMember(const TeamMemberMsg& member, Row&) {
    PlayerRow::ShowNameplate(member.roleID);
}

// ---- The player's own team

void LobbyBattleTeamInfoForSelfPanel::OnShow() {
    LobbyBattleTeamInfoForMemberPanel::OnShow();
    // A new team arrives as a push, perhaps after its page has opened.
    Listen<&This::SwitchPanelStatus>(Event::LOBBYBATTLETEAM_SWITCHSTATUS,
                                     Event::LOBBYBATTLETEAM_BUSINESS_JOIN);
    // The join event is in this list as well as in the one above, because a new team changes both
    // the buttons and the heading.
    Listen<&This::SetInfoData>(
        Event::LOBBYBATTLETEAM_UPDATEBASEINFO_NAME, Event::LOBBYBATTLETEAM_UPDATEBASEINFO_DEC,
        Event::LOBBYBATTLETEAM_UPDATEBASEINFO_MEDAL, Event::LOBBYBATTLETEAM_BUSINESS_JOIN);
    Listen<&This::RefreshMemberList>(Event::LOBBYBATTLETEAM_MEMBERINFOUPDATEANDLIST,
                                     Event::LOBBYBATTLETEAM_MEMBERNUMUPDATE,
                                     Event::LOBBYBATTLETEAM_MEMBERSTATE_UPDATE);
    Listen<&This::OnInviteStates>(Event::LOBBYBATTLETEAM_INVITEUSERSTATUS);
    Listen<&This::ShowRedPoints>(Event::LOBBYBATTLETEAM_REFRESHREDPOINT);
    Listen<&This::OnPost>(Event::LOBBY_BATTLETEAM_REQUESTPOSTRECRUIT);
    Listen<&This::OnApplications>(Event::LOBBYBATTLETEAM_QUERYAPPLYLISTSUCCESS);
    // First draws what is already known, then asks the server for the members. The list is drawn
    // again when the member events come.
    SwitchPanelStatus();
    SetInfoData();
    RefreshMemberList();
    ShowRedPoints();
    Requests::QueryMyTeamMemberInfo();
}

void LobbyBattleTeamInfoForSelfPanel::OnHide() {
    CloseMenu();
    CloseOperations();
}

void LobbyBattleTeamInfoForSelfPanel::SwitchPanelStatus() {
    const BattleTeamBaseInfo* const team = Teams().TeamBaseInfo();
    // The page can open before the team is known. The join event then calls this again.
    if (!team) return;
    const bool isCaptain = team->Status() == TeamMemberStatus::Captain, canManage = team->CanManage();
    // Four buttons are for the captain alone, the next four for whoever can manage the team, and
    // quitButton for everyone else. For a captain, OnMember sets two of them again to suit the
    // tapped member.
    for (UIButton* const button : {changeCaptainButton.get(), setViceCaptainButton.get(),
                                   removeViceCaptainButton.get(), dismissTeamButton.get()})
        button->SetActive(isCaptain);
    for (UIButton* const button :
         {forceQuitButton.get(), lookInfoButton.get(), managerButton.get(), editorButton.get()})
        button->SetActive(canManage);
    quitButton->SetActive(!canManage);
    menu->UiRect().SetSize({270, isCaptain ? 430.f : 350.f});   // vice captains have fewer buttons
    operationRoot->UiRect().SetSize(isCaptain ? Vector2{560, 180} : Vector2{381, 100});
    // A menu opened under the former status could show the wrong buttons, so both are closed.
    CloseMenu();
    CloseOperations();
}

void LobbyBattleTeamInfoForSelfPanel::SetInfoData() {
    if (const BattleTeamBaseInfo* const team = Teams().TeamBaseInfo()) ShowTeam(*team);
}

void LobbyBattleTeamInfoForSelfPanel::ShowRedPoints() {
    managerRedImage->SetActive(RedPointMgr::Instance().GetRedTypeState(RedPointType::BattleTeamInfoMgr));
    managerApplyRedImage->SetActive(
        RedPointMgr::Instance().GetRedTypeState(RedPointType::BattleTeamInfoMgrApply));
}

// The row after the last member invites friends, as long as there is room.
void LobbyBattleTeamInfoForSelfPanel::RefreshMemberList() {
    members_ = BattleTeamMemberMgr::Instance().GetTeamMemberAndPutSelfAtFirst();
    const int count = int(members_.size());
    // The extra index lies just past members_, which is how Row::OnRefresh knows the invitation
    // row: 3 members give 4 rows, and index 3 finds no member. In a full team every row is a
    // member.
    contentList->SetCount(count < BattleTeamDataMgr::TeamMemberLimit() ? count + 1 : count);
}

void LobbyBattleTeamInfoForSelfPanel::OnMember(const TeamMemberMsg& member, Row& row) {
    // There is nothing to do to oneself, so the player's own row opens neither menu nor nameplate.
    if (member.roleID == SummonerMgr::Instance().PlayerUid) return;
    // A copy, as RefreshMemberList can replace members_ while the menu is open.
    selectedMember_ = member;
    const TeamMemberStatus ownStatus = Teams().Status();
    const bool isPlainMember = member.memberStatus == TeamMemberStatus::Member;
    // A captain gets the menu for everyone else, with one of the two vice captain buttons at most.
    // A vice captain gets it for plain members, without these buttons, which SwitchPanelStatus has
    // hidden. Plain members, and a vice captain who taps the captain, see the nameplate instead.
    if (ownStatus == TeamMemberStatus::Captain) {
        setViceCaptainButton->SetActive(isPlainMember);
        removeViceCaptainButton->SetActive(member.memberStatus == TeamMemberStatus::ViceCaptain);
    } else if (ownStatus != TeamMemberStatus::ViceCaptain ||
               member.memberStatus == TeamMemberStatus::Captain) {
        return PlayerRow::ShowNameplate(member.roleID);
    }
    operateArea->SetActive(ownStatus == TeamMemberStatus::Captain || isPlainMember);
    RectObject& place = operationRoot->rectTransform();
    // The place first moves to the row; then its anchored height is read back and raised to minY
    // if it lies lower. With a place 180 high and an area 400 high, minY is (180 - 400) / 2 =
    // -110, so a row at -200 opens the menu at -110.
    place.SetPosition(row.Item()->rectTransform().Position());
    const float minY = (place.Size().y - operateArea->rectTransform().Size().y) / 2;   // else it is cut off
    place.SetAnchoredPosition({place.AnchoredPosition().x, std::max(place.AnchoredPosition().y, minY)});
}

// Shared by the four actions on a member, each of which gives its texts and the function that
// sends its request. The member's name and ID are read after CloseOperations, which therefore must
// not reset selectedMember_; OnLookInfo relies on this too.
void LobbyBattleTeamInfoForSelfPanel::ConfirmAction(const char* title, const char* text,
                                                    void (*request)(const std::string& roleID)) {
    CloseOperations();
    Window::Confirm(LocalText(text, selectedMember_.name),
                    {.title = title,
                     .okCallback =
                         [request, member = selectedMember_.roleID](bool yes) {
                             // The ID was copied when the question was asked, so choosing another
                             // member later does not redirect the request.
                             if (yes) request(member);
                         },
                     .fromLanguage = false});
}

void LobbyBattleTeamInfoForSelfPanel::OnChangeCaptain() {
    ConfirmAction("BattleTeam_ChangeCaptainTitle", "BattleTeam_ChangeCaptainAlerMsg",
                  Requests::SendChangeCaptainMsgToServer);
}

void LobbyBattleTeamInfoForSelfPanel::OnSetViceCaptain() {
    ConfirmAction("BattleTeam_SetViceCaptainTitle", "BattleTeam_SetViceCaptainAlertMsg",
                  Requests::SendSetViceCaptainMsgToServer);
}

void LobbyBattleTeamInfoForSelfPanel::OnRemoveViceCaptain() {
    ConfirmAction("BattleTeam_RmViceCaptainTitle", "BattleTeam_RmViceCaptainAlertMsg",
                  Requests::SendRMViceCaptainMsgToServer);
}

void LobbyBattleTeamInfoForSelfPanel::OnForceQuit() {
    ConfirmAction("BattleTeam_KickMemberTitle", "BattleTeam_KickMemberAlertMsg",
                  Requests::SendKickMemberMsgToServer);
}

void LobbyBattleTeamInfoForSelfPanel::OnLookInfo() {
    CloseOperations();
    PlayerRow::ShowNameplate(selectedMember_.roleID);
}

void LobbyBattleTeamInfoForSelfPanel::OnDismiss() {
    Window::Confirm("BattleTeam_DissmissAlertMsg",
                    {.title = "BattleTeam_DismissTitle", .okCallback = [](bool yes) {
                         if (yes) Requests::SendDismissTeamMsgToServer();
                     }});
}

// A captain can only leave a team without other members, which dissolves it.
void LobbyBattleTeamInfoForSelfPanel::OnQuit() {
    const bool isCaptain = Teams().Status() == TeamMemberStatus::Captain;
    if (isCaptain && BattleTeamMemberMgr::Instance().MemberList().size() > 1)
        return Window::Hint("BattleTeam_NeedChangeCaptain");
    // The answer acts on the status the player had when asked, which is also the one that chose
    // the title.
    Window::Confirm("BattleTeam_QuiteTeamAlertMsg", {.title = isCaptain ? "BattleTeam_QuiteTeamTitle" : "",
                                                     .okCallback = [isCaptain](bool yes) {
                                                         if (!yes) return;
                                                         if (isCaptain)
                                                             Requests::SendDismissTeamMsgToServer();
                                                         else
                                                             Requests::SendQuitTeamMsgToServer();
                                                     }});
}

void LobbyBattleTeamInfoForSelfPanel::OnPositions() {
    CloseMenu();
    Core()->UI().Show("LobbyBattleTeamMemberPosMgrPanel");
}

void LobbyBattleTeamInfoForSelfPanel::OnRecruit() {
    CloseMenu();
    // Only asks for the settings. OnPost opens the panel when they have come, since the panel
    // reads them on opening.
    Requests::QueryBattleTeamPostRecruitInfo();
}

void LobbyBattleTeamInfoForSelfPanel::OnApplies() {
    CloseMenu();
    // The panel opens in OnApplications, on the event for a successful query.
    Requests::SendQueryApplyListMsgToServer();
}

void LobbyBattleTeamInfoForSelfPanel::OnPost() { Core()->UI().Show("LobbyBattleTeamRecruitMgrPanel"); }
void LobbyBattleTeamInfoForSelfPanel::OnApplications() { Core()->UI().Show("LobbyBattleTeamApplyMgrPanel"); }

std::string LobbyBattleTeamInfoForSelfPanel::InvitationText() const {
    return LocalText(Teams().Status() == TeamMemberStatus::Member ? "BattleTeam_MemberAddFriendDes"
                                                                  : "BattleTeam_ManagerAddFriendDes");
}

void LobbyBattleTeamInfoForSelfPanel::AddFriend() {
    std::vector<std::string> uids;
    for (const Ref<Summoner>& summoner : SummonerMgr::Instance().FriendList)
        uids.push_back(summoner->InstanceID());
    // Without friends there are no states to ask for, so the invitation panel opens at once.
    // Otherwise OnInviteStates opens it with the answer.
    if (uids.empty())
        Core()->UI().Show("LobbyBattleTeamInviteFriendPanel");
    else
        Requests::SendQueryFriendStatusToServer(uids);
}

void LobbyBattleTeamInfoForSelfPanel::OnInviteStates(GameMsg::QueryInviteUserStatusResponse& states) {
    // Passes a pointer and not a copy, so the answer has to exist for as long as the panel reads
    // it.
    Core()->UI().Show("LobbyBattleTeamInviteFriendPanel", {friendStates = &states});
}
}   // namespace GameUI
