#pragma once
#include "core/app/port.h"
#include <string>

// A port to the pictures that introduce what is new.
namespace Ports {
PORT(LobbyIntroducePopUnit, OnPop, bool(const std::string& panelName));   // see LobbyActivityPopUnit
}   // namespace Ports
