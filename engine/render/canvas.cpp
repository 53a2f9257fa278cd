/*
 * Turns a tree of canvas elements into a sorted list of draw calls. Walk() records an opening and
 * a closing step for each renderer it reaches, and Collect() keeps these steps until the tree or a
 * sorting order changes. On each call, Collect() lets the renderers append draw calls with their
 * present colors, places and clipping. Fit() gives the outermost canvas its size and place, on the
 * screen or in front of a camera, and the snapping methods round points to the pixels of that
 * canvas.
 */
#include "engine/render/canvas.h"
#include "base/fields.h"
#include "engine/engine.h"
#include "engine/render/renderer.h"

FIELDS(CanvasRenderer, FIELD_AS("color", color_))
FIELDS(CanvasGroup, FIELD(alpha), FIELD(interactable), FIELD(ignoreParentGroups))

bool CanvasGroup::AllowsInteraction(const SceneObject& object) {
    // The nearest group that forbids touches or ignores its parents decides. One that allows them
    // and doesn't ignore its parents passes the question upwards. So an allowing group with
    // ignoreParentGroups reacts even below a forbidding one.
    for (const SceneObject* o = &object; o; o = o->Parent())
        if (const auto* const group = o->Get<CanvasGroup>();
            group && (!group->interactable || group->ignoreParentGroups))
            return group->interactable;
    return true;
}

FIELDS(Canvas, FIELD(referenceResolution), FIELD(planeDistance), FIELD(referencePixelsPerUnit),
       FIELD(pixelPerfect), FIELD(overrideSorting), FIELD(sortingOrder), FIELD(camera))

void CanvasRenderer::SetMesh(const Mesh& mesh) { mesh_->CopyFrom(mesh); }
void CanvasRenderer::Clear() { mesh_->Clear(); }

void CanvasRenderer::EnableClipping(const Rect& rect) {
    clipped_ = true;
    clip_ = rect;
}

// The count is stored by Append(), so a move is reported until the canvas collects this renderer
// again.
bool CanvasRenderer::HasMoved() const { return drawnMoveCount_ != Owner().MoveCount(); }

void CanvasRenderer::Append(std::vector<DrawCall>& calls, const Matrix4& toCanvas, int order, bool closing,
                            float opacity) {
    // Needed even if nothing is drawn: otherwise this renderer wouldn't notice moves of objects above it.
    const Matrix4& toWorld = Owner().ToWorld();
    drawnMoveCount_ = Owner().MoveCount();
    if (culled_ || mesh_->indices.empty() || color_.a * opacity == 0) return;
    // Slot i draws part i of the mesh, so without materials nothing is drawn. The closing pass
    // repeats only part 0.
    const std::size_t parts = closing ? 1 : materials_.size();
    for (std::size_t i = 0; i < parts; ++i) {
        DrawCall& call = calls.emplace_back();
        call.mesh = mesh_;
        std::tie(call.first, call.count) = mesh_->Part(i);
        call.material = closing ? closing_ : materials_[i] ? materials_[i] : Material::DefaultUI();
        call.texture = texture_ ? texture_ : Texture::White();
        call.alpha = alpha_;
        call.toWorld = toWorld;
        call.tint = color_;
        call.tint.a *= opacity;
        call.order = order;
        call.layer = Owner().Layer();
        call.mergeable = true;
        if (clipped_) {
            call.clipped = true;
            call.clip = clip_;
            // Leads from the world to the canvas, not from the element. It therefore still fits
            // after the batcher has moved the vertices into the world.
            call.toClip = toCanvas;
        }
    }
}

namespace {
std::vector<Canvas*> canvases;
}
const std::vector<Canvas*>& Canvas::All() { return canvases; }
void Canvas::WhenEnabled() { canvases.push_back(this); }
void Canvas::WhenDisabled() { std::erase(canvases, this); }

// Goes on to the top of the tree, since the last canvas found is the outermost. Without one above,
// the canvas is its own root.
Canvas& Canvas::Root() {
    Canvas* root = this;
    for (SceneObject* o = Owner().Parent(); o; o = o->Parent())
        if (auto* above = o->Get<Canvas>()) root = above;
    return *root;
}

float Canvas::ScaleFactor() const {
    const Canvas& root = Root();
    const Rect screen = root.PixelRect();
    // The smaller ratio makes both directions fit: a screen of 1920 x 1440 with a reference of
    // 1280 x 720 gives min(1.5, 2) = 1.5. Fit() then makes the canvas 1280 x 960.
    return std::min(screen.w / root.referenceResolution.x, screen.h / root.referenceResolution.y);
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
    Vector3 place{screen.w * rect.Pivot().x, screen.h * rect.Pivot().y, 0};
    Quaternion rotation;
    float unit = scale;
    if (eye) {
        // The height of what the camera sees at planeDistance, in world units. Divided by the
        // canvas's height in its own units, it gives the scale: 10 / 720 for an orthographicSize
        // of 5 and a canvas 720 high.
        const float height = eye->orthographic
                                 ? eye->orthographicSize * 2
                                 : 2 * planeDistance * std::tan(ToRadians(eye->fieldOfView) / 2);
        unit = height / (screen.h / scale);
        rotation = eye->Owner().ToWorld().Rotation();
        place = eye->Owner().WorldPosition() + rotation * Vector3(0, 0, planeDistance);
        // SetPosition() takes a place relative to the parent, and this one is in the world.
        if (const SceneObject* parent = rect.Parent()) place = parent->ToWorld().Inverse().Point(place);
    }
    // Set only what differs: everything below would count as moved.
    if (rect.Position() != place) rect.SetPosition(place);
    if (rect.Rotation() != rotation) rect.SetRotation(rotation);
    if (rect.Scale() != Vector3(unit, unit, unit)) rect.SetScale({unit, unit, unit});
}

std::optional<int> Canvas::Order() const {
    return overrideSorting && Enabled() ? std::optional(sortingOrder) : std::nullopt;
}

// `order` and `group` are copies, so what a nested canvas or a group changes holds for this object
// and those below it, but not for its siblings.
void Canvas::Walk(SceneObject& object, int order, const CanvasGroup* group) {
    if (!object.Active()) return;
    CanvasRenderer* renderer = nullptr;
    for (const Ref<Component>& c : object.Components()) {
        Component& component = *c;
        const std::type_info& kind = typeid(component);   // these three have no derived classes
        if (kind == typeid(CanvasRenderer)) {
            if (component.Enabled()) renderer = &static_cast<CanvasRenderer&>(component);
        } else if (kind == typeid(Canvas) && &component != this) {
            auto& nested = static_cast<Canvas&>(component);
            if (!nested.Enabled()) return;   // skips everything that it would draw
            orders_.emplace_back(&nested, nested.Order());
            order = nested.Order().value_or(order);
        } else if (kind == typeid(CanvasGroup)) {
            auto& inner = static_cast<CanvasGroup&>(component);
            // Links the group to the one above it, which Opacity() follows, and makes it the
            // current one.
            inner.outer_ = std::exchange(group, &inner);
        }
    }
    if (renderer) steps_.push_back({renderer, order, false, group});
    for (std::size_t i = 0; i < object.ChildCount(); ++i) Walk(object.Child(i), order, group);
    // Comes after the steps of all children, so that a mask's stencil lasts until they are drawn.
    if (renderer) steps_.push_back({renderer, order, true, group});
}

bool Canvas::Resorted() const {
    return seenOrder_ != sortingOrder || !std::all_of(orders_.begin(), orders_.end(), [](const auto& entry) {
               return entry.first->Order() == entry.second;
           });
}

void Canvas::Collect(std::vector<DrawCall>& calls) {
    // The tree's count must be compared first: Resorted() follows the pointers in orders_, which
    // are valid only while the tree is the same.
    if (seenTreeChangeCount_ != Engine::Get().TreeChangeCount() || Resorted()) {
        seenTreeChangeCount_ = Engine::Get().TreeChangeCount();
        steps_.clear();
        orders_.clear();
        Walk(Owner(), seenOrder_ = sortingOrder, nullptr);
        // Must be stable: steps of equal order keep the order of the tree, and closing steps stay
        // behind what they enclose.
        std::stable_sort(steps_.begin(), steps_.end(),
                         [](const Step& a, const Step& b) { return a.order < b.order; });
        int depth = 0;
        for (const Step& step : steps_)
            if (!step.closing) step.renderer->depth_ = depth++;
    }
    const Matrix4 toCanvas = Owner().ToWorld().Inverse();
    for (const Step& step : steps_)
        if (!step.closing || step.renderer->closing_)
            step.renderer->Append(calls, toCanvas, step.order, step.closing,
                                  step.group ? step.group->Opacity() : 1);
}

Vector2 Canvas::SnapPoint(const Vector2& point, const RectObject& element) const {
    const Canvas& root = Root();
    if (!root.pixelPerfect) return point;
    const float scale = ScaleFactor();
    const Rect area = root.OwnerRect().Area();   // its corner is the screen's corner
    const Matrix4 toRoot = root.Owner().ToWorld().Inverse() * element.ToWorld();
    // An element is this small only while it grows or shrinks. Without depth, the matrix has no inverse.
    if (const Vector3 size = toRoot.Scale(); size.x < 0.5f || size.z == 0) return point;
    const Vector3 p = toRoot.Point(point);
    // Rounds the distance from the corner in pixels. With a scale of 1.5 and the corner at -640,
    // -629.8 is 15.3 pixels away, becomes 15, and ends at -630.
    const auto snap = [scale](float v, float from) { return std::round((v - from) * scale) / scale + from; };
    return toRoot.Inverse().Point({snap(p.x, area.x), snap(p.y, area.y), p.z}).XY();
}

Rect Canvas::SnapRect(const RectObject& element) const {
    const Rect area = element.Area();
    if (!Root().pixelPerfect) return area;
    // Both corners are rounded separately, so each edge meets a pixel, while the size may change
    // by a fraction of one.
    const Vector2 min = SnapPoint({area.x, area.y}, element),
                  max = SnapPoint({area.Right(), area.Top()}, element);
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}
