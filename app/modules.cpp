#include "app/modules.h"
#include "core/app/ports.h"
#include "core/app/scene_businesses.h"
#include "core/settings/settings_module.h"
#include "platform/device/device_module.h"

void RegisterModules() {
    RegisterFrameClasses();
    RegisterSettings();
    RegisterDevice();
    // A desktop's window keeps the size that the player gave it, and there are always two bones for a vertex.
    Ports::Screen::SetResolution = [](int, int, bool) {};
    static int bonesPerVertex = 2;   // what was asked for
    Ports::Screen::SetBonesPerVertex = [](int bones) { bonesPerVertex = bones; };
    Ports::Screen::BonesPerVertex = [] { return bonesPerVertex; };
}
