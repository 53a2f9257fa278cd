/*
 * Builds the reports about players' actions as URLs and starts a web request for each. The Record
 * methods check their arguments where a report could land under the wrong action, and pass their
 * own fields to Send. Send puts the fields common to all reports in front, adds those of the
 * method and starts the request. Nothing is returned to the caller: a refused report leaves only a
 * line in the log.
 */
#include "platform/sdk/client_op_record_util.h"
#include "base/game_logging.h"
#include "core/app/user_info_manager.h"
#include "engine/engine.h"
#include "net/recovery/server_info_manager.h"
#include "platform/device/device.h"
#include "platform/sdk/any_sdk.h"

void ClientOpRecordUtil::Send(const char* action, std::initializer_list<Value> values) {
    const Ref<ServerInfo> server = ServerInfoManager::Instance().GetAnalyticsServer("operations");
    // A report made while the server is unknown is dropped, not kept for later.
    if (!server || server->Domain().empty()) return;   // its address may still be looked up
    const UserInfoManager& user = UserInfoManager::Instance();
    AnySDK& sdk = AnySDK::Instance();
    std::string url = Format("http://{0}:{1}/gp.do?", server->Domain(), server->Port());
    // The lambda keeps its own flag, which is true only for the first call, so that '&' stands
    // between fields but not after the '?'. RecordRoleUp(30) gives
    // "ac=a_publishgame&action=roleup&", then the other common fields, and "level=30" at the end.
    auto add = [&url, first = true](std::string_view key, const FormatArg& value) mutable {
        if (!std::exchange(first, false)) url += '&';
        // Only the value is escaped. Keys are written as they are, so they must be plain names.
        url.append(key).append("=").append(UrlEscaped(Format("{0}", value)));
    };
    add("ac", "a_publishgame");
    add("action", action);
    add("phoneId", Device::GetDeviceUniqueIdentifier());
    add("platform", "Android");   // on all platforms
    add("appId", sdk.GetChannelAppId());
    add("appver", Device::Instance().GetVersionCode());
    add("serverId", user.Realm);
    add("channel", sdk.GetChannelID());
    add("accountId", user.accountid);
    add("playerId", user.accountid);
    add("tm", user.ServerTime.Value());
    add("ua", Device::GetDeviceName() + ":" + Device::GetOperatingSystem());
    add("ip", Device::GetDeviceIP());
    // Repeated keys aren't detected: a field named like one of the common ones above would appear
    // twice in the URL.
    for (const auto& [key, value] : values) add(key, value);
    GameLogging::Debug("Reported: {0}", url);
    Engine::Get().Web().Start({.url = url});
}

// The conversion to int makes the field 1 or 0 rather than a formatted bool.
void ClientOpRecordUtil::RecordLogin(bool isFirstLogin) { Send("Login", {{"first", int(isFirstLogin)}}); }

void ClientOpRecordUtil::RecordLogout(LogoutInitiative initiative) {
    Send("Logout", {{"initiative", initiative}});
}

void ClientOpRecordUtil::RecordDiamondReward(float money, RewardReason reason, Currency bType) {
    // Counterpart of the check in RecordCurrencyProduce, which refuses diamonds. Together they
    // keep a gain from being reported under both "Reward" and "produce".
    if (bType != Currency::Diamond)
        return GameLogging::Error("Can't report a diamond reward: it is in another currency");
    Send("Reward", {{"money", money}, {"b_type", bType}, {"reason", reason}});
}

void ClientOpRecordUtil::RecordRoleUp(int level) { Send("roleup", {{"level", level}}); }

void ClientOpRecordUtil::RecordTaskOrActive(unsigned level, unsigned id, TaskTypeEnum t_type) {
    // The state is fixed, so there is no way to report a task that is still running.
    constexpr int finished = 2;
    Send("task", {{"level", level}, {"task_id", id}, {"state", finished}, {"t_type", t_type}});
}

void ClientOpRecordUtil::RecordTaskOrActiveAward(int level, unsigned taskID, unsigned itemID,
                                                 unsigned itemNum, TaskTypeEnum type) {
    Send("award", {{"level", level},
                   {"task_id", taskID},
                   {"item_id", itemID},
                   {"item_num", itemNum},
                   {"t_type", type}});
}

void ClientOpRecordUtil::RecordCurrencyProduce(unsigned amount, Currency currency, unsigned reason) {
    if (currency == Currency::Diamond)
        return GameLogging::Error("Can't report earned money: diamonds are reported separately");
    Send("produce", {{"number", amount}, {"b_type", currency}, {"reason", reason}});
}

void ClientOpRecordUtil::RecordRecharge(float rmb, float money, short state, bool isFund, int taskID,
                                        const std::string& descript) {
    // An ordinary purchase ends here; taskID and descript are ignored and no ext is sent.
    if (!isFund) return Send("recharge", {{"rmb", rmb}, {"money", money}, {"state", state}});
    // These are the default values of the parameters, so they mean that the caller left them out.
    if (taskID == 0 || descript == "default")
        return GameLogging::Error("Can't report a fund purchase without its task and name: {0}, {1}", taskID,
                                  descript);
    // Doubled braces stand for single ones in the format. Task 7 with the name "Gold" gives
    // {task_id:"7",descript:"Gold"}, which Send then escapes as one value.
    const std::string ext = Format(R"({{task_id:"{0}",descript:"{1}"}})", taskID, descript);
    Send("recharge", {{"rmb", rmb}, {"money", money}, {"state", state}, {"ext", ext}});
}

// Takes no currency, as it is always diamonds. Other currencies go through
// RecordPayByGameCurrency, which refuses diamonds, so spending too is reported under one action
// only.
void ClientOpRecordUtil::RecordPayDiamond(float price, unsigned itemID, unsigned itemNum, float pay_num,
                                          short state) {
    Send("Pay", {{"price", price},
                 {"pay_num", pay_num},
                 {"b_btype", Currency::Diamond},
                 {"item_id", itemID},
                 {"item_num", itemNum},
                 {"state", state}});
}

void ClientOpRecordUtil::RecordPayByGameCurrency(float price, float pay_num, Currency currency,
                                                 unsigned itemID, unsigned itemNum, int state) {
    if (currency == Currency::Diamond)
        return GameLogging::Error("Can't report spent money: diamonds are reported separately");
    Send("consume", {{"price", price},
                     {"pay_num", pay_num},
                     {"b_btype", currency},
                     {"item_id", itemID},
                     {"item_num", itemNum},
                     {"state", state}});
}

void ClientOpRecordUtil::RecordBrowseOperation(unsigned level, unsigned storeId, unsigned itemID) {
    Send("browse", {{"level", level}, {"store_id", storeId}, {"item_id", itemID}});
}

// Trades and auctions differ only in the action and in the prefix of two keys: "buyer" gives
// buyer_id and buyer_lever.
void ClientOpRecordUtil::Send(const char* action, const Deal& deal, const std::string& getter) {
    // The two joined keys are temporary strings, and Value only views them. They last until this
    // call ends, which is enough because the other Send copies them into the URL before it
    // returns.
    Send(action, {{"tradeid", deal.tradeid},
                  {"level", deal.selfLevel},
                  {"money", deal.money},
                  {"gamebi", deal.gamebi},
                  {"itemid", deal.itemID},
                  {"item_type", deal.item_type},
                  {"item_num", deal.itemNum},
                  {"trade_type", deal.tradeType},
                  {getter + "_id", deal.getter_id},
                  {getter + "_lever", deal.getter_level},   // spelled as the service expects it
                  {"state", deal.state}});
}
