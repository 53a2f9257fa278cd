#pragma once
#include "base/singleton.h"
#include "core/panels/windows/window_structs.h"
#include "lobby/shop/shop_items.h"

namespace GameMsg {
struct StoreQueryStoreDetailResponse;
}
struct VipPrivilegeItemData;

// Shared by the shop and the screens for recharging: how much the player has bought and paid.
class RechargeUIDataMgr : public TDataSingleton<RechargeUIDataMgr>, public IClear {
public:
    bool isShowSelectHeroPanel = false;                  // the player came from choosing a hero for a battle
    int forceSelectedVipIndex = 0;                       // the VIP level to show next; 0: none
    int curVIPExp = 0;                                   // total paid by the player so far
    std::vector<GameUI::GetItemData> RecordVIPItemBuy;   // contents of the current VIP store purchase
    std::pair<ShopItem, int> VIPItemBuy;   // its goods and their number; counted once it has succeeded

    void ClearReadyToShowInfo() { forceSelectedVipIndex = 0; }
    static int GetNextVip();
    int GetNextVipNeedMoney() const;   // amount missing for it; -1 if there is no higher level
    // A name as rich text, with the icon and the color of its VIP level.
    static std::string GetVipPrivilegeName(int vipLv, const std::string& name, bool hasIcon, bool hasVipColor,
                                           bool isIconWhite);
    static const VipPrivilegeItemData* GetKillFrame(int vipLv);   // null if the level has none

    // How many of the limited goods the player has bought in the period of their limit.
    int BoughtCount(GoodsType store, int goodsId) const;

    int GetHasUsedCount(const ShopItem& item) const {
        return item.goodsType == GoodsType::VIP ? 0 : BoughtCount(item.goodsType, item.id);
    }

    void SetBoughtCount(GoodsType store, int goodsId, int count);   // also notifies the screens that show it
    void SendCallbackDetailInfoRefresh(const GameMsg::StoreQueryStoreDetailResponse& answer);

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::map<GoodsType, std::map<int, int>> bought_;
};
