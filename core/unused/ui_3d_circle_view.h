#pragma once
#include "core/ui/ctl.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class UI3DCircleView;
class UI3DCircleViewItem;

// The logic of an item, which shows one entry of the data.
class UI3DCircleViewItemBusiness : public Object, public ControlOwner {
public:
    UI3DCircleViewItem* Item() const { return item_.get(); }
    virtual void OnInit() {}
    virtual void OnRefresh(int) {}
    virtual void OnCenterFocus(int) {}   // the item has reached the center
    virtual void OnExitFocus(int) {}
    virtual void OnDistance(int) {}   // from the center, in items
    // A rotation starts: whether the item will be in the center, and whether it is now.
    virtual void OnPreRotate(int, bool, bool) {}

private:
    friend class UI3DCircleViewItem;
    Weak<UI3DCircleViewItem> item_;
};

class UI3DCircleViewItem : public UIContainer {
public:
    int DataIndex() const { return dataIndex_; }
    bool IsCenter() const { return isCenter_; }

private:
    friend class UI3DCircleView;
    void Init(const Ref<UI3DCircleViewItemBusiness>& business);
    void Place(const Vector4& slot);
    void Aim(const Vector4& slot);
    bool Glide(float speed);   // false if it doesn't move
    void Refresh();

    Ref<UI3DCircleViewItemBusiness> business_;
    Vector2 targetPos_;
    Vector3 targetScale_;
    bool rotating_ = false, isCenter_ = false;
    int dataIndex_ = 0;
};

// Not used yet: layouts have UI3DScrollView (core/ui/lists/ui_3d_scroll_view.h).
// Items in a ring, seen from the front: one in the center, the others smaller beside and behind it. A swipe
// rotates the ring by one item. The layout lists the positions of the items: x, y, scale and drawing order.
// The one at (0, 0) is the center.
//
//     UI3DCircleView Eggs itemName=EggItem content=Ring templateData=-200,0,0.8,0;0,0,1,2;200,0,0.8,1
//         UIComponent Ring
class UI3DCircleView : public UIInteractableComponent,
                       public IUITouchDownEvent,
                       public IUITouchUpEvent,
                       public IUIResponseChildrenEvent {
public:
    HAS_FIELDS;
    std::function<Ref<UI3DCircleViewItemBusiness>()> itemBusiness;   // must be set before OnInitial

    void OnInitial();                 // creates the items
    void ShowView(int centerIndex);   // an index of the data, which has as many entries as there are items
    void RotateToRight() { QueueTurn(1); }
    void RotateToLeft() { QueueTurn(-1); }
    void RefreshAll();
    void RefreshAtIndex(int index);

    UI3DCircleViewItem* CenterItem() const;

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    void OnUpdate(float elapse) override;

protected:
    void OnHide() override;
    void OnDispose() override;

private:
    void QueueTurn(int turn);
    void Begin(int turn);
    std::size_t At(std::ptrdiff_t place) const;   // the index of an item, wrapped around the ring

    const Vector4& SlotOf(std::size_t item) const {
        return templateData_[At(std::ptrdiff_t(item) + ringOffset_)];
    }

    void SortByOrder();
    void RefreshDistanceFromMiddle(std::size_t item);

    std::string itemName_;
    Weak<UIComponent> content_;
    std::vector<Vector4> templateData_;
    // Speed: share of the remaining distance that is covered per frame.
    float colorDecreaseFactor_ = 0.2f, speed_ = 0.6f;

    std::vector<Ref<UI3DCircleViewItem>> items_;
    std::ptrdiff_t ringOffset_ = 0;   // how far the first item is from the first position
    int running_ = 0, waiting_ = 0;   // rotations: 1 to the right, -1 to the left
    float downX_ = 0;
};
}   // namespace GameUI
