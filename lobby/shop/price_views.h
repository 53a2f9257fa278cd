#pragma once
#include "base/vector.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include <span>
#include <string>

struct ShopItem;

// How much less something costs, in the words of a language; 8: eight tenths of the price are left.
std::string ReducedTo(const char* text, int tenths);

// The place of one price in a screen.
struct PriceFrame {
    GameUI::UIComponent* frame = nullptr;
    GameUI::UIText* text = nullptr;
    GameUI::UIImage* frameImg = nullptr;   // the currency
    // The title and the price before a discount may be missing.
    GameUI::UIText *btnTitle = nullptr, *priceBeforeDiscountText = nullptr;
};

// Shows what something costs, in each currency that it is sold for.
struct PriceViewHandler {
    // The first two positions are for the first of several prices, the third one is for a single price. The
    // last argument, which may be missing, says "or" between them.
    static void SetItemPrice(const ShopItem* shopItem, std::span<const PriceFrame> priceFrame,
                             std::span<const Vector3> framePos, GameUI::UIComponent* orText);
};
