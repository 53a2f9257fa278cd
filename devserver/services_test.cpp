/*
 * Plays requests as the players ann and bob against a lobby, and compares the JSON that comes
 * back, the messages pushed to them and the stored rows with expected text. Answer takes a message
 * id with raw JSON and returns the serialized response, while Ask takes a typed request and
 * returns a parsed one. Pushed returns what a player was sent since the last call and empties that
 * list, so a bare call to it discards what earlier steps caused. Within a test the steps share one
 * world and its database, so later expectations build on earlier requests. Where no request would
 * create the wanted state, rows are inserted with SQL instead.
 */
#include "base/format.h"
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/test_lobby.h"
#include "protocol/messages.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/ad_rewards.h"
#include "protocol/messages/battle_records.h"
#include "protocol/messages/bet_game.h"
#include "protocol/messages/broadcasts.h"
#include "protocol/messages/developer_commands.h"
#include "protocol/messages/dice_board.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/events.h"
#include "protocol/messages/hero_equipment.h"
#include "protocol/messages/heroes.h"
#include "protocol/messages/invite_codes.h"
#include "protocol/messages/item_use.h"
#include "protocol/messages/items.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/looks.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/notices.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/pets.h"
#include "protocol/messages/players.h"
#include "protocol/messages/rank_lists.h"
#include "protocol/messages/role.h"
#include "protocol/messages/server_config.h"
#include "protocol/messages/settings.h"
#include "protocol/messages/store.h"
#include "protocol/messages/tasks.h"
#include "protocol/messages/training_rooms.h"
#include "protocol/messages/voice_actors.h"
#include <gmock/gmock.h>

namespace {
using namespace DevServer;
using namespace GameMsg;
using testing::AllOf;
using testing::HasSubstr;
namespace Id = GameMsg::ELobbyMsgProto;

// The rows run from top to bottom against the same player, so moving one changes what the
// following rows see. Push setting 32 is first stored, then read back, and the answer about
// selected heroes grows once hero 1001 gets an equipment page.
TEST_F(LobbyServicesTest, KeepWhatPlayersChange) {
    // An empty pushed text is a demand too: a refused change must send nothing. Naming page 1 of
    // hero 1001 "Fast" makes the later list start with an unnamed page 0, because the position in
    // the list is the page's index. The setting with a quote and SQL in it must return character
    // by character, while the rows after it still use the database.
    const struct {
        int id;
        const char *request, *answer, *pushed;
    } exchanges[] = {
        {Id::ChangeLookFace, R"({"lookFace":3})", R"({"code":0})", R"(10501{"lookFace":3} )"},
        {Id::ChangeLookFace, R"({"lookFace":99})", R"({"code":1})", ""},
        {Id::ChangeHeadBox, R"({"headboxId":180000})", R"({"code":0})", R"(10501{"headFrame":180000} )"},
        {Id::ChangeHeadBox, R"({"headboxId":180010})", R"({"code":1})", ""},
        {Id::QueryUsingEyeSkin, R"({"eyeSkinId":170001})", R"({"code":0,"eyeSkinId":170001})", ""},
        {Id::QueryAllEyeSkins, "{}", R"({"code":0,"freeEyeSkin":[170001],"eyeSkinUsing":170001})", ""},
        {Id::SetSwitchFlag, R"({"flag":2,"action":1})", R"({"code":0,"switchFlag":2})", ""},
        {Id::SetPushSetting, R"({"setting":32})", R"({"code":0,"setting":32})", ""},
        {Id::GetPushSetting, "{}", R"({"code":0,"setting":32})", ""},
        {Id::UserSaveSettionInfo, R"({"type":7,"data":"'); DROP TABLE roles; --"})",
         R"({"code":0,"type":7,"version":1,"data":"'); DROP TABLE roles; --"})", ""},
        {Id::UserQuerySettingInfo, R"({"setting":[{"type":7,"version":0},{"type":8,"version":0}]})",
         R"({"code":0,"setting":[{"flag":0,"type":7,"version":1,"data":"'); DROP TABLE roles; --"},{"flag":1,"type":8}]})",
         ""},
        {Id::UserSetHeroSuperiorityEquip, R"({"heroId":1005,"equips":[11,12]})", R"({"code":0})", ""},
        {Id::HeroPutOnHeroSkin, R"({"heroId":1002,"skinId":100201})", R"({"code":0})",
         R"(10908{"heroId":1002,"skinId":100201} )"},
        {Id::HeroPutOnHeroSkin, R"({"heroId":1001,"skinId":100201})", R"({"code":1})", ""},
        {Id::HeroPutOnHeroSkin, R"({"heroId":1005,"skinId":100501})", R"({"code":1})", ""},
        {Id::HeroQuerySelectData, "{}",
         R"({"code":0,"selectData":[{"heroId":1002,"skinId":100201,"skillPageId":0}]})", ""},
        {Id::HeroEquipChangeId, R"({"heroId":1001,"type":1,"pageIndex":1,"equip":[1101,1102]})",
         R"({"code":0,"heroId":1001,"pageIndex":1,"type":1,"equip":[1101,1102]})", ""},
        {Id::HeroEquipPageChangeName, R"({"heroId":1001,"type":1,"pageIndex":1,"pageName":"Fast"})",
         R"({"code":0,"type":1,"heroId":1001,"pageIndex":1,"pageName":"Fast"})", ""},
        {Id::HeroEquipChangeId, R"({"heroId":1001,"type":1,"pageIndex":99,"equip":[1101]})", R"({"code":1})",
         ""},
        {Id::HeroEquipChangeId, R"({"heroId":99999,"type":1,"pageIndex":1,"equip":[1101]})", R"({"code":1})",
         ""},
        {Id::HeroChangeSelectData, R"({"heroId":1002,"prop":"equipPageIds","data":0,"equipPageIds":[1,0]})",
         R"({"code":0})", R"(10908{"heroId":1002,"equipPageIds":[1,0]} )"},
        {Id::HeroQuerySelectData, "{}",
         R"({"code":0,"selectData":[{"heroId":1002,"skinId":100201,"skillPageId":0,"equipPageIds":[1,0]},)"
         R"({"heroId":1001,"skillPageId":0,"threeWayEquip":[{"pageName":""},{"pageName":"Fast","equip":[1101,1102]}]}]})",
         ""},
        {Id::GetAdReward, "{}", R"({"code":0,"times":1,"rewardArr":[{"type":2,"data":0,"num":100}]})",
         R"(10501{"money":20100} )"},
        {Id::EntryCreateRole, R"({"roleId":"1","token":"","name":"","lookFace":1,"jewelry":0})",
         R"({"code":3001})", ""},
    };
    // Pushed is called after each request, also where nothing is expected; otherwise a stray
    // message would be blamed on a later row.
    for (const auto& [id, request, answer, pushed] : exchanges) {
        EXPECT_EQ(ann.Answer(id, request), answer) << id;
        EXPECT_EQ(Pushed(ann), pushed) << id;
    }
    // Entering again with a fresh token shows that the changes were stored with the role, not just
    // echoed in the answers. The expected values are those of the accepted rows: face 3 rather
    // than 99, frame 180000 rather than 180010, and 20000 gold plus the 100 of the ad reward.
    const auto entry = Ask(ann, EntryRequest(*ann.role, world.accounts.IssueToken(*ann.role)));
    const auto& role = entry.Res.RoleInfo;
    EXPECT_EQ(role.LookFace, 3);
    EXPECT_EQ(role.HeadFrame, 180000);
    EXPECT_EQ(role.SwitchFlag, 2);
    EXPECT_EQ(role.Money, 20100);
    // Bob asks here, though Ann stored the equips 11 and 12: the choice for a hero is visible to
    // other players.
    EXPECT_NE(bob.Answer(Id::UserQueryHeroSuperiorityEquip, R"({"heroId":1005})").find(R"("equips":[11,12])"),
              std::string::npos);
}

// Otherwise a stranger could fill the host's disk.
TEST_F(LobbyServicesTest, StoreOnlySoManySettings) {
    // Sends a setting of the given type whose data is size times the letter x, so the stored
    // amount is known to the byte.
    const auto save = [&](int type, std::size_t size) {
        const std::string text(size, 'x');
        return ann.Answer(Id::UserSaveSettionInfo, Format(R"({{"type":{0},"data":"{1}"}})", type, text));
    };
    // A text of 15,000 bytes is above the default maxTextBytes of 4096, so the service of this
    // request has to name a larger limit of its own.
    for (const int type : {1, 2}) EXPECT_THAT(save(type, 15'000), HasSubstr(R"("code":0)"));
    // The two stored texts make 30,000 bytes, and a third would make 45,000. The type in the
    // answer shows that the service's function refused it: a text over the size limit is turned
    // down earlier, in Answer, with nothing but the code.
    EXPECT_EQ(save(3, 15'000), R"({"code":1,"type":3})");
    // Saving a type again replaces its old text, which frees room: 15,000 + 100 bytes are left,
    // and the next 15,000 bring the sum to 30,100, which is accepted.
    EXPECT_THAT(save(2, 100), HasSubstr(R"("code":0)"));
    EXPECT_THAT(save(3, 15'000), HasSubstr(R"("code":0)"));
}

// The second argument of IsName is the greatest length that passes.
TEST(NamesTest, RejectInvisibleCharactersAndMarkup) {
    // Letters beyond ASCII, inner spaces and a lone ampersand are allowed, so the check can't
    // simply admit ASCII letters.
    for (const char* const name : {"Ann", "小明", "Ann & Bob", "Élodie"})
        EXPECT_TRUE(IsName(name, 14)) << name;
    // "Fifteen letters" has 15 characters, one more than allowed, whereas the quad tag has exactly
    // 14 and so must fail for its markup. The escapes are a zero-width space, a right-to-left
    // override, a Hangul filler and a variation selector: with them, two different names could
    // look the same, or a name could look empty.
    for (const char* const name : {"", "   ", "<quad size=99>", "Ann\n", "Ann\u200b", "\u202ennA", "\u3164",
                                   "Ann\ufe0f", "Fifteen letters"})
        EXPECT_FALSE(IsName(name, 14)) << name;
}

// Adds only the player's own row for a battle. Callers first insert the battle itself, and pass
// its number if it isn't the first one.
void Fought(World& world, Role role, int battle = 1, int hero = 1001,
            RoomType mode = RoomType::Match5V5) {   // a won battle
    // The row goes straight into the table, so no reward is paid for it: a test that needs gold
    // from a battle has to give it separately. The day is today's, which matters to whatever
    // counts by day.
    world.database.Do(
        "INSERT INTO fought (role, battle, mode, day, won, hero, score, kills, deaths, assists, "
        "atOnce, serial, honor, money, exp) VALUES (?, ?, ?, ?, 1, ?, 90, 7, 0, 2, 1, 3, 0, 0, 0)",
        role, battle, int(mode), Today(), hero);
}

// Also shown before a match, and for heroes that are rarely played.
TEST_F(LobbyServicesTest, ReportStatisticsForEachHero) {
    // Hero 1004 occurs twice, so the five battles give the heroes 1001 to 1003 one win each and
    // 1004 two. Increasing the number before its use makes it match the battle just inserted, from
    // 1 to 5.
    for (int battle = 0; const int hero : {1001, 1002, 1003, 1004, 1004}) {
        world.database.Do("INSERT INTO battles (record) VALUES ('')");
        Fought(world, *ann.role, ++battle, hero);
    }
    const std::string statistics = ann.Answer(Id::UserQueryBattleStatistics, R"({"sType":10,"seasonId":-1})");
    // The hero played most comes first, although its battles were added last; a list in order of
    // hero or battle number would begin with 1001.
    EXPECT_NE(statistics.find(R"("firstThreeInfo":[{"heroId":1004,"totalTimes":2,"winTimes":2)"),
              statistics.npos)
        << statistics;
    // Heroes with a single battle must be listed as well, not only those at the top.
    for (const int hero : {1001, 1002, 1003})
        EXPECT_NE(statistics.find(Format(R"("heroId":{0},"totalTimes":1)", hero)), statistics.npos)
            << statistics;
}

// Three pages show the experts of a hero: those who have won ranked matches with it.
TEST_F(LobbyServicesTest, ExpertsAreThoseWhoWinRankedMatches) {
    // The battles are chosen so that each wrong way of counting changes the result: Ann wins one
    // ranked match and one training, while Bob wins a training and loses a ranked match.
    constexpr int hero = 1004;
    for (int battle = 0; battle < 3; ++battle) world.database.Do("INSERT INTO battles (record) VALUES ('')");
    Fought(world, *ann.role, 1, hero, RoomType::MatchRank);
    for (const Connection* const player : {&ann, &bob})
        Fought(world, *player->role, 2, hero, RoomType::Training);
    Fought(world, *bob.role, 3, hero, RoomType::MatchRank);
    // Fought can only add wins, so Bob's ranked match is turned into a defeat afterwards.
    world.database.Do("UPDATE fought SET won = 0 WHERE battle = 3");
    // The three requests have different types but share the fields used here, so a generic lambda
    // can serve them all. It joins the name and number of wins of each expert, which checks at
    // once who is listed, in what order and with which count.
    const auto experts = [&](auto request) {
        request.HeroId = hero;
        std::string names;
        for (const auto& expert : Ask(bob, request).Res)
            names += Format("{0} {1} ", *expert.Name, expert.WinTimes);
        return names;
    };
    // Ann has two wins with the hero, but the training doesn't count. Bob is missing altogether:
    // counting trainings would list him with 1, and counting matches instead of wins would do so
    // too.
    EXPECT_EQ(experts(RankListGetWorldHeroSuperiorityRankTop100Request()), "Ann 1 ");
    EXPECT_EQ(experts(UserQueryHeroSuperiorityEquipRequest()), "Ann 1 ");
    EXPECT_EQ(experts(RuneQueryHeroSupriorityTopRunePageRequest()), "Ann 1 ");
}

// Clients name each kind by one of its modes.
TEST_F(LobbyServicesTest, PastBattlesAreListedByKind) {
    // One battle is stored for each of the three modes, numbered from 1 as they are inserted.
    for (int battle = 0;
         const RoomType mode : {RoomType::Custom1V1, RoomType::CustomSingle, RoomType::T5V5_RANK_BP}) {
        world.database.Do("INSERT INTO battles (record) VALUES ('')");
        Fought(world, *ann.role, ++battle, 1001, mode);
    }
    // NONE stands for all battles, hence 3. The other counts add up to 5, more than there are
    // battles, so a battle can belong to several kinds: a custom game of one against one is found
    // under Match1V1 and again among the custom games.
    for (const auto& [kind, count] : {std::pair(RoomType::NONE, 3),
                                      {RoomType::Match1V1, 1},
                                      {RoomType::MatchSingle, 1},
                                      {RoomType::Custom5V5, 2},
                                      {RoomType::MatchRank, 1},
                                      {RoomType::Match5V5, 0}}) {
        // The count has to cover the whole kind and not the requested page, since the second page
        // of ten is empty here. The stored records are empty texts, which hold nothing that could
        // be shown.
        UserQueryBattleRecordBookRequest request;
        request.GameType = int(kind);
        request.PageId = 2;   // so that no record is read
        request.PageNum = 10;
        EXPECT_EQ(Ask(ann, request).RecordsNum, count) << int(kind);
    }
}

TEST_F(LobbyServicesTest, InviteCodesNearbyPlayersAndPraise) {
    const std::string code = *Ask(bob, UserGetInviteCodeRequest()).InviteCode;
    // The code sent is Bob's in every call; only the player who reports it and the role named as
    // invitor vary.
    const auto accept = [&](Connection& player, Role invitor) {
        return player.Answer(Id::UserReportInviteUidAndCode,
                             Format(R"({{"roleId":"{0}","inviteCode":"{1}"}})", invitor, code));
    };
    // Looks up whose code was typed, which is a separate request from accepting the invitation.
    const auto owner = [&](Connection& player, const std::string& typed) {
        return player.Answer(Id::UserGetUserSimpleInfobyCode, Format(R"({{"inviteCode":"{0}"}})", typed));
    };
    // Players type codes by hand, so capitals and a trailing space must still lead to Bob.
    std::string upperCase = code;
    std::ranges::transform(upperCase, upperCase.begin(), [](char c) { return char(std::toupper(c)); });
    EXPECT_NE(owner(ann, upperCase + ' ').find(R"("name":"Bob")"), std::string::npos);
    EXPECT_NE(owner(bob, code).find(R"("code":8825)"), std::string::npos);   // Bob's own code
    EXPECT_EQ(accept(bob, *bob.role), R"({"code":8825})");
    // Ann names herself as the invitor but sends Bob's code. The code has to belong to the role
    // that is named.
    EXPECT_EQ(accept(ann, *ann.role), R"({"code":1})");
    // Accepting the same invitation twice succeeds both times, but counts once: the reward task
    // pushed to Bob below has num 1.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(accept(ann, *bob.role), R"({"code":0})");
    const std::string annsCode = *Ask(ann, UserGetInviteCodeRequest()).InviteCode;
    EXPECT_NE(owner(bob, annsCode).find(R"("code":8826)"), std::string::npos);   // Bob has invited Ann
    EXPECT_NE(Pushed(bob).find(R"(11309{"inviteRewardTasks":[{"id":1,"num":1,"flag":1})"), std::string::npos);
    EXPECT_EQ(Ask(bob, UserGetInviteInfoRequest()).Invites[0].Uid, std::to_string(*ann.role));
    EXPECT_EQ(Ask(ann, UserGetInviteInfoRequest()).Invitor.Uid, std::to_string(*bob.role));

    // The latitude is fixed at 50 degrees, so only the longitude moves a player. There, a tenth of
    // a degree is about 111.2 × 0.1 × cos 50° = 7.1 km, the distance expected below.
    const auto near = [](Connection& player, double longitude) {
        return player.Answer(Id::GetNeadByPeople,
                             Format(R"({{"longitude":{0},"latitude":50,"roleId":""}})", longitude));
    };
    // Ann is the first to report a position, so the list is empty and left out of the answer.
    EXPECT_EQ(near(ann, 10), R"({"code":0})");
    EXPECT_NE(near(bob, 10.1).find(R"("dist":7.1)"), std::string::npos);
    EXPECT_NE(near(bob, 20).find(R"("dist":7.1)"), std::string::npos);   // too far to travel in that time
    // After an hour the same position, refused before as a jump, is accepted, and Ann is no longer
    // listed as near.
    time.Pass(60 * 60'000);
    EXPECT_EQ(near(bob, 20), R"({"code":0})");
    // Longitudes end at 180 degrees, so this one is refused instead of being wrapped around.
    EXPECT_EQ(near(bob, 200), R"({"code":1})");

    EXPECT_EQ(ann.Answer(Id::UserBroadcast, R"({"content":"hello"})"), R"({"code":0})");
    // The first 47 characters end right after the sender's role, so the remaining details about
    // Ann aren't compared.
    EXPECT_EQ(Pushed(bob).substr(0, 47), R"(10607{"msg":[{"content":"hello","roleId":"1001")");
    // Ann can praise players she has fought with, but only once per battle.
    const char* const praise = R"({"targetId":"1002","battleRecordId":"1"})";
    // They have no battle in common yet, so the praise is refused; the same request succeeds once
    // both have a row for battle 1.
    EXPECT_EQ(ann.Answer(Id::UserPraiseOther, praise), R"({"code":1})");
    world.database.Do("INSERT INTO battles (record) VALUES ('')");
    for (const Connection* const player : {&ann, &bob}) Fought(world, *player->role);
    // The second round expects the same answer but no push: repeating the praise isn't an error,
    // yet Bob's count stays at 1.
    for (const char* const pushes : {R"(12000{"msg":"Ann +1"} 10501{"praise":1} )", ""}) {
        EXPECT_EQ(ann.Answer(Id::UserPraiseOther, praise), R"({"code":0,"targetId":"1002"})");
        EXPECT_EQ(Pushed(bob), pushes);
    }
}

TEST_F(LobbyServicesTest, ProvideNotices) {
    NoticeDownloadRequest request;
    request.Md5 = "";
    request.Id = 1;
    // The checksum of notice 1 must equal the one in the server's configuration, or clients that
    // compare the two would take their copy for outdated.
    const auto md5 = Ask(ann, request).Notice.Md5;
    EXPECT_NE(md5, "");
    EXPECT_EQ(md5, Ask(ann, QueryServerConfigRequest()).NoticeParts[0].Md5);
    // There is no notice 9, and asking for it is refused rather than answered with an empty
    // notice.
    request.Id = 9;
    EXPECT_EQ(Ask(ann, request).Code, AnswerCode::Refused);
}

TEST_F(LobbyServicesTest, PlayersUseWhatIsInTheirBags) {
    const std::string bag = ann.Answer(Id::ItemQuery, "{}");
    // A result of 0 means that the answer begins with this text; what follows in the bag isn't
    // compared.
    EXPECT_EQ(bag.find(R"({"code":0,"items":[{"id":1,"itemType":1,"stackNum":3,"useTime":0})"), 0u) << bag;
    // Both bags and Ann's pets are asked for before the exchanges, which name items and pets by
    // fixed numbers. Keep this order, as item 11 has to be Bob's.
    bob.Answer(Id::ItemQuery, "{}");
    ann.Answer(Id::PetQuery, "{}");
    // Each row works on what the previous ones left. Of three items 1, two are used for 500 gold
    // each (20000 to 21000), so using two more fails, and selling the last removes it for 400. Its
    // number is then free and goes to the next new stack. A name that is taken doesn't use up item
    // 7, which the following row still needs. In a group, one item can fail while the whole
    // request succeeds: the codes in res tell them apart.
    const struct {
        int id;
        const char *request, *answer, *pushed;
    } exchanges[] = {
        {Id::ItemUse, R"({"itemId":1,"num":2})", R"({"code":0,"gift":[{"type":2,"num":1000}]})",
         R"(11103{"id":1,"stackNum":1} 10501{"money":21000} )"},
        {Id::ItemUse, R"({"itemId":1,"num":2})", R"({"code":1})", ""},
        {Id::ItemUse, R"({"itemId":1,"num":-2})", R"({"code":1})", ""},
        {Id::ItemUse, R"({"itemId":11,"num":1})", R"({"code":1})", ""},   // Bob's item
        {Id::ItemSell, R"({"itemId":1,"sellNum":1})", R"({"code":0})",
         R"(11102{"id":1} 10501{"money":21400} )"},
        {Id::ItemUse, R"({"itemId":2,"param":"0","num":1})",
         R"({"code":0,"gift":[{"type":3,"data":1,"num":3}]})",
         R"(11102{"id":2} 11101{"id":1,"itemType":1,"stackNum":3,"useTime":0} )"},
        {Id::ItemUse, R"({"itemId":7,"param":"Bob","num":1})", R"({"code":3007})", ""},
        {Id::ItemUse, R"({"itemId":7,"param":"Anna","num":1})", R"({"code":0})",
         R"(10501{"name":"Anna"} 11102{"id":7} )"},
        {Id::ItemUseGroupItem, R"({"items":[{"itemId":5,"num":2},{"itemId":3,"num":1}]})",
         R"({"code":0,"res":[{"code":0},{"code":1}]})",
         R"(10801{"type":1011,"timeBar":6,"effect1":100} 10801{"type":1031,"timeBar":1,"effect1":100} 11102{"id":5} )"},
        {Id::UserQueryStatuses, "{}",
         R"({"code":0,"statuses":[{"type":1011,"timeBar":6,"effect1":100},{"type":1031,"timeBar":1,"effect1":100}]})",
         ""},
        {Id::ItemUseMultiGift, R"({"items":[{"itemId":4,"num":2}]})",
         R"({"code":0,"gift":[{"type":3,"data":101000,"num":2},{"type":3,"data":103020,"num":2}]})",
         R"(11102{"id":4} 11101{"id":5,"itemType":101000,"stackNum":2,"useTime":0} 11103{"id":12,"stackNum":202} )"},
        {Id::PetUpgrade, R"({"petId":1})", R"({"code":0})",
         R"(11103{"id":8,"stackNum":35} 11105{"petId":1,"level":2} )"},
        {Id::PetUpgrade, R"({"petId":3})", R"({"code":1})", ""},
        {Id::PetChangeName, R"({"petId":1,"petName":"Red"})", R"({"code":0})",
         R"(11105{"petId":1,"name":"Red"} )"},
    };
    for (const auto& [id, request, answer, pushed] : exchanges) {
        EXPECT_EQ(ann.Answer(id, request), answer) << id << request;
        EXPECT_EQ(Pushed(ann), pushed) << id << request;
    }
}

TEST_F(LobbyServicesTest, GoodsCanBeGivenAndTaken) {
    const Role player = *ann.role;
    // The gold is exactly what a new player owns, so taking it leaves 0, and one more piece can't
    // be taken.
    const Goods gold{GoodsKind::Gold, 0, 20000}, rune{GoodsKind::Rune, 600130, 2},
        hero{GoodsKind::Hero, 1005};
    EXPECT_TRUE(Take(world, player, gold));
    EXPECT_FALSE(Take(world, player, {GoodsKind::Gold, 0, 1}));
    // A negative amount must be refused, since taking -1 would otherwise add a diamond.
    EXPECT_FALSE(Take(world, player, {GoodsKind::Diamonds, 0, -1}));
    EXPECT_FALSE(Take(world, player, rune));
    // Of the four attempts only the first changed something, so there is just one push: a failed
    // Take is silent.
    EXPECT_EQ(Ids(Pushed(ann)), "10501 ");
    // The rune and the hero are given twice to cover both cases: the player doesn't have it yet,
    // or already does. A second rune stack isn't made; the first one grows from 2 to 4.
    for (const Goods& goods : {rune, rune, hero, hero, Goods{GoodsKind::Item, GoldStone, 5}})
        Give(world, player, goods);
    EXPECT_EQ(Ids(Pushed(ann)), "11001 11003 10901 10902 11103 10501 ");   // the second hero gives fragments
    EXPECT_TRUE(Take(world, player, {GoodsKind::Rune, 600130, 4}));
    EXPECT_EQ(Ids(Pushed(ann)), "11002 ");
    // Owned looks at the kind and id of the goods and not at their number: the same rune value,
    // with its 2, yields 0 here and 3 further down.
    EXPECT_EQ(Owned(world, player, rune), 0);
    EXPECT_EQ(Owned(world, player, hero), 1);
    // Ann began with 50 stones and was given 5.
    EXPECT_EQ(Owned(world, player, {GoodsKind::Item, GoldStone}), 55);
    EXPECT_EQ(ann.Answer(Id::ItemQuery, "{}").find("600130"), std::string::npos);
    // The command starts with a space, which must not keep it from being recognized.
    ann.Answer(Id::PmCommand, R"({"pmCmd": " addRuneByType 600130 3"})");
    EXPECT_EQ(Owned(world, player, rune), 3);
}

// Players needn't ask again: tasks, events, eggs, bets and scores each report once what a battle has changed.
TEST_F(LobbyServicesTest, ProgressIsReportedOnce) {
    // The first Update reports the initial state, which is discarded. The second must then be
    // silent, or the messages checked below might not come from the battle.
    world.Update();
    Pushed(ann);
    world.Update();
    EXPECT_EQ(Pushed(ann), "");
    // The battle, the player's row and the gold belong to one step, whose function returns true so
    // that the changes are kept.
    world.Do("A battle", [&] {
        world.database.Do("INSERT INTO battles (record) VALUES ('')");
        Fought(world, *ann.role);
        Give(world, *ann.role, {GoodsKind::Gold, 0, 240});
        return true;
    });
    world.Update();
    const std::string pushes = Pushed(ann);
    // The brace after the number ties it to the start of a message, as in 10501{, so the same
    // digits inside some other message are unlikely to match.
    for (const int id : {Id::PushDailyTaskUpsert, Id::PushMainTaskUpsert, Id::PushWorIdTaskUpdate,
                         Id::PushAchievementUpsert, Id::PushLimitedCombatUpdate,
                         Id::PushLimitedExchangeUpdate, Id::EasterEggTaskUpsert, Id::PushBetGameTaskUpdate,
                         Id::PushRichManTaskUpsert, Id::PushNpScoresStepUpsert, Id::PushStatusesUpsert})
        EXPECT_NE(pushes.find(std::to_string(id) + "{"), pushes.npos) << Id::GetIdString(id);
    EXPECT_NE(pushes.find(R"("npScore")"), pushes.npos) << pushes;
    // Nothing has happened since the last Update, so reporting any of it again would be an error.
    world.Update();
    EXPECT_EQ(Pushed(ann), "");
}

// Bob hasn't chosen a name yet when the server starts again, nor when the next day begins.
TEST_F(LobbyServicesTest, NewcomersWithoutANameCanWait) {
    world.database.Do("UPDATE roles SET name = NULL WHERE id = ?", *bob.role);
    const std::string token = world.accounts.IssueToken(*bob.role);
    world.accounts.IsNew(*bob.role);   // the token has been used
    // Entry must succeed without a name, and the updates before and after midnight must not end
    // the connection.
    EXPECT_EQ(Ask(bob, EntryRequest(*bob.role, token, true)).Code, AnswerCode::Done);
    world.Update();
    time.Pass(24 * 60 * 60 * 1000);
    world.Update();
    EXPECT_FALSE(bob.closed);
}

// Everybody hears Ann's horn, and she plays a hero with Bob's number. Only her own progress is counted again.
TEST_F(LobbyServicesTest, OthersActionsDontUpdateAPlayersProgress) {
    world.Update();   // from now on, Bob is told what is new
    Pushed(bob);
    Give(world, *ann.role, {GoodsKind::Item, Horn});
    world.database.Do("INSERT INTO battles (record) VALUES ('')");
    Fought(world, *bob.role);
    // The rows added so far have marked Bob as changed. Both the list of touched data and the
    // flags of the connections are reset, or his progress would rightly be counted again.
    world.database.touched.clear();   // as if nothing had changed for Bob
    ann.hasChanges = bob.hasChanges = false;
    // The hero's number equals Bob's role, so anything that finds the affected players by looking
    // for their number in the wrong column would pick Bob as well.
    Fought(world, *ann.role, 1, int(*bob.role));
    ann.Answer(Id::UserBroadcast, R"({"content":"Hi"})");
    world.Update();
    // The broadcast is the only message; any progress message beside it would mean that Ann's
    // battle was counted for Bob.
    EXPECT_EQ(Ids(Pushed(bob)), Format("{0} ", int(Id::PushUserBroadcast)));
}

// The guide leads beginners through the last training early.
TEST_F(LobbyServicesTest, ATrainingWonEarlyCounts) {
    // Training 5 is reported before 1 to 4. Its win has to be remembered rather than dropped for
    // coming out of order, so the pushes mention it as well as training 3.
    for (const int training : {5, 1, 2, 3, 4})
        ann.Answer(Id::TeachRoomLocalInsSettle,
                   Format(R"({{"trainingId":{0},"winner":1,"insTime":60,"type":1}})", training));
    const std::string pushes = Pushed(ann);
    EXPECT_NE(pushes.find(R"("trainingId":3)"), pushes.npos) << pushes;
    EXPECT_NE(pushes.find(R"("trainingId":5)"), pushes.npos) << pushes;
}

// What players show is stored, and others see it.
TEST_F(LobbyServicesTest, ShowNameplatesToOthers) {
    const std::string uid = std::to_string(*ann.role);
    // The order of the rows matters: decoration 183030 can be worn because it was bought just
    // before, while 183040 was not. Photos are refused until the application in ApplyAuth, and
    // accepted afterwards. Of the four photos sent then, only the one in the player's own folder
    // is kept; another player's folder, a full web address and a path that climbs out with two
    // dots are left out without failing the request.
    const struct {
        int id;
        std::string request, answer;
    } exchanges[] = {
        {Id::StoreBuyPreferentialStoreItem, R"({"itemId":183030,"num":1,"buyType":2,"storeType":13})",
         R"({"code":0})"},
        {Id::NameplateChangeDecorate, R"({"pos":2,"id":183030})",
         R"({"code":0,"decorate":[{"pos":2,"id":183030}]})"},
        {Id::NameplateChangeDecorate, R"({"pos":1,"id":183040})", R"({"code":1})"},
        {Id::NameplateChangeDecorate, R"({"pos":1,"id":183010})",   // comes with the frame
         R"({"code":0,"decorate":[{"pos":1,"id":183010},{"pos":2,"id":183030}]})"},
        {Id::NameplateChangeNpFrame, R"({"npFrame":181010})", R"({"code":1})"},
        {Id::NmaeplateChangeInterest, R"({"interest":[3,1]})", R"({"code":0,"interest":[3,1]})"},
        {Id::NameplateChangeSignature, R"({"signature":"Hello"})", R"({"code":0,"signature":"Hello"})"},
        {Id::HandlePhotoWall, R"({"type":1,"addPhotos":[{"bigUrl":"a/)" + uid + R"(/1.png"}]})",
         R"({"code":1})"},
        {Id::ApplyAuth,
         R"({"flag":1,"realName":"Ann","idCard":"123456789","telephone":"123456789","voice":""})",
         R"({"code":0,"flag":1})"},
        {Id::HandlePhotoWall,
         R"({"type":1,"addPhotos":[{"bigUrl":"a/)" + uid + R"(/1.png"},{"bigUrl":"a/7/1.png"},)" +
             R"({"bigUrl":"http://192.168.1.1/reboot?/)" + uid + R"(/1"},{"bigUrl":"a/)" + uid +
             R"(/../7/1.png"}]})",
         R"({"code":0,"type":1,"addPhotos":[{"bigUrl":"a/)" + uid + R"(/1.png"}]})"},
    };
    for (const auto& [id, request, answer] : exchanges) EXPECT_EQ(ann.Answer(id, request), answer) << request;
    // Bob reads the nameplate, so the values must come from what was stored and not from Ann's
    // connection.
    const std::string nameplate =
        bob.Answer(Id::ObserverUserSimpleNpInfo, R"({"targetId":")" + uid + R"("})");
    for (const char* const part : {R"("signature":"Hello")", R"("interest":[3,1])",
                                   R"("decorate":[{"pos":1,"id":183010},{"pos":2,"id":183030}])",
                                   R"(/1.png","signBigUrl":"")", R"("auth":10)"})
        EXPECT_NE(nameplate.find(part), std::string::npos) << part << "\n" << nameplate;
    EXPECT_NE(bob.Answer(Id::ObserveUserInfoByUid, R"({"uid":")" + uid + R"("})").find(R"("name":"Ann")"),
              std::string::npos);
}

TEST_F(LobbyServicesTest, OnlyTenFriendsBringPointsForTheNameplate) {
    // One friend more than the ten that count. The order of the inserts matters, because
    // last_insert_rowid gives the latest row: first the account for the new role, then that role
    // for the friendship.
    for (int i = 0; i < 11; ++i) {
        world.database.Do("INSERT INTO accounts (name, salt, digest) VALUES (?, '', '')", i);
        world.database.Do("INSERT INTO roles (account) VALUES (last_insert_rowid())");
        world.database.Do("INSERT INTO friends (role, friend) VALUES (?, last_insert_rowid())", *ann.role);
    }
    const std::string detail = ann.Answer(Id::QueryNamePlateDetail, "{}");
    // Ten friends give 20 points each; with the eleventh it would be 220.
    EXPECT_NE(detail.find(R"({"type":4,"score":200})"), detail.npos) << detail;
}

// Ann is a voice actor, in a legion and in a team; Bob looks at her data.
TEST_F(LobbyServicesTest, ProfilesOfOtherPlayersAreComplete) {
    const std::string uid = std::to_string(*ann.role);
    // Ann gets her state through rows, without the requests that would lead there. The legion and
    // the team are the first in their tables, hence the number 1 for both.
    world.database.Do("INSERT INTO nameplates (role, auth, headgear, voice) VALUES (?, 10, 22, 'v')",
                      *ann.role);
    world.database.Do(
        "INSERT INTO legions (name, medal, manifesto, until, formed) VALUES ('Reed', 3, '', 0, 1)");
    // Both join the legion but only Ann the team, so Bob sees the team purely as an outsider.
    for (const Role member : {*ann.role, *bob.role})
        world.database.Do(
            "INSERT INTO legionMembers (role, legion, title, joined, weekNumber) VALUES (?, 1, 1, 0, 0)",
            member);
    world.database.Do("INSERT INTO teams (name, short, medal) VALUES ('Oars', 'OAR', 4)");
    world.database.Do("INSERT INTO teamMembers (role, team, title, time) VALUES (?, 1, 1, 0)", *ann.role);

    EXPECT_THAT(
        bob.Answer(Id::ObserveUserInfoByUid, R"({"uid":")" + uid + R"("})"),
        AllOf(HasSubstr(R"("legionName":"Reed")"), HasSubstr(R"("auth":10)"), HasSubstr(R"("headgear":22)")));
    EXPECT_THAT(bob.Answer(Id::ObserverUserSimpleNpInfo, R"({"targetId":")" + uid + R"("})"),
                HasSubstr(R"("battleTeamInfo":{"battleTeamId":"1","name":"Oars","nameAbbr":"OAR")"));
    // The answer already includes Bob among the followers, so its count is 1 and not 0.
    EXPECT_EQ(bob.Answer(Id::FollowVa, R"({"uid":")" + uid + R"(","action":1})"),
              R"({"code":0,"uid":")" + uid + R"(","action":1,"vaFansNum":1})");
    EXPECT_THAT(bob.Answer(Id::GetWorldFocusVaTop100, R"({"isOnlyMyself":0})"), HasSubstr(R"("name":"Ann")"));
    EXPECT_THAT(bob.Answer(Id::QueryAllFocusVa, "{}"), HasSubstr(R"("vaFansNum":1)"));
    EXPECT_THAT(ann.Answer(Id::FollowVa, R"({"uid":")" + std::to_string(*bob.role) + R"(","action":1})"),
                HasSubstr(R"("code":1)"));   // Bob isn't a voice actor
    // Pending news is delivered and discarded first, so that what Bob gets next is caused by Ann's
    // leaving.
    world.Update();
    Pushed(bob);
    ann.closed = true;   // Ann's mates are told that she has left
    // Setting closed sends nothing by itself; the next Update notices it and tells Bob, who is in
    // the same legion.
    world.Update();
    EXPECT_THAT(Pushed(bob), HasSubstr(R"({"roleId":")" + uid + R"(","state":4)"));
}

// One place is left, and two players are accepted.
TEST_F(LobbyServicesTest, AFullLegionAdmitsOnlyTheFirstApplicant) {
    constexpr int places = 50;
    world.database.Do(
        "INSERT INTO legions (name, medal, manifesto, until, formed) VALUES ('Reed', 3, '', 0, 1)");
    const auto join = [&](Role role, int title) {
        world.database.Do(
            "INSERT INTO legionMembers (role, legion, title, joined, weekNumber) VALUES (?, 1, ?, 0, 0)",
            role, title);
    };
    // The role has to be given a name after the account is made, as new roles start without one.
    const auto create = [&](const std::string& name) {   // nobody ever logs in with it
        world.database.Do("INSERT INTO accounts (name, salt, digest) VALUES (?, '', '')", name);
        const Role role = world.accounts.RoleOf(name);
        world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, role);
        return role;
    };
    join(*ann.role, 1);
    // Counting from 2 to 49 adds 48 members, which makes 49 with Ann and leaves one of the 50
    // places.
    for (int i = 2; i < places; ++i) join(create("member" + std::to_string(i)), 13);
    const Role cid = create("Cid");
    for (const Role role : {*bob.role, cid})
        world.database.Do("INSERT INTO legionApplications (role, legion, invitor, time) VALUES (?, 1, 0, 0)",
                          role);
    const auto accept = [&](Role first, Role second) {
        return ann.Answer(Id::LegionAcceptApply, R"({"legionId":"1","roleIds":[")" + std::to_string(first) +
                                                     R"(",")" + std::to_string(second) + R"("]})");
    };
    // The roles are handled in the order of the list, so Bob gets the last place. The request
    // counts as done although Cid was not admitted.
    EXPECT_EQ(accept(*bob.role, cid), R"({"code":0})");
    EXPECT_TRUE(world.database.Query("SELECT 1 FROM legionMembers WHERE role = ?", *bob.role).Next());
    // With no place left nobody can be admitted, and now the whole request fails with a code of
    // its own. The helper needs two roles, so Cid is named twice.
    EXPECT_EQ(accept(cid, cid), R"({"code":10059})");
    // Cid's application outlives both attempts, so he can still be accepted once a place is free.
    EXPECT_TRUE(world.database.Query("SELECT 1 FROM legionApplications WHERE role = ?", cid).Next());
}
}   // namespace
