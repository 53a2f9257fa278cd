/*
 * Shows items on a ring of slots and turns it by one item at a time. The order of items_ stays
 * fixed; a turn only changes ringOffset_, from which SlotOf finds an item's slot. RotateToRight
 * and RotateToLeft queue a turn in waiting_, OnUpdate starts it with Begin once the items rest,
 * and Glide moves them frame by frame and reports gained or lost focus. OnInitial has to run
 * before ShowView, which assigns the data.
 */
#include "core/unused/ui_3d_circle_view.h"
#include "base/game_logging.h"
#include "engine/engine.h"

namespace GameUI {
FIELDS_ON(UI3DCircleView, UIInteractableComponent, FIELD_AS("itemName", itemName_),
          FIELD_AS("content", content_), FIELD_AS("templateData", templateData_),
          FIELD_AS("colorDecreaseFactor", colorDecreaseFactor_), FIELD_AS("speed", speed_))

namespace {
// A length in IsInMiddle, but a squared length in Glide, where it amounts to 0.01 units.
constexpr float distanceFixed = 0.0001f;
Vector2 PlaceOf(const Vector4& slot) { return {slot.x, slot.y}; }
bool IsInMiddle(const Vector2& place) { return place.Length() < distanceFixed; }
template <class V> float SquaredLength(const V& v) { return Dot(v, v); }
}   // namespace

void UI3DCircleViewItem::Init(const Ref<UI3DCircleViewItemBusiness>& business) {
    business_ = business;
    // Set before OnInit, so that the business can use Item() there. The link back is weak, as the
    // item owns the business.
    business->item_ = this;
    business->BindControls(*this);
    business->OnInit();
}

void UI3DCircleViewItem::Place(const Vector4& slot) {
    UiRect().SetPositionUi(PlaceOf(slot));
    UiRect().SetScale({slot.z, slot.z, 1});
    isCenter_ = IsInMiddle(PlaceOf(slot));
    rotating_ = false;
}

void UI3DCircleViewItem::Aim(const Vector4& slot) {
    targetPos_ = PlaceOf(slot);
    targetScale_ = {slot.z, slot.z, 1};
    rotating_ = true;
}

// Covers a fixed share of the remaining way per call: at speed 0.6, 200 units shrink to 80, 32 and
// 12.8. The way is measured before the move, so the item snaps to its target one call after it has
// come close enough. That call still returns true, so the next turn begins a frame later at the
// earliest.
bool UI3DCircleViewItem::Glide(float speed) {
    if (!rotating_) return false;
    UIRect rect = UiRect();
    const Vector2 way = targetPos_ - rect.PositionUi();
    const Vector3 growth = targetScale_ - rect.Scale();
    if (SquaredLength(way) >= distanceFixed) rect.SetPositionUi(rect.PositionUi() + way * speed);
    if (SquaredLength(growth) >= distanceFixed) rect.SetScale(rect.Scale() + growth * speed);
    if (SquaredLength(way) >= distanceFixed || SquaredLength(growth) >= distanceFixed) return true;
    rect.SetPositionUi(targetPos_);
    rect.SetScale(targetScale_);
    rotating_ = false;
    const bool center = IsInMiddle(targetPos_);
    // Only a change is reported, so items that move between outer slots hear nothing.
    if (std::exchange(isCenter_, center) != center) {
        if (isCenter_)
            business_->OnCenterFocus(dataIndex_);
        else
            business_->OnExitFocus(dataIndex_);
    }
    return true;
}

void UI3DCircleViewItem::Refresh() {
    business_->OnRefresh(dataIndex_);
    if (isCenter_)
        business_->OnCenterFocus(dataIndex_);
    else
        business_->OnExitFocus(dataIndex_);
}

std::size_t UI3DCircleView::At(std::ptrdiff_t place) const {
    const auto count = std::ptrdiff_t(items_.size());
    // The remainder keeps the sign of its left side: with 3 items, place -1 gives -1, and adding 3
    // makes it 2. The ring must not be empty.
    return (place % count + count) % count;
}

// While items glide, isCenter_ still describes their last stop, so this can be the old center or
// null.
UI3DCircleViewItem* UI3DCircleView::CenterItem() const {
    const auto found =
        std::find_if(items_.begin(), items_.end(), [](const auto& i) { return i->IsCenter(); });
    return found == items_.end() ? nullptr : found->get();
}

void UI3DCircleView::OnInitial() {
    for (std::size_t i = 0; i < templateData_.size(); ++i) {
        const Ref<UIComponent> component = CreateUIComponent(itemName_);
        auto* const item = dynamic_cast<UI3DCircleViewItem*>(component.get());
        if (!item || !content_ || !itemBusiness) {
            if (component) RecycleUIComponent(component);
            return GameLogging::Error(
                "{0}: {1} isn't a UI3DCircleViewItem, or the view has no content or business",
                GetPath(Owner()), itemName_);
        }
        content_->AddChild(item, "");
        items_.emplace_back(item);
        item->Init(itemBusiness());
        item->SetActive(true);
    }
    ringOffset_ = 0;
    for (std::size_t i = 0; i < items_.size(); ++i) items_[i]->Place(SlotOf(i));
    SortByOrder();
}

void UI3DCircleView::ShowView(int centerIndex) {
    ringOffset_ = running_ = 0;
    for (std::size_t i = 0; i < items_.size(); ++i) items_[i]->Place(SlotOf(i));
    SortByOrder();
    const auto center = std::find(items_.begin(), items_.end(), CenterItem());
    if (center == items_.end()) return;
    const std::ptrdiff_t middle = center - items_.begin();
    // Data runs against the item order, so that a turn to the right brings the next entry to the
    // center. With 3 items, item 1 in the middle and centerIndex 0, the items 1, 0 and 2 show the
    // entries 0, 1 and 2.
    for (std::size_t behind = 0; behind < items_.size(); ++behind) {
        UI3DCircleViewItem& item = *items_[At(middle - std::ptrdiff_t(behind))];
        item.dataIndex_ = behind == 0 ? centerIndex : int(At(centerIndex + std::ptrdiff_t(behind)));
        item.Refresh();
    }
    RefreshDistanceFromMiddle(middle);
}

void UI3DCircleView::RefreshAll() {
    for (const auto& item : items_) item->Refresh();
}

void UI3DCircleView::RefreshAtIndex(int index) {
    for (const auto& item : items_)
        if (item->DataIndex() == index) return item->Refresh();
}

void UI3DCircleView::RefreshDistanceFromMiddle(std::size_t item) {
    items_[item]->business_->OnDistance(0);
    for (int distance = 1; distance <= 4; ++distance)
        for (const int side : {-distance, distance})
            items_[At(std::ptrdiff_t(item) + side)]->business_->OnDistance(distance);
}

// Items with a lower order are drawn first.
void UI3DCircleView::SortByOrder() {
    std::vector<std::pair<int, UI3DCircleViewItem*>> order;
    for (std::size_t i = 0; i < items_.size(); ++i) order.emplace_back(int(SlotOf(i).w), items_[i].get());
    std::ranges::stable_sort(order, {}, &std::pair<int, UI3DCircleViewItem*>::first);
    // Each goes to the end in turn, which leaves the highest order last: items 0, 1 and 2 with
    // orders 0, 2 and 1 end up as 0, 2, 1.
    for (const auto& [place, item] : order) item->UiRect().SiblingAsLast();
}

void UI3DCircleView::QueueTurn(int turn) {
    // Only one turn can wait; further swipes are dropped until it begins.
    if (!waiting_) waiting_ = turn;
}

bool UI3DCircleView::OnUITouchDown(const Gesture& gesture) {
    downX_ = gesture.position.x;
    return true;
}

bool UI3DCircleView::OnUITouchUp(const Gesture& gesture) {
    if (gesture.position.x > downX_) RotateToRight();
    if (gesture.position.x < downX_) RotateToLeft();
    return true;
}

void UI3DCircleView::OnUpdate(float elapse) {
    UIInteractableComponent::OnUpdate(elapse);
    bool isMoving = false;
    // The operator |= doesn't short-circuit, so every item moves in each frame.
    for (const auto& item : items_) isMoving |= item->Glide(speed_);
    if (isMoving || items_.empty()) return;
    // For turns to the right, items are sorted before they move; to the left, after they have arrived.
    if (std::exchange(running_, 0) < 0) SortByOrder();
    if (waiting_) Begin(std::exchange(waiting_, 0));
}

void UI3DCircleView::Begin(int turn) {
    running_ = turn;
    // From here SlotOf gives the new places, while IsCenter still tells the old ones, so
    // OnPreRotate learns both. A turn of 1 takes item 0 from slot 0 to slot 1.
    ringOffset_ += turn;
    for (std::size_t i = 0; i < items_.size(); ++i) {
        UI3DCircleViewItem& item = *items_[i];
        item.business_->OnPreRotate(item.DataIndex(), IsInMiddle(PlaceOf(SlotOf(i))), item.IsCenter());
    }
    if (turn > 0) SortByOrder();
    for (std::size_t i = 0; i < items_.size(); ++i) {
        items_[i]->Aim(SlotOf(i));
        if (IsInMiddle(PlaceOf(SlotOf(i)))) RefreshDistanceFromMiddle(i);
    }
}

void UI3DCircleView::OnHide() {
    UIInteractableComponent::OnHide();
    waiting_ = 0;
    // ringOffset_ already includes the running turn, so placing the items completes it at once.
    if (!std::exchange(running_, 0)) return;
    for (std::size_t i = 0; i < items_.size(); ++i) items_[i]->Place(SlotOf(i));
    SortByOrder();
}

void UI3DCircleView::OnDispose() {
    UIInteractableComponent::OnDispose();
    for (const auto& item : std::exchange(items_, {})) RecycleUIComponent(item);
}
}   // namespace GameUI
