/*
 * Fills the item slots of a hero's bag on screen and refills them when the bag changes.
 * SetBattlePlayerBag subscribes to the bag's add, update and delete events, and each of them runs
 * RefreshPlayerBagList, which copies the displayable slots into items_. The list rows then draw
 * themselves from items_, so it must be complete before SetCount is called.
 */
#include "battle/panels/hero/ui_battle_player_bag.h"
#include "battle/hud/hero_buff_data.h"

namespace GameUI {
FIELDS_ON(UIBattlePlayerBag, UIComponent, FIELD_AS("bagItemList", bagItemList_))

void UIBattlePlayerBag::OnInit() {
    UIComponent::OnInit();
    if (bagItemList_)
        bagItemList_->CreateBusinessHandler = [this] { return make<BattleRecordBagSlot>(*this); };
}

void UIBattlePlayerBag::OnDispose() {
    SetBattlePlayerBag(nullptr);
    UIComponent::OnDispose();
}

void UIBattlePlayerBag::SetBattlePlayerBag(const Ref<BattleBag>& bag) {
    // The same bag again changes nothing: no second refresh and no new subscriptions.
    if (bag == bag_) return;
    bagListening_.Clear();
    bag_ = bag;
    if (!bag_) return;
    RefreshPlayerBagList();
    for (auto* const changes : {&bag_->onAdd, &bag_->onUpdate, &bag_->onDelete})
        changes->Add(bagListening_.bind<&UIBattlePlayerBag::RefreshPlayerBagList>(this));
}

void UIBattlePlayerBag::RefreshPlayerBagList() {
    items_.clear();
    for (const Ref<BattleItemSlot>& slot : bag_->ListSlots()) {
        // Skipped before the size check, so items of type Other don't use up a slot: six shown
        // items and two of type Other raise no error.
        if (slot->Data().type == BattleItemType::Other) continue;
        if (items_.size() == slotCount) {
            GameLogging::Error("The bag has {0} items, but the screen has only {1} slots",
                               bag_->ListSlots().size(), slotCount);
            break;
        }
        items_.push_back(slot);
    }
    // The count stays at six even for a shorter bag, so that the rows without an item are
    // refreshed too and clear themselves.
    if (bagItemList_) bagItemList_->SetCount(int(slotCount));
}

// Level of the state that the item keeps active on its owner; 0: none.
static int StateLevel(const BattleItem& item) {
    const DynamicCharacter* const actor = item.Actor.get();
    const HeroBuffPack* const buffs = actor && item.StaticData.state > 0
                                          ? HeroBuffDataMgr::Instance().GetBuff(actor->InstanceID())
                                          : nullptr;
    if (buffs)
        for (const HeroBuffData& buff : buffs->listBuff)
            if (buff.StaticBuffData->m_ID == item.StaticData.state) return buff.Level;
    return 0;
}

void UIBattlePlayerBag::BattleRecordBagSlot::OnRefresh() {
    const auto shown = Entry(row_.items_);
    if (!shown) return OnClear();
    const BattleItemSlot& slot = *shown;
    imageIcon->SetActive(true);
    imageIcon->SetSpriteAsync(slot.Data().iconPath);
    countText->SetText(std::to_string(slot.ItemCount));
    countText->SetActive(slot.ItemCount > 1);
    const int level = StateLevel(*slot.PropItem);
    stateLevelText->SetText(level > 0 ? std::to_string(level) : "");
    stateLevelText->SetActive(slot.Data().showLevel);

    auto* const arrived = BattleWatchBagSlotData::Instance().Get(slot.Item);
    if (!arrived) return;
    if (auto* const action = mainPanel->Owner().Get<UAComponent>()) action->Play();
    getItemEffect->Play(2110);
    getItemEffect->SetNativeSize();
    // Marks the arrival as shown, so that RemoveBy(END) can drop it from the singleton's dict.
    arrived->state = BattleWatchBagSlotData::END;
}

void UIBattlePlayerBag::BattleRecordBagSlot::OnClear() {
    imageIcon->SetActive(false);
    countText->SetText("");
    stateLevelText->SetText("");
}
}   // namespace GameUI
