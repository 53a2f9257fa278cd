/*
 * Passes the device's plug state on to the sound engine and posts the matching sound event, both
 * when the state changes and when the game resumes from a pause.
 */
#include "platform/device/headset_business.h"
#include "core/sound/wwise_controller.h"
#include "platform/device/device.h"

void HeadsetBusiness::OnStart() {
    Device::Instance().HeadsetPlugState.AddListener(
        whileRunning.bind<&HeadsetBusiness::OnPlugStateChange>(this));
    GameApp::Instance().Pause.AddListener(whileRunning.listener(this));
}

void HeadsetBusiness::OnPlugStateChange(bool plugged) {
    WwiseController::Instance().HeadsetPlugState.SetValue(plugged);
    WwiseHelper::PostSystemSoundEvent(plugged ? "audio_control_headset_plug"
                                              : "audio_control_headset_unplug");
}

void HeadsetBusiness::OnPauseChange(bool isPaused, bool wasPaused) {
    // Only the step from paused to running counts. The sound event is posted again even if the
    // plug state is still the same.
    if (!isPaused && wasPaused) OnPlugStateChange(Device::Instance().HeadsetPlugState.Value());
}
