#pragma once
#include "core/ui/graphics/ui_graphic.h"

namespace GameUI {
// Draws a copy of its graphic behind it with a small offset, which keeps texts readable on any background.
class Shadow : public MeshEffect {
public:
    HAS_FIELDS;
    Color color{0, 0, 0, 0.5f};
    Vector2 distance{1, -1};
    void ModifyMesh(VertexBuilder& mesh) override;
};

// Draws a copy of its graphic toward each of the four corners.
class Outline : public Shadow {
public:
    void ModifyMesh(VertexBuilder& mesh) override;
};
}   // namespace GameUI
