#pragma once
#include "battle/records/record_info.h"
#include "core/app/universe_parts.h"
#include "core/ui/ui_enum.h"
#include "engine/input/gestures.h"

// Fingers and frame rate of the record being played.
class SimulationInput {
public:
    static inline std::vector<FingerData> TouchesData;   // in this frame, in pixels
    static inline std::optional<float> FPS;

    static void Clear() {
        TouchesData.clear();
        FPS = {};
    }
};

// During a replay, recorded fingers take priority over the player's; the player can still use controls that
// they don't touch.
class FGMouseAndTouchInputProvider final : public FingerProvider {
public:
    int MaxSimultaneousFingers() const override;
    bool GetInputState(int finger, Vector2& position) override;
};

// The clock of a replay: advances the record by one frame, or PlayVelocity frames, per frame of the client.
// It waits if this client loads a battle more slowly than the recording one.
class RecordTimeLineBusiness final : public BaseGameBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnUserState(UIEnum::UserState state) { userState_ = state; }
    void NormalPlay(float elapse);
    bool MustWait(int frame) const;
    void OnFastForward_Intelligent();
    UIEnum::UserState userState_{};
    float waitedSeconds_ = 0;   // for this client
};

// Plays the inputs of each frame that the clock reaches.
class RecordPlayBusiness final : public BaseGameBusiness {
    void OnStart() override;
    void OnEnd() override;
    void OnFrame(int frame);
    void RaiseLog();
    FGMouseAndTouchInputProvider fingers_;
};

// Handles requests from the tester's panels.
class SimulationPlayBusiness final : public BaseAppBusiness {
    void OnStart() override;
    void OnRunScenePanel();
    void OnRec();
    void OnStop();

    void OnSelectFilePath(const std::string& folder) {
        RecordInfoManager::Instance().playDirectoryPath = folder;
    }

    void OnFindAssets(const std::function<void(const std::vector<std::string>& folders)>& found);
};

void PlayFrameData(const FrameData& data);   // plays one input as if it had just arrived
