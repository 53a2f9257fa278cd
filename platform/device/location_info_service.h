#pragma once
#include "base/singleton.h"
#include "platform/device/device_define.h"

// Where the player is, for the friends nearby. It runs while their screen is open.
class LocationInfoService : public TSingleton<LocationInfoService> {
public:
    enum class LocationStatus { Disable, Enable, Pause, OutOfArea };
    static LocationStatus GetLocationStatus();

    void StartService();
    void StopService();
    DeviceDefine::DeviceLocation GetLocationInfo();   // the latest reading

private:
    bool running_ = false;
    DeviceDefine::DeviceLocation last_;
};
