/*
 * Tests small helpers: timer removal lists, business collections, asset sheets, the word filter
 * and rectangle placement. The cases don't depend on each other; those for businesses compare a
 * log of marks, and the one for sheets reads its file a second time to see what was saved.
 */
#include "core/start/app_fixture.h"
#include "core/unused/asset_sheet.h"
#include "core/unused/business_collection.h"
#include "core/unused/filter_key_word.h"
#include "core/unused/scene_timer_business.h"
#include "core/unused/ui_functions.h"
#include <gmock/gmock.h>

using namespace GameUI;
using testing::ElementsAre;

namespace {
struct BusinessCollections : App {};

TEST(SceneTimerBusiness, ListsATimerForRemovalOnce) {
    const auto business = make<SceneTimerBusiness>();
    const Ref<ITimer> timer = TimerManager::Instance().AddTimer(10, {}, false);
    EXPECT_FALSE(business->AddToRemoveList(nullptr));
    // True means newly listed; null and a timer that is already listed give false.
    EXPECT_TRUE(business->AddToRemoveList(timer));
    EXPECT_FALSE(business->AddToRemoveList(timer));
}

TEST_F(BusinessCollections, RunOutsideTheUniverses) {
    // Leaves one mark for each lifecycle call, so the log shows both the calls and their order.
    struct One : IBusiness, IUpdate {
        void Initialize() override { App::Say("i"); }
        void OnStart() override { App::Say("+"); }
        void OnEnd() override { App::Say("-"); }
        void Dispose() override { App::Say("x"); }
        void OnUpdate(float) override { App::Say("~"); }
    };
    struct Collection : BusinessCollection {
        using BusinessCollection::Update;
    } collection;
    EXPECT_TRUE(collection.AddBusiness<One>());
    EXPECT_FALSE(collection.AddBusiness<One>());
    collection.OnStart();
    collection.Update(1);
    EXPECT_TRUE(collection.RemoveBusiness<One>());
    // The expected log has a single "~", so this update no longer reaches the removed business,
    // and Dispose doesn't end it a second time.
    collection.Update(1);
    collection.Dispose();
    EXPECT_EQ(Taken(), "i + ~ - x ");
}

TEST(AssetSheets, KeepWhatIsRecorded) {
    TestAssets assets;
    // The path is what follows the second comma and may contain commas itself. The line with the
    // id "x" adds nothing to the log, while "13,2" is reported for its missing comma.
    assets.Write("sheets/ui.txt", "12,2,a,b.prefab\nx,2,c\n13,2\n");
    LogCapture log;
    GameAssetLibrary library(assets / "app/sheets");
    EXPECT_THAT(log.Lines(), ElementsAre("A line in an asset list doesn't have two commas: 13,2"));
    GameAssetSheet& sheet = *library.Sheet("ui");
    EXPECT_EQ(sheet.GetAsset(12)->Path, "a,b.prefab");
    const int hash = sheet.RecordAsset("ui/icon.png", EgameAssetType::Image);
    EXPECT_EQ(library.GetAsset("ui/icon.png")->Type, EgameAssetType::Image);
    // The argument lists the ids to keep: the new one survives and 12 is dropped, also in the file
    // that is read again below.
    sheet.CleanUnusedAssets({hash});
    const GameAssetSheet again(assets / "app/sheets/ui.txt");
    EXPECT_EQ(again.GetAsset(hash)->Path, "ui/icon.png");
    EXPECT_EQ(again.GetAsset(12), nullptr);
    // The lists are paired by position up to the end of the shorter one, so "c" yields nothing.
    EXPECT_THAT(GetAssets("{0}/{1}.png", {{"a", "b", "c"}, {"1", "2"}}), ElementsAre("a/1.png", "b/2.png"));
}

TEST(FilterKeyWord, FindsAndMasks) {
    UserText::FilterKeyWord filter;
    filter.InitFilterWord({"ab", "abc", "bc", "d", "你好", ""});
    EXPECT_EQ(filter.FindAll("xabcx"), (std::vector<std::string>{"ab", "abc", "bc"}));
    EXPECT_EQ(filter.FindOne("说你好"), "你好");
    // The overlapping words merge into three masks, "你好" gets one for each of its two characters,
    // and the single "d" stays.
    EXPECT_EQ(filter.ReplaceFilterChar("xabcx你好d"), "x***x**d");
    EXPECT_FALSE(filter.HasFilterChar("d"));
}

TEST(UIFunctions, PlaceRectanglesByTheirPoints) {
    Engine engine;
    RectObject& rect = RectObject::Create("r");
    rect.SetAnchoredPosition({10, 5});
    rect.SetSizeDelta({100, 20});
    // The anchored position is the left top corner and y points up: 10 + 100 = 110 and 5 - 20 =
    // -15.
    EXPECT_EQ(UIFunctions::pos(rect, RB2DO), Vector2(110, -15));
    EXPECT_EQ(UIFunctions::pos(rect, CB2DO), Vector2(60, -15));
    EXPECT_EQ(UIFunctions::pos(rect, LT2DO), Vector2(10, 5));
    EXPECT_EQ(UIFunctions::pos(rect, C2DO), Vector2(60, -5));
    // The given point is where the named corner goes, so the top lies one height above it: 50 + 20
    // = 70. For the centre below, half the size counts: 200 - 50 = 150 and 50 + 10 = 60.
    UIFunctions::setPosRel(rect, 200, 50, LB2DO);
    EXPECT_EQ(rect.AnchoredPosition(), Vector2(200, 70));
    UIFunctions::setPosRel(rect, 200, 50, C2DO);
    EXPECT_EQ(rect.AnchoredPosition(), Vector2(150, 60));
}
}   // namespace
