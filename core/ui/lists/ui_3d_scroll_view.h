#pragma once
#include "core/ui/ctl.h"
#include "core/ui/ui_button.h"

namespace GameUI {
class BaseUI3DView;
class UI3DItem;

// The logic of an item: what it shows of the data of that number.
class UI3DItemBusiness : public Object, public ControlOwner {
public:
    UI3DItem* Item() const { return item_.get(); }
    CoreUtil* Core() const;
    virtual void OnInit() {}
    virtual void OnRefresh(Object*) {}   // the view's `param`
    virtual void LateUpdate() {}
    virtual void OnDispose() {}

private:
    friend class UI3DItem;
    Weak<UI3DItem> item_;
};

class UI3DItem : public UIContainer {
public:
    HAS_FIELDS;
    int Index() const { return index_; }
    bool IsCenter() const;
    UIButton* uiBtn() const { return uiBtn_.get(); }   // brings it to the middle

protected:
    void OnInit() override;
    void OnDispose() override;

private:
    friend class BaseUI3DView;
    void Initialize(BaseUI3DView& view, int index);
    void Glide(float move, float scale);   // by so much of the way that is left
    void OnClick();

    Weak<BaseUI3DView> context_;
    Weak<UIButton> uiBtn_;
    Ref<UI3DItemBusiness> business_;
    int index_ = -1;
    float target_ = 0;
};

// A row of items with one in the middle at its full size; the others are smaller, the further away they are.
// It moves with the finger, and comes to rest with the nearest one in the middle.
//
//     UI3DScrollView Skins itemName=SkinCard content=Cards cellWidth=200
//         UIComponent Cards anchor=fill
class BaseUI3DView : public UIInteractableComponent,
                     public IUITouchDownEvent,
                     public IUITouchUpEvent,
                     public IUIDragEvent,
                     public IUIResponseChildrenEvent {
public:
    HAS_FIELDS;
    std::function<Ref<UI3DItemBusiness>()>
        CreateUI3DBusinessHandler;   // both to set before the items are made
    Ref<Object> param;

    void CreateScrollView(int count);
    void SetCenterItem(int index);
    void Refresh();
    void Clear();
    int Count() const { return int(items_.size()); }
    int CenterIndex() const { return centerIndex_; }   // -1: there is none
    bool IsDragging() const { return isDragging_; }

    bool OnUITouchDown(const Gesture&) override { return true; }
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;
    void EveryFrameLate() override;

protected:
    virtual int PlaceOf(int index) const = 0;   // from the middle, in items, for the present one there
    virtual float DragScrollItem(float delta) const { return delta; }   // how far it may go
    virtual void OnDragged() {}
    void CalculateCenterItemIndex();   // the nearest to the middle becomes the one
    float PositionOf(int index) const;
    float ContentWidth() const;
    int cellWidth() const { return cellWidth_; }
    void OnHide() override;
    void OnDispose() override;

private:
    std::string itemName_;
    Weak<UIComponent> rectContent_;
    int cellWidth_ = 160;   // from one to the next
    float scaleSpeed_ = 5, moveSpeed_ = 10;
    std::vector<Ref<UI3DItem>> items_;
    int centerIndex_ = -1;
    bool isDragging_ = false;
};

// A row of items that ends on both sides.
class UI3DScrollView : public BaseUI3DView {
protected:
    int PlaceOf(int index) const override { return index - CenterIndex(); }
    float DragScrollItem(float delta) const override;
};

// A row of items that goes round, so that the middle has neighbours on both sides.
class UI3DLoopScrollView : public BaseUI3DView {
protected:
    int PlaceOf(int index) const override;
    void OnDragged() override { CalculateCenterItemIndex(); }
};
}   // namespace GameUI
