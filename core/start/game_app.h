#pragma once
#include "base/game_time.h"
#include "base/interface_notifier_kinds.h"
#include "base/ordered_map.h"
#include "base/timer.h"
#include "core/app/scene_type.h"
#include "core/mono_singleton.h"
#include "core/start/frame_limiter.h"

// How fast the client loads: High outside battles, when a frame may take longer.
enum class LoadPriority { Low = 0, BelowNormal = 1, Normal = 2, High = 4 };

namespace UIEnum {
enum class UserState : std::int32_t;
}

// The entry object of the client. The engine calls it when it is created, on every frame, and when it is
// paused or quit; it starts, updates and ends everything else.
class GameApp : public MonoSingleton<GameApp> {
public:
    // Runs `task` on the main thread, in this frame or the next one, in the order of the calls. While the
    // client is paused, tasks wait. Can be called from any thread. The task must own its data: no Ref and no
    // Callback.
    static void RunOnMainThread(std::function<void()> task);

    // The client's clock and the lobby server's clock; other code reads them as Clocks::Client() and
    // Clocks::Lobby().
    static IGameTime& ClientTime() { return Clocks::Client(); }
    static IGameTime& LobbyTime() { return Clocks::Lobby(); }

    static Ref<ITimer> AddTimer(int expire, const TimePassedDelegate& callback, bool loop = false) {
        return TimerManager::Instance().AddTimer(expire, callback, loop);
    }

    static void RemoveTimer(const Ref<ITimer>& timer) { TimerManager::Instance().RemoveTimer(timer); }

    PauseNotifier Pause;

    std::string AppVersion, ResVersion;     // shown to players on the screens before the login
    bool Ready() const { return ready_; }   // startup has finished
    bool SplashOK() const { return splashOK_; }
    void SetSplashOK() { splashOK_ = true; }
    SceneType LastBattleType() const { return lastBattleType_; }
    void SetLastBattleType(SceneType type) { lastBattleType_ = type; }

    float FPS() const;   // in a replay: the recorded rate
    void SetTargetFrameRate(int rate) { limiter_.SetTarget(rate); }
    int TargetFrameRate() const { return limiter_.Target(); }
    void SetLoadPriority(LoadPriority priority);
    // Renders at the screen's resolution, or at a lower one if full resolution is off in the settings.
    void SetResolution();
    static void SetResolution(int width, int height, bool fullScreen);
    static Vector2 FitResolution(Vector2 screen, bool fullHD);

    void ReLoadGameData();   // called after an update has changed files
    // Ends the program at once, after saving the store. Closing the window quits in the ordinary way.
    [[noreturn]] static void Quit();

    // The client's state for crash reports, in this order.
    static OrderedMap<std::string, std::string> GetCurrentErrorInfo();
    static std::string GetCurrentErrorString();
    static void CheckBattleSingleton();   // logs what the battle's scene lacks

    // A manager of a library above this one that runs as long as the client. Its module adds it in one line;
    // the tables in game_app.cpp say when it starts, updates and ends.
    struct Part {
        std::string_view name;
        std::function<void()> create;
        std::function<void(float seconds)> update;
        std::function<void()> dispose;
        std::function<void(bool paused)> pause;   // called when the client is paused, and when it goes on
    };

    static void AddPart(Part part);

    static void RunFrameSteps();   // each frame of a client that isn't paused; tests call it, too

    void Init() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void EveryFrameLate() override;
    void WhenPaused(bool paused) override;
    void WhenQuitting() override;

private:
    void InitializeGame();
    void OnConnectGameBoxFinished();
    Routine DelayStartGame();
    Routine WaitForTargetFrameRate();
    void SetFPS(float rate);
    void OnGesture(const Gesture& gesture);   // a gesture that no control has handled
    void OnUserStateChanged();

    FrameLimiter limiter_;
    float fps_ = 0;
    Vector2 oriScreen_;
    SceneType lastBattleType_ = SceneType::Root;
    bool ready_ = false, splashOK_ = false;
};
