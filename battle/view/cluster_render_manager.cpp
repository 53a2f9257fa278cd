/*
 * Collects models and UI during a frame and draws them in OnRender. Models are grouped by shader
 * flags, so that those sharing a material follow each other in the camera's list of draw calls.
 * The queues hold plain pointers: a model must live until DrawActors has run, while UI is skipped
 * if its owner is gone.
 */
#include "battle/view/cluster_render_manager.h"
#include "battle/view/battle_camera.h"
#include "core/models/shader_mgr.h"
#include "engine/engine.h"

void ClusterRenderManager::StaticClear() {
    if (ClusterRenderManager* const instance = Instance()) instance->Clear();
    instance_ = {};
}

void ClusterRenderManager::Clear() {
    isDrawing_ = false;
    if (BattleCamera* const camera = BattleCamera::Instance(); camera && camera->MainCamera())
        camera->MainCamera()->drawings.clear();
    bodies_.clear();
    materials_.clear();
    materialValues_.clear();
    characterUIs_.clear();
    renderUIs_.clear();
}

// ---- Models

const Ref<Material>& ClusterRenderManager::MaterialFor(unsigned key) {
    Ref<Material>& material = materials_[key];
    if (!material) material = ShaderHelper::GetMaterial(key);
    return material;
}

// Creates the four materials for soldiers ahead of their first use, with and without shadow, each
// with stencil or outline. The mesh and texture are only tested for null.
void ClusterRenderManager::PreCache(const Ref<Mesh>& mesh, const Ref<Texture>& texture) {
    if (!mesh || !texture) return;
    for (const unsigned shadow : {0u, unsigned(ShaderFlag_Shadow)})
        for (const unsigned line : {ShaderFlag_WriteStencil, ShaderFlag_OutterOutline})
            MaterialFor(ShaderFlag_TBA | shadow | line);
}

void ClusterRenderManager::AddActor(const DynamicCharacter& actor, const RoleModel_Instanced& model) {
    if (!isDrawing_ || !model.GetMesh()) return;
    const unsigned key = actor.ShaderFlags() | model.firstShaderFlag();
    // True only if ShaderFlag_FlowLight is the one flag set among those of both masks; the flow
    // texture then replaces the model's own.
    const bool hasFlowLight = (key & (FlowLightTangentSpace | FlowLightWorldSpace)) == ShaderFlag_FlowLight;
    const Ref<Texture> texture = hasFlowLight ? actor.FlowLightInfo.flowTex : model.GetTexture();
    if (texture) bodies_[key].push_back({&model, texture, actor.IsAlly()});
}

void ClusterRenderManager::DrawActors() {
    BattleCamera* const camera = BattleCamera::Instance();
    if (!camera || !camera->MainCamera()) return;
    std::vector<DrawCall>& drawings = camera->MainCamera()->drawings;
    drawings.clear();
    for (auto& [key, bodies] : bodies_) {
        const Ref<Material>& material = MaterialFor(key);
        for (const Body& body : bodies) {
            // The number of calls so far is the index of the next one's values. Each call needs
            // its own set, because the camera's list refers to it after this loop.
            if (materialValues_.size() == drawings.size()) materialValues_.push_back(make<MaterialValues>());
            const Ref<MaterialValues>& values = materialValues_[drawings.size()];
            body.model->GetMPB(key, *values);
            values->Set("_UVOffset", body.isAlly ? 0.5f : 0.f);
            DrawCall& call = drawings.emplace_back();
            call.mesh = body.model->GetMesh();
            std::tie(call.first, call.count) = call.mesh->Part(0);
            call.material = material;
            call.texture = body.texture;
            call.values = values;
            call.toWorld = Matrix4::TRS(body.model->Position(), body.model->Rotation(), {1, 1, 1});
        }
        bodies.clear();
    }
}

// ---- UI above heads

void ClusterRenderManager::OnRender() {
    if (!isDrawing_) return;
    DrawActors();
    // Drawing may add another entry and move the vector's elements, hence the index and the copy;
    // what is added here is still drawn in this frame.
    for (std::size_t i = 0; i < characterUIs_.size(); ++i) {
        const Drawer<ICharacterUIController> one = characterUIs_[i];
        const DynamicCharacter* const actor = one.owner ? one.drawer->UIActor() : nullptr;
        if (!actor || !actor->Alive.Value() || !actor->Visiable.Value() || !actor->ScreenVisible.Value())
            continue;
        one.drawer->DrawCustomUI();
        one.drawer->DrawExtra();
    }
    characterUIs_.clear();
    for (std::size_t i = 0; i < renderUIs_.size(); ++i)
        if (renderUIs_[i].owner) renderUIs_[i].drawer->RenderUI();
    renderUIs_.clear();
}
