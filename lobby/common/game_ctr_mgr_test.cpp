/*
 * Feeds digit strings to GameCtrMgr and checks which modules are open, how often LOBBY_MODEL_CTR
 * is raised and when legion errors count. The manager is a singleton, so its state carries over
 * from one step to the next.
 */
#include "base/log.h"
#include "base/test_listener.h"
#include "core/panels/panel.h"
#include "core/panels/panel_stage.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/rooms/events.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;
using enum CtrModel;

struct ModuleSwitches : testing::Test, PanelStage {
    ModuleSwitches() { UIEventManager::Instance().AddEventListener(LobbyEvent::LOBBY_MODEL_CTR, onChange); }
    GameCtrMgr& modules = GameCtrMgr::Instance();
    int changes = 0;
    const TestListener<void()> onChange = [this] { ++changes; };
};

TEST_F(ModuleSwitches, CloseModules) {
    EXPECT_TRUE(modules.IsModelOpen(NamePlate));   // until the server has sent the digits
    modules.SetCtrData("1012");
    EXPECT_TRUE(modules.IsModelOpen(RechargeAndVip));
    EXPECT_FALSE(modules.IsModelOpen(NamePlate));
    EXPECT_TRUE(modules.IsModelOpen(Active));          // neither 0 nor 1
    EXPECT_TRUE(modules.IsModelOpen(Questionnaire));   // past the end
    EXPECT_EQ(changes, 0);
    // Zeros for the modules before Tease, then a 1 at its own position.
    const std::string digits = std::string(int(Tease), '0') + '1';
    modules.SetCtrData(digits);
    EXPECT_EQ(changes, 1);
    modules.PushSetCtrData(digits);
    // A push raises the event twice here: once for Tease in SetCtrData, then once for itself.
    EXPECT_EQ(changes, 3);

    const LogCapture log;
    modules.SetCtrData("0x0");
    EXPECT_FALSE(modules.IsModelOpen(RechargeAndVip));
    EXPECT_TRUE(modules.IsModelOpen(Legion));
    // Reading stops at the x, so one line is logged.
    EXPECT_EQ(log.Lines().size(), 1u);
}

TEST_F(ModuleSwitches, IgnoreTheFirstTwoLegionErrors) {
    modules.ResetCounter();
    // Asking counts as a response, so these calls see 1, 2 and 3, and only 3 is above 2.
    EXPECT_FALSE(modules.IsLegionOK());
    EXPECT_FALSE(modules.IsLegionOK());
    EXPECT_TRUE(modules.IsLegionOK());
}
}   // namespace
