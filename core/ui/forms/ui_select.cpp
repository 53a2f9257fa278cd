/*
 * Opens and closes a list of options and passes the chosen index to the screen's logic. A tap on
 * the bar toggles the drop-down; a tap on an option comes back through its row, which reports the
 * index and closes the list. A selection from code takes the same way while the list is visible,
 * and otherwise goes straight to OnIndexSelected, where both ways meet.
 */
#include "core/ui/forms/ui_select.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/ui_panel.h"

namespace GameUI {
FIELDS_ON(UISelect, UIComponent, FIELD_AS("bar", uiSelectBar_), FIELD_AS("dropDownView", dropDownView_),
          FIELD_AS("list", uiListContent_))

// Connects a row of the list with the option's logic, and reports what was selected.
struct UISelect::ListContentItemBusiness : UIListItemBusiness {
    explicit ListContentItemBusiness(UISelect& select) : select(&select) {}

    void OnInit() override {
        // The handler is read when a row is initialized, so it can be set after the select's own
        // OnInit, but has to be there before the first row. Without it a row can still be
        // selected, just with no logic of its own.
        if (select && select->CreateBusinessHandler) option = select->CreateBusinessHandler();
        if (option) option->Bind(*Item());
    }

    void OnRefresh() override {
        if (option) option->OnRefresh();
    }

    void OnSelected(bool selected) override {
        if (option) option->OnSelected(selected);
        // Only the row that becomes selected reports its index, not the one that loses the
        // selection. The strong reference keeps the select alive during the callbacks.
        if (const Ref<UISelect> s = select.get(); selected && s) s->OnIndexSelected(Index());
    }

    void OnClick() override {
        if (option) option->OnClick();
        // Needed for a tap on the option already selected, where OnIndexSelected returns before it
        // closes the list.
        if (select) select->Close();
    }

    void OnClear() override {
        if (option) option->OnClear();
    }

    void OnUpdate(float elapse) override {
        if (option) option->OnUpdate(elapse);
    }

    void OnDispose() override {
        if (option) option->OnDispose();
    }

    const Weak<UISelect> select;
    Ref<UISelectItemBusiness> option;
};

Ref<UISelect> UISelect::Create() { return dynamic_cast<UISelect*>(CreateUIComponent("UISelect").get()); }

void UISelect::OnInit() {
    UIContainer::OnInit();
    if (uiSelectBar_) uiSelectBar_->onClick.Add(bind<&UISelect::OnBar>(this));
    // The factory holds the select weakly, since the select's own list stores it and shouldn't
    // keep the select alive.
    if (uiListContent_)
        uiListContent_->CreateBusinessHandler = [select = Weak<UISelect>(this)] {
            return Ref<UIListItemBusiness>(make<ListContentItemBusiness>(*select));
        };
    if (!dropDownView_) return;
    AddClosingArea();
    SceneObject& view = dropDownView_->Owner();   // is drawn above everything else on its screen
    Canvas* const canvas = view.Get<Canvas>();
    canvas_ = canvas ? canvas : &view.Add<Canvas>();
    canvas_->overrideSorting = true;
}

// An area behind the options, larger than any screen, that closes them. Its center is beside the options, so
// that Escape finds it.
void UISelect::AddClosingArea() {
    RectObject& object = RectObject::Create("bigClose", &dropDownView_->Owner());
    object.SetSizeDelta({5120, 5120});
    object.SetAnchoredPosition({0, 1600});
    object.Add<UIHotkey>().key = Hotkey::Escape;
    object.SetSiblingIndex(0);
    UIButton& button = object.Add<UIButton>();
    button.Initialize();
    button.onClick.Add(bind<&UISelect::Close>(this));
    dropDownView_->AddChild(&button, "");
    button.UiRect().SiblingAsFirst();
}

void UISelect::OnShow() {
    UIContainer::OnShow();
    Close();
}

void UISelect::SetDropDown(bool open) {
    dropDown_ = open;
    if (!dropDownView_) return;
    // The order is read at each opening, because the panel may have moved since: on a panel of
    // order 20 the options get 21.
    if (Canvas* const canvas = canvas_.get(); canvas && open)
        if (const UIPanel* const panel = UIPanel::GetRootPanel(Owner()))
            canvas->sortingOrder = panel->Order() + 1;
    dropDownView_->SetActive(open);
    if (open) FitDropDown();
}

void UISelect::FitDropDown() {
    const UIList* const list = uiListContent_.get();
    if (!list || !list->ViewPort()) return;
    RectObject& view = dropDownView_->rectTransform();
    // Taken once, before the first change of size; later the view may already be shortened to fit
    // a few options.
    if (maxHeight_ == 0) maxHeight_ = view.Size().y;
    // The part of the height that isn't view port, such as borders. With a view of 400 and a view
    // port of 380 it is 20: options 150 high give a view of 170, and options 900 high give 400,
    // within which they scroll.
    const float frame = view.Size().y - list->ViewPort()->Size().y;
    view.SetSize(1, std::min(maxHeight_, list->rectTransform().Size().y + frame));
}

void UISelect::SetUiSelectBusiness(const Ref<UISelectBusiness>& business) {
    business_ = business;
    if (business) business->Bind(*this, selectedIndex_);
}

void UISelect::SetCount(int count) {
    itemCount_ = count;
    if (uiListContent_) uiListContent_->SetCount(count);
    if (business_) business_->OnRefresh();
}

void UISelect::Refresh() {
    if (uiListContent_) uiListContent_->RefreshAll();
    if (business_) business_->OnRefresh();
}

void UISelect::SelectIndex(int index) {
    if (index == selectedIndex_) return;
    UIList* const list = uiListContent_.get();
    if (list) list->SelectAtIndex(index);   // while the list is open, the row's callback does the rest
    // If the row's callback has already come, this second call finds the index unchanged and does
    // nothing.
    if (Visiable() && !(list && list->Visiable())) OnIndexSelected(index);
}

void UISelect::OnIndexSelected(int index) {
    if (index == selectedIndex_) return;
    selectedIndex_ = index;
    Close();
    // The local reference keeps the logic alive if a callback replaces it. The index is stored
    // first, so that OnRefresh already shows the new option when OnSelected runs.
    if (const Ref<UISelectBusiness> business = business_) {
        business->index_ = index;
        business->OnRefresh();
        business->OnSelected(index);
    }
}
}   // namespace GameUI
