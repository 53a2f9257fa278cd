#pragma once
#include "base/callback.h"
#include "base/subscriptions.h"
#include "net/remote.h"

// Checks the SDK's current account with the selected game server, which answers as part of its status
// (server_info_business.h), long before the player starts.
class AccountCheck : public Object {
public:
    ~AccountCheck() override { Stop(); }
    // The answer is also 0 if the server can't be reached: then the login will show what is wrong.
    void Ask(const Callback<void(int)>& answer);
    void Update(float elapse);   // each frame
    bool IsAsking() const { return bool(remote_); }
    void Stop();

private:
    void OnStatus(const struct ServerStatusResponseArgs& answer);
    void OnUnreachable(const EventArg& remote, const EventArg&);
    void Finish(int code);

    Ref<Remote> remote_;
    Callback<void(int)> answer_;
    float waitedSeconds_ = 0;
    Subscriptions listening_;
};
