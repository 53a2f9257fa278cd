/*
 * Turns a held button into a voice recording and hands the finished file to a callback. Press
 * starts a short delay and Begin the recording; Release or the length limit stops it, and the
 * SDK's answer in OnResult decides whether send_ is called. One timer serves the delay, the limit
 * and the warning. While isRecording_ is set, a set timer_ means that Release hasn't run yet.
 */
#include "lobby/chat/talk_recorder.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"
#include "engine/input/gestures.h"
#include "lobby/chat/events.h"
#include "lobby/chat/voice_messages.h"
#include "platform/device/device.h"
#include "platform/device/events.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"

using GameUI::Window;
using Permission = DeviceDefine::DevicePermissionType;
using PermissionCode = DeviceDefine::DevicePermissionCode;

TalkRecorder::TalkRecorder(State& state, const char* tooLongKey, const Send& send)
    : state_(state), tooLongKey_(tooLongKey), send_(send) {
    ListenTo<&TalkRecorder::OnPermission>(listening_, this, NormalEvent::PERMISSION_UPDATED);
    ListenTo<&TalkRecorder::OnResult>(listening_, this, LevelEventDefine::SDK_TALK_RECORD_RESULT);
}

template <auto Then> void TalkRecorder::StartTimer(int milliseconds) {
    StopTimer();
    timer_ = TimerManager::Instance().AddTimer(milliseconds, bind<Then>(this));
}

void TalkRecorder::StopTimer() {
    if (timer_) TimerManager::Instance().RemoveTimer(std::exchange(timer_, nullptr));
}

void TalkRecorder::Press() {
    if (!QJFriendTalkMgr::Instance().BInit) return Window::Hint("QJTalk_InitError");
    if (!Device::Instance().CheckPermission(Permission::Voip)) {
        // The flag keeps repeated presses from asking again before the answer. Once the permission
        // is granted, the player has to press again.
        if (!std::exchange(isAskingPermission_, true))
            Device::Instance().RequestPermission(Permission::Voip, PermissionCode::Voip);
        return;
    }
    Raise(QJChatEventDefine::QJFRIEND_PAUSE_GAME_BGM, false);
    AnySDK::Instance().TalkStopVoice();
    isRecording_ = true;
    cancelled_ = false;
    state_.SetValue(QJTalkType::FINGER_DOWN);
    // A tap that ends within the delay removes this timer, so Begin never runs.
    StartTimer<&TalkRecorder::Begin>(delayMs);
}

void TalkRecorder::OnPermission(int code) {
    if (code != int(PermissionCode::Voip) || !std::exchange(isAskingPermission_, false)) return;
    if (!Device::Instance().CheckPermission(Permission::Voip)) Window::Hint("VaApprove_PermissionConfirm");
}

void TalkRecorder::Begin() {
    AnySDK::Instance().TalkStartRecord();
    StartTimer<&TalkRecorder::OnTooLong>(maxLengthMs);
}

void TalkRecorder::OnTooLong() {
    Window::Hint(tooLongKey_);
    state_.SetValue(QJTalkType::TALK_TOO_LONG);
    Release();
}

void TalkRecorder::Drag(const Gesture& gesture) {
    // Without a timer the button was released, and cancelled_ must stay as it was until the result
    // arrives.
    if (!isRecording_ || !timer_) return;
    constexpr float high = 150;   // above the bottom of the screen
    // With a scale of 2, a finger at 400 counts as 200 and cancels; at 280 it counts as 140 and
    // doesn't.
    cancelled_ = gesture.position.y / UIRoot::Instance().Scale() > high;
    state_.SetValue(cancelled_ ? QJTalkType::FINGER_DRAG : QJTalkType::FINGER_DOWN);
}

void TalkRecorder::Release() {
    StopTimer();
    Idle();
    if (!isRecording_) return;
    AnySDK::Instance().TalkStopRecord();
    Raise(QJChatEventDefine::QJFRIEND_PAUSE_GAME_BGM, true);
}

void TalkRecorder::Stop() {
    if (isRecording_ && timer_) Release();
    StopTimer();
    Idle();
    // OnResult now ignores an answer that is still to come, so nothing is sent.
    isRecording_ = false;
}

void TalkRecorder::OnResult(const TalkSDKRecordArgs& result) {
    if (!isRecording_ || result.resultCode == "1") return;   // another recorder's result, or still recording
    isRecording_ = false;
    // Release will return early now that isRecording_ is cleared, so the music has to be turned on
    // here.
    if (timer_) Raise(QJChatEventDefine::QJFRIEND_PAUSE_GAME_BGM, true);   // the finger is still down
    const bool recorded = result.resultCode == "0";
    if (cancelled_) {
        Window::Hint("VaApprove_CancelRecordSucc");
    } else if (result.resultCode == "-1" || (recorded && result.localPath.empty())) {
        if (recorded) GameLogging::Error("A voice recording has no file path");
        Window::Hint("VaApprove_RecordFailRetry");
    } else if (recorded && result.length < minLengthMs) {
        state_.SetValue(QJTalkType::TALK_TOO_SHORT);
        // Returns before the common end, which would remove the warning at once. 999 ms is too
        // short, 1000 ms is sent.
        return StartTimer<&TalkRecorder::Idle>(warningMs);
    } else if (recorded) {
        send_(result.localPath, result.length);
    }
    StopTimer();
    Idle();
}
