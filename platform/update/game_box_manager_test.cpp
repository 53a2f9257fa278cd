/*
 * Tests the remote configuration at two points. Apply gets a series of answers, good and bad, and
 * what they changed is read back from the servers, a switch and the log. ConnectToGameBox runs
 * without a usable server and must still report. The settings live in singletons, so each case
 * resets them for the next.
 */
#include "base/test_listener.h"
#include "core/settings/define_config_mgr.h"
#include "core/start/app_fixture.h"
#include "net/recovery/server_info_manager.h"
#include "platform/update/game_box_manager.h"
#include <thread>

namespace {
class RemoteConfiguration : public App {
protected:
    // The servers that a response has set.
    static std::string Servers() {
        // Gives one line to compare, such as "APK=a.b:8 Asset=c:0 Bay ": first the update servers
        // in a fixed order, then the names of the game servers. An update server that isn't set
        // leaves no trace.
        const ServerInfoManager& manager = ServerInfoManager::Instance();
        std::string servers;
        for (const char* const name : {"APK", "Asset"})
            if (const Ref<ServerInfo> server = manager.GetUpdateServer(name))
                servers += Format("{0}={1}:{2} ", name, server->Domain(), server->Port());
        for (const auto& [id, server] : manager.GameServers()) servers += server->Name + ' ';
        return servers;
    }
};

TEST_F(RemoteConfiguration, AppliesOnlyKnownSettings) {
    struct Case {
        std::string answer;
        const char* done;
        bool supportPM = false;
    };
    // 2^19 = 524,288 opening brackets. A parser that calls itself for each one could exhaust the
    // stack, so such an answer must end without a crash and without a change.
    const std::string endless(1 << 19, '[');
    for (
        const Case& c : {
            Case{R"({"code": 0, "datas": {"DefineConfig": ["SupportPM"]}})", "", true},
            {R"({"code": "0", "datas": {"DefineConfig": "[]"}})", ""},
            {R"({"code": 1, "datas": {"DefineConfig": []}})", ""},
            {R"({"code": "?", "datas": {"DefineConfig": []}})", ""},
            {R"({"code": 0})", ""},
            {R"({"code": 0, "datas": {
                  "UpdateServerConfig": {"APK": {"domain": "a.b", "port": "8"}, "x": "text", "Asset": {"domain": "c"}},
                  "News": 1,
                  "GameServerConfig": "<servers><server Id='1' Name='Bay'/></servers>"}})",
             "APK=a.b:8 Asset=c:0 Bay "},
            {R"({"code": 0, "datas": {"GameServerConfig": "no xml", "DefineConfig": {}, "UpdateServerConfig": {}}})",
             ""},
            {"", ""},
            {"[]", ""},
            {"<html>", ""},
            {R"({"code": 0, "datas": {"DefineConfig": )" + endless + std::string(endless.size(), ']') + "}}",
             ""},
            {endless, ""},
        }) {
        ServerInfoManager::Instance().Load();
        GameBoxManager::Apply(c.answer);
        EXPECT_EQ(Servers(), c.done) << c.answer;
        ServerInfoManager::Instance().Unload();
        EXPECT_EQ(DefineConfigMgr::SupportPM, c.supportPM) << c.answer;
        // Turns SupportPM off again, which the first case switches on.
        DefineConfigMgr::Instance().SetDefineConfigs({});
    }
    // These lines come from three of the cases: the one with "News", the bare list, and the object
    // given as DefineConfig.
    EXPECT_TRUE(Logged("Unknown key News in the game info from the web"));
    EXPECT_TRUE(Logged("The game info from the web isn't a JSON object: []"));
    EXPECT_TRUE(Logged("DefineConfigDataHandler can't read"));
}

TEST_F(RemoteConfiguration, AlwaysReportsAResult) {
    int calls = 0;
    bool succeeded = true;
    const TestListener onFinished = [&](bool ok) {
        ++calls;
        succeeded = ok;
    };
    // No server is known.
    GameBoxManager::Instance().ConnectToGameBox(onFinished);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(succeeded);

    // Set back, so that only the second callback can make it false again.
    succeeded = true;
    const ServerIPort unusedAddress("localhost", 1);
    ServerInfoManager::Instance().SetGameBoxServer("default", make<ServerInfo>(unusedAddress, false));
    GameBoxManager::Instance().ConnectToGameBox(onFinished);
    // Waits for 500 frames of at least 10 ms, so 5 seconds or more, before giving up; the callback
    // ends the loop earlier.
    for (int frame = 0; frame < 500 && calls < 2; ++frame) {
        engine.Frame(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    EXPECT_EQ(calls, 2);
    EXPECT_FALSE(succeeded);
}
}   // namespace
