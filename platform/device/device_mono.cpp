/*
 * Translates messages of the platform into events and values of the client. Call picks a method by
 * its name from `methods`. OnDeviceEvent parses its JSON and then uses `events` or `inputActions`,
 * depending on the message's type. The handlers raise events or set values of Device and
 * NetManager directly, so a new kind of message usually needs just another row in a table.
 */
#include "platform/device/device_mono.h"
#include "core/app/events.h"
#include "core/assets/events.h"
#include "core/events/events.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/start/events.h"
#include "core/ui/events.h"
#include "net/net_manager.h"
#include "platform/device/device.h"
#include "platform/device/events.h"

namespace {
void SetNetState(NetState state) { NetManager::Instance().NetState.SetValue(state); }

constexpr struct {
    std::string_view name;
    // A plain function pointer, so the handlers can't capture anything; they reach their targets
    // through the singletons.
    void (*handle)(const LooseJson& event);
} events[] = {
    {"ScreenOn", [](const LooseJson&) { Device::Instance().ScreenState.SetValue(true); }},
    {"ScreenOff", [](const LooseJson&) { Device::Instance().ScreenState.SetValue(false); }},
    {"HeadsetPlugged",
     [](const LooseJson&) {
         GameLogging::Debug("Headset plugged in");
         Device::Instance().HeadsetPlugState.SetValue(true);
     }},
    {"HeadsetUnPlugged", [](const LooseJson&) { Device::Instance().HeadsetPlugState.SetValue(false); }},
    {"SplashScreenOk", [](const LooseJson&) { Raise(LevelEventDefine::SPLASH_SCREEN_OK); }},
    {"NetworkState",
     [](const LooseJson& e) { Raise(LevelEventDefine::ELE_NET_CHANGE, NetworkState(e.Int("state"))); }},
    {"NetStateNo", [](const LooseJson&) { SetNetState(NetState::NET_NO); }},
    {"NetState2G", [](const LooseJson&) { SetNetState(NetState::NET_2G); }},
    {"NetState3G", [](const LooseJson&) { SetNetState(NetState::NET_3G); }},
    {"NetState4G", [](const LooseJson&) { SetNetState(NetState::NET_4G); }},
    {"NetStateWIFI", [](const LooseJson&) { SetNetState(NetState::NET_WIFI); }},
    {"NetStateUNKNOWN", [](const LooseJson&) { SetNetState(NetState::NET_UNKNOWN); }},
    {"LowMemory", [](const LooseJson&) { DeviceMono::Instance().OnMemoryWarning(); }},
    {"ReceiveRunAppUri",
     [](const LooseJson& e) { Raise(LevelEventDefine::DEVICE_RECEIVE_URI, e.Text("uri")); }},
    {"BatteryChange",
     [](const LooseJson& e) {
         BatteryArgs battery{e.Int("percent"), e.Get<bool>("recharge")};
         // Exceptions of listeners end here in the log, instead of reaching the platform code that
         // delivered the message.
         try {
             Raise(LevelEventDefine::DEVICE_RECEIVE_BATTERY_CHANGE, battery);
         } catch (const std::exception& error) {
             GameLogging::Error("Can't use the battery status: {0}", error.what());
         }
     }},
};

constexpr struct {
    std::string_view name;
    UIInputFieldArgs::InputFieldAction action;
} inputActions[] = {{"end", UIInputFieldArgs::InputFieldAction::Done},
                    {"change", UIInputFieldArgs::InputFieldAction::Change},
                    {"cancel", UIInputFieldArgs::InputFieldAction::Cancel}};

constexpr struct {
    std::string_view name;
    // All rows share this signature, which is why OnMemoryWarning and OnCGFinish take a text that
    // they ignore.
    void (DeviceMono::*call)(const std::string& text);
} methods[] = {{"OnDeviceEvent", &DeviceMono::OnDeviceEvent},
               {"OnMemoryWarning", &DeviceMono::OnMemoryWarning},
               {"OnCGFinish", &DeviceMono::OnCGFinish},
               {"PermissionUpdated", &DeviceMono::PermissionUpdated}};
}   // namespace

void DeviceMono::Call(const std::string& method, const std::string& text) {
    for (const auto& row : methods)
        if (row.name == method) return (this->*row.call)(text);
    // A wrong name is logged and otherwise ignored; nothing is thrown at the caller.
    GameLogging::Error("The device called {0}, which doesn't exist", method);
}

void DeviceMono::OnDeviceEvent(const std::string& json) {
    const auto event = LooseJson::Object(json);
    // Text that isn't a JSON object leaves both strings empty and so ends in the last branch,
    // where it is logged whole. The branches for "event" and "inputfield" can therefore use
    // `event` without testing it.
    const std::string type = event ? event->Text("type") : "", name = event ? event->Text("event") : "";
    if (type == "event") {
        for (const auto& row : events)
            if (row.name == name) return row.handle(*event);
        GameLogging::Error("Unknown event {0} from the device", name);
    } else if (type == "inputfield") {
        // An action without a row, such as "blur", raises nothing and isn't logged.
        for (const auto& row : inputActions)
            if (row.name == name) {
                UIInputFieldArgs input{row.action, event->Text("value")};
                Raise(LevelEventDefine::UI_InputField, input);
            }
    } else {
        GameLogging::Error("Unknown message from the device: {0}", json);
    }
}

// Reached in two ways: by name through Call, and from the "LowMemory" event.
void DeviceMono::OnMemoryWarning(const std::string&) { Raise(LevelEventDefine::DEVICE_MEMORY_WARNING); }
void DeviceMono::OnCGFinish(const std::string&) { Raise(LobbyEvent::LOBBY_LOGIN_CG_FINISH); }

void DeviceMono::PermissionUpdated(const std::string& paramsJson) {
    // Text that isn't a JSON object, such as "granted", is dropped silently.
    if (const auto params = LooseJson::Object(paramsJson))
        Raise(NormalEvent::PERMISSION_UPDATED, params->Int("code"));
}
