#pragma once
#include "core/app/universe_parts.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/effects/rotary_controller.h"
#include "net/messages/lotteries.h"
#include <map>
#include <optional>

enum class ShopItemType : int;

enum class GoldStoreType : int { None, Trainee, Poison, StoneForging };
enum class GoldStoreNumberType : int { One = 1, Five = 5, Ten = 10 };   // draws at once

// Something to win: one place of a ring, or what a draw has brought.
struct GoldStoreData {
    int pos = 0;   // of the place, from 1 on
    ShopItemType type{};
    int data = 0, num = 0;   // which one, and how many
};

// A lottery whose prizes lie in a ring. There are two: Poison for diamonds, Trainee for pebbles.
struct GoldStoreRing {
    std::vector<GoldStoreData> cells;
    std::vector<int> prices;          // of one, five and ten draws; empty: the lobby hasn't told yet
    std::vector<GoldStoreData> won;   // by the last draw
    bool isCallBack = true;           // false: the light runs, and the player hasn't got his prizes yet
    int skillPoint = 0;               // his luck, up to 100
    const Ref<GameUI::RotaryDraw> draw = make<GameUI::RotaryDraw>();

    void AddRewardPos();   // where the light is to stop: once for each prize
    std::vector<GameUI::GetItemData> WonItems() const;
};

// Who has won the jackpot.
struct GoldStoreLastPlayerData {
    std::string roleId, name;   // without a name: nobody has
    int reward = 0;             // diamonds
    int lookFace = 0, headFrame = 0, vipLev = 0, sex = 0, auth = 0, headgear = 0;
    std::int64_t time = 0;   // when, as the digits YYMMDDhhmm
    int sortId = 0;          // in which round
};

// What gold stones buy.
struct GoldStoreForgingData {
    int id = 0, gold = 0;   // an item, and its price in gold stones
    int limitType = 0;      // 1: none
    int number = 0;         // so many may be bought; 0: any number
};

// The gold store: two lotteries, and a shop where gold stones are the money. The lobby draws; this keeps what
// it has told.
class GoldStoreManager : public TDataSingleton<GoldStoreManager>, public IClear {
public:
    enum MoneyType { Money, EMoney, StoneGold, CMoney };

    GoldStoreRing Poison, Trainee;
    GoldStoreRing* Ring(int type) {   // null: there is no such lottery
        return type == int(GoldStoreType::Poison)    ? &Poison
               : type == int(GoldStoreType::Trainee) ? &Trainee
                                                     : nullptr;
    }
    std::vector<GoldStoreForgingData> lsGoldStoreForging;
    std::map<int, int> goldStoreBought;   // how many of each the player has bought

    int Jackpot = 0;
    std::optional<GoldStoreLastPlayerData> LsGoldStoreLastPlayerData;   // none: the lobby hasn't told yet
    std::vector<GoldStoreLastPlayerData> lsGoldStoreJackPotRecord;      // all, as far as they are read
    int GoldStoreJackPotRecordNewIndex = 0;                             // the next ones begin here
    void ForgetRecords();
    void SortLastPlayerList();   // the latest round first

    // What a draw changes of the player's balances is shown with what it has brought.
    bool Golding = false;   // one is going on
    void SetMoneyValue(MoneyType type, int value) { dicMoney_[type] = value; }
    std::optional<int> TryGetMoneyValue(MoneyType type);   // doesn't wait any more
    void SetGoldRewardData();                              // shows them

    // What can be forged, in the lobby's order, but last what he has bought as often as he may.
    std::vector<GoldStoreForgingData> SortForgingScrollView() const;
    bool SoldOut(const GoldStoreForgingData& goods) const;

    void Clear() override;

protected:
    void OnUnload() override;

private:
    std::map<MoneyType, int> dicMoney_;
};

// Writes down what the lobby tells of the store, and gives the player his prizes.
class GoldStoreBusines final : public BaseSceneBusiness {
public:
    static void StoreGetRewardRoleInfo();   // asks who has won the jackpot

protected:
    void OnStart() override;

private:
    using This = GoldStoreBusines;
    void CreateGoldStoreData(const GameMsg::StoreQueryRefineRewardInfoResponse& answer);
    void CreateStoreForging(const GameMsg::StoreQueryRefineStoreInfoResponse& answer);
    void CreateGoldStoreLastPlayerData(const GameMsg::StoreGetRewardRoleInfoResponse& answer);
    void GetAlchemyData(const GameMsg::StoreRefiningGoldResponse& answer);
    void GetJackPotRecordData(const GameMsg::StoreGoldGetJackPotRecordResponse& answer);
    void LotteryData();
    void OnTraineeData();
    void ShowPrizes(const GoldStoreRing& ring, int jackpotWon);

    // What the last draw for diamonds has told, until its prizes are shown.
    struct {
        int jackpot = 0, rewardJackPot = 0;   // now, and what the jackpot brings who has just won it
        std::optional<GoldStoreLastPlayerData> winner;
    } goldItemData_;
};
