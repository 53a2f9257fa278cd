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
    if (!start_ || isPause_) return;
    time_ += elapse;
    // One for each picture, and what is left over is made up for later; more where pictures are slower than
    // that.
    for (int left = 1 + int(elapse / ONE_FRAME_TIME_PLAY); left && time_ >= ONE_FRAME_TIME_PLAY; --left) {
        time_ -= ONE_FRAME_TIME_PLAY;
        if (!DefineConfigMgr::SupportPlayLocalBattleServerWatch) Timeline::Instance().Tick();
    }
}
