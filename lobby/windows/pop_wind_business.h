#pragma once
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"

class EventArg;

// After the login the lobby opens some windows by itself, one after the other: the weekly sign-in, news,
// activities. It waits until the data have come that they ask for, and a little longer. Each window's feature
// decides whether it has something to show.
class PopWindBusiness final : public BaseAppBusiness {
    void OnStart() override;
    void OnEnd() override;
    void ConstructModule();   // all windows wait for the data of a login

    void OnActive();   // some data have come
    void OnStartDelayOver();
    void OnReadyPopEventListener();   // the player sees the lobby's main screen, or has closed a window
    void ClearPop() { registerUnit_ = 0; }

    int registerUnit_ = 0;   // windows that haven't been offered yet: that many from the start of the table
    int value_ = 0;          // data that are still to come
    bool active_ = false, inTimer_ = false;
};

// Opens in the lobby the windows of which PopWindBusiness tells.
class PopWindShowBusiness final : public BaseSceneBusiness {
public:
    static inline bool IsLobbyMainNew = false;   // its main screen was free when that was last asked for
    // Nothing stands on it. A page that opens closes the windows of the last one, with all that he has typed
    // there.
    static bool IsMainScreenFree();

private:
    void OnStart() override;
    void ShowPanel(const EventArg& panelName);
    void IsLobbyMainNewShow();
};
