#pragma once
#include "core/ui/ctl.h"

namespace GameUI {
class UIList;
class UIListItem;

// Points to what a row shows. Using a null one throws, as with a Ref.
template <class T> class ListEntry {
public:
    ListEntry(T* entry) : entry_(entry) {}
    T* get() const { return entry_; }
    T* operator->() const { return entry_ ? entry_ : throw NullReference(); }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return entry_; }

private:
    T* entry_;
};

// The logic of a list's row. It belongs to one row, which shows different data as the list scrolls:
//
//     struct FriendRow : UIListItemBusiness {
//         Ctl<UIText> nameText{this, "NameText"};
//         void OnRefresh() override { nameText->SetText(Entry(friends)->name); }
//     };
class UIListItemBusiness : public Object, public ControlOwner {
public:
    UIListItem* Item() const { return item_.get(); }
    int Index() const;   // index of the data that it shows

    // What it shows, of the entries that its list was given. Null if there are fewer by now, or if the entry
    // itself is a null reference.
    template <class Entries> auto Entry(Entries& entries) const {
        const auto index = std::size_t(Index());   // -1 becomes the largest of all
        auto* const entry = index < std::size(entries) ? &entries[index] : nullptr;
        if constexpr (requires { **entry; })   // a list of references or pointers
            return ListEntry(entry && *entry ? &**entry : nullptr);
        else
            return ListEntry(entry);
    }

    CoreUtil* Core() const;

    virtual void OnInit() {}
    virtual void OnRefresh() {}   // called when it shows other data, or when the data has changed
    virtual void OnSelected(bool) {}
    virtual void OnClick() {}
    virtual void OnClear() {}   // called when it no longer shows any data
    virtual void OnUpdate(float) {}
    virtual void OnDispose() {}

    void Bind(UIListItem& item);   // makes it the logic of that row

private:
    Weak<UIListItem> item_;
};

// The logic of a row that uses its panel:
//
//     struct FriendRow : PanelRow<FriendPanel> {
//         using PanelRow::PanelRow;
//         void OnClick() override { panel.OnChosen(Index()); }
//     };
//
// `Row` is what several rows have in common, if that is more than UIListItemBusiness.
template <class Panel, class Row = UIListItemBusiness> struct PanelRow : Row {
    explicit PanelRow(Panel& panel) : panel(panel) {}
    Panel& panel;
};

// A row of a list. The list sets what it shows.
class UIListItem : public UIContainer {
public:
    int Index() const { return index_; }   // -1: not set yet
    bool Selectable() const { return selectable_; }
    void SetSelectable(bool selectable) { selectable_ = selectable; }
    std::string Key;   // the list can select it by this key
    UIList* Context() const { return context_; }

    void SetBusiness(const Ref<UIListItemBusiness>& business);
    UIListItemBusiness* Business() const { return business_.get(); }
    void Refresh(int index);
    void Selected(bool selected);
    void OnClick();
    void Clear();

    void OnUpdate(float elapse) override;

protected:
    void OnDispose() override;

private:
    friend class UIList;
    UIList* context_ = nullptr;   // the list that it belongs to
    int index_ = -1;
    bool selectable_ = true;
    Ref<UIListItemBusiness> business_;
};

// The logic of an option in a drop-down list.
using UISelectItemBusiness = UIListItemBusiness;

// The logic of a drop-down list: what it shows while it is closed.
class UISelectBusiness : public Object, public ControlOwner {
public:
    UIContainer* UiSelect() const { return select_.get(); }
    int IndexSelected() const { return index_; }

    virtual void OnInit() {}
    virtual void OnRefresh() {}   // the options or the selection have changed
    virtual void OnSelected(int) {}

    void Bind(UIContainer& select, int index);   // makes it the logic of that list

private:
    friend class UISelect;
    Weak<UIContainer> select_;
    int index_ = -1;
};
}   // namespace GameUI
