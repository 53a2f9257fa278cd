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
    if (time_ < ONE_FRAME_TIME_PLAY) return;
    time_ -= ONE_FRAME_TIME_PLAY;   // what is left over is made up for in later frames
    if (!DefineConfigMgr::SupportPlayLocalBattleServerWatch) Timeline::Instance().Tick();
}
