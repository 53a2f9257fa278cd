#pragma once
#include "battle/actors/character.h"
#include "battle/effects/fx_actor.h"
#include "engine/render/renderer.h"
#include <map>

// The water of a battle's map. On good devices it reflects the scene, and actors standing in it cause
// ripples.
class WaterManager : public Component {
public:
    HAS_FIELDS;
    // Null if there is no water.
    static WaterManager* Instance() { return instance_ ? instance_.get() : nullptr; }
    static void StaticClear();

    bool ReflectEnable = false;
    Color WaterColor{0.31f, 0.56f, 0.64f, 1};   // tints the parts of actors below the surface
    float WaterHeight = -0.1f;
    std::string ReflectImagePath_blue, ReflectImagePath_red;   // static reflection, for each team
    std::vector<Weak<MeshRenderer>> WaterList;

    void AddSurface(MeshRenderer& surface);
    void SetupReflectImage(int camp);
    void DisableDynamicReflect();
    void StartRipple(DynamicCharacter& actor);
    void StopRipple(DynamicCharacter& actor);

    void WhenCreated() override { instance_ = this; }
    void WhenStarted() override;

private:
    static bool IsHighQuality();   // if the device and the player's settings allow it
    static inline Weak<WaterManager> instance_;
    std::map<int, Ref<FXActor>> ripples_;   // by actor id
};
