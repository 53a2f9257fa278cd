#pragma once
#include "base/vector.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include <span>
#include <string>

struct ShopItem;

// A reduced price as text; 8: eight tenths of the price are left.
std::string DiscountLabel(const char* text, int tenths);

namespace GameUI {
// The controls for one price on a screen.
struct PriceFrame {
    UIComponent* frame = nullptr;
    UIText* text = nullptr;
    UIImage* frameImg = nullptr;   // the currency's icon
    // These two may be null.
    UIText *btnTitle = nullptr, *priceBeforeDiscountText = nullptr;
};

// Shows the price of goods in each currency they are sold for.
struct PriceViewHandler {
    // The first two positions are for two prices, the third one for a single price. orText, which may be
    // null, says "or" between two.
    static void SetItemPrice(const ShopItem* shopItem, std::span<const PriceFrame> priceFrame,
                             std::span<const Vector3> framePos, UIComponent* orText);
};
}   // namespace GameUI
