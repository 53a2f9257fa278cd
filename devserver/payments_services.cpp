/*
 * A purchase takes two requests: CreateOrder stores an order for the player, and NotifyPaid finds
 * it again, checks the payment, deletes the order and lets Credit hand out the diamonds. Credit
 * also raises roles.paid, from which the VIP level is derived, and may set payRewardState.
 * TakeVipReward and TakeFirstRecharge check these columns later, and mark a claim in the database
 * before they give its goods.
 */
#include "base/numbers.h"
#include "devserver/goods.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "native/loose_json.h"
#include "protocol/messages/heroes.h"
#include "protocol/messages/items.h"
#include "protocol/messages/payments.h"
#include "protocol/messages/role.h"
#include "protocol/messages/store.h"
#include "protocol/messages/task_states.h"

// Diamonds for money, rewards for VIP levels, and the first recharge. This server can't ask a bank: it
// accepts payments made by tests and, if it can only be reached from this device, those of the desktop's
// shop, which takes no money.
namespace DevServer {

struct VipPrivilege {
    int vipLevel = 0, privilegeType = 0, param = 0;
    HAS_FIELDS;
};

struct FirstRechargeReward {
    int package = 0;
    Goods goods;
    HAS_FIELDS;
};

struct Product {
    std::string code;
    int diamonds = 0;
    // No column fills this, so it stays 0 for products read from the table's files.
    int firstRecharge = 0;   // the FirstRechargeState that it leads to
    HAS_FIELDS;
};
FIELDS(VipPrivilege, COLUMN(vipLevel), COLUMN(privilegeType), FIELD(param))
FIELDS(FirstRechargeReward, COLUMN_AS("rewardType", package), COLUMN_AS("propType", goods.kind),
       COLUMN_AS("propId", goods.id), COLUMN_AS("propNum", goods.count))
FIELDS(Product, COLUMN_AS("channelCode", code), COLUMN_AS("rechargeMoney", diamonds))

namespace {
using namespace AnswerCode;
using namespace GameMsg;
namespace Id = ELobbyMsgProto;

const Table<Product> products([] {
    auto all = ReadTable<Product>("configs/Item/RechargeItem/item_{0}.json");
    // These come after the products from the files, so if a code occurs twice, a search finds the
    // file's product.
    for (const Product& special : {Product{"1009", 60, 1}, {"1010", 680, 2}, {"1011", 300}})
        all.push_back(special);
    return all;
});
const Table<VipPrivilege> vipPrivileges("configs/Item/VipPrivilege/item_{0}.json");
const Table<FirstRechargeReward> firstRechargeRewards("configs/Item/RechargeFirst/item_{0}.json");

Code CreateOrder(World& world, Connection& client, const PayCreateOrderRequest& request,
                 PayCreateOrderResponse& answer) {
    const auto product = std::ranges::find(*products, *request.ProductId, &Product::code);
    if (product == products->end() || request.ProductCount != 1) return Refused;
    world.database.Do("INSERT INTO orders (role, product) VALUES (?, ?)", *client.role, product->code);
    answer.HasRes = true;
    answer.Res.CpOrderId = std::to_string(world.database.LastId());
    constexpr int maxUnpaidOrders = 100;   // per player
    // The subquery finds the player's 101st newest order, which is deleted with all older ones.
    // With 100 orders or fewer it yields NULL, the comparison isn't true, and nothing is deleted.
    world.database.Do("DELETE FROM orders WHERE role = ?1 AND id <= "
                      "(SELECT id FROM orders WHERE role = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2)",
                      *client.role, maxUnpaidOrders);
    answer.Res.PayFee = product->diamonds;
    answer.Res.ProductCode = ParseNumber<int>(product->code).value_or(0);
    return Done;
}

void Credit(World& world, Connection& client, std::string_view order, const Product& product) {
    const Role role = *client.role;
    Give(world, role, {GoodsKind::Diamonds, 0, product.diamonds});
    // Only a state of 0 is replaced: after product 1009 has made it 1, buying 1010 leaves it at 1.
    // RETURNING gives the values after the change, so paid includes this payment.
    Rows row = world.database.Query("UPDATE roles SET paid = paid + ?2, payRewardState = CASE payRewardState "
                                    "WHEN 0 THEN ?3 ELSE payRewardState END WHERE id = ?1 "
                                    "RETURNING paid, payRewardState",
                                    role, product.diamonds, product.firstRecharge);
    row.Next();
    PushRoleUpdate push;
    push.VipLev = VipLevelOf(int(row.Number(0)));
    constexpr int minVipLevel = 3;
    // The earlier level is computed from the total without this payment, so the frame comes with
    // the payment that crosses level 3, even if it jumps from 1 to 5.
    if (push.VipLev >= minVipLevel && VipLevelOf(int(row.Number(0)) - product.diamonds) < minVipLevel)
        Give(world, role, {GoodsKind::HeadBox, IvyFrame});
    push.HasVipLev = push.HasPayRewardState = true;
    push.PayRewardState = int(row.Number(1));
    Push(world, role, push);
    PushPayResult result;
    result.CpOrderId = std::string(order);
    result.Pay = result.Emoney = product.diamonds;
    result.TotalPay = int(row.Number(0));
    Push(world, role, result);
    client.PushAnswer(Id::HeroQueryLimitedFreeHeroList);   // VIP players have more free heroes
}

// Whether a receipt is from a desktop's shop and hasn't been used yet.
bool IsNewReceipt(World& world, const std::string& text) {
    // The insert comes last because it uses the receipt up; text that isn't an object or lacks the
    // prefix is never stored.
    const auto receipt = LooseJson::Object(text);
    return receipt && receipt->Text("receipt").starts_with("desktop-") &&
           world.database.Do("INSERT OR IGNORE INTO receipts (receipt) VALUES (?)", receipt->Text("receipt"));
}

// The client reports a payment. Each order and each payment is credited only once.
Code NotifyPaid(World& world, Connection& client, const PayNotifyPaySuccessRequest& request,
                PayNotifyPaySuccessResponse&) {
    Rows order =
        world.database.Query("SELECT product FROM orders WHERE id = ? AND role = ?",
                             ParseNumber<std::int64_t>(*request.CpOrderId).value_or(0), *client.role);
    // This also refuses another player's order and one that has been credited, as that is deleted
    // by then.
    if (!order.Next()) return Refused;
    const auto product = std::ranges::find(*products, order.Text(0), &Product::code);
    // Releases the query before the order is deleted; product points into the products table, not
    // into this row.
    order = {};
    if (product == products->end()) return Done;
    // Erasing uses up a payment that was entered beforehand, so it can't pay for a second order.
    // Without one, the text has to be a new receipt.
    if (!world.payments.erase(*request.ChannelCustom)) {
        if (!IsNewReceipt(world, *request.ChannelCustom)) return Done;
        if (!world.options.address.starts_with("127.")) return NoPayments;
    }
    world.database.Do("DELETE FROM orders WHERE id = ?",
                      ParseNumber<std::int64_t>(*request.CpOrderId).value_or(0));
    Credit(world, client, *request.CpOrderId, *product);
    return Done;
}

int PaidBy(World& world, Role role) {
    return Number(world.database.Query("SELECT paid FROM roles WHERE id = ?", role));
}

Code QueryPaid(World& world, Connection& client, const PayQueryPaidFeeRequest&,
               PayQueryPaidFeeResponse& answer) {
    answer.PaidFee = PaidBy(world, *client.role);
    return Done;
}

// ---- Rewards that can be claimed once

void GiveReward(World& world, Role role, const Goods& goods, auto& list) {
    Describe(Give(world, role, goods), list.emplace_back());
}

Code TakeFirstRecharge(World& world, Connection& client, const ItemGetPayRewardRequest& request,
                       ItemGetPayRewardResponse& answer) {
    // In state 0 there is nothing to claim, and without the first check an ItemId of 0 would match
    // it.
    if (request.ItemId < 1 ||
        !world.database.Do("UPDATE roles SET payRewardState = ? WHERE id = ? AND payRewardState = ?",
                           FirstRechargeState::Claimed, *client.role, request.ItemId))
        return NothingToDo;
    answer.HasPayreward = true;
    // For LargePack only the rows of the large package match; for another state, all the rest do.
    for (const FirstRechargeReward& reward : *firstRechargeRewards)
        if ((reward.package == FirstRechargePack::Large) == (request.ItemId == FirstRechargeState::LargePack))
            GiveReward(world, *client.role, reward.goods, answer.Payreward);
    PushRoleUpdate push;
    push.PayRewardState = FirstRechargeState::Claimed;
    Push(world, *client.role, push);
    return Done;
}

Code TakeVipReward(World& world, Connection& client, const UserGetVipRewardRequest& request,
                   UserGetVipRewardResponse& answer) {
    const int level = request.VipLev;
    // Each level has one bit in vipRewards; with 30 as the limit, the highest is 1 << 29, which
    // fits an int.
    if (level < 1 || level > 30 || VipLevelOf(PaidBy(world, *client.role)) < level) return Refused;
    std::vector<Goods> rewards;
    for (const VipPrivilege& privilege : *vipPrivileges)
        if (privilege.vipLevel == level && (privilege.privilegeType == VipPrivilegeType::Hero ||
                                            privilege.privilegeType == VipPrivilegeType::Skin))
            rewards.push_back(
                {privilege.privilegeType == VipPrivilegeType::Hero ? GoodsKind::Hero : GoodsKind::Skin,
                 privilege.param});
    // A level without heroes or skins stops here before its bit is set. Level 3 uses 1 << 2 = 4,
    // and a second claim finds it set and changes no row. In SQLite, unlike in C++, & binds
    // tighter than =, so the condition needs no brackets.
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
    On<CreateOrder>(), On<NotifyPaid>(), On<QueryPaid>(), On<TakeFirstRecharge>(), On<TakeVipReward>(),
};
}   // namespace

// The array has static storage, so the span stays valid after the return.
std::span<const Service> PaymentsServices() { return rows; }
}   // namespace DevServer
