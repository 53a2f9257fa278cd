/*
 * Creates battle items from table rows and hands them out through bags kept per actor.
 * BattleBag::AddItem lets BattleItemMgr create and register an item and then puts it into a slot.
 * The registry holds weak references, so it finds an item by id without keeping it alive.
 */
#include "battle/actors/items/battle_bag.h"
#include "base/fatal_define.h"
#include "battle/actors/character_director.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/world/battle_data_manager.h"

Ref<HeroSkillModel> BattleItem::Skill() const {
    return StaticData.skill > 0 && Actor ? ActorSkillHelper::GetSkill(*Actor, StaticData.skill) : nullptr;
}

Ref<BattleItem> BattleItemMgr::AddItem(int instanceID, int itemType, DynamicCharacter* owner) {
    const BattleItemData* const data = BattleItemDataMgr::Instance().Get(itemType);
    if (!data) {
        GameLogging::Fatal(FatalDefine::BattleItemNullException,
                           "Item {1} is missing from the battle item table; instance {0} isn't shown",
                           instanceID, itemType);
        return nullptr;
    }
    // If the director doesn't find the pet's owner, the item gets no actor, and Skill() returns
    // null for it.
    if (owner && owner->Is(EROLE_PETS) && owner->director())
        owner = owner->director()->GetDynamicCharacter(owner->ParentID);
    const Ref<BattleItem> item = make<BattleItem>(*data, owner);
    // The registry doesn't own the item, so the caller must keep the returned reference. An id
    // that is already known now leads to the new item.
    items_[instanceID] = item.get();
    return item;
}

Ref<BattleItem> BattleItemMgr::GetItem(int instanceID) const {
    const auto found = items_.find(instanceID);
    // An entry whose item is gone counts as not found, although it may still be in the map.
    return found == items_.end() || !found->second ? nullptr : Ref(found->second.get());
}

void BattleBag::AddItem(int id, int itemType, int count, DynamicCharacter* owner) {
    if (const Ref<BattleItem> item = BattleItemMgr::Instance().AddItem(id, itemType, owner))
        AddProp(id, item, count);
}

void BattlePlayerBagManager::AddPlayerBag(const DynamicCharacter& actor) {
    Ref<BattleBag>& bag = bags_[actor.InstanceID()];
    if (!bag) bag = make<BattleBag>();
}

Ref<BattleBag> BattlePlayerBagManager::GetBattleBag(int actorID) const {
    const auto found = bags_.find(actorID);
    if (found != bags_.end()) return found->second;
    GameLogging::Error("Actor {0} has no bag", actorID);
    return nullptr;
}

static Ref<BattleBag> BagOf(const ActorRef& actor) {
    return actor ? BattlePlayerBagManager::Instance().GetBattleBag(actor->InstanceID()) : nullptr;
}

Ref<BattleBag> BattlePlayerBagManager::ActivePlayerBag() {
    return BagOf(BattleDataManager::Instance().ActivePlayer.Value());
}

Ref<BattleBag> BattlePlayerBagManager::ActivePlayerPetBag() {
    return BagOf(BattleDataManager::Instance().ActivePlayerPet.Value());
}
