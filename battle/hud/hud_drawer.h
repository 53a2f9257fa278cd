#pragma once
#include "battle/hud/hud_mesh.h"
#include "engine/component.h"

// Draws what floats over actors: a component of the battle's scene, before the HUD's camera.
class HUDDrawer : public Component {
public:
    HAS_FIELDS;
    // Null: no battle is there.
    static HUDDrawer* Instance() { return instance_ ? instance_.get() : nullptr; }

    Ref<Font> font;
    // The meshes, each of which covers those before it.
    Ref<HudMesh> HUDMesh, HeroHUDMesh, PlayerHUDMesh;   // of all others, of heroes, of the player's own
    Ref<HudMesh> FontMesh;                              // all texts

    void BeginDraw();
    void EndDraw();
    void WhenStarted() override;

private:
    static inline Weak<HUDDrawer> instance_;
};
