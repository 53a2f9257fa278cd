/*
 * Lets legion members earn and spend the legion's gold and share diamonds or pebbles in red
 * envelopes. Gold lies in the legionMembers rows and is changed through GiveGold and TakeGold,
 * which also tell the member. Sign-ins, battles and last week's activity bring gold; the shop and
 * its refreshes cost it. An envelope is paid for when it is sent, shares become rows of
 * envelopeShares as members take them, and what remains is derived from those rows.
 * ReturnEnvelopes mails the rest back after a day, by the same age limit that ends the taking of
 * shares.
 */
#include "base/format.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "base/text.h"
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/legions.h"
#include "devserver/mail.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/store.h"
#include "devserver/tables.h"
#include "protocol/limits.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/chat_types.h"
#include "protocol/messages/legion_envelopes.h"
#include "protocol/messages/legion_welfare.h"

// What members of a legion get and give: for signing in, for last week, in the shop, and in red envelopes.
namespace DevServer {

// How many envelopes a player may send per day, and how much each may contain.
struct EnvelopeRights {   // by VIP level
    // The fields ending in NumLimit cap the money in a single envelope, the others the number of
    // envelopes per day. Send uses the E pair for diamonds and the C pair for pebbles. Zero, the
    // default, forbids sending.
    int legionEmoneyLimit = 0, legionCmoneyLimit = 0, legionEmoneyNumLimit = 0, legionCmoneyNumLimit = 0;
    HAS_FIELDS;
};

struct PebbleLimits {   // for players without a VIP level, who can only send pebbles
    // RightsOf uses the first as the number of envelopes per day and the second as the most that
    // one may contain.
    int noVipCmoneyMaxPiece = 0, noVipCmoneyMaxSumNum = 0;
    HAS_FIELDS;
};

struct LegionWare {
    int item = 0, gold = 0, perDay = 0;
    HAS_FIELDS;
};
FIELDS(EnvelopeRights, COLUMN(legionEmoneyLimit), COLUMN(legionCmoneyLimit), COLUMN(legionEmoneyNumLimit),
       COLUMN(legionCmoneyNumLimit))
FIELDS(PebbleLimits, COLUMN(noVipCmoneyMaxPiece), COLUMN(noVipCmoneyMaxSumNum))
FIELDS(LegionWare, COLUMN_AS("id", item), COLUMN_AS("legionCoins", gold), COLUMN(perDay))

namespace {
using namespace AnswerCode;
using namespace GameMsg;

void GiveGold(World& world, Role role, int gold) {
    world.database.Do("UPDATE legionMembers SET gold = gold + ? WHERE role = ?", gold, role);
    TellMember(world, role);
}

// The balance is tested in the statement that lowers it, so a payment can't take it below zero and
// a failed one changes nothing. A player without a membership row gets false as well.
bool TakeGold(World& world, Role role, int gold) {
    if (!world.database.Do("UPDATE legionMembers SET gold = gold - ?1 WHERE role = ?2 AND gold >= ?1", gold,
                           role))
        return false;
    TellMember(world, role);
    return true;
}

// ---- Signing in, and last week

Code SignIn(World& world, Connection& client, const LegionDailySigninRequest&,
            LegionDailySigninResponse& answer) {
    constexpr int gold = 50, activity = 100;
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership || !membership->formed) return NotInLegion;
    // The update is also the test: a second sign-in on the same day matches no row, so neither the
    // legion's count nor the gold grows again.
    if (!world.database.Do("UPDATE legionMembers SET signDay = ?1 WHERE role = ?2 AND signDay != ?1", Today(),
                           *client.role))
        return NothingToDo;
    // Both assignments see the row as it was, so the CASE compares the old signDay. The first
    // member to sign in on a day sets the count to 1, and later ones add to it.
    answer.TotalSignInNum = Number(world.database.Query(
        "UPDATE legions SET signs = CASE WHEN signDay = ?1 THEN signs + 1 ELSE 1 END, signDay = ?1 "
        "WHERE id = ?2 RETURNING signs",
        Today(), membership->legion));
    answer.Lmoney = gold;
    answer.SignInTime = Today();
    answer.SignActiveness = activity;
    GiveGold(world, *client.role, gold);
    AddActivity(world, *client.role, activity);
    return Done;
}

struct Week {
    // In takenFlags, 1 marks the activity reward as claimed and 2 the rank reward, so 3 means
    // both.
    int rank = 0, activity = 0, takenFlags = 0;
    int ForRank() const {
        // Rank 1 brings 600 - 50 = 550 and rank 10 still 100. Rank 0, the default when the player
        // has no row, brings nothing.
        return rank > 0 && rank <= 10 && activity >= minWeeklyActivity ? 600 - rank * 50 : 0;
    }
    int ForActivity() const { return activity >= minWeeklyActivity ? activity / 10 : 0; }
};

Week LastWeekOf(World& world, Role role) {
    // Goes through AddActivity with nothing to add before reading, so that whatever it brings up
    // to date in the member's row is done first.
    AddActivity(world, role, 0);
    // The rank is one more than the number of members with higher activity: 300, 200, 200 and 100
    // rank 1, 2, 2 and 4.
    Rows row = world.database.Query(
        "SELECT lastWeek, rewards, 1 + (SELECT count(*) FROM legionMembers AS other WHERE "
        "other.legion = me.legion AND other.lastWeek > me.lastWeek) FROM legionMembers AS me "
        "WHERE role = ?",
        role);
    return row.Next() ? Week{int(row.Number(2)), int(row.Number(0)), int(row.Number(1))} : Week();
}

Code QueryLastWeek(World& world, Connection& client, const LegionQueryMyLastWeekInfoRequest&,
                   LegionQueryMyLastWeekInfoResponse& answer) {
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership) return NotInLegion;
    const Week week = LastWeekOf(world, *client.role);
    answer.Res.LastWeekRank = week.rank;
    answer.Res.LastWeekActiveness = week.activity;
    answer.Res.RankReward = week.ForRank();
    answer.Res.ActivenessReward = week.ForActivity();
    answer.Res.RewardFlag = week.takenFlags;
    // The legion's count restarts with the day's first sign-in. Until then the stored number
    // belongs to an earlier day and is shown as 0.
    Rows row = world.database.Query("SELECT CASE WHEN legions.signDay = ?1 THEN signs ELSE 0 END, today FROM "
                                    "legions JOIN legionMembers ON legion = id WHERE role = ?2",
                                    Today(), *client.role);
    if (row.Next()) row.Into(answer.Res.TotalSignIn, answer.Res.DayRewardActiveness);
    return Done;
}

template <int flag, class Request, class M>
Code TakeReward(World& world, Connection& client, const Request&, M& answer) {
    const Week week = LastWeekOf(world, *client.role);
    const int gold = flag == 1 ? week.ForActivity() : week.ForRank();
    if (gold < 1 || week.takenFlags & flag) return NothingToDo;
    // The claim is stored before the gold is given, and the other reward's bit survives: with 1
    // stored and 2 claimed now, the row and the answer both hold 3.
    world.database.Do("UPDATE legionMembers SET rewards = rewards | ? WHERE role = ?", flag, *client.role);
    GiveGold(world, *client.role, gold);
    answer.Lmoney = gold;
    answer.RewardFlag = week.takenFlags | flag;
    return Done;
}

// ---- The shop

const Table<LegionWare> wares(prizeTable, "legionShop");
constexpr int waresOnSale = 6;
constexpr GoodsType legionStore{1000};   // for counting purchases

// A count from an earlier day fails the test on refreshDay, so nothing has to reset it at
// midnight.
int RefreshesToday(World& world, Role role) {
    return Number(world.database.Query(
        "SELECT refreshed FROM legionMembers WHERE role = ? AND refreshDay = ?", role, Today()));
}

int BoughtToday(World& world, Role role, int item) {
    return Bought(world, role, legionStore, item, ShopBuyLimitType::EveryDay);
}

template <class M> void DescribeStore(World& world, Role role, M& answer) {
    constexpr int day = 24 * 3600, item = 3;
    const int refreshCount = RefreshesToday(world, role), wareCount = int(wares->size());
    // Each day, and each refresh, brings those that weren't on sale.
    const int first = (DayCount() + refreshCount) * (wareCount - waresOnSale);
    answer.Res.NextRefreshTime = int(StartOfToday()) + day;
    answer.Res.ActiveRefreshCount = refreshCount;
    for (int i = 0; i < waresOnSale; ++i) {
        // With ten wares the window of six moves by four: 0 to 5, then 4 to 9, then 8 and 9
        // followed by 0 to 3. A refresh moves it just as a day does, so one refresh today shows
        // what tomorrow begins with. The table has to hold at least six wares.
        const LegionWare& ware = wares->at((first + i) % wareCount);
        auto& entry = answer.Res.Items.emplace_back();
        entry.Type = i + 1;
        entry.ItemType = item;
        entry.ItemId = ware.item;
        entry.BuyLimit = ware.perDay;
        entry.Lmoney = ware.gold;
        // Purchases are counted by item and not by slot, so a refresh doesn't renew the daily
        // limit.
        entry.Bought = BoughtToday(world, role, ware.item);
    }
}

Code QueryStore(World& world, Connection& client, const LegionQueryLegionStoreRequest&,
                LegionQueryLegionStoreResponse& answer) {
    if (!MembershipOf(world.database, *client.role)) return NotInLegion;
    DescribeStore(world, *client.role, answer);
    return Done;
}

// Looked up by the number of refreshes already made today, so the first price is for the day's
// first refresh. Beyond the end of the table the last price applies.
const Table<int> refreshPrices("configs/Item/LegionRefresh/item_{0}.json",
                               "legionShopRefreshData.refreshNumber");

Code RefreshStore(World& world, Connection& client, const LegionRefreshUserStoreRequest&,
                  LegionRefreshUserStoreResponse& answer) {
    if (!MembershipOf(world.database, *client.role)) return NotInLegion;
    // The price has to be read and paid before the update below raises the count. A player who
    // can't pay keeps both the count and the old offer.
    if (!TakeGold(world, *client.role, ValueAtOrLast(*refreshPrices, RefreshesToday(world, *client.role))))
        return NoLegionGold;
    world.database.Do(
        "UPDATE legionMembers SET refreshed = CASE WHEN refreshDay = ?1 THEN refreshed + 1 ELSE 1 END, "
        "refreshDay = ?1 WHERE role = ?2",
        Today(), *client.role);
    DescribeStore(world, *client.role, answer);
    return Done;
}

Code Buy(World& world, Connection& client, const LegionbuyLegionItemRequest& request,
         LegionbuyLegionItemResponse&) {
    const auto ware = std::ranges::find(*wares, request.ItemId, &LegionWare::item);
    if (ware == wares->end() || request.BuyCount < 1) return Refused;
    if (!MembershipOf(world.database, *client.role)) return NotInLegion;
    // With perDay 5 and 3 bought, 2 more pass and 3 don't. Testing this first also bounds the
    // count before the price is multiplied by it.
    if (request.BuyCount > ware->perDay - BoughtToday(world, *client.role, ware->item)) return SoldOut;
    if (!TakeGold(world, *client.role, ware->gold * request.BuyCount)) return NoLegionGold;
    RecordPurchase(world, *client.role, legionStore, ware->item, request.BuyCount);
    Give(world, *client.role, {GoodsKind::Item, ware->item, request.BuyCount});
    return Done;
}

// ---- Red envelopes

using Kind = LuckyMoneyType;
constexpr int envelopeLifetimeSeconds = 24 * 3600;

GoodsKind EnvelopeCurrency(Kind kind) {
    return kind == Kind::EMoney ? GoodsKind::Diamonds : GoodsKind::Pebbles;
}

struct Envelope {
    std::int64_t id;
    Role sender;
    Kind kind;
    // A member needs level, ladder and activity to take a share. takenShares and takenMoney aren't
    // stored with the envelope but added up from its shares by the query in columns.
    int shares, money, level, ladder, activity, time, takenShares, takenMoney;
    std::string content;

    // An envelope that is both empty and old counts as empty. It is too old after more than 86,400
    // seconds, so a share can still be taken at exactly that age.
    LuckyMoneyGetType State() const {
        return takenShares >= shares                                       ? LuckyMoneyGetType::DrawOver
               : SystemTime::UtcSeconds() - time > envelopeLifetimeSeconds ? LuckyMoneyGetType::OutOfData
                                                                           : LuckyMoneyGetType::NoGet;
    }

    // Callers use the result as a condition, so Done has to be the zero value of Code.
    Code WhyOver() const {
        return State() == LuckyMoneyGetType::DrawOver    ? NothingLeft
               : State() == LuckyMoneyGetType::OutOfData ? EnvelopeTooOld
                                                         : Done;
    }
};

// The columns have to stay in the order in which Read unpacks them. total() gives 0 for an
// envelope without shares, where sum() would give NULL. Callers append their own WHERE.
const std::string columns = "SELECT id, sender, kind, shares, money, level, ladder, activity, time, "
                            "(SELECT count(*) FROM envelopeShares WHERE envelope = id), (SELECT "
                            "total(money) FROM envelopeShares WHERE envelope = id), "
                            "content FROM envelopes ";

Envelope Read(const Rows& row) {
    Envelope envelope;
    row.Into(envelope.id, envelope.sender, envelope.kind, envelope.shares, envelope.money, envelope.level,
             envelope.ladder, envelope.activity, envelope.time, envelope.takenShares, envelope.takenMoney,
             envelope.content);
    return envelope;
}

// Searching within one legion keeps the envelopes of others out of reach. Text that isn't a number
// is looked up as id 0.
std::optional<Envelope> Find(World& world, Legion legion, const MaybeText& id) {
    Rows row = world.database.Query(columns + "WHERE legion = ? AND id = ?", legion,
                                    ParseNumber<std::int64_t>(*id).value_or(0));
    return row.Next() ? std::optional(Read(row)) : std::nullopt;
}

template <class M> void DescribeEnvelope(World& world, const Envelope& envelope, M& message) {
    if (const auto sender = FindPlayer(world.database, envelope.sender)) Describe(*sender, message);
    message.RedId = std::to_string(envelope.id);
    message.RedType = envelope.kind;
    message.RedNum = envelope.shares;
    message.RedTime = envelope.time;
    message.RedState = envelope.State();
    message.Content = envelope.content;
    message.ReqLevel = envelope.level;
    message.ReqLadderLevel = envelope.ladder;
    message.ReqWeekActiveness = envelope.activity;
    if constexpr (requires { message.RedMoney; }) message.RedMoney = envelope.money;
}

bool HasShareOf(World& world, const Envelope& envelope, Role role) {
    return world.database
        .Query("SELECT 1 FROM envelopeShares WHERE envelope = ? AND role = ?", envelope.id, role)
        .Next();
}

// Players who have no time for it now can find it again in the legion's chat.
void WriteIntoChat(World& world, Legion legion, const Envelope& envelope) {
    const auto sender = FindPlayer(world.database, envelope.sender);
    if (!sender) return;
    PushChatLegion line;
    Describe(*sender, line);
    line.Flag = ChatType::SYSTEM;
    line.Time = envelope.time;
    line.Content = Format("Told.Envelope\t{0}\t<Legion.LuckyMoney.{1}MoneyLuckyMoneyType>\t{2}", sender->name,
                          envelope.kind == Kind::EMoney ? "E" : "C", envelope.id);
    TellLegion(world, legion, line);
}

// With again set, members who already have a share are left out, as is the sender, and the chat
// gets no second line.
void Announce(World& world, Legion legion, const Envelope& envelope, bool again = false) {
    PushLegionRedSend push;
    DescribeEnvelope(world, envelope, push);
    for (const Role member : MembersOf(world.database, legion))
        if (!again || (member != envelope.sender && !HasShareOf(world, envelope, member)))
            Push(world, member, push);
    if (!again) WriteIntoChat(world, legion, envelope);
}

const Table<EnvelopeRights> vipRights("configs/Item/Vip/vipItems.json");
const TableValue<PebbleLimits> pebbleLimits("configs/Item/LegionLuckyMoneyLimitConfig/item_Pebble.json");
// What senders gain in activity for each diamond and pebble that others receive.
const TableValue<int> diamondActivity("configs/Item/LegionLuckyMoneyLimitConfig/item_EMoney.json",
                                      "staticData.toActive"),
    pebbleActivity("configs/Item/LegionLuckyMoneyLimitConfig/item_Pebble.json", "staticData.toActive");

EnvelopeRights RightsOf(int vipLevel) {
    // VIP level 1 is row 0, and levels beyond the table use its last row. Without a VIP level the
    // diamond limits stay 0, so Send refuses diamonds at once: 0 sent is already >= 0 allowed.
    if (vipLevel > 0) return ValueAtOrLast(*vipRights, vipLevel - 1);
    return {.legionCmoneyLimit = pebbleLimits->noVipCmoneyMaxPiece,
            .legionCmoneyNumLimit = pebbleLimits->noVipCmoneyMaxSumNum};
}

template <Kind kind, class Request, class M>
Code Send(World& world, Connection& client, const Request& request, M&) {
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership || !membership->formed || Utf16Length(*request.Content) > 40) return CantSend;
    const EnvelopeRights rights = RightsOf(FindPlayer(world.database, *client.role)->vipLevel);
    const int sentToday = Number(
        world.database.Query("SELECT count(*) FROM envelopes WHERE sender = ? AND kind = ? AND time >= ?",
                             *client.role, int(kind), StartOfToday()));
    if (sentToday >= (kind == Kind::EMoney ? rights.legionEmoneyLimit : rights.legionCmoneyLimit))
        return EnoughToday;
    const int maxMoney = kind == Kind::EMoney ? rights.legionEmoneyNumLimit : rights.legionCmoneyNumLimit;
    // Ten shares need at least ten in money, so that no share has to be empty. The division in
    // Snatch builds on this.
    if (request.RedNum < 1 || request.RedMoney < request.RedNum || request.RedMoney > maxMoney)
        return BadShares;
    // Payment comes after the checks, because nothing below refuses the envelope or gives the
    // money back.
    if (!Take(world, *client.role, {EnvelopeCurrency(kind), 0, request.RedMoney}))
        return kind == Kind::EMoney ? NoDiamondsToGive : NoPebblesToGive;
    world.database.Do(
        "INSERT INTO envelopes (legion, sender, kind, shares, money, content, level, ladder, activity, time) "
        "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
        membership->legion, *client.role, int(kind), request.RedNum, request.RedMoney, *request.Content,
        request.ReqLevel, request.ReqLadderLevel, request.ReqWeekActiveness, SystemTime::UtcSeconds());
    // Reads the new envelope back by the id of the last insert, so no other insert may come
    // between the two.
    Announce(world, membership->legion,
             *Find(world, membership->legion, std::to_string(world.database.LastId())));
    TellMember(world, *client.role);   // how many the player can still send
    return Done;
}

// Why a player can't take a share; Done: they can.
Code WhyNoShare(World& world, const Envelope& envelope, const Player& player) {
    // Comes first, so a player who has a share is told so even when the envelope is empty or too
    // old.
    if (HasShareOf(world, envelope, player.id)) return HasShare;
    if (const Code code = envelope.WhyOver()) return code;
    if (player.level < envelope.level) return LevelTooLow;
    // Looks at the current score and not at the season's highest, so defeats can put an envelope
    // out of reach again.
    if (Ladder::LevelOf(LadderOf(world.database, player.id).score) < envelope.ladder) return RankTooLow;
    Rows active = world.database.Query("SELECT 1 FROM legionMembers WHERE role = ? AND week >= ?", player.id,
                                       envelope.activity);
    return active.Next() ? Done : NotActiveEnough;
}

Code Snatch(World& world, Connection& client, const LegionSnatchRedEnvelopeRequest& request,
            LegionSnatchRedEnvelopeResponse& answer) {
    const auto membership = MembershipOf(world.database, *client.role);
    const auto player = FindPlayer(world.database, *client.role);
    const auto envelope = membership ? Find(world, membership->legion, request.RedId) : std::nullopt;
    if (!envelope || !player) return NoSuchEnvelope;
    if (const Code code = WhyNoShare(world, *envelope, *player)) return code;
    // Each share is at most twice the fair one, and leaves something for everybody else.
    const int left = envelope->money - envelope->takenMoney,
              openShares = envelope->shares - envelope->takenShares;
    // With 100 left and 5 shares open, the limits are 100 - 4 = 96 and 2 * 100 / 5 - 1 = 39, so a
    // share is 1 to 39 and averages the fair 20. With 3 left for 3 shares both limits are 1.
    const int maxShare = std::max(1, std::min(left - (openShares - 1), 2 * left / openShares - 1));
    // The last share takes the remainder, so that the shares add up to the envelope's money.
    answer.Money = openShares == 1 ? left : RandomBelow(maxShare) + 1;
    answer.RedId = request.RedId;
    answer.RedType = envelope->kind;
    // This row lowers what is left for the next player and makes HasShareOf turn down a second
    // attempt.
    world.database.Do("INSERT INTO envelopeShares (envelope, role, money, time) VALUES (?, ?, ?, ?)",
                      envelope->id, player->id, answer.Money, SystemTime::UtcSeconds());
    // Senders may take a share of their own envelope but gain no activity from it.
    if (player->id != envelope->sender)
        AddActivity(world, envelope->sender,
                    answer.Money * (envelope->kind == Kind::EMoney ? *diamondActivity : *pebbleActivity));
    Give(world, player->id, {EnvelopeCurrency(envelope->kind), 0, answer.Money});
    return Done;
}

Code QueryEnvelopes(World& world, Connection& client, const LegionQueryRedEnvelopeListRequest& request,
                    LegionQueryRedEnvelopeListResponse& answer) {
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership) return NotInLegion;
    // SQLite reads a negative LIMIT as no limit at all, so the lower end of the clamp matters as
    // much as the upper.
    for (Rows row =
             world.database.Query(columns + "WHERE legion = ? ORDER BY id DESC LIMIT ? OFFSET ?",
                                  membership->legion, std::clamp(request.Count, 0, 50), request.Offset);
         row.Next();) {
        const Envelope envelope = Read(row);
        auto& entry = answer.Res.emplace_back();
        DescribeEnvelope(world, envelope, entry);
        entry.SnatchedNum = envelope.takenShares;
        entry.SelfSnatched = HasShareOf(world, envelope, *client.role);
    }
    return Done;
}

Code QueryEnvelope(World& world, Connection& client, const LegionQueryRedEnvelopeInfoRequest& request,
                   LegionQueryRedEnvelopeInfoResponse& answer) {
    const auto membership = MembershipOf(world.database, *client.role);
    const auto envelope = membership ? Find(world, membership->legion, request.RedId) : std::nullopt;
    if (!envelope) return NoSuchEnvelope;
    DescribeEnvelope(world, *envelope, answer.Res);
    answer.Res.RedRemainMoney = envelope->money - envelope->takenMoney;
    int best = 0, last = 0;
    // Rows come in the order in which the shares were taken, so last ends up as the time of the
    // final one.
    for (Rows row = world.database.Query(
             "SELECT role, money, time, reply FROM envelopeShares WHERE envelope = ? ORDER BY rowid",
             envelope->id);
         row.Next();) {
        auto& share = answer.Res.SnatchRoleIds.emplace_back();
        if (const auto player = FindPlayer(world.database, row.Number(0))) Describe(*player, share);
        row.Into(std::ignore, share.Money, share.Time, share.Reply);
        last = share.Time;
        best = std::max(best, share.Money);
    }
    // While shares are open a larger one could still be drawn, so the best isn't marked before the
    // envelope is empty. Equal best shares are all marked.
    if (envelope->State() != LuckyMoneyGetType::DrawOver) return Done;
    for (auto& share : answer.Res.SnatchRoleIds) share.Flag = share.Money == best;
    answer.Res.SnatchUseTime = last - envelope->time;
    return Done;
}

Code Remind(World& world, Connection& client, const LegionNotifyAgainRedEnvelopeRequest& request,
            LegionNotifyAgainRedEnvelopeResponse&) {
    const auto membership = MembershipOf(world.database, *client.role);
    const auto envelope = membership ? Find(world, membership->legion, request.RedId) : std::nullopt;
    if (!membership) return NotInLegion;
    if (!envelope || envelope->sender != *client.role) return Refused;
    if (const Code code = envelope->WhyOver()) return code;
    constexpr int pauseMs = 5 * 60 * 1000;
    // A reference, so the assignment below changes the time kept in the world. It is measured on
    // the steady clock, which doesn't jump when the system's time is set.
    std::int64_t& nextReminderAt = world.nextReminderAt[envelope->id];
    if (SystemTime::Steady() < nextReminderAt) return ShownLately;
    nextReminderAt = SystemTime::Steady() + pauseMs;
    Announce(world, membership->legion, *envelope, true);
    return Done;
}

Code Reply(World& world, Connection& client, const LegionReplyRedEnvelopeRequest& request,
           LegionReplyRedEnvelopeResponse&) {
    const auto membership = MembershipOf(world.database, *client.role);
    const auto envelope = membership ? Find(world, membership->legion, request.RedId) : std::nullopt;
    if (!membership) return NotInLegion;
    if (!envelope || Utf16Length(*request.ReplyContent) > 30) return Refused;
    // The reply is stored with the player's own share; without one no row changes and the request
    // is refused. Replies are still accepted when the envelope is empty or too old.
    return world.database.Do("UPDATE envelopeShares SET reply = ? WHERE envelope = ? AND role = ?",
                             *request.ReplyContent, envelope->id, *client.role)
               ? Done
               : Refused;
}

// The 1 and 2 given to TakeReward are the bits stored in the rewards column, so other numbers
// would misread existing claims.
constexpr Service services[] = {
    On<SignIn>(),
    On<QueryLastWeek>(),
    On<TakeReward<1, LegionAwardWeekActivenessRewardRequest, LegionAwardWeekActivenessRewardResponse>>(),
    On<TakeReward<2, LegionAwardWeekActivenessRankRewardRequest,
                  LegionAwardWeekActivenessRankRewardResponse>>(),
    On<QueryStore>(),
    On<RefreshStore>(),
    On<Buy>(),
    On<Send<Kind::EMoney, LegionSendEMoneyRedEnvelopeRequest, LegionSendEMoneyRedEnvelopeResponse>>(),
    On<Send<Kind::Pebble, LegionSendCMoneyRedEnvelopeRequest, LegionSendCMoneyRedEnvelopeResponse>>(),
    On<Snatch>(),
    On<QueryEnvelopes>(),
    On<QueryEnvelope>(),
    On<Remind>(),
    On<Reply>(),
};
}   // namespace

std::span<const Service> LegionGoodsServices() { return services; }

int WaitingEnvelopes(World& world, Legion legion, Role role) {
    int count = 0;
    const auto player = FindPlayer(world.database, role);
    // The query leaves out envelopes past their lifetime, and WhyNoShare those from which the
    // player can't take. A role without a player reads no row and counts 0.
    for (Rows row = world.database.Query(columns + "WHERE legion = ? AND time >= ?", legion,
                                         SystemTime::UtcSeconds() - envelopeLifetimeSeconds);
         player && row.Next();)
        count += WhyNoShare(world, Read(row), *player) == Done;
    return count;
}

int CountLegionBattle(World& world, Role role, bool won, int percent) {
    constexpr int baseGold = 10;
    // A win at 50 percent gives 60 * 50 / 100 = 30. The multiplication has to come first, since 50
    // / 100 alone is 0 in integers.
    const int activity = (won ? 60 : 30) * percent / 100;
    const auto member = MembershipOf(world.database, role);
    if (!member || !member->formed) return 0;
    const int level = Number(world.database.Query("SELECT level FROM legions WHERE id = ?", member->legion));
    // Gold is rounded rather than cut off: a bonus of 0.25 at 100 percent makes 12.5 and so 13.
    GiveGold(world, role, int(std::lround(baseGold * (1 + LegionLevelOf(level).goldBonus) * percent / 100)));
    AddActivity(world, role, activity);
    return activity;
}

void ReturnEnvelopes(World& world) {
    std::vector<Envelope> old;
    // The age limit is the one in State(), so Snatch already refuses these envelopes and the
    // remainder no longer changes. They are read completely before the loop below updates the same
    // table.
    for (Rows row = world.database.Query(columns + "WHERE NOT over AND time < ?",
                                         SystemTime::UtcSeconds() - envelopeLifetimeSeconds);
         row.Next();)
        old.push_back(Read(row));
    for (const Envelope& envelope : old) {
        // Empty envelopes are marked too, and the mark comes before the mail, so the next run
        // passes over them and the rest is returned once.
        world.database.Do("UPDATE envelopes SET over = 1 WHERE id = ?", envelope.id);
        const int left = envelope.money - envelope.takenMoney;
        if (left > 0)
            SendMail(world, envelope.sender,
                     {.title = "Told.Mail.Envelope",
                      .content = "Told.Mail.Envelope.Text",
                      .goods = {{EnvelopeCurrency(envelope.kind), 0, left}}});
    }
}
}   // namespace DevServer
