#pragma once
#include "engine/component.h"
#include "engine/render/texture.h"

// Draws the ground of a battle. Pieces outside the camera's view are skipped.
class BattleGround : public Component {
public:
    HAS_FIELDS;
    std::string map;   // path of the map file
    Ref<Texture> picture;
    void WhenStarted() override;
};

// Registers the components that battle scenes are made of.
