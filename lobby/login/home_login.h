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

// The login as the player starts it on the home screen of the login scene: first his account at the platform,
// then, with the start button, the chosen game server. LobbyHomePanel shows what the notifiers say.
class HomeLogin : public Object {
public:
    TSimpleNotifier<bool> LoggedIn;                  // with the platform: there are buttons to go on
    TSimpleNotifier<bool> StartInteractable{true};   // the start button

    void OnShow();   // logs in with the platform
    void OnHide();
    void OnClickStartGame();
    void OnSelectedServerRefresh();

private:
    void OnOpenSDKLoginPanel();
    void OnSDK_LoginCallBack(const SDKResultArgs& result);
    void OnLoginFailed(const std::string& code, const std::string& message);
    void Wait();
    void WaitForAnswer();   // of the login server
    void OnAnswered(const EventArg&);
    void OnLoginConnected();
    void OnOpenStartGame(const GameMsg::PushEnQueueTurn& turn);
    void StartEnterGame(int token);
    void OnLoginRefresh(const EventArg&);
    void OnLoginCall(const EventArg&) { OnOpenSDKLoginPanel(); }
    void OnServerSelected(const EventArg&) { OnSelectedServerRefresh(); }
    void OnServerUnreachable(const EventArg& connection, const EventArg&);
    void OnPatienceEnded(int);

    Subscriptions listening_;
    Waiting waiting_;
    Ref<ITimer> timeout_;
    bool isAsking_ = false;
};
