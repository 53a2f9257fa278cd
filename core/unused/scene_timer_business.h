#pragma once
#include "base/game_logging.h"
#include "base/timer.h"
#include "core/app/universe_parts.h"
#include <algorithm>

// Keeps a list of the scene's timers that are to be removed.
class SceneTimerBusiness : public BaseSceneBusiness, public IUpdate {
public:
    void OnUpdate(float) override {}

    bool AddToRemoveList(const Ref<ITimer>& timer) {   // false if null or already in the list
        if (!timer) return false;
        if (std::ranges::find(removed_, timer) != removed_.end()) {
            GameLogging::Warn("A timer was removed twice");
            return false;
        }
        removed_.push_back(timer);
        return true;
    }

private:
    std::vector<Ref<ITimer>> removed_;
};
