/*
 * Checks that the lobby's pages, once a player has seen them, stay as up to date as those that a
 * new login would load. Each test hands Compare something that happens meanwhile; Compare reads
 * the pages before and after it, logs Ann out and in, and reads them again. What happens is done
 * on the server, inside server.Do, by the clients in Others or by giving goods directly. The tests
 * differ in her line and her clock: it works, lags or breaks, or the day changes under her.
 */
#include "app/screens_road.h"
#include "base/format.h"
#include "devserver/activities.h"
#include "devserver/connection.h"
#include "lobby/activities/activity.h"
#include "lobby/activities/activity_kinds.h"
#include "net/messages/lobby_msg_proto.h"

namespace {
using namespace DevServer;
using Id = GameMsg::ELobbyMsgProto;

// What happens to Ann while she looks on: others do something, and the lobby gives her something.
struct StalePages : ScreensRoad {
    // The others, each with a client of his own.
    struct Others {
        // Each client gets its role straight from the account, so no login has to come before its
        // requests. Connections and roles belong to the world, so an Others is made, used and
        // destroyed inside server.Do.
        explicit Others(World& world) : world(world), ann(world.accounts.RoleOf("ann")) {
            for (const char* const name : names) {
                clients[name] = std::make_unique<Connection>(world, Connection::Port::Lobby);
                clients[name]->role = world.accounts.RoleOf(name);
            }
        }
        // The name must be one of names: for another one the map would add an empty pointer, which
        // is then dereferenced.
        Role operator[](const char* name) { return *clients[name]->role; }
        // Puts the request directly to the lobby's handler, and expects "code":0 somewhere in the
        // answer. A refusal is reported with its text, but doesn't stop the requests that follow.
        void Do(const char* name, int id, const std::string& request) {
            const std::string answer = clients[name]->Answer(id, request);
            EXPECT_NE(answer.find("\"code\":0"), std::string::npos)
                << name << " " << id << " " << request << ": " << answer;
        }
        World& world;
        const Role ann;
        std::map<std::string, std::unique_ptr<Connection>> clients;
    };

    static void FriendsAct(Others& others) {
        others.Do("Dag", Id::FriendDelFriend, Format(R"({{"targetId":"{0}"}})", others.ann));
        others.Do("Gwen the Undefeated", Id::FriendRequestMakeFriend,
                  Format(R"({{"targetId":"{0}","content":"hi"}})", others.ann));
        Give(others.world, others["Bob"], {GoodsKind::Exp, 0, 100000});
        others.Do("Bob", Id::ChangeLookFace, R"({"lookFace":5})");
        // The diamonds come before the store request, so that Bob has them when it is handled.
        Give(others.world, others["Bob"], {GoodsKind::Diamonds, 0, 10000});
        others.Do("Bob", Id::StoreHandlerGiveFriendStoreItem,
                  Format(R"({{"storeType":3,"itemId":1010,"friUids":["{0}"]}})", others.ann));
    }
    static void LegionsAct(Others& others) {
        others.Do("Cleo", Id::LegionDonate, R"({"legionId":"1","emoney":50})");
        // Bob leaves legion 1 and then applies to the same one, so the order of these two matters.
        others.Do("Bob", Id::LegionQuitLegion, R"({"legionId":"1"})");
        others.Do("Bob", Id::LegionApplyLegion, R"({"legionId":"1","invitor":""})");
        others.Do("Cleo", Id::SendCMoneyRedEnvelope,
                  R"({"legionId":"1","redNum":2,"redMoney":20,"content":"x","reqLevel":0,)"
                  R"("reqLadderLevel":0,"reqWeekActiveness":0})");
    }
    static void TeamsAct(Others& others) {
        others.Do("Cleo", Id::QuitBattleTeam, R"({"battleTeamId":"1"})");
        others.Do("Finn", Id::ApplyBattleTeam, R"({"battleTeamId":"1","flag":2})");   // no longer
        others.Do("Edda", Id::SignCompetition, R"({"battleTeamId":"2","cpId":1,"flag":1})");
    }
    // Until the next one is open.
    void ACupIsPlayed() {
        // Each poll hurries the cups once and looks again later, until there is more than one. It
        // looks before it hurries, so that the cup that has just opened isn't pushed on as well.
        EXPECT_TRUE(Until([&] {
            bool over = false;
            server.Do([&](World& world) {
                over = world.cups.All().size() > 1;
                if (!over) world.cups.Hurry();
            });
            return over;
        })) << Story();
    }
    static void BattlesAreFought(Others& others) {
        Fight(others.world, others.ann, {others["Bob"], others["Cleo"], others["Dag"]});
    }
    static void MuchIsGiven(Others& others) {
        // Goods are a kind, an id and a number: {Rune, 600110, 3} is three of rune 600110, while
        // money has no id and puts 0 in its place.
        for (const Goods& one : std::initializer_list<Goods>{
                 {GoodsKind::Diamonds, 0, 777},   {GoodsKind::Gold, 0, 1234},
                 {GoodsKind::Pebbles, 0, 33},     {GoodsKind::Hero, 1012},
                 {GoodsKind::Hero, 1013},         {GoodsKind::Skin, 100201},
                 {GoodsKind::Skin, 100401},       {GoodsKind::Rune, 600110, 3},
                 {GoodsKind::Rune, 600300, 1},    {GoodsKind::Pet, 3},
                 {GoodsKind::EyeSkin, StormLamp}, {GoodsKind::HeadBox, 180020},
                 {GoodsKind::Nameplate, 181020},  {GoodsKind::Decoration, 183040},
                 {GoodsKind::Voice, 1},           {GoodsKind::Item, Token, 7},
                 {GoodsKind::Item, GoldStone, 9}, {GoodsKind::Item, LegionRenameCard, 2},
                 {GoodsKind::Exp, 0, 40000},
             })
            Give(others.world, others.ann, one);
        SendMail(others.world, others.ann,
                 {.title = "Prize", .content = "x", .goods = {{GoodsKind::Gold, 0, 2000}}});
        // The first mail brings gold, this one only text. Its sender is "1", the legion that
        // LegionsAct deals with.
        SendMail(others.world, others.ann,
                 {.title = "From the legion", .content = "x", .box = Mail::Legion, .sender = "1"});
    }

    // What she asks for herself just as her line goes: the lobby does it, and she doesn't hear the answers.
    static void SheActs(Others& others) {
        // The requests below go to her connection on the server, not through her client, which
        // therefore doesn't know that they were made. The money comes first, as several of them
        // buy something.
        World& world = others.world;
        for (const Goods& money : std::initializer_list<Goods>{
                 {GoodsKind::Diamonds, 0, 9000}, {GoodsKind::Gold, 0, 90000}, {GoodsKind::Pebbles, 0, 900}})
            Give(world, others.ann, money);
        // Bob reports Ann's own code, which is looked up here; Next() must step to the row before
        // its text can be read.
        Rows code = world.database.Query("SELECT code FROM inviteCodes WHERE role = ?", others.ann);
        code.Next();
        others.Do("Bob", Id::UserReportInviteUidAndCode,
                  Format(R"({{"roleId":"{0}","inviteCode":"{1}"}})", others.ann, code.Text(0)));
        // Requests name a rune by the id of its row in the items table, not by 600110. She must
        // own one already at this point, since MuchIsGiven only runs afterwards.
        const int rune =
            Number(world.database.Query("SELECT id FROM items WHERE role = ? AND item = 600110", others.ann));
        const std::pair<int, std::string> asked[] = {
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
            {Id::LegionRefreshUserStore, R"({"legionId":"1","roleId":""})"},
            {Id::TaskRewardAchievements,
             R"({"achievements":[{"achiId":22000,"level":1},{"achiId":23000,"level":1}]})"},
        };
        // A refused request would change nothing, and the comparison of the pages would then prove
        // less than it seems to.
        for (const auto& [id, request] : asked) {
            const std::string answer = world.Find(others.ann)->Answer(id, request);
            EXPECT_NE(answer.find("\"code\":0"), std::string::npos) << id << " " << request << ": " << answer;
        }
    }
    // All of it happens while the lobby still takes her for present, and nothing of it arrives.
    void HerLineBreaks() {
        // All of this is one call, so that the lobby has no turn in between to send her anything.
        // SheActs comes before MuchIsGiven: she buys pet 3 there, which is also among the gifts.
        server.Do([&](World& world) {
            Others others(world);
            SheActs(others);
            FriendsAct(others);
            LegionsAct(others);
            TeamsAct(others);
            BattlesAreFought(others);
            MuchIsGiven(others);
            Connection& her = *world.Find(others.ann);
            // What the lobby has queued for her is dropped before the line is closed, so that none
            // of it can still go out.
            her.out.clear();
            her.closed = true;
        });
        SheComesBack();
    }
    void SheComesBack() {
        EXPECT_TRUE(Until([&] {
            bool back = false;
            server.Do([&](World& world) { back = world.Find(world.accounts.RoleOf("ann")); });
            return back;
        })) << Story();
    }

    // Of the activities' page, what it says of each.
    void ReadActivities(Pages& pages) {
        // One panel shows all these activities, so the texts are kept under a name with the id,
        // such as "Activity 12"; under the panel's name they would be mixed up.
        for (const auto family : {EActivityFamily::Daily, EActivityFamily::Novice})
            for (const int id : ActivityManager::Instance().GetOpenActivities(family)) {
                GameUI::UIHelper::ShowPanel("LobbyActivityPanel", {{"SpecialId", id}});
                Wait(40);
                ReadPage("LobbyActivityPanel", pages[Format("Activity {0}", id)]);
                GoHome();
            }
    }
    Pages ReadAll() {
        // Static, because ReadAll runs five times in each Compare and the pattern needs to be
        // built only once. It matches a name that has one of these words anywhere in it.
        static const std::regex
            changing(   // by chance, with what comes or was said before, or with the battle that was last
                ".*(LobbyChat|LegionChat|CreateRole|LeaderCheck|SeasonAdvertise|RedEnvelopeResult|"
                "GetLuckyMoney|LobbyHome|UserUpgrade|"
                "LobbyDetails|Analys)."
                "*");
        Pages pages;
        ReadPages(pages, changing, 8);
        ReadActivities(pages);
        return pages;
    }

    // She reads all pages, logs in anew and reads them again: they say the same.
    void Compare(const std::function<void()>& meanwhile) {
        server.Do([](World& world) { Create(world, "ann", "Ann"); });
        Come("ann", "Ann");
        // A fatal failure inside Come only ends Come itself, so it has to be asked for here.
        if (HasFatalFailure()) return;
        ReadAll();   // what she has seen once is kept
        meanwhile();
        Wait(300);
        Raise(LobbyEvent::LOBBY_POP_CLEAR);
        GoHome();
        // The two are read in the order in which they are declared, so later is the second look.
        const Pages kept = ReadAll(), later = ReadAll();   // some answers come after the first look
        LogOut();
        Come("ann", "Ann");
        if (HasFatalFailure()) return;
        const Pages first = ReadAll(), second = ReadAll();

        // A page that is missing counts as not saying the text; at() alone would throw.
        const auto says = [](const Pages& pages, const std::string& page, const std::string& text) {
            return pages.contains(page) && pages.at(page).contains(text);
        };
        // If hardly any pages were read, the loops below would have nothing to object to.
        EXPECT_GT(kept.size(), 100u);
        // Whatever the kept pages say must also stand in one of the two looks after the new login.
        // If only the kept page has "777", both searches fail and the text is reported as
        // outdated.
        for (const auto& [page, texts] : kept)
            for (const std::string& text : texts)
                EXPECT_TRUE(says(first, page, text) || says(second, page, text))
                    << page << " still has " << text;
        // The other way round, a text that the second look no longer has is let off, as it was
        // only there for a moment.
        for (const auto& [page, texts] : first)
            for (const std::string& text : texts)
                EXPECT_TRUE(says(kept, page, text) || says(later, page, text) || !says(second, page, text))
                    << page << " lacks " << text;
    }
    void MuchHappens() {
        // The others live on while the cup is played, which takes many turns of the server, so
        // they can't be local to the first call.
        std::unique_ptr<Others> others;
        server.Do([&](World& world) {
            others = std::make_unique<Others>(world);
            FriendsAct(*others);
            LegionsAct(*others);
            TeamsAct(*others);
            BattlesAreFought(*others);
            MuchIsGiven(*others);
        });
        ACupIsPlayed();
        Wait(300);
        // Their connections are destroyed in the server's turn, just as they were made there.
        server.Do([&](World&) { others.reset(); });
    }
};

TEST_F(StalePages, SayWhatANewLogInWouldShow) {
    Compare([this] { MuchHappens(); });
}

TEST_F(StalePages, AreRightOnceALateLineHasCaughtUp) {
    Compare([this] {
        server.Set({.delay = 5000});
        MuchHappens();
        // The delay ends before Compare waits and reads, so that what is late can still arrive in
        // time.
        server.Set({});
    });
}
TEST_F(StalePages, AreToldAnewOnANewConnection) {
    Compare([this] {
        HerLineBreaks();
        // The cup is played after her return, so its news goes to the new connection, while the
        // rest happened before it.
        ACupIsPlayed();
    });
}

TEST_F(StalePages, BeginTheDayAnew) {
    // 85 minutes bring the clock from 22:13 to 23:38, so she logs in and reads her pages on the
    // old day.
    time.Pass(85 * 60 * 1000);   // until 23:38
    Compare([this] {
        MuchHappens();
        while (LobbyNow().Hour() == 23) {
            time.Pass(5000);   // beside what passes by itself: her connection lasts
            Wait(10);
        }
    });
}
TEST_F(StalePages, BeginTheDayAnewThoughNobodyHeardOfIt) {
    time.Pass(85 * 60 * 1000);
    Compare([this] {
        // Ends at 23:59:45 or a little later. The steps of 5 seconds can't jump over the 15
        // seconds that are left of the hour.
        while (LobbyNow().Minute() < 59 || LobbyNow().Second() < 45) {
            time.Pass(5000);
            Wait(10);
        }
        server.Set({.lose = 1});
        // From 23:59:45 this leads to 00:00:10, so midnight passes while messages are being lost.
        time.Pass(25'000);   // her client stands still, and doesn't try
        // The empty calls give the server turns in the new day before her line is closed.
        for (int turn = 0; turn < 3; ++turn) server.Do([](World&) {});
        server.Do([](World& world) { world.Find(world.accounts.RoleOf("ann"))->closed = true; });
        // Messages must get through again before she can come back.
        server.Set({});
        SheComesBack();
    });
}
}   // namespace
