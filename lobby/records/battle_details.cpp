/*
 * Turns a battle's record into what the scoreboard and the comparison show. OnBattleEndRecord
 * first decides which camp is the ally side, then fills DetailsModel, copies its rows to
 * AnalysesModel and lets that one compute the best values and totals. Each model toggles its
 * Refresh once its data is in place. Both models live in BaseDetailsDataMgr, next to the records
 * received so far, which are dropped when the next battle starts loading.
 */
#include "lobby/records/battle_details.h"
#include "core/app/user_info_manager.h"
#include "engine/text/localization.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/records/events.h"
#include "lobby/records/personal_records.h"
#include "lobby/teams/team_model.h"
#include "lobby/tournaments/competition_end.h"

using Row = BattleRecordsData::RecordData;
using enum AnalysesType;

// Doesn't toggle Refresh, so listeners to it hear of a change only through OnRefresh. recordId
// stays until the next record overwrites it.
void DetailsModel::Clear() {
    ResultWin = isSocial = false;
    btnDetermineText.clear();
    allyNum = rivalNum = rType = 0;
    expendTime = 0;
    AllyRecordlst.clear();
    RivalRecordlst.clear();
}

// ---- Comparing

float AnalysesModel::ValueOf(const Row& row, AnalysesType type) {
    const float killsAndAssists = float(row.kill + row.assists);
    switch (type) {
    // The rating is stored in tenths: 87 gives 8.7.
    case EVAL: return row.eval / 10;
    // At least one death is counted, to avoid dividing by zero. 5 kills, 4 assists and 3 deaths
    // give 9 / 3 * 3 = 9; without deaths it would be 27.
    case KDA: return killsAndAssists / float(std::max(row.dead, 1)) * 3;
    case OFFERED_RATE: return killsAndAssists;
    case DAMAGE: return float(row.damage);
    case BEHURT: return float(row.beHurt);
    case DAMAGE_HERO: return float(row.damageHero);
    case KILL: return float(row.kill);
    case DEAD: return float(row.dead);
    case ASSIST: return float(row.assists);
    case SERIAL_KILL: return float(row.serialKill);
    case ONCE_KILL: return float(row.onceKill);
    case MONEY: return float(row.money);
    case DESTROY_BUILD: return float(row.destroyBuild);
    case KILL_MONSTER: return float(row.killMonster);
    case BATTLE_LEVEL: return float(row.battleLevel);
    // The trend types have no number for a single player.
    default: return 0;
    }
}

// Shares are parts of a side's total; all other totals include both sides.
void AnalysesModel::OnRefresh() {
    max_.clear();
    total_.clear();
    const auto enter = [&](const Row& row) {
        // Relies on the order of the enum: types with a number for each player run from EVAL up to
        // END, and the shares among them from OFFERED_RATE to DAMAGE_HERO.
        for (int type = int(EVAL); type < int(END); ++type) {
            const float value = ValueOf(row, AnalysesType(type));
            // One map holds both camps. Their keys can't meet as long as CAMP is no smaller than
            // END. Read must use the same formula.
            const int campIndex = row.camp * int(CAMP) + type;
            const bool share = type >= int(OFFERED_RATE) && type <= int(DAMAGE_HERO);
            // A new entry starts at 0, so the best value is never below 0.
            float& max = max_[campIndex];
            max = std::max(max, value);
            // The share in kills compares a player's kills and assists with the side's kills
            // alone: with 3 kills and 4 assists on a side with 10 kills, it is 7 of 10. Totals
            // that aren't shares go under the bare type, where both sides add up.
            total_[share ? campIndex : type] += type == int(OFFERED_RATE) ? float(row.kill) : value;
        }
    };
    std::ranges::for_each(AllyRecordlst, enter);
    std::ranges::for_each(RivalRecordlst, enter);
    // Comes last, as listeners read the maps that were just filled. Flipping the value makes it
    // differ each time.
    Refresh.SetValue(!Refresh.Value());
}

// Gives 0 for a side without players, so callers that divide by a total must expect 0.
float AnalysesModel::Read(const Numbers& numbers, int camp) const {
    const auto found = numbers.find(camp * int(CAMP) + int(analysesType.Value()));
    return found == numbers.end() ? 0 : found->second;
}

// The pointer leads to a member of this model, so it isn't the caller's to delete.
const SituationAnalyticalData* AnalysesModel::GetSituationAnalyticalData() const {
    const AnalysesType type = analysesType.Value();
    return type == MONEY_TREND ? &moneyAnalyticalData : type == EXP_TREND ? &expAnalyticalData : nullptr;
}

void AnalysesModel::Clear() {
    analysesType.SetValue(EVAL);
    AllyRecordlst.clear();
    RivalRecordlst.clear();
    max_.clear();
    total_.clear();
}

// ---- The records

void BaseDetailsDataMgr::Add(const Ref<BattleRecordsData>& record) {
    // emplace leaves an existing entry untouched, so the record that Find returned earlier remains
    // the stored one.
    if (!records_.emplace(record->recordId, record).second)
        GameLogging::Error("Received battle {0} twice; using the first", record->recordId);
}

Ref<BattleRecordsData> BaseDetailsDataMgr::Find(const std::string& recordId) const {
    const auto found = records_.find(recordId);
    return found == records_.end() ? nullptr : found->second;
}

// Empties the models too, unlike ClearData, which drops just the records and leaves the
// scoreboard's data in place.
void BaseDetailsDataMgr::Clear() {
    ClearData();
    detailsModel->Clear();
    analysesModel->Clear();
}

void BaseDetailsBusiness::OnStart() {
    Listen<&BaseDetailsBusiness::OnBattleEndRecord>(UILogicEventDefine::UILogicEvent_BattleEndRecord);
    UserInfoManager::Instance().UserState.AddListener(
        whileRunning.bind<&BaseDetailsBusiness::OnUserState>(this));
}

void BaseDetailsBusiness::OnUserState(UIEnum::UserState current) {
    // Only the start of loading a battle matters here; what belongs to the previous battle goes
    // then and not earlier, so its results can be seen until that moment.
    if (current != UIEnum::UserState::BattleLoading) return;
    BaseDetailsDataMgr::Instance().ClearData();
    LobbyPersonalRecordsMgr& records = LobbyPersonalRecordsMgr::Instance();
    records.LastBattle = records.OtherTmpData = nullptr;
    BattleResultData::Instance().Clear();   // the last results, even if the player hasn't seen them all
    BattleEndDataMgr::Instance().Clear();
    CompetitionEndDataMgr::Instance().CpEndData.reset();
}

namespace {
constexpr int refereeCamp = 1, noCamp = -1;   // referees see the blue side on the left

// The camp on the ally side.
int CampOf(const BattleRecordsData& record, const std::string& viewer) {
    // For a team's battle the viewer is ignored: QueryCamp must already hold the team's side when
    // the record arrives.
    if (record.QueryRecordType == BattleRecordsData::BattleTeam) {
        const int camp = BattleTeamDataMgr::Instance().QueryCamp;
        if (camp == noCamp) GameLogging::Error("A team's battle doesn't say which side the team was on");
        return camp;
    }
    const Row* const player = record.FindRecordsData(viewer);
    if (!player) GameLogging::Error("Player {0} wasn't in that battle", viewer);
    return player ? player->camp : noCamp;
}
}   // namespace

// Both models are cleared first, so nothing of the previous record remains if this one lacks a
// side.
void BaseDetailsBusiness::OnBattleEndRecord(const BattleRecordsData& record) {
    BaseDetailsDataMgr& data = BaseDetailsDataMgr::Instance();
    DetailsModel& details = *data.detailsModel;
    AnalysesModel& analyses = *data.analysesModel;
    details.Clear();
    analyses.Clear();
    const SummonerMgr& players = SummonerMgr::Instance();
    const bool inLobby = UserInfoManager::Instance().IsInLobby();
    // In the lobby a referee is treated like other viewers, and sees a record from the side of the
    // chosen player.
    const bool isReferee = players.IsReferee() && !inLobby;   // has watched this battle
    const std::string observedUid = inLobby ? ChatManager::Instance().selectSharePlayerUid : "";
    // A referee's side is fixed without a search in the rows. Otherwise the player chosen in the
    // lobby counts, or the player themselves if none was chosen.
    const int camp =
        isReferee ? refereeCamp : CampOf(record, observedUid.empty() ? players.PlayerUid : observedUid);
    const Ref<Summoner> player = players.Player();

    // Without the first check, a winCamp of -1 would match noCamp and count as a win.
    details.ResultWin = camp != noCamp && record.winCamp == camp;
    if (isReferee || (player && player->hero.Value()))
        details.btnDetermineText = LocalText("BattleDetailsPanel.BtnDetermine.Text.BackToHall");
    details.expendTime = record.expendTime;
    details.rType = record.rType;
    details.isSocial = inLobby;
    details.recordId = record.recordId;

    // Counted by winner and loser, not by camp, because the referee's statistics below come in
    // that form and replace these sums.
    int winnerKills = 0, loserKills = 0;
    for (const Row& row : record.records) {
        int& kills = row.camp == record.winCamp ? winnerKills : loserKills;
        kills += row.kill;
    }
    if (isReferee) {
        const StatisticsResultData& result = BattleResultData::Instance().battleEndData.statisticsResultData;
        winnerKills = result.WinTotalBattleInfo.TotalKill;
        loserKills = result.LoseTotalBattleInfo.TotalKill;
    }
    // If the winners have 20 kills and the losers 12, an ally side that lost gets allyNum 12 and
    // rivalNum 20.
    details.allyNum = details.ResultWin ? winnerKills : loserKills;
    details.rivalNum = details.ResultWin ? loserKills : winnerKills;

    // With an unknown side both lists stay empty, as the rows can't be assigned.
    if (camp != noCamp)
        for (const Row& row : record.records)
            (row.camp == camp ? details.AllyRecordlst : details.RivalRecordlst).push_back(row);
    analyses.AllyRecordlst = details.AllyRecordlst;
    analyses.RivalRecordlst = details.RivalRecordlst;
    details.OnRefresh();

    analyses.typesList.clear();
    // MONEY_TREND comes before EVAL in the enum, so a referee gets the trends as well as the
    // numbers. The list is never empty, which front() below needs.
    for (int type = int(isReferee ? MONEY_TREND : EVAL); type < int(END); ++type)
        analyses.typesList.push_back(AnalysesType(type));
    // The type is set before the refresh, since GetMaxBy and GetTotalBy read the numbers of the
    // current type.
    analyses.analysesType.SetValue(analyses.typesList.front());
    analyses.OnRefresh();
}
