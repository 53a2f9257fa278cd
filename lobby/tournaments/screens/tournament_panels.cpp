/*
 * Runs the lobby's tournament screens: the notice of the next match, the sign-up and match view,
 * the schedule and the announcements. They share the current tournament held by
 * TournamentSettingMsgMgr, and send requests through BattleTeamMsgMgr or events; answers come back
 * as events that redraw the panel. In the main view ShowState picks the state and sets the
 * defaults, and ShowSignUp or ShowMatches then refines them, so this order must be kept. The
 * promotion table and the schedule are requested first, and their panels open when the matching
 * event arrives.
 */
#include "lobby/tournaments/screens/tournament_panels.h"
#include "base/game_time.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/jumps.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/lottery/events.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/signin/events.h"
#include "lobby/teams/events.h"
#include "lobby/teams/team_business.h"
#include "lobby/teams/team_requests.h"
#include "lobby/tournaments/events.h"
#include "lobby/tournaments/screens/panel_values.h"
#include "lobby/tournaments/screens/tournament_views.h"
#include "lobby/windows/rule_data.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/named_goods.h"

namespace Event = BattleTeamEvent;
static TournamentSettingMsgMgr& Tournaments() { return TournamentSettingMsgMgr::Instance(); }
// The methods here fetch this anew and copy the id where a dialog answers later, so that no
// callback depends on which tournament is current by then.
static const TournamentSettingMsg& CurrentTournament() { return Tournaments().CurrentActiveMsg(); }

bool LobbyTournamentPopUnit::OnPop(const std::string& bindPanel) {
    constexpr int noticeSeconds = 12 * 60 * 60;
    // The missing match has to be tested first, as the later conditions read through it. The limit
    // is 43200 seconds: a match 13 hours away (46800) gives no notice, one 11 hours away (39600)
    // does. Both teams must be known, because the notice shows the two side by side.
    const auto& match = CurrentTournament().OpponentVersus;
    if (!match || match->StartTime - Clocks::Lobby().NowSeconds() > noticeSeconds || !match->OneSelf ||
        !match->NextOpponent)
        return false;
    Raise(LobbyEvent::LOBBY_POP_SHOWWIND, bindPanel);
    return true;
}

namespace GameUI {
static BattleTeamDataMgr& Teams() { return BattleTeamDataMgr::Instance(); }

void LobbyBattleTeamTournamentPanel::OnShow() {
    // The event reports later changes only, so the red point is also set once right away.
    Listen<&This::RefreshRedPoint>(Event::LOBBYBATTLETEAM_REFRESHREDPOINT);
    RefreshRedPoint();
}

void LobbyBattleTeamTournamentPanel::RefreshRedPoint() {
    messageRedImage->SetActive(
        RedPointMgr::Instance().GetRedTypeState(RedPointType::BattleTeamTournamentMsgRedPoint));
}

void LobbyBattleTeamTournamentPanel::OnRule() {
    Core()->UI().Show("LobbyRuleDesPanel", {ruleType = ERuleType::BattleTeamTournament});
}

// ---- The current tournament

namespace {
// The balance is a function and not a number, so it is read at the moment of the sign-up. Lambdas
// without captures convert to such pointers, which lets the table be constexpr.
struct Currency {
    int item;   // id of the item with its icon
    int (*balance)();
};

// Types count from 1: type 1 gives all[0], gold, and type 3 gives all[2], diamonds. Type 0 or 4
// gives null, which callers must check. The table is static, so the returned pointer stays valid.
const Currency* CurrencyOf(int type) {
    static constexpr Currency all[] = {
        {GoodsId::GoldItem, [] { return int(UserInfoManager::Instance().Money.Value()); }},
        {GoodsId::PebbleItem, [] { return int(UserInfoManager::Instance().PebbleNum.Value()); }},
        {GoodsId::DiamondItem, [] { return int(UserInfoManager::Instance().EMoney.Value()); }}};
    return type >= 1 && type <= int(std::size(all)) ? &all[type - 1] : nullptr;
}

// Gray buttons can still be tapped: they say why they are disabled.
void SetGrey(UIButton& button, bool grey) {
    UITools::SetButtonGray(&button, grey);
    // Comes last, so that the button ends up tappable whatever the gray state did to it.
    button.SetInteractable(true);
}
}   // namespace

// Listeners are registered before the request goes out, so its answer can't be missed. ShowState
// draws what is already known in the meantime. The flag is cleared before RequestDetails, which
// allows one new search for a following tournament per opening of the panel.
void LobbyBattleteamTournamentMsgPanel::OnShow() {
    Listen<&This::OnSigned>(Event::LOBBYBATTLETEAM_TOURNAMENTSIGNRESPONSE);
    Listen<&This::OnScheduleReady>(Event::LOBBYBATTLETEAM_SCHEDULE_PREPARE);
    Listen<&This::OnTableReady>(Event::LOBBYBATTLETEAM_PROMOTED_PREPARE);
    Listen<&This::ShowState>(Event::LOBBYBATTLETEAM_TOURNAMENTSTATECHANGE);
    Listen<&This::OnDetails>(Event::LOBBYBATTLETEAM_REFRESHSETTINGDATA);
    Listen<&This::OnStateChange>(Event::LOBBYBATTLETEAM_NSGSTATECHANGE);
    Listen<&This::RequestDetails>(Event::LOBBYBATTLETEAM_SHOWROOMALERTMSG);   // its room has opened or closed
    Tournaments().MarkSeen();
    ShowState();
    hasRequestedNext_ = false;
    RequestDetails();
}

void LobbyBattleteamTournamentMsgPanel::RequestDetails() {
    // An id of -1 means that there is no current tournament to ask about.
    if (CurrentTournament().TournamentId != -1)
        BattleTeamMsgMgr::QueryMyCpDetail(CurrentTournament().TournamentId);
}

// After the end, the next tournament may be open.
void LobbyBattleteamTournamentMsgPanel::OnDetails() {
    ShowState();
    // The exchange sets the flag and returns its old value, so QueryAll goes out the first time
    // the tournament is found to be over and not again. Without it, details that arrive after the
    // query could start another one, and so on. While the tournament still runs, the flag stays
    // untouched.
    if (IsOver() && !std::exchange(hasRequestedNext_, true)) BattleTeamMsgMgr::QueryAll();
}

// Stops what ShowState may have started for a tournament in sign-up or in play.
void LobbyBattleteamTournamentMsgPanel::OnHide() { Tournaments().EndRedPointTimeMachine(); }

// The tournament's own state only changes at midnight.
bool LobbyBattleteamTournamentMsgPanel::IsOver() {
    // The comparison relies on the enumerators being declared in the order of time. The shown end
    // is inclusive: at that very moment the tournament counts as over.
    return CurrentTournament().CurrentSettingState() >= SettingMsgState::DuringWaitingBegin &&
           CurrentTournament().GamingDateGroup.ShowEndDateTime <= TournamentSettingMsgMgr::Now();
}

void LobbyBattleteamTournamentMsgPanel::ShowState() {
    using enum SettingMsgState;
    // IsOver takes precedence, so a tournament past its shown end is drawn as ended even while its
    // own state still says that it is being played.
    const SettingMsgState state = IsOver() ? GameEnd : CurrentTournament().CurrentSettingState();
    const bool canSignUp = state == BeforeApply || state == DuringApply,
               isPlaying = state == DuringWaitingBegin || state == DuringGaming;
    // Sets the defaults for the state. For None this leaves just the waiting label; for GameEnd,
    // the view without a sign-up and a text that says it is over. ShowMatches later overrides
    // several of these, so it has to run after them.
    applyRoot->SetActive(canSignUp);
    haveApplyRoot->SetActive(false);
    noApplyRoot->SetActive(state == GameEnd);
    dateBgImage->SetActive(state != None);
    dateLabel->SetActive(state != None);
    waitingLabel->SetActive(state == None);
    enoughTag->SetActive(false);
    opponentMessageRoot->SetActive(false);
    if (canSignUp || isPlaying) Tournaments().StartRedPointTimeMachine();
    if (canSignUp) ShowSignUp();
    if (isPlaying) ShowMatches();
    if (state == GameEnd) dateLabel->SetText(LocalText("BattleTeam_TournamentOver"));
}

void LobbyBattleteamTournamentMsgPanel::OnStateChange() { ShowState(); }

void LobbyBattleteamTournamentMsgPanel::ShowSignUp() {
    const TournamentSettingMsg& tournament = CurrentTournament();
    // Exactly one of the three buttons is shown: cancel for a team that has signed up, otherwise
    // the one with or without a cost.
    const bool signedUp = tournament.IsHaveApplyTeam, hasCost = !tournament.CostMsgStruct.IsFree();
    cancelApplyButton->SetActive(signedUp);
    applyHaveCostButton->SetActive(!signedUp && hasCost);
    applyNoCostButton->SetActive(!signedUp && !hasCost);
    applyCostNumText->SetText(std::to_string(tournament.CostMsgStruct.num));
    // Null for a free tournament and for a currency type that CurrencyOf doesn't know. The item
    // then stays null too, and the icon is hidden.
    const Currency* const currency = hasCost ? CurrencyOf(tournament.CostMsgStruct.type) : nullptr;
    const PropItemData* const item =
        currency ? PropItemDataMgr::Instance().GetPropItemById(currency->item) : nullptr;
    applyCostImage->SetActive(item != nullptr);
    if (item) applyCostImage->SetSpriteAsync(item->iconPath);
    applyNumText->SetText(
        LocalText("BattleTeam_TournamentApplyNumFormat", tournament.HaveApplyNum, tournament.UpperLimit));
    applyNumRoot->SetActive(tournament.CurrentSettingState() != SettingMsgState::BeforeApply);
    const auto date = [](DateTime time) { return DateText(time, "BattleTeam_TournamentGameDateFormat"); };
    // The names are bound in the order in which the date group declares its members, so reordering
    // those would silently swap the dates.
    const auto& [start, end, shownEnd] = tournament.ApplyDateGroup;
    dateLabel->SetText(
        LocalText("BattleTeam_ApplyDes",
                  LocalText("BattleTeam_TournamentGameDateCombineFormat", date(start), date(end))));
}

void LobbyBattleteamTournamentMsgPanel::ShowMatches() {
    const TournamentSettingMsg& tournament = CurrentTournament();
    // A signed-up team is out once the waiting time is past and it has neither an opponent nor a
    // room. With just one of the two, or while waiting, it still counts as playing. A team that
    // never signed up is neither out nor playing.
    const bool signedUp = tournament.IsHaveApplyTeam,
               isWaiting = tournament.CurrentSettingState() == SettingMsgState::DuringWaitingBegin,
               isOut = signedUp && !isWaiting && !tournament.OpponentVersus && !tournament.RoomInfo,
               isPlaying = signedUp && !isOut;
    // One of the two roots is visible, never both. A team that is out gets the same view as one
    // that didn't sign up, but with a label that says so.
    haveApplyRoot->SetActive(isPlaying);
    noApplyRoot->SetActive(!isPlaying);
    dateBgImage->SetActive(isWaiting || isOut);
    dateLabel->SetActive(isWaiting || isOut);
    dateLabel->SetText(
        LocalText(isOut ? "BattleTeam_TournamentOut" : "BattleTeam_TournamentGameWillComingAlertMsg"));
    SetGrey(*haveApplyRoomButton, !tournament.IsRoomOpen());
    // Only the table button in the visible root needs updating. The condition is the one that
    // OnTable tests, so a gray button is one that answers with a hint.
    SetGrey(isPlaying ? *haveApplyTableButton : *noApplyTableButton, !tournament.IsPunish);
    if (isPlaying && tournament.OpponentVersus) ShowNextMatch(*tournament.OpponentVersus);
}

// Needs a match, but not an opponent. Without data about the own team it falls back to medal 0 and
// an empty name, and a start time of 0 leaves the date empty.
void LobbyBattleteamTournamentMsgPanel::ShowNextMatch(const OpponentVersus& match) {
    opponentMessageRoot->SetActive(true);
    const BattleTeamBaseInfo* const ownTeam = Teams().TeamBaseInfo();
    ShowMedal(*selfMedal, ownTeam ? ownTeam->TeamMedal : 0);
    selfNameText->SetText(ownTeam ? ownTeam->TeamLName : "");
    stepStartTimeText->SetText(match.StartTime ? DateText(match.StartTime, "Battleteam_NextStepDateFormat")
                                               : "");
    nextStepText->SetText(StageName(match.Step));
    // The opponent's details and the status text take turns. The text tells a team that goes on
    // without an opponent from one whose opponent isn't known yet; another flag leaves it empty.
    opponentTeamMessageRoot->SetActive(match.NextOpponent.has_value());
    opponentStaText->SetActive(!match.NextOpponent);
    if (match.NextOpponent) {
        ShowMedal(*otherMedal, match.NextOpponent->Medal);
        otherNameText->SetText(match.NextOpponent->TeamLName);
    } else {
        opponentStaText->SetText(match.Flag == CpOpponentState::GoesOnWithout ? LocalText("LuckyTeam")
                                 : match.Flag == CpOpponentState::NotYetKnown
                                     ? LocalText("BattleTeam_Currrent_NoHaveOpponent")
                                     : "");
    }
}

void LobbyBattleteamTournamentMsgPanel::OnSigned() {
    // The answer may arrive after the state has moved on. Drawing the sign-up then would overwrite
    // the date label, which the other states use too.
    if (applyRoot->Active()) ShowSignUp();
}

// Second half of OnTable: the id comes with the event, so the panel shows the tournament that was
// asked for even if the current one has changed.
void LobbyBattleteamTournamentMsgPanel::OnTableReady(int tournament) {
    Core()->UI().Show("LobbyBattleTeamPromotedTablePanel", {tournamentId = tournament});
}

void LobbyBattleteamTournamentMsgPanel::OnScheduleReady(int tournament) {
    Core()->UI().Show("LobbyBattleTeamTournamentSchedulePanel", {tournamentId = tournament});
}

void LobbyBattleteamTournamentMsgPanel::OnReward() {
    Core()->UI().Show("LobbyBattleTeamTournamentRewardPanel");
}

void LobbyBattleteamTournamentMsgPanel::OnTable() {
    if (!CurrentTournament().IsPunish) return Window::Hint("BattleTeam_TournamentPromotedTableDataNotPunish");
    Raise(Event::LOBBYBATTLETEAM_REQPROMOTED_REQUEST, CurrentTournament().TournamentId);
}

void LobbyBattleteamTournamentMsgPanel::OnSchedule() {
    Raise(Event::LOBBYBATTLETEAM_REQSCHEDULE_REQUEST, CurrentTournament().TournamentId);
}

void LobbyBattleteamTournamentMsgPanel::OnRoom() {
    const auto& room = CurrentTournament().RoomInfo;
    // The gray button can still be tapped, so a missing room has to be caught here before its
    // fields are read.
    if (!room) return Window::Hint("BattleTeam_TournamentRoomNotOpen");
    MobaRoom::RoomHelper::EnterRoomInTurn(room->roomId, room->password, room->roomSid, room->roomType);
}

void LobbyBattleteamTournamentMsgPanel::OnLookOtherTeam() {
    const auto& match = CurrentTournament().OpponentVersus;
    if (match && match->NextOpponent)
        BattleTeamMsgMgr::SendQueryOtherBattleTeamDataToServer(match->NextOpponent->TeamId);
}

// Checks the conditions one by one and stops at the first that fails, so the player sees one
// reason at a time: the state, the player's role, the money, the number of members, their ranks,
// and the free places. The request is sent only after these have passed.
void LobbyBattleteamTournamentMsgPanel::OnApply() {
    const TournamentSettingMsg& tournament = CurrentTournament();
    const auto& cost = tournament.CostMsgStruct;
    const Currency* const currency = cost.IsFree() ? nullptr : CurrencyOf(cost.type);
    const PropItemData* const item =
        currency ? PropItemDataMgr::Instance().GetPropItemById(currency->item) : nullptr;
    const auto& members = BattleTeamMemberMgr::Instance().MemberList();
    // The required rank itself counts. With a requirement of 5, members at 4, 5 and 7 give 2,
    // which is too few if the tournament asks for 3.
    const auto ranked = std::ranges::count_if(
        members, [&](const TeamMemberMsg& member) { return member.rankLevel >= tournament.LadderLevReq; });
    if (tournament.CurrentSettingState() != SettingMsgState::DuringApply)
        return Window::Hint("BattleTeam_TournamentApplyNotOpen");
    if (Teams().Status() == TeamMemberStatus::Member)
        return Window::Hint("BattleTeam_OnlyCaptainCanApplyTournament");
    // Without a currency there is nothing to pay with, so the balance isn't tested. A balance
    // equal to the cost is enough.
    if (currency && currency->balance() < cost.num) {
        // Must match the place of diamonds in the table of CurrencyOf, counted from 1. A lack of
        // diamonds leads to the recharge window instead of a hint.
        constexpr int diamondType = 3;
        if (cost.type == diamondType) return Raise(LobbyEvent::SHOW_RechargePanel_WindowConfirm);
        if (item) Window::Hint(LocalText("Battleteam_DontHaveEnumMoneyToApplyTournament", item->Name()));
        return;
    }
    if (int(members.size()) < tournament.memberNumberLimit)
        return Window::Hint("Battleteam_MemberNoEnoughToApplyTournament");
    if (ranked < tournament.ladderMemberNumberLimit)
        return Window::Hint(
            LocalText("BattleTeam_MemberLadderNotEnoughtToApplyTournament",
                      UserRankNameIconDataMgr::Instance().GetRankNameForDesc(tournament.LadderLevReq)));
    if (tournament.HaveApplyNum >= tournament.UpperLimit)
        return Window::Hint("Battleteam_ApplyNumFullToApplyTournament");
    // The id is copied, as the player may answer the dialog after the current tournament has
    // changed. The callback is told the answer, so a no must be filtered out here.
    const auto signUp = [id = tournament.TournamentId](bool yes) {
        if (yes) BattleTeamMsgMgr::SignCompetition(id, SignFlag::SignUp);
    };
    // A free tournament has no item to name in the question, so the team is signed up at once.
    if (!item) return signUp(true);
    // The text is already translated and filled in, hence fromLanguage is false; OnCancel passes a
    // language key instead.
    Window::Confirm(LocalText("BattleTeam_ApplyTournamentComfirmMsg", cost.num, item->Name()),
                    {.okCallback = signUp, .fromLanguage = false});
}

void LobbyBattleteamTournamentMsgPanel::OnCancel() {
    if (Teams().Status() == TeamMemberStatus::Member)
        return Window::Hint("BattleTeam_OnlyCaptainCanCancelApplyTournament");
    Window::Confirm("BattleTeam_CancelApplyTournamentAlertMsg",
                    {.okCallback = [id = CurrentTournament().TournamentId](bool yes) {
                        if (yes) BattleTeamMsgMgr::SignCompetition(id, SignFlag::Withdraw);
                    }});
}

// ---- The schedule

void LobbyBattleTeamTournamentSchedulePanel::OnInit(UIPanel&) {
    // The rows get the member by reference. OnShow assigns to that same object, so the reference
    // remains valid when another tournament is shown.
    slider->BusinessBinder = [this] { return make<SliderBusiness>(settingMsg_); };
}

void LobbyBattleTeamTournamentSchedulePanel::OnShow() {
    settingMsg_ = Tournaments().GetOneTournamentSettingMsg(GetIntentValue(tournamentId));
    auto& stages = settingMsg_.ScheduleMsg;
    // Sorts the panel's own copy from the highest session type to the lowest, for example 8, 4, 2.
    // OnRefresh takes the next element as the next stage, so this has to be done before SetCount
    // makes the rows read it.
    std::ranges::sort(stages, std::greater(), &TournamentSessionDefineData::SessionType);
    slider->SetActive(!stages.empty());
    noScheduleAlertText->SetActive(stages.empty());
    slider->SetCount(int(stages.size()));
}

void LobbyBattleTeamTournamentSchedulePanel::SliderBusiness::OnInit(UIListItem& item) {
    BindControls(item);
    // Read once, before a refresh moves the text. Reading it in OnRefresh would pick up an offset
    // that may already be mirrored. The controls must be bound first.
    side_ = descRoot->UiRect().PositionUi().y;
}

void LobbyBattleTeamTournamentSchedulePanel::SliderBusiness::OnRefresh(int index) {
    const auto& stages = tournament_.ScheduleMsg;
    const auto stage = stages.begin() + index;
    const DateTime now = TournamentSettingMsgMgr::Now();
    // A stage runs until the next one starts, and the last until the end of the games, inclusive.
    // With starts at 10:00 and 12:00, the first runs at 11:59; at 12:00 it is the second alone.
    const bool last = stage + 1 == stages.end(),
               isRunning = stage->StartTime <= now && (last ? now <= tournament_.GamingDateGroup.EndDateTime
                                                            : now < (stage + 1)->StartTime);
    doingStateImage->SetActive(isRunning);
    waitStateImage->SetActive(!isRunning);
    // Alternates the text around the line: with a side of 40, row 0 is at 40 and row 1 at -40.
    // Working from side_ and not from the present position keeps repeated refreshes from flipping
    // it.
    descRoot->UiRect().SetPositionUi({descRoot->UiRect().PositionUi().x, index % 2 ? -side_ : side_});
    const auto* const row = Teams().GetSessionData(stage->SessionType);
    nameText->SetText(row ? Format("{0} ({1})", row->SpecialName(), row->FormatPattern()) : "");
    modeText->SetText(DateText(stage->StartTime, "BattleTeam_TournamentGameDateFormat"));
}

// ---- Announcements

void LobbyBattleTeamTournamentShowPanel::OnShow() {
    // Marked before the event is raised, so that listeners who look at the red point find the new
    // state.
    Tournaments().MarkNewSeen();
    Raise(Event::LOBBYBATTLETEAM_TOURNAMENTBROADCASTREDPOINT);
}

void LobbyBattleTeamTournamentShowPanel::OnJoin() {
    if (Teams().IsHaveBattleTeam()) return UIHelper::UISkip(tournamentJump);
    Window::Confirm("BattleTeam_PleaseJoinTeamFirstAlertMsg", {.okCallback = [](bool yes) {
                        // Checked after the player agrees, so the panel for joining a team opens
                        // only if MayHaveTeam also allows it.
                        if (yes && BattleTeamBusiness::MayHaveTeam())
                            UIHelper::ShowPanel("LobbyBattleTeamJoinPanel");
                    }});
}

void LobbyBattleTeamTournamentPopPanel::OnShow() {
    const auto& match = CurrentTournament().OpponentVersus;
    if (!match) return GameLogging::Error("Can't show the next match: there is no opponent");
    stepDateText->SetText(DateText(match->StartTime, "Battleteam_NextStepDateFormat"));
    stepTitleText->SetText(StageName(match->Step));
    const auto show = [](const std::optional<TournamentTeam>& team, UIImage& medal, UIText& name,
                         UIText& score) {
        // Leaves the controls as they are if the team is missing, so one unknown side doesn't
        // prevent the other from being shown.
        if (!team) return;
        ShowMedal(medal, team->Medal);
        name.SetText(team->TeamLName);
        score.SetText(std::to_string(team->Score));
    };
    show(match->NextOpponent, *otherMedal, *otherNameText, *otherScoreText);
    show(match->OneSelf, *selfMedal, *selfNameText, *selfScoreText);
    // A room that exists but is no longer open means that the match has begun. The text for this
    // is looked up with the answer code's number as its key.
    const bool hasBegun = CurrentTournament().RoomInfo && !CurrentTournament().IsRoomOpen();
    noteText->SetText(hasBegun ? LocalText(std::to_string(AnswerCode::MatchHasBegun))
                               : LocalText("UI.Cup.BeThere"));
}

void LobbyBattleTeamTournamentPopPanel::OnClose() {
    // The panel is closed first, and the lobby is told afterwards that it can go on with its
    // pop-ups.
    CloseUI();
    Raise(LobbyEvent::LOBBY_POP_READY);
}
}   // namespace GameUI
