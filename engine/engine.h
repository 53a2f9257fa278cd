#pragma once
#include "base/multicast.h"
#include "engine/input/input.h"
#include "engine/routine.h"
#include "engine/scenes.h"
#include "engine/web/web.h"
#include <unordered_map>

// Runs the objects of the scene, frame by frame. There is one engine at a time: a program creates it first
// and destroys it last, a test has its own and steps it by hand.
//
// A frame: input, starts and updates, late updates, BeforeDraw, drawing, routines that wait for the frame's
// end, and freeing the memory of destroyed objects.
class Engine {
public:
    Engine();
    ~Engine();
    Engine(const Engine&) = delete;
    static Engine& Get();

    void Frame(float seconds);
    void Pause(bool paused);
    void Quit();   // notifies all components once; the program must leave its loop when Quitting()
    bool Quitting() const { return quitting_; }

    SceneObject& Root() { return *root_; }
    template <class T> T* Find() { return root_->GetBelow<T>(); }   // any component of that class
    ::Input& Input() { return input_; }
    ::Web& Web() { return web_; }
    RoutineRunner& Routines() { return routines_; }
    ::Scenes& Scenes() { return scenes_; }

    // The current frame's duration and the time since the start, in seconds: game time, which TimeScale()
    // slows or stops, and real time.
    float DeltaTime() const { return delta_ * timeScale_; }
    float RealDeltaTime() const { return delta_; }
    double GameTime() const { return gameTime_; }
    double RealTime() const { return realTime_; }
    Vector2 ScreenSize() const { return screen_; }   // in pixels
    void SetScreenSize(Vector2 size) { screen_ = size; }
    int FrameNumber() const { return frame_; }
    float TimeScale() const { return timeScale_; }
    void SetTimeScale(float scale) { timeScale_ = scale; }

    Multicast<> BeforeLayout;   // after all updates
    Multicast<> BeforeDraw;     // positions and sizes are final, pictures can still change
    Multicast<> Draw;

    // Increases whenever an object moves in the tree, or becomes active or inactive.
    std::uint32_t TreeChangeCount() const { return treeChangeCount_; }
    void TreeChanged() { ++treeChangeCount_; }

    void FreeLater(Ref<Object> object) { dead_.push_back(std::move(object)); }
    bool IsNewError(const std::string& error);   // false if it also occurred in the frame before

private:
    friend class SceneObject;
    void Register(const Ref<Component>& component);
    void Step(std::uint8_t step, void (Component::*hook)());
    static void Tell(const char* step, Multicast<>& listeners);

    Ref<SceneObject> root_;
    ::Input input_;
    ::Web web_;
    RoutineRunner routines_;
    ::Scenes scenes_;
    std::vector<Ref<Component>> stepping_, starting_;
    std::vector<Ref<Object>> dead_;
    float delta_ = 0, timeScale_ = 1, fixedStepRemainder_ = 0;
    double gameTime_ = 0, realTime_ = 0;
    Vector2 screen_{1280, 720};
    int frame_ = 0;
    std::uint32_t treeChangeCount_ = 1;
    std::unordered_map<std::string, int> errors_;   // with the frame in which each last occurred
    bool quitting_ = false;
};

// Runs a step of the frame. An exception is logged with the object's path, or with the name of that part of
// the frame, and the frame goes on. If it recurs in every frame, it is logged once.
void LogStepError(const Component& component, const char* what);
void LogStepError(const char* part, const char* what);

template <class Where, class Call> void Guard(const Where& where, const Call& call) {
    try {
        call();
    } catch (const std::exception& e) {
        LogStepError(where, e.what());
    }
}

// "/" and the names from the top down to the object, joined by "/".
std::string GetPath(const SceneObject& object);
