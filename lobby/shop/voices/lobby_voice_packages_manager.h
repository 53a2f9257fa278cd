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

// The states of voice packs. They are sorted by state plus id; the steps are larger than any difference
// between ids.
enum class VoicePackageState : int {
    Owner = 0,
    Experience = 1000,
    New = 2000,
    Discount = 3000,
    Hot = 4000,
    None = 9000
};

// A voice pack, with the player's data about it.
struct VoiceData {
    int ID = 0;
    int expireTime = -1;   // in seconds by the lobby's clock; 0: owned forever; -1: no trial
    bool isOwn = false, isUsing = false;
    std::optional<ShopItem> VoiceShopItem;   // none if it isn't sold

    const VoiceItemData* StaticVoiceItemData() const;
    VoicePackageState VoiceState() const;
    int SortValue() const { return ID + int(VoiceState()); }
};

class LobbyVoicePackagesManager : public TDataSingleton<LobbyVoicePackagesManager>, public IClear {
public:
    std::map<int, VoiceData> AllVoicePackages;
    int curSetVoicePackage = 0;   // the pack about to be bought or used; 0: none
    bool QueryData = false;       // the packs exist, and the lobby has been asked for them

    void AddAllVoicePackage();
    VoiceData* GetVoicePackageById(int id);   // null, with a line in the log, if there is none
    void SetVoicePackageExpireTime(int id, int expireTime);
    void OnChangeVoicePackages_Success();
    bool OnQueryShopStoreItemsData_Done();                // false if none is sold
    std::vector<int> GetAllVoiceItemSortedList() const;   // the player's own, and those that are sold

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }
};

// Keeps the voice packs up to date with the lobby's messages.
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
