#pragma once
#include "base/event_arg.h"
#include "core/app/universe_parts.h"

// Handles the loss of the login: the lobby kicks the player, the platform logs them out, or the server
// refuses a new role. Runs in every scene.
class UserLoginBusiness : public BaseAppBusiness, public IUpdate {
public:
    // The reason, as sent by the server.
    static constexpr const char* CloseServer = "closeServer";
    static constexpr const char* Duplicate = "duplicate";
    static constexpr const char* FrozenUser = "frozenUser";
    static constexpr const char* KickUser = "kickUser";
    static constexpr const char* Invaliduser = "invalid user";
    static constexpr const char* SwitchAccount = "switchAccount";
    static constexpr const char* UserLogout = "userLogout";
    static constexpr const char* Reconnect = "reconnect";
    static constexpr const char* Nowithingivenme = "not login within given time";

    struct KickedInfo {
        std::string code;
        std::string tipMsg;   // shown to the player; empty: the default text for the reason
    };

protected:
    void OnStart() override;

private:
    void OnUpdate(float) override;
    void OnEntered() { hasExpired_ = false; }
    void OnBekickedByServer(const KickedInfo& info);
    void OnLoginStateChanged(const std::string& code);
    void OnCreateRoleFailed(const EventArg& code);
    void BeServerKicked(const std::string& reason, const std::string& text);
    // The login has expired during a battle on this device. The battle goes on, as it needs no lobby.
    bool hasExpired_ = false;
};
