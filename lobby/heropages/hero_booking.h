#pragma once
#include "base/date_time.h"
#include "base/notifier.h"
#include "core/app/universe_parts.h"
#include "lobby/heroes/hero_views.h"
#include "lobby/heropages/panel_active_state.h"
#include "lobby/items/optional_reward.h"
#include "protocol/messages/events.h"
#include <map>

// The presale of a new hero: for some days, a limited number of players can book the hero with extra goods,
// and collect everything after the release.

struct HeroBookingData {
    GoodsTypeData goods;    // includes their number
    bool special = false;   // highlighted
};

struct HeroBookingModel {
    int id = 0;
    // Players book from startTime to endTime, and collect from openTime to closeTime.
    DateTime startTime, endTime, openTime, closeTime;
    int leftLimited = 0, rightLimited = 0;   // how many are left; how many there were
    int price = 0, discountPrice = 0;        // price; what it would cost otherwise
    bool isGetBuys = false;                  // the player has booked
    bool IsGetBuy = false;   // marks goods without a flag as booked; also set by a push without Times
    bool isShare = false;    // the player can share it
    std::vector<HeroBookingData> lsGoods;
    std::map<int, RewardState> lsFlags;   // by goods id
    bool HasReward() const;               // whether there is something to collect
};

class HeroBookingDataMgr final : public TDataSingleton<HeroBookingDataMgr>, public IClear {
public:
    using State = PanelActiveState;
    TSimpleNotifierEnum<State> PanelState;
    // Null if there is none.
    HeroBookingModel* GetHeroBookingData() { return booking_ ? &*booking_ : nullptr; }
    void SetHeroBookingData(HeroBookingModel booking);
    void TickState();   // updates the state by the clock
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::optional<HeroBookingModel> booking_;
};

class HeroBookingBusiness final : public BaseSceneBusiness {
public:
    static bool OnPop(const std::string& panel);   // offers the presale to players who enter the lobby

protected:
    void OnStart() override;

private:
    using This = HeroBookingBusiness;
    void OnBooking(const GameMsg::GetPresaleGoodsActivityResponse& answer);
    void OnBought(const GameMsg::BuyPresaleGoodsResponse& answer);
    void OnRewarded(const GameMsg::RewardPresaleGoodsResponse& answer);
    void OnBookingUpdate(const GameMsg::PushPresaleGoodsUserActivityUpsert& push);
    void OnBoughtCount(const GameMsg::GetPresaleGoodsBoughtNumResponse& answer);
};

namespace GameMsg {
struct Receiver;
}
std::span<const GameMsg::Receiver> HeroBookingReceivers();
