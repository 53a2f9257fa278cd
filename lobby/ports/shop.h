#pragma once
#include "core/app/port.h"
#include <string>

// TODO(shop): asked of its voices, see core/app/port.h.
namespace Ports {
struct VoiceItemData {
    std::string Name, IconPath, Description;
};
PORT(VoiceItemDataMgr, GetVoiceItemData, const VoiceItemData*(int id, int kind));
}   // namespace Ports
