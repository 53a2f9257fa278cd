#pragma once
#include "battle/actors/character.h"
#include "lobby/items/battle_item_data.h"
#include "lobby/items/player_bag.h"

struct BattleItemSpecialIdDefine {
    static constexpr int Drug_Eye = 10505;   // a lamp: one at a time, which takes no place in the bag
};

// A thing that heroes and their pets carry in a battle.
class BattleItem final : public Object {
public:
    BattleItem(const BattleItemData& data, DynamicCharacter* actor) : StaticData(data), Actor(actor) {}
    const BattleItemData& StaticData;
    // Whose skills and states it brings: with what a pet carries, the hero's.
    const Weak<DynamicCharacter> Actor;
    int ID() const { return StaticData.id; }
    Ref<HeroSkillModel> Skill() const;   // none: it brings none, or he hasn't got it yet
};

// What lies in bags, by the ids that the server has given. It goes with its slot.
class BattleItemMgr : public TDataSingleton<BattleItemMgr>, public IClear {
public:
    // None, with a line in the log: the table has no such item. What a pet carries is its owner's.
    Ref<BattleItem> AddItem(int instanceID, int itemType, DynamicCharacter* owner);
    bool DeleteItem(int instanceID) { return items_.erase(instanceID); }   // false: it isn't known
    Ref<BattleItem> GetItem(int instanceID) const;                         // or none
    void Clear() override { items_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    std::map<int, Weak<BattleItem>> items_;
};

enum class BattleBagType : int { BattleSummonerBag };   // the only one that heroes have
struct BattleItemSlot : PlayerBagSlot<BattleItem> {
    const BattleItemData& Data() const { return PropItem->StaticData; }
    bool IsStackable() const { return Data().maxStack > 1; }
};

struct BattleBag final : Object, PlayerBag<BattleItemSlot> {
    BattleBag() : PlayerBag(7) {}
    // Puts an item in, or a line into the log when the table has no such one.
    void AddItem(int id, int itemType, int count, DynamicCharacter* owner);
};

// The bags of all heroes and pets, by the id of their actor: riders swap theirs, and with it their bags. They
// stay for the whole battle: after a lost connection there are other actors with these ids.
class BattlePlayerBagManager : public TDataSingleton<BattlePlayerBagManager> {
public:
    void AddPlayerBag(const DynamicCharacter& actor);   // he keeps the one that he has
    Ref<BattleBag> GetBattleBag(int actorID) const;     // none, with a line in the log: he has none

    // The bag of whom the player steers or watches, or of his pet; null: there is none.
    static Ref<BattleBag> ActivePlayerBag();
    static Ref<BattleBag> ActivePlayerPetBag();

protected:
    void OnUnload() override { bags_.clear(); }

private:
    std::map<int, Ref<BattleBag>> bags_;
};
