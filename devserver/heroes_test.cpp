#include "base/files.h"
#include "base/format.h"
#include "battleserver/test_battle.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/test_lobby.h"
#include "protocol/messages/events.h"
#include "protocol/messages/heroes.h"
#include "protocol/messages/store.h"
#include <filesystem>
#include <regex>

namespace {
using namespace DevServer;
namespace Id = GameMsg::ELobbyMsgProto;
constexpr int brother = 1999, removed[] = {1005, 1012, 1014};

// A copy of the game in which Halvard has a brother, and others are gone. Only files of heroes are new or
// removed.
void ChangeHeroes(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    for (const char* const part :
         {"assets", "battleserver", "content", "devserver", "lobby", "protocol", "tools"})
        std::filesystem::copy(part, folder / part, std::filesystem::copy_options::recursive);
    std::filesystem::current_path(folder);
    // The tool only replaces files that git has a copy of.
    EXPECT_EQ(std::system("git init -q && git add assets/actors assets/Audio assets/configs assets/texts"),
              0);
    for (const int hero : removed) std::filesystem::remove(Format("content/heroes/{0}.json", hero));
    std::string file =
        std::regex_replace(ReadFile("content/heroes/1001.json").value(), std::regex("1001"), "1999");
    file = std::regex_replace(file, std::regex("Halvard"), "Halvor");
    file = std::regex_replace(file, std::regex("\"access\": \"start\","), "\"isNew\": true,");
    file = std::regex_replace(file, std::regex(", \"diamonds\": 240"), "");
    const std::string broken = std::regex_replace(file, std::regex("\"weapon\": \"sword\", "), "");
    const auto make = [](const std::string& text) {
        std::ofstream("content/heroes/1999.json") << text;
        return std::system("python3 tools/content.py > told.txt 2>&1");
    };
    EXPECT_NE(make(broken), 0);
    EXPECT_EQ(ReadFile("told.txt").value().substr(0, 75),
              "content/heroes/1999.json: \"weapon\" is missing in the sounds of hero 1999. W");
    // The prizes that are gone with their heroes need others.
    EXPECT_NE(make(file), 0);
    EXPECT_EQ(
        ReadFile("told.txt"),
        "content/prizes.json: drawsForDiamonds has hero 1012, which doesn't exist: choose another one.\n"
        "content/prizes.json: diceBoard has skin 100501, which doesn't exist: choose another one.\n"
        "content/prizes.json: together has hero 1012, which doesn't exist: choose another one.\n");
    const std::string prizes =
        std::regex_replace(ReadFile("content/prizes.json").value(), std::regex("1012"), "1011");
    std::ofstream("content/prizes.json") << std::regex_replace(prizes, std::regex("100501"), "100401");
    // A made file that was changed by hand isn't overwritten.
    const char* const table = "assets/configs/skill/skill_1001.json";
    std::ofstream(table) << "{}";
    EXPECT_NE(make(file), 0);
    EXPECT_EQ(ReadFile(table), "{}");
    std::filesystem::remove(table);
    // Without the programs that draw and play, it makes everything else.
    const bool isComplete = make(file) == 0;
    const std::string output = ReadFile("told.txt").value();
    EXPECT_TRUE(isComplete || output.ends_with("and run this again.\n")) << output;
    EXPECT_EQ(std::system("python3 tools/content.py --check"), 0);
}

struct LobbyWithABrother : LobbyServicesTest {
    void TestBody() override {
        EXPECT_EQ(AllHeroes().back(), brother);
        EXPECT_TRUE(std::filesystem::exists("assets/actors/199900.prefab"));
        EXPECT_NE(ReadFile("assets/configs/NpCatchBall/NpCatchBall.json")->find("199900_head"),
                  std::string::npos);

        const auto sold = [&](GoodsType store) {
            return ann.Answer(Id::StoreQueryStoreItems, Format(R"({{"storeType":{0}}})", int(store)));
        };
        for (const GoodsType store : {GoodsType::Hero, GoodsType::NewHero})
            EXPECT_NE(sold(store).find(R"("id":1999)"), std::string::npos) << sold(store);
        // It is for sale and new, but no gift, as it has no price in diamonds.
        EXPECT_TRUE(std::regex_search(sold(GoodsType::Hero), std::regex(R"("id":1999,[^}]*"storeFlag":3,)")));
        world.rooms.Open({.type = RoomType::T5V5_RANK_BP_CUSTOM, .instance = 100000003, .master = *bob.role});
        world.rooms.ChooseHeroes(*world.rooms.TeamRoomOf(*bob.role));
        const std::string draft = Pushed(bob);
        EXPECT_NE(draft.find(R"("heroId":1999)"), draft.npos) << draft;
        Give(world, *ann.role, {GoodsKind::Hero, brother});
        EXPECT_TRUE(MayPlay(world, *ann.role, brother));
        for (int week = 0; week < 20 && WeekFree() != brother; ++week) time.Pass(7 * 24 * 60 * 60 * 1000);
        EXPECT_EQ(WeekFree(), brother);

        // Players hear no more of those who are gone, though Ann had one, and get fragments if they win one.
        world.database.Do("INSERT INTO owned (role, kind, id, created) VALUES (?, ?, ?, 0)", *ann.role,
                          int(GoodsKind::Hero), removed[0]);
        const std::string answers =
            ann.Answer(Id::HeroQueryHeroes, "{}") + ann.Answer(Id::HeroQuerySkins, "{}") +
            ann.Answer(Id::DiscountShopItem, "{}") + ann.Answer(Id::StoreQueryRecommendStoreItems, "{}");
        for (const int hero : removed) {
            EXPECT_FALSE(std::regex_search(answers, std::regex(Format(":{0}(0[01])?\\b", hero))))
                << hero << answers;
            EXPECT_EQ(Give(world, *ann.role, {GoodsKind::Hero, hero}).id, HeroFragment);
        }

        TestBattle battle(
            {{.hero = brother, .camp = 1, .isComputer = true}, {.hero = 1002, .isComputer = true}});
        battle.Step(3 * Combat::minute);
        EXPECT_GT(battle[1].level, 3);
        EXPECT_GT(battle[1].own->goldEarned, 900);
        EXPECT_TRUE(battle.said.contains("casts"));
    }
};

TEST(HeroesTest, AHeroIsAddedOrRemovedWithItsFile) {
    const auto folder = std::filesystem::temp_directory_path() / "new_hero";
    const auto meet = [&] {
        ChangeHeroes(folder);
        LobbyWithABrother().TestBody();
        std::fflush(nullptr);
        std::_Exit(HasFailure());
    };
    // Runs in its own process, as this one has already loaded the heroes.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(meet(), testing::ExitedWithCode(0), "");
}
}   // namespace
