#pragma once
#include "core/app/battle_scene_input.h"
#include "core/app/scene_universe.h"

// Switches between the client's scenes. Usually there is one; while a battle loads, its scene comes beside
// the loading scene. One has the focus: it gets what the player does on the screen, the keyboard and the
// gamepad.
class SceneUniverseMgr : public TSingleton<SceneUniverseMgr> {
public:
    SceneType Home =
        SceneType::Lobby;   // where battles lead back to: who plays without an account has no lobby
    bool IsGuest() const { return Home != SceneType::Lobby; }
    // The guide speaks to the player there, and points to places that he can't have arranged himself. On the
    // map of the first battle guests have their matches.
    bool IsLesson(SceneType type) const;
    // Goes to a scene. One that isn't there is made, the others end, and it starts; one that was preloaded
    // starts beside them.
    void RunWithScene(SceneType type);
    bool PreloadScene(SceneType type);   // made, but not started; false when it was there
    bool AddWithScene(SceneType type);   // starts it beside the others; false when it was there
    void RemoveWithScene(SceneType type);
    void Dispose() override;

    SceneUniverse* FocusScene() const { return focusScene_ ? focusScene_.get() : nullptr; }
    SceneType LastSceneType() const { return lastSceneType_; }   // which the player left last
    const std::vector<Ref<SceneUniverse>>& AllScenes() const { return scenes_; }

    // Hands the scene what players do. True: it has used that. Only battles take input this way.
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
    static bool HasUnloadScene(const SceneUniverseMgr&) { return false; }   // they are gone at once
};
