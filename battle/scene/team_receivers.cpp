/*
 * Converts the server's messages about the whole battle into events for panels, map and actors,
 * and writes the final results into the lobby's record. A handler typically copies the fields into
 * an argument struct, with the types that listeners use, and raises it at once. Two of them store
 * data as well: OnInsBaseInfo in BattleDataManager, and OnBattleResult in the record that it
 * shares with the lobby through OtherTmpData. The table at the end decides which handler gets
 * which message.
 */
#include "base/numbers.h"
#include "base/player_text.h"
#include "battle/control/events.h"
#include "battle/events/actor_args.h"
#include "battle/events/battle_args.h"
#include "battle/minimap/events.h"
#include "battle/minimap/map_marks.h"
#include "battle/panels/events.h"
#include "battle/scene/events.h"
#include "battle/scene/receivers.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/world_place.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "lobby/chat/chat_channel.h"
#include "lobby/chat/events.h"
#include "lobby/chat/phrases.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/records/events.h"
#include "lobby/records/personal_records.h"
#include "lobby/rooms/room_mgr.h"
#include "net/message_args.h"
#include "protocol/honors.h"
#include "protocol/messages/battle_chat.h"
#include "protocol/messages/battle_instance.h"
#include "protocol/messages/battle_map.h"
#include "protocol/messages/battle_results.h"

// Handlers for the server's messages about the whole battle, and for chat.
using namespace GameMsg;

namespace {
namespace Event = LevelEventDefine;

// ---- Chat

void OnTalk(const MsgTalk& talk) {
    // With all other channels gone after this line, one comparison below is enough to tell team
    // from battle.
    if (talk.Channel != MsgTalk::channelTeam && talk.Channel != MsgTalk::channelBattle) return;
    using enum eChatChannelType;
    // Name and words are written by players, so text marks are taken out before a panel shows
    // them.
    BattleChatData line{talk.Channel == MsgTalk::channelTeam ? BattleTeam : BattleWorld,
                        int(talk.TalkerFromUserid), WithoutTextMarks(*talk.TalkerFromName),
                        WithoutTextMarks(*talk.Words)};
    Raise(BattleEvent::BATTLE_CHAT_RECEIVE, line);
}

void OnSpeak(const MsgSpeak& speech) {
    // The content is the number of a prepared phrase, so "12" looks up phrase 12. Text that isn't
    // a number becomes -1; if there is no such phrase, nothing is shown.
    const BattleTalkData* const phrase =
        BattleTalkDataMgr::Instance().Get(ParseNumber<int>(*speech.SzContent).value_or(-1));
    if (!phrase) return;
    // Defense phrases stand out in a color of their own, the others are white.
    TalkInfoArgs args{int(speech.IdSpeaker), speech.DwTime, phrase->ContentStr(), phrase->m_voice,
                      phrase->m_type == BattleTalkType::Defense ? Color{1, 0.77f, 0, 1} : Color{1, 1, 1, 1}};
    // Raised first, so that its listeners have acted before the phrase itself arrives.
    Raise(BattleEvent::BATTLE_TALKTIP_SHOW);
    Raise(BattleEvent::BATTLE_TALK, args);
}

void OnTalkAction(const MsgTalkAction& mute) {
    // The list of masked users is copied through its iterators, so args has its own and doesn't
    // depend on the message.
    DontChatInfoArgs args{
        int(mute.Actiontype), int(mute.Maskuserid), {mute.Maskuserlist.begin(), mute.Maskuserlist.end()}};
    Raise(BattleEvent::BATTLE_DONT_CHAT, args);
}

// ---- Marks on the map

void OnMapMark(const MsgMapMark& marks) {
    // One event carries all marks, and it is raised for an empty list too. The icon isn't part of
    // the message: it is looked up by the mark's group.
    MapMarkArgs args;
    for (const auto& mark : marks.MarkInfoList)
        args.m_mapMarks.push_back({int(mark.IdGroup), mark.BMark,
                                   WorldPlace(mark.FPosX, mark.FPosY, mark.FPosZ),
                                   MapMarkDataMgr::Instance().IconType(int(mark.IdGroup))});
    Raise(Event::MSG_MAP_MARK, args);
}

void OnBornTime(const MsgCreatureBornTime& message) {
    // IdGroup is the same key as in OnMapMark, so listeners can match the time to a mark.
    MapMarkBornTimeArgs args{int(message.IdGroup), int(message.BornTime)};
    Raise(Event::MSG_MAPMARK_BORN_TIME, args);
}

// ---- The battle

void OnInsUserAction(const MsgInsUserAction& action) {
    // Other actions of this message are ignored without a log entry.
    if (action.Action == MsgInsUserAction::actionInsWaitPrepareOK)
        Raise(UILogicEventDefine::UILogicEvent_NotifyPublicLoginSuccess);
}

void OnInsBaseInfo(const MsgNotifyInsBaseInfo& info) {
    BattleDataManager& battle = BattleDataManager::Instance();
    // No event is raised here. Code that needs these values reads them from BattleDataManager and
    // finds the former ones until this message has come.
    battle.surrenderCDTotalTime = int(info.AllowCapitulateTime);
    battle.GrantsFavours = info.GrantsFavours;
}

void OnCapitulate(const MsgCapitulateAction& vote) {
    // The fields are filled in for every ActionType; which of them count is left to the listeners.
    SurrenderArgs args;
    args.Action = SurrenderArgs::ActionType(vote.ActionType);
    args.UserId = int(vote.UserId);
    args.AgreeNum = int(vote.AgreeNum);
    args.OpposeNum = int(vote.OpposeNum);
    args.TotalNum = int(vote.TotalNum);
    args.Cooldown = int(vote.Cooldown);
    args.VoteRemainTime = int(vote.VoteRemainTime);
    args.VoteTotalTime = int(vote.VoteTotalTime);
    args.CapitulateRemainCd = int(vote.CapitulateRemainCd);
    args.capitulate_camp = int(vote.CapitulateCamp);
    // These flags are sent as numbers, and only 1 counts as true: 0 and an unexpected 2 both
    // become false.
    args.IsAlreadyVote = vote.IsAlreadyVote == 1;
    args.Agree = vote.Vote == 1;
    args.Result = vote.Result == 1;
    Raise(Event::ELE_SURRENDER, args);
}

void OnInsEnd(const MsgPvpInsEnd& end) {
    GameLogging::Info("The battle has ended");
    BattleInsEndArgs args{int(end.WinCamp), int(end.InsEndCode)};
    // RTSModule listens to this as well and stops passing on the player's steering.
    Raise(Event::BATTLE_INS_END, args);
}

void OnBattleData(const MsgPvpBattleData& data) {
    // An entry is one figure of one player, and DataType tells which. A player who is listed twice
    // gets two events, in the order of the message.
    for (const auto& player : data.UserData) {
        PvpBattleDataArgs args{int(player.UserId), int(player.DataType), int(player.Data)};
        ActorMsgChannelEventManager::Instance().RaiseEvent(Event::ELE_PVP_BATTLE_DATA, int(player.UserId),
                                                           args);
    }
}

// ---- Results

TotalBattleInfo Totals(const MsgPvpBattleResult::TotalBattleInfo& side) {
    return {int(side.TotalKill), int(side.TotalBekill), int(side.TotalAssist)};
}

// Starts a record when the lobby hasn't supplied one. The rows are left to OnBattleResult.
Ref<BattleRecordsData> NewRecord(const MsgPvpBattleResult& result, StatisticsResultData& statistics) {
    const Ref<BattleRecordsData> record = make<BattleRecordsData>();
    record->startTime = record->expendTime = result.BattleTime;
    record->winCamp = int(result.WinCamp);
    // Spectators may have no room.
    if (const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom())
        record->rType = RecordKindOf(room->RoomInfo->Type);
    record->recordId = std::to_string(result.IdPSBattle);
    // Must be done before the rows are filled, since OnBattleResult reads the honors back with
    // GetUserHonor.
    for (const auto& [player, honor] : BestPlayers(result)) statistics.AddUserHonor(player, honor);
    statistics.WinTotalBattleInfo = Totals(result.WinTotalBattleInfo);
    statistics.LoseTotalBattleInfo = Totals(result.LoseTotalBattleInfo);
    // Published so that results arriving later complete this record instead of starting another.
    LobbyPersonalRecordsMgr::Instance().OtherTmpData = record;
    return record;
}

// The lobby sends the same results, sometimes earlier; then its record is completed here. Each player has one
// row.
void OnBattleResult(const MsgPvpBattleResult& result) {
    StatisticsResultData& statistics = BattleResultData::Instance().battleEndData.statisticsResultData;
    Ref<BattleRecordsData> record = LobbyPersonalRecordsMgr::Instance().OtherTmpData;
    if (!record) record = NewRecord(result, statistics);
    // Positions follow the order of the message, starting at 0 and not separately for each camp.
    // The third player gets 2, even if the lobby's record had that row elsewhere.
    for (int pos = 0; const auto& player : result.UserData) {
        const auto same =
            std::ranges::find(record->records, *player.Psid, &BattleRecordsData::RecordData::uid);
        // A known player's row is updated in place, a new one is appended, so repeated results add
        // no second row. Appending can move the rows, which is why the search and the reference
        // are made anew for each player.
        auto& row = same == record->records.end() ? record->records.emplace_back() : *same;
        row.uid = *player.Psid;
        row.name = *player.UserName;
        row.vipLevel = int(player.VipLevel);
        row.battleLevel = int(player.BattleLevel);
        row.camp = int(player.Camp);
        row.pos = pos++;
        row.heroId = int(player.HeroId);
        row.eval = float(player.BattleScore);
        row.money = int(player.MoneyAmount);
        row.kill = int(player.KillNum);
        row.dead = int(player.DieNum);
        row.assists = int(player.AssistNum);
        row.serialKill = int(player.MaxSerialKill);
        row.onceKill = int(player.MaxOnceKill);
        row.damage = player.DamageAmount;
        row.beHurt = player.BeHurtAmount;
        row.damageHero = player.DamageHeroAmount;
        row.destroyBuild = int(player.DestroyBuild);
        row.killMonster = player.KillMonsterNum;
        // The lobby knows further honors.
        row.honor |= statistics.GetUserHonor(player.UserId) | HonorForMultiKill(row.onceKill);
        // Items are replaced, so repeated results don't list them twice. The honors above are
        // merged bit by bit instead: 4 from the lobby and 1 from here give 5.
        row.items.assign(player.Itemtype.begin(), player.Itemtype.end());
    }
    // Raised once after the loop, so that listeners don't see a half-filled record.
    Raise(UILogicEventDefine::UILogicEvent_BattleEndRecord, record);
}

// An entry without Call names a message that has no handler here.
constexpr Receiver receivers[] = {
    Receive<MsgTalk>().Call<OnTalk>(),
    Receive<MsgSpeak>().Call<OnSpeak>(),
    Receive<MsgTalkAction>().Call<OnTalkAction>(),
    Receive<MsgMapMark>().Call<OnMapMark>(),
    Receive<MsgCreatureBornTime>().Call<OnBornTime>(),

    Receive<MsgInsUserAction>().Call<OnInsUserAction>(),
    Receive<MsgNotifyInsBaseInfo>().Call<OnInsBaseInfo>(),
    Receive<MsgInsInfo>(),   // only for spectators
    Receive<MsgCapitulateAction>().Call<OnCapitulate>(),
    Receive<MsgPvpInsEnd>().Call<OnInsEnd>(),
    Receive<MsgPvpBattleData>().Call<OnBattleData>(),
    Receive<MsgPvpBattleResult>().Call<OnBattleResult>(),
};
}   // namespace

// start_receivers.cpp has an array of the same name. The unnamed namespaces keep the two apart,
// and only these functions give access to them.
std::span<const Receiver> BattleTeamReceivers() { return receivers; }
