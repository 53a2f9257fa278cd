/*
 * Checks how a server's address is found and how server lists and roles are loaded and kept. A
 * ServerInfo reports its result some time after CheckOK, so the tests poll it with Until. The
 * manager is a single shared instance, so each test that loads it also unloads it at the end.
 */
#include "core/assets/prefs_data_manager.h"
#include "core/settings/setting_mgr.h"
#include "net/net_test.h"
#include "net/recovery/server_info_manager.h"

namespace {
using ServerInfoThreads = Net;

TEST_F(ServerInfoThreads, TheFirstAddressThatAnswersIsTaken) {
    // Nobody is expected to answer on port 1, so the search has to move on to the second address,
    // where the fixture's peer listens.
    const Ref<ServerInfo> server = make<ServerInfo>(std::vector<ServerIPort>{
        {"127.0.0.1", 1, true, true}, {"localhost", peer.Port(), true, true}, {"", 5, true, true}});
    EXPECT_FALSE(server->CheckOK(true));
    EXPECT_TRUE(Until([&] { return server->IsOk(); }));
    EXPECT_EQ(server->Port(), peer.Port());
    server->ForgetAddress();   // as if nobody answered there anymore
    EXPECT_FALSE(server->CheckOK(true));
    EXPECT_TRUE(Until([&] { return server->IsOk(); }));

    const Ref<ServerInfo> none = make<ServerInfo>(std::vector<ServerIPort>{{"127.0.0.1", 1, true, true}});
    none->CheckOK(false);
    EXPECT_TRUE(Until([&] { return none->IsFail(); }));
    // The one address has failed, so there is nothing to connect to and the login connection must
    // stay down.
    net.ConnectServer(none, RemoteType::LOGIN);
    EXPECT_FALSE(net.IsConnect(RemoteType::LOGIN, true));
}

TEST_F(ServerInfoThreads, GameServersAreLoadedWithTheirRoles) {
    assets.Write("XML/ServerConfig.xml", R"(<s><GAME>
        <a Id="1" Name="One" Domain="h" Port="1" Domain3="h" Port3="3" Flag="new" FlagBack="2"/>
        <a Id="2" Name="Two" URL="u" Domain="h" Port="1" Domain2="h" Port2="2"/>
        <a Id="2" Name="Again"/></GAME><UPDATE><a Name="APK" Domain="h" Port="8"/></UPDATE></s>)");
    assets.Open();
    ServerInfoManager& servers = ServerInfoManager::Instance();
    servers.Load();
    EXPECT_EQ(servers.GameServers().size(), 2u);
    EXPECT_TRUE(Logged("lists server 2 twice, the second time as Again"));
    EXPECT_EQ(servers.GetSelectedServer()->Name, "One");
    // Server 1 has no URL, so the first one listed is that of server 2. The repeated row has none
    // either, so "u" also shows that it didn't replace the earlier row.
    EXPECT_EQ(servers.GetServerURL(), "u");
    EXPECT_EQ(servers.GetUpdateServer("APK")->Port(), 8);
    EXPECT_FALSE(servers.GetUpdateServer("x"));

    // The path characters in the account and the quotes in the role's name must both survive
    // saving and loading.
    servers.SwitchStatusUserId("../me");
    servers.GameServerStatus("2")->RoleInfo = {.RoleName = "\"Ann\"", .RoleLv = 7};
    servers.SaveCurUserStatus();
    // Switching away has to empty the roles in memory; otherwise the checks after switching back
    // would pass without anything having been loaded.
    servers.SwitchStatusUserId("other");
    EXPECT_FALSE(servers.GameServerStatus("2")->RoleInfo);
    servers.SwitchStatusUserId("../me");
    ASSERT_TRUE(servers.GameServerStatus("2")->RoleInfo);
    EXPECT_EQ(servers.GameServerStatus("2")->RoleInfo->RoleName, "\"Ann\"");
    EXPECT_EQ(servers.GameServerStatus("2")->RoleInfo->RoleLv, 7);
    servers.Unload();
}

// A player who has set a friend's machine as the server plays there, and tests the connection to it.
TEST_F(ServerInfoThreads, AFriendsServerTakesThePlaceOfOurs) {
    assets.Write("XML/ServerConfig.xml", Format(R"(<s>
        <GAME><a Id="1" Domain="ours" Port="1" TlsName="ours"/></GAME>
        <UPDATE><a Name="APK" Domain="ours" Port="2"/></UPDATE><WEB Storage="store.ours"/><ANALYTICS>
        <a Name="icmp" Domain="ours" Port="{0}"/><a Name="udp" Domain="ours" Port="{0}"/></ANALYTICS></s>)",
                                                peer.Port()));
    assets.Open();
    ServerInfoManager::Address = "localhost";   // which mostly has an IPv6 address, too, where nobody answers
    ServerInfoManager& servers = ServerInfoManager::Instance();
    servers.Load();
    // The address is static and would carry over into later tests. Load has already used it, so
    // the checks below still see its effect.
    ServerInfoManager::Address.clear();
    // The TLS name in the row belongs to the replaced host, so it must not be expected from the
    // friend's machine.
    EXPECT_EQ(servers.GetSelectedServer()->TlsName, "");
    EXPECT_EQ(servers.GetUpdateServer("APK")->Domain(), "ours");
    EXPECT_EQ(SettingMgr::Instance().ServerSetting().StorageHost, "store.ours");
    for (const char* const name : {"icmp", "udp"})
        EXPECT_TRUE(Until([&] { return servers.GetAnalyticsServer(name)->Ip() == "127.0.0.1"; })) << name;
    servers.Unload();
}
}   // namespace
