#include "core/ui/ui_panel.h"
#include "base/game_logging.h"
#include "core/ui/above.h"
#include "core/ui/input_dispatcher.h"
#include "core/ui/ui_root.h"

namespace GameUI {
CoreUtil* UIPanelBusinessBase::Core() const { return proxy_ ? proxy_.get()->Core() : nullptr; }

void UIPanel::OnInit() {
    UIContainer::OnInit();
    Canvas* const own = Owner().Get<Canvas>();   // a copied panel has one
    canvas_ = own ? own : &Owner().Add<Canvas>();
    canvas_.get()->SetEnabled(false);
    isRoot_ = false;
}
void UIPanel::SetViewLogic(const Ref<UIPanelBusinessBase>& logic) {
    logic_ = logic;
    if (!logic) return;
    logic->proxy_ = this;
    logic->BindControls(*this);
    logic->OnInit(*this);
}

void UIPanel::OnStart() {
    UIContainer::OnStart();
    if (!hotAreaGroup_) Mount(Order());   // one that came with the layout of the panel around it
    if (logic_) logic_->OnStart();
}
void UIPanel::OnShow() {
    UIContainer::OnShow();
    if (canvas_) canvas_.get()->SetEnabled(true);
    // TODO(core/ui): raise UILogicEvent_UIPanelProxy_Show
    if (logic_) logic_->OnShow();
}
void UIPanel::OnHide() {
    UIContainer::OnHide();
    if (canvas_) canvas_.get()->SetEnabled(false);
    if (logic_) logic_->OnHide();
}
void UIPanel::OnUpdate(float elapse) {
    UIContainer::OnUpdate(elapse);
    if (logic_) logic_->OnUpdate();
}
void UIPanel::EveryFrame() {   // TODO(core/app): its universe calls OnUpdate
    if (isRoot_ && Visiable()) OnUpdate(Engine::Get().DeltaTime());
}
void UIPanel::EveryFrameLate() {
    if (logic_) logic_->OnLateUpdate();
}
void UIPanel::OnEnd() {
    UIContainer::OnEnd();
    if (logic_) logic_->OnEnd();
}
void UIPanel::OnDispose() {
    UIContainer::OnDispose();
    UnMount();
    if (canvas_) Owner().DestroyComponent(*canvas_.get());
    if (const Ref<UIPanelBusinessBase> logic = std::exchange(logic_, nullptr)) logic->OnDeinit();
}

void UIPanel::Mount(int order) {
    UnMount();
    hotAreaGroup_ = UIHotAreaGoupHelper::FindHotAreaGroup(Owner());
    isRoot_ = hotAreaGroup_ == ListenerRef<IUIHotAreaGroup>(&UIHotAreaRegistry::Instance());
    IUIHotAreaGroup::SetOrder(order);
    if (hotAreaGroup_) hotAreaGroup_->Add({this, this});
    if (canvas_) canvas_.get()->SetEnabled(true);
    OnOrderChange();
}
void UIPanel::UnMount() {
    if (hotAreaGroup_) hotAreaGroup_->Remove({this, this});
    hotAreaGroup_ = {};
}
void UIPanel::SetOrder(int order) {
    if (order == Order()) return;
    IUIHotAreaGroup::SetOrder(order);
    OnOrderChange();
}
void UIPanel::OnOrderChange() {
    if (hotAreaGroup_) hotAreaGroup_->SetSubsDirty();
    if (!canvas_) return;
    canvas_.get()->overrideSorting = isRoot_;
    canvas_.get()->sortingOrder = Order();
}

void UIPanel::ForceSort() {
    int order = 1;
    for (std::size_t i = 0; i < Owner().ChildCount(); ++i) RefreshGroupElementsOrder(Owner().Child(i), order);
    IUIHotAreaGroup::ForceSort();
}
UIPanel* UIPanel::GetRootPanel(const SceneObject& object) {
    return FindAbove<UIPanel>(object, [](const UIPanel& panel) { return panel.IsRoot(); });
}

Ref<UIPanel> ShowPanel(const Ref<UIPanel>& panel, const Ref<UIPanelBusinessBase>& logic) {
    InputDispatcher::Instance();
    int order = 0;
    for (const auto& screen : UIHotAreaRegistry::Instance().Elements())
        if (screen) order = std::max(order, screen->Order());
    panel->Owner().SetParent(&UIRoot::Instance().Mount(), false);
    panel->SetViewLogic(logic);
    panel->Mount(order + 5);
    panel->RestoreView();
    return panel;
}
Ref<UIPanel> ShowPanel(const std::string& name, const Ref<UIPanelBusinessBase>& logic) {
    const Ref<UIComponent> made = UIComponent::CreateUIComponent(name);
    if (const Ref<UIPanel> panel = dynamic_cast<UIPanel*>(made.get())) return ShowPanel(panel, logic);
    if (made) GameLogging::Error("{0} is not a panel", name);
    return nullptr;
}
}   // namespace GameUI
