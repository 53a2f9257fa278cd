#include "base/files.h"
#include "battleserver/test_battle.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/test_lobby.h"
#include "protocol/messages/lobby_msg_proto.h"
#include <filesystem>
#include <regex>

namespace {
using namespace DevServer;
using Id = GameMsg::ELobbyMsgProto;
using HeroesTest = LobbyServicesTest;

// A copy of the game in which Halvard has a brother; only the brother's file is new.
void AddABrother(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    for (const char* const part : {"assets", "battleserver", "content", "lobby", "protocol", "tools"})
        std::filesystem::copy(part, folder / part, std::filesystem::copy_options::recursive);
    std::filesystem::current_path(folder);
    // The tool only replaces files that git has a copy of.
    EXPECT_EQ(std::system("git init -q && git add assets/Audio assets/configs assets/texts"), 0);
    std::string brother =
        std::regex_replace(ReadFile("content/heroes/1001.json").value(), std::regex("1001"), "1999");
    brother = std::regex_replace(brother, std::regex("Halvard"), "Halvor");
    const std::string broken = std::regex_replace(brother, std::regex("\"weapon\": \"sword\", "), "");
    const auto make = [](const std::string& text) {
        std::ofstream("content/heroes/1999.json") << text;
        return std::system("python3 tools/content.py > told.txt 2>&1");
    };
    EXPECT_NE(make(broken), 0);
    EXPECT_EQ(ReadFile("told.txt").value().substr(0, 75),
              "content/heroes/1999.json: \"weapon\" is missing in the sounds of hero 1999. W");
    // A made file that was changed by hand isn't overwritten.
    const char* const table = "assets/configs/skill/skill_1001.json";
    std::ofstream(table) << "{}";
    EXPECT_NE(make(brother), 0);
    EXPECT_EQ(ReadFile(table), "{}");
    std::filesystem::remove(table);
    // Without the programs that draw and play, it makes everything else.
    const bool whole = make(brother) == 0;
    const std::string told = ReadFile("told.txt").value();
    EXPECT_TRUE(whole || told.ends_with("and run this again.\n")) << told;
    EXPECT_EQ(std::system("python3 tools/content.py --check"), 0);
}

TEST_F(HeroesTest, ANewHeroNeedsOnlyAFile) {
    const auto folder = std::filesystem::temp_directory_path() / "new_hero";
    const auto meet = [&] {
        AddABrother(folder);
        constexpr int brother = 1999;
        EXPECT_EQ(AllHeroes().back(), brother);
        EXPECT_TRUE(std::filesystem::exists("assets/actors/199900.prefab"));

        const std::string heroes = R"({"storeType":3})", sold = ann.Answer(Id::StoreQueryStoreItems, heroes);
        EXPECT_NE(sold.find(R"("id":1999)"), sold.npos) << sold;
        world.rooms.Open({.type = RoomType::T5V5_RANK_BP_CUSTOM, .instance = 100000003, .master = *bob.role});
        world.rooms.ChooseHeroes(*world.rooms.TeamRoomOf(*bob.role));
        const std::string draft = Pushed(bob);
        EXPECT_NE(draft.find(R"("heroId":1999)"), draft.npos) << draft;
        Give(world, *ann.role, {GoodsKind::Hero, brother});
        EXPECT_TRUE(MayPlay(world, *ann.role, brother));

        TestBattle battle(
            {{.hero = brother, .camp = 1, .isComputer = true}, {.hero = 1002, .isComputer = true}});
        battle.Step(3 * Combat::minute);
        EXPECT_GT(battle[1].level, 3);
        EXPECT_GT(battle[1].own->goldEarned, 900);
        EXPECT_TRUE(battle.said.contains("casts"));
        std::fflush(nullptr);
        std::_Exit(HasFailure());
    };
    // Runs in its own process, as this one has already loaded the heroes.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(meet(), testing::ExitedWithCode(0), "");
}
}   // namespace
