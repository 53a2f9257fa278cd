#pragma once
#include "core/app/port.h"

// TODO(select): asked of trainings, see core/app/port.h.
namespace Ports {
PORT(TrainingArenaSelectInfoMgr, bTrainSelect, bool());   // heroes are chosen for a training
PORT(TrainingArenaSelectInfoMgr, RuneId, int());          // the rune page of who trains
PORT(TrainingArenaSelectInfoMgr, SelectRune, void(int page));
}   // namespace Ports
