/*
 * Connects a panel with its logic, its canvas and the tree of hot area groups. Lifecycle steps do
 * the control's own work first and then reach the logic through Do, which keeps its errors inside
 * the panel. A panel gets its logic either from its universe, by class name in SetContext, or
 * directly from ShowPanel, which also puts it above the other screens. The logic finds its way
 * back through proxy_, and most of its helpers do nothing without a panel or universe.
 */
#include "core/ui/ui_panel.h"
#include "base/game_logging.h"
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/ui_universe.h"
#include "core/ui/above.h"
#include "core/ui/events.h"
#include "core/ui/touch/input_dispatcher.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_root.h"

namespace GameUI {
CoreUtil* UIPanelBusinessBase::Core() const { return proxy_ ? proxy_->Core() : nullptr; }

void UIPanelBusinessBase::BackUI() {
    if (CoreUtil* const core = Core()) core->UI().BackPage();
}

void UIPanelBusinessBase::CloseUI() {
    if (UIUniverse* const universe = proxy_ ? proxy_->Context() : nullptr) universe->Close();
}

const Intent& UIPanelBusinessBase::GetIntent() const {
    // Static, because the caller gets a reference that has to outlive the call.
    static const Intent none;
    const UIUniverse* const universe = proxy_ ? proxy_->Context() : nullptr;
    return universe ? universe->GetIntent() : none;
}

UIUniverse* UIPanelBusinessBase::ShowSub(const std::string& uiName, std::string_view mount,
                                         const Intent& intent, const ViewOptions& options) {
    UIUniverse* const universe = proxy_ ? proxy_->Context() : nullptr;
    return universe ? universe->ShowUI(uiName, mount, intent, options) : nullptr;
}

void UIPanelBusinessBase::HideSub(const UIUniverse* sub) {
    // Subpanels are addressed by name. A null or destroyed one is ignored; a live one requires
    // that this panel has a universe.
    if (sub && !sub->Destroyed()) proxy_->Context()->HideUI(sub->Name());
}

void UIPanelBusinessBase::DestroySub(const UIUniverse* sub) {
    if (sub && !sub->Destroyed()) proxy_->Context()->DestroyUI(sub->Name());
}

namespace {
// Sits on the button itself, so that repeated delays of one button share one timer.
class ButtonDelay : public UIToolComponent {
public:
    void Start(CoreUtil& core, int milliseconds) {
        // Without this, the earlier timer would enable the button too soon: with 1000 ms started
        // at 0 and again at 600, it has to stay disabled until 1600, not 1000. The timer is
        // removed from the utility that created it, before timers_ changes.
        if (timer_) timers_->RemoveTimer(timer_);
        timers_ = &core.Timer();
        timer_ = timers_->AddTimer(milliseconds, bind<&ButtonDelay::End>(this));
        SetInteractable(false);
    }

private:
    void End() {
        // Forgets the finished timer, so that the next Start doesn't try to remove it.
        timer_ = nullptr;
        SetInteractable(true);
    }

    void SetInteractable(bool value) {
        if (auto* button = dynamic_cast<UIButton*>(GetUiComponent())) button->SetInteractable(value);
    }

    ITimerUtil* timers_ = nullptr;
    Ref<ITimer> timer_;
};
}   // namespace

void UIPanelBusinessBase::DelayedBtn(UIButton& button, int milliseconds) {
    // Reuses the tool of an earlier delay. The logic must already be bound to a panel that has a
    // core.
    ButtonDelay* const delay = button.GetTool<ButtonDelay>();
    (delay ? *delay : button.AddTool<ButtonDelay>()).Start(*Core(), milliseconds);
}

UIUniverse* UIPanel::Context() const { return context_.get(); }

void UIPanel::SetContext(UIUniverse& universe) {
    if (&universe == context_.get()) return;
    context_ = &universe;
    // Has to precede the logic, whose OnInit may already ask for Core().
    SetCore(&universe.Core());
    SetViewLogic(PanelClasses::Create(universe.LogicName()));
}

// Errors in the logic of one screen are logged, and don't affect the others.
void UIPanel::Do(void (UIPanelBusinessBase::*step)()) {
    // The local reference keeps the logic alive even if the step replaces or clears logic_.
    if (const Ref<UIPanelBusinessBase> logic = logic_) Guard(*this, [&] { (logic.get()->*step)(); });
}

void UIPanel::OnInit() {
    UIContainer::OnInit();
    Canvas* const existing = Owner().Get<Canvas>();   // a copied panel has one already
    canvas_ = existing ? existing : &Owner().Add<Canvas>();
    // Stays off until the panel is mounted or shown.
    canvas_->SetEnabled(false);
    isRoot_ = false;
}

void UIPanel::SetViewLogic(const Ref<UIPanelBusinessBase>& logic) {
    logic_ = logic;
    if (!logic) return;
    // Set before OnInit, which may already use the helpers that go through the panel.
    logic->proxy_ = this;
    logic->BindControls(*this);
    Guard(*this, [&] { logic->OnInit(*this); });
}

void UIPanel::OnStart() {
    UIContainer::OnStart();
    if (!hotAreaGroup_) Mount(Order());   // it belongs to the layout of the panel around it
    Do(&UIPanelBusinessBase::OnStart);
}

void UIPanel::OnShow() {
    UIContainer::OnShow();
    if (canvas_) canvas_->SetEnabled(true);
    Raise(UILogicEventDefine::UILogicEvent_UIPanelProxy_Show);
    Do(&UIPanelBusinessBase::OnShow);
}

void UIPanel::OnHide() {
    UIContainer::OnHide();
    if (canvas_) canvas_->SetEnabled(false);
    // What was registered for the time on screen is gone before the logic's OnHide runs.
    if (logic_) logic_->whileShown.Clear();
    Do(&UIPanelBusinessBase::OnHide);
}

void UIPanel::OnUpdate(float elapse) {
    UIContainer::OnUpdate(elapse);
    Do(&UIPanelBusinessBase::OnUpdate);
}

void UIPanel::EveryFrame() {
    // Applies to root panels without a universe, and to them only while they are visible.
    if (!context_ && isRoot_ && Visiable()) OnUpdate(Engine::Get().DeltaTime());
}

void UIPanel::EveryFrameLate() { Do(&UIPanelBusinessBase::OnLateUpdate); }

void UIPanel::OnEnd() {
    UIContainer::OnEnd();
    Do(&UIPanelBusinessBase::OnEnd);
}

void UIPanel::OnDispose() {
    UIContainer::OnDispose();
    UnMount();
    if (canvas_) Owner().DestroyComponent(*canvas_);
    // By now the panel has left its group and given up its canvas. logic_ is cleared last, since
    // Do needs it.
    Do(&UIPanelBusinessBase::OnDeinit);
    logic_ = nullptr;
}

void UIPanel::Mount(int order) {
    UnMount();
    hotAreaGroup_ = UIHotAreaGroupHelper::FindHotAreaGroup(Owner());
    // It is a root if the nearest group above is the registry itself, not another panel.
    isRoot_ = hotAreaGroup_ == ListenerRef<IUIHotAreaGroup>(&UIHotAreaRegistry::Instance());
    // Calls the base version, because the override returns early if the order is unchanged.
    // OnOrderChange has to run here in any case, as isRoot_ may be different now.
    IUIHotAreaGroup::SetOrder(order);
    if (hotAreaGroup_) hotAreaGroup_->Add({this, this});
    if (canvas_) canvas_->SetEnabled(true);
    OnOrderChange();
}

void UIPanel::UnMount() {
    if (hotAreaGroup_) hotAreaGroup_->Remove({this, this});
    // Cleared so that a second call does nothing and OnStart can tell that the panel isn't
    // mounted.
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
    // Only roots override the sorting; a nested panel just stores its order.
    canvas_->overrideSorting = isRoot_;
    canvas_->sortingOrder = Order();
}

void UIPanel::ForceSort() {
    RefreshGroupElementsOrder(Owner());
    IUIHotAreaGroup::ForceSort();
}

UIPanel* UIPanel::GetRootPanel(const SceneObject& object) {
    return FindAbove<UIPanel>(object, [](const UIPanel& panel) { return panel.IsRoot(); });
}

Ref<UIPanel> ShowPanel(const Ref<UIPanel>& panel, const Ref<UIPanelBusinessBase>& logic) {
    InputDispatcher::Instance();
    // The new panel goes 5 above the highest screen: 15 if that has 10, and 5 if there is none.
    int order = 0;
    for (const auto& screen : UIHotAreaRegistry::Instance().Elements())
        if (screen) order = std::max(order, screen->Order());
    // The parent comes first, as Mount searches for the group from there. Logic and mounting come
    // before RestoreView, so that OnStart and OnShow reach the logic and OnStart doesn't mount the
    // panel again with its old order.
    panel->Owner().SetParent(&UIRoot::Instance().Mount(), false);
    panel->SetViewLogic(logic);
    panel->Mount(order + 5);
    panel->RestoreView();
    return panel;
}

Ref<UIPanel> ShowPanel(const std::string& name, const Ref<UIPanelBusinessBase>& logic) {
    const Ref<UIComponent> component = UIComponent::CreateUIComponent(name);
    // Anything but a panel is logged and gives null; if nothing was created, null is returned
    // without a message from here.
    if (const Ref<UIPanel> panel = dynamic_cast<UIPanel*>(component.get())) return ShowPanel(panel, logic);
    if (component) GameLogging::Error("{0} is not a panel", name);
    return nullptr;
}
}   // namespace GameUI
