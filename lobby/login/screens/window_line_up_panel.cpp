/*
 * Shows the player's place in the login queue and the time left, or says that the server is full.
 * The wait comes from the rate and order in UserInfoManager; a timer then counts it down each
 * second and derives the place from it, so both lines move between the server's answers. A new
 * order restarts the count. Leaving the queue clears the stored user information.
 */
#include "lobby/login/screens/window_line_up_panel.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/forms/ui_hotkey.h"
#include "lobby/login/events.h"
#include "lobby/login/user_enter_mgr.h"
#include "net/net_manager.h"
#include "net/recovery/events.h"
#include "net/server_info.h"
#include "protocol/messages/login.h"
#include <cmath>

using namespace GameUI;
using enum LineUpCodeType;

namespace {
// The rate is seconds per place, and the fraction is dropped: rate 2.5 at place 5 gives 12. A
// negative result makes SetHintData leave the time line alone.
std::int64_t SecondsToWait() {
    const UserInfoManager& user = UserInfoManager::Instance();
    return std::int64_t(user.rate * float(user.order));
}

std::string ServerLine() {
    const Ref<ServerInfo> server =
        dynamic_cast<ServerInfo*>(UserInfoManager::Instance().LoginServerInfo.get());
    return LocalText("WindowLineUpServerName", server ? server->Name : "");
}
}   // namespace

void WindowLineUpPanel::OnShow() {
    hasAskedAgain_ = false;
    const LineUpCodeType type = GetIntentValue(lineUpReason);
    if (type == lineUpFull) SetServerfull();
    if (type == LineUpHint) SetHintData();
    // Nobody should lose their place by accident.
    if (auto* const escape = okButton->Owner().Get<UIHotkey>()) escape->SetEnabled(type != LineUpHint);
    Listen<&WindowLineUpPanel::OnOrderRefresh>(UILogicEventDefine::UILogicEvent_Login_Order_Refresh);
    if (type == LineUpHint) Listen<&WindowLineUpPanel::OnLost>(LobbyEvent::LOBBY_LOGIN_REFRESH);
}

// Clears time_ as it hands the timer over, so a second call does nothing.
void WindowLineUpPanel::OnHide() {
    if (time_) Core()->Timer().RemoveTimer(std::exchange(time_, nullptr));
}

void WindowLineUpPanel::SetHintData() {
    buttonText->SetText(LocalText("WindowLineUpEixt"));
    serverLineText->SetText(ServerLine());
    ShowPlace(UserInfoManager::Instance().order);
    waitSeconds_ = SecondsToWait();
    if (waitSeconds_ >= 0) ShowTime();
    // Removes the timer of an earlier call, or two would count down together.
    OnHide();
    time_ = Core()->Timer().AddTimer(1000, bind<&WindowLineUpPanel::RefreshTimes>(this), true);
}

void WindowLineUpPanel::SetServerfull() {
    buttonText->SetText(LocalText("Message.Determine"));
    serverLineText->SetText(ServerLine());
    placeLineText->SetText(LocalText("WindowLineUpHintServerFull", LocalText("WindowLineUpFull")));
    timeLineText->SetText(LocalText("WindowLineUpHintNo"));
}

void WindowLineUpPanel::ShowPlace(std::int64_t order) {
    placeLineText->SetText(LocalText("WindowLineUpHint", order));
}

void WindowLineUpPanel::ShowTime() {
    timeLineText->SetText(
        LocalText("WindowsLineUpWailtTime", LobbyTimerFormat::SetHoursMinutesFormat(int(waitSeconds_))));
}

void WindowLineUpPanel::RefreshTimes() {
    constexpr int refreshAtSeconds = 10;   // left when the place is requested again
    // At zero the texts keep their last values. The timer runs on, so a new order can start the
    // count again.
    if (waitSeconds_ < 1 || --waitSeconds_ < 1) return;
    ShowTime();
    const UserInfoManager& user = UserInfoManager::Instance();
    // With rate 10 and place 5 the wait starts at 50. At 40 left, 10 seconds have passed and the
    // place is 5 - 1 + 1 = 5; at 39 it is 5 - 2 + 1 = 4. A rate of zero gives -1, which avoids the
    // division and keeps the place shown.
    const float secondsPassed = user.rate * float(user.order) - float(waitSeconds_);
    const auto order =
        user.rate > 0 ? user.order - std::int64_t(std::ceil(secondsPassed / user.rate)) + 1 : -1;
    if (order >= 0) ShowPlace(order);
    // A new order can bring the count past this point again, so the flag limits the request to one
    // per showing.
    if (waitSeconds_ == refreshAtSeconds && !std::exchange(hasAskedAgain_, true)) SendQueuePosData();
}

// Changes just the count; the texts follow at the next tick.
void WindowLineUpPanel::OnOrderRefresh() { waitSeconds_ = SecondsToWait(); }

void WindowLineUpPanel::SendQueuePosData() {
    NetManager::Instance().SendToServerLoginProtocol(GameMsg::QueuePositionRequest(), PackageType::PKG_DATA,
                                                     false);
}

void WindowLineUpPanel::OnLost() {
    UserEnterMgr::ClearInfo();   // including the place in the queue
    CloseUI();
    Window::Alert("Server.TimeOut");
}

// Hide comes before Raise because OnLost listens for this same event and would report a timeout.
void WindowLineUpPanel::OnClick() {
    NetManager::Instance().DisconnectServer(RemoteType::LOGIN);
    UserEnterMgr::ClearInfo();
    Core()->UI().Hide("WindowLineUpPanel");
    Raise(LobbyEvent::LOBBY_LOGIN_REFRESH);
}
