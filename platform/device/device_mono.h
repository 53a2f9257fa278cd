#pragma once
#include "base/singleton.h"
#include "core/app/network_state.h"
#include "core/ui/forms/ui_input_field_android.h"
#include <string>

// What the device says changed.
struct BatteryArgs {
    int percent = 0;
    bool recharge = false;
};

// Hears from the device: screen, headset, network, memory, battery, links, the edit line, permissions. It
// turns all of it into events and into values of Device.
class DeviceMono : public TSingleton<DeviceMono> {
public:
    void Call(const std::string& method, const std::string& text);   // any of the below by its name

    // {"type": "event", "event": "BatteryChange", "percent": 80, "recharge": true}
    // {"type": "inputfield", "event": "change", "value": "what stands there now"}
    void OnDeviceEvent(const std::string& json);
    void OnMemoryWarning(const std::string& = {});
    void OnCGFinish(const std::string& = {});   // the film is over
    void PermissionUpdated(const std::string& paramsJson);

    static std::string EventToJson(const std::string& name) {
        return "{\"type\":\"event\", \"event\":\"" + name + "\"}";
    }
};
