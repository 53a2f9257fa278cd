#include "core/ui/ui_component.h"
#include "base/game_logging.h"

namespace GameUI {
FIELDS(UIComponent, FIELD_AS("enabled", active_))

bool UIToolComponent::Visiable() const {
    const UIComponent* host = host_.get();
    return host && host->Visiable();
}

bool UIComponent::Initialize() {
    if (init_) return true;
    visiable_ = false;
    for (UIToolComponent* tool : Owner().GetAll<UIToolComponent>()) tools_.emplace_back(tool);
    const std::size_t found = tools_.size();
    for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->Initialize();
    OnInit();
    for (std::size_t i = 0; i < tools_.size(); ++i) tools_[i]->OnInit(*this);
    init_ = true;
    for (std::size_t i = 0; i < found && i < tools_.size(); ++i) OnToolAdd(*tools_[i]);
    return true;
}

void UIComponent::RestoreView() {
    const UIComponent* parent = parent_.get();
    const bool visible = active_ && (!parent || parent->Destroyed() || parent->visiable_);
    if (visible == visiable_) return;
    visiable_ = visible;
    if (visible && !begun_) {
        begun_ = true;
        OnStart();
        for (std::size_t i = 0; i < tools_.size(); ++i) tools_[i]->OnStart();
    }
    for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->RestoreView();
    if (visible)
        Call_Show();
    else
        Call_Hide();
}
void UIComponent::Call_Show() {
    OnShow();
    for (std::size_t i = 0; i < tools_.size(); ++i) tools_[i]->OnShow();
}
void UIComponent::Call_Hide() {
    OnHide();
    for (std::size_t i = 0; i < tools_.size(); ++i) tools_[i]->OnHide();
}

void UIComponent::SetActive(bool active) {
    if (active == active_) return;
    active_ = active;
    if (init_) {
        if (!visiable_ && !active && begun_) TellDeActive();
        RestoreView();
    }
    if (layoutGroup_) layoutGroup_->OnElementDirty(*this);
}
void UIComponent::TellDeActive() {
    for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->TellDeActive();
    OnParentDeActiveWhileNotVisiable();
}

bool UIComponent::HasChild(const UIComponent* child) const {
    return std::any_of(children_.begin(), children_.end(), [&](auto& c) { return c.get() == child; });
}

UIComponent* UIComponent::AddChild(UIComponent* child, std::string_view anchor) {
    if (!child || child->Destroyed() || child->parent_.get() == this) return child;
    SceneObject* found = anchor.empty() ? nullptr : Owner().Find(anchor);
    return AddChild(child, found ? *found : Owner());
}

UIComponent* UIComponent::AddChild(UIComponent* child, SceneObject& anchor) {
    if (HasChild(child)) return child;
    if (UIComponent* old = child->parent_.get(); old && !old->Destroyed()) old->RemoveChild(child);
    child->Initialize();
    // Its values stay what they are below the new anchor, so that it stretches and hangs there as it did
    // before.
    const float depth = child->Owner().Position().z;
    const Vector2 place = child->rectTransform().AnchoredPosition();
    child->Owner().SetParent(&anchor, false);
    child->Owner().SetPosition({0, 0, depth});
    child->rectTransform().SetAnchoredPosition(place);
    child->SetCore(core_);
    child->parent_ = this;
    children_.emplace_back(child);
    child->RestoreView();
    return child;
}

void UIComponent::RemoveChild(UIComponent* child) {
    if (!child || child->Destroyed()) return;
    const auto at =
        std::find_if(children_.begin(), children_.end(), [&](auto& c) { return c.get() == child; });
    if (at == children_.end())
        return GameLogging::Error("try to remove a not exist child, uicomponent name-->{0}, child name-->{1}",
                                  Name(), child->Name());
    children_.erase(at);
    child->parent_ = {};
}

void UIComponent::SetCore(CoreUtil* core) {
    if (core == core_) return;
    core_ = core;
    for (const Ref<UIComponent>& child : children_)
        if (child) child->SetCore(core);
}

void UIComponent::Dispose() {
    if (UIComponent* parent = parent_.get(); parent && !parent->Destroyed()) parent->RemoveChild(this);
    DisposeInner();
}
void UIComponent::DisposeInner() {
    if (!init_) return;
    const Ref<UIComponent> alive = this;
    if (visiable_) SetActive(false);
    if (begun_) {
        begun_ = false;
        OnEnd();
        for (std::size_t i = 0; i < tools_.size(); ++i) tools_[i]->OnEnd();
    }
    init_ = false;
    for (const auto& child : std::vector(children_))
        if (child) child->DisposeInner();
    const std::vector tools = tools_;
    OnDispose();
    for (const auto& tool : tools) tool->OnDispose();
}
void UIComponent::OnDispose() {
    tools_.clear();
    children_.clear();
    parent_ = {};
}

void UIComponent::Attach(UIToolComponent& tool) {
    tool.OnInit(*this);
    if (begun_) tool.OnStart();
    if (visiable_) tool.OnShow();
    tools_.emplace_back(&tool);
    OnToolAdd(tool);
}
void UIComponent::RemoveTool(UIToolComponent* tool) {
    const Ref<UIToolComponent> alive = tool;
    const auto at = std::find(tools_.begin(), tools_.end(), alive);
    if (at == tools_.end()) return;
    tools_.erase(at);
    if (visiable_) tool->OnHide();
    if (begun_) tool->OnEnd();
    tool->OnDispose();
    Owner().DestroyComponent(*tool);
    OnToolRemove(*tool);
}
void UIComponent::OnSiblingChanged() {
    for (std::size_t i = 0; i < tools_.size(); ++i) tools_[i]->OnSiblingChanged();
}

void UIComponent::OnUpdate(float elapse) {
    for (std::size_t i = 0; i < children_.size(); ++i)
        if (const Ref<UIComponent> child = children_[i]; child && child->visiable_) child->OnUpdate(elapse);
    for (std::size_t i = 0; i < tools_.size(); ++i) tools_[i]->OnUpdate(elapse);
}

void UIComponent::OnLayoutElement(const Vector2& anchor, const Vector2& position, const Vector2& size) {
    RectObject& rect = rectTransform();
    rect.SetAnchors(anchor, anchor);
    rect.SetSizeDelta(size);
    rect.SetAnchoredPosition(position);
}
void UIComponent::WhenResized() {
    if (layoutGroup_) layoutGroup_->OnElementDirty(*this);
}
}   // namespace GameUI
