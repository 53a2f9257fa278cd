#pragma once
#include "core/app/universe_parts.h"

// Gives the network accelerator its account when the player goes from the login to the lobby. The account
// belongs to the operator, and is stored in the device's settings as AccelerationUser and AccelerationToken.
class LobbyAuxBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnAuxSetUserToken();
};
