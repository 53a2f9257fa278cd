#pragma once
#include "base/notifier.h"
#include "core/app/port.h"

// TODO(settings): asked of them, see core/app/port.h.
namespace Ports {
PORT(GlobalSDKDataMgr, GW_Status, TSimpleNotifier<int>*());
}   // namespace Ports
