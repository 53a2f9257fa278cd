#pragma once
#include "core/app/universe_parts.h"

// Starts the lobby, after the login and after each battle: cleans up after the battle, opens the first
// screen, and takes the player into a room if its link has started the client.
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
