/*
 * Tells clients which activities are running and how far the player has come in them, and gives
 * the rewards that are claimed. Claims are counted in the activityRewards table by role, activity,
 * entry and day, through TimesTaken and RecordTaken. What is put into the day decides how often a
 * reward returns: 0 for once, the month for hunts and the date for the shared picture. A request
 * that takes something checks the condition, records the claim, gives the goods, and in most cases
 * tells the client the new state, which is read back from the database.
 */
#include "devserver/activities.h"
#include "devserver/heroes.h"
#include "devserver/progress.h"
#include "devserver/signin.h"
#include "devserver/tables.h"
#include "devserver/tasks.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/activity_types.h"
#include "protocol/messages/events.h"
#include "protocol/messages/task_states.h"

// The list of running activities, what is new in them, and those for battles, payments, pictures and gifts.
// daily_gifts_services.cpp and exchanges_services.cpp have the others.
namespace DevServer {

// A reward for beating so many heroes.
struct Hunt {
    int kills = 0;
    Goods goods;
    HAS_FIELDS;
};

// The id and not the text identifies a used code. Its spelling may be changed without making it
// redeemable again, while two codes with the same id can't both be used by one player.
struct GiftCode {
    int id = 0;   // by which it is recorded as used
    std::string code;
    int lastDay = 0;   // like 20261231; 0: none
    Gifts gifts;
    HAS_FIELDS;
};
FIELDS(ActivityReward, COLUMN(key), COLUMN_AS("rewardItemList", gifts))
FIELDS(Hunt, COLUMN(kills), COLUMN_AS("type", goods.kind), COLUMN_AS("id", goods.id),
       COLUMN_AS("count", goods.count))
FIELDS(GiftCode, COLUMN(id), COLUMN(code), FIELD(lastDay), COLUMN(gifts))

constexpr int goldenDays[] = {5, 6, 7}, goldenFromHour = 19, goldenToHour = 22;   // Friday to Sunday
constexpr int freeHeroesFromHour = 18, freeHeroesToHour = 22;
// Days count from Monday as 1, so 6 and 7 are Saturday and Sunday.
static bool IsWeekend() { return Weekday() >= 6; }

// The last hour is exclusive: heroes are free from 18:00 until just before 22:00.
bool AreAllHeroesFree() {
    return IsWeekend() && LobbyNow().Hour() >= freeHeroesFromHour && LobbyNow().Hour() < freeHeroesToHour;
}

bool IsGoldenHour() {
    const int hour = LobbyNow().Hour();
    return std::ranges::count(goldenDays, Weekday()) && hour >= goldenFromHour && hour < goldenToHour;
}

// The day has to match exactly. A claim recorded with a month or a date isn't found with day 0, so
// callers must pass the same kind of day here as to RecordTaken.
int TimesTaken(World& world, Role role, int activity, int entry, int day) {
    return Number(world.database.Query(
        "SELECT times FROM activityRewards WHERE role = ? AND activity = ? AND entry = ? AND day = ?", role,
        activity, entry, day));
}

// Adds to the count instead of setting it: recording 1 after 2 gives 3. It checks no limit, so
// that is up to the caller.
void RecordTaken(World& world, Role role, int activity, int entry, int day, int times) {
    world.database.Do(
        "INSERT INTO activityRewards (role, activity, entry, day, times) VALUES (?1, ?2, ?3, ?4, ?5) "
        "ON CONFLICT DO UPDATE SET times = times + ?5",
        role, activity, entry, day, times);
}

namespace {
using namespace AnswerCode;
using namespace GameMsg;
using K = GoodsKind;

// These numbers are stored with every claim. Changing one would cut players off from their earlier
// claims, and they could take the rewards again.
enum Act {
    GiftCodes = int(EActivityType::CDKey),
    Share = int(EActivityType::ShareExchange),
    Thanks = int(EActivityType::Reward),
    Battles = int(EActivityType::LimitedCombat),
    Paying = int(EActivityType::PayReward),
    // Keeps the two kinds of counts apart: trades of the shared picture are under Share + 1000, so
    // they don't disturb the daily state under Share.
    Trading = 1000   // added to an activity's id to count its exchanges instead of its rewards
};

// ---- Battles, counted per month, and payments

constexpr const char* kills = "SELECT total(kills) FROM fought WHERE role = ? AND day / 100 = ?";
// A running total for the role, not per month as the kills are.
constexpr const char* payments = "SELECT paid FROM roles WHERE id = ?";

// Claims are recorded by the position in this table, and clients ask by it too. Inserting or
// reordering hunts in the middle of a month would attach existing claims to other rewards.
const Table<Hunt> hunts(prizeTable, "hunt");

// Rewards for having paid so much.
constexpr struct Step {
    // In diamonds, as is the total paid that it is compared with.
    int target;
    Goods goods;
} paying[] = {{60, {K::Pebbles, 0, 20}}, {300, {K::Item, GiftBox, 5}}, {980, {K::Item, SkinFragment, 30}}};
// The targets 60, 300 and 980 thus become the entries 6, 30 and 98. Describing and taking must
// both divide by this, or a claimed reward would look unclaimed.
constexpr int diamondsPerYuan = 10;   // claimed rewards are recorded by their price in yuan
using enum RewardFlagType;

template <class Detail> void DescribeHunt(World& world, Role role, Detail& list) {
    // The query divides the day by 100 to get its month, so 20260514 belongs to 202605.
    const int count = Number(world.database.Query(kills, role, ThisMonth()));
    for (int i = 0; const Hunt& hunt : *hunts) {
        auto& step = list.emplace_back();
        step.Num = std::min(count, hunt.kills);
        // Rewarded is tested first, as the kills still suffice after the reward was taken. The
        // index advances here, once per hunt, and is the entry that TakeHunt records.
        step.Flag = TimesTaken(world, role, Battles, i++, ThisMonth()) ? Rewarded
                    : count >= hunt.kills                              ? CanReward
                                                                       : NoDone;
    }
}

Code TakeHunt(World& world, Connection& client, const RewardLimitedCombatRequest& request,
              RewardLimitedCombatResponse& answer) {
    const Role role = *client.role;
    // The index comes from the client, so its range is checked before it is used. GiveOnce has to
    // be last, because it already records the claim and gives the goods when it succeeds.
    if (request.Inx < 0 || request.Inx >= int(hunts->size()) ||
        Number(world.database.Query(kills, role, ThisMonth())) < hunts->at(request.Inx).kills ||
        !GiveOnce(world, role, Battles, request.Inx, ThisMonth(), {hunts->at(request.Inx).goods}, answer))
        return NothingToDo;
    TellEvents(world, role);
    // By now TellEvents has sent the hunt as rewarded, since it reads the claim that GiveOnce
    // recorded.
    return Done;
}

template <class Flags> void DescribePaid(World& world, Role role, Flags& flags) {
    const int paid = Number(world.database.Query(payments, role));
    for (const Step& step : paying) {
        auto& flag = flags.emplace_back();
        flag.Pay = step.target;
        flag.Flag = TimesTaken(world, role, Paying, step.target / diamondsPerYuan) ? PayFlagType::Rewarded
                    : paid >= step.target                                          ? PayFlagType::CanReward
                                                                                   : PayFlagType::NoDone;
    }
}

Code TakePaid(World& world, Connection& client, const RewardPayRequest& request, RewardPayResponse& answer) {
    const Role role = *client.role;
    const int paid = Number(world.database.Query(payments, role));
    // The amount has to be exactly one of the targets; asking for 100 finds nothing, even if the
    // player has paid more.
    const auto step = std::ranges::find(paying, request.Pay, &Step::target);
    if (step == std::end(paying) || paid < step->target ||
        !GiveOnce(world, role, Paying, step->target / diamondsPerYuan, 0, {step->goods}, answer))
        return NothingToDo;
    TellEvents(world, role);
    return Done;
}

// ---- The picture of the day

const Table<Goods> shareGifts(prizeTable, "sharing");
// The number of steps recorded today is itself the flag. SharePicture moves it on from None, and
// TakeShareReward moves it on from Shared. As the date is part of the key, it starts again every
// day without any reset.
EShareFlag Shared(World& world, Role role) { return EShareFlag(TimesTaken(world, role, Share, 0, Today())); }

Code ShareStep(World& world, Role role) {
    // Must come before TellEvents, which reads the flag from the table.
    RecordTaken(world, role, Share, 0, Today(), 1);
    TellEvents(world, role);
    return Done;
}

Code SharePicture(World& world, Connection& client, const LanternShareRequest&, LanternShareResponse&) {
    // Only the first picture of a day gets past this, so CountShared runs at most once a day per
    // player.
    if (Shared(world, *client.role) != EShareFlag::None) return HasShared;
    CountShared(world, *client.role);
    return ShareStep(world, *client.role);
}

Code TakeShareReward(World& world, Connection& client, const GetLanternShareRewardRequest&,
                     GetLanternShareRewardResponse&) {
    // Refuses both a player who hasn't shared today and one who already has the reward, because
    // the step below moves the flag past Shared.
    if (Shared(world, *client.role) != EShareFlag::Shared) return NotShared;
    for (const Goods& gift : *shareGifts) Give(world, *client.role, gift);
    return ShareStep(world, *client.role);
}

Code ShareTrade(World& world, Connection& client, const LanternShareExchangeItemRequest& request,
                LanternShareExchangeItemResponse& answer) {
    const Role role = *client.role;
    if (request.ItemId != GiftBox) return NotOpen;
    // Take comes first: if the player has too few keys, the trade ends before anything is given.
    // The price of 2 is repeated in DescribeSharing, so change both together.
    if (!Take(world, role, {K::Item, OldKey, 2})) return TooLittle;
    Give(world, role, {K::Item, GiftBox});
    // Day 0 makes this a count of all trades ever made. It is only shown to the client and doesn't
    // limit anything.
    RecordTaken(world, role, Share + Trading, GiftBox, 0, 1);
    answer.ItemId = GiftBox;
    answer.Num = 1;
    answer.HasItemId = answer.HasNum = true;
    PushLanternShareExchangeUpdate push;
    push.ItemId = GiftBox;
    push.Num = TimesTaken(world, role, Share + Trading, GiftBox);
    Push(world, role, push);
    return Done;
}

// ---- Gifts

const Table<Goods> thanks(prizeTable, "thanks");

Code TakeThanks(World& world, Connection& client, const GetCompensationRewardRequest& request,
                GetCompensationRewardResponse& answer) {
    // Entry 0 and day 0 never change, so each role gets this once. The activity's id is compared
    // first, so a request for another one records nothing.
    if (request.ActId != Thanks || !GiveOnce(world, *client.role, Thanks, 0, 0, *thanks, answer))
        return NotOpen;
    PushCompensationUpdate push;
    push.ActId = Thanks;
    push.Flag = 1;
    Push(world, *client.role, push);
    return Done;
}

const Table<GiftCode> giftCodes(prizeTable, "giftCodes");

// Players may write a code in small letters, and copy spaces with it.
std::string Normalized(std::string code) {
    std::erase(code, ' ');
    // Through an unsigned type, because toupper is undefined for negative values, which bytes
    // outside ASCII may have as char. With the spaces gone, "ab 12c" becomes "AB12C".
    for (char& letter : code) letter = char(std::toupper(std::uint8_t(letter)));
    return code;
}

Code Redeem(World& world, Connection& client, const RedeemGiftRequest& request, RedeemGiftResponse& answer) {
    // Both sides are normalized, so the table may contain small letters or spaces as well.
    const auto code = std::ranges::find(*giftCodes, Normalized(request.GiftKey.value_or("")),
                                        [](const GiftCode& each) { return Normalized(each.code); });
    if (code == giftCodes->end()) return CodeInvalid;
    // The last day still counts: 20261231 is accepted throughout that day and refused from
    // 20270101 on.
    if (code->lastDay && code->lastDay < Today()) return CodeExpired;
    if (TimesTaken(world, *client.role, GiftCodes, code->id)) return CodeUsed;
    // Recorded before the gifts are given, so that the check above refuses the code from here on.
    RecordTaken(world, *client.role, GiftCodes, code->id, 0, 1);
    answer.HasGifts = true;
    GiveAll(world, *client.role, code->gifts, answer.Gifts);
    return Done;
}

// ---- All running activities

void DescribeBattles(World& world, Role role, QueryAllActivityResponse& answer) {
    auto& hunt = OpenThisMonth(answer.HasLimitedCombat, answer.LimitedCombat);
    hunt.ActId = Battles;
    // Rewards are listed in table order, as DescribeHunt lists the progress, so that both lists
    // match by position.
    for (const Hunt& step : *hunts) {
        auto& reward = hunt.Rewards.emplace_back();
        reward.KillNum = step.kills;
        reward.Name = "Told.Hunt";
        Describe(step.goods, reward.Reward.emplace_back());
    }
    DescribeHunt(world, role, hunt.Detail);

    auto& payReward = Open(answer.HasPayReward, answer.PayReward);
    payReward.TotalPay = Number(world.database.Query(payments, role));
    for (const Step& step : paying) {
        auto& reward = payReward.Rewards.emplace_back();
        reward.Pay = step.target;
        Describe(step.goods, reward.Reward.emplace_back());
    }
    DescribePaid(world, role, payReward.RewardFlags);
}

void DescribeSharing(World& world, Role role, QueryAllActivityResponse& answer) {
    auto& picture = Open(answer.HasLanternShare, answer.LanternShare);
    DescribeAll(*shareGifts, picture.ShareReward);
    constexpr int pictures = 3;   // in the client; each is shown for a day
    // The remainder tells which picture of the cycle is shown today. On day 100 it is 100 % 3 = 1,
    // so the cycle began yesterday and ends tomorrow.
    const DateTime firstPicture = LobbyNow() - std::chrono::days(DayCount() % pictures);
    picture.StartTime = DateNumber(firstPicture);
    picture.EndTime = DateNumber(firstPicture + std::chrono::days(pictures - 1));
    picture.Flag = Shared(world, role);
    picture.Num = TimesTaken(world, role, Share + Trading, GiftBox);
    picture.ExchangeItems.ItemId = GiftBox;
    picture.ExchangeItems.ItemNum = 1;
    picture.ExchangeItems.ReqType = OldKey;
    picture.ExchangeItems.ReqNum = 2;
    picture.ExchangeItems.LimitType = LimitExchangeType::Infinite;
}

Code QueryAll(World& world, Connection& client, const QueryAllActivityRequest&,
              QueryAllActivityResponse& answer) {
    const Role role = *client.role;
    DescribeDailyGifts(world, role, answer);
    DescribeBattles(world, role, answer);
    DescribeExchanges(world, role, answer);
    DescribeSharing(world, role, answer);
    DescribeSignIn(world, role, answer);

    auto& income = Open(answer.HasLimitedIncome, answer.LimitedIncome);
    income.Week.assign(std::begin(goldenDays), std::end(goldenDays));
    auto& evening = income.DayPart.emplace_back();
    // The hours 19 and 22 are sent as 190000 and 220000. They come from the constants that
    // IsGoldenHour checks, so the announced time is the one that applies.
    evening.Begin = goldenFromHour * 10000;
    evening.End = goldenToHour * 10000;

    auto& compensation = Open(answer.HasCompensation, answer.Compensation);
    auto& entry = compensation.Activity.emplace_back();
    entry.ActId = Thanks;
    entry.StartTime = YearBegin();
    entry.EndTime = YearEnd();
    DescribeAll(*thanks, entry.Reward);
    auto& flag = compensation.Flags.emplace_back();
    flag.ActId = Thanks;
    // 0 or 1, as TakeThanks can record it only once; after a claim it pushes the same 1.
    flag.Flag = TimesTaken(world, role, Thanks, 0);
    return Done;
}

Code QueryAllHeroes(World&, Connection&, const GetAllHerosAllSkinsActRequest&,
                    GetAllHerosAllSkinsActResponse& answer) {
    constexpr int sunday = 7;
    if (!IsWeekend()) return NothingToDo;
    answer.ActInfo.Id = 26;
    // The comparisons count as 0 or 1 day, so both dates span the whole weekend. On Saturday it
    // starts today and ends tomorrow; on Sunday it started yesterday and ends today.
    answer.ActInfo.StartTime = DateNumber(LobbyNow() - std::chrono::days(Weekday() == sunday));
    answer.ActInfo.EndTime = DateNumber(LobbyNow() + std::chrono::days(Weekday() != sunday));
    answer.ActInfo.Heros = AllHeroes();
    answer.ActInfo.GameType = {int(RoomType::Match5V5)};
    auto& evening = answer.ActInfo.Times.emplace_back();
    evening.Start = freeHeroesFromHour * 10000;
    evening.End = freeHeroesToHour * 10000;
    return Done;
}

constexpr Service services[] = {
    On<QueryAll>(),        On<QueryAllHeroes>(), On<TakeHunt>(),   On<TakePaid>(), On<SharePicture>(),
    On<TakeShareReward>(), On<ShareTrade>(),     On<TakeThanks>(), On<Redeem>(),
};
}   // namespace

std::span<const Service> ActivitiesServices() { return services; }

// Also sent when a new day begins.
void TellEvents(World& world, Role role) {
    // Each message is built from the database at the time of the call, so callers have to record a
    // claim before they call this.
    PushLimitedCombatUpdate hunt;
    DescribeHunt(world, role, hunt.Detail);
    PushNews(world, role, hunt);
    TellExchanges(world, role);
    PushPayRewardUpdate payUpdate;
    payUpdate.TotalPay = Number(world.database.Query(payments, role));
    DescribePaid(world, role, payUpdate.RewardFlags);
    PushNews(world, role, payUpdate);
    TellDailyGifts(world, role);
    // After midnight no step is recorded for the new date yet, so this is how a connected client
    // learns that it may share again.
    PushLanternShareUpdate shareUpdate;
    shareUpdate.Flag = Shared(world, role);
    PushNews(world, role, shareUpdate);
}
}   // namespace DevServer
