/*
 * Builds controls from templates, links them into a tree and takes them and their tools through
 * their life. Creation ends in Link() and Initialize(), which leave a control hidden;
 * RestoreView(), reached through AddChild() or SetActive(), starts and shows it. Visibility flows
 * down from parent to child, and RestoreView() keeps visible_ in step with active_ and the parent.
 * DisposeInner() undoes this in the order hide, end, dispose. Callbacks may change the tree while
 * it is being walked, so many loops use indexes or copies.
 */
#include "core/ui/ui_component.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "core/app/core_util.h"
#include "core/assets/asset_quality_mgr.h"
#include "core/assets/resources_mgr.h"
#include "core/panels/panel_draft.h"
#include "core/panels/ui_info.h"
#include "core/ui/ui_tools.h"
#include "engine/engine.h"
#include "engine/template.h"

namespace GameUI {
FIELDS(UIComponent, FIELD_AS("active", active_))

bool UIToolComponent::Visiable() const {
    // False before OnInit() has set the host and after OnDispose() has cleared it.
    const UIComponent* host = host_.get();
    return host && host->Visiable();
}

namespace {
// Creates a screen without a layout from its draft. Returns null if there is no screen with that name, which
// is logged.
SceneObject* Draft(const std::string& name) {
    const std::string layout = DraftLayout(name);
    if (!layout.empty()) return LoadTemplate(layout, "the draft of " + name, nullptr);
    GameLogging::Error("Unknown screen or control {0}", name);
    return nullptr;
}
}   // namespace

Ref<UIComponent> UIComponent::CreateUIComponent(const std::string& name) {
    if (name.empty()) return nullptr;
    const std::string path = UIManifestMgr::Instance().GetPanelPath(name);
    AssetQualityMgr::Instance().SetLODQuality(AssetStyle::Common);
    const bool exists = ResourcesMgr::Instance().Exist(path);
    const Ref<SceneObject> object = exists ? ResourcesMgr::Instance().GetRes<SceneObject>(path) : Draft(name);
    if (object) {
        object->SetName(name);
        return GetUIComponentFromSceneObject(object.get());
    }
    // An unknown name has already been logged by Draft(), so this reports just templates that
    // exist but gave no control.
    if (exists) GameLogging::Error("Can't create control {0}", path);
    return nullptr;
}

void UIComponent::CreateUIComponent(const std::string& name, const Created& callback,
                                    std::vector<int>& loading) {
    // The number of the load is known only once GetResAsync() returns, after the callback has been
    // built, so both share it through this pointer. It stays 0 when nothing is loaded
    // asynchronously, and the callback then runs before this method returns.
    const auto id = std::make_shared<int>(0);
    const auto create = [=, &loading](Object* loaded) {
        std::erase(loading, *id);
        auto* const object = static_cast<SceneObject*>(loaded);
        if (object) object->SetName(name);
        const Ref<UIComponent> component = GetUIComponentFromSceneObject(object);
        if (!component)
            GameLogging::Fatal(FatalDefine::UIComponentExtensionNullException, "Can't create control {0}",
                               name);
        if (callback) callback(component);
    };
    if (name.empty()) return create(nullptr);
    const std::string path = UIManifestMgr::Instance().GetPanelPath(name);
    AssetQualityMgr::Instance().SetLODQuality(AssetStyle::Common);
    if (!ResourcesMgr::Instance().Exist(path)) return create(Draft(name));
    *id = ResourcesMgr::Instance().Assets().GetResAsync(path, assetClass<SceneObject>, LoadType::Normal,
                                                        AssetCallback(create));
    if (*id) loading.push_back(*id);
}

// The tree of controls follows the tree of their objects.
void UIComponent::Link(SceneObject& object, UIComponent* parent) {
    // An object without a control passes on the nearest control above it: if A holds a plain
    // object that holds B, B becomes a child of A. Controls that already have the right parent
    // aren't added twice.
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
        SceneObject& below = object.Child(i);
        UIComponent* const child = below.Get<UIComponent>();
        if (child && child->parent_.get() != parent) {
            child->parent_ = parent;
            parent->children_.emplace_back(child);
        }
        Link(below, child ? child : parent);
    }
}

Ref<UIComponent> UIComponent::GetUIComponentFromSceneObject(SceneObject* object) {
    if (!object) return nullptr;
    const Ref<UIComponent> component = object->Get<UIComponent>();
    if (!component) {
        GameLogging::Error("{0} has no control at its root", object->Name());
        // The object was already created, so it is handed back here; the caller gets null and
        // couldn't do it.
        ResourcesMgr::Instance().RecycleRes(object);
        return nullptr;
    }
    // Just the root is marked. The controls below it stay static, so RecycleUIComponent() refuses
    // to recycle them on their own.
    component->isStatic_ = false;
    Link(*object, component.get());
    component->Initialize();
    return component;
}

Ref<UIComponent> UIComponent::CloneUiComponent(const SceneObject* object) {
    if (!object) return nullptr;
    SceneObject& copy = Clone(*object, nullptr);
    const Ref<UIComponent> component = copy.Get<UIComponent>();
    // Unlike GetUIComponentFromSceneObject(), which logs a missing control and returns null, this
    // throws.
    if (!component) throw std::invalid_argument(object->Name() + " is not a control");
    Link(copy, component.get());
    component->Initialize();
    return component;
}

void UIComponent::RecycleUIComponent(const Ref<UIComponent>& component) {
    if (!component) return;
    if (component->isStatic_)
        return GameLogging::Error("Can't recycle {0} alone: it belongs to its screen", component->Name());
    // Disposing comes first, so that OnHide, OnEnd and OnDispose still run on an object that
    // hasn't been given back.
    component->Dispose();
    ResourcesMgr::Instance().RecycleRes(&component->Owner());
}

bool UIComponent::Initialize() {
    if (init_) return true;
    visible_ = false;
    AddMissing();
    for (const Ref<Component>& c : Owner().Components())
        if (auto* tool = dynamic_cast<UIToolComponent*>(c.get()); tool && !tool->Destroyed())
            tools_.emplace_back(tool);
    // Tools added with AddTool() during the callbacks below are announced by Attach() itself. With
    // two tools found here and a third added in OnInit(), the last loop calls OnToolAdd() for the
    // first two only.
    const std::size_t found = tools_.size();
    // Children come first, so OnInit() can rely on theirs being initialized.
    for (std::size_t i = 0; i < children_.size(); ++i)
        if (const Ref<UIComponent> child = children_[i]) child->Initialize();
    Guard(*this, [&] { OnInit(); });
    for (std::size_t i = 0; i < tools_.size(); ++i) Guard(*this, [&] { tools_[i]->OnInit(*this); });
    init_ = true;
    for (std::size_t i = 0; i < found && i < tools_.size(); ++i) OnToolAdd(*tools_[i]);
    return true;
}

CoreRes& UIComponent::Resource() const { return core_ ? core_->Resource() : Singleton<CoreRes>::Instance(); }
TimerManagerBase& UIComponent::Timer() const { return core_ ? core_->Timer() : TimerManager::Instance(); }

void UIComponent::RestoreView() {
    const UIComponent* parent = parent_.get();
    const bool visible = active_ && (!parent || parent->Destroyed() || parent->visible_);
    // If nothing changes here, the controls below aren't visited either. A control that joins a
    // visible parent therefore needs its own call, which AddChild() makes.
    if (visible == visible_) return;
    visible_ = visible;
    if (visible && !begun_) {
        begun_ = true;
        Take(&UIComponent::OnStart, &UIToolComponent::OnStart);
    }
    // Children are shown or hidden before this control's own OnShow or OnHide. If a child's OnShow
    // deactivates this control, the inner call sets visible_ back to false while wasShown_ is
    // still false, so neither OnShow nor OnHide is called here.
    for (std::size_t i = 0; i < children_.size(); ++i)
        if (const Ref<UIComponent> child = children_[i]) child->RestoreView();
    // Callbacks below may have hidden and shown it again; OnShow and OnHide have been called then.
    if (std::exchange(wasShown_, visible_) == visible_) return;
    if (visible_)
        Call_Show();
    else
        Call_Hide();
}

void UIComponent::Call_Show() { Take(&UIComponent::OnShow, &UIToolComponent::OnShow); }
void UIComponent::Call_Hide() { Take(&UIComponent::OnHide, &UIToolComponent::OnHide); }

void UIComponent::Take(void (UIComponent::*step)(), void (UIToolComponent::*toolStep)()) {
    // The control goes before its tools, and each call has its own guard, so a failing one doesn't
    // keep the others from their step.
    Guard(*this, [&] { (this->*step)(); });
    for (std::size_t i = 0; i < tools_.size(); ++i) Guard(*this, [&] { (*tools_[i].*toolStep)(); });
}

void UIComponent::SetActive(bool active) {
    if (active == active_) return;
    active_ = active;
    // Before Initialize() just the switch is stored; it takes effect at the first RestoreView().
    if (init_) {
        // While a parent hides this control, RestoreView() finds no change and OnHide isn't
        // called. This is how a control that has been started still learns that it was switched
        // off.
        if (!visible_ && !active && begun_) NotifyDeactivated();
        RestoreView();
    }
    if (layoutGroup_) layoutGroup_->OnElementDirty(*this);
}

void UIComponent::NotifyDeactivated() {
    for (std::size_t i = 0; i < children_.size(); ++i)
        if (const Ref<UIComponent> child = children_[i]) child->NotifyDeactivated();
    OnDeactivatedWhileHidden();
}

bool UIComponent::HasChild(const UIComponent* child) const {
    return std::any_of(children_.begin(), children_.end(), [&](auto& c) { return c.get() == child; });
}

UIComponent* UIComponent::AddChild(UIComponent* child, std::string_view anchor) {
    // A child that is already here stays under its present object, even if another anchor is
    // given.
    if (!child || child->Destroyed() || child->parent_.get() == this) return child;
    SceneObject* found = anchor.empty() ? nullptr : Owner().Find(anchor);
    return AddChild(child, found ? *found : Owner());
}

UIComponent* UIComponent::AddChild(const std::string& uiName, std::string_view anchor) {
    return AddChild(CreateUIComponent(uiName).get(), anchor);
}

UIComponent* UIComponent::AddChild(UIComponent* child, SceneObject& anchor) {
    if (HasChild(child)) return child;
    // RemoveChild() leaves visible_ as it is, and RestoreView() below compares it with the new
    // parent. A move from one visible parent to another thus calls neither OnHide nor OnShow.
    if (UIComponent* old = child->parent_.get(); old && !old->Destroyed()) old->RemoveChild(child);
    child->Initialize();
    UIToolsOld::SetRectParent(anchor, child->rectTransform());
    child->SetCore(core_);
    child->parent_ = this;
    children_.emplace_back(child);
    if (auto* const group = dynamic_cast<IUILayoutGroup*>(this)) group->OnElementDirty(*child);
    child->RestoreView();
    return child;
}

void UIComponent::RemoveChild(UIComponent* child) {
    if (!child || child->Destroyed()) return;
    const auto found =
        std::find_if(children_.begin(), children_.end(), [&](auto& c) { return c.get() == child; });
    if (found == children_.end())
        return GameLogging::Error("Can't remove {1} from {0}: it isn't a child", Name(), child->Name());
    // Changes the tree of controls but not that of objects. The child is neither hidden nor
    // disposed, and its object stays where it was.
    children_.erase(found);
    child->parent_ = {};
    if (auto* const group = dynamic_cast<IUILayoutGroup*>(this)) group->OnElementDirty(*child);
}

void UIComponent::SetCore(CoreUtil* core) {
    // Stopping here relies on the controls below having the same core, which AddChild() ensures
    // for new children.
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
    // Parents and callbacks may drop their references on the way, so this one keeps the control
    // until the end.
    const Ref<UIComponent> alive = this;
    if (visible_) {
        // Hides the controls below as well, so they get OnHide before any of them is ended.
        SetActive(false);
        active_ = true;   // restored for the next Initialize()
    }
    if (begun_) {
        begun_ = false;
        OnEnd();
        for (std::size_t i = 0; i < tools_.size(); ++i) tools_[i]->OnEnd();
    }
    // Cleared before the children and OnDispose(), so that a nested Dispose() returns at once and
    // SetActive() does no more than store its value.
    init_ = false;
    for (const auto& child : std::vector(children_))
        if (child) child->DisposeInner();
    // OnDispose() clears tools_, but the tools are disposed after it, so they are taken from a
    // copy.
    const std::vector tools = tools_;
    OnDispose();
    for (const auto& tool : tools) tool->OnDispose();
}

void UIComponent::OnDispose() {
    // The callbacks of these loads refer to loading_ and would hand controls to one that has been
    // disposed.
    for (const int load : std::exchange(loading_, {})) ResourcesMgr::Instance().StopLoad(load);
    tools_.clear();
    children_.clear();
    parent_ = {};
}

void UIComponent::Attach(UIToolComponent& tool) {
    // The tool catches up with its host: on a visible control it gets OnInit, OnStart and OnShow
    // at once, on one that was started but is hidden just the first two. RestoreView() brings the
    // rest.
    tool.OnInit(*this);
    if (begun_) tool.OnStart();
    if (visible_) tool.OnShow();
    tools_.emplace_back(&tool);
    OnToolAdd(tool);
}

void UIComponent::RemoveTool(UIToolComponent* tool) {
    // Erasing the tool drops the control's reference, yet the tool is used down to the last line.
    const Ref<UIToolComponent> alive = tool;
    const auto found = std::find(tools_.begin(), tools_.end(), alive);
    if (found == tools_.end()) return;
    tools_.erase(found);
    if (visible_) tool->OnHide();
    if (begun_) tool->OnEnd();
    tool->OnDispose();
    Owner().DestroyComponent(*tool);
    OnToolRemove(*tool);
}

void UIComponent::OnSiblingChanged() {
    for (std::size_t i = 0; i < tools_.size(); ++i) tools_[i]->OnSiblingChanged();
    for (const Ref<UIComponent>& child : children_)   // their order has changed with it
        if (child) child->OnSiblingChanged();
}

void UIComponent::OnUpdate(float elapse) {
    // Hidden children are skipped with everything below them. This control's own visibility isn't
    // checked, so that is up to the caller.
    for (std::size_t i = 0; i < children_.size(); ++i)
        if (const Ref<UIComponent> child = children_[i]; child && child->visible_) child->OnUpdate(elapse);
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
