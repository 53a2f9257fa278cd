#include "app/modules.h"
#include "core/app/ports.h"
#include "core/app/scene_businesses.h"

void RegisterModules() {
    RegisterFrameClasses();
    // A desktop's window keeps the size that the player gave it, and there are always two bones for a vertex.
    Ports::Screen::SetResolution = [](int, int, bool) {};
    Ports::Screen::SetBonesPerVertex = [](int) {};
}
