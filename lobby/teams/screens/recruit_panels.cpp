/*
 * Runs three panels for recruiting: one finds teams and applies to them, one answers applications
 * to the player's team, and one edits the team's own search. Taps send requests or raise query
 * events, and the panels follow when the matching event arrives. The finding panel works on
 * shown_, its copy of the loaded teams, and on selectedIndex_, a position in it. The applications
 * panel reads its rows straight from the data manager. The editing panel changes a draft, data_,
 * until the player submits it.
 */
#include "lobby/teams/screens/recruit_panels.h"
#include "base/date_time.h"
#include "base/numbers.h"
#include "base/player_text.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/profile/rank_names.h"
#include "lobby/teams/events.h"
#include "lobby/teams/team_requests.h"
#include "net/ask_lobby.h"
#include "protocol/messages/battle_teams.h"

namespace GameUI {
namespace Event = BattleTeamEvent;
using Requests = BattleTeamMsgMgr;
static BattleTeamDataMgr& Teams() { return BattleTeamDataMgr::Instance(); }
static RecruitDataMgr& Recruiting() { return RecruitDataMgr::Instance(); }

static void GreyOut(UIButton& button, bool grey) {   // a tap still says why
    // The button is made interactable last, so that it takes taps whatever its gray state is.
    UITools::SetButtonGray(&button, grey);
    button.SetInteractable(true);
}

// ---- Teams looking for members

void LobbyBattleTeamRecruitPanel::OnInit(UIPanel&) {
    nameInput->SetValueChangeListener(bind<&This::OnInputSearchNameValueChange>(this));
    for (UICheckBox* const box : {people.get(), ladder.get(), pos.get()})
        box->onValueChanged.Add(bind<&This::OnSortBox>(this));
}

void LobbyBattleTeamRecruitPanel::OnShow() {
    Listen<&This::OnApplied>(Event::LOBBY_BATTLETEAM_JOINSUCCESS);
    Listen<&This::OnCancelled>(Event::LOBBY_BATTLETEAM_CANCELJOINSUCCESS);
    Listen<&This::RefreshChosen>(Event::LOBBYBATTLETEAM_RECRUITMAILSTATEUPDATE);
    Listen<&This::OnRecruitDataChangeEventListener>(Event::LOBBY_BATTLETEAM_RECCHANGE);
    // The reset has to come before the first query: it leaves no sort order and no selection, and
    // SwitchSortType then sets the real order and asks for the first page.
    ResetState();
    SwitchSortType(SortClass::People, SortTypeEnum::DESC);
}

// Starts with nothing loaded or chosen. The list and the notice for an empty one both stay hidden
// until the first answer decides between them.
void LobbyBattleTeamRecruitPanel::ResetState() {
    content->SetActive(false);
    noMoreCreate->SetActive(false);
    for (UICheckBox* const box : {people.get(), ladder.get(), pos.get()}) box->Set(false, false);
    Recruiting().SwitchQueryOperation(DataQueryTypeEnum::Sort, DataSortTypeEnum::None, "");
    nameInput->SetText("");
    selectedIndex_ = -1;
}

void LobbyBattleTeamRecruitPanel::OnHide() { Recruiting().Clear(); }

// Starts a sorted query from its first page. The column and direction are kept, so that a cleared
// search can come back to them.
void LobbyBattleTeamRecruitPanel::SwitchSortType(SortClass sortClass, SortTypeEnum sortType) {
    sortClass_ = sortClass;
    sortType_ = sortType;
    pageCount_ = -1;
    // The tens digit is the column, the ones digit the direction.
    const DataSortTypeEnum sort{(int(sortClass) + 1) * 10 + int(sortType) + 1};
    // People with DESC gives (0 + 1) * 10 + 1 + 1 = 12, and Pos with ASC gives 31. Reordering
    // either enum would change these numbers.
    Recruiting().SwitchQueryOperation(DataQueryTypeEnum::Sort, sort, "");
    Raise(Event::LOBBYBATTLETEAM_BEGINQUERYRECRUITDATA);
}

void LobbyBattleTeamRecruitPanel::OnSortBox(UICheckBox& box, bool on) {
    // The box itself tells the column, and whatever is not people or ladder counts as pos. A
    // ticked box sorts ascending, a cleared one descending.
    const SortClass column = &box == people.get()   ? SortClass::People
                             : &box == ladder.get() ? SortClass::Ladder
                                                    : SortClass::Pos;
    SwitchSortType(column, on ? SortTypeEnum::ASC : SortTypeEnum::DESC);
}

void LobbyBattleTeamRecruitPanel::OnSearchBtnClick() {
    if (nameInput->Text().empty()) return Window::Hint("BattleTeamSearch_InputNull");
    // The next answer then counts as the first page. sortClass_ and sortType_ stay as they were
    // for the way back from the search.
    pageCount_ = -1;
    Recruiting().SwitchQueryOperation(DataQueryTypeEnum::Search, DataSortTypeEnum::None, nameInput->Text());
    Raise(Event::LOBBYBATTLETEAM_BEGINQUERYRECRUITDATA);
}

void LobbyBattleTeamRecruitPanel::OnInputSearchNameValueChange(const std::string& text) {
    // Emptying the field after a search brings back the last sorted list. In a sorted list an
    // empty field changes nothing; ResetState relies on this and switches to Sort before it clears
    // the field.
    if (text.empty() && Recruiting().QueryType() == DataQueryTypeEnum::Search)
        SwitchSortType(sortClass_, sortType_);
}

// Takes the answer to every query, be it the first page or a further one. The first page moves
// pageCount_ from -1 to 0, scrolls to the top and selects the first team. From 1 on, the scroll
// position and the selection are left alone, as the player is in the middle of the list.
void LobbyBattleTeamRecruitPanel::OnRecruitDataChangeEventListener() {
    const bool sorted = Recruiting().QueryType() == DataQueryTypeEnum::Sort;
    if (Recruiting().AllRecruitData().empty()) {
        if (!sorted) {
            // A search without a match leaves the former list on screen. The hint appears only if
            // not even a first page has come.
            if (pageCount_ == -1) Window::Hint("BattleTeamRec_SearchCantFind");
            return;
        }
        content->SetActive(false);
        noMoreCreate->SetActive(true);
        // shown_ and the list's count shrink together, as the rows look up their teams in shown_
        // by index.
        shown_.clear();
        return list->SetCount(0);
    }
    content->SetActive(true);
    noMoreCreate->SetActive(false);
    ++pageCount_;
    ShowApplyCount();
    // Search results are asked for without a sort order, so the boxes are hidden until a sorted
    // list is back.
    for (UICheckBox* const box : {people.get(), ladder.get(), pos.get()}) box->SetActive(sorted);
    // A copy, so that the rows and selectedIndex_ keep meaning the same teams until the next
    // answer.
    shown_ = Recruiting().AllRecruitData();
    list->Show(shown_);
    if (pageCount_ > 0) return;
    list->rectTransform().SetAnchoredPosition({});
    list->UnSelect();
    list->SelectAtIndex(0);
}

void LobbyBattleTeamRecruitPanel::ShowApplyCount() {
    haveApplyText->SetText(LocalText("haveApplyTextFormat", Recruiting().HaveApplyTeamCount(),
                                     BattleTeamDataMgr::TeamApplyLimit()));
}

void LobbyBattleTeamRecruitPanel::Row::OnRefresh() {
    const auto team = Entry(panel.shown_);
    if (!team) return;
    bgmark->SetActive(Index() % 2 == 0);
    if (const BattleTeamMedalData* const emblem = Teams().GetMedal(team->teamMedalID)) {
        medal->SetSpriteAsync(emblem->iconPath);
        applied->SetActive(Recruiting().IsApply(team->teamId));
        const ApplyMailData* const letter = Recruiting().MailData(team->teamId);
        // An application without a message has an entry too, but nothing in it to read again.
        mailButton->SetActive(letter && !letter->recommendMsg.empty());
        nameText->SetText(Format("{0} ({1})", team->teamLName, team->teamSName));
        peopleText->SetText(Format("{0}/{1}", team->haveMember, BattleTeamDataMgr::TeamMemberLimit()));
        ShowRequirements(*team);
    }
    // Drawing the last loaded team asks for the next page: with 20 teams loaded, that is the row
    // with index 19. It ends once CanContinueQuery says no.
    if (Index() + 1 == int(Recruiting().AllRecruitData().size()) && Recruiting().CanContinueQuery())
        ::Raise(Event::LOBBYBATTLETEAM_CONTINUEQUERYRECRUITDATA);
}

void LobbyBattleTeamRecruitPanel::Row::ShowRequirements(const RecruitData& team) {
    // A requirement below 1 means that any rank will do, and a text then takes the place of the
    // rank image.
    ladderImage->SetActive(team.minLadderReq >= 1);
    ladderText->SetActive(team.minLadderReq < 1);
    ladderText->SetText(LocalText("Legion.ReqLadderLv.NoReq"));
    if (team.minLadderReq >= 1)
        ladderImage->SetSpriteAsync(
            UserRankNameIconDataMgr::Instance().GetRankIconPathForDesc(team.minLadderReq));
    if (team.posWay.empty()) posText->SetText(LocalText("UI.Team.Any"));
    if (team.posWay.size() == 1) posText->SetText(Teams().GetPosDes(team.posWay[0]));
    if (team.posWay.size() == 2)
        posText->SetText(
            LocalText("Text.List", Teams().GetPosDes(team.posWay[0]), Teams().GetPosDes(team.posWay[1])));
}

void LobbyBattleTeamRecruitPanel::Row::OnSelected(bool selected) {
    checkmark->SetActive(selected);
    // Only the newly chosen row reports its index; the one that loses the selection just drops its
    // mark.
    if (selected) panel.OnSelectRecruitItem(Index());
}

void LobbyBattleTeamRecruitPanel::Row::OnMail() {
    // OpenLetter takes the team from the panel's selection, so this row has to be selected first.
    panel.list->SelectAtIndex(Index());
    panel.OpenLetter(BattleTeamRecommendMailPanelEnum::Read);
}

void LobbyBattleTeamRecruitPanel::OnSelectRecruitItem(int index) {
    if (index >= int(shown_.size())) return;
    selectedIndex_ = index;
    const RecruitData& team = shown_[index];
    nameBar->SetPlayer(team.captain);
    declarationText->SetText(team.detailRecruitReq.empty() ? LocalText("BattleTeamCaptainLazy")
                                                           : WithoutTextMarks(team.detailRecruitReq));
    PlayerRow::ShowHead(*icon, *headBox, team.captain);

    // The entry tells how far the application has got. Without one, the player has not applied and
    // can join. With an empty message, the player has applied but can still write, so cancelAndRec
    // replaces normalState. With a message, only cancelling is left.
    const ApplyMailData* const letter = Recruiting().MailData(team.teamId);
    const bool mayWrite = letter && letter->recommendMsg.empty();
    normalState->SetActive(!mayWrite);
    cancelAndRec->SetActive(mayWrite);
    joinButton->SetActive(!letter);
    cancelJoinButton->SetActive(letter);
    // Gray when the player has used up the applications or ranks too low. OnBtnJoinClick checks
    // both again, as the gray button still takes taps.
    GreyOut(*joinButton, Recruiting().HaveApplyTeamCount() >= BattleTeamDataMgr::TeamApplyLimit() ||
                             UserInfoManager::Instance().RankLevel.Value() < team.minLadderReq);
}

// Redraws the chosen row together with its details, as applying, cancelling and sending a letter
// change both.
void LobbyBattleTeamRecruitPanel::RefreshChosen() {
    if (selectedIndex_ < 0) return;
    list->RefreshAtIndex(selectedIndex_);
    OnSelectRecruitItem(selectedIndex_);
}

void LobbyBattleTeamRecruitPanel::OnApplied() {
    // The count and the buttons need the same redraw as after cancelling; then the player is asked
    // for a letter at once.
    OnCancelled();
    if (selectedIndex_ >= 0) OpenLetter(BattleTeamRecommendMailPanelEnum::Send);
}

void LobbyBattleTeamRecruitPanel::OnCancelled() {
    ShowApplyCount();
    RefreshChosen();
}

void LobbyBattleTeamRecruitPanel::OnBtnJoinClick() {
    if (selectedIndex_ < 0) return;
    const RecruitData& team = shown_[selectedIndex_];
    // The rank is checked before the limit, so a player who fails both gets the hint about the
    // rank.
    if (UserInfoManager::Instance().RankLevel.Value() < team.minLadderReq)
        return Window::Hint("BattleTeam_RankLevelNotEnoughAlerMsg");
    if (Recruiting().HaveApplyTeamCount() >= BattleTeamDataMgr::TeamApplyLimit())
        return Window::Hint("BattleTeam_ApplyNumLimit");
    Requests::SendToJoinMsgToServer(team.teamId);
}

void LobbyBattleTeamRecruitPanel::OnBtnCancelJoinClick() {
    if (selectedIndex_ >= 0) Requests::SentToCancelJoinMsgToServer(shown_[selectedIndex_].teamId);
}

void LobbyBattleTeamRecruitPanel::OnRecMailBtnClickListener() {
    OpenLetter(BattleTeamRecommendMailPanelEnum::Send);
}

void LobbyBattleTeamRecruitPanel::OpenLetter(BattleTeamRecommendMailPanelEnum type) {
    if (selectedIndex_ < 0) return;
    const TeamRecommendDataStruct letter{type, shown_[selectedIndex_].teamId};
    Core()->UI().Show("LobbyBattleTeamRecommendMailPanel", {teamLetter = letter});
}

// ---- Applications

static BattleTeamApplyMsgDataMgr& Applications() { return BattleTeamApplyMsgDataMgr::Instance(); }

void LobbyBattleTeamApplyMgrPanel::OnInit(UIPanel&) {
    for (UICheckBox* const box : {levelBox.get(), rankBox.get(), timeBox.get()})
        box->onValueChanged.Add(bind<&This::OnSortBox>(this));
}

void LobbyBattleTeamApplyMgrPanel::OnShow() {
    Listen<&This::OnDecided>(Event::LOBBYBATTLETEAM_APPLYMSG_ACCEPT, Event::LOBBYBATTLETEAM_APPLYMSG_REFUSE,
                             Event::LOBBYBATTLETEAM_ERASEAPPLYMSG);
    Listen<&This::OnLetterRead>(Event::LOBBYBATTLETEAM_APPLYMSG_SELFMAILREAD,
                                Event::LOBBYBATTLETEAM_APPLYMSG_OTHERMAILREAD);
    Listen<&This::ShowList>(Event::LOBBYBATTLETEAM_APPLYMSG_BATCHREFUSE);
    Teams().SetApplyListHadRead();
    // The order is set before the rows are drawn, as ShowList takes the list as it stands.
    Applications().DefaultSortMsgList();
    ShowList();
}

void LobbyBattleTeamApplyMgrPanel::OnHide() {
    for (UICheckBox* const box : {levelBox.get(), rankBox.get(), timeBox.get()}) box->Set(false, false);
    Applications().Clear();
}

void LobbyBattleTeamApplyMgrPanel::ShowList() { contentList->Show(Applications().List()); }

void LobbyBattleTeamApplyMgrPanel::OnSortBox(UICheckBox& box, bool on) {
    using enum ApplyDefineSortType;
    // The direction is chosen within each column: ticking rankBox gives RankLevelAsc, clearing it
    // RankLevelDesc. A box that is neither level nor rank counts as time.
    Applications().DefineSortMsgList(&box == levelBox.get()  ? on ? LevelAsc : LevelDesc
                                     : &box == rankBox.get() ? on ? RankLevelAsc : RankLevelDesc
                                     : on                    ? ApplyTimeAsc
                                                             : ApplyTimeDesc);
    ShowList();
}

void LobbyBattleTeamApplyMgrPanel::ContentUIListItemBusiness::OnRefresh() {
    const auto shown = Entry(Applications().List());
    if (!shown) return;
    bg1->SetActive(Index() % 2 == 1);
    bg2->SetActive(Index() % 2 == 0);
    PlayerRow::ShowHead(*head, *headBox, *shown);
    nameBar->SetPlayer(*shown);
    // Both letters follow the same rules: a missing one hides its button, and one already read
    // turns the button gray but can still be opened.
    const auto letter = [](const std::optional<ApplyMail>& mail, UIButton& button, UIComponent& readTag) {
        button.SetActive(mail.has_value());
        readTag.SetActive(mail && mail->isRead);
        if (mail) GreyOut(button, mail->isRead);
    };
    letter(shown->selfMail, *selfMailButton, *selfMailReadTag);
    letter(shown->otherMail, *otherMailButton, *otherMailReadTag);
    // Only an undecided application offers the two buttons; afterwards the result takes their
    // place.
    const bool open = shown->applyMsgState == ApplyMsgState::None;
    stateImage->SetActive(!open);
    agreeButton->SetActive(open);
    disagreeButton->SetActive(open);
    // Any state other than None and Refuse is shown as accepted.
    if (!open)
        stateText->SetText(LocalText(shown->applyMsgState == ApplyMsgState::Refuse
                                         ? "BattleTeam_ApplyMsg_RefuseTitle"
                                         : "BattleTeam_ApplyMsg_AcceptTitle"));
    levelText->SetText(LocalText("Chat.Level", shown->level));
    rankImage->SetSpriteAsync(UserRankNameIconDataMgr::Instance().GetRankIconPath(shown->rankLev));
    timeText->SetText(DateTime::FromStamp(shown->applyTime).ToString("HH:mm \nyyyy/M/dd"));
}

// Shows the letter at once, and reports it as read unless it is already marked so. The mark is not
// set here: OnLetterRead redraws the row when the event comes.
void LobbyBattleTeamApplyMgrPanel::ReadLetter(const ContentUIListItemBusiness& row, bool isOwn) {
    const auto shown = row.Entry(Applications().List());
    if (!shown) return;
    // OnLetterRead is not told which row it is about, so the index is kept for it here.
    operationIndexRecord_ = row.Index();
    const std::optional<ApplyMail>& mail = isOwn ? shown->selfMail : shown->otherMail;
    if (!mail) return;
    Window::Alert(WithoutTextMarks(mail->contentMsg),
                  {.title = isOwn ? LocalText("BattleTeam_SelfMail_Title")
                                  : LocalText("BattleTeam_OtherMail_Title", mail->writer),
                   .fromLanguage = false});
    if (mail->isRead) return;
    if (isOwn)
        Requests::SendSelfMailReadMsgToServer(shown->applyID);
    else
        Requests::SendOtherMailReadMsgToServer(shown->applyID);
}

// Sends the decision but leaves the list alone; the application is removed in OnDecided, once the
// answer is there.
void LobbyBattleTeamApplyMgrPanel::Decide(const ContentUIListItemBusiness& row, bool accepts) {
    const auto shown = row.Entry(Applications().List());
    if (!shown) return;
    if (accepts)
        Requests::SendAcceptMsgOfApplyInfoToServer(shown->applyID);
    else
        Requests::SendRefuseMsgOfApplyInfoToServer(shown->applyID);
}

// Finds the application by the ID in the answered request and not by its row, so sorting the list
// in the meantime does no harm. If neither request was answered, the list is just drawn again.
void LobbyBattleTeamApplyMgrPanel::OnDecided() {
    if (const auto accepted = AnsweredRequest<GameMsg::AgreeApplyMsgRequest>())
        Applications().RemoveApplyMsg(*accepted->TargetId);
    if (const auto refused = AnsweredRequest<GameMsg::RefuseApplyMsgRequse>())
        Applications().RemoveApplyMsg(*refused->TargetId);
    ShowList();
}

void LobbyBattleTeamApplyMgrPanel::OnRefuseAll() {
    if (contentList->Count() == 0) return Window::Hint("Legion.RequirePlayerIsNone");
    Requests::SendBatchRefuseMsgOfApplyInfoToServer();
}

// ---- The team's own search

void LobbyBattleTeamRecruitMgrPanel::OnInit(UIPanel&) {
    // These callbacks keep data_.PosDef in step with the group, so OnCheck does not have to ask
    // the group for its choice.
    group->SelectCallBack = bind<&This::OnPosition>(this);
    group->UnSelectCallBack = bind<&This::OnNoPosition>(this);
    group->FullSelectCallBack = bind<&This::OnFull>(this);
    group->FilterCallBack = bind<&This::OnAnyPosition>(this);
    stateSwitch->onSelected.Add(bind<&This::OnSwitchStateListener>(this));
}

void LobbyBattleTeamRecruitMgrPanel::OnShow() {
    Listen<&This::CloseUI>(Event::LOBBY_BATTLETEAM_RECUPDATESUCCESS);
    // The panel edits a copy. Without stored settings it starts from the defaults.
    data_ = Teams().PostRecruitData.value_or(BattleTeamPostRecruitData());
    SetLevel(data_.MinRankLevel);
    group->SetDefaultSelect(data_.PosDef.empty(), data_.PosDef);
    messageInput->SetText(data_.Des);
    MoveSwitch(data_.IsOn);
    // Needed after MoveSwitch, which keeps the listener from reacting and so leaves the fields as
    // they were.
    OnSwitchPanelState(data_.IsOn);
}

void LobbyBattleTeamRecruitMgrPanel::OnHide() {
    indexRecord_ = -1;
    // The stored settings are dropped on closing. The team page asks the server for them again
    // before it opens this panel.
    Teams().PostRecruitData.reset();
}

void LobbyBattleTeamRecruitMgrPanel::OnSwitchPanelState(bool isOpen) {
    constexpr Color white{1, 1, 1, 1}, grey{0.5f, 0.5f, 0.5f, 1};
    group->SetInteractable(isOpen);
    for (UIButton* const button : {addButton.get(), minusButton.get()}) {
        UITools::SetButtonGray(button, !isOpen);
        button->SetInteractable(isOpen);
    }
    // rankLevelInput only changes its color, as its text is set by SetLevel through the plus and
    // minus buttons.
    for (UIInputField* const field : {rankLevelInput.get(), messageInput.get()})
        field->TextLabel().SetColor(isOpen ? white : grey);
    messageInput->SetInteractable(isOpen);
}

// Without a confirmation.
void LobbyBattleTeamRecruitMgrPanel::MoveSwitch(bool on) {
    // Recorded before the switch moves, so that the listener finds a position it already knows and
    // returns. Off is 0 and on is 1.
    indexRecord_ = on;
    data_.IsOn = on;
    stateSwitch->SetState(on);
}

void LobbyBattleTeamRecruitMgrPanel::OnSwitchStateListener(int index, bool on) {
    // Only the position that turns on counts, and only if it is a new one. While on is false, the
    // exchange is not reached and indexRecord_ stays. Going from 1 to 0 gets the old 1 back and
    // carries on; a second 0 returns here.
    if (!on || index == std::exchange(indexRecord_, index)) return;
    if (index == 0) {
        // The panel may be gone by the time of the answer, hence the weak reference. Until then
        // data_.IsOn stays true, so a no only has to move the switch back.
        const auto answer = [this, self = Weak(this)](bool yes) {
            if (!self) return;
            if (!yes) return MoveSwitch(true);
            data_.IsOn = false;
            OnSwitchPanelState(false);
        };
        return Window::Confirm("BattleTeam_CloseTeamRecuitDataAlertMsg", {.okCallback = answer});
    }
    // Puts the switch back to off. The fields need no change, as they are unlocked only after all
    // the checks below.
    const auto refuse = [this](const std::string& reason) {
        Window::Hint(reason);
        MoveSwitch(false);
    };
    if (int(BattleTeamMemberMgr::Instance().MemberList().size()) >= BattleTeamDataMgr::TeamMemberLimit())
        return refuse("BattleTeam_TeamMemberFullAlertMsg");
    if (data_.IsInCoding()) {
        // Both units are rounded up, so time left never reads as 0: 61 seconds give (61 + 59) / 60
        // = 2 minutes. From 60 minutes on the hint counts in hours, so 3541 seconds read as (3541
        // + 3599) / 3600 = 1 hour.
        const std::int64_t seconds = data_.RemainingSeconds(), minutes = (seconds + 59) / 60;
        return refuse(minutes >= 60 ? LocalText("BattleTeam_RecruitInCDHourAlertMsg", (seconds + 3599) / 3600)
                                    : LocalText("BattleTeam_RecruitInCDMinueAlertMsg", minutes));
    }
    data_.IsOn = true;
    OnSwitchPanelState(true);
}

void LobbyBattleTeamRecruitMgrPanel::SetLevel(int level) {
    constexpr int maxLevel = 27;
    // The plus and minus buttons can ask for one step too far: 28 becomes 27 and -1 becomes 0. At
    // 0 there is no requirement, and the text says so.
    data_.MinRankLevel = std::clamp(level, 0, maxLevel);
    rankLevelInput->SetText(data_.MinRankLevel
                                ? UserRankNameIconDataMgr::Instance().GetRankNameForLegion(data_.MinRankLevel)
                                : LocalText("Legion.ReqLadderLv.NoReq"));
}

void LobbyBattleTeamRecruitMgrPanel::OnPosition(const std::string& position) {
    // Text that is not a number becomes 0 and is not added. A position already in the list, such
    // as one from the stored settings, is not added twice.
    const int positionId = ParseNumber<int>(position).value_or(0);
    if (positionId && !std::ranges::count(data_.PosDef, positionId)) data_.PosDef.push_back(positionId);
}

void LobbyBattleTeamRecruitMgrPanel::OnNoPosition(const std::string& position) {
    std::erase(data_.PosDef, ParseNumber<int>(position).value_or(0));
}

void LobbyBattleTeamRecruitMgrPanel::OnFull() { Window::Hint("BattleTeam_RecruitMgr_SelectPosFull"); }

void LobbyBattleTeamRecruitMgrPanel::OnCheck() {
    // The message is read only now, while the level, the positions and the switch have been kept
    // in data_ all along. The panel stays open until the success event closes it.
    data_.Des = messageInput->Text();
    Requests::SendRecruitMsgMsgToServer(data_);
}
}   // namespace GameUI
