#pragma once
#include "core/app/universe_parts.h"
#include "core/panels/windows/window_structs.h"
#include "lobby/lottery/rotary_controller.h"
#include "lobby/players/player_look.h"
#include "protocol/messages/lotteries.h"
#include <map>
#include <optional>

enum class ShopItemType : int;

enum class GoldStoreType : int { None, Trainee, Poison, StoneForging };
enum class GoldStoreNumberType : int { One = 1, Five = 5, Ten = 10 };   // number of draws at once

// A prize: in one place of a ring, or won in a draw.
struct GoldStoreData {
    int pos = 0;   // place in the ring, starting at 1
    ShopItemType type{};
    int data = 0, num = 0;   // the id, and how many
};

// A lottery with its prizes in a ring. There are two: Poison for diamonds, Trainee for pebbles.
struct GoldStoreRing {
    std::vector<GoldStoreData> cells;
    std::vector<int> prices;   // for one, five and ten draws; empty until the lobby has sent them
    std::vector<GoldStoreData> wonPrizes;   // in the last draw
    bool isCallBack = true;                 // false while the light runs and the prizes are yet to be shown
    int skillPoint = 0;                     // the player's luck, up to 100
    const Ref<GameUI::RotaryDraw> draw = make<GameUI::RotaryDraw>();

    void AddRewardPos();   // where the light has to stop: once for each prize
    std::vector<GameUI::GetItemData> WonItems() const;
};

// A winner of the jackpot.
struct GoldStoreLastPlayerData : PlayerLook {   // no name: nobody has won yet
    std::string roleId;
    int reward = 0;          // diamonds
    std::int64_t time = 0;   // when it was won, as digits: YYMMDDhhmm
    int sortId = 0;          // the round
};

// An item that is sold for gold stones.
struct GoldStoreForgingData {
    int id = 0, gold = 0;   // an item, and its price in gold stones
    int limitType = 0;      // 1: no limit
    int number = 0;         // how many can be bought; 0: unlimited
};

// The gold store: two lotteries, and a shop that takes gold stones. The lobby does the draws; this class
// keeps its data.
class GoldStoreManager : public TDataSingleton<GoldStoreManager>, public IClear {
public:
    enum MoneyType { Money, EMoney, StoneGold, CMoney };

    GoldStoreRing Poison, Trainee;

    GoldStoreRing* Ring(int type) {   // null if there is no such lottery
        return type == int(GoldStoreType::Poison)    ? &Poison
               : type == int(GoldStoreType::Trainee) ? &Trainee
                                                     : nullptr;
    }

    std::vector<GoldStoreForgingData> lsGoldStoreForging;
    std::map<int, int> goldStoreBought;   // how many of each the player has bought

    int Jackpot = 0;
    std::optional<GoldStoreLastPlayerData> LsGoldStoreLastPlayerData;   // empty until the lobby has sent it
    std::vector<GoldStoreLastPlayerData> lsGoldStoreJackPotRecord;      // all winners loaded so far
    int GoldStoreJackPotRecordNewIndex = 0;                             // start of the next page
    void ForgetRecords();
    void SortLastPlayerList();   // the latest round first

    // While a draw is running, changes of the player's balances are held back until its prizes are shown.
    bool Golding = false;   // a draw is running
    void SetMoneyValue(MoneyType type, int value) { money_[type] = value; }
    std::optional<int> TryGetMoneyValue(MoneyType type);   // takes a value that was held back
    void SetGoldRewardData();                              // shows all values held back

    // The shop's items in the lobby's order, with sold-out ones last.
    std::vector<GoldStoreForgingData> SortForgingScrollView() const;
    bool SoldOut(const GoldStoreForgingData& goods) const;

    void Clear() override;

protected:
    void OnUnload() override;

private:
    std::map<MoneyType, int> money_;
};

// Keeps the store's data as the lobby sends it, and shows the player's prizes.
class GoldStoreBusines final : public BaseSceneBusiness {
public:
    static void StoreGetRewardRoleInfo();   // requests the last winner of the jackpot

protected:
    void OnStart() override;

private:
    using This = GoldStoreBusines;
    void OnPrizes(const GameMsg::StoreQueryRefineRewardInfoResponse& answer);
    void OnForgingGoods(const GameMsg::StoreQueryRefineStoreInfoResponse& answer);
    void OnLastPlayer(const GameMsg::StoreGetRewardRoleInfoResponse& answer);
    void OnRefined(const GameMsg::StoreRefiningGoldResponse& answer);
    void OnJackpotRecords(const GameMsg::StoreGoldGetJackPotRecordResponse& answer);
    void ShowPoisonPrizes();
    void OnTraineeData();
    void ShowPrizes(const GoldStoreRing& ring, int jackpotWon);

    // Data from the last draw for diamonds, kept until its prizes are shown.
    struct {
        int jackpot = 0, rewardJackPot = 0;   // the jackpot now, and what the player gets for winning it
        std::optional<GoldStoreLastPlayerData> winner;
    } goldItemData_;
};
