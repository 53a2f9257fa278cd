#pragma once
#include "core/app/port.h"
#include "lobby/ports/tasks.h"
#include <string>

// TODO(heroes): asked of those that can be booked before they are sold, see core/app/port.h.
namespace Ports {
PORT(HeroBookingDataMgr, PanelState, PanelActiveState());
PORT(HeroBookingDataMgr, TickState, void());
PORT(ExhibitionDataManager, HasActor, bool(int skinId));   // the skin can be seen in 3D
PORT(LobbyHeroBookingUnit, OnPop, bool(const std::string& panelName));   // as LobbyActivityPopUnit
}   // namespace Ports
