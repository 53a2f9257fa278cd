#pragma once
#include "core/app/universe_parts.h"

struct ObserverNpInfoArgs;

// Shows the nameplate of a player whose portrait was tapped on any screen.
class ObserverNpBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnObserverNpInfoRequest(const std::string& uid);
    void OnObserverNpInfoResponse(const ObserverNpInfoArgs& player);
    std::string wantedPhotos_;   // of this player, only the photos have been requested; mostly empty
};
