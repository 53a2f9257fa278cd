/*
 * Wraps the device's location service, tracking whether it runs and keeping the last reading.
 */
#include "platform/device/location_info_service.h"
#include "platform/device/device.h"

LocationInfoService::LocationStatus LocationInfoService::GetLocationStatus() {
    return LocationStatus(Device::Instance().GetLocationStatus());
}

void LocationInfoService::StartService() {
    // A start that the device refuses leaves running_ false, so the next call tries again.
    if (!running_) running_ = Device::Instance().StartLocationService();
}

void LocationInfoService::StopService() {
    if (std::exchange(running_, false)) Device::Instance().StopLocationService();
}

DeviceDefine::DeviceLocation LocationInfoService::GetLocationInfo() {
    // An empty answer keeps the earlier reading, even after StopService().
    if (const auto location = Device::Instance().GetLocation()) last_ = location;
    return last_.value_or(DeviceDefine::DeviceLocation());
}
