/*
 * Receives the answers to queries about battle records and passes them on. The table at the end
 * ties each message type to a handler, which converts the message and raises an event, or stores
 * and shows the record. The methods of BattleRecordsData find a player by uid, tell whether that
 * player won, and arrange the sides.
 */
#include "protocol/messages/battle_records.h"
#include "core/events/ui_event_manager.h"
#include "lobby/login/messages.h"
#include "lobby/records/battle_details.h"
#include "lobby/records/battle_record_rows.h"
#include "lobby/records/events.h"
#include "lobby/records/personal_records.h"
#include "net/receivers.h"
#include "protocol/messages/hero_equipment.h"

// The pointer leads into records, so don't keep it while players are added or reordered.
const BattleRecordsData::RecordData* BattleRecordsData::FindRecordsData(const std::string& uid) const {
    const auto found = std::ranges::find(records, uid, &RecordData::uid);
    if (found != records.end()) return &*found;
    GameLogging::Error("Player {0} isn't among the battle's {1} players", uid, records.size());
    return nullptr;
}

bool BattleRecordsData::GetResultWin(const std::string& uid) const {
    const RecordData* const player = FindRecordsData(uid);
    if (!player) GameLogging::Error("Can't tell whether player {0} won", uid);
    // A player who isn't in the battle counts as not having won.
    return player && player->camp == winCamp;
}

void BattleRecordsData::MoveSideToFront(const std::string& uid) {
    // Searches directly instead of through FindRecordsData, which would log an error: here a
    // missing player just leaves the order as it is.
    const auto found = std::ranges::find(records, uid, &RecordData::uid);
    if (found == records.end()) return;
    // The camp is copied, as found may point to another player once entries move. Within each side
    // the order stays: camps 0, 1, 0, 1 with a player of camp 1 become the second, fourth, first
    // and third entry.
    std::ranges::stable_partition(records,
                                  [camp = found->camp](const auto& player) { return player.camp == camp; });
}

namespace {
using namespace GameMsg;

void OnRecordBook(const UserQueryBattleRecordBookResponse& answer) {
    Raise(LobbyEvent::LOBBY_USER_QUERYRECORD_DONE, ReadBook(answer));
}

void OnRecord(const UserQueryBattleRecordByIdResponse& answer) {
    const auto data = ReadBattle(answer.BattleRecord, answer.BattleRecord.RecordId);
    // Must be set before the record is shown, since the choice of the ally side depends on it.
    data->QueryRecordType = answer.Type;
    for (const auto& row : answer.BattleRecord.Records) AddDetails(*data, row);
    // Stored before it is shown, so that Find already knows the record by then.
    BaseDetailsDataMgr::Instance().Add(data);
    DetailsHelper::ShowRecord(data);
}

void OnStatistics(const UserQueryBattleStatisticsResponse& answer) {
    Raise(LobbyEvent::LOBBY_USER_STATISTICSDATA_UPDATE, ReadStatistics(answer.BattleStatistics));
    Raise(LobbyEvent::LOBBY_SHARE_CREATE_HERO_SKIN_LIST);
}

// The two equipment answers have no handler here: they go out as events with the message itself.
constexpr Receiver receivers[] = {
    Receive<UserQueryBattleRecordBookResponse>().Tip().Call<OnRecordBook>(),
    Receive<UserQueryBattleRecordByIdResponse>().Tip().Call<OnRecord>(),
    Receive<UserQueryBattleStatisticsResponse>().Tip().Call<OnStatistics>(),
    Receive<UserQueryHeroSuperiorityEquipResponse>().Tip().RaiseMessage(
        LobbyEvent::Lobby_GodPlayerEquip_Response),
    Receive<UserSetHeroSuperiorityEquipResponse>().Tip().RaiseMessage(
        LobbyEvent::Lobby_GodPlayerEquip_CommitResponse),
};
}   // namespace

// The array lasts as long as the program, so the span stays valid.
std::span<const Receiver> BattleRecordsReceivers() { return receivers; }
