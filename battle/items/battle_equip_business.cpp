/*
 * Keeps the player's equipment, the hero's item skills and the shop's recommendations in step with
 * the bags of the active hero and pet. A change of hero or pet moves the subscriptions to the new
 * bag, whose add, update and delete events then adjust the equipment and raise
 * Battle_Update_RecommendEquip. Messages from the server set the selected page and the item to buy
 * next.
 */
#include "battle/items/battle_equip_business.h"
#include "base/fatal_define.h"
#include "battle/actors/items/battle_equip.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/control/rider_helper.h"
#include "battle/hud/events.h"
#include "battle/items/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/core_util.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "net/message_args.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_actions.h"

static BattleDataManager& Battle() { return BattleDataManager::Instance(); }
static Ref<BattleEquip> Equip() { return BattleEquipManager::ActivePlayerEquip(); }

void BattleEquipBusiness::StoreOnServer(RecordData key, int value) {
    GameMsg::MsgAction message;
    message.IdUser = std::uint32_t(Battle().ActivePlayerID());
    message.Action = GameMsg::MsgAction::actionRecordData;
    message.DwData = std::uint32_t(key);
    message.DwData2 = std::uint32_t(value + 1);
    TellBattle(message);
}

void BattleEquipBusiness::OnStart() {
    Listen<&This::OnMsgActionRecordData>(BattleEvent::Battle_RecordData);
    Battle().ActivePlayer.AddListener(whileRunning.listener(this));
    Battle().ActivePlayerPet.AddListener(whileRunning.listener(this));
    Listen<&This::OnBSReconnectBegin>(LevelEventDefine::ELE_BS_RECONNECT_BEGIN);
}

// The bags are reset along with the subscriptions. Otherwise a later start with the same bag would
// hit the early return in the change handlers and stay without listeners.
void BattleEquipBusiness::OnEnd() {
    heroListening_.Clear();
    petListening_.Clear();
    playerBag_ = petBag_ = nullptr;
}

// The server sends everything again.
void BattleEquipBusiness::OnBSReconnectBegin() {
    if (const Ref<BattleEquip> equip = Equip()) equip->Clear();
}

void BattleEquipBusiness::OnMsgActionRecordData(const MsgActionRecordDataArgs& args) {
    const Ref<BattleEquip> equip = Equip();
    // Other keys leave before the check for loaded equipment, so they don't report an error.
    if (args.Key != SelectedPage && args.Key != AdvanceOrder) return;
    if (!equip)
        return GameLogging::Fatal(FatalDefine::BattleEquipException,
                                  "The player's equipment isn't loaded yet; ignoring {0}",
                                  args.Key == SelectedPage ? "the selected page" : "the item to buy next");
    if (args.Key == SelectedPage) {
        equip->SelectRecommendPage(args.Value);
        Raise(BattleEvent::Battle_Server_RecommendEquipPageChange);
    } else if (args.Value > 0) {
        equip->AdvanceOrder = args.Value;
    }
}

// ---- The hero's bag

void BattleEquipBusiness::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // A missing hero is treated like a hero without a bag: the old subscriptions go and nothing
    // new is bound.
    const Ref<BattleBag> bag =
        hero ? BattlePlayerBagManager::Instance().GetBattleBag(hero->InstanceID()) : nullptr;
    // For an unchanged bag the existing subscriptions stay, and the recommendations aren't loaded
    // again.
    if (bag == playerBag_) return;
    heroListening_.Clear();
    playerBag_ = bag;
    if (!bag) return;
    bag->onAdd.Add(heroListening_.bind<&This::OnAddPropEvent>(this));
    bag->onUpdate.Add(heroListening_.bind<&This::OnUpdatePropEvent>(this));
    bag->onDelete.Add(heroListening_.bind<&This::OnDeletePropEvent>(this));
    Equip()->UpdateRecommendData(HeroRecomEquipDataMgr::GetRecomSceneType(Core().SceneType()),
                                 DynamicCharacterRiderExtension::GetHeroRelateID(*hero));
}

static void UpdateSkill(const BattleItemSlot& slot) {
    // A skill of 0 means that the item brings none.
    if (const ActorRef& hero = Battle().ActivePlayer.Value(); hero && slot.Data().skill != 0)
        ActorSkillHelper::UpdateItemSkill(*hero, slot.Data().skill, slot.Item, slot.ItemCount);
}

void BattleEquipBusiness::OnAddPropEvent(const Ref<BattleItemSlot>& slot) {
    UpdateSkill(*slot);
    const Ref<BattleEquip> equip = Equip();
    // The item the player wanted next has arrived. The order is set to 0 before the event is
    // raised, because the listener in BattleShopButtonBusiness reads AdvanceOrder and passes it to
    // StoreOnServer.
    if (equip->AdvanceOrder == slot->Data().id) {
        equip->AdvanceOrder = 0;
        Raise(BattleEvent::BATTLE_SHOP_ADVANCEORDER_CHANGED);
    }
    // Items noted by AddPreBuyItem at the time of the request are dropped now that a real item is
    // in the bag.
    equip->ClearPreBuyItem();
    if (equip->AddEquipItem(slot)) Raise(BattleEvent::BATTLE_PLAYER_BUYING);
    Raise(BattleEvent::Battle_Update_RecommendEquip);
}

void BattleEquipBusiness::OnUpdatePropEvent(const Ref<BattleItemSlot>& slot) {
    UpdateSkill(*slot);
    Raise(BattleEvent::Battle_Update_RecommendEquip);
}

void BattleEquipBusiness::OnDeletePropEvent(const Ref<BattleItemSlot>& slot) {
    const BattleItemData& item = slot->Data();
    const ActorRef& hero = Battle().ActivePlayer.Value();
    // Looks for another item of the same kind, which relies on the deleted slot no longer being
    // found in the bag. With two equal items, deleting one keeps the skill and ties it to the
    // other; deleting the last one removes the skill.
    if (const Ref<BattleItemSlot> other = playerBag_->GetPropByType(item.id); !other) {
        if (hero && item.skill != 0) ActorSkillHelper::RemoveItemSkill(*hero, item.skill);
    } else if (const auto skill =
                   hero && item.skill != 0 ? ActorSkillHelper::GetSkill(*hero, item.skill) : nullptr;
               skill) {
        skill->ItemID = other->Item;   // the skill belongs to the other item now
    }
    if (const Ref<BattleEquip> equip = Equip()) equip->RemoveEquipItem(slot);
    Raise(BattleEvent::Battle_Update_RecommendEquip);
}

// ---- The pet's bag

void BattleEquipBusiness::OnActivePetChange(ActorRef pet, ActorRef) {
    const Ref<BattleBag> bag =
        pet ? BattlePlayerBagManager::Instance().GetBattleBag(pet->InstanceID()) : nullptr;
    // Works like the hero's bag: an unchanged bag keeps its listeners, and a missing pet just
    // releases the old ones.
    if (bag == petBag_) return;
    petListening_.Clear();
    petBag_ = bag;
    if (!bag) return;
    bag->onAdd.Add(petListening_.bind<&This::OnAddPetPropEvent>(this));
    bag->onUpdate.Add(petListening_.bind<&This::OnUpdatePetPropEvent>(this));
    bag->onDelete.Add(petListening_.bind<&This::OnDeletePetPropEvent>(this));
}

// Items carried by the pet count as equipment, but they don't give the hero a skill, complete the
// advance order or raise BATTLE_PLAYER_BUYING.
void BattleEquipBusiness::OnAddPetPropEvent(const Ref<BattleItemSlot>& slot) {
    if (const Ref<BattleEquip> equip = Equip()) {
        equip->ClearPreBuyItem();
        equip->AddEquipItem(slot);
    }
    Raise(BattleEvent::Battle_Update_RecommendEquip);
}

// A changed slot leaves the equipment list alone, so refreshing the recommendations is enough.
void BattleEquipBusiness::OnUpdatePetPropEvent() { Raise(BattleEvent::Battle_Update_RecommendEquip); }

void BattleEquipBusiness::OnDeletePetPropEvent(const Ref<BattleItemSlot>& slot) {
    if (const Ref<BattleEquip> equip = Equip()) equip->RemoveEquipItem(slot);
    Raise(BattleEvent::Battle_Update_RecommendEquip);
}
