/*
 * Applies three kinds of item events to the bag of the actor named in the message, and ignores
 * messages for actors without a bag. A change of a single item comes in ActorItemTypeInfo;
 * equipping, pet cargo and complete bags come in IdItemTypeList. Using an item also starts its
 * skill's cooldown and announces a cast, while a buy cooldown is stored in the item data instead
 * of the bag.
 */
#include "battle/items/scene_item_business.h"
#include "base/game_time.h"
#include "battle/actors/character_director.h"
#include "battle/actors/items/battle_bag.h"
#include "battle/actors/skills/hero_skill_model.h"
#include "battle/control/events.h"
#include "battle/events/skill_args.h"
#include "battle/items/events.h"
#include "core/app/universe.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"

namespace Event = LevelEventDefine;

static Ref<BattleBag> BagOf(const ActorItemArgs& args) {
    return BattlePlayerBagManager::Instance().GetBattleBag(args.IdUser);
}

// Looks up the same id as BagOf, so for a pet's message this is the pet and not its hero.
DynamicCharacter* SceneItemBusiness::Owner(const ActorItemArgs& args) const {
    return Context()->FindTool<DynamicCharacterDirector>()->GetDynamicCharacter(args.IdUser);
}

// The flag is part of the item data that all bags share, so clearing a bag doesn't reset it.
void SceneItemBusiness::OnStart() {
    // Resets the cooldowns for the new battle.
    for (const BattleItemData& item : BattleItemDataMgr::Instance().All()) item.IsInCD = false;
    Listen<&This::OnActorItem>(Event::ELE_ACTOR_ITEM);
    Listen<&This::OnPetItem>(Event::ELE_PET_ITEM);
    Listen<&This::OnSyncItem>(Event::ELE_ACTOR_ITEM_SYNC);
}

void SceneItemBusiness::OnActorItem(const ActorItemArgs& args) {
    const Ref<BattleBag> bag = BagOf(args);
    if (!bag) return;
    const ActorItemArgs::ItemTypeInfo& item = args.ActorItemTypeInfo;
    switch (args.Action) {
    case ITEMACT_ADD:
        // Only item types found in the data are announced, and this happens before the item is in
        // the bag.
        if (BattleItemDataMgr::Instance().Get(item.IdItemType))
            Raise(BattleEvent::BATTLE_GETNEWITEM_ID, item.Id);
        return bag->AddItem(item.Id, item.IdItemType, args.Amount, Owner(args));
    case ITEMACT_UPDATE:
        Raise(BattleEvent::BATTLE_GETNEWITEM_ID, item.Id);
        return void(bag->UpdateProp(item.Id, args.Amount));
    case ITEMACT_DEL: return void(bag->DeleteProp(item.Id));
    case ITEMACT_EQUIP:
        // Equipping adds one of each listed item, whatever amount the message holds.
        for (const auto& one : args.IdItemTypeList) bag->AddItem(one.Id, one.IdItemType, 1, Owner(args));
        return;
    case ITEMACT_UNEQUIP:
        for (const auto& one : args.IdItemTypeList) bag->DeleteProp(one.Id);
        return;
    case ITEMACT_CLEAR: return bag->ClearProp();
    case ITEMACT_USE: return OnUse(args, *bag);
    case ITEMACT_BUYCD: return OnBuyCD(args);
    default: return;
    }
}

void SceneItemBusiness::OnUse(const ActorItemArgs& args, const BattleBag& bag) {
    const Ref<BattleItemSlot> slot = bag.GetPropById(args.ActorItemTypeInfo.Id);
    if (!slot) return;
    // An item without a skill model has no cooldown to start, but its use is still announced
    // below.
    if (const Ref<HeroSkillModel> skill = slot->PropItem->Skill()) {
        skill->StartCDTime(-1);
        skill->StartCD();
    }
    SkillMasterArgs cast{
        .actor = args.IdUser, .id = slot->Data().skill, .type = SK_CONSUMABLE, .stage = SK_CP, .pos = {}};
    ActorMsgChannelEventManager::Instance().RaiseEvent(Event::ELE_SKILL_MASTER, args.IdUser, cast);
}

// The cooldown belongs to the item type, not to one item in a bag. It is counted from the arrival
// of this message on the battle clock, so a repeated message starts it again.
void SceneItemBusiness::OnBuyCD(const ActorItemArgs& args) {
    for (const auto& one : args.IdItemTypeList)
        if (const BattleItemData* const item = BattleItemDataMgr::Instance().Get(one.IdItemType)) {
            item->BuyCD = one.BuyCD;
            item->BuyCDStartTime = Clocks::Battle().Now();
            item->IsInCD = true;
        }
}

void SceneItemBusiness::OnPetItem(const ActorItemArgs& args) {
    const Ref<BattleBag> bag = BagOf(args);
    if (!bag) return;
    // Handled before the loop, because clearing must also work with an empty list.
    if (args.Action == ITEMACT_CLEAR) return bag->ClearProp();
    for (const auto& one : args.IdItemTypeList)
        if (args.Action == ITEMACT_ADD)
            bag->AddItem(one.Id, one.IdItemType, one.Amount, Owner(args));
        else if (args.Action == ITEMACT_DEL)
            bag->DeleteProp(one.Id);
        else if (args.Action == ITEMACT_UPDATE)
            bag->UpdateProp(one.Id, one.Amount);
}

void SceneItemBusiness::OnSyncItem(const ActorItemArgs& args) {
    const Ref<BattleBag> bag = BagOf(args);
    if (!bag) return;
    // Starting from an empty bag removes items that the list doesn't name and keeps a repeated
    // sync from adding the same items again.
    bag->ClearProp();
    for (const auto& one : args.IdItemTypeList) bag->AddItem(one.Id, one.IdItemType, one.Amount, Owner(args));
}
