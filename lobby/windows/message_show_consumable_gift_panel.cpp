/*
 * Shows what a gift contains and what opening it costs, then spends the money or explains what is
 * lacking. OnShow takes the gift from the intent, looks up its price and fills the reward list
 * through ReadRewards. OnCommit later compares that stored price with the balance at that moment,
 * and either uses the item or leads to a message, which for diamonds can go on to the recharge
 * screen.
 */
#include "lobby/windows/message_show_consumable_gift_panel.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/common/jumps.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/items/optional_reward.h"
#include "lobby/items/prop_item_data.h"

using namespace GameUI;

namespace {
// The price of a gift, and the player's balance.
struct Coin {
    SailMoneyType type;
    // A key for LocalText, not the text itself.
    const char* name;
    int balance;
};

// Reads the balance anew on each call, so OnCommit doesn't rely on what the player had when the
// window opened.
std::optional<Coin> CoinOf(SailMoneyType type) {
    const UserInfoManager& user = UserInfoManager::Instance();
    for (const Coin& coin : {Coin{SailMoneyType::Pepple, "Money_Pepple", user.PebbleNum.Value()},
                             {SailMoneyType::GoldCoint, "Money_GoldCoin", user.Money.Value()},
                             {SailMoneyType::Dimond, "Money_Diamond", user.EMoney.Value()}})
        if (coin.type == type) return coin;
    // For any other type, NameOf gives an empty name and OnCommit treats the gift as one that
    // can't be paid for.
    return {};
}

std::string NameOf(SailMoneyType type) {
    const auto coin = CoinOf(type);
    return coin ? LocalText(coin->name) : "";
}
}   // namespace

void MessageShowConsumableGiftPanel::OnShow() {
    curSelectProp_ = GetIntentValue(openedGift);
    // ReadRewards only appends, so the rewards of the last gift have to go first.
    curItemData_.clear();
    const int id = curSelectProp_.Data ? curSelectProp_.Data->id : 0;
    if (const PropItemData* const gift = PropItemDataMgr::Instance().GetPropItemById(id)) {
        titleText->SetText(gift->Name());
        expendCoinType_ = gift->expendCoinType;
        expendCoinNum_ = gift->expendCoinNum;
        ReadRewards(*gift);
    }
    GoodsRow::Arrange(*scrollList, int(curItemData_.size()), 5);
    text->SetText(LocalText("OpenCoinGift_TipTitle", expendCoinNum_, NameOf(expendCoinType_)));
}

// The three strings are parallel lists: the first type, the first id and the first count together
// make the first reward. With three types but only two ids, nothing is shown and the mismatch is
// logged.
void MessageShowConsumableGiftPanel::ReadRewards(const PropItemData& gift) {
    const auto& read = PropOptionalRewardHelp::SplitStringToInt;
    const std::vector<int> types = read(gift.subTypeString), ids = read(gift.heroAndSkinId),
                           counts = read(gift.buyNumber);
    if (types.size() != ids.size() || ids.size() != counts.size())
        return GameLogging::Info("Can't show a gift: its types {0}, ids {1} and counts {2} differ in length",
                                 gift.subTypeString, gift.heroAndSkinId, gift.buyNumber);
    // An entry that yields no reward is skipped, so the list can be shorter than the strings.
    for (std::size_t i = 0; i < types.size(); ++i)
        if (auto reward = ItemHelper::CreateItemData(ShopItemType(types[i]), ids[i], counts[i]))
            curItemData_.push_back(std::move(*reward));
}

void MessageShowConsumableGiftPanel::OnCommit() {
    const auto coin = CoinOf(expendCoinType_);
    // A balance equal to the price is enough: 50 pays for a gift that costs 50.
    if (coin && coin->balance >= expendCoinNum_) {
        LobbyPanelManager::UseItem(curSelectProp_.ItemId, 1);   // each is paid for
        return CloseUI();
    }
    const std::string lacking = LocalText("OpenCoinGift_NotEnough", NameOf(expendCoinType_));
    // Only a lack of diamonds offers the way to the recharge screen; for other money the player
    // just gets the message.
    if (expendCoinType_ != SailMoneyType::Dimond) return Window::Alert(lacking);
    Window::ConfirmHint(lacking, {.okCallback = bind<&MessageShowConsumableGiftPanel::OpenRecharge>(this),
                                  .okStr = "Activity.GoPay",
                                  .cancelStr = "Message.Determine"});
}

void MessageShowConsumableGiftPanel::OpenRecharge(bool agreed) {
    // After a refusal the gift's window stays open.
    if (!agreed) return;
    UIHelper::UISkip(rechargeJump);
    CloseUI();
}
