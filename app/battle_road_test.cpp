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
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::BattleLoading); })) << Story();
        Picture("loading");
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); })) << Story();
    }
};

TEST_F(BattleRoadThreadsTest, AHeroWalksWhereHeIsSteered) {
    EnterBattle();
    if (HasFatalFailure()) return;
    ASSERT_TRUE(Until([] {
        return Own() && Shown("MoveJoystickPanel") && !Shown("AutoHideableRaycastPanel");
    })) << Story();
    const Vector3 born = Own()->Position();
    Picture("battle");
    // Towards the middle of the map, which the first side sees from its other end.
    Vector2 way = (TerrainDataMgr::Instance().GetWorldSize() / 2 - Vector2(born.x, born.z)).Normalized();
    if (BattleDataManager::Instance().PlayerTeam.Value() == TeamA) way = -way;
    const Vector2 thumb = Size() * 0.2f;
    finger.Press(thumb);
    finger.Move(thumb + way * 100, 5);
    EXPECT_TRUE(Until([&] { return Distance(Own()->Position(), born) > 3; })) << Story();
    Picture("walks");
    finger.Lift();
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
