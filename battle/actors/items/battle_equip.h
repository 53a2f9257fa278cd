#pragma once
#include "battle/actors/items/battle_bag.h"
#include "lobby/prepare/items/hero_recom_equip.h"

enum class EquipBuyCode { SUCCESS, STACK_FULL, ROOM_NOT_ENOUGH };

// What the hero has still to pay for something, and what of his goes into it.
struct EquipBuyPrice {
    struct SwappedPreEquipInfo {
        int equipID = 0, amount = 0;
    };
    static constexpr std::size_t most = 6;   // more kinds aren't noted

    int buyPrice = 0;
    std::array<SwappedPreEquipInfo, most> swapped;
    std::size_t count = 0;
    void AddSwappedPreEquipInfo(int equipID);
};

// What the shop suggests.
struct RecommendEquip {
    const BattleItemData* Data = nullptr;   // null: nothing
    int Price = 0;
    bool Top = false;   // it is the aim itself, and no part of it
};

// What the player's hero owns, with his pet, and what he has bought that hasn't come yet. It knows what
// things cost him, whether he has room for them, and what he should buy next: his page of recommended
// equipment has the aims, and their parts lead there.
class BattleEquip final : public Object {
public:
    // ---- What he has
    bool AddEquipItem(const Ref<BattleItemSlot>& slot);   // false: it isn't equipment
    void RemoveEquipItem(const Ref<BattleItemSlot>& slot);
    void AddPreBuyItem(int item);
    void ClearPreBuyItem() { preBuy_.clear(); }
    void Clear();

    static constexpr int places = 6;
    int OwnedEquipAmount() const;   // how many places are taken, or will be
    bool HasItem(int item) const;   // or has bought it

    EquipBuyPrice GetEquipBuyPrice(const BattleItemData& equip) const;
    EquipBuyCode IsEquipCanAddedToGrid(const BattleItemData& equip, const EquipBuyPrice& price) const;

    // ---- What he should buy
    HeroRecomEquipData HeroRecomEquip;
    int SelectedIndex = -1;   // the page of it that he uses; -1: he hasn't chosen
    int AdvanceOrder = 0;     // what the player wants before all else; 0: nothing
    void UpdateRecommendData(EHeroRecomEquipBattleType battle, int heroId);
    void SelectRecommendPage(int index) { SelectedIndex = index < 0 ? HeroRecomEquip.SelectedIdx : index; }

    RecommendEquip FirstRecommendEquip, SecondRecommendEquip;
    void UpdateRecommendCanBuyItemList(int money, bool force);   // else only if they can't stay
    const PageItem* GetRecommendPage();   // the aims and their parts; null: there are none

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
    // What can still be taken of each kind while something is worked out.
    struct Budget {
        std::vector<PreBuy> left;
        bool Take(int item);
    };
    class Search;

    std::vector<const Kind*> Owned() const;   // in the order in which he first had them
    Budget OwnedBudget() const;
    Budget RecommendBudget() const;   // with what he has bought
    const Kind* Find(int item) const;
    // Calls `use` for each part that he has, also for parts of those that he hasn't.
    template <class Use> static void ForParts(const BattleItemData& whole, Budget& budget, const Use& use);

    bool OffersCanStay(int money) const;
    bool MakeAdvancePageItem();
    void MakeRecommendPageItem();
    void FindAims(const HeroRecomPageData& page, Budget& budget);
    int AimOf(int item) const;
    const BattleItemData* GetMaxLevelItem(int recommendGroup) const;
    bool IsInPreBuy(const PageItem* page) const;

    std::vector<Kind> kinds_;
    std::vector<PreBuy> preBuy_;
    const PageItem *firstPage_ = nullptr, *secondPage_ = nullptr;
    PageItem both_;
};

// The equipment of all heroes and pets. Only that of the player's hero is kept up to date.
class BattleEquipManager : public TDataSingleton<BattleEquipManager> {
public:
    void AddPlayerEquip(const DynamicCharacter& actor);
    Ref<BattleEquip> GetPlayerEquip(int actorID) const;   // none, with a line in the log: he has none
    static Ref<BattleEquip> ActivePlayerEquip();          // none: there is no such player

protected:
    void OnUnload() override { equips_.clear(); }

private:
    std::map<int, Ref<BattleEquip>> equips_;
};
