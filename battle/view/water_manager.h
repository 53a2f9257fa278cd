#pragma once
#include "battle/actors/character.h"
#include "engine/render/renderer.h"
#include <map>

// The water of a battle's map: on good devices it mirrors the scene, and whoever stands in it has ripples
// around him.
class WaterManager : public Component {
public:
    HAS_FIELDS;
    // Null: there is no water.
    static WaterManager* Instance() { return instance_ ? instance_.get() : nullptr; }
    static void StaticClear();

    bool ReflectEnable = false;
    Color WaterColor{0.31f, 0.56f, 0.64f, 1};   // of who stands in it, below its surface
    float WaterHeight = -0.1f;
    std::string ReflectImagePath_blue, ReflectImagePath_red;   // what it mirrors by itself, for each side
    std::vector<Weak<MeshRenderer>> WaterList;

    void AddSurface(MeshRenderer& surface);
    void SetupReflectImage(int camp);
    void DisableDynamicReflect();
    void StartRipple(DynamicCharacter& actor);
    void StopRipple(DynamicCharacter& actor);

    void WhenCreated() override { instance_ = this; }
    void WhenStarted() override;

private:
    static bool Fine();   // the device, and what the player wants of it
    static inline Weak<WaterManager> instance_;
    std::map<int, Ref<Object>> dicRipples_;   // by the actor's id
};
