#pragma once
#include "base/singleton.h"
#include "core/panels/windows/window_structs.h"
#include "lobby/shop/shop_items.h"

namespace GameMsg {
struct StoreQueryStoreDetailResponse;
}

// What the shop and the screens for recharging share: how much the player has bought and paid.
class RechargeUIDataMgr : public TDataSingleton<RechargeUIDataMgr>, public IClear {
public:
    std::vector<GameUI::GetItemData> RecordVIPItemBuy;   // of the purchase from the VIP store under way

    // How many of limited goods the player has bought in the time for which their limit holds.
    int BoughtCount(GoodsType store, int goodsId) const;
    int GetHasUsedCount(const ShopItem& item) const {
        return item.goodsType == GoodsType::VIP ? 0 : BoughtCount(item.goodsType, item.id);
    }
    void SetBoughtCount(GoodsType store, int goodsId, int count);   // and tells the screens that show it
    void SendCallbackDetailInfoRefresh(const GameMsg::StoreQueryStoreDetailResponse& answer);

    void Clear() override;   // keeps those of the VIP store

protected:
    void OnUnload() override;

private:
    std::map<GoodsType, std::map<int, int>> bought_;
};
