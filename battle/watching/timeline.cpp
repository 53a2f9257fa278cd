#include "battle/watching/timeline.h"
#include "battle/watching/events.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/events.h"

void TimelineBusiness::OnStart() {
    Listen<&TimelineBusiness::OnInsStart>(UILogicEventDefine::UILogicEvent_Ins_Start);
    Listen<&TimelineBusiness::OnPause>(WatchEventDefine::Watch_Pause);
}

void TimelineBusiness::OnUpdate(float elapse) {
    constexpr float ONE_FRAME_TIME_PLAY = 0.055f;
    if (!hasStarted_ || isPause_) return;
    time_ += elapse;
    // At most one step per frame of the client, so that delays are caught up with gradually; more if the
    // client's frames are longer than a step.
    for (int left = 1 + int(elapse / ONE_FRAME_TIME_PLAY); left && time_ >= ONE_FRAME_TIME_PLAY; --left) {
        time_ -= ONE_FRAME_TIME_PLAY;
        if (!DefineConfigMgr::SupportPlayLocalBattleServerWatch) Timeline::Instance().Tick();
    }
}
