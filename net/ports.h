#pragma once
#include "core/app/port.h"
#include "core/ui/ui_enum.h"
#include "net/remote_type.h"
#include <functional>
#include <string>

// What the connections ask of windows and of the login, which stand on them or aren't built yet. Texts are
// keys of the language's table.
namespace Ports {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

struct CommonWindows {   // as RegisterNet connects them; tests listen here
    PORT(CommonWindows, ShowPanel, void(const std::string& panel));
    PORT(CommonWindows, HidePanel, void(const std::string& panel));
    PORT(CommonWindows, ShowErrorCodeTip, void(int code));
    PORT(CommonWindows, Alert, void(const std::string& text, UIEnum::WindowsPriority));
    PORT(CommonWindows, Hint, void(const std::string& text, float seconds));
    // Whether to try again; the other answer is to quit.
    PORT(CommonWindows, ConfirmRetry, void(const std::string& text, const std::function<void(bool)>& answer));
    PORT(CommonWindows, IsConfirmShown, bool());
};
struct UserEnterMgr {                                          // in lobby/login
    PORT(UserEnterMgr, OnHandShakeSynAck, void(RemoteType));   // that connection can be used now
    PORT(UserEnterMgr, OnDisabled, void(RemoteType));          // it has ended
    PORT(UserEnterMgr, BackReLogin, void());
    PORT(UserEnterMgr, ReconnectLobby, void());   // connects to it again, and enters it again
};
#undef PORT
}   // namespace Ports
