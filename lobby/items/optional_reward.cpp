/*
 * Turns entries of the shop and reward tables into data for display, and keeps the offer of an
 * item that lets the player choose. AddPropOptionalItems fills the list in PropOptionalRewardMgr
 * from three comma-separated strings, resolving each entry through GetGoodsTypeData. The other
 * helpers read that shared list or change its selection flags, so it has to be filled before they
 * are of use.
 */
#include "lobby/items/optional_reward.h"
#include "base/numbers.h"
#include "lobby/items/goods_look.h"
#include "lobby/items/prop_item_data.h"

GoodsTypeData GoodsTypeHelp::GetGoodsTypeData(ShopItemType type, int id) {
    const auto look = LookOf(type, id);
    if (!look) return {};
    // number, shopItemType and isSelect keep their defaults here; AddPropOptionalItems sets the
    // first two. An entry without an item row gets the type None.
    return {.id = look->id,
            .typeId = look->item ? look->item->typeId : PropTypeID::None,
            .iconPath = look->icon,
            .name = look->name,
            .des = look->description,
            .UseType = look->item ? look->item->useType : 0};
}

float GoodsTypeHelp::SetItemSize(PropTypeID typeId, ShopItemType type) {
    const auto scale = [](int kind) {
        const GetSizeData* const size = GetSizeDataMgr::Instance().GetScaleByTypeId(kind);
        // A kind without a row in the size table is shown at its full size.
        return size ? size->scale : 1;
    };
    switch (typeId) {
    case PropTypeID::Special:
    case PropTypeID::MoneyCard:
    case PropTypeID::ExpCard:
    case PropTypeID::HeroEpCard:
    case PropTypeID::SkinEpCard:
    case PropTypeID::HeroExCard:
    case PropTypeID::SkinExCard: return scale(int(typeId));
    case PropTypeID::HeadBox: return scale(int(PropTypeID::Special)) * 0.7f;
    // Without an item type, the shop type decides which row of the size table applies.
    case PropTypeID::None:
        return type == ShopItemType::Rune   ? scale(91)
               : type == ShopItemType::Hero ? scale(92)
               : type == ShopItemType::Skin ? scale(93)
               : type == ShopItemType::Pet  ? scale(95)
                                            : 1;
    default: return 0.8f;
    }
}

GameUI::GetItemDataGoodsType GoodsTypeHelp::GetGetItemDataGoodsType(ShopItemType type) {
    using enum GameUI::GetItemDataGoodsType;
    return type == ShopItemType::Rune   ? Rune
           : type == ShopItemType::Hero ? Hero
           : type == ShopItemType::Skin ? Skin
                                        : Prop;
}

std::vector<int> PropOptionalRewardHelp::SplitStringToInt(const std::string& text) {
    std::vector<int> numbers;
    for (const std::string& piece : Split(text, ","))
        if (const auto number = ParseNumber<int>(piece)) numbers.push_back(*number);
    return numbers;
}

void PropOptionalRewardHelp::AddPropOptionalItems(const std::string& types, const std::string& ids,
                                                  const std::string& counts) {
    std::vector<GoodsTypeData>& offer = PropOptionalRewardMgr::Instance().offer;
    // Each call replaces the previous offer, and its selection with it.
    offer.clear();
    const std::vector<int> kinds = SplitStringToInt(types), items = SplitStringToInt(ids),
                           numbers = SplitStringToInt(counts);
    // Entries at the same position belong together, and the shortest list sets the length: two
    // types, three ids and two counts give two choices at most.
    for (std::size_t i = 0; i < std::min({kinds.size(), items.size(), numbers.size()}); ++i) {
        GoodsTypeData goods = GoodsTypeHelp::GetGoodsTypeData(ShopItemType(kinds[i]), items[i]);
        goods.number = numbers[i];
        goods.shopItemType = ShopItemType(kinds[i]);
        if (std::ranges::find(offer, goods.id, &GoodsTypeData::id) == offer.end())
            offer.push_back(std::move(goods));
    }
}

GoodsTypeData* PropOptionalRewardHelp::GetGoodsTypeDatas(int index) {
    std::vector<GoodsTypeData>& offer = PropOptionalRewardMgr::Instance().offer;
    // Points into the vector, so the pointer is valid only until the offer is filled again or
    // cleared.
    return index < 0 || index >= int(offer.size()) ? nullptr : &offer[index];
}

void PropOptionalRewardHelp::RestGoodsTypeDataSelectState() {
    for (GoodsTypeData& goods : PropOptionalRewardMgr::Instance().offer) goods.isSelect = false;
}

bool PropOptionalRewardHelp::CheckIsSelectState() {
    return std::ranges::any_of(PropOptionalRewardMgr::Instance().offer, &GoodsTypeData::isSelect);
}
