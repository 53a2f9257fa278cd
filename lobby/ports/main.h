#pragma once
#include "core/app/port.h"
#include <string>

// Asked of the pictures that introduce what is new.
namespace Ports {
PORT(LobbyIntroducePopUnit, OnPop, bool(const std::string& panelName));   // as LobbyActivityPopUnit
}   // namespace Ports
