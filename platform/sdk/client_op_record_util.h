/*
 * Offers a method for each kind of action that is reported, with enums for the values they take.
 * The public Record methods are the only way in; both versions of Send are private, and the one
 * for a Deal relies on the one for a list of values.
 */
#pragma once
#include "base/format.h"
#include "base/singleton.h"

// Reports players' actions to the publisher of the store edition: sends a request for each operation, and
// ignores the response. The address is the server "operations" in the server list; without it nothing is
// sent.
class ClientOpRecordUtil : public TSingleton<ClientOpRecordUtil> {
public:
    // Entries without a number continue from the one before: GoldCoin is 2, LegionCoin 22 and
    // Crystal 23. Inserting one in the middle renumbers those after it.
    enum class Currency { Diamond = 1, GoldCoin, GoldStone = 21, LegionCoin, Crystal };

    enum class TaskTypeEnum {
        NewPlayerTask = 1,
        MainTask,
        DailyTask,
        AchieveTask,
        FundTask,
        NewPlayerGuid,
        Active
    };

    enum class LogoutInitiative { current = 3 };

    // The numbers have gaps at 101 and 110, so the entries after them need explicit values.
    // MainTask is 103, PMCommand 109 and RankPos 112.
    enum class RewardReason {
        Achievement = 100,
        ChangeByExperienceCard = 102,
        MainTask,
        ActiveReward,
        GiftPackage,
        Mail,
        StoreDrawLottery,
        CDKey,
        PMCommand,
        GoldMetallurgy = 111,
        RankPos,
        VipAward,
        DailyFund,
        UseGoodsChangeByHead,
        UseGoodsChangeByLanguage,
        NewPlayerGiftPackage,
        TheLanternFestivalGiftPackage,
        Holiday,
        Compensation,
        NewPlayerSignGiftPackage
    };

    void RecordLogin(bool isFirstLogin);
    void RecordLogout(LogoutInitiative initiative);
    void RecordDiamondReward(float money, RewardReason reason, Currency bType);
    void RecordRoleUp(int level);
    void RecordTaskOrActive(unsigned level, unsigned id, TaskTypeEnum t_type);   // when one is finished
    void RecordTaskOrActiveAward(int level, unsigned taskID, unsigned itemID, unsigned itemNum,
                                 TaskTypeEnum type);
    void RecordCurrencyProduce(unsigned amount, Currency currency, unsigned reason);
    // Leave out the last three arguments for an ordinary purchase. For a fund, both taskID and
    // descript must be given, or the report is refused.
    void RecordRecharge(float rmb, float money, short state, bool isFund = false, int taskID = 0,
                        const std::string& descript = "default");
    void RecordPayDiamond(float price, unsigned itemID, unsigned itemNum, float pay_num, short state);
    void RecordPayByGameCurrency(float price, float pay_num, Currency currency, unsigned itemID,
                                 unsigned itemNum, int state);
    void RecordBrowseOperation(unsigned level, unsigned storeId, unsigned itemID);   // goods were looked at

    // Fields that aren't set are still sent, as 0 or as empty text.
    struct Deal {   // a trade with another player, who gets the item
        std::string tradeid;
        unsigned selfLevel = 0;
        float money = 0, gamebi = 0;
        unsigned itemID = 0;
        std::string item_type;
        unsigned itemNum = 0, tradeType = 0;
        std::string getter_id;
        unsigned getter_level = 0, state = 0;
    };

    void RecordTrade(const Deal& trade) { Send("trade", trade, "geter"); }
    void RecordAuction(const Deal& auction) { Send("auction", auction, "buyer"); }

private:
    struct Value {
        // Only a view, so the text must outlive the call of Send.
        std::string_view key;
        FormatArg value;
    };

    void Send(const char* action, std::initializer_list<Value> values);
    void Send(const char* action, const Deal& deal, const std::string& getter);
};
