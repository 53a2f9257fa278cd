#pragma once
#include "base/callback.h"
#include "base/subscriptions.h"
#include "net/remote.h"

// Asks the chosen game server whether it knows the account that the SDK has now: it says so when it tells how
// it does (server_info_business.h), long before the player starts.
class AccountCheck : public Object {
public:
    ~AccountCheck() override { Stop(); }
    // The answer is 0 also when nobody can be asked: then the login will tell.
    void Ask(const Callback<void(int)>& answer);
    void Update(float elapse);   // each frame
    bool Asks() const { return bool(remote_); }
    void Stop();

private:
    void OnStatus(const EventArg&, const EventArg& status);
    void OnUnreachable(const EventArg& remote, const EventArg&);
    void Finish(int code);

    Ref<Remote> remote_;
    Callback<void(int)> answer_;
    float waited_ = 0;   // seconds
    Subscriptions listening_;
};
