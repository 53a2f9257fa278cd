#pragma once
#include "base/subscriptions.h"
#include "base/timer.h"
#include "lobby/friends/friend_model.h"

struct Gesture;
struct TalkSDKRecordArgs;

// Records what the player says while he holds a button. Who lifts the finger high above it means none of
// that.
class TalkRecorder final : public Object {
public:
    using State = TSimpleNotifierEnum<QJTalkType>;   // for the screen
    using Send = Callback<void(const std::string& path, std::int64_t milliseconds)>;
    // The key is what the player reads when he has talked too long; what he said so far is sent.
    TalkRecorder(State& state, const char* tooLongKey, const Send& send);
    ~TalkRecorder() override { Stop(); }

    void Press();
    void Drag(const Gesture& gesture);
    void Release();
    void Stop();   // nothing is sent

private:
    static constexpr int delay = 300, longest = 30'000, shortest = 1000, warning = 1000;   // milliseconds
    void Begin();
    void OnTooLong();
    void Idle() { state_.SetValue(QJTalkType::NONE); }
    void OnResult(const TalkSDKRecordArgs& result);
    void OnPermission(int code);
    template <auto Then> void After(int milliseconds);
    void Forget();   // what would have come after a while

    State& state_;
    const char* const tooLongKey_;
    const Send send_;
    Subscriptions listening_;
    Ref<ITimer> timer_;
    bool recording_ = false;   // until its result has come
    bool cancelled_ = false, asking_ = false;
};
