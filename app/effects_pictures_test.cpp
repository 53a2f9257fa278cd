/*
 * Walks the client from the lobby into a 5V5 battle and then photographs groups of effects around
 * the player's hero. Each step waits until the next button can be seen, so a failure shows where
 * the walk ended. The pictures are made only if the environment variable SHOW names a folder;
 * without it the test ends once the battle is reached.
 */
#include "battle/actors/charactor_director.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/battle_module.h"
#include "battle/effects/fx_actor_director.h"
#include "battle/events/skill_args.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/level.h"
#include "lobby/login/screens/road_test.h"

namespace {
struct EffectsPictures : RoadTest {
    EffectsPictures() : RoadTest(RegisterBattle) {}
    // Returns the current value at each call. It is empty until the battle has given the player an
    // actor, which the gallery waits for.
    static const ActorRef& Own() { return BattleDataManager::Instance().ActivePlayer.Value(); }
};
TEST_F(EffectsPictures, Gallery) {
    StandInLobby();
    Press("LobbyMainNewPanel", "5V5Button");
    ASSERT_TRUE(Until([&] { return Visible("LobbyArenaMatchRoomPanel", "StartButton"); })) << Story();
    Press("LobbyArenaMatchRoomPanel", "StartButton");
    ASSERT_TRUE(Until([&] { return Visible("LobbyMatchSurePanel", "AcceptButton"); })) << Story();
    Press("LobbyMatchSurePanel", "AcceptButton");
    ASSERT_TRUE(Until([&] { return Own(); })) << Story();
    ASSERT_TRUE(Until([&] { return UserInfoManager::Instance().UserState.Value() == UIEnum::UserState::Battle; }));
    // Found through the running battle's context, so this must come after the wait for the Battle
    // state.
    auto& effects = *DynamicCharactorDirector::Current()->Context()->FindTool<FXActorDirector>();
    const char* const to = std::getenv("SHOW");
    if (!to) return;
    PictureScreen screen(device.ScreenSize());
    Frames(30);
    const auto show = [&](const char* name, std::vector<int> ids, int frames) {
        int i = 0;
        for (int id : ids) {
            // Lays effects out in rows of five, 4 apart, with 5 between rows: i = 0 is at (-8, 0,
            // -4) from the hero, and i = 6 at (-4, 0, 1).
            const Vector3 place = Own()->Position() + Vector3{float(i % 5) * 4 - 8, 0, float(i / 5) * 5 - 4};
            ++i;
            auto* data = FXDataMgr::Instance().GetFXData(id);
            // An effect of the map needs a place; others are attached to the hero, and their place
            // isn't used.
            if (data->FXActorType == EFXACTORTYPE::EFX_MAP) effects.Play(id, place, 0, Own()->InstanceID());
            else effects.Play(id, Own().get(), Own()->InstanceID());
        }
        // The number of frames decides which moment of the effect is in the picture: the hits are
        // taken after 5, the states after 30.
        Frames(frames);
        screen.Save(std::string(to) + "/" + name + ".png");
        Frames(60);
        // Iterates over a copy, because RemoveActor changes the list. Removing all effects keeps
        // them out of the next picture.
        for (const auto& e : std::vector(effects.FXActorAll())) effects.RemoveActor(*e);
    };
    const int wait = 12;
    show("a_fan", {1001011, 185}, wait);
    show("b_arrow", {1002011, 107}, wait);
    show("c_inst", {1001041}, wait);
    show("d_pos", {1004021, 1008021, 1006021, 1013041}, wait);
    show("e_up", {105}, wait);
    show("f_states", {506, 522, 507}, 30);
    show("g_states", {508, 509, 525}, 30);
    show("h_hit", {301, 157}, 5);
    show("i_self", {1001021}, wait);
    // By now all groups have been removed, so the two late pictures show what remains without
    // them.
    Frames(200);
    screen.Save(std::string(to) + "/later.png");
    Frames(300);
    screen.Save(std::string(to) + "/later2.png");
}
}   // namespace
