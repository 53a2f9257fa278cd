#pragma once
#include "battle/records/record_info.h"
#include "battle/records/record_writer.h"
#include "core/app/universe_parts.h"
#include "core/ui/ui_enum.h"
#include "engine/input/gestures.h"
#include <deque>
#include <set>

// Files everything that RECORD_REC_FRAMEDATA brings: numbered, and in a package with what else came in its
// frame.
class RecordRecBusiness final : public BaseGameBusiness, public IUpdate {
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float) override { heartbeat_ = false; }

    void RecFramedata(const EventArg& input);
    void OnFingers(std::span<const GestureRecognizer::Finger> fingers);
    void OnKeyTap(const Vector2& place);
    void OnUserState(UIEnum::UserState state, UIEnum::UserState);
    void PushPackage();   // that is being filled

    std::unique_ptr<RecordWriter> writer_;
    RecordFramePackageData package_;
    int recNum_ = 0;           // inputs of this run
    bool heartbeat_ = false;   // one came in this frame: that is enough
    std::set<int> followed_;   // fingers, from their first touch on
    // Buttons that keys have pressed: the record has a tap on each, in the frames that follow.
    std::deque<Vector2> keyTaps_;
    bool tapping_ = false;
};
