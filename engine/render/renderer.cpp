/*
 * Draws each view in two steps: Collect gathers draw calls in calls_ and their sort keys in
 * sorted_, then DrawCollected hands them in sorted order to the device, directly or through the
 * batcher. The cameras come first, by depth, then the canvases without a camera. Both lists are
 * shared by all views, so what one Collect gathered has to be drawn before the next one begins, or
 * be set aside as DrawShownTargets does.
 */
#include "engine/render/renderer.h"
#include "base/fields.h"
#include "engine/engine.h"

FIELDS(SortingGroup, FIELD(sortingOrder))
FIELDS(MeshRenderer, FIELD(sortingOrder))

namespace {
std::vector<MeshRenderer*> meshes;
Renderer* current = nullptr;
constexpr float screenDepthRange = 1e4f;      // of a canvas that is directly on the screen
constexpr Color shade{0.4f, 0.4f, 0.4f, 1};   // where no light reaches, if there are any lights

// Whether it covers everything that is drawn before it, as the background of a full screen does.
bool CoversAll(const DrawCall& call, const Matrix4& toScreen) {
    const std::vector<Vertex>& vertices = call.mesh->vertices;
    if (vertices.size() != 4 || call.count != 6 || call.material != Material::DefaultUI() || call.clipped ||
        call.alpha || call.tint.a < 1)
        return false;
    const Matrix4 toCorners = toScreen * call.toWorld;
    constexpr Vector2 corners[]{{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};   // as VertexBuilder::AddQuad has them
    for (std::size_t i = 0; i < 4; ++i) {
        const Vector3 place = toCorners.Point(vertices[i].position);
        // Each corner has to reach the edge of the -1 to 1 range on its own side. For the first
        // corner, x = -1.2 times -1 gives 1.2 and passes, while x = -0.9 gives 0.9 and would leave
        // a gap.
        if (place.x * corners[i].x < 1 || place.y * corners[i].y < 1 || vertices[i].color.a < 255)
            return false;
    }
    return call.texture->IsOpaque();
}
}   // namespace

const std::vector<MeshRenderer*>& MeshRenderer::All() { return meshes; }
void MeshRenderer::WhenEnabled() { meshes.push_back(this); }
void MeshRenderer::WhenDisabled() { std::erase(meshes, this); }

Material* MeshRenderer::OwnMaterial() {
    if (materials.empty() || !materials[0]) return nullptr;
    // Repeated calls return the same copy, as own_ is still the first material then. If another
    // one was assigned in between, that one is copied anew.
    if (own_ != materials[0]) materials[0] = own_ = materials[0]->Copy();
    return own_.get();
}

const SortingGroup* MeshRenderer::Group() {
    // Searches upwards only if the tree has changed since the last call. A null result is kept as
    // well.
    if (const std::uint32_t tree = Engine::Get().TreeChangeCount(); seenTreeChangeCount_ != tree) {
        seenTreeChangeCount_ = tree;
        group_ = Owner().GetAbove<SortingGroup>();
    }
    return group_;
}

Renderer::Renderer(RenderDevice& device) : device_(device), before_(current) {
    current = this;
    Engine::Get().SetScreenSize(device.ScreenSize());
    Engine::Get().BeforeLayout.Add(bind<&Renderer::Fit>(this));
    Engine::Get().Draw.Add(bind<&Renderer::Draw>(this));
}

Renderer::~Renderer() {
    // If a later renderer is current, it stays so.
    if (current == this) current = before_.get();
}

Renderer& Renderer::Get() {
    if (!current) throw NullReference();
    return *current;
}

Vector2 Renderer::ScreenSize() { return Engine::Get().ScreenSize(); }

void Renderer::Fit() {
    Engine::Get().SetScreenSize(device_.ScreenSize());
    // Listeners that are notified of a new size may create or destroy canvases. If one is skipped, it gets
    // its turn in the next frame.
    const std::vector<Canvas*>& all = Canvas::All();
    // An index and a fresh size() stay valid when the list grows or shrinks during Fit, unlike
    // iterators. The Ref keeps the canvas alive until its Fit returns.
    for (std::size_t i = 0; i < all.size(); ++i)
        if (const Ref<Canvas> canvas = all[i]; canvas->IsRoot()) canvas->Fit();
}

void Renderer::Draw() {
    // Shaders see the time jump back to 0 after 14400 seconds: 14401 becomes 1. Just below that
    // limit, floats are about 0.001 seconds apart.
    constexpr double maxShaderSeconds = 4 * 3600;   // up to there, a float has small steps
    Material::Globals().Set("_Time", float(std::fmod(Engine::Get().GameTime(), maxShaderSeconds)));
    device_.Frame([this] { DrawFrame(); });
    batcher_.FrameEnd();
}

void Renderer::DrawFrame() {
    cameras_.clear();
    for (Camera* camera : Camera::All()) {
        // upper_bound puts a camera behind those of equal depth, so they keep the order of
        // Camera::All().
        const auto deeper = [](const Camera* a, const Ref<Camera>& b) { return a->depth < b->depth; };
        cameras_.insert(std::upper_bound(cameras_.begin(), cameras_.end(), camera, deeper), camera);
    }
    // If no camera clears the screen itself, it's cleared to black first. Cameras that draw into a
    // target don't count.
    const auto clears = [](const Ref<Camera>& c) { return !c->target && c->clearColor; };
    if (std::none_of(cameras_.begin(), cameras_.end(), clears)) {
        device_.Begin(nullptr, Color{0, 0, 0, 1}, true);
        device_.End();
    }
    // DrawShownTargets, reached through Render, may set entries to null while this loop runs. It
    // doesn't change the size of cameras_, so the loop stays valid.
    for (const Ref<Camera>& camera : cameras_)
        if (camera && !camera->onlyIfShown) Render(*camera);

    const Vector2 size = device_.ScreenSize();
    const Matrix4 toScreen = Matrix4::Orthographic(0, size.x, 0, size.y, -screenDepthRange, screenDepthRange);
    // Collect may render other cameras into their targets, each with its own Begin and End, so it
    // has to finish before Begin, here as in Render.
    Guard("drawing", [&] { Collect(nullptr, toScreen); });
    // Keeps the colors that the cameras drew but clears the depth, so that their meshes don't hide
    // the canvases.
    device_.Begin(nullptr, std::nullopt, true);
    device_.SetView({toScreen});
    Guard("drawing", [&] { DrawCollected(); });
    device_.End();
    cameras_.clear();
}

void Renderer::Render(Camera& camera) {
    Guard(camera, [&] { camera.BeforeDrawing(); });
    const Matrix4 toScreen = camera.ToScreen();
    Guard(camera, [&] { Collect(&camera, toScreen); });
    device_.Begin(camera.target, camera.clearColor ? std::optional(camera.background) : std::nullopt,
                  camera.clearDepth);
    View view{toScreen, camera.Owner().WorldPosition()};
    std::size_t lightCount = 0;
    for (const Light* light : Light::All()) {
        // Leaves out lights that share no layer with the camera, and those for which the view has
        // no place left.
        if (!(light->cullingMask & camera.cullingMask) || lightCount == view.lights.size()) continue;
        view.lights[lightCount++] = {light->Owner().ToWorld().Rotation() * Vector3(0, 0, 1),
                                     light->Owner().WorldPosition(),
                                     light->kind == Light::Kind::Directional ? 0 : light->range,
                                     light->color * light->intensity, light->cullingMask};
        // Set as soon as one light counts. Without any, the view keeps its default ambient light.
        view.ambient = shade;
    }
    if (const DistanceFog& fog = DistanceFog::Present(); fog.on && !camera.orthographic) {
        view.haze = fog.color;
        view.hazeBegin = fog.begin;
        view.hazeEnd = fog.end;
    }
    device_.SetView(view);
    Guard(camera, [&] { DrawCollected(); });
    Guard(camera, [&] { camera.AfterDrawing(); });
    device_.End();
}

void Renderer::CollectMeshes(const Camera& camera, const Matrix4& toScreen) {
    const Vector3 eye = camera.Owner().WorldPosition();
    static const Ref<Material> unlit = make<Material>("Mesh/Unlit");
    for (MeshRenderer* m : MeshRenderer::All()) {
        const int layer = m->Owner().Layer();
        // A negative layer is ruled out before the shift, which would be undefined for it. With
        // mask 8, layer 3 gives 8 >> 3 & 1 = 1 and is drawn, while layer 2 gives 0.
        if (layer < 0 || !(camera.cullingMask >> layer & 1) || !m->mesh) continue;
        if (!m->mesh->IsSeen(toScreen * m->Owner().ToWorld())) continue;
        // There is one call for each material, so a mesh without materials isn't drawn, while a
        // null entry falls back to unlit.
        for (std::size_t i = 0; i < m->materials.size(); ++i) {
            DrawCall call;
            call.mesh = m->mesh;
            std::tie(call.first, call.count) = m->mesh->Part(i);
            call.material = camera.replacement ? camera.replacement
                            : m->materials[i]  ? m->materials[i]
                                               : unlit;
            call.texture = m->texture ? m->texture : call.material->Get<Ref<Texture>>("_MainTex");
            call.toWorld = m->Owner().ToWorld();
            call.layer = layer;
            // Opaque meshes are sorted from near to far, the others from far to near.
            const float distance = (m->Owner().WorldPosition() - eye).LengthSquared();
            const SortingGroup* const group = m->Group();
            // In a group of order 5, a mesh of order 2 has a key that begins with 5, 2. Without a
            // group it begins with 2, 0.
            call.order = group ? group->sortingOrder : m->sortingOrder;
            call.values = m->values;
            Add(std::move(call), group ? m->sortingOrder : 0, distance);
        }
    }
    for (const DrawCall& drawing : camera.drawings)
        if (camera.cullingMask >> drawing.layer & 1 && drawing.mesh->IsSeen(toScreen * drawing.toWorld))
            Add(DrawCall(drawing), 0, (drawing.toWorld.Point({}) - eye).LengthSquared());
}

void Renderer::Add(DrawCall&& call, int orderInGroup, float distance) {
    const Material& material = *call.material;
    const auto add = [&](DrawCall&& one, int queue, Blend blend) {
        // Squared distances 4 and 9 sort as 4, 9 if opaque, and as -9, -4 if blended. The index is
        // taken before the call is pushed, so it is the call's own, and it also decides between
        // equal keys.
        sorted_.push_back({{one.order, orderInGroup, queue, blend == Blend::None ? distance : -distance},
                           std::uint32_t(calls_.size())});
        calls_.push_back(std::move(one));
    };
    for (const Ref<Material>& pass : material.Passes()) {
        DrawCall passCall = call;
        passCall.pass = pass;
        add(std::move(passCall), material.queue + pass->queue, pass->blend);
    }
    // Comes last because it moves the call away, after each pass has copied it.
    add(std::move(call), material.queue, material.blend);
}

void Renderer::CollectCanvases(const Camera* camera) {
    constexpr int last = std::numeric_limits<int>::max();   // above meshes of the same order
    const std::size_t first = calls_.size();
    for (Canvas* canvas : Canvas::All())
        if (canvas->camera.get() == camera && canvas->IsRoot()) canvas->Collect(calls_);
    // Canvas calls of the same order have equal keys, so their indices keep them in the order in
    // which they were collected.
    for (std::size_t i = first; i < calls_.size(); ++i)
        sorted_.push_back({{calls_[i].order, last, 0, 0}, std::uint32_t(i)});
}

void Renderer::Collect(const Camera* camera, const Matrix4& toScreen) {
    calls_.clear();
    sorted_.clear();
    if (camera) CollectMeshes(*camera, toScreen);
    CollectCanvases(camera);
    std::sort(sorted_.begin(), sorted_.end());
    // Needs the sorted order, and has to come before DrawShownTargets: a camera whose target is
    // only shown behind a full screen then isn't drawn.
    LeaveOutCovered(toScreen);
    DrawShownTargets();
}

// What moves behind a full screen would have the same picture drawn again and again. A full screen has an
// order of its own, and its background comes first there. Masks remain, as they also shape what comes later.
void Renderer::LeaveOutCovered(const Matrix4& toScreen) {
    const auto callOf = [&](const auto& entry) -> const DrawCall& { return calls_[entry.second]; };
    const auto orderOf = [](const auto& entry) { return std::get<0>(entry.first); };
    const auto isMask = [&](const auto& entry) {
        return callOf(entry).material->stencil.pass != StencilOp::Keep;
    };
    // Goes from the last entry down, so the topmost full screen is found first and nothing below
    // it needs a look.
    for (auto i = sorted_.end(); i != sorted_.begin();) {
        --i;
        const bool isFirst = i == sorted_.begin() || orderOf(*i) != orderOf(*std::prev(i));
        if (!isFirst || !CoversAll(callOf(*i), toScreen)) continue;
        // With orders 0, 0, 5, 5 and a covering call first in order 5, both entries of order 0 go
        // unless they are masks. calls_ stays as it is, so the remaining indices still fit.
        sorted_.erase(std::remove_if(sorted_.begin(), i, std::not_fn(isMask)), i);
        return;
    }
}

void Renderer::DrawShownTargets() {
    for (Ref<Camera>& camera : cameras_) {
        if (!camera || !camera->onlyIfShown) continue;
        const auto shows = [&](const auto& entry) { return calls_[entry.second].texture == camera->target; };
        if (std::ranges::none_of(sorted_, shows)) continue;
        // Taken out of the list before it draws, so a camera that shows its own target doesn't
        // start itself again. The local Ref keeps it alive meanwhile.
        const Ref<Camera> shown = std::exchange(camera, nullptr);   // it draws once a frame
        // Render fills and empties the same two lists, so those of the outer view are put aside
        // and restored afterwards.
        auto calls = std::exchange(calls_, {});
        auto sorted = std::exchange(sorted_, {});
        Render(*shown);
        calls_ = std::move(calls);
        sorted_ = std::move(sorted);
    }
}

void Renderer::DrawCollected() {
    if (device_.PrefersMergedCalls()) {
        batcher_.Begin(device_);
        for (const auto& [key, index] : sorted_) batcher_.Add(calls_[index]);
        batcher_.End();
    } else {
        for (const auto& [key, index] : sorted_) device_.Draw(calls_[index]);
    }
    calls_.clear();   // the calls keep what they draw alive
    sorted_.clear();
}
