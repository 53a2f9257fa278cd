/*
 * Joins the network layer to the rest of the client at start-up: it gives the network code
 * functions for showing windows, registers the message handlers and enters the managers into the
 * app's life cycle. RegisterNet does this by registration alone; creation, updates and disposal
 * happen later, through the callbacks it hands to GameApp. The handlers have to be registered
 * before CreateNetManager runs, because that step counts the messages that have none.
 */
#include "base/game_logging.h"
#include "core/app/app_universe.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/common_window_mgr.h"
#include "core/panels/windows/must_choose.h"
#include "core/panels/windows/window.h"
#include "core/start/game_app.h"
#include "engine/text/localization.h"
#include "net/battle/battle_login.h"
#include "net/net_manager.h"
#include "net/ping/net_detect.h"
#include "net/ping/ping_service.h"
#include "net/ports.h"
#include "net/recovery/reconnect_manager.h"
#include "net/recovery/server_info_manager.h"
#include "protocol/messages.h"
#include "protocol/messages/connection.h"

// Connects the network layer with the rest of the client.

namespace {
using namespace GameMsg;

// The messages that the connections handle themselves.
void OnHandShakeSynAck(const HandShakeSynAck& answer, const Received& received) {
    // Only these two values cross from the protocol's type into the connection's own, and they go
    // to the remote that the answer came with.
    HandShakeArgs args{.heartBeat = answer.Heartbeat, .user = {.version = answer.User.version}};
    received.remote->OnHandShakeSynAckRecv(args);
}

// Code 0 leaves no trace. Any other code is only logged, with the number itself as the key of its
// text: code 7 looks up "7".
void OnBatch(const QueryBatchLoadInfoResponse& answer) {
    if (answer.Code != 0)
        GameLogging::Error("The lobby rejected the login queries: {0}",
                           LocalTextOr(std::to_string(answer.Code)));
}

constexpr Receiver receivers[] = {
    Receive<HandShakeSynAck>().Call<OnHandShakeSynAck>(),
    Receive<QueryBatchLoadInfoResponse>().Call<OnBatch>(),
};

void ConnectWindows() {
    using GameUI::Window;
    Ports::CommonWindows::ShowPanel = [](const std::string& panel) {
        UIUniverseManager::Instance().Show(panel, &AppUniverse::Instance());
    };
    Ports::CommonWindows::HidePanel = [](const std::string& panel) {
        UIUniverseManager::Instance().HideUI(panel);
    };
    Ports::CommonWindows::Alert = [](const std::string& text, UIEnum::WindowsPriority priority) {
        Window::Alert(text, {.priority = priority});
    };
    Ports::CommonWindows::Hint = [](const std::string& text, float seconds) { Window::Hint(text, seconds); };
    Ports::CommonWindows::ConfirmRetry = [](const std::string& text,
                                            const std::function<void(bool)>& answer) {
        Window::Confirm(text, {.title = "Message.Title",
                               .okCallback = GameUI::MustChoose{answer},
                               .cancelStr = "Message.Quit",
                               .priority = UIEnum::WindowsPriority::Disconnect});
    };
    // The text is the only link between a question and its withdrawal, so callers must pass
    // exactly the string they gave to ConfirmRetry.
    Ports::CommonWindows::WithdrawRetry = [](const std::string& text) {
        GameUI::CommonWindowMgr::Instance().Withdraw(text);
    };
    // Asks by the panel's name, so it can't tell which question the panel is showing.
    Ports::CommonWindows::IsConfirmShown = [] {
        return UIUniverseManager::Instance().IsShow("WindowConfirmPanel");
    };
}

void CreateNetManager() {
    // One sum over both tables: three lobby messages and one login message without a receiver are
    // logged as 4. This is information only, and start-up goes on.
    const std::size_t missing =
        Channel::Missing(LobbyMessages()).size() + Channel::Missing(LoginMessages()).size();
    if (missing > 0) GameLogging::Info("The client ignores {0} of the lobby's messages", missing);
    NetManager::Instance();
}
}   // namespace

void RegisterNet() {
    ConnectWindows();
    Receivers::Add(receivers);
    Receivers::Add(BattleLoginReceivers());
    UniverseClasses::Add<PingMgr, AuxDataManager, NetDataManager, NetDetectBusiness, ServerInfoManager>();
    GameApp::AddPart({"NetManager", CreateNetManager,
                      [](float seconds) { NetManager::Instance().Update(seconds); },
                      [] { NetManager::Instance().Dispose(); }});
    GameApp::AddPart({"ReconnectManager", [] { ReconnectManager::Instance(); },
                      [](float) { ReconnectManager::Instance().Update(); }});
    // Nothing is created at start, so the instance is first asked for in an update. Like
    // ReconnectManager, it ignores the elapsed time and names no disposal.
    GameApp::AddPart({"IPortCheckManager", {}, [](float) { IPortCheckManager::Instance().Update(); }});
}
