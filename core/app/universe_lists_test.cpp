/*
 * Checks that the lists for Root include certain classes only with their feature switch on.
 */
#include "core/app/ports.h"
#include "core/start/lists_fixture.h"

namespace {
TEST_F(Lists, FollowTheFeatureSwitches) {
    using enum SceneType;
    ExpectOnlyWith("SupportLivePush", Root, "LivePushManager");
    ExpectOnlyWith("SupportRecord", Root, "RecordDataMgr");
    ExpectOnlyWith("SupportRecord", Root, "SimulationPlayBusiness");
    ExpectOnlyWith("SupportVoip", Root, "QJChatBusiness");
    ExpectOnlyWith("SupportGamepad", Root, "GamePadBusiness");

    // On a simulator the switch isn't enough: the business stays out although SupportVoip is on.
    Ports::Device::IsSimulatorMachine = [] { return true; };
    TurnOn("SupportVoip");
    EXPECT_FALSE(Wants(Root, "QJChatBusiness"));
}
}   // namespace
