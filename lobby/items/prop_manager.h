#pragma once
#include "base/clear.h"
#include "base/event_arg.h"
#include "base/singleton.h"
#include "core/panels/windows/window.h"
#include "lobby/items/player_bag.h"
#include "lobby/items/prop_item_data.h"
#include <unordered_map>

struct ShopItem;
enum class BuyServerType : int;

// An item in the player's bag: which stack it is for the server, and what kind of item.
class LobbyItem : public Object {
public:
    LobbyItem(int instanceId, int itemId) : InstanceID(instanceId), id_(itemId) {}
    const int InstanceID;
    int ID() const { return id_; }
    // Null while no scene has the table of items loaded.
    const PropItemData* StaticData() const { return PropItemDataMgr::Instance().Get(id_); }

private:
    const int id_;
};

// The items that the server has named in this lobby, by their bag ids.
class LobbyItemMgr : public TDataSingleton<LobbyItemMgr>, public IClear {
public:
    // The one that is there, or a new one; none, with a line in the log: there is no such item.
    Ref<LobbyItem> AddItem(int instanceID, int itemID);
    bool DeleteItem(int instanceID) { return dictItem_.erase(instanceID) > 0; }
    Ref<LobbyItem> GetItem(int instanceID) const;   // none: it isn't known
    void Clear() override { dictItem_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    std::unordered_map<int, Ref<LobbyItem>> dictItem_;
};

struct LobbyItemSlot : PlayerBagSlot<LobbyItem> {
    int useTime = 0;   // as the server has told it

    // The status that using an item gives the player: see PropStatus. 0: none.
    struct Status {
        int type = 0, effect1 = 100;
    };
    static Status GetStatus(int propId);
};
using LobbyBag = PlayerBag<LobbyItemSlot>;

// A row of the bag: what LOBBY_USEITEM_BEFORESEND and its kin are to use.
struct LobbyBagItemViewData {
    enum ELobbyBagItemViewType { PROP, RUNE };

    int ItemType = PROP;
    int ItemId = 0;                       // the bag id; of runes the rune's, negative
    const BaseItemData* Data = nullptr;   // what kind of item it is
    int Count = 0;
    int Level = 0;     // of runes
    int UseType = 0;   // of its item; runes go to their screen
    int GoingToUseNum = 1;
    int runeType = -1;   // -1: it is none
    SailMoneyType sailMoneyType = SailMoneyType::GoldCoint;
    std::string SubTypeString, HeroAndSkinId, BuyNumber;   // as PropItemData has them

    static LobbyBagItemViewData Of(const LobbyItemSlot& slot, const PropItemData& item);
};

// The player's bag. It stays what it is while he goes through battles and back.
class PropManager : public TDataSingleton<PropManager>, public IClear {
public:
    static constexpr int ID_ALLHEROCARD = 103031;   // with which he may play every hero
    static constexpr int BroadcastItemId = 103011;

    bool HasAllHeroCard = false;
    std::vector<int> lsPropNewHandID, lsPropNewHandNumber;   // what the offer for new players holds

    LobbyBag& PlayerLobbyBag() { return playerLobbyBag_; }
    bool RefreshHasAllHeroCard();
    Ref<LobbyItemSlot> GetPropByItemId(int iPropID) const;   // the first; none, with a line in the log
    int GetPropCountByItemId(int iPropID) const { return playerLobbyBag_.GetPropCount(iPropID); }

    static void BuyHeadBox(const ShopItem& frame, BuyServerType type, int count);   // for his head

    void Clear() override;

protected:
    void OnLoad() override { HasAllHeroCard = false; }
    void OnUnload() override { Clear(); }

private:
    LobbyBag playerLobbyBag_{999};
};
