#pragma once
#include "core/app/port.h"

// TODO(heroes): asked of the sets in which heroes stand in 3D, see core/app/port.h.
namespace Ports {
PORT(ExhibitionDataManager, HasActor, bool(int skinId));   // the skin can be seen in 3D
}   // namespace Ports
