#pragma once
#include "battle/actors/character.h"
#include "engine/render/renderer.h"

// Draws simple shadows under all actors, as a single mesh, while real shadows are off. Visible actors must
// add their shadow every frame. A component of the battle's scene.
class MeshCombineHelper : public Component {
public:
    // Null if there is no battle.
    static MeshCombineHelper* Instance() { return instance_ ? instance_.get() : nullptr; }
    void ShowShadow(const Vector3& position, float radius);
    std::size_t ShadowCount() const { return vertices_.Count() / 4; }   // in this frame
    void WhenStarted() override;
    void EveryFrameLate() override;

private:
    static inline Weak<MeshCombineHelper> instance_;
    VertexBuilder vertices_;
    Weak<MeshRenderer> renderer_;
};
