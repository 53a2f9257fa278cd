/*
 * Shows a draw on a wheel, one won prize after another. The RotateSelected behind rotate_ does the
 * turning and reports each place, to which the frame is moved; when it completes, OnComplete
 * either waits for two seconds and turns on to the next prize, or ends the draw. Before a turn,
 * the owner has to set draw and call Refresh, because places_ and GetGoldIndex depend on them.
 */
#include "lobby/lottery/rotary_controller.h"
#include "base/game_logging.h"
#include "core/events/ui_event_manager.h"
#include "core/sound/wwise_controller.h"
#include "lobby/lottery/events.h"

namespace GameUI {
FIELDS_ON(RotaryController, UIComponent, FIELD_AS("rotate", rotate_), FIELD_AS("trans", trans_),
          FIELD_AS("uiList", uiList_))

namespace {
struct Wheel {
    const char* name;
    EventWith<bool> showReward;
    EventWith<> callback;
};

// Ties the name of a control to its two events, so that both wheels can share one class.
constexpr Wheel wheels[] = {
    {"GoodsView", LobbyEvent::SHOP_GOLD_STORE_SHOW_DOWNPANEL_REWARD,
     LobbyEvent::SHOP_GOLD_STORE_ROTARY_CALLBACK},
    {"TraineeView", LobbyEvent::SHOP_GOLD_STORE_SHOW_TRAINEE_DOWNPANEL_REWARD,
     LobbyEvent::SHOP_GOLD_STORE_TRAINEE_CALLBACK},
};
}   // namespace

void RotaryController::OnStart() {
    UIComponent::OnStart();
    if (!rotate_) return;
    rotate_->IndexEvent = bind<&RotaryController::OnSelectedIndex>(this);
    rotate_->CompleteEvent = bind<&RotaryController::OnComplete>(this);
}

void RotaryController::OnDispose() {
    ClearCDTimer();
    UIComponent::OnDispose();
}

void RotaryController::ClearCDTimer() {
    if (pubCDTimer_) Timer().RemoveTimer(std::exchange(pubCDTimer_, nullptr));
}

void RotaryController::Refresh(const std::vector<int>& array) {
    places_.clear();
    for (const int index : array)
        if (const UIListItem* const item = uiList_ ? uiList_->GetListItemAtIndex(index) : nullptr)
            places_.emplace_back(&item->rectTransform());
        else
            GameLogging::Error("The wheel has no item at index {0}", index);
}

void RotaryController::RefreshSelect(int index) {
    // Without a message, since this may be called before Refresh has filled places_.
    if (index < 0 || index >= int(places_.size()) || !trans_) return;
    if (const auto& place = places_[index]) trans_->SetWorldPosition(place->WorldPosition());
}

void RotaryController::OnSelectedIndex(int index) {
    if (index < 0 || index >= int(places_.size()))
        return GameLogging::Error("The wheel can't stop at index {0}: it has no such item", index);
    RefreshSelect(index);
    if (IndexEvent) IndexEvent(index);
}

void RotaryController::StartRotate(int rotateCount, int selectedIndex) {
    if (!rotate_) return;
    rotate_->rotateCount = rotateCount;
    rotate_->selectedIndex = selectedIndex;
    rotate_->PlayRotate();
}

void RotaryController::StopRotate() {
    if (rotate_) rotate_->StopRotate();
}

void RotaryController::JumpToIndex(int index) {
    if (rotate_) rotate_->StopRotate(index);
}

void RotaryController::SetAnimationCurveType(bool first) {
    if (rotate_) rotate_->isTwoCurve = first;
}

// Goes from prize to place: with to = {0, 1, 3, 2} and won = {4}, key 0 looks for 3 and finds it
// at place 2. A key out of range, or a prize that isn't on the wheel, gives 0, which is also the
// first place.
int RotaryController::GetGoldIndex(int key) const {
    if (!draw || key < 0 || key >= int(draw->won.size())) return 0;
    const auto place = std::ranges::find(draw->to, draw->won[key] - 1);
    return place == draw->to.end() ? 0 : int(place - draw->to.begin());
}

void RotaryController::OnComplete() {
    const auto wheel = std::ranges::find(wheels, Name(), &Wheel::name);
    if (wheel == std::end(wheels) || !draw) return;
    const int count = int(draw->won.size());
    // With two prizes, index 0 gives 1 >= 2, so another turn follows; index 1 gives 2 >= 2 and
    // ends the draw. An empty draw ends at once.
    const bool isLast = draw->index + 1 >= count;
    if (count > 1) Raise(wheel->showReward, true);
    WwiseHelper::PostUISoundEvent("ui_gold_get_reward");
    if (!isLast) {
        constexpr int waitTimers = 2000;   // milliseconds for looking at the prize
        // Dropped at the first of several prizes, so it isn't called at the end of such a draw.
        CompleteEvent = {};
        ClearCDTimer();
        pubCDTimer_ = Timer().AddTimer(waitTimers, bind<&RotaryController::OpenIsStart>(this));
        return;
    }
    Raise(wheel->callback);
    if (CompleteEvent) CompleteEvent();
    ClearCDTimer();
    // Without the check, an empty draw would move the frame to place 0, which GetGoldIndex returns
    // for key -1.
    if (count > 0) JumpToIndex(GetGoldIndex(count - 1));   // the next draw starts from there
    WwiseHelper::PostUISoundEvent("ui_gold_store_end");
}

void RotaryController::OpenIsStart() {
    // The timer has just fired, so it is only forgotten here, not removed.
    pubCDTimer_ = nullptr;
    if (!draw || !rotate_) return;
    // The increment comes after the lookup: the turn starts at the place of the prize just shown,
    // and the next line but one aims at the following prize.
    rotate_->startIndex = GetGoldIndex(draw->index++);
    SetAnimationCurveType(false);
    StartRotate(1, GetGoldIndex(draw->index));
}
}   // namespace GameUI
