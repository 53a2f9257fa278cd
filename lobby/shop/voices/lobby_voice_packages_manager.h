#pragma once
#include "core/app/universe_parts.h"
#include "lobby/shop/shop_items.h"
#include "lobby/shop/voices/voice_tables.h"

namespace GameMsg {
struct BuyVoicePackageStoreVoiceResponse;
struct QueryAllVoicePackagesResponse;
struct RoleOtherVoicePackageDelResponse;
struct RoleOtherVoicePackageUpsertResponse;
}   // namespace GameMsg

// The states of packs, by which and their ids they are sorted; ids lie closer together than that.
enum class VoicePackageState : int {
    Owner = 0,
    Experience = 1000,
    New = 2000,
    Discount = 3000,
    Hot = 4000,
    None = 9000
};

// A voice pack as the player has it.
struct VoiceData {
    int ID = 0;
    int expireTime = -1;   // until when, in seconds of the lobby's clock; 0: for good; -1: not told yet
    bool isOwn = false, isUsing = false;
    std::optional<ShopItem> VoiceShopItem;   // none: it isn't sold

    const VoiceItemData* StaticVoiceItemData() const;
    VoicePackageState VoiceState() const;
    int SortValue() const { return ID + int(VoiceState()); }
};

class LobbyVoicePackagesManager : public TDataSingleton<LobbyVoicePackagesManager>, public IClear {
public:
    std::map<int, VoiceData> AllVoicePackages;
    int curSetVoicePackage = 0;   // which he is about to buy or to use; 0: none
    bool QueryData = false;       // they are made, and the lobby was asked

    void AddAllVoicePackage();
    VoiceData* GetVoicePackageById(int id);   // null, with a line in the log: there is none
    void SetVoicePackageExpireTime(int id, int expireTime);
    void OnChangeVoicePackages_Success();
    bool OnQueryShopStoreItemsData_Done();                // false: none is sold
    std::vector<int> GetAllVoiceItemSortedList() const;   // his own, and those that are sold

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }
};

// Keeps them what the lobby says.
class LobbyVoicePackageBusiness final : public BaseSceneBusiness {
    using This = LobbyVoicePackageBusiness;
    void OnStart() override;
    void OnUserState();
    void OnAll(const GameMsg::QueryAllVoicePackagesResponse& answer);
    void OnUpsert(const GameMsg::RoleOtherVoicePackageUpsertResponse& push);
    void OnDel(const GameMsg::RoleOtherVoicePackageDelResponse& push);
    void OnBought(const GameMsg::BuyVoicePackageStoreVoiceResponse& answer);
    void OnChanged();
    void OnStore(GoodsType store);
};
