/*
 * Counts a number up or down between two ends and hands each new value to OnValueChange. The bar
 * doesn't write the number into its field itself: the listener does, through SetValue.
 */
#include "lobby/unused/select_item_bar.h"
#include "base/game_logging.h"

using namespace GameUI;

FIELDS_ON(SelectItemBar, UIComponent, FIELD_AS("subBtn", subBtn_), FIELD_AS("addBtn", addBtn_),
          FIELD_AS("inputField", inputField_))

void SelectItemBar::OnInit() {
    inputField_->SetInteractable(false);
    subBtn_->onClick.Add(bind<&SelectItemBar::OnSub>(this));
    addBtn_->onClick.Add(bind<&SelectItemBar::OnAdd>(this));
}

void SelectItemBar::SetSelectRange(int min, int max, int current) {
    rangeMin_ = min;
    rangeMax_ = max;
    currentSelectIndex_ = current;
    // The range is already stored here, so the buttons count even if the listener is set later.
    if (!OnValueChange) return GameLogging::Error("A number bar has no listener");
    OnValueChange(current);
}

void SelectItemBar::Step(int offset, int end) {
    // With a range of 1 to 9, another tap on the add button at 9 changes nothing and doesn't call
    // the listener.
    if (currentSelectIndex_ == end) return;
    currentSelectIndex_ += offset;
    if (OnValueChange) OnValueChange(currentSelectIndex_);
}
