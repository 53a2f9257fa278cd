#pragma once
#include "battle/actors/character.h"
#include "core/app/universe_parts.h"
#include "lobby/items/battle_item_data.h"

// What the buttons for a quick purchase show.
class BattleShopButtonDataMgr : public TDataSingleton<BattleShopButtonDataMgr> {
public:
    TSimpleNotifierEnum<PetStatus> petStatus{PetStatus::AtHome};
    TSimpleNotifier<int> heroMoney;
    TSimpleNotifier<EquipItemData> theFirst, theSecond;   // without data: nothing is offered there

    bool PetTransport() const { return petStatus.Value() == PetStatus::Transport; }
    void ClearRecommendItem();

protected:
    void OnLoad() override;
    void OnUnload() override { OnLoad(); }
};

// Offers what the hero should buy next, as his equipment, his gold and the way to the shop allow, and buys
// it.
class BattleShopButtonBusiness final : public BaseSceneBusiness,
                                       public IAliveEvent,
                                       public IDataEvent,
                                       public IActivePlayerEvent,
                                       public IStateEvent,
                                       public IActivePetEvent {
    void OnStart() override;
    void OnEnd() override;
    void OnActivePlayerChange(ActorRef cur, ActorRef last) override;
    void OnActivePetChange(ActorRef cur, ActorRef last) override;
    void OnAliveChange(bool cur, bool) override { isAlive_ = cur; }
    void OnDataChange(int index, int cur, int last) override;
    void OnStateChange(int, bool, bool) override { CheckRecommendItem(false); }
    void OnPetStatusChange(PetStatus status);
    void OnChange() { CheckRecommendItem(true); }   // of what he has, or wants
    void OnAdvanceOrderChange();

    bool InShopRange() const { return isInRange_ || !isAlive_; }   // the dead buy from anywhere
    bool CanBuy() const;
    void CheckRecommendItem(bool force);
    bool OnBuyItem(int itemId);
    void OnBuyShopItem1KeyDown();
    void OnBuyShopItem2KeyDown();
    void Buy(const EquipItemData& offer, int effect);   // that its button plays when the courier brings it

    bool isInRange_ = false, isAlive_ = true;
    std::int64_t bought_ = 0;                  // when, by the client's clock
    Subscriptions following_, followingPet_;   // the hero, the pet
};
