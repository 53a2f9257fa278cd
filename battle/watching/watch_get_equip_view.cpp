/*
 * Animates the items that a watched hero gains. A change in the bag triggers a refresh, which
 * looks for items marked SHOW, finds them a free view and marks them PLAY; the end of the action
 * marks an item END and frees its view. The arrival callback runs separately, on a battle-clock
 * timer that OnUpdate polls, so the owner has to pass on its frame updates.
 */
#include "battle/watching/watch_get_equip_view.h"
#include "base/game_time.h"
#include "battle/world/battle_data_manager.h"

using namespace GameUI;
using Fresh = BattleWatchBagSlotData;

// ---- One item

UIMoveToItemView::UIMoveToItemView(UIContainer& flying) : newCom(&flying) { BindControls(flying); }

void UIMoveToItemView::Play(int item, const std::string& iconPath, int actionId,
                            const Callback<void()>& arrived) {
    auto* const action = mainPanel->GetTool<UAComponent>();
    if (!action) return GameLogging::Error("Can't animate a purchase: the screen has no action for it");
    item_ = item;
    icon->SetSpriteAsync(iconPath);
    mainPanel->SetActive(true);
    getItemEffect->Play(2110);
    getItemEffect->SetNativeSize();
    // A reused view has subscribed before; removing the old handler first keeps OnStage from
    // running twice per stage.
    action->OnStageAction.Remove(bind<&UIMoveToItemView::OnStage>(this));
    action->OnStageAction.Add(bind<&UIMoveToItemView::OnStage>(this));
    action->Play(actionId, 1);
    constexpr int flightMs = 1200;
    onArrived_ = arrived;
    arrivesAt_ = Clocks::Battle().Now() + flightMs;
}

void UIMoveToItemView::OnStage(UAComponent&, UAComponent::EPlayStage stage) {
    const bool ended = stage != UAComponent::EPlayStage::Begin;
    mainPanel->SetActive(!ended);
    if (!ended) return;
    // The lookup may find nothing, but item_ is reset regardless, or the view would count as
    // playing and never be reused.
    if (auto* const item = Fresh::Instance().Get(item_)) item->state = Fresh::END;
    item_ = 0;
}

void UIMoveToItemView::OnUpdate() {
    if (!onArrived_ || Clocks::Battle().Now() < arrivesAt_) return;
    // Emptied before the call, so the callback runs once per flight and could start another
    // without losing the new callback.
    const Callback<void()> arrived = std::exchange(onArrived_, {});
    arrived();
}

// ---- All items of a hero

void WatchGetEquipUIView::OnSetContext(BattleBag* bag) {
    Recycle();
    RefreshPlayerBagList();
    for (auto* const changes : {&bag->onAdd, &bag->onUpdate, &bag->onDelete})
        changes->Add(bagListening_.bind<&WatchGetEquipUIView::RefreshPlayerBagList>(this));
}

void WatchGetEquipUIView::OnRemoveContext(BattleBag*) {
    // Listening ends first, so no bag change can create new views once these are recycled.
    bagListening_.Clear();
    Recycle();
}

void WatchGetEquipUIView::Recycle() {
    for (const Ref<UIMoveToItemView>& view : std::exchange(movingItems_, {})) {
        view->Stop();
        UIComponent::RecycleUIComponent(view->newCom);
    }
}

void WatchGetEquipUIView::OnUpdate(float) {
    for (const Ref<UIMoveToItemView>& view : std::vector(movingItems_)) view->OnUpdate();
}

void WatchGetEquipUIView::RefreshPlayerBagList() {
    const Ref<BattleBag> bag = model().Context();
    if (!bag || !actor) return;
    constexpr int red = 2510, blue = 2509;   // actions, by team
    for (const Ref<BattleItemSlot>& slot : std::vector(bag->ListSlots())) {
        auto* const item = Fresh::Instance().Get(slot->Item);
        if (!item || item->state != Fresh::SHOW || slot->Data().type == BattleItemType::Other) continue;
        UIMoveToItemView* const view = CreateMoveToItem();
        // Leaves the item in SHOW, so a later refresh tries again.
        if (!view) return;
        item->state = Fresh::PLAY;
        item->prop = slot;
        view->Play(slot->Item, slot->Data().iconPath, actor->Team == redTeam ? red : blue,
                   bind<&WatchGetEquipUIView::OnArrived>(this));
    }
    container->RefreshLayout();
}

// Reuses the first idle view and creates one only if all are in flight: three items in one refresh
// need three views, and a fourth after they land takes the first. movingItems_ owns the result, so
// the pointer must not be kept past Recycle.
UIMoveToItemView* WatchGetEquipUIView::CreateMoveToItem() {
    for (const Ref<UIMoveToItemView>& view : movingItems_)
        if (!view->IsPlaying()) return view.get();
    const Ref<UIComponent> control = UIComponent::CreateUIComponent("UIMoveToItem");
    auto* const flying = dynamic_cast<UIContainer*>(control.get());
    if (!flying) {
        GameLogging::Error("Can't animate a purchase: UIMoveToItem is missing");
        return nullptr;
    }
    container->AddChild(flying, "");
    return movingItems_.emplace_back(make<UIMoveToItemView>(*flying)).get();
}

void WatchGetEquipUIView::OnArrived() {
    if (UIFxImage* const effect = getItemEffect->Play(2109)) effect->UiRect().SetRotation({});
}
