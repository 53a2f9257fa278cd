#pragma once

// Events by which the device is heard, besides those of core/app/events.h.
// TODO(ui): take them from the table of all events.
struct DeviceEvents {
    // Of GameEventManager.
    static constexpr int ELE_NET_CHANGE = 1131, DEVICE_RECEIVE_BATTERY_CHANGE = 1711, UI_InputField = 1901;
    // Of UIEventManager.
    static constexpr int PERMISSION_UPDATED = 1051, BACK_EVENT = 1052, LOBBY_LOGIN_CG_FINISH = 100720;
};
