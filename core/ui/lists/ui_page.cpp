/*
 * Turns a horizontal scroll view into pages that come to rest on whole numbers. The page count
 * comes from the widths of content and view, and is taken again in OnUpdate when the content
 * changes its size. Page numbers and scroll values are converted by GetPageNum and PageToValue. A
 * touch records its starting page and direction, its release chooses a target from them, and
 * NorInnerScroll then moves towards that target over several updates.
 */
#include "core/ui/lists/ui_page.h"
#include "base/game_logging.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/lists/axes.h"
#include "core/ui/lists/ui_scroll_bar.h"
#include "core/ui/ui_tools.h"

namespace GameUI {
FIELDS_ON(UIPage, UIScroll, FIELD_AS("pointParent", pointParent_), FIELD_AS("objPoint", point_),
          FIELD_AS("pointSpacing", pointSpacing_))

UIPage::UIPage() {
    HorizontalScroll = true;
    VerticalScroll = IsAutoBackToTop = false;
}

void UIPage::OnInit() {
    // Without content only the interactable part is initialized, and OnUpdate skips the scrolling
    // in the same way.
    if (!Content()) {
        UIInteractableComponent::OnInit();
        return GameLogging::Warn("{0}: a page view needs a content object", GetPath(Owner()));
    }
    CountPages();
    UIScroll::OnInit();
}

void UIPage::CountPages() {
    constexpr float tolerance = 0.1f;   // part of a page that doesn't count as another one
    recordSize_ = Content()->Size();
    const float width = ViewPort().Size().x;   // 0 until the page is laid out
    const float pages = width > 0 ? recordSize_.x / width : 0, wholePages = std::floor(pages);
    int count = 0;
    // In a view 600 wide, a content of 1850 is 3.08 pages and counts as 3, while 1900 is 3.17 and
    // counts as 4.
    if (recordSize_.x > 0) count = int(pages - wholePages < tolerance ? wholePages : wholePages + 1);
    SetPageCount(count);
}

void UIPage::SetPageCount(int count) {
    pageCount_ = count;
    Refresh();
}

// Counts the last page as a whole one.
Vector2 UIPage::ContentSize() const {
    const Vector2 size = UIScroll::ContentSize();
    // A content of 1500 in a view of 600 has 3 pages and is treated as 1800 wide, so that its
    // last, half-filled page can be scrolled fully into view.
    return pageCount_ < 1 ? size : Vector2{ViewPort().Size().x * float(pageCount_), size.y};
}

void UIPage::Refresh() {
    if (!pointParent_ || !point_) return;
    UIScrollBar& bar = *pointParent_;
    UIImage& first = *point_;
    SetHorizontalBar(&bar);
    const bool several = pageCount_ > 1;
    if (auto* const handle = UITools::FindChild<UIComponent>("Handle", bar)) handle->SetActive(several);
    if (pointList_.empty()) pointList_.emplace_back(&first);
    const float width = first.rectTransform().Size().x + float(pointSpacing_);
    // Points are only ever added. If the count falls, the surplus ones are hidden below and used
    // again later. With points 20 wide and a spacing of 20, point 2 is placed at 80.
    while (int(pointList_.size()) < pageCount_) {
        const std::size_t number = pointList_.size();
        const Ref<UIComponent> point = CloneUiComponent(&first.Owner());
        point->SetName("point" + std::to_string(number));
        bar.AddChild(point.get(), bar.Owner());
        RectObject& rect = point->rectTransform();
        rect.SetAnchors({0, 0.5f}, {0, 0.5f});
        rect.SetPivot({0, 0.5f});
        rect.SetAnchoredPosition({width * float(number), first.rectTransform().AnchoredPosition().y});
        rect.SetSiblingIndex(0);   // below the marker
        pointList_.push_back(point);
    }
    for (std::size_t i = 0; i < pointList_.size(); ++i)
        pointList_[i]->SetActive(several && int(i) < pageCount_);
    if (several) bar.rectTransform().SetSize(0, width * float(pageCount_));
}

int UIPage::GetPageNum() const {
    // The scroll value runs from 0 to 1 over the gaps between pages: with 4 pages, 0.4 * 3 = 1.2
    // is page 1. Fewer than two pages have no gap, hence 0.
    return pageCount_ < 2 ? 0 : int(std::nearbyint(ScrollValue().x * float(pageCount_ - 1)));
}

Vector2 UIPage::PageToValue(int page) const {
    return {CalcPull(float(page), 0, float(std::max(pageCount_ - 1, 0))), 0};
}

void UIPage::SetCurrentPage(int page) {
    if (page < pageCount_) ScrollToRecordNum(page);
}

void UIPage::ScrollToRecordNum(int page) {
    // Only sets the target; the movement happens in later updates, until NorInnerScroll sets the
    // state to Idle. SetToPageNum goes there without this.
    scrollToTarget_ = PageToValue(page);
    SetScrollState(ScrollState::Stopping);
}

void UIPage::SetToPageNum(int page) { ScrollToValue(PageToValue(page)); }

void UIPage::NextPage(bool loop) {
    const int page = GetPageNum() + 1;
    if (page < pageCount_)
        ScrollToRecordNum(page);
    else if (loop && pageCount_ > 0)
        ScrollToRecordNum(0);
}

void UIPage::SetContentPosition(const Vector2& delta) {
    UIScroll::SetContentPosition(delta);
    const Vector2 place = Content()->AnchoredPosition();
    Content()->SetAnchoredPosition({std::clamp(place.x, -ContentSize().x, 0.f), place.y});
}

void UIPage::OnUpdate(float elapse) {
    if (!Content()) return UIInteractableComponent::OnUpdate(elapse);
    // The first count gives 0 if the view has no width yet, so it is repeated once both widths are
    // known.
    const bool isLaidOut = pageCount_ == 0 && Content()->Size().x > 0 && ViewPort().Size().x > 0;
    if (isLaidOut || !Same(Content()->Size(), recordSize_)) CountPages();
    if (Content()->Size().x == 0) {
        SetScrollState(ScrollState::Idle);
        Content()->SetAnchoredPosition({});
    }
    UIScroll::OnUpdate(elapse);
}

void UIPage::Turn(float notches) {
    // Negative notches go forward. The clamp keeps the first and last page in place when turned
    // further.
    if (Interactable() && pageCount_)
        SetCurrentPage(std::clamp(GetPageNum() + (notches < 0 ? 1 : -1), 0, pageCount_ - 1));
}

void UIPage::NorInnerScroll(float seconds) {
    const float last = float(std::max(pageCount_ - 1, 0));
    // Rounds the target to a whole page, wherever the scrolling was heading: with 4 pages, 0.4
    // becomes page 1.
    scrollToTarget_ = PageToValue(int(std::floor(scrollToTarget_.x * last + 0.5f)));
    const Vector2 way = WayTo(scrollToTarget_);
    // Takes a share of the remaining way, at most all of it, so a long frame can't overshoot. Once
    // the step is no longer than Damping, the whole rest is taken at once and the page is met
    // exactly.
    stopVector_ = way * std::min(seconds * ElasticSpeed, 1.f);
    if (stopVector_.Length() > Damping) return;
    stopVector_ = way;
    SetScrollState(ScrollState::Idle);
}

bool UIPage::OnUITouchDown(const Gesture& gesture) {
    firstDragDelta_ = 0;
    singleDir_ = false;
    pageBeforeDrag_ = GetPageNum();
    TouchDownEventDelegate(gesture);
    return UIScroll::OnUITouchDown(gesture);
}

bool UIPage::OnUIDrag(const Gesture& gesture) {
    // A first movement without a horizontal part leaves this at 0, so the next one decides the
    // direction. A single move the other way clears singleDir_ until the next touch.
    if (firstDragDelta_ == 0) {
        firstDragDelta_ = gesture.move.x;
        singleDir_ = true;
    } else if (firstDragDelta_ * gesture.move.x < 0) {
        singleDir_ = false;
    }
    return UIScroll::OnUIDrag(gesture);
}

bool UIPage::OnUITouchUp(const Gesture& gesture) {
    const Vector2 way = gesture.position - gesture.start;
    if (singleDir_ && std::abs(way.x) > std::abs(way.y)) {
        int page = GetPageNum();
        // Even a short swipe turns a page: leftwards from page 2 leads to 3, although the nearest
        // page is still 2. If the drag itself went further than one page, the nearest page is
        // kept.
        if (std::abs(page - pageBeforeDrag_) <= 1 && firstDragDelta_ != 0)
            page = pageBeforeDrag_ + (firstDragDelta_ > 0 ? -1 : 1);
        scrollToTarget_ = PageToValue(page);
    }
    TouchUpEventDelegate(gesture);
    return UIScroll::OnUITouchUp(gesture);
}
}   // namespace GameUI
