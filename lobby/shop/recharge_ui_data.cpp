/*
 * Keeps the player's purchase counts by store and goods, and answers questions about VIP levels
 * from the VIP tables. The lobby's detailed answer rebuilds all the counts, while SetBoughtCount
 * changes a single one; both then raise the event of the store concerned, so that screens read the
 * counts again. EventOf decides which stores have counts at all.
 */
#include "lobby/shop/recharge_ui_data.h"
#include "core/events/ui_event_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/recharge/vip_tables.h"
#include "lobby/shop/events.h"
#include "protocol/messages/goods.h"
#include "protocol/messages/store.h"

// The stores with counts, and the event raised when a count changes.
static EventWith<> EventOf(GoodsType store) {
    switch (store) {
    case GoodsType::VIP: return LobbyEvent::SHOP_BUY_VIP_ITEM_REFRESH;
    case GoodsType::PropNewHand: return LobbyEvent::SHOP_REFRESH_NEW_HAND_PROP;
    case GoodsType::Prop: return LobbyEvent::LOBBY_REFRESH_SHOP_PROP_VIEW;
    case GoodsType::OtherProp: return LobbyEvent::SHOP_REFRESH_OTHER_PROP;
    case GoodsType::HotSell: return LobbyEvent::SHOP_REFRESH_HOT_SELL_PROP;
    case GoodsType::Nameplate: return LobbyEvent::LOBBY_REFRESH_SHOP_Nameplate_VIEW;
    // The empty event also marks a store without counts: SetBoughtCount and the refresh test for
    // it and store nothing.
    default: return {};
    }
}

int RechargeUIDataMgr::GetNextVip() {
    const Ref<Summoner>& player = SummonerMgr::Instance().Player();
    // Without a player the level counts as 0, so the next one is 1.
    return (player ? player->SummonerInfo->VipLevel : 0) + 1;
}

int RechargeUIDataMgr::GetNextVipNeedMoney() const {
    const VipItemData* const next = VipItemDataMgr::Instance().GetVipItemData(GetNextVip());
    // If the next level needs 500 and 350 has been paid, 150 is missing.
    return next ? next->vipExp - curVIPExp : -1;
}

std::string RechargeUIDataMgr::GetVipPrivilegeName(int vipLv, const std::string& name, bool hasIcon,
                                                   bool hasVipColor, bool isIconWhite) {
    if (vipLv < 1) return name;
    std::string icon = hasIcon ? Format("<quad class = \"vip{0}\">", vipLv) : "";
    // The white color encloses only the icon; the name keeps its own color.
    if (hasIcon && isIconWhite) icon = "<color=#ffffff>" + icon + "</color>";
    return icon + (hasVipColor ? Format("<vip{0}>{1}</vip{0}>", vipLv, name) : name);
}

const VipPrivilegeItemData* RechargeUIDataMgr::GetKillFrame(int vipLv) {
    if (vipLv <= 0) return nullptr;
    VipPrivilegeItemDataMgr& privileges = VipPrivilegeItemDataMgr::Instance();
    for (const int id : privileges.GetPrivilegeIDData().itemIds)
        if (const auto* const row = privileges.GetVipPrivilegeItemData(id);
            row && row->vipLevel == vipLv && row->privilegeType == VipPrivilegeType::KillFrame)
            return row;
    return nullptr;
}

int RechargeUIDataMgr::BoughtCount(GoodsType store, int goodsId) const {
    const auto counts = bought_.find(store);
    if (counts == bought_.end()) return 0;
    const auto count = counts->second.find(goodsId);
    return count == counts->second.end() ? 0 : count->second;
}

void RechargeUIDataMgr::SetBoughtCount(GoodsType store, int goodsId, int count) {
    const EventWith<> event = EventOf(store);
    // Leaving here keeps stores that no screen would be told about out of the map.
    if (!event) return;
    bought_[store][goodsId] = count;
    Raise(event);
}

void RechargeUIDataMgr::SendCallbackDetailInfoRefresh(const GameMsg::StoreQueryStoreDetailResponse& answer) {
    // Goods missing from the answer must fall back to 0, so the old counts go first.
    bought_.clear();
    for (const auto& goods : answer.Detail.VipStoreArr) bought_[GoodsType::VIP][goods.Id] = goods.BuyCount;
    // VIP counts come only from their own array above; an entry with that store type here must not
    // overwrite them.
    for (const auto& goods : answer.Detail.PreferStoreArr)
        if (const auto store = GoodsType(goods.StoreType); store != GoodsType::VIP && EventOf(store) != 0)
            bought_[store][goods.Id] = goods.BuyCount;
    // Raised only when all counts are in place, since a listener may read several stores. Stores
    // absent from the answer are included because their counts were just cleared.
    for (const GoodsType store : {GoodsType::VIP, GoodsType::PropNewHand, GoodsType::Prop,
                                  GoodsType::OtherProp, GoodsType::HotSell, GoodsType::Nameplate})
        Raise(EventOf(store));
}

void RechargeUIDataMgr::Clear() {
    bought_.clear();
    RecordVIPItemBuy.clear();
    curVIPExp = forceSelectedVipIndex = 0;
}
