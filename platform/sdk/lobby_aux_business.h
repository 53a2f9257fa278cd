#pragma once
#include "core/app/universe_parts.h"

// Tells the accelerator for whom it works, once the player goes to the lobby. The account is the operator's:
// in the settings that the device keeps, as AccelerationUser and AccelerationToken.
class LobbyAuxBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnAuxSetUserToken();
};
