#pragma once
#include "core/app/universe_parts.h"

// After the login, the lobby opens some windows by itself, one after the other: the weekly sign-in, news,
// activities. It waits until the data they need has arrived, and a little longer. Each window's feature
// decides whether it has something to show.
class PopWindBusiness final : public BaseAppBusiness {
    void OnStart() override;
    void OnEnd() override;
    void ConstructModule();   // all windows wait for a login's data

    void OnActive();   // some data has arrived
    void OnStartDelayOver();
    void OnReadyPopEventListener();   // the lobby's main screen is visible, or a window has closed
    void ClearPop() { windowsLeft_ = 0; }

    int windowsLeft_ = 0;   // not offered yet: the first ones of the table
    int missingResponses_ = 0;
    bool active_ = false, inTimer_ = false;
};

// Opens the windows that PopWindBusiness requests, in the lobby.
class PopWindShowBusiness final : public BaseSceneBusiness {
public:
    static inline bool IsLobbyMainNew = false;   // whether its main screen was free when last checked
    // Whether nothing covers the main screen. A newly opened page would close the windows of the last one,
    // with everything the player has typed there.
    static bool IsMainScreenFree();

private:
    void OnStart() override;
    void OnPanelRequest(const std::string& name);
    void CheckMainScreen();
};
