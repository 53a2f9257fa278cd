#pragma once
#include "base/event_arg.h"
#include "base/notifier.h"
#include "base/subscriptions.h"
#include "base/timer.h"
#include "net/waiting.h"

struct SDKResultArgs;

namespace GameMsg {
struct PushEnQueueTurn;
}

// The login, started from the home screen of the login scene: first the account at the platform, then, with
// the start button, the selected game server. LobbyHomePanel shows the state of the notifiers.
class HomeLogin : public Object {
public:
    TSimpleNotifier<bool> LoggedIn;                  // with the platform; more buttons appear
    TSimpleNotifier<bool> StartInteractable{true};   // enables the start button

    void OnShow();   // logs in with the platform
    void OnHide();
    void OnClickStartGame();
    void OnSelectedServerRefresh();

private:
    void OnOpenSDKLoginPanel();
    void OnSDK_LoginCallBack(const SDKResultArgs& result);
    void OnLoginFailed(const std::string& code, const std::string& message);
    void Wait();
    void WaitForAnswer();   // for the login server's response
    void OnAnswered();
    void OnLoginConnected();
    void OnOpenStartGame(const GameMsg::PushEnQueueTurn& turn);
    void StartEnterGame(int token);
    void OnLoginRefresh();
    void OnServerUnreachable(const EventArg& connection, const EventArg&);
    void OnTimeout();

    Subscriptions listening_;
    Waiting waiting_;
    Ref<ITimer> timeout_;
    bool isAsking_ = false;
};
