/*
 * Splits the lobby's settlement of a battle into separate events and keeps the battle's record for
 * later screens. OnSettled leads the way: it raises the parts that the message has, hands the
 * record to KeepRecord and a tournament's outcome to RaiseTournament, and marks the settlement as
 * done at the end. The permission to rate arrives as a push of its own and is kept as a flag.
 */
#include "protocol/messages/battle_end.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/records/battle_record_rows.h"
#include "lobby/records/events.h"
#include "lobby/records/personal_records.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/messages/room_member.h"
#include "lobby/rooms/messages/room_messages.h"
#include "lobby/tournaments/competition_end.h"

// After a battle: the lobby settles it, and may ask the player for a rating. The result screens receive the
// battle's rewards through one event for each kind.
namespace {
using namespace GameMsg;
using Settlement = BattleEndRewardResponse;
namespace Event = UILogicEventDefine;

// Experience, money and ladder score share this event, so listeners must look at the type to tell
// them apart.
void RaiseReward(const Settlement::Reward& reward, BattleEndRewardArgs::RewardType type) {
    Raise(Event::UILogicEvent_LobbyEnd,
          BattleEndRewardArgs{reward.Daily, reward.First, reward.Multi, reward.Limited, reward.Vip, type});
}

// ReadBattle lays out the battle, then AddDetails goes through the rows and returns the player
// that each belongs to, so that the catching player and the computer player's number can be added.
void KeepRecord(const Settlement& end) {
    const auto data = ReadBattle(end.BattleRecord, end.BattleRecordId);
    for (const auto& row : end.BattleRecord.Records) {
        auto& player = AddDetails(*data, row);
        player.catchUid = *row.CatchUid;
        player.npId = row.NpId;
        SetSociety(player.uid, player.sex, player.auth);
    }
    // A player who left early may have opened their list of battles, which lacks this one.
    LobbyPersonalRecordsMgr& records = LobbyPersonalRecordsMgr::Instance();
    // Clearing comes before storing, so that it can't take the new battle away too. Both fields
    // and the event then share one object, and a change through one of them shows in the others.
    records.Clear();
    records.LastBattle = records.OtherTmpData = data;
    Raise(Event::UILogicEvent_BattleEndRecord, data);
}

void RaiseTournament(const Settlement& end) {
    const auto& players = end.BattleRecord.Records;
    // The player's side is taken from their own row. If no row has their uid, -1 is passed in
    // place of a camp.
    const auto ownRecord = std::ranges::find_if(
        players, [](const auto& row) { return *row.Uid == SummonerMgr::Instance().PlayerUid; });
    RaiseCompetitionEnd(end.CpRoomInfo, CompetitionEndArgs::Battle, end.BattleRecord.WinCamp,
                        ownRecord == players.end() ? -1 : ownRecord->Camp);
}

// The parts are optional, and each is raised only if its Has flag is set; a settlement without any
// still sets bLobbyEnd.
void OnSettled(Settlement& end) {
    GameLogging::Info("Received the battle's result from the lobby");
    if (end.HasExp) RaiseReward(end.Exp, BattleEndRewardArgs::EXP);
    if (end.HasMoney) RaiseReward(end.Money, BattleEndRewardArgs::MONEY);
    if (end.HasLadderScore) RaiseReward(end.LadderScore, BattleEndRewardArgs::LADDERSCORE);
    if (end.HasMastery)
        Raise(Event::UILogicEvent_LobbyEnd_Mastery,
              BattleEndMasteryArgs{end.Mastery.HeroId, end.Mastery.TotalNum, end.Mastery.AddNum});
    // This event and the legion's carry a pointer to the message itself, not a copy of the values.
    if (end.HasScoreChest) Raise(Event::UILogicEvent_LobbyEnd_ScoreChest, &end);
    if (end.HasLegion) Raise(Event::UILogicEvent_LobbyEnd_Legion, &end);
    if (end.HasHonorShow) {
        const auto& honor = end.HonorShow;
        Raise(Event::UILogicEvent_LobbyEndHonor,
              BattleEndHonorArgss{honor.TripleKill, honor.QuadraKill, honor.PentaKill, honor.Legendary,
                                  honor.Mvp});
    }
    if (end.HasBattleRecord) KeepRecord(end);
    if (end.HasExchangeItem)
        Raise(Event::UILogicEvent_LobbyEnd_ExchangeItem,
              BattleEndExchangeItemArgs{end.ExchangeItem.ItemId, end.ExchangeItem.Num});
    if (end.HasCpRoomInfo) RaiseTournament(end);
    BattleResultData::Instance().battleEndData.bLobbyEnd = true;
    // The result can arrive while the player is still loading into the battle; that case gets an
    // event of its own.
    if (UserInfoManager::Instance().UserState.Value() == UIEnum::UserState::BattleLoading)
        Raise(LevelEventDefine::LOBBYMSG_BATTLE_END_WHEN_LOADING);
}

void OnMayEvaluate(const PushEvaluateNotify&) {
    // The flag outlasts the event, so code that wasn't listening at that moment can still read it.
    UserInfoManager::Instance().CanEvaluate = true;
    Raise(LobbyEvent::PUSH_EVALUATE_NOTIFY);
}

constexpr Receiver receivers[] = {
    Receive<BattleEndRewardResponse>().Call<OnSettled>(),
    Receive<EvaluateBattleResponse>().Tip().Raise(SocialityEventDefine::AppraiseVaSuccess),
    Receive<PushEvaluateNotify>().Call<OnMayEvaluate>(),
};
}   // namespace

std::span<const Receiver> BattleEndReceivers() { return receivers; }
