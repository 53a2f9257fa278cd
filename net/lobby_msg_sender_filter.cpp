/*
 * Remembers the request whose response is awaited and refuses others until Clear forgets it.
 * FilterMsg starts both timers; then either RecvMsg gets the matching response, or OnStart begins
 * the waiting after 1500 ms and OnTimeout gives up after 4000 ms. Both ways end in Clear, which
 * stops the timers and ends the waiting.
 */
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
    // Both timers rest until FilterMsg restarts them.
    timerStart_->Stop();
    timerTimeout_->Stop();
}

void LobbyMsgSenderFilter::Dispose() {
    Clear();
    TimerManager::Instance().RemoveTimer(timerStart_);
    TimerManager::Instance().RemoveTimer(timerTimeout_);
}

void LobbyMsgSenderFilter::Clear() {
    awaited_ = {};
    timerStart_->Stop();
    timerTimeout_->Stop();
    waiting_.End();
}

bool LobbyMsgSenderFilter::FilterMsg(const Outgoing& message, std::uint32_t request) {
    // Message id 0 means that nothing is awaited. Returning true tells the caller not to send.
    if (awaited_.message) {
        GameLogging::Warn("Can't send request {0}: still waiting for the response to {1}", message.id,
                          awaited_.message);
        return true;
    }
    awaited_ = {message.id, request};
    timerStart_->Restart();
    timerTimeout_->Restart();
    return false;
}

void LobbyMsgSenderFilter::RecvMsg(std::uint32_t request) {
    // A response to another request, such as one that has timed out, leaves the current wait
    // alone.
    if (awaited_.message && request == awaited_.id) Clear();
}

void LobbyMsgSenderFilter::OnStart() {
    Raise(LobbyEvent::LOADING_REFRESH_START_TIME);
    waiting_.Begin();
}

void LobbyMsgSenderFilter::OnTimeout() {
    // Keeps the filter alive to the end, even if a listener drops it.
    const Ref<LobbyMsgSenderFilter> alive(this);
    const int message = awaited_.message;
    Clear();   // first, as listeners may send the request again
    Ports::CommonWindows::Hint("Request.TimeOut", 2);
    Raise(LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT, message);
}
