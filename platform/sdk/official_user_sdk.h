#pragma once
#include "platform/sdk/sdk.h"

// Accounts on a desktop, where no SDK knows the player: they type name and password on the client's own
// account panel. Both are stored for the next start, the password as a SecretText. The password is also the
// session id.
class OfficialUserSDK : public IUserSDK {
public:
    void SetURL(const Text&) override {}
    void Login() override;
    void SwitchLogin() override { Login(); }
    void Logout() override;
    bool IsLogin() override;
    MaybeText GetSid() override;
    void SaveSid(const Text& sid) override;
    MaybeText GetUid() override;
    void SaveUid(const Text& uid) override;

private:
    Text unstoredPassword_;   // until it is stored, or if the device can't store it safely
};
