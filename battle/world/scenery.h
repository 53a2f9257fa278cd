#pragma once
#include "battle/world/ground_look.h"
#include "engine/render/mesh.h"

// Plants and objects on the ground of a battle, added to a mesh. Positions are in meters; `salt` varies
// objects of the same kind. Parts that the wind moves have their height in uv0.
void AddWeeds(VertexBuilder& out, const GroundLook& look, int column, int row);   // for one square of the map
void AddBoulder(VertexBuilder& out, const Vector3& foot, float size, int salt);
void AddTree(VertexBuilder& out, const Vector3& foot, float height, bool isPine, int salt);
void AddTuft(VertexBuilder& out, const Vector3& foot, int salt);
// Adds a pile, if a bridge needs one there.
void AddPile(VertexBuilder& out, const WalkMap& ground, int column, int row);
void AddShop(VertexBuilder& out, const WalkMap& ground, const WalkMap::Marker& shop);
