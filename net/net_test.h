/*
 * Lets tests drive real connections step by step against a peer on the same machine. The fixture
 * registers the network code, then replaces the window functions with ones that record a word for
 * whatever would be shown, so a test compares text instead of looking at panels. Time passes only
 * when a test calls Frame, directly or through Until. State held in statics outlives a single test
 * and is therefore reset in the constructor or in TearDown.
 */
#pragma once
#include "base/system_time.h"
#include "core/app/ports.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/start/app_fixture.h"
#include "net/net_manager.h"
#include "net/ports.h"
#include "net/recovery/reconnect_manager.h"
#include "net/recovery/reconnect_policies.h"
#include "net/transport/test_peer.h"
#include "protocol/messages/connection.h"
#include "protocol/messages/login.h"
#include <gmock/gmock.h>

// Brings back the lobby's connection, without knowing what players do there.
struct TestReconnect : VirtualReconnect {
    using VirtualReconnect::VirtualReconnect;
    NextStep AfterLoss() override { return afterLoss; }
    // A refusal leads to the question, whatever the argument, so tests can reach ConfirmRetry and
    // reply through "answer".
    NextStep AfterRefusal(bool) override { return NextStep::AskAndTry; }
    void Connect() override { NetManager::Instance().ConnectServer(remote_.Server(), remote_.Type()); }
    // Static because the fixture registers only the class and holds no object of it; a test sets
    // this value to choose the step after a loss.
    static inline NextStep afterLoss = NextStep::TryAgain;
};

// For tests of connections: runs frames by hand, with a test peer as the server.
class Net : public App {
protected:
    Net() {
        // Has to come before the assignments to Ports::CommonWindows below: it installs the real
        // windows, and would overwrite the recording functions if it ran after them.
        RegisterNet();
        GameMsg::Receivers::Add(Rows());
        UserInfoManager::Instance().Load();
        NetManager::Instance();
        ReconnectManager::Instance();
        Ports::UserEnterMgr::OnHandShakeSynAck = [](RemoteType type) {
            Say("ready" + std::to_string(int(type)));
        };
        ReconnectClasses::Add<TestReconnect>(RemoteType::LOBBY);
        TestReconnect::afterLoss = NextStep::TryAgain;
        // Records the question and keeps its callback, so that a test can reply later with
        // answer(true) or answer(false).
        Ports::CommonWindows::ConfirmRetry = [](const std::string& text, auto whenAnswered) {
            Say(text);
            answer = whenAnswered;
        };
        Ports::CommonWindows::WithdrawRetry = [](const std::string& text) { Say("no" + text); };
        Ports::CommonWindows::Alert = [](const std::string& text, auto) { Say(text); };
        Ports::CommonWindows::Hint = [](const std::string& text, float) { Say(text); };
        Ports::CommonWindows::ShowPanel = [](const std::string& panel) { Say("+" + panel); };
        Ports::CommonWindows::HidePanel = [](const std::string& panel) { Say("-" + panel); };
    }

    void TearDown() override {
        NetManager::Instance().Dispose();
        ReconnectManager::Instance().Dispose();
        UserInfoManager::Instance().Unload();
        // The callback is static and would otherwise carry its captured objects into the next
        // test.
        answer = nullptr;
        App::TearDown();
    }

    // Timers run first, then the managers in the order in which RegisterNet lists them.
    void Frame(float seconds = 0.02f) {
        TimerManagerBase::StaticUpdate(seconds);
        NetManager::Instance().Update(seconds);
        ReconnectManager::Instance().Update();
        IPortCheckManager::Instance().Update();
    }

    // Runs frames until the condition is true; returns false after more than ten seconds.
    template <class Condition> bool Until(Condition condition) {
        // Each pass adds a millisecond of game time and sleeps for at least a millisecond of real
        // time, which gives sockets and threads a chance to work. A condition that already holds
        // runs no frame.
        for (int i = 0; i < 10'000; ++i) {
            if (condition()) return true;
            Frame(0.001f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }

    void Connect(RemoteType type) { net.ConnectServer("127.0.0.1", peer.Port(), type); }

    bool Ready(RemoteType type) {
        const Ref<Remote> remote = net.GetRemote(type);
        return remote && remote->Ready();
    }

    bool ConnectLobby() {
        Connect(RemoteType::LOBBY);
        return Until([&] { return Ready(RemoteType::LOBBY); });
    }

    // Returns what was shown, without the panels that open and close.
    static std::string Windows() {
        std::string windows;
        // Filters word by word: "+Wait ready1 -Wait" becomes "ready1 ", with a space at the end.
        for (const std::string& word : Split(Taken(), " "))
            if (!word.empty() && word[0] != '+' && word[0] != '-') windows += word + ' ';
        return windows;
    }

    TestPeer peer;
    static inline std::function<void(bool)> answer;   // answers the window that asks whether to try again
    // Member initializers run before the constructor's body, so the manager is asked for before
    // RegisterNet has added any receivers.
    NetManager& net = NetManager::Instance();

private:
    static void OnTurn(const GameMsg::PushEnQueueTurn& turn) { Say("turn" + std::to_string(turn.Token)); }

    static void OnPosition(const GameMsg::QueuePositionResponse& answer) {
        Say("position" + std::to_string(answer.Order));
    }

    static std::span<const GameMsg::Receiver> Rows() {
        // Static, so that the returned span stays valid after the call.
        static constexpr GameMsg::Receiver receivers[] = {
            GameMsg::Receive<GameMsg::PushEnQueueTurn>().Call<OnTurn>(),
            GameMsg::Receive<GameMsg::QueuePositionResponse>().Call<OnPosition>(),
        };
        return receivers;
    }
};
