#pragma once
#include "core/app/port.h"

// What commands ask of those who aren't built yet.
namespace Ports {
PORT(LobbyAdRewardHelper, GetAdRewardItem, void());   // TODO(signin)
// TODO(offline)
PORT(LocalServerMgr, ResetData, void());   // how often it was started, and failed
PORT(SimulateLobby, StartServer, void());
PORT(SimulateLobby, StopServer, void());   // if it runs
}   // namespace Ports
