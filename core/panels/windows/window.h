#pragma once
#include "base/callback.h"
#include "core/panels/windows/window_structs.h"

// The one way to talk to the player. Texts are keys, or what is shown as it stands.
//
//     Window::Hint("Tip.WaitDo");
//     Window::Alert("Room.TimeOut", {.priority = UIEnum::WindowsPriority::Disconnect});
//     Window::Confirm("Friend.Delete", {.okCallback = bind<&FriendPanel::OnDelete>(this)});
//
// Alerts and questions wait for one another in the queue of CommonWindowMgr; all others are shown at once.
namespace GameUI {
struct Window {
    static void Alert(const std::string& msg, const WindowOptions& options = {});     // OK
    static void Confirm(const std::string& msg, const WindowOptions& options = {});   // OK and cancel
    // OK and cancel, and a button to close it, which is neither: options.closeCallback.
    static void ConfirmClose(const std::string& msg, const WindowOptions& options = {});
    // OK and cancel, with the time that is left in the text: options.timeoutCallback.
    static void ConfirmHint(const std::string& msg, const WindowOptions& options = {});
    static void CloseAlert();   // the one on the screen, and all that wait; nobody is called
    static void CloseConfirm() { CloseAlert(); }
    static void CloseConfirmHint() { CloseAlert(); }

    // A smaller question beside the queue. While one is shown, others are dropped.
    static void SmallConfirm(const std::string& msg, const WindowOptions& options = {});
    static void Prompt(const WindowPromptParameter& parameter);   // asks for a line of text
    static void ClosePrompt();
    static void Hint(const std::string& msg, float time = 2, const Answer<>& timeCallBack = {});

    static void GetItemHint(const ItemWindowStruct& items);   // what the player has got
    static void CloseGetItem();
    static void GetHeroHint(int heroId, const Answer<>& callBack = {}, int heroCount = 0);
    static void GetHeroSkinHint(int skinId, const Answer<>& callBack = {}, int heroCount = 0);
    static void GetRankDataHint(int heroId, int rankLevel);
    static void CloseGetHero();

    // For tests: answers alerts and questions, and reads hints, which then aren't shown.
    static inline std::function<void(const WindowConfirmStruct& asked)> player;
    static inline std::function<void(const std::string& hint)> reader;

    static void CloseAllTipPanel();           // before another scene; hints and the small question stay
    static void ShowErrorCodeTip(int code);   // of a server
};

// Talks to the player in the scenes before the login.
struct StartSourcesWindow {
    static void Alert(const std::string& msg, const WindowOptions& options = {});
    static void Confirm(const std::string& msg, const WindowOptions& options = {});
};

// Panels by name, on the page that the player sees.
struct UIHelper {
    static void ShowPanel(const std::string& panelName, const Intent& param = {});
    static void HidePanel(const std::string& panelName);
    // Goes to a screen step by step, as a row of the table of jumps says.
    static void UISkip(int skipId);
};
}   // namespace GameUI

// Whether an answer tells of an error, which the player then sees: in a window, or by Refused() in a hint.
inline bool Failed(int code) {
    if (code != 0) GameUI::Window::ShowErrorCodeTip(code);
    return code != 0;
}
inline bool Refused(int code) {
    if (code != 0) GameUI::Window::Hint(std::to_string(code));
    return code != 0;
}
