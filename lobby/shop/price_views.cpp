#include "lobby/shop/price_views.h"
#include "engine/text/localization.h"
#include "lobby/shop/shop_items.h"

using namespace GameUI;

namespace {
struct PriceView {
    int ShopItem::*nowMoney, ShopItem::*orgMoney;
    const char* ImgPath;
    const char* title;   // key of the title on the button that pays with it; null: unchanged
};

constexpr PriceView views[] = {
    {&ShopItem::nowMoney, &ShopItem::orgMoney, "Assets/EditorResources/StaticImage/UI/common003.png",
     nullptr},
    {&ShopItem::nowCmoney, &ShopItem::orgCmoney, "Assets/EditorResources/StaticImage/UI/PebbleSmall.png",
     "Shop.PebbleBuy"},
    {&ShopItem::nowEmoney, &ShopItem::orgEMoney, "Assets/EditorResources/StaticImage/UI/common006.png",
     "Shop.BuyDiamond"},
};

void Show(const PriceView& view, const ShopItem& item, const PriceFrame& place) {
    const int now = item.*view.nowMoney, oldPrice = item.*view.orgMoney;
    const bool reduced = now < oldPrice && item.IsGoodDiscountTimeOK();
    place.frame->SetActive(true);
    place.text->SetText(std::to_string(reduced ? now : std::max(now, oldPrice)));
    if (place.priceBeforeDiscountText) {
        place.priceBeforeDiscountText->SetActive(reduced);
        place.priceBeforeDiscountText->SetText(LocalText("Shop.OrigionPriceFormat", oldPrice));
    }
    if (place.frameImg)
        place.frameImg->SetSprite(view.ImgPath);
    else
        GameLogging::Error("A price frame has no picture for its currency");
    if (place.btnTitle && view.title) place.btnTitle->SetText(LocalText(view.title));
}
}   // namespace

std::string DiscountLabel(const char* text, int tenths) { return LocalText(text, tenths, 100 - 10 * tenths); }

void PriceViewHandler::SetItemPrice(const ShopItem* shopItem, std::span<const PriceFrame> priceFrame,
                                    std::span<const Vector3> framePos, UIComponent* orText) {
    if (!shopItem) return GameLogging::Error("Can't show a price: the item isn't in the shop");
    enum { Single = 2 };
    if (framePos.size() <= Single) return GameLogging::Error("Can't show a price: not enough positions");
    for (const PriceFrame& place : priceFrame) place.frame->SetActive(false);

    std::size_t shownCount = 0;
    for (const PriceView& view : views) {
        if (shopItem->*view.nowMoney <= 0) continue;
        if (shownCount < priceFrame.size())
            Show(view, *shopItem, priceFrame[shownCount++]);
        else
            GameLogging::Error("There are only {0} price frames ({1} in use); a price isn't shown",
                               priceFrame.size(), shownCount);
    }
    for (std::size_t i = 0; i < shownCount; ++i) {
        const Vector3& position = framePos[shownCount == 1 ? std::size_t(Single) : i];
        priceFrame[i].frame->SetPosition(position.x, position.y, position.z);
    }
    if (orText) orText->SetActive(shownCount > 1);
}
