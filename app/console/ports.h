#pragma once
#include "core/app/port.h"

namespace Ports {
PORT(LobbyAdRewardHelper, GetAdRewardItem, void());   // TODO(signin): claims it
}   // namespace Ports
