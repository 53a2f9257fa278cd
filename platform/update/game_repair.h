#pragma once
#include <functional>

// While files are being unpacked the client is marked as under repair. A program that was killed meanwhile
// finds the mark at its next start, and begins with a clean slate.
// TODO(platform/device): it is the device's; the mark must be saved at once there, too.
struct GameRepair {
    enum State { None, Repairing, Finish };
    static State RepairState();
    static void SetRepairState(State state);   // lasts from now on

    // Wipes in the background all that was downloaded and updated. `finished` runs on the main thread.
    static void Start(std::function<void()> finished);
    static void RepairAndRestart();
};
