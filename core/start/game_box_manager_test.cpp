/*
 * Tests how answers of the configuration server are applied and that the caller hears of a result
 * even when no server can be reached. The two Ports functions are replaced by ones that write
 * their arguments with Say(), so the text from Taken() shows which settings got through.
 * DefineConfig is checked by its effect on SupportPM instead.
 */
#include "core/app/ports.h"
#include "core/settings/define_config_mgr.h"
#include "core/start/app_fixture.h"
#include "core/start/game_box_manager.h"
#include <thread>

namespace {
class RemoteConfiguration : public App {
protected:
    void SetUp() override {
        Ports::ServerInfoManager::SetUpdateServer = [](const std::string& key, const std::string& domain,
                                                       int port) {
            Say(key + "=" + domain + ":" + std::to_string(port));
        };
        Ports::ServerInfoManager::LoadGameServers = [](NodeElement first) { Say(first.GetName()); };
    }
    // The flag is true before a call, so finding it false proves that the callback has set it.
    struct Caller : Object {
        int calls = 0;
        bool came = true;
        void OnFinished(bool ok, int) {
            ++calls;
            came = ok;
        }
    };
};

TEST_F(RemoteConfiguration, AppliesOnlyKnownSettings) {
    struct Case {
        std::string answer;
        const char* done;
        bool supportPM = false;
    };
    // About half a million nested arrays: reading them with one nested call for each bracket could
    // exhaust the stack.
    const std::string endless(1 << 19, '[');
    // In the long answer the port "8" is accepted as text, Asset has no port and gets 0, and x is
    // passed over because it isn't an object. The unknown key News is logged and doesn't keep
    // GameServerConfig from being applied.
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
                  "GameServerConfig": "<servers><server/></servers>"}})",
             "APK=a.b:8 Asset=c:0 server "},
            {R"({"code": 0, "datas": {"GameServerConfig": "no xml", "DefineConfig": {}, "UpdateServerConfig": {}}})",
             ""},
            {"", ""},
            {"[]", ""},
            {"<html>", ""},
            {R"({"code": 0, "datas": {"DefineConfig": )" + endless + std::string(endless.size(), ']') + "}}",
             ""},
            {endless, ""},
        }) {
        GameBoxManager::Apply(c.answer);
        EXPECT_EQ(Taken(), c.done) << c.answer;
        EXPECT_EQ(DefineConfigMgr::SupportPM, c.supportPM) << c.answer;
        // Turns SupportPM off again, so that a case can't pass because of the one before it.
        DefineConfigMgr::Instance().SetDefineConfigs({});
    }
    EXPECT_TRUE(Logged("Unknown key News in the game info from the web"));
    EXPECT_TRUE(Logged("The game info from the web isn't a JSON object: []"));
    EXPECT_TRUE(Logged("DefineConfigDataHandler can't read"));
}

TEST_F(RemoteConfiguration, AlwaysReportsAResult) {
    const auto caller = make<Caller>();
    // No server is known.
    GameBoxManager::Instance().ConnectToGameBox(bind<&Caller::OnFinished>(caller.get()));
    // Without a server the callback runs inside ConnectToGameBox(), before any frame.
    EXPECT_EQ(caller->calls, 1);
    EXPECT_FALSE(caller->came);

    caller->came = true;
    Ports::ServerInfoManager::GetGameBoxServer = [](const std::string&) {
        return std::pair(std::string("localhost"), 1);
    };
    GameBoxManager::Instance().ConnectToGameBox(bind<&Caller::OnFinished>(caller.get()));
    // The request takes real time, not engine time, hence the sleep. The limit of 500 frames, at
    // least five seconds, keeps a lost callback from hanging the test.
    for (int frame = 0; frame < 500 && caller->calls < 2; ++frame) {
        engine.Frame(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    EXPECT_EQ(caller->calls, 2);
    EXPECT_FALSE(caller->came);
}
}   // namespace
