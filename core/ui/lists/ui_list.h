#pragma once
#include "core/ui/actions/ua_component.h"
#include "core/ui/lists/ui_layout_mono.h"
#include "core/ui/touch/ui_hot_area.h"
#include "core/ui/ui_list_item.h"
#include <deque>

namespace GameUI {
enum class EListUaPlayMode : int { None, PlayOnStart, PlayOnShow, PlayOnSetCount };
std::span<const EnumText> EnumTexts(EListUaPlayMode);

// The place of one row in a list, whether it is on the screen or not.
class UIListCell final : public Object, public IUILayoutElement {
public:
    explicit UIListCell(UIList& list) : context_(&list) {}
    int Index() const { return index_; }
    bool Visiable() const { return visible_; }   // it overlaps the view, and wants a row
    UIListItem* ListItem() const { return listItem_.get(); }
    bool IsSelected() const { return selected_; }
    bool Selectable() const { return !listItem_ || listItem_->Selectable(); }
    Rect Area() const;   // in the list's own space

    void Refresh(int index);
    void Show();
    void Hide();
    void OnSelected(bool value);
    void OnClick();
    void AttachListItem();   // takes a row, if there is one
    void SetUa(int uaId, float delay);
    void OnUpdate(float elapse);

    bool EnableLayout() const override { return true; }
    void OnLayoutElement(const Vector2& anchor, const Vector2& position, const Vector2& size) override;
    Vector2 OnGetElementSize(const Vector2& proposed) const override;

private:
    void RemoveListItem();
    void SetLayout();
    void PlayItemUa();

    UIList* const context_;   // which has it
    Ref<UIListItem> listItem_;
    Vector2 pos_, anchor_, size_;
    int index_ = -1;
    bool visible_ = false, selected_ = false;
    Weak<UAComponent> itemUa_;
    int uaId_ = 0;            // that the next row begins with
    float uaWait_ = 0;        // seconds before it goes on
    bool uaPaused_ = false;   // it stands at its beginning
};

// The list of every screen: friends, letters, goods. It has a place for each of its data, and rows only for
// those that are in view; what scrolls out serves what scrolls in. Its layout places them, and the scroll
// rectangle that it is the content of tells it to look again.
//
//     UIScrollRect Letters vertical content=LetterList ...      // in the layout
//         UIList LetterList
//             + UIGridLayout constraint=FixedColumnCount constraintCount=1 cellSize=600,80
//             verticalFit=PreferredSize UIListItem Row
//                 UIText SenderText
//
//     Ctl<UIList> letters{this, "LetterList", rows<LetterRow>};   // struct LetterRow : UIListItemBusiness
//     letters->SetCount(12);
class UIList : public UIComponent, public IUITouchDownEvent, public IUITouchUpEvent, public IUIDragEvent {
public:
    HAS_FIELDS;
    using CreateBusinessDelegate = std::function<Ref<UIListItemBusiness>()>;
    using GetCellSizeByIndexDelegate = std::function<Vector2(int index)>;

    int Count() const { return cellCount_; }
    void SetCount(int count);
    // Counts from the next update on: for the list's own callbacks, which mustn't change it at once.
    void SetDelayCount(int count) { delayCellCount_ = count; }
    int DelayCount() const { return delayCellCount_; }

    CreateBusinessDelegate CreateBusinessHandler;    // for rows that are made from then on
    GetCellSizeByIndexDelegate GetCellSizeByIndex;   // for layouts with rows of different sizes

    void Insert(int startIndex, int count);   // outside of the list: at its end
    void Remove(int index, int count);        // below 0: the last one; all that follow
    void RefreshAll();
    void RefreshAtIndex(int index);
    void RefreshLayout(int startIndex = 0);   // places it and all that follow
    UIListItem* GetListItemAtIndex(int index) const;

    int SelectedIndex() const { return selectedIndex_; }   // -1: none
    void SelectAtIndex(int index);
    void SelectByKey(const std::string& key);
    void UnSelect();

    IUILayout* layout();
    void SetLayout(IUILayout* layout) { layout_ = layout; }
    RectObject* ViewPort() const { return viewPort_.get(); }   // none: all rows are in view
    void SetViewPort(RectObject* viewPort);
    void SetViewPortDirty() { OnViewPortChange(); }
    void OnViewPortChange();

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;
    void OnUpdate(float elapse) override;
    void OnLayoutElement(const Vector2& anchor, const Vector2& position, const Vector2& size) override;

protected:
    void AddMissing() override;
    void OnInit() override;
    void OnStart() override;
    void OnShow() override;
    void OnDispose() override;

private:
    friend class UIListCell;
    bool Has(int index) const { return index >= 0 && index < int(cells_.size()); }
    Ref<UIListItem> GetItem();
    void RecycleItem(const Ref<UIListItem>& item) { itemPools_.push_back(item); }
    Ref<UIListItem> OnCreateItem(UIComponent* control);
    void OnAsyncItem(const Ref<UIComponent>& control);

    void OnSetCellCount();
    void Rebind(int startIndex);
    void AddCell(int startIndex, int count);
    void RemoveCell(int index, int count);
    bool IsVisible(const UIListCell& cell) const;
    void SetCellVisible(UIListCell& cell) { IsVisible(cell) ? cell.Show() : cell.Hide(); }
    void Select(const Ref<UIListCell>& cell);
    bool IsPointIn(const UIListCell& cell, const Vector2& screenPoint) const;
    // Calls `use` for each cell; false, with a line in the log, when that changed their number.
    template <class Use> bool Walk(const Use& use, int from = 0);
    void PlayUa();

    std::vector<Ref<UIListCell>> cells_;
    Weak<UIComponent> empty_;                    // says so when there is none
    std::deque<Ref<UIListItem>> itemPools_;      // rows that wait
    std::deque<Weak<UIListItem>> staticItems_;   // from the layout, not yet used
    Weak<UIListItem> staticPrefab_;              // the one that is copied when there is no `itemName_`
    int cellCount_ = 0, delayCellCount_ = -1;
    Ref<UIListCell> selectedCell_;
    int selectedIndex_ = -1;
    bool dirty_ = false;   // something changed while it was hidden
    Weak<RectObject> viewPort_;
    Weak<UILayoutMono> layout_;
    std::string itemName_;   // the rows' template
    bool isAsync_ = false;   // they are made over several frames
    int curRequestCount_ = 0, requestingCount_ = 0;
    std::string clickSound_, selectSound_;
    int itemUaId_ = 0;   // the action with which rows come in, one after the other; below 1: none
    EListUaPlayMode uaAutoMode_ = EListUaPlayMode::PlayOnShow;
    float uaInterval_ = 0;
    bool shouldPlayUa_ = false;

    int fingerIndex_ = -1;   // that may become a tap
    Ref<UIListCell> fingerDownCell_;
    Vector2 fingerPosition_;
};
}   // namespace GameUI
