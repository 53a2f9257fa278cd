#pragma once
#include "base/date_time.h"
#include "base/notifier.h"
#include "core/app/universe_parts.h"
#include "lobby/exhibition/panel_active_state.h"
#include "lobby/heroes/hero_views.h"
#include "lobby/items/optional_reward.h"
#include "net/messages/events.h"
#include <map>

// The pre-sale of a new hero: for some days so many players may book him, with more goods, and take it all
// once he is there.

struct HeroBookingData {
    GoodsTypeData goods;    // with how many
    bool special = false;   // it is marked
};
struct HeroBookingModel {
    int id = 0;
    // It is sold from the first to the second, and taken from the third on, until the last.
    DateTime startTime, endTime, openTime, closeTime;
    int leftLimited = 0, rightLimited = 0;   // so many are left of so many
    int price = 0, discountPrice = 0;        // and what it would cost otherwise
    bool isGetBuys = false;                  // the player has booked
    bool isShare = false;                    // and can tell others
    std::vector<HeroBookingData> lsGoods;
    std::map<int, RewardState> lsFlags;   // by the goods' ids
    bool HasReward() const;               // something waits for him
};

class HeroBookingDataMgr final : public TDataSingleton<HeroBookingDataMgr>, public IClear {
public:
    using State = PanelActiveState;
    TSimpleNotifierEnum<State> PanelState;
    // Null: there is none.
    HeroBookingModel* GetHeroBookingData() { return booking_ ? &*booking_ : nullptr; }
    void SetHeroBookingData(HeroBookingModel booking);
    void TickState();   // follows the clock
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::optional<HeroBookingModel> booking_;
};

class HeroBookingBusiness final : public BaseSceneBusiness {
public:
    static bool OnPop(const std::string& panel);   // offers it to a player who comes into the lobby

protected:
    void OnStart() override;

private:
    using This = HeroBookingBusiness;
    void QueryHeroBookingData(const GameMsg::GetPresaleGoodsActivityResponse& answer);
    void BuyPresaleGoodsCallBack(const GameMsg::BuyPresaleGoodsResponse& answer);
    void RewardPresaleGoodsCallBack(const GameMsg::RewardPresaleGoodsResponse& answer);
    void PushPresaleGoodsUpdate(const GameMsg::PushPresaleGoodsUserActivityUpsert& push);
    void GetPresaleGoodsBoughtNum(const GameMsg::GetPresaleGoodsBoughtNumResponse& answer);
};
namespace GameMsg {
struct Receiver;
}
std::span<const GameMsg::Receiver> HeroBookingReceivers();
