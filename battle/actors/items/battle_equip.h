#pragma once
#include "battle/actors/items/battle_bag.h"
#include "lobby/prepare/items/hero_recom_equip.h"

enum class EquipBuyCode { SUCCESS, STACK_FULL, ROOM_NOT_ENOUGH };

// The remaining price of an item, and the owned items that are used up for it.
struct EquipBuyPrice {
    struct SwappedPreEquipInfo {
        int equipID = 0, amount = 0;
    };

    static constexpr std::size_t maxKinds = 6;   // further kinds are ignored

    int buyPrice = 0;
    std::array<SwappedPreEquipInfo, maxKinds> swapped;
    std::size_t count = 0;
    void AddSwappedPreEquipInfo(int equipID);
};

// An item suggested by the shop.
struct RecommendEquip {
    const BattleItemData* Data = nullptr;   // null if there is none
    int Price = 0;
    bool Top = false;   // true: a final item; false: a part of one
};

// The equipment of the player's hero and its pet, including purchases that haven't arrived yet. It calculates
// prices, free slots, and what to buy next: the hero's page of recommended equipment lists the final items,
// which are built from their parts.
class BattleEquip final : public Object {
public:
    // ---- Owned equipment
    bool AddEquipItem(const Ref<BattleItemSlot>& slot);   // returns false if the item isn't equipment
    void RemoveEquipItem(const Ref<BattleItemSlot>& slot);
    void AddPreBuyItem(int item);
    void ClearPreBuyItem() { preBuy_.clear(); }
    void Clear();

    static constexpr int slotCount = 6;
    int OwnedEquipAmount() const;   // slots in use or reserved
    bool HasItem(int item) const;   // owned or already bought

    EquipBuyPrice GetEquipBuyPrice(const BattleItemData& equip) const;
    EquipBuyCode IsEquipCanAddedToGrid(const BattleItemData& equip, const EquipBuyPrice& price) const;

    // ---- Recommendations
    HeroRecomEquipData HeroRecomEquip;
    int SelectedIndex = -1;   // the selected page; -1: none selected
    int AdvanceOrder = 0;     // the item that the player wants first; 0: none
    void UpdateRecommendData(EHeroRecomEquipBattleType battle, int heroId);
    void SelectRecommendPage(int index) { SelectedIndex = index < 0 ? HeroRecomEquip.SelectedIdx : index; }

    RecommendEquip FirstRecommendEquip, SecondRecommendEquip;
    // Updates the suggestions; without `force` only if they are outdated.
    void UpdateRecommendCanBuyItemList(int money, bool force);
    const PageItem* GetRecommendPage();   // final items and their parts; null if there are none

private:
    struct Kind {
        int item = 0;
        std::vector<Ref<BattleItemSlot>> slots;
        int Count() const;
        const BattleItemData& Data() const { return slots[0]->Data(); }
    };

    struct PreBuy {
        int item = 0, amount = 0;
    };

    // Items of each kind that are still available during a calculation.
    struct Budget {
        std::vector<PreBuy> left;
        bool Take(int item);
    };

    class Search;

    std::vector<const Kind*> Owned() const;   // in the order in which the hero first got them
    Budget OwnedBudget() const;
    Budget RecommendBudget() const;   // including purchases that haven't arrived
    const Kind* Find(int item) const;
    // Calls `use` for each owned part, also for owned parts of missing parts.
    template <class Use>
    static void ForEachOwnedPart(const BattleItemData& whole, Budget& budget, const Use& use);

    bool OffersCanStay(int money) const;
    bool MakeAdvancePageItem();
    void MakeRecommendPageItem();
    void FindNextItems(const HeroRecomPageData& page, Budget& budget);
    int UpgradeTarget(int item) const;
    const BattleItemData* GetMaxLevelItem(int recommendGroup) const;
    bool IsInPreBuy(const PageItem* page) const;

    std::vector<Kind> kinds_;
    std::vector<PreBuy> preBuy_;
    const PageItem *firstPage_ = nullptr, *secondPage_ = nullptr;
    PageItem combinedPage_;
};

// The equipment of all heroes and pets. Only that of the player's hero is kept up to date.
class BattleEquipManager : public TDataSingleton<BattleEquipManager> {
public:
    void AddPlayerEquip(const DynamicCharacter& actor);
    Ref<BattleEquip> GetPlayerEquip(int actorID) const;   // returns null and logs an error if there is none
    static Ref<BattleEquip> ActivePlayerEquip();          // null if there is no such player

protected:
    void OnUnload() override { equips_.clear(); }

private:
    std::map<int, Ref<BattleEquip>> equips_;
};
