#pragma once
#include "core/ui/ctl.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class UI3DCircleView;
class UI3DCircleViewItem;

// The logic of an item, which shows one of the data.
class UI3DCircleViewItemBusiness : public Object, public ControlOwner {
public:
    UI3DCircleViewItem* Item() const { return item_.get(); }
    virtual void OnInit() {}
    virtual void OnRefresh(int) {}
    virtual void OnCenterFocus(int) {}   // it has come to the middle
    virtual void OnExitFocus(int) {}
    virtual void OnDistance(int) {}                // from the middle, in items
    virtual void OnPreRotate(int, bool, bool) {}   // a turn begins: will it be in the middle, is it now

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
    bool Glide(float speed);   // false: it stands
    void Refresh();

    Ref<UI3DCircleViewItemBusiness> business_;
    Vector2 targetPos_;
    Vector3 targetScale_;
    bool rotating_ = false, isCenter_ = false;
    int dataIndex_ = 0;
};

// Items in a ring, seen from the front: one in the middle, the others smaller beside and behind it. A swipe
// turns it by one. Its layout says where items stand: x, y, scale and order of drawing, from place to place.
// One at (0, 0) is the middle.
//
//     UI3DCircleView Eggs itemName=EggItem content=Ring templateData=-200,0,0.8,0;0,0,1,2;200,0,0.8,1
//         UIComponent Ring
class UI3DCircleView : public UIInteractableComponent,
                       public IUITouchDownEvent,
                       public IUITouchUpEvent,
                       public IUIResponseChildrenEvent {
public:
    HAS_FIELDS;
    std::function<Ref<UI3DCircleViewItemBusiness>()> itemBusiness;   // to set before OnInitial

    void OnInitial();                 // makes the items
    void ShowView(int centerIndex);   // of the data: as many as there are items
    void RotateToRight() { Ask(1); }
    void RotateToLeft() { Ask(-1); }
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
    void Ask(int turn);
    void Begin(int turn);
    std::size_t At(std::ptrdiff_t place) const;   // around the ring
    const Vector4& SlotOf(std::size_t item) const {
        return templateData_[At(std::ptrdiff_t(item) + turned_)];
    }
    void SortByOrder();
    void RefreshDistanceFromMiddle(std::size_t item);

    std::string itemName_;
    Weak<UIComponent> content_;
    std::vector<Vector4> templateData_;
    float colorDecreaseFactor_ = 0.2f, speed_ = 0.6f;   // of the way that is left, in each frame

    std::vector<Ref<UI3DCircleViewItem>> items_;
    std::ptrdiff_t turned_ = 0;       // the first item stands so far from the first place
    int running_ = 0, waiting_ = 0;   // turns: 1 to the right, -1 to the left
    float downX_ = 0;
};
}   // namespace GameUI
