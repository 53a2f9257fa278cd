/*
 * Runs the lotteries and the forge that sells items for gold stones. The rings and wheels go
 * through Pay, which checks the daily limit and the balance, takes the price, stores the new count
 * and pushes it to the player; prizes are given only after it returns Done. Rings choose their
 * prizes before paying, because a jackpot has to be credited within Pay, while wheels choose
 * afterwards. The dial is free and counts its turns in a table of its own. Prizes and prices come
 * from prizeTable.
 */
#include "base/date_time.h"
#include "base/system_time.h"
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "devserver/lotteries.h"
#include "devserver/player.h"
#include "devserver/progress.h"
#include "devserver/service.h"
#include "devserver/store.h"
#include "devserver/tables.h"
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
// The limit applies to each lottery separately.
constexpr int drawsADay = 100;

// The count starts again every day, while luck carries over.
struct DrawState {
    int drawsToday = 0, luck = 0;
};

// The comparison in the query yields 1 or 0, so a count from an earlier day is multiplied to 0
// while luck is kept. With 40 draws and luck 63 stored yesterday, the result is 0 and 63. A player
// without a row gets zeros.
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
    // Several draws are refused as a whole: after 98 draws, five more would make 103, so none
    // takes place.
    if (state.drawsToday + draws > drawsADay) return SoldOut;
    // The balance is checked before won diamonds are added, so a jackpot cannot pay for the draw
    // that won it.
    if (Owned(world, role, price) < price.count) return price.kind == Kind::Pebbles ? NoPebbles : NoDiamonds;
    if (wonDiamonds)
        world.database.Do("UPDATE roles SET emoney = emoney + ? WHERE id = ?", wonDiamonds, role);
    if (!Take(world, role, price)) return Refused;
    // Luck stays within 0 to 100: 98 and five draws make 103, which becomes 2.
    state = {state.drawsToday + draws, (state.luck + draws) % 101};
    // Count and day are written together, as DrawnBy trusts the count only if the day matches.
    world.database.Do(
        "INSERT OR REPLACE INTO lotteries (role, lottery, today, day, luck) VALUES (?, ?, ?, ?, ?)", role,
        int(lottery), state.drawsToday, Today(), state.luck);
    PushRoleUpdate push;
    push.HasDrawRewardDetail = true;
    auto& detail = push.DrawRewardDetail.emplace_back();
    detail.RewardType = lottery;
    detail.Num = drawsADay - state.drawsToday;
    // Each ring has its own field for luck; that of the wheels is stored but not sent.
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

// Prices are picked by position. Rings need three, for 1, 5 and 10 draws; the wheel needs two, for
// 1 and 5.
struct Draws {
    std::vector<int> prices;   // for one draw and for several at once
    std::vector<Goods> prizes;
    HAS_FIELDS;
};
FIELDS(Draws, COLUMN(prices), COLUMN(prizes))

// ---- The gold store

const TableValue<Draws> drawsForPebbles(prizeTable, "drawsForPebbles"),
    drawsForDiamonds(prizeTable, "drawsForDiamonds");

// Connects the type number in requests with the lottery to count, the currency to take and the
// prizes to draw from.
const struct Ring {
    int type;
    Lottery lottery;
    Kind money;
    const TableValue<Draws>& draws;

    static constexpr int places = 12;

    const Goods* PrizeAt(int place) const {   // from 0; null for two places, which are inside the ring
        if (place == 5 || place == 6) return nullptr;
        // Skips the two empty places: 0 to 4 are prizes 0 to 4, and 7 to 11 are prizes 5 to 9. The
        // table therefore needs at least ten prizes, or at() throws.
        return &draws->prizes.at(place < 5 ? place : place - 2);
    }
} rings[] = {{1, Lottery::GoldTrainee, Kind::Pebbles, drawsForPebbles},
             {2, Lottery::Gold, Kind::Diamonds, drawsForDiamonds}};

// Null for a type that no ring has; callers refuse the request then.
const Ring* RingOf(int type) {
    const auto* const ring = std::ranges::find(rings, type, &Ring::type);
    return ring == std::end(rings) ? nullptr : ring;
}

Code QueryRing(World&, Connection&, const StoreQueryRefineRewardInfoRequest& request,
               StoreQueryRefineRewardInfoResponse& answer) {
    const Ring* const ring = RingOf(request.Type);
    if (!ring) return Refused;
    answer.Type = request.Type;
    for (int i = 0; i < Ring::places; ++i) {
        auto& place = answer.Item.emplace_back();
        place.Position = i + 1;
        // Places inside the ring are sent too, without items, so that the positions stay complete
        // from 1 to 12.
        if (const Goods* const prize = ring->PrizeAt(i)) Describe(*prize, place.Items.emplace_back());
    }
    for (const int price : ring->draws->prices) {
        auto& entry = answer.SparismInfo.emplace_back();
        // The size already includes the new entry, so ids count from 1.
        entry.Id = int(answer.SparismInfo.size());
        entry.Emoney = price;
    }
    return Done;
}

struct Jackpot {
    int period = 1, diamonds = 0;
};

// The period is one more than the number of jackpots won. After 3 wins and 250 draws since the
// last one, this returns period 4 and 1000 + 2 * 250 = 1500 diamonds.
Jackpot JackpotNow(World& world) {   // grows with every draw for diamonds since it was last won
    constexpr int first = 1000, diamondsPerDraw = 2;
    Rows row =
        world.database.Query("SELECT (SELECT count(*) + 1 FROM jackpots), (SELECT draws FROM jackpot)");
    // A SELECT without FROM has exactly one row, so the result of Next need not be checked.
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
        // The time is sent as a number made of ten digits, which can exceed 32 bits, hence stoll.
        record.Time = std::stoll(DateTime::FromStamp(row.Number(2)).ToString("yyMMddHHmm"));
    } else
        record.Reward = int(row.Number(1));
}

Code QueryWinner(World& world, Connection&, const StoreGetRewardRoleInfoRequest&,
                 StoreGetRewardRoleInfoResponse& answer) {
    answer.Jackpot = JackpotNow(world).diamonds;
    Rows row = world.database.Query(
        "SELECT role, diamonds, time, period FROM jackpots ORDER BY period DESC LIMIT 1");
    // False until somebody has won; Res is then left empty.
    answer.HasRes = row.Next();
    if (answer.HasRes) TellWinner(world, row, answer.Res);
    return Done;
}

Code QueryWinners(World& world, Connection&, const StoreGoldGetJackPotRecordRequest& request,
                  StoreGoldGetJackPotRecordResponse& answer) {
    const int offset = std::max(1, request.Begin) - 1;   // clients count from 1, and also use 0 for the first
    // Newest first. Begin 0 and 1 both start at the latest win, and 21 skips 20. Clamping also
    // keeps out negative limits, which SQLite would take as unlimited.
    for (Rows row =
             world.database.Query("SELECT role, diamonds, time, period FROM jackpots ORDER BY period DESC "
                                  "LIMIT ? OFFSET ?",
                                  std::clamp(request.Num, 0, 20), offset);
         row.Next();)
        TellWinner(world, row, answer.Record.emplace_back());
    return Done;
}

Code Draw(World& world, Connection& client, const StoreRefiningGoldRequest& request,
          StoreRefiningGoldResponse& answer) {
    answer.Type = request.Type;
    const Ring* const ring = RingOf(request.Type);
    // The position of the price. 2 is also the result for unsupported numbers, so the next line
    // lets it pass only for ten draws.
    const auto size = request.Num == 1 ? 0u : request.Num == 5 ? 1u : 2u;
    if (!ring || (size == 2 && request.Num != 10)) return Refused;
    std::vector<Goods> prizes;
    int wonDiamonds = 0;
    for (int i = 0; i < request.Num; ++i) {
        const Goods* prize = nullptr;
        const auto isTopPrize = [&] {
            return prize->kind == Kind::Hero || prize->kind == Kind::Skin || prize->id == JackpotItem;
        };
        // Draws again for the empty places, and for 19 of 20 top prizes. Once a jackpot is won,
        // heroes, skins and further jackpots are all rejected for the rest of the request, so a
        // ring must also have ordinary prizes or this would not end. Testing for null first keeps
        // isTopPrize from dereferencing it.
        while (!prize || (isTopPrize() && (wonDiamonds || RandomBelow(20))))
            prize = ring->PrizeAt(RandomBelow(Ring::places));
        // The amount is fixed here, before the draws of this request are added to the jackpot.
        if (prize->id == JackpotItem) wonDiamonds = JackpotNow(world).diamonds;
        prizes.push_back(*prize);
    }
    const Role role = *client.role;
    // Nothing has been given or recorded so far, so a refusal simply discards the prizes chosen
    // above.
    if (const Code refusal = Pay(world, role, ring->lottery, request.Num,
                                 {ring->money, 0, ring->draws->prices.at(size)}, wonDiamonds))
        return refusal;
    // The jackpot item is only shown, since Pay has already added its diamonds. For other prizes
    // the client sees what Give returns.
    for (const Goods& prize : prizes)
        Describe(prize.id == JackpotItem ? prize : Give(world, role, prize), answer.Items.emplace_back());
    if (wonDiamonds) {
        // The period has to be read before this row exists, as it is derived from the number of
        // rows.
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
    // Comes after the reset, so the winning draws count towards the next jackpot: after a win with
    // ten draws it stands at 1020.
    if (ring->lottery == Lottery::Gold)
        world.database.Do("UPDATE jackpot SET draws = draws + ?", request.Num);
    answer.Jackpot = JackpotNow(world).diamonds;
    return Done;
}

// What gold stones can buy.
struct ForgedItem {
    int item = 0, stones = 0;
    int maxPerDay = 0;   // 0: unlimited
    HAS_FIELDS;
};
FIELDS(ForgedItem, COLUMN_AS("id", item), COLUMN_AS("goldStones", stones), FIELD_AS("perDay", maxPerDay))

const Table<ForgedItem> forged(prizeTable, "stoneForge");

Code QueryForged(World&, Connection&, const StoreQueryRefineStoreInfoRequest&,
                 StoreQueryRefineStoreInfoResponse& answer) {
    for (const ForgedItem& ware : *forged) {
        auto& entry = answer.Item.emplace_back();
        entry.Id = ware.item;
        entry.Glod = ware.stones;
        // Positions count from 1, in the order of the table.
        entry.Position = int(answer.Item.size());
        // 2 marks a daily limit, 1 none.
        entry.LimitType = ware.maxPerDay ? 2 : 1;
        entry.LimitNum = ware.maxPerDay;
    }
    return Done;
}

// Counts what BuyForged has recorded; both must use the same GoodsType, or the daily limit would
// never be reached.
int ForgedToday(World& world, Role role, int item) {
    return Bought(world, role, GoodsType::GoldStoreForging, item, ShopBuyLimitType::EveryDay);
}

Code BuyForged(World& world, Connection& client, const StoreBuyRefineItemRequest& request,
               StoreBuyRefineItemResponse& answer) {
    const Role role = *client.role;
    const auto ware = std::ranges::find(*forged, request.Itemid, &ForgedItem::item);
    // At least 1, as a negative number would turn the price around; at most 99 at once.
    if (ware == forged->end() || request.Num < 1 || request.Num > 99) return Refused;
    // Includes this request: with a limit of 5 and 3 already bought, asking for 3 more gives 6 and
    // is refused entirely.
    const int bought = ForgedToday(world, role, ware->item) + request.Num;
    // The card for all heroes is sold only to players who do not have one.
    const bool hasAll = ware->item == AllHeroCard && Owned(world, role, {Kind::Item, AllHeroCard});
    if (hasAll || (ware->maxPerDay && bought > ware->maxPerDay)) return SoldOut;
    // The last check, and the first step that changes anything. The item is given only if the
    // stones were taken.
    if (!Take(world, role, {Kind::Item, GoldStone, ware->stones * request.Num})) return NoStones;
    Give(world, role, {Kind::Item, ware->item, request.Num});
    RecordPurchase(world, role, GoodsType::GoldStoreForging, ware->item, request.Num);
    PushRoleUpdate push;
    push.HasSpagirismBuyNum = true;
    auto& entry = push.SpagirismBuyNum.emplace_back();
    entry.Itemid = ware->item;
    // The update carries today's total, while the answer below carries just this purchase.
    entry.Num = bought;
    Push(world, role, push);
    answer.Item.Itemid = ware->item;
    answer.Item.Num = request.Num;
    return Done;
}

// ---- New heroes and skins

const TableValue<Draws> wheel(prizeTable, "wheel");

Code QueryWheel(World&, Connection&, const StoreQueryLotteryListRequest&,
                StoreQueryLotteryListResponse& answer) {
    answer.LotteryList.Emoney = wheel->prices.at(0);
    answer.LotteryList.MultiTimeEmoney = wheel->prices.at(1);
    for (const Goods& prize : wheel->prizes) {
        auto& place = answer.LotteryList.Lottery.emplace_back();
        place.Sequence = int(answer.LotteryList.Lottery.size());
        place.WinItem = prize.id;
        place.Num = prize.count;
    }
    return Done;
}

// Type 1 is a single turn and type 2 is five. TypeId only decides which daily count is used, that
// of heroes or of skins; prizes and prices are the same.
Code TurnWheel(World& world, Connection& client, const StoreNewLotteryRequest& request,
               StoreNewLotteryResponse& answer) {
    if (request.Type != 1 && request.Type != 2) return Refused;
    const bool isFive = request.Type == 2;
    const int turns = isFive ? 5 : 1;
    constexpr int maxHeroId = 9999;
    if (const Code refusal =
            Pay(world, *client.role, request.TypeId > maxHeroId ? Lottery::NewSkin : Lottery::NewHero, turns,
                {Kind::Diamonds, 0, wheel->prices.at(isFive)}))
        return refusal;
    for (int i = 0; i < turns; ++i) {
        // Each turn is independent, so a prize can appear more than once in an answer.
        const Goods& prize = wheel->prizes[RandomBelow(int(wheel->prizes.size()))];
        Give(world, *client.role, prize);
        auto& reward = answer.Rewards.emplace_back();
        reward.WinItem = prize.id;
        reward.Num = prize.count;
    }
    return Done;
}

// ---- The lucky dial: a few turns for every player in their first week

constexpr int turnsOfDial = 3, week = 7 * 24 * 60 * 60;
const Table<Goods> dial(prizeTable, "luckyDial");

// Each turn is a row in "dialed". If there are more rows than turnsOfDial, say 5, the result is 0
// rather than -2.
int TurnsLeft(World& world, Role role) {
    const int turns = Number(world.database.Query("SELECT count(*) FROM dialed WHERE role = ?", role));
    return std::max(0, turnsOfDial - turns);
}

// Shared by responses that have WheelInfo. Prizes keep the order of the table, which is what
// RandomIndex refers to.
void TellDial(auto& answer) {
    answer.HasWheelInfo = true;
    answer.WheelInfo.Level = 1;
    answer.WheelInfo.Emoney = 50;
    for (const Goods& prize : *dial) {
        auto& reward = answer.WheelInfo.Reward.emplace_back();
        Describe(prize, reward);
        // Marks prizes by count alone: 30 is a big one, 29 is not.
        reward.BigReward = prize.count >= 30;
    }
}

Code QueryDial(World& world, Connection& client, const QueryNewBirdLuckyWheelInfoRequest&,
               QueryNewBirdLuckyWheelInfoResponse& answer) {
    // In seconds: the creation time of the role plus 604800.
    answer.ExpireTime =
        Number(world.database.Query("SELECT createTime FROM roles WHERE id = ?", *client.role)) + week;
    answer.Level = 1;
    answer.RemainNum = TurnsLeft(world, *client.role);
    answer.HasExpireTime = answer.HasLevel = answer.HasRemainNum = true;
    TellDial(answer);
    for (Rows row = world.database.Query("SELECT time, prize FROM dialed WHERE role = ?", *client.role);
         row.Next();) {
        auto& record = answer.Records.emplace_back();
        // Past turns are stored as positions in the dial's table. Reordering it changes what old
        // records show, and shortening it can make at() throw.
        Describe(dial->at(row.Number(1)), record);
        record.Time = int(row.Number(0));
    }
    return Done;
}

Code TurnDial(World& world, Connection& client, const QueryStartTurnNewBirdLuckyWheelRequest&,
              QueryStartTurnNewBirdLuckyWheelResponse& answer) {
    const Role role = *client.role;
    const int left = TurnsLeft(world, role);
    if (left == 0) return Refused;
    const int prize = RandomBelow(int(dial->size()));
    const std::int64_t now = SystemTime::UtcSeconds();
    // The turn is recorded before the prize is given, so it is used up in any case.
    world.database.Do("INSERT INTO dialed (role, time, prize) VALUES (?, ?, ?)", role, now, prize);
    Give(world, role, dial->at(prize));
    answer.RandomIndex = prize;
    answer.Level = 1;
    // The count was taken before the insertion, so this turn still has to be subtracted.
    answer.RemainNum = left - 1;
    answer.HasRandomIndex = answer.HasLevel = answer.HasRemainNum = true;
    auto& record = answer.Records.emplace_back();
    Describe(dial->at(prize), record);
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
        auto& detail = info.DrawRewardDetail.emplace_back();
        detail.RewardType = lottery;
        detail.Num = drawsADay - state.drawsToday;
        if (lottery == Lottery::Gold) info.SkillPoint = state.luck;
        if (lottery == Lottery::GoldTrainee) info.SkillPointCopy = state.luck;
    }
    for (const ForgedItem& ware : *forged) {
        // Without a daily limit there is nothing for the client to count.
        if (!ware.maxPerDay) continue;
        auto& entry = info.SpagirismBuyNum.emplace_back();
        entry.Itemid = ware.item;
        entry.Num = ForgedToday(world, role, ware.item);
    }
}

void DescribeLotteries(World& world, Role role, EnterEnterResponse::_RoleInfo& info) {
    DescribeDay(world, role, info);
}

// Sends the day's counts to a player as a role update, without a new entry.
void TellLotteries(World& world, Role role) {
    PushRoleUpdate push;
    DescribeDay(world, role, push);
    // An update has to say which of its lists are present.
    push.HasDrawRewardDetail = push.HasSpagirismBuyNum = true;
    Push(world, role, push);
}

std::span<const Service> LotteriesServices() { return rows; }
}   // namespace DevServer
