#include "core/panels/ui_universe.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/ui_universe_mgr.h"
#include "core/panels/ui_universe_regestry.h"

using namespace GameUI;

Ref<UIUniverse> UIUniverse::Create(const std::string& name) {
    // A tab control has copies of its screens, one for each tab: "$NAME_Tab_KEY".
    const std::string known = name.starts_with('$') ? name.substr(1, name.find("_Tab_") - 1) : name;
    if (const UIUniverseInfo* const info = UIUniverseInfoMgr::Instance().GetInfo(known))
        return make<UIUniverse>(name, *info);
    GameLogging::Error("Cannot Find UIUniverse Data By name{0}", known);
    return nullptr;
}
UIUniverse::UIUniverse(std::string name, const UIUniverseInfo& data) : name_(std::move(name)), data_(data) {}
UIUniverse::~UIUniverse() = default;

void UIUniverse::OnStart() {
    selfMgr_ = Parent();
    intent_ = UIUniverseManager::Instance().Pending(name_);
    if (view_) view_->SetActive(viewActive_);
}
void UIUniverse::OnEnd() {
    if (view_) view_->SetActive(false);
}
void UIUniverse::OnUpdate(float elapse) {
    if (const Ref<UIPanel> view = view_) view->OnUpdate(elapse);
}
void UIUniverse::SetViewActive(bool active) {
    viewActive_ = active;
    if (Started() && view_) view_->SetActive(active);
}
void UIUniverse::SetOrder(int order) {
    order_ = order;
    if (view_) view_->SetOrder(order);
}

void UIUniverse::SwitchView(const std::string& viewName) {
    const auto known = views_.find(viewName);
    OnViewCreated(viewName, known != views_.end() ? Ref<UIComponent>(known->second)
                                                  : UIComponent::CreateUIComponent(viewName));
}
void UIUniverse::SwitchViewAsync(const std::string& viewName, const Callback<void(UIUniverse&)>& callback) {
    asyncCreateCallback_ = callback;
    if (views_.contains(viewName)) return SwitchView(viewName);
    UIComponent::CreateUIComponent(viewName, bind<&UIUniverse::OnViewLoaded>(this), asyncLoading_);
}
void UIUniverse::OnViewLoaded(const Ref<UIComponent>& component) {
    if (component) OnViewCreated(component->Name(), component);
}

void UIUniverse::OnViewCreated(const std::string& viewName, const Ref<UIComponent>& component) {
    if (!component || component == view_) return;
    const Ref<UIPanel> panel = dynamic_cast<UIPanel*>(component.get());
    if (!panel) return UIComponent::RecycleUIComponent(component);
    if (view_) view_->SetActive(false);
    view_ = views_[viewName] = panel;
    panel->SetContext(*this);
    MountView();
    if (const auto created = std::exchange(asyncCreateCallback_, {})) created(*this);
    panel->SetActive(Started() && viewActive_);
    if (Started()) panel->RestoreView();
}

void UIUniverse::SetMount(RectObject* mount, bool isRoot) {
    if (mount == mount_.get()) return;
    if (mount_) UIUniverseRegestry::Instance().UnRegest(*this);
    mount_ = mount;
    isRoot_ = isRoot;
    if (isRoot) UIUniverseRegestry::Instance().Regest(*this);
    MountView();
}
void UIUniverse::MountView() {
    if (!mount_ || !view_ || view_->Owner().Parent() == mount_.get()) return;
    view_->Owner().SetParent(mount_.get(), false);
    view_->Mount(order_);
}
void UIUniverse::Bring2Top() {
    if (mount_) UIUniverseRegestry::Instance().Bring2Top(*this);
}

void UIUniverse::Close() {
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
    if (!view_) throw std::logic_error("TODO:UI父View未加载完时开始Show子界面的情况暂未实现");
    return SubMgr().ShowUI(uiName, mount ? mount : &view_->rectTransform(), intent, options);
}
UIUniverse* UIUniverse::ShowUI(const std::string& uiName, std::string_view mount, const Intent& intent,
                               const ViewOptions& options) {
    SceneObject* const found = view_ && !mount.empty() ? view_->Owner().Find(mount) : nullptr;
    return ShowUI(uiName, dynamic_cast<RectObject*>(found), intent, options);
}
void UIUniverse::HideUI(const std::string& uiName) { SubMgr().HideUI(uiName); }
bool UIUniverse::DestroyUI(const std::string& uiName) { return SubMgr().DestroyUI(uiName); }

void UIUniverse::InverseBack(const Callback<void(UIUniverse&)>& callback) {
    if (callback) callback(*this);
}

void UIUniverse::Dispose() {
    const Ref<UIUniverse> alive = this;
    subMgr_ = nullptr;
    view_ = nullptr;
    for (const auto& [name, view] : std::exchange(views_, {})) {
        view->UnMount();
        UIComponent::RecycleUIComponent(view);
    }
    if (mount_ && isRoot_) UIUniverseRegestry::Instance().UnRegest(*this);
    mount_ = {};
    for (const int load : std::exchange(asyncLoading_, {})) ResourcesMgr::Instance().StopLoad(load);
    BaseUniverse::Dispose();
}
