#pragma once
#include "battle/world/ground_look.h"
#include "engine/render/mesh.h"

// What grows and stands on the ground of a battle, added to a mesh. Places are metres; the salt makes two of
// a kind differ. What the wind moves has its height in uv0.
void AddWeeds(VertexBuilder& out, const GroundLook& look, int column, int row);   // in a square of the map
void AddBoulder(VertexBuilder& out, const Vector3& foot, float size, int salt);
void AddTree(VertexBuilder& out, const Vector3& foot, float high, bool pine, int salt);
void AddTuft(VertexBuilder& out, const Vector3& foot, int salt);
void AddPile(VertexBuilder& out, const WalkMap& ground, int column, int row);   // if one holds a bridge there
void AddShop(VertexBuilder& out, const WalkMap::Thing& shop);
