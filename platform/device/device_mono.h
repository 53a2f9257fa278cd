#pragma once
#include "base/singleton.h"
#include "core/app/network_state.h"
#include "core/ui/forms/ui_input_field_android.h"
#include <string>

// Sent when the battery changes.
struct BatteryArgs {
    int percent = 0;
    bool isCharging = false;
};

// Receives messages from the device: screen, headset, network, memory, battery, links, the edit line,
// permissions. It turns them into events and into values of Device.
class DeviceMono : public TSingleton<DeviceMono> {
public:
    void Call(const std::string& method, const std::string& text);   // calls a function below by name

    // {"type": "event", "event": "BatteryChange", "percent": 80, "recharge": true}
    // {"type": "inputfield", "event": "change", "value": "the field's new text"}
    void OnDeviceEvent(const std::string& json);
    void OnMemoryWarning(const std::string& = {});
    void OnCGFinish(const std::string& = {});   // the film is over
    void PermissionUpdated(const std::string& paramsJson);

    static std::string EventToJson(const std::string& name) {
        return "{\"type\":\"event\", \"event\":\"" + name + "\"}";
    }
};
