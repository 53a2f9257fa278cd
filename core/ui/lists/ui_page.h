#pragma once
#include "core/ui/lists/ui_scroll.h"

namespace GameUI {
class UIImage;

// Pages side by side, each as wide as the view: banners, photos, privileges. A swipe turns one page, and it
// always comes to rest on a whole one. A row of points tells how many there are, with a marker on the present
// one.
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
    int PageCount() const { return pageCount_; }   // from the content's width
    void SetPageCount(int count);
    void Refresh();   // the points

    int CurrentPage() const { return GetPageNum(); }
    void SetCurrentPage(int page);   // glides there
    int GetPageNum() const;
    void SetToPageNum(int page);   // is there at once
    void ScrollToRecordNum(int page);
    void NextPage(bool loop);
    void Turn(float notches) override;
    bool Halt() override { return false; }   // it is on a page in a moment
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
    Vector2 recordSize_;   // of the content when its pages were counted
    Weak<UIScrollBar> pointParent_;
    Weak<UIImage> objPoint_;   // the first one, like which the others are made
    std::vector<Ref<UIComponent>> pointList_;
    int pointSpacing_ = 20;

    int dragBefPageNum_ = -1;   // where the finger went down
    float dirDrag_ = 0;         // its first move
    bool singleDir_ = false;    // it has kept to that direction
};
}   // namespace GameUI
