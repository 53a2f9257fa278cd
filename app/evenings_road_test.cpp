/*
 * Checks that the client's pages and rooms agree with the lobby, whatever happens while the player
 * Ann is logged in. StalePages lets others act and gives Ann goods, then reads all pages, logs her
 * in again and compares both readings. Its tests repeat that with a slow or broken connection,
 * around midnight and with other server styles. Evenings adds seeded random play and compares
 * Ann's room with the lobby's after each step. Whatever touches the server's world runs inside
 * server.Do, and the other players must be created and destroyed there too.
 */
#include "app/screens_road.h"
#include "base/format.h"
#include "battle/lessons/battle_training.h"
#include "battle/offline/bs_module.h"
#include "core/start/events.h"
#include "devserver/calendar.h"
#include "devserver/connection.h"
#include "lobby/activities/activity.h"
#include "lobby/activities/activity_kinds.h"
#include "lobby/activities/screens/lobby_activity_panel.h"
#include "lobby/rooms/room_help.h"
#include "lobby/rooms/room_request_ids.h"
#include "net/ask_lobby.h"
#include "protocol/messages.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/bet_game.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/dice_board.h"
#include "protocol/messages/events.h"
#include "protocol/messages/friend_requests.h"
#include "protocol/messages/gifts.h"
#include "protocol/messages/heroes.h"
#include "protocol/messages/invite_codes.h"
#include "protocol/messages/legion_envelopes.h"
#include "protocol/messages/legion_welfare.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/looks.h"
#include "protocol/messages/lotteries.h"
#include "protocol/messages/pets.h"
#include "protocol/messages/role.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/runes.h"
#include "protocol/messages/store.h"
#include "protocol/messages/tasks.h"
#include "protocol/messages/tournaments.h"
#include "protocol/messages/voice_actors.h"
#include "protocol/server_style.h"
#include <random>

namespace {
using namespace DevServer;
using DevServer::Room;
using MobaRoom::RoomHelp;
using MobaRoom::RoomMgr;
using MobaRoom::RoomRequest;
using MobaRoom::SeatInfo;
namespace Id = GameMsg::ELobbyMsgProto;

// What happens while Ann looks at her pages: others do something, and the lobby gives her something.
struct StalePages : ScreensRoad {
    // The other players, each with a separate client.
    struct Others {
        // Ann's account must exist already, as her role is looked up here. The others get their
        // role directly on a connection, without a log-in.
        explicit Others(World& world) : world(world), ann(world.accounts.RoleOf("ann")) {
            for (const char* const name : names) {
                clients[name] = std::make_unique<Connection>(world, Connection::Port::Lobby);
                clients[name]->role = world.accounts.RoleOf(name);
            }
        }

        // The name must be one of those that the constructor went through: for another one, the
        // map would add an empty pointer, which is then dereferenced.
        Role operator[](const char* name) { return *clients[name]->role; }

        // Runs the request directly on the connection and returns the answer. Whatever was queued
        // for this player before is dropped first, so that the queue doesn't grow during a long
        // test.
        std::string Ask(const char* name, int id, const std::string& request) {
            clients[name]->out.ready.clear();   // nobody reads it
            return clients[name]->Answer(id, request);
        }

        // For requests that must succeed: an answer without code 0 is a failure of the test, which
        // continues nevertheless. Use Ask where a refusal is fine.
        void Do(const char* name, int id, const std::string& request) {
            const std::string answer = Ask(name, id, request);
            EXPECT_NE(answer.find("\"code\":0"), std::string::npos)
                << name << " " << id << " " << request << ": " << answer;
        }

        World& world;
        const Role ann;
        std::map<std::string, std::unique_ptr<Connection>> clients;
    };

    // Covers changes to Ann's friends: one leaves, one asks, and one changes and sends a gift. Bob
    // gets diamonds before he buys it, as Do expects the purchase to succeed.
    static void FriendsAct(Others& others) {
        others.Do("Dag", Id::FriendDelFriend, Format(R"({{"targetId":"{0}"}})", others.ann));
        others.Do("Gwen the Undefeated", Id::FriendRequestMakeFriend,
                  Format(R"({{"targetId":"{0}","content":"hi"}})", others.ann));
        Give(others.world, others["Bob"], {GoodsKind::Exp, 0, 100000});
        others.Do("Bob", Id::ChangeLookFace, R"({"lookFace":5})");
        Give(others.world, others["Bob"], {GoodsKind::Diamonds, 0, 10000});
        others.Do("Bob", Id::StoreHandlerGiveFriendStoreItem,
                  Format(R"({{"storeType":3,"itemId":1010,"friUids":["{0}"]}})", others.ann));
    }

    // The order matters: Bob must have quit legion 1 before he can apply to it again. Cleo donates
    // and offers her envelope in the same legion.
    static void LegionsAct(Others& others) {
        others.Do("Cleo", Id::LegionDonate, R"({"legionId":"1","emoney":50})");
        others.Do("Bob", Id::LegionQuitLegion, R"({"legionId":"1"})");
        others.Do("Bob", Id::LegionApplyLegion, R"({"legionId":"1","invitor":""})");
        others.Do("Cleo", Id::SendCMoneyRedEnvelope,
                  R"({"legionId":"1","redNum":2,"redMoney":20,"content":"x","reqLevel":0,)"
                  R"("reqLadderLevel":0,"reqWeekActiveness":0})");
    }

    // Uses two teams, so that changes in team 1 and a competition entry of team 2 both happen.
    static void TeamsAct(Others& others) {
        others.Do("Cleo", Id::QuitBattleTeam, R"({"battleTeamId":"1"})");
        others.Do("Finn", Id::ApplyBattleTeam, R"({"battleTeamId":"1","flag":2})");   // withdraws it
        others.Do("Edda", Id::SignCompetition, R"({"battleTeamId":"2","cpId":1,"flag":1})");
    }

    // Until the next cup is open.
    void ACupIsPlayed() {
        // Each attempt looks first and skips the waiting only if there is still a single cup. The
        // second cup in the list is the sign that the first one is over.
        EXPECT_TRUE(Until([&] {
            bool isOver = false;
            server.Do([&](World& world) {
                isOver = world.cups.All().size() > 1;
                if (!isOver) world.cups.SkipWaiting();
            });
            return isOver;
        }));
    }

    static void BattlesAreFought(Others& others) {
        Fight(others.world, others.ann, {others["Bob"], others["Cleo"], others["Dag"]});
    }

    // Gives Ann goods of many kinds, so that many of her pages have something new to show. The two
    // mails go to different boxes.
    static void MuchIsGiven(Others& others) {
        for (const Goods& one : std::initializer_list<Goods>{
                 {GoodsKind::Diamonds, 0, 777},   {GoodsKind::Gold, 0, 1234},
                 {GoodsKind::Pebbles, 0, 33},     {GoodsKind::Hero, 1012},
                 {GoodsKind::Hero, 1013},         {GoodsKind::Skin, 100201},
                 {GoodsKind::Skin, 100401},       {GoodsKind::Rune, 600110, 3},
                 {GoodsKind::Rune, 600300, 1},    {GoodsKind::Pet, 3},
                 {GoodsKind::EyeSkin, StormLamp}, {GoodsKind::HeadBox, IvyFrame},
                 {GoodsKind::Nameplate, 181020},  {GoodsKind::Decoration, MoonDecoration},
                 {GoodsKind::Voice, 1},           {GoodsKind::Item, Token, 7},
                 {GoodsKind::Item, GoldStone, 9}, {GoodsKind::Item, LegionRenameCard, 2},
                 {GoodsKind::Exp, 0, 40000},
             })
            Give(others.world, others.ann, one);
        SendMail(others.world, others.ann,
                 {.title = "Prize", .content = "x", .goods = {{GoodsKind::Gold, 0, 2000}}});
        SendMail(others.world, others.ann,
                 {.title = "From the legion", .content = "x", .box = Mail::Legion, .sender = "1"});
    }

    // Ann's requests just before her connection breaks: the lobby executes them, but the responses get lost.
    static void SheActs(Others& others) {
        // Ann's money comes first, since each request below must be answered with code 0 and
        // several of them buy something.
        World& world = others.world;
        for (const Goods& money : std::initializer_list<Goods>{
                 {GoodsKind::Diamonds, 0, 9000}, {GoodsKind::Gold, 0, 90000}, {GoodsKind::Pebbles, 0, 900}})
            Give(world, others.ann, money);
        // The code is read from the database because it is only known there. Next() moves to the
        // row before Text(0) reads it.
        Rows code = world.database.Query("SELECT code FROM inviteCodes WHERE role = ?", others.ann);
        code.Next();
        others.Do("Bob", Id::UserReportInviteUidAndCode,
                  Format(R"({{"roleId":"{0}","inviteCode":"{1}"}})", others.ann, code.Text(0)));
        // The requests need the id of her own item, not 600110, which is the kind of rune. The
        // same id is used to resolve two runes and to inlay one, so her account must start with
        // enough of them.
        const int rune =
            Number(world.database.Query("SELECT id FROM items WHERE role = ? AND item = 600110", others.ann));
        // Executed in this order, which matters where one builds on another: a rune page is added
        // before a rune is put on page 2.
        const std::pair<int, std::string> requests[] = {
            {Id::StoreBuyPetStorePet, R"({"petId":3,"buyType":2})"},
            {Id::PetUpgrade, R"({"petId":1})"},
            {Id::RuneResolveRunes, Format(R"({{"resolveRunes":[{{"runeId":{0},"num":2}}]}})", rune)},
            {Id::RuneAddRunePage, "{}"},
            {Id::RuneInlayRune, Format(R"({{"pageId":2,"runeId":{0},"pos":1}})", rune)},
            {Id::buyVoicePackageStoreVoice, R"({"voiceId":1003,"buyType":2})"},
            {Id::BuyPresaleGoods, "{}"},
            {Id::QueryDiscountShopCoupon, "{}"},
            {Id::StartDrawForteShot, R"({"num":5})"},
            {Id::QueryStartTurnNewBirdLuckyWheel, "{}"},
            {Id::ExchangeBetGameShopGoods, R"({"itemId":5,"num":1})"},
            {Id::StoreBuyPreferentialStoreItem,
             Format(R"({{"itemId":{0},"num":2,"buyType":2,"storeType":12}})", int(BagOfGold))},
            {Id::StoreRuneLottery, R"({"type":1})"},
            {Id::HeroPutOnHeroSkin, R"({"heroId":1001,"skinId":100101})"},
            {Id::StoreRefiningGold, R"({"num":1,"type":2})"},
            {Id::QueryRollRichMan, "{}"},
            {Id::PerWeekSignIn, "{}"},
            {Id::LegionRefreshUserStore, R"({"legionId":"1","roleId":""})"},
            {Id::TaskRewardAchievements,
             R"({"achievements":[{"achiId":22000,"level":1},{"achiId":23000,"level":1}]})"},
        };
        for (const auto& [id, request] : requests) {
            // Asks through Ann's own connection, so the lobby treats it as her request, but the
            // answer ends up here and not at her client.
            const std::string answer = world.Find(others.ann)->Answer(id, request);
            EXPECT_NE(answer.find("\"code\":0"), std::string::npos) << id << " " << request << ": " << answer;
        }
    }

    // All this happens while the lobby still believes that Ann is connected, and none of it arrives.
    void HerLineBreaks() {
        // Everything happens in one call, with Ann's connection still open, because SheActs needs
        // it to answer her requests.
        server.Do([&](World& world) {
            Others others(world);
            SheActs(others);
            FriendsAct(others);
            LegionsAct(others);
            TeamsAct(others);
            BattlesAreFought(others);
            MuchIsGiven(others);
            Connection& connection = *world.Find(others.ann);
            // Drops the messages that are waiting for her before the connection is closed. Her
            // client can then learn of these changes only after it has connected again.
            connection.out.ready.clear();
            connection.closed = true;
        });
        SheComesBack();
    }

    // Presses whatever button leads back, a dialog's or the start button, until the lobby has a
    // connection for Ann again. Which of them appear depends on how the line was lost, so all are
    // tried in each round.
    void SheComesBack() {
        EXPECT_TRUE(Until([&] {
            for (const auto& [panel, button] : {std::pair("WindowConfirmPanel", "AlertButton"),
                                                {"WindowConfirmPanel", "OkButton"},
                                                {"LobbyHomePanel", "btnStartGame"}})
                TryPress(panel, button);
            bool isBack = false;
            server.Do([&](World& world) { isBack = world.Find(world.accounts.RoleOf("ann")); });
            return isBack;
        }));
    }

    // Reads what the activities' page says about each of them.
    void ReadActivities(Pages& pages) {
        // Each activity gets an entry of its own, such as "Activity 12", although all of them
        // share one panel. Going home after each one lets the next open from the same state.
        for (const auto family : {EActivityFamily::Daily, EActivityFamily::Novice})
            for (const int id : ActivityManager::Instance().GetOpenActivities(family)) {
                Open("LobbyActivityPanel", {shownActivityId = id});
                ReadPage("LobbyActivityPanel", pages[Format("Activity {0}", id)]);
                GoHome();
            }
    }

    Pages ReadAll() {
        // Pages that change by chance, with new messages, with the battle, player or rules that were viewed
        // last, or with what their buttons request.
        static const std::regex changing(
            ".*(LobbyChat|LegionChat|CreateRole|LeaderCheck|SeasonAdvertise|RedEnvelopeResult|GetLuckyMoney|"
            "LobbyHome|LobbyShare|UserUpgrade|LobbyDetails|LobbyArena.*Room|LobbyBP|NpCheck|Analys|_Other|"
            "_Look|PublicChat|RuleDes|BetGame(Panel|Champion|TeamGroup)|PowerfulShooterPanel).*");
        // Maps a page's name to the texts on it. Pages whose name matches the pattern above are
        // left out, as they would differ between two readings without any error.
        Pages pages;
        // Must come before the reading, or a response that is still under way could change a page
        // in the middle of it.
        AwaitAnswers();   // others may have done something
        ReadPages(pages, changing);
        ReadActivities(pages);
        return pages;
    }

    // Ann reads all pages, logs in again and reads them once more: they must say the same.
    void Compare(const std::function<void()>& meanwhile) {
        // The account is created before Ann logs in, and meanwhile() runs only after a first
        // reading, so that pages which keep their content have old content to keep.
        server.Do([](World& world) { Create(world, "ann", "Ann"); });
        Come("ann", "Ann");
        ReadAll();   // pages keep what they have shown once
        meanwhile();
        // Leaves time for the last messages to arrive before the pages are compared.
        Wait(300);
        CompareWithANewLogIn();
    }

    // Takes one reading in the running client and another after a new log-in, whose pages are
    // filled afresh from the lobby. A difference means that the running client missed a change or
    // kept something outdated.
    void CompareWithANewLogIn() {
        Raise(LobbyEvent::LOBBY_POP_CLEAR);
        Raise(LobbyEvent::LOBBY_USER_MESSAGE_CLEAR);   // unanswered requests stay in their box
        GoHome();
        AskLobbyInTurn(GameMsg::StoreQueryRecommendItemsRequest());   // each log-in has different offers
        const Pages kept = ReadAll();
        LogOut();
        Come("ann", "Ann");
        const Pages now = ReadAll();
        // Guards the comparison itself: two empty readings would be equal too.
        EXPECT_GT(kept.size(), 100u);
        // The first check finds texts that only the old pages have, the second those that only the
        // new ones have.
        EXPECT_EQ(Missing(kept, now), "") << "her pages still say that";
        EXPECT_EQ(Missing(now, kept), "") << "her pages didn't say that";
    }

    // Lists each text of a page in pages that the same page in others lacks, as a line with page
    // and text. If others doesn't have the page at all, all its texts are listed. It looks in one
    // direction only, so callers run it twice with the arguments swapped.
    static std::string Missing(const Pages& pages, const Pages& others) {
        std::string missing;
        for (const auto& [page, texts] : pages)
            for (const std::string& text : texts)
                if (!others.contains(page) || !others.at(page).contains(text))
                    missing += Format("\n{0}  {1}", page, text);
        return missing;
    }

    // Waits until after midnight, the lobby's and the device's, if one is near.
    void StayUp() {
        // Both clocks are tested, as they may pass midnight at different moments. Outside the hour
        // from 23:00 the condition holds at once.
        HurryUntil([] { return LobbyNow().Hour() != 23 && DateTime::Now().Hour() != 23; });
    }

    void MuchHappens() {
        // Declared outside the call below, because the other players' connections have to stay
        // while the cup is played and the messages arrive.
        std::unique_ptr<Others> others;
        server.Do([&](World& world) {
            others = std::make_unique<Others>(world);
            FriendsAct(*others);
            LegionsAct(*others);
            TeamsAct(*others);
            BattlesAreFought(*others);
            MuchIsGiven(*others);
        });
        // Calls server.Do itself, so it stands between the two calls and not inside one.
        ACupIsPlayed();
        Wait(300);
        // The connections refer to the world, so they are destroyed where the world may be
        // touched.
        server.Do([&](World&) { others.reset(); });
    }
};

TEST_F(StalePages, MatchWhatANewLoginShows) {
    Compare([this] { MuchHappens(); });
}

// Only the order within a list may differ.
TEST_F(StalePages, DontDependOnServerQuirks) {
    // This first log-in uses the usual style. Its reading isn't compared; it only lets the pages
    // show their content once.
    server.Do([](World& world) { Create(world, "ann", "Ann"); });
    Come("ann", "Ann");
    ReadAll();   // pages keep what they have shown once
    Pages after;
    for (const GameMsg::ServerStyle style :
         {GameMsg::ServerStyle::SwappedResponses, GameMsg::ServerStyle::Brief}) {
        LogOut();
        // Set after the log-out and before the log-in, so the whole session is answered in this
        // style. It ends with the round, before the next log-out.
        const GameMsg::ScopedServerStyle now(style);
        Come("ann", "Ann");
        // ReadAll runs before the exchange, so before gets the previous round's pages and after
        // gets the new ones. In the first round before is empty and there is nothing to compare;
        // the second round compares Brief with SwappedResponses.
        const Pages before = std::exchange(after, ReadAll());
        if (before.empty()) continue;
        EXPECT_GT(after.size(), 100u);
        EXPECT_EQ(Missing(before, after), "") << "her pages don't say that";
        EXPECT_EQ(Missing(after, before), "") << "only then her pages say that";
    }
}

TEST_F(StalePages, AreCorrectOnceASlowConnectionCatchesUp) {
    Compare([this] {
        // The delay of 5 seconds covers all that the others do. It is lifted before Compare waits
        // and reads, so the pages are judged after the backlog had time to arrive.
        server.Set({.delayMs = 5000});
        MuchHappens();
        server.Set({});
    });
}

TEST_F(StalePages, AreUpdatedAfterReconnecting) {
    // The cup is played once Ann is back, so the test mixes changes that she missed with changes
    // that reach her new connection.
    Compare([this] {
        HerLineBreaks();
        ACupIsPlayed();
    });
}

TEST_F(StalePages, ResetAtMidnight) {
    // 85 minutes lead from 22:13 to 23:38. They pass before Compare, so that Ann's first reading
    // still belongs to the old day, with 22 minutes left.
    time.Pass(85 * 60 * 1000);   // until 23:38
    Compare([this] {
        MuchHappens();
        StayUp();
    });
}

TEST_F(StalePages, ResetEvenIfDisconnectedAtMidnight) {
    time.Pass(85 * 60 * 1000);
    Compare([this] {
        // Stops in the last quarter of a minute before the full hour, which is midnight here, as
        // the clock was set to 23:38.
        HurryUntil([] { return LobbyNow().Minute() == 59 && LobbyNow().Second() >= 45; });
        server.Set({.lose = 1});
        // 25 seconds are enough from any moment that the line above accepts: 23:59:45 becomes
        // 00:00:10, and 23:59:59 becomes 00:00:24.
        time.Pass(25'000);   // her client stands still, and doesn't try to reconnect
        // Gives the server some turns in the new day while it still counts Ann as connected. Only
        // then is her connection closed.
        for (int turn = 0; turn < 3; ++turn) server.Do([](World&) {});
        server.Do([](World& world) { world.Find(world.accounts.RoleOf("ann"))->closed = true; });
        // Must come before she returns, as her new log-in would otherwise be lost too.
        server.Set({});
        SheComesBack();
    });
}

// An evening of Ann's: she presses buttons at random, her friends do random things, connections break and
// matches begin. After each action her client must have the same room as the lobby, and in the end its pages
// must say the same as after a new log-in. EVENINGS=200 ./test app Evenings plays that many, SEED=57 begins
// with that one.
struct Evenings : StalePages {
    // Reads a number from the environment. A text that isn't a number counts as 0, as atoi returns
    // that.
    static int Number(const char* name, int otherwise) {
        const char* const value = std::getenv(name);
        return value ? std::atoi(value) : otherwise;
    }

    // Gives 0 to sides - 1; sides must be above 0. With seed 1 the first draw is 48271, so Dice(6)
    // computes 48271 / 7 = 6895, and 6895 % 6 = 1. The draws depend only on the seed, so adding or
    // removing a throw changes the rest of the evening.
    int Dice(int sides) { return int(dice_() / 7 % unsigned(sides)); }

    // The list mustn't be empty, because Dice can't divide by 0. The result refers into the list
    // and is valid as long as that is.
    template <class List> auto& OneOf(List& list) { return list[Dice(int(std::size(list)))]; }

    // Expectations that pass leave no part in GoogleTest's result, so a count that has grown means
    // new failures.
    static int Failures() {
        return testing::UnitTest::GetInstance()->current_test_info()->result()->total_part_count();
    }

    void Tell(const std::string& text) { evening_ += "\n" + text; }

    // ---- Actions

    void ShePresses() {
        // The names are searched for these words anywhere, so "LobbyQuitButton" would count as an
        // exit. Exits are left out, since Ann has to stay logged in for the checks.
        static const std::regex exitNames("Account|Logout|Quit"),
            nextNames("5V5Button|StartButton|AcceptButton|OkButton|CreateButton|[cC]ontinueB|Determine");
        // In the dialog with this text, the cancel button is the one that quits. In other dialogs
        // it remains allowed.
        const bool quits = Shown("WindowConfirmPanel") &&
                           Text("WindowConfirmPanel", "CancelText") == LocalText("Message.Quit");
        std::vector<Button> places = Buttons(), ways;
        std::erase_if(places, [=](const Button& place) {
            return std::regex_search(place.name, exitNames) ||
                   (quits && place.name.ends_with("CancelButton"));
        });
        std::ranges::copy_if(places, std::back_inserter(ways),
                             [](const Button& place) { return std::regex_search(place.name, nextNames); });
        if (places.empty()) return;
        // If some buttons lead onwards, one throw in three picks among those alone; otherwise any
        // button may be chosen. Without this preference, random presses would seldom get from the
        // lobby into a match.
        const Button& place = !ways.empty() && Dice(3) == 0 ? OneOf(ways) : OneOf(places);
        Tell("Ann presses " + place.name);
        finger.Tap(place.middle);
    }

    void SheGoesHome() {
        if (!InLobby()) return;
        Tell("Ann goes to the main screen");
        GameUI::UIHelper::ShowPanel("LobbyMainNewPanel");
    }

    // Requests that aren't allowed are refused.
    void AFriendAsksForSomething() {
        using enum RoomRequest;
        static constexpr RoomType types[] = {
            RoomType::Match5V5,  RoomType::MatchAI5V5,  RoomType::MatchRank,          RoomType::Custom5V5,
            RoomType::Custom1V1, RoomType::MatchSingle, RoomType::T5V5_RANK_BP_CUSTOM};
        // Repeated entries make a request more likely: InviteFriend has three of the twelve
        // places, so it is drawn in a quarter of the cases.
        static constexpr RoomRequest ofRooms[] = {
            EnterRoom, EnterRoom, ExitRoom,     InviteFriend,   InviteFriend, InviteFriend,
            StartGame, StartGame, SendRoomChat, SwitchPosition, KickPlayer,   LadderCancelTeamMatch};
        static constexpr int others[] = {Id::FriendRequestMakeFriend,
                                         Id::FriendAcceptMakeFriend,
                                         Id::FriendDelFriend,
                                         Id::FollowVa,
                                         Id::ChatPrivateChat,
                                         Id::ChatLegionChat,
                                         Id::LegionApplyLegion,
                                         Id::LegionQuitLegion,
                                         Id::LegionDonate,
                                         Id::SendCMoneyRedEnvelope,
                                         Id::ApplyBattleTeam,
                                         Id::QuitBattleTeam,
                                         Id::ChangeLookFace,
                                         Id::UserPraiseOther};
        // All choices are drawn here, whether they are needed or not. Each call therefore uses the
        // same number of throws, whatever state the lobby is in.
        const char* const name = OneOf(names);
        const RoomRequest request = OneOf(ofRooms);
        const int other = OneOf(others), number = Dice(10);
        const RoomType type = OneOf(types);
        // True for 1 and 2, so two requests in three are about rooms.
        const bool aboutRooms = Dice(3);
        server.Do([&](World& world) {
            const Role role = world.accounts.RoleOf(name), ann = world.accounts.RoleOf("ann");
            // A friend without a room acts on Ann's, for example to enter it. If neither has one,
            // the request below creates a room of the drawn type.
            const Room* const ownRoom = world.rooms.TeamRoomOf(role);
            const Room* const room = ownRoom ? ownRoom : world.rooms.TeamRoomOf(ann);
            const int id = !aboutRooms ? other
                           : room      ? RoomRequestId(request, room->type)
                                       : RoomRequestId(CreateNewRoom, type);
            // The fields of all these requests; each one takes those that it knows.
            const std::string fields =
                Format(R"({{"roomId":{1},"roomsid":"","extention":{{"from":0,"ladderLevel":0}},"pos":{2},)"
                       R"("instanceType":{3},"type":1,"friends":["{0}"],"ladderLevel":0,"maxPlayerNum":{4},)"
                       R"("targetId":"{0}","uid":"{0}","action":1,"content":"hello","flag":1,"legionId":"1",)"
                       R"("invitor":"","emoney":10,"redNum":2,"redMoney":20,"reqLevel":0,"reqLadderLevel":0,)"
                       R"("reqWeekActiveness":0,"battleTeamId":"1","lookFace":{2},"battleRecordId":""}})",
                       ann, room ? room->id : 0, number, type == RoomType::Custom1V1 ? 100000010 : 100000003,
                       type == RoomType::MatchRank ? 2 : 0);
            // Ask is used and not Do, because a refusal is a normal outcome here. The story keeps
            // the first 20 characters of the answer.
            Tell(Format("{0} asks for {1}: {2}", name, Id::GetIdString(id),
                        others_->Ask(name, id, fields).substr(0, 20)));
        });
    }

    // Replaces the inherited method of this name for the random evenings: it only closes the
    // connection, if there is one. In half of the cases Ann stays offline, and SomethingHappens
    // brings her back later.
    void HerLineBreaks() {
        Tell("Ann's line breaks");
        server.Do([](World& world) {
            if (Connection* const connection = world.Find(world.accounts.RoleOf("ann")))
                connection->closed = true;
        });
        if (Dice(2)) SheComesBack();
    }

    void NothingReachesHer() {
        const int seconds = 1 + Dice(40);
        Tell(Format("Nothing reaches Ann for {0} seconds", seconds));
        // The loss is switched on for 1 to 40 seconds and off again before the line breaks, so
        // that her next connection works.
        server.Set({.lose = 1});
        Rest(seconds);
        server.Set({});
        HerLineBreaks();   // what was lost arrives with the next connection
    }

    void TimePasses() {
        Tell("Half a minute passes");
        Rest(30);
    }

    // What happens by itself: friends accept matches, heroes are chosen, battles end.
    void TheWorldGoesOn() {
        // Both are fixed before the server's turn, so one decision holds for the whole step: in
        // one of four steps, battles and the choice of heroes come to an end.
        const bool endsNow = Dice(4) == 0, isInBattle = In(UIEnum::UserState::Battle);
        server.Do([&](World& world) {
            // The ids are collected first, because confirming may change the set of rooms while it
            // is being walked through. Each room is then looked up again and skipped if it is
            // gone.
            std::vector<std::int64_t> rooms;
            for (const auto& [id, room] : world.rooms.All()) rooms.push_back(id);
            for (const std::int64_t id : rooms) {
                Room* const room = world.rooms.Find(id);
                if (!room) continue;
                // Moves a deadline that is set to the distant past, so that the choosing of heroes
                // is over. A room whose until is 0 is left alone.
                if (endsNow && room->status == Room::ChoosingHeroes && room->until) room->until = 1;
                // The status is tested again before each seat, as one more confirmation can move
                // the room on. Ann's own seat is left out: she has to press the button herself.
                for (int seat = 0; seat < Room::players && room->status == Room::ConfirmingMatch; ++seat)
                    if (room->seats[seat].player && !room->seats[seat].confirmed &&
                        room->seats[seat].player != others_->ann)
                        world.rooms.Confirm(*room, seat);
            }
            // Lets battles advance while her client loads, 30 frames for each step of the evening.
            if (In(UIEnum::UserState::BattleLoading)) world.battles.RunFrames(30);
            if (isInBattle && endsNow) world.battles.EndAll();
        });
        if (isInBattle && endsNow) Tell("The battle ends");
    }

    void SomethingHappens() {
        bool online = false;
        // Asked in the lobby and not in the client, which may not know yet that its line is
        // broken.
        server.Do([&](World& world) { online = world.Find(others_->ann); });
        if (!online && Dice(2)) SheComesBack();
        // Pairs a weight with an action. The weights add up to 57, so Ann presses a button in 30
        // of 57 steps, while nothing reaches her in 1 of 57.
        static constexpr std::pair<int, void (Evenings::*)()> actions[] = {
            {30, &Evenings::ShePresses},       {20, &Evenings::AFriendAsksForSomething},
            {3, &Evenings::SheGoesHome},       {2, &Evenings::HerLineBreaks},
            {1, &Evenings::NothingReachesHer}, {1, &Evenings::TimePasses}};
        int all = 0;
        for (const auto& [weight, action] : actions) all += weight;
        // Walks through the weights until the number drops below 0. With 51: 51 - 30 = 21, 21 - 20
        // = 1, 1 - 3 = -2, so she goes to the main screen.
        int choice = Dice(all);
        for (const auto& [weight, action] : actions)
            if ((choice -= weight) < 0) {
                (this->*action)();
                // Needed because choice stays negative, so all later actions would run as well.
                break;
            }
        // Lets the action reach the other side before the lobby's own events follow.
        Wait(25);
        TheWorldGoesOn();
    }

    // ---- Checks

    // A room, its state, who sits where, and the screen for that state.
    static constexpr const char* screens[] = {"LobbyRoomShrinkingPanel_Teaming",
                                              "LobbyRoomShrinkingPanel_Match", "LobbyMatchSurePanel",
                                              "LobbySoloConfirmMatchPanel", "LobbyArenaGroupPanel"};

    // Says which of the screens the client should show for a room in this state. A team of one has
    // none, and a 1V1 match is confirmed on a screen of its own. The indexes refer to the order of
    // the array above.
    static std::string ScreenOf(const Room& room) {
        switch (room.status) {
        case Room::Teaming: return room.IsTeamOfOne() ? "" : screens[0];
        case Room::Matching: return screens[1];
        case Room::ConfirmingMatch: return screens[room.type == RoomType::Match1V1 ? 3 : 2];
        case Room::ChoosingHeroes:
        case Room::LastSeconds: return screens[4];
        default: return "";
        }
    }

    // Describes the room as one line: id, state, a uid or "-" for each seat, and the screen.
    // HerRoom writes the same form from the client's data, and the two are compared as text, so a
    // change to one needs the same change in the other.
    std::string TheLobbysRoom() {
        std::string text = "none";
        server.Do([&](World& world) {
            const auto rooms = world.rooms.RoomsOf(others_->ann);
            if (rooms.empty()) return;
            // If Ann is in several rooms, the last one in the list counts.
            const Room& room = *rooms.back();
            text = Format("{0} {1}:", room.id, MobaRoom::NameOf(RoomHelp::GetRoomState(room.status)));
            for (int seat = 0; seat < Room::players + Room::judges; ++seat)
                text +=
                    room.seats[seat].player || room.seats[seat].isComputer ? " " + room.UidOf(seat) : " -";
            // The space is added even if there is no screen, as HerRoom does it too.
            text += " " + ScreenOf(room);
        });
        return text;
    }

    static std::string HerRoom() {
        const Ref<MobaRoom::Room> room = RoomMgr::Instance().CurRoom();
        if (!room) return "none";
        std::string text = Format("{0} {1}:", room->InstanceID(), MobaRoom::NameOf(room->RoomInfo->States));
        for (int seat = 0; seat < Room::players + Room::judges; ++seat) {
            // A seat without information and one with an empty uid are both written as "-", like a
            // free seat in the lobby's line.
            const SeatInfo* const info = room->RoomInfo->SeatAt(seat);
            text += info && !info->SummonerUid().empty() ? " " + info->SummonerUid() : " -";
        }
        text += " ";
        // Adds every screen that is shown, so a leftover screen beside the right one makes the
        // texts differ.
        for (const char* const screen : screens)
            if (Shown(screen)) text += screen;
        return text;
    }

    // Outside the lobby's screens, such as in a battle, the rooms aren't compared and the answer
    // is true.
    bool HasTheLobbysRoom() { return !InLobby() || HerRoom() == TheLobbysRoom(); }

    void Play() {
        // Must exist before the first step, since the actions and checks use others_ without
        // testing it.
        server.Do([&](World& world) { others_ = std::make_unique<Others>(world); });
        // An evening has 45 steps, or fewer if the rooms differ. It stops there, because later
        // steps would only blur what led to the difference.
        for (int steps = 45; steps > 0; --steps) {
            SomethingHappens();
            // Client and lobby may differ briefly while messages are under way, so they get some
            // time to agree.
            if (Until([&] { return HasTheLobbysRoom(); }, 5)) continue;
            ADD_FAILURE() << "her room:    " << HerRoom() << "\nthe lobby's: " << TheLobbysRoom();
            break;
        }
        // Comes before the rooms are emptied: at a battle's results, her client would take the
        // message about leaving for the battle's room.
        SheLeavesHerBattle();
        EXPECT_TRUE(Until([&] { return EverybodyGoesHome(); }));
        EXPECT_TRUE(Until([&] { return HasTheLobbysRoom(); }, 5)) << HerRoom();
        // From here on others_ is null until the next evening creates it again.
        server.Do([&](World&) { others_.reset(); });
        StayUp();    // so that midnight doesn't come while she reads
        Wait(300);   // until she has received what changes with a new day
    }

    static constexpr int loadingFrames = 2 * Combat::minute;   // so long, battles wait for her absent friends

    // When she is told that she has left a room, her client leaves the current one. While she looks at a
    // battle's results, that is the battle's room, and she would stay in her team's.
    void SheLeavesHerBattle() {
        // Nothing to leave, so the battles are left to EverybodyGoesHome.
        if (InLobby()) return;
        EXPECT_TRUE(Until([&] {
            // Repeated in each attempt, together with the client's frames, because a battle that
            // is still loading takes longer to reach its end.
            server.Do([](World& world) { world.battles.EndAll(); });
            HurryBattle(loadingFrames);
            if (BSModule::Instance().IsRunning())   // a lesson, which the lobby can't end
                BattleTrainingHelper::ExitTraining();
            // Any of these three states will do, as GoHome leads on from the results.
            return InLobby() || In(UIEnum::UserState::BattleEnd) || In(UIEnum::UserState::BattleResult);
        }));
        GoHome();
    }

    // One attempt to empty the world: it ends battles, moves the cups on and takes all players out
    // of their rooms. It returns true only when nothing is left, and is meant to be repeated,
    // since a cup may open new rooms in between.
    bool EverybodyGoesHome() {
        bool isEmpty = false;
        server.Do([&](World& world) {
            world.battles.EndAll();
            world.battles.RunFrames(loadingFrames);
            world.cups.SkipWaiting();
            // Leave changes the rooms, so the players are listed before the first one goes.
            std::vector<std::pair<std::int64_t, Role>> roomPlayers;
            for (const auto& [id, room] : world.rooms.All())
                for (const Room::Seat& seat : room.seats)
                    if (seat.player) roomPlayers.emplace_back(id, seat.player);
            // A room can vanish when an earlier player leaves it, and a player may be out of it
            // already. Both are checked anew for each pair.
            for (const auto& [id, role] : roomPlayers)
                if (Room* const room = world.rooms.Find(id); room && room->SeatOf(role) >= 0)
                    world.rooms.Leave(*room, role);
            // Tells those who have no team room now that they are out, so that their clients,
            // Ann's among them, drop the room that they still show.
            for (const auto& [id, role] : roomPlayers)
                if (!world.rooms.TeamRoomOf(role)) Push(world, role, GameMsg::PushRoomReqExit());
            // The latest cup decides, and there has to be at least one.
            const Cups::Cup& cup = world.cups.All().back();
            isEmpty = world.rooms.All().empty() && !cup.next && cup.matches.empty();
        });
        return isEmpty;
    }

    // Seeded anew for each evening, so that SEED can repeat the throws of a particular one.
    std::minstd_rand dice_;
    // Set only while Play() runs.
    std::unique_ptr<Others> others_;
    std::string evening_;   // what has happened
};

TEST_F(Evenings, KeepTheClientInSyncWithTheLobby) {
    // last is excluded: by default evenings 1 and 2 are played, and SEED=57 with EVENINGS=1 plays
    // just number 57.
    const int first = Number("SEED", 1), last = first + Number("EVENINGS", 2);
    server.Do([](World& world) { Create(world, "ann", "Ann"); });
    Come("ann", "Ann");
    // This reading isn't compared; it lets pages that keep their content show it once before the
    // first evening.
    ReadAll();
    for (int seed = first; seed < last; ++seed) {
        // Seeding comes before Play(), which throws the dice from its first step on.
        dice_.seed(unsigned(seed));
        evening_ = Format("Evening {0}", seed);
        // Taken before the evening, so that an earlier evening's failures don't cause this one's
        // story to be printed.
        const int failures = Failures();
        Play();
        Picture(evening_);
        // Logs Ann out and in again, so she is logged in when the next evening starts. The account
        // and the world stay the same for all evenings.
        CompareWithANewLogIn();
        // The story is printed if the steps or the final comparison failed, with the seed in its
        // first line.
        if (Failures() > failures) std::cout << evening_ << std::endl;
    }
}
}   // namespace
