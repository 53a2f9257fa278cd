#include "core/events/game_event_manager.h"
#include "core/events/level.h"
#include "core/start/app_fixture.h"
#include "net/ping/ping_service.h"
#include <gmock/gmock.h>

namespace {
using PingServiceTest = App;

struct Listener : Object {
    void OnEnd(const EventArg&, const EventArg& args) {
        ++ended;
        service = args.As<PingServiceArgs>()->pingService;
    }
    int ended = 0;
    Ref<PingService> service;
};

TEST_F(PingServiceTest, EndsOnceWithASummary) {
    const Ref<Listener> listener = make<Listener>();
    GameEventManager::Instance().AddEventListener(LevelEventDefine::Remote_HeartBeatInfo_Ping,
                                                  bind<&Listener::OnEnd>(listener.get()));
    const Ref<PingService> service =
        make<PingService>(PingService::RakNet, make<ServerInfo>(ServerIPort("1.2.3.4", 5), false));
    service->Start();
    int index = 0;
    for (const int delay : {99, 100, 199, 200, -1}) service->Add({++index, 0, delay, 0});
    service->End();
    service->End();
    EXPECT_EQ(listener->ended, 1);
    std::vector<std::string> summary;
    for (const auto& [key, value] : listener->service->Infos()) summary.push_back(key + '=' + value);
    EXPECT_THAT(summary, testing::ElementsAre("RakNet_ip=1.2.3.4", "RakNet_port=5", "RakNet_AvePing=119",
                                              "RakNet_100ms=2", "RakNet_200ms=1"));
    EXPECT_EQ(service->LstPing()[1].ToString(), "<2:100:0:0>\n");
    EXPECT_EQ(PingServiceHelper::AvePing({}), -1);
}

TEST_F(PingServiceTest, LinesOfThePingCommandTellWhatWasLost) {
    ICMPPingService::Lines lines;
    std::string read;
    const auto line = [&](const char* text, std::int64_t now) {
        for (const PingParam& ping : lines.Read(text, now)) read += ping.ToString();
    };
    line("PING 1.2.3.4 (1.2.3.4) 56(84) bytes of data.", 900);
    line("64 bytes from 1.2.3.4: icmp_seq=1 ttl=60 time=23.4 ms", 1000);
    line("64 bytes from 1.2.3.4: icmp_seq=4 ttl=60 time=9 ms", 4000);
    EXPECT_EQ(read, "<1:23:0:1000>\n<2:-1:0:2000>\n<3:-1:0:3000>\n<4:9:0:4000>\n");
}
}   // namespace
