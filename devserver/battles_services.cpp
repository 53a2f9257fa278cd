#include "base/numbers.h"
#include "devserver/goods.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "net/messages/ad_rewards.h"
#include "net/messages/battle_records.h"
#include "net/messages/hero_equipment.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/role.h"

// Battles and what players earn. This server has no battles of its own, so nobody has records, penalties or a
// rank.
namespace DevServer {
namespace {
using namespace GameMsg;

int QueryRecords(World&, Connection&, const UserQueryBattleRecordBookRequest& request,
                 UserQueryBattleRecordBookResponse& answer) {
    answer.PageId = request.PageId;
    answer.GameType = request.GameType;
    return Done;
}
int QueryRecord(World&, Connection&, const UserQueryBattleRecordByIdRequest&,
                UserQueryBattleRecordByIdResponse&) {
    return int(UserQueryBattleRecordByIdResponse::paramError);
}
int QueryStatistics(World&, Connection&, const UserQueryBattleStatisticsRequest& request,
                    UserQueryBattleStatisticsResponse& answer) {
    using Statistics = UserQueryBattleStatisticsResponse::_BattleStatistics;
    answer.BattleStatistics.SType = Statistics::StatisticsType(request.SType);
    return Done;
}
int QueryLadder(World&, Connection&, const QueryPrimaryLadderRequest&, QueryPrimaryLadderResponse& answer) {
    answer.SeasonId = Season::id;
    return Done;
}

// ---- Equipment that players recommend for their heroes

constexpr int changes = 3;   // of a player for a hero

int QueryEquipment(World& world, Connection& client, const UserQueryHeroSuperiorityEquipRequest& request,
                   UserQueryHeroSuperiorityEquipResponse& answer) {
    answer.HeroId = request.HeroId;
    answer.LimitTimes = changes;
    Rows lists = world.database.Query("SELECT role, items, times FROM equipment WHERE hero = ? LIMIT 50",
                                      request.HeroId);
    while (lists.Next()) {
        const Role role = lists.Number(0);
        if (role == *client.role) answer.EditEquipTimes = int(lists.Number(2));
        const auto player = FindPlayer(world.database, role);
        if (!player) continue;
        auto& great = AddTo(answer.Res);
        Describe(*player, great);
        for (const std::string& item : Split(lists.Text(1), ","))
            great.Equips.push_back(parseNumber<int>(item).value_or(0));
    }
    return Done;
}
int SetEquipment(World& world, Connection& client, const UserSetHeroSuperiorityEquipRequest& request,
                 UserSetHeroSuperiorityEquipResponse&) {
    std::string items;
    for (const int item : request.Equips) items += (items.empty() ? "" : ",") + std::to_string(item);
    return world.database.Do(
               "INSERT INTO equipment (role, hero, items, times) VALUES (?, ?, ?, 1) ON CONFLICT "
               "DO UPDATE SET items = excluded.items, times = times + 1 WHERE times < ?",
               *client.role, request.HeroId, items, changes)
               ? Done
               : Refused;
}

// ---- Rewards for advertisements

constexpr int advertisements = 5;   // a day

int Watched(World& world, const Connection& client) {
    Rows day =
        world.database.Query("SELECT times FROM adRewards WHERE role = ? AND day = ?", *client.role, Today());
    return day.Next() ? int(day.Number(0)) : 0;
}
int QueryAdvertisements(World& world, Connection& client, const GetAdRewardDataRequest&,
                        GetAdRewardDataResponse& answer) {
    answer.Times = Watched(world, client);
    answer.Start = Season::begin;
    answer.End = Season::end;
    return Done;
}
int RewardAdvertisement(World& world, Connection& client, const GetAdRewardRequest&,
                        GetAdRewardResponse& answer) {
    constexpr Goods gold{GoodsKind::Gold, 0, 100};
    if (Watched(world, client) >= advertisements) return Refused;
    world.database.Do("INSERT INTO adRewards (role, day, times) VALUES (?, ?, 1) ON CONFLICT DO UPDATE SET "
                      "times = times + 1",
                      *client.role, Today());
    answer.Times = Watched(world, client);
    Describe(gold, AddTo(answer.RewardArr));
    Give(world, *client.role, gold);
    return Done;
}

using Id = ELobbyMsgProto;
constexpr Service services[] = {
    On<QueryRecords>(Id::UserQueryBattleRecordBook),
    On<QueryRecord>(Id::UserQueryBattleRecordById),
    On<QueryStatistics>(Id::UserQueryBattleStatistics),
    On<QueryLadder>(Id::QueryPrimaryLadder),
    Nothing<QueryRedInfoResponse>(Id::QueryRedInfo),
    Nothing<QueryReputationRecordResponse>(Id::QueryReputationRecord),
    Nothing<GetReputationAwardInfoResponse>(Id::GetReputationAwardInfo),
    Nothing<UserGetRoleDetailResponse>(Id::getRoleInfoDetail),

    On<QueryEquipment>(Id::UserQueryHeroSuperiorityEquip),
    On<SetEquipment>(Id::UserSetHeroSuperiorityEquip),

    On<QueryAdvertisements>(Id::GetAdRewardData),
    On<RewardAdvertisement>(Id::GetAdReward),
};
}   // namespace

std::span<const Service> BattlesServices() { return services; }
}   // namespace DevServer
