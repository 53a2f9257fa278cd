#pragma once
#include "core/app/scene_input.h"
#include "core/app/scene_universe.h"

// Switches between the client's scenes. Usually there is one; while a battle loads, its scene exists next to
// the loading scene. The focused scene receives touch, keyboard and gamepad input.
class SceneUniverseMgr : public TSingleton<SceneUniverseMgr> {
public:
    SceneType Home = SceneType::Lobby;   // the scene after a battle; players without an account have no lobby
    bool IsGuest() const { return Home != SceneType::Lobby; }
    // Whether the guide speaks to the player in this scene and points to controls, which must therefore be at
    // their default places. Guests play ordinary matches on the map of the first battle.
    bool IsGuided(SceneType type) const;
    // Switches to a scene. If it doesn't exist yet, it is created, all others end, and it starts; a preloaded
    // scene starts next to the others.
    void RunWithScene(SceneType type);
    bool PreloadScene(SceneType type);   // creates it without starting it; false if it exists already
    bool AddWithScene(SceneType type);   // starts it next to the others; false if it exists already
    void RemoveWithScene(SceneType type);
    void Dispose() override;

    SceneUniverse* FocusScene() const { return focusScene_ ? focusScene_.get() : nullptr; }
    // The scene that the player was in before this one.
    SceneType LastSceneType() const { return lastSceneType_; }
    const std::vector<Ref<SceneUniverse>>& AllScenes() const { return scenes_; }

    // Pass input to the focused scene and return true if it was used. Only battles take input this way.
    bool OnGesture(const Gesture& gesture) { return Input() && Input()->OnGesture(gesture); }

    bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) {
        return Input() && Input()->OnKey(keyCode, keyEvent);
    }

    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis, float angle) {
        return Input() && Input()->OnGamepadJoystick(index, axis, angle);
    }

private:
    Ref<SceneUniverse> Find(SceneType type) const;
    IInput* Input() const { return dynamic_cast<IInput*>(FocusScene()); }

    std::vector<Ref<SceneUniverse>> scenes_;
    Ref<SceneUniverse> focusScene_;
    SceneType lastSceneType_ = SceneType::Root;
};

struct SceneUniverseMgrHelper {
    static bool LastSceneIsBattle(const SceneUniverseMgr& manager);
    static bool HasUnloadScene(const SceneUniverseMgr&) { return false; }   // unloading takes few frames
};
