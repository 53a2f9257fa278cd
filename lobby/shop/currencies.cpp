/*
 * Keeps one table row per currency and answers the shop's questions from it: which currencies
 * goods are priced in, which type a request carries, how much the player owns and how a shortage
 * is explained. Lookups by a single type go through Find, which yields a row even for an unknown
 * type, so callers test the row's fields, not the result. CurrenciesOf walks the table itself,
 * since it is given a set of types.
 */
#include "lobby/shop/currencies.h"
#include "core/app/user_info_manager.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/runes/rune_chips.h"
#include "lobby/shop/shop_business.h"
#include "protocol/messages/answer_codes.h"

namespace {
using namespace GameMsg;

const UserInfoManager& Player() { return UserInfoManager::Instance(); }

// Row order is the order of CurrenciesOf, so gold comes before pebbles and diamonds. Omitted
// fields keep the defaults of ShopCurrency, and that has effects: without a refusal,
// ExplainShortage returns false for diamonds; without owned, OwnedAmount has no answer for
// fragments.
constexpr ShopCurrency currencies[] = {
    {.type = BuyType::Coin,
     .requestType = BuyServerType::Coin,
     .price = &ShopItem::nowMoney,
     .originalPrice = &ShopItem::orgMoney,
     .picture = "Assets/EditorResources/StaticImage/UI/common003.png",
     .owned = [](RuneChipType) { return Player().Money.Value(); },
     .refusal = AnswerCode::NoGold},
    {.type = BuyType::Pebble,
     .requestType = BuyServerType::Pebble,
     .price = &ShopItem::nowCmoney,
     .originalPrice = &ShopItem::orgCmoney,
     .picture = "Assets/EditorResources/StaticImage/UI/PebbleSmall.png",
     .buttonTitle = "Shop.PebbleBuy",
     .owned = [](RuneChipType) { return Player().PebbleNum.Value(); },
     .refusal = AnswerCode::NoPebbles},
    {.type = BuyType::Diamond,
     .requestType = BuyServerType::Diamond,
     .price = &ShopItem::nowEmoney,
     .originalPrice = &ShopItem::orgEMoney,
     .picture = "Assets/EditorResources/StaticImage/UI/common006.png",
     .buttonTitle = "Shop.BuyDiamond",
     .owned = [](RuneChipType) { return Player().EMoney.Value(); }},
    {.type = BuyType::Patch,
     .requestType = BuyServerType::Patch,
     .price = &ShopItem::nowChip,
     .originalPrice = &ShopItem::orgChip,
     .refusal = AnswerCode::NoChips},
    {.type = BuyType::RuneChip,
     .requestType = BuyServerType::Patch,
     .price = &ShopItem::nowChip,
     .originalPrice = &ShopItem::orgChip,
     .owned = [](RuneChipType kind) { return RuneChipMgr::Instance().ChipCount(kind).Value(); },
     .refusal = AnswerCode::NoChips},
    {.type = BuyType::Legion,
     .owned = [](RuneChipType) { return LegionUIDataMgr::Instance().myMemberInfoData.Lmoney.Value(); }},
};

// Compares the whole value, so a set such as Coin | Diamond (3) matches no row and gets the empty
// one.
const ShopCurrency& Find(int buyType) {
    // Static, because a reference to it is returned.
    static constexpr ShopCurrency other{};   // gold stones: only the server knows all this
    const auto* const currency = std::ranges::find(currencies, buyType, &ShopCurrency::type);
    return currency == std::end(currencies) ? other : *currency;
}
}   // namespace

std::vector<const ShopCurrency*> CurrenciesOf(const ShopItem& item, int buyTypes) {
    std::vector<const ShopCurrency*> found;
    // The null test has to come before the price is read, as the Legion row has no price field.
    for (const ShopCurrency& currency : currencies)
        if (buyTypes & currency.type && currency.price && item.*currency.price > 0)
            found.push_back(&currency);
    return found;
}

BuyServerType ToServer(int buyType) { return Find(buyType).requestType; }

std::optional<int> OwnedAmount(int buyType, RuneChipType runeChips) {
    const auto owned = Find(buyType).owned;
    return owned ? std::optional(owned(runeChips)) : std::nullopt;
}

bool ExplainShortage(int buyType) {
    const int refusal = Find(buyType).refusal;
    if (refusal) ShopBusiness::ExplainRefusal(refusal);
    return refusal != 0;
}
