#pragma once
#include "core/app/universe_parts.h"

struct ObserverNpInfoArgs;

// Shows the nameplate of another player whose head was tapped, wherever that was.
class ObserverNpBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnObserverNpInfoRequest(const std::string& uid);
    void OnObserverNpInfoResponse(const ObserverNpInfoArgs& player);
};
