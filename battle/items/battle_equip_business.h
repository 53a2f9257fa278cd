#pragma once
#include "battle/actors/items/battle_bag.h"
#include "core/app/universe_parts.h"

struct MsgActionRecordDataArgs;

// What comes into the bags of the player's hero and of his pet, and leaves them, changes what the shop says
// and which skills the hero has. The battle server also keeps for the player which page of recommended
// equipment he uses and what he wants next.
class BattleEquipBusiness final : public BaseSceneBusiness,
                                  public IActivePlayerEvent,
                                  public IActivePetEvent {
public:
    enum RecordData { SelectedPage = 1, AdvanceOrder = 3 };   // what it keeps, by MsgAction
    static void Keep(RecordData key, int value);

private:
    void OnStart() override;
    void OnEnd() override;
    void OnActivePlayerChange(ActorRef cur, ActorRef last) override;
    void OnActivePetChange(ActorRef cur, ActorRef last) override;
    void OnMsgActionRecordData(const MsgActionRecordDataArgs& args);
    void OnBSReconnectBegin();

    void OnAddPropEvent(const Ref<BattleItemSlot>& slot);
    void OnUpdatePropEvent(const Ref<BattleItemSlot>& slot);
    void OnDeletePropEvent(const Ref<BattleItemSlot>& slot);
    void OnAddPetPropEvent(const Ref<BattleItemSlot>& slot);
    void OnUpdatePetPropEvent();
    void OnDeletePetPropEvent(const Ref<BattleItemSlot>& slot);

    Ref<BattleBag> playerBag_, petBag_;
    Subscriptions following_, followingPet_;
};
