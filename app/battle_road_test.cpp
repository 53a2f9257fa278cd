#include "battle/actors/charactor_director.h"
#include "battle/battle_module.h"
#include "battle/events/actor_args.h"
#include "battle/scene/rts_module.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/terrain.h"
#include "core/events/game_event_manager.h"
#include "core/events/level.h"
#include "lobby/login/screens/road_test.h"

namespace {
// From the lobby into a battle against computers, on a small server in this process.
struct BattleRoadThreadsTest : RoadTest {
    BattleRoadThreadsTest() : RoadTest(RegisterBattle) {}
    static bool In(UIEnum::UserState state) { return UserInfoManager::Instance().UserState.Value() == state; }
    static const ActorRef& Own() { return BattleDataManager::Instance().ActivePlayer.Value(); }

    void EnterBattle() {
        StandInLobby();
        Press("LobbyMainNewPanel", "5V5Button");
        ASSERT_TRUE(Until([&] { return Visible("LobbyArenaMatchRoomPanel", "StartButton"); })) << Story();
        Press("LobbyArenaMatchRoomPanel", "StartButton");
        ASSERT_TRUE(Until([&] { return Visible("LobbyMatchSurePanel", "AcceptButton"); })) << Story();
        Press("LobbyMatchSurePanel", "AcceptButton");
        ChooseHero();
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::BattleLoading); })) << Story();
        Picture("loading");
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); })) << Story();
    }
};

TEST_F(BattleRoadThreadsTest, AHeroWalksWhereHeIsSteered) {
    EnterBattle();
    if (HasFatalFailure()) return;
    ASSERT_TRUE(Until([] { return Own(); })) << Story();
    const Vector3 born = Own()->Position();
    Picture("battle");
    const Vector2 middle = TerrainDataMgr::Instance().GetWorldSize() / 2;
    RTSForwardArgs steer{std::uint32_t(Own()->InstanceID()), std::atan2(middle.y - born.z, middle.x - born.x), true};
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::RTS_MODULE_FORWARD, {}, EventArg::Record(steer));
    EXPECT_TRUE(Until([&] { return Distance(Own()->Position(), born) > 3; })) << Story();
    // Everybody is where the server has him.
    int actors = 0;
    DynamicCharactorDirector::Current()->ForEach(EROLE_SOLIDER, [&](DynamicCharactor& actor) {
        const MoverPlace* const place = RTSModule::Map()->Find(std::uint32_t(actor.InstanceID()));
        ASSERT_TRUE(place);
        EXPECT_NEAR(actor.Position().x, float(place->at.x) / 1000, 0.5f);
        ++actors;
    });
    EXPECT_GE(DynamicCharactorDirector::Current()->Count(), 10);
    Picture("walked");
}
}   // namespace
