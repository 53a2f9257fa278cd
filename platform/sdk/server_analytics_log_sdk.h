#pragma once
#include "platform/sdk/sdk.h"

// Sends each counted event to the game's own analytics server, if the server list contains one.
class ServerAnalyticsLogSDK : public IAnalyticsLogSDK {
public:
    void SetValue(const Text& category, const Text& key) override;

    void SetValue(const Text& category, const Text& key, const Text& value, std::int64_t count) override {
        AddValue(category, key, value, count);
    }

    // Events with values, and AddValue, are only logged.
    void AddValue(const Text& category, const Text& key) override;
    void AddValue(const Text& category, const Text& key, const Text& value, std::int64_t count) override;
};
