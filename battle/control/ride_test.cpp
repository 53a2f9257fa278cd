/*
 * Checks that a hero stays the same player in the eyes of the battle when mounting and
 * dismounting. The stage adds hero 5 with a rider form and a mount, and the tests raise the ride
 * events on whichever actor has id 5 at that moment. They then check the values, the waiting
 * during a transformation, a spectator's panel and what the camera shows.
 */
#include "battle/actors/models/role_skin.h"
#include "battle/battle_stage.h"
#include "battle/control/events.h"
#include "battle/control/rider_helper.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_business.h"
#include "battle/watching/watch_hero_item.h"
#include "core/ui/text/ui_text.h"
#include "engine/render/camera.h"

using namespace GameUI;

namespace Event = LevelEventDefine;

namespace {
// The constructor keeps the local ids of the hero on foot and the mount, because id 5 leads to a
// different actor after each switch.
struct Riding : BattleStage, testing::Test {
    Riding() {
        Add(5, StageRider, {2, 0, 0});
        onFoot = director->LocalInstanceID(EROLE_HERO, (*this)[5]);
        mount = director->LocalInstanceID(EROLE_VEHICLE, (*this)[5]);
    }

    // The rider's current form.
    EACTORROLETYPE Here() { return (*this)[5].StaticData().RoleType; }
    int onFoot = 0, mount = 0;
};

TEST_F(Riding, MountingKeepsHealthAndStates) {
    EXPECT_EQ(Here(), EROLE_HERO);   // starts on foot
    EXPECT_EQ(BattleDataManager::Instance().ActivePlayer.Value().get(), &(*this)[5]);
    (*this)[5].DynamicData.ModifyCurrentValue(HERO_CURR_HP, 321);
    (*this)[5].State.Set(STATE_UNUSABLE, true, 9);
    // Holds the actor itself, not its id: after the switch, id 5 finds the rider, while this still
    // refers to the hero on foot.
    DynamicCharacter& before = (*this)[5];
    before.RaiseEvent(Event::ELE_RIDE_SYSTEM_MOUNT);
    EXPECT_EQ(Here(), EROLE_RIDER);
    EXPECT_EQ((*this)[5].Value(HERO_CURR_HP), 321);
    EXPECT_TRUE((*this)[5].State.Is(STATE_UNUSABLE));
    // The old form must lose the state as well as being disabled, or it would still have it when
    // it returns.
    EXPECT_FALSE(before.Enable() || before.State.Is(STATE_UNUSABLE));
    EXPECT_EQ(BattleDataManager::Instance().ActivePlayer.Value().get(), &(*this)[5]);
    EXPECT_EQ((*this)[5].Owner->hero.Value().get(), &(*this)[5]);

    RiderArgs stays{true};
    (*this)[5].SetPosition({7, 0, 7});
    (*this)[5].RaiseEvent(Event::ELE_RIDE_SYSTEM_UNMOUNT, stays);
    EXPECT_EQ(Here(), EROLE_HERO);
    // Dismounting brings back the same actor as before, not a new one.
    EXPECT_EQ(&(*this)[5], &before);
    // Next to the mount, not inside it.
    EXPECT_NEAR(Distance((*this)[mount].Position(), {7, 0, 7}), 0.9f, 0.01f);
}

TEST_F(Riding, WaitsUntilAPolymorphEnds) {
    (*this)[5].State.Set(STATE_DEFORMATION, true, 1);
    (*this)[5].RaiseEvent(Event::ELE_RIDE_SYSTEM_MOUNT);
    // The request is only remembered here. Ending the state below carries it out without a second
    // event.
    EXPECT_EQ(Here(), EROLE_HERO);
    (*this)[5].State.Set(STATE_DEFORMATION, false, 1);
    EXPECT_EQ(Here(), EROLE_RIDER);
}

// Spectators see a rider's status in both forms.
TEST_F(Riding, SpectatorPanelsFollowTheNewForm) {
    PanelClasses::Add<UIWatchPlayerParticularPanel>();
    BattleDataManager::Instance().PlayerHeroID = 0;
    Open("UIWatchPlayerParticularPanel");
    (*this)[5].RaiseEvent(Event::ELE_RIDE_SYSTEM_MOUNT);
    (*this)[5].DynamicData.ModifyCurrentValue(HERO_CURR_HP, 100);
    // The health was changed on the new form, so the panel can show 100 only if it has moved on
    // from the hero on foot.
    Frames(2);
    EXPECT_EQ(Find<UIText>("TextHP").text(), "100/1000");
    (*this)[5].DynamicData.ModifyCurrentValue(HERO_CURR_HP_LIMIT, 1200);
    // No frame passes in between, so the text has to change during the call above.
    EXPECT_EQ(Find<UIText>("TextHP").text(), "100/1200");
}

// The camera shows all actors who come into view, except for the rider's inactive form.
TEST_F(Riding, OnlyTheCurrentFormIsVisible) {
    RegisterComponents<BattleCamera, Camera>();
    LoadTemplate("Node BattleCamera rotation=55,0,0 position=2,13,-9\n"
                 "    + Camera fieldOfView=46 nearPlane=1 farPlane=80\n"
                 "    + BattleCamera\n",
                 "test", nullptr);
    Frames();
    Data<BattleCameraDataMgr>().Business<BattleCameraBusiness>();
    (*this)[5].RaiseEvent(Event::ELE_RIDE_SYSTEM_MOUNT);
    Frames(2);
    EXPECT_TRUE((*this)[5].ScreenVisible.Value());
    EXPECT_FALSE((*this)[onFoot].ScreenVisible.Value());
}
}   // namespace
