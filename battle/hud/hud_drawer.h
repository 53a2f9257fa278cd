#pragma once
#include "battle/hud/hud_mesh.h"
#include "engine/component.h"

// Draws the UI above actors. A component of the battle's scene, in front of the HUD camera.
class HUDDrawer : public Component {
public:
    HAS_FIELDS;
    // Null if there is no battle.
    static HUDDrawer* Instance() { return instance_ ? instance_.get() : nullptr; }

    Ref<Font> font;
    // The meshes; each covers those before it: for other actors, for heroes, for the player's own hero.
    Ref<HudMesh> HUDMesh, HeroHUDMesh, PlayerHUDMesh;
    Ref<HudMesh> FontMesh;   // all texts

    void BeginDraw();
    void EndDraw();
    void WhenStarted() override;

private:
    static inline Weak<HUDDrawer> instance_;
};
