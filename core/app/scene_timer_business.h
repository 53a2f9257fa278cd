#pragma once
#include "base/better_list.h"
#include "base/game_logging.h"
#include "base/timer.h"
#include "core/app/universe_parts.h"

// Notes which timers of a scene are to go.
class SceneTimerBusiness : public BaseSceneBusiness, public IUpdate {
public:
    void OnUpdate(float) override {}
    bool AddToRemoveList(const Ref<ITimer>& timer) {   // false: none, or noted already
        if (timer == nullptr) return false;
        if (m_removeLst.Contains(timer)) {
            GameLogging::Warn("A timer is removed twice");
            return false;
        }
        m_removeLst.Add(timer);
        return true;
    }

private:
    TBetterList<Ref<ITimer>> m_removeLst;
};
