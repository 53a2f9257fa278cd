/*
 * Turns the server's surrender messages into the state that BattleSettingDataMgr holds for the
 * panels, and shows or hides SurrenderPanel. OnBattleEntered or OnVoteAgain creates the marks,
 * OnVoteStart fills the first, and OnVoteInfo fills the next at voteIndex_. While isVoting_ is
 * set, OnUpdate counts down; OnResult or the end of the time stops it. OnHideUI resets the vote
 * but leaves the cooldown, which runs separately.
 */
#include "battle/panels/team/battle_surrender_business.h"
#include "base/game_time.h"
#include "battle/events/events.h"
#include "battle/events/reconnect_args.h"
#include "battle/panels/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/core_util.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/events.h"
#include "engine/text/localization.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_results.h"

using GameMsg::MsgCapitulateAction;

static BattleSettingDataMgr& BattleSettingData() { return BattleSettingDataMgr::Instance(); }
static void SetTitle(const std::string& title) { Raise(SurrenderDefine::SurrenderEvent_textTitle, title); }

void BattleSurrenderBusiness::OnStart() {
    Listen<&This::OnSurrender>(LevelEventDefine::ELE_SURRENDER);
    Listen<&This::OnBattleOver>(LevelEventDefine::BATTLE_INS_END);
    Listen<&This::OnBattleReconnect>(LevelEventDefine::ELE_RECONNECT);
    Listen<&This::OnBattleEntered>(UILogicEventDefine::UILogicEvent_Ins_Start);
    Listen<&This::OnSendMsg>(SurrenderDefine::SurrenderEvent_SendMsg);
}

// ---- Time until a vote is possible

void BattleSurrenderBusiness::OnBattleEntered() {
    constexpr int defaultCooldownMs = 300'000;
    const int allowed = BattleDataManager::Instance().surrenderCDTotalTime;
    // After a reconnect the server's remaining time is already set and must not be replaced by the
    // full cooldown. Otherwise a value below 1 gives 300,000 ms, which is 5 minutes.
    if (!BattleSettingData().setCD)
        BattleSettingData().SetsurrenderCD(allowed < 1 ? defaultCooldownMs : allowed);
    if (!isVoting_) MakeMarks();   // otherwise the player has rejoined during a vote
}

void BattleSurrenderBusiness::MakeMarks() {
    BattleSettingData().Marks.assign(GetTeamCount(), BattleSettingDataMgr::None);
}

int BattleSurrenderBusiness::GetTeamCount() const {
    const auto room = MobaRoom::RoomMgr::Instance().CurRoom();
    if (!room) {
        GameLogging::Error("Can't count the voters: the battle has no room");
        return 5;
    }
    const Ref<Summoner> ownPlayer = SummonerMgr::Instance().Player();
    return int(std::ranges::count_if(room->RoomInfo->Summoners(), [&](const Ref<Summoner>& player) {
        return player->hero.Value() && ownPlayer && player->Camp == ownPlayer->Camp;
    }));
}

void BattleSurrenderBusiness::OnBattleReconnect(const ReConnectArgs& args) {
    if (args.type == ReConnectArgs::ReConnectStart) OnHideUI();   // the server reports a running vote again
    if (args.type != ReConnectArgs::ReConnectBaseInfo) return;
    const auto ownCamp =
        std::ranges::find(args.CampInfos, int(BattleDataManager::Instance().PlayerTeam.Value()),
                          &ReConnectArgs::BattleCampInfo::Camp);
    const bool found = ownCamp != args.CampInfos.end();
    if (!found) GameLogging::Error("The server didn't send the surrender cooldown of the player's side");
    BattleSettingData().SetsurrenderCD(found ? ownCamp->CapitulateRemainCd : 0);
    BattleSettingData().setCD = true;
}

void BattleSurrenderBusiness::OnBattleOver() {
    // Stays set, so that surrender messages arriving after the end hide the panel instead of
    // opening it again.
    isBattleEnd_ = true;
    Core().UI().Hide("SurrenderPanel");
}

// ---- Voting

void BattleSurrenderBusiness::OnSendMsg(bool agrees) {
    MsgCapitulateAction vote;
    vote.ActionType = MsgCapitulateAction::ACTION_VOTE;
    vote.Vote = agrees;
    TellBattle(vote);
    BattleSettingData().IsVoting.SetValue(true);
    // Set at once, without waiting for the server; the vote's mark changes later, in OnVoteInfo.
    BattleSettingData().IsVote.SetValue(true);
}

// Cases that break refresh the marks and then open the panel; a start refused by the cooldown and
// a vote without a mark return before that. ACTION_BROADCAST_PASS refreshes but leaves the panel
// as it is.
void BattleSurrenderBusiness::OnSurrender(const SurrenderArgs& args) {
    switch (args.Action) {
    case SurrenderArgs::ACTION_FAILED_COOLDOWN:
        GameUI::Window::Hint(LocalText("Surrender.CD", args.CapitulateRemainCd / 1000), 1);
        return BattleSettingData().SetsurrenderCD(args.CapitulateRemainCd);
    case SurrenderArgs::ACTION_START: OnVoteStart(args); break;
    case SurrenderArgs::ACTION_VOTE_INFO:
        if (!OnVoteInfo(args)) return;
        break;
    case SurrenderArgs::ACTION_RESULT: OnResult(args); break;
    case SurrenderArgs::ACTION_RECONNECT_VOTE: OnVoteAgain(args); break;
    default: break;
    }
    BattleSettingData().OnChangeItem();
    if (args.Action == SurrenderArgs::ACTION_BROADCAST_PASS) return;
    BattleSettingData().IsVoting.SetValue(true);
    if (isBattleEnd_)
        Core().UI().Hide("SurrenderPanel");
    else
        Core().UI().Show("SurrenderPanel");
}

// The player who starts the vote agrees automatically.
void BattleSurrenderBusiness::OnVoteStart(const SurrenderArgs& args) {
    BattleSettingData().SetTotalNum(args.TotalNum);
    StartCountdown(args.VoteTotalTime);
    BattleSettingData().IsVote.SetValue(args.UserId == BattleDataManager::Instance().PlayerHeroID);
    // Mark 0 belongs to the player who started, so the next vote reported goes to mark 1.
    Mark(1, 1);
    voteIndex_ = 1;
}

bool BattleSurrenderBusiness::OnVoteInfo(const SurrenderArgs& args) {
    // The index advances even if there is no mark, so the error below gives the vote's number
    // counted from 1: index 5 is logged as vote 6.
    auto* const mark = BattleSettingData().GetSurrenderItem(voteIndex_++);
    if (mark)
        *mark = args.Agree ? BattleSettingDataMgr::Agree : BattleSettingDataMgr::Refuse;
    else
        GameLogging::Error("The screen has no mark for vote {0}", voteIndex_);
    return mark;
}

void BattleSurrenderBusiness::OnResult(const SurrenderArgs& args) {
    Core().UI().Hide("BattleSettingPanelTab");
    BattleSettingData().SetsurrenderCD(args.Cooldown);
    SetTitle(LocalText("Surrender.Start"));
    // Stops OnUpdate, which would otherwise go on replacing the title with the countdown.
    isVoting_ = false;
    BattleSettingData().IsVote.SetValue(true);
    // Rewrites the marks from the final count: with 5 marks and 3 agreeing, marks 0 to 2 agree and
    // 3 and 4 refuse, so players who didn't vote appear as refusing.
    Mark(int(BattleSettingData().Marks.size()), args.AgreeNum);
    constexpr int readingTimeMs = 2000;
    Core().Timer().AddTimer(readingTimeMs, whileRunning.bind<&This::OnHideUI>(this));
}

// The player has rejoined during a vote.
void BattleSurrenderBusiness::OnVoteAgain(const SurrenderArgs& args) {
    BattleSettingData().SetsurrenderCD(0);
    BattleSettingData().IsVote.SetValue(args.IsAlreadyVote);
    if (BattleSettingData().Marks.empty()) {   // after a restart of the client: some heroes may not exist yet
        MakeMarks();
        // Grows the list if the server reports more voters than heroes were counted, and never
        // shrinks it. This must come before SetTotalNum, which caps the number at the size of
        // Marks.
        BattleSettingData().Marks.resize(
            std::max(BattleSettingData().Marks.size(), std::size_t(std::max(args.TotalNum, 0))));
    }
    if (args.TotalNum > 0) BattleSettingData().SetTotalNum(args.TotalNum);
    StartCountdown(args.VoteRemainTime > 0 ? args.VoteRemainTime : args.VoteTotalTime);
    // The order of the earlier votes is lost: 2 for and 1 against give agree, agree, refuse, and
    // the next vote goes to mark 3.
    voteIndex_ = args.AgreeNum + args.OpposeNum;
    Mark(voteIndex_, args.AgreeNum);
}

void BattleSurrenderBusiness::StartCountdown(int milliseconds) {
    SetTitle(LocalText("Surrender.Start"));
    isVoting_ = true;
    voteTime_ = milliseconds;
    startTime_ = Clocks::Client().Now();   // the battle's clock isn't running yet after a reconnect
}

void BattleSurrenderBusiness::Mark(int votes, int agreeing) {
    for (int i = 0; i < votes; ++i)
        if (auto* const mark = BattleSettingData().GetSurrenderItem(i))
            *mark = i < agreeing ? BattleSettingDataMgr::Agree : BattleSettingDataMgr::Refuse;
}

void BattleSurrenderBusiness::OnUpdate(float) {
    if (!isVoting_) return;
    std::int64_t left = voteTime_ + startTime_ - Clocks::Client().Now();
    // The client closes the vote by itself when the time is up, even if no result has come.
    if (left < 1) {
        left = 0;
        OnHideUI();
    }
    // Rounds to the nearest second: 1,499 ms shows 1, and 1,500 ms shows 2.
    SetTitle(LocalText("Battle.Vote.Surrender", (left + 500) / 1000));
}

// The marks are reset but their number stays, so the next vote can use them.
void BattleSurrenderBusiness::OnHideUI() {
    isVoting_ = false;
    Core().UI().Hide("SurrenderPanel");
    BattleSettingData().SetSurrenderItemNone();
    BattleSettingData().IsVoting.SetValue(false);
    BattleSettingData().IsVote.SetValue(false);
}
