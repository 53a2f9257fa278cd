#pragma once
#include "core/app/port.h"
#include <string>

// TODO(main): asked of the pictures that introduce what is new, see core/app/port.h.
namespace Ports {
PORT(LobbyIntroducePopUnit, OnPop, bool(const std::string& panelName));   // as LobbyActivityPopUnit
}   // namespace Ports
