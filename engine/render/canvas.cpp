#include "engine/render/canvas.h"
#include "base/fields.h"
#include "engine/engine.h"
#include "engine/render/renderer.h"

FIELDS(CanvasRenderer, FIELD_AS("color", color_))
FIELDS(Canvas, FIELD(referenceResolution), FIELD(planeDistance), FIELD(referencePixelsPerUnit),
       FIELD(pixelPerfect), FIELD(overrideSorting), FIELD(sortingOrder), FIELD(camera))

void CanvasRenderer::SetMesh(const Mesh& mesh) { mesh_->CopyFrom(mesh); }
void CanvasRenderer::Clear() { mesh_->Clear(); }
void CanvasRenderer::EnableClipping(const Rect& rect) {
    clipped_ = true;
    clip_ = rect;
}
bool CanvasRenderer::HasMoved() const { return drawnMoves_ != Owner().Moves(); }

void CanvasRenderer::Append(std::vector<DrawCall>& calls, const Canvas& root, bool closing) {
    drawnMoves_ = Owner().Moves();
    if (culled_ || mesh_->indices.empty() || color_.a == 0) return;
    const std::size_t parts = closing ? 1 : materials_.size();
    std::uint32_t first = 0;
    for (std::size_t i = 0; i < parts; ++i) {
        const auto all = std::uint32_t(mesh_->indices.size());
        const std::uint32_t end = i < mesh_->partEnds.size() ? std::min(mesh_->partEnds[i], all) : all;
        DrawCall& call = calls.emplace_back();
        call.mesh = mesh_;
        call.first = first;
        call.count = end - first;
        if (!mesh_->partEnds.empty()) first = end;
        call.material = closing ? closing_ : materials_[i] == nullptr ? Material::DefaultUI() : materials_[i];
        call.texture = texture_ == nullptr ? Texture::White() : texture_;
        call.alpha = alpha_;
        call.toWorld = Owner().ToWorld();
        call.tint = color_;
        if (clipped_) {
            call.clipped = true;
            call.clip = clip_;
            call.toClip = root.Owner().ToWorld().Inverse() * Owner().ToWorld();
        }
    }
}

namespace {
std::vector<Canvas*> canvases;
}
const std::vector<Canvas*>& Canvas::All() { return canvases; }
void Canvas::WhenEnabled() { canvases.push_back(this); }
void Canvas::WhenDisabled() { std::erase(canvases, this); }

Canvas& Canvas::Root() {
    Canvas* root = this;
    for (SceneObject* o = Owner().Parent(); o; o = o->Parent())
        if (auto* above = o->Get<Canvas>()) root = above;
    return *root;
}

float Canvas::ScaleFactor() const {
    const Canvas& root = Root();
    const Vector2 screen = root.camera.get() ? root.camera.get()->TargetSize() : Renderer::ScreenSize();
    return std::min(screen.x / root.referenceResolution.x, screen.y / root.referenceResolution.y);
}
Rect Canvas::PixelRect() const {
    const Camera* camera = RootCamera();
    const Vector2 screen = camera ? camera->TargetSize() : Renderer::ScreenSize();
    return {0, 0, screen.x, screen.y};
}

void Canvas::Fit() {
    const Camera* eye = camera.get();
    const Rect screen = PixelRect();
    const float scale = ScaleFactor();
    RectObject& rect = OwnerRect();
    rect.SetAnchors({0, 0}, {0, 0});
    rect.SetSizeDelta({screen.w / scale, screen.h / scale});
    if (!eye) {
        rect.SetPosition({screen.w * rect.Pivot().x, screen.h * rect.Pivot().y, 0});
        rect.SetScale({scale, scale, scale});
        return;
    }
    const float height = eye->orthographic
                             ? eye->orthographicSize * 2
                             : 2 * planeDistance * std::tan(eye->fieldOfView * 0.017453292f / 2);
    const float unit = height / (screen.h / scale);
    const Quaternion turn = eye->Owner().ToWorld().Rotation();
    rect.SetWorldPosition(eye->Owner().WorldPosition() + turn * Vector3(0, 0, planeDistance));
    rect.SetRotation(turn);
    rect.SetScale({unit, unit, unit});
}

// Canvases with an order of their own are put aside.
void Canvas::Walk(SceneObject& object, std::vector<std::pair<Canvas*, SceneObject*>>& apart) {
    if (!object.Active()) return;
    if (auto* nested = &object == &Owner() ? nullptr : object.Get<Canvas>())
        if (nested->Enabled() && nested->overrideSorting) {
            apart.emplace_back(nested, &object);
            return;
        }
    CanvasRenderer* renderer = object.Get<CanvasRenderer>();
    if (renderer && !renderer->Enabled()) renderer = nullptr;
    if (renderer) steps_.push_back({renderer, false});
    for (std::size_t i = 0; i < object.ChildCount(); ++i) Walk(object.Child(i), apart);
    if (renderer) steps_.push_back({renderer, true});
}

void Canvas::Collect(std::vector<DrawCall>& calls) {
    if (treeSeen_ != Engine::Get().TreeChanges()) {
        treeSeen_ = Engine::Get().TreeChanges();
        steps_.clear();
        std::vector<std::pair<Canvas*, SceneObject*>> apart;
        Walk(Owner(), apart);
        std::vector<std::pair<int, std::vector<Step>>> layers{{sortingOrder, std::move(steps_)}};
        for (std::size_t i = 0; i < apart.size(); ++i) {   // which may put aside more
            steps_.clear();
            Canvas* const nested = apart[i].first;
            const bool own = std::exchange(nested->overrideSorting, false);
            Walk(*apart[i].second, apart);
            nested->overrideSorting = own;
            layers.emplace_back(nested->sortingOrder, std::move(steps_));
        }
        std::stable_sort(layers.begin(), layers.end(), [](auto& a, auto& b) { return a.first < b.first; });
        steps_.clear();
        for (auto& [order, steps] : layers) steps_.insert(steps_.end(), steps.begin(), steps.end());
        int depth = 0;
        for (const Step& step : steps_)
            if (!step.closing) step.renderer->depth_ = depth++;
    }
    for (const Step& step : steps_)
        if (!step.closing || step.renderer->closing_ != nullptr)
            step.renderer->Append(calls, *this, step.closing);
}

Vector2 Canvas::SnapPoint(const Vector2& point, const RectObject& element) const {
    if (!Root().pixelPerfect) return point;
    const float scale = ScaleFactor();
    const Matrix4 toRoot = Root().Owner().ToWorld().Inverse() * element.ToWorld();
    const Vector3 p = toRoot.Point(point) * scale;
    return toRoot.Inverse().Point(Vector3(std::round(p.x), std::round(p.y), p.z) / scale).XY();
}
Rect Canvas::SnapRect(const RectObject& element) const {
    const Rect area = element.Area();
    if (!Root().pixelPerfect) return area;
    const Vector2 min = SnapPoint({area.x, area.y}, element),
                  max = SnapPoint({area.Right(), area.Top()}, element);
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}
