#include "core/ui/lists/ui_3d_scroll_view.h"
#include "base/game_logging.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"

namespace GameUI {
FIELDS_ON(UI3DItem, UIContainer, FIELD_AS("button", uiBtn_))
FIELDS_ON(BaseUI3DView, UIInteractableComponent, FIELD_AS("itemName", itemName_),
          FIELD_AS("content", rectContent_), FIELD_AS("cellWidth", cellWidth_),
          FIELD_AS("scaleSpeed", scaleSpeed_), FIELD_AS("moveSpeed", moveSpeed_))

CoreUtil* UI3DItemBusiness::Core() const { return Item() ? Item()->Core() : nullptr; }

void UI3DItem::OnInit() {
    UIContainer::OnInit();
    if (uiBtn_) uiBtn_->onClick.Add(bind<&UI3DItem::OnClick>(this));
}

void UI3DItem::OnClick() {
    if (context_) context_->SetCenterItem(index_);
}

void UI3DItem::OnDispose() {
    if (const auto business = std::exchange(business_, nullptr)) business->OnDispose();
    UIContainer::OnDispose();
}

bool UI3DItem::IsCenter() const { return context_ && context_->CenterIndex() == index_; }

void UI3DItem::Initialize(BaseUI3DView& view, int index) {
    context_ = &view;
    index_ = index;
    if (view.CreateUI3DBusinessHandler) business_ = view.CreateUI3DBusinessHandler();
    if (!business_) return GameLogging::Error("Row {0} has no logic", index);
    business_->item_ = this;
    business_->BindControls(*this);
    business_->OnInit();
}

void UI3DItem::Glide(float move, float scale) {
    constexpr float shrinkPerItem = 0.25f;   // of distance from the center
    RectObject& rect = rectTransform();
    const float x = Lerp(rect.AnchoredPosition().x, target_, move);
    rect.SetAnchoredPosition({x, 0});
    const float itemsAway = std::abs(std::nearbyint(x / std::max(rect.Size().x, 1.f)));
    const float size = Lerp(Owner().Scale().x, std::max(1 - shrinkPerItem * itemsAway, 0.f), scale);
    Owner().SetScale({size, size, 1});
}

void BaseUI3DView::CreateScrollView(int count) {
    Clear();
    UIComponent& content = rectContent_ ? *rectContent_ : *this;
    for (int i = 0; i < count; ++i) {
        const Ref<UIComponent> component = CreateUIComponent(itemName_);
        const Ref<UI3DItem> item = dynamic_cast<UI3DItem*>(component.get());
        if (!item) return RecycleUIComponent(component);
        AddChild(item.get(), content.Owner());
        items_.push_back(item);
        item->Initialize(*this, i);
    }
    if (count < 1) return;
    SetCenterItem(0);
    for (const Ref<UI3DItem>& item : items_) item->Glide(1, 1);
}

void BaseUI3DView::Clear() {
    centerIndex_ = -1;
    for (const Ref<UI3DItem>& item : std::exchange(items_, {})) RecycleUIComponent(item);
}

void BaseUI3DView::OnHide() {
    UIInteractableComponent::OnHide();
    isDragging_ = false;
}

void BaseUI3DView::OnDispose() {
    UIInteractableComponent::OnDispose();
    Clear();
}

void BaseUI3DView::Refresh() {
    for (std::size_t i = 0; i < items_.size(); ++i)
        if (const auto business = items_[i]->business_) business->OnRefresh(param.get());
}

void BaseUI3DView::SetCenterItem(int index) {
    if (index == centerIndex_ || index < 0 || index >= Count()) return;
    centerIndex_ = index;
    for (const Ref<UI3DItem>& item : items_) item->target_ = float(cellWidth_ * PlaceOf(item->Index()));
    Refresh();
}

void BaseUI3DView::CalculateCenterItemIndex() {
    int nearest = 0;
    for (int i = 1; i < Count(); ++i)
        if (std::abs(PositionOf(i)) < std::abs(PositionOf(nearest))) nearest = i;
    SetCenterItem(nearest);
}

float BaseUI3DView::PositionOf(int index) const {
    return items_[index]->rectTransform().AnchoredPosition().x;
}

float BaseUI3DView::ContentWidth() const {
    return (rectContent_ ? rectContent_.get() : this)->rectTransform().Size().x;
}

bool BaseUI3DView::OnUIDrag(const Gesture& gesture) {
    if (items_.empty() || !Visiable()) return true;
    isDragging_ = true;
    const float offset = DragScrollItem(gesture.move.x / UIRoot::Instance().Scale());
    for (int i = 0; i < Count(); ++i)
        items_[i]->rectTransform().SetAnchoredPosition({PositionOf(i) + offset, 0});
    OnDragged();
    return true;
}

bool BaseUI3DView::OnUITouchUp(const Gesture&) {
    if (std::exchange(isDragging_, false)) CalculateCenterItemIndex();
    return true;
}

void BaseUI3DView::EveryFrameLate() {
    if (!Visiable()) return;
    const float seconds = Engine::Get().DeltaTime();
    for (std::size_t i = 0; i < items_.size(); ++i) {
        const Ref<UI3DItem> item = items_[i];
        item->Glide(isDragging_ ? 0 : moveSpeed_ * seconds, scaleSpeed_ * seconds);
        if (const auto business = item->business_) business->LateUpdate();
    }
}

// The first and the last item can be dragged until they are just out of view.
float UI3DScrollView::DragScrollItem(float delta) const {
    const float maxOffset = std::trunc(ContentWidth() * 0.5f + float(cellWidth()) * 0.25f);
    const bool isBeyond = delta > 0 ? PositionOf(0) >= maxOffset : PositionOf(Count() - 1) <= -maxOffset;
    return isBeyond ? 0 : delta;
}

int UI3DLoopScrollView::PlaceOf(int index) const {
    const int count = Count(), after = index - CenterIndex();
    if (count <= 2) return after;
    const int behind = (after + count) % count;
    return behind <= (count - 1) / 2 ? behind : behind - count;
}
}   // namespace GameUI
