#pragma once
#include "engine/component.h"
#include "engine/render/texture.h"

// The ground of a battle, in its scene. Its pieces are drawn only where they are seen.
class BattleGround : public Component {
public:
    HAS_FIELDS;
    std::string map;   // the file's path
    Ref<Texture> picture;
    void WhenStarted() override;
};

// What scenes of battles are made of.
void RegisterBattleWorld();
