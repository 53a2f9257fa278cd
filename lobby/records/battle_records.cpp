#include "net/messages/battle_records.h"
#include "core/events/lobby.h"
#include "core/events/ui_event_manager.h"
#include "lobby/login/messages.h"
#include "lobby/records/battle_details.h"
#include "lobby/records/battle_record_rows.h"
#include "lobby/records/personal_records.h"
#include "net/messages/hero_equipment.h"
#include "net/receivers.h"

const BattleRecordsData::RecordData* BattleRecordsData::FindRecordsData(const std::string& uid) const {
    const auto found = std::ranges::find(records, uid, &RecordData::uid);
    if (found != records.end()) return &*found;
    GameLogging::Error("BattleRecordsData FindRecordsData null uid={0} count={1}", uid, records.size());
    return nullptr;
}
bool BattleRecordsData::GetResultWin(const std::string& uid) const {
    const RecordData* const player = FindRecordsData(uid);
    if (!player) GameLogging::Error("GetResultWin cannot judge Result !!! ");
    return player && player->camp == winCamp;
}
void BattleRecordsData::PutFirst(const std::string& uid) {
    const auto own = std::ranges::find(records, uid, &RecordData::uid);
    if (own == records.end()) return;
    std::ranges::stable_partition(records,
                                  [camp = own->camp](const auto& player) { return player.camp == camp; });
}

namespace {
using namespace GameMsg;

void OnRecordBook(const UserQueryBattleRecordBookResponse& answer) {
    const auto book = make<BattleRecordBook>();
    book->pageId = answer.PageId;
    book->recordsNum = answer.RecordsNum;
    book->gameType = answer.GameType;
    for (const auto& battle : answer.BattleRecords) {
        const auto data = book->recordsList.emplace_back(ReadBattle(battle, battle.RecordId));
        for (const auto& row : battle.Records) {
            auto& player = AddPlayer(*data, row);
            player.totalMoney = row.TotalMoney;
            player.totalLadderScore = row.TotalLadderScore;
            player.totalExp = row.TotalExp;
        }
    }
    Raise(LobbyEvent::LOBBY_USER_QUERYRECORD_DONE, book);
}

void OnRecord(const UserQueryBattleRecordByIdResponse& answer) {
    const auto data = ReadBattle(answer.BattleRecord, answer.BattleRecord.RecordId);
    data->QueryRecordType = answer.Type;
    for (const auto& row : answer.BattleRecord.Records) {
        auto& player = AddDetails(*data, row);
        player.lookFace = row.LookFace;
        player.headFrame = row.HeadFrame;
    }
    BaseDetailsDataMgr::Instance().Add(data);
    DetailsHelper::ShowRecord(data);
}

void OnStatistics(const UserQueryBattleStatisticsResponse& answer) {
    const auto& from = answer.BattleStatistics;
    const auto data = make<BattleStatisticsData>();
    data->sType = int(from.SType);
    data->tripleKill = from.TripleKill;
    data->quadraKill = from.QuadraKill;
    data->pentaKill = from.PentaKill;
    data->legendary = from.Legendary;
    data->mvp = from.Mvp;
    data->mvpOfFailSide = from.MvpOfFailSide;
    if (data->sType != BattleStatisticsData::AllPVP) {
        data->score = from.Score;
        data->totalTimes = from.TotalTimes;
        data->winTimes = from.WinTimes;
        data->totalKill = from.TotalKill;
        data->totalDead = from.TotalDead;
        data->totalAssists = from.TotalAssists;
        data->murderMachine = from.MurderMachine;
        data->bestAssists = from.BestAssists;
        data->destructor = from.Destructor;
        data->richestPeople = from.RichestPeople;
        data->ironMan = from.IronMan;
        for (const auto& hero : from.FirstThreeInfo)
            data->firstThreeInfo.push_back({{hero.TotalTimes, hero.WinTimes}, hero.HeroId, hero.Mastery});
    }
    const auto& kda = from.KDA20;
    data->kda20 = {{kda.TotalTimes, kda.WinTimes}, kda.Kill, kda.Dead, kda.Assists};
    Raise(LobbyEvent::LOBBY_USER_STATISTICSDATA_UPDATE, data);
    Raise(LobbyEvent::LOBBY_SHARE_CREATE_HERO_SKIN_LIST);
}

constexpr Receiver rows[] = {
    Receive<UserQueryBattleRecordBookResponse>().Tip().Call<OnRecordBook>(),
    Receive<UserQueryBattleRecordByIdResponse>().Tip().Call<OnRecord>(),
    Receive<UserQueryBattleStatisticsResponse>().Tip().Call<OnStatistics>(),
    Receive<UserQueryHeroSuperiorityEquipResponse>().Tip().RaiseMessage(
        LobbyEvent::Lobby_GodPlayerEquip_Response),
    Receive<UserSetHeroSuperiorityEquipResponse>().Tip().RaiseMessage(
        LobbyEvent::Lobby_GodPlayerEquip_CommitResponse),
};
}   // namespace

std::span<const Receiver> BattleRecordsReceivers() { return rows; }
