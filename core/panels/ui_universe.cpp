/*
 * Connects a named screen with its view, its place on the screen and the panels shown inside it.
 * SwitchView and SwitchViewAsync both end in Attach, which makes a view the current one and mounts
 * it. The view, the mount and the start can come in different orders, so the wanted state is kept
 * in fields and applied once the missing part arrives. Loaded views stay in views_ for reuse until
 * Dispose.
 */
#include "core/panels/ui_universe.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/ui_universe_mgr.h"
#include "core/panels/ui_universe_registry.h"

using namespace GameUI;

Ref<UIUniverse> UIUniverse::Create(const std::string& name) {
    // A tab control has a copy of its screen for each tab: "$NAME_Tab_KEY".
    const std::string screen = name.starts_with('$') ? name.substr(1, name.find("_Tab_") - 1) : name;
    // For "$Bag_Tab_2" the screen is "Bag": "_Tab_" is found at 4, so 3 characters are taken after
    // the $. The universe keeps the full name, which tells the tabs apart.
    if (const UIUniverseInfo* const info = UIUniverseInfoMgr::Instance().GetInfo(screen))
        return make<UIUniverse>(name, *info);
    GameLogging::Error("Screen {0} is missing from uiuniverses.json", screen);
    return nullptr;
}

UIUniverse::UIUniverse(std::string name, const UIUniverseInfo& data) : name_(std::move(name)), data_(data) {}
UIUniverse::~UIUniverse() = default;

void UIUniverse::OnStart() {
    // Set at each start, because Close and Destroy must go to the manager that opened it last.
    selfMgr_ = Parent();
    intent_ = UIUniverseManager::Instance().Pending(name_);
    // The view may have been loaded before the start, when Attach left it inactive.
    if (view_) view_->SetActive(viewActive_);
}

void UIUniverse::OnEnd() {
    if (view_) view_->SetActive(false);
}

void UIUniverse::OnUpdate(float elapse) {
    // The local reference keeps the view alive if its own update switches to another one or
    // disposes of this universe.
    if (const Ref<UIPanel> view = view_) view->OnUpdate(elapse);
}

void UIUniverse::SetViewActive(bool active) {
    // Remembered even when there is nothing to switch yet; OnStart and Attach apply it later.
    viewActive_ = active;
    if (Started() && view_) view_->SetActive(active);
}

void UIUniverse::SetOrder(int order) {
    order_ = order;
    if (view_) view_->SetOrder(order);
}

void UIUniverse::SwitchView(const std::string& viewName) {
    Ref<UIPanel>& view = views_[viewName];
    if (view)
        Attach(view);
    else
        OnViewCreated(UIComponent::CreateUIComponent(viewName));
}

void UIUniverse::SwitchViewAsync(const std::string& viewName, const Callback<void(UIUniverse&)>& callback) {
    // There is one slot, so a later request replaces a callback that is still waiting.
    asyncCreateCallback_ = callback;
    if (views_[viewName]) return SwitchView(viewName);
    // The load is noted in asyncLoading_ so that Dispose can stop it.
    UIComponent::CreateUIComponent(viewName, bind<&UIUniverse::OnViewCreated>(this), asyncLoading_);
}

void UIUniverse::OnViewCreated(const Ref<UIComponent>& component) {
    // A failed load leaves the current view as it is, and no callback runs.
    if (!component) return;
    // Stored under the component's own name, which must equal the requested viewName for a later
    // switch to find it.
    Ref<UIPanel>& view = views_[component->Name()];
    const Ref<UIPanel> panel = dynamic_cast<UIPanel*>(component.get());
    // It was requested twice in the meantime.
    if (!panel || view) UIComponent::RecycleUIComponent(component);
    if (panel && !view) view = panel;
    // After a double request the first copy is attached again, so the second request still gets
    // its callback.
    if (view) Attach(view);
}

void UIUniverse::Attach(const Ref<UIPanel> panel) {
    const bool isNew = panel != view_;
    if (isNew) {
        if (view_) view_->SetActive(false);
        view_ = panel;
        panel->SetContext(*this);
        MountView();
    }
    // The slot is emptied before the call, so the callback can request another view and set a new
    // callback. It runs before the new panel is activated below.
    if (const auto created = std::exchange(asyncCreateCallback_, {})) created(*this);
    if (!isNew) return;
    panel->SetActive(Started() && viewActive_);
    if (Started()) panel->RestoreView();
}

void UIUniverse::SetMount(RectObject* mount, bool isRoot) {
    if (mount == mount_.get()) {
        // Another copy may have been registered since.
        if (isRoot && isRoot_) UIUniverseRegistry::Instance().Register(*this);
        return;
    }
    // Done before the fields change, so that Mount() and IsRoot() still give the old place during
    // the call.
    if (mount_) UIUniverseRegistry::Instance().Unregister(*this);
    mount_ = mount;
    isRoot_ = isRoot;
    if (isRoot) UIUniverseRegistry::Instance().Register(*this);
    MountView();
}

void UIUniverse::MountView() {
    // Called when a view arrives and when a mount is set; whichever comes second does the work.
    if (!mount_ || !view_) return;
    if (view_->Owner().Parent() == mount_.get()) return view_->SetOrder(order_);
    view_->Owner().SetParent(mount_.get(), false);
    view_->Mount(order_);
}

void UIUniverse::Bring2Top() {
    if (mount_) UIUniverseRegistry::Instance().Bring2Top(*this);
}

void UIUniverse::Close() {
    // A hidden screen isn't started, so closing it again does nothing. Destroy has no such check,
    // because it also removes hidden ones.
    if (!Started()) return;
    if (auto* const owner = dynamic_cast<IUIUniverseMgr*>(selfMgr_.get())) owner->HideUI(name_);
}

void UIUniverse::Destroy() {
    if (auto* const owner = dynamic_cast<IUIUniverseMgr*>(selfMgr_.get())) owner->DestroyUI(name_);
}

UIUniverseMgr& UIUniverse::SubMgr() {
    if (!subMgr_) subMgr_ = std::make_unique<UIUniverseMgr>(*this);
    return *subMgr_;
}

UIUniverse* UIUniverse::ShowUI(const std::string& uiName, RectObject* mount, const Intent& intent,
                               const ViewOptions& options) {
    // Without a mount the new panel goes into this screen's view, which must exist by then.
    if (!mount && !view_) throw std::logic_error(name_ + " isn't loaded yet and can't show " + uiName);
    return SubMgr().ShowUI(uiName, mount ? mount : &view_->rectTransform(), intent, options);
}

UIUniverse* UIUniverse::ShowUI(const std::string& uiName, std::string_view mount, const Intent& intent,
                               const ViewOptions& options) {
    // An empty or unknown name, or an object that isn't a RectObject, gives null, and the panel
    // then fills the whole view.
    SceneObject* const found = view_ && !mount.empty() ? view_->Owner().Find(mount) : nullptr;
    return ShowUI(uiName, dynamic_cast<RectObject*>(found), intent, options);
}

void UIUniverse::HideUI(const std::string& uiName) { SubMgr().HideUI(uiName); }
bool UIUniverse::DestroyUI(const std::string& uiName) { return SubMgr().DestroyUI(uiName); }

void UIUniverse::InverseBack(const Callback<void(UIUniverse&)>& callback) {
    if (callback) callback(*this);
}

void UIUniverse::Dispose() {
    // Keeps this object alive to the end of the method, even if a call below drops the last other
    // reference.
    const Ref<UIUniverse> alive = this;
    // The inner panels go first, while the view that they may be mounted in still exists.
    subMgr_ = nullptr;
    view_ = nullptr;
    // The map is emptied before the loop, so calls made from it find no views that are being
    // recycled.
    for (const auto& [name, view] : std::exchange(views_, {})) {
        // Entries are empty for views that were requested but haven't arrived.
        if (!view) continue;
        UIUniverseRegistry::Instance().DetachPanels(view->Owner());
        view->UnMount();
        UIComponent::RecycleUIComponent(view);
    }
    if (mount_ && isRoot_) UIUniverseRegistry::Instance().Unregister(*this);
    mount_ = {};
    // A load that finished later would hand its view to a universe that has already been cleared.
    for (const int load : std::exchange(asyncLoading_, {})) ResourcesMgr::Instance().StopLoad(load);
    BaseUniverse::Dispose();
}
