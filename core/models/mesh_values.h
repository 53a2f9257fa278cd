#pragma once
#include "engine/render/renderer.h"

// For scripts that change how a mesh is drawn.

// The values that apply to this mesh only.
inline MaterialValues& OwnValues(MeshRenderer& renderer) {
    if (!renderer.values) renderer.values = make<MaterialValues>();
    return *renderer.values;
}

// Its material, which other meshes may share; null if there is none.
inline const Material* SharedMaterial(const Weak<MeshRenderer>& renderer) {
    return renderer && !renderer->materials.empty() ? renderer->materials[0].get() : nullptr;
}
