#pragma once
#include "base/subscriptions.h"
#include "base/timer.h"
#include "lobby/friends/friend_model.h"

struct Gesture;
struct TalkSDKRecordArgs;

// Records a voice message while the player holds a button. Moving the finger far up before releasing it
// cancels the message.
class TalkRecorder final : public Object {
public:
    using State = TSimpleNotifierEnum<QJTalkType>;   // shown by the screen
    using Send = Callback<void(const std::string& path, std::int64_t milliseconds)>;
    // `tooLongKey`: the hint shown when a message gets too long; what was recorded so far is sent.
    TalkRecorder(State& state, const char* tooLongKey, const Send& send);
    ~TalkRecorder() override { Stop(); }

    void Press();
    void Drag(const Gesture& gesture);
    void Release();
    void Stop();   // sends nothing

private:
    static constexpr int delayMs = 300, maxLengthMs = 30'000, minLengthMs = 1000, warningMs = 1000;
    void Begin();
    void OnTooLong();
    void Idle() { state_.SetValue(QJTalkType::NONE); }
    void OnResult(const TalkSDKRecordArgs& result);
    void OnPermission(int code);
    template <auto Then> void StartTimer(int milliseconds);
    void StopTimer();

    State& state_;
    const char* const tooLongKey_;
    const Send send_;
    Subscriptions listening_;
    Ref<ITimer> timer_;
    bool isRecording_ = false;   // until the result has arrived
    bool cancelled_ = false, isAskingPermission_ = false;
};
