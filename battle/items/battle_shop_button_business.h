#pragma once
#include "battle/actors/character.h"
#include "core/app/universe_parts.h"
#include "lobby/items/battle_item_data.h"

// Data for the quick-buy buttons.
class BattleShopButtonDataMgr : public TDataSingleton<BattleShopButtonDataMgr> {
public:
    TSimpleNotifierEnum<PetStatus> petStatus{PetStatus::AtHome};
    TSimpleNotifier<int> heroMoney;
    TSimpleNotifier<EquipItemData> theFirst, theSecond;   // without data: no offer

    bool PetTransport() const { return petStatus.Value() == PetStatus::Transport; }
    void ClearRecommendItem();

protected:
    void OnLoad() override;
    void OnUnload() override { OnLoad(); }
};

// Offers the items that the hero should buy next, depending on equipment, gold and distance to the shop, and
// buys them.
class BattleShopButtonBusiness final : public BaseSceneBusiness,
                                       public IAliveEvent,
                                       public IDataEvent,
                                       public IActivePlayerEvent,
                                       public IStateEvent,
                                       public IActivePetEvent {
    using This = BattleShopButtonBusiness;
    void OnStart() override;
    void OnEnd() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;
    void OnActivePetChange(ActorRef pet, ActorRef lastPet) override;
    void OnAliveChange(bool isAlive, bool) override { isAlive_ = isAlive; }
    void OnDataChange(int index, int value, int lastValue) override;
    void OnStateChange(int, bool, bool) override { CheckRecommendItem(false); }
    void OnPetStatusChange(PetStatus status);
    void OnChange() { CheckRecommendItem(true); }   // the hero's items or wishes have changed
    void OnAdvanceOrderChange();

    bool InShopRange() const { return isInRange_ || !isAlive_; }   // dead heroes can buy from anywhere
    bool CanBuy() const;
    void CheckRecommendItem(bool force);
    bool OnBuyItem(int itemId);
    void OnBuyShopItem1KeyDown();
    void OnBuyShopItem2KeyDown();
    // `effect`: the event that animates the button, raised if the courier has to deliver the item.
    void Buy(const EquipItemData& offer, EventWith<> effect);

    bool isInRange_ = false, isAlive_ = true;
    std::int64_t lastPurchaseAt_ = 0;   // time of the last purchase, by the client's clock
    Subscriptions heroListening_, petListening_;
};
