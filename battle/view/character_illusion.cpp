/*
 * Builds one frozen copy of a hero's model and plays its short life. CopyPose merges the body's
 * parts into a single mesh, StartIllusion sets the motion and activates the object, and EveryFrame
 * fades and moves it until its time is up. CopyPose must have run first, because EveryFrame writes
 * to the material created there.
 */
#include "battle/view/character_illusion.h"
#include "core/models/shader_mgr.h"
#include "engine/engine.h"

void CharacterIllusion::CopyPose(const RoleModelBase& body, const Color& color) {
    if (!myRenderer_) {
        myRenderer_ = &Owner().Add<MeshRenderer>();
        myRenderer_->mesh = make<Mesh>();
        auto material = make<Material>(ShaderMgr::Find(ShaderDefine::CHARACTER_ILLUSION));
        material->depthTest = true;
        myRenderer_->materials = {material};
    }
    myRenderer_->materials[0]->Set("_Color", color);
    Mesh& mesh = *myRenderer_->mesh;
    mesh.vertices.clear();
    mesh.indices.clear();
    // Vertices are stored relative to this object, so moving it later carries the whole image
    // along.
    const Matrix4 toObject = Owner().ToWorld().Inverse();
    for (const Weak<MeshRenderer>& part : body.Dummys()->PartRenderers) {
        if (!part || !part->mesh) continue;
        const Matrix4 place = toObject * part->Owner().ToWorld();
        // Indices count from the start of their own part: after a part of 100 vertices, the next
        // part's index 0 becomes 100.
        const auto first = std::uint32_t(mesh.vertices.size());
        for (Vertex vertex : part->mesh->vertices) {
            vertex.position = place.Point(vertex.position);
            vertex.normal = place.Direction(vertex.normal);
            mesh.vertices.push_back(vertex);
        }
        for (const std::uint32_t index : part->mesh->indices) mesh.indices.push_back(first + index);
    }
    mesh.Changed();
}

void CharacterIllusion::StartIllusion(float fLifeSpan, float fAlpha, float fAlphaRatio,
                                      const Vector3& Velocity, const std::shared_ptr<Pool>& pool) {
    lifeSpan_ = fLifeSpan;
    alpha_ = fAlpha;
    ratio_ = fAlphaRatio;
    velocity_ = Velocity;
    pool_ = pool;
    Owner().SetActive(true);
}

void CharacterIllusion::EveryFrame() {
    const float elapse = Engine::Get().DeltaTime();
    lifeSpan_ -= elapse;
    if (lifeSpan_ <= 0) {
        // The pool is held weakly, so an afterimage can outlive it and then destroys itself
        // instead of waiting for reuse.
        const std::shared_ptr<Pool> pool = pool_.lock();
        if (!pool) return Dispose();   // its hero is gone
        pool->push_back(this);
        return Owner().SetActive(false);
    }
    alpha_ -= elapse * ratio_;
    myRenderer_->materials[0]->Set(RoleModelDefine::matID_Alpha, alpha_);
    Owner().SetWorldPosition(Owner().WorldPosition() + velocity_ * elapse);
}
