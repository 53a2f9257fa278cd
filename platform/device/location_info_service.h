#pragma once
#include "base/singleton.h"
#include "platform/device/device_define.h"
#include <optional>

// The player's location, for the list of friends nearby. It only runs while that screen is open.
class LocationInfoService : public TSingleton<LocationInfoService> {
public:
    enum class LocationStatus { Disable, Enable, Pause, OutOfArea };
    static LocationStatus GetLocationStatus();

    void StartService();
    void StopService();
    DeviceDefine::DeviceLocation GetLocationInfo();   // the latest reading
    bool HasLocation() const { return last_.has_value(); }
    bool IsLooking() const { return running_ && !last_; }   // no reading yet

private:
    bool running_ = false;
    std::optional<DeviceDefine::DeviceLocation> last_;
};
