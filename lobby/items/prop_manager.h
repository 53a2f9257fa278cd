#pragma once
#include "base/clear.h"
#include "base/event_arg.h"
#include "base/singleton.h"
#include "core/panels/windows/window.h"
#include "lobby/items/player_bag.h"
#include "lobby/items/prop_item_data.h"
#include "protocol/messages/named_goods.h"
#include <unordered_map>

struct ShopItem;
enum class BuyServerType : int;

// An item in the player's bag: the server's number for the stack, and the kind of item.
class LobbyItem : public Object {
public:
    LobbyItem(int instanceId, int itemId) : InstanceID(instanceId), id_(itemId) {}
    const int InstanceID;
    int ID() const { return id_; }
    // Null while no scene has loaded the table of items.
    const PropItemData* StaticData() const { return PropItemDataMgr::Instance().Get(id_); }

private:
    const int id_;
};

// The items that the server has named since the lobby's scene opened, by bag id.
class LobbyItemMgr : public TDataSingleton<LobbyItemMgr>, public IClear {
public:
    // Returns the existing or a new item; null for an unknown kind, which is logged.
    Ref<LobbyItem> AddItem(int instanceID, int itemID);
    bool DeleteItem(int instanceID) { return items_.erase(instanceID) > 0; }
    Ref<LobbyItem> GetItem(int instanceID) const;   // null if unknown
    void Clear() override { items_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    std::unordered_map<int, Ref<LobbyItem>> items_;
};

struct LobbyItemSlot : PlayerBagSlot<LobbyItem> {
    int useTime = 0;   // as sent by the server

    // The status that using an item gives the player, see PropStatus; type 0: none.
    struct Status {
        int type = 0, effect1 = 100;
    };

    static Status GetStatus(int propId);
};

using LobbyBag = PlayerBag<LobbyItemSlot>;

// A row of the bag, as passed to LOBBY_USEITEM_BEFORESEND and similar events.
struct LobbyBagItemViewData {
    enum ELobbyBagItemViewType { PROP, RUNE };

    int ItemType = PROP;
    int ItemId = 0;                       // the bag id; for runes, the rune's id
    const BaseItemData* Data = nullptr;   // the kind of item
    int Count = 0;
    int Level = 0;     // only runes have one
    int UseType = 0;   // the item's; runes open their own screen
    int GoingToUseNum = 1;
    int runeType = -1;   // -1 if it isn't a rune
    SailMoneyType sailMoneyType = SailMoneyType::GoldCoint;
    std::string SubTypeString, HeroAndSkinId, BuyNumber;   // as in PropItemData

    // An item and a rune may have the same id.
    std::pair<int, int> Key() const { return {ItemType, ItemId}; }
    static LobbyBagItemViewData Of(const LobbyItemSlot& slot, const PropItemData& item);
};

// The player's bag. It is kept during battles.
class PropManager : public TDataSingleton<PropManager>, public IClear {
public:
    static constexpr int ID_ALLHEROCARD = GoodsId::AllHeroCard;   // lets the player choose any hero
    static constexpr int BroadcastItemId = GoodsId::Horn;

    bool HasAllHeroCard = false;
    std::vector<int> lsPropNewHandID, lsPropNewHandNumber;   // contents of the offer for new players

    LobbyBag& PlayerLobbyBag() { return playerLobbyBag_; }
    bool RefreshHasAllHeroCard();
    // Returns the first stack of an item; null if there is none, which is logged.
    Ref<LobbyItemSlot> GetPropByItemId(int iPropID) const;
    int GetPropCountByItemId(int iPropID) const { return playerLobbyBag_.GetPropCount(iPropID); }

    static void BuyHeadBox(const ShopItem& frame, BuyServerType type, int count);   // a frame for portraits

    void Clear() override;

protected:
    void OnLoad() override { HasAllHeroCard = false; }
    void OnUnload() override { Clear(); }

private:
    LobbyBag playerLobbyBag_{999};
};
