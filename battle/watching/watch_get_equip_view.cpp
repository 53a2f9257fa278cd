#include "battle/watching/watch_get_equip_view.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/battle_time_mgr.h"

using namespace GameUI;
using Gets = WatchGetEquipUIView;
using Flying = UIMoveToItemView;
using Fresh = BattleWatchBagSlotData;

// ---- One item

Flying::UIMoveToItemView(UIContainer& flying) : newCom(&flying) { BindControls(flying); }
void Flying::Play(int item, const std::string& iconPath, int actionId, const Callback<void()>& arrived) {
    auto* const action = MainPanel->GetTool<UAComponent>();
    if (!action) return GameLogging::Error("Can't animate a purchase: the screen has no action for it");
    item_ = item;
    Icon->SetSpriteAsync(iconPath);
    MainPanel->SetActive(true);
    GetItemEffect->Play(2110, false);
    GetItemEffect->SetNativeSize();
    action->OnStageAction.Remove(bind<&Flying::OnStage>(this));
    action->OnStageAction.Add(bind<&Flying::OnStage>(this));
    action->Play(actionId, 1);
    constexpr int flight = 1200;   // milliseconds
    arrived_ = arrived;
    arrives_ = BattleTimeMgr::ServerVirtualTime().Now() + flight;
}
void Flying::OnStage(UAComponent&, UAComponent::EPlayStage stage, int) {
    const bool ended = stage != UAComponent::EPlayStage::Begin;
    MainPanel->SetActive(!ended);
    if (!ended) return;
    if (auto* const item = Fresh::Instance().Get(item_)) item->state = Fresh::END;
    item_ = 0;
}
void Flying::OnUpdate() {
    if (!arrived_ || BattleTimeMgr::ServerVirtualTime().Now() < arrives_) return;
    const Callback<void()> arrived = std::exchange(arrived_, {});
    arrived();
}

// ---- All items of a hero

void Gets::OnSetContext(BattleBag* bag) {
    Recycle();
    RefreshPlayerBagList();
    for (auto* const changes : {&bag->onAdd, &bag->onUpdate, &bag->onDelete})
        changes->Add(following_.bind<&Gets::RefreshPlayerBagList>(this));
}
void Gets::OnRemoveContext(BattleBag*) {
    following_.Clear();
    Recycle();
}
void Gets::Recycle() {
    for (const Ref<Flying>& view : std::exchange(MoveToItemList_, {})) {
        view->Stop();
        UIComponent::RecycleUIComponent(view->newCom);
    }
}
void Gets::OnUpdate(float) {
    for (const Ref<Flying>& view : std::vector(MoveToItemList_)) view->OnUpdate();
}

void Gets::RefreshPlayerBagList() {
    const Ref<BattleBag> bag = model().Context();
    if (!bag || !actor) return;
    constexpr int red = 2510, blue = 2509;   // actions, by team
    for (const Ref<BattleItemSlot>& slot : std::vector(bag->ListSlots())) {
        auto* const item = Fresh::Instance().Get(slot->Item);
        if (!item || item->state != Fresh::SHOW || slot->Data().type == BattleItemType::Other) continue;
        UIMoveToItemView* const view = CreateMoveToItem();
        if (!view) return;
        item->state = Fresh::PLAY;
        item->prop = slot;
        view->Play(slot->Item, slot->Data().iconPath, actor->Team == redTeam ? red : blue,
                   bind<&Gets::OnArrived>(this));
    }
    container->RefreshLayout();
}
Flying* Gets::CreateMoveToItem() {
    for (const Ref<Flying>& view : MoveToItemList_)
        if (!view->IsPlaying()) return view.get();
    const Ref<UIComponent> made = UIComponent::CreateUIComponent("UIMoveToItem");
    auto* const flying = dynamic_cast<UIContainer*>(made.get());
    if (!flying) {
        GameLogging::Error("Can't animate a purchase: UIMoveToItem is missing");
        return nullptr;
    }
    container->AddChild(flying, "");
    return MoveToItemList_.emplace_back(make<Flying>(*flying)).get();
}
void Gets::OnArrived() {
    if (UIFxImage* const effect = GetItemEffect->Play(2109)) effect->UiRect().SetRotation({});
}
