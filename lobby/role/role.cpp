/*
 * Turns the lobby's answers and pushes about the player into stored state and events for the
 * screens. The receivers table at the end pairs a message type either with a handler or directly
 * with an event, and RoleReceivers hands that table out. A handler that stores something does so
 * before it raises its events, so listeners can already read the new state from the managers.
 */
#include "protocol/messages/role.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/chat/events.h"
#include "lobby/common/events.h"
#include "lobby/items/prop_status.h"
#include "lobby/legion/events.h"
#include "lobby/login/messages.h"
#include "lobby/mail/events.h"
#include "lobby/profile/events.h"
#include "lobby/profile/info/credit.h"
#include "lobby/records/events.h"
#include "lobby/role/events.h"
#include "lobby/scoreboard/events.h"
#include "lobby/seasons/events.h"
#include "net/receivers.h"

// Receives the player's timed effects, reputation, praise and similar data.
namespace {
using namespace GameMsg;

// The list is added to what PropStatusManager already holds; a status that the answer leaves out
// isn't removed here. Both events follow the loop, so they are raised once, even for an empty
// list.
void OnStatuses(const UserQueryStatusesResponse& answer) {
    for (const auto& status : answer.Statuses)
        PropStatusManager::Instance().AddPropStatus(status.Type, status.TimeBar, status.Effect1);
    Raise(LobbyEvent::PROP_STATUS_INIT_ITEM);
    Raise(BattleEvent::BATTLE_QUERY_STATUSES);
}

void OnStatusUpsert(const PushStatusesUpsert& push) {
    PropStatusManager::Instance().AddPropStatus(push.Type, push.TimeBar, push.Effect1);
    Raise(LobbyEvent::PROP_STATUS_UPSERT_ITEM, push.Type);
    Raise(LobbyEvent::DELETE_BANNED_BANWAR);
}

// The event comes after the deletion and carries just the type, so a listener can't expect to look
// up the old status.
void OnStatusDel(const PushStatusesDel& push) {
    PropStatusManager::Instance().DeletePropStatus(push.Type);
    Raise(LobbyEvent::PROP_STATUS_DELETE_ITEM, push.Type);
    Raise(LobbyEvent::DELETE_BANNED_BANWAR);
}

void OnPower(const PushPowerUpdate& push) {
    UserInfoManager::Instance().SetPowerData(push.WeekPow, push.MonthPow);
}

// Serves both the answer and the push, because they name these fields alike. The values are
// matched by position, so their order has to follow that of Award.
template <class M> CreditStateDataMgr::Award AwardOf(const M& message) {
    return {message.TargetReputation, message.SerialDay, message.KeepSecs, message.AwardSkin,
            message.RestDayTip};
}

void OnAward(const GetReputationAwardInfoResponse& answer) {
    CreditStateDataMgr::Instance().SetData(AwardOf(answer));
}

void OnAwardPush(const PushReputationAward& push) {
    CreditStateDataMgr::Instance().UpdateData(AwardOf(push), push.Reputation);
}

// Builds a new list and replaces the stored one as a whole.
void OnReputationRecords(const QueryReputationRecordResponse& answer) {
    std::vector<CreditRecord> records;
    for (const auto& record : answer.Records)
        records.push_back({record.ActionId, record.Num, record.CreateTime});
    // Newest first. Records with equal times keep the order in which they were sent: times 5, 9, 5
    // become 9, 5, 5, with the first 5 still ahead of the second.
    std::stable_sort(records.begin(), records.end(),
                     [](const auto& a, const auto& b) { return a.date > b.date; });
    CreditDataManager::Instance().Records = std::move(records);
    Raise(LobbyEvent::LOBBY_CREDIT_RECORD_CALLBACK);
}

// The first event passes a pointer to the answer itself; the second has no data, so it has to come
// after the first has delivered it.
void OnRoleDetail(UserGetRoleDetailResponse& answer) {
    Raise(LobbyEvent::LEGION_GET_ROLE_INFO_DETAIL, &answer);
    Raise(LobbyEvent::LEGION_GET_ROLE_INFO_DETAIL_REFRESH_UI);
}

constexpr Receiver receivers[] = {
    Receive<UserQueryStatusesResponse>().Tip().Call<OnStatuses>(),
    Receive<PushStatusesUpsert>().Call<OnStatusUpsert>(),
    Receive<PushStatusesDel>().Call<OnStatusDel>(),
    Receive<PushPowerUpdate>().Call<OnPower>(),
    Receive<QueryRedInfoResponse>().Tip().RaiseMessage(RedPointEventDefine::REDPOINT_SERVER_DATA_SET),
    Receive<QueryReputationRecordResponse>().Hint().Call<OnReputationRecords>(),
    Receive<GetReputationAwardInfoResponse>().Call<OnAward>(),
    Receive<PushReputationAward>().Call<OnAwardPush>(),
    Receive<PushBattlePraise>().Raise<&PushBattlePraise::Msg>(LobbyEvent::BATTLE_END_BE_CLICK_GOOD),
    Receive<UserPraiseOtherResponse>().Tip().Raise<&UserPraiseOtherResponse::TargetId>(
        BattleEvent::BATTLE_END_PRAISEOTHER_SUCCESS),
    Receive<UserGetRoleDetailResponse>().Tip().Call<OnRoleDetail>(),
    Receive<QueryPrimaryLadderResponse>().Tip().RaiseMessage(NewSeasonEvent::MSG_NEWSEASON_ADVERTISE_RECEIVE),
};
}   // namespace

// The span points to a static table, so it stays valid after the call.
std::span<const Receiver> RoleReceivers() { return receivers; }
