#pragma once
#include "base/game_time.h"
#include "base/interface_notifier_kinds.h"
#include "base/ordered_map.h"
#include "base/timer.h"
#include "core/app/scene_type.h"
#include "core/mono_singleton.h"
#include "core/start/frame_limiter.h"

// How much the client hurries with loading: High outside of battles, when a frame may take longer.
enum class LoadPriority { Low = 0, BelowNormal = 1, Normal = 2, High = 4 };

namespace UIEnum {
enum class UserState : std::int32_t;
}

// The one entry object of the client. The engine calls it when it is created, on every frame, and at pause
// and quit; everything else is started, stepped and ended from here.
class GameApp : public MonoSingleton<GameApp> {
public:
    // Runs `task` on the main thread, in this frame or the next one, in the order of the calls. Any thread
    // may call. A task takes its data with it: no Ref and no Callback.
    static void RunOnMainThread(std::function<void()> task);

    // The client's clock, and that of the lobby's server, in milliseconds.
    static IGameTime& ClientTime() { return Clocks::Client(); }
    static IGameTime& LobbyTime() { return Clocks::Lobby(); }
    static Ref<ITimer> AddTimer(int expire, const TimePassedDelegate& callback, bool loop = false) {
        return TimerManager::Instance().AddTimer(expire, callback, loop);
    }
    static void RemoveTimer(const Ref<ITimer>& timer) { TimerManager::Instance().RemoveTimer(timer); }

    PauseNotifier Pause;

    std::string AppVersion, ResVersion;     // as players see them, on the screens before the login
    bool Ready() const { return ready_; }   // its start came to its end
    bool SplashOK() const { return splashOK_; }
    void SetSplashOK() { splashOK_ = true; }
    SceneType LastBattleType() const { return lastBattleType_; }
    void SetLastBattleType(SceneType type) { lastBattleType_ = type; }

    float FPS() const;   // of a replay: as it was recorded
    void SetTargetFrameRate(int rate) { limiter_.SetTarget(rate); }
    int TargetFrameRate() const { return limiter_.Target(); }
    void SetLoadPriority(LoadPriority priority);
    // Draws as large as the screen is, or smaller when the player doesn't want full resolution.
    void SetResolution();
    static void SetResolution(int width, int height, bool fullScreen);
    static Vector2 FitResolution(Vector2 screen, bool fullHD);

    void ReLoadGameData();   // after an update of the files
    // Ends the program at once, with what was stored safe. Closing the window quits in the ordinary way.
    [[noreturn]] static void Quit();

    // What a crash report tells of the client's state, in this order.
    static OrderedMap<std::string, std::string> GetCurrentErrorInfo();
    static std::string GetCurrentErrorString();
    static void CheckBattleSingleton();   // tells in the log which of a battle's drawers is missing

    // The parts of a frame, in their order. An error in one is logged, and the others go on.
    struct Step {
        const char* name;
        void (*run)();
    };
    static std::span<const Step> FrameSteps();

    void Init() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void EveryFrameLate() override;
    void WhenPaused(bool paused) override;
    void WhenQuitting() override;

private:
    void InitializeGame();
    void OnConnectGameBoxFinished(bool, int);
    Routine DelayStartGame();
    Routine WaitForTargetFrameRate();
    void SetFPS(float rate);
    void OnGesture(const Gesture& gesture);   // that no control took
    void OnUserStateChanged(UIEnum::UserState, UIEnum::UserState);

    FrameLimiter limiter_;
    float fps_ = 0;
    Vector2 oriScreen_;
    SceneType lastBattleType_ = SceneType::Root;
    bool ready_ = false, splashOK_ = false;
};
