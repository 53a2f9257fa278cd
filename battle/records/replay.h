#pragma once
#include "battle/records/record_info.h"
#include "core/app/universe_parts.h"
#include "core/ui/ui_enum.h"
#include "engine/input/gestures.h"

// The fingers and the frame rate of the record that is played.
class SimulationInput {
public:
    static inline std::vector<FingerData> TouchesData;   // of this frame, in pixels
    static inline std::optional<float> FPS;
    static void Clear() {
        TouchesData.clear();
        FPS = {};
    }
};

// While a record is played, its fingers come before those of the player: he still reaches what they leave
// alone.
class FGMouseAndTouchInputProvider final : public FingerProvider {
public:
    int MaxSimultaneousFingers() const override;
    bool GetInputState(int finger, Vector2& position) override;
};

// The clock of a replay: with each frame of the client, the record goes on by one, or by as many as
// PlayVelocity says. It waits for a client that loads its battle more slowly than the one that recorded.
class RecordTimeLineBusiness final : public BaseGameBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnUserState(UIEnum::UserState state, UIEnum::UserState) { userState_ = state; }
    void NormalPlay(float elapse);
    bool Waits(int frame) const;
    void OnFastForward_Intelligent();
    UIEnum::UserState userState_{};
    float waited_ = 0;   // for this client, in seconds
};

// Plays each frame that the clock comes to: what came then comes again.
class RecordPlayBusiness final : public BaseGameBusiness {
    void OnStart() override;
    void OnEnd() override;
    void OnFrame(int frame, int);
    void RaiseLog();
    FGMouseAndTouchInputProvider fingers_;
};

// What the tester's panels ask for.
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

void PlayFrameData(const FrameData& data);   // one input, as if it came now
