/*
 * Keeps the tree of objects and tells components about changes in it. Parents own their children
 * through Ref and children point back with plain pointers, so moving or destroying an object must
 * update both sides. Hooks can change the tree while it is being walked, which is why the loops
 * that call them go by index and a local Ref holds the object concerned. World matrices are
 * computed on demand in ToWorld and invalidated downwards by MarkMoved.
 */
#include "engine/scene_object.h"
#include "engine/engine.h"
#include "engine/rect_object.h"

SceneObject& Component::Owner() const {
    if (!owner_) throw NullReference();
    return *owner_;
}

RectObject& Component::OwnerRect() const { return static_cast<RectObject&>(Owner()); }

bool Component::ActiveAndEnabled() const {
    return enabled_ && !Destroyed() && owner_ && owner_->ActiveInHierarchy();
}

void Component::SetEnabled(bool enabled) {
    if (enabled == enabled_) return;
    enabled_ = enabled;
    if (owner_) Engine::Get().TreeChanged();
    CheckActive();
}

void Component::CheckActive() {
    const bool active = ActiveAndEnabled();
    if (active == active_) return;
    // Set before the hook runs, so that a nested CheckActive compares with the new state and
    // doesn't tell the same change twice.
    active_ = active;
    Tell(active ? &Component::WhenEnabled : &Component::WhenDisabled);
}

void Component::Tell(void (Component::*hook)()) {
    const Ref<Component> alive = this;
    Guard(*this, [&] { (this->*hook)(); });
}

SceneObject::SceneObject() {
    static int last = 0;
    id_ = ++last;
}

SceneObject::~SceneObject() {
    // Components and children may live on through a Ref held elsewhere. Without this, their
    // pointers back to this object would dangle; so Owner() throws NullReference instead.
    for (const Ref<Component>& c : components_) c->owner_ = nullptr;
    for (const Ref<SceneObject>& child : children_) child->parent_ = nullptr;
}

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
    auto object = make<SceneObject>();
    object->name_ = std::move(name);
    // From here on the parent's list owns the object, so the returned reference stays valid when
    // the local Ref goes. There is no earlier place in the world to keep, hence false.
    object->SetParent(parent ? parent : &Engine::Get().Root(), false);
    return *object;
}

bool SceneObject::ActiveInHierarchy() const {
    for (const SceneObject* o = this; o; o = o->parent_)
        if (!o->active_ || o->Destroyed()) return false;
    return true;
}

void SceneObject::SetActive(bool active) {
    if (active == active_) return;
    active_ = active;
    Engine::Get().TreeChanged();
    CheckActive();
}

void SceneObject::CheckActive() {
    for (std::size_t i = 0; i < components_.size(); ++i) components_[i]->CheckActive();
    for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->CheckActive();
}

void SceneObject::SetParent(SceneObject* parent, bool keepPlace) {
    if (parent == parent_) return;
    // Starts at the new parent itself, so an object can't become its own parent either. A cycle
    // would make the walks up the tree endless.
    for (SceneObject* above = parent; above; above = above->parent_)
        if (above == this) throw std::invalid_argument("an object can't be its own ancestor");
    // The old parent's list may hold the last other Ref, and it is erased below.
    const Ref<SceneObject> alive = this;
    if (parent_) TellBelow(&Component::WhenParentChanging);
    // Must be taken while the old parent is still set. It also makes this matrix valid, so that
    // MarkMoved below passes the change on to the children.
    const Matrix4 before = ToWorld();

    if (SceneObject* old = std::exchange(parent_, parent)) {
        std::erase(old->children_, alive);
        old->Tell(&Component::WhenChildrenChanged);
    }
    if (parent_) parent_->children_.push_back(alive);
    Engine::Get().TreeChanged();
    MarkMoved();
    if (parent_ && keepPlace) {
        // The new local matrix undoes the parent's and then applies the old world matrix. Under a
        // parent at x = 10 with scale 2, an object at x = 4 in the world gets (4 - 10) / 2 = -3.
        const Matrix4 local = parent_->ToWorld().Inverse() * before;
        SetPosition(local.Translation());
        SetRotation(local.Rotation());
        SetScale(local.Scale());
    }
    OnParentRectChanged();
    if (parent_) parent_->Tell(&Component::WhenChildrenChanged);
    TellBelow(&Component::WhenParentChanged);
    CheckActive();
}

std::size_t SceneObject::SiblingIndex() const {
    if (!parent_) return 0;
    const auto& all = parent_->children_;
    return std::find_if(all.begin(), all.end(), [&](auto& o) { return o.get() == this; }) - all.begin();
}

void SceneObject::SetSiblingIndex(std::size_t index) {
    if (!parent_) return;
    auto& all = parent_->children_;
    const std::size_t from = SiblingIndex();
    index = std::min(index, all.size() - 1);
    if (index == from) return;
    const auto first = all.begin();
    // Rotating moves one object and keeps the order of the others. In A B C D, moving D to 1 gives
    // A D B C, and moving A to 2 gives B C A D.
    if (index < from)
        std::rotate(first + index, first + from, first + from + 1);
    else
        std::rotate(first + from, first + from + 1, first + index + 1);
    Engine::Get().TreeChanged();
    parent_->Tell(&Component::WhenChildrenChanged);
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    for (const SceneObject* o = parent_; o; o = o->parent_)
        if (o == &other) return true;
    return false;
}

SceneObject* SceneObject::Find(std::string_view name) {
    if (name_ == name) return this;
    for (const Ref<SceneObject>& child : children_)
        if (SceneObject* found = child->Find(name)) return found;
    return nullptr;
}

void SceneObject::Attach(const Ref<Component>& component, std::uint8_t steps) {
    // The owner must be set before any hook, as hooks may call Owner(). WhenCreated comes before
    // the first WhenEnabled, which CheckActive sends only if the object is active in the tree.
    component->owner_ = this;
    component->steps_ = steps;
    components_.push_back(component);
    Engine::Get().Register(component);
    Engine::Get().TreeChanged();
    component->Tell(&Component::WhenCreated);
    component->CheckActive();
}

void SceneObject::Tell(void (Component::*hook)()) {
    const Ref<SceneObject> alive = this;
    for (std::size_t i = 0; i < components_.size(); ++i)
        if (!components_[i]->Destroyed()) components_[i]->Tell(hook);
}

void SceneObject::TellBelow(void (Component::*hook)()) {
    Tell(hook);
    for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->TellBelow(hook);
}

void SceneObject::Destroy() {
    if (Destroyed()) return;
    const Ref<SceneObject> alive = this;
    // Runs while parent_ is still set, so hooks can reach the objects above. The subtree stays
    // linked to this object, and only this object is cut from its parent.
    DestroyTree();
    if (SceneObject* old = std::exchange(parent_, nullptr)) {
        std::erase(old->children_, alive);
        old->Tell(&Component::WhenChildrenChanged);
    }
    Engine::Get().TreeChanged();
    Engine::Get().FreeLater(alive);
}

// Children go first, so that their components can still use the objects above them in WhenDestroyed.
void SceneObject::DestroyTree() {
    for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->DestroyTree();
    // Marking the object first makes ActiveInHierarchy() false, so CheckActive below sends
    // WhenDisabled to the components that were active, ahead of their WhenDestroyed.
    MarkDestroyed();
    for (std::size_t i = 0; i < components_.size(); ++i) {
        const Ref<Component> component = components_[i];
        if (component->Destroyed()) continue;
        component->CheckActive();
        component->MarkDestroyed();
        component->Tell(&Component::WhenDestroyed);
    }
}

void SceneObject::DestroyComponent(Component& component) {
    if (component.Destroyed() || component.owner_ != this) return;
    const Ref<Component> alive = &component;
    // The object itself stays active here, so the component has to be disabled for CheckActive to
    // send WhenDisabled.
    component.enabled_ = false;
    component.CheckActive();
    component.MarkDestroyed();
    component.Tell(&Component::WhenDestroyed);
    std::erase(components_, alive);
    Engine::Get().TreeChanged();
    Engine::Get().FreeLater(alive);
}

void SceneObject::SetPosition(const Vector3& position) {
    position_ = position;
    MarkMoved();
}

void SceneObject::SetRotation(const Quaternion& rotation) {
    rotation_ = rotation;
    MarkMoved();
}

void SceneObject::SetScale(const Vector3& scale) {
    scale_ = scale;
    MarkMoved();
}

// If a matrix is valid, so are all those above it. So the recursion can stop at an invalid one.
void SceneObject::MarkMoved() {
    // Counted before the early return, so a move also shows when the matrix was already invalid.
    ++moveCount_;
    if (!toWorldValid_) return;
    toWorldValid_ = false;
    for (const Ref<SceneObject>& child : children_) child->MarkMoved();
}

const Matrix4& SceneObject::ToWorld() const {
    if (!toWorldValid_) {
        const Matrix4 local = Matrix4::TRS(Position(), rotation_, scale_);
        // The recursion validates the matrices above first, which keeps the rule that MarkMoved
        // relies on.
        toWorld_ = parent_ ? parent_->ToWorld() * local : local;
        toWorldValid_ = true;
    }
    return toWorld_;
}

Vector3 SceneObject::WorldPosition() const { return ToWorld().Translation(); }

void SceneObject::SetWorldPosition(const Vector3& position) {
    SetPosition(parent_ ? parent_->ToWorld().Inverse().Point(position) : position);
}
