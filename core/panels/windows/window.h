#pragma once
#include "base/callback.h"
#include "core/panels/windows/window_structs.h"

// All messages and questions to the player go through this class. Texts are keys, or plain text.
//
//     Window::Hint("Tip.WaitDo");
//     Window::Alert("Room.TimeOut", {.priority = UIEnum::WindowsPriority::Disconnect});
//     Window::Confirm("Friend.Delete", {.okCallback = bind<&FriendPanel::OnDelete>(this)});
//
// Alerts and questions wait for each other in the queue of CommonWindowMgr; everything else is shown at once.
namespace GameUI {
struct Window {
    static void Alert(const std::string& msg, const WindowOptions& options = {});     // OK
    static void Confirm(const std::string& msg, const WindowOptions& options = {});   // OK and cancel
    // OK and cancel, and a close button, which calls options.closeCallback instead.
    static void ConfirmClose(const std::string& msg, const WindowOptions& options = {});
    // OK and cancel, with the remaining time in the text. Calls options.timeoutCallback when it is over.
    static void ConfirmHint(const std::string& msg, const WindowOptions& options = {});
    static void CloseAlert();   // the visible one and all that wait, without callbacks
    static void CloseConfirm() { CloseAlert(); }
    static void CloseConfirmHint() { CloseAlert(); }

    // A smaller question outside the queue. While one is shown, further ones are dropped.
    static void SmallConfirm(const std::string& msg, const WindowOptions& options = {});
    static void Prompt(const WindowPromptParameter& parameter);   // asks for a line of text
    static void ClosePrompt();
    static void Hint(const std::string& msg, float time = 2, const Answer<>& timeCallBack = {});

    static void GetItemHint(const ItemWindowStruct& items);   // shows what the player has received
    static void CloseGetItem();
    static void GetHeroHint(int heroId, const Answer<>& callBack = {}, int heroCount = 0);
    static void GetHeroSkinHint(int skinId, const Answer<>& callBack = {}, int heroCount = 0);
    static void GetRankDataHint(int heroId, int rankLevel);
    static void CloseGetHero();

    // For tests: answer alerts and questions, and read hints, which then aren't shown.
    static inline std::function<void(const WindowConfirmStruct& question)> player;
    static inline std::function<void(const std::string& hint)> reader;

    static void CloseAllTipPanel();   // before a scene switch; hints and the small question stay
    // An error code from a server; in a hint if it has a star in protocol/messages/answer_codes.ids.
    static void ShowErrorCodeTip(int code);
};

// Shows messages and questions in the scenes before the login.
struct StartSourcesWindow {
    static void Alert(const std::string& msg, const WindowOptions& options = {});
    static void Confirm(const std::string& msg, const WindowOptions& options = {});
};

// Shows and hides panels by name on the page that the player sees.
struct UIHelper {
    static void ShowPanel(const std::string& panelName, const Intent& param = {});
    static void HidePanel(const std::string& panelName);
    // Opens a screen step by step, as defined by a row of the table of jumps.
    static void UISkip(int skipId);
};
}   // namespace GameUI

// Show the text of a response's code to the player if it is an error, and return whether it is. Where nothing
// else depends on that, use Tip() or Hint() in the response's receiver instead (net/receivers.h).
inline bool ShowIfRefused(int code) {   // in a window, or only in a hint if the code has a star
    if (code != 0) GameUI::Window::ShowErrorCodeTip(code);
    return code != 0;
}

inline bool HintIfRefused(int code) {   // in a hint
    if (code != 0) GameUI::Window::Hint(std::to_string(code));
    return code != 0;
}
