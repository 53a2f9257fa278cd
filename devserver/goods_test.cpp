/*
 * Sends client requests to a lobby world and checks the answers, what the player owns afterwards
 * and the messages pushed to connections. Most tests act as ann, with bob as friend or rival, on a
 * fixture that supplies the world, its database and a clock. Where a state would take many
 * requests to reach, it is written straight into the database. Time moves only by time.Pass, and
 * most effects of a new day show after world.Update. Messages pushed during preparation are read
 * and dropped before the step under test, so that later searches find what that step caused.
 */
#include "base/format.h"
#include "devserver/bets.h"
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/mail.h"
#include "devserver/service.h"
#include "devserver/test_lobby.h"
#include "protocol/json.h"
#include "protocol/messages.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/bet_game.h"
#include "protocol/messages/dice_board.h"
#include "protocol/messages/events.h"
#include "protocol/messages/gifts.h"
#include "protocol/messages/heroes.h"
#include "protocol/messages/item_use.h"
#include "protocol/messages/legion_envelopes.h"
#include "protocol/messages/looks.h"
#include "protocol/messages/lotteries.h"
#include "protocol/messages/mail.h"
#include "protocol/messages/payments.h"
#include "protocol/messages/role.h"
#include "protocol/messages/runes.h"
#include "protocol/messages/store.h"
#include "protocol/messages/tasks.h"
#include <set>

// What players buy, win and pay for, by the requests of their clients.
namespace {
using namespace DevServer;
using namespace GameMsg;
using namespace AnswerCode;
namespace Id = GameMsg::ELobbyMsgProto;
// The highest store type that the gift test asks for, counting from 1. Stores with higher numbers
// would go untested until this is raised.
constexpr int stores = 17;

struct GoodsTest : LobbyServicesTest {
    // Read while the fixture is being constructed, right after its base class, so ann must have
    // her role by then and not just once SetUp has run.
    const Role player = *ann.role;
    using LobbyServicesTest::Ask;

    // Takes raw JSON and returns just the code. Declaring it hides the typed overload of the base
    // class, which is why that one is brought back by the using declaration above.
    int Ask(int id, const std::string& request) {
        const GameMsg::JsonBody answer(ann.Answer(id, request));
        return answer["code"].GetInt();
    }

    // Asks as ann, so offers and prices are those that she sees at that moment.
    auto Offer(int store) {
        StoreQueryStoreItemsRequest request;
        request.StoreType = store;
        return Ask(ann, request).Store;
    }

    // Balances are asked for without an id, and heroes and other unique goods give 0 or 1, so the
    // result also serves as a truth value.
    int Has(GoodsKind kind, int id = 0) { return Owned(world, player, {kind, id}); }

    // The id of the player's stack of an item, as used in requests.
    int StackOf(int item) {
        return Number(world.database.Query("SELECT id FROM items WHERE role = ? AND item = ?", player, item));
    }

    // The table inlaid refers to rows of items, not to kinds of runes, and the join translates
    // them. Two holes may share one stack; then its rune appears twice. Sorting by hole lets tests
    // compare the whole list.
    std::vector<int> Inlaid(int page) {
        std::vector<int> runes;
        for (Rows row = world.database.Query("SELECT item FROM inlaid JOIN items ON id = rune WHERE "
                                             "inlaid.role = ? AND page = ? ORDER BY hole",
                                             player, page);
             row.Next();)
            runes.push_back(int(row.Number(0)));
        return runes;
    }
};

// A default skin has the id of its hero followed by 00, so hero 1005 has skin 100500. It isn't
// given explicitly here and has to arrive with the hero.
TEST_F(GoodsTest, AHeroComesWithItsDefaultSkin) {
    Give(world, player, {GoodsKind::Hero, 1005});
    Give(world, player, {GoodsKind::Skin, 100501});
    EXPECT_NE(Pushed(ann).find(R"("id":100500)"), std::string::npos);
    // Puts on the other skin first, so that going back to the default one is a real change.
    for (const int skin : {100501, 100500})
        EXPECT_EQ(Ask(Id::HeroPutOnHeroSkin, Format(R"({{"heroId":1005,"skinId":{0}}})", skin)), Done);
    // Hero 1006 was never given, so its default skin must be neither wearable nor listed.
    EXPECT_EQ(Ask(Id::HeroPutOnHeroSkin, R"({"heroId":1006,"skinId":100600})"), Refused);
    const std::string skins = ann.Answer(Id::HeroQuerySkins, "{}");
    EXPECT_NE(skins.find("100500"), skins.npos);
    EXPECT_EQ(skins.find("100600"), skins.npos);
}

TEST_F(GoodsTest, FreeHeroesCanBePlayed) {
    // Removes the card from the bags first, so that it can't be the reason why MayPlay accepts a
    // hero from the lists.
    world.database.Do("DELETE FROM items WHERE item = ?", int(AllHeroCard));
    for (const int paid : {0, 60}) {
        world.database.Do("UPDATE roles SET paid = ?", paid);
        const auto free = Ask(ann, HeroQueryLimitedFreeHeroListRequest());
        // With 0 paid the daily list has to be empty, and with 60 it has to be filled. The weekly
        // list is checked in both rounds.
        EXPECT_EQ(free.DayFreeHeroes.empty(), !paid);
        for (const auto* const list : {&free.WeekFreeHeroes, &free.DayFreeHeroes})
            for (const int hero : *list) EXPECT_TRUE(MayPlay(world, player, hero));
    }
}

// All goods that the shop offers as gifts arrive, and the friend is told.
TEST_F(GoodsTest, EveryOfferedGiftReachesTheFriend) {
    // The numbered parameters let two bound values fill both rows, as a friendship is stored once
    // in each direction.
    world.database.Do("INSERT INTO friends (role, friend) VALUES (?1, ?2), (?2, ?1)", player, *bob.role);
    world.database.Do("UPDATE roles SET emoney = 1000000");
    int giftCount = 0;
    for (int store = 1; store <= stores; ++store) {
        for (const auto& goods : Offer(store)) {
            // Goods without a gift price in diamonds can't be given to friends.
            if (!goods.GiveEmoney) continue;
            const int before = Has(GoodsKind::Diamonds), id = goods.Id;
            const int code =
                Ask(Id::StoreHandlerGiveFriendStoreItem,
                    Format(R"({{"storeType":{0},"itemId":{1},"friUids":["{2}"]}})", store, id, *bob.role));
            // Goods that bob has from the start: heroes up to 1004 in store 3, and in any store
            // the skins of such heroes. Skin 100401 belongs to hero 1004 and lies below 100500, so
            // it counts; 100501 belongs to 1005 and doesn't.
            const bool isStarter = (store == 3 && id <= 1004) || (id > 100000 && id < 100500);
            EXPECT_EQ(code, isStarter ? FriendHas : Done) << store << ' ' << id;
            // It costs what the shop says, also at a reduced price.
            EXPECT_EQ(before - Has(GoodsKind::Diamonds), code ? 0 : goods.NowEmoney);
            // Done is 0, so this counts the accepted gifts, and the price check above expects no
            // cost for any other code.
            giftCount += !code;
        }
    }
    // Guards against a loop that passes because the stores offered next to nothing.
    EXPECT_GT(giftCount, 25);
    // Hero 1005 is not among the starters, so bob got it in the loop above and a second one must
    // be refused.
    EXPECT_EQ(ann.Answer(Id::StoreHandlerGiveFriendStoreItem,   // names the friend who prevents the gift
                         Format(R"({{"storeType":3,"itemId":1005,"friUids":["{0}"]}})", *bob.role)),
              Format(R"({{"code":{0},"friUids":["{1}"]}})", int(FriendHas), *bob.role));
    const std::string pushes = Pushed(bob);
    // The letter's text is a key, the sender and the goods, separated by tabs. JSON writes a tab
    // as an escape sequence, and the raw string matches that literally.
    EXPECT_NE(pushes.find(R"(Told.Mail.Gift.Hero\u0009Ann\u0009<Hero_1005>)"), pushes.npos);
    // In the pushed text the message id stands directly before the body, which ties the goods to
    // this kind of message.
    EXPECT_NE(pushes.find(std::to_string(Id::roleOther_voicePackage_upsert) + R"({"id":1003)"), pushes.npos);
}

// Letters show fragments once the player owns the attachment.
TEST_F(GoodsTest, LettersShowFragmentsForOwnedGoods) {
    // Both letters are sent before either is opened, so the frame is still new to the player when
    // they are written. Fetching the first one makes the attachment of the second a duplicate.
    for (int i = 0; i < 2; ++i)
        SendMail(world, player, {.title = "A cup", .goods = {{GoodsKind::Item, EmberFrame}}});
    const int last = Number(world.database.Query("SELECT max(id) FROM mails"));
    Pushed(ann);
    EXPECT_EQ(Ask(Id::EmailFetchAttachments, Format(R"({{"emailId":"{0}"}})", last - 1)), Done);
    const std::string pushes = Pushed(ann);
    EXPECT_NE(
        pushes.find(Format(R"("id":"{0}","attachments":[{{"type":3,"data":{1})", last, int(SkinFragment))),
        pushes.npos)
        << pushes;
}

// For something a player already has, buying is refused and costs nothing. If it is won or given, the player
// gets fragments instead, and is told so.
TEST_F(GoodsTest, DuplicatesAreRefusedOrBecomeFragments) {
    // EmberFrame is given twice on purpose: as a head box, so that the player has it already, and
    // as an item in the bag, which the ItemUse request below turns into a duplicate.
    for (const Goods& goods : {Goods{GoodsKind::HeadBox, BrassFrame},
                               {GoodsKind::HeadBox, EmberFrame},
                               {GoodsKind::Skin, 100501},
                               {GoodsKind::Skin, 100701},
                               {GoodsKind::Skin, 100401},
                               {GoodsKind::Skin, 100201},
                               {GoodsKind::Hero, 1005},
                               {GoodsKind::Hero, 1006},
                               {GoodsKind::Hero, 1011},
                               {GoodsKind::Hero, LadderHero()},
                               {GoodsKind::Hero, 1012},
                               {GoodsKind::Item, StarShard, 6},
                               {GoodsKind::Item, OldKey, 12},
                               {GoodsKind::Item, EmberFrame}})
        Give(world, player, goods);
    // The balances are ample, so that a refusal below can't be caused by a lack of money.
    GiveTokens(world, player, 5000);
    world.database.Do("UPDATE roles SET emoney = 100000, paid = 100000, goldStone = 1000, money = 100000");
    ann.Answer(Id::QueryDiscountShopCoupon, "{}");

    // Puts the bet game's answer, both balances and the items used as money into one text, so that
    // a single comparison reveals any change. Fragments are included, so a refused purchase that
    // still handed out a substitute would be noticed too.
    const auto purse = [&] {
        std::string all = ann.Answer(Id::QueryBetGameActivity, "{}");
        for (const GoodsKind kind : {GoodsKind::Gold, GoodsKind::Diamonds}) all += Format(" {0}", Has(kind));
        for (const int item :
             {int(OldKey), int(StarShard), int(GoldStone), int(HeroFragment), int(SkinFragment)})
            all += Format(" {0}", Has(GoodsKind::Item, item));
        return all;
    };
    const std::string before = purse();
    for (const auto& [id, request] : {std::pair(Id::LimitedExchangeItem, R"({"itemId":180010,"num":1})"),
                                      {Id::ExchangeBetGameShopGoods, R"({"itemId":1,"num":1})"},
                                      {Id::StoreBuyRefineItem, R"({"Itemid":103031,"num":1})"},
                                      {Id::DiscountShopBuyAction, R"({"type":1,"heroId":1005,"skinId":0})"},
                                      {Id::StoreBuyHeroStoreHero, R"({"heroId":1005,"buyType":1})"}}) {
        EXPECT_EQ(Ask(id, request), SoldOut) << Id::GetIdString(id);
        EXPECT_EQ(purse(), before) << Id::GetIdString(id);
    }

    // Sent when the player already has the skin, unlike the letters of the test above.
    SendMail(world, player, {.title = "A skin", .goods = {{GoodsKind::Skin, 100501}}});
    const int mail = Number(world.database.Query("SELECT max(id) FROM mails"));
    // RewardPresaleGoods in the list below has nothing to hand out without this purchase, so the
    // test stops here if it fails.
    ASSERT_EQ(Ask(Id::BuyPresaleGoods, "{}"), Done);
    // The first entry determines the type of the whole list, so its request is made a std::string
    // to let the others hold results of Format.
    for (const auto& [id, request] :
         {std::pair(Id::UserGetVipreward, std::string(R"({"vipLev":5})")),
          {Id::EmailFetchAttachments, Format(R"({{"emailId":"{0}"}})", mail)},
          {Id::QueryExchangeRichManItem, R"({"id":1})"},
          {Id::ItemUse, Format(R"({{"itemId":{0},"param":"","num":1}})", StackOf(EmberFrame))},
          {Id::RewardPresaleGoods, std::string("{}")}}) {
        // Heroes and looks turn into different fragments. Their sum is enough here, as each
        // request has to increase one of them.
        const int fragmentsBefore = Has(GoodsKind::Item, HeroFragment) + Has(GoodsKind::Item, SkinFragment);
        const std::string answer = ann.Answer(id, request);
        EXPECT_GT(Has(GoodsKind::Item, HeroFragment) + Has(GoodsKind::Item, SkinFragment), fragmentsBefore)
            << Id::GetIdString(id) << answer;
        EXPECT_EQ(answer.find(R"("type":5)"), answer.npos) << answer;
    }
    // Prizes are drawn at random, so a hundred draws make it likely that the hero or the skin
    // comes up. A run without them passes as well, but a failure is never bad luck.
    for (int i = 0; i < 10; ++i) {   // the ring contains a hero and a skin
        const std::string answer = ann.Answer(Id::StoreRefiningGold, R"({"type":2,"num":10})");
        for (const char* const kind : {R"("type":5)", R"("type":8)"})
            EXPECT_EQ(answer.find(kind), answer.npos) << answer;
    }
}

TEST_F(GoodsTest, LevelsEndAt30) {
    world.database.Do("UPDATE roles SET level = 28");
    // Far more experience than two levels need, so it has to carry the player past 29 and then
    // stop at 30 instead of counting on.
    Give(world, player, {GoodsKind::Exp, 0, 1'000'000});
    EXPECT_EQ(Number(world.database.Query("SELECT level FROM roles WHERE id = ?", player)), 30);
}

// Goods sold in several places cost the same there, and less in the shop for VIP players.
TEST_F(GoodsTest, PricesAreConsistentAcrossShops) {
    constexpr int vip = 2;
    // Holds the first price seen for each id. The VIP store has to stay last in the list below,
    // because its prices are compared with those collected from the others; goods that only it
    // sells are entered and not compared.
    std::map<int, int> prices;
    // Leaves out the stores for pets and announcers, whose ids are also used for other goods.
    for (const int store : {3, 4, 6, 8, 9, 10, 12, 13, 16, 17, vip}) {
        const auto offer = Offer(store);
        EXPECT_FALSE(offer.empty()) << store;
        for (const auto& goods : offer) {
            const auto [entry, isNew] = prices.try_emplace(goods.Id, goods.NowEmoney);
            if (store != vip)
                EXPECT_EQ(entry->second, goods.NowEmoney) << store << ' ' << goods.Id;
            else if (!isNew)
                EXPECT_LT(goods.NowEmoney, entry->second) << goods.Id;
        }
    }
}

// Players who are online at midnight are told what has been reset, and only then their progress in it.
TEST_F(GoodsTest, OnlinePlayersAreToldAboutANewDay) {
    world.database.Do("INSERT INTO lotteries (role, lottery, today, day, luck) VALUES (?, 1001, 100, ?, 0)",
                      player, Today());
    ann.Answer(Id::PerWeekSignIn, "{}");
    // Handles the current day first, so that its messages can be dropped and those found below
    // belong to the new day.
    world.Update();
    Pushed(ann);
    // The clock starts on a Monday. Several midnights pass at once, and a single update has to
    // catch up with them.
    time.Pass(5 * 24 * 60 * 60 * 1000);   // a Saturday
    world.Update();
    const std::string pushes = Pushed(ann);
    for (const char* const part :
         {R"("rewardType":1001,"num":100)", R"("runeMoneyDayNum":0)", R"("weekLoginNum":1)",
          R"("startTime":20260926,"endTime":20260927)", R"("startTime":20260901,"endTime":20260930)"})
        EXPECT_NE(pushes.find(part), pushes.npos) << part << pushes;
    // Compares positions in the text, so the reset has to be pushed before the tasks.
    EXPECT_LT(pushes.find(std::to_string(Id::PushRichManDailyReset) + '{'),
              pushes.find(std::to_string(Id::PushRichManTaskUpsert) + '{'));
}

TEST_F(GoodsTest, RunesHaveOnePrice) {
    constexpr int common = 600130, high = 600140, great = 603110, best = 603150;
    using enum BuyServerType;
    // Each row is bought through both requests, which must agree on code and price. The rows share
    // one purse and their order matters: two purchases at 180 and two at 20 use up 360
    // RuneFragment and 40 RuneEssence from what the player starts with, and what is left of the
    // essence must not suffice for the last row.
    const struct {
        int rune;
        BuyServerType currency;
        int code;
        GoodsKind money;
        int item, price;
    } purchases[] = {{common, Diamond, Done, GoodsKind::Diamonds, 0, 270},
                     {high, Diamond, Refused, GoodsKind::Diamonds, 0, 0},
                     {common, Patch, Done, GoodsKind::Item, RuneFragment, 180},
                     {great, Patch, Done, GoodsKind::Item, RuneEssence, 20},
                     {great, Pebble, Refused, GoodsKind::Pebbles, 0, 0},
                     {best, Diamond, Refused, GoodsKind::Diamonds, 0, 0},
                     {best, Patch, NoChips, GoodsKind::Item, RuneEssence, 0}};
    world.database.Do("UPDATE roles SET emoney = 5000, cmoney = 5000");
    for (const auto& [rune, currency, code, money, item, price] : purchases)
        for (const auto& [id, key] :
             {std::pair(Id::StoreBuyRuneStoreRune, "runeId"), {Id::RuneQuicklyBuyRune, "runeType"}}) {
            const int before = Has(money, item);
            EXPECT_EQ(Ask(id, Format(R"({{"{0}":{1},"buyType":{2},"num":1}})", key, rune, int(currency))),
                      code)
                << rune;
            EXPECT_EQ(Has(money, item), before - price) << rune << ' ' << int(currency);
        }
}

// The player has more copies than the pages contain.
TEST_F(GoodsTest, AnUpgradeReplacesTheInlaidRune) {
    constexpr int rune = 600110, next = 600120;
    world.database.Do("UPDATE roles SET level = 30");
    ann.Answer(Id::RuneQueryRunePages, "{}");
    const int stack = StackOf(rune);
    // Both holes take their rune from the same stack.
    for (const int hole : {1, 4})
        ASSERT_EQ(Ask(Id::RuneInlayRune, Format(R"({{"pageId":1,"runeId":{0},"pos":{1}}})", stack, hole)),
                  Done);
    EXPECT_EQ(Ask(Id::UpgradeRuneLevel,
                  Format(R"({{"oldRuneInfo":{{"pos":1,"id":{0}}},"newRuneType":{1}}})", stack, next)),
              Done);
    // Sorted by hole, so hole 1 keeps the old rune and hole 4 has the new one: one upgrade changes
    // one hole, even though both used the same stack.
    EXPECT_EQ(Inlaid(1), (std::vector{rune, next}));
    // Five copies would be enough for both holes, so the change in hole 4 comes from the upgrade
    // and not from a lack of copies.
    EXPECT_EQ(Has(GoodsKind::Rune, rune), 5);
}

TEST_F(GoodsTest, EnvelopesAreLimitedPerDay) {
    // The first legion gets id 1, which the membership and the requests below rely on.
    world.database.Do(
        "INSERT INTO legions (name, medal, manifesto, formed, until) VALUES ('Owls', 1, '', 1, 0)");
    world.database.Do(
        "INSERT INTO legionMembers (role, legion, title, joined, weekNumber) VALUES (?, 1, 1, 0, 0)", player);
    const auto send = [&](int pebbles) {
        return Ask(Id::SendCMoneyRedEnvelope,
                   Format(R"({{"legionId":"1","redNum":2,"redMoney":{0},"content":"","reqLevel":0,)"
                          R"("reqLadderLevel":0,"reqWeekActiveness":0}})",
                          pebbles));
    };
    constexpr int badShares = 10101, enoughToday = 10107;
    // A refused envelope doesn't count towards the day: two more are accepted after it, and only
    // the next one is too many.
    EXPECT_EQ(send(201), badShares);
    EXPECT_EQ(send(200), Done);
    EXPECT_NE(Pushed(ann).find(R"("redCMoneyNum":1)"), std::string::npos);
    EXPECT_EQ(send(10), Done);
    EXPECT_EQ(send(10), enoughToday);
    time.Pass(24 * 60 * 60 * 1000);
    EXPECT_EQ(send(10), Done);
}

TEST_F(GoodsTest, ANameplateIsSoldOnce) {
    const auto isSold = [&] {
        return ann.Answer(Id::StoreQueryStoreDetail, "{}").find(R"({"id":181010,"buyCount":1)") !=
               std::string::npos;
    };
    const char* const buy = R"({"itemId":181010,"num":1,"buyType":2,"storeType":17})";
    EXPECT_FALSE(isSold());
    EXPECT_EQ(Ask(Id::StoreBuyNormalStoreItem, buy), Done);
    EXPECT_TRUE(isSold());
    EXPECT_EQ(Ask(Id::StoreBuyNormalStoreItem, buy), SoldOut);
}

TEST_F(GoodsTest, BetsAreDecidedWhenTheirDayIsOver) {
    const auto offer = Ask(ann, QueryBetGameGuessingRequest()).Res;
    std::set<int> playing;
    for (const auto& match : offer.DailyGuessing.Guessing)
        for (const int team : {0, 1}) playing.insert(match.Guessings[team].TeamId);
    EXPECT_EQ(playing.size(), 8u);   // each team plays once
    // Bets 10 on the team listed first. Type 1 is for a match of the day, type 2 for the overall
    // winner.
    const auto bet = [&](const auto& group, int type) {
        EXPECT_EQ(Ask(Id::BetOperation, Format(R"({{"type":{0},"playingId":{1},"guessing":{2},"jeton":10}})",
                                               type, group.PlayingId, group.Guessings[0].TeamId)),
                  Done);
    };
    bet(offer.DailyGuessing.Guessing[0], 1);
    bet(offer.WinnerGuessing, 2);
    const auto openBets = [&] {
        return Number(world.database.Query("SELECT count(*) FROM bets WHERE NOT over"));
    };
    constexpr int day = 24 * 60 * 60 * 1000;
    world.Update();
    EXPECT_EQ(openBets(), 2);
    Pushed(ann);
    time.Pass(day);
    // Makes every update of a bet fail, as if the database were full. The bet must then stay open
    // and be decided later instead of getting lost.
    world.database.Do(
        "CREATE TEMP TRIGGER full BEFORE UPDATE ON bets BEGIN SELECT RAISE(ABORT, 'full'); END");
    world.Update();
    EXPECT_EQ(openBets(), 2);
    world.database.Do("DROP TRIGGER full");
    // The server has to try again within two seconds. Only the daily bet is due by now; the one on
    // the winner takes up to another week.
    time.Pass(2000);
    world.Update();
    EXPECT_EQ(openBets(), 1);
    EXPECT_NE(Pushed(ann).find(R"("type":3)"), std::string::npos);
    time.Pass(7 * day);
    world.Update();
    EXPECT_EQ(openBets(), 0);
    // Midnight falls on a multiple of 1800 seconds in time zones that differ from UTC by whole
    // half hours: 5:30 hours are 19800 seconds, or 11 times 1800. The time of the delayed second
    // attempt would leave a remainder.
    for (Rows result = world.database.Query("SELECT time FROM betRecords WHERE over"); result.Next();)
        EXPECT_EQ(result.Number(0) % 1800, 0) << "it was over at midnight, whenever the server learnt of it";
}

TEST_F(GoodsTest, OnlyOneTimePrizesAreMarkedAsWon) {
    world.database.Do("UPDATE roles SET emoney = 1000000");
    // Three rounds of ten use up the 30 shots of a day, so a single further one is refused.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(Ask(Id::StartDrawForteShot, R"({"num":10})"), Done);
    EXPECT_EQ(Ask(Id::StartDrawForteShot, R"({"num":1})"), SoldOut);
    for (int i = 0; i < 1000 && !Has(GoodsKind::Hero, 1013); ++i) {   // one of 120 shots wins the hero
        // Lifts the daily limit without letting time pass. Up to 10000 shots at 1 in 120 make it
        // practically certain that the hero is won.
        world.database.Do("UPDATE shooter SET today = 0");
        Ask(Id::StartDrawForteShot, R"({"num":10})");
    }
    // Many other prizes were won along the way, but those can be won again and must not be listed.
    EXPECT_EQ(Ask(ann, QueryForteShotInfoRequest()).Res.HadRewards, std::vector{4});
}

// The best of each month get letters, and everybody starts from zero.
TEST_F(GoodsTest, TheBestShootersOfAMonthAreRewarded) {
    const auto letters = [&] {
        return Number(world.database.Query("SELECT count(*) FROM mails WHERE title = 'Told.Mail.Shooter'"));
    };
    // Replaces the player's row, with today as the day of the last shot, so the score belongs to
    // the current month.
    const auto score = [&](Role role, int goals) {
        world.database.Do("INSERT OR REPLACE INTO shooter (role, goals, draws, day, today, won) "
                          "VALUES (?, ?, 1, ?, 1, 0)",
                          role, goals, Today());
    };
    score(player, 3);
    score(*bob.role, 5);
    world.Update();
    EXPECT_EQ(letters(), 0);
    // No month is longer than 31 days, so a new one has surely begun. The product is 2678400000,
    // which exceeds the range of int, hence the long long.
    time.Pass(31ll * 24 * 60 * 60 * 1000);
    world.database.Do("UPDATE roles SET emoney = 100");
    // Ann shoots before the server has updated itself in the new month. This must not cost her the
    // letter for the old one.
    EXPECT_EQ(Ask(Id::StartDrawForteShot, R"({"num":1})"), Done);   // the first action in the new month
    world.Update();
    EXPECT_EQ(letters(), 2);
    EXPECT_EQ(Number(world.database.Query("SELECT count FROM mailGoods JOIN mails ON mail = mails.id WHERE "
                                          "role = ? AND title = 'Told.Mail.Shooter'",
                                          *bob.role)),
              100);
    // Fails if bob's 5 goals are still there, or if new goals were added to ann's old 3.
    EXPECT_LT(Number(world.database.Query("SELECT max(goals) FROM shooter")), 4);
}

TEST_F(GoodsTest, SharingAPictureCompletesADailyTask) {
    const char* const task = R"({"taskId":31008})";
    // Asked once before sharing, to show that the task isn't complete from the start.
    EXPECT_EQ(Ask(Id::TaskRewardDailyTasks, task), NothingToDo);
    EXPECT_EQ(Ask(Id::LanternShare, "{}"), Done);
    EXPECT_EQ(Ask(Id::TaskRewardDailyTasks, task), Done);
}

TEST_F(GoodsTest, AGoodReputationEarnsASkin) {
    // Makes the account brand new, so that the skin isn't due at the first request. No update of
    // the world follows, so the second request itself has to hand it over.
    world.database.Do("UPDATE roles SET createTime = ?", SystemTime::UtcSeconds());
    ann.Answer(Id::GetReputationAwardInfo, "{}");
    EXPECT_FALSE(Has(GoodsKind::Skin, 101001));
    time.Pass(3 * 24 * 60 * 60 * 1000);
    ann.Answer(Id::GetReputationAwardInfo, "{}");
    EXPECT_TRUE(Has(GoodsKind::Skin, 101001));
}

// Each receipt from a desktop's shop counts once, and none if others can reach the server.
TEST(DesktopShopTest, WorksOnlyOnALocalServer) {
    for (const char* const address : {"127.0.0.1", "0.0.0.0"}) {
        const bool isLocal = address[0] == '1';
        // The address is fixed when a world is created, so this test builds its own worlds and
        // borrows only static helpers from the fixture.
        World world({.address = address, .heartbeat = 0});
        Connection ann(world, Connection::Port::Lobby);
        ann.role = LobbyServicesTest::Create(world, "Ann");
        const int before = Owned(world, *ann.role, {GoodsKind::Diamonds});
        world.Update();
        int code = 0;
        // Two separate orders present the same receipt. In a new world they have the ids 1 and 2,
        // which the second request refers to.
        for (int i = 1; i <= 2; ++i) {
            ann.Answer(Id::PayCreateOrder,
                       R"({"accountId":"","platform":1000,"payFlag":1,"productId":"diamonds60",)"
                       R"("productCount":1,"channelCustom":""})");
            code = GameMsg::JsonBody(ann.Answer(
                Id::PayNotyfyPaySuccess,
                Format(R"({{"cpOrderId":"{0}","accountId":"","platform":1000,"productCode":0,"token":"",)"
                       R"("channelCustom":"{{\"receipt\":\"desktop-1-2\"}}"}})",
                       i)))["code"]
                       .GetInt();
        }
        // Two payments of 60 would add 120, so the repeated receipt must add nothing. The code is
        // that of the second attempt: on a local server a repetition is still answered with
        // success.
        EXPECT_EQ(Owned(world, *ann.role, {GoodsKind::Diamonds}), before + (isLocal ? 60 : 0));
        EXPECT_EQ(code, isLocal ? 0 : 1205);
        world.Update();
        const std::string pushes = LobbyServicesTest::Pushed(ann);   // further effects of the payment
        // The total and the daily free hero must be pushed on the local server, and neither of
        // them on the other.
        for (const char* const part : {R"("totalPay":60,"rewardFlags")", R"("dayFreeHeroes":[1006])"})
            EXPECT_EQ(pushes.find(part) != pushes.npos, isLocal) << part << pushes;
    }
}
}   // namespace
