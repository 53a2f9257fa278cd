#pragma once
#include "battle/records/record_info.h"
#include "battle/records/record_writer.h"
#include "core/app/universe_parts.h"
#include "core/ui/ui_enum.h"
#include "engine/input/gestures.h"
#include <deque>
#include <set>

// Records all inputs sent with RECORD_REC_FRAMEDATA: numbers them and packs those of each frame together.
class RecordRecBusiness final : public BaseGameBusiness, public IUpdate {
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float) override { hasHeartbeat_ = false; }

    void OnFrameData(FrameData data);
    void OnFingers(std::span<const GestureRecognizer::Finger> fingers);
    void OnKeyTap(const Vector2& place);
    void OnUserState(UIEnum::UserState state);
    void PushPackage();

    std::unique_ptr<RecordWriter> writer_;
    RecordFramePackageData package_;
    int inputCount_ = 0;          // in this run
    bool hasHeartbeat_ = false;   // already recorded in this frame; one is enough
    std::set<int> pressedFingers_;
    // Buttons pressed by keys; each is recorded as a tap in the following frames.
    std::deque<Vector2> keyTaps_;
    bool isTapping_ = false;
};
