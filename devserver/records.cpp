/*
 * Turns the result of a battle into stored rows, rewards and messages. Settle() describes the
 * battle once, stores that as JSON, and copies it for each seated player, so that Reward() can add
 * what is theirs before it is pushed. Reward() also writes a row into `fought`, which later
 * answers whether a player has won today and how often they have earned an honor. The order
 * matters: the battle's id must exist before those rows, and the first victory must be checked
 * before the player's own row is added. CountVictoryOnDevice() stores a battle without any reward.
 */
#include "devserver/records.h"
#include "base/system_time.h"
#include "devserver/activities.h"
#include "devserver/connection.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/legions.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "protocol/honors.h"
#include "protocol/json.h"
#include "protocol/messages/battle_end.h"
#include "protocol/messages/battle_results.h"
#include "protocol/messages/heroes.h"
#include "protocol/messages/player_states.h"
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace DevServer {
namespace {
using namespace GameMsg;
using Settlement = BattleEndRewardResponse;

// Compared with a row's Eval; exactly 100, a score of 10.0, is enough.
constexpr int minGiftScore = 100;   // tenths of a point

void Describe(const MsgPvpBattleResult& result, Settlement& settlement) {
    const auto best = BestPlayers(result);
    auto& record = settlement.BattleRecord;
    // The start is reckoned back from now, so this must run as soon as the battle has ended.
    record.StartTime = SystemTime::UtcSeconds() - result.BattleTime;
    record.ExpendTime = result.BattleTime;
    record.WinCamp = int(result.WinCamp);
    for (const auto& player : result.UserData) {
        auto& row = record.Records.emplace_back();
        row.Uid = player.Psid;
        row.Name = player.UserName;
        row.BattleLevel = int(player.BattleLevel);
        row.Camp = int(player.Camp);
        // The index of the row, which is also the player's index in the result's UserData.
        // Settle() relies on this to find the player's figures again, so no row may be skipped or
        // moved.
        row.Pos = int(record.Records.size()) - 1;
        row.HeroId = int(player.HeroId);
        row.Eval = int(player.BattleScore);
        row.Money = int(player.MoneyAmount);
        row.Kill = int(player.KillNum);
        row.Dead = int(player.DieNum);
        row.Assists = int(player.AssistNum);
        row.Items.assign(player.Itemtype.begin(), player.Itemtype.end());
        row.SerialKill = int(player.MaxSerialKill);
        row.OnceKill = int(player.MaxOnceKill);
        row.Damage = player.DamageAmount;
        row.BeHurt = player.BeHurtAmount;
        row.DamageHero = player.DamageHeroAmount;
        row.DestroyBuild = int(player.DestroyBuild);
        row.KillMonster = player.KillMonsterNum;
        // Honors are bits, and a player can have several: those of the best players are joined
        // here with the one for kills at once.
        for (const auto& [user, honor] : best)
            if (user == player.UserId) row.Honor |= honor;
        row.Honor |= HonorForMultiKill(row.OnceKill);
        constexpr int human = 0, computer = 2;
        row.UidType = row.Uid->starts_with("computer") ? computer : human;
    }
}

// The format is also used in the lists of battles.
std::string BattleRecordJson(const Settlement& settlement) {
    // The whole settlement is serialized, but only its battle record is kept. The id lies outside
    // that record, so it is added by hand.
    JsonBody body(SerializeAsServer(settlement));
    auto& record = body["battleRecord"];
    record.AddMember("recordId", rapidjson::Value(settlement.BattleRecordId->c_str(), body.GetAllocator()),
                     body.GetAllocator());
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    record.Accept(writer);
    return {text.GetString(), text.GetSize()};
}

std::int64_t StoreBattle(World& world, Settlement& settlement) {
    // The JSON contains the battle's own id, which the database assigns only on insertion. So an
    // empty row comes first and is filled in afterwards; no other insertion may come between this
    // one and LastId().
    world.database.Do("INSERT INTO battles (record) VALUES ('')");
    const std::int64_t battle = world.database.LastId();
    settlement.BattleRecordId = std::to_string(battle);
    world.database.Do("UPDATE battles SET record = ? WHERE id = ?", BattleRecordJson(settlement), battle);
    return battle;
}

void AddMastery(World& world, Role role, int hero, int points, Settlement& settlement) {
    settlement.Mastery.HeroId = hero;
    settlement.Mastery.AddNum = points;
    // Adds the points and reads the new total in one statement: a hero with 50 points who gets 12
    // returns 62, and a hero new to the player starts with the 12.
    settlement.Mastery.TotalNum = Number(
        world.database.Query("INSERT INTO mastery (role, hero, points) VALUES (?1, ?2, ?3) ON CONFLICT "
                             "DO UPDATE SET points = points + ?3 RETURNING points",
                             role, hero, points));
    PushHeroMasteryUpsert push;
    push.HeroId = hero;
    push.Mastery = settlement.Mastery.TotalNum;
    Push(world, role, push);
}

struct GoldenHours {   // percent that players get in addition
    int gold = 0, exp = 0;
    HAS_FIELDS;
};
FIELDS(GoldenHours, COLUMN_AS("moneyProfit", gold), COLUMN_AS("expProfit", exp))
const TableValue<GoldenHours> goldenHours("configs/activity/Activity_1_1.json", "data");

// Gives a player their reward, and writes it into the message.
void Reward(World& world, const Room::Seat& seat, const Room& room,
            const MsgPvpBattleResult::PvpUserBattleResult& result,
            const Settlement::_BattleRecords::_Records& row, bool won, Settlement& settlement) {
    const Role role = seat.player;
    // Must be asked before this battle is inserted into `fought`, or a victory would find itself
    // and never be the first.
    const bool isFirstVictory = won && !HasWonToday(world, role);
    constexpr int fullRewardSeconds = 600;   // giving up early reduces the reward
    // Kept within 0 and 600 seconds, so that neither an odd duration nor a long battle takes the
    // reward out of its range.
    const int foughtSeconds = std::clamp(int(settlement.BattleRecord.ExpendTime), 0, fullRewardSeconds);
    // Fills in the parts of one sum for the message and returns their total. Take 264 gold, a
    // first victory after 300 seconds, 50 percent for golden hours and a card: Daily is 132, First
    // 330 whatever the duration, Limited 66, and Multi 462, as the card doubles the first two
    // parts but not the golden hours. The total is 990. A defeat halves the daily reward first,
    // which gives 66.
    const auto earn = [&](auto& sum, int dailyReward, int firstReward, int goldenPercent, bool isDoubled) {
        sum.Daily = (won ? dailyReward : dailyReward / 2) * foughtSeconds / fullRewardSeconds;
        sum.First = isFirstVictory ? firstReward : 0;
        sum.Limited = IsGoldenHour() ? sum.Daily * goldenPercent / 100 : 0;
        sum.Multi = isDoubled ? sum.Daily + sum.First : 0;
        return sum.Daily + sum.First + sum.Limited + sum.Multi;
    };
    // The gold card counts battles. Using one up and learning whether there was one is a single
    // statement, and a defeat uses it up as well.
    const bool hasGoldCard =
        world.database.Do("UPDATE statuses SET timeBar = timeBar - 1 WHERE role = ? AND type = ? "
                          "AND timeBar > 0",
                          role, PropStatusType::GoldTimes) > 0;
    // Here timeBar isn't a number of battles but the time at which the card ends, so nothing is
    // deducted.
    const bool hasExpCard = world.database
                                .Query("SELECT 1 FROM statuses WHERE role = ? AND type = ? AND timeBar > ?",
                                       role, PropStatusType::ExpTime, SystemTime::UtcSeconds())
                                .Next();
    // In other battles the ladder score keeps its default, which is then stored as the battle's
    // points.
    if (IsRanked(room.type)) {
        settlement.HasLadderScore = true;
        settlement.LadderScore.Daily = CountRanked(world, role, won);
    }
    // A tenth of the gold is for a good reputation, which players can't lose here.
    const int money = earn(settlement.Money, 264, 330, goldenHours->gold, hasGoldCard),
              exp = earn(settlement.Exp, 400, 250, goldenHours->exp, hasExpCard);
    // Must precede the query for the honors below, which looks for this very row.
    world.database.Do(
        "INSERT INTO fought (role, battle, mode, day, won, hero, score, kills, deaths, assists, "
        "atOnce, serial, honor, money, exp, points, towers, soldiers, creatures, smallBosses, bosses, "
        "damage, hurt, skin, page) "
        "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
        role, *settlement.BattleRecordId, int(room.type), Today(), int(won), row.HeroId, row.Eval, row.Kill,
        row.Dead, row.Assists, row.OnceKill, row.SerialKill, row.Honor, money, exp,
        settlement.LadderScore.Daily, result.DestroyTower, result.KillSoldiers, result.KillWildmonster,
        result.LittleDragon, result.BigDragon, result.DamageAmount, result.BeHurtAmount, row.SkinId,
        seat.runePage);
    Give(world, role, {GoodsKind::Gold, 0, money});
    Give(world, role, {GoodsKind::Exp, 0, exp});

    constexpr int shortDuelSeconds = 300;   // enough for the legion and the hero's mastery
    // A battle of 150 seconds gives 50 percent, one of 300 or more gives 100. With an Eval of 120,
    // the hero gains 60 or 120 points of mastery.
    const int percent = std::min(foughtSeconds * 100 / shortDuelSeconds, 100);
    settlement.Legion.Reward = CountLegionBattle(world, role, won, percent);
    settlement.HasLegion = settlement.Legion.Reward > 0;
    AddMastery(world, role, row.HeroId, row.Eval * percent / 100, settlement);

    const bool hasGift = won && row.Eval >= minGiftScore;
    // Mind the direction: the field is 0 when the gift is given, and 1 when it isn't.
    settlement.ScoreChest.GetChest = hasGift ? 0 : 1;
    settlement.ScoreChest.ChestId = GiftBox;
    if (hasGift) Give(world, role, {GoodsKind::Item, GiftBox});

    // For each honor that this battle has brought: how often the player has earned it so far.
    auto& honors = settlement.HonorShow;
    // Joins the new row with all of the player's rows, itself included. An honor that this battle
    // didn't bring counts 0; a triple kill after two earlier ones counts 3. Bit 1 of `honor` is
    // the one shown as Mvp.
    Rows counts = world.database.Query(
        "SELECT total(past.honor & latest.honor & 1), total(past.serial > 6 AND latest.serial > 6), "
        "total(past.atOnce = 3 AND latest.atOnce = 3), total(past.atOnce = 4 AND latest.atOnce = 4), "
        "total(past.atOnce > 4 AND latest.atOnce > 4) FROM fought AS latest JOIN fought AS past USING (role) "
        "WHERE role = ? AND latest.battle = ?",
        role, *settlement.BattleRecordId);
    // A query of totals without GROUP BY yields exactly one row, so the result needn't be checked.
    counts.Next();
    counts.Into(honors.Mvp, honors.Legendary, honors.TripleKill, honors.QuadraKill, honors.PentaKill);
}
}   // namespace

// Writes the same two kinds of rows as a battle on the server, with fixed values and zeros for
// what isn't known. Nothing is given or pushed, and an unknown role is ignored. As its mode is
// training, HasWonToday() passes over it, and the day's first victory remains to be won.
void CountVictoryOnDevice(World& world, Role role) {
    constexpr int hero = 1001, camp = 1, training = int(RoomType::Training);
    const auto player = FindPlayer(world.database, std::to_string(role));
    if (!player) return;
    Settlement settlement;
    settlement.BattleRecord.StartTime = SystemTime::UtcSeconds();
    settlement.BattleRecord.WinCamp = camp;
    settlement.BattleRecord.RType = decltype(settlement.BattleRecord.RType)(RecordKindOf(RoomType::Training));
    auto& row = settlement.BattleRecord.Records.emplace_back();
    row.Uid = std::to_string(role);
    row.Name = player->name;
    row.Camp = camp;
    row.HeroId = hero;
    row.SkinId = DefaultSkin(hero);
    const std::int64_t battle = StoreBattle(world, settlement);
    world.database.Do(
        "INSERT INTO fought (role, battle, mode, day, won, hero, score, kills, deaths, assists, "
        "atOnce, serial, honor, money, exp) VALUES (?, ?, ?, ?, 1, ?, 0, 0, 0, 0, 0, 0, 0, 0, 0)",
        role, battle, training, Today(), hero);
}

void Settle(World& world, const Room& room, const MsgPvpBattleResult& result) {
    Settlement common;
    Describe(result, common);
    for (auto& row : common.BattleRecord.Records) {
        // A row without a seat has a negative index and no chosen skin; like a seat with skin 0,
        // it gets the hero's default skin.
        const int seat = room.SeatOf(*row.Uid), skin = seat < 0 ? 0 : room.seats[seat].skin;
        row.SkinId = skin ? skin : DefaultSkin(row.HeroId);
        const auto player = FindPlayer(world.database, *row.Uid);
        // Rows that belong to no stored player keep the defaults of the fields below.
        if (!player) continue;
        row.VipLev = player->vipLevel;
        row.Sex = player->sex;
        row.Auth = player->auth;
        row.Headgear = player->headgear;
    }
    common.BattleRecord.RType = decltype(common.BattleRecord.RType)(RecordKindOf(room.type));

    // The record is turned into JSON here, so whatever is to be stored must be filled in above.
    const std::int64_t battle = StoreBattle(world, common);
    Cups::Match* const match = room.openedByCup ? world.cups.MatchIn(room) : nullptr;
    if (match) match->record = battle;
    for (const Room::Seat& seat : room.seats) {
        const std::string uid = std::to_string(seat.player);
        const auto& rows = common.BattleRecord.Records;
        const auto ownRow = std::ranges::find_if(rows, [&](const auto& row) { return *row.Uid == uid; });
        // Skips empty seats, and players of whom the result has no row.
        if (!seat.player || ownRow == rows.end()) continue;
        // A separate copy for each player, as Reward() writes personal sums into it.
        Settlement settlement;
        settlement.BattleRecordId = common.BattleRecordId;
        settlement.BattleRecord = common.BattleRecord;
        if (match) {
            settlement.HasCpRoomInfo = true;
            // The side is 0 for the camp of the first seat, and 1 for the other.
            world.cups.DescribeRound(*match, settlement.CpRoomInfo, ownRow->Camp == Room::CampOf(0) ? 0 : 1);
            world.database.Do("UPDATE teamMembers SET battles = battles + 1, won = won + ? WHERE role = ?",
                              ownRow->Camp == common.BattleRecord.WinCamp, seat.player);
        }
        // No reward without an opponent.
        if (std::ranges::any_of(rows, [&](const auto& row) { return row.Camp != ownRow->Camp; }))
            Reward(world, seat, room, result.UserData[ownRow->Pos], *ownRow,
                   ownRow->Camp == common.BattleRecord.WinCamp, settlement);
        // Sent even if there was no reward, so that the player still gets the record.
        Push(world, seat.player, settlement);
    }
}

// Victories in training don't count, so they don't use up the bonus for the first one of the day.
bool HasWonToday(World& world, Role role) {
    return world.database
        .Query("SELECT 1 FROM fought WHERE role = ? AND day = ? AND won AND mode <> ?", role, Today(),
               int(RoomType::Training))
        .Next();
}
}   // namespace DevServer
