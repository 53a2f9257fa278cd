#pragma once
#include "platform/sdk/sdk.h"

// Tells the game's own analytics server of each event that is counted, if the server list has one.
class ServerAnalyticsLogSDK : public IAnalyticsLogSDK {
public:
    void SetValue(const Text& category, const Text& key) override;
    void SetValue(const Text& category, const Text& key, const Text& value, std::int64_t count) override {
        AddValue(category, key, value, count);
    }
    // Values and the like stay in the log.
    void AddValue(const Text& category, const Text& key) override;
    void AddValue(const Text& category, const Text& key, const Text& value, std::int64_t count) override;
};
