#pragma once
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"

// Begins the lobby, after the login and after each battle: tidies up what the battle left, opens the first
// screen, and takes the player into a room whose link has started the client.
class LobbyBusiness : public BaseSceneBusiness {
protected:
    void OnStart() override;

private:
    static void TryCloseLocalServer();
    static void ClearInvalidRoom();
    void SetSceneDefaultView();
    static void CheckRoomTargetView();
    void TryOpenShareLink();
};
