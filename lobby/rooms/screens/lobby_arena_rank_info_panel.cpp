/*
 * Drives the entry page for ranked games. While the page is shown, changes in the player's data,
 * the opening times and several events lead to Refresh, which first decides between the buttons
 * and an unmet requirement and then draws the rank. The three Mode objects carry the state from
 * that refresh to the later tap, where MayPlay reads it before a room is created or entered.
 * Rewards and the new season notice follow their own events.
 */
#include "lobby/rooms/screens/lobby_arena_rank_info_panel.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/top_bar.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/prop_status.h"
#include "lobby/main/room_entry.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/rooms/screens/lobby_arena_rank_room_panel.h"
#include "lobby/seasons/events.h"
#include "lobby/seasons/ladder_seasons.h"
#include "lobby/seasons/new_season.h"
#include "lobby/select/draft/lobby_bp_helper.h"

namespace GameUI {
using namespace MobaRoom;

namespace {
constexpr int faultCode = FatalDefine::LobbyArenaRankInfoPanelNullException;
UserInfoManager& User() { return UserInfoManager::Instance(); }

// A missing config gives 0. A minimum such as BPHeroCount is then met by any number of heroes, so
// no condition text appears for it.
int Limit(ERankConfigType type) {
    const RankConfig* const config = UserRankNameIconDataMgr::Instance().GetRankConfig();
    return config ? config->GetIntParam(type) : 0;
}
}   // namespace

void LobbyArenaRankInfoPanel::OnInit(UIPanel& panel) {
    // Hidden until OnRankScore finds out whether BP mode is enabled.
    for (const auto& label : bpLabels) label->SetActive(false);
    // The order matters to OnQueryRewardInfo: index 0 belongs to the current reward and index 1 to
    // the season's.
    for (std::size_t i = 0; i < 2; ++i) {
        rewards_[i] = make<LobbyArenaRankRewardIndex>();
        (i ? seasonArenaRankReward : currentArenaRankReward)->SetBusiness(rewards_[i]);
    }
    UINavigation::AddTo(panel, "Title.RankRoom", bind<&This::OnClickExitRoom>(this));
    // Without a limitTip this mode has no score limit, so its limit of 0 is never compared with
    // the score. The other two read their limits once, here.
    single_ = {User().SingleRankOpenData};
    double_ = {User().RankOpenData, MATCH_STATE_NORMAL, Limit(ERankConfigType::RankDoubleLadderScoreLimit),
               "LimitedOpen.DoubleRankScoreTip"};
    five_ = {User().fiveRankDate, MATCH_STATE_NORMAL, Limit(ERankConfigType::RankFiveTeamLadderScoreLimit),
             "LimitedOpen.RankScoreTip"};
}

void LobbyArenaRankInfoPanel::OnStart() {
    ShowSub("LobbySeasonsInfoPanel", "SeasonsPanel");
    ShowLadderRules(*ruleText, *ruleContentText, faultCode);
}

void LobbyArenaRankInfoPanel::OnShow() {
    rulePanel->SetActive(false);
    AskForKingRank();
    Listen<&This::OnQueryRewardInfo>(LobbyEvent::LOBBY_QUERY_LADDER_REWARDINFO);
    Listen<&This::OnQueryRewardInfo>(LobbyEvent::LOBBY_LADDER_REWARDINFO_UPDATE);
    Listen<&This::Refresh>(LobbyEvent::UPDATE_HERO_UPSERT_VIEW);
    Listen<&This::OnEnterRankRoom>(LobbyEvent::ROOM_ENTER_RANKROOM);
    Listen<&This::OnRefreshKingRank>(LobbyEvent::LOBBY_RANKLIST_GET_KINGRANK);
    Listen<&This::OnRefreshShowNewseason>(NewSeasonEvent::REFRESH_SHOW_NEWSEASON);
    Core()->Timer().AddTimer(1000, whileShown.bind<&This::OnCheckTimer>(this), true);
    // Makes the first check at once instead of leaving it to the timer.
    OnCheckTimer();
    for (const Mode* const mode : {&single_, &double_, &five_})
        mode->open->AddListener(whileShown.bind<&This::Refresh>(this));
    for (auto* const value : {&User().Level, &User().Reputation, &User().freezeLadderScore})
        value->AddListener(whileShown.bind<&This::Refresh>(this));
    // Comes after the listeners because it also raises the request for the reward info; an answer
    // that arrived before OnQueryRewardInfo was listening would be missed.
    OnRefreshShowNewseason();
    // The score has its own handler, which updates the BP labels and condition and then calls
    // Refresh itself. That is why it isn't among the values bound to Refresh above.
    User().RankScore.AddListener(whileShown.bind<&This::OnRankScore>(this));
}

void LobbyArenaRankInfoPanel::OnCheckTimer() {
    for (const Mode* const mode : {&single_, &double_, &five_}) mode->open->StartCheckTimer();
}

void LobbyArenaRankInfoPanel::Refresh() {
    OpenRankConditionTips();
    RefreshRankInfo();
}

// ---- Requirements

LobbyArenaRankInfoPanel::MatchState LobbyArenaRankInfoPanel::MatchStateOf(const ModuleOpenData& open) {
    // Until the server has answered, a mode counts as open, so its button isn't hidden or greyed
    // for want of data.
    if (!open.IsMsgResponse() || open.IsOpen()) return MATCH_STATE_NORMAL;
    if (open.GetDayPartCount() == 0) return MATCH_ClOSE;
    // The two date limits keep the button visible but grey, and a tap then shows the times. Other
    // limits count as closed, which removes the button.
    return open.LimitType() == EModuleLimitType::DateClose ? MATCH_LIMIT_CLOSE
           : open.LimitType() == EModuleLimitType::Date    ? MATCH_LIMIT_OPEN
                                                           : MATCH_ClOSE;
}

void LobbyArenaRankInfoPanel::OpenRankConditionTips() {
    const auto modes = {
        std::pair(&single_, &singleMatchButton), {&double_, &doubleMatchButton}, {&five_, &fiveMatchButton}};
    // The states come first because UnmetRequirement reads them to see whether any mode is left,
    // and MayPlay reads them on a later tap. They are set even if a missing rank config ends the
    // method on the next line.
    for (const auto& [mode, button] : modes) mode->state = MatchStateOf(*mode->open);
    if (!UserRankNameIconDataMgr::Instance().GetRankConfig()) return;
    // UnmetRequirement fills only the lines that apply, so text from an earlier refresh would
    // otherwise remain.
    for (const auto* const text : {&conditionTopText, &conditionMiddleText, &conditionBottomText})
        (*text)->SetText("");
    const std::string title = UnmetRequirement();
    conditionTitleText->SetText(title);
    // The title decides which of the two is visible: the condition box when there is one, the
    // buttons when it is empty.
    bgCondition->SetActive(!title.empty());
    matchButtonList->SetActive(title.empty());
    for (const auto& [mode, button] : modes) {
        (*button)->SetActive(mode->state != MATCH_ClOSE);
        // The limit itself is already excluded: with a limit of 2000, a score of 1999 leaves the
        // button normal and 2000 turns it grey. The test matches the one in MayPlay, so a greyed
        // button has a reason to show.
        UITools::SetButtonGray(button->get(),
                               mode->state != MATCH_STATE_NORMAL ||
                                   (mode->limitTip && User().RankScore.Value() >= mode->limit));
        (*button)->SetInteractable(true);   // a tap says why not
    }
}

// Reports the first obstacle in a fixed order: level and heroes, then reputation, then closing
// times. Besides returning the title it writes the detail lines, which the caller must have
// cleared.
std::string LobbyArenaRankInfoPanel::UnmetRequirement() {
    const int heroes = SummonerUserHeroManager::Instance().OwnHeroCount(),
              needHeroes = Limit(ERankConfigType::RankHeroCount), level = User().Level.Value(),
              needLevel = Limit(ERankConfigType::RankLevel), reputation = User().Reputation.Value();
    // Both lines are written even if just one requirement fails, each coloured by its own result.
    // At level 30 of 30 with 18 of 20 heroes, the level line uses the green text and the hero line
    // the red one.
    if (heroes < needHeroes || level < needLevel) {
        conditionTopText->SetText(LocalText(
            level < needLevel ? "RankRoom.RoleLevelRed" : "RankRoom.RoleLevelGreen", level, needLevel));
        conditionBottomText->SetText(LocalText(
            heroes < needHeroes ? "RankRoom.HeroNumRed" : "RankRoom.HeroNumGreen", heroes, needHeroes));
        return LocalText("RankRoom.OpenCondition");
    }
    if (reputation < User().ReqRankReputation) {
        conditionMiddleText->SetText(LocalText("RankRoom.Reputation", reputation, User().ReqRankReputation));
        return LocalText("RankRoom.JoinCondition");
    }
    // One mode that isn't closed is enough to show the buttons. Modes limited by date count here
    // too, since their buttons can still explain the times.
    for (const Mode* const mode : {&single_, &double_, &five_})
        if (mode->state != MATCH_ClOSE) return "";
    conditionMiddleText->SetText(LocalText("RankRoom.Close"));
    return LocalText("RankRoom.OpenTimeTitle");
}

// Checks the score limit before the opening times, so a player who fails both sees just the score
// hint. If neither applies, RoomEntry has the last word.
bool LobbyArenaRankInfoPanel::MayPlay(const Mode& mode) const {
    if (mode.limitTip && User().RankScore.Value() >= mode.limit)
        Window::Hint(LocalText(mode.limitTip, mode.limit));
    else if (mode.state == MATCH_LIMIT_OPEN || mode.state == MATCH_LIMIT_CLOSE)
        Window::Hint(RoomMgr::Instance().GetRankRoomTime(*mode.open));
    else
        return RoomEntry::IsCanCreateRoom();
    return false;
}

// ---- The player's rank

void LobbyArenaRankInfoPanel::RefreshRankInfo() {
    UserRankNameIconDataMgr& ranks = UserRankNameIconDataMgr::Instance();
    // The table lookup needs a rank of at least 1, so a player with level 0 is looked up as rank
    // 1. The true level is kept to tell below that the player is unranked.
    const int level = User().RankLevel.Value(), rank = std::max(1, level), score = User().RankScore.Value(),
              flag = User().LadderStatusFlag.Value(), frozenScore = User().freezeLadderScore.Value();
    const RankNameIconData* const row = ranks.Get(rank);
    if (!row) return GameLogging::Fatal(faultCode, "Rank {0} is missing from the rank table", rank);
    rankIconEffect->Play(row->battleEndEffectId, true);
    rankIconImage->SetSpriteAsync(ranks.GetRankIconPath(rank, flag));

    // A rank counts only with both a nonzero ladder flag and a level of at least 1. The flag is
    // tested first for the text, so a player lacking both gets the NoActiviteRank one.
    const bool ranked = flag != 0 && level >= 1;
    rankIconImage->SetActive(ranked);
    rankNoOpenText->SetText(
        ranked ? "" : LocalText(flag == 0 ? "RankRoom.NoActiviteRank" : "RankRoom.NoOpenRank"));
    rankFreezeScoreText->SetText(
        flag != 0 && frozenScore >= 1 ? LocalText("Room.FreezeLadderScore", frozenScore) : "");
    rankScoreText->SetText("");
    // From KingLevel upwards the text is left as it is, because OnRefreshKingRank writes it when
    // the answer arrives and a refresh here would wipe it out.
    if (level < UserInfoManager::KingLevel) rankServerText->SetText("");
    if (!ranked) return;
    // Up to KingLevel the score is shown against the next rank's minimum, for example 1250/1300.
    // Above it there is no further goal and the score stands alone. A missing next row is an error
    // only below KingLevel; exactly at it the score text stays empty.
    const RankNameIconData* const next = rank <= UserInfoManager::KingLevel ? ranks.Get(rank + 1) : nullptr;
    if (next)
        rankScoreText->SetText(Format("{0}/{1}", score, next->minScore));
    else if (rank > UserInfoManager::KingLevel)
        rankScoreText->SetText(LocalText("RankRoom.Score", score));
    else if (rank < UserInfoManager::KingLevel)
        GameLogging::Fatal(faultCode, "The next rank, {0}, is missing from the rank table", rank + 1);
}

void LobbyArenaRankInfoPanel::OnRefreshKingRank() {
    // The place is counted from 0, so 0 is shown as 1. A negative value leaves the text unchanged.
    if (const int serverRank = User().ServerRank.Value(); serverRank >= 0)
        rankServerText->SetText(LocalText("RankRoom.ServerRank", serverRank + 1));
}

void LobbyArenaRankInfoPanel::OnRankScore() {
    for (const auto& label : bpLabels) label->SetActive(LobbyBPHelper::IsEnableBPMode());
    const int heroes = SummonerUserHeroManager::Instance().OwnHeroCount(),
              neededHeroes = Limit(ERankConfigType::BPHeroCount);
    conditionBpText->SetText(LobbyBPHelper::IsEnableBPMode() && heroes < neededHeroes
                                 ? LocalText("BP.Condition", neededHeroes, heroes, neededHeroes)
                                 : "");
    Refresh();
}

void LobbyArenaRankInfoPanel::OnQueryRewardInfo() {
    const LadderDataManager& ladder = LadderDataManager::Instance();
    rewards_[0]->OnRefreshRewardInfo(ladder.GetFirstEnableRewardIndex());
    rewards_[1]->OnRefreshRewardInfo(ladder.GetImportantRewardInfo());
}

// ---- The season

void LobbyArenaRankInfoPanel::OnRefreshShowNewseason() {
    newSeasonButton->SetActive(NewSeasonMgr::Instance().IsNewSeason());
    AutoShowNewSeasonPanel();
    Raise(LobbyEvent::LOBBY_REQUEST_LADDER_REWARDINFO);
}

// Opens by itself once a season.
void LobbyArenaRankInfoPanel::AutoShowNewSeasonPanel() {
    const int id = NewSeasonMgr::Instance().CurSeasonId;
    // A season without a data row is neither shown nor recorded, so it can still open once its
    // data exists.
    if (!LadderSeasonDataMgr::Instance().GetData(id)) return;
    const std::string key = Format("AutoShowNewSeasonPanel_{0}", id);
    const bool isNew = NewSeasonMgr::Instance().IsNewSeason();
    // The stored flag is compared with the present one. In a new season, false differs from true,
    // so true is written and the panel opens; on the next visit both are true and nothing happens.
    // When the season stops being new, false is written back without opening anything.
    if (PrefsDataManager::ReadBool(key, false) == isNew) return;
    PrefsDataManager::WriteData(key, isNew);
    if (isNew) Core()->UI().Show("LobbyNewSeasonPanel");
}

// ---- Entering the room

void LobbyArenaRankInfoPanel::OnClickSingleMatchButton() {
    // The punishment check runs first and cuts off MayPlay, so a player stopped by it gets no hint
    // from there.
    if (!RoomMgr::Instance().CheckPunishStatuses() || !MayPlay(single_)) return;
    // A player who already has a room goes on with that one instead of creating a second.
    if (RoomMgr::Instance().CurRoom()) return OnEnterRankRoom();
    RoomHelper::CreateRoomAndMatch(
        LobbyBPHelper::IsEnableBPMode() ? RoomType::T5V5_RANK_BP : RoomType::MatchRank, {.maxPlayerNum = 1});
}

static void CreateRankRoom(int players) {
    // The room type is chosen at the moment of creation, so it follows the BP mode in force when
    // the player taps.
    RoomHelper::CreateNewRoom(LobbyBPHelper::IsEnableBPMode() ? RoomType::T5V5_RANK_BP : RoomType::MatchRank,
                              {.maxPlayerNum = players});
}

void LobbyArenaRankInfoPanel::OnClickDoubleMatchButton() {
    if (!MayPlay(double_)) return;
    // With a room already present, the two events below lead back to its page and chat, and no new
    // room is made.
    if (!RoomMgr::Instance().CurRoom()) return CreateRankRoom(2);
    Raise(RoomEventDefine::ROOM_BACK_PAGE_PANEL, "LobbyArenaRankRoomPanel");
    Raise(LobbyEvent::LOBBY_ENTER_ROOM_CHAT);
}

void LobbyArenaRankInfoPanel::OnClickFiveMatchButton() {
    if (MayPlay(five_) && !RoomMgr::Instance().CurRoom()) CreateRankRoom(5);
}

// Reached both from the room event and from the single match button, so it can't assume that a
// room exists. Without one, it hides the shrunken match panel and returns to the main page.
void LobbyArenaRankInfoPanel::OnEnterRankRoom() {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room) {
        Core()->UI().Hide("LobbyRoomShrinkingPanel_Match");
        return Core()->UI().Show("LobbyMainNewPanel");
    }
    if (!RoomHelper::GetFirstSummoner(*room)) return Window::Hint("Room.NoPlayer");
    // The ban covers every room type but Custom5V5, and it is tested before StartGame so that a
    // banned player never gets that far.
    if (PropStatusManager::Instance().IsBanWar() && room->RoomInfo->Type != RoomType::Custom5V5)
        return Raise(LobbyEvent::LOBBY_USER_BAN_WAR);
    RoomHelper::StartGame(room->InstanceID());
}

void LobbyArenaRankInfoPanel::OnClickRule() {
    rulePanel->SetActive(true);
    Raise(LobbyEvent::LOBBY_LADDER_SEASONS_HIDE);
}

void LobbyArenaRankInfoPanel::OnShowRewardList() {
    Core()->UI().Show("LobbyRankRewardPanel");
    Raise(LobbyEvent::LOBBY_LADDER_SEASONS_HIDE);
}

void LobbyArenaRankInfoPanel::OnNewSeasonBtnClick() { Core()->UI().Show("LobbyNewSeasonPanel"); }

// Also bound to the navigation bar in OnInit. It has to set the user state itself, besides raising
// the event that leaves the view.
void LobbyArenaRankInfoPanel::OnClickExitRoom() {
    Raise(RoomEventDefine::ROOM_EXIT_BACK_VIEW);
    User().UserState.SetValue(UIEnum::UserState::Lobby_Main);
}
}   // namespace GameUI
