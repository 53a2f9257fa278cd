/*
 * Opens a separate connection to the selected server and reports the code from its status through
 * one callback. A reply, a failed connection or five seconds without either ends in Finish; Stop
 * ends the check without an answer.
 */
#include "lobby/login/account_check.h"
#include "lobby/login/events.h"
#include "lobby/login/server_info_business.h"
#include "net/events.h"
#include "net/recovery/server_info_manager.h"
#include "protocol/messages/login.h"

void AccountCheck::Ask(const Callback<void(int)>& answer) {
    Stop();
    answer_ = answer;
    const Ref<ServerInfo> server = ServerInfoManager::Instance().GetSelectedServer();
    if (!server) return Finish(0);
    ListenTo<&AccountCheck::OnStatus>(listening_, this, LevelEventDefine::SERVER_STATUS_RESPONSE);
    ListenTo<&AccountCheck::OnUnreachable>(listening_, this, LevelEventDefine::SERVER_CHECKIPPORT_FAILED);
    remote_ = Remote::Create(RemoteType::SEVER_STATUS);
    remote_->SetKey(ServerInfoManager::Instance().SelectedGameServer);
    Ref<Remote>(remote_)->ConnectServer(server);
}

void AccountCheck::Update(float elapse) {
    constexpr float timeoutSeconds = 5;
    if (!remote_) return;
    // The temporary Ref keeps the connection alive if an event during its update makes Finish
    // release it. That is also why remote_ is tested again below.
    Ref<Remote>(remote_)->Update(elapse);
    if (remote_ && (waitedSeconds_ += elapse) > timeoutSeconds) Finish(0);
}

void AccountCheck::Stop() {
    listening_.Clear();
    waitedSeconds_ = 0;
    if (const Ref<Remote> remote = std::exchange(remote_, nullptr)) remote->Dispose();
}

void AccountCheck::OnStatus(const ServerStatusResponseArgs& answer) {
    if (remote_ && answer.RemoteKey == remote_->Key()) Finish(answer.Msg->Code);
}

void AccountCheck::OnUnreachable(const EventArg& remote, const EventArg&) {
    if (remote_ && remote.As<Remote>() == remote_.get()) Finish(0);
}

void AccountCheck::Finish(int code) {
    // Cleaned up before the callback runs, so the callback may call Ask again at once.
    Stop();
    if (const auto answer = std::exchange(answer_, {})) answer(code);
}
