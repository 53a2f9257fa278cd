#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include "protocol/messages/named_goods.h"
#include <string>
#include <vector>

// The client's tables for the bets: teams, stages, tasks and goods. Texts are text keys; the functions return
// them in the player's language.

struct BetGameTeamData {
    int teamID = 0;   // never 1, the id of a draw
    std::string teamName, teamFlag;
    HAS_FIELDS;
    std::string TeamName() const;
};

struct BetGameSessionData {   // a stage of the competition
    int sessionId = 0;
    std::string sessionDes;
    HAS_FIELDS;
    std::string SessionDes() const;
};

struct BetGameBindTaskData {
    int taskId = 0;
    std::string taskName;   // with {0} of {1}
    std::string taskDes, taskIcon;
    int rewardType = 0, rewardItem = 0;   // an item; its type is 1
    std::string rewardNum;                // amount, as text
    float rewardShowScale = 1;
    int finishCondition = 0;
    int skipId = 0;   // the jump to where the task is done
    HAS_FIELDS;
};

enum class BetGameShopExchangeCategory : int { SpecialReward = 1, NormalReward };
enum class BetGameShopExchangeGoodsType : int { Skin = 1, Hero, Prop, Rune };

struct BetGameExchangeShopData {
    int exchangeId = 0;
    BetGameShopExchangeCategory cateGory{};   // there is one special reward
    int exchangeCostItem = 0, exchangeCostItemNum = 0;
    float exchangeCostShowScale = 1;
    int exchangeGotItem = 0, exchangeGotItemNum = 0;
    float exchangeGotShowScale = 1;
    BetGameShopExchangeGoodsType exchangeGotType{};
    int exchangeTimesLimit = -1;   // -1: unlimited
    HAS_FIELDS;
};

struct BetGameSerializableObject {
    std::vector<::BetGameTeamData> BetGameTeamData;
    std::vector<BetGameBindTaskData> BindTaskData;
    std::vector<BetGameExchangeShopData> ExchangeShopData;
    std::vector<BetGameSessionData> SessionData;
    int BetTimesLimit = 200;      // per outcome
    std::vector<int> CostLevel;   // stakes, lowest first
    int CostType = GoodsId::Token;
    HAS_FIELDS;
};

class BetGameTableDataCache : public TDataSingleton<BetGameTableDataCache> {
public:
    const BetGameSerializableObject& All();   // read on first use
    // Null if there is none.
    const ::BetGameTeamData* GetTeamData(int teamId);
    const BetGameBindTaskData* GetTaskData(int taskId);
    const BetGameExchangeShopData* GetShopData(int goodsId);
    const BetGameSessionData* GetSessionData(int sessionId);

protected:
    void OnUnload() override { read_ = false; }

private:
    bool read_ = false;
    BetGameSerializableObject table_;
};
