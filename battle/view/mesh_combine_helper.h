#pragma once
#include "battle/actors/character.h"
#include "engine/render/renderer.h"

// The shadows under everybody's feet, while there are no real ones: one mesh, drawn at once. Who is seen asks
// for his in each frame. A component of the battle's scene.
class MeshCombineHelper : public Component {
public:
    // Null: no battle is there.
    static MeshCombineHelper* Instance() { return instance_ ? instance_.get() : nullptr; }
    void ShowShadow(const Vector3& position, float radius);
    std::size_t Shadows() const { return built_.Count() / 4; }   // of this frame
    void WhenStarted() override;
    void EveryFrameLate() override;

private:
    static inline Weak<MeshCombineHelper> instance_;
    VertexBuilder built_;
    Weak<MeshRenderer> renderer_;
};
