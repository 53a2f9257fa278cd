#pragma once
#include "core/app/port.h"

class CoreUtil;

// TODO(select): asked of rooms whose heroes are banned and picked in turns, and of trainings, see core/app/port.h.
namespace Ports {
PORT(LobbyBPHelper, ClearBPData, void());
PORT(LobbyBPHelper, ShowNormalBPPanels, void(CoreUtil&));
PORT(LobbyBPHelper, ShowObserveBPPanels, void(CoreUtil&));
PORT(LobbyBPHelper, HideNoramlBPPanels, void(CoreUtil&));
PORT(TrainingArenaSelectInfoMgr, bTrainSelect, bool());   // heroes are chosen for a training
PORT(TrainingArenaSelectInfoMgr, RuneId, int());          // the rune page of who trains
PORT(TrainingArenaSelectInfoMgr, SelectRune, void(int page));
}   // namespace Ports
