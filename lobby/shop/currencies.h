#pragma once
#include "lobby/shop/shop_items.h"
#include <optional>

enum class RuneChipType : int;

// The currencies of a price; can be combined into a set.
struct BuyType {
    enum : int {
        None = 0,
        Coin = 1,   // gold
        Diamond = 2,
        Legion = 4,
        GoldStone = 8,
        Patch = 16,   // fragments of heroes or skins
        Pebble = 64,
        RuneChip = 128,
        Common = Coin | Diamond | Pebble   // all kinds of goods can have a price in these
    };
};

// What the shop knows about a currency. Its row is in currencies.cpp.
struct ShopCurrency {
    int type = BuyType::None;      // a BuyType
    BuyServerType requestType{};   // its number in requests; None: the store doesn't accept it
    // The price of goods, and the one before a discount; null if the store's goods have none.
    int ShopItem::*price = nullptr, ShopItem::*originalPrice = nullptr;
    // Set for the common ones: the picture beside a price, and the key of the title on the button that pays
    // with it. Without a title, the button keeps its own.
    const char *picture = nullptr, *buttonTitle = nullptr;
    int (*owned)(RuneChipType) = nullptr;   // how much the player has; null: only the lobby knows
    int refusal = 0;                        // the answer code if that is too little; 0: see ExplainShortage
};

// The currencies that goods are sold for, out of those given, in the order in which screens show them.
std::vector<const ShopCurrency*> CurrenciesOf(const ShopItem& item, int buyTypes = BuyType::Common);

BuyServerType ToServer(int buyType);   // its number in requests; None if the store doesn't accept it

// The player's balance in a currency; for rune chips, of the given kind. None if only the server knows it:
// the dialogs then never say that it is too low.
std::optional<int> OwnedAmount(int buyType, RuneChipType runeChips = {});

// Handles a payment in a currency the player has too little of: tells them, and the dialog stays open for
// another choice. False for diamonds, which the player is then offered to buy, and for currencies that are
// left to the server.
bool ExplainShortage(int buyType);
