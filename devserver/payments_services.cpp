#include "base/numbers.h"
#include "devserver/goods.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "native/loose_json.h"
#include "protocol/messages/items.h"
#include "protocol/messages/lobby_msg_proto.h"
#include "protocol/messages/payments.h"
#include "protocol/messages/role.h"
#include "protocol/messages/store.h"

// Diamonds for money, rewards for VIP levels, and the first recharge. This server can't ask a bank: it
// accepts payments made by tests and, if it can only be reached from this device, those of the desktop's
// shop, which takes no money.
namespace DevServer {

// Columns of the client's tables that the server needs.
struct VipLevel {
    int vipExp = 0;
    HAS_FIELDS;
};

struct Reward {   // for the first recharge, or for a VIP level
    int rewardType = 0, propType = 0, propId = 0, propNum = 0;
    int vipLevel = 0, privilegeType = 0, param = 0;
    HAS_FIELDS;
};

struct RewardIds {
    std::vector<int> itemIds;
    HAS_FIELDS;
};
FIELDS(VipLevel, FIELD(vipExp))
FIELDS(Reward, FIELD(rewardType), FIELD(propType), FIELD(propId), FIELD(propNum), FIELD(vipLevel),
       FIELD(privilegeType), FIELD(param))
FIELDS(RewardIds, FIELD(itemIds))

namespace {
using namespace AnswerCode;
using namespace GameMsg;
using Id = ELobbyMsgProto;

// The rewards whose ids are in the folder's list.
std::vector<Reward> RewardsOf(const std::string& folder, const std::string& list, const char* part) {
    std::vector<Reward> rewards;
    for (const int id : ReadTable<RewardIds>(Format("configs/Item/{0}/{1}.json", folder, list), part).itemIds)
        rewards.push_back(ReadTable<Reward>(Format("configs/Item/{0}/item_{1}.json", folder, id)));
    return rewards;
}

// By the codes in the client's tables. Each diamond also counts as a point towards the next VIP level.
constexpr struct Product {
    std::string_view code;
    int diamonds;
    int firstRecharge = 0;   // 1, 2: a package for the first recharge; 0: neither
} products[] = {{"diamonds60", 60},     {"diamonds300", 300},   {"diamonds680", 680},
                {"diamonds1280", 1280}, {"diamonds3280", 3280}, {"diamonds6480", 6480},
                {"1009", 60, 1},        {"1010", 680, 2},       {"1011", 300}};

Code CreateOrder(World& world, Connection& client, const PayCreateOrderRequest& request,
                 PayCreateOrderResponse& answer) {
    const auto* const product = std::ranges::find(products, *request.ProductId, &Product::code);
    if (product == std::end(products) || request.ProductCount != 1) return Refused;
    world.database.Do("INSERT INTO orders (role, product) VALUES (?, ?)", *client.role, product->code);
    answer.HasRes = true;
    answer.Res.CpOrderId = std::to_string(world.database.LastId());
    constexpr int maxUnpaidOrders = 100;   // per player
    world.database.Do("DELETE FROM orders WHERE role = ?1 AND id <= "
                      "(SELECT id FROM orders WHERE role = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2)",
                      *client.role, maxUnpaidOrders);
    answer.Res.PayFee = product->diamonds;
    answer.Res.ProductCode = parseNumber<int>(product->code).value_or(0);
    return Done;
}

void Credit(World& world, Connection& client, std::string_view order, const Product& product) {
    const Role role = *client.role;
    Give(world, role, {GoodsKind::Diamonds, 0, product.diamonds});
    Rows row = world.database.Query("UPDATE roles SET paid = paid + ?2, payRewardState = CASE payRewardState "
                                    "WHEN 0 THEN ?3 ELSE payRewardState END WHERE id = ?1 "
                                    "RETURNING paid, payRewardState",
                                    role, product.diamonds, product.firstRecharge);
    row.Next();
    PushRoleUpdate push;
    push.VipLev = VipLevelOf(int(row.Number(0)));
    constexpr int ivyFrame = 180020, minVipLevel = 3;
    if (push.VipLev >= minVipLevel && VipLevelOf(int(row.Number(0)) - product.diamonds) < minVipLevel)
        Give(world, role, {GoodsKind::HeadBox, ivyFrame});
    push.HasVipLev = push.HasPayRewardState = true;
    push.PayRewardState = int(row.Number(1));
    Push(world, role, Id::PushRoleUpdate, push);
    PushPayResult result;
    result.CpOrderId = std::string(order);
    result.Pay = result.Emoney = product.diamonds;
    result.TotalPay = int(row.Number(0));
    Push(world, role, Id::PushPayResult, result);
    client.PushAnswer(Id::HeroQueryLimitedFreeHeroList);   // VIP players have more free heroes
}

// Whether a receipt is from a desktop's shop and hasn't been used yet.
bool IsNewReceipt(World& world, const std::string& text) {
    const auto receipt = LooseJson::Object(text);
    return receipt && receipt->Text("receipt").starts_with("desktop-") &&
           world.database.Do("INSERT OR IGNORE INTO receipts (receipt) VALUES (?)", receipt->Text("receipt"));
}

// The client reports a payment. Each order and each payment is credited only once.
Code NotifyPaid(World& world, Connection& client, const PayNotifyPaySuccessRequest& request,
                PayNotifyPaySuccessResponse&) {
    Rows order =
        world.database.Query("SELECT product FROM orders WHERE id = ? AND role = ?",
                             parseNumber<std::int64_t>(*request.CpOrderId).value_or(0), *client.role);
    if (!order.Next()) return Refused;
    const auto* const product = std::ranges::find(products, order.Text(0), &Product::code);
    order = {};
    if (product == std::end(products)) return Done;
    if (!world.payments.erase(*request.ChannelCustom)) {
        if (!IsNewReceipt(world, *request.ChannelCustom)) return Done;
        if (!world.options.address.starts_with("127.")) return NoPayments;
    }
    world.database.Do("DELETE FROM orders WHERE id = ?",
                      parseNumber<std::int64_t>(*request.CpOrderId).value_or(0));
    Credit(world, client, *request.CpOrderId, *product);
    return Done;
}

Code QueryPaid(World& world, Connection& client, const PayQueryPaidFeeRequest&,
               PayQueryPaidFeeResponse& answer) {
    Rows row = world.database.Query("SELECT paid FROM roles WHERE id = ?", *client.role);
    if (row.Next()) answer.PaidFee = int(row.Number(0));
    return Done;
}

// ---- Rewards that can be claimed once

void GiveReward(World& world, Role role, const Goods& goods, auto& list) {
    Describe(Give(world, role, goods), AddTo(list));
}

Code TakeFirstRecharge(World& world, Connection& client, const ItemGetPayRewardRequest& request,
                       ItemGetPayRewardResponse& answer) {
    constexpr int takenState = 3;
    if (request.ItemId < 1 ||
        !world.database.Do("UPDATE roles SET payRewardState = ? WHERE id = ? AND payRewardState = ?",
                           takenState, *client.role, request.ItemId))
        return NothingToDo;
    answer.HasPayreward = true;
    constexpr int largePackageType = 150270;   // type of the larger package's reward
    for (const Reward& reward :
         RewardsOf("RechargeFirst", "RechargeFirstsIDItemData", "rechargeFirstsIDItemData"))
        if ((reward.rewardType == largePackageType) == (request.ItemId == 2))
            GiveReward(world, *client.role, {GoodsKind(reward.propType), reward.propId, reward.propNum},
                       answer.Payreward);
    PushRoleUpdate push;
    push.PayRewardState = takenState;
    Push(world, *client.role, Id::PushRoleUpdate, push);
    return Done;
}

Code TakeVipReward(World& world, Connection& client, const UserGetVipRewardRequest& request,
                   UserGetVipRewardResponse& answer) {
    const int level = request.VipLev;
    Rows role = world.database.Query("SELECT paid FROM roles WHERE id = ?", *client.role);
    if (!role.Next() || level < 1 || level > 30 || VipLevelOf(int(role.Number(0))) < level) return Refused;
    role = {};
    std::vector<Goods> rewards;
    constexpr int hero = 13, skin = 15;
    for (const Reward& reward : RewardsOf("VipPrivilege", "VipPrivilegeID", "vipPrivilegeIDData"))
        if (reward.vipLevel == level && (reward.privilegeType == hero || reward.privilegeType == skin))
            rewards.push_back(
                {reward.privilegeType == hero ? GoodsKind::Hero : GoodsKind::Skin, reward.param});
    if (rewards.empty() ||
        !world.database.Do(
            "UPDATE roles SET vipRewards = vipRewards | ?2 WHERE id = ?1 AND vipRewards & ?2 = 0",
            *client.role, 1 << (level - 1)))
        return NothingToDo;
    answer.HasItem = true;
    for (const Goods& reward : rewards) GiveReward(world, *client.role, reward, answer.Item);
    return Done;
}

constexpr Service rows[] = {
    On<CreateOrder>(Id::PayCreateOrder),     On<NotifyPaid>(Id::PayNotyfyPaySuccess),
    On<QueryPaid>(Id::PayQueryPaidFee),      On<TakeFirstRecharge>(Id::FirstRechargeGetPayReward),
    On<TakeVipReward>(Id::UserGetVipreward),
};
}   // namespace

int VipLevelOf(int paid) {
    static const auto levels = ReadTable<std::vector<VipLevel>>("configs/Item/Vip/vipItems.json");
    return int(std::ranges::count_if(levels, [&](const VipLevel& l) { return l.vipExp <= paid; }));
}

std::span<const Service> PaymentsServices() { return rows; }
}   // namespace DevServer
