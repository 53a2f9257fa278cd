#pragma once
#include "core/ui/lists/ui_scroll.h"

namespace GameUI {
class UIImage;

// Pages side by side, each as wide as the view: banners, photos, privileges. A swipe turns one page, and it
// always stops on a whole page. A row of points shows the number of pages, with a marker for the current one.
//
//     UIPage Banners size=600,300 content=Pages pointParent=Points objPoint=Point
//         + UIRectMask2D
//         Object Pages anchor=topleft size=1800,300
//             ...
//         UIPoints Points anchor=bottom
class UIPage : public UIScroll {
public:
    HAS_FIELDS;
    UIPage();

    RectObject* PageContent() const { return Content(); }
    int PageCount() const { return pageCount_; }   // calculated from the content's width
    void SetPageCount(int count);
    void Refresh();   // updates the points

    int CurrentPage() const { return GetPageNum(); }
    void SetCurrentPage(int page);   // scrolls there
    int GetPageNum() const;
    void SetToPageNum(int page);   // jumps there
    void ScrollToRecordNum(int page);
    void NextPage(bool loop);
    void Turn(float notches) override;
    bool StopGliding() override { return false; }   // it stops on a page by itself
    Vector2 PageToValue(int page) const;

    Multicast<const Gesture&> TouchDownEventDelegate, TouchUpEventDelegate;

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;
    Vector2 ContentSize() const override;
    void SetContentPosition(const Vector2& delta) override;
    void NorInnerScroll(float seconds) override;

private:
    void CountPages();

    int pageCount_ = 0;
    Vector2 recordSize_;   // size of the content when its pages were counted
    Weak<UIScrollBar> pointParent_;
    Weak<UIImage> point_;   // the first point, from which the others are copied
    std::vector<Ref<UIComponent>> pointList_;
    int pointSpacing_ = 20;

    int pageBeforeDrag_ = -1;
    float firstDragDelta_ = 0;
    bool singleDir_ = false;   // the finger has only moved in that direction
};
}   // namespace GameUI
