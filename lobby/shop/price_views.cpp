/*
 * Fills the price controls of a shop screen. SetItemPrice hides the frames, hands one to Show for
 * each currency the item is sold for, then moves the frames in use to their positions. Show
 * decides whether a discount applies now and writes the numbers.
 */
#include "lobby/shop/price_views.h"
#include "engine/text/localization.h"
#include "lobby/shop/currencies.h"

using namespace GameUI;

static void Show(const ShopCurrency& currency, const ShopItem& item, const PriceFrame& place) {
    const int now = item.*currency.price, oldPrice = item.*currency.originalPrice;
    // With a current price of 80 and an original one of 100, the player sees 80 while the discount
    // holds and 100 outside its time. An original price of 0 leaves the current price.
    const bool reduced = now < oldPrice && item.IsGoodDiscountTimeOK();
    place.frame->SetActive(true);
    place.text->SetText(std::to_string(reduced ? now : std::max(now, oldPrice)));
    if (place.priceBeforeDiscountText) {
        place.priceBeforeDiscountText->SetActive(reduced);
        place.priceBeforeDiscountText->SetText(LocalText("Shop.OrigionPriceFormat", oldPrice));
    }
    if (place.frameImg)
        place.frameImg->SetSprite(currency.picture);
    else
        GameLogging::Error("A price frame has no picture for its currency");
    if (place.btnTitle && currency.buttonTitle) place.btnTitle->SetText(LocalText(currency.buttonTitle));
}

// Eight tenths give the arguments 8 and 20, so a text can name what is left or the percentage
// taken off.
std::string DiscountLabel(const char* text, int tenths) { return LocalText(text, tenths, 100 - 10 * tenths); }

void PriceViewHandler::SetItemPrice(const ShopItem* shopItem, std::span<const PriceFrame> priceFrame,
                                    std::span<const Vector3> framePos, UIComponent* orText) {
    if (!shopItem) return GameLogging::Error("Can't show a price: the item isn't in the shop");
    enum { Single = 2 };
    if (framePos.size() <= Single) return GameLogging::Error("Can't show a price: not enough positions");
    // An earlier item may have used more frames; Show turns on only those needed now.
    for (const PriceFrame& place : priceFrame) place.frame->SetActive(false);

    std::size_t shownCount = 0;
    for (const ShopCurrency* const currency : CurrenciesOf(*shopItem))
        if (shownCount < priceFrame.size())
            Show(*currency, *shopItem, priceFrame[shownCount++]);
        else
            GameLogging::Error("There are only {0} price frames ({1} in use); a price isn't shown",
                               priceFrame.size(), shownCount);
    for (std::size_t i = 0; i < shownCount; ++i) {
        // A lone price goes to index 2; two prices go to indexes 0 and 1.
        const Vector3& position = framePos[shownCount == 1 ? std::size_t(Single) : i];
        priceFrame[i].frame->SetPosition(position.x, position.y, position.z);
    }
    if (orText) orText->SetActive(shownCount > 1);
}
