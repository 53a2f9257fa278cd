#include "battle/actors/models/role_skin.h"
#include "battle/battle_stage.h"
#include "battle/control/events.h"
#include "battle/control/rider_helper.h"
#include "battle/watching/watch_hero_item.h"
#include "core/ui/text/ui_text.h"

namespace Id = LevelEventDefine;

namespace {
struct Riding : BattleStage, testing::Test {
    Riding() {
        Add(5, StageRider, {2, 0, 0});
        onFoot = director->ForgeryInstanceID(EROLE_HERO, (*this)[5]);
        mount = director->ForgeryInstanceID(EROLE_VEHICLE, (*this)[5]);
    }
    // Who is there, by what he was made as.
    EACTORROLETYPE Here() { return (*this)[5].StaticData().RoleType; }
    int onFoot = 0, mount = 0;
};

TEST_F(Riding, GoesOnAsTheOther) {
    EXPECT_EQ(Here(), EROLE_HERO);   // he begins on foot
    EXPECT_EQ(BattleDataManager::Instance().ActivePlayer.Value().get(), &(*this)[5]);
    (*this)[5].DynamicData.ModifyCurrentValue(HERO_CURR_HP, 321);
    (*this)[5].State.Set(STATE_UNUSABLE, true, 9);
    DynamicCharacter& before = (*this)[5];
    before.RaiseEvent(Id::ELE_RIDE_SYSTEM_MOUNT);
    EXPECT_EQ(Here(), EROLE_RIDER);
    EXPECT_EQ((*this)[5].Value(HERO_CURR_HP), 321);
    EXPECT_TRUE((*this)[5].State.Is(STATE_UNUSABLE));
    EXPECT_FALSE(before.Enable() || before.State.Is(STATE_UNUSABLE));
    EXPECT_EQ(BattleDataManager::Instance().ActivePlayer.Value().get(), &(*this)[5]);
    EXPECT_EQ((*this)[5].Owner->hero.Value().get(), &(*this)[5]);

    RiderArgs stays{true};
    (*this)[5].SetPosition({7, 0, 7});
    (*this)[5].RaiseEvent(Id::ELE_RIDE_SYSTEM_UNMOUNT, EventArg::Record(stays));
    EXPECT_EQ(Here(), EROLE_HERO);
    EXPECT_EQ(&(*this)[5], &before);
    EXPECT_EQ((*this)[mount].Position(), Vector3(7, 0, 7));
}
TEST_F(Riding, WaitsUntilHeHasHisOwnShape) {
    (*this)[5].State.Set(STATE_DEFORMATION, true, 1);
    (*this)[5].RaiseEvent(Id::ELE_RIDE_SYSTEM_MOUNT);
    EXPECT_EQ(Here(), EROLE_HERO);
    (*this)[5].State.Set(STATE_DEFORMATION, false, 1);
    EXPECT_EQ(Here(), EROLE_RIDER);
}

// Who watches sees how a rider does, in the saddle and on foot.
TEST_F(Riding, IsWatchedOnAsTheOther) {
    PanelClasses::Add<UIWatchPlayerParticularPanel>();
    BattleDataManager::Instance().PlayerHeroID = 0;
    Open("UIWatchPlayerParticularPanel");
    (*this)[5].RaiseEvent(Id::ELE_RIDE_SYSTEM_MOUNT);
    (*this)[5].DynamicData.ModifyCurrentValue(HERO_CURR_HP, 100);
    Frames(2);
    EXPECT_EQ(Find<GameUI::UIText>("TextHP").text(), "100/1000");
}
}   // namespace
