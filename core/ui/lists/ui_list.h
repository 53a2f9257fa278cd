#pragma once
#include "core/ui/actions/ua_component.h"
#include "core/ui/lists/ui_layout_mono.h"
#include "core/ui/touch/ui_hot_area.h"
#include "core/ui/ui_list_item.h"
#include <deque>

namespace GameUI {
enum class EListUaPlayMode : int { None, PlayOnStart, PlayOnShow, PlayOnSetCount };
std::span<const EnumText> EnumTexts(EListUaPlayMode);

// The place of a row in a list, whether it is visible or not.
class UIListCell final : public Object, public IUILayoutElement {
public:
    explicit UIListCell(UIList& list) : context_(&list) {}
    int Index() const { return index_; }
    bool Visiable() const { return visible_; }   // it overlaps the view, and needs a row
    UIListItem* ListItem() const { return listItem_.get(); }
    bool IsSelected() const { return selected_; }
    bool Selectable() const { return !listItem_ || listItem_->Selectable(); }
    Rect Area() const;   // in list space

    void Refresh(int index);
    void Show();
    void Hide();
    void OnSelected(bool value);
    void OnClick();
    void AttachListItem();   // takes a row if one is available
    void SetUa(int uaId, float delay);
    void OnUpdate(float elapse);

    bool EnableLayout() const override { return true; }
    void OnLayoutElement(const Vector2& anchor, const Vector2& position, const Vector2& size) override;
    Vector2 OnGetElementSize(const Vector2& proposed) const override;

private:
    void RemoveListItem();
    void SetLayout();
    void PlayItemUa();

    UIList* const context_;   // the list that it belongs to
    Ref<UIListItem> listItem_;
    Vector2 pos_, anchor_, size_;
    int index_ = -1;
    bool visible_ = false, selected_ = false;
    Weak<UAComponent> itemUa_;
    int uaId_ = 0;            // the action that its next row starts with
    float uaWait_ = 0;        // seconds until the action continues
    bool uaPaused_ = false;   // the action is paused at its beginning
};

// The list used by all screens: friends, letters, goods. It has a cell for each data entry, but rows only for
// visible cells; rows are reused when the list scrolls. Its layout places the cells, and the scroll rectangle
// around it notifies it of movements.
//
//     UIScrollRect Letters vertical content=LetterList ...      // in the layout
//         UIList LetterList
//             + UIGridLayout constraint=FixedColumnCount constraintCount=1 verticalFit=PreferredSize ...
//             UIListItem Row
//                 UIText SenderText
//
//     Ctl<UIList> letterList{this, "LetterList", rows<LetterRow>};   // LetterRow : UIListItemBusiness
//     letterList->Show(letters_);   // a std::vector, in which the rows find their Entry
class UIList : public UIComponent, public IUITouchDownEvent, public IUITouchUpEvent, public IUIDragEvent {
public:
    HAS_FIELDS;
    using CreateBusinessDelegate = std::function<Ref<UIListItemBusiness>()>;
    using GetCellSizeByIndexDelegate = std::function<Vector2(int index)>;

    // Gives the list a row for each entry, and refreshes all rows. The list stores only the number of
    // entries: the rows find theirs with Entry, which looks at what exists by then.
    void Show(const auto& entries) { SetCount(int(std::size(entries))); }
    int Count() const { return cellCount_; }
    void SetCount(int count);   // for rows without entries; also refreshes them all
    // Takes effect with the next update. For the list's own callbacks, which mustn't change the count at
    // once.
    void SetDelayCount(int count) { delayCellCount_ = count; }
    int DelayCount() const { return delayCellCount_; }

    CreateBusinessDelegate CreateBusinessHandler;    // for rows that are created later
    GetCellSizeByIndexDelegate GetCellSizeByIndex;   // for layouts with rows of different sizes

    void Insert(int startIndex, int count);   // an invalid index inserts at the end
    void Remove(int index, int count);        // index -1: the last row; count -1: all that follow
    void RefreshAll();
    void RefreshAtIndex(int index);
    void RefreshLayout(int startIndex = 0);   // places this cell and all that follow
    UIListItem* GetListItemAtIndex(int index) const;

    int SelectedIndex() const { return selectedIndex_; }   // -1: none
    void SelectAtIndex(int index);
    void SelectByKey(const std::string& key);
    void UnSelect();

    IUILayout* layout();
    void SetLayout(IUILayout* layout) { layout_ = layout; }
    RectObject* ViewPort() const { return viewPort_.get(); }   // null: all rows are visible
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

    void SetCellVisible(UIListCell& cell) {
        if (IsVisible(cell))
            cell.Show();
        else
            cell.Hide();
    }

    void Select(const Ref<UIListCell>& cell);
    bool IsPointIn(const UIListCell& cell, const Vector2& screenPoint) const;
    // Calls `use` for each cell. If a call changes the number of cells, it stops, logs this and returns
    // false.
    template <class Use> bool Walk(const Use& use, int from = 0);
    void PlayUa();

    std::vector<Ref<UIListCell>> cells_;
    Weak<UIComponent> empty_;                    // shown when the list is empty
    std::deque<Ref<UIListItem>> itemPools_;      // idle rows
    std::deque<Weak<UIListItem>> staticItems_;   // rows from the layout that aren't used yet
    Weak<UIListItem> staticPrefab_;              // copied for new rows if there is no `itemName_`
    int cellCount_ = 0, delayCellCount_ = -1;
    Ref<UIListCell> selectedCell_;
    int selectedIndex_ = -1;
    bool dirty_ = false;   // something changed while it was hidden
    Weak<RectObject> viewPort_;
    Weak<UILayoutMono> layout_;
    std::string itemName_;   // template of the rows
    bool isAsync_ = false;   // the rows are loaded over several frames
    int curRequestCount_ = 0, requestingCount_ = 0;
    std::string clickSound_, selectSound_;
    int itemUaId_ = 0;   // the action that rows play one after another when they appear; below 1: none
    EListUaPlayMode uaAutoMode_ = EListUaPlayMode::PlayOnShow;
    float uaInterval_ = 0;
    bool shouldPlayUa_ = false;

    int fingerIndex_ = -1;   // the finger whose touch may become a tap
    Ref<UIListCell> fingerDownCell_;
    Vector2 fingerPosition_;
};
}   // namespace GameUI
