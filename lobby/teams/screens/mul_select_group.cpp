/*
 * Runs a group of options with a limit on how many can be selected. A touch goes from the option
 * to its group, which decides whether the change is allowed, updates its list, has the option
 * switch its images and informs its owner through callbacks. An option's own flag and the group's
 * list must change together. The filter option, which stands for no selection, is kept out of that
 * list and so doesn't count towards the limit.
 */
#include "lobby/teams/screens/mul_select_group.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"

namespace GameUI {
FIELDS_ON(MulSelectItem, UIInteractableComponent, FIELD_AS("selectStateImg", selectStateImg_),
          FIELD_AS("normalStateImg", normalStateImg_), FIELD_AS("text", text_),
          FIELD_AS("value", valueParam_))
FIELDS_ON(MulSelectGroup, UIComponent, FIELD_AS("filterItem", filterItem_),
          FIELD_AS("maxSelectNum", maxSelectNum_), FIELD_AS("selectSound", selectSound_),
          FIELD_AS("unSelectSound", unSelectSound_))

namespace {
void Play(const std::string& sound) {
    if (!sound.empty()) WwiseHelper::PostUISoundEvent(sound);
}
}   // namespace

void MulSelectItem::Init(MulSelectGroup& group) {
    group_ = &group;
    // ShowInteractable needs this colour to undo the grey.
    if (text_) orgColor_ = text_->color();
}

bool MulSelectItem::OnUITouchDown(const Gesture&) {
    SwitchStatus();
    return true;
}

void MulSelectItem::SwitchStatus() {
    if (MulSelectGroup* const group = group_.get()) {
        if (isSelect_)
            group->SetUnSelect(*this);
        else
            group->SetSelect(*this);
    }
}

void MulSelectItem::Select(bool select) {
    isSelect_ = select;
    if (selectStateImg_) selectStateImg_->SetActive(select);
    if (normalStateImg_) normalStateImg_->SetActive(!select);
}

void MulSelectItem::ShowInteractable(bool interactable) {
    for (const Weak<UIImage>& image : {selectStateImg_, normalStateImg_})
        if (image) image->SetMaterial(interactable ? nullptr : UITools::Gray());
    if (text_) text_->SetColor(interactable ? orgColor_ : Color{0.5f, 0.5f, 0.5f, 1});
}

void MulSelectGroup::OnInit() {
    UIComponent::OnInit();
    items_.clear();
    for (MulSelectItem* const item : Owner().GetAllBelow<MulSelectItem>()) {
        item->Init(*this);
        // Comes after Init, so that the filter option also knows its group and reacts to touches.
        if (item == Filter()) continue;
        items_.push_back(item);
        item->Select(false);
    }
}

void MulSelectGroup::OnDispose() {
    UIComponent::OnDispose();
    selected_.clear();
    items_.clear();
    UnSelectCallBack = SelectCallBack = {};
    FullSelectCallBack = FilterCallBack = {};
}

void MulSelectGroup::SetInteractable(bool interactable) {
    interactable_ = interactable;
    for (const auto& item : items_)
        if (item) item->ShowInteractable(interactable);
    if (Filter()) Filter()->ShowInteractable(interactable);
}

void MulSelectGroup::SetUnSelectState() {
    // Empties the list first, then resets the old entries. UnSelectCallBack isn't called, and the
    // filter option isn't selected in exchange.
    for (const auto& item : std::exchange(selected_, {}))
        if (item) item->Select(false);
}

void MulSelectGroup::SetSelect(MulSelectItem& item) {
    if (!interactable_) return;
    if (&item == Filter()) {
        SetUnSelectState();
        item.Select(true);
        if (!FilterCallBack) return;
        FilterCallBack();
        return Play(selectSound_);
    }
    if (item.IsSelected()) return;
    // With a limit of 2 and two options selected, a third one ends here, without a sound or a
    // change.
    if (IsFull()) {
        if (FullSelectCallBack) FullSelectCallBack();
        return;
    }
    selected_.push_back(&item);
    if (Filter() && Filter()->IsSelected()) Filter()->Select(false);
    item.Select(true);
    Play(selectSound_);
    if (SelectCallBack) SelectCallBack(item.ValueParam());
}

void MulSelectGroup::SetUnSelect(MulSelectItem& item) {
    // Touching the selected filter option doesn't switch it off; that happens when another option
    // is selected.
    if (!interactable_ || &item == Filter() || !item.IsSelected()) return;
    std::erase_if(selected_, [&](const auto& one) { return one.get() == &item; });
    item.Select(false);
    Play(unSelectSound_);
    if (UnSelectCallBack) UnSelectCallBack(item.ValueParam());
    // Brings the filter option back once the last choice is gone. UnSelectCallBack has already run
    // by then.
    if (selected_.empty()) SetDefaultSelect(true);
}

void MulSelectGroup::SetDefaultSelect(bool isFilter, std::span<const int> values) {
    selected_.clear();
    for (const auto& item : items_)
        if (item) item->Select(false);
    if (isFilter && Filter()) return Filter()->Select(true);
    // Also reached with `isFilter` if the group has no filter option. With a limit of 2, three
    // values select nothing rather than the first two.
    if (int(values.size()) > maxSelectNum_) return;
    for (const int value : values)
        for (const auto& item : items_)
            if (item && item->ValueParam() == std::to_string(value)) {
                item->Select(true);
                selected_.push_back(item);
            }
}
}   // namespace GameUI
