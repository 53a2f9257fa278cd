#include "lobby/games/bet/bet_panels.h"
#include "base/fatal_define.h"
#include "base/game_time.h"
#include "base/string_helper.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_tools.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/games/bet/events.h"
#include "lobby/games/events.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/items/optional_reward.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/shop/tabs/look.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "net/recovery/events.h"
#include "platform/sdk/client_op_record_util.h"
#include "protocol/messages/bet_types.h"

namespace GameUI {
namespace Event = LobbyEvent;
using State = BetGameTeamGroup::State;
namespace {
BetGameDataMgr& Bets() { return BetGameDataMgr::Instance(); }
BetGameTableDataCache& Tables() { return BetGameTableDataCache::Instance(); }
std::string DateText(DateTime date, const char* pattern) { return date.ToString(LocalText(pattern)); }

std::string Period(const char* format, DateTime from, DateTime to) {
    return LocalText(format, DateText(from, "BetGameRecordDateFormat"),
                     DateText(to, "BetGameRecordDateFormat"));
}

void ShowOdds(UIText& text, float odds) {
    text.SetText(LocalText("BetGameLinesFormat", Format("{0:F2}", odds)));
    text.SetColor(odds >= 1 ? amissColor : wellColor);
}

void ShowReceived(const auto& rewards) {
    const std::vector<GetItemData> items = ItemHelper::CreateItems(rewards);
    if (!items.empty())
        Window::GetItemHint({.title = LocalText("WindowGetItem.Title.SussesGet"), .itemData = items});
}

void Scale(UIComponent& control, float scale) { control.UiRect().SetScale({scale, scale, 1}); }

// A gray button can still be tapped, and explains why it doesn't work.
void SetLit(UIButton& button, bool lit) {
    UITools::SetButtonGray(&button, !lit);
    button.SetInteractable(true);
}

void AskForLines(const std::vector<int>& matches) {
    TellLobby<&GameMsg::QueryBetGameGuessingByPlayingIdRequest::PlayingIds>(matches);
}

std::string StageOf(const BetGameTeamGroup& match) {
    const BetGameSessionData* const session = Tables().GetSessionData(match.SessionType);
    return session ? session->SessionDes() : "";
}
}   // namespace

// ---- The screen

void LobbyBetGamePanel::OnInit(UIPanel&) {
    if (const PropItemData* const token = PropItemDataMgr::Instance().Get(Tables().All().CostType))
        costTip->SetText(token->Name(), token->Description());
    betRecordList->GetCellSizeByIndex = [this](int index) {
        constexpr float width = 560, margin = 60;
        measureText->SetText(RecordsText(index));
        const float height = measureText->preferredHeight();
        measureText->SetText("");
        return Vector2{width, margin + height};
    };
}

void LobbyBetGamePanel::OnShow() {
    Listen<&This::OnStage>(Event::LOBBYDAILY_TITLEUPDATE);
    Listen<&This::ShowMoney>(Event::LOBBY_BETGAME_FOOTBALLNUM_UPDATE);
    Listen<&This::ShowMoney>(Event::LOBBY_BETGAME_BALLREFRESH);
    Listen<&This::OnState>(Event::LOBBY_BETGAME_STATE_CHANGE);
    Listen<&This::ShowRedPoints>(Event::LOBBY_BETGAME_REDPOINT_REFRESH);
    Listen<&This::ShowTitle>(Event::LOBBY_BETGAME_GUESSINGDATA_FULL);
    Listen<&This::AskForMatches>(Event::LOBBY_LOGIN_Reconnect);   // there may be other matches by now
    recordTabGroup->SelectRadio("DailyRecordTab");
    tabRoot->SelectRadio("DailyTab");
    OnDrawerMoved();
    ShowMoney();
    // The matches sent their stage before this panel listened.
    if (const auto matches = Bets().GetTeamGroupInTime(); stage_.empty() && !matches.empty())
        stage_ = StageOf(*matches.front());
    ShowTitle();
    ShowRedPoints();
    OnState();   // the bets may have ended while another page was open
}

// Requests new matches when the current ones have closed, and again on each new day while they are still
// closed.
void LobbyBetGamePanel::OnUpdate() {
    const std::int64_t now = Clocks::Lobby().Now();
    if (now < nextCheckAt_) return;
    nextCheckAt_ = now + 1000;
    const auto isOver = [](const BetGameTeamGroup* group) { return group->GetState() == State::Close; };
    const auto matches = Bets().GetTeamGroupInTime();
    const Closed closed{.day = ActivityHelper::Today(),
                        .matches = !matches.empty() && std::ranges::all_of(matches, isOver),
                        .champion = Bets().ChampionBet.PlayingId && isOver(&Bets().ChampionBet)};
    const Closed before = std::exchange(closed_, closed);
    const auto closes = [&](bool Closed::* part) {
        return closed.*part && !(before.*part && before.day == closed.day);
    };
    if (before.day && (closes(&Closed::matches) || closes(&Closed::champion))) AskForMatches();
}

void LobbyBetGamePanel::AskForMatches() { TellLobby(GameMsg::QueryBetGameGuessingRequest()); }

void LobbyBetGamePanel::ShowMoney() {
    numberText->SetText(LocalText("BetGameBallNumFormat", Bets().HaveMoney));
}

bool LobbyBetGamePanel::IsChampion(const UIRadioGroup& tabs, std::string_view key) const {
    const UIRadio* const chosen = tabs.SelectedRadio();
    return chosen && chosen->Key == key;
}

void LobbyBetGamePanel::ShowTitle() {
    const bool isChampionTab = IsChampion(*tabRoot, "ChampionTab");
    gameSessionTitleText->SetText(isChampionTab ? LocalText("BetGameChampionTitle")
                                                : LocalText("BetGameDailyTitle", stage_));
    betDateText->SetText(isChampionTab
                             ? Period("BetGameChampionBetDateTimeFormat", Bets().ChampionBet.OpenDateTime,
                                      Bets().ChampionBet.CloseDateTime)
                             : Period("BetGameDailyBetDateTimeFormat", Bets().DailyBet.OpenDateTime,
                                      Bets().DailyBet.CloseDateTime));
}

void LobbyBetGamePanel::OnStage(const std::string& stage) {
    stage_ = stage;
    ShowTitle();
}

void LobbyBetGamePanel::ShowRedPoints() {
    using enum RedPointType;
    const auto lit = [](RedPointType type) { return RedPointMgr::Instance().GetRedTypeState(type); };
    openTaskRedPoint->SetActive(lit(BetGameTask));
    openShopRedPoint->SetActive(lit(BetGameShop));
    recordRedPoint->SetActive(lit(BetGameRecord));
    dailyRecordRedPoint->SetActive(lit(BetGameDailyRecord));
    championRecordRedPoint->SetActive(lit(BetGameChampionRecord));
}

void LobbyBetGamePanel::OnState() {
    if (Bets().ActiveState != BetGameDataMgr::Close) return;
    Window::Hint("BetGameActiveOver");
    for (const char* const panel :
         {"LobbyBetOpearationPanel", "LobbyBetExchangeShopPanel", "LobbyBetGameTaskPanel"})
        if (Core()->UI().IsShow(panel)) Core()->UI().Hide(panel);
    BackUI();
}

void LobbyBetGamePanel::OnRules() {
    Core()->UI().Show("LobbyRuleDesPanel", {ruleType = ERuleType::BetGameRule});
}

void LobbyBetGamePanel::OnTasks() { Core()->UI().Show("LobbyBetGameTaskPanel"); }
void LobbyBetGamePanel::OnShop() { Core()->UI().Show("LobbyBetExchangeShopPanel"); }

void LobbyBetGamePanel::OnBuy() {
    constexpr int buyTokensSkipId = 3141;
    UIHelper::UISkip(buyTokensSkipId);
}

const BetGameRecordCache::Days& LobbyBetGamePanel::Days() const {
    const BetGameRecordCache& records = Bets().RecordCache;
    return IsChampion(*recordTabGroup, "ChaimpionRecordTab") ? records.champion : records.daily;
}

void LobbyBetGamePanel::OnSwitch() {
    constexpr int moveDurationMs = 500;
    const bool open = recordsCheckBox->isOn();
    if (open) OnDrawerMoved();
    if (auto* const drawer = recordRoot->GetTool<UAComponent>()) drawer->Play(open ? 1.f : -1.f);
    recordsCheckBox->SetInteractable(false);
    Core()->Timer().AddTimer(moveDurationMs, whileShown.bind<&This::OnDrawerMoved>(this));
    if (open) ShowRecords();
}

void LobbyBetGamePanel::OnDrawerMoved() {
    recordsCheckBox->SetInteractable(true);
    recordRoot->SetActive(recordsCheckBox->isOn());
    maskButton->SetActive(recordsCheckBox->isOn());
}

void LobbyBetGamePanel::ShowRecords() {
    if (!recordsCheckBox->isOn()) return;
    if (IsChampion(*recordTabGroup, "ChaimpionRecordTab"))
        Bets().RecordCache.ChampionNew = false;
    else
        Bets().RecordCache.DailyNew = false;
    betRecordList->Show(Days());
    Raise(Event::LOBBY_BETGAME_REDPOINT_REFRESH);
}

std::string LobbyBetGamePanel::RecordsText(int index) const {
    std::string lines;
    if (index < int(Days().size()))
        for (const BetRecord& record : std::next(Days().begin(), index)->second)
            lines += (lines.empty() ? "" : "\n") + record.CreateOneStrRecord();
    return lines;
}

void LobbyBetGamePanel::RecordListBusiness::OnRefresh() {
    if (Index() >= int(panel_.Days().size())) return;
    const DateTime day = std::next(panel_.Days().begin(), Index())->first;
    dateTitleText->SetText(
        LocalText("BetGameRecordDateTitleFormat", DateText(day, "BetGameRecordDateFormat")));
    messageContentText->SetText(panel_.RecordsText(Index()));
}

// ---- An outcome

bool BetOutcomeView::Show(const BetGameTeamGroup& group, const BetGameTeamMsg* outcome, bool open) const {
    button->SetActive(outcome != nullptr);
    linesText->SetActive(outcome != nullptr);
    stakedText->SetActive(false);
    if (!outcome) return false;
    ShowOdds(*linesText, outcome->Lines);
    const BetSituation& situation = Bets().Situation(group.PlayingId, outcome->TeamId);
    stakedText->SetActive(situation.BetNum > 0);
    stakedText->SetText(LocalText("BetGameBetNumFormat", situation.BetNum));
    SetLit(*button, open && !outcome->isOut);
    const BetGameTeamData* const team = Tables().GetTeamData(outcome->TeamId);
    flag->SetActive(team != nullptr);
    whoText->SetText(outcome->TeamId == BetOutcome::Draw ? LocalText("BetGameEqual")
                     : team                              ? LocalText("BetGameWhoWinFormat", team->TeamName())
                                                         : "");
    if (!team) return true;
    nameText->SetText(team->TeamName());
    flag->SetSpriteAsync(team->teamFlag);
    return true;
}

static void OpenBet(CoreUtil& core, const BetGameTeamGroup& group, int team) {
    core.UI().Show("LobbyBetOpearationPanel", {betMatchId = group.PlayingId, betTeamId = team});
}

// ---- The matches

void LobbyBetGameTeamGroupPanel::OnShow() {
    Listen<&This::Refresh>(Event::LOBBY_DAILY_LINEUPDATE);
    Listen<&This::Refresh>(Event::LOBBY_BETGAME_REFRESHLIST);
    Listen<&This::ShowMatches>(Event::LOBBY_BETGAME_GUESSINGDATA_FULL);
    ShowMatches();
}

void LobbyBetGameTeamGroupPanel::ShowMatches() {
    matches_.clear();
    std::vector<int> open;
    for (const BetGameTeamGroup* const match : Bets().GetTeamGroupInTime()) {
        matches_.push_back(match->PlayingId);
        if (match->GetState() == State::Open) open.push_back(match->PlayingId);
    }
    teamGroupList->Show(matches_);
    groupPageScroll->SetPageCount(int(matches_.size()));
    page_ = std::clamp(groupPageScroll->GetPageNum(), 0, std::max(int(matches_.size()) - 1, 0));
    Refresh();
    ShowPage();
    if (!matches_.empty()) AskForLines(open);
}

void LobbyBetGameTeamGroupPanel::Refresh() { teamGroupList->RefreshAll(); }

void LobbyBetGameTeamGroupPanel::OnUpdate() {   // swiping also turns pages
    if (matches_.empty() || groupPageScroll->GetPageNum() == page_) return;
    page_ = std::clamp(groupPageScroll->GetPageNum(), 0, int(matches_.size()) - 1);
    ShowPage();
}

void LobbyBetGameTeamGroupPanel::ShowPage() {
    const int count = int(matches_.size());
    for (UIButton* const arrow : {leftGroupButton.get(), rightGroupButton.get()}) arrow->SetActive(count > 1);
    SetLit(*leftGroupButton, page_ > 0);
    SetLit(*rightGroupButton, page_ + 1 < count);
    const BetGameTeamGroup* const match = count ? Bets().GetGroup(matches_[page_]) : nullptr;
    sessionMessageText->SetActive(match != nullptr);
    betEndTimeText->SetActive(match != nullptr);
    if (!match) return;
    const std::string stage = StageOf(*match);
    sessionMessageText->SetText(LocalText("BetGameGroupGameDesFormat",
                                          DateText(match->GameStartDateTime, "BetGameMDDateFormat"), stage));
    betEndTimeText->SetText(LocalText("BetGameDailyFinishMsgFormat",
                                      DateText(match->CloseDateTime, "BetGameFullDateTimeFormat")));
    Raise(Event::LOBBYDAILY_TITLEUPDATE, stage);
}

void LobbyBetGameTeamGroupPanel::Turn(int step) {
    const int page = page_ + step;
    if (page < 0 || page >= int(matches_.size())) return Window::Hint("BetGroupNoMore");
    groupPageScroll->SetCurrentPage(page);
}

void LobbyBetGameTeamGroupPanel::MatchRow::OnInit() {
    for (const BetOutcomeView* const view : {&blue, &red, &equal})
        view->button->onClick.Add(bind<&MatchRow::OnBet>(this));
}

void LobbyBetGameTeamGroupPanel::MatchRow::OnRefresh() {
    const auto id = Entry(panel_.matches_);
    BetGameTeamGroup* const match = id ? Bets().GetGroup(*id) : nullptr;
    if (!match) return;
    const bool open = match->GetState() == State::Open;
    blue.Show(*match, match->Side(0), open);
    red.Show(*match, match->Side(1), open);
    equal.Show(*match, match->GetTeam(BetOutcome::Draw), open);
}

void LobbyBetGameTeamGroupPanel::MatchRow::OnBet(UIButton& button) {
    BetGameTeamGroup* const match = Bets().GetGroup(*Entry(panel_.matches_));
    if (!match) return;
    switch (match->GetState()) {
    case State::NotOpen: return Window::Hint("BetGameDailyBetDateOfOneGroupNotOpenAlertMsg");
    case State::Close: return Window::Hint("BetGameDailyBetDataOfOneGroupCloseAlertMsg");
    case State::Open: break;
    }
    const BetGameTeamMsg* const team = &button == blue.button.get()  ? match->Side(0)
                                       : &button == red.button.get() ? match->Side(1)
                                                                     : match->GetTeam(BetOutcome::Draw);
    if (team) OpenBet(*Core(), *match, team->TeamId);
}

// ---- The champion

void LobbyBetGameChampionBetPanel::OnShow() {
    Listen<&This::Refresh>(Event::LOBBY_CHAMPION_LINEUPDATE);
    Listen<&This::Refresh>(Event::LOBBY_BETGAME_REFRESHLIST);
    Listen<&This::ShowChampion>(Event::LOBBY_BETGAME_GUESSINGDATA_FULL);
    ShowChampion();
}

void LobbyBetGameChampionBetPanel::ShowChampion() {
    endDateDescText->SetText(
        LocalText("BetGameChampionBetEndDateDesFormat",
                  DateText(Bets().ChampionBet.CloseDateTime, "BetGameFullDateTimeFormat")));
    AskForLines({Bets().ChampionBet.PlayingId});
}

void LobbyBetGameChampionBetPanel::Refresh() {
    teams_ = Bets().ChampionBet.teams;
    std::ranges::sort(teams_, {}, [](const BetGameTeamMsg& team) {
        return std::tuple(team.isOut, team.Lines, -team.TeamId);
    });
    state_ = Bets().ChampionBet.GetState();
    contentList->Show(teams_);
}

void LobbyBetGameChampionBetPanel::OnUpdate() {
    if (!teams_.empty() && Bets().ChampionBet.GetState() != state_) Refresh();
}

void LobbyBetGameChampionBetPanel::TeamRow::OnInit() {
    team.button->onClick.Add(bind<&TeamRow::OnBet>(this));
}

void LobbyBetGameChampionBetPanel::TeamRow::OnRefresh() {
    constexpr int favouriteCount = 2;
    const auto shown = Entry(panel_.teams_);
    if (!shown) return;
    hotTag->SetActive(Index() < favouriteCount);
    team.Show(Bets().ChampionBet, shown.get(), panel_.state_ == State::Open);
}

void LobbyBetGameChampionBetPanel::TeamRow::OnBet() {
    const auto chosen = Entry(panel_.teams_);
    if (!chosen) return;
    const State state = Bets().ChampionBet.GetState();
    if (state == State::NotOpen) return Window::Hint("BetGameChampionDateNotOpenAlertMsg");
    if (state == State::Close) return Window::Hint("BetGameChampionDateCloseAlertMsg");
    if (chosen->isOut) return Window::Hint("BetGameChampionTeamOut");
    OpenBet(*Core(), Bets().ChampionBet, chosen->TeamId);
}

// ---- A bet

void LobbyBetOpearationPanel::OnInit(UIPanel&) {
    for (const auto& stake : stakes) stake->onClick.Add(bind<&This::OnStake>(this));
}

void LobbyBetOpearationPanel::OnShow() {
    Listen<&This::OnLines>(Event::LOBBYBETGAME_NewLineResponse);
    Listen<&This::OnSuccess>(Event::LOBBYBETGAME_BETSUCCESS);
    Listen<&This::OnNoLines>(Event::LOBBY_MESSAGE_RECV_TIMEOUT);
    playingId_ = GetIntentValue(betMatchId);
    teamId_ = GetIntentValue(betTeamId);
    ballNumberText->SetText(LocalText("BetGameBallNumFormat", Bets().HaveMoney));
    const BetGameTeamData* const team = Tables().GetTeamData(teamId_);
    teamNameText->SetText(teamId_ == BetOutcome::Draw ? LocalText("BetGameEqual")
                          : team                      ? team->TeamName()
                                                      : "");
    teamEqualFlag->SetActive(teamId_ == BetOutcome::Draw);
    teamFlag->SetActive(team != nullptr);
    if (team) teamFlag->SetSpriteAsync(team->teamFlag);
    BetGameTeamGroup* const group = Bets().GetGroup(playingId_);
    const BetGameTeamMsg* const outcome = group ? group->GetTeam(teamId_) : nullptr;
    tooLateHint_ = group == &Bets().ChampionBet ? "BetGameChampionDateCloseAlertMsg"
                                                : "BetGameDailyBetDataOfOneGroupCloseAlertMsg";
    const bool isRed = outcome && group != &Bets().ChampionBet && outcome == group->Side(1);
    redBg->SetActive(isRed && team);
    blueBg->SetActive(!isRed && team);
    ShowLines(outcome ? outcome->Lines : 0);
    const std::vector<int>& amounts = Tables().All().CostLevel;
    for (std::size_t i = 0; i < stakes.size(); ++i) {
        stakes[i]->SetActive(i < amounts.size());
        if (i >= amounts.size()) continue;
        prices[i]->SetText(std::to_string(amounts[i]));
        SetLit(*stakes[i], Bets().HaveMoney >= amounts[i]);
    }
}

void LobbyBetOpearationPanel::ShowLines(float odds) {
    lines_ = odds;
    ShowOdds(*teamLinesText, odds);
}

void LobbyBetOpearationPanel::OnStake(UIButton& button) {
    if (pendingStake_) return;   // one bet at a time
    const std::vector<int>& amounts = Tables().All().CostLevel;
    const auto place = std::size_t(
        std::ranges::find(stakes, &button, [](const auto& stake) { return stake.get(); }) - stakes.begin());
    if (place >= amounts.size()) return;
    if (const auto* const group = Bets().GetGroup(playingId_); !group || group->GetState() == State::Close) {
        CloseUI();   // the panel was left open past the deadline
        return Window::Hint(tooLateHint_);
    }
    if (Bets().HaveMoney < amounts[place]) return Window::Hint("BetGameNotEnoughBallToBet");
    if (Bets().Situation(playingId_, teamId_).BetTimes >= Tables().All().BetTimesLimit)
        return Window::Hint("BetGameBetTimesOut");
    if (AskLobby<&GameMsg::QueryOneTeamLinesRequest::PlayingId, &GameMsg::QueryOneTeamLinesRequest::TeamId>(
            playingId_, teamId_))
        pendingStake_ = amounts[place];
}

void LobbyBetOpearationPanel::OnLines(const GameMsg::QueryOneTeamLinesResponse& answer) {
    constexpr int timeoutSeconds = 60;
    if (answer.Code != 0) pendingStake_ = 0;
    if (!pendingStake_ || answer.PlayingId != playingId_ || answer.TeamId != teamId_) return;
    const float now = BetGameDataMgr::FixedLines(answer.Odds);
    const bool oddsChanged = std::abs(now - lines_) > 0.000001f;
    ShowLines(now);
    if (!oddsChanged) return Send();
    unconfirmedStake_ = std::exchange(pendingStake_, 0);   // in case there is no answer
    Window::Confirm(
        LocalText("BetGameBetLinesDiffAlertMsg", Format("{0:F2}", now)),
        {.okCallback = bind<&This::OnAgreed>(this), .timeout = timeoutSeconds, .defaultConfirm = false});
}

void LobbyBetOpearationPanel::OnNoLines(int request) {
    if (request == GameMsg::ELobbyMsgProto::QueryBetGameOneTeamLines) pendingStake_ = 0;
}

void LobbyBetOpearationPanel::OnAgreed(bool agreed) {
    pendingStake_ = std::exchange(unconfirmedStake_, 0);
    if (agreed) return Send();
    pendingStake_ = 0;
    Raise(Event::LOBBY_BETGAME_REFRESHLIST);
}

void LobbyBetOpearationPanel::Send() {
    if (!pendingStake_) return;   // the panel was closed meanwhile
    GameMsg::BetOperationRequest request;
    request.Type =
        playingId_ == Bets().ChampionBet.PlayingId ? BetRecordType::OnChampion : BetRecordType::OnMatch;
    request.PlayingId = playingId_;
    request.Guessing = teamId_;
    request.Jeton = std::exchange(pendingStake_, 0);
    AskLobbyInTurn(request);
}

void LobbyBetOpearationPanel::OnSuccess() {
    // It may be an earlier bet on something else.
    const auto bet = AnsweredRequest<GameMsg::BetOperationRequest>();
    const bool isOtherBet = bet && (bet->PlayingId != playingId_ || bet->Guessing != teamId_);
    AskForLines({isOtherBet ? bet->PlayingId : playingId_});   // the bet has changed them
    if (!isOtherBet) CloseUI();
}

// ---- Tasks

void LobbyBetGameTaskPanel::OnShow() {
    Listen<&This::OnReward>(Event::LOBBY_BETGAME_TASKREWARD);
    Listen<&This::Refresh>(Event::LOBBY_BETGAME_TASKUPDATE);
    Refresh();
}

void LobbyBetGameTaskPanel::Refresh() {
    tasks_ = Bets().TaskDataCache.Sorted();
    contentList->Show(tasks_);
}

void LobbyBetGameTaskPanel::OnReward(const GameMsg::RewardBetGameTaskResponse& answer) {
    ShowReceived(answer.Rewards);
}

void LobbyBetGameTaskPanel::TaskRow::OnRefresh() {
    using TaskState = BetGameTaskCache::TaskState;
    const auto shown = Entry(panel_.tasks_);
    const int id = shown ? *shown : 0;
    task_ = Tables().GetTaskData(id);
    iconImage->SetActive(task_ != nullptr);
    if (!task_)
        return GameLogging::Fatal(FatalDefine::LobbyBetGameTaskPanelNullException,
                                  "Task {1} (index {0}) is missing from the bet task table", Index(), id);
    const auto progress = Bets().TaskDataCache.Get(id);
    iconImage->SetSpriteAsync(task_->taskIcon);
    text1->SetText(
        StringHelper::Format(LocalTextOr(task_->taskName), progress.CurrentNum, task_->finishCondition));
    text2->SetText(LocalTextOr(task_->taskDes));
    rewardNumText->SetText(LocalTextOr(task_->rewardNum));
    const PropItemData* const reward = PropItemDataMgr::Instance().Get(task_->rewardItem);
    rewardIcon->SetActive(reward != nullptr);
    if (reward) {
        rewardIcon->SetSpriteAsync(reward->iconPath);
        Scale(*rewardIcon, task_->rewardShowScale);
    } else {
        GameLogging::Fatal(FatalDefine::SpriteNull,
                           "Item {1}, the reward at index {0}, is missing from the item table", Index(),
                           task_->rewardItem);
    }
    getButton->SetActive(progress.State == TaskState::CanGot);
    startButton->SetActive(progress.State == TaskState::InDoing && task_->skipId);
    overImage->SetActive(progress.State == TaskState::HaveGot);
}

void LobbyBetGameTaskPanel::TaskRow::OnStart() {
    if (task_) UIHelper::UISkip(task_->skipId);
}

void LobbyBetGameTaskPanel::TaskRow::OnGet() {
    if (!task_) return;
    AskLobbyInTurn<&GameMsg::RewardBetGameTaskRequest::Id>(task_->taskId);
}

// ---- The shop

static GoodsTypeData GoodsReceived(const BetGameExchangeShopData& goods) {
    constexpr ShopItemType kinds[] = {ShopItemType::None, ShopItemType::Skin, ShopItemType::Hero,
                                      ShopItemType::Prop, ShopItemType::Rune};
    const auto kind = std::size_t(goods.exchangeGotType);
    return GoodsTypeHelp::GetGoodsTypeData(kind < std::size(kinds) ? kinds[kind] : ShopItemType::None,
                                           goods.exchangeGotItem);
}

static void Exchange(const BetGameExchangeShopData& goods) {
    AskLobbyInTurn<&GameMsg::RewardExchangeShopGoodsRequest::ItemId,
                   &GameMsg::RewardExchangeShopGoodsRequest::Num>(goods.exchangeId, 1);
}

void LobbyBetExchangeShopPanel::OnShow() {
    Listen<&This::OnReward>(Event::LOBBY_BETGAME_REWARDSHOPGOODS);
    Listen<&This::ShowSpecialGoods>(Event::LOBBY_BETGAME_REFRESHSHOP_SPECIAL);
    Listen<&This::ShowNormalGoods>(Event::LOBBY_BETGAME_REFRESHSHOP_NORMAL);
    Listen<&This::ShowNormalGoods>(Event::LOBBY_BETGAME_REFRESHSHOP_NORMALALERTSTATE);
    goods_ = Bets().ExchangeShop.NormalExchangeGoods();
    ShowSpecialGoods();
    ShowNormalGoods();
    dateTimeText->SetText(
        Period("BetGameExchageDateFormat", Bets().ActiveOpenDateTime, Bets().ActiveCloseDateTime));
    MarkSeen();
}

void LobbyBetExchangeShopPanel::MarkSeen() {
    if (std::exchange(Bets().ExchangeShop.hasUnseenChanges, false))
        Raise(Event::LOBBY_BETGAME_REDPOINT_REFRESH);
}

void LobbyBetExchangeShopPanel::ShowSpecialGoods() {
    const BetGameExchangeShopData* const goods = BetGameExchangeShop::Special();
    const GoodsState state = goods ? Bets().ExchangeShop.StateOf(*goods) : GoodsState::WaitGot;
    const bool isOwned = state == GoodsState::HaveGot;
    specialExchangeButton->SetActive(!isOwned);
    specialPriceText->SetActive(!isOwned);
    haveText->SetActive(isOwned);
    SetLit(*specialExchangeButton, state == GoodsState::CanGot);
    if (!goods) return;
    specialPriceText->SetText(std::to_string(goods->exchangeCostItemNum));
    Scale(*specialRewardImage, goods->exchangeGotShowScale);
    const SkinItemData* const skin = goods->exchangeGotType == BetGameShopExchangeGoodsType::Skin
                                         ? SkinItemDataMgr::Instance().GetSkinItemData(goods->exchangeGotItem)
                                         : nullptr;
    specialTag->SetActive(false);
    SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(
        *specialTag, skin, specialRewardImage->UiRect().Size(),
        SkinItemTagPosRatiodataMgr::LobbyShopPanelSkin, !isOwned);
    const HeroItemData* const hero =
        HeroItemDataMgr::Instance().GetHeroItemData(skin ? skin->heroID : goods->exchangeGotItem);
    if (!hero) return;
    specialRewardImage->SetTextureAsync(skin ? skin->skinCardPath : hero->heroCardPath);
    specialRewardText1->SetText(
        skin ? LocalText("BetGameShopSpecialRewardNameFormat", hero->Name(), skin->Name()) : hero->Name());
}

void LobbyBetExchangeShopPanel::ShowNormalGoods() { listContent->Show(goods_); }

void LobbyBetExchangeShopPanel::OnSpecial() {
    const BetGameExchangeShopData* const goods = BetGameExchangeShop::Special();
    if (!goods) return;
    if (Bets().ExchangeShop.StateOf(*goods) != GoodsState::CanGot)
        return Window::Hint("BetGameShopNotEnoughMoney");
    Window::Confirm(
        LocalText("BetGameExchangeAlertMsg", goods->exchangeCostItemNum, specialRewardText1->text()),
        {.okCallback = bind<&This::OnAgreed>(this)});
}

void LobbyBetExchangeShopPanel::OnAgreed(bool agreed) {
    if (const BetGameExchangeShopData* const goods = BetGameExchangeShop::Special(); goods && agreed)
        Exchange(*goods);
}

void LobbyBetExchangeShopPanel::OnLook() {
    const BetGameExchangeShopData* const goods = BetGameExchangeShop::Special();
    if (!goods) return;
    const bool isHero = goods->exchangeGotType == BetGameShopExchangeGoodsType::Hero;
    const SkinItemData* const skin =
        isHero ? nullptr : SkinItemDataMgr::Instance().GetSkinItemData(goods->exchangeGotItem);
    if (!isHero && !skin) return;
    ClientOpRecordUtil::Instance().RecordBrowseOperation(
        unsigned(UserInfoManager::Instance().Level.Value()),
        unsigned(isHero ? GoodsType::Hero : GoodsType::Skin),
        unsigned(skin ? skin->heroID : goods->exchangeGotItem));
    Look::Open(isHero ? ShopItemType::Hero : ShopItemType::Skin, goods->exchangeGotItem);
}

void LobbyBetExchangeShopPanel::OnReward(const GameMsg::RewardExchangeShopGoodsResponse& answer) {
    const BetGameExchangeShopData* const special = BetGameExchangeShop::Special();
    if (!answer.Rewards.empty() && special && answer.Rewards[0].Data == special->exchangeGotItem &&
        special->exchangeGotType == BetGameShopExchangeGoodsType::Skin)
        return Window::GetHeroSkinHint(special->exchangeGotItem);
    ShowReceived(answer.Rewards);
}

void LobbyBetExchangeShopPanel::GoodsRow::OnRefresh() {
    goods_ = Entry(panel_.goods_).get();
    if (!goods_) return;
    const BetGameExchangeShop& shop = Bets().ExchangeShop;
    const int money = Bets().HaveMoney, price = goods_->exchangeCostItemNum;
    if (const PropItemData* const cost =
            PropItemDataMgr::Instance().GetPropItemById(goods_->exchangeCostItem)) {
        fromWhatImage->SetSpriteAsync(cost->iconPath);
        Scale(*fromWhatImage, goods_->exchangeCostShowScale);
        fromTip->SetText(cost->Name(), cost->Description());
    }
    const GoodsTypeData reward = GoodsReceived(*goods_);
    toWhatImage->SetSpriteAsync(reward.iconPath);
    Scale(*toWhatImage, goods_->exchangeGotShowScale);
    toTip->SetText(reward.name, reward.des);
    costNumText->SetText(
        Format(money < price ? "<color=#ff7361ff>{0}</color>/{1}" : "{0}/{1}", money, price));
    rewardNumText->SetText(std::to_string(goods_->exchangeGotItemNum));
    const auto found = shop.goods.find(goods_->exchangeId);
    const auto goods = found == shop.goods.end() ? BetGameExchangeShop::ExchangeGoods() : found->second;
    timesText->SetActive(goods_->exchangeTimesLimit != -1);
    timesText->SetText(
        LocalText("BetGameExchangeLeftTimes", goods.ExchangeTimes, goods_->exchangeTimesLimit));
    selectCheckBox->Set(goods.ShowAlertSwitch, false);
    SetLit(*rewardButton, shop.StateOf(*goods_) == GoodsState::CanGot);
}

void LobbyBetExchangeShopPanel::GoodsRow::OnAlert() {
    if (!goods_) return;
    AskLobbyInTurn<&GameMsg::SetExchangeShopItemStateRequest::ItemId,
                   &GameMsg::SetExchangeShopItemStateRequest::Flag>(goods_->exchangeId,
                                                                    selectCheckBox->isOn());
}

void LobbyBetExchangeShopPanel::GoodsRow::OnExchange() {
    if (!goods_) return;
    switch (Bets().ExchangeShop.StateOf(*goods_)) {
    case GoodsState::TimeExhaust: return Window::Hint("BetGameShopExchangeTimeOver");
    case GoodsState::CanGot: return Exchange(*goods_);
    default: return Window::Hint("BetGameShopNotEnoughMoney");
    }
}
}   // namespace GameUI
