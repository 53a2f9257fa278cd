/*
 * Keeps a light cell for each row and lends a real control, the item, to cells that are visible. A
 * new count adds or removes cells, has the layout place them, then numbers them again and checks
 * which are in view. Items come from a pool, from rows designed into the list, from a copy of such
 * a row or from a named control, which may arrive some frames later. While the list is hidden,
 * changes are just noted in dirty_, and OnShow catches up. Touches are matched to cells by their
 * area, and a tap clicks and then selects.
 */
#include "core/ui/lists/ui_list.h"
#include "base/game_logging.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/lists/ui_scroll.h"
#include "core/ui/lists/ui_scroll_rect.h"
#include "core/ui/touch/input_dispatcher.h"
#include "core/ui/ui_root.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(EListUaPlayMode) {
    static constexpr EnumText texts[] = {
        {"None", 0}, {"PlayOnStart", 1}, {"PlayOnShow", 2}, {"PlayOnSetCount", 3}};
    return texts;
}
FIELDS_ON(UIList, UIComponent, FIELD_AS("viewPort", viewPort_), FIELD_AS("layout", layout_),
          FIELD_AS("itemName", itemName_), FIELD_AS("isAsync", isAsync_), FIELD_AS("clickSound", clickSound_),
          FIELD_AS("selectSound", selectSound_), FIELD_AS("itemUaId", itemUaId_),
          FIELD_AS("uaAutoMode", uaAutoMode_), FIELD_AS("uaInterval", uaInterval_), FIELD_AS("empty", empty_))

namespace {
void Play(const std::string& sound) {
    if (!sound.empty()) WwiseHelper::PostUISoundEvent(sound);
}
}   // namespace

// The index is kept even without an item; AttachListItem passes it on when one arrives.
void UIListCell::Refresh(int index) {
    index_ = index;
    if (listItem_) listItem_->Refresh(index);
}

void UIListCell::Show() {
    // A repeated call does nothing. If no item was to be had the first time, the list's OnUpdate
    // tries again each frame.
    if (std::exchange(visible_, true)) return;
    AttachListItem();
}

void UIListCell::Hide() {
    if (!std::exchange(visible_, false)) return;
    RemoveListItem();
}

void UIListCell::AttachListItem() {
    if (listItem_) return;
    const Ref<UIListItem> item = context_->GetItem();
    if (!item) return;
    listItem_ = item;
    if (item->Parent() != context_) context_->AddChild(item.get(), context_->Owner());
    item->SetActive(true);
    // The item gets its place, content and selection from the cell, because a reused one still
    // carries those of another row. An animation requested while the cell had no item starts last.
    SetLayout();
    item->Refresh(index_);
    item->Selected(selected_);
    if (uaId_ > 0) PlayItemUa();
}

void UIListCell::RemoveListItem() {
    // The cell lets go of the item first, so it no longer refers to it while the item's own logic
    // runs in Clear.
    const Ref<UIListItem> item = std::exchange(listItem_, nullptr);
    if (!item) return;
    item->Clear();
    item->SetActive(false);
    context_->RecycleItem(item);
}

void UIListCell::OnSelected(bool value) {
    // The state stays with the cell when its item is taken away, and the item's logic hears of
    // real changes only.
    if (std::exchange(selected_, value) == value) return;
    if (const Ref<UIListItem> item = listItem_) item->Selected(value);
}

void UIListCell::OnClick() {
    // The local reference holds the item during the click, whose logic may remove this very row.
    if (const Ref<UIListItem> item = listItem_) item->OnClick();
}

void UIListCell::OnLayoutElement(const Vector2& anchor, const Vector2& position, const Vector2& size) {
    // Stored even without an item, since Area needs the place to find out whether the row is in
    // view.
    anchor_ = anchor;
    pos_ = position;
    size_ = size;
    SetLayout();
}

Rect UIListCell::Area() const {
    const Rect list = context_->rectTransform().Area();
    // The position is that of the center, measured from the anchor point. In a list from 0 to 300,
    // anchor 0, position 30 and size 50 give the range from 5 to 55.
    return {list.x + list.w * anchor_.x + pos_.x - size_.x / 2,
            list.y + list.h * anchor_.y + pos_.y - size_.y / 2, size_.x, size_.y};
}

void UIListCell::SetLayout() {
    if (!listItem_) return;
    listItem_->Owner().SetScale({1, 1, 1});
    listItem_->OnLayoutElement(anchor_, pos_, size_);
}

Vector2 UIListCell::OnGetElementSize(const Vector2& proposed) const {
    return context_->GetCellSizeByIndex ? context_->GetCellSizeByIndex(index_) : proposed;
}

// Each row is paused at the beginning of its action until its delay is over.
void UIListCell::SetUa(int uaId, float delay) {
    if (UAComponent* const playing = itemUa_.get(); playing && playing->IsPlaying()) playing->Finish();
    uaId_ = uaId;
    uaWait_ = delay;
    uaPaused_ = false;
    // Without an item the id waits in uaId_ until AttachListItem finds it.
    if (uaId > 0 && listItem_) PlayItemUa();
}

void UIListCell::PlayItemUa() {
    UAComponent* ua = listItem_->GetTool<UAComponent>();
    if (!ua) ua = &listItem_->AddTool<UAComponent>();
    itemUa_ = ua;
    ua->Break();
    ua->SetAutoMode(UAComponent::EUAAutoPlayMode::None);
    // Taking the id out makes the animation play once per request; otherwise a row scrolled out
    // and back in would play it again.
    ua->Play(std::exchange(uaId_, 0), 1);
    ua->Pause(true);
    uaPaused_ = true;
}

void UIListCell::OnUpdate(float elapse) {
    constexpr float maxFrameSeconds = 0.04f;   // a longer frame counts as this
    if (!uaPaused_) return;
    // With 0.1 seconds to wait, one frame of half a second takes off just 0.04, and the row starts
    // in the third such frame. A single slow frame therefore doesn't release all rows together.
    uaWait_ -= std::min(elapse, maxFrameSeconds);
    if (uaWait_ >= 0) return;
    uaPaused_ = false;
    if (itemUa_) itemUa_->Pause(false);
}

void UIList::AddMissing() {
    UIComponent::AddMissing();
    if (!Owner().Get<UIHotArea>()) Owner().Add<UIHotArea>();
}

void UIList::OnInit() {
    UIComponent::OnInit();
    // Rows designed into the list are hidden and queued for GetItem. The last of them also serves
    // as the template for copies.
    for (const Ref<UIComponent>& child : Children())
        if (auto* const item = dynamic_cast<UIListItem*>(child.get()); item && item->IsStatic()) {
            item->SetActive(false);
            staticItems_.emplace_back(item);
            staticPrefab_ = item;
        }
    const auto follow = [this](const RectObject* content, auto& event, RectObject& view) {
        // Applies just when the list itself is what scrolls, not when it lies somewhere deeper in
        // the content. A view port set beforehand is kept.
        if (content != &rectTransform()) return;
        event.Add(bind<&UIList::OnViewPortChange>(this));
        if (!viewPort_) viewPort_ = &view;
    };
    if (auto* const scroll = Owner().GetAbove<UIScrollRect>())
        follow(scroll->Content(), scroll->OnValueChangeEvent, scroll->ViewRect());
    if (auto* const scroll = Owner().GetAbove<UIScroll>())
        follow(scroll->Content(), scroll->OnValueChanged, scroll->ViewPort());
}

void UIList::OnStart() {
    UIComponent::OnStart();
    if (uaAutoMode_ == EListUaPlayMode::PlayOnStart) shouldPlayUa_ = true;
}

void UIList::OnShow() {
    UIComponent::OnShow();
    if (uaAutoMode_ == EListUaPlayMode::PlayOnShow) shouldPlayUa_ = true;
    // OnSetCellCount also plays a requested animation, so PlayUa is called directly just when
    // there is nothing to catch up on.
    if (std::exchange(dirty_, false)) {
        OnSetCellCount();
        // SelectAtIndex merely stored its index while the list was hidden; here the cell is
        // selected if it differs from the current one.
        if (selectedCell_ ? selectedCell_->Index() != selectedIndex_ : selectedIndex_ >= 0)
            SelectAtIndex(selectedIndex_);
    } else {
        PlayUa();
    }
}

void UIList::OnDispose() {
    UIComponent::OnDispose();
    // Hiding the cells makes them give back their items before the pool is emptied below.
    for (const Ref<UIListCell>& cell : std::exchange(cells_, {})) cell->Hide();
    selectedCell_ = fingerDownCell_ = nullptr;
    for (const Ref<UIListItem>& item : std::exchange(itemPools_, {})) {
        if (!item) continue;
        if (item->IsStatic())
            item->Dispose();
        else
            RecycleUIComponent(item);
    }
    staticItems_.clear();
}

// Calls `use` for the cells from `from` on. This may run the logic of a row, which can change the
// list: the local reference keeps the current cell alive, and a different number of cells ends the
// walk, because the indices no longer fit. Returns whether it reached the end.
template <class Use> bool UIList::Walk(const Use& use, int from) {
    const std::size_t count = cells_.size();
    for (std::size_t i = from; i < count; ++i) {
        use(*Ref<UIListCell>(cells_[i]), int(i));
        if (cells_.size() == count) continue;
        GameLogging::Error("{0}: a row changed the number of rows during an update, which ends early",
                           GetPath(Owner()));
        return false;
    }
    return true;
}

void UIList::SetCount(int count) {
    cellCount_ = std::max(count, 0);
    OnSetCellCount();
}

void UIList::OnSetCellCount() {
    if (!Visiable()) {
        dirty_ = true;
        return;
    }
    if (uaAutoMode_ == EListUaPlayMode::PlayOnSetCount) shouldPlayUa_ = true;
    // Copied first, as AddCell and RemoveCell overwrite cellCount_. Going from 3 rows to 5 adds
    // two at 3; going from 5 to 2 removes three from 2 on. Both place the cells themselves, so an
    // unchanged count needs a new layout only if sizes depend on the row.
    const int wantedCount = cellCount_, count = int(cells_.size());
    if (wantedCount > count) AddCell(count, wantedCount - count);
    if (wantedCount < count) RemoveCell(wantedCount, count - wantedCount);
    if (wantedCount == count && GetCellSizeByIndex) RefreshLayout();   // other entries may have other sizes
    Rebind(0);
    PlayUa();
    // A request that could not be played, for example for lack of rows, is dropped here.
    shouldPlayUa_ = false;
}

void UIList::Rebind(int startIndex) {
    if (empty_) empty_->SetActive(cells_.empty());
    Walk(
        [this](UIListCell& cell, int index) {
            // The index must be set before the cell can become visible, because a newly attached
            // item is filled by it.
            cell.Refresh(index);
            SetCellVisible(cell);
        },
        startIndex);
}

// Starts the requested animation on visible rows, one interval apart. Rows out of view don't add
// to the delay: with an interval of 0.05 and rows 3 to 5 in view, these wait 0, 0.05 and 0.1. With
// no rows yet, the request stays open.
void UIList::PlayUa() {
    if (!shouldPlayUa_ || itemUaId_ <= 0 || cells_.empty()) return;
    shouldPlayUa_ = false;
    float delay = 0;
    for (const Ref<UIListCell>& cell : cells_)
        if (cell->Visiable()) {
            cell->SetUa(itemUaId_, delay);
            delay += uaInterval_;
        }
}

// An index out of range appends. Cells behind the new ones keep their old numbers until the caller
// runs Rebind.
void UIList::AddCell(int startIndex, int count) {
    if (startIndex < 0 || startIndex > int(cells_.size())) startIndex = int(cells_.size());
    std::vector<Ref<UIListCell>> added;
    // The cells are numbered before the layout runs, since GetCellSizeByIndex is asked with their
    // index.
    for (int i = 0; i < count; ++i) added.emplace_back(make<UIListCell>(*this))->Refresh(startIndex + i);
    cells_.insert(cells_.begin() + startIndex, added.begin(), added.end());
    cellCount_ = int(cells_.size());
    RefreshLayout(startIndex);
}

// An index out of range means the last row, and a negative or too large count means up to the end:
// of 5 rows, removing 4 from index 3 removes 2. As with AddCell, the caller has to run Rebind.
void UIList::RemoveCell(int index, int count) {
    if (cells_.empty()) return;
    const int last = int(cells_.size()) - 1;
    if (index < 0 || index > last) index = last;
    if (count < 0 || index + count > last + 1) count = last + 1 - index;
    const auto first = cells_.begin() + index;
    // These references keep the cells alive after they leave the list. They are hidden afterwards,
    // so that logic called by this already sees the remaining rows.
    const std::vector removed(first, first + count);
    cells_.erase(first, first + count);
    cellCount_ = int(cells_.size());
    for (const Ref<UIListCell>& cell : removed) {
        cell->Hide();
        if (cell == selectedCell_) UnSelect();
        if (cell == fingerDownCell_) fingerDownCell_ = nullptr;
    }
    InputDispatcher::Instance().ForgetPressed(Owner());   // the next row is under the pointer now
    RefreshLayout(index);
}

void UIList::Insert(int startIndex, int count) {
    // The same correction as in AddCell, needed here because Rebind must start at the corrected
    // index.
    if (startIndex < 0 || startIndex > int(cells_.size())) startIndex = int(cells_.size());
    AddCell(startIndex, count);
    Rebind(startIndex);
}

void UIList::Remove(int index, int count) {
    if (cells_.empty()) return;
    if (!Has(index)) index = int(cells_.size()) - 1;
    RemoveCell(index, count);
    Rebind(index);
}

// Fills the rows anew without changing their number, places or visibility.
void UIList::RefreshAll() {
    if (!Visiable()) {
        dirty_ = true;
        return;
    }
    Walk([](UIListCell& cell, int index) { cell.Refresh(index); });
}

void UIList::RefreshAtIndex(int index) {
    if (Has(index)) Ref<UIListCell>(cells_[index])->Refresh(index);
}

UIListItem* UIList::GetListItemAtIndex(int index) const {
    return Has(index) ? cells_[index]->ListItem() : nullptr;
}

IUILayout* UIList::layout() {
    if (!layout_) layout_ = Owner().Get<UILayoutMono>();
    return layout_.get();
}

void UIList::RefreshLayout(int startIndex) {
    if (!layout()) return;
    IUILayout::Elements elements;
    for (const Ref<UIListCell>& cell : cells_) elements.emplace_back(cell.get());
    layout()->RefreshLayout(elements, startIndex, int(cells_.size()) - startIndex);
}

void UIList::OnLayoutElement(const Vector2& anchor, const Vector2& position, const Vector2& size) {
    UIComponent::OnLayoutElement(anchor, position, size);
    // New bounds move the rows, so they are placed first and then checked against the view port.
    RefreshLayout();
    OnViewPortChange();
}

void UIList::SetViewPort(RectObject* viewPort) {
    viewPort_ = viewPort;
    OnViewPortChange();
}

void UIList::OnViewPortChange() {
    if (!Visiable()) {
        dirty_ = true;
        return;
    }
    Walk([this](UIListCell& cell, int) { SetCellVisible(cell); });
}

// Compares the two rectangles in world space, using the lower left and upper right corners of the
// view port. Rows that merely touch its edge count as visible, and without a view port all do.
bool UIList::IsVisible(const UIListCell& cell) const {
    if (!viewPort_) return true;
    const auto view = viewPort_->WorldCorners();
    const Matrix4& toWorld = rectTransform().ToWorld();
    const Rect area = cell.Area();
    const Vector3 min = toWorld.Point({area.x, area.y, 0}),
                  max = toWorld.Point({area.Right(), area.Top(), 0});
    return min.x <= view[2].x && max.x >= view[0].x && min.y <= view[2].y && max.y >= view[0].y;
}

// Reuses an item from the pool if there is one, then the designed rows, and creates one as the
// last resort. In asynchronous mode it just counts the demand and returns null; OnUpdate turns the
// count into requests.
Ref<UIListItem> UIList::GetItem() {
    while (!itemPools_.empty()) {
        const Ref<UIListItem> item = itemPools_.front();
        itemPools_.pop_front();
        if (item) return item;
    }
    while (!staticItems_.empty()) {
        const Ref<UIListItem> item = staticItems_.front().get();
        staticItems_.pop_front();
        if (item) return OnCreateItem(item.get());
    }
    if (itemName_.empty())
        return staticPrefab_ ? OnCreateItem(CloneUiComponent(&staticPrefab_->Owner()).get()) : nullptr;
    if (!isAsync_) return OnCreateItem(CreateUIComponent(itemName_).get());
    ++curRequestCount_;
    return nullptr;
}

// Prepares an item once, when it first enters use; those from the pool keep their list and
// business logic. A control that is not a UIListItem gives null.
Ref<UIListItem> UIList::OnCreateItem(UIComponent* control) {
    const Ref<UIListItem> item = dynamic_cast<UIListItem*>(control);
    if (!item) return nullptr;
    item->context_ = this;
    if (CreateBusinessHandler) item->SetBusiness(CreateBusinessHandler());
    return item;
}

// The item goes into the pool and not to a certain cell, as the row that needed it may have left
// the view. A failed creation lowers the count too, so a row still without an item causes a new
// request.
void UIList::OnAsyncItem(const Ref<UIComponent>& control) {
    --requestingCount_;
    if (const Ref<UIListItem> item = OnCreateItem(control.get())) itemPools_.push_back(item);
}

void UIList::OnUpdate(float elapse) {
    UIComponent::OnUpdate(elapse);
    if (delayCellCount_ >= 0) SetCount(std::exchange(delayCellCount_, -1));
    // Reset after SetCount, which may have asked for items already: the walk below asks again for
    // those cells, and they would count twice.
    curRequestCount_ = 0;
    Walk([elapse](UIListCell& cell, int) {
        if (!cell.Visiable()) return;
        cell.AttachListItem();
        cell.OnUpdate(elapse);
    });
    // With 5 visible rows lacking an item and 3 requests under way, 2 more are made.
    for (int missing = curRequestCount_ - requestingCount_; missing > 0; --missing) {
        ++requestingCount_;
        CreateUIComponent(itemName_, bind<&UIList::OnAsyncItem>(this));
    }
}

// Also works for the selected cell, whose logic is then called again.
void UIList::Select(const Ref<UIListCell>& cell) {
    // The new cell is stored before the old one is told, so logic called by that finds the new
    // selection. Callers then call OnSelected(true) themselves.
    if (const Ref<UIListCell> old = std::exchange(selectedCell_, cell)) old->OnSelected(false);
}

void UIList::SelectAtIndex(int index) {
    selectedIndex_ = index;
    if (!Visiable()) {
        dirty_ = true;
        return;
    }
    // An index without a row clears the selection.
    if (!Has(index)) {
        if (selectedCell_) UnSelect();
        return;
    }
    const Ref<UIListCell> cell = cells_[index];
    if (!cell->Selectable()) return;
    Select(cell);
    cell->OnSelected(true);
}

void UIList::UnSelect() {
    if (!selectedCell_) return;
    selectedIndex_ = -1;
    Select(nullptr);
}

void UIList::SelectByKey(const std::string& key) {
    if (key.empty()) return;
    // The key belongs to the item, so rows that have none at the moment are not found.
    const auto found = std::ranges::find_if(
        cells_, [&](const auto& cell) { return cell->ListItem() && cell->ListItem()->Key == key; });
    if (found == cells_.end() || !(*found)->Selectable()) return;
    const Ref<UIListCell> cell = *found;
    Select(cell);
    cell->OnSelected(true);
}

bool UIList::IsPointIn(const UIListCell& cell, const Vector2& screenPoint) const {
    const auto point = ScreenPointToLocal(rectTransform(), screenPoint, UIRoot::Instance().Camera());
    if (!point) return false;
    // The point is moved into the list before the test, staying this far from the right and upper
    // edges. In a list from 0 to 40, a touch at 43 counts as 39.9.
    constexpr float inside = 0.1f;
    const Rect list = rectTransform().Area();   // a low list also gets touches just beside it
    return cell.Area().Contains({std::max(list.x, std::min(point->x, list.Right() - inside)),
                                 std::max(list.y, std::min(point->y, list.Top() - inside))});
}

bool UIList::OnUITouchDown(const Gesture& gesture) {
    for (const Ref<UIListCell>& cell : cells_)
        if (cell->Visiable() && IsPointIn(*cell, gesture.position)) {
            fingerDownCell_ = cell;
            fingerIndex_ = gesture.finger;
            fingerPosition_ = gesture.position;
            break;
        }
    return true;
}

bool UIList::OnUIDrag(const Gesture& gesture) {
    const auto* const area = GetTool<UIHotArea>();
    // A finger that has left the hot area no longer matches in OnUITouchUp, so lifting it is not a
    // tap.
    if (!area || !area->IsPressedBy(gesture)) fingerIndex_ = -1;
    return true;
}

bool UIList::OnUITouchUp(const Gesture& gesture) {
    // At a scale of 1.5 the limit is 120, and a movement of exactly that distance is no longer a
    // tap.
    const float maxMovement = 80 * UIRoot::Instance().Scale();   // of a finger during a tap
    if (!fingerDownCell_ || gesture.finger != fingerIndex_) return true;
    // Keeps the cell alive, since the click below may remove it from the list.
    const Ref<UIListCell> cell = fingerDownCell_;
    if (!IsPointIn(*cell, gesture.position) || Distance(gesture.position, fingerPosition_) >= maxMovement)
        return true;
    Play(clickSound_);
    cell->OnClick();
    // A row removed by its own click must not become selected. For one that is selected already,
    // or can't be, the click still counts but nothing else happens.
    const bool isGone = std::ranges::find(cells_, cell) == cells_.end();
    if (isGone || !cell->Selectable() || cell == selectedCell_) return true;
    Select(cell);
    // Index and pressed cell are updated before OnSelected runs the row's logic, which may use or
    // change the list.
    selectedIndex_ = cell->Index();
    fingerDownCell_ = nullptr;
    Play(selectSound_);
    cell->OnSelected(true);
    return true;
}
}   // namespace GameUI
