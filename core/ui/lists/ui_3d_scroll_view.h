#pragma once
#include "core/ui/ctl.h"
#include "core/ui/ui_button.h"

namespace GameUI {
class BaseUI3DView;
class UI3DItem;

// The logic of an item, which shows the data with the item's index.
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
    UIButton* uiBtn() const { return uiBtn_.get(); }   // moves the item to the center

protected:
    void OnInit() override;
    void OnDispose() override;

private:
    friend class BaseUI3DView;
    void Initialize(BaseUI3DView& view, int index);
    void Glide(float move, float scale);   // each argument: the share of the remaining way to cover
    void OnClick();

    Weak<BaseUI3DView> context_;
    Weak<UIButton> uiBtn_;
    Ref<UI3DItemBusiness> business_;
    int index_ = -1;
    float target_ = 0;
};

// A row of items with one in the center at its full size; the further away the others are, the smaller they
// are. It can be dragged, and stops with the nearest item in the center.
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
    // Set it and `param` before the items are created.
    std::function<Ref<UI3DItemBusiness>()> CreateUI3DBusinessHandler;
    Ref<Object> param;

    void CreateScrollView(int count);
    void SetCenterItem(int index);
    void Refresh();
    void Clear();
    int Count() const { return int(items_.size()); }
    int CenterIndex() const { return centerIndex_; }   // -1 if there is none
    bool IsDragging() const { return isDragging_; }

    bool OnUITouchDown(const Gesture&) override { return true; }
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;
    void EveryFrameLate() override;

protected:
    virtual int PlaceOf(int index) const = 0;   // position relative to the center item, in items
    virtual float DragScrollItem(float delta) const { return delta; }   // limits a drag
    virtual void OnDragged() {}
    void CalculateCenterItemIndex();   // the item nearest to the center becomes the center item
    float PositionOf(int index) const;
    float ContentWidth() const;
    int cellWidth() const { return cellWidth_; }
    void OnHide() override;
    void OnDispose() override;

private:
    std::string itemName_;
    Weak<UIComponent> rectContent_;
    int cellWidth_ = 160;   // distance between two items
    float scaleSpeed_ = 5, moveSpeed_ = 10;
    std::vector<Ref<UI3DItem>> items_;
    int centerIndex_ = -1;
    bool isDragging_ = false;
};

// A row of items with a first and a last one.
class UI3DScrollView : public BaseUI3DView {
protected:
    int PlaceOf(int index) const override { return index - CenterIndex(); }
    float DragScrollItem(float delta) const override;
};

// A row of items that wraps around, so that the center item has neighbors on both sides.
class UI3DLoopScrollView : public BaseUI3DView {
protected:
    int PlaceOf(int index) const override;
    void OnDragged() override { CalculateCenterItemIndex(); }
};
}   // namespace GameUI
