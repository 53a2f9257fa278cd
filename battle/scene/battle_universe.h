#pragma once
#include "battle/scene/battle_scene_manifest.h"
#include "core/app/scene_input.h"
#include "core/app/scene_universe.h"
#include "core/settings/setting_types.h"

// Defines one kind of battle.
struct BattleKind : SceneKind {
    BattleSceneManifest::Files manifest;
    UniverseClasses::List first, last;   // businesses before and after those of every battle
};

// A battle, from loading to its end: its data, actors and logic, the player's input, and the drawing of
// health bars and minimap.
class BSBaseUniverse final : public SceneUniverse, public IInput {
public:
    explicit BSBaseUniverse(const BattleKind& kind);
    static Ref<SceneUniverse> Create(SceneType type);        // null if that scene isn't a battle
    static void FindMissing(std::set<std::string>& names);   // see UniverseClasses

    bool OnGesture(const Gesture& gesture) override;
    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis, float angle) override;
    bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) override;

protected:
    void OnInitDatas(GameDataSet& set) override;
    void OnInitBusiness(GameBusinessSet& set) override;
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float elapse) override;
    void OnLateUpdate() override;

private:
    void OnBattleFpsChange(BattleFPSType);

    const BattleKind& kind_;
    BattleSceneManifest manifest_;
    std::unique_ptr<IInput> input_;
    bool hasStarted_ = false;
};
