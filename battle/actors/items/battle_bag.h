#pragma once
#include "battle/actors/character.h"
#include "lobby/items/battle_item_data.h"
#include "lobby/items/player_bag.h"

struct BattleItemSpecialIdDefine {
    static constexpr int Drug_Eye = 10505;   // a lamp: heroes carry one at a time, outside the bag's slots
};

// An item that a hero or pet carries in a battle.
class BattleItem final : public Object {
public:
    BattleItem(const BattleItemData& data, DynamicCharacter* actor) : StaticData(data), Actor(actor) {}
    const BattleItemData& StaticData;
    // The actor that gets the item's skills and states; for a pet's items, its hero.
    const Weak<DynamicCharacter> Actor;
    int ID() const { return StaticData.id; }
    Ref<HeroSkillModel> Skill() const;   // null if the item grants none, or the actor doesn't have it yet
};

// All items in bags, by the server's ids. An item is removed together with its slot.
class BattleItemMgr : public TDataSingleton<BattleItemMgr>, public IClear {
public:
    // Returns null and logs an error if the item table has no such item. A pet's items belong to its owner.
    Ref<BattleItem> AddItem(int instanceID, int itemType, DynamicCharacter* owner);
    bool DeleteItem(int instanceID) { return items_.erase(instanceID); }   // false if not found
    Ref<BattleItem> GetItem(int instanceID) const;                         // null if not found
    void Clear() override { items_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    std::map<int, Weak<BattleItem>> items_;
};

enum class BattleBagType : int { BattleSummonerBag };   // heroes have only this one

struct BattleItemSlot : PlayerBagSlot<BattleItem> {
    const BattleItemData& Data() const { return PropItem->StaticData; }
    bool IsStackable() const { return Data().maxStack > 1; }
};

struct BattleBag final : Object, PlayerBag<BattleItemSlot> {
    BattleBag() : PlayerBag(7) {}
    // Logs an error if the item table has no such item.
    void AddItem(int id, int itemType, int count, DynamicCharacter* owner);
};

// The bags of all heroes and pets, by actor id; when riders swap ids, they also swap bags. Bags last for the
// whole battle, as a reconnect creates new actors with the same ids.
class BattlePlayerBagManager : public TDataSingleton<BattlePlayerBagManager> {
public:
    void AddPlayerBag(const DynamicCharacter& actor);   // keeps an existing bag
    Ref<BattleBag> GetBattleBag(int actorID) const;     // returns null and logs an error if there is none

    // The bag of the hero that the player steers or watches, or of its pet; null if there is none.
    static Ref<BattleBag> ActivePlayerBag();
    static Ref<BattleBag> ActivePlayerPetBag();

protected:
    void OnUnload() override { bags_.clear(); }

private:
    std::map<int, Ref<BattleBag>> bags_;
};
