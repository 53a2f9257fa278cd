#include "net/lobby_msg_sender_filter.h"
#include "base/game_logging.h"
#include "core/app/app_universe.h"
#include "core/app/ports.h"
#include "core/events/ui_event_manager.h"
#include "net/events.h"
#include "net/ports.h"
#include "net/recovery/events.h"
#include "net/remote.h"

LobbyMsgSenderFilter::LobbyMsgSenderFilter(Remote&) {
    TimerManager& timers = TimerManager::Instance();
    timerStart_ = timers.AddTimer(LoadingStartTime, bind<&LobbyMsgSenderFilter::OnStart>(this), true);
    timerTimeout_ = timers.AddTimer(LoadingTimeout, bind<&LobbyMsgSenderFilter::OnTimeout>(this), true);
    timerStart_->Stop();
    timerTimeout_->Stop();
}
void LobbyMsgSenderFilter::Dispose() {
    ResetTimerStates();
    TimerManager::Instance().RemoveTimer(timerStart_);
    TimerManager::Instance().RemoveTimer(timerTimeout_);
}

bool LobbyMsgSenderFilter::FilterMsg(const Outgoing& message, std::uint32_t request) {
    if (!canSend_) {
        GameLogging::Warn("Request {0} isn't sent: {1} still waits for its answer", message.id, lastID_);
        return true;
    }
    canSend_ = false;
    timeOutMsgID_ = message.id;
    lastID_ = request;
    timerStart_->Restart();
    timerTimeout_->Restart();
    return false;
}
void LobbyMsgSenderFilter::RecvMsg(std::uint32_t request) {
    if (!canSend_ && request == lastID_) ResetTimerStates();
}

void LobbyMsgSenderFilter::OnStart(int) {
    if (canSend_) return;
    showLoading_ = true;
    Raise(LobbyEvent::LOADING_REFRESH_START_TIME);
    Ports::CommonWindows::ShowPanel("LoadingPanel");
}
void LobbyMsgSenderFilter::OnTimeout(int) {
    if (!canSend_ && showLoading_) {
        const Ref<LobbyMsgSenderFilter> alive(this);
        const int id = timeOutMsgID_;
        ResetTimerStates();   // first: who hears of it may ask again
        Ports::CommonWindows::Hint("Request.TimeOut", 2);
        Raise(LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT, id);
        return;
    }
    ResetTimerStates();
}
void LobbyMsgSenderFilter::ResetTimerStates() {
    canSend_ = true;
    timerStart_->Stop();
    timerTimeout_->Stop();
    if (std::exchange(showLoading_, false)) Ports::CommonWindows::HidePanel("LoadingPanel");
}
