#pragma once
#include "base/event_arg.h"
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"

// What happens when the player loses his login: the lobby kicks him, the platform logs him out, or the server
// refuses a new role. It listens in every scene.
class UserLoginBusiness : public BaseAppBusiness {
public:
    // Why, as the server says it.
    static constexpr const char *CloseServer = "closeServer", *Duplicate = "duplicate",
                                *FrozenUser = "frozenUser", *KickUser = "kickUser",
                                *Invaliduser = "invalid user", *SwitchAccount = "switchAccount",
                                *UserLogout = "userLogout", *Reconnect = "reconnect",
                                *Nowithingivenme = "not login within given time";
    struct KickedInfo {
        std::string code;
        std::string tipMsg;   // what the player reads; empty: the text of the reason
    };

protected:
    void OnStart() override;

private:
    void OnBekickedByServer(const EventArg& info);
    void OnLoginStateChanged(const EventArg& code);
    void OnCreateRoleFailed(const EventArg& code);
    void BeServerKicked(const std::string& reason, const std::string& text);
};
