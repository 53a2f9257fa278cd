/*
 * Checks ping measurement at three levels: the summary of a series, the reader of the ping
 * command's output, and a whole NetDetect run. The first two tests feed in fixed delays and times,
 * so they need no network. The third puts a scripted ping command at the head of PATH and then
 * plays the main loop by hand, updating the port checks and the detection until a result event
 * arrives. Listeners only store what they are told, and the test reads it afterwards.
 */
#include "base/test_listener.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/start/app_fixture.h"
#include "native/packages/test_folder.h"
#include "net/battle/aux_heart_beat.h"
#include "net/net_manager.h"
#include "net/ping/events.h"
#include "net/ping/net_detect.h"
#include "net/recovery/server_info_manager.h"
#include <fstream>
#include <gmock/gmock.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

namespace {
using PingServiceTest = App;

TEST_F(PingServiceTest, EndsOnceWithASummary) {
    int ended = 0;
    Ref<PingService> told;
    const TestListener onEnd = [&](const PingServiceArgs& args) {
        ++ended;
        told = args.pingService;
    };
    GameEventManager::Instance().AddEventListener(LevelEventDefine::Remote_HeartBeatInfo_Ping, onEnd);
    const Ref<PingService> service =
        make<PingService>(PingService::RakNet, make<ServerInfo>(ServerIPort("1.2.3.4", 5), false));
    service->Start();
    int index = 0;
    // The delays lie on the borders of the counts: 100 and 199 belong to the 100 ms count, 200 to
    // the next, 99 to neither. The average of 119 comes from dividing by all five pings, the lost
    // one included; the four answered ones alone would give 149.
    for (const int delay : {99, 100, 199, 200, -1}) service->Add({++index, 0, delay, 0});
    service->End();
    service->End();
    EXPECT_EQ(ended, 1);
    std::vector<std::string> summary;
    for (const auto& [key, value] : told->Infos()) summary.push_back(key + '=' + value);
    EXPECT_THAT(summary, testing::ElementsAre("RakNet_ip=1.2.3.4", "RakNet_port=5", "RakNet_AvePing=119",
                                              "RakNet_100ms=2", "RakNet_200ms=1"));
    // A record reads index, delay, send time, receive time, which is not the order of the
    // initializer above.
    EXPECT_EQ(service->LstPing()[1].ToString(), "<2:100:0:0>\n");
    EXPECT_EQ(PingServiceHelper::AvePing({}), -1);
    EXPECT_EQ(NetTools::GetPacketLevel(PingServiceHelper::Loss(95, 100)), 2);   // up to 5 %
}

TEST_F(PingServiceTest, MissingPingLinesCountAsLost) {
    ICMPPingService::Lines lines;
    std::string read;
    const auto line = [&](const char* text, std::int64_t now) {
        for (const PingParam& ping : lines.Read(text, now)) read += ping.ToString();
    };
    // The heading is no reply, so it adds nothing to what was read.
    line("PING 1.2.3.4 (1.2.3.4) 56(84) bytes of data.", 900);
    line("64 bytes from 1.2.3.4: icmp_seq=1 ttl=60 time=23.4 ms", 1000);
    // After reply 1 at 1000, reply 4 at 4000 leaves two pings missing. Their receive times are
    // spread evenly over the gap, giving 2000 and 3000.
    line("64 bytes from 1.2.3.4: icmp_seq=4 ttl=60 time=9 ms", 4000);
    EXPECT_EQ(read, "<1:23:0:1000>\n<2:-1:0:2000>\n<3:-1:0:3000>\n<4:9:0:4000>\n");
}

// Replaces the system's ping command, which speaks the player's language unless it is told otherwise. Only
// the second router responds.
TEST_F(PingServiceTest, TheNearestRouterIsPinged) {
    const TestFolder folder;
    // The first hop stays silent and the second names itself, once as an IPv6 address with a zone.
    // That case must stand before the general "-t 2 " one, which would match it too. The last case
    // answers only four of the five pings it is asked for, with 5, 10, 15 and 20 ms.
    std::ofstream(folder / "ping") << R"(#!/bin/sh
[ "$LC_ALL" = C ] || exec echo "Antwort von 10.0.0.7"
case "$*" in
    *"-t 1 "*) ;;
    *"-t 2 "*2001:db8::5) echo "From router (fe80::7%eth0) icmp_seq=1 Time exceeded: Hop limit" ;;
    *"-t 2 "*) echo "From 10.0.0.7 icmp_seq=1 Time to live exceeded" ;;
    "-c 5 10.0.0.7" | "-c 5 fe80::7%eth0")
        echo "PING 10.0.0.7 (10.0.0.7) 56(84) bytes of data."
        for i in 1 2 3 4; do echo "64 bytes from 10.0.0.7: icmp_seq=$i ttl=64 time=$((i * 5)).3 ms"; done ;;
esac
)";
    chmod((folder / "ping").c_str(), 0700);
    // Copied into a string, because setenv may invalidate what getenv returned.
    const std::string before = std::getenv("PATH");
    // The script's folder comes first, so its ping is found before the system's. The rest of PATH
    // stays, since `env` is looked up there.
    setenv("PATH", (folder / "").append(":" + before).c_str(), 1);
    NetDetectArgs result;
    const TestListener onResult = [&](const NetDetectArgs& args) { result = args; };
    UIEventManager::Instance().AddEventListener(NetDetectEventDefine::NetDetect_Result, onResult);
    NetDetect detect;
    detect.Start();
    EXPECT_EQ(result.action, NetDetectArgs::Error);   // no server is known

    NetManager::Instance().NetState.SetValue(NetState::NET_WIFI);
    for (const char* const server : {"2001:db8::5", "192.0.2.1", "localhost"}) {
        ServerInfoManager::Instance().SetAnalyticsServer(
            "icmp", make<ServerInfo>(ServerIPort(server, 5, false, true), !IsIpAddress(server)));
        // Without this, the previous server's result would end the wait below at once.
        result = {};
        detect.Start();
        // Waits about five seconds at the least before giving up, so a run without a result fails
        // the check below instead of hanging.
        for (int i = 0; i < 1000 && result.action == NetDetectArgs::NoAction; ++i) {
            IPortCheckManager::Instance().Update();
            detect.OnUpdate(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        EXPECT_EQ(result.action, NetDetectArgs::DetectDone) << server;
    }
    setenv("PATH", before.c_str(), 1);
    // These are the figures of the last server. The average is 50 / 4 = 12.5, cut to 12, so the
    // lost ping has no part in it.
    EXPECT_EQ(result.minPing, 5);
    EXPECT_EQ(result.avePing, 12);
    EXPECT_EQ(result.maxPing, 20);
    EXPECT_EQ(result.suggestPingLevel, 2);
    EXPECT_EQ(result.suggestPacketLevel, 4);   // every fifth is lost

    result = {};
    detect.Start();
    detect.Cancel();   // the player leaves the page, and no result follows
    detect.OnUpdate(20);
    EXPECT_EQ(result.action, NetDetectArgs::NoAction);
}
}   // namespace
