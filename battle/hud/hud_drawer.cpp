/*
 * Creates the four meshes for the UI above actors once the component has started, and opens and
 * closes them together, so all drawing has to happen between BeginDraw and EndDraw.
 */
#include "battle/hud/hud_drawer.h"

FIELDS(HUDDrawer, FIELD(font))

void HUDDrawer::WhenStarted() {
    instance_ = this;
    if (!font) font = Font::Find("Title");
    const auto mesh = [&](const char* name, int order, int quads) {
        // Four vertices for each quad.
        return make<HudMesh>(Owner(), name, Material::DefaultUI(), order, quads * 4);
    };
    HUDMesh = mesh("HUD Mesh", 1, 384);
    HeroHUDMesh = mesh("Hero HUD Mesh", 2, 640);
    PlayerHUDMesh = mesh("Player HUD Mesh", 3, 64);
    FontMesh = mesh("Font Mesh", 4, 640);
}

void HUDDrawer::BeginDraw() {
    for (const Ref<HudMesh>& mesh : {HUDMesh, HeroHUDMesh, PlayerHUDMesh, FontMesh}) mesh->BeginDraw();
}

void HUDDrawer::EndDraw() {
    for (const Ref<HudMesh>& mesh : {HUDMesh, HeroHUDMesh, PlayerHUDMesh, FontMesh}) mesh->EndDraw();
}
