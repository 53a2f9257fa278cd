#include "base/date_time.h"
#include "base/system_time.h"
#include "devserver/goods.h"
#include "devserver/player.h"
#include "devserver/progress.h"
#include "devserver/service.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/events.h"
#include "protocol/messages/lotteries.h"
#include "protocol/messages/role.h"

// Lotteries: the two rings of the gold store, the wheels of new heroes and skins, and the lucky dial.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
using Kind = GoodsKind;

// ---- Draws that a player has left today. Days begin at the same time for all lotteries.

using Lottery = ShopRewardType;
constexpr int drawsADay = 100;

struct DrawState {
    int drawsToday = 0, luck = 0;
};

DrawState DrawnBy(World& world, Role role, Lottery lottery) {
    Rows row = world.database.Query(
        "SELECT today * (day = ?3), luck FROM lotteries WHERE role = ?1 AND lottery = ?2", role, int(lottery),
        Today());
    return row.Next() ? DrawState{int(row.Number(0)), int(row.Number(1))} : DrawState();
}

// Takes the price if the player may draw; returns the reason why not. Diamonds won are added in the same
// step, as clients hold back one change of a balance until the draw has been shown.
Code Pay(World& world, Role role, Lottery lottery, int draws, const Goods& price, int wonDiamonds = 0) {
    DrawState state = DrawnBy(world, role, lottery);
    if (state.drawsToday + draws > drawsADay) return SoldOut;
    if (Owned(world, role, price) < price.count) return price.kind == Kind::Pebbles ? NoPebbles : NoDiamonds;
    if (wonDiamonds)
        world.database.Do("UPDATE roles SET emoney = emoney + ? WHERE id = ?", wonDiamonds, role);
    if (!Take(world, role, price)) return Refused;
    state = {state.drawsToday + draws, (state.luck + draws) % 101};
    world.database.Do(
        "INSERT OR REPLACE INTO lotteries (role, lottery, today, day, luck) VALUES (?, ?, ?, ?, ?)", role,
        int(lottery), state.drawsToday, Today(), state.luck);
    PushRoleUpdate push;
    push.HasDrawRewardDetail = true;
    auto& detail = AddTo(push.DrawRewardDetail);
    detail.RewardType = lottery;
    detail.Num = drawsADay - state.drawsToday;
    if (lottery == Lottery::Gold) {
        push.SkillPoint = state.luck;
        push.HasSkillPoint = true;
    }
    if (lottery == Lottery::GoldTrainee) {
        push.SkillPointCopy = state.luck;
        push.HasSkillPointCopy = true;
    }
    Push(world, role, push);
    return Done;
}

// ---- The gold store. Places six and seven are inside the ring.

constexpr Goods nothing{Kind::Gold, 0, 0};
// Except for the jackpot, no prize is in the currency of the price.
constexpr Goods poison[] = {{Kind::Item, JackpotItem},
                            {Kind::Gold, 0, 500},
                            {Kind::Item, HeroFragment, 10},
                            {Kind::Rune, 603120},
                            {Kind::Item, PetStone, 10},
                            nothing,
                            nothing,
                            {Kind::Hero, 1012},
                            {Kind::Item, GoldStone, 5},
                            {Kind::Item, SkinFragment, 10},
                            {Kind::Pebbles, 0, 60},
                            {Kind::Skin, 100201}};
constexpr Goods trainee[] = {{Kind::Hero, 1008},
                             {Kind::Gold, 0, 300},
                             {Kind::Rune, 600110},
                             {Kind::Item, Horn},
                             {Kind::Item, PetStone, 5},
                             nothing,
                             nothing,
                             {Kind::Rune, 602210},
                             {Kind::Item, GoldStone, 2},
                             {Kind::Item, HeroFragment, 5},
                             {Kind::Diamonds, 0, 20},
                             {Kind::Item, ExpCard}};

constexpr struct Ring {
    int type;
    Lottery lottery;
    Kind money;
    std::span<const Goods> prizes;
    int prices[3];   // for one, five and ten draws
} rings[] = {{1, Lottery::GoldTrainee, Kind::Pebbles, trainee, {30, 140, 270}},
             {2, Lottery::Gold, Kind::Diamonds, poison, {20, 95, 180}}};

const Ring* RingOf(int type) {
    const auto* const ring = std::ranges::find(rings, type, &Ring::type);
    return ring == std::end(rings) ? nullptr : ring;
}

Code QueryRing(World&, Connection&, const StoreQueryRefineRewardInfoRequest& request,
               StoreQueryRefineRewardInfoResponse& answer) {
    const Ring* const ring = RingOf(request.Type);
    if (!ring) return Refused;
    answer.Type = request.Type;
    for (const Goods& prize : ring->prizes) {
        auto& place = AddTo(answer.Item);
        place.Position = int(answer.Item.size());
        if (prize.count) Describe(prize, AddTo(place.Items));
    }
    for (const int price : ring->prices) {
        auto& entry = AddTo(answer.SparismInfo);
        entry.Id = int(answer.SparismInfo.size());
        entry.Emoney = price;
    }
    return Done;
}

struct Jackpot {
    int period = 1, diamonds = 0;
};

Jackpot JackpotNow(World& world) {   // grows with every draw for diamonds since it was last won
    constexpr int first = 1000, diamondsPerDraw = 2;
    Rows row =
        world.database.Query("SELECT (SELECT count(*) + 1 FROM jackpots), (SELECT draws FROM jackpot)");
    row.Next();
    return {int(row.Number(0)), first + diamondsPerDraw * int(row.Number(1))};
}

// `row` has the columns role, diamonds, time and period.
template <class Record> void TellWinner(World& world, Rows& row, Record& record) {
    const auto winner = FindPlayer(world.database, row.Number(0));
    if (!winner) return;
    Describe(*winner, record);
    if constexpr (requires { record.Period; }) {
        record.Emoney = int(row.Number(1));
        record.Period = int(row.Number(3));
        record.Time = std::stoll(DateTime::FromStamp(row.Number(2)).ToString("yyMMddHHmm"));
    } else
        record.Reward = int(row.Number(1));
}

Code QueryWinner(World& world, Connection&, const StoreGetRewardRoleInfoRequest&,
                 StoreGetRewardRoleInfoResponse& answer) {
    answer.Jackpot = JackpotNow(world).diamonds;
    Rows row = world.database.Query(
        "SELECT role, diamonds, time, period FROM jackpots ORDER BY period DESC LIMIT 1");
    answer.HasRes = row.Next();
    if (answer.HasRes) TellWinner(world, row, answer.Res);
    return Done;
}

Code QueryWinners(World& world, Connection&, const StoreGoldGetJackPotRecordRequest& request,
                  StoreGoldGetJackPotRecordResponse& answer) {
    const int offset = std::max(1, request.Begin) - 1;   // clients count from 1, and also use 0 for the first
    for (Rows row =
             world.database.Query("SELECT role, diamonds, time, period FROM jackpots ORDER BY period DESC "
                                  "LIMIT ? OFFSET ?",
                                  std::clamp(request.Num, 0, 20), offset);
         row.Next();)
        TellWinner(world, row, AddTo(answer.Record));
    return Done;
}

Code Draw(World& world, Connection& client, const StoreRefiningGoldRequest& request,
          StoreRefiningGoldResponse& answer) {
    answer.Type = request.Type;
    const Ring* const ring = RingOf(request.Type);
    const auto size = request.Num == 1 ? 0u : request.Num == 5 ? 1u : 2u;
    if (!ring || (size == 2 && request.Num != 10)) return Refused;
    std::vector<Goods> prizes;
    int wonDiamonds = 0;
    for (int i = 0; i < request.Num; ++i) {
        Goods prize = nothing;
        const auto isTopPrize = [&] {
            return prize.kind == Kind::Hero || prize.kind == Kind::Skin || prize.id == JackpotItem;
        };
        while (!prize.count || (isTopPrize() && (wonDiamonds || RandomBelow(20))))
            prize = ring->prizes[RandomBelow(int(ring->prizes.size()))];
        if (prize.id == JackpotItem) wonDiamonds = JackpotNow(world).diamonds;
        prizes.push_back(prize);
    }
    const Role role = *client.role;
    if (const Code refusal =
            Pay(world, role, ring->lottery, request.Num, {ring->money, 0, ring->prices[size]}, wonDiamonds))
        return refusal;
    for (const Goods& prize : prizes)
        Describe(prize.id == JackpotItem ? prize : Give(world, role, prize), AddTo(answer.Items));
    if (wonDiamonds) {
        world.database.Do("INSERT INTO jackpots (period, role, diamonds, time) VALUES (?, ?, ?, ?)",
                          JackpotNow(world).period, role, wonDiamonds, SystemTime::UtcSeconds());
        world.database.Do("UPDATE jackpot SET draws = 0");
        const auto winner = FindPlayer(world.database, role);
        answer.RewardJackPot = answer.RewardMoney = wonDiamonds;
        answer.RoleName = winner->name;
        Describe(*winner, answer);
        answer.HasRewardJackPot = answer.HasRewardMoney = answer.HasRoleName = true;
        answer.HasLookFace = answer.HasHeadFrame = answer.HasVipLev = true;
    }
    if (ring->lottery == Lottery::Gold)
        world.database.Do("UPDATE jackpot SET draws = draws + ?", request.Num);
    answer.Jackpot = JackpotNow(world).diamonds;
    return Done;
}

// What gold stones can buy; some of it is limited per day.
constexpr struct {
    int item, stones, maxPerDay;   // 0: unlimited
} forged[] = {{HeroFragment, 3, 0}, {SkinFragment, 3, 0}, {AllHeroCard, 400, 1},
              {Horn, 2, 5},         {PetStone, 1, 0},     {GoldCard, 4, 0}};
constexpr int forgingStore = int(GoodsType::GoldStoreForging);

Code QueryForged(World&, Connection&, const StoreQueryRefineStoreInfoRequest&,
                 StoreQueryRefineStoreInfoResponse& answer) {
    for (const auto& ware : forged) {
        auto& entry = AddTo(answer.Item);
        entry.Id = ware.item;
        entry.Glod = ware.stones;
        entry.Position = int(answer.Item.size());
        entry.LimitType = ware.maxPerDay ? 2 : 1;
        entry.LimitNum = ware.maxPerDay;
        entry.LimitTime = "";
    }
    return Done;
}

int ForgedToday(World& world, Role role, int item) {
    Rows row = world.database.Query(
        "SELECT total(count) FROM bought WHERE role = ? AND store = ? AND id = ? AND day = ?", role,
        forgingStore, item, Today());
    row.Next();
    return int(row.Number(0));
}

Code BuyForged(World& world, Connection& client, const StoreBuyRefineItemRequest& request,
               StoreBuyRefineItemResponse& answer) {
    const Role role = *client.role;
    const auto* const ware =
        std::ranges::find_if(forged, [&](const auto& each) { return each.item == request.Itemid; });
    if (ware == std::end(forged) || request.Num < 1 || request.Num > 99) return Refused;
    const int bought = ForgedToday(world, role, ware->item) + request.Num;
    const bool hasAll = ware->item == AllHeroCard && Owned(world, role, {Kind::Item, AllHeroCard});
    if (hasAll || (ware->maxPerDay && bought > ware->maxPerDay)) return SoldOut;
    if (!Take(world, role, {Kind::Item, GoldStone, ware->stones * request.Num})) return NoStones;
    Give(world, role, {Kind::Item, ware->item, request.Num});
    world.database.Do("INSERT INTO bought (role, store, id, day, count) VALUES (?, ?, ?, ?, ?)", role,
                      forgingStore, ware->item, Today(), request.Num);
    PushRoleUpdate push;
    push.HasSpagirismBuyNum = true;
    auto& entry = AddTo(push.SpagirismBuyNum);
    entry.Itemid = ware->item;
    entry.Num = bought;
    Push(world, role, push);
    answer.Item.Itemid = ware->item;
    answer.Item.Num = request.Num;
    return Done;
}

// ---- New heroes and skins

constexpr Goods wheel[] = {{Kind::Item, HeroFragment, 15},
                           {Kind::Item, HeroFragment, 5},
                           {Kind::Item, SkinFragment, 8},
                           {Kind::Item, Horn}};
constexpr int oneTurnPrice = 30, fiveTurnsPrice = 140;

Code QueryWheel(World&, Connection&, const StoreQueryLotteryListRequest&,
                StoreQueryLotteryListResponse& answer) {
    answer.LotteryList.Emoney = oneTurnPrice;
    answer.LotteryList.MultiTimeEmoney = fiveTurnsPrice;
    for (const Goods& prize : wheel) {
        auto& place = AddTo(answer.LotteryList.Lottery);
        place.Sequence = int(answer.LotteryList.Lottery.size());
        place.WinItem = prize.id;
        place.Num = prize.count;
    }
    return Done;
}

Code TurnWheel(World& world, Connection& client, const StoreNewLotteryRequest& request,
               StoreNewLotteryResponse& answer) {
    if (request.Type != 1 && request.Type != 2) return Refused;
    const bool isFive = request.Type == 2;
    const int turns = isFive ? 5 : 1;
    constexpr int maxHeroId = 9999;
    if (const Code refusal =
            Pay(world, *client.role, request.TypeId > maxHeroId ? Lottery::NewSkin : Lottery::NewHero, turns,
                {Kind::Diamonds, 0, isFive ? fiveTurnsPrice : oneTurnPrice}))
        return refusal;
    for (int i = 0; i < turns; ++i) {
        const Goods& prize = wheel[RandomBelow(int(std::size(wheel)))];
        Give(world, *client.role, prize);
        auto& reward = AddTo(answer.Rewards);
        reward.WinItem = prize.id;
        reward.Num = prize.count;
    }
    return Done;
}

// ---- The lucky dial: a few turns for every player in their first week

constexpr int turnsOfDial = 3, week = 7 * 24 * 60 * 60;
constexpr Goods dial[] = {{Kind::Item, GoldCard, 2}, {Kind::Item, PetStone, 20},
                          {Kind::Item, Horn, 3},     {Kind::Item, HeroFragment, 30},
                          {Kind::Item, ExpCard, 1},  {Kind::Item, SkinFragment, 50}};

int TurnsLeft(World& world, Role role) {
    Rows row = world.database.Query("SELECT ? - count(*) FROM dialed WHERE role = ?", turnsOfDial, role);
    row.Next();
    return std::max(0, int(row.Number(0)));
}

void TellDial(auto& answer) {
    answer.HasWheelInfo = true;
    answer.WheelInfo.Level = 1;
    answer.WheelInfo.Emoney = 50;
    for (const Goods& prize : dial) {
        auto& reward = AddTo(answer.WheelInfo.Reward);
        Describe(prize, reward);
        reward.BigReward = prize.count >= 30;
    }
}

Code QueryDial(World& world, Connection& client, const QueryNewBirdLuckyWheelInfoRequest&,
               QueryNewBirdLuckyWheelInfoResponse& answer) {
    Rows role = world.database.Query("SELECT createTime FROM roles WHERE id = ?", *client.role);
    role.Next();
    answer.ExpireTime = int(role.Number(0)) + week;
    answer.Level = 1;
    answer.RemainNum = TurnsLeft(world, *client.role);
    answer.HasExpireTime = answer.HasLevel = answer.HasRemainNum = true;
    TellDial(answer);
    for (Rows row = world.database.Query("SELECT time, prize FROM dialed WHERE role = ?", *client.role);
         row.Next();) {
        auto& record = AddTo(answer.Records);
        Describe(dial[row.Number(1)], record);
        record.Time = int(row.Number(0));
    }
    return Done;
}

Code TurnDial(World& world, Connection& client, const QueryStartTurnNewBirdLuckyWheelRequest&,
              QueryStartTurnNewBirdLuckyWheelResponse& answer) {
    const Role role = *client.role;
    const int left = TurnsLeft(world, role);
    if (left == 0) return Refused;
    const int prize = RandomBelow(int(std::size(dial)));
    const std::int64_t now = SystemTime::UtcSeconds();
    world.database.Do("INSERT INTO dialed (role, time, prize) VALUES (?, ?, ?)", role, now, prize);
    Give(world, role, dial[prize]);
    answer.RandomIndex = prize;
    answer.Level = 1;
    answer.RemainNum = left - 1;
    answer.HasRandomIndex = answer.HasLevel = answer.HasRemainNum = true;
    auto& record = AddTo(answer.Records);
    Describe(dial[prize], record);
    record.Time = int(now);
    return Done;
}

constexpr Service rows[] = {
    On<QueryRing>(), On<Draw>(),       On<QueryWinner>(), On<QueryWinners>(), On<QueryForged>(),
    On<BuyForged>(), On<QueryWheel>(), On<TurnWheel>(),   On<QueryDial>(),    On<TurnDial>(),
};
}   // namespace

// The player's remaining draws today, and the daily goods already bought in the refinery.
template <class M> static void DescribeDay(World& world, Role role, M& info) {
    for (const Lottery lottery : {Lottery::Gold, Lottery::NewHero, Lottery::NewSkin, Lottery::GoldTrainee}) {
        const DrawState state = DrawnBy(world, role, lottery);
        auto& detail = AddTo(info.DrawRewardDetail);
        detail.RewardType = lottery;
        detail.Num = drawsADay - state.drawsToday;
        if (lottery == Lottery::Gold) info.SkillPoint = state.luck;
        if (lottery == Lottery::GoldTrainee) info.SkillPointCopy = state.luck;
    }
    for (const auto& ware : forged) {
        if (!ware.maxPerDay) continue;
        auto& entry = AddTo(info.SpagirismBuyNum);
        entry.Itemid = ware.item;
        entry.Num = ForgedToday(world, role, ware.item);
    }
}

void TellLotteries(World& world, Role role, EnterEnterResponse::_RoleInfo& info) {
    DescribeDay(world, role, info);
}

void TellLotteries(World& world, Role role) {
    PushRoleUpdate push;
    DescribeDay(world, role, push);
    push.HasDrawRewardDetail = push.HasSpagirismBuyNum = true;
    Push(world, role, push);
}

std::span<const Service> LotteriesServices() { return rows; }
}   // namespace DevServer
