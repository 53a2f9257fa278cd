#pragma once
#include "battle/actors/items/battle_bag.h"
#include "core/app/universe_parts.h"

struct MsgActionRecordDataArgs;

// Updates the shop's recommendations and the hero's skills when the bag of the player's hero or pet changes.
// The battle server also stores the player's selected page of recommended equipment, and the item to buy
// next.
class BattleEquipBusiness final : public BaseSceneBusiness,
                                  public IActivePlayerEvent,
                                  public IActivePetEvent {
    using This = BattleEquipBusiness;

public:
    enum RecordData { SelectedPage = 1, AdvanceOrder = 3 };   // values stored by the server, for MsgAction
    static void StoreOnServer(RecordData key, int value);

private:
    void OnStart() override;
    void OnEnd() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;
    void OnActivePetChange(ActorRef pet, ActorRef lastPet) override;
    void OnMsgActionRecordData(const MsgActionRecordDataArgs& args);
    void OnBSReconnectBegin();

    void OnAddPropEvent(const Ref<BattleItemSlot>& slot);
    void OnUpdatePropEvent(const Ref<BattleItemSlot>& slot);
    void OnDeletePropEvent(const Ref<BattleItemSlot>& slot);
    void OnAddPetPropEvent(const Ref<BattleItemSlot>& slot);
    void OnUpdatePetPropEvent();
    void OnDeletePetPropEvent(const Ref<BattleItemSlot>& slot);

    Ref<BattleBag> playerBag_, petBag_;
    Subscriptions heroListening_, petListening_;
};
