#include "engine/render/renderer.h"
#include "base/fields.h"
#include "engine/engine.h"

FIELDS(MeshRenderer, FIELD(sortingOrder))

namespace {
std::vector<MeshRenderer*> meshes;
Renderer* current = nullptr;
constexpr float deepest = 1e4f;   // of a canvas on the screen
}   // namespace
const std::vector<MeshRenderer*>& MeshRenderer::All() { return meshes; }
void MeshRenderer::WhenEnabled() { meshes.push_back(this); }
void MeshRenderer::WhenDisabled() { std::erase(meshes, this); }

Renderer::Renderer(RenderDevice& device) : device_(device) {
    current = this;
    Engine::Get().SetScreenSize(device.ScreenSize());
    Engine::Get().BeforeLayout.Add(bind<&Renderer::Fit>(this));
    Engine::Get().Draw.Add(bind<&Renderer::Draw>(this));
}
Renderer::~Renderer() { current = nullptr; }
Renderer& Renderer::Get() {
    if (!current) throw NullReference();
    return *current;
}
Vector2 Renderer::ScreenSize() { return Engine::Get().ScreenSize(); }

void Renderer::Fit() {
    Engine::Get().SetScreenSize(device_.ScreenSize());
    for (Canvas* canvas : Canvas::All())
        if (canvas->IsRoot()) canvas->Fit();
}

void Renderer::Draw() {
    std::vector<Camera*> cameras = Camera::All();
    std::stable_sort(cameras.begin(), cameras.end(), [](auto* a, auto* b) { return a->depth < b->depth; });
    if (cameras.empty()) {
        device_.Begin(nullptr, Color{0, 0, 0, 1}, true);
        device_.End();
    }
    for (const Camera* camera : cameras) DrawCamera(*camera);
    device_.Begin(nullptr, std::nullopt, true);
    const Vector2 size = device_.ScreenSize();
    device_.SetView({Matrix4::Orthographic(0, size.x, 0, size.y, -deepest, deepest)});
    DrawCanvases(nullptr);
    device_.End();
}

void Renderer::DrawCamera(const Camera& camera) {
    device_.Begin(camera.target, camera.clearColor ? std::optional(camera.background) : std::nullopt,
                  camera.clearDepth);
    View view{camera.ToScreen(), camera.Owner().WorldPosition()};
    for (const Light* light : Light::All())
        if (light->cullingMask & camera.cullingMask) {
            view.lightDirection = light->Owner().ToWorld().Rotation() * Vector3(0, 0, 1);
            view.light = light->color * light->intensity;
            view.ambient = {0.4f, 0.4f, 0.4f, 1};
        }
    device_.SetView(view);

    calls_.clear();
    std::vector<std::pair<std::tuple<int, int, float>, std::size_t>>
        order;   // transparent ones from far to near
    for (const MeshRenderer* m : MeshRenderer::All()) {
        if (!(camera.cullingMask >> m->Owner().Layer() & 1) || m->mesh == nullptr) continue;
        std::uint32_t first = 0;
        for (std::size_t i = 0; i < m->materials.size(); ++i) {
            const auto end =
                i < m->mesh->partEnds.size() ? m->mesh->partEnds[i] : std::uint32_t(m->mesh->indices.size());
            const Ref<Material>& material = m->materials[i];
            DrawCall call;
            call.mesh = m->mesh;
            call.first = first;
            call.count = end - first;
            call.material = material;
            call.texture = m->texture == nullptr ? Texture::White() : m->texture;
            call.toWorld = m->Owner().ToWorld();
            if (!m->mesh->partEnds.empty()) first = end;
            const float distance =
                material->blend == Blend::None ? 0 : -(m->Owner().WorldPosition() - view.eye).LengthSquared();
            order.push_back({{material->queue, m->sortingOrder, distance}, calls_.size()});
            calls_.push_back(std::move(call));
        }
    }
    std::stable_sort(order.begin(), order.end(), [](auto& a, auto& b) { return a.first < b.first; });
    for (const auto& [key, index] : order) device_.Draw(calls_[index]);
    DrawCanvases(&camera);
    device_.End();
}

void Renderer::DrawCanvases(const Camera* camera) {
    std::vector<Canvas*> roots;
    for (Canvas* canvas : Canvas::All())
        if (canvas->camera.get() == camera && canvas->IsRoot()) roots.push_back(canvas);
    std::stable_sort(roots.begin(), roots.end(),
                     [](auto* a, auto* b) { return a->sortingOrder < b->sortingOrder; });
    calls_.clear();
    for (Canvas* canvas : roots) canvas->Collect(calls_);
    for (const DrawCall& call : calls_) device_.Draw(call);
}
